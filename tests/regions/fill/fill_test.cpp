/*
 * Tests filling an area with a repeated tile: the route through the cells, the counts of the grid,
 * the joining of tiles, effects, edits and the division into zones. The fixture is itself a fill,
 * so tests set its grid, tile, joins, effects and edits directly. A change shows in the path only
 * after another render, and sewn() renders before it returns the path as text.
 */
#include "core/records/xmiUtils.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "regions/fill/fillRandom.h"
#include "regions/fill/FullFill.h"
#include "regions/fill/TraverseRoute.h"
#include "regions/fill/ZoneUtilities.h"

#include <gmock/gmock.h>
#include <set>

using namespace fill;

namespace {

struct FreshValues {
    FreshValues() {
        sewingValues::state = {};
        fillRandom::state.generator.seed(1);
    }
};

// Bases are built in the order listed, so the shared sewing values and the random seed are reset
// before FullFill is constructed. Swapped, a fill would start from what the previous test left.
class Fill : public testing::Test, FreshValues, protected FullFill {
  protected:
    // autoFill goes off first, because while it is on, setting one count recalculates the other
    // and the rows would not survive setColCount.
    void setCounts(int rows, int cols) {
        grid.autoFill = false;
        grid.setRowCount(rows);
        grid.setColCount(cols);
    }
    void useTile(std::string_view list, const std::string& continuity) {
        tile = FillTile{PointListUtils::splitTile(list), "", continuity};
    }
    std::string sewn() {
        renderFill();
        handOver();
        return state.fullFillPath;
    }
    double longestLine() const {
        double longest = 0;
        for (std::size_t i = 1; i < path().size(); ++i)
            longest = std::max(longest, MyMath::distancePoints(path()[i - 1], path()[i]));
        return longest;
    }
};

}  // namespace

TEST(TraverseRoute, walksEverySectionOnceWithoutAGap) {
    for (const auto& [rows, cols] : {std::pair{1, 1}, {1, 7}, {7, 1}, {2, 3}, {6, 6}, {12, 8}, {48, 168}}) {
        std::set<std::array<int, 3>> walked;
        // In halves of a cell.
        const auto placeOf = [](const TraverseRoute::Step& step, int position) {
            // The positions are the middles of a cell's left, top, right and bottom sides, whole
            // numbers when counted in half cells. A section runs from one position to the next, 4
            // wrapping to 0. Segment 0 in row 0, column 1 goes from (2, 1) to (3, 0).
            constexpr int x[] = {0, 1, 2, 1}, y[] = {1, 0, 1, 2};
            return std::pair(2 * step.col + x[position % 4], 2 * step.row + y[position % 4]);
        };
        std::pair place(0, 1);
        for (const auto& step : TraverseRoute::TraverseDiagonally(rows, cols)) {
            ASSERT_EQ(placeOf(step, step.segment + (step.reversed ? 1 : 0)), place) << rows << 'x' << cols;
            place = placeOf(step, step.segment + (step.reversed ? 0 : 1));
            walked.insert({step.row, step.col, step.segment});
        }
        EXPECT_EQ(place, std::pair(0, 1));
        EXPECT_EQ(std::ssize(walked), rows * cols * 4);
    }
}

TEST_F(Fill, countsFollowEachOtherAndNeverReachZero) {
    EXPECT_EQ(grid.colCount(), 18);
    grid.setRowCount(3);
    // The area is 42 by 12, so three rows make cells 4 high, and 42 / 4 = 10.5 is taken as 10. One
    // column leaves 12 / 42 of a row, which is raised to 1.
    EXPECT_EQ(grid.colCount(), 10);
    grid.setColCount(1);
    EXPECT_EQ(grid.rowCount(), 1);
    grid.setArea({5, 5}, {4, 4});
    // Corners in the wrong order give an area of 1 by 1 from the first corner.
    EXPECT_EQ(grid.fillBottomRight(), (MyPoint{6, 6}));
}

