/*
 * Checks colour values, the filling and probing of polygons, line segments and progress bars by
 * reading back single pixels.
 */
#include "ui/MyColors.h"
#include "ui/pictureBox.h"
#include "ui/pictureDrawing.h"
#include "ui/progressBars.h"

#include <gtest/gtest.h>

using platform::Picture;

namespace {

// Red is in the low byte, so blue is 0xFF0000, the reverse of the usual web order.
constexpr int white = 0xFFFFFF;
constexpr int blue = 0xFF0000;
constexpr int green = 0x00FF00;

}  // namespace

TEST(Colours, haveRedInTheLowByteAndRoundHalvesToEven) {
    EXPECT_EQ(MyColors::red(100), 0x0000FF);
    EXPECT_EQ(MyColors::green(80), 204 << 8);
    EXPECT_EQ(MyColors::blue(100), 16711680);
    EXPECT_EQ(MyColors::yellowShades(50), 128 | 128 << 8);
    const std::pair<int, int> grays[] = {{0, 0}, {40, 102}, {70, 179}, {75, 191}, {85, 217}, {100, 255}};
    for (const auto& [percent, value] : grays)
        EXPECT_EQ(MyColors::scaledGray(percent), MyColors::anyGray(value)) << percent;
}

TEST(PictureDrawing, tellsPointsInsideAPolygonByTheirPixels) {
    Picture picture(1500, 1500);
    picture.setScale({0, 0, 10, 10});
    const MyPoint corners[] = {{2.25F, 3.75F}, {8, 3.75F}, {8, 9}, {2.25F, 9}};
    PolyFiller::fillPolygon(picture, corners, blue);
    // Ten units cover 100 pixels, so the corner lies at 22.5 and 37.5. Halves go to the even
    // pixel, which makes 22 the first column and 38 the first row.
    EXPECT_EQ(picture.pixel(22, 38), blue);  // 22.5 and 37.5
    EXPECT_EQ(picture.pixel(21, 38), white);
    EXPECT_EQ(picture.pixel(22, 37), white);

    const float scale = PolyFiller::scaleOf(picture);
    EXPECT_EQ(PolyFiller::testPixel(picture, {5, 5}, scale), blue);
    EXPECT_EQ(picture.pixel(50, 50), blue);
    // A miss returns the colour found and then leaves a green mark there; a hit leaves the pixel
    // blue. Outside the picture the answer is -1.
    EXPECT_EQ(PolyFiller::testPixel(picture, {1, 1}, scale), white);
    EXPECT_EQ(picture.pixel(10, 10), green);
    EXPECT_EQ(PolyFiller::testPixel(picture, {-1, 50}, scale), -1);
}

TEST(PictureDrawing, leavesBreaksOut) {
    Picture picture(300, 300);
    picture.drawWidth = 3;
    // With a break at one end nothing is drawn and drawWidth keeps its 3; a real segment leaves it
    // at 1.
    Utils::drawSegment(picture, breakPoint, {200, 200}, blue, 2);
    EXPECT_EQ(picture.drawWidth, 3);
    EXPECT_EQ(picture.pixel(13, 13), white);
    Utils::drawSegment(picture, {0, 0}, {200, 200}, blue, 2);
    EXPECT_EQ(picture.drawWidth, 1);
    EXPECT_EQ(picture.pixel(13, 13), blue);
}

TEST(ProgressBar, fillsItsBoxFromTheLeft) {
    PictureBox box;
    box.resize(200, 20);
    MyProgressBar bar;
    bar.init(box);
    const auto filled = [&box] {
        int pixels = 0;
        // Counts from the left edge. In a full box the loop ends because pixel() gives another
        // colour beyond the edge.
        while (box.picture().pixel(pixels, 10) == MyColors::progress())
            ++pixels;
        return pixels;
    };
    EXPECT_EQ(filled(), 0);
    bar.setValue(50.4);
    EXPECT_EQ(bar.value(), 50);
    EXPECT_NEAR(filled(), 100, 1);
    bar.setValue(250);
    EXPECT_EQ(filled(), 200);
    // Takes a fraction, not a percentage, and uses its size without the sign: a quarter of 200 is
    // 50.
    progressBar::drawProgress(box, -0.25, false);
    EXPECT_NEAR(filled(), 50, 1);
}
