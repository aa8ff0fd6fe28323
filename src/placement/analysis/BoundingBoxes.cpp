/*
 * Works on two point lists, the pattern and the shape, which the fitting steps change in place.
 * centerBoxes enlarges the shape around the pattern, findTouchPoints notes for each side the
 * pattern point it meets first, and from these either wrapPattern and fitTheBox or shrinkWrap
 * alone derive the new corners. The order matters, because each step reads what the one before it
 * left in the members. The slant functions compare a shape with a placed copy of it, and the
 * drawing scales everything by the pattern's height.
 */
#include "placement/analysis/BoundingBoxes.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/Polygon.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/MyColors.h"

#include <algorithm>

using namespace MyMath;

namespace {

struct UnitShape {
    std::string_view name, corners;
};
// Corners are "x,y" pairs joined by ":". Their size and position hardly matter, since
// centerBoxes() shifts and scales them, but their order does: side i runs from corner i to the
// next one.
constexpr UnitShape unitShapes[] = {
    {"TRIRTL", "0,0:1,0:0,1"},
    {"TRIRTR", "0,0:1,0:1,1"},
    {"TRIRBR", "0,0:0,1:-1,1"},
    {"TRIRBL", "0,0:1,1:0,1"},
    {"TRIRT", "0,0:2,0:1,1"},
    {"TRIRB", "0,0:1,-1:2,0"},
    {"TRIRR", "0,0:0,2:-1,1"},
    {"TRIRL", "0,0:1,1:0,2"},
    {"TRIET", "0,0:1,0:.5,.866"},
    {"TRIER", "0,0:0,1:-.866,.5"},
    {"TRIEB", "0,0:.5,-.866:1,0"},
    {"TRIEL", "0,0:.866,.5:0,1"},
    {"CUBET", "0,0:.866,-.5:1.732,0:.866,.5"},
    {"CUBEL", "0,0:.866,.5:.866,1:0,.5"},
    {"CUBER", "0,0:.866,-.5:.866,.5:0,1"},
    {"ONPOINT", "0,-1:1,0:0,1:-1,0"},
};

// Wraps from the last corner to the first, so that the closing side is treated like the others.
// The shape must not be empty.
MyPoint cornerAfter(std::span<const MyPoint> shape, std::size_t index) {
    return shape[(index + 1) % shape.size()];
}

}  // namespace

// Shapes

std::string BoundingBoxes::getBoxNameList() {
    std::string list;
    for (const UnitShape& shape : unitShapes)
        list.append(shape.name).append(",");
    // BLOCK has no entry in the table; makeInitBox() turns it into a four-sided polygon.
    return list + "BLOCK";
}

std::vector<MyPoint> BoundingBoxes::makeInitBox(std::string_view name) {
    const auto* shape = std::ranges::find(unitShapes, name, &UnitShape::name);
    if (shape != std::end(unitShapes)) return PointListUtils::pointListToArray(shape->corners);
    return makePoly(name == "BLOCK" ? "POLY:4" : name);
}

std::vector<MyPoint> BoundingBoxes::makePoly(std::string_view description) {
    const auto fields = text::split(description, ":");
    const int count = fields.size() < 2 ? 0 : numbers::toInt16(numbers::toDouble(fields[1]));
    std::vector<MyPoint> corners;
    for (int k = 0; k < count; ++k) {
        // Half a step back puts two corners level at the bottom: with four corners the first two
        // lie at -135 and -45 degrees. With POINT the first lies at -90.
        const double steps = fields[0].find("POINT") == std::string_view::npos ? k - 0.5 : k;
        const double angle = (steps * 360 / count - 90) * pi / 180;
        corners.push_back(toPoint(std::cos(angle), std::sin(angle)));
    }
    return corners;
}

void BoundingBoxes::init(std::span<const MyPoint> pattern, std::span<const MyPoint> shape) {
    loadPattern(pattern);
    loadBBox(shape);
}

