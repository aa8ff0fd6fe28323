/*
 * Checks how a sewn strip becomes a closed four-sided frame, and how such a frame is then placed.
 * The building tests design a border, take its stitches as Pieces for the top and the side, and
 * measure what buildFullBorder makes of them. The placement tests begin with a small square read
 * from text, drag its handles or set its margins, and look at where its three sample points or its
 * inner box end up.
 */
#include "borders/borderSamples.h"
#include "borders/design/borderSewing.h"
#include "borders/fullBorder/FullBorderPlacement.h"

using testing::ElementsAre;

namespace {

/// 10 inches square with a band of 3, and a point in the middle of each of three cells.
FullBorderPlacement square() {
    // Resets the shared sewing values first, so that what an earlier test left there cannot shift
    // the placement.
    sewingValues::state = {};
    FullBorderPlacement placement;
    placement.load(
        *fullBorder::read("<OUTERBOX>0,0:10,0:10,10:0,10</OUTERBOX><INNERBOX>3,3:7,3:7,7:3,7</INNERBOX>"
                          "<PATDATA>1.5,1.5:5,1.5#8.5,5</PATDATA>"));
    placement.initPlacement({10, 10});
    return placement;
}

}  // namespace

TEST_F(BorderTest, buildsTheSameFullBorderFromEitherEdge) {
    editing.setSize(10, 2);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Leaf Border"));
    for (const BorderEdge edge : {BorderEdge::top, BorderEdge::bottom}) {
        editing.setBorderEdge(edge);
        const fullBorder::Piece piece{borderSewing::getBorderData(border, sewSelection::all("F")),
                                      border.design.bLines};
        // The frame goes through its text form and back, so the measurements cover writing and
        // reading as well as building.
        const auto frame = fullBorder::read(fullBorder::buildFullBorder(piece, piece).toString());
        ASSERT_TRUE(frame);
        EXPECT_NEAR(frame->extents().getHeight(), 10, 0.05);
        // Corners 0 and 2 lie diagonally opposite. A strip 2 wide takes 2 off each end of 10,
        // which leaves 6.
        EXPECT_NEAR(frame->innerBox[2].x - frame->innerBox[0].x, 6, 0.05);
        EXPECT_NEAR(frame->innerBox[2].y - frame->innerBox[0].y, 6, 0.05);
        // The path must end where it began, or the frame would not be closed.
        EXPECT_THAT(frame->patData.back(), IsAt(frame->patData[0].x, frame->patData[0].y));
    }
}

TEST_F(BorderTest, buildsAFrameOfSeveralLinesEachSideFromTheEndOfTheOneBefore) {
    setType(BorderType::noCorners);
    editing.setSize(20, 2);
    // A twig that was drawn last, and diamonds, which have no ends
    for (const char* points :
         {"0,1:2,0:4,2:6,0:8,1:#:3,1:4,2", "0,1:1,0:2,1:1,2:0,1:#:2,1:3,0:4,1:3,2:2,1"}) {
        editing.readPattern(PatternKind::fill, pattern("Lines", points));
        const fullBorder::Piece piece{
            borderSewing::getBorderData(border, sewSelection::all(border.parts().letters)),
            border.design.bLines, border.design.borderType};
        const auto [width, height] = fullBorder::buildFullBorder(piece, piece).extents().getSides();
        // Each side is 20 long and starts at the end of the one before, so a frame measures one
        // length plus the strip's width: 20 + 2 = 22.
        EXPECT_NEAR(width, 22, 0.5) << points;
        EXPECT_NEAR(height, 22, 0.5) << points;
    }
}

TEST_F(BorderTest, buildsAMitredFrameOfTwoDesignsCornerToCorner) {
    std::vector<fullBorder::Piece> pieces;
    for (const auto& [pattern, join, length] :
         {std::tuple("Leaf", "E", 24.0F), std::tuple("Heart", "W", 30.0F)}) {
        editing.setSize(length, 3);
        editing.readPattern(PatternKind::fill,
                            shipped((std::string("Border Sets/") + pattern + " Border").c_str()));
        setJoins(join);
        pieces.push_back({borderSewing::getBorderData(border, sewSelection::all(border.parts().letters)),
                          border.design.bLines});
    }
    // The first piece sets the width and the second the height. With strips 3 wide the inner box
    // is 24 - 6 = 18 across.
    const auto frame = fullBorder::buildFullBorder(pieces[0], pieces[1]);
    EXPECT_NEAR(frame.extents().getWidth(), 24, 0.05);
    EXPECT_NEAR(frame.extents().getHeight(), 30, 0.05);
    EXPECT_NEAR(frame.innerBox[2].x - frame.innerBox[0].x, 18, 0.05);
    EXPECT_FALSE(frame.isDrawnIn);
}

