/*
 * Draws point lists into a picture in memory and reads single pixels back. The fixture sets the
 * scale to pixels, so a coordinate in a list is also the pixel to look at. Covered are alternating
 * colours, closing, clearing and fitting, drawing step by step with pauses, shaded sections, and
 * rings at the ends of a path.
 */
#include "geometry/paths/pointListDrawing.h"

#include "geometry/points/pointListText.h"
#include "platform/clock.h"

#include <gtest/gtest.h>

using namespace PointListUtils;
using platform::DrawStyle;

namespace {

// Red sits in the lowest byte and blue in the highest, so 0x2864C8 has red C8, green 64 and blue
// 28.
constexpr int white = 0xFFFFFF;
constexpr int black = 0;
constexpr int red = 0x0000FF;
constexpr int green = 0x00FF00;
constexpr int blue = 0xFF0000;

// 100 by 100 pixels, one unit each.
class PointListDrawing : public testing::Test {
  protected:
    // The size is given in units of 15 to a pixel: 1500/15 = 100.
    PointListDrawing() : picture(1500, 1500) { picture.setScaleToPixels(); }

    int at(int x, int y) const { return picture.pixel(x, y); }
    bool isBlank() const {
        for (int y = 0; y < 100; ++y) {
            for (int x = 0; x < 100; ++x)
                if (at(x, y) != white) return false;
        }
        return true;
    }

    platform::Picture picture;
};

}  // namespace

// Lines take the two colours in turn, and in a list each section starts again with the first: 60
// to 70 is red. In the array the steps to and from the break are counted too, so 40 to 50 is step
// 3, counted from 0, and blue.
TEST_F(PointListDrawing, drawsSectionsInTurningColours) {
    for (const char* const list :
         {"10,10:20,10:30,10:40,10:#:60,10:70,10", "10,10:20,10:30,10:40,10#60,10:70,10"}) {
        picture.cls();
        plotPointList(picture, list, {.colour = red, .secondColour = blue});
        EXPECT_EQ(at(15, 10), red);
        EXPECT_EQ(at(25, 10), blue);
        EXPECT_EQ(at(35, 10), red);
        EXPECT_EQ(at(50, 10), white);
        EXPECT_EQ(at(65, 10), red);
    }
    // In an array, a break takes its turn.
    const std::vector<MyPoint> points{{10, 20}, {20, 20}, {penUp, penUp}, {40, 20}, {50, 20}};
    plotPointArray(picture, points, {.colour = red, .secondColour = blue});
    EXPECT_EQ(at(15, 20), red);
    EXPECT_EQ(at(45, 20), blue);
}

// A line from 50,50 to the origin would cross both 49,49 and 20,20, so these pixels reveal a
// missing point that was taken for a place.
TEST_F(PointListDrawing, noLineRunsToWhereThereIsNoPoint) {
    const struct {
        const char* list;
        bool close;
    } cases[] = {
        {"50,50:#", false}, {"#:50,50:", true}, {":::50,50:::", true}, {"50,50:INVALID", true}, {"%", true}};
    for (const auto& [list, close] : cases) {
        plotPointList(picture, list, {.close = close});
        plotPointArray(picture, pointListToArray(list), {.close = close});
        EXPECT_EQ(at(49, 49), white) << list;
        EXPECT_EQ(at(20, 20), white) << list;
    }
    // Nor does a break at an end keep an outline from being closed.
    plotPointList(picture, "#:20,20:80,20:80,80:#", {.colour = red, .close = true});
    // The closing line from 80,80 back to 20,20 passes here; 10,10 would be hit only if it ran on
    // to the origin.
    EXPECT_EQ(at(50, 50), red);
    EXPECT_EQ(at(10, 10), white);
}

// An empty list leaves the pen as it was, even with clear set. After real drawing the pen is at
// width 1 and solid, not at its earlier values.
TEST_F(PointListDrawing, leavesThePenAsItShouldBe) {
    picture.drawWidth = 5;
    picture.drawStyle = DrawStyle::dot;
    plotPointList(picture, "", {.clear = true});
    EXPECT_EQ(picture.drawWidth, 5);
    EXPECT_EQ(picture.drawStyle, DrawStyle::dot);
    plotPointList(picture, "10,50:90,50", {.colour = red, .drawWidth = 7});
    // Three pixels off the line, which a width of 7 still covers.
    EXPECT_EQ(at(50, 47), red);
    EXPECT_EQ(picture.drawWidth, 1);
    EXPECT_EQ(picture.drawStyle, DrawStyle::solid);
}

