/*
 * Keeps a list of points and draws it as a marker. A list that is not empty is itself the lock, so
 * there is no flag to keep in step.
 */
#include "sewing/placing/BlockMarker.h"

#include "geometry/paths/pointListDrawing.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotDisplay.h"
#include "sewing/placing/PlacementPoints.h"

void BlockMarker::blockMarkerClose(MyPoint point) {
    blockMarkerAdd(point);
    // Points A and B closed with C become A, B, C, A; two points stay an open line.
    if (blockMarkerPoints.size() > 2) blockMarkerAdd(blockMarkerPoints.front());
}

void BlockMarker::blockMarkerRemove() {
    // The check is needed because pop_back() on an empty vector is undefined.
    if (blockLockOn()) blockMarkerPoints.pop_back();
}

void BlockMarker::blockSnapShot() {
    if (blockLockOn()) return blockMarkerClear();
    blockMarkerPoints = PlacementPoints::shared().outline(SewParameters::shared().placementMethod);
    if (blockMarkerPoints.size() > 2) blockMarkerAdd(blockMarkerPoints.front());
}

void BlockMarker::blockMarkerDraw(platform::Picture& picture) const {
    constexpr int colour = plotColours::trim;
    // A single point has no line to draw, so it is shown as an end point.
    if (blockMarkerPoints.size() == 1) drawEndPoint(picture, blockMarkerPoints.front(), colour, 1, true);
    if (blockMarkerPoints.size() > 1)
        PointListUtils::plotPointArray(picture, blockMarkerPoints, {.colour = colour, .drawWidth = 2});
}
