/*
 * Stores a new frame type and loads the sizes and settings that go with it.
 */
#include "zones/model/frameChange.h"

#include "machines/quiltingFrame.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoneSettings.h"

bool Utils::setFrameType(std::string_view frame) {
    const bool isHoop = frame == "HOOP" || frame == "YES";
    if (!isHoop && frame != "SCROLL" && frame != "NO") return true;
    const std::string_view type = isHoop ? "HOOP" : "SCROLL";
    if (type != getFrameType()) {
        if (!quiltingFrame::storeType(type)) return false;
        ZoneMargins::setDefaultsForFrameChange();
    }
    // Follows the change of sizes because it reads the current zone width.
    ZoneSettings::readSettings();
    return true;
}
