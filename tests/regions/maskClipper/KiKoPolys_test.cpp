/*
 * Checks how a pattern is cut by a mask and put together again from the pieces inside or outside
 * it. A pattern and a mask are loaded, their crossings inserted, the pieces flagged, and the
 * flagged ones assembled with a chosen way of travelling between them. Fixed cases compare exact
 * paths; random patterns check that the inside and outside together make up the whole.
 */
#include "regions/maskClipper/KiKoPolys.h"

#include "geometry/points/pointListText.h"

#include <gmock/gmock.h>
#include <random>

namespace {

using PointListUtils::pointListToArray;
using enum KiKoPolys::Travel;

// The last side is not listed; the results that follow the mask back to 0,0 show that it is closed
// on loading.
const std::vector<MyPoint> square{{0, 0}, {10, 0}, {10, 10}, {0, 10}};

std::vector<singleSegment> clip(const std::vector<MyPoint>& pattern, bool keepIn, KiKoPolys::Travel travel) {
    KiKoPolys polys;
    polys.loadPoly(pattern);
    polys.loadMask(square);
    // Crossings must be in place before the flags are set, as a flag holds for a whole segment and
    // a segment across the edge would be partly inside.
    polys.insertIntersections();
    polys.insertIntersections();  // adds nothing
    polys.setInsideFlags(keepIn);
    return polys.assembleDataNew(travel);
}

// Starts a new piece with '#' wherever a segment doesn't begin at the end of the one before;
// otherwise only the end point is added.
std::string listOf(const std::vector<singleSegment>& segments) {
    std::string list;
    for (const singleSegment* prior = nullptr; const singleSegment& segment : segments) {
        if (!prior || !prior->segConnected(segment))
            list += (prior ? "#" : "") + segment.getFirstPointString();
        list += ':' + segment.getLastPointString();
        prior = &segment;
    }
    return list;
}

}  // namespace

TEST(MaskClipper, keepsEachPieceOnceAndTravelsTheShorterWay) {
    // For -5,2:15,2 kept outside, the way over the top of the mask is 2+10+2 = 14 long and the way
    // round the bottom 8+10+8 = 26, so the top is taken.
    const struct {
        const char* pattern;
        bool keepIn;
        KiKoPolys::Travel travel;
        const char* sewn;
    } cases[] = {
        {"-5,5:15,5", true, jumps, "0,5:10,5"},
        {"-5,5:15,5", false, jumps, "-5,5:0,5#10,5:15,5"},
        {"-5,2:15,2", false, alongMask, "-5,2:0,2:0,0:10,0:10,2:15,2"},
        {"-5,5:15,5", true, alongMaskAndOutline, "0,5:0,0:10,0:10,5:10,10:0,10:0,5:10,5"},
        {"1,1:2,2:1,1:1,5", true, jumps, "1,1:2,2:1,1:1,5"},  // a spike
        {"1,1:2,1:3,1", true, alongMaskAndOutline, "1,1:3,1#0,0:10,0:10,10:0,10:0,0"},
        {"1,1:4,1#9,9:5,1", true, jumps, "1,1:4,1#9,9:5,1"},
        {"-3,2:-1,2#11,2:13,2", true, jumps, ""},         // only the jump crosses
        {"2,2:0,5:2,8", true, alongMask, "2,2:0,5:2,8"},  // touches the mask
        {"1,1:4,1", false, jumps, ""},
    };
    for (const auto& [pattern, keepIn, travel, sewn] : cases)
        EXPECT_EQ(listOf(clip(pointListToArray(pattern), keepIn, travel)), sewn) << pattern;
}

TEST(MaskClipper, insideAndOutsideAreTheWholePattern) {
    // The fixed seed gives the same patterns on each run, so the round number in a failure is
    // enough to find the case again.
    std::mt19937 random(1);
    std::uniform_real_distribution<float> place(-5, 15);
    for (int round = 0; round < 200; ++round) {
        std::vector<MyPoint> pattern;
        double length = 0;
        for (int i = 0; i < 11; ++i) {
            // Point 5 is a break, which leaves two runs of five points. Neither the step into the
            // break nor the jump to point 6 counts as length.
            pattern.push_back(i == 5 ? breakPoint : MyPoint{place(random), place(random)});
            if (i % 6 > 0 && i != 5)
                length += std::hypot(pattern[i].x - pattern[i - 1].x, pattern[i].y - pattern[i - 1].y);
        }
        for (const bool keepIn : {true, false}) {
            for (const singleSegment& segment : clip(pattern, keepIn, jumps)) {
                // Taken off for both values of keepIn, so the length ends near 0 only if no piece
                // is lost or kept twice.
                length -= segment.LENGTH;
                const MyPoint middle = segment.chopSegment(0.5);
                // Distance to the nearest side of the square, negative outside it: 9,5 gives 1 and
                // 12,5 gives -2.
                const float depth = 5 - std::max(std::abs(middle.x - 5), std::abs(middle.y - 5));
                EXPECT_GT(keepIn ? depth : -depth, -0.01) << round;
            }
        }
        EXPECT_NEAR(length, 0, 0.01) << round;
    }
}

TEST(MaskClipper, anyRunOfAPatternIsAWholeMask) {
    KiKoPolys polys;
    polys.loadPoly(pointListToArray("0,0:4,0:4,4:0,4:0,0#6,0:8,0:8,4:6,4"));
    polys.convertPatternToMask();
    polys.loadPoly(pointListToArray("-1,2:9,2"));
    // The second pass must show no trace of the first one's cuts at x = 0 and 4.
    for (const auto& [step, sewn] : {std::pair{-1, "0,2:4,2"}, {5, "6,2:8,2"}}) {
        polys.selectMask(step);
        polys.refreshMask();
        polys.insertIntersections();
        polys.setInsideFlags(true);
        EXPECT_EQ(listOf(polys.assembleDataNew(jumps)), sewn);
    }
}
