#include "pattern/patternPath.h"

#include "geometry/curves/arcFlattener.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>

namespace {

// As many as can be placed and sewn at once.
constexpr double mostLines = 499'999;

bool isCurve(const Segment& segment) {
    return segment.linetype != Segment::line;
}

/// By way of its handles, which no curve is much longer than.
double roughLength(const Segment& curve) {
    return MyMath::distancePoints(curve.vertex1(), curve.handle1()) +
           MyMath::distancePoints(curve.handle1(), curve.handle2()) +
           MyMath::distancePoints(curve.handle2(), curve.vertex2());
}

/// Shares the lines out among the curves by their lengths, where there are too many curves for all their
/// steps.
class StepShares {
  public:
    StepShares(std::span<const Segment> pattern, int wantedSteps) : wanted(wantedSteps) {
        const double spare = mostLines - static_cast<double>(pattern.size());
        double length = 0, asked = 0;
        for (const Segment& segment : pattern) {
            if (!isCurve(segment)) continue;
            length += roughLength(segment);
            asked += wanted - 1;
        }
        isScarce = asked > spare;
        if (length > 0 && spare > 0) stepsPerLength = spare / length;
    }

    int stepsOf(const Segment& segment) const {
        if (!isScarce || !isCurve(segment)) return wanted;
        int steps = static_cast<int>(std::min<double>(wanted, 1 + stepsPerLength * roughLength(segment)));
        // Curves are cut at whole hundredths: other numbers would give more lines than they say.
        while (100 % steps != 0)
            --steps;
        return steps;
    }

  private:
    int wanted;
    bool isScarce = false;
    double stepsPerLength = 0;
};

}  // namespace

std::vector<MyPoint> patternPath(std::span<const Segment> pattern, int curveSteps) {
    constexpr int jointDecimals = 5;
    const StepShares shares(pattern, curveSteps);
    std::vector<MyPoint> path;
    path.reserve(pattern.size() + 1);
    std::vector<MyPoint> points;
    for (const Segment& segment : pattern) {
        arcFlattener::getLineTypesPoints(points, segment, shares.stepsOf(segment));
        if (points.empty()) continue;
        const MyPoint start = points.front();
        if (path.empty()) {
            path.push_back(start);
        } else if (path.back() != start && !path.back().isEqualTo(start, jointDecimals)) {
            path.push_back(breakPoint);
            path.push_back(start);
        }
        for (const MyPoint point : std::span(points).subspan(1)) {
            if (path.back() != point) path.push_back(point);
        }
    }
    return path;
}
