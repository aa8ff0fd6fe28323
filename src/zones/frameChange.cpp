/*
 * Takes YES as HOOP and NO as SCROLL and ignores other names; margins get defaults only when a
 * different type was stored, before the settings are read again.
 */
#include "zones/frameChange.h"

#include "machine/quiltingFrame.h"
#include "zones/ZoneMargins.h"
#include "zones/ZoneSettings.h"

void Utils::setFrameType(std::string_view frame) {
    const bool isHoop = frame == "HOOP" || frame == "YES";
    if (!isHoop && frame != "SCROLL" && frame != "NO") return;
    const std::string_view type = isHoop ? "HOOP" : "SCROLL";
    if (type != getFrameType() && quiltingFrame::storeType(type)) ZoneMargins::setDefaultsForFrameChange();
    ZoneSettings::readSettings();
}
