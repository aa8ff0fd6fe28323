/*
 * Holds the eight points of a border strip and derives from them its margins, measures, extents
 * and the files of its lines. Points 0 to 3 run along the outer edge from left to right and 4 to 7
 * back along the inner one, so point i faces point 7 - i, and the index arithmetic rests on that.
 * The skew points follow from these points, so the methods here that set the points compute them
 * anew as their last step. Margins are stored as given and limited only when used.
 */
#include "borders/strip/borderLines.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/OlvendPattern.h"

using namespace borders;

// A negative height puts the inner line above the outer one. Origin (0, 0), length 100 and height
// 10 give corner squares from x 0 to 10 and from 90 to 100; with a length below twice the height
// they would overlap.
StripPoints borders::levelStrip(MyPoint origin, float length, float height) {
    const auto [x, y] = origin;
    const float corner = std::fabs(height), right = x + length, inner = y + height;
    return {{{x, y},
             {x + corner, y},
             {right - corner, y},
             {right, y},
             {right, inner},
             {right - corner, inner},
             {x + corner, inner},
             {x, inner}}};
}

float borders::distance(MyPoint from, MyPoint to) {
    return MyMath::toSingle(MyMath::distancePoints(from, to));
}

MyPoint borders::meet(MyPoint a, MyPoint b, MyPoint c, MyPoint d) {
    return MyMath::getLineIntersectionPoints(a, b, c, d).point;
}

float borders::endHeight(const StripPoints& strip) {
    return (distance(strip[0], strip[7]) + distance(strip[3], strip[4])) / 2;
}

// avgHeight uses leftHeight and rightHeight, so both must be declared before it, as members are
// initialised in the order of their declaration. The inner length is taken between the corner
// squares, the outer one over the whole strip.
StripMeasures::StripMeasures(const StripPoints& strip)
    : outerLength(numbers::roundTo(distance(strip[0], strip[3]), 3)),
      innerLength(numbers::roundTo(distance(strip[5], strip[6]), 3)),
      leftHeight(numbers::roundTo(distance(strip[1], strip[6]), 3)),
      rightHeight(numbers::roundTo(distance(strip[2], strip[5]), 3)),
      avgHeight(numbers::roundTo((leftHeight + rightHeight) / 2, 3)) {}

namespace {

std::string pointTag(std::size_t index) {
    return 'B' + numbers::toText(static_cast<int>(index));
}

// The sewing side reads the points by their position.
bool writeLines(const std::string& path, const StripPoints& strip, float safeHeight, MyPoint shift) {
    const auto carriedOn = [&](int from, int to) {
        return MyMath::addDistanceToLine(strip[from], strip[to], 3 * safeHeight);
    };
    // First the ends of the outer line, then those of the inner line between the corners, then a
    // point on each cross line carried on past the inner edge.
    const MyPoint lines[] = {strip[0],        strip[3],        strip[5],        strip[6],
                             carriedOn(0, 7), carriedOn(1, 6), carriedOn(2, 5), carriedOn(3, 4)};
    return fileManager::createFolder(fileManager::getFolder(path)) &&
           OlvendPattern::writePointsFile(path, lines, shift.x, shift.y);
}

}  // namespace

void borderLines::setLineSpace(float height, float width, BorderEdge itsEdge) {
    yMax = height;
    xMax = width;
    edge = itsEdge;
    initSkewPoints();
}

void borderLines::makeDesignBorder(MyPoint origin, float length, float thickness) {
    points = levelStrip(origin, length, inward() * thickness);
    initSkewPoints();
}

MyPoint borderLines::onFarLine(MyPoint from, MyPoint through) const {
    // The 0 and 100 only give the far line its horizontal direction; they do not bound it.
    return meet(from, through, {0, farY()}, {100, farY()});
}

void borderLines::initSkewPoints() {
    for (std::size_t guide = 0; guide < skewPoints.size(); ++guide)
        skewPoints[guide] = onFarLine(points[guide], points[7 - guide]);
}

