#include "geometry/MyMath.h"

#include "geometry/MyArc.h"
#include "shapes.h"

namespace {

// Points that lie on one another, on one line, far too far away, or that are none.
class WildPoints {
  public:
    MyPoint next() { return {coordinate(), coordinate()}; }
    float coordinate() {
        constexpr float coordinates[] = {0,      0,       1,     1,      -1,    0.1F,      42,
                                         1e-45F, -1e-20F, 3e38F, -3e38F, penUp, emptyPoint};
        return coordinates[std::uniform_int_distribution<std::size_t>(0,
                                                                      std::size(coordinates) - 1)(generator)];
    }

  private:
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
        std::array<MyPoint, 16> points;
        std::array<float, 6> numbers;
        std::array<MyPoint, 4> band;
        intersectParms record;
        MyArc arc;

        MyMath::getLineIntersectionPoints(a, b, c, d, points[0]);
        MyMath::getLineIntersectionCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, points[1].x, points[1].y);
        MyMath::segIntersect(a, b, c, d, points[2], numbers[0], numbers[1]);
        MyMath::segIntersectCoords(a.x, a.y, b.x, b.y, c.x, c.y, d.x, d.y, record);
        MyMath::getPerpBisectorPoints(a, b, points[3], points[4], true);
        MyMath::getPerpPointBisector(a, b, size, points[5], points[6]);
        MyMath::getPerpsFromSegment(size, a, b, band);
        MyMath::getNewSegmentByLength(a, b, size, points[7]);
        MyMath::addDistanceToLine(a, b, size, points[8]);
        MyMath::getCorrespondingPoint(a, b, c, d, a, points[9]);
        MyMath::getNextStitchPoint(a, b, c, size, points[10]);
        MyMath::getLineCircleIntersection(a, b, c, size, points[11]);
        arc.init(a, b, c);
        arc.getArcPoint(size, points[12]);
        arc.getArcPointPerc(0.3F, points[13]);
        points[14] = MyMath::angularIntersect(a, b, c, d);
        numbers[2] = MyMath::getPerpPointLineIntersection(a, b, c, points[15]);
        numbers[3] = MyMath::GetAngleABC(a, b, c);
        numbers[4] = MyMath::distancePointToLineSigned(a, b, c);
        numbers[5] = MyMath::areaTriangle(a, b, c);

        for (const MyPoint p : points)
            ASSERT_TRUE(std::isfinite(p.x) && std::isfinite(p.y)) << i;
        for (const MyPoint p : band)
            ASSERT_TRUE(std::isfinite(p.x) && std::isfinite(p.y)) << i;
        for (const float number : numbers)
            ASSERT_TRUE(std::isfinite(number)) << i;
        for (const float number : {record.x1, record.y1, record.x2, record.y2, record.alpha1, record.alpha2})
            ASSERT_TRUE(std::isfinite(number)) << i;
    }
}

}  // namespace
