/*
 * Drives the quilt commands as a user would and checks the lines that would be drawn. A test
 * places patterns in cells, which stay selected, and then applies operations to that selection, so
 * the order of the calls matters. Unless a test resizes it, the quilt has 5 by 5 blocks of 8
 * inches, with y growing downwards. Most expected numbers follow from the roof pattern, which is
 * placed at 76 percent of the block width: 6.08 by 4.56 inches in the middle of an 8-inch block.
 */
#include "LaidOutQuilt.h"
#include "quilt/blocks/quickLayouts.h"
#include "quilt/blocks/QuiltAxis.h"
#include "quilt/blocks/quiltText.h"
#include "quilt/blocks/Ripple.h"

using namespace QuiltCtl;
using PatternCtl::openEnds;

namespace {

using BlockTools = LaidOutQuilt;

// Writes the rows from the top, parted by blanks, with # for a selected block.
std::string selectionMap() {
    std::string map;
    for (const Cell cell : wholeQuilt().byRows())
        map += std::string(cell.col == 0 && cell.row > 0 ? " " : "") + (Blocks(cell).selected ? '#' : '.');
    return map;
}

void resize(int columns, int rows, float width, float height) {
    setupQuilt(QuiltAxis::makeQuilt({columns, width}, {rows, height}));
}
void resize(int columns, int rows, float side) {
    resize(columns, rows, side, side);
}

}  // namespace

TEST_F(BlockTools, selectInPatternsAndTurnRoundWhereNothingWouldChange) {
    resize(4, 3, 8);
    // Each step starts from the selection that the one before it left. Unselecting when nothing is
    // selected selects everything, and the reverse. A repeated checkerboard turns over, and
    // repeated borders go from the whole border to its corners and then to its sides. Rows and
    // columns count from one in the odd and even modes.
    const std::pair<Selecting, const char*> steps[] = {
        {Selecting::unselect, "#### #### ####"},        {Selecting::select, ".... .... ...."},
        {Selecting::checkerBoard, "#.#. .#.# #.#."},    {Selecting::checkerBoard, ".#.# #.#. .#.#"},
        {Selecting::alternatingRows, "#### .... ####"}, {Selecting::alternatingColumns, "#.#. #.#. #.#."},
        {Selecting::evenOnOddRows, ".#.# .... .#.#"},   {Selecting::oddOnEvenRows, ".... #.#. ...."},
        {Selecting::nextBorder, "#### #..# ####"},      {Selecting::nextBorder, "#..# .... #..#"},
        {Selecting::nextBorder, ".##. #..# .##."},      {Selecting::opposite, "#..# .##. #..#"}};
    for (const auto& [mode, map] : steps) {
        selectBlockRange(mode);
        EXPECT_EQ(selectionMap(), map);
    }
    unselectAll();
    drag({17, 9}, {31, 23});
    mergeSelectedBlocks();
    selectBlockRange(Selecting::corners);
    // The corner at the bottom right belongs to the merged region, so its four blocks are selected
    // together.
    EXPECT_EQ(selectionMap(), "#..# ..## #.##");
    applyToSelectedBlocks(Operation::remove);
    unselectAll();
    startRectSelect({1, 1});  // never released
    // A new press replaces the one that was never released. 20 / 8 and 12 / 8 give column 2 and
    // row 1, and the far end is cut off at the last block.
    drag({20, 12}, {99, 99});
    EXPECT_EQ(selectionMap(), ".... ..## ..##");
    // A tap left of the quilt takes the row beside it, here the top one. The tap below the quilt
    // then switches column 3, which was selected in all three rows, off.
    drag({-1, 3}, {-1, 3});
    drag({28, 25}, {28, 25});
    EXPECT_EQ(selectionMap(), "###. ..#. ..#.");
}

