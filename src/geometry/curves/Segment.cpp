/*
 * Fills, reverses and measures pattern segments. Vertices, handles and their selection marks are
 * separate fields, so whatever turns a segment round has to exchange each pair, while a change of
 * type only places the handles anew.
 */
#include "geometry/curves/Segment.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"

#include <utility>

void Segment::makeSeg(int type, float x1, float y1, float hx1, float hy1, float hx2, float hy2, float x2,
                      float y2, int colour) {
    linetype = type;
    Vx1 = x1;
    Vy1 = y1;
    Hx1 = hx1;
    Hy1 = hy1;
    Hx2 = hx2;
    Hy2 = hy2;
    Vx2 = x2;
    Vy2 = y2;
    setColor(colour);
}

void Segment::reverseCopy(const Segment& source) {
    *this = source;
    // The source is not read after the assignment, so a segment can also be reversed into itself.
    std::swap(Vx1, Vx2);
    std::swap(Vy1, Vy2);
    std::swap(SelV1, SelV2);
    std::swap(SelH1, SelH2);
    // An arc passes through handle 1 in either direction, so that handle stays and handle 2 is
    // made equal to it. Other types exchange theirs, as each handle belongs to one end.
    if (linetype == arc) {
        Hx2 = Hx1;
        Hy2 = Hy1;
    } else {
        std::swap(Hx1, Hx2);
        std::swap(Hy1, Hy2);
    }
}

void Segment::SetLineType(int type) {
    linetype = type;
    const auto along = [this](double fraction) {
        return MyMath::toPoint(Vx1 + fraction * (double{Vx2} - Vx1), Vy1 + fraction * (double{Vy2} - Vy1));
    };
    const auto setHandles = [this](MyPoint first, MyPoint second) {
        Hx1 = first.x;
        Hy1 = first.y;
        Hx2 = second.x;
        Hy2 = second.y;
    };
    switch (type) {
        case spline:
            // A chord from x = 0 to x = 9 gets its handles at 3 and 6.
            setHandles(along(1 / 3.0), along(2 / 3.0));
            break;
        case arc:
        case parabola:
            setHandles(along(0.5), along(0.5));
            break;
        case twoHandles:
            setHandles(along(0.5), along(2 / 3.0));
            break;
        case singleMirror:
            setHandles(along(0.5), along(0.25));
            break;
        case boxEdge:
            // Only handle 1 moves; handle 2 is written back unchanged.
            setHandles(along(0.5), handle2());
            break;
        default:
            break;
    }
}

int Segment::angle() const {
    const double direction = MyMath::directionAngle(double{Vx2} - Vx1, double{Vy2} - Vy1);
    return numbers::toInt32(direction * 180 / MyMath::pi);
}

int Segment::ArcDir() const {
    // Without a chord there is no side, so the height of handle 1 relative to the vertex decides.
    if (vertex1() == vertex2()) return (Hy1 > Vy1) - (Hy1 < Vy1);
    // The cross product of chord and handle: vertices (0,0) and (10,0) with the handle at (5,2)
    // give 10 * 2 - 0 * 5 = 20, so the result is 1.
    const double side = (double{Vx2} - Vx1) * (double{Hy1} - Vy1) - (double{Vy2} - Vy1) * (double{Hx1} - Vx1);
    return (side > 0) - (side < 0);
}

float Segment::segLength() const {
    return MyMath::toSingle(MyMath::distancePoints(vertex1(), vertex2()));
}
