// What the geometry types draw, seen on the picture.
#include "geometry/points/ExtentsTracker.h"
#include "geometry/shapes/SingleBorder.h"
#include "geometry/shapes/StretchBox.h"
#include "platform/picture.h"

#include <gtest/gtest.h>

namespace {

constexpr int white = 0xFFFFFF;
// The red part is in the lowest byte of a colour.
constexpr int red = 0x0000FF;

// 100 by 100 pixels, one unit each.
class Drawing : public testing::Test {
  protected:
    // The size is given in finer units, 15 to a pixel; after the scale is set, all coordinates in
    // these tests are pixels.
    Drawing() : picture(1500, 1500) { picture.setScaleToPixels(); }
    int at(int x, int y) const { return picture.pixel(x, y); }

    platform::Picture picture;
};

}  // namespace

TEST_F(Drawing, pointsAreCirclesOrSquares) {
    const struct {
        const char* shape;
        bool filled;
        // Colours at 50,50, at 40,40 and at 40,50. With a size of 10 the corner is 14.1 from the
        // middle, so a square covers it and a circle does not. The name "Square" with a capital
        // draws nothing.
        int centre, corner, edge;
    } cases[] = {
        {"c", true, red, white, red},       {"circle", false, white, white, red},  {"s", true, red, red, red},
        {"square", false, white, red, red}, {"Square", true, white, white, white},
    };
    for (const auto& [shape, filled, centre, corner, edge] : cases) {
        SCOPED_TRACE(shape);
        picture.cls();
        MyPoint{50, 50}.plotMe(picture, red, shape, 10, filled);
        EXPECT_EQ(at(50, 50), centre);
        EXPECT_EQ(at(40, 40), corner);
        EXPECT_EQ(at(40, 50), edge);
        // A filled shape must not leave its fill behind for whatever is drawn next.
        EXPECT_EQ(picture.fillStyle, platform::FillStyle::transparent);
    }
}

TEST_F(Drawing, extentsAndBorders) {
    ExtentsTracker extents;
    extents.setExtents(10, 10, 50, 50);
    extents.plotExtents(picture, "box,X");
    EXPECT_EQ(at(30, 30), 0xE6E6E6);
    // This has to come before the second plot, which paints the same pixel: "box,X" marks the
    // middle but no edge, and "BOX" draws the edge.
    EXPECT_EQ(at(30, 10), white);
    extents.plotExtents(picture, "BOX");
    EXPECT_EQ(at(30, 10), 0xE6E6E6);

    SingleBorder border;
    border.add(70, 70);
    border.draw(picture, red);
    // A border with one point has no line to draw, so a mark around the point is looked for, 2
    // pixels below it.
    EXPECT_EQ(at(70, 72), red);
    border.add(90, 70);
    border.draw(picture, red);
    EXPECT_EQ(at(80, 70), red);
}

TEST_F(Drawing, aBoxWithHandlesShowsWhatItIsDoing) {
    StretchBox box;
    box.setRefPoints({{{20, 20}, {80, 20}, {80, 80}, {20, 80}}});
    const struct {
        // Each plot is paired with a pixel that plotMoveBox leaves white, so a change of colour
        // there must come from the plot itself.
        void (StretchBox::*plot)(platform::Picture&) const;
        int x, y;
    } looks[] = {{&StretchBox::plotStretchBox, 35, 40},
                 {&StretchBox::plotRotateBox, 60, 50},
                 {&StretchBox::plotFlipBox, 50, 25}};
    for (const auto& [plot, x, y] : looks) {
        picture.cls();
        box.plotMoveBox(picture);
        EXPECT_EQ(at(20, 50), 0xB4B4B4);
        EXPECT_EQ(at(x, y), white);
        (box.*plot)(picture);
        EXPECT_EQ(at(x, y), 0xB4B4B4);
    }
}
