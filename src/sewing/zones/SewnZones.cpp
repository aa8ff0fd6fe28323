/*
 * Passes each zone request of the plot object on to the code that answers it. No state is kept
 * here: zoning, locks, zone data and placement all lie behind the calls.
 */
#include "sewing/zones/SewnZones.h"

#include "sewing/zones/borderZones.h"
#include "sewing/zones/zoneDialogs.h"
#include "sewing/zones/ZoneManagement.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/holder/QuiltInterfaceHolder.h"

std::string SewnZones::makeZones() {
    return ZoneManagement::makeZones();
}

std::string SewnZones::showZoneManager(float xOffset, float yOffset) {
    const auto& show = zoneDialogs::screens.zoneManager;
    // With no zone manager screen set, the answer is "CANCEL" and nothing is shown.
    return show ? show({xOffset, yOffset}) : "CANCEL";
}

std::vector<MyPoint> SewnZones::getZoneData(int zoneRow, int zone, float xOffset, float yOffset) {
    return QuiltInterfaceHolder::shared().getZoneData({zoneRow, zone}, {xOffset, yOffset});
}

void SewnZones::getPlacementMethod(int zone) {
    borderZones::getPlacementMethod(zone);
}

std::string SewnZones::getZoneScreen() {
    return ZoneStatusManager::getZoneScreen();
}

void SewnZones::setDefaultZoneLocks() {
    ZoneManagement::setDefaultZoneLocks();
}