TEST_F(BlockTools, layRepeatsOutByTheirFillMode) {
    place(roof(), Cell{1, 1});
    EXPECT_EQ(boxOf({{1, 1}, {1, 1}}), (DesignBox{8.96F, 9.72F, 15.04F, 14.28F}));
    // The value is added to a scale of 1, which leaves 2 / 6.08 and so a width of 2 inches. The
    // height stays 4.56, which puts the base at 12 + 2.28 = 14.28.
    applyToSelectedBlocks(Operation::scaleAcrossBy, 2 / 6.08F - 1);  // 2 inches wide
    applyToSelectedBlocks(Operation::repeatCount, 2);
    // The block reaches from 8 to 16. Centred, each repeat lies in the middle of its own 4 inches,
    // at 9 to 11 and 13 to 15. At the edges they lie at 8 to 10 and 14 to 16. Nested, they meet at
    // 12 and need no lift.
    const struct {
        int mode;
        float firstX, secondX, lastX;
        int lifts = 0;  // between repeats that do not meet
    } cases[] = {{Block::centered, 9, 13, 15, 1},
                 {Block::noTriangles, 9, 13, 15, 1},
                 {Block::toEdges, 8, 14, 16, 1},
                 {Block::nestedByEnds, 8, 12, 16},
                 {Block::nested, 8, 12, 16}};
    for (const auto& [mode, firstX, secondX, lastX, lifts] : cases) {
        applyToSelectedBlocks(Operation::fillMode, static_cast<float>(mode));
        EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(firstX, 14.28)) << mode;
        // The roof has two lines, so the third is the first one of the second repeat.
        EXPECT_NEAR(linesOf({1, 1}).at(2).x1, secondX, 0.002) << mode;
        EXPECT_THAT(openEnds(Blocks({1, 1}))->last, IsAt(lastX, 14.28)) << mode;
        int lifted = 0;
        PatternCtl::plotCell(Blocks({1, 1}), [&](const auto& stroke) { lifted += stroke.followsPenUp; });
        EXPECT_EQ(lifted, lifts) << mode;
    }
    applyToSelectedBlocks(Operation::stretchAcross);
    // The warning depends on the fill mode too: the same stretched repeats raise none while
    // nested, but one when laid to the edges.
    EXPECT_FALSE(overLayWarningCheck());
    applyToSelectedBlocks(Operation::fillMode, Block::toEdges);
    EXPECT_TRUE(overLayWarningCheck());
}

TEST_F(BlockTools, nestAVineByItsEndsAndAWordByItsWidth) {
    const std::vector<MyPoint> patterns[] = {
        {{0, 1}, {2, 0}, {4, 1}, breakPoint, {2, 0}, {3, 2}},
        {{0, 0}, {1, 0}, {1, 2}, {0, 0}, breakPoint, {3, 1}, {4, 1}, {4, 2}, {3, 1}},
        // A leaf beside its stem
        {{0.2F, 0}, {0, 2}, breakPoint, {1, 1}, {2, 0}, {4, 1}, {1, 1}}};
    for (const auto& pattern : patterns) {
        place(draw("several.kpf", pattern), Cell{1, 1});
        applyToSelectedBlocks(Operation::repeatCount, 2);
        applyToSelectedBlocks(Operation::fillMode, Block::nestedByEnds);
        const auto expectSideBySide = [&] {
            const auto lines = linesOf({1, 1});
            // Both repeats draw equally many lines, so the middle one starts the second repeat.
            // Two repeats share 8 inches, so it starts 4 further on.
            EXPECT_NEAR(lines.at(lines.size() / 2).x1 - lines.at(0).x1, 4, 0.002);
        };
        expectSideBySide();
        // Set directly, this skips whatever the command decides about the mode, so drawing has to
        // cope with it by itself.
        Blocks({1, 1}).NestMode = Block::nestedByEnds;  // as older quilts have it
        expectSideBySide();
    }
}

