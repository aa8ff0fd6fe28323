/*
 * Checks how segments of a drawing become straight lines in state.flatLines, how these lines are
 * grouped into pieces, and how they are mirrored, moved and scaled. Everything works on the one
 * global Flatten::state, which the fixture empties before and after each test. flattenSegments and
 * addFlatLine fill the table, while fill() writes to it directly. makePrimitiveExtents then
 * describes the result in state.extentsRecords, with the whole at index 0 and the pieces from
 * index 1.
 */
#include "pattern/Flatten.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace Flatten {

namespace {

class FlattenTest : public testing::Test {
  protected:
    FlattenTest() { state = {}; }
    ~FlattenTest() override { state = {}; }

    // Goes past addFlatLine, so that lines which run on stay separate and the table holds just
    // what the test lists.
    static void fill(const std::vector<PlotLine>& lines) {
        clearFlatLines();
        for (const PlotLine& line : lines)
            state.flatLines.push_back({line, 0});
    }
    // Keeps only the PlotLine part of each entry; segment numbers are lost and have to be read
    // from state.flatLines.
    static std::vector<PlotLine> lines() { return {state.flatLines.begin(), state.flatLines.end()}; }
};

TEST_F(FlattenTest, aDrawingBecomesLines) {
    std::vector<Segment> drawing(4);
    drawing[0].makeSeg(Segment::line, 0, 0, 0, 0, 0, 0, 1000, 0, 7);
    drawing[1].makeSeg(Segment::arc, 1000, 0, 1500, 500, 1500, 500, 2000, 0, 8);
    // The mirror must leave no line. If it did, the path would break between the arc and the
    // parabola, which meet at 2000,0.
    drawing[2].makeSeg(Segment::singleMirror, 0, 0, 0, 0, 0, 0, 500, 500, 9);
    drawing[3].makeSeg(Segment::parabola, 2000, 0, 2500, 900, 2500, 900, 3000, 0, 10);
    flattenSegments(drawing);
    EXPECT_EQ(state.flatLineCount, static_cast<int>(state.flatLines.size()));
    EXPECT_EQ(lines().front(), (PlotLine{0, 0, 1000, 0, 7}));
    EXPECT_EQ(lines().back().end(), (MyPoint{3000, 0}));
    // The index in the drawing, counted with the mirror, not the number of segments flattened.
    EXPECT_EQ(state.flatLines.back().segment, 3);
    EXPECT_EQ(state.flatLines.back().colour, 10);

    makePrimitiveExtents();
    ASSERT_EQ(state.extentsRecords.size(), 2U) << "the lines run on from segment to segment";
    // The parabola has both handles at 900 and rises to three quarters of that, 675. The flat
    // pieces may miss the very top, hence the tolerance.
    EXPECT_NEAR(state.extentsRecords[0].maxY, 675, 1);

    flattenSegments({});
    EXPECT_EQ(state.flatLineCount, 0);
}

TEST_F(FlattenTest, aLineThatRunsOnMakesTheLastOneLonger) {
    addFlatLine({0, 0, 1, 0, 5}, 1);
    addFlatLine({1, 0, 2, 0, 6}, 2);
    EXPECT_EQ(state.flatLineCount, 2) << "the first line stays as it is";
    const struct {
        PlotLine line;
        int count;
    } cases[] = {
        {{2.009F, 0.009F, 3, 0.04F, 7}, 2},  // 1.8 degrees
        {{3.02F, 0.04F, 4, 0.04F, 7}, 3},    // a gap
        {{4, 0.04F, 5, 0.08F, 7}, 4},        // 2.3 degrees
    };
    for (const auto& [line, count] : cases) {
        addFlatLine(line, 3);
        EXPECT_EQ(state.flatLineCount, count);
    }
    // Joining moves only the end. The start, colour 6 and segment 2 remain those of the line that
    // was there first.
    EXPECT_EQ(lines()[1], (PlotLine{1, 0, 3, 0.04F, 6}));
    EXPECT_EQ(state.flatLines[1].segment, 2);

    // A full table still takes a line that runs on, as that needs no new entry; one that turns off
    // is dropped.
    state.flatLines.resize(499'999);
    state.flatLines.back().x2 = 1;
    addFlatLine({1, 0, 2, 0}, 0);
    EXPECT_EQ(state.flatLines.back().x2, 2);
    addFlatLine({2, 0, 2, 5}, 0);
    EXPECT_EQ(state.flatLineCount, 499'999) << "the table is full";
}

TEST_F(FlattenTest, piecesEndWhereLinesDoNotMeet) {
    makePrimitiveExtents();
    EXPECT_EQ(state.extentsRecords.size(), 1U);

    // Joints must be equal here: 3 and 3.0001 start a new piece, though addFlatLine would bridge
    // such a gap. Three pieces and the whole make four records.
    fill({{0, 0, 0, 1}, {0, 1, 3, 1}, {3.0001F, 1, 200'000, -5}, {7, 7, 7, 7}});
    state.labelPositionFraction = 0.5F;
    makePrimitiveExtents();
    ASSERT_EQ(state.extentsRecords.size(), 4U);
    const patternExtents& piece = state.extentsRecords[1];
    EXPECT_EQ(piece.firstPos, 0);
    EXPECT_EQ(piece.lastPos, 1);
    EXPECT_EQ(piece.maxX, 3);
    // The piece is 1 + 3 = 4 long, so its half, 2, uses up the first line and one unit of the
    // second.
    EXPECT_EQ(piece.cX, 1) << "one unit along the second line";
    EXPECT_EQ(piece.cY, 1);
    EXPECT_EQ(state.extentsRecords[2].SequenceNum, 2);
    EXPECT_EQ(state.extentsRecords[2].minX, 3.0001F);
    EXPECT_EQ(state.extentsRecords[3].cX, 7);
    EXPECT_EQ(state.extentsRecords[0].ceX, 100'000);
    EXPECT_EQ(state.extentsRecords[0].minY, -5);
}

TEST_F(FlattenTest, anyNumberOfPiecesIsDescribed) {
    std::vector<PlotLine> loose;
    for (int i = 0; i < 20'000; ++i) {
        const auto y = static_cast<float>(i);
        loose.push_back({0, y, 1, y});
    }
    fill(loose);
    makePrimitiveExtents();
    EXPECT_EQ(state.extentsRecords.size(), 20'001U);
    EXPECT_EQ(state.extentsRecords.back().minY, 19'999);
}

TEST_F(FlattenTest, mirrorsKeepTheWayOfThePath) {
    // Mirroring turns x into 4 - x and reverses the lines and their ends, so the path still starts
    // at the left. The colours stay with the places: the old last line comes first and gets 5.
    const std::vector<PlotLine> path = {{0, 0, 1, 1, 5}, {1, 1, 2, 0, 6}, {2, 0, 4, 3, 7}};
    fill(path);
    makePrimitiveExtents();
    mirrorFlatHorizontal();
    EXPECT_THAT(lines(),
                ElementsAre(PlotLine{0, 3, 2, 0, 5}, PlotLine{2, 0, 3, 1, 6}, PlotLine{3, 1, 4, 0, 7}));
    mirrorFlatHorizontal();
    EXPECT_EQ(lines(), path);
    mirrorFlatVertical();
    EXPECT_EQ(lines().back(), (PlotLine{2, 3, 4, 0, 7}));
}

TEST_F(FlattenTest, movesAndScales) {
    fill({{0, 0, 4, 2}});
    makePrimitiveExtents();
    // The centre 2,1 lands on 10,20, and x becomes 10 + (x - 2) * 2, so 0 gives 6 and 4 gives 14.
    scaleFlatAboutCenter(2, 10, 20);
    EXPECT_EQ(lines().front(), (PlotLine{6, 18, 14, 22}));
    offsetFlatLines(-6, 2);
    scaleFlatLines(0.5F);
    EXPECT_EQ(lines().front(), (PlotLine{0, 10, 4, 12}));
    EXPECT_EQ(computeFlatExtents().toString(), "0,10,4,12,0,10,4,12");
}

}  // namespace

}  // namespace Flatten
