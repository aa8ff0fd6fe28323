/*
 * Keeps the place in a zoned design, as a current zone and a pattern row within it, and names the
 * screen by which that zone is placed. init has to run first, since it fills the status list and
 * puts both back to the start. After that advanceToNextZone moves the zone and patternRow the row,
 * while getZoneScreen works from the current zone and also writes to the shared SewParameters.
 */
#include "sewing/zones/ZoneStatusManager.h"

#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "core/asking/messageBox.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"

#include <algorithm>

namespace ZoneStatusManager {

namespace {

std::string borderEdge() {
    return activeJob::state.activeJobType == activeJob::zonedBottomBorder ? "Bottom" : "Top";
}

std::string borderScreen(int index, int count) {
    // Of three zones the first is " Left", the second " Next" and the third " Right"; a single one
    // gets no word.
    const char* piece = count == 1 ? "" : index == 0 ? " Left" : index == count - 1 ? " Right" : " Next";
    return "Zone Border - " + borderEdge() + piece + ".txt";
}

const char* fillMethodOf(ZoneAddress at, int count) {
    if (at.row == 0) return at.col == 0 ? "Top Left" : "Next Right Top";
    // Odd rows then start at the right: in row 1 with three zones, column 2 is "Down Right Side"
    // and columns 1 and 0 are "Next Left". Row 2 starts at column 0 again.
    if (at.row % 2 == 1 && ZoneSettings::startPosition() == "ALTERNATE")
        return at.col == count - 1 ? "Down Right Side" : "Next Left";
    return at.col == 0 ? "Down Left Side" : "Next Right";
}

int lastPatternRow() {
    return zoneQuilt::shared().getPatternRows(currentZone::state.zone);
}

}  // namespace

void init(bool showPlacement) {
    const zoneQuilt& zones = zoneQuilt::shared();
    // addRow only appends, so without this the rows of the design before would stay in the list.
    state = {};
    state.buttonEnables = "ANCHOR";
    for (int row = 0; row < zones.getZoneRowCount(); ++row)
        state.statusList.addRow(zones.getZoneRowInitStatus(row));
    currentZone::state.zone = {};

    const bool isBorder = TsUtilities::isBorderZoneJob();
    SewParameters::shared().placementMethod = isBorder ? "Zone Border" : "Zone";
    SewParameters::shared().fillMethod = borderEdge() + " Left";
    if (showPlacement && !isBorder && activeJob::state.activeJobType != activeJob::pantograph)
        TsUtilities::showFrontPanel("Placement");
}

bool isLastZone() {
    const zoneQuilt& zones = zoneQuilt::shared();
    ZoneAddress later = currentZone::state.zone;
    // getNextZone moves its argument on, so the search runs on a copy. Empty zones do not count as
    // something left.
    while (zones.getNextZone(later) != "DONE")
        if (!zones.zone(later).isEmpty()) return false;
    return true;
}

std::string advanceToNextZone() {
    // Asked before the step, or the current zone would move into empty zones at the end of the
    // design.
    if (isLastZone()) return "DONE";
    zoneQuilt::shared().getNextZone(currentZone::state.zone);
    return "OK";
}

int patternRow(std::string_view command) {
    int& row = state.currentPatternRow;
    const int last = lastPatternRow();
    if (command == "RESET") row = 0;
    if (command == "GETLAST") row = last;
    // The row is raised within the test and set back when it goes too far: from 4 with 4 as the
    // last it becomes 5, then 4 again. "AUTOINCR" leaves before the message, so no box holds it
    // up.
    if ((command == "INCR" || command == "AUTOINCR") && ++row > last) {
        row = last;
        if (command == "AUTOINCR") return static_cast<int>(penUp);
        TsUtilities::tsMessageBox("", "You have reached the last pattern row.", "OK");
    }
    if (command == "DECR" && --row < 0) {
        row = 0;
        TsUtilities::tsMessageBox("", "You have reached the first pattern row.", "OK");
    }
    return row;
}

void reloadAtRow(std::string_view command) {
    // All rows of the zone are there, so the next one brings nothing new.
    if (command == "RESET" && !PlacementManager::reloadPattern()) return;
    patternRow(command);
    rvQuiltTransformations::updatePlacement();
}

bool isLastRow() {
    const std::string& sewMode = ZoneSettings::state.sewMode;
    // A zone is loaded with all its rows, so a run that came to its end has sewn them all.
    return sewingRun::state.resumeIndex == sewingRun::stitchCount() || sewMode == "CONTINUOUS" ||
           sewMode == "BACKANDFORTH" || zoneQuilt::shared().zoneHasVL(currentZone::state.zone) ||
           state.currentPatternRow == lastPatternRow();
}

std::string getZoneScreen() {
    SewParameters& parameters = SewParameters::shared();
    const ZoneAddress at = currentZone::state.zone;
    const int count = zoneQuilt::shared().getZoneCount(at.row);
    // Both must hold: once placementMethod is "Zone", even a border job goes by the corners until
    // "Zone Border" is set again.
    if (parameters.placementMethod == "Zone Border" && TsUtilities::isBorderZoneJob())
        return borderScreen(at.col, count);
    if (ZoneSettings::state.placementMode == "CENTER") return "Zone - Center.txt";
    parameters.placementMethod = "Zone";
    parameters.fillMethod = fillMethodOf(at, count);
    return "Zone - " + parameters.fillMethod + ".txt";
}

bool runsRightToLeft(std::string_view zoneScreen) {
    // These names must match what getZoneScreen builds from the two right-hand words of
    // fillMethodOf.
    return zoneScreen == "Zone - Down Right Side.txt" || zoneScreen == "Zone - Next Left.txt";
}

}  // namespace ZoneStatusManager
