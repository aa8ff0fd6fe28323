/*
 * Keeps six sewing settings in memory and in a tagged text file. One table pairs each tag with its
 * member in the shared state, and setting defaults, writing and parsing all walk that table.
 * readSettings loads the file and then adapts the result to the zones at hand in memory, while
 * saveSetting writes a single value without storing such adaptations.
 */
#include "zones/model/ZoneSettings.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "machines/quiltingFrame.h"
#include "zones/model/ZoneMargins.h"

#include <vector>

namespace ZoneSettings {

namespace {

struct Element {
    std::string_view name;
    std::string State::*value;
};
// The lists of values passed to set follow this order, so an entry added or moved here needs the
// same change in each of them.
constexpr Element elements[] = {
    {"SEWMODE", &State::sewMode},
    {"SIZEMODE", &State::sizeMode},
    {"ENDPOINTAUTOPROMPT", &State::endPointAutoPrompt},
    {"CONTINUOUSLINE", &State::continuousLine},
    {"PLACEMENTMODE", &State::placementMode},
    {"STARTPOSITION", &State::startRow},
};

// Needs one value for each table entry, as a shorter list would be read past its end.
void set(std::initializer_list<std::string_view> values) {
    auto value = values.begin();
    for (const Element& element : elements)
        state.*element.value = *value++;
}

std::string settingsFile() {
    return Defines::installed(R"(Plugins\Zone Management\Zone Settings.txt)");
}

bool saveSettings() {
    const std::string file = settingsFile();
    return fileManager::createFolder(fileManager::getFolder(file)) &&
           fileManager::updateTextFile(file, toString());
}

}  // namespace

// An empty value is replaced in the state itself, so a later save stores "FROMLEFT" too.
const std::string& startPosition() {
    if (state.startRow.empty()) state.startRow = "FROMLEFT";
    return state.startRow;
}

void readSettings() {
    std::string text = fileManager::readTextFile(settingsFile());
    if (text.empty()) {
        setFrameDefaults();
        text = fileManager::readTextFile(settingsFile());
    }
    toObject(text);
    // Rows can only be sewn through where one zone lies above the other.
    const bool hasColumns =
        state.zoneColumns > 1 || (state.zoneColumns == 0 && ZoneMargins::zCurrentH() != 1.0F);
    // Before zones exist the count is 0 and the width decides: 0.8 means columns, 1 means none.
    // The two values below change in memory only, and the file keeps the quilter's own.
    if (!hasColumns) return;
    state.sewMode = "LEFTTORIGHT";
    state.sizeMode = "MULTIROW";
}

// Borrows the shared state: loads the stored settings into it, changes the one member, saves, then
// restores everything that was in force, including the two fields that are not stored.
bool saveSetting(std::string State::*setting) {
    const State inForce = state;
    toObject(fileManager::readTextFile(settingsFile()));
    state.*setting = inForce.*setting;
    const bool isSaved = saveSettings();
    state = inForce;
    return isSaved;
}

// A type other than these two leaves the settings unchanged, but they are still saved.
void setFrameDefaults(std::string_view frameType) {
    const std::string type = frameType.empty() ? Utils::getFrameType() : std::string(frameType);
    if (type == "HOOP") set({"LEFTTORIGHT", "MULTIROW", "TRUE", "FALSE", "4POINT", "ALTERNATE"});
    if (type == "SCROLL") set({"CONTINUOUS", "MULTIROW", "FALSE", "TRUE", "CENTER", "FROMLEFT"});
    saveSettings();
}

std::string toString() {
    std::vector<std::string> lines;
    for (const Element& element : elements)
        lines.push_back(xmiUtils::makeTag(state.*element.value, element.name));
    return text::join(lines, text::lineEnd);
}

// Empty text sets general defaults and writes them to the file. Text with content changes memory
// only, which lets a project bring its own settings without storing them.
void toObject(std::string_view text) {
    if (text.empty()) {
        set({"LEFTTORIGHT", "MULTIROW", "TRUE", "FALSE", "4POINT", "FROMLEFT"});
        saveSettings();
    } else {
        for (const Element& element : elements)
            state.*element.value = xmiUtils::getTag(text, element.name);
    }
}

}  // namespace ZoneSettings
