/*
 * Checks the plot display by drawing into a picture and reading single pixels back. The fixture
 * connects a plotObject to the picture and loads an area; the tests then set lines and flags on
 * the plot, call a plot method and sample places where just the element in question can lie. The
 * last test draws an overview into a box of its own.
 */
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "plotLines.h"
#include "ui/pictureBox.h"

#include <gmock/gmock.h>

using platform::Picture;
using testing::ElementsAre;

namespace {

constexpr int white = 0xFFFFFF;

/// An area of 20 by 10 inches, ten pixels to an inch.
class PlotDisplay : public testing::Test {
  protected:
    PlotDisplay() {
        // Sizes are given in fifteenths of a pixel. The extra pixel, 201 for 20 inches, leaves
        // room for the edges at 20 and 10.
        picture.setSize(201 * 15, 101 * 15);
        picture.setScale({0, 0, 20.1, 10.1});
        plot.destObj = &picture;
        plot.loadArea(0, 0, 20, 10);
    }

    int at(double x, double y) const {
        const QPoint pixel = picture.toPixel(x, y);
        return picture.pixel(pixel.x(), pixel.y());
    }

    Picture picture;
    plotObject plot;
};

TEST_F(PlotDisplay, showsTheAreaWithItsGrid) {
    plot.plotArea();
    EXPECT_EQ(at(0, 5), plotColours::areaEdge);
    EXPECT_EQ(at(10, 3), white);
    plot.plotGridFlag = true;
    plot.plotArea();
    // Every fifth grid line has a colour of its own, so 10 and 15 match but differ from 9 and 11.
    // Sampling at 3.5 and 9.5 keeps clear of the crossing lines.
    EXPECT_EQ(at(10, 3.5), at(15, 3.5));
    EXPECT_EQ(at(9, 3.5), at(11, 3.5));
    EXPECT_NE(at(10, 3.5), at(9, 3.5));
    EXPECT_NE(at(9, 3.5), white);
    EXPECT_EQ(at(9.5, 3.5), white);
    EXPECT_EQ(at(9.5, 5), at(10, 3.5));

    // An earlier drawing must be gone after plotArea; 1.3 is off the grid lines, so only a
    // leftover could colour that pixel.
    activeJob::state.activeJobType = activeJob::ruler;
    picture.drawLine(1.3F, 1.3F, 1.7F, 1.3F, 0);
    plot.plotArea();
    activeJob::state = {};
    EXPECT_EQ(at(1.5, 1.3), white);
}

TEST_F(PlotDisplay, marksOneSideOfTheArea) {
    // These places lie one pixel inside the edges, where only the bold line reaches. Side 4 names
    // no edge and marks nothing, and the pen width must be back at 1 afterwards.
    const std::pair<double, double> middles[] = {{0.1, 5}, {10, 9.9}, {19.9, 5}, {10, 0.1}};
    for (int side = 0; side < 5; ++side) {
        picture.cls();
        plot.plotBoldLine(side);
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(at(middles[i].first, middles[i].second) == plotColours::red, i == side) << side;
        EXPECT_EQ(picture.drawWidth, 1);
    }
}

TEST_F(PlotDisplay, drawsSectionsInTurningColours) {
    plot.stitchColor1 = 1;
    plot.stitchColor2 = 2;
    // The two colours alternate within a section and start afresh with the next: the fourth line
    // gets colour 1, not 2.
    plot.aryA.lines = {{1, 1, 2, 1}, {2, 1, 3, 1}, {3, 1, 4, 1}, {1, 5, 2, 5}};
    plot.plotA();
    EXPECT_THAT((std::vector{at(1.5, 1), at(2.5, 1), at(3.5, 1), at(1.5, 5)}), ElementsAre(1, 2, 1, 1));
}

TEST_F(PlotDisplay, drawsStitchesTrimsAndEnds) {
    plot.plotStitches(true, false);
    EXPECT_EQ(at(4, 2), white);

    // The jump from (8,2) to (8,6) is a trim, while the 0.0004 between the last two stitches is
    // too small to be one.
    plot.stitchAry.lines = {{4, 2, 6, 2}, {6, 2, 8, 2}, {8, 6, 10, 6}, {10.0004F, 6, 14, 6}};
    plot.plotStitches(true, false);
    const auto stitchColours = [this] { return std::vector{at(5.5, 2), at(7, 2), at(9, 6), at(11, 6)}; };
    EXPECT_THAT(stitchColours(), ElementsAre(plotColours::paleBlue, plotColours::blue, plotColours::paleBlue,
                                             plotColours::blue));
    EXPECT_EQ(at(8.3, 4), white);
    // A ring at the start, a square at the end.
    EXPECT_EQ(at(4, 3), plotColours::green);
    EXPECT_EQ(at(14.6, 6.6), plotColours::red);

    plot.showtrims = true;
    // Reversing moves the green ring to the last point and the red square to the first; the stitch
    // colours stay as they were.
    plot.customerReverseFlag = true;
    plot.plotStitches(true, false);
    EXPECT_THAT(stitchColours(), ElementsAre(plotColours::paleBlue, plotColours::blue, plotColours::paleBlue,
                                             plotColours::blue));
    EXPECT_EQ(at(8, 2.4), plotColours::trim);
    EXPECT_EQ(at(8.3, 4), plotColours::trim);
    EXPECT_EQ(at(10, 6.3), white);
    EXPECT_EQ(at(4, 2.6), plotColours::red);
    EXPECT_EQ(at(14, 7), plotColours::green);

    plot.plotStitches(false, true);
    EXPECT_EQ(at(5.5, 2), plotColours::green);
    plot.plotStitches(false, false);
    EXPECT_EQ(at(5.5, 2), plotColours::grey);
    // Stitches are numbered from one, so this is the one from (8,6) to (10,6). Number 5 is past
    // the end and is ignored.
    plot.plotSingleStitch(3);
    plot.plotSingleStitch(5);
    EXPECT_EQ(at(9, 6.1), plotColours::sewn);
}

TEST_F(PlotDisplay, stretchesStitchesWithTheirRows) {
    struct Scaling : BlockScaling {
        std::string scaleType() const override { return "B"; }
        // Each stitch moves right by its number: the first from 1..2 to 2..3, the second to 3..4.
        // A pixel at the old place would show that the scaling was skipped.
        float scalePoint(float x, int stitch, float) const override { return x + static_cast<float>(stitch); }
        void loadData(const std::string&, std::span<const PlotLine>) override {}
    } scaling;
    plot.blockScaling = &scaling;
    plot.stitchAry.lines = {{1, 2, 2, 2}, {1, 6, 2, 6}};
    plot.plotStitches(false, false);
    EXPECT_THAT((std::vector{at(1.5, 2), at(2.5, 2), at(2.5, 6), at(3.5, 6)}),
                ElementsAre(white, plotColours::grey, white, plotColours::grey));
    plot.plotSingleStitch(2);
    EXPECT_EQ(at(3.5, 6), plotColours::sewn);
}

TEST(StitchOverview, fillsItsBox) {
    plotObject plot;
    plot.stitchAry.lines = linesThrough({{0, 0}, {10, 0}, {10, 2}});
    PictureBox box;
    // With half an inch of margin all round, the 10 by 2 pattern takes 11 by 3 inches. At 1100
    // pixels wide that is 300 high, centred in 500 from 100 down.
    plot.plotMyStitches(box, 1100 * 15, 500 * 15);
    EXPECT_EQ(box.geometry(), QRect(0, 100, 1100, 300));
    EXPECT_EQ(box.picture().pixel(550, 50), plotColours::lightGrey);
}

}  // namespace
