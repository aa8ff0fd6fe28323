/*
 * Moves the places of a list without touching its breaks, either by a given distance or so that
 * the list sits in the middle of a width, and finds its centroid.
 */
#include "geometry/paths/pointListMoves.h"

#include "core/text/text.h"
#include "geometry/paths/pointListPlaces.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/shapes/arcs.h"

#include <algorithm>
#include <vector>

namespace PointListUtils {

std::string offsetValidPoints(std::string_view list, float dx, float dy) {
    const auto moved = changePlaces(list, ':', [=](MyPoint point) {
        return MyMath::toPoint(double{point.x} + dx, double{point.y} + dy);
    });
    return text::replaceAll(moved, ":#:", "#");
}

std::string centerSectionsHorizontally(std::string_view list, float left, float right) {
    const auto points = pointListToArray(list);
    const auto first = std::find_if(points.begin(), points.end(), isPlace);
    if (first == points.end()) return std::string(list);
    // Trailing breaks are cut off first, so the section that starts after the last remaining break
    // surely holds a place.
    const auto end = std::find_if(points.rbegin(), points.rend(), isPlace).base();
    const auto start = std::find_if(std::make_reverse_iterator(end), points.rend(), isPenUp).base();
    // A section of one point ends where it starts.
    auto last = std::find_if(start, end, isPlace);
    // Takes the section's second place; if there is none, the search gives `end` and the min steps
    // back to the only one.
    last = std::min(std::find_if(last + 1, end, isPlace), end - 1);
    const float span = last->x - first->x;
    // With first x 0, last x 6 and limits 0 and 10, the list moves by 2.
    return offsetValidPoints(list, ((right - left) - span) * 0.5F - first->x, 0);
}

std::string getPointListCentroid(std::string_view list) {
    const MyPoint centroid = MyMath::getCentroid(pointListToArray(list));
    return isPenUp(centroid) ? std::string() : centroid.toString();
}

}  // namespace PointListUtils
