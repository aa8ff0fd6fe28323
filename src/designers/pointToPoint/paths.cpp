#include "designers/pointToPoint/paths.h"

#include "geometry/curves/segFlattener.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/lines/stitchSteps.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <limits>
#include <numbers>
#include <span>

namespace pointToPoint {

using MyMath::distancePoints;

namespace {

constexpr int curveSteps = 100;

Segment segmentOf(const Curve& curve, Segment::LineType type) {
    const auto& [v1, h1, h2, v2] = curve.points;
    Segment segment;
    segment.makeSeg(type, v1.x, v1.y, h1.x, h1.y, h2.x, h2.y, v2.x, v2.y, 0);
    return segment;
}

void smoothAxis(Path& path, float MyPoint::*axis) {
    constexpr double weight = 0.333;
    const auto inner = std::span(path).subspan(1, path.size() - 2);
    const auto range = [&] {
        const auto [low, high] = std::ranges::minmax(inner, {}, axis);
        return std::pair(low.*axis, high.*axis - low.*axis);
    };
    const auto [lowBefore, sizeBefore] = range();
    // The weights add up to less than 1, which draws the points to the origin: so that is put on the path.
    const double origin = path.front().*axis;
    for (const std::size_t first : {1, 2}) {
        for (std::size_t i = first; i + 1 < path.size(); i += 2) {
            const double sum = double{path[i - 1].*axis} + path[i].*axis + path[i + 1].*axis - 3 * origin;
            path[i].*axis = MyMath::toSingle(origin + sum * weight);
        }
    }
    const auto [lowAfter, sizeAfter] = range();
    if (sizeAfter == 0) return;
    for (MyPoint& point : inner)
        point.*axis = sizeBefore / sizeAfter * (point.*axis - lowAfter) + lowBefore;
}

/// So many steps from the start, or as many as the path has room for. The last is longer than the first by
/// this share of it.
Path stepAlongPath(const Path& path, int count, float first, double growth) {
    Path laid{path.front()};
    const auto spacing = [&] {
        return MyMath::toSingle(first + first * growth * (std::ssize(laid) - 1) / (count - 1));
    };
    const auto isTooFar = [&](MyPoint point) {
        return std::ssize(laid) <= count && distancePoints(laid.back(), point) > spacing();
    };
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (isTooFar(path[i]))
            laid.push_back(MyMath::getNextStitchPoint(laid.back(), path[i - 1], path[i], spacing()));
        while (isTooFar(path[i]))
            laid.push_back(MyMath::getNewSegmentByLength(laid.back(), path[i], spacing()));
    }
    return laid;
}

/// How many times as long as the other one the longer of the last two gaps is.
double contrastOfLast(const Path& laid) {
    const auto end = laid.rbegin();
    const auto [shorter, longer] =
        std::minmax({distancePoints(end[0], end[1]), distancePoints(end[1], end[2])});
    return longer / std::max<double>(shorter, 1e-6);
}

}  // namespace

Curve Curve::chord(MyPoint from, MyPoint to) {
    const MyPoint middle{(from.x + to.x) / 2, (from.y + to.y) / 2};
    return {{from, middle, middle, to}};
}

void Curve::setArcApex(MyPoint place) {
    const auto [middle, second] = MyMath::getPerpBisectorPoints(points[V1], points[V2]);
    points[H1] = points[H2] = MyMath::getPerpPointLineIntersection(middle, second, place).point;
}

Path Curve::asSpline() const {
    Path path;
    segFlattener::getSplinePoints(path, segmentOf(*this, Segment::spline), curveSteps);
    return path;
}

Path Curve::asArc() const {
    Path path;
    segFlattener::getArc(path, segmentOf(*this, Segment::arc), curveSteps);
    return path;
}

Path Shape::cornersAbout(MyPoint centre, double radius) const {
    const double step = 2 * std::numbers::pi / sides;
    const double first = -std::numbers::pi / 2 - (isOnPoint ? 0 : step / 2);
    Path corners;
    for (int k = 0; k < sides; ++k) {
        const double angle = first + (isClockwise ? k : -k) * step;
        corners.push_back(
            MyMath::toPoint(centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)));
    }
    corners.push_back(corners.front());
    return corners;
}

void smooth(Path& path) {
    if (path.size() < 3) return;
    smoothAxis(path, &MyPoint::x);
    smoothAxis(path, &MyPoint::y);
}

Path divideLine(const Path& path, int count) {
    if (path.size() < 2) return path;
    const MyPoint from = path.front(), to = path.back();
    Path laid;
    for (int i = 0; i < count; ++i) {
        const double share = static_cast<double>(i) / count;
        laid.push_back(MyMath::toPoint(from.x + share * (to.x - from.x), from.y + share * (to.y - from.y)));
    }
    laid.push_back(to);
    return laid;
}

Path divideCurve(const Path& path, int count) {
    if (path.size() < 3) return path;
    if (count <= 1) return {path.front(), path.back()};
    double length = 0;
    for (std::size_t i = 1; i < path.size(); ++i)
        length += distancePoints(path[i - 1], path[i]);
    Path best{path.front(), path.back()};
    double least = std::numeric_limits<double>::max();
    // Where the path turns sharply, equal chords can leave a last one of quite another length. Then all of
    // them take a share of the difference.
    for (const double growth : {0.0, 0.1, -0.1, 0.2, -0.2, 0.3, -0.3, 0.4, -0.4, 0.5, -0.5}) {
        // Chords are shorter than the path, so the widest spacing for which there is room has to be sought.
        float fitting = 0, tooWide = MyMath::toSingle(length / count / (1 + growth / 2));
        std::array<Path, 2> found;  // the last that fitted, and the last that was too wide
        for (int round = 0; round < 24; ++round) {
            const float spacing = (fitting + tooWide) / 2;
            Path tried = stepAlongPath(path, count, spacing, growth);
            const bool isTooWide = std::ssize(tried) <= count;
            (isTooWide ? tooWide : fitting) = spacing;
            found[isTooWide] = std::move(tried);
        }
        for (Path& laid : found) {
            if (std::ssize(laid) < count) continue;
            laid.resize(count);
            laid.push_back(path.back());
            const double contrast = contrastOfLast(laid);
            if (contrast < least) best = std::move(laid);
            least = std::min(least, contrast);
            if (least <= (growth == 0 ? 1.5 : 1.2)) return best;
        }
    }
    return best;
}

}  // namespace pointToPoint
