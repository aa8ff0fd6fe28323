/*
 * Decides whether a placement may be thrown away: a three-letter code tells what would be lost, a
 * question is put only when that is something, and a yes makes the registered screen take its
 * additions back.
 */
#include "placement/box/placementExtras.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "pattern/plot/plotObject.h"

namespace Utils {

// Without a screen the outer letters are F; the middle one can still be T, since it comes from the
// shared plot object.
std::string getPlacementExtrasCode() {
    const auto letter = [](bool isThere) { return isThere ? 'T' : 'F'; };
    const PlacementExtras* const screen = placementExtras::state.screen;
    return {letter(screen && screen->isCompensated()),
            letter(!text::trim(plotObject::shared().noctenStitches).empty()),
            letter(screen && screen->nudgesActive())};
}

// Any answer but "Yes" counts as keeping.
bool keepsPlacement(const std::string& alsoLost) {
    if (getPlacementExtrasCode() == "FFF" && alsoLost.empty()) return false;
    return TsUtilities::tsMessageBox("Warning!",
                                     "This will remove any of the following:\r\n"
                                     "\r\n"
                                     "    Fabric Compensation\r\n"
                                     "    Pattern Nocten\r\n"
                                     "    End Point Adjustments\r\n" +
                                         (alsoLost.empty() ? "" : "    " + alsoLost + "\r\n") +
                                         "\r\n"
                                         "Do you still wish to proceed?",
                                     "Yes,No") != "Yes";
}

bool confirmPlacementReset(const std::string& alsoLost) {
    if (keepsPlacement(alsoLost)) return true;
    // The user gave up only what `alsoLost` names, so the screen has nothing to take back.
    if (getPlacementExtrasCode() == "FFF") return false;
    if (placementExtras::state.screen) placementExtras::state.screen->afterPlacementReset();
    return false;
}

}  // namespace Utils
