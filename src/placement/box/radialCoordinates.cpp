#include "placement/box/radialCoordinates.h"

#include "geometry/points/Vector.h"
#include "geometry/shapes/arcs.h"

using namespace MyMath;

namespace {

// The ways from a polygon's centre to its corners; that to the first one stands at the end again.
struct Fan {
    explicit Fan(std::span<const MyPoint> polygon) : centre(getCentroid(polygon)) {
        for (const MyPoint corner : polygon)
            rays.push_back(between(centre, corner));
        rays.push_back(rays.front());
    }

    // Walks round from a side: the points of a path mostly lie by the same side as the one before them.
    std::size_t sideOf(Vector ray, std::size_t side) const {
        const std::size_t sides = rays.size() - 1;
        for (std::size_t steps = 0; steps < sides; ++steps) {
            if (cross(rays[side], ray) < 0) {
                side = (side == 0 ? sides : side) - 1;
            } else if (cross(rays[side + 1], ray) >= 0) {
                side = side + 1 == sides ? 0 : side + 1;
            } else {
                return side;
            }
        }
        return 0;
    }

    MyPoint centre;
    std::vector<Vector> rays;
};

RadialCoord alongSide(std::span<const MyPoint> polygon, std::size_t side, MyPoint point) {
    const Vector line = between(polygon[side], polygon[(side + 1) % polygon.size()]);
    const double square = dot(line, line);
    const double share = square == 0 ? 0 : dot(line, between(polygon[side], point)) / square;
    return {static_cast<std::int32_t>(side), toSingle(share), RadialCoord::onSide};
}

}  // namespace

std::vector<RadialCoord> makeRadials(std::span<const MyPoint> polygon, std::span<const MyPoint> points) {
    if (polygon.empty()) return {};
    const Fan fan(polygon);
    std::vector<RadialCoord> radials(points.size());
    std::size_t side = 0;
    for (std::size_t i = 0; i < points.size(); ++i) {
        if (!isPlace(points[i])) continue;
        const Vector ray = between(fan.centre, points[i]);
        if (polygon.size() > 2) side = fan.sideOf(ray, side);
        const double sector = cross(fan.rays[side], fan.rays[side + 1]);
        if (polygon.size() <= 2 || sector <= 0) {
            radials[i] = alongSide(polygon, side, points[i]);
            continue;
        }
        // The ray is so much of the way to the side's first corner and so much of that to its second.
        const double ofFirst = cross(ray, fan.rays[side + 1]) / sector;
        const double ofSecond = cross(fan.rays[side], ray) / sector;
        const double out = ofFirst + ofSecond;
        radials[i] = {static_cast<std::int32_t>(side), out == 0 ? 1 : toSingle(ofSecond / out),
                      toSingle(out)};
    }
    return radials;
}

std::vector<MyPoint> mapRadials(std::span<const MyPoint> polygon, std::span<const RadialCoord> radials) {
    if (polygon.empty()) return {};
    const Fan fan(polygon);
    std::vector<MyPoint> points(radials.size(), breakPoint);
    for (std::size_t i = 0; i < radials.size(); ++i) {
        const auto [side, along, out] = radials[i];
        if (side == RadialCoord::noSide) continue;
        const auto index = static_cast<std::size_t>(side);
        if (index >= polygon.size()) return {};
        const Vector first = fan.rays[index];
        const Vector second = fan.rays[index + 1];
        const Vector toSide{first.x + along * (second.x - first.x), first.y + along * (second.y - first.y)};
        points[i] = moved(fan.centre, toSide, out == RadialCoord::onSide ? 1 : out);
    }
    return points;
}
