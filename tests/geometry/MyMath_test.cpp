/*
 * Feeds geometry functions with random points from a small set of awkward coordinates and checks
 * that each result is a finite number. Every round draws four points and a size, calls the
 * functions, gathers their results in two arrays and a record, and then checks them all. It tests
 * that the results are finite, not that they are right.
 */
#include "geometry/MyMath.h"

#include "geometry/shapes/MyArc.h"
#include "geometry/testShapes.h"

namespace {

// Points that lie on one another, on one line, far too far away, or that are none.
class WildPoints {
  public:
    MyPoint next() { return {coordinate(), coordinate()}; }
    float coordinate() {
        // With 0 and 1 listed twice among 13 values, equal points and points on a common line come
        // up often. 3e38 is close to the largest float, so doubling or squaring it overflows,
        // while 1e-45 is about the smallest above zero.
        constexpr float coordinates[] = {0,      0,       1,     1,      -1,    0.1F,      42,
                                         1e-45F, -1e-20F, 3e38F, -3e38F, penUp, emptyPoint};
        return coordinates[std::uniform_int_distribution<std::size_t>(0,
                                                                      std::size(coordinates) - 1)(generator)];
    }

  private:
    // The fixed seed repeats the same sequence in each run, so a round number in a failure leads
    // back to the same points.
    std::mt19937 generator{7};
};

TEST(MyMath, noResultIsEverInfiniteOrNaN) {
    WildPoints wild;
    for (int i = 0; i < 20000; ++i) {
        const MyPoint a = wild.next();
        const MyPoint b = wild.next();
        const MyPoint c = wild.next();
        const MyPoint d = wild.next();
        const float size = wild.coordinate();
        intersectParms record;
        MyMath::segIntersectCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, record);
        MyArc arc;
        arc.init(a, b, c);
        // Where there is no crossing, the default values are checked instead, so these have to be
        // finite too.
        const auto crossing = MyMath::segIntersect(a, b, c, d).value_or(MyMath::SegmentCrossing());
        const auto foot = MyMath::getPerpPointLineIntersection(a, b, c);
        const auto [left, right] = MyMath::getPerpPointBisector(a, b, size);
        const MyPoint points[] = {
            MyMath::getLineIntersectionPoints(a, b, c, d).point,
            MyMath::getLineIntersectionCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y),
            crossing.point,
            foot.point,
            left,
            right,
            MyMath::getPerpBisectorPoints(a, b, true).second,
            MyMath::getPerpsFromSegment(size, a, b)[3],
            MyMath::getNewSegmentByLength(a, b, size),
            MyMath::addDistanceToLine(a, b, size),
            MyMath::getCorrespondingPoint(a, b, c, d, a),
            MyMath::getNextStitchPoint(a, b, c, size),
            MyMath::getLineCircleIntersection(a, b, c, size).value_or(a),
            MyMath::angularIntersect(a, b, c, d),
            arc.getArcPoint(size),
            arc.getArcPointPerc(0.3F),
        };
        const float numbers[] = {
            crossing.alpha1,
            crossing.alpha2,
            foot.distance,
            MyMath::GetAngleABC(a, b, c),
            MyMath::distancePointToLineSigned(a, b, c),
            MyMath::areaTriangle(a, b, c),
        };

        for (const MyPoint p : points)
            ASSERT_TRUE(std::isfinite(p.x) && std::isfinite(p.y)) << i;
        for (const float number : numbers)
            ASSERT_TRUE(std::isfinite(number)) << i;
        // The record is checked in every round, so its fields must be finite even when the
        // segments do not meet.
        for (const float number : {record.x1, record.y1, record.x2, record.y2, record.alpha1, record.alpha2})
            ASSERT_TRUE(std::isfinite(number)) << i;
    }
}

}  // namespace
