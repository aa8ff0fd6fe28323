/*
 * Holds the points of one drawing, reads and writes it as text, and draws it. The number of points
 * decides the form: one is a ring, two are a plain line that is neither scaled, closed nor filled,
 * and three or more are a polygon. A fill spreads through the picture from innerPoint, so the
 * outline has to be drawn first. Adding, removing or transforming points leaves innerPoint as it
 * was; makeInnerPoint() finds it anew.
 */
#include "regions/marking/fillPoly.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "platform/picture.h"

#include <algorithm>
#include <utility>

using platform::Picture;

namespace {

void drawRing(Picture& picture, MyPoint point, int colour) {
    constexpr double twips = 30;
    if (!isPlace(point) || picture.width() <= 0) return;
    // Converts a fixed size into the picture's units, so the ring looks equally large at any
    // scale. With a scale width of 10 and a picture width of 3000 the radius is 0.1.
    picture.drawCircle(point.x, point.y, MyMath::toSingle(twips * picture.scale().width / picture.width()),
                       colour);
}

void flood(Picture& picture, QPoint seed, int colour) {
    // The fill style is put back afterwards; the fill colour stays as set here.
    const auto style = std::exchange(picture.fillStyle, platform::FillStyle::solid);
    picture.fillColour = colour;
    picture.fillSurface(seed);
    picture.fillStyle = style;
}

}  // namespace

void fillPoly::closePoly() {
    if (!polyPoints.empty()) addPoint(polyPoints.front().x, polyPoints.front().y);
}

void fillPoly::loadPointList(std::string_view list) {
    polyPoints = PointListUtils::pointListToArray(list);
    // Entries that are no place, such as breaks, are dropped, so the list becomes one unbroken
    // line.
    std::erase_if(polyPoints, [](const MyPoint& point) { return !isPlace(point); });
}

void fillPoly::removePoint() {
    if (!polyPoints.empty()) polyPoints.pop_back();
}

void fillPoly::clear() {
    name.clear();
    isSelected = false;
    polyPoints.clear();
}

void fillPoly::makeInnerPoint() {
    innerPoint.reset();
    if (polyPoints.size() < 3) return;
    const auto beside = [this](bool mirror) {
        constexpr float distance = 0.2F;
        const auto bisector = MyMath::getPerpBisectorPoints(polyPoints[0], polyPoints[1], mirror);
        return MyMath::getNewSegmentByLength(bisector.centre, bisector.second, distance);
    };
    // Tries the point 0.2 from the middle of the first side on one hand, and takes the other hand
    // if that one is not in the polygon. For a first side from (0,0) to (4,0) the two are (2,0.2)
    // and (2,-0.2).
    innerPoint = beside(!MyMath::pointInPolygon(polyPoints, beside(false)));
}

std::optional<MyPoint> fillPoly::getClosestPoint(float x, float y) const {
    // The minimum of an empty range is undefined, so this has to come first.
    if (polyPoints.empty()) return {};
    return std::ranges::min(polyPoints, {}, [=](MyPoint point) {
        return MyMath::distancePoints(point, {x, y});
    });
}

std::string fillPoly::pointList() const {
    return PointListUtils::pointArrayToList(polyPoints);
}

std::string fillPoly::toString() const {
    return name + (isSelected ? ":TRUE:" : ":FALSE:") + (innerPoint ? innerPoint->toString() : "") + ':' +
           pointList();
}

void fillPoly::toObject(std::string_view text, float scale, float offsetX, float offsetY) {
    // Cuts the text up to the next colon off its front, and the colon with it. The min() keeps the
    // cut within the text when no colon follows.
    const auto takeField = [&text] {
        const auto field = text.substr(0, text.find(':'));
        text.remove_prefix(std::min(field.size() + 1, text.size()));
        return field;
    };
    name = takeField();
    // A text that holds only a name leaves the selection as it was.
    if (!text.empty()) isSelected = takeField() == "TRUE";
    MyPoint inner;
    inner.toObject(takeField());
    innerPoint = isPlace(inner) ? std::optional(inner) : std::nullopt;
    // Whatever is left is the point list, colons included: of "a:TRUE:1,2:3,4:5,6" that is
    // "3,4:5,6".
    loadPointList(text);
    transformPoints(scale, offsetX, offsetY);
}

void fillPoly::transformPoints(float scale, float offsetX, float offsetY) {
    for (MyPoint& point : polyPoints)
        point = {point.x * scale + offsetX, point.y * scale + offsetY};
}

int fillPoly::colourIn(const Look& look) const {
    if (!look.fill || polyPoints.size() < 3) return look.lineColour;
    return isSelected ? look.fill->selectedColour : look.fill->otherColour;
}

void fillPoly::drawPoly(Picture& picture, const Look& look) const {
    if (polyPoints.empty()) return;
    if (polyPoints.size() == 1) return drawRing(picture, polyPoints.front(), look.lineColour);
    const bool isPolygon = polyPoints.size() > 2;
    const float scale = isPolygon ? look.scale : 1;
    const bool isClosed = isPolygon && look.closeLoop;
    std::vector<platform::Line> sides;
    // A closed loop takes one step more, and the remainder leads it back to the start: with four
    // points the last side runs from point 3 to point 0.
    for (std::size_t i = 1; i < polyPoints.size() + isClosed; ++i) {
        const MyPoint from = polyPoints[i - 1].scaled(scale, scale);
        const MyPoint to = polyPoints[i % polyPoints.size()].scaled(scale, scale);
        sides.push_back({from.x, from.y, to.x, to.y});
    }
    picture.drawLines(sides, colourIn(look));
    // Comes after the sides, since the flood needs the outline in the picture to stop it. The
    // scaled point is used directly as a pixel.
    if (isClosed && look.fill && innerPoint)
        flood(picture, {numbers::toInt32(innerPoint->x * scale), numbers::toInt32(innerPoint->y * scale)},
              colourIn(look));
}

void fillPoly::drawPolyPoints(Picture& picture, const Look& look) const {
    if (polyPoints.size() < 3) return drawPoly(picture, look);
    for (const MyPoint& point : polyPoints)
        drawRing(picture, point, colourIn(look));
}

void fillPoly::fillPolygon(Picture& picture, int colour, float scale) const {
    // Unlike the fill in drawPoly(), this converts the scaled point from the picture's units to
    // pixels.
    if (innerPoint) flood(picture, picture.toPixel(innerPoint->x * scale, innerPoint->y * scale), colour);
}
