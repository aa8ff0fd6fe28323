/*
 * Checks the functions that turn, join, sort and connect paths written as text, with ":" between
 * points and "#" between sections. Tables give the expected text for each function. Joining is
 * also compared with mergeByTryingAll, a slow and simple version of the same rule, on random
 * sections whose ends often nearly meet.
 */
#include "geometry/pathAssembly.h"

#include "geometry/pointListEnds.h"
#include "geometry/pointListText.h"
#include "shapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(pathAssembly, entersAnOutlineAtAPlace) {
    const char* const square = "0,0:1,0:1,1:0,1:0,0";
    const struct {
        const char* outline;
        const char* entry;
        // The edge on which the entry lies, counted from 0: 0,0.5 is on edge 3, from 0,1 back to
        // 0,0. With an entry the result starts and ends there, and an entry that equals the next
        // point is not written twice. Without one it starts at the point after the index and is
        // left open.
        int index;
        const char* rotated;
    } cases[] = {
        {square, "", 0, "1,0:1,1:0,1:0,0"},
        {square, "0.5,0", 0, "0.5,0:1,0:1,1:0,1:0,0:0.5,0"},
        {square, "0,0.5", 3, "0,0.5:0,0:1,0:1,1:0,1:0,0.5"},
        {square, "1,0", 0, "1,0:1,1:0,1:0,0:1,0"},
        {"1,1", "", 0, "1,1"},
        {"", "1,1", 0, ""},
    };
    for (const auto& [outline, entry, index, rotated] : cases)
        EXPECT_EQ(rotateListStart(outline, entry, index), rotated) << entry;
    // An index outside the outline leaves the order as it is and just puts the entry at both ends.
    // The largest int is among them because adding 1 to it would overflow.
    for (const int index : {-2, 99, std::numeric_limits<int>::max()})
        EXPECT_EQ(rotateListStart("0,0:1,0", "5,5", index), "5,5:0,0:1,0:5,5");
}

TEST(pathAssembly, joinsSectionsThatMeet) {
    // A section is turned round if its far end is the one that fits. Ends meet with a small
    // margin: 1.004 joins 1, but 2.006 stays apart from 2. Empty sections vanish, and two INVALID
    // points don't count as meeting.
    const struct {
        const char* list;
        const char* merged;
    } cases[] = {
        {"0,0:1,0#2,0:1,0#2,0:3,0", "0,0:1,0:2,0:3,0"},
        {"0,0:1,0#5,5:6,6", "0,0:1,0#5,5:6,6"},
        {"1,0:2,0:#:0,0:1,0:#:0,0:0,1", "0,1:0,0:1,0:2,0"},
        {"0,0:1,0#1.004,0:2,0#2.006,0:3,0", "0,0:1,0:2,0#2.006,0:3,0"},
        // What fits only after a later one has been joined begins a path of its own.
        {"0,0:1,0#2,0:3,0#1,0:2,0", "0,0:1,0:2,0#2,0:3,0"},
        {"0,0:1,0##INVALID:2,2#INVALID:3,3#", "0,0:1,0#INVALID:2,2#INVALID:3,3"},
        {"1,1:2,2", "1,1:2,2"},
        {"", ""},
    };
    for (const auto& [list, merged] : cases)
        EXPECT_EQ(mergeTouchingSections(list), merged) << list;
}

namespace {

// The rule itself: each path looks once at every later section.
std::string mergeByTryingAll(const std::vector<EndPoints>& sections) {
    std::string merged;
    // Sections already used up by an earlier path; those still unmarked when their turn comes
    // begin a path.
    std::vector<bool> isJoined(sections.size());
    const auto meet = [](MyPoint a, MyPoint b) { return a.isEqualTo(b, 2); };
    for (std::size_t seed = 0; seed < sections.size(); ++seed) {
        if (isJoined[seed]) continue;
        std::vector<MyPoint> path{sections[seed].first, sections[seed].last};
        // Runs forward once and never returns to a section that was passed over, even if the path
        // has since grown to reach it.
        for (std::size_t i = seed + 1; i < sections.size(); ++i) {
            const auto [first, last] = sections[i];
            if (isJoined[i]) continue;
            // Marked in advance and taken back in the last branch if none of the four ways fits.
            isJoined[i] = true;
            // The order of these tests matters: a section that fits both ends of the path goes to
            // the back.
            if (meet(path.back(), first))
                path.push_back(last);
            else if (meet(path.back(), last))
                path.push_back(first);
            // In front, the point of the path itself gives way.
            else if (meet(path.front(), last))
                path.insert(path.begin(), first), path[1] = last;
            else if (meet(path.front(), first))
                path.insert(path.begin(), last), path[1] = first;
            else
                isJoined[i] = false;
        }
        merged += (merged.empty() ? "" : "#") + pointArrayToList(path);
    }
    return merged;
}

}  // namespace

