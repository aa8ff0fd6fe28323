// How the designer selects and moves the points of a segment.
#include "core/text/numbers.h"
#include "geometry/curves/Segment.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/Vector.h"

#include <cmath>
#include <utility>

namespace {

using MyMath::between;
using MyMath::Vector;

// A chord without a length counts as one unit along x.
Vector chordOf(const Segment& segment) {
    // directionOf divides by the length of this vector and CenterArcHandle divides by the vector
    // itself, so it must not be zero.
    if (segment.vertex1() == segment.vertex2()) return {1, 0};
    return between(segment.vertex1(), segment.vertex2());
}
// The chord at length 1. A cross product with it gives a distance from the chord, a dot product a
// distance along it, both in plain units.
Vector directionOf(const Segment& segment) {
    const Vector chord = chordOf(segment);
    const double length = chord.length();
    return {chord.x / length, chord.y / length};
}

void set(float& x, float& y, MyPoint point) {
    x = point.x;
    y = point.y;
}
void shift(float& x, float& y, double dx, double dy) {
    set(x, y, MyMath::toPoint(x + dx, y + dy));
}
void stretch(float& x, float& y, MyPoint centre, float factor) {
    set(x, y, MyMath::moved(centre, between(centre, {x, y}), factor));
}

// In a parabola handle 1 leads: whatever happened to handle 2 is overwritten. PointSelected also
// tries handle 1 first, so that is the one the pointer gets where both coincide.
void moveHandles(Segment& segment, double dx, double dy) {
    if (segment.SelH1 > 0) shift(segment.Hx1, segment.Hy1, dx, dy);
    if (segment.SelH2 > 0) shift(segment.Hx2, segment.Hy2, dx, dy);
    if (segment.linetype == Segment::parabola) set(segment.Hx2, segment.Hy2, segment.handle1());
}

// Returns whether it is selected now.
bool turnOver(int& state) {
    // Picked states count as selected here: 1, 2 and 3 all become 0, and only 0 becomes 1.
    state = state > 0 ? 0 : 1;
    return state > 0;
}
// Adds the pick without losing the selection: 0 becomes 2 and 1 becomes 3, while 2 and 3 stay.
// letGo takes the 2 off again, so 3 returns to 1 and 2 to 0.
void pick(int& state) {
    state = state == 1 || state == 3 ? 3 : 2;
}
void letGo(int& state) {
    if (state > 1) state -= 2;
}

}  // namespace

int Segment::BoxSel(int& x1, int& y1, int& x2, int& y2) {
    if (x2 < x1) std::swap(x1, x2);
    if (y2 < y1) std::swap(y1, y2);
    const auto isInside = [&](double x, double y) { return x1 <= x && x <= x2 && y1 <= y && y <= y2; };
    int changes = 0;
    const auto turnVertexOver = [&](int& state, BoxChange selected, BoxChange cleared) {
        // A vertex that is switched off takes the selection of both handles with it, since handles
        // may only be selected in a wholly selected segment. If vertex 1 is switched on and vertex
        // 2 off, the result is 2 + 4 = 6.
        if (turnOver(state)) {
            changes += selected;
        } else {
            changes += cleared;
            UnSelectHandles();
        }
    };
    if (isInside(Vx1, Vy1)) turnVertexOver(SelV1, vertex1Selected, vertex1Cleared);
    if (isInside(Vx2, Vy2)) turnVertexOver(SelV2, vertex2Selected, vertex2Cleared);
    // Checked after the vertices have been turned over, so a box that completes the selection also
    // turns over the handles inside it in the same call.
    if (!SegSelected()) return changes;
    if (isInside(Hx1, Hy1)) turnOver(SelH1);
    if (isInside(Hx2, Hy2)) turnOver(SelH2);
    return changes;
}

// Vertices come before handles, so a handle that lies on a vertex cannot be picked. The reach has
// the shape of the marks: round for a vertex, square for a handle. With a size of 5, a pointer 4
// to the right and 4 up is about 5.7 away: it misses a vertex but hits a handle.
Segment::Hit Segment::PointSelected(int x, int y, int handleSize) {
    const auto isNearVertex = [&](MyPoint vertex) {
        return MyMath::distanceCoords(vertex.x, vertex.y, x, y) <= handleSize;
    };
    const auto isNearHandle = [&](MyPoint handle) {
        return std::fabs(double{handle.x} - x) <= handleSize && std::fabs(double{handle.y} - y) <= handleSize;
    };
    if (isNearVertex(vertex1())) {
        pick(SelV1);
        return hitVertex1;
    }
    if (isNearVertex(vertex2())) {
        pick(SelV2);
        return hitVertex2;
    }
    // The handles of a line still have coordinates but are not drawn, so they must not catch the
    // pointer.
    if (linetype == line) return hitNothing;
    if (isNearHandle(handle1())) {
        pick(SelH1);
        return hitHandle1;
    }
    if (isNearHandle(handle2())) {
        pick(SelH2);
        return hitHandle2;
    }
    return hitNothing;
}

void Segment::ClearPointSelect() {
    for (int* state : {&SelV1, &SelV2, &SelH1, &SelH2})
        letGo(*state);
}

void Segment::move(double dx, double dy) {
    shift(Vx1, Vy1, dx, dy);
    shift(Vx2, Vy2, dx, dy);
    shift(Hx1, Hy1, dx, dy);
    shift(Hx2, Hy2, dx, dy);
}

void Segment::scaleXY(float sx, float sy) {
    for (float* x : {&Vx1, &Vx2, &Hx1, &Hx2})
        *x = MyMath::toSingle(double{*x} * sx);
    for (float* y : {&Vy1, &Vy2, &Hy1, &Hy2})
        *y = MyMath::toSingle(double{*y} * sy);
}

