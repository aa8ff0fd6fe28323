/*
 * Puts loose sections in order and removes breaks that need not be there. Chaining goes from a
 * start point to the nearest free end, again and again, turning sections where that helps; the
 * search behind it is compared with a plain scan. The other tests take away breaks: those marked
 * as joins, those that are very short, and trims that are small beside the lines they part.
 */
#include "geometry/paths/pointListChains.h"

#include "geometry/points/NearestPoints.h"
#include "geometry/points/pointListText.h"
#include "geometry/testShapes.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

// In the first row the chain starts at 0,0 and reaches 1,0. The nearest free end is then 2,0, so
// 3,0:2,0 is turned round, and 5,0:6,0 follows from 3,0. Empty sections are dropped, and a lone
// section keeps its direction even if the start lies at its end.
TEST(pointListChains, chainsSectionsByTheirNearerEnds) {
    const struct {
        const char* text;
        const char* delimiter;
        const char* start;
        const char* chain;
    } cases[] = {
        {"5,0:6,0#0,0:1,0#3,0:2,0", "#", "0,0", "0,0:1,0#2,0:3,0#5,0:6,0"},
        {"0,0:1,0#2,0:1,0", "#", "0,0", "0,0:1,0#1,0:2,0"},
        // The first piece by x alone, whatever its height.
        {"4,9:5,9%2,9:3,9:#:1,9:0,9", "%", "0,-9999999", "0,9:1,9%2,9:3,9%4,9:5,9"},
        {"9,9:5,5**1,1:4,4", "**", "0,0", "1,1:4,4**5,5:9,9"},
        // The quarters of a tile, from the middle of its left side to the middle of its top.
        {"0,1:1,0%1,0:2,1%2,1:1,2%1,2:0,1", "%", "0,1:1,0", "0,1:1,0%1,0:2,1%2,1:1,2%1,2:0,1"},
        {"1,0:0,1%2,1:1,0%1,2:2,1%0,1:1,2", "%", "0,1:1,0", "0,1:1,0%1,0:2,1%2,1:1,2%1,2:0,1"},
        // No place to start from: as they come.
        {"7,7:8,8#1,1:2,2", "#", "", "7,7:8,8#2,2:1,1"},
        {"2,2:3,3##1,1:0,0#", "#", "0,0", "0,0:1,1#2,2:3,3"},
        {"1,1:2,2", "#", "2,2", "1,1:2,2"},
        {"#", "#", "0,0", ""},
    };
    for (const auto& [text, delimiter, start, chain] : cases)
        EXPECT_EQ(chainSections(text, delimiter, start), chain) << text;
}

TEST(pointListChains, leavesDirectionsAndJoinsEndsWhenAsked) {
    const char* const sections = "5,0:6,0#0,0:1,0#3,0:1.005,0";
    // With turning forbidden only the first points count: from 1,0 the start 3,0 is nearer than
    // 5,0, although the end at 1.005 would be nearer still.
    EXPECT_EQ(chainSections(sections, "#", "0,0", true), "0,0:1,0#3,0:1.005,0#5,0:6,0");
    // Here the section is turned, so 1.005,0 comes next to 1,0; the two ends are 0.005 apart and
    // become one point.
    EXPECT_EQ(chainSections(sections, "#", "0,0", false, true), "0,0:1,0:3,0#5,0:6,0");
}

TEST(pointListChains, findsTheNearestPointAsALookAtAllOfThemDoes) {
    RandomShapes random;
    for (int round = 0; round < 300; ++round) {
        // On a coarse grid, where many are equally near.
        std::vector<MyPoint> points(static_cast<std::size_t>(random.number(0, 40)));
        for (auto& point : points)
            point = {std::round(random.point(3).x), std::round(random.point(3).y)};
        std::vector<bool> isUsed(points.size());
        NearestPoints search(points);
        // One round more than there are points, so the last question meets an empty search and
        // must get -1. A set that has no points to begin with is asked once as well.
        for (std::size_t left = points.size() + 1; left > 0; --left) {
            const MyPoint place = random.point(4);
            int nearest = -1;
            for (int i = 0; i < static_cast<int>(points.size()); ++i) {
                // Both sides of the comparison go through the same rounding, as it decides which
                // places count as equally near.
                const auto distance = [&](int k) {
                    return MyMath::toSingle(MyMath::distancePoints(place, points[k]));
                };
                // The strict comparison keeps the lowest index among equals, so the search has to
                // settle ties in the same way.
                if (!isUsed[i] && (nearest < 0 || distance(i) < distance(nearest))) nearest = i;
            }
            ASSERT_EQ(search.nearest(place), nearest);
            if (nearest < 0) continue;
            isUsed[nearest] = true;
            search.remove(nearest);
        }
    }
}

