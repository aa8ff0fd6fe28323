/*
 * Picks the one follow-up action for a closed settings screen from a fixed table. The caller fills
 * currentScreenName and changedSettings in the shared state, then has the action decided and reads
 * it from the same state. Clearing empties the action and the changes but keeps the screen name.
 */
#include "core/program/settingsAction.h"

#include "core/records/ListModule.h"

#include <string_view>

namespace {

struct Rule {
    std::string_view screen, changed, action;
};
// The first one that fits holds.
constexpr Rule rules[] = {
    {"E2E", "FRAME", "RESTART"},          {"E2E", "SAFEAREA", "GOHOME"},
    {"E2E", "SEWINGMACHINE", "RESTART"},  {"HOME", "FRAME", "RESTART"},
    {"HOME", "SEWINGMACHINE", "RESTART"}, {"QI", "FRAME", "RESTART"},
    {"QI", "SAFEAREA", "GOHOME"},         {"QI", "ZONEBUFFER", "EXITQI"},
    {"QI", "SEWINGMACHINE", "EXITQI"},    {"POWER", "FRAME", "RESTART"},
    {"POWER", "SAFEAREA", "GOHOME"},      {"PANTO", "FRAME", "RESTART"},
    {"PANTO", "SAFEAREA", "GOHOME"},      {"BORDERS", "FRAME", "RESTART"},
    {"BORDERS", "SAFEAREA", "GOHOME"},    {"CORVANEL", "FRAME", "RESTART"},
    {"MORVANE", "FRAME", "RESTART"},
};

}  // namespace

void Utils::decideSettingsAction() {
    auto& state = settingsAction::state;
    // Emptied first, so that a screen or change without a rule leaves no action of an earlier
    // decision behind.
    state.settingsAction.clear();
    // The order of the table ranks the actions: "QI" with "SAFEAREA,FRAME" gives "RESTART",
    // because its FRAME row stands before its SAFEAREA row.
    for (const Rule& rule : rules) {
        if (rule.screen != state.currentScreenName) continue;
        if (!ListModule::isInList(state.changedSettings, rule.changed, ",")) continue;
        state.settingsAction = rule.action;
        return;
    }
}

void Utils::clearSettingsAction() {
    settingsAction::state.settingsAction.clear();
    settingsAction::state.changedSettings.clear();
}
