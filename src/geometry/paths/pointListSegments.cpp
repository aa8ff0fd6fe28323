/*
 * Converts between paths, whose sections are parted by pen-up points, and separate straight
 * segments. The text versions only add reading or writing a list around the array versions. The
 * procedures that make segments differ in what they do at gaps: one joins over missing points but
 * not over breaks, one joins over both, and one over neither. Choose by that before replacing one
 * with another.
 */
#include "geometry/paths/pointListSegments.h"

#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/rounded.h"

#include <cmath>

namespace PointListUtils {

namespace {

singleSegment makeSegment(MyPoint start, MyPoint end) {
    singleSegment segment;
    segment.setWithPoints(start, end);
    return segment;
}

// Its length and direction stay those of the path.
void snapStart(singleSegment& segment, const singleSegment& prior, float tolerance) {
    // The comparison is strict, so the default tolerance of 0 never moves a start.
    if (std::fabs(prior.x2 - segment.x1) < tolerance && std::fabs(prior.y2 - segment.y1) < tolerance)
        segment.connectEnds(prior);
}

}  // namespace

// Segments A-B, B-C, D-E become A, B, C, break, D, E: an end is written only before a gap and at
// the very end.
std::vector<MyPoint> segmentsToPath(std::span<const singleSegment> segments) {
    std::vector<MyPoint> path;
    if (segments.empty()) return path;
    path.reserve(segments.size() + 1);
    for (std::size_t i = 0; i < segments.size(); ++i) {
        if (i > 0 && !segments[i - 1].segConnected(segments[i])) {
            path.push_back(segments[i - 1].getEndPoint());
            path.push_back(breakPoint);
        }
        path.push_back(segments[i].getStartPoint());
    }
    path.push_back(segments.back().getEndPoint());
    return path;
}

std::vector<singleSegment> pathToSegments(std::span<const MyPoint> path, float gapTolerance,
                                          std::size_t most) {
    std::vector<singleSegment> segments;
    segments.reserve(std::min(path.size(), most));
    const MyPoint* previous = nullptr;
    bool isFirst = true;
    for (const MyPoint& point : path) {
        if (isPenUp(point)) {
            previous = nullptr;
            isFirst = true;
        }
        // A missing point leaves the previous one in place, so the next segment bridges it; a
        // break has cleared it above.
        if (!isPlace(point)) continue;
        // Repeated points make no segment without length.
        if (previous != nullptr && *previous != point) {
            // Checked before adding, so a limit of 0 gives no segments.
            if (segments.size() >= most) break;
            segments.push_back(makeSegment(*previous, point));
            // Only the first segment of a section may snap, and only when an earlier section has
            // left one to snap to.
            if (isFirst && segments.size() > 1)
                snapStart(segments.back(), segments[segments.size() - 2], gapTolerance);
            isFirst = false;
        }
        previous = &point;
    }
    return segments;
}

std::string segmentsToPointList(std::span<const singleSegment> segments) {
    return pointArrayToList(segmentsToPath(segments), -1, 0, 0, true);
}

std::vector<singleSegment> sectionsToArray(std::string_view list, float gapTolerance, std::size_t most) {
    return pathToSegments(pointListToArray(list), gapTolerance, most);
}

std::vector<singleSegment> pointListToSegmentObjects(std::string_view list, bool leftToRight) {
    auto path = pointListToArray(list);
    // Removing the breaks first is what lets segments run across them.
    std::erase_if(path, [](const MyPoint& point) { return !isPlace(point); });
    std::vector<singleSegment> segments;
    for (std::size_t i = 1; i < path.size(); ++i) {
        // Upright segments keep the order of the path. Turned ones no longer form a chain from end
        // to start.
        const bool isTurned = leftToRight && path[i - 1].x > path[i].x;
        segments.push_back(isTurned ? makeSegment(path[i], path[i - 1]) : makeSegment(path[i - 1], path[i]));
    }
    return segments;
}

std::vector<singleSegment> pointListToSegmentArray(std::string_view list) {
    const auto path = pointListToArray(list);
    std::vector<singleSegment> segments;
    for (std::size_t i = 1; i < path.size(); ++i) {
        // A missing point leaves a gap here too, and repeated points are not skipped. Both
        // neighbours round a shared point alike, so they still meet.
        if (isPlace(path[i - 1]) && isPlace(path[i]))
            segments.push_back(makeSegment(rounded(path[i - 1]), rounded(path[i])));
    }
    return segments;
}

}  // namespace PointListUtils
