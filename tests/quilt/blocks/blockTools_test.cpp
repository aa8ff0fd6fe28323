#include "LaidOutQuilt.h"
#include "quilt/blocks/quickLayouts.h"
#include "quilt/blocks/QuiltAxis.h"
#include "quilt/blocks/quiltText.h"
#include "quilt/blocks/Ripple.h"

using namespace QuiltCtl;
using PatternCtl::openEnds;

namespace {

using BlockTools = LaidOutQuilt;

std::string selectionMap() {
    std::string map;
    for (const Cell cell : wholeQuilt().byRows())
        map += std::string(cell.col == 0 && cell.row > 0 ? " " : "") + (Blocks(cell).selected ? '#' : '.');
    return map;
}

void resize(int columns, int rows, float side) {
    setupQuilt(QuiltAxis::makeQuilt({columns, side}, {rows, side}));
}

}  // namespace

TEST_F(BlockTools, selectInPatternsAndTurnRoundWhereNothingWouldChange) {
    resize(4, 3, 8);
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
    startRectSelect({1, 1});  // never released
    drag({20, 12}, {99, 99});
    EXPECT_EQ(selectionMap(), ".... ..## ..##");
    drag({-1, 3}, {-1, 3});
    drag({28, 25}, {28, 25});
    EXPECT_EQ(selectionMap(), "###. ..#. ..#.");
}

TEST_F(BlockTools, layRepeatsOutByTheirFillMode) {
    place(roof(), Cell{1, 1});
    EXPECT_EQ(boxOf({{1, 1}, {1, 1}}), (DesignBox{8.96F, 9.72F, 15.04F, 14.28F}));
    applyToSelectedBlocks(Operation::scaleAcrossBy, 2 / 6.08F - 1);  // 2 inches wide
    applyToSelectedBlocks(Operation::repeatCount, 2);
    const struct {
        int mode;
        float firstX, secondX, lastX;
    } cases[] = {{Block::centered, 9, 13, 15},
                 {Block::noTriangles, 9, 13, 15},
                 {Block::toEdges, 8, 14, 16},
                 {Block::nestedByEnds, 8, 12, 16},
                 {Block::nested, 8, 12, 16}};
    for (const auto& [mode, firstX, secondX, lastX] : cases) {
        applyToSelectedBlocks(Operation::fillMode, static_cast<float>(mode));
        EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(firstX, 14.28)) << mode;
        EXPECT_NEAR(linesOf({1, 1}).at(2).x1, secondX, 0.002) << mode;
        EXPECT_THAT(openEnds(Blocks({1, 1}))->last, IsAt(lastX, 14.28)) << mode;
    }
    applyToSelectedBlocks(Operation::stretchAcross);
    EXPECT_FALSE(overLayWarningCheck());
    applyToSelectedBlocks(Operation::fillMode, Block::toEdges);
    EXPECT_TRUE(overLayWarningCheck());
}

TEST_F(BlockTools, scaleThenTurnCounterClockwiseThenFlip) {
    place(roof(), Cell{1, 1});
    applyToSelectedBlocks(Operation::stretchEndToEnd);
    for (int i = 0; i < 5; ++i)
        applyToSelectedBlocks(Operation::rotateBy, 90);
    EXPECT_EQ(Blocks({1, 1}).rotate, 90);
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(14.28, 16));
    applyToSelectedBlocks(Operation::flipAcross);
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(9.72, 16));
    applyToSelectedBlocks(Operation::rotateBy, 90);
    EXPECT_THAT(openEnds(Blocks({1, 1}))->first, IsAt(16, 14.28));
}

