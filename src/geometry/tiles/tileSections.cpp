/*
 * Parses a tile's text into lists of points, changes the points in place and joins the lists into
 * text again. Fitting turns coordinates into fractions of a box and skewing turns such fractions
 * into places in a cell, so a tile has to be fitted before it is skewed. Both rely on one order
 * for a tile of four: the quarter at the low corner, the next along x, the one at the high corner,
 * then the one above the first. The text overloads wrap those that work on points.
 */
#include "geometry/tiles/tileSections.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/intersections.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/rounded.h"

#include <algorithm>
#include <cmath>

namespace PointListUtils {

namespace {

// A break at an end of a section separates nothing.
std::vector<MyPoint> readSection(std::string_view text) {
    auto section = pointListToArray(text);
    std::erase_if(section, isEmptyPoint);
    // The base of the reverse search lies just behind the last place. A section of breaks alone is
    // therefore emptied here, and the next line finds nothing to remove.
    section.erase(std::find_if(section.rbegin(), section.rend(), isPlace).base(), section.end());
    section.erase(section.begin(), std::ranges::find_if(section, isPlace));
    return section;
}

// Breaks stand in the same list as the points, so they are passed over and keep their values
// through every conversion.
template <typename Change>
void changePlaces(std::vector<MyPoint>& section, Change change) {
    for (MyPoint& point : section)
        if (isPlace(point)) point = change(point);
}

// One box round the places of all sections together, so that the sections keep their positions
// relative to each other when they are scaled by it.
ExtentsTracker measure(const TileSections& sections) {
    ExtentsTracker extents;
    extents.init();
    for (const auto& section : sections) {
        for (const MyPoint point : section)
            if (isPlace(point)) extents.updatePointExtents(point);
    }
    return extents;
}

// Where the lines between opposite points cross; in a flat cell halfway between two of them.
MyPoint crossing(const FourPoints& points) {
    const auto [centre, isFound] =
        MyMath::getLineIntersectionPoints(points[0], points[2], points[1], points[3]);
    return isFound ? centre : MyMath::averagePoints(points[0], points[2]);
}

// Where value lies between low and high: 15 between 10 and 30 gives 0.25. A value outside is not
// clamped and gives less than 0 or more than 1. The comparison also keeps a side without length
// from dividing by zero.
float fraction(float value, float low, float high) {
    return high > low ? MyMath::toSingle((double{value} - low) / (double{high} - low)) : 0;
}

// One coordinate of a point in a quadrilateral. ratio.x runs along two opposite sides at once, and
// ratio.y goes from the place on the first to that on the other. With sides from 0 to 10 and from
// 0 to 20, the ratio (0.5, 0.5) gives 5 and 10, and so 7.5.
float between(double start, double end, double otherStart, double otherEnd, MyPoint ratio) {
    const double one = start + (end - start) * ratio.x;
    const double other = otherStart + (otherEnd - otherStart) * ratio.x;
    return MyMath::toSingle(one + (other - one) * ratio.y);
}

// Only an exactly upright line gets the fixed value, with the sign of dy. A nearly upright one is
// divided as usual and may exceed it: dy 20 over dx 0.001 gives about 20000. Two equal points give
// 0.
float slope(MyPoint from, MyPoint to) {
    constexpr float upright = 10000;
    const float dx = to.x - from.x;
    const float dy = to.y - from.y;
    if (dx != 0) return MyMath::toSingle(double{dy} / dx);
    return dy == 0 ? 0 : std::copysign(upright, dy);
}

// The first place that lies elsewhere than the one at the beginning.
template <typename Iterator>
MyPoint nextPlace(Iterator begin, Iterator end) {
    // The range must not be empty, because its first element is read for the comparison. Reverse
    // iterators make the same search run from the end of a section.
    const auto next = std::find_if(begin, end, [begin](MyPoint p) { return p != *begin; });
    return next == end ? MyPoint() : *next;
}

std::string describeMapped(TileSections sections) {
    // Measured before the points are rounded below, so the box stays exact, while the records of
    // the ends describe the rounded points.
    const auto extents = measure(sections);
    std::string ends;
    for (auto& section : sections) {
        changePlaces(section, rounded);
        if (!ends.empty()) ends += '^';
        ends += getSectionEndSlopes(section);
    }
    return joinTile(sections) + '$' + extents.minPoint() + ':' + extents.maxPoint() + '$' + ends;
}

}  // namespace

TileSections splitTile(std::string_view tile) {
    TileSections sections;
    // Without a "$" find returns npos, and substr then takes the whole text.
    text::forEachPiece(tile.substr(0, tile.find('$')), "%",
                       [&](std::string_view section) { sections.push_back(readSection(section)); });
    return sections;
}

std::string joinTile(const TileSections& sections) {
    std::vector<std::string> texts;
    for (const auto& section : sections)
        texts.push_back(pointArrayToList(section, -1, 0, 0, true));
    return text::join(texts, "%");
}

// The corners begin at low and go along x first, so the sides come out as low y, high x, high y
// and low x. A box from (0, 0) to (10, 4) has the middles (5, 0), (10, 2), (5, 4) and (0, 2).
CellFrame getBoxFrame(MyPoint low, MyPoint high) {
    return getQuadFrame({low, {high.x, low.y}, high, {low.x, high.y}});
}

CellFrame getQuadFrame(const FourPoints& corners) {
    CellFrame frame;
    for (std::size_t i = 0; i < corners.size(); ++i)
        frame.sides[i] = MyMath::averagePoints(corners[i], corners[(i + 1) % corners.size()]);
    frame.centre = crossing(corners);
    return frame;
}

void normalizeSectionToBox(std::vector<MyPoint>& section, MyPoint low, MyPoint high) {
    changePlaces(section, [=](MyPoint point) {
        return MyPoint{fraction(point.x, low.x, high.x), fraction(point.y, low.y, high.y)};
    });
}

std::string normalizeSectionToBox(std::string_view section, MyPoint low, MyPoint high) {
    auto points = readSection(section);
    normalizeSectionToBox(points, low, high);
    return joinTile({points});
}

TileSections fitTileSections(TileSections sections) {
    const auto [minX, minY, maxX, maxY] = measure(sections).GetExtents();
    const MyPoint low{minX, minY};
    const MyPoint high{maxX, maxY};
    // Each quarter gets its own box, given by its low and high corners. In a tile from 0 to 10
    // both ways, section 1 is measured against x from 5 to 10 and y from 0 to 5. The pieces of a
    // "QUAD" from makeTileContinuous come in this order.
    if (sections.size() == 4) {
        const auto [sides, centre] = getBoxFrame(low, high);
        normalizeSectionToBox(sections[0], low, centre);
        normalizeSectionToBox(sections[1], sides[0], sides[1]);
        normalizeSectionToBox(sections[2], centre, high);
        normalizeSectionToBox(sections[3], sides[3], sides[2]);
        return sections;
    }
    if (sections.size() != 1 && sections.size() != 2) return {};
    for (auto& section : sections)
        normalizeSectionToBox(section, low, high);
    return sections;
}

std::string fitTileSections(std::string_view tile) {
    return joinTile(fitTileSections(splitTile(tile)));
}

std::string scaleToMaxSize(std::string_view list, float size) {
    auto sections = splitTile(list);
    const auto extents = measure(sections);
    const auto [width, height] = extents.getSides();
    const float longer = std::max(width, height);
    if (longer <= 0) return std::string(list);
    // A list 40 wide and 20 high with size 10 is scaled by 0.25 to 10 by 5. One factor serves both
    // directions, so the proportions stay.
    const double scale = double{size} / longer;
    const MyPoint centre = extents.getCenterPoint();
    for (auto& section : sections) {
        changePlaces(section, [&](MyPoint point) {
            return rounded(
                MyMath::toPoint((double{point.x} - centre.x) * scale, (double{point.y} - centre.y) * scale));
        });
    }
    return joinTile(sections);
}

std::string normalizeTile(std::string_view tile) {
    const auto block = tile.find('$');
    if (block == std::string_view::npos) return std::string(tile);
    const auto [low, high] = splitEndPoints(tile.substr(block + 1));
    // Only a box that is a single point is refused here. One that is flat in one direction passes,
    // and its fractions there are 0.
    if (!isPlace(low) || !isPlace(high) || low == high) return std::string(tile);
    auto sections = splitTile(tile);
    for (auto& section : sections) {
        normalizeSectionToBox(section, low, high);
        // Width and height are stretched separately: in a box from (0, 0) to (10, 20) the point
        // (5, 20) has the fractions (0.5, 1) and ends at (1, 2).
        changePlaces(section, [](MyPoint point) { return rounded(point.scaled(2, 2)); });
    }
    return joinTile(sections);
}

void mapSectionToQuad(std::vector<MyPoint>& section, const FourPoints& corners) {
    // Corner 3 is passed before corner 2 so that both sides run the same way along x. The ratio
    // (1, 0) then lands on corner 1 and (0, 1) on corner 3.
    changePlaces(section, [&c = corners](MyPoint ratio) {
        return MyPoint{between(c[0].x, c[1].x, c[3].x, c[2].x, ratio),
                       between(c[0].y, c[1].y, c[3].y, c[2].y, ratio)};
    });
}

std::string mapSectionToQuad(std::string_view section, const FourPoints& corners) {
    auto points = readSection(section);
    mapSectionToQuad(points, corners);
    return describeMapped({points});
}

TileSections skewTileSections(TileSections sections, const FourPoints& corners,
                              const FourPoints& sidePoints) {
    if (sections.size() == 4) {
        const auto& [p00, p10, p11, p01] = corners;
        const auto& [side0, side1, side2, side3] = sidePoints;
        // The quarters share this centre and the side points, so points on a common border with
        // equal fractions along it meet. A tile of one or two sections uses the corners alone.
        const MyPoint centre = crossing(sidePoints);
        mapSectionToQuad(sections[0], {p00, side0, centre, side3});
        mapSectionToQuad(sections[1], {side0, p10, side1, centre});
        mapSectionToQuad(sections[2], {centre, side1, p11, side2});
        mapSectionToQuad(sections[3], {side3, centre, side2, p01});
        return sections;
    }
    if (sections.size() != 1 && sections.size() != 2) return {};
    for (auto& section : sections)
        mapSectionToQuad(section, corners);
    return sections;
}

std::string skewTileSections(std::string_view tile, const FourPoints& corners, const FourPoints& sidePoints) {
    auto sections = skewTileSections(splitTile(tile), corners, sidePoints);
    return sections.empty() ? std::string() : describeMapped(std::move(sections));
}

std::string getSectionEndSlopes(const std::vector<MyPoint>& section) {
    std::vector<MyPoint> places;
    std::ranges::copy_if(section, std::back_inserter(places), isPlace);
    // Without a place, front and back below would have no element to refer to.
    if (places.empty()) places.emplace_back();
    // Repeated places at either end are skipped, since they have no direction. For (0, 0), (0, 0),
    // (3, 3), (6, 0) the second place is (3, 3), the slope at the start 1 and at the end -1.
    const MyPoint second = nextPlace(places.begin(), places.end());
    const MyPoint previous = nextPlace(places.rbegin(), places.rend());
    return places.front().toString() + ':' + second.toString() + ':' +
           numbers::toText(slope(places.front(), second)) + ':' +
           numbers::toText(slope(previous, places.back()));
}

}  // namespace PointListUtils