// The sign "=" after a break says that the next point repeats the last one: the break and the
// repeat both go. Unmarked breaks stay, and 2,25 shows that a point is compared whole, not by the
// 2,2 it starts with.
TEST(pointListChains, mergesOnlyTheMarkedPoint) {
    const struct {
        const char* text;
        const char* merged;
    } cases[] = {
        {"1,1:2,2#=2,2:3,3", "1,1:2,2:3,3"},
        {"0,0:2,2#=2,2:3,3:2,25#=2,25:4,4", "0,0:2,2:3,3:2,25:4,4"},
        {"1,1:2,2#=2,2#=2,2:3,3", "1,1:2,2:3,3"},
        {"1,1:2,2#=2,2#5,5:6,6", "1,1:2,2#5,5:6,6"},
        {"1,1:2,2#=2,2", "1,1:2,2"},
        {"1,1#2,2", "1,1#2,2"},
    };
    for (const auto& [text, merged] : cases)
        EXPECT_EQ(mergeMarkedJoins(text), merged) << text;
}

// A gap of 0.05 closes under a limit of 0.1 and keeps both its points. With a limit of 0 only ends
// that practically coincide are joined, and these melt into one point.
TEST(pointListChains, closesSmallBreaksOnly) {
    const struct {
        const char* text;
        float closed;
        const char* result;
    } cases[] = {
        {"0,0:1,0#1.05,0:2,0", 0.1F, "0,0:1,0:1.05,0:2,0"},
        {"0,0:1,0#1.05,0:2,0", 0, "0,0:1,0:#:1.05,0:2,0"},
        {"0,0:1,0#1,0.0003:2,0#2,0:3,0", 0, "0,0:1,0:2,0:3,0"},
        {"0,0:1,0#1.1,0#9,0", 0.1F, "0,0:1,0:#:1.1,0:#:9,0"},
    };
    for (const auto& [text, closed, result] : cases) {
        auto points = pointListToArray(text);
        closeSmallBreaks(points, closed);
        EXPECT_EQ(pointArrayToList(points), result) << text;
    }
    // The text form takes no limit: ends 0.005 apart become one point, while 0.01 at a "%" stays
    // open.
    EXPECT_EQ(closeSmallBreaks("0,0:1,0#1.005,0:2,0"), "0,0:1,0:2,0");
    EXPECT_EQ(closeSmallBreaks("1,0%1.01,0"), "1,0%1.01,0");
}

// The limit alone does not decide. A gap of 0.1 closes under 0.2 where the ends of each line are
// 2.24 apart, yet stays between dashes of 0.25. The hills are 2.24 long too, but their ends are
// only 1 apart, and their gap of 0.125 stays. In the last row the gap of 0.08 is not measured
// against the joined line from 0 to 1.
TEST(pointListChains, closesTrimsThatAreTinyBesideTheirLines) {
    const struct {
        const char* text;
        float closed;
        const char* result;
    } cases[] = {
        {"0,0:1,2#1.1,2:2,0", 0.2F, "0,0:1,2:1.1,2:2,0"},
        {"0,0:1,2#1.1,2:2,0", 0.1F, "0,0:1,2:#:1.1,2:2,0"},
        // Dashes, hills on the ground, and rings, which come back to where they began.
        {"0,0:0.25,0#0.35,0:0.6,0", 0.2F, "0,0:0.25,0:#:0.35,0:0.6,0"},
        {"0,0:0.5,1:1,0#1.125,0:1.6,1:2.125,0", 0.2F, "0,0:0.5,1:1,0:#:1.125,0:1.6,1:2.125,0"},
        {"0,0:3,3:0,3:0,0#0.1,0:9,0", 0.2F, "0,0:3,3:0,3:0,0:#:0.1,0:9,0"},
        // Long dashes, whose gaps are as long as the option but for the rounding.
        {"0,0:2.4,0#2.6,0:5,0#5.2,0:7.6,0", 0.2F, "0,0:2.4,0:#:2.6,0:5,0:#:5.2,0:7.6,0"},
        // Hardly seen, whatever lies beside it.
        {"0,0:0.25,0#0.28,0:0.5,0", 0.2F, "0,0:0.25,0:0.28,0:0.5,0"},
        // That has made no longer line of the two.
        {"0,0:0.5,0#0.53,0:1,0#1.08,0:9,0", 0.2F, "0,0:0.5,0:0.53,0:1,0:#:1.08,0:9,0"},
    };
    for (const auto& [text, closed, result] : cases) {
        auto points = pointListToArray(text);
        closeTrims(points, closed);
        EXPECT_EQ(pointArrayToList(points), result) << text;
    }
}