void BoundingBoxes::loadPattern(std::span<const MyPoint> pattern) {
    patternPoints.clear();
    // Touch indexes count within this filtered list, so they match the caller's points only if
    // those held no breaks.
    std::ranges::copy_if(pattern, std::back_inserter(patternPoints), isPlace);
    patternTracker.getFromPointAry(patternPoints);
}

void BoundingBoxes::loadBBox(std::span<const MyPoint> shape) {
    boxPoints.assign(shape.begin(), shape.end());
}

// Fitting

void BoundingBoxes::centerBoxes(bool doBoth) {
    if (patternPoints.empty()) return;
    if (doBoth) {
        const MyPoint centre = patternTracker.getCenterPoint();
        for (MyPoint& point : patternPoints)
            point = VSub(point, centre);
        patternTracker.getFromPointAry(patternPoints);
    }
    const double diagonal = ExtentsTracker::of(boxPoints).getDiagonal();
    // A pattern diagonal of 10 and a shape diagonal of 2 give a factor of 1000. A shape without
    // extent would divide by zero and gets a fixed factor.
    const double factor = diagonal == 0 ? 1000 : 200.0 * patternTracker.getDiagonal() / diagonal;
    const MyPoint mean = getCentroid(boxPoints);
    for (MyPoint& corner : boxPoints)
        corner = moved({}, between(mean, corner), factor);
}

// The distance has a sign: even blown up, a sliver of a triangle may not hold the whole pattern.
void BoundingBoxes::findTouchPoints() {
    sideTouchIndex.clear();
    movedSides.clear();
    if (patternPoints.empty()) return;
    const double inwards = Polygon::polyAreaArray(boxPoints) < 0 ? -1 : 1;
    for (std::size_t i = 0; i < boxPoints.size(); ++i) {
        const Vector side = between(boxPoints[i], cornerAfter(boxPoints, i));
        // The cross product grows towards the inside of the shape, so its minimum is the point
        // farthest out. For a bottom side pointing right it is the lowest point. Leaving out the
        // side's own position shifts all values alike and changes no choice; among equals the
        // first point wins.
        const auto nearest = std::ranges::min_element(patternPoints, {}, [&](MyPoint point) {
            return inwards * cross(side, {point.x, point.y});
        });
        sideTouchIndex.push_back(static_cast<std::size_t>(nearest - patternPoints.begin()));
    }
}

void BoundingBoxes::wrapPattern() {
    findTouchPoints();
    for (std::size_t i = 0; i < sideTouchIndex.size(); ++i) {
        const MyPoint touched = patternPoints[sideTouchIndex[i]];
        movedSides.push_back({touched, moved(touched, between(boxPoints[i], cornerAfter(boxPoints, i)))});
    }
}

void BoundingBoxes::fitTheBox() {
    const std::size_t count = boxPoints.size();
    // Holds unless wrapPattern() has run for this very shape; the corners then stay as they are.
    if (movedSides.size() != count) return;
    for (std::size_t i = 0; i < count; ++i) {
        // Corner i lies where side i - 1 and side i cross, which keeps the corners in their order.
        // Adding count first keeps the unsigned index from going below zero at i = 0.
        const Side& before = movedSides[(i + count - 1) % count];
        boxPoints[i] =
            getLineIntersectionPoints(before.start, before.end, movedSides[i].start, movedSides[i].end).point;
    }
}

void BoundingBoxes::shrinkWrap() {
    findTouchPoints();
    boxPoints.clear();
    for (std::size_t i = 0; i < sideTouchIndex.size(); ++i) {
        // Neighbouring sides often meet the same point. Touches 5, 5, 8, 5 give the corners 5, 8,
        // 5, and dropRepeatedCorners() then removes the last, which equals the first across the
        // wrap.
        if (i == 0 || sideTouchIndex[i] != sideTouchIndex[i - 1])
            boxPoints.push_back(patternPoints[sideTouchIndex[i]]);
    }
    dropRepeatedCorners();
}

