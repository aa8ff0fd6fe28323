/*
 * Moves the four placed corners by command and maps the pattern from its own rectangle into them.
 * doFunction takes the text apart, and placeCorner picks a Side, through which one routine for top
 * corners and one for bottom corners serve both left and right. init() has to come first: the
 * origin and size it stores give the locked lengths as well as the fractions that doDistortion
 * looks up in the placed corners.
 */
#include "placement/shaped/zone/PlacementZone.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/Vector.h"
#include "placement/shaped/guides.h"

#include <algorithm>

using MyMath::between;
using MyMath::getNewSegmentByLength;
using MyMath::moved;

// The corners as seen from the side that is touched: the rules for left and right mirror each other.
struct PlacementZone::Side {
    // These refer to the corners in placed, so writing through a const Side still moves the zone.
    MyPoint &top, &bottom;
    MyPoint &otherTop, &otherBottom;
    float outwards;  // in x, on a zone that is not turned
};

namespace {

// At right angles from `to` on the way from `from`: downwards for a way to the right and a positive length.
MyPoint squareFrom(MyPoint from, MyPoint to, float length) {
    // The way is turned by a right angle and scaled to the length: from (0, 0) to (4, 0) with
    // length 3 gives (4, 3), which is below because y grows downwards. A way of no length has no
    // direction, so `to` comes back unchanged instead of a division by zero.
    const auto way = between(from, to);
    return way.length() == 0 ? to : moved(to, {-way.y, way.x}, length / way.length());
}

}  // namespace

PlacementZone::Side PlacementZone::leftSide() {
    return {placed.topLeft, placed.bottomLeft, placed.topRight, placed.bottomRight, -1};
}

PlacementZone::Side PlacementZone::rightSide() {
    return {placed.topRight, placed.bottomRight, placed.topLeft, placed.bottomLeft, 1};
}

