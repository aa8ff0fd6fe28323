/*
 * Keeps the preferences as lines of text, each a key, a blank and a value. One table pairs every
 * key with a member of the shared state, and both reading and saving go through it, so the two
 * directions cannot drift apart. The gap tolerance takes another path: it has a file to itself and
 * stands there in a tag. Some values are also held by the sewing, plot and drawing modules, so
 * reading ends with handing them on, and saving begins with it.
 */
#include "pattern/plot/preferences.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotObject.h"
#include "pattern/PlotCtl.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <variant>

namespace preferences {

namespace {

// The variant holds a pointer to a member, not a value. Visiting it picks the overload of take or
// textOf that fits the member's type, so a new type needs one of each.
struct Line {
    std::string_view key;
    std::variant<int State::*, bool State::*, std::string State::*> value;
};
const Line lines[] = {
    {"morvPATTERNLINECOLOR", &State::patternLineColor},
    {"morvSELECTEDBLOCKCOLOR", &State::selectedBlockColor},
    {"morvACTIVEBLOCKCOLOR", &State::activeBlockColor},
    {"wrapFLAG", &State::rowWrapFlag},
    {"corvGRIDCOLOR", &State::gridColor},
    {"corvVERTEXCOLOR", &State::vertexColor},
    {"corvHANDLECOLOR", &State::handleColor},
    {"corvMIRRORCOLOR", &State::mirrorColor},
    {"corvLINEWIDTH", &State::lineWidth},
    {"corvHANDLESCALE", &State::handleScale},
    {"corvFORCECONT", &State::autoContinuous},
    {"PANTOGRID", &State::pantoGridPref},
    {"prexLINECOLOR", &State::prexLINECOLOR},
    {"RVGRIDLINES", &State::plotGridFlag},
    {"REMOVEFRAGMENTS", &State::REMOVEFRAGMENTS},
};

// Text that is no number leaves the value as it was, at first the default. Numbers are held to 24
// bits, the range of a colour, so -5 becomes 0; line widths pass through here too and are narrowed
// later.
void take(int& value, std::string_view text) {
    if (numbers::isNumber(text)) value = std::clamp(numbers::toInt(text), 0, 0xFFFFFF);
}
void take(bool& value, std::string_view text) {
    value = Utils::isOn(text);
}
void take(std::string& value, std::string_view text) {
    value = text;
}

std::string textOf(int value) {
    return numbers::toText(value);
}
std::string textOf(bool value) {
    return Utils::formatOnOff(value);
}
std::string textOf(const std::string& value) {
    return value;
}

std::string preferencesFile() {
    return Defines::installed(R"(supt\Preferences\Preferences)");
}
std::string gapFile() {
    return Defines::installed(R"(supt\auxfiles\gapTolerance.txt)");
}

// The clamp has to come first, because the table lets any number up to 0xFFFFFF through as a line
// width and the copy for PlotCtl is taken from the clamped one. A change to state reaches these
// copies only through here.
void tellLowerFloors() {
    state.lineWidth = std::clamp(state.lineWidth, 1, 3);
    sewingValues::state.GAPTOL = state.GAPTOL;
    sewingValues::state.REMOVEFRAGMENTS = state.REMOVEFRAGMENTS;
    plotObject::shared().plotGridFlag = state.plotGridFlag;
    ArrayHandler::state.lineColor = state.patternLineColor;
    PlotCtl::state.lineWidth = state.lineWidth;
    PlotCtl::state.vertexColor = state.vertexColor;
    PlotCtl::state.handleColor = state.handleColor;
    PlotCtl::state.mirrorColor = state.mirrorColor;
}

/// Each of red, green and blue multiplied.
int shade(int colour, double factor) {
    const auto part = [&](int shift) {
        // The cap keeps a factor above 1 from spilling into the next colour's byte.
        return std::min(numbers::toInt32((colour >> shift & 255) * factor), 255);
    };
    return rgb(part(0), part(8), part(16));
}

}  // namespace

void read() {
    const std::string text = fileManager::readTextFile(preferencesFile());
    text::forEachPiece(text, text::lineEnd, [](std::string_view entry) {
        // Without a blank the whole entry is the key and the value is empty. The minimum matters,
        // since substr would throw if it were given npos as its start.
        const auto blank = std::min(entry.find(' '), entry.size());
        const auto found = std::find_if(std::begin(lines), std::end(lines),
                                        [&](const Line& line) { return line.key == entry.substr(0, blank); });
        // Unknown keys are passed over. When a key comes twice, the later entry overwrites the
        // earlier one.
        if (found == std::end(lines)) return;
        const auto value = text::trim(entry.substr(blank));
        std::visit([&](auto member) { take(state.*member, value); }, found->value);
    });
    const std::string gap = xmiUtils::getTag(fileManager::readTextFile(gapFile()), "GAPTOL");
    // A tag that is absent or holds no number keeps the tolerance that is already set.
    if (numbers::isNumber(gap)) state.GAPTOL = std::clamp(numbers::toFloat(gap), 0.0F, 200.0F);
    tellLowerFloors();
}

bool save() {
    // This comes before the entries are made, so that the line width is written as clamped.
    tellLowerFloors();
    std::vector<std::string> entries;
    for (const Line& line : lines) {
        const auto value = std::visit([](auto member) { return textOf(state.*member); }, line.value);
        entries.push_back(std::string(line.key) + " " + value);
    }
    const bool isGapKept =
        fileManager::updateTextFile(gapFile(), xmiUtils::makeTag(numbers::toText(state.GAPTOL), "GAPTOL"));
    // The gap file has been written by now and its result stands behind the &&, so a failure of
    // one file never keeps the other from being tried.
    return fileManager::updateTextFile(preferencesFile(), text::join(entries, text::lineEnd)) && isGapKept;
}

int activeSelectedBlockColor() {
    return shade(state.activeBlockColor, 0.9);
}
// With the default grid colour, 230, 230, 255 becomes 184, 184, 204.
int triangleMarkColor() {
    return shade(state.gridColor, 0.8);
}

}  // namespace preferences