void BoundingBoxes::dropRepeatedCorners() {
    std::vector<MyPoint> kept;
    for (std::size_t i = 0; i < boxPoints.size(); ++i)
        if (!pointsEqualPoints(boxPoints[i], cornerAfter(boxPoints, i), 3)) kept.push_back(boxPoints[i]);
    // If all corners coincide, none would be kept, so the list is left alone.
    if (!kept.empty()) boxPoints = std::move(kept);
}

void BoundingBoxes::makeHlineBox(std::span<const MyPoint> hull) {
    loadPattern(hull);
    const auto [left, y, right, maxY] = patternTracker.GetExtents();
    const float half = 0.15F * sewingValues::state.safeAreaHeight;
    boxPoints = {{left, y - half}, {right, y - half}, {right, y + half}, {left, y + half}};
}

void BoundingBoxes::makeVLineBox(std::span<const MyPoint> hull) {
    loadPattern(hull);
    const auto [x, top, maxX, bottom] = patternTracker.GetExtents();
    const float width = 0.3F * patternTracker.getHeight();
    const float room = sewingValues::state.safeAreaWidth;
    const float half = (width > room ? 0.25F * room : width) / 2;
    boxPoints = {{x - half, top}, {x + half, top}, {x + half, bottom}, {x - half, bottom}};
}

// Slant

SlantDefinition BoundingBoxes::makeSlantDefinition() const {
    SlantDefinition slant;
    for (std::size_t side = 0; side < boxPoints.size(); ++side) {
        const float from = boxPoints[side].y;
        const float to = cornerAfter(boxPoints, side).y;
        // A side from y = -1 to y = 3 crosses at 0.25 of its length. A corner right on the axis
        // counts for the side that leaves it, not for the one that arrives, so it is not found
        // twice and the divisor is never zero.
        if (from <= 0 && to > 0) slant.up = {side, from / (from - to)};
        if (from >= 0 && to < 0) slant.down = {side, from / (from - to)};
    }
    return slant;
}

float BoundingBoxes::getSlantAngle(std::span<const MyPoint> placed, const SlantDefinition& slant) {
    // Also catches an empty shape, as the side numbers start at 0.
    if (std::max(slant.down.side, slant.up.side) >= placed.size()) return 0;
    const auto onPlaced = [placed](SlantDefinition::Crossing at) {
        return getNewSegmentByPercent(placed[at.side], cornerAfter(placed, at.side), at.fraction);
    };
    return toSingle(getAnglePoints(onPlaced(slant.down), onPlaced(slant.up)));
}

// Drawing

void BoundingBoxes::plot(platform::Picture& picture, std::vector<MyPoint> path, int colour,
                         bool close) const {
    if (path.empty()) return;
    const platform::Scale& area = picture.scale();
    const float height = patternTracker.getHeight();
    // The scale comes from the pattern whatever path is drawn, so that pattern, box and sides lie
    // correctly over each other. A flat pattern is scaled by its width instead, taken as at least
    // 1.
    const double scale =
        0.5 * area.height / (height > 0 ? height : std::max(patternTracker.getWidth(), 1.0F));
    for (MyPoint& point : path)
        point = toPoint(point.x * scale + area.width / 2, point.y * scale + area.height / 2);
    PointListUtils::plotPointArray(picture, path, {.colour = colour, .close = close});
}

void BoundingBoxes::PlotPattern(platform::Picture& picture) const {
    plot(picture, patternPoints, plotColours::blue, false);
}

void BoundingBoxes::plotBox(platform::Picture& picture) const {
    plot(picture, boxPoints, plotColours::guide, true);
}

void BoundingBoxes::plotClosestSegs(platform::Picture& picture) const {
    for (const Side& side : movedSides)
        plot(picture, {side.start, side.end}, MyColors::scaledGray(80), false);
}