TEST_F(BlockTools, keepRowsOfRepeatsWhole) {
    const auto xOfStrokes = [] {
        std::vector<std::pair<float, float>> ends;
        PatternCtl::plotCell(Blocks({1, 1}), [&](const PatternCtl::Stroke& stroke) {
            ends.emplace_back(stroke.lines.front().x1, stroke.lines.back().x2);
        });
        return ends;
    };
    // A flipped row is still one line.
    place(roof(), Cell{1, 1});
    for (const auto& [operation, value] :
         {std::pair{Operation::flipAcross, 0}, {Operation::repeatCount, 4}, {Operation::fillMode, 2}})
        applyToSelectedBlocks(operation, static_cast<float>(value));
    const auto row = xOfStrokes();
    ASSERT_EQ(row.size(), 4U);
    for (std::size_t i = 1; i < row.size(); ++i)
        EXPECT_NEAR(row[i].first, row[i - 1].second, 0.002);

    // The next pattern is not drawn out, and a ring has no ends to nest by.
    place(shipped(R"(Block\Feather Wreath)"), Cell{1, 1});
    EXPECT_NEAR(boxOf({{1, 1}, {1, 1}}).wid(), boxOf({{1, 1}, {1, 1}}).hgt(), 0.1);
    applyToSelectedBlocks(Operation::repeatCount, 3);
    applyToSelectedBlocks(Operation::fillMode, Block::nestedByEnds);
    // The command stores the other mode, since the start and end of a ring give no distance to
    // nest by.
    EXPECT_EQ(Blocks({1, 1}).NestMode, Block::nested);

    // A row moves as it is.
    applyToSelectedBlocks(Operation::fillMode, Block::centered);
    // Both scales drop by 0.7, so that the row stays well inside the quilt when it is moved 4
    // inches to the left. Its width could otherwise change by being cut at the edge.
    for (const Operation operation : {Operation::scaleAcrossBy, Operation::scaleDownBy})
        applyToSelectedBlocks(operation, -0.7F);
    const float width = boxOf({{1, 1}, {1, 1}}).wid();
    applyToSelectedBlocks(Operation::nudgeAcrossBy, -4);
    EXPECT_NEAR(boxOf({{1, 1}, {1, 1}}).wid(), width, 0.02);
}

TEST_F(BlockTools, sizePatternsAsTheyLieInTheirBlocks) {
    resize(5, 2, 12, 5);
    place(roof(), Cell{0, 0});
    applyToSelectedBlocks(Operation::rotateBy, 90);
    applyToSelectedBlocks(Operation::stretchAcross);
    // Stretching works on the pattern as turned, so the width on the quilt fills the 12 inches.
    EXPECT_NEAR(boxOf({{0, 0}, {0, 0}}).wid(), 12, 0.02);
    applyToSelectedBlocks(Operation::stretchDown);
    tools.aspectLock = true;
    // So many steps down must stop at a smallest size instead of reaching zero or turning the
    // pattern over. With the aspect lock the shape of the filled block remains, 12 / 5 = 2.4.
    for (int step = 0; step < 9; ++step)
        applyToSelectedBlocks(Operation::scaleAcrossBy, -0.5F);
    const DesignBox smallest = boxOf({{0, 0}, {0, 0}});
    EXPECT_GT(smallest.wid(), 0.5F);
    EXPECT_NEAR(smallest.wid() / smallest.hgt(), 2.4, 0.15);
    tools.aspectLock = false;

    drag({1, 6}, {59, 6});
    mergeSelectedBlocks();
    PatternCtl::readPatternForBlock(shipped(R"(Continous Line\Curling Tendrils)"));
    applyToSelectedBlocks(Operation::place);
    applyToSelectedBlocks(Operation::stretchEndToEnd);
    // Five merged blocks are 60 inches wide. The distance between the ends has to match that, not
    // the width of the box, as curls may reach beyond the ends.
    EXPECT_NEAR(openEnds(Blocks({0, 1}))->last.x - openEnds(Blocks({0, 1}))->first.x, 60, 0.01);
}

TEST_F(BlockTools, scaleThenTurnCounterClockwiseThenFlip) {
    place(roof(), Cell{1, 1});
    applyToSelectedBlocks(Operation::stretchEndToEnd);
    for (int i = 0; i < 5; ++i)
        applyToSelectedBlocks(Operation::rotateBy, 90);
    // Five quarter turns make 450 degrees, kept as 90.
    EXPECT_EQ(Blocks({1, 1}).rotate, 90);
    // From the middle at 12, 12 the start lies at -4, 2.28. A quarter turn counterclockwise takes
    // it to 2.28, 4.
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(14.28, 16));
    applyToSelectedBlocks(Operation::flipAcross);
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(9.72, 16));
    applyToSelectedBlocks(Operation::rotateBy, 90);
    // A flipped pattern must still turn counterclockwise as seen, from -2.28, 4 to 4, 2.28. Merely
    // adding 90 to the angle and flipping afterwards would put the start at 8, 9.72.
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(16, 14.28));
}

