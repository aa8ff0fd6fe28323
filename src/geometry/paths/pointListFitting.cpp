/*
 * Works out one scale for both directions, so proportions stay, and moves the centre of a list's
 * box to the centre of the target. Text lists go through changePlaces, which applies a function to
 * the places; paths go through a transform directly. The functions that unite boxes feed corner
 * texts into one ExtentsTracker through widen, which fitPointListInBox uses as well.
 */
#include "geometry/paths/pointListFitting.h"

#include "core/records/listHelpers.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListExtents.h"
#include "geometry/paths/pointListPlaces.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/transform.h"

#include <algorithm>

namespace PointListUtils {

namespace {

// The scale that makes a size take up `share` of a room's height, or of its width when it has no height or
// would become wider than `widest`.
float fittingScale(float width, float height, float roomWidth, float roomHeight, float share, float widest) {
    // A list of 200 by 50 in a room of 100 by 100, with share 0.9 and widest 90, gets 1.8 by
    // height; that would make it 360 wide, so the width decides and gives 0.45. Without width and
    // height the result is 0, which would collapse a path into one place, so callers rule that
    // case out first.
    const float byHeight = height == 0 ? 0 : share * roomHeight / height;
    if (width == 0 || (height != 0 && width * byHeight <= widest)) return byHeight;
    return share * roomWidth / width;
}

transform scaledAbout(MyPoint centre, float scale, float newX, float newY) {
    transform fitting;
    fitting.resetTransform();
    // The order matters: the centre goes to the origin first, so that scaling leaves it there, and
    // only then to its new place. With centre 10,10, scale 2 and target 50,50, the point 12,10
    // lands on 54,50.
    fitting.SetTranslateMatrix(-centre.x, -centre.y);
    fitting.SetScaleMatrix(scale, scale);
    fitting.SetTranslateMatrix(newX, newY);
    return fitting;
}

void widen(ExtentsTracker& box, std::string_view extents) {
    const auto corners = text::split(extents, ":");
    // Takes at most two corners and makes do with fewer; one that is not a place is passed over.
    for (std::size_t i = 0; i < std::min<std::size_t>(corners.size(), 2); ++i) {
        MyPoint corner;
        corner.toObject(corners[i]);
        if (isPlace(corner)) box.updatePointExtents(corner);
    }
}

}  // namespace

std::string fitPointListInBox(std::string_view list, float left, float top, float width, float height,
                              float margin) {
    ExtentsTracker extents;
    extents.init();
    widen(extents, getListExtentsText(list));
    const auto sides = extents.getSides();
    const float listWidth = numbers::roundTo(sides.width, 3);
    const float listHeight = numbers::roundTo(sides.height, 3);
    // Tested after rounding, so a list that measures 0.0004 both ways counts as having no size. An
    // empty list gets here as "0,0:0,0" and fails too.
    if (listWidth < 0 || (listWidth == 0 && listHeight == 0)) return "FALSE";

    const float share = 1 - margin;
    // The free margin holds for both directions, since the widest allowed is the same share of the
    // width.
    const float scale = fittingScale(listWidth, listHeight, width, height, share, share * width);
    const auto fitting =
        scaledAbout(extents.getCenterPoint(), scale, left + width * 0.5F, top + height * 0.5F);
    const auto fitted = changePlaces(
        list, ':', [&fitting](MyPoint point) { return fitting.transformToNewPoint(point.x, point.y); });
    return text::replaceAll(text::replaceAll(fitted, ":#:", "#"), ":%:", "%");
}

void fitPathToPicture(std::vector<MyPoint>& path, float width, float height, float fraction) {
    const auto extents = ExtentsTracker::of(path);
    const float pathWidth = extents.getWidth();
    const float pathHeight = extents.getHeight();
    const bool hasSize = pathWidth != 0 || pathHeight != 0;
    // Here the limit is the full width, not the fraction of it: a path of 100 by 70 in a picture
    // of 100 by 100 with fraction 0.6 keeps its scale by height, although it becomes about 86
    // wide.
    const float scale = hasSize ? fittingScale(pathWidth, pathHeight, width, height, fraction, width) : 1;
    scaledAbout(extents.getCenterPoint(), scale, width * 0.5F, height * 0.5F).transformPoints(path);
}

std::string fitListToPicture(std::string_view list, float width, float height, float fraction) {
    auto path = pointListToArray(list);
    fitPathToPicture(path, width, height, fraction);
    return pointArrayToList(path, -1, 0, 0, true);
}

std::string scalePointList(std::string_view list, float factor) {
    return changePlaces(list, ':', [factor](MyPoint point) {
        return MyMath::toPoint(double{point.x} * factor, double{point.y} * factor);
    });
}

std::string shiftAndScaleList(std::string_view list, float scale, float originX, float originY,
                              int decimals) {
    const char delimiter = list.find(':') == std::string_view::npos ? ' ' : ':';
    return changePlaces(list, delimiter, [=](MyPoint point) {
        // Shifts before it scales: with origin 10,10 and scale 2, the point 12,15 becomes 4,10.
        // Rounding comes last, so its error is not scaled up.
        const MyPoint scaled =
            MyMath::toPoint((double{point.x} - originX) * scale, (double{point.y} - originY) * scale);
        return MyPoint{numbers::roundTo(scaled.x, decimals), numbers::roundTo(scaled.y, decimals)};
    });
}

std::string getItemsExtents(const std::vector<std::string>& items, std::string_view indexList) {
    std::vector<int> indexes;
    Utils::parseIntegerList(indexList, indexes);
    ExtentsTracker box;
    box.init();
    for (const int index : indexes) {
        // Indexes outside the items are passed over, and one that is listed twice changes nothing.
        if (index >= 0 && index < static_cast<int>(items.size())) widen(box, items[index]);
    }
    return box.minPoint() + ':' + box.maxPoint();
}

std::string mergeExtentsTexts(std::string_view text, std::string_view delimiter) {
    ExtentsTracker box;
    box.init();
    text::forEachPiece(text, delimiter, [&box](std::string_view extents) { widen(box, extents); });
    return box.minPoint() + ':' + box.maxPoint();
}

}  // namespace PointListUtils
