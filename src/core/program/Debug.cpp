/*
 * Keeps the log in one shared state: a fixed row of slots and a count of those in use. debugPrint
 * does all the storing, also for hidden stretches and columns, and keptLines and getText read the
 * counted slots back. clearDebug only winds the count back, while eraseLines gives up the slots as
 * well.
 */
#include "core/program/Debug.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "platform/paths.h"

#include <algorithm>

namespace Debug {

namespace {

constexpr int slots = 50'000;

}  // namespace

void setDebugActive(bool isActive) {
    state.debugActive = isActive;
}
bool isDebugActive() {
    return state.debugActive;
}

// Runs for every command the machine gets, so it only ever fills a slot.
void debugPrint(std::string_view text) {
    if (!state.debugActive || (state.collapseDebug && state.hiddenMode)) return;
    if (state.debugLines.empty()) state.debugLines.resize(slots);
    state.debugLineCount = std::min(state.debugLineCount + 1, slots);
    auto& line = state.debugLines[state.debugLineCount - 1];
    if (state.debugLineCount == slots) {
        line = "DEBUG BUFFER FULL, CLEAR CONTENTS";
        return;
    }
    line = text;
    std::replace(line.begin(), line.end(), '\0', ' ');
}

void debugPrintHidden(std::string_view text) {
    // Printed before the mode is set, or this line would itself be dropped while collapseDebug is
    // on.
    debugPrint(std::string(text) + "(hidden)");
    state.hiddenMode = true;
}
void endHidden() {
    state.hiddenMode = false;
}

void clearDebug() {
    state.debugLineCount = 1;
    state.hiddenMode = false;
}

void eraseLines() {
    state.debugLineCount = 0;
    state.debugLines.clear();
}

std::span<const std::string> keptLines() {
    // After clearDebug on a log that never stored a line, the count is 1 but there are no slots;
    // the smaller number keeps first() within the vector.
    const auto kept = std::min<std::size_t>(state.debugLineCount, state.debugLines.size());
    return std::span(state.debugLines).first(kept);
}

std::string getText() {
    return text::join(keptLines(), text::lineEnd);
}

void debugPopup(const std::string& text) {
    TsUtilities::tsMessageBox("DEBUG POPUP", text, "OK");
}

void setDebugFormat(std::string_view format) {
    state.debugFormatter.format = format;
}
void setDebugDelimiter(std::string_view delimiter) {
    state.debugDelimiter = delimiter;
}

void readCollapseMode() {
    const auto settings =
        fileManager::readTextFile(platform::installFolder() + R"(supt\auxfiles\debugCollapse.txt)");
    state.collapseDebug = xmiUtils::viewTag(settings, "COLLAPSEENABLE") == "ON";
}

}  // namespace Debug

namespace Utils {

void debugColumns(std::string_view first, std::string_view second, std::string_view third,
                  std::string_view fourth) {
    std::string line;
    for (const auto column : {first, second, third, fourth})
        line += padString(column, 20, 0, " ");
    Debug::debugPrint(line);
}

}  // namespace Utils