TEST_F(BlockTools, putAnyPatternOnTheBaseOfATriangleAndInsideIt) {
    // A flat one, one with ends at different heights, one drawn from right to left and one that
    // stands upright. In a triangle they all have to start and end at the corners of its base.
    const std::vector<MyPoint> shapes[] = {{{0, 3}, {2, 2}, {4, 3}},
                                           {{0, 3}, {2, 1}, {4, 2}},
                                           {{4, 3}, {2, 2}, {0, 3}},
                                           {{0, 4}, {-1, 2}, {0, 0}}};
    for (const auto& shape : shapes) {
        place(draw("shape.kpf", shape), Cell{0, 0});
        applyToSelectedBlocks(Operation::triangles, Block::crissCross);
        EXPECT_EQ(linesOf({0, 0}).size(), 8U);
        // Four triangles with two lines each make 8 lines. With these three bits off, only the
        // bottom triangle is left, whose base runs from 0, 8 to 8, 8.
        for (const int bit : {1, 2, 8})
            switchTriangle(bit, false);
        const auto bottom = linesOf({0, 0});
        ASSERT_EQ(bottom.size(), 2U);
        EXPECT_THAT((MyPoint{bottom[0].x1, bottom[0].y1}), IsAt(0, 8));
        EXPECT_LT(bottom[0].y2, 7);
        EXPECT_THAT((MyPoint{bottom[1].x2, bottom[1].y2}), IsAt(8, 8));

        applyToSelectedBlocks(Operation::triangles, Block::diagonal1);
        const auto halves = linesOf({0, 0});
        EXPECT_THAT((MyPoint{halves.at(1).x2, halves.at(1).y2}), IsAt(8, 0));
        // On the diagonal from 0, 8 to 8, 0 x and y add up to 8. A smaller sum lies in the upper
        // left half and a larger one in the lower right half, so each tip points into its own
        // triangle.
        EXPECT_LT(halves[0].x2 + halves[0].y2, 7);
        EXPECT_GT(halves.at(2).x2 + halves.at(2).y2, 9);
    }
}

TEST_F(BlockTools, keepTrianglesInsideBlocksOfAnyShape) {
    const std::string patterns[] = {draw("tip.kpf", {{0, 2}, {2, 0}, {4, 2}}),
                                    shipped(R"(Block\Feather Wreath)"),
                                    draw("ring.kpf", {{1, 0}, {3, 0}, {4, 2}, {2, 4}, {0, 2}, {0.9F, 0}})};
    for (const auto& [width, height] : {std::pair{9.0F, 11.0F}, {12.0F, 5.0F}, {8.0F, 8.0F}}) {
        resize(3, 3, width, height);
        for (const std::string& pattern : patterns) {
            for (const int layout : {Block::diagonal1, Block::diagonal2, Block::crissCross}) {
                place(pattern, Cell{1, 1});
                applyToSelectedBlocks(Operation::triangles, static_cast<float>(layout));
                // The slight growth allows for the rounding in boxOf.
                EXPECT_TRUE(Blocks({1, 1}).box().grown(0.01F).contains(boxOf({{1, 1}, {1, 1}})))
                    << pattern << ' ' << layout;
            }
        }
    }
}

TEST_F(BlockTools, switchATriangleWhereverBlocksAreCutLikeTheFirst) {
    resize(3, 1, 8);
    place(roof(), wholeQuilt());
    // Relies on the three layouts having consecutive values, so that each column is cut in another
    // way.
    for (int col = 0; col < 3; ++col)
        doBlockCommand(Operation::triangles, {col, 0}, static_cast<float>(Block::diagonal1 + col));
    const auto modes = [] {
        return std::array{Blocks({0, 0}).TriangleMode, Blocks({1, 0}).TriangleMode,
                          Blocks({2, 0}).TriangleMode};
    };
    switchTriangle(4, false);
    // TriangleMode has a bit for each triangle. The first block loses 4 from 5, while 10 and 15
    // belong to blocks that are cut differently and stay.
    EXPECT_EQ(modes(), (std::array{1, 10, 15}));
    applyToSelectedBlocks(Operation::allTriangles);
    EXPECT_EQ(modes(), (std::array{5, 10, 15}));
    // What cannot be seen does not strike later.
    applyToSelectedBlocks(Operation::nudgeAcrossBy, 4);
    applyToSelectedBlocks(Operation::fillMode, Block::centered);
    // Column 2 starts at 16, and 16 + 0.96 is the unmoved left side. A nudge kept from the time of
    // the triangles would show here as 20.96.
    EXPECT_EQ(boxOf({{2, 0}, {2, 0}}), (DesignBox{16.96F, 1.72F, 23.04F, 6.28F}));
}

