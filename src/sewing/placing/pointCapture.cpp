/*
 * Handles a press of a point button: asks whether edits may be lost, reads the needle's place,
 * stores it as a point and places the pattern anew. The questions and the check of the place come
 * before anything is changed, so a refusal leaves placement and edits as they were. Removing a
 * point and driving to a marked point are separate ways in and ask nothing.
 */
#include "sewing/placing/pointCapture.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "regions/marking/DrawList.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/rvQuiltTransformations.h"

#include <optional>

namespace stitchSupport {

namespace {

bool agreesTo(const std::string& warning) {
    return TsUtilities::tsMessageBox("", warning + "\r\nDo you wish to continue?", "Yes,No") == "Yes";
}

bool mayLoseCompensation() {
    return !PlacementManager::fabCompOn() || agreesTo("This will remove your Fabric Compensation.");
}

/// Whether the quilter gives up what was done to the pattern where it lies now.
bool mayPlaceAnew() {
    // A clipped pattern has one question of its own, and the two below are then not asked. The
    // answer is turned round: true from confirmPlacementReset means that the placement stays.
    if (!plotObject::shared().noctenStitches.empty()) return !Utils::confirmPlacementReset();
    if (!mayLoseCompensation()) return false;
    return !PlacedStitches::ends().nudgesActive() ||
           agreesTo("Warning, this will reset your end point adjustments.");
}

std::optional<MyPoint> placeOfCarriage() {
    const auto needle = rvControlPanelProcs::locateNeedle();
    if (!needle) return {};
    // Rounding comes before the comparison, so a needle at 10.0004 still passes for a safe area 10
    // high. The lower edge is the one limit tested here.
    const MyPoint place{numbers::roundTo(needle->x, 3), numbers::roundTo(needle->y, 3)};
    if (place.y <= sewingValues::state.safeAreaHeight) return place;
    TsUtilities::tsMessageBox("", "The placement cannot be below the Safe Area.", "OK");
    return {};
}

void dropEdits() {
    PlacementManager::clearPostPlacementFlags();
    plotObject::shared().endPointReset = true;
}

// The run is marked ready and the placement as performed before the update, which hands over the
// new stitches and redraws.
void startRunAnew() {
    TsUtilities::setPlacementPerformed(true);
    sewingRun::state.runState = sewingRun::RunState::ready;
    rvQuiltTransformations::updatePlacement();
}

}  // namespace

std::string addPlacementPointAtCarriage(int pointNumber, bool add) {
    if (!mayPlaceAnew()) return {};
    // Button 0 needs no needle position, so this works even when the carriage cannot be located.
    if (pointNumber == 0) {
        dropEdits();
        rvQuiltTransformations::updatePlacement();
        return {};
    }
    const auto place = placeOfCarriage();
    if (!place) return {};
    // Waits until the place is accepted; a refused one costs the quilter no edits.
    dropEdits();
    PlacementPoints& points = PlacementPoints::shared();
    // Set without `add` too, as the guides highlight the point with this number.
    points.lastPointNumber = pointNumber;
    if (!add) {
        TsUtilities::setPlacementPerformed(true);
        return place->toString();
    }
    points.addPoint(SewParameters::shared().placementMethod, pointNumber, place->x, place->y);
    startRunAnew();
    return {};
}

void removePlacementPoint() {
    PlacementPoints& points = PlacementPoints::shared();
    points.removePoint();
    startRunAnew();
    // startRunAnew has just set the flag to true, so with the last point gone it must be taken
    // back afterwards.
    if (points.placementPointCount == 0) TsUtilities::setPlacementPerformed(false);
}

void moveToClosest(float x, float y) {
    const auto target = DrawList::shared().getClosestPoint(x, y);
    if (!target) return;
    // An earlier stop is cleared before the carriage sets off, and stays as it is when there is no
    // point to go to.
    carriageMove::clearStop();
    moveToPlace(*target);
}

}  // namespace stitchSupport
