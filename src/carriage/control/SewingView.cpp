/*
 * Passes what the sewing run wants to show to whichever screen is open, and holds front panel
 * requests back while loading is deferred. deferFrontPanel() and loadDeferredFrontPanel() belong
 * in pairs around a step; in between, showFrontPanel() only notes the name.
 */
#include "carriage/control/SewingView.h"

#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <utility>

int StitchStats::percentComplete() const {
    // The 100.0 makes this a floating-point division: 50 of 200 gives 25, where whole numbers
    // would give 0. Without stitches it is 0.
    return total > 0 ? numbers::toInt32(100.0 * sewn / total) : 0;
}

SewingView& sewingView::shown() {
    // The base class has empty methods, so callers need no test for a closed screen.
    static SewingView nothing;
    return state.view ? *state.view : nothing;
}

namespace TsUtilities {

void showFrontPanel(std::string_view screenName) {
    if (sewingView::state.isLoadingDeferred) {
        sewingView::state.deferredScreen = screenName;
    } else {
        sewingView::shown().loadFP(std::string(screenName));
    }
}

void deferFrontPanel() {
    sewingView::state.isLoadingDeferred = true;
}

void loadDeferredFrontPanel() {
    // Cleared first, or showFrontPanel() would only store the name again.
    sewingView::state.isLoadingDeferred = false;
    const std::string screenName = std::exchange(sewingView::state.deferredScreen, {});
    if (!screenName.empty()) showFrontPanel(screenName);
}

void showInstructionImage(const std::string& image, const std::string& text) {
    sewingView::shown().loadInstructionImage(image, text);
}

std::string mapE2eScreenName(std::string_view screenName) {
    constexpr std::pair<std::string_view, std::string_view> ownScreens[] = {
        {"align needle.txt", "E2E Repair.txt"},      {"sewing finished", "E2E Finished.txt"},
        {"sewing finished.txt", "E2E Finished.txt"}, {"sew resume", "E2E Paused.txt"},
        {"sew resume.txt", "E2E Paused.txt"},        {"brevant - fixed.txt", "E2E Start Stitching.txt"},
    };
    if (settingsAction::state.edgeToEdgeMode) {
        for (const auto& [usual, own] : ownScreens)
            if (text::equalIgnoringCase(screenName, usual)) return std::string(own);
    }
    return std::string(screenName);
}

}  // namespace TsUtilities
