// What a curved segment consists of between its two ends. Only the flatteners need it: arcFlattener for
// single segments, segFlattener for whole paths.
#pragma once

#include "geometry/curves/Segment.h"
#include "geometry/points/mathBasics.h"

#include <optional>
#include <vector>

namespace curvePoints {

// Each appends the points at equal steps of the curve, the ends left out. `steps` counts within 1 to 100;
// splines and quadratic curves advance by whole hundredths.

void appendSpline(std::vector<MyPoint>& points, const Segment& spline, int steps);
/// A curve that rises in its middle as far from the chord as handle 1 lies.
void appendQuad(std::vector<MyPoint>& points, const Segment& curve, int steps);
/// The part of a circle through handle 1. An arc that rises by an eighth of its chord or less is a quadratic
/// curve; one whose ends coincide has no points between them.
void appendArc(std::vector<MyPoint>& points, const Segment& arc, int steps);

/// The circle of an arc as seen from vertex 1. None for an arc that is no part of a circle.
struct Circle {
    double x = 0, y = 0;  // the centre
    bool clockwise = false;
};
std::optional<Circle> circleOf(const Segment& arc);

/// Thins out the points from `first` on: one stays when it is far enough from the last that stayed, to begin
/// with the one before `first`.
template <typename IsFarEnough>
void thinOut(std::vector<MyPoint>& points, std::size_t first, IsFarEnough isFarEnough) {
    auto end = first;
    for (auto i = first; i < points.size(); ++i) {
        if (isFarEnough(MyMath::distancePoints(points[end - 1], points[i]))) points[end++] = points[i];
    }
    points.resize(end);
}

}  // namespace curvePoints
