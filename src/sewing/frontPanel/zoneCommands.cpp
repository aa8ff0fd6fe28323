// The commands by which a zone or a piece of a border is placed, and those that lead on to the next one.
#include "carriage/control/SewingView.h"
#include "carriage/control/ZonePlacementCapture.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacingView.h"
#include "sewing/placing/pointCapture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/ZonePlacing.h"
#include "sewing/run/sewingRun.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/zoneFinished.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/model/currentZone.h"

#include <utility>

namespace frontPanel {

namespace {

struct ZoneCorner {
    const char* word;
    int pointNumber;
    const char* nextEnables;
};

constexpr ZoneCorner zoneCorners[] = {{"zone toplft anchor", 1, "SLANT"}, {"zone toprgt anchor", 2, "SLANT"},
                                      {"zone center anchor", 1, "SLANT"}, {"zone toplft slant", 1, "FREE"},
                                      {"zone toprgt slant", 2, "FREE"},   {"zone btmrgt free", 3, "SLAVE"},
                                      {"zone btmlft free", 4, "SLAVE"},   {"zone btmrgt slave", 3, "SLAVE"},
                                      {"zone btmlft slave", 4, "SLAVE"}};

// An anchor lays the zone down afresh, so the other corners have to be touched again.
void noteAnchor(std::string_view word) {
    fpManager::currentPanel().restartSteps();
    fpManager::currentPanel().notePressed(fpManager::state.currentButtonIndex);
    if (word == "zone center anchor")
        zoneAnchor::state.zoneCenterAnchorX = ZonePlacing::shared().getZoneCenterCENTER();
    if (currentZone::state.zone.row == 0 && !std::exchange(fpManager::state.markTopEdgeShown, true))
        TsUtilities::tsMessageBox("FILE:MarkTopEdge", "", "OK");
}

void placeCorner(const ZoneCorner& corner) {
    const std::string place = stitchSupport::addPlacementPointAtCarriage(corner.pointNumber, false);
    if (place.empty()) return;
    std::string& enables = ZoneStatusManager::state.buttonEnables;
    // Some zones have marks at their anchor and below it only. The lower one turns the zone as the upper one
    // does, until that is given.
    const bool turnsFromBelow = enables == "SLANT" && std::string_view(corner.nextEnables) == "SLAVE";
    ZonePlacing::shared().doPlaceZone(
        turnsFromBelow ? (corner.pointNumber == 3 ? "zone btmrgt slant" : "zone btmlft slant") : corner.word,
        place);
    rvQuiltTransformations::updatePlacement();
    if (!turnsFromBelow) enables = corner.nextEnables;
    placingView::shown().setButtonEnables();
    if (std::string_view(corner.word).ends_with("anchor")) noteAnchor(corner.word);
}

void placeBorderPoint(const std::string& word) {
    const std::string place = stitchSupport::addPlacementPointAtCarriage(1, false);
    if (place.empty()) return;
    BorderPlacing::shared().zoneBorderPlace(place, word);
    rvQuiltTransformations::updatePlacement();
}

Command zoneLock(const char* setLock, bool PlacementZone::*lock) {
    return {.run = [setLock] { TsUtilities::updateZoneLockButtons(setLock, "TOGGLE"); },
            .imageIndex = [lock] { return ZonePlacing::shared().placementZone.*lock ? 1 : 0; }};
}

void finishZone() {
    ZonePlacementCapture::getSewnExtents();
    const ZoneAddress sewn = currentZone::state.zone;
    rvControlPanelProcs::zoneFinished();
    if (currentZone::state.zone != sewn) restartAllSteps();
}

void finishZoneRow() {
    if (ZoneStatusManager::isLastRow()) return rvControlPanelProcs::sewingFinished();
    ZoneStatusManager::nextRow();
    TsUtilities::showFrontPanel("Zone Sew Row.txt");
}

}  // namespace

void addZoneCommands(Commands& commands) {
    for (const ZoneCorner& corner : zoneCorners)
        commands[corner.word] = {[&corner] { placeCorner(corner); }};
    for (int point = 0; point <= 11; ++point) {
        const std::string word = "zb set " + numbers::toText(point);
        commands[word] = {[word] { placeBorderPoint(word); }};
    }
    commands["zone lock width"] = zoneLock("SET WIDTH LOCK", &PlacementZone::lockWidth);
    commands["zone lock height"] = zoneLock("SET HEIGHT LOCK", &PlacementZone::lockHeight);
    commands["zone finished"] = {finishZone};
    commands["zone row finished"] = {finishZoneRow};
    commands["zone reset rows"] = {[] { ZoneStatusManager::reloadAtRow("RESET"); }};
}

}  // namespace frontPanel