TEST_F(BlockTools, rippleBetweenTheirEnvelopes) {
    Block block = Blocks({0, 0});
    block.RepT = block.RepB = 4;
    // Gives the offset at the top or bottom edge of the block, 4 inches from its middle, as a part
    // of the block height of 8.
    const auto edge = [&](double x, double side) {
        return Ripple(block, state.quilt).rippleOffset(x, side * 4, 0) / 8;
    };
    block.ENVB = Ripple::zigzag;
    // Four waves over 40 inches are 10 inches long each. The zigzag goes from 0.1 to 0.5 in the
    // first 5 inches and back in the next 5, so 17.5 is halfway down the second wave at 0.3. The
    // top has no envelope yet and stays at half a block.
    for (const auto& [x, bottom] : {std::pair{0.0, 0.1}, {2.5, 0.3}, {5.0, 0.5}, {17.5, 0.3}})
        EXPECT_NEAR(edge(x, 1), bottom, 1e-6);
    EXPECT_NEAR(edge(3, -1), -0.5, 1e-6);
    block.ENVT = Ripple::arches;
    EXPECT_NEAR(edge(0, -1), -0.1, 1e-6);
    EXPECT_NEAR(edge(5, -1), -0.5, 1e-6);
    block.ENVT = Ripple::hills;
    block.InvT = -1;
    EXPECT_NEAR(edge(2.5, -1), -0.5, 1e-5);
}

TEST_F(BlockTools, cutLinesAtTheQuiltsEdgeOrWrapThem) {
    place(roof(), Cell{4, 0});
    applyToSelectedBlocks(Operation::nudgeAcrossBy, 3);
    // The roof would reach to 39.04 + 3 = 42.04, but is cut just outside the edge at 40. With
    // wrapping, the rest appears at 2.04 on the other side.
    EXPECT_EQ(boxOf(wholeQuilt()), (DesignBox{35.96F, 1.72F, 40.05F, 6.28F}));
    preferences::state.rowWrapFlag = true;
    EXPECT_NEAR(linesOf({4, 0}).back().x2, 42.04 - 40, 0.002);
    applyToSelectedBlocks(Operation::nudgeAcrossBy, 100);
    // Wrapping does not bring a pattern back from any distance.
    EXPECT_TRUE(linesOf({4, 0}).empty());

    // What comes in again is sewn in one go, and a line that goes on at the edge keeps its angle.
    place(draw("comb.kpf", {{0, 0}, {8, 1}, {0, 2}, {8, 3}, breakPoint, {8, 8}, {0, 4}}), Cell{0, 2});
    applyToSelectedBlocks(Operation::stretchAcross);
    applyToSelectedBlocks(Operation::stretchDown);
    applyToSelectedBlocks(Operation::nudgeAcrossBy, -4);
    const auto lines = linesOf({0, 2});
    const auto crossesTheQuilt = [](const platform::Line& a, const platform::Line& b) {
        return std::fabs(a.x1 - b.x1) > 20;
    };
    // The first jump comes after the fourth piece, so what stays on the left is drawn together
    // before the wrapped pieces.
    EXPECT_EQ(std::ranges::adjacent_find(lines, crossesTheQuilt) - lines.begin(), 3);
    EXPECT_EQ(lines.size(), 8U);
    // The last line runs from 4, 24 to -4, 20 and falls half an inch per inch. At -0.05 that gives
    // 20 + 3.95 / 2 = 21.975.
    EXPECT_THAT((MyPoint{lines[3].x2, lines[3].y2}), IsAt(-0.05, 21.975));
}

TEST_F(BlockTools, pasteWhatWasCopiedIntoBlocksOfAnotherSize) {
    place(roof(), Cell{0, 0});
    applyToSelectedBlocks(Operation::scaleAcrossBy, 0.25);
    doBlockCommand(Operation::copy, {});
    place(shipped(R"(Block\Garden Snail)"), Cell{1, 0});
    resize(5, 5, 4);
    selectBlockRange(Selecting::select, {{2, 2}, {2, 2}});
    applyToSelectedBlocks(Operation::paste);
    // The copy keeps its size relative to the block: 6.08 * 1.25 = 7.6 inches of 8 become 3.8 of
    // 4, around the middle at 10.
    EXPECT_EQ(boxOf({{2, 2}, {2, 2}}), (DesignBox{8.1F, 8.86F, 11.9F, 11.14F}));
}

