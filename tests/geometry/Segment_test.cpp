/*
 * Pins the geometry of a single segment: where a change of type puts the handles, its rounded
 * direction, its length, the side its handle lies on, and a reversed copy. Each test builds a
 * segment with makeSeg, changes it through a method or a field, and compares coordinates exactly.
 */
#include "geometry/Segment.h"

#include "shapes.h"

namespace {

Segment chord(float x1, float y1, float x2, float y2) {
    Segment segment;
    // The handles at 7,7 and 8,8 lie off the chords used below, so a handle that SetLineType
    // leaves alone can be told from one it places.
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
    // On the chord from 0,0 to 3,6 the spline handles stand at the thirds, 1,2 and 2,4, and the
    // midpoint is 1.5,3.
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
    for (const auto& [x, y, angle] : cases)
        EXPECT_EQ(chord(0, 0, x, y).angle(), angle) << x << ',' << y;

    Segment segment = chord(0, 0, 100, 0.8F);
    EXPECT_EQ(segment.segLength(), 100.0032F);
    segment.Hx1 = 50;
    // At x = 50 the chord has risen to 0.4, so 0.5, 0.4 and 0.3 lie above, on and below it.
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
    EXPECT_EQ(reversed.getColor(1), 0xE1EBF5);

    segment.linetype = Segment::arc;
    reversed.reverseCopy(segment);
    EXPECT_EQ(reversed.handle1(), (MyPoint{3, 4})) << "an arc has but one handle";
}

}  // namespace
