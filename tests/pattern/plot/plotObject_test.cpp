/*
 * Exercises the bookkeeping of plotObject: copying between its named arrays, starting anew,
 * finding the direction and the extents, and reporting the stitches. The tests write lines
 * straight into an array, which leaves its info untouched, and then call the method that has to
 * bring the info up to date.
 */
#include "pattern/plot/plotObject.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

TEST(PlotObject, copiesArraysWithTheirSections) {
    plotObject plot;
    plot.stitchAry.lines = {{0, 0, 1, 0, 7}, {2, 0, 3, 0, 8}};
    plot.copyArray("s", "a");
    EXPECT_EQ(plot.aryA.lines, plot.stitchAry.lines);
    EXPECT_EQ(plot.aryA.info.totalSections(), 2);
    EXPECT_EQ(plot.getAary(2), (PlotLine{2, 0, 3, 0, 8}));
    // Lines are numbered from 1, and a number past the end gives a default line.
    EXPECT_EQ(plot.getAary(3), PlotLine());

    // C can't be filled by a copy. It is therefore still empty when it goes by way of B into A,
    // and that empties A too.
    plot.copyArray("a", "c");
    EXPECT_TRUE(plot.aryC.lines.empty());
    plot.copyArray("c", "b");
    plot.copyArray("b", "a");
    EXPECT_EQ(plot.getArraySize("a"), 0);
    EXPECT_EQ(plot.getArraySize("stitches"), 2);
}

TEST(PlotObject, startsAnewWithoutLosingTheWorkArray) {
    plotObject plot;
    for (SegmentArray* array : {&plot.aryA, &plot.aryB, &plot.aryC, &plot.stitchAry, &plot.border1Ary}) {
        array->lines = {{0, 0, 1, 0}};
        array->analyzeSections();
    }
    // init keeps C and clears the other arrays, while dispose with "all" clears C as well.
    plot.init();
    EXPECT_EQ(plot.aryC.count(), 1);
    EXPECT_EQ(plot.aryA.count() + plot.aryB.count() + plot.stitchAry.count() + plot.border1Ary.count(), 0);
    EXPECT_EQ(plot.stitchReport().sections, 0);
    plot.dispose("all");
    EXPECT_EQ(plot.aryC.count(), 0);
}

// Only the start of the first line and the end of the last one count. The third pattern begins to
// the right but ends at 0, left of its start at 1, so it runs to the left. Equal ends and an empty
// pattern count as left to right.
TEST(PlotObject, knowsWhichWayThePatternRuns) {
    plotObject plot;
    const std::pair<std::vector<PlotLine>, bool> cases[] = {
        {{{5, 0, 1, 0}}, false}, {{{1, 0, 1, 3}}, true}, {{{1, 0, 9, 0}, {9, 0, 0, 0}}, false}, {{}, true}};
    for (const auto& [lines, isLeftToRight] : cases) {
        plot.aryA.lines = lines;
        plot.setPatternDirFlag();
        EXPECT_EQ(plot.patternLeftToRight, isLeftToRight) << lines.size();
    }
}

TEST(PlotObject, tellsTheExtentsOfWhatWasPlacedLast) {
    plotObject plot;
    plot.aryB.lines = {{1, 2, 4, 6}};
    EXPECT_EQ(plot.GetExtents("B").height, 4);
    // The lines change without any notice to the plot, so GetExtents has to measure again on each
    // call.
    plot.aryB.lines = {{1, 2, 4, 7}};
    EXPECT_EQ(plot.GetExtents("b").height, 5);
}

TEST(PlotObject, reportsTheStitchesInInches) {
    plotObject plot;
    // The third line starts away from the end of the second, which makes two sections. The lengths
    // add up to 300.126 and are reported with two decimals.
    plot.stitchAry.lines = {{0, 0, 100, 0}, {100, 0, 100, 100.126F}, {0, 0, 0, 100}};
    plot.evaluateAry("Stitches");
    const StitchReport report = plot.stitchReport();
    EXPECT_EQ(report.stitches, 3);
    EXPECT_EQ(report.sections, 2);
    EXPECT_EQ(report.length, 300.13);
}

}  // namespace