void PlacementZone::init(float left, float top, float right, float bottom) {
    origin = {left, top};
    zoneWidth = right - left;
    zoneHeight = bottom - top;
    placed = {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
}

void PlacementZone::doFunction(std::string_view command, std::string_view xy) {
    const auto words = text::split(command, " ");
    MyPoint touch;
    touch.toObject(xy);
    // The first word is not looked at: in "zone toplft anchor" the corner is words[1] and the mode
    // words[2].
    if (words.size() >= 3 && isPlace(touch)) placeCorner(words[1], words[2], touch);
}

void PlacementZone::placeCorner(std::string_view corner, std::string_view mode, MyPoint touch) {
    // The log hears of the command before any corner moves, and also when the corner or mode turns
    // out to be unknown.
    if (logCorner) logCorner("Place " + std::string(corner) + " " + std::string(mode), touch.x, touch.y);
    if (corner == "toplft") placeTopCorner(leftSide(), mode, touch);
    if (corner == "toprgt") placeTopCorner(rightSide(), mode, touch);
    if (corner == "btmlft") placeBottomCorner(leftSide(), mode, touch);
    if (corner == "btmrgt") placeBottomCorner(rightSide(), mode, touch);
    // The mode plays no part here. A touch at x = 10 with a width of 4 lays the zone from 8 to 12.
    if (corner == "center") layDown(touch.x - zoneWidth * 0.5, touch.x + zoneWidth * 0.5, touch.y);
}

void PlacementZone::layDown(double left, double right, float top) {
    const double bottom = double{top} + zoneHeight;
    placed = {MyMath::toPoint(left, top), MyMath::toPoint(right, top), MyMath::toPoint(right, bottom),
              MyMath::toPoint(left, bottom)};
}

void PlacementZone::placeTopCorner(const Side& side, std::string_view mode, MyPoint touch) {
    if (mode == "anchor") {
        // Touching the left corner at x = 2 with a width of 5 puts the other at 7; touching the
        // right one at 7 puts it at 2. layDown wants the smaller x first, hence min and max.
        const float otherX = touch.x - side.outwards * zoneWidth;
        layDown(std::min(touch.x, otherX), std::max(touch.x, otherX), touch.y);
        return;
    }
    if (mode != "slant" && mode != "free") return;
    // The other top corner is the fixed point. With the width locked, the touch gives the
    // direction and zoneWidth the distance.
    side.top = lockWidth ? getNewSegmentByLength(side.otherTop, touch, zoneWidth) : touch;
    if (mode == "slant") {
        // Seen from the left side the top edge runs to the left, which would turn the square
        // upwards; the sign of outwards brings it down again. The side edge is then copied to the
        // other side, so it has to be finished first. The height is kept here whether it is locked
        // or not.
        side.bottom = squareFrom(side.otherTop, side.top, side.outwards * zoneHeight);
        side.otherBottom = moved(side.otherTop, between(side.top, side.bottom));
    } else if (lockWidth && lockHeight) {
        // Copying the opposite edge keeps both lengths at once: the zone becomes a parallelogram
        // and the other bottom corner stays where it is.
        side.bottom = moved(side.top, between(side.otherTop, side.otherBottom));
    } else if (lockHeight) {
        // The bottom corner keeps its direction from the new top corner and is drawn in or out to
        // the full height. With the height unlocked it does not move at all.
        side.bottom = getNewSegmentByLength(side.top, side.bottom, zoneHeight);
    }
}

void PlacementZone::placeBottomCorner(const Side& side, std::string_view mode, MyPoint touch) {
    if (mode == "solo") side.bottom = touch;
    if (mode == "slave") placeCaptiveCorner(side, touch);
    if (mode != "slant" && mode != "free") return;
    // Here the top corner on the same side is the fixed point, so the other top corner has to
    // follow in a slant.
    side.bottom = lockHeight ? getNewSegmentByLength(side.top, touch, zoneHeight) : touch;
    if (mode == "slant") {
        // On the right side, a top at (4, 0), a bottom at (4, 3) and a width of 4 put the other
        // bottom at (0, 3) and then the other top at (0, 0).
        side.otherBottom = squareFrom(side.top, side.bottom, side.outwards * zoneWidth);
        side.otherTop = moved(side.otherBottom, between(side.bottom, side.top));
    } else if (lockWidth && lockHeight) {
        side.otherBottom = moved(side.bottom, between(side.top, side.otherTop));
    } else if (lockWidth) {
        side.otherBottom = getNewSegmentByLength(side.bottom, side.otherBottom, zoneWidth);
    }
}

void PlacementZone::placeCaptiveCorner(const Side& side, MyPoint touch) const {
    if (lockWidth && lockHeight) {
        // With both lengths locked and three corners fixed, the parallelogram leaves one place for
        // the fourth, so the touch is ignored. If the corner is already there, nothing visible
        // would happen, and the message explains why.
        const MyPoint corner = moved(side.otherBottom, between(side.otherTop, side.top));
        if (MyMath::distancePoints(side.bottom, corner) < 0.05) {
            TsUtilities::tsMessageBox(
                "", "This button may appear inoperable when both the height and width are locked", "OK");
        }
        side.bottom = corner;
    } else if (lockWidth) {
        // A single lock measures from the neighbour on that edge: the other bottom corner for the
        // width, the top corner for the height.
        side.bottom = getNewSegmentByLength(side.otherBottom, touch, zoneWidth);
    } else {
        side.bottom = lockHeight ? getNewSegmentByLength(side.top, touch, zoneHeight) : touch;
    }
}

std::array<MyPoint, 4> PlacementZone::placedCorners() const {
    return {placed.topLeft, placed.topRight, placed.bottomRight, placed.bottomLeft};
}

void PlacementZone::getTransform(std::span<MyPoint> placementPoints) const {
    // The copy does not check the length: the span must have room for four points.
    std::ranges::copy(placedCorners(), placementPoints.begin());
}

std::string PlacementZone::getZonePointList() const {
    const auto corners = placedCorners();
    return PointListUtils::pointArrayToList({corners.begin(), corners.end()});
}

float PlacementZone::getZoneTopCenterX() const {
    return MyMath::averagePoints(placed.topLeft, placed.topRight).x;
}

void PlacementZone::doDistortion(std::span<const PlotLine> pattern, std::vector<PlotLine>& result) const {
    // A zone without width or height gets the factor 0, so its points fall on the left or top edge
    // instead of being divided by zero.
    const double perWidth = zoneWidth == 0 ? 0 : 1.0 / zoneWidth;
    const double perHeight = zoneHeight == 0 ? 0 : 1.0 / zoneHeight;
    const auto place = [&](MyPoint point) {
        // With the origin at x = 2 and a width of 8, a point at x = 4 lies at the fraction 0.25.
        return placed.at((double{point.x} - origin.x) * perWidth, (double{point.y} - origin.y) * perHeight);
    };
    // This empties the result before the pattern is read, so the pattern must not be a view of
    // that same vector.
    result.clear();
    result.reserve(pattern.size());
    MyPoint end;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        // Where a line starts exactly at the end of the last, that end is used again, which saves
        // a mapping and keeps the joint closed.
        const bool isJoined = i > 0 && pattern[i].start() == pattern[i - 1].end();
        const MyPoint start = isJoined ? end : place(pattern[i].start());
        end = place(pattern[i].end());
        result.push_back({start.x, start.y, end.x, end.y});
    }
}

void PlacementZone::drawZoneBorder(platform::Picture& picture, int colour) const {
    guides::drawOutline(picture, placedCorners(), colour);
}

void PlacementZone::drawCornerLabels(platform::Picture& picture, int hilitePoint,
                                     std::string_view placementMode) const {
    using enum guides::Compass;
    constexpr double distance =
        0.35;  // a zone may reach to the edge of the safe area, and the picture ends there
    if (placementMode == "CENTER") {
        guides::printLetter(picture, 'A', MyMath::averagePoints(placed.topLeft, placed.topRight), northEast,
                            distance);
        return;
    }
    // The letters go clockwise from the top left. In both orders C ends up below A and D below B.
    const std::string_view letters = hilitePoint == 1 ? "ABDC" : "BACD";
    guides::printLetter(picture, letters[0], placed.topLeft, northWest, distance);
    guides::printLetter(picture, letters[1], placed.topRight, northEast, distance);
    guides::printLetter(picture, letters[2], placed.bottomRight, southEast, distance);
    guides::printLetter(picture, letters[3], placed.bottomLeft, southWest, distance);
}
