#include "machine/placing/PlacementManager.h"

#include "core/asking/messageBox.h"
#include "machine/models/SewParameters.h"
#include "pattern/activeJob.h"

namespace {

bool comesPlaced() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::placedBorders || job == activeJob::placementScreen;
}

bool agreesTo(const std::string& warning) {
    return TsUtilities::tsMessageBox("", warning + " Do you wish to continue?", "Yes,No") == "Yes";
}

}  // namespace

namespace PlacementManager {

std::string placementType() {
    return comesPlaced() ? "FIXED" : "PLACED";
}

std::string noPlacementCheck() {
    if (!state.isPlaced && !agreesTo("The pattern has not yet been placed.")) return "CANCEL";
    state.isPlaced = true;
    return "OK";
}

}  // namespace PlacementManager

bool TsUtilities::isPlacementPerformed() {
    return activeJob::state.placementPerformed ||
           (comesPlaced() && SewParameters::shared().placementMethod != "Zone");
}
