/*
 * Reads a list into points, has an ExtentsTracker measure them and writes the result as text in
 * the form the caller picks.
 */
#include "geometry/paths/pointListExtents.h"

#include "core/text/numbers.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"

#include <algorithm>

namespace PointListUtils {

// The point comes by value, so a caller may pass one of the two corners itself: minPoint changes
// before maxPoint is worked out.
void updateMinMaxPoints(MyPoint& minPoint, MyPoint& maxPoint, MyPoint point) {
    if (isPenUp(point) || point.x == noMinimum) return;
    minPoint = {std::min(minPoint.x, point.x), std::min(minPoint.y, point.y)};
    maxPoint = {std::max(maxPoint.x, point.x), std::max(maxPoint.y, point.y)};
}

std::string getPointListExtents(std::string_view text, std::string_view mode) {
    const auto extents = ExtentsTracker::of(pointListToArray(text));
    if (mode == "POINTS") return extents.minPoint() + ':' + extents.maxPoint();
    if (mode == "BOX") return extents.getFourCorners();
    if (mode == "BOXCLOSED") return extents.getFourCorners() + ':' + extents.minPoint();
    if (mode != "DIMS") return {};
    const auto [width, height] = extents.getSides();
    return numbers::toText(width) + ':' + numbers::toText(height) + ':' + extents.getCenterPointString();
}

std::string getListExtentsText(std::string_view text) {
    return text.empty() ? "0,0:0,0" : getPointListExtents(text, "POINTS");
}

std::string pointListToArrayExtents(std::string_view text, std::vector<MyPoint>& points, bool removeBreaks) {
    auto read = pointListToArray(text);
    // Goes before the count, so a point and a break are too few here, yet pass as two entries when
    // breaks stay.
    if (removeBreaks) std::erase_if(read, [](const MyPoint& point) { return !isPlace(point); });
    if (read.size() < 2) return "NULL";
    // The caller's array is replaced only past the check, and it is measured from here on because
    // the move has emptied the local one.
    points = std::move(read);
    return ExtentsTracker::of(points).toString();
}

}  // namespace PointListUtils
