/*
 * Covers how a segment behaves while it is edited: selecting by box and by pointer, dragging ends
 * and handles, turning, stretching and scaling. Selection lives in the fields SelV1, SelV2, SelH1
 * and SelH2, which the selecting methods set and the moving methods then read. The tests therefore
 * select first, through a method or by setting the fields, then move, and compare the points that
 * moved as well as those that must stay.
 */
#include "geometry/curves/Segment.h"

#include "geometry/curves/arcFlattener.h"
#include "geometry/testShapes.h"

namespace {

Segment chord(float x1, float y1, float x2, float y2) {
    Segment segment;
    segment.makeSeg(Segment::line, x1, y1, 7, 7, 8, 8, x2, y2, 0);
    return segment;
}

TEST(Segment, aChangedTypePutsTheHandlesAlongTheChord) {
    const struct {
        int type;
        MyPoint handle1, handle2;
    } cases[] = {{Segment::line, {7, 7}, {8, 8}},           {Segment::spline, {1, 2}, {2, 4}},
                 {Segment::arc, {1.5F, 3}, {1.5F, 3}},      {Segment::twoHandles, {1.5F, 3}, {2, 4}},
                 {Segment::parabola, {1.5F, 3}, {1.5F, 3}}, {Segment::singleMirror, {1.5F, 3}, {0.75F, 1.5F}},
                 {Segment::doubleMirror, {7, 7}, {8, 8}},   {Segment::boxEdge, {1.5F, 3}, {8, 8}}};
    // The midpoint of this chord is 1.5,3. A mirror's second handle is put halfway to it, at
    // 0.75,1.5, and a box edge gets just its first handle placed.
    for (const auto& [type, handle1, handle2] : cases) {
        Segment segment = chord(0, 0, 3, 6);
        segment.SetLineType(type);
        EXPECT_EQ(segment.linetype, type);
        EXPECT_EQ(segment.handle1(), handle1) << type;
        EXPECT_EQ(segment.handle2(), handle2) << type;
    }
}

TEST(Segment, knowsItsDirectionAndTheSideOfItsHandle) {
    const struct {
        float x, y;
        int angle;
    } cases[] = {{10, 10, 45}, {-10, 10, 135},     {-10, 0, 180}, {0, -5, 270},
                 {0, 5, 90},   {10, -0.001F, 360}, {0, 0, 0}};
    // The angle is rounded to whole degrees after it is brought into one turn, so a direction just
    // below the x axis gives 360 and not 0.
    for (const auto& [x, y, angle] : cases)
        EXPECT_EQ(chord(0, 0, x, y).angle(), angle) << x << ',' << y;

    Segment segment = chord(0, 0, 100, 0.8F);
    EXPECT_EQ(segment.segLength(), 100.0032F);
    segment.Hx1 = 50;
    for (const auto& [height, side] : {std::pair{0.5F, 1}, {0.4F, 0}, {0.3F, -1}}) {
        segment.Hy1 = height;
        EXPECT_EQ(segment.ArcDir(), side) << height;
    }
}

TEST(Segment, runsBackwards) {
    Segment segment;
    segment.makeSeg(Segment::spline, 1, 2, 3, 4, 5, 6, 7, 8, 0x1E140A);
    segment.SelV1 = 1;
    segment.SelH2 = 2;
    Segment reversed;
    reversed.reverseCopy(segment);
    EXPECT_EQ(reversed.vertex1(), (MyPoint{7, 8}));
    EXPECT_EQ(reversed.handle1(), (MyPoint{5, 6}));
    EXPECT_EQ(reversed.handle2(), (MyPoint{3, 4}));
    EXPECT_EQ(reversed.vertex2(), (MyPoint{1, 2}));
    EXPECT_EQ(reversed.SelV2, 1);
    EXPECT_EQ(reversed.SelH1, 2);
    EXPECT_EQ(reversed.getColor(0), 0x1E140A);
    // The second colour is the complement of the first, byte by byte: 0xFF - 0x1E = 0xE1, 0xFF -
    // 0x14 = 0xEB and 0xFF - 0x0A = 0xF5.
    EXPECT_EQ(reversed.getColor(1), 0xE1EBF5);

    segment.linetype = Segment::arc;
    reversed.reverseCopy(segment);
    EXPECT_EQ(reversed.handle1(), (MyPoint{3, 4})) << "an arc has but one handle";
}

Segment curve(int type) {
    Segment segment;
    segment.makeSeg(type, 0, 0, 20, 30, 80, 40, 100, 0, 0x1E140A);
    return segment;
}

TEST(Segment, aRubberBandTurnsTheSelectionOver) {
    Segment segment = curve(Segment::spline);
    // The box is given from its far corner, as when the pointer is dragged up and to the left.
    // BoxSel swaps the coordinates in place, so the later calls start from 0,0 and 100,40. Both
    // vertices lie on its edge, which counts as inside.
    int x1 = 100, y1 = 40, x2 = 0, y2 = 0;
    EXPECT_EQ(segment.BoxSel(x1, y1, x2, y2), Segment::vertex1Selected + Segment::vertex2Selected);
    EXPECT_EQ(x1, 0) << "the caller goes on with the corners in order";
    EXPECT_EQ(y2, 40);
    EXPECT_TRUE(segment.SegSelected());
    EXPECT_EQ(segment.SelH1 + segment.SelH2, 2);

    // The same box again clears what it selected, and the handles follow because the whole segment
    // is let go.
    EXPECT_EQ(segment.BoxSel(x1, y1, x2, y2), Segment::vertex1Cleared + Segment::vertex2Cleared);
    EXPECT_EQ(segment.SelH1 + segment.SelH2, 0);

    // The box now begins at x = 50, so it takes in the second vertex and also the second handle at
    // 80,40, yet the handle stays unselected.
    x1 = 50;
    EXPECT_EQ(segment.BoxSel(x1, y1, x2, y2), Segment::vertex2Selected);
    EXPECT_EQ(segment.SelH2, 0) << "handles are selected on whole segments only";
}

TEST(Segment, thePointerPicksThePointWithinReach) {
    const struct {
        int type, x, y;
        Segment::Hit hit;
    } cases[] = {
        {Segment::spline, 3, 4, Segment::hitVertex1},    {Segment::spline, 4, 4, Segment::hitNothing},
        {Segment::spline, 100, -5, Segment::hitVertex2}, {Segment::spline, 25, 35, Segment::hitHandle1},
        {Segment::spline, 85, 46, Segment::hitNothing},  {Segment::spline, 85, 45, Segment::hitHandle2},
        {Segment::line, 20, 30, Segment::hitNothing},
    };
    // Reach is measured differently for the two kinds of point. Vertices use the true distance:
    // 3,4 is exactly 5 away and hits, 4,4 is 5.66 away and misses. Handles use each axis by
    // itself: 25,35 is 7.07 from 20,30 but 5 on either axis, so it hits. A line offers no handles
    // to pick.
    for (const auto& [type, x, y, hit] : cases) {
        Segment segment = curve(type);
        segment.selectSeg();
        EXPECT_EQ(segment.PointSelected(x, y, 5), hit) << x << ',' << y;
        // Picking a vertex singles it out, so the segment no longer counts as selected as a whole
        // until ClearPointSelect restores that.
        EXPECT_EQ(segment.SegSelected(), hit != Segment::hitVertex1 && hit != Segment::hitVertex2);
        segment.ClearPointSelect();
        EXPECT_TRUE(segment.SegSelected());
        EXPECT_EQ(segment.SelH1 + segment.SelH2, 0);
    }
}

// Where its handle lies as seen from the chord: along it and to its left, in lengths of the chord.
MyPoint shapeOf(const Segment& arc) {
    // The coordinates are widened before they are subtracted, so this measure adds no float
    // rounding of its own.
    const double dx = double{arc.Vx2} - arc.Vx1, dy = double{arc.Vy2} - arc.Vy1;
    const double hx = double{arc.Hx1} - arc.Vx1, hy = double{arc.Hy1} - arc.Vy1;
    const double square = dx * dx + dy * dy;
    // The dot product gives the place along the chord and the cross product the height beside it.
    // For the arc below, with its handle at 20,30 on a chord of 100, that is 0.2 and 0.3.
    return MyMath::toPoint((dx * hx + dy * hy) / square, (dx * hy - dy * hx) / square);
}

TEST(Segment, anArcKeepsItsShapeWhileAnEndIsDragged) {
    for (const bool isFirstEnd : {true, false}) {
        // The value 2 in one vertex field, with 0 in the other, marks a single end for dragging.
        Segment arc = curve(Segment::arc);
        (isFirstEnd ? arc.SelV1 : arc.SelV2) = 2;
        const MyPoint fixed = isFirstEnd ? arc.vertex2() : arc.vertex1();
        const MyPoint shape = shapeOf(arc);
        // In small steps, as a pointer moves.
        for (int i = 0; i < 500; ++i)
            arc.MoveSelected(i % 3 - 2, 1);
        // The dragged end has gone 501 back in x and 500 on in y by now. The other end must not
        // drift at all, while the shape may lose a little to rounding over the 500 steps.
        EXPECT_EQ(isFirstEnd ? arc.vertex2() : arc.vertex1(), fixed);
        EXPECT_NEAR(shapeOf(arc).x, shape.x, 0.001);
        EXPECT_NEAR(shapeOf(arc).y, shape.y, 0.001);
        EXPECT_EQ(arc.handle2(), arc.handle1());
    }
}

TEST(Segment, selectedPointsMove) {
    // With both vertices selected the handles travel along, even though SelH1 is 0. With one
    // vertex a spline leaves its handles where they are. A parabola's second handle follows its
    // first, and an arc's handle is not moved by MoveSelected.
    const struct {
        int type, SelV1, SelV2, SelH1;
        MyPoint vertex1, vertex2, handle1, handle2;
    } cases[] = {
        {Segment::spline, 1, 1, 0, {5, 7}, {105, 7}, {25, 37}, {85, 47}},
        {Segment::spline, 1, 0, 0, {5, 7}, {100, 0}, {20, 30}, {80, 40}},
        {Segment::spline, 0, 0, 2, {0, 0}, {100, 0}, {25, 37}, {80, 40}},
        {Segment::parabola, 0, 0, 2, {0, 0}, {100, 0}, {25, 37}, {25, 37}},
        {Segment::arc, 0, 0, 2, {0, 0}, {100, 0}, {20, 30}, {80, 40}},
    };
    for (const auto& c : cases) {
        Segment segment = curve(c.type);
        segment.SelV1 = c.SelV1;
        segment.SelV2 = c.SelV2;
        segment.SelH1 = c.SelH1;
        segment.MoveSelected(5, 7);
        EXPECT_EQ(segment.vertex1(), c.vertex1);
        EXPECT_EQ(segment.vertex2(), c.vertex2);
        EXPECT_EQ(segment.handle1(), c.handle1);
        EXPECT_EQ(segment.handle2(), c.handle2);
    }
}

TEST(Segment, handlesAreDraggedOnSelectedSegmentsOnly) {
    const struct {
        int type;
        MyPoint handle1, handle2;
    } cases[] = {{Segment::spline, {30, 80}, {80, 40}},
                 {Segment::parabola, {30, 80}, {30, 80}},
                 {Segment::arc, {50, 50}, {50, 50}}};
    for (const auto& [type, handle1, handle2] : cases) {
        Segment segment = curve(type);
        segment.SelH1 = 2;
        // Neither vertex is selected yet, so the handle stays at 20,30 and its selection is
        // dropped.
        segment.MoveSelectedHandles(10, 50);
        EXPECT_EQ(segment.handle1(), (MyPoint{20, 30}));
        EXPECT_EQ(segment.SelH1, 0);

        segment.selectSeg();
        segment.SelH1 = 2;
        // The two numbers are a shift: 20,30 becomes 30,80. An arc's handle is held midway between
        // its ends, so its x is 50 instead of 30.
        segment.MoveSelectedHandles(10, 50);
        EXPECT_EQ(segment.handle1(), handle1) << type;
        EXPECT_EQ(segment.handle2(), handle2) << type;
    }

    // Back onto a chord whose direction is no whole number of degrees.
    Segment arc = chord(0, 0, 10000, 87);
    arc.linetype = Segment::arc;
    arc.MoveArcHandle(2000, 17);
    // The handle must land on the exact midpoint of the chord, or the arc would keep a slight bend
    // and ArcDir would not give 0.
    EXPECT_EQ(arc.handle1(), (MyPoint{5000, 43.5F}));
    EXPECT_EQ(arc.ArcDir(), 0);
    arc.MoveEllipseHandles(-500, 0);
    // This handle lies 500 behind the first vertex on the extended chord, whose length is
    // 10000.378: 500 * 10000 / 10000.378 = 499.98108 and 500 * 87 / 10000.378 = 4.34984.
    EXPECT_THAT(arc.handle2(), isAt(-499.98108, -4.34984));
}

TEST(Segment, turnsFlipsAndStretches) {
    Segment segment = curve(Segment::spline);
    // The order is flip, turn, scale, then shift. Vertex 0,0 is -50,-10 from the centre, flipped
    // in y -50,10, turned by a quarter -10,-50, scaled by 2 and 3 -20,-150, and so ends at
    // 980,1850.
    segment.RotateMove(50, 10, 1000, 2000, 0, 1, 1, -1, 2, 3);
    EXPECT_EQ(segment.vertex1(), (MyPoint{980, 1850}));
    EXPECT_EQ(segment.handle1(), (MyPoint{1040, 1910}));
    EXPECT_EQ(segment.handle2(), (MyPoint{1060, 2090}));
    EXPECT_EQ(segment.vertex2(), (MyPoint{980, 2150}));

    segment = curve(Segment::spline);
    segment.StretchV2(0.5F);
    EXPECT_EQ(segment.vertex1(), (MyPoint{0, 0}));
    EXPECT_EQ(segment.handle2(), (MyPoint{40, 20}));
    // StretchV1 holds the second vertex, which the halving above brought to 50,0. The first handle
    // goes from 10,15 to 50 - 2 * 40 = -30 and 2 * 15 = 30.
    segment.StretchV1(2);
    EXPECT_EQ(segment.vertex1(), (MyPoint{-50, 0}));
    EXPECT_EQ(segment.handle1(), (MyPoint{-30, 30}));
    EXPECT_EQ(segment.vertex2(), (MyPoint{50, 0}));

    segment.move(50, 10);
    // Scaling is about the origin and so depends on the move before it: the second vertex went
    // from 50,0 to 100,10 and is now multiplied to 200,30.
    segment.scaleXY(2, 3);
    EXPECT_EQ(segment.vertex2(), (MyPoint{200, 30}));
    EXPECT_EQ(segment.handle1(), (MyPoint{40, 120}));
}

}  // namespace
