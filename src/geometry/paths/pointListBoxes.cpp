/*
 * Answers questions about outlines given as text, turning a list into points only where
 * coordinates are needed; "#" parts one section or box from the next. Nothing is kept between
 * calls.
 */
#include "geometry/paths/pointListBoxes.h"

#include "core/text/text.h"
#include "geometry/lines/crossings.h"
#include "geometry/paths/pointListExtents.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"

#include <vector>

namespace PointListUtils {

std::string getWorkAreaBox() {
    const auto& sewing = sewingValues::state;
    const float width = sewing.safeAreaWidth;
    const float height = sewing.safeAreaHeight;
    return pointArrayToList({{0, 0}, {width, 0}, {width, height}, {0, height}});
}

std::string closePointList(std::string_view list) {
    const auto first = list.substr(0, list.find(':'));
    const auto last = list.substr(list.rfind(':') + 1);
    std::string closed(list);
    // The ends are compared as text, so "1,2" and "1.0,2" count as different. A list without ":"
    // is both its own first and last point and stays as it is.
    if (first != last) closed.append(":").append(first);
    return closed;
}

std::string getSectionExtents(std::string_view list, std::string_view mode) {
    std::vector<std::string> extents;
    // Without this the sections would keep a stray colon at their ends.
    text::forEachPiece(text::replaceAll(list, ":#:", "#"), "#", [&](std::string_view section) {
        extents.push_back(getPointListExtents(section, mode));
    });
    return text::join(extents, "#");
}

bool segmentHitsBoxes(MyPoint p1, MyPoint p2, std::string_view boxes) {
    bool isHit = false;
    text::forEachPiece(boxes, "#", [&](std::string_view box) {
        const auto corners = pointListToArray(box);
        // A box with fewer than two points is passed over.
        if (corners.size() >= 2) isHit |= MyMath::lineRectangleIntersect(p1, p2, corners[0], corners[1]);
    });
    return isHit;
}

}  // namespace PointListUtils
