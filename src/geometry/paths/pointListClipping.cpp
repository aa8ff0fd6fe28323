/*
 * Clips a path segment by segment and remembers with a cut mark where it left the box and came
 * back, apart from the breaks it had already. A later step replaces the marks by ways along the
 * edges, for points in one pass, for text first across the cuts and then across the breaks. Both
 * get their corners from the same function, which relies on the edge codes of the two places. The
 * text functions read just the outer points of a piece and leave its inside untouched.
 */
#include "geometry/paths/pointListClipping.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/clippingBox.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace PointListUtils {

namespace {

enum Edge { noEdge = -1, lowerEdge = 0, rightEdge = 1, upperEdge = 2, leftEdge = 3 };

bool isLevel(int edge) {
    return edge == lowerEdge || edge == upperEdge;
}

void appendSegment(std::vector<MyPoint>& path, MyPoint start, MyPoint end) {
    // A start that equals the end of the path continues it. The comparison is exact, so unclipped
    // points must arrive here unchanged. A break already at the end takes the place of the cut
    // mark.
    if (path.empty() || path.back() != start) {
        if (!path.empty() && !isPenUp(path.back())) path.push_back(cutMark);
        path.push_back(start);
    }
    path.push_back(end);
}

// The side nearer to both places together.
float nearerSide(float a, float b, float low, float high) {
    // Equal sums give the low side. For 2 and 3 between 0 and 10 the sums are 15 and 5, so it is
    // low.
    return (high - a) + (high - b) < (a - low) + (b - low) ? high : low;
}

// What lies between two places on the edges of a box: nothing, one corner or two. Between others it is
// nothing or, for more than a stitch, a break.
std::vector<MyPoint> wayAlongEdges(MyPoint from, MyPoint to, const BoxSides& box) {
    const int fromEdge = getBoxEdgeCode(from, box.minX, box.minY, box.maxX, box.maxY);
    const int toEdge = getBoxEdgeCode(to, box.minX, box.minY, box.maxX, box.maxY);
    if (fromEdge == noEdge || toEdge == noEdge) {
        if (MyMath::distancePoints(from, to) > sewingValues::state.stitchLength()) return {breakPoint};
        return {};
    }
    if (fromEdge == toEdge) return {};
    std::vector<MyPoint> corners;
    // From lower to upper edge or back, the way goes round by the nearer side: from (2,0) to (3,8)
    // in a box 10 by 8 by way of (0,0) and (0,8).
    if (isLevel(fromEdge) && isLevel(toEdge)) {
        const float x = nearerSide(from.x, to.x, box.minX, box.maxX);
        corners = {{x, from.y}, {x, to.y}};
    } else if (isLevel(fromEdge)) {
        corners = {{to.x, from.y}};
    } else if (isLevel(toEdge)) {
        // From (10,3) on the right edge to (4,0) on the lower one this is (10,0). The corners take
        // the places' own coordinates, which may be up to 0.2 off the edge, so that the ways stay
        // level or upright.
        corners = {{from.x, to.y}};
    } else {
        const float y = nearerSide(from.y, to.y, box.minY, box.maxY);
        corners = {{from.x, y}, {to.x, y}};
    }
    for (MyPoint& corner : corners)
        corner = {numbers::roundTo(corner.x, 5), numbers::roundTo(corner.y, 5)};
    return corners;
}

// The points at the ends of a piece. It may hold breaks, also such as a caller has hidden behind a "$".
constexpr std::string_view separators = ":#%$";

MyPoint firstPoint(std::string_view section) {
    MyPoint point;
    point.toObject(section.substr(0, section.find_first_of(separators)));
    return point;
}

MyPoint lastPoint(std::string_view section) {
    // When nothing but separators is found, npos + 1 is 0 and the section becomes empty. The same
    // sum below keeps the whole of a section with one point.
    section = section.substr(0, section.find_last_not_of(separators) + 1);
    MyPoint point;
    point.toObject(section.substr(section.find_last_of(separators) + 1));
    return point;
}

std::vector<std::string> splitAt(std::string_view mark, std::string_view list) {
    std::vector<std::string> sections;
    text::forEachPiece(list, mark, [&sections](std::string_view section) {
        // Marks are written with a colon on both sides, which would otherwise stay with the
        // pieces.
        if (section.starts_with(':')) section.remove_prefix(1);
        if (section.ends_with(':')) section.remove_suffix(1);
        if (!section.empty()) sections.emplace_back(section);
    });
    return sections;
}

std::string joinSections(std::vector<std::string> sections, const BoxSides& box) {
    // Each piece only grows at its end, so the first point of the next one is still the original
    // when it is read.
    for (std::size_t i = 0; i + 1 < sections.size(); ++i) {
        sections[i] =
            joinAcrossBoxEdges(sections[i], sections[i + 1], box.minX, box.minY, box.maxX, box.maxY);
    }
    return text::join(sections, ":");
}

}  // namespace