TEST_F(BlockTools, goOnFillingTheSidesThatTheyFilled) {
    const std::string wreath = shipped(R"(Block\Feather Wreath)");
    const auto fill = [] {
        for (const Operation operation : {Operation::stretchAcross, Operation::stretchDown})
            applyToSelectedBlocks(operation);
    };
    resize(4, 3, 12, 5);
    place(wreath, Cell{0, 0});
    place(roof(), Cell{1, 0});
    fill();
    place(roof(), Cell{2, 0});
    applyToSelectedBlocks(Operation::rotateBy, 90);
    fill();
    applyToSelectedBlocks(Operation::nudgeAcrossBy, 6);
    tools.aspectLock = true;
    place(wreath, Cell{3, 0});
    fill();
    tools.aspectLock = false;
    place(shipped(R"(Continous Line\Bedspring)"), Cell{1, 1});
    quickPantograph();
    // The four blocks of the top row stand for different ways of filling. The plain wreath stays
    // round, and the locked one touches the nearer pair of sides. The stretched roofs fill their
    // cells, the third one moved by half a block because 6 of 12 inches scale along. Row 1 must
    // still join from block to block.
    const auto expectFilled = [](float width, float height) {
        const DesignBox placed = boxOf({{0, 0}, {0, 0}}), whole = boxOf({{3, 0}, {3, 0}});
        EXPECT_NEAR(placed.wid() / placed.hgt(), 1, 0.01);
        EXPECT_NEAR(whole.wid() / whole.hgt(), 1, 0.01);
        EXPECT_NEAR(std::max(whole.wid() / width, whole.hgt() / height), 1, 0.01);
        EXPECT_EQ(boxOf({{1, 0}, {1, 0}}), (DesignBox{width, 0, 2 * width, height}));
        EXPECT_EQ(boxOf({{2, 0}, {2, 0}}), (DesignBox{2.5F * width, 0, 3.5F * width, height}));
        for (int col = 0; col < 3; ++col) {
            const MyPoint next = openEnds(Blocks({col + 1, 1}))->first;
            EXPECT_THAT(openEnds(Blocks({col, 1}))->last, IsAt(next.x, next.y)) << col;
        }
    };
    place(roof(), Cell{3, 2});
    // A pattern size of zero must not upset the scale, which is still 1 after the quilt was
    // resized.
    Blocks({3, 2}).PatWidth = Blocks({3, 2}).PatHeight = 0;  // as a file can have it
    expectFilled(12, 5);
    for (const auto& [width, height] : {std::pair{9.0F, 11.0F}, {12.0F, 5.0F}, {12.0F, 5.5F}}) {
        resize(4, 3, width, height);
        expectFilled(width, height);
    }

    EXPECT_EQ(Blocks({3, 2}).ScaleH, 1);

    state.current = {1, 0};
    doBlockCommand(Operation::copy, {});
    resize(4, 3, 7, 9);
    selectBlockRange(Selecting::select, {{0, 2}, {0, 2}});
    applyToSelectedBlocks(Operation::paste);
    // The file now holds a narrow shape of other proportions. Replotting has to fit it to the
    // sides again instead of using the old scale.
    draw("roof.kpf", {{0, 0}, {1, 6}, {2, 0}});
    replotQuilt();
    expectFilled(7, 9);
    EXPECT_EQ(boxOf({{0, 2}, {0, 2}}), (DesignBox{0, 18, 7, 27}));
}

