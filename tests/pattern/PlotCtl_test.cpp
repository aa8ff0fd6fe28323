/*
 * Draws single segments into a small picture and reads back pixels to see which shape, marks and
 * colours arrived. Colours, handle size and selection rules come from the global PlotCtl::state,
 * which the fixture sets up and clears again. The curve goes to the picture that is passed in, but
 * vertex and handle marks go to state.vertexPicture.
 */
#include "pattern/PlotCtl.h"

#include "platform/picture.h"

#include <gtest/gtest.h>

namespace {

constexpr int white = 0xFFFFFF;
// Red sits in the lowest byte and blue in the highest, the reverse of the usual RRGGBB.
constexpr int red = 0x0000FF;
constexpr int blue = 0xFF0000;
constexpr int green = 0x00FF00;

// 200 by 200 pixels, one unit each.
class PlotCtlTest : public testing::Test {
  protected:
    PlotCtlTest() : picture(3000, 3000) {
        picture.setScaleToPixels();
        PlotCtl::state = {};
        PlotCtl::state.vertexColor = green;
        PlotCtl::state.handleColor = blue;
        PlotCtl::state.handleSize = 4;
    }
    ~PlotCtlTest() override { PlotCtl::state = {}; }

    int at(int x, int y) const { return picture.pixel(x, y); }
    /// Whether something red crosses the middle at this height, but for a pixel.
    bool passes(int y) const { return at(100, y - 1) == red || at(100, y) == red || at(100, y + 1) == red; }
    // The chord runs from 20,100 to 180,100 with both handles 60 below its middle, so each type
    // crosses x = 100 at a height of its own.
    static Segment segment(int type) {
        Segment segment;
        segment.makeSeg(type, 20, 100, 100, 160, 100, 160, 180, 100, red);
        return segment;
    }

    platform::Picture picture;
};

TEST_F(PlotCtlTest, everyTypeHasItsShape) {
    // From the middle of the chord: the chord itself, a parabola, an arc.
    const struct {
        // The heights follow from the handles: a spline or parabola reaches three quarters of 60,
        // which is 45, while the arc goes through the handle itself. With -1 nothing may be drawn
        // at any of the heights tried.
        int type;
        bool isThick;
        int height;
    } cases[] = {
        {Segment::line, false, 0},           {Segment::spline, false, 45}, {Segment::arc, false, 60},
        {Segment::parabola, false, 45},      {Segment::boxEdge, false, 0}, {Segment::twoHandles, false, -1},
        {Segment::flippedMirror, false, -1}, {Segment::arc, true, 60},     {Segment::boxEdge, true, -1}};
    for (const auto& [type, isThick, height] : cases) {
        SCOPED_TRACE(type);
        picture.cls();
        // A width left over from before must not matter: each call is expected to leave 1, even
        // one that draws nothing.
        picture.drawWidth = 5;
        if (isThick) {
            PlotCtl::drawSegmentThick(picture, segment(type));
        } else {
            PlotCtl::drawSegment(picture, segment(type));
        }
        EXPECT_EQ(picture.drawWidth, 1);
        for (const int y : {0, 45, 60})
            EXPECT_EQ(passes(100 + y), y == height) << y;
    }
}

TEST_F(PlotCtlTest, showsWhereALineRunsAndAnArcThatIsAlmostOne) {
    PlotCtl::drawSegment(picture, segment(Segment::line), true);
    // Both pixels lie 50 from the chord, one on each side; only the side of the handles gets
    // something in the handle colour.
    EXPECT_EQ(at(100, 150), blue);
    EXPECT_EQ(at(100, 50), white);

    Segment flat = segment(Segment::arc);
    // With the handle only 10 from the chord the radius is (80 * 80 + 10 * 10) / 20 = 325, more
    // than the picture is wide. Next to the middle the arc is still at 110.
    flat.Hy1 = 110;
    PlotCtl::drawSegment(picture, flat);
    EXPECT_EQ(at(99, 110), red);
}

TEST_F(PlotCtlTest, verticesAreMarkedOnTheDesignersPicture) {
    platform::Picture buffer(3000, 3000);
    PlotCtl::drawSegment(buffer, segment(Segment::arc));
    // This reads the fixture's picture, not the buffer that was drawn on.
    EXPECT_EQ(at(20, 104), white);

    PlotCtl::state.vertexPicture = &picture;
    Segment selected = segment(Segment::arc);
    selected.selectSeg();
    PlotCtl::drawSegment(buffer, selected);
    EXPECT_EQ(at(20, 100), green);
    // 104 is the middle of the handle, 100, plus the handle size 4, so this is the edge of its
    // mark. An unselected handle has an empty middle.
    EXPECT_EQ(at(104, 160), blue);
    EXPECT_EQ(at(100, 160), white) << "the handle is not selected";

    picture.cls();
    PlotCtl::state.noVertexMarks = true;
    PlotCtl::drawSegment(buffer, selected);
    EXPECT_EQ(at(20, 100), white);
}

TEST_F(PlotCtlTest, anInvertingDragLeavesThePictureUnchanged) {
    // The box gives the inverted lines a second background besides white.
    picture.fillBox(50, 50, 150, 130, 0x8040C0);
    picture.fillStyle = platform::FillStyle::solid;
    const QImage before = picture.image().copy();
    PlotCtl::state.vertexPicture = &picture;
    PlotCtl::state.colorIndex = 1;
    PlotCtl::state.onlySelected = true;
    for (int type = Segment::line; type <= Segment::boxEdge; ++type) {
        for (const int width : {1, 3}) {
            SCOPED_TRACE(testing::Message() << type << " at width " << width);
            PlotCtl::state.lineWidth = width;
            Segment dragged = segment(type);
            dragged.SelV1 = 3;
            // Odd types have both ends selected and even ones only the first, so that either the
            // whole or a part of the segment is dragged.
            dragged.SelV2 = type % 2;
            picture.drawMode = platform::DrawMode::invert;
            PlotCtl::drawSegment(picture, dragged, true);
            // Each step draws at the old place to erase, moves, and draws at the new place. A
            // pixel inverted an uneven number of times by such a pair would stay behind as a
            // trace.
            for (int step = 0; step < 5; ++step) {
                EXPECT_NE(picture.image(), before);
                PlotCtl::drawSegment(picture, dragged, true);
                dragged.MoveSelected(-7, 3);
                PlotCtl::drawSegment(picture, dragged, true);
            }
            PlotCtl::drawSegment(picture, dragged, true);
            EXPECT_EQ(picture.image(), before);
        }
    }

    // This call has no second one to erase it, so a single drawn pixel would show.
    PlotCtl::drawSegment(picture, segment(Segment::line));
    EXPECT_EQ(picture.image(), before) << "nothing of it is selected";
}

TEST_F(PlotCtlTest, theFirstMirrorStandsOut) {
    PlotCtl::state.mirrorColor = green;
    PlotCtl::state.activeMirrorColor = blue;
    picture.drawWidth = 3;
    PlotCtl::drawMirrorLine(picture, segment(Segment::singleMirror), false);
    EXPECT_EQ(at(100, 101), green);
    PlotCtl::drawMirrorLine(picture, segment(Segment::singleMirror), true);
    EXPECT_EQ(at(100, 100), blue);
    // Unlike drawSegment, which leaves 1, this keeps the width of the caller.
    EXPECT_EQ(picture.drawWidth, 3);
}

}  // namespace
