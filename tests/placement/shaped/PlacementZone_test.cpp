/*
 * Moves the four corners of a zone by text commands and bends a pattern to fit them. A command
 * names a corner and a way of moving it, and the touched place comes as "x,y". Width and height
 * locks limit how far a corner follows the touch. The corners then define the mapping that
 * doDistortion and transformCoords share.
 */
#include "placement/shaped/zone/PlacementZone.h"

#include "places.h"
#include "support/scriptedAnswers.h"

namespace {

// A zone of 10 by 8 with its corners at (5,2), (15,2), (15,10) and (5,10), the starting point of
// the sums below.
PlacementZone anchoredZone() {
    PlacementZone zone;
    zone.init(0, 0, 10, 8);
    zone.doFunction("zone toplft anchor", "5,2");
    return zone;
}

TEST(PlacementZone, CornersFollowTheTouchAsFarAsTheLocksAllow) {
    // A slant turns the whole zone about a neighbouring corner. For "toprgt slant" with the width
    // locked, the direction from (5,2) to (15,4) is cut to length 10, giving (14.806,3.961).
    // Without a lock the side takes the touched length: "toplft slant" at (11,-1) is 5 from
    // (15,2), so the width becomes 5. A touch on the pivot has no direction, and the zone shrinks
    // to that point.
    const struct {
        std::string command, xy, locks;
        std::vector<MyPoint> corners;
    } cases[] = {
        {"toprgt anchor", "20,1", "", {{10, 1}, {20, 1}, {20, 9}, {10, 9}}},
        {"center anchor", "20,5", "", {{15, 5}, {25, 5}, {25, 13}, {15, 13}}},
        {"toprgt slant", "15,4", "W", {{5, 2}, {14.806F, 3.961F}, {13.237F, 11.806F}, {3.431F, 9.845F}}},
        {"toplft slant", "11,-1", "", {{11, -1}, {15, 2}, {10.2F, 8.4F}, {6.2F, 5.4F}}},
        {"toprgt slant", "5,2", "W", {{5, 2}, {5, 2}, {5, 2}, {5, 2}}},
        {"btmrgt slant", "12,6", "H", {{7, -4}, {15, 2}, {10.2F, 8.4F}, {2.2F, 2.4F}}},
        {"btmlft slant", "8,6", "", {{5, 2}, {13, -4}, {16, 0}, {8, 6}}},
        {"toplft free", "11,-1", "WH", {{7, -4}, {15, 2}, {15, 10}, {7, 4}}},
        {"toprgt free", "15,1", "H", {{5, 2}, {15, 1}, {15, 9}, {5, 10}}},
        {"btmrgt free", "18,6", "WH", {{5, 2}, {15, 2}, {19.8F, 8.4F}, {9.8F, 8.4F}}},
        {"btmlft free", "4,10", "W", {{5, 2}, {15, 2}, {14, 10}, {4, 10}}},
        {"btmrgt slave", "9,13", "W", {{5, 2}, {15, 2}, {13, 16}, {5, 10}}},
        {"btmlft slave", "8,6", "H", {{5, 2}, {15, 2}, {15, 10}, {9.8F, 8.4F}}},
        {"btmlft solo", "8,6", "WH", {{5, 2}, {15, 2}, {15, 10}, {8, 6}}},
        {"toplft solo", "8,6", "", {{5, 2}, {15, 2}, {15, 10}, {5, 10}}},
        {"toplft anchor", "nowhere", "", {{5, 2}, {15, 2}, {15, 10}, {5, 10}}},
    };
    for (const auto& [command, xy, locks, corners] : cases) {
        PlacementZone zone = anchoredZone();
        // "WH" sets both locks, "W" or "H" one, and an empty text none.
        zone.lockWidth = locks.starts_with('W');
        zone.lockHeight = locks.ends_with('H');
        zone.doFunction("zone " + command, xy);
        EXPECT_TRUE(lieAt(zone.placedCorners(), corners)) << command << " " << xy << " " << locks;
    }
}

TEST(PlacementZone, ACaptiveCornerWithBothLocksCompletesTheParallelogramOrSaysWhyItStays) {
    ScriptedAnswers answers;
    PlacementZone zone = anchoredZone();
    std::vector<std::string> log;
    zone.logCorner = [&](const std::string& command, float x, float y) {
        log.push_back(command + " " + MyPoint{x, y}.toString());
    };
    zone.lockDims();
    zone.doFunction("zone btmlft solo", "6,11");
    zone.doFunction("zone btmrgt slave", "30,3");
    // With both locks the touch at (30,3) does not count. The corner goes where the parallelogram
    // closes: (15,2) + (6,11) - (5,2) = (16,11).
    EXPECT_EQ(zone.getZonePointList(), "5,2:15,2:16,11:6,11");
    EXPECT_TRUE(answers.questions.empty());
    // The corner is already there and cannot move, so this time a message explains why. The log
    // still gets the place that was touched.
    zone.doFunction("zone btmrgt slave", "30,3");
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(log.back(), "Place btmrgt slave 30,3");
}

TEST(PlacementZone, PatternAndMarksAreBentAlike) {
    PlacementZone zone = anchoredZone();
    zone.doFunction("zone toprgt slant", "15,4");
    zone.doFunction("zone btmrgt solo", "17,11");
    const std::vector<PlotLine> pattern{{0, 0, 10, 0}, {10, 0, 2.5F, 6}, {10, 8, 0, 8}};
    std::vector<PlotLine> placed(7);
    zone.doDistortion(pattern, placed);
    ASSERT_EQ(placed.size(), 3U);
    EXPECT_EQ(placed[0].end(), placed[1].start());
    const auto corners = zone.placedCorners();
    // The first and last stitches run along the top and bottom edges of the zone, so their ends
    // must land on its corners.
    EXPECT_TRUE(lieAt(corners, {placed[0].start(), placed[0].end(), placed[2].start(), placed[2].end()}));
    // The point (2.5,6) in a zone of 10 by 8 has the ratios 0.25 and 0.75.
    EXPECT_TRUE(liesAt(zone.transformCoords(0.25F, 0.75F), placed[1].end()));

    // A zone without width must not divide by zero: x falls to 0, while y keeps its 6.
    zone.init(0, 0, 0, 8);
    zone.doDistortion(pattern, placed);
    EXPECT_TRUE(liesAt(placed[1].end(), {0, 6}));
}

}  // namespace
