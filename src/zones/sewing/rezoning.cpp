/*
 * Zones the quilt again: with another zone size, for what remains from a chosen row downwards, or
 * as it was at first. The zoning reads its input from the shared ZoningParms and ZoneMargins, so a
 * change is written there first and then tried by remakeZones. When the zoning fails, the former
 * values return and the zones are made from them once more. The callers therefore copy what they
 * are about to change before they write it.
 */
#include "zones/sewing/rezoning.h"

#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machine/carriage/motors.h"
#include "machine/link/linkState.h"
#include "quilt/holder/QuiltInterfaceHolder.h"
#include "ui/launchers.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZonePlacementTests.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoningParms.h"
#include "zones/sewing/ZoneManagement.h"

namespace rezoning {

namespace {

/// After a change of the parameters, which are taken back when it fails.
bool remakeZones(const ZoningParms::State& parmsBefore, MyPoint sizeBefore, MyPoint offset) {
    if (ZoneManagement::makeZones(offset) == "OK") return true;
    ZoningParms::state = parmsBefore;
    ZoneMargins::state.current = sizeBefore;
    // The failed attempt has already touched the zones, so they are made again to agree with the
    // restored values.
    ZoneManagement::makeZones(offset);
    return false;
}

std::optional<float> askForLoss(float height) {
    const auto answer =
        Utils::askOnKeypad("Remaining Sewable Area", "", "decimal", numbers::toText(0.75F * height), "0",
                           "Enter the Safe Area height LOSS (inches)");
    // No answer is kept apart from a loss of 0: the first ends the measuring, the second leaves
    // the full height.
    if (!answer || answer->empty()) return std::nullopt;
    return numbers::toFloat(*answer);
}

ZoningParms::State restOfQuilt(Start start, float height) {
    // Reads the zones as they are now, so it has to run before they are made anew.
    const zoneQuilt& zones = zoneQuilt::shared();
    // The edge lies a hair above the band, so that a pattern that begins exactly at the band's top
    // still lies below the line.
    ZoningParms::State rest{.rezoneFlag = true,
                            .safeAreaY = height,
                            .topEdge = start.band().top - 0.001F,
                            .startZone = ZoningParms::state.startZone};
    if (start.by == Start::zone) {
        // Rows count from 0 and the start zone from 1, so row 2 gives 3. For row 0 there is no row
        // above, and sewnEdge keeps its default.
        rest.startZone = start.index + 1;
        rest.startPat = zones.getFirstPatternIdxFromRow(start.index);
        rest.sewnPats = zones.getPatternsBeforeRow(start.index);
        if (start.index > 0) rest.sewnEdge = zones.zone({start.index - 1, 0}).box.btm;
    } else {
        rest.startPat = zones.getFirstBelowLine(rest.topEdge);
        rest.sewnPats = zones.getPatternsAboveLine(rest.topEdge);
    }
    // With a start pattern of 5, the list {3, 4, 5, 7} shrinks to {7}: what stays are sewn
    // patterns that come after the start pattern.
    std::erase_if(rest.sewnPats, [&](int index) { return index <= rest.startPat; });
    return rest;
}

}  // namespace

bool changeZoneSize(MyPoint fractions, MyPoint offset) {
    const MyPoint before = ZoneMargins::state.current;
    ZoneMargins::setCurrent(fractions.x, fractions.y);
    if (!remakeZones(ZoningParms::state, before, offset)) return false;
    // The size becomes the default after it has proved to work, so a failed attempt leaves the
    // default alone.
    ZoneMargins::setMyDefault(fractions.x, fractions.y);
    return true;
}

int Start::count() const {
    return by == zone ? zoneQuilt::shared().getZoneRowCount() : QuiltInterfaceHolder::shared().getNumRows();
}

DesignBox Start::band() const {
    const zoneQuilt& zones = zoneQuilt::shared();
    // An index past the last row gives the empty box by which applyRezone refuses the start.
    if (index >= count()) return DesignBox::none();
    const DesignBox box =
        by == zone ? zones.getSingleZoneCoords(index) : QuiltInterfaceHolder::shared().getRowDims(index);
    return {0, box.top, std::min(zones.getDims().rgt, sewingValues::state.safeAreaWidth), box.btm};
}

std::optional<float> measureRemainingSpace() {
    const float height = sewingValues::state.safeAreaHeight;
    std::optional<float> loss;
    if (usbLink::isSimulation()) {
        loss = askForLoss(height);
    } else if (const auto needle = rvControlPanelProcs::locateNeedle()) {
        loss = needle->y;
    }
    if (!loss) return std::nullopt;
    // A negative loss counts as none. Of a height of 12 a loss of 3.5 leaves 8.5; if the placement
    // test turns that down, the full height is returned instead.
    const float remaining = height - std::max(*loss, 0.0F);
    return ZonePlacementTests::evaluateUsingLast(remaining) ? remaining : height;
}

bool applyRezone(Start start, float remainingHeight, MyPoint offset) {
    // Refused before any shared value is changed, so nothing has to be taken back.
    if (start.band().isEmpty()) return false;
    const ZoningParms::State before = ZoningParms::state;
    ZoningParms::state = restOfQuilt(start, remainingHeight);
    return remakeZones(before, ZoneMargins::state.current, offset);
}

bool restoreInitialZoning(MyPoint offset) {
    const ZoningParms::State before = ZoningParms::state;
    // A failure brings back the re-zoned state, including its flag, from the copy above.
    ZoningParms::init();
    ZoningParms::state.rezoneFlag = false;
    return remakeZones(before, ZoneMargins::state.current, offset);
}

}  // namespace rezoning