std::string borderLines::doString() const {
    std::vector<std::string> lines{"<BLINES>"};
    for (std::size_t i = 0; i < points.size(); ++i)
        lines.push_back("  " + xmiUtils::makeTag(points[i].toString(), pointTag(i)));
    lines.push_back("  " + xmiUtils::makeTag(numbers::toText(outerMargin), "OUTERMARGIN"));
    lines.push_back("  " + xmiUtils::makeTag(numbers::toText(innerMargin), "INNERMARGIN"));
    lines.emplace_back("</BLINES>");
    return text::join(lines, text::lineEnd);
}

void borderLines::toObject(std::string_view text) {
    for (std::size_t i = 0; i < points.size(); ++i) {
        auto items = text::split(xmiUtils::viewTag(text, pointTag(i)), ",");
        // Guarantees two fields even when the tag is missing or holds only one number.
        items.resize(2);
        points[i] = {numbers::toFloat(items[0]), numbers::toFloat(items[1])};
    }
    outerMargin = numbers::toFloat(xmiUtils::viewTag(text, "OUTERMARGIN"));
    innerMargin = numbers::toFloat(xmiUtils::viewTag(text, "INNERMARGIN"));
    initSkewPoints();
}

// Margins are measured along the neighbouring lines, not at right angles. The corner lines move into the
// corner squares, where they go on as the inner margins of the side borders.
StripPoints borderLines::getMargins(float marginGap) const {
    using Line = std::pair<MyPoint, MyPoint>;
    // A marginGap moves the lines towards the edges of the strip; where a margin is 0 they come to
    // lie outside it by that gap.
    const float outer = usable(outerMargin) - marginGap, inner = usable(innerMargin) - marginGap;
    const auto toward = [&](int from, int to, float margin) {
        return MyMath::getNewSegmentByLength(points[from], points[to], margin);
    };
    const Line outerLine{toward(0, 7, outer), toward(3, 4, outer)};
    const Line innerLine{toward(7, 0, inner), toward(4, 3, inner)};
    const Line across[] = {{toward(0, 1, outer), toward(7, 6, outer)},
                           {toward(1, 0, inner), toward(6, 7, inner)},
                           {toward(2, 3, inner), toward(5, 4, inner)},
                           {toward(3, 2, outer), toward(4, 5, outer)}};
    // A level strip from (0, 0), 100 long and 10 high, with margins of 1 outside and 2 inside and
    // no gap, gets its outer line at y 1, its inner line at y 8 and its cross lines at x 1, 8, 92
    // and 99.
    StripPoints margins;
    for (std::size_t i = 0; i < std::size(across); ++i) {
        margins[i] = meet(outerLine.first, outerLine.second, across[i].first, across[i].second);
        margins[7 - i] = meet(innerLine.first, innerLine.second, across[i].first, across[i].second);
    }
    return margins;
}

StripPoints borderLines::getAvgMarginAry() const {
    const StripMeasures size(points);
    const float outer = usable(outerMargin);
    // A skewed strip comes out level here: it starts from point 0 and has the mean height all
    // along.
    return levelStrip({points[0].x + outer, points[0].y + inward() * outer}, size.outerLength - 2 * outer,
                      inward() * (size.avgHeight - marginsAcross()));
}

float borderLines::getMarginLimit() const {
    // With ends 10 and 8 high the limit is 8 / 2 - 0.125 = 3.875, so two margins at the limit
    // still leave 0.25 between them at the lower end.
    return std::min(distance(points[0], points[7]), distance(points[3], points[4])) / 2 - 0.125F;
}

float borderLines::usable(float margin) const {
    // std::clamp needs an upper bound that is not below the lower one, but the limit is negative
    // for a strip with an end less than 0.25 high; such a strip gets no margins.
    return std::clamp(margin, 0.0F, std::max(getMarginLimit(), 0.0F));
}

MyPoint borderLines::getAvgDims() const {
    return {points[3].x - points[0].x, endHeight(points)};
}

ExtentsTracker borderLines::getBorderExtents() const {
    return ExtentsTracker::of({points.begin(), points.end()});
}

bool borderLines::makeBorderLinesFile(const std::string& path, MyPoint shift) const {
    return writeLines(path, points, yMax, shift);
}

bool borderLines::makeMarginLinesFile(const std::string& path) const {
    return writeLines(path, getMargins(0.01F), yMax, {});
}
