/*
 * Follows a pattern on its way to stitches: stitcheTate takes the lines of a named array, cuts
 * them at the safe area if told to, and leaves the result in stitchAry. The sides at which
 * something was cut off are gathered on the way and handed out by clipOK. The fixture listens as
 * the plot's PlacementProgress and records each message. Since sewingValues::state is shared by
 * the whole program, the fixture resets it before and after each test.
 */
#include "geometry/points/sewingValues.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "plotLines.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Stitches : public testing::Test, protected PlacementProgress {
  protected:
    Stitches() {
        sewingValues::state = {};
        sewingValues::state.sewThru = false;
        plot.placementProgress = this;
    }
    ~Stitches() override { sewingValues::state = {}; }

    void setPlacementProgress(std::string_view text, double fraction) override {
        progress.emplace_back(text, fraction);
    }

    const std::vector<PlotLine>& stitches() const { return plot.stitchAry.lines; }

    plotObject plot;
    std::vector<std::pair<std::string, double>> progress;
};

// Without the clip the line to x = 70 stays whole and no side is reported. Only the line without
// length is dropped, and the jump from 70 to 71 starts a second section.
TEST_F(Stitches, areTheLinesThemselvesWithoutTheClip) {
    plot.aryA.lines = {{0, 0, 1, 0}, {1, 0, 1, 0}, {1, 0, 70, 5}, {71, 5, 72, 5}};
    plot.stitcheTate("A", false, false);
    EXPECT_THAT(stitches(), ElementsAre(PlotLine{0, 0, 1, 0}, PlotLine{1, 0, 70, 5}, PlotLine{71, 5, 72, 5}));
    EXPECT_EQ(plot.stitchAry.info.totalSections(), 2);
    EXPECT_EQ(plot.clipOK(), 0);
    EXPECT_THAT(progress, IsEmpty());
}

TEST_F(Stitches, loseExactlyWhatLiesOutsideTheSafeArea) {
    // In at the left, through the middle, out at the right and back.
    plot.aryB.lines = linesThrough({{-3, 6}, {50, 6}, {50, 8}, {40, 8}});
    plot.stitcheTate("b", true, true);
    double length = 0;
    for (const PlotLine& stitch : stitches()) {
        length += stitch.length();
        for (const MyPoint end : {stitch.start(), stitch.end()})
            EXPECT_EQ(sidesBeyond({0, 0, 42, 12}, end), 0);
    }
    EXPECT_NEAR(length, 42 + 2, 0.001);
    EXPECT_EQ(plot.stitchAry.info.totalSections(), 2);
    // preClipCheck only looks, while clipOK forgets the sides once it has told them. The order of
    // these three lines matters.
    EXPECT_EQ(plot.preClipCheck(), beyondLeft | beyondRight);
    EXPECT_EQ(plot.clipOK(), beyondLeft | beyondRight);
    EXPECT_EQ(plot.clipOK(), 0);
    EXPECT_THAT(progress,
                ElementsAre(std::pair("Creating Stitches", 0.35), std::pair("Safe Area Clip Check..", 0.7),
                            std::pair("Loading Clipped Stitches", 0.9),
                            std::pair("Loading Clipped Stitches", 1.0), std::pair("HIDE", 0.0)));
}

TEST_F(Stitches, tellOnWhichSidesThePatternLeft) {
    struct Case {
        MyPoint end;
        int sides;
    };
    // An end 0.007 outside is tolerated, one 0.02 outside is not. Past a corner both sides are
    // reported. The values penUp and emptyPoint are markers and not places, so they belong to no
    // side.
    const Case cases[] = {
        {{42, 12}, 0},
        {{42.007F, -0.007F}, 0},
        {{5, -0.02F}, beyondTop},
        {{42.02F, 5}, beyondRight},
        {{5, 13}, beyondBottom},
        {{-1, 13}, beyondLeft | beyondBottom},
        {{penUp, penUp}, 0},
        {{emptyPoint, emptyPoint}, 0},
    };
    for (const auto& [end, sides] : cases) {
        plot.aryB.lines = linesThrough({{1, 1}, {2, 2}, end, {3, 3}, {4, 4}});
        plot.stitcheTate("b", false, true);
        EXPECT_EQ(plot.clipOK(), sides) << end.toString();
        EXPECT_FALSE(stitches().empty());
    }
}

TEST_F(Stitches, keepToTheStitchLengthAndSewCornersOnce) {
    // A corner that a text holds with seven digits only.
    plot.border1Ary.lines = linesThrough({{1, 0.01234568F}, {0.012345678F, 0.01234568F}, {0.012345678F, 1}});
    plot.stitcheTate("border1", true, true);
    EXPECT_EQ(stitches().size(), 20);
    for (const PlotLine& stitch : stitches())
        EXPECT_GT(stitch.length(), 0.08);
    EXPECT_EQ(plot.stitchAry.info.totalSections(), 1);
    EXPECT_THAT(progress, IsEmpty());
}

TEST_F(Stitches, areGoneWithAnEmptyPattern) {
    plot.aryA.lines = {{1, 1, 2, 1}};
    plot.stitcheTate("a", false, true);
    EXPECT_EQ(plot.stitchReport().stitches, 10);
    // A name that can't be a source leaves the old stitches alone, whereas an empty B replaces
    // them with nothing.
    for (const char* name : {"border2", "xyz"})
        plot.stitcheTate(name, false, true);
    EXPECT_EQ(plot.stitchReport().stitches, 10);
    plot.stitcheTate("b", false, true);
    EXPECT_EQ(plot.stitchReport().stitches, 0);
    EXPECT_EQ(plot.stitchReport().sections, 0);
}

TEST_F(Stitches, endWhereTheArrayIsFull) {
    std::vector<MyPoint> path;
    // These points would make mostLines + 8 lines, and the surplus is cut off.
    for (int i = 0; i < SegmentArray::mostLines + 9; ++i)
        path.push_back({i * 1.0F, 0});
    EXPECT_EQ(pathToLines(path).size(), SegmentArray::mostLines);
}

TEST_F(Stitches, canBeAddedOneByOne) {
    plot.loadArea(0, 0, 10, 10);
    // Cut at 10.05, a little outside the area that ends at 10. The next line lies wholly outside
    // and the third has no length, so neither adds a stitch.
    plot.clipThenAddToStitches(5, 5, 20, 5, 3);
    plot.clipThenAddToStitches(11, 5, 20, 5, 3);
    plot.clipThenAddToStitches(5, 5, 5, 5, 3);
    EXPECT_THAT(stitches(), ElementsAre(PlotLine{5, 5, 10.05F, 5, 3}));
    EXPECT_EQ(plot.clipOK(), beyondRight);
}

TEST_F(Stitches, shareADelay) {
    plot.setDelay("Stitches");
    EXPECT_EQ(plot.stitchDelay, 0);
    plot.stitchAry.lines.resize(1000);
    // The small spelling isn't recognised and leaves the delay as it was, even though there are
    // now 1000 stitches.
    plot.setDelay("stitches");
    EXPECT_EQ(plot.stitchDelay, 0);
    plot.setDelay("Stitches");
    EXPECT_EQ(plot.stitchDelay, 4);
}

}  // namespace
