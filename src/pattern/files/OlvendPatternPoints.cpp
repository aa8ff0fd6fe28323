// The points and segments of a pattern by themselves: measured, drawn, stored and built up.
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/patternPath.h"
#include "platform/picture.h"

#include <algorithm>

namespace {

// Calls `use` with the ends of each line that is drawn.
template <typename Use>
void forEachLine(std::span<const MyPoint> points, Use use) {
    // Counting starts at 1 because a line needs a point before it, so an empty list and a single
    // point draw nothing.
    for (std::size_t i = 1; i < points.size(); ++i) {
        // A pen-up marker at either end drops the line: A, B, pen-up, C, D gives AB and CD but no
        // line from B to C.
        if (!isPenUp(points[i - 1]) && !isPenUp(points[i])) use(points[i - 1], points[i]);
    }
}

}  // namespace

MyPoint OlvendPattern::getSegmentsCenter(std::span<const Segment> segments) {
    // Measures the flattened path instead of the segments' end points, so a curve that bulges
    // beyond its ends shifts the centre.
    return ExtentsTracker::of(patternPath(segments)).getCenterPoint();
}

void OlvendPattern::shiftSegments(std::span<Segment> segments, float dx, float dy) {
    for (Segment& segment : segments)
        segment.move(dx, dy);
}

std::string OlvendPattern::getExtentsPoints(const std::vector<MyPoint>& points) {
    const ExtentsTracker extents = ExtentsTracker::of(points);
    return extents.minPoint() + ':' + extents.maxPoint() + ':' + extents.getCenterPointString();
}

std::string OlvendPattern::getPointAryExtents(const std::vector<MyPoint>& points) {
    // Both corners start at sentinels that the first real place replaces. Without a real place, as
    // in an empty list or one of breaks only, the sentinels themselves are returned as text.
    MyPoint least{noMinimum, noMinimum};
    MyPoint greatest{penUp, penUp};
    for (const MyPoint& point : points) {
        if (isPenUp(point)) continue;
        least = {std::min(least.x, point.x), std::min(least.y, point.y)};
        greatest = {std::max(greatest.x, point.x), std::max(greatest.y, point.y)};
    }
    return least.toString() + ',' + greatest.toString();
}

// Changes the points in place: the middle of their extents moves to the origin and the longer side
// becomes 1. Extents of 200 by 100 give WIDTH 1, HEIGHT 0.5, MINXY -0.5, -0.25 and MAXXY 0.5,
// 0.25.
std::string OlvendPattern::normalizePoints(std::vector<MyPoint>& points) {
    constexpr int decimals = 3;
    const ExtentsTracker extents = ExtentsTracker::of(points);
    const auto [width, height] = extents.getSides();
    const float longer = std::max(width, height);
    // Guards the divisions below. Points that all lie in one place have no longer side, and the
    // negated test also catches a NaN; the points are still untouched here.
    if (!(longer > 0)) return "ERROR";
    const MyPoint middle = extents.getCenterPoint();
    for (MyPoint& point : points) {
        // Markers for breaks are skipped, since scaling would turn them into ordinary coordinates.
        if (isPlace(point)) point = {(point.x - middle.x) / longer, (point.y - middle.y) / longer};
    }
    const MyPoint corner{width / longer / 2, height / longer / 2};
    const auto rounded = [](float value) { return numbers::toText(numbers::roundTo(value, decimals)); };
    // The start and end points are read after the loop, so they are in the normalized coordinates,
    // like the corners.
    const std::vector<std::string> record{
        xmiUtils::makeTag(rounded(width / longer), "WIDTH"),
        xmiUtils::makeTag(rounded(height / longer), "HEIGHT"),
        xmiUtils::makeTag(MyPoint::makeString(-corner.x, -corner.y, decimals), "MINXY"),
        xmiUtils::makeTag(corner.toString(decimals), "MAXXY"),
        xmiUtils::makeTag(points.front().toString(decimals), "STARTPOINT"),
        xmiUtils::makeTag(points.back().toString(decimals), "ENDPOINT")};
    return text::join(record, text::lineEnd);
}

void OlvendPattern::plotMyPointAry(platform::Picture& picture, std::span<const MyPoint> points, int colour,
                                   int width) {
    std::vector<platform::Line> lines;
    lines.reserve(points.size());
    forEachLine(points, [&](MyPoint start, MyPoint end) {
        lines.push_back({start.x, start.y, end.x, end.y});
    });
    // The picture keeps its draw width between calls, so it is set for these lines and put back to
    // 1 for whoever draws next.
    picture.drawWidth = width;
    picture.drawLines(lines, colour);
    picture.drawWidth = 1;
}

std::vector<PlotLine> OlvendPattern::convertPointsToFlat(std::span<const MyPoint> points) {
    std::vector<PlotLine> lines;
    lines.reserve(points.size());
    forEachLine(points, [&](MyPoint start, MyPoint end) {
        lines.push_back({start.x, start.y, end.x, end.y});
    });
    return lines;
}