TEST_F(PointListDrawing, clearsEverythingAndFitsThePicture) {
    picture.fillBox(0, 0, 99, 40, blue);
    // Makes the filled box part of the kept background, while the line after it lies on top;
    // clearing has to remove both.
    picture.keep();
    picture.drawLine(0, 60, 99, 60, blue);
    // The last argument fits the list to the picture: the unit square takes 60 of the 100 pixels
    // and is centred, so its sides lie at 20 and 80.
    plotPointList(picture, "0,0:1,0:1,1:0,1", {.colour = red, .close = true, .clear = true}, true);
    EXPECT_EQ(at(5, 5), white);
    EXPECT_EQ(at(5, 60), white);
    EXPECT_EQ(at(20, 50), red);
    EXPECT_EQ(at(80, 50), red);
    EXPECT_EQ(at(50, 20), red);
}

TEST_F(PointListDrawing, canBeWatched) {
    struct View final : platform::PictureView {
        void pictureChanged() override {}
        void pictureResized() override {}
        void showPicture() override { ++shown; }
        int shown = 0;
    } view;
    picture.setView(&view);
    platform::JumpingClock clock;
    const auto start = platform::now();
    std::string steps;
    plotPointList(picture, "10,10:20,10:30,10#50,10:60,10", {.colour = red, .secondColour = blue}, false,
                  {.pauseMs = 40, .showProgress = [&](const auto& progress) { steps += progress + ';'; }});
    // Each step names the section, counted from 0, and the line within it, counted from 1. The
    // break takes no step and no pause, so three lines at 40 ms make the 120 below.
    EXPECT_EQ(steps, "0 1;0 2;1 1;");
    EXPECT_EQ(platform::now() - start, 120);
    EXPECT_EQ(view.shown, 3);
    EXPECT_EQ(at(15, 10), red);
    EXPECT_EQ(at(25, 10), blue);
    EXPECT_EQ(at(40, 10), white);
    // The view is local while the picture belongs to the fixture and lives longer, so the pointer
    // must be taken back before the view is gone.
    picture.setView(nullptr);
}

TEST_F(PointListDrawing, shadesSectionsAndMarksTheirStarts) {
    const char* const list = "10,10:90,10%10,30:50,30#60,30:90,30%10,50:90,50%10,70:90,70%10,90:90,90";
    // Sections are split at "%" only; the "#" in the second leaves a gap but keeps the shade. The
    // shades come from C8, 64 and 28: first as given, then three quarters with the channels moved
    // round (30, 150, 75 from 200, 100, 40), then half, then three quarters moved the other way,
    // then black.
    plotPointListSections(picture, list, 0x2864C8, 1, DrawStyle::solid, true);
    const struct {
        int x, y, colour;
    } pixels[] = {{50, 10, 0x2864C8}, {30, 30, 0x4B961E}, {55, 30, white}, {50, 50, 0x143264},
                  {50, 70, 0x961E4B}, {50, 90, black},    {10, 10, green}, {90, 10, red},
                  {10, 30, black},    {90, 30, 0x4B961E}};
    for (const auto& [x, y, colour] : pixels)
        EXPECT_EQ(at(x, y), colour) << x << ',' << y;

    picture.cls();
    // With the flag off, the fifth section is plain red as well, and still nothing joins one row
    // to the next.
    plotPointListSections(picture, list, red, 1, DrawStyle::solid, false);
    EXPECT_EQ(at(50, 90), red);
    EXPECT_EQ(at(55, 30), white);
    EXPECT_EQ(at(50, 20), white);
}

// For a size of 50 the radii are 0.39 * 50 = 19.5, read at 20, for the marked end, 0.2 * 50 = 10
// for the other, and 0.3 * 50 = 15 for both when no end is named. Three pixels beyond the radius,
// a ring of width 8 still shows, as it reaches 4 out, and one of width 2 does not. The leading
// break is not taken for the start.
TEST_F(PointListDrawing, marksTheEndsOfAPath) {
    // Rings about (30,30) and (70,70): green and red where they begin, white beyond.
    const struct {
        const char* mode;
        int startRadius, endRadius;
        int startWidth, endWidth;
    } cases[] = {{"START", 20, 10, 8, 2}, {"END", 10, 20, 2, 8}, {"", 15, 10, 2, 2}};
    for (const auto& [mode, startRadius, endRadius, startWidth, endWidth] : cases) {
        SCOPED_TRACE(mode);
        picture.cls();
        // 0.39 of the size for the thick ring, else 0.3 and 0.2.
        plotEndMarker("#:30,30:50,50:70,70", picture, 50, mode);
        EXPECT_EQ(at(30 - startRadius, 30), green);
        EXPECT_EQ(at(70 + endRadius, 70), red);
        EXPECT_EQ(at(30 - startRadius - 3, 30), startWidth == 8 ? green : white);
        EXPECT_EQ(at(70 + endRadius + 3, 70), endWidth == 8 ? red : white);
        EXPECT_EQ(at(30, 30), white);
        EXPECT_EQ(picture.drawWidth, 1);
    }
    picture.cls();
    plotEndMarker("#", picture, 50, "START");
    EXPECT_TRUE(isBlank());
}
