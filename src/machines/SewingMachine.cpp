/*
 * Answers questions about the selected sewing machine from one preferences text, which stays in
 * memory after its first read. The getters look up elements in that text. setPreference writes the
 * changed text to the file before it replaces the one in memory, so a failed write leaves both as
 * they were.
 */
#include "machines/SewingMachine.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/records/xmlClass.h"
#include "core/text/text.h"
#include "machines/sewModelFiles.h"

namespace SewingMachine {

namespace {

std::string preferencesPath() {
    return SewingProcess::sewModelFolder() + "MachinePreferences.xml";
}

// The reference points into state, so it must not be kept across a reset of that state.
const std::string& preferences() {
    if (!state.preferences) state.preferences = fileManager::readTextFile(preferencesPath());
    return *state.preferences;
}

bool isOn(std::string_view element) {
    return text::equalIgnoringCase(xmiUtils::viewTag(preferences(), element), "ON");
}

}  // namespace

std::string getSewingMachineProperties() {
    return preference("PROPERTIES");
}

bool needleSensing() {
    return text::lowerCase(getSewingMachineProperties()).find("needle sensing") != std::string::npos;
}
bool needleSensingOnOff() {
    return isOn("NEEDLESENSINGONOFF");
}
bool threadSensingOnOff() {
    return isOn("THREADSENSINGONOFF");
}
bool powerSensing() {
    return isOn("POWERSENSING");
}

std::string preference(std::string_view element) {
    return xmiUtils::getTag(preferences(), element);
}

bool setPreference(std::string_view element, std::string_view value) {
    auto changed = xmlClass::replace(preferences(), value, element);
    // For a text of nothing but line ends the search gives npos, and npos + 1 is 0, so everything
    // is erased.
    changed.erase(changed.find_last_not_of(text::lineEnd) + 1);  // the file layer adds one
    if (!fileManager::writeTextFile(preferencesPath(), changed)) return false;
    state.preferences = std::move(changed);
    return true;
}

}  // namespace SewingMachine
