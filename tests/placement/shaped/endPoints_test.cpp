/*
 * Finds where runs of stitches begin and end, nudges those ends without tearing the runs, and
 * turns a pattern about a pivot. EndPointAdjust lists the ends in init, collects nudges for the
 * selected one, and changes stitches only in applyNudges once setNudgeStatus has been called.
 * PlacementRotate keeps pivot, destination and angle between commands and works out the corners on
 * request.
 */
#include "geometry/points/sewingValues.h"
#include "placement/shaped/ends/EndPointAdjust.h"
#include "placement/shaped/ends/PlacementRotate.h"
#include "places.h"

namespace {

// Stitches of a tenth of an inch, to the right.
void addPiece(std::vector<PlotLine>& stitches, MyPoint start, int count) {
    // Counts from the start instead of adding up, so the end of a stitch equals the start of the
    // next exactly.
    const auto x = [&](int i) { return start.x + static_cast<float>(i) / 10; };
    for (int i = 0; i < count; ++i)
        stitches.push_back({x(i), start.y, x(i + 1), start.y});
}

class EndPoints : public testing::Test {
  protected:
    EndPoints() { sewingValues::state = {}; }
    std::vector<PlotLine> stitches;
    EndPointAdjust ends;
};

TEST_F(EndPoints, AreFoundAtEveryBreakAndKnowTheirEdgeOfTheZone) {
    addPiece(stitches, {1.002F, 1.005F}, 10);
    addPiece(stitches, {2.007F, 1.005F}, 10);  // too near for a break
    addPiece(stitches, {4.9F, 3}, 1);
    const std::vector<MyPoint> zone{{1, 1}, {5, 1}, {5, 5}, {1, 5}};
    ends.init(stitches, zone);
    std::string found;
    for (const EndPointEntry& entry : ends.endPoints())
        found += std::to_string(entry.idx) + static_cast<char>(entry.whichEdge) + " ";
    // Stitches count from 1, and a run of a single stitch appears twice with the same number. The
    // first start lies near both the left and the top edge and is given to the left one.
    EXPECT_EQ(found, "1L 20T 21I 21R ");
    EXPECT_EQ(ends.findCurrentIDX(21), 2);
    EXPECT_EQ(ends.findCurrentIDX(5), -1);

    ends.whichpoint({3.2F, 1.5F});
    // Too far from any end, so the selection stays.
    ends.whichpoint({9, 9});
    EXPECT_EQ(ends.selectedIndex(), 1);
    // Beyond the last entry, so the last one is taken.
    ends.setIdx(17);
    EXPECT_EQ(ends.selectedIndex(), 3);
}

TEST_F(EndPoints, ANudgeFadesOutAlongItsPieceWhichStaysJoined) {
    addPiece(stitches, {1, 1}, 21);
    ends.init(stitches);
    ends.nudgePoint(0, 0.1F);  // six stitches
    ends.setIdx(1);
    ends.nudgePoint(0, -0.5F);  // half of the piece
    const auto plain = stitches;
    // The nudges are not yet switched on, so nothing may change.
    ends.applyNudges(stitches);
    EXPECT_EQ(stitches, plain);

    ends.setNudgeStatus();
    ends.applyNudges(stitches);
    EXPECT_TRUE(liesAt(stitches.front().start(), {1, 1.1F}));
    // Three of six stitches from the nudged end half of the nudge is left: 1 + 0.1*3/6 = 1.05.
    EXPECT_TRUE(liesAt(stitches[3].start(), {1.3F, 1.05F}));
    EXPECT_EQ(stitches[6], plain[6]);
    EXPECT_EQ(stitches[10], plain[10]);
    // The other nudge fades over 10 of the 21 stitches. Five stitches from the end half of it is
    // left: 1 - 0.5*5/10 = 0.75.
    EXPECT_TRUE(liesAt(stitches[16].start(), {2.6F, 0.75F}));
    EXPECT_TRUE(liesAt(stitches.back().end(), {3.1F, 0.5F}));
    for (std::size_t i = 1; i < stitches.size(); ++i)
        EXPECT_EQ(stitches[i - 1].end(), stitches[i].start());

    // The nudges belong to 21 stitches. With another count they are ignored, not laid on the wrong
    // stitches.
    stitches.resize(3);  // no longer those of the list
    const auto others = stitches;
    ends.applyNudges(stitches);
    EXPECT_EQ(stitches, others);
}

TEST_F(EndPoints, NoNudgeLeavesTheSafeArea) {
    stitches = {{0.2F, 1, 0, 1.1F}};
    addPiece(stitches, {0, 1.1F}, 40);
    addPiece(stitches, {0, 5}, 4);
    ends.init(stitches);
    ends.nudgePoint(-0.3F, 0);
    // 0.2 - 0.3 would be -0.1, so x stops at 0.
    EXPECT_EQ(ends.selected().nudged, (MyPoint{0, 1}));
    ends.setIdx(2);
    ends.nudgeByNothing();
    EXPECT_TRUE(ends.selected().pointNudged());
    ends.setNudgeStatus();
    ends.applyNudges(stitches);
    // The first stitch ends at x = 0, where even the faded rest of the nudge would push it out, so
    // each moved point must be held back, not just the selected one.
    for (const PlotLine& stitch : stitches)
        EXPECT_GE(std::min(stitch.x1, stitch.x2), 0);
}

TEST(PlacementRotate, TurnsAboutAPivotThatGoesToTheDestination) {
    PlacementRotate rotate;
    std::array<MyPoint, 4> corners;
    rotate.init(0, 0, 10, 4);
    rotate.doFunction("rotate place", "20,6");
    rotate.doFunction("rotate pattern", "20,9");
    rotate.getTransform(corners);
    // The pivot starts at the centre and goes to (20,6). The aim (20,9) lies straight below it, a
    // quarter turn, so the corner at (-5,-2) from the centre comes to (20+2, 6-5) = (22,1).
    EXPECT_TRUE(lieAt(corners, {{22, 1}, {22, 11}, {18, 11}, {18, 1}}));

    rotate.pivotAtPlaced(corners[1]);
    rotate.getTransform(corners);
    // The corner placed at (22,11) becomes the pivot and goes to (20,6), which moves all corners
    // by (-2,-5).
    EXPECT_TRUE(lieAt(corners, {{20, -4}, {20, 6}, {16, 6}, {16, -4}}));

    rotate.doFunction("rotate reset", "");
    rotate.doFunction("rotate place", "");
    rotate.getTransform(corners);
    // The reset takes back the turn but keeps pivot and destination, and an empty place changes
    // nothing.
    EXPECT_TRUE(lieAt(corners, {{10, 6}, {20, 6}, {20, 10}, {10, 10}}));

    rotate.resize(-10, -4, 10, 4);
    rotate.getTransform(corners);
    // The pivot stays at the top right corner of the larger pattern, so the extra size grows to
    // the left and down.
    EXPECT_TRUE(lieAt(corners, {{0, 6}, {20, 6}, {20, 14}, {0, 14}}));
}

}  // namespace