TEST_F(BlockTools, putAnyPatternOnTheBaseOfATriangleAndInsideIt) {
    const std::vector<MyPoint> shapes[] = {{{0, 3}, {2, 2}, {4, 3}},
                                           {{0, 3}, {2, 1}, {4, 2}},
                                           {{4, 3}, {2, 2}, {0, 3}},
                                           {{0, 4}, {-1, 2}, {0, 0}}};
    for (const auto& shape : shapes) {
        place(draw("shape.kpf", shape), Cell{0, 0});
        chooseTriangleLayout(Block::crissCross);
        EXPECT_EQ(linesOf({0, 0}).size(), 8U);
        applyToSelectedBlocks(Operation::triangles, 4);
        const auto bottom = linesOf({0, 0});
        ASSERT_EQ(bottom.size(), 2U);
        EXPECT_THAT((MyPoint{bottom[0].x1, bottom[0].y1}), IsAt(0, 8));
        EXPECT_LT(bottom[0].y2, 7);
        EXPECT_THAT((MyPoint{bottom[1].x2, bottom[1].y2}), IsAt(8, 8));

        chooseTriangleLayout(Block::diagonal1);
        const auto halves = linesOf({0, 0});
        EXPECT_THAT((MyPoint{halves.at(1).x2, halves.at(1).y2}), IsAt(8, 0));
        EXPECT_LT(halves[0].x2 + halves[0].y2, 7);
        EXPECT_GT(halves.at(2).x2 + halves.at(2).y2, 9);
    }
}

TEST_F(BlockTools, rippleBetweenTheirEnvelopes) {
    Block block = Blocks({0, 0});
    block.RepT = block.RepB = 4;
    const auto edge = [&](double x, double side) {
        return Ripple(block, state.quilt).rippleOffset(x, side * 4, 0) / 8;
    };
    block.ENVB = Ripple::zigzag;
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
    EXPECT_EQ(boxOf(wholeQuilt()), (DesignBox{35.96F, 1.72F, 40.05F, 6.28F}));
    preferences::state.rowWrapFlag = true;
    EXPECT_NEAR(linesOf({4, 0}).back().x2, 42.04 - 40.1, 0.002);
    applyToSelectedBlocks(Operation::nudgeAcrossBy, 100);
    EXPECT_TRUE(linesOf({4, 0}).empty());
}

TEST_F(BlockTools, pasteWhatWasCopiedIntoBlocksOfAnotherSize) {
    place(roof(), Cell{0, 0});
    applyToSelectedBlocks(Operation::scaleAcrossBy, 0.25);
    doBlockCommand(Operation::copy, {});
    place(shipped(R"(Block\Garden Snail)"), Cell{1, 0});
    resize(5, 5, 4);
    selectBlockRange(Selecting::select, {{2, 2}, {2, 2}});
    applyToSelectedBlocks(Operation::paste);
    EXPECT_EQ(boxOf({{2, 2}, {2, 2}}), (DesignBox{8.1F, 8.86F, 11.9F, 11.14F}));
}

TEST_F(BlockTools, mergeOnlyWhatIsSelectedAndLoseNothingElse) {
    place(roof(), wholeQuilt());
    unselectAll();
    drag({1, 1}, {1, 1});
    drag({25, 25}, {60, 60});
    setBlockSelected({4, 4}, false);
    const std::string before = quiltText::write(quiltText::Selection::kept);
    EXPECT_FALSE(mergeSelectedBlocks());
    EXPECT_EQ(quiltText::write(quiltText::Selection::kept), before);

    setBlockSelected({4, 4}, true);
    EXPECT_TRUE(mergeSelectedBlocks());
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

    resize(5, 5, 10);
    drag({31, 31}, {31, 31});
    Blocks({4, 4}).Pattern = state.preview;
    EXPECT_TRUE(mergeSelectedBlocks());
    EXPECT_TRUE(Blocks({4, 4}).Pattern);
}

TEST_F(BlockTools, makeAnUnbrokenBorderInBothDirections) {
    place(shipped(R"(Border Sets\Heart Corner)"), Cell{0, 0});
    place(shipped(R"(Border Sets\Heart Border)"), Cell{1, 0});
    std::vector<Cell> ring;
    Cell at;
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
    std::ranges::reverse(ring);
    expectUnbroken();
    EXPECT_TRUE(user.questions.empty());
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
    EXPECT_EQ(user.questions.size(), 4U);
    expectInTheirCells(0.05F);
}

TEST_F(BlockTools, makeARowAPantograph) {
    place(shipped(R"(Pantos\Soap Bubbles)"), Cell{2, 1});
    quickPantograph();
    EXPECT_NEAR(Blocks({4, 1}).ScaleH, 1.1242, 0.0001);
    EXPECT_THAT(openEnds(Blocks({0, 1}))->first, IsAt(0, 12));
    EXPECT_THAT(openEnds(Blocks({4, 1}))->last, IsAt(40, 12));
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