TEST_F(BlockTools, mergeOnlyWhatIsSelectedAndLoseNothingElse) {
    place(roof(), wholeQuilt());
    unselectAll();
    drag({1, 1}, {1, 1});
    drag({25, 25}, {60, 60});
    // This leaves an L of three blocks, which can't be merged. The refusal must change nothing,
    // the selection included.
    setBlockSelected({4, 4}, false);
    const std::string before = quiltText::write(quiltText::Selection::kept);
    EXPECT_FALSE(mergeSelectedBlocks());
    EXPECT_EQ(quiltText::write(quiltText::Selection::kept), before);

    setBlockSelected({4, 4}, true);
    EXPECT_TRUE(mergeSelectedBlocks());
    // The single block was selected too, but not in the last drag, so it keeps its pattern. The
    // merged region is held by its first block, and the others become empty.
    EXPECT_TRUE(Blocks({0, 0}).Pattern);
    EXPECT_FALSE(Blocks({4, 4}).Pattern);
    applyToSelectedBlocks(Operation::place);
    EXPECT_EQ(boxOf({{3, 3}, {4, 4}}), (DesignBox{25.92F, 27.44F, 38.08F, 36.56F}));
    drag({1, 10}, {10, 10});
    EXPECT_TRUE(mergeSelectedBlocks());
    EXPECT_TRUE(Blocks({3, 3}).Pattern) << "a region elsewhere that is still selected";
    drag({39, 39}, {39, 39});
    EXPECT_FALSE(Blocks({3, 3}).selected);
    doBlockCommand(Operation::copy, {});
    EXPECT_EQ(user.questions.at(0).title, "Cannot Copy");

    // Blocks of another size keep it, and a smaller quilt splits it.
    resize(6, 6, 10);
    // The region grows to 20 inches a side, and its roof to 15.2 by 11.4 around 40, 40.
    EXPECT_EQ(boxOf({{3, 3}, {4, 4}}), (DesignBox{32.4F, 34.3F, 47.6F, 45.7F}));
    // Four columns cut through the region. Widening the quilt again does not rejoin it, so block
    // 3, 3 has a roof of single size.
    resize(4, 6, 10);
    resize(6, 6, 10);
    EXPECT_EQ(Blocks({4, 4}).Merged, Block::plain);
    EXPECT_EQ(boxOf({{3, 3}, {4, 4}}), (DesignBox{31.2F, 32.15F, 38.8F, 37.85F}));

    // A tap joins nothing, and what was selected by other means was not dragged across.
    drag({31, 31}, {31, 31});
    EXPECT_FALSE(mergeSelectedBlocks());
    drag({1, 1}, {15, 1});
    // Selecting by command makes the earlier drag count no more, even though its blocks are still
    // selected.
    selectBlockRange(Selecting::select);
    EXPECT_FALSE(mergeSelectedBlocks());
    EXPECT_TRUE(Blocks({3, 3}).Pattern);
}