std::vector<MyPoint> clipPath(std::span<const MyPoint> path, const BoxSides& box) {
    clippingBox region;
    region.setRegion(box.minX, box.minY, box.maxX, box.maxY);
    std::vector<MyPoint> clipped;
    clipped.reserve(path.size());
    const MyPoint* previous = nullptr;
    bool wasInside = false;
    for (const MyPoint& point : path) {
        if (isPenUp(point)) {
            // Breaks before the first piece are dropped, and several in a row become one.
            if (!clipped.empty() && clipped.back() != breakPoint) clipped.push_back(breakPoint);
            previous = nullptr;
            continue;
        }
        // A missing point doesn't reset `previous`, so the line runs straight past it.
        if (!isPlace(point)) continue;
        const bool isInside = region.contains(point);
        if (previous != nullptr) {
            MyPoint start = *previous;
            MyPoint end = point;
            // In a box from 0 to 10, the path (5,5), (15,5), (15,8), (5,8) gives (5,5), (10,5), a
            // cut, (10,8), (5,8); the middle segment lies outside and adds nothing. A lone point
            // makes no segment and so disappears.
            if ((wasInside && isInside) || region.cohenSutherlandClip(*previous, point, start, end))
                appendSegment(clipped, start, end);
        }
        // This is the point as given, even outside the box, since the next segment must be clipped
        // from its true start.
        previous = &point;
        wasInside = isInside;
    }
    if (!clipped.empty() && isPenUp(clipped.back())) clipped.pop_back();
    return clipped;
}

std::vector<MyPoint> joinCuts(std::span<const MyPoint> path, const BoxSides& box) {
    std::vector<MyPoint> joined;
    joined.reserve(path.size());
    for (std::size_t i = 0; i < path.size(); ++i) {
        if (!isCut(path[i])) {
            // A cut at either end of the path has only one neighbour and is dropped.
            joined.push_back(path[i]);
        } else if (i > 0 && i + 1 < path.size()) {
            const auto way = wayAlongEdges(path[i - 1], path[i + 1], box);
            joined.insert(joined.end(), way.begin(), way.end());
        }
    }
    return joined;
}

bool isWholeFigure(std::span<const MyPoint> piece) {
    return piece.size() > 2 && piece.front().isEqualTo(piece.back(), 4);
}

std::string clipPointListToBox(std::string_view list, float minX, float minY, float maxX, float maxY) {
    const auto path = pointListToArray(list);
    const bool isWithin = std::all_of(path.begin(), path.end(), [=](const MyPoint& point) {
        // Points on the edges count as inside. A list without places passes too and comes back
        // unchanged.
        return !isPlace(point) || (point.x >= minX && point.x <= maxX && point.y >= minY && point.y <= maxY);
    });
    if (isWithin) return std::string(list);

    std::string clipped;
    for (const MyPoint& point : clipPath(path, {minX, minY, maxX, maxY})) {
        if (!clipped.empty()) clipped += ':';
        if (isPenUp(point)) {
            // A cut also counts as a pen-up, so it has to be told apart within this branch.
            clipped += isCut(point) ? '%' : '#';
        } else {
            MyPoint{numbers::roundTo(point.x, 7), numbers::roundTo(point.y, 7)}.appendTo(clipped);
        }
    }
    return clipped;
}