void Segment::moveVertex(double dx, double dy) {
    if (SelV1 > 0) shift(Vx1, Vy1, dx, dy);
    if (SelV2 > 0) shift(Vx2, Vy2, dx, dy);
}

void Segment::MoveSelected(int dx, int dy) {
    // With both ends selected everything moves, handles included, whether or not the handles are
    // selected themselves.
    if (SelV1 > 0 && SelV2 > 0) {
        move(dx, dy);
        return;
    }
    // CenterArcHandle compares the new chord with the old one, so the copy must be taken before
    // the vertex moves.
    const Segment before = *this;
    moveVertex(dx, dy);
    if (linetype == arc) {
        if (SelV1 > 0 || SelV2 > 0) CenterArcHandle(before);
        return;
    }
    moveHandles(*this, dx, dy);
}

// Expects the vertices to be in their new place and the handle still in its old one. The quotient
// of the two chords is a turn and a scale in one: with vertex 1 fixed at 0,0 and vertex 2 moved
// from 10,0 to 0,20 it is a quarter turn and a doubling, so a handle at 5,5 goes to -10,10. Both
// chords run from vertex 1 to vertex 2, so the quotient serves whichever end is fixed.
void Segment::CenterArcHandle(const Segment& before) {
    const MyPoint fixed = SelV1 > 0 ? vertex2() : vertex1();
    const Vector turn = MyMath::quotient(chordOf(*this), chordOf(before));
    set(Hx1, Hy1, MyMath::moved(fixed, MyMath::turned(between(fixed, handle1()), turn)));
    set(Hx2, Hy2, handle1());
}

void Segment::TakeSelected(const Segment& changed) {
    const Segment before = *this;
    if (SelV1 == 1) {
        set(Vx1, Vy1, changed.vertex1());
        set(Hx1, Hy1, changed.handle1());
    }
    if (SelV2 == 1) {
        set(Vx2, Vy2, changed.vertex2());
        set(Hx2, Hy2, changed.handle2());
    }
    // Handles that were taken over stand when both ends were, or when the type lets each handle go
    // with its own vertex. Otherwise the handle goes back to its old place, because
    // CenterArcHandle turns it from there.
    if (SegSelected() || (linetype != arc && linetype != parabola)) return;
    set(Hx1, Hy1, before.handle1());
    CenterArcHandle(before);
}

void Segment::MoveSelectedHandles(int x, int y) {
    if (!SegSelected()) {
        UnSelectHandles();
        return;
    }
    if (linetype == arc) {
        if (SelH1 > 0) MoveArcHandle(x, y);
        return;
    }
    moveHandles(*this, x, y);
}

// Only the distance of the pointer from the chord counts, not where along the chord it is; the
// handle always goes above the middle. With ends at 0,0 and 10,0 and the pointer at 3,4 the height
// is 4 and the handle lands on 5,4. A pointer on the other side gives a negative height and bends
// the arc that way.
void Segment::MoveArcHandle(int x, int y) {
    const Vector along = directionOf(*this);
    const Vector pointer{x - double{Vx1}, y - double{Vy1}};
    // Whole units make it easy to get a straight line back.
    const int height = numbers::toInt32(cross(along, pointer));
    set(Hx1, Hy1,
        MyMath::toPoint((double{Vx1} + Vx2) / 2 - height * along.y,
                        (double{Vy1} + Vy2) / 2 + height * along.x));
    set(Hx2, Hy2, handle1());
}

// The dot product gives the foot of the perpendicular from the pointer: with ends at 0,0 and 10,0
// and the pointer at 3,4, handle 2 goes to 3,0. Handle 1 is not touched.
void Segment::MoveEllipseHandles(int x, int y) {
    const Vector along = directionOf(*this);
    const Vector pointer{x - double{Vx1}, y - double{Vy1}};
    set(Hx2, Hy2, MyMath::moved(vertex1(), along, numbers::toInt32(dot(along, pointer))));
}

void Segment::RotateMove(float centreX, float centreY, float offsetX, float offsetY, float cosine, float sine,
                         int flipX, int flipY, float scaleX, float scaleY) {
    // The four factors join the steps in this order: flip, turn, scale. The scales therefore act
    // along the axes after the turn: with cosine 0, sine 1, no flip and scales 2 and 3, a point
    // 1,0 from the centre ends up 0,3 from the offset.
    const float xx = cosine * static_cast<float>(flipX) * scaleX;
    const float xy = -sine * static_cast<float>(flipY) * scaleX;
    const float yx = sine * static_cast<float>(flipX) * scaleY;
    const float yy = cosine * static_cast<float>(flipY) * scaleY;
    const auto transform = [&](float& x, float& y) {
        const Vector p{double{x} - centreX, double{y} - centreY};
        set(x, y, MyMath::toPoint(xx * p.x + xy * p.y + offsetX, yx * p.x + yy * p.y + offsetY));
    };
    transform(Vx1, Vy1);
    transform(Vx2, Vy2);
    transform(Hx1, Hy1);
    transform(Hx2, Hy2);
}

// The handles are scaled by the same factor as the vertex, so the curve keeps its shape. A factor
// of 1 changes nothing, and 0 draws all points together on vertex 1.
void Segment::StretchV2(float factor) {
    const MyPoint fixed = vertex1();
    stretch(Vx2, Vy2, fixed, factor);
    stretch(Hx1, Hy1, fixed, factor);
    stretch(Hx2, Hy2, fixed, factor);
}

void Segment::StretchV1(float factor) {
    const MyPoint fixed = vertex2();
    stretch(Vx1, Vy1, fixed, factor);
    stretch(Hx1, Hy1, fixed, factor);
    stretch(Hx2, Hy2, fixed, factor);
}
