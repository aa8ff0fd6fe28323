/*
 * Passes the requests about zones on to the parts that carry them out, turning loose numbers into
 * addresses and points on the way. It keeps no state of its own.
 */
#include "zones/sewing/SewnZones.h"

#include "quilt/holder/QuiltInterfaceHolder.h"
#include "zones/sewing/borderZones.h"
#include "zones/sewing/zoneDialogs.h"
#include "zones/sewing/ZoneManagement.h"
#include "zones/sewing/ZoneStatusManager.h"

std::string SewnZones::makeZones() {
    return ZoneManagement::makeZones();
}

std::string SewnZones::showZoneManager(float xOffset, float yOffset) {
    // The screen is a function that has to be registered first. Without one the answer is
    // "CANCEL", so the caller goes on without a change.
    const auto& show = zoneDialogs::screens.zoneManager;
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