TEST_F(Fill, eachKindOfTileIsJoinedInItsOwnWay) {
    grid.setArea({0, 0}, {4, 4});
    setCounts(2, 2);
    EXPECT_EQ(sewn(), "0,2:2,2:4,2:4,4:2,4:2,2:2,0");

    // The tile is drawn from right to left, yet the first row is sewn left to right and the second
    // back again, so tiles are turned to suit their row.
    useTile("1,0.5:0,0.5", "ENDTOEND");
    EXPECT_EQ(sewn(), "0,1:2,1:2,1:4,1:4,3:2,3:2,3:0,3");
    joins = {.connectPatterns = false, .connectRows = false, .boundingBox = true};
    EXPECT_EQ(sewn(), "0,1:2,1:#:2,1:4,1:#:4,3:2,3:#:2,3:0,3:#:0,3:0,0:4,0:4,4:0,4:0,3");

    joins = {};
    setCounts(1, 2);
    // The % parts two halves. Sewing goes out along the upper half of the first cell and the lower
    // half of the second, then returns along the other two.
    useTile("0,0.5:0.5,0:1,0.5%1,0.5:0.5,1:0,0.5", "SPLIT");
    EXPECT_EQ(sewn(), "0,2:1,0:2,2:2,2:3,4:4,2:4,2:3,0:2,2:2,2:1,4:0,2");

    // A break stays within its quarter.
    setCounts(1, 1);
    // Each quarter has coordinates of its own from 0 to 1, here 2 units long: 1,0 in the third
    // quarter, which starts at 2,2, becomes 4,2.
    useTile("0,1:0,0.5#0.5,0:1,0%0,0:1,1%1,0:0,1%1,1:0,0", "QUAD");
    EXPECT_EQ(sewn(), "0,2:0,1:#:1,0:2,0:2,0:4,2:4,2:2,4:2,4:0,2");
}

TEST_F(Fill, everyEffectAtEveryLevelGivesOnePathNearTheArea) {
    useTile("0,1:1,0%0,0:1,1%1,0:0,1%1,1:0,0", "QUAD");
    for (const auto& [rows, cols] : {std::pair{1, 1}, {1, 5}, {5, 1}, {12, 2}, {3, 10}}) {
        for (int effect = 0; effect <= static_cast<int>(Effect::twist); ++effect) {
            setCounts(rows, cols);
            effects.choose(static_cast<Effect>(effect));
            for (int level = effects.levelMin(); level <= effects.levelMax(); ++level) {
                SCOPED_TRACE(testing::Message()
                             << rows << 'x' << cols << " effect " << effect << " level " << level);
                effects.hInvert = level % 2 == 0;
                effects.setLevel(Axis::horizontal, level);
                renderFill();
                const float beyond = effects.effect() == Effect::twist ? 8 : 0.1F;
                // Four quarters of two points make 8 per cell, so 1 by 5 gives 40; an effect may
                // move points but not add or lose them.
                ASSERT_EQ(std::ssize(path()), rows * cols * 8);
                for (const MyPoint p : path())
                    ASSERT_TRUE(std::abs(p.x - 21) <= 21 + beyond && std::abs(p.y - 6) <= 6 + beyond)
                        << p.toString();
            }
        }
    }
}

TEST_F(Fill, rippleSizesTheBandsAndLeavesScaleItsCells) {
    grid.setRowCount(3);
    effects.setLevel(Axis::horizontal, 3);
    EXPECT_NEAR(grid.cell(0, 0).getHeight(), 2.143, 0.001);
    // These two rows leave 12 - 2.143 - 7.714 = 2.143 for the third, equal to the first.
    EXPECT_NEAR(grid.cell(1, 0).getHeight(), 7.714, 0.001);
    EXPECT_NEAR(grid.cell(0, 0).getWidth(), 1.935, 0.001);

    effects.choose(Effect::scale);
    effects.setLevel(Axis::horizontal, 0);
    EXPECT_NEAR(grid.cell(0, 0).getSkewBoxWidth(), 1.935, 0.001);
}