TEST_F(BlockTools, makeAnUnbrokenBorderInBothDirections) {
    place(shipped(R"(Border Sets\Heart Corner)"), Cell{0, 0});
    place(shipped(R"(Border Sets\Heart Border)"), Cell{1, 0});
    std::vector<Cell> ring;
    Cell at;
    // Walks right, down, left and up by four blocks each. The ring starts at 1, 0 and ends with 0,
    // 0, so each of the 16 outer blocks appears once.
    for (const Cell way : {Cell{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
        for (int i = 0; i < 4; ++i)
            ring.push_back(at = {at.col + way.col, at.row + way.row});
    const auto expectUnbroken = [&] {
        for (std::size_t i = 0; i < ring.size(); ++i) {
            const MyPoint next = openEnds(Blocks(ring[(i + 1) % ring.size()])).value().first;
            EXPECT_THAT(openEnds(Blocks(ring[i])).value().last, IsAt(next.x, next.y)) << i;
        }
        EXPECT_EQ(boxOf(wholeQuilt()), (DesignBox{1.83F, 1.83F, 38.17F, 38.17F}));
    };
    quickBorder();
    EXPECT_FALSE(anyBlockSelected());
    expectUnbroken();

    selectBlockRange(Selecting::border);
    makeBorderFromSelection(Direction::counterClockwise);
    // The line now runs the other way, so the next block in the reversed ring has to begin where
    // this one ends.
    std::ranges::reverse(ring);
    expectUnbroken();
    EXPECT_TRUE(user.questions.empty());
}

TEST_F(BlockTools, makeABorderOfMergedSides) {
    resize(6, 6, 8);
    place(shipped(R"(Border Sets\Heart Corner)"), wholeQuilt());
    // Read after the corners were placed, since placing reads its own file and would replace this
    // pattern.
    PatternCtl::readPatternForBlock(shipped(R"(Border Sets\Heart Border)"));
    for (const auto& [from, to] : {std::pair{MyPoint{9, 1}, MyPoint{39, 1}},
                                   {{41, 9}, {41, 39}},
                                   {{9, 41}, {39, 41}},
                                   {{1, 9}, {1, 39}}}) {
        unselectAll();
        drag(from, to);
        ASSERT_TRUE(mergeSelectedBlocks());
        applyToSelectedBlocks(Operation::place);
    }
    unselectAll();
    selectBlockRange(Selecting::border);
    makeBorderFromSelection(Direction::clockwise);
    EXPECT_TRUE(user.questions.empty());
    // Only the first block of a merged side holds its pattern, so one cell stands for each side.
    // The first corner is repeated to close the ring.
    const Cell ring[] = {{0, 0}, {1, 0}, {5, 0}, {5, 1}, {5, 5}, {1, 5}, {0, 5}, {0, 1}, {0, 0}};
    for (std::size_t i = 1; i < std::size(ring); ++i) {
        const MyPoint next = openEnds(Blocks(ring[i])).value().first;
        EXPECT_THAT(openEnds(Blocks(ring[i - 1])).value().last, IsAt(next.x, next.y)) << i;
    }

    // One that is too small for a border stays as it is.
    resize(5, 2, 8);
    const std::string before = quiltText::write(quiltText::Selection::kept);
    quickBorder();
    EXPECT_EQ(quiltText::write(quiltText::Selection::kept), before);
    EXPECT_EQ(user.questions.size(), 1U);
}

TEST_F(BlockTools, keepTheCornersOfABorderInPlaceWhereNothingJoins) {
    const auto expectInTheirCells = [](float slack) {
        for (const Cell cell : wholeQuilt().byRows())
            EXPECT_TRUE(!Blocks(cell).Pattern ||
                        Blocks(cell).box().grown(slack).contains(boxOf({cell, cell})))
                << boxOf({cell, cell}).toString();
    };
    place(shipped(R"(Border Sets\Heart Corner)"), Cell{0, 0});
    quickBorder();
    EXPECT_EQ(user.questions.size(), 4U);
    expectInTheirCells(1.5F);

    place(shipped(R"(Block\Feather Wreath)"), {{0, 0}, {1, 0}});
    quickBorder();
    // The total is still 4, so this second border raises no further question.
    EXPECT_EQ(user.questions.size(), 4U);
    expectInTheirCells(0.05F);
}

TEST_F(BlockTools, makeARowAPantograph) {
    place(shipped(R"(Pantos\Soap Bubbles)"), Cell{2, 1});
    quickPantograph();
    EXPECT_NEAR(Blocks({4, 1}).ScaleH, 1.1242, 0.0001);
    EXPECT_THAT(openEnds(Blocks({0, 1}))->first, IsAt(0, 12));
    // Row 1 has its middle at 12, and the joined ends have to span the quilt from 0 to 40 exactly.
    EXPECT_THAT(openEnds(Blocks({4, 1}))->last, IsAt(40, 12));

    // Ends and not curls meet. Of merged blocks only the first is copied.
    drag({17, 25}, {30, 39});
    mergeSelectedBlocks();
    PatternCtl::readPatternForBlock(shipped(R"(Continous Line\Bedspring)"));
    applyToSelectedBlocks(Operation::place);
    quickPantograph();
    for (int col = 0; col < 5; ++col)
        EXPECT_NEAR(openEnds(Blocks({col, 3}))->first.x, 8 * col, 0.002);
    EXPECT_NEAR(openEnds(Blocks({4, 3}))->last.x, 40, 0.002);

    // The ends of a horseshoe lie too near to each other for that.
    place(draw("horseshoe.kpf", {{2, 6}, {0, 3}, {3, 0}, {6, 3}, {4, 6}}), Cell{0, 0});
    quickPantograph();
    // The ends are 2 apart in a width of 6. Stretching that gap to 8 inches would make each copy
    // 24 wide, so the box is fitted to the block instead.
    const DesignBox second = boxOf({{1, 0}, {1, 0}});
    EXPECT_THAT((std::pair{second.lft, second.rgt}), testing::Pair(8, 16));
    EXPECT_TRUE(user.questions.empty());
}

TEST(QuiltAxis, keepsCountAndSizesInStep) {
    const struct {
        int count;
        double block, quilt;  // 0 was not entered
        double blockAfter, quiltAfter;
    } cases[] = {{5, 12, 0, 12, 60}, {20, 12, 0, 10, 200}, {7, 0, 72, 72.0 / 7, 72}, {50, 0, 10, 0.5, 25}};
    for (const auto& entry : cases) {
        QuiltAxis axis(entry.count, static_cast<float>(entry.block));
        axis.quiltSize = entry.quilt;
        axis.fromQuilt = entry.block == 0;
        axis.keepConsistent();
        EXPECT_DOUBLE_EQ(axis.blockSize, entry.blockAfter);
        EXPECT_DOUBLE_EQ(axis.quiltSize, entry.quiltAfter);
    }
}
