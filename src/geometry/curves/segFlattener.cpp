/*
 * Appends segments to one growing path, so a caller runs through a pattern in order with the same
 * array. Where a segment starts at the last point of the path that point is shared; otherwise a
 * break point separates the two runs. The curve functions differ only in the curvePoints function
 * they hand to append. The point list functions at the end are separate from this: they flatten a
 * single spline given as text and return text.
 */
#include "geometry/curves/segFlattener.h"

#include "geometry/curves/arcFlattener.h"
#include "geometry/curves/curvePoints.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"

#include <algorithm>

namespace segFlattener {

namespace {

using AppendCurve = void (*)(std::vector<MyPoint>&, const Segment&, int);

void start(std::vector<MyPoint>& path, MyPoint point) {
    if (!path.empty()) {
        // The comparison is exact, so ends that differ even slightly get a break between them. The
        // caller's vertex 1 is then already in the path and must not be added again.
        if (path.back() == point) return;
        path.push_back(breakPoint);
    }
    path.push_back(point);
}

void append(std::vector<MyPoint>& path, const Segment& segment, int steps, float distanceFilter,
            AppendCurve appendCurve) {
    start(path, segment.vertex1());
    // Taken after start, so there is always a point before it. thinOut measures from that one,
    // which is vertex 1, and leaves the earlier segments alone.
    const auto first = path.size();
    appendCurve(path, segment, steps);
    // A point exactly at the filter distance stays here, while arcFlattener drops it. Vertex 2 is
    // added afterwards and is never thinned out.
    if (distanceFilter > 0)
        curvePoints::thinOut(path, first, [=](double distance) { return distance >= distanceFilter; });
    path.push_back(segment.vertex2());
}

// The points of the curve through a list of four; none when there are fewer.
std::vector<MyPoint> flattenList(std::string_view plist, int steps) {
    auto given = PointListUtils::pointListToArray(plist);
    // Entries that are no place are removed before counting, so they cannot end up as a vertex or
    // handle. The first four that remain are used in the order of the path, and further ones are
    // ignored.
    std::erase_if(given, [](MyPoint point) { return !isPlace(point); });
    std::vector<MyPoint> points;
    if (given.size() < 4) return points;
    Segment spline;
    spline.makeSeg(Segment::spline, given[0].x, given[0].y, given[1].x, given[1].y, given[2].x, given[2].y,
                   given[3].x, given[3].y, 0);
    arcFlattener::getSplinePoints(points, spline, steps);
    return points;
}

}  // namespace

void getLinePoints(std::vector<MyPoint>& path, const Segment& line) {
    start(path, line.vertex1());
    path.push_back(line.vertex2());
}

void getSplinePoints(std::vector<MyPoint>& path, const Segment& spline, int steps, float distanceFilter) {
    append(path, spline, steps, distanceFilter, curvePoints::appendSpline);
}

void getQuadPoints(std::vector<MyPoint>& path, const Segment& curve, int steps, float distanceFilter) {
    append(path, curve, steps, distanceFilter, curvePoints::appendQuad);
}

void getArc(std::vector<MyPoint>& path, const Segment& arc, int steps, float distanceFilter) {
    append(path, arc, steps, distanceFilter, curvePoints::appendArc);
}

// A negative singlePoint asks for the whole list, any other for one point.
std::string getSplinePointList(std::string_view plist, int steps, int singlePoint) {
    if (singlePoint < 0) return PointListUtils::pointArrayToList(flattenList(plist, steps));
    // At 100 steps there are 99 points between the two ends, 101 in all, so the index is the
    // hundredth of the curve: 0 is vertex 1, 50 the middle, and anything above 100 gives vertex 2.
    // The caller's steps play no part here.
    const auto hundredths = flattenList(plist, 100);
    return hundredths.empty() ? "" : hundredths[std::min(singlePoint, 100)].toString();
}

// Measures the flattened points, not the curve itself, so with few steps a bulge between two
// points is cut short.
std::string getSplineExtents(std::string_view plist, int steps) {
    const auto points = flattenList(plist, steps);
    return points.empty() ? std::string() : ExtentsTracker::of(points).toPointList();
}

}  // namespace segFlattener