TEST_F(Fill, editsChangeOnlyTheTouchedCellOfABentGridAndResetTakesThemBack) {
    tile = makeShapeTile("shell", grid.cell(0, 0).radius());
    effects.choose(Effect::wavy);
    effects.setLevel(Axis::horizontal, 4);
    renderFill();
    const Path before = path();
    const double longest = longestLine();

    isEditing = true;
    edits.clearAllEdits();
    for (TextureBox& box : grid.cells()) {
        // Clearing the selection on each turn leaves only the last cell selected after the loop,
        // so the edits that follow must not touch cell (0, 0).
        const MyPoint middle = MyMath::averagePoints(box.midPoints[left], box.midPoints[right]);
        edits.selectCells(CellEdits::Selection::none);
        edits.pickCells(middle, middle);
        ASSERT_TRUE(box.selected);
    }
    const TileSections other = grid.cell(0, 0).sections();
    edits.apply(CellEdits::EzEdit::rotateRight);
    renderFill();
    EXPECT_NE(path(), before);
    edits.chances.sizeRange.setLow(0.5F);
    edits.randomizeAll();
    renderFill();
    EXPECT_EQ(grid.cell(0, 0).sections(), other);

    edits.selectCells(CellEdits::Selection::none);
    edits.apply(CellEdits::EzEdit::random);
    renderFill();
    EXPECT_LT(longestLine(), 2 * longest) << "Turned and flipped cells still meet their neighbours.";
    edits.reset();
    renderFill();
    EXPECT_EQ(path(), before);
}

TEST_F(Fill, aSelectionUsedAgainGivesTheOtherHalf) {
    const auto marks = [this] {
        std::string column;
        for (int row = 0; row < grid.rowCount(); ++row)
            column += grid.cell(row, 1).selected ? 'x' : '.';
        return column;
    };
    using enum CellEdits::Selection;
    // The order of the cases matters: the second hHalf takes the other half, sharing the middle
    // row, and opposite inverts what rows selected.
    for (const auto& [selection, expected] : {std::pair{hHalf, "xxx.."},
                                              {hHalf, "..xxx"},
                                              {checkers, ".x.x."},
                                              {rows, ".x.x."},
                                              {opposite, "x.x.x"},
                                              {cols, "xxxxx"}}) {
        edits.selectCells(selection);
        EXPECT_EQ(marks(), expected);
    }
}

TEST_F(Fill, aCellIsReadAsItWasWritten) {
    effects.choose(Effect::twist);
    effects.setLevel(Axis::both, 3);
    TextureBox copy;
    copy.toObject(grid.cell(1, 1).toString());
    EXPECT_EQ(copy.toString(), grid.cell(1, 1).toString());
    EXPECT_TRUE(copy.skewCorners[LT].isEqualTo(grid.cell(1, 1).skewCorners[LT], 4));
}

TEST(ZoneUtilities, allocatesRowsAndZonesAndAlwaysEnds) {
    using xmiUtils::getTag;
    ZoneUtilities zones;
    zones.setZoneDims(12, 42);
    const std::string text = zones.makeZones("FULLFILL", "0,0:10,5$40,0:50,5$0,30:10,35$0,0:50,1", "", "");
    EXPECT_EQ(zones.zoneRows(), 3);
    // Zones are 12 high and 42 wide. The second pattern starts at 40, so its zone ends at 40 + 42
    // = 82, and the last row runs from 30 to 30 + 12 = 42.
    EXPECT_EQ(getTag(getTag(getTag(text, "ZONEROW0"), "ZONE1"), "RIGHTEDGEEDGE"), "82");
    EXPECT_EQ(getTag(getTag(text, "ZONEROW1"), "PATIDXS"), "EMPTY");
    EXPECT_EQ(getTag(getTag(text, "ZONEROW2"), "ROWDIMS"), "30,42");
    EXPECT_THAT(getTag(text, "VL"), testing::HasSubstr("3$0,0,1"));

    // Exactly one zone in size, 42 by 12, but with decimals that can round badly; no second row
    // may open.
    zones.makeZones("", "1.073,1.06:43.073,13.06", "", "");
    EXPECT_EQ(zones.zoneRows(), 1);
}