TEST(pathAssembly, joinsWhatTryingAllSectionsWouldJoin) {
    RandomShapes random;
    for (int round = 0; round < 500; ++round) {
        // Few places, some of them as far apart as two that meet can be.
        const auto place = [&random] {
            const auto part = [&random] {
                // Whole numbers with a shift of up to 0.005 either way, so two ends at the same
                // place can be 0.01 apart and fall on either side of the margin.
                return std::floor(random.number(0, 3)) + 0.0025 * std::floor(random.number(-2, 3));
            };
            return MyMath::toPoint(part(), part());
        };
        std::vector<EndPoints> sections(static_cast<std::size_t>(random.number(2, 30)));
        // Text and points are built side by side, so both ways of joining get the same sections in
        // the same order.
        std::string list;
        for (auto& ends : sections) {
            ends = {place(), place()};
            list += (list.empty() ? "" : "#") + pointArrayToList({ends.first, ends.last});
        }
        ASSERT_EQ(mergeTouchingSections(list), mergeByTryingAll(sections)) << list;
    }
}

TEST(pathAssembly, putsPiecesBackInOrder) {
    const char* const line = "0,0:1,0:2,0:3,0:4,0:5,0";
    const struct {
        // The path sets the order and direction. The piece 1,0:0,0 comes second and runs
        // backwards, yet it lies at the start, so it is put first and turned to 0,0:1,0.
        const char* path;
        const char* pieces;
        const char* assembled;
    } cases[] = {
        {line, "4,0:5,0#1,0:0,0", "0,0:1,0#4,0:5,0"},
        // Cut between the points.
        {line, "3.7,0:3,0:2.2,0#0.1,0:1,0:1.9,0", "0.1,0:1,0:1.9,0#2.2,0:3,0:3.7,0"},
        // A piece does not lie across a break, where half of it would cost nothing.
        {"0,0:1,0:#:5,0:6,0", "6,0:5,0#0,0:1,0", "0,0:1,0#5,0:6,0"},
        // One path point for two of the piece.
        {"0,0:1,0:9999999,2:4,0:5,0", "4,0:3,0:2,0:1,0:0,0", "0,0:1,0:2,0:3,0:4,0"},
        {"0,0:1,0", "0,0:1,0:2,0:3,0", "0,0:1,0:2,0:3,0"},
        {"", "1,1:2,2:#:0,0:1,0", "0,0:1,0#1,1:2,2"},
    };
    for (const auto& [path, pieces, assembled] : cases)
        EXPECT_EQ(assemblePathPieces(path, pieces), assembled) << path;
}

TEST(pathAssembly, closesBreaksNoLongerThanAStitch) {
    const struct {
        // The gap from 1 to 1.05 is closed by running the sections together with both points kept,
        // while the gap from 2 to 5 stays. A section with nothing readable in it is dropped.
        const char* list;
        const char* connected;
    } cases[] = {
        {"0,0:1,0:#:1.05,0:2,0:#:5,0:6,0", "0,0:1,0:1.05,0:2,0#5,0:6,0"},
        {"#:1,1:1.125,1# ,:%", "1,1:1.125,1"},
        {"0,0:1,0##1,0:2,0", "0,0:1,0:1,0:2,0"},
        // What cannot be read must not run into its neighbour.
        {"0,0:INVALID#1,0:2,0#x:3,0", "0,0:INVALID#1,0:2,0#x:3,0"},
        {"#:#", ""},
    };
    for (const auto& [list, connected] : cases)
        EXPECT_EQ(connectSections(list, 8), connected) << list;
    // With 0 the gap stays open, and the second section also keeps its direction.
    EXPECT_EQ(connectSections("0,0:1,0#9,0:8,0", 0), "0,0:1,0#9,0:8,0");
}