TEST_F(BorderTest, tellsWhenItsFrameIsDrawnIn) {
    setType(BorderType::corner);
    editing.setSize(24, 3);
    editing.readPattern(PatternKind::fill, shipped("Border Sets/Heart Border"));
    editing.readPattern(PatternKind::corner, shipped("Border Sets/Heart Corner"));
    for (const char* join : {"W", "E"}) {
        setJoins(join);
        const auto& parts = border.parts().letters;
        const fullBorder::Piece top{borderSewing::getBorderData(border, sewSelection::all(parts)),
                                    border.design.bLines, border.design.borderType};
        // The side piece leaves the corners out, since the top piece already brings them.
        const fullBorder::Piece side{borderSewing::getBorderData(border, sewSelection::getNonCorner(parts)),
                                     border.design.bLines, border.design.borderType};
        EXPECT_EQ(fullBorder::buildFullBorder(top, side).isDrawnIn, *join == 'W')
            << fullBorder::buildFullBorder(top, side).extents().getWidth();
    }
}

TEST(FullBorder, needsFourCornersInEachBox) {
    const ScriptedAnswers told;
    // The outer box is complete and the inner one has a single point, which is enough to refuse
    // the whole text.
    EXPECT_FALSE(fullBorder::read(
        "<OUTERBOX>0,0:1,0:1,1:0,1</OUTERBOX><INNERBOX>0,0</INNERBOX><PATDATA>0,0:1,1</PATDATA>"));
    EXPECT_EQ(told.questions.at(0).message, "This is an invalid 'KFB' file");
}

TEST(FullBorder, stretchesItsSidesAndKeepsItsCorners) {
    FullBorderPlacement placement = square();
    placement.movePoint(placement.isItMe({16, 1}, 0.5), {1, 1});
    placement.movePoint(1, {31, 1});
    placement.movePoint(2, {50, 11});
    placement.movePoint(2, {31, 11});
    placement.movePoint(6, {28, 8});
    // The box now runs from (1, 1) to (31, 11) with its bands still 3 wide. The corner point stays
    // 1.5 from both edges, at 2.5. The top point keeps to the middle of its stretched cell, (4 +
    // 28) / 2 = 16, and the right one to 28 + 1.5 = 29.5 and (4 + 8) / 2 = 6.
    EXPECT_THAT(placement.placePattern(),
                ElementsAre(IsAt(2.5, 2.5), IsAt(16, 2.5), breakPoint, IsAt(29.5, 6)));
}

TEST(FullBorder, staysTheRightWayRoundAtTheEdgeOfTheSafeArea) {
    FullBorderPlacement placement = square();
    placement.movePoint(0, {5, 10});
    // Across, the bands keep their 3, from 5 to 8. Down, a full band from 10 would put the inner
    // top at 13, so the bands shrink and the inner top stays above the inner bottom.
    EXPECT_THAT(placement.innerBox(),
                ElementsAre(IsAt(8, 10.25), IsAt(12, 10.25), IsAt(12, 11.75), IsAt(8, 11.75)));
}

TEST(FullBorder, takesNoMarginThatTurnsItInsideOut) {
    FullBorderPlacement placement = square();
    placement.setMargins({.inner = 1, .outer = 0.5});
    placement.setMargins({.inner = 2.5, .outer = 0});
    placement.setMargins({.inner = -2, .outer = -2});
    // Only the first margins are kept. They widen the top cell from 1 to 4 into 0.5 to 5, whose
    // middle is 2.75. An inner margin of 2.5 on both sides would use up 5 of an inner box only 4
    // wide, and -2 twice would put the outer edge at 3 and the inner at 2.
    EXPECT_THAT(placement.placePattern()[1], IsAt(21, 2.75));
}