std::vector<singleSegment> OlvendPattern::convertPointsToSingleSegments(std::span<const MyPoint> points) {
    std::vector<singleSegment> segments;
    segments.reserve(points.size());
    forEachLine(points,
                [&](MyPoint start, MyPoint end) { segments.emplace_back().setWithPoints(start, end); });
    return segments;
}

namespace {

constexpr double samePlace = 0.01;

double distanceOf(MyPoint a, MyPoint b) {
    return MyMath::distancePoints(a, b);
}

enum class Change { append, replaceLast, removeLast, none };

// Keeps breaks from piling up: a second break in a row is ignored. When a lone point is removed,
// the new break is not added either, because the one before that point already serves.
Change changeForBreak(MyPoint beforeLast, MyPoint last) {
    if (isPenUp(last)) return Change::none;
    // A lone point between two breaks is nothing to sew.
    return isPenUp(beforeLast) ? Change::removeLast : Change::append;
}

// Here the list ends in a break. A point where the path stopped removes the break and is itself
// dropped, so the path simply goes on. With a stitch length of 5, a point 3 away takes the place
// of the break and is joined by a line, while one 8 away stays behind the break.
Change changeBehindBreak(MyPoint beforeBreak, MyPoint point, float stitchLength) {
    const double gap = distanceOf(beforeBreak, point);
    if (gap < samePlace) return Change::removeLast;
    return gap < stitchLength ? Change::replaceLast : Change::append;
}

// Thins out short steps along a nearly straight path. With a stitch length of 10 and points at 0
// and 4 on a line, a point at 7 replaces the one at 4; a point at 12 is then appended, since it
// lies too far from 0.
Change changeOnPath(MyPoint beforeLast, MyPoint last, MyPoint point, const OlvendPattern::PointRules& rules) {
    if (distanceOf(last, point) < samePlace) return Change::none;
    const double lastStep = distanceOf(beforeLast, last);
    // The first point after a break must stay, as the path starts there; a step already longer
    // than a stitch has no need to grow.
    if (isPenUp(beforeLast) || lastStep > rules.stitchLength) return Change::append;
    const double turn =
        MyMath::angleDiff(MyMath::getAnglePoints(beforeLast, last), MyMath::getAnglePoints(last, point));
    // A turn sharper than the limit is a corner, and replacing its point would cut it off.
    if (turn > rules.preserveAngle) return Change::append;
    const double longerStep = distanceOf(beforeLast, point);
    // The merged step must also be longer than the old one, otherwise a path that doubles back
    // would lose its turning point.
    return longerStep > lastStep && longerStep < rules.stitchLength ? Change::replaceLast : Change::append;
}

Change changeFor(const std::vector<MyPoint>& points, MyPoint point, const OlvendPattern::PointRules& rules) {
    // The rules compare with the last two points, so the first two are taken as they come.
    if (points.size() < 2) return Change::append;
    const MyPoint last = points.back();
    const MyPoint beforeLast = points[points.size() - 2];
    // Breaks are sorted out before any distance is measured, because a marker's coordinates are no
    // place on the path.
    if (isPenUp(point)) return changeForBreak(beforeLast, last);
    if (isPenUp(last)) return changeBehindBreak(beforeLast, point, rules.stitchLength);
    return changeOnPath(beforeLast, last, point, rules);
}

}  // namespace

// Adds one point to a growing list, by changing at most its last entry.
void OlvendPattern::buildPointAry(std::vector<MyPoint>& points, MyPoint point, const PointRules& rules) {
    const Change change = changeFor(points, point, rules);
    if (change == Change::none) return;
    if (change != Change::append) points.pop_back();
    if (change == Change::removeLast) return;
    points.push_back(point);
    // The callback hears of a replacing point too, although it was told of the replaced one
    // before, and it hears nothing of a removal. What it collects can therefore hold more points
    // than the list.
    if (rules.store) rules.store(point);
}

std::vector<MyPoint> OlvendPattern::readPointsFile(const std::string& path) {
    const std::string file = fileManager::readTextFile(path);
    std::vector<MyPoint> points;
    // The point is added before its line is parsed, so each line that is handed over yields one
    // entry.
    text::forEachPiece(xmiUtils::viewTag(file, "DATA"), text::lineEnd,
                       [&](std::string_view line) { points.emplace_back().toObject(line); });
    return points;
}

// The offset goes into the text only and the points keep their values. Three decimals are written,
// so readPointsFile returns rounded coordinates.
bool OlvendPattern::writePointsFile(const std::string& path, std::span<const MyPoint> points, float dx,
                                    float dy) {
    std::vector<std::string> lines;
    for (const MyPoint point : points)
        lines.push_back(MyPoint::makeString(point.x + dx, point.y + dy, 3));
    return fileManager::writeTextFile(path, xmiUtils::makeTag(text::join(lines, text::lineEnd), "DATA"));
}
