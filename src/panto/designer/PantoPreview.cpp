/*
 * Shows one pattern repeated in rows and columns. The constructor scales the points to a common
 * unit about the origin and works out how far apart the copies stand; drawPreview then fills the
 * picture with copies at those distances. A pattern without extent leaves unitPoints empty, which
 * drawPreview checks before it draws.
 */
#include "panto/designer/PantoPreview.h"

#include "geometry/paths/patternEnds.h"
#include "panto/common/repeatDrawing.h"
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

PantoPreview::PantoPreview(std::vector<MyPoint> previewPoints) {
    const auto extents = ExtentsTracker::of(previewPoints);
    const auto [width, height] = extents.getSides();
    // A very tall one is measured by its height.
    const float unit = height * 0.1F > width ? height : width;
    // Written as a negation so that a unit that is not a number is turned away as well.
    if (previewPoints.empty() || !(unit > 0)) return;
    const auto [start, end] = patternEnds(previewPoints);
    // Reflections are worked out, and come back a hair beside the height of what was drawn.
    const bool endsAreLevel = std::fabs(start.y - end.y) <= 0.001F * unit;
    const MyPoint centre = extents.getCenterPoint();
    unitPoints = std::move(previewPoints);
    for (MyPoint& point : unitPoints)
        point =
            isPlace(point) ? MyPoint{(point.x - centre.x) / unit, (point.y - centre.y) / unit} : breakPoint;
    repeatWidth = std::fabs(end.x - start.x) / unit;
    continuous = repeatWidth >= 0.1F && endsAreLevel;
    if (repeatWidth < 0.1F) repeatWidth = width / unit;
    if (repeatWidth < 0.01F) repeatWidth = 0.25F;
    previewRowHeight = std::max(height / unit, 0.25F);
}

void PantoPreview::drawPreview(platform::Picture& picture) const {
    const double across = sizeIndex + 0.1;
    const double down = across * picture.pixelHeight() / std::max(1, picture.pixelWidth());
    picture.cls();
    picture.setScale({-across / 2, -down / 2, across, down});
    if (unitPoints.empty()) return;
    // With sizeIndex 3 and a repeat of 1, across is 3.1 and the reach is 1 + 1 = 2, so columns -2
    // to 2 are drawn and the edges stay covered.
    const int colReach = static_cast<int>(across / 2 / repeatWidth) + 1;
    const int rowReach = static_cast<int>(down / 2 / previewRowHeight) + 1;
    const auto originOf = [this](int row, int column) {
        // A quarter to either side puts neighbouring rows half a repeat apart.
        const float staggerOffset = !isStaggered ? 0 : row % 2 == 0 ? 0.25F : -0.25F;
        return MyPoint{(static_cast<float>(column) + staggerOffset) * repeatWidth,
                       static_cast<float>(row * previewRowHeight * (1 + rowSpacing))};
    };
    const auto lines = repeatDrawing::thinnedLines(unitPoints, picture);
    std::vector<platform::Line> middle, others;
    for (int row = -rowReach; row <= rowReach; ++row)
        for (int column = -colReach; column <= colReach; ++column)
            repeatDrawing::appendCopy(row == 0 && column == 0 ? middle : others, lines, {1, 1},
                                      originOf(row, column));
    // The middle copy is drawn after the others so that it lies on top.
    repeatDrawing::draw(picture, others, plotColours::paleBlue);
    repeatDrawing::draw(picture, middle, plotColours::blue, 3);
    for (int column = -colReach; column <= colReach; ++column) {
        const float x = originOf(0, column).x;
        drawEndPoint(picture, {x + unitPoints.front().x, unitPoints.front().y}, plotColours::green, 1.8,
                     false);
        drawEndSquare(picture, {x + unitPoints.back().x, unitPoints.back().y}, plotColours::red, 0.7);
    }
}
