/*
 * Leads from a sewn zone to the placing of the next one. zoneFinished() advances the current zone,
 * has marks stitched if that tool is on, guides the moving of the fabric and then loads the new
 * zone for placement. In between, the current zone is already the next one while the placement is
 * still the old one, which the marking and the anchor rely on. Backing out of the marking returns
 * to the sewn zone.
 */
#include "sewing/zones/zoneFinished.h"

#include "carriage/control/motors.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/preferences.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

#include <QScopedValueRollback>

using TsUtilities::tsMessageBox;

namespace {

/// False when the quilter has backed out.
bool markNextZone(ZoneAddress sewn, const std::string& zoneScreen) {
    const auto& show = zoneDialogs::screens.markNextZone;
    // Only "CANCEL" counts as backing out, so a zone without marks goes on like one whose marks
    // are done. The same holds when no screen has been registered.
    const bool isCancelled = show && show(sewn, zoneScreen) == "CANCEL";
    ZonePlacementCapture::addLine("");
    return !isCancelled;
}

/// All is as it was, so that the marks can be made later without sewing the zone again.
void goBackTo(ZoneAddress sewn, const std::string& frontPanel) {
    // The rollback restores the resume index when this function ends, whatever the calls below do
    // to it.
    const QScopedValueRollback resumeIndex(sewingRun::state.resumeIndex);
    currentZone::state.zone = sewn;
    ZoneStatusManager::getZoneScreen();  // for its fill method
    rvControlPanelProcs::disengageMotors();
    rvQuiltTransformations::updatePlacement();
    TsUtilities::showFrontPanel(frontPanel);
    sewingView::shown().restartIdleWatch();
}

// Without hints the answer is yes and nothing is asked. With them, "No" or "Cancel" brings a
// second question, in which only "Yes" still leads to the move.
bool wantsToBeShown() {
    if (!preferences::state.zoneMarkingHintsOn) return true;
    const std::string answer = tsMessageBox("FILE:Move Fabric Instructions", "", "OK");
    if (answer == "No" || answer == "Cancel")
        return tsMessageBox("FILE:Move Fabric Instructions 2b", "", "OK") == "Yes";
    return zoneDialogs::isAgreed(answer);
}

void moveTheFabric() {
    // The carriage moves only if the quilter agreed, and the fabric messages appear only if it was
    // not left on the way.
    if (!wantsToBeShown() || !zoneAnchor::moveToAnchorPosition()) return;
    // The label fills the placeholder in the message text. For zone 5 it is "REPLACE:##,5A".
    const std::string label =
        "REPLACE:##," + numbers::toText(zoneQuilt::shared().getZoneNumber(currentZone::state.zone)) + "A";
    if (preferences::state.zoneMarkingHintsOn) {
        tsMessageBox("FILE:Move Fabric Instructions 2a", label, "OK");
        tsMessageBox("FILE:Done Moving Fabric", label, "OK");
    } else {
        tsMessageBox("FILE:Move Fabric", label, "OK");
    }
}

// Makes the current zone the pattern to be placed. From here on the placement belongs to the new
// zone, so everything that needs the old one must have been done.
void loadForPlacing(const std::string& zoneScreen) {
    const ZoneAddress at = currentZone::state.zone;
    SewnJob::beginPart();
    ZonePlacing::shared().setZoneDims();
    ZoneStatusManager::patternRow("RESET");
    plotObject::shared().loadZoneData(at.row, at.col, 0, 0, true);
    ZoneStatusManager::state.buttonEnables = "ANCHOR";

    // Zone borders flow from left to right even when the zone screen runs the other way.
    const bool isBorder = SewParameters::shared().placementMethod == "Zone Border";
    rvQuiltTransformations::setPatternFlow(
        !isBorder && ZoneStatusManager::runsRightToLeft(zoneScreen) ? "RIGHTTOLEFT" : "LEFTTORIGHT");
    rvQuiltTransformations::updatePlacement();
    sewingView::shown().updateZoneNumber();
    rvControlPanelProcs::disengageMotors();
    TsUtilities::showFrontPanel("Placement");
}

}  // namespace

void rvControlPanelProcs::zoneFinished(std::string_view zoneText) {
    const std::string frontPanel = sewingView::shown().currentFrontPanel();
    TsUtilities::restoreSafeAreaHeight();
    // The address has to be taken before advanceToNextZone() changes it, since both the marking
    // and goBackTo() need the zone just sewn.
    const ZoneAddress sewn = currentZone::state.zone;
    const std::string step =
        zoneText.empty() ? ZoneStatusManager::advanceToNextZone() : std::string(zoneText);
    if (step == "DONE" && tsMessageBox("FILE:Zone Finished", "Zone Finished", "OK") == "Yes")
        zoneFlow::state.goHomeRequested = true;
    // Only "OK" and "BYPASS" lead to a new placement. After "DONE" nothing is loaded, and at most
    // the way home is requested.
    if (step != "OK" && step != "BYPASS") return;

    const std::string zoneScreen = ZoneStatusManager::getZoneScreen();
    if (step == "BYPASS") {
        TsUtilities::showFrontPanel("Placement");  // its hint stands behind the question
        // At the default address no fabric move is offered.
        if (currentZone::state.zone != ZoneAddress{} &&
            tsMessageBox("FILE:Show Move Fabric", "", "OK") == "Yes")
            moveTheFabric();
    } else if (preferences::state.markNextZoneToolOn) {
        if (!markNextZone(sewn, zoneScreen)) return goBackTo(sewn, frontPanel);
        moveTheFabric();
    }
    sewingView::shown().restartIdleWatch();
    loadForPlacing(zoneScreen);
    PlacementManager::tellOfEndedRegions("zone");
}

void TsUtilities::restoreSafeAreaHeight() {
    auto& area = sewingValues::state;
    // A saved height of 0 or less means that none was saved. The saved value is not cleared, so a
    // second call finds both heights equal and does nothing.
    if (area.savedSafeAreaHeight <= 0 || area.safeAreaHeight == area.savedSafeAreaHeight) return;
    area.safeAreaHeight = area.savedSafeAreaHeight;
    // The plot area and the placement were worked out with the other height, so both are renewed
    // after the change.
    plotObject::shared().loadArea(0, 0, area.safeAreaWidth, area.safeAreaHeight);
    rvQuiltTransformations::updatePlacement();
}