std::string joinClippedSections(std::string_view list, float minX, float minY, float maxX, float maxY,
                                bool join, bool stretch) {
    if (list.find(',') == std::string_view::npos) return {};
    if (list.find_first_of("#%") == std::string_view::npos) return std::string(list);
    if (!join) return text::replaceAll(list, "%", "#");
    const BoxSides box{minX, minY, maxX, maxY};
    // The pieces may still hold "#" breaks. These are left for the second round, which also meets
    // the breaks written by the first and decides them again from the same ends.
    auto pieces = splitAt("%", list);
    if (stretch && pieces.size() > 1) {
        for (std::string& piece : pieces)
            piece = stretchToBoxSides(piece, minX, maxX);
    }
    return joinSections(splitAt("#", joinSections(std::move(pieces), box)), box);
}

std::string joinAcrossBoxEdges(std::string_view a, std::string_view b, float minX, float minY, float maxX,
                               float maxY) {
    std::string joined(a);
    for (const MyPoint& point : wayAlongEdges(lastPoint(a), firstPoint(b), {minX, minY, maxX, maxY})) {
        joined += isPenUp(point) ? ":#" : ':' + point.toString();
    }
    return joined;
}

int getBoxEdgeCode(MyPoint point, float minX, float minY, float maxX, float maxY) {
    const auto areClose = [](float a, float b) { return std::fabs(a - b) < 0.2F; };
    // Left and right are tested first, so a place at a corner belongs to one of them. Only one
    // coordinate is compared at a time: a place far beyond the box can still get an edge.
    if (areClose(point.x, minX)) return leftEdge;
    if (areClose(point.x, maxX)) return rightEdge;
    if (areClose(point.y, minY)) return lowerEdge;
    if (areClose(point.y, maxY)) return upperEdge;
    return noEdge;
}

std::string stretchToBoxSides(std::string_view section, float minX, float maxX) {
    const MyPoint first = firstPoint(section);
    const MyPoint last = lastPoint(section);
    if (!isPlace(first) || !isPlace(last)) return std::string(section);
    // With sides at 0 and 10, "2,3:8,4" becomes "0,3:2,3:8,4:10,4". Ends with the same x count as
    // running from right to left. An end at or beyond its side gets no extra point.
    const bool isLeftToRight = first.x < last.x;
    const float startX = isLeftToRight ? minX : maxX;
    const float endX = isLeftToRight ? maxX : minX;
    std::string stretched;
    if (isLeftToRight ? first.x > startX : first.x < startX)
        stretched = MyPoint{startX, first.y}.toString() + ':';
    stretched += section;
    if (isLeftToRight ? last.x < endX : last.x > endX) stretched += ':' + MyPoint{endX, last.y}.toString();
    return stretched;
}

std::string joinAlongBoxEdges(std::string_view a, std::string_view b, MyPoint size) {
    const MyPoint from = lastPoint(a);
    const MyPoint to = firstPoint(b);
    const auto areClose = [](float x, float y) { return std::fabs(x - y) <= 0.001F; };
    const MyPoint corners[] = {{0, 0}, {0, size.y}, {size.x, 0}, size};
    for (const MyPoint& corner : corners) {
        // In a box of 100 by 50, a piece ending at (100,20) and one starting at (30,50) meet at
        // the corner (100,50). Places on opposite edges match no corner and are joined directly.
        const bool isBetween = (areClose(from.x, corner.x) && areClose(to.y, corner.y)) ||
                               (areClose(from.y, corner.y) && areClose(to.x, corner.x));
        if (isBetween) return std::string(a) + ':' + corner.toString() + ':';
    }
    return std::string(a) + ':';
}

}  // namespace PointListUtils
