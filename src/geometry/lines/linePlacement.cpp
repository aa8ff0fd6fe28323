#include "geometry/lines/linePlacement.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/slopes.h"
#include "geometry/points/transform.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace PointListUtils {

namespace {

struct Way {
    MyPoint start, end;
};

std::optional<Way> wayOf(std::span<const MyPoint> points) {
    const auto first = std::find_if(points.begin(), points.end(), isPlace);
    if (first == points.end()) return {};
    return Way{*first, *std::find_if(points.rbegin(), points.rend(), isPlace)};
}

// The first mark, seen from the top of the row, and the second one, seen from the first.
struct MarkHeights {
    float first = 0;
    float second = 0;
};

std::optional<MarkHeights> heightsOf(std::string_view code, float height, float start) {
    if (code == "TOPTOP") return MarkHeights{0, 0};
    if (code == "BTMBTM") return MarkHeights{height, 0};
    if (code == "STARTEND") return MarkHeights{start, 0};
    if (code == "STARTTOP") return MarkHeights{start, -start};
    if (code == "STARTBTM") return MarkHeights{start, height - start};
    return {};
}

}  // namespace

std::vector<MyPoint> stretchPointsToLine(std::span<const MyPoint> points, MyPoint start, MyPoint end) {
    std::vector<MyPoint> stretched(points.begin(), points.end());
    const auto way = wayOf(points);
    if (!way) return stretched;
    const double length = MyMath::distancePoints(way->start, way->end);
    for (MyPoint& point : stretched) {
        if (!isPlace(point)) continue;
        const double share = length == 0 ? 0 : MyMath::distancePoints(way->start, point) / length;
        point = MyMath::getNewSegmentByPercent(start, end, MyMath::toSingle(share));
    }
    return stretched;
}

std::string stretchPointsToLine(std::span<const MyPoint> points, std::string_view line) {
    const auto way = wayOf(pointListToArray(line));
    return pointArrayToList(way ? stretchPointsToLine(points, way->start, way->end)
                                : std::vector(points.begin(), points.end()));
}

std::array<MyPoint, 4> getTiltedBox(std::string_view code, MyPoint p1, MyPoint p2, float height,
                                    const ExtentsTracker& extents) {
    const auto heights = heightsOf(code, height, extents.getStartYperc() * height);
    if (!heights) return {p1, p1, p1, p1};
    const auto [first, second] = *heights;
    const double distance = numbers::roundTo(MyMath::distancePoints(p1, p2), 3);
    const double width = std::sqrt(std::max(distance * distance - double{second} * second, 0.0));

    transform placing;
    placing.resetTransform();
    placing.SetRotateMatrix(MyMath::getAnglePoints(p1, p2) - MyMath::directionAngle(width, second));
    placing.SetTranslateMatrix(p1.x, p1.y);
    const float right = MyMath::toSingle(width);
    return {placing.transformToNewPoint(0, -first), placing.transformToNewPoint(right, -first),
            placing.transformToNewPoint(right, height - first),
            placing.transformToNewPoint(0, height - first)};
}

std::string makeTiltedBox(std::string_view code, MyPoint p1, MyPoint p2, float height,
                          const ExtentsTracker& extents) {
    const auto corners = getTiltedBox(code, p1, p2, height, extents);
    return pointArrayToList({corners.begin(), corners.end()});
}

}  // namespace PointListUtils
