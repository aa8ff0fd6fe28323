/*
 * Checks the functions that work on paths held as text: starting an outline elsewhere, joining
 * sections end to end, putting cut pieces back in order and closing small gaps. Small tables show
 * the rules. Two random tests then go further: one compares joining with a plain search over all
 * later sections, the other cuts a long path into shuffled pieces and expects them back in order.
 */
#include "geometry/paths/pathAssembly.h"

#include "core/text/text.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

TEST(pathAssembly, entersAnOutlineAtAPlace) {
    const char* const square = "0,0:1,0:1,1:0,1:0,0";
    const struct {
        const char* outline;
        const char* entry;
        // Names the edge by its first point, so with index 3 the entry 0,0.5 is followed by 0,0.
        // An empty entry means to start at the next corner, and then the outline is not closed
        // again.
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
    // Negative and far too large numbers are accepted and give the original order between two
    // copies of the entry.
    for (const int index : {-2, 99, std::numeric_limits<int>::max()})
        EXPECT_EQ(rotateListStart("0,0:1,0", "5,5", index), "5,5:0,0:1,0:5,5");
}

TEST(pathAssembly, joinsSectionsThatMeet) {
    const struct {
        const char* list;
        // Where ends meet within the margin one point remains, so 0,0:1,0 and 1.004,0:2,0 become
        // 0,0:1,0:2,0. The last section there starts at 2.006, too far from 2, and stays separate.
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
    // Starts out all false; a marked section belongs to an earlier path and is skipped as a seed.
    std::vector<bool> isJoined(sections.size());
    const auto meet = [](MyPoint a, MyPoint b) { return a.isEqualTo(b, 2); };
    for (std::size_t seed = 0; seed < sections.size(); ++seed) {
        if (isJoined[seed]) continue;
        std::vector<MyPoint> path{sections[seed].first, sections[seed].last};
        // Where two sections meet, the point of the one in front stays.
        const auto tryToJoin = [&](MyPoint first, MyPoint last) {
            if (meet(path.back(), first)) {
                path.push_back(last);
            } else if (meet(path.back(), last)) {
                path.push_back(first);
            } else if (meet(path.front(), last)) {
                // The new section goes in front, so its point replaces the old one: 0,0:1.004,0
                // before 1,0:2,0 gives 0,0:1.004,0:2,0.
                path.front() = last;
                path.insert(path.begin(), first);
            } else if (meet(path.front(), first)) {
                path.front() = first;
                path.insert(path.begin(), last);
            } else {
                return false;
            }
            return true;
        };
        for (auto i = seed + 1; i < sections.size(); ++i) {
            // The check keeps a used section from being tried again; a second try that failed
            // would clear its mark, and it would turn up once more as a path of its own.
            if (!isJoined[i]) isJoined[i] = tryToJoin(sections[i].first, sections[i].last);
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
                // Shifts of 0.0025 put ends inside, at and beyond the margin for meeting, which is
                // where two searches would be most likely to differ.
                return std::floor(random.number(0, 3)) + 0.0025 * std::floor(random.number(-2, 3));
            };
            return MyMath::toPoint(part(), part());
        };
        std::vector<EndPoints> sections(static_cast<std::size_t>(random.number(2, 30)));
        std::string list;
        for (auto& ends : sections) {
            ends = {place(), place()};
            // The sections are joined with "#" in the order of the vector, since the result
            // depends on which one comes first.
            list += (list.empty() ? "" : "#") + pointArrayToList({ends.first, ends.last});
        }
        ASSERT_EQ(mergeTouchingSections(list), mergeByTryingAll(sections)) << list;
    }
}

TEST(pathAssembly, putsPiecesBackInOrder) {
    const char* const line = "0,0:1,0:2,0:3,0:4,0:5,0";
    const struct {
        const char* path;
        // Pieces may come in any order and direction, and their points need not be points of the
        // path: 3.7,0:3,0:2.2,0 lies between its corners and comes back as 2.2,0:3,0:3.7,0.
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

TEST(pathAssembly, findsEveryPieceOfAWanderingPath) {
    RandomShapes random;
    for (int round = 0; round < 30; ++round) {
        std::vector<MyPoint> path{{0, 0}};
        while (path.size() < 1000) {
            const MyPoint step = random.point(0.5);
            path.push_back({path.back().x + step.x, path.back().y + step.y});
        }
        // Cut short at both ends, in any order and direction.
        std::vector<std::string> pieces;
        std::string inOrder;
        // Each piece gets its own stretch of 20 points, so pieces never overlap and there is one
        // right order. The starts run from 0 to 960, which makes 49 pieces.
        for (std::size_t start = 0; start + 20 < path.size(); start += 20) {
            // Takes 6 to 19 points, so at least one point of the stretch is left out between
            // neighbours.
            std::vector<MyPoint> piece(&path[start], &path[start + static_cast<int>(random.number(6, 20))]);
            // Moves the first point halfway to the second, and the next line does the same at the
            // other end, so the ends match no point of the path.
            piece[0] = MyMath::averagePoints(piece[0], piece[1]);
            piece.back() = MyMath::averagePoints(piece.back(), piece[piece.size() - 2]);
            pieces.push_back(pointArrayToList(piece));
            // Has to come before the reversal below, because the expected text keeps the direction
            // of the path.
            inOrder += (inOrder.empty() ? "" : "#") + pieces.back();
            if (random.number(0, 1) < 0.5) pieces.back() = reversePointList(pieces.back());
            // Swaps the new piece with a random one, possibly itself, so the list is shuffled
            // while it grows.
            std::swap(pieces.back(), pieces[static_cast<std::size_t>(random.number(0, pieces.size()))]);
        }
        // The pieces go in with ":#:" between them and are expected back with a plain "#".
        ASSERT_EQ(assemblePathPieces(pointArrayToList(path), text::join(pieces, ":#:")), inOrder);
    }
}

TEST(pathAssembly, closesBreaksNoLongerThanAStitch) {
    const struct {
        const char* list;
        // Closing a gap keeps both of its points, even equal ones: 0,0:1,0##1,0:2,0 gives 1,0
        // twice. Sections without a readable point disappear, but one with a readable point beside
        // an unreadable one is kept as written.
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
    // A second argument of 0 must not count as a stitch of endless length, which would close this
    // gap of 8.
    EXPECT_EQ(connectSections("0,0:1,0#9,0:8,0", 0), "0,0:1,0#9,0:8,0");
}
