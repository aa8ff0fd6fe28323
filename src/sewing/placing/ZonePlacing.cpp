/*
 * Passes the commands for a zone's corners to PlacementZone and bends "a" into them as "b". The
 * zone's rectangle is taken at the first command if none is set yet. After a command has been
 * carried out, the corners are copied to the plot's placement points.
 */
#include "sewing/placing/ZonePlacing.h"

#include "carriage/control/ZonePlacementCapture.h"
#include "core/text/numbers.h"
#include "pattern/plot/plotObject.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

ZonePlacing::ZonePlacing() {
    placementZone.logCorner = ZonePlacementCapture::addCoords;
}

void ZonePlacing::setZoneDims() {
    const DesignBox zone = zoneQuilt::shared().getZoneDims(currentZone::state.zone, true);
    // To three decimals: 12.34567 becomes 12.346.
    const auto rounded = [](double value) { return MyMath::toSingle(numbers::roundTo(value, 3)); };
    placementZone.init(rounded(zone.lft), rounded(zone.top), rounded(zone.rgt), rounded(zone.btm));
}

std::string ZonePlacing::doPlaceZone(std::string_view cmd, std::string_view xy) {
    plotObject& plot = plotObject::shared();
    if (!placementZone.isSet()) setZoneDims();
    if (cmd == "place zone") {
        placementZone.doDistortion(plot.aryA.lines, plot.aryB.lines);
        plot.aryB.analyzeSections();
    } else if (cmd != "get transform" && cmd != "get zone points") {
        // A corner command without coordinates ends here and leaves the placement points as they
        // were.
        if (xy.empty()) return {};
        placementZone.doFunction(cmd, xy);
    }
    placementZone.getTransform(plot.placementPoints);
    return cmd == "get zone points" ? placementZone.getZonePointList() : "";
}

std::string ZonePlacing::setZoneLocks(std::string_view cmd, std::string_view bState) {
    // Changes a lock only on its own command or "SET BOTH", then answers its state. "SET BOTH"
    // with "TOGGLE" changes nothing, and neither does an unknown word, so that can serve as a
    // query.
    const auto set = [&](bool& lock, std::string_view ownCommand) {
        if (cmd == ownCommand && bState == "TOGGLE") lock = !lock;
        if ((cmd == ownCommand || cmd == "SET BOTH") && (bState == "TRUE" || bState == "FALSE"))
            lock = bState == "TRUE";
        return std::string(lock ? "TRUE" : "FALSE");
    };
    return set(placementZone.lockWidth, "SET WIDTH LOCK") + set(placementZone.lockHeight, "SET HEIGHT LOCK");
}
