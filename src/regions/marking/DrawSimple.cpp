/*
 * Holds one list of points, fills it from clicks or from text, and gives it back as text, as
 * measures or as a picture. Both loading methods replace the points that were there.
 */
#include "regions/marking/DrawSimple.h"

#include "core/text/numbers.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/marking/fillPoly.h"

void DrawSimple::removePoint() {
    if (!points.empty()) points.pop_back();
}

void DrawSimple::loadPoints(std::string_view line) {
    fillPoly drawing;
    // The parsing is left to a temporary fillPoly, of which only the points are kept.
    drawing.toObject(line);
    points = std::move(drawing.polyPoints);
}

void DrawSimple::clone(std::string_view list) {
    points = PointListUtils::pointListToArray(list);
}

std::string DrawSimple::getPoints() const {
    return PointListUtils::pointArrayToList(points);
}

std::string DrawSimple::getDims() const {
    // Points 1,1 and 5,3 give width 4, height 2 and centre 3,2.
    if (points.empty()) return {};
    const auto extents = ExtentsTracker::of(points);
    return numbers::toText(extents.getWidth()) + ':' + numbers::toText(extents.getHeight()) + ':' +
           extents.getCenterPointString();
}

void DrawSimple::draw(platform::Picture& picture, int colour, int width) const {
    for (const MyPoint point : points)
        point.plotMe(picture, colour, "circle", static_cast<float>(markUnit(picture)), true);
    // Two points stay a single line.
    PointListUtils::plotPointArray(picture, points,
                                   {.colour = colour, .drawWidth = width, .close = points.size() > 2});
}
