/*
 * Checks how a quilt is divided into slices and how these are placed and sewn one after another.
 * The take-up roll yields row boundaries, the grid turns them into cells and cuts the design
 * lines, and the sliced quilt keeps the pieces by number. From there vlSlices brings one slice at
 * a time into the plot, and the block placement moves, turns and stretches it to the needle. The
 * placing tests share global objects, so a grid must be sliced and started before a block can be
 * placed.
 */
#include "pattern/plot/moveTable.h"
#include "pattern/slices/SlicedQuilt.h"
#include "sewing/longarm/clsVirtualLongarm.h"
#include "sewing/longarm/DesignMargins.h"
#include "sewing/longarm/SliceGrid.h"
#include "sewing/longarm/TakeUpRoll.h"
#include "sewing/longarm/VlRegionScaler.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/PlacingTest.h"
#include "sewing/placing/VlPlacing.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

using testing::ElementsAre;
using Kind = VlPlacing::Kind;

TEST(TakeUpRoll, leavesLessRoomAsItGrowsAndNeverMoreThanAtFirst) {
    TakeUpRoll roll;
    // A height of 0 and a thickness that is no number are refused, so the text below shows the
    // defaults in their place.
    roll.toObject("<HEIGHT>0</HEIGHT><THICKNESS>thick</THICKNESS>");
    EXPECT_EQ(roll.toString(),
              "<STARTDIAM>1.5</STARTDIAM><THICKNESS>0.25</THICKNESS><LENGTH>48</LENGTH>"
              "<HEIGHT>8</HEIGHT><MODE>0</MODE>");
    EXPECT_THAT(roll.getSlices(), ElementsAre(5));
    // The best mode gives running boundaries instead of one number. The rows between them shrink
    // as the roll grows: 8, 7.5, 7, 6.5, 6, 5.75 and 5.25.
    roll.modeType = TakeUpRoll::best;
    EXPECT_THAT(roll.getSlices(), ElementsAre(8, 15.5, 22.5, 29, 35, 40.75, 46));
    // A wider roll gains less with the same length of quilt, so the second row stays at 8; it may
    // not exceed the first.
    roll.startDiameter = 6;
    EXPECT_EQ(roll.getSlices().at(1), 16);

    ScriptedAnswers answers({"OK"});
    // So thick a quilt fills the roll early: the boundaries end well before 100, and the user is
    // told once.
    roll.quiltThickness = 2;
    roll.quiltLength = 100;
    EXPECT_LT(roll.getSlices().back(), 90);
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST(SliceGrid, coversTheQuiltWithRowsThatFitWhateverIsDragged) {
    SliceGrid grid({0, 0, 60, 30});
    // Plays one whole drag and returns the rows it leaves. The drags build on each other, so each
    // expectation starts from the rows of the one before. The x of 61 lies outside the quilt and
    // must not matter.
    const auto drag = [&](int boundary, std::initializer_list<float> way) {
        grid.startDrag(grid.rowHandle(boundary, 0.1), 0.1);
        for (const float y : way)
            grid.dragTo({61, y});
        grid.endDrag();
        return grid.rowBounds();
    };
    grid.layUniformRows(8);
    EXPECT_THAT(drag(1, {}), ElementsAre(0, 8, 16, 24, 30));
    // The rows below keep their height of 8 and move up by 5, which leaves room for a further row
    // from 27 to 30.
    EXPECT_THAT(drag(1, {3}), ElementsAre(0, 3, 11, 19, 27, 30));
    // Past the end at 31 the boundary survives, since 19 to 30 is more than a row of 8 can cover,
    // and so it can come back to 22.
    EXPECT_THAT(drag(4, {31, 22}), ElementsAre(0, 3, 11, 19, 22, 30));
    // The first row stops at its limit of 8 however far it is pulled. The rows after it keep their
    // 8, 8 and 3, and the rest of 3 closes the quilt.
    EXPECT_THAT(drag(1, {20}), ElementsAre(0, 8, 16, 24, 27, 30));
    // Here 24 to 30 fits into one row, so pulling the boundary out at 31 removes it, and moving
    // back to 26 does not revive it.
    EXPECT_THAT(drag(4, {31, 26}), ElementsAre(0, 8, 16, 24, 30));

    grid.setVerticalSplits(2);
    grid.startDrag(grid.splitHandle(1, 1), 1);
    // Two splits stand at 20 and 40. The first one stops at 39, so that a column of 1 remains
    // before its neighbour.
    grid.dragTo({50, 0});
    EXPECT_THAT(grid.colBounds(), ElementsAre(0, 39, 40, 60));

    SliceGrid low({0, 0, 60, 6});
    low.layRows({.modeType = TakeUpRoll::best, .quiltLength = 6});
    EXPECT_THAT(low.rowBounds(), ElementsAre(0, 6));
    // The roll would put boundaries at 8 and 15.5. The remaining 0.05 is too little for a row and
    // goes to the second one.
    SliceGrid withSliver({0, 0, 60, 15.55});
    withSliver.layRows({.modeType = TakeUpRoll::best, .quiltLength = 15.55F});
    EXPECT_THAT(withSliver.rowBounds(), ElementsAre(0, 8, 15.55));
}

TEST(SliceGrid, sewsEachLineOnceOnACutAndBeyondTheQuilt) {
    // Cut at 8.333 and 16.667 across the quilt, and at 10 down it
    SliceGrid grid({0, 0, 20, 25});
    // Three rows and two columns give six slices, numbered along the rows from 1: slices 1 and 2
    // on top, 5 and 6 at the bottom.
    grid.layUniformRows(25.0 / 3);
    grid.setVerticalSplits(1);
    // A line on a cut belongs to one slice only, also when it is off by a rounding error, and what
    // lies outside goes to the nearest slice. The last line crosses the cut at 8.333 and so gives
    // 1 inch to slice 1 and 1 inch to slice 3.
    const struct {
        PlotLine line;
        std::vector<int> lengths;  // in thousandths, by slices
    } cases[] = {{{0, 0, 20, 0}, {10000, 10000}},         {{20, 25, 0, 25}, {0, 0, 0, 0, 10000, 10000}},
                 {{2, 8.3333F, 6, 8.3333F}, {4000}},      {{2, 8.333F, 6, 8.3334F}, {4000}},
                 {{10.00001F, 1, 10, 5}, {4000}},         {{-1, 3, -1, 4}, {1000}},
                 {{5, 24, 5, 26.5F}, {0, 0, 0, 0, 2500}}, {{5, 7.333F, 5, 9.333F}, {1000, 0, 1000}}};
    for (const auto& each : cases) {
        SlicedQuilt sliced;
        grid.sliceDesign(std::span(&each.line, 1), sliced);
        std::vector<int> lengths;
        for (int number = 1; number <= 6; ++number) {
            std::vector<PlotLine> lines;
            sliced.getSliceData(lines, number, true);
            double length = 0;
            for (const PlotLine& line : lines)
                length += line.length();
            lengths.push_back(numbers::toInt32(1000 * length));
            // Slices count from 1 but cells from 0, and the borders are kept to four decimals.
            EXPECT_EQ(sliced.getSlice(number)->getBorder(), grid.cells().at(number - 1).rounded(4));
        }
        std::vector<int> expected = each.lengths;
        // The cases leave out trailing empty slices; this fills them up with 0.
        expected.resize(6);
        EXPECT_EQ(lengths, expected) << each.line.x1 << ' ' << each.line.y1;
    }
}

TEST(DesignMargins, scaleTheDesignIntoTheMiddleOfTheQuilt) {
    const PlotLine design[] = {{0, 5, 40, 55}};
    // Margins count in eighths: 4 carries the width 0.5 beyond the quilt on both sides, and -8
    // keeps the height 1 inside it. The text form drops the sign.
    const DesignMargins margins{true, 4, -8};
    EXPECT_THAT(margins.applyMargins(design, {0, 0, 60, 80}), ElementsAre(PlotLine{-0.5, 1, 60.5, 79}));
    EXPECT_EQ(DesignMargins::marginFractionText(12), "1 1/2");
    EXPECT_EQ(DesignMargins::marginFractionText(-5), "5/8");
}

TEST(VirtualLongarmBlock, findsCellsAndFollowsAMovedStart) {
    clsVirtualLongarm block;
    block.setBlockParms(0, 0, 10, 12);
    block.setArmLength(5.7);
    block.ColumnWidth = 6;
    block.rowHeight = 5;
    EXPECT_EQ(block.incrRowHeight(-1), 5);
    EXPECT_EQ(block.status, "Row height is at maximum");
    block.makeSplitCollection();
    // Columns end at 6 and 10, rows at 5, 10 and 12. The last column and row take what is left,
    // and a dash separates the rows.
    EXPECT_EQ(block.splitCollection(), "0,0,6,5:6,0,10,5-0,5,6,10:6,5,10,10-0,10,6,12:6,10,10,12");
    EXPECT_EQ(block.getRow(5), -1);
    platform::Picture picture;
    int first = block.getCol(7, 1), last = -1;
    block.highlightBlock(picture, 1, 1, first, last);
    EXPECT_EQ(block.clipPointPos(10, 6), 5);
    EXPECT_EQ(block.clipPointPos(1, 10), 9);

    MoveTable table{.moves = {{50, 0, 100, 50}, {100, 50, 25, 100}}, .smoothingCommands = {}};
    block.setPatternExtents({0, 0, 100, 100});
    // Heights run from 20 to 100 instead of 0 to 100, so 50 becomes 60. Left of the start, widths
    // grow by 60 / 50, so 25 becomes 30, while the right edge stays at 100.
    block.adjustStartPoint(table, 60, 20, 1);
    EXPECT_THAT(table.moves, ElementsAre(MoveRecord{60, 20, 100, 60}, MoveRecord{100, 60, 30, 100}));
}

TEST(VlRegionScaler, takesAlongWhatIsNearerThanHalfWayToTheNextAnchor) {
    std::vector<PlotLine> lines{{0, 0, 0.75, 0}, {0.75, 0, 1.5, 0}};
    // The anchors are 3 apart, so the pull of the first ends at 1.5. At 0.75 half of its move of 1
    // is left, and at 1.5 nothing.
    VlRegionScaler({{{0, 0}, {0, 1}}, {{3, 0}, {3, 0}}}).anchorPoints(lines, 0);
    EXPECT_THAT(lines, ElementsAre(PlotLine{0, 1, 0.75, 0.5}, PlotLine{0.75, 0.5, 1.5, 0}));
}

namespace {

// Starts each test as a virtual longarm job with the four-point method and no slices left over
// from before.
class Slices : public PlacingTest {
  protected:
    Slices() {
        activeJob::state.activeJobType = activeJob::virtualLongarm;
        service.setMethods("Four Points", "Stretch");
        TsUtilities::clearTempSlices();
    }
    // The slices must be in the shared quilt before the longarm starts, because it takes its first
    // slice from there.
    void start(const std::vector<PlotLine>& design, const SliceGrid& grid) {
        grid.sliceDesign(design, SlicedQuilt::shared());
        vlSlices::startVirtualLongarm();
    }
    /// Ten lines from (2, 3) to (22, 3) in a slice of 30 x 10.
    void startWithARow() {
        std::vector<PlotLine> row;
        for (int x = 2; x < 22; x += 2)
            row.push_back({static_cast<float>(x), 3, static_cast<float>(x + 2), 3});
        start(row, SliceGrid({0, 0, 30, 10}));
    }
    // Clears the placed mark so that the placement is worked out anew. The result refers to the
    // plot's own lines and changes with the next placement.
    const std::vector<PlotLine>& placed() {
        PlacementManager::state.isPlaced = false;
        rvQuiltTransformations::updatePlacement();
        return plot.aryB.lines;
    }
    // Corners are numbered clockwise from the upper left, so 3 is the lower right and 4 the lower
    // left.
    static MyPoint corner(int number) { return PlacementPoints::shared().slot(number); }

    TemporaryInstallFolder folder;
    VlPlacing& block = VlPlacing::shared();
};

}  // namespace

TEST_F(Slices, lieWhereTheNeedleSaysAndKeepTheirPlaceInTheBlock) {
    startWithARow();
    // All five needles describe the same block with its corner at (5, 1). The row starts at (2, 3)
    // within the slice and ends at (22, 3), hence the anchors at (7, 4) and (27, 4).
    const std::pair<Kind, MyPoint> cases[] = {{Kind::blockCorner, {5, 1}},
                                              {Kind::topRight, {35, 1}},
                                              {Kind::topCenter, {20, 1}},
                                              {Kind::startAnchor, {7, 4}},
                                              {Kind::endAnchor, {27, 4}}};
    for (const auto& [kind, needle] : cases) {
        block.vlBlockInit(30, 10);
        block.vlPlacement(needle, kind, true);
        EXPECT_THAT(placed().front().start(), IsAt(7, 4));
        EXPECT_THAT(corner(3), IsAt(35, 11));
    }
    // The needle stands at heights 6 and 1, yet the corner keeps its 11.
    block.vlFineAligment({34, 6}, "lower right fix vert");
    block.vlFineAligment({36, 1}, "lower right fix vert");
    EXPECT_THAT(corner(3), IsAt(33, 11));

    block.vlFineAligment({1, 1}, "end point");
    // The row now runs downwards. Its end was 22 along and 3 across from the block's corner; now
    // it is 44 along and still 3 across, so only the length is stretched.
    block.vlFineAligment({7, 44}, "end point");
    EXPECT_THAT(placed().back().end(), IsAt(7, 44));
    EXPECT_THAT(corner(1), IsAt(10, 0));
}

TEST_F(Slices, joinNeitherDashesNorParallelLines) {
    std::vector<PlotLine> design;
    for (int i = 0; i < 20; ++i) {
        const float x = 1 + 0.42F * static_cast<float>(i), y = 2 + 0.125F * static_cast<float>(i);
        design.push_back({x, 1, x + 0.25F, 1});
        design.push_back(i % 2 == 0 ? PlotLine{12, y, 20, y} : PlotLine{20, y, 12, y});
    }
    // Puts the dashes at height 1 first and keeps the order within both groups.
    std::ranges::stable_sort(design, {}, [](const PlotLine& line) { return line.y1 > 1; });
    start(design, SliceGrid({0, 0, 30, 10}));
    double inches = 0;
    for (const PlotLine& line : plot.aryA.lines) {
        EXPECT_EQ(line.y1, line.y2);
        inches += line.length();
    }
    // Twenty dashes of 0.25 and twenty lines of 8 make 165. A joined gap would add length, or show
    // as a line that is not level.
    EXPECT_NEAR(inches, 165, 0.01);
}

TEST_F(Slices, spreadTheMoveOfAHeldEndOverAThirdOfTheirLines) {
    startWithARow();
    block.vlFineAligment({2, 3.6F}, "start");
    block.vlFineAligment({22, 3.6F}, "end");
    // The move of 0.6 fades by 0.2 from line to line, so the four in the middle stay at 3.
    const float heights[] = {3.6F, 3.4F, 3.2F, 3, 3, 3, 3, 3.2F, 3.4F, 3.6F};
    for (std::size_t i = 0; i < std::size(heights); ++i)
        EXPECT_NEAR(placed().at(i).y1, heights[i], 1e-4) << i;
    // Releasing the start must not disturb the end that is still held.
    block.vlResetEndPoint("start");
    EXPECT_THAT(placed().at(1).start(), IsAt(4, 3));
    EXPECT_THAT(placed().back().end(), IsAt(22, 3.6));
}

TEST_F(Slices, areMarkedWhereATurnedOneEnds) {
    SliceGrid grid({0, 0, 20, 18});
    grid.layUniformRows(9);
    start({{1, 1, 19, 1}, {19, 1, 19, 17}}, grid);
    block.vlPlacement({2, 1}, Kind::blockCorner, true);
    block.vlFineAligment({20.7F, 10.3F}, "end point");
    // Makes sure that the slice is really turned; otherwise the corner checks below would prove
    // little.
    ASSERT_GT(corner(3).y - corner(4).y, 0.3);
    EXPECT_LT(MyMath::distancePoints(vlSlices::getNextSliceTopLeftCorner(), corner(4)), 0.02);
    EXPECT_LT(MyMath::distancePoints(vlSlices::getNextSliceTopRightCorner(), corner(3)), 0.02);
}

TEST_F(Slices, followEachOtherInTheirOwnSizeAndAreNotPlacedBeyondReach) {
    using enum vlSlices::Direction;
    SliceGrid grid({0, 0, 20, 14});
    grid.layUniformRows(10);
    grid.setVerticalSplits(1);
    // The design passes through slices 1, 2 and 4 and leaves slice 3 empty.
    start({{1, 1, 19, 1}, {19, 1, 19, 13}}, grid);
    EXPECT_FALSE(TsUtilities::isPlacementPerformed());
    block.vlPlacement({2, 1}, Kind::blockCorner, true);
    TsUtilities::setPlacementPerformed(true);

    vlSlices::getNextSlice(next);
    // Slice 2 ends at (19, 10) in the quilt, and the first corner at (2, 1) shifts that to (21,
    // 11).
    EXPECT_THAT(plot.aryB.lines.back().end(), IsAt(21, 11));
    EXPECT_TRUE(TsUtilities::isPlacementPerformed());
    EXPECT_THAT(vlSlices::getNextSliceTopLeftCorner(), IsAt(2, 11));

    vlSlices::getNextSlice(next);
    EXPECT_THAT(plot.stitchAry.lines, testing::IsEmpty());
    vlSlices::getNextSlice(next);
    EXPECT_FALSE(TsUtilities::isPlacementPerformed());
    EXPECT_THAT(plot.aryB.lines.back().end(), IsAt(21, 14));

    // Changes the line of slice 4 and stores it. Going on wraps round to slice 1, and going back
    // must bring the changed line, given from the corner of its own slice: 19 - 10 is 9.
    std::swap(plot.aryA.lines.front().y1, plot.aryA.lines.front().y2);
    vlSlices::refreshActiveSliceFile();
    vlSlices::getNextSlice(next);
    EXPECT_EQ(vlSlices::sliceTitle(), "Slice 1 of 4");
    EXPECT_THAT(corner(3), IsAt(10, 10));
    vlSlices::getNextSlice(previous);
    EXPECT_THAT(plot.aryA.lines, ElementsAre(PlotLine{9, 3, 9, 0}));
}
