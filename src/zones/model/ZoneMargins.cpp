/*
 * Keeps the zone size, as fractions for width and height, in a state shared by all functions here
 * and in a text file. The state holds the user's default, the size in use and one default each for
 * rail and hoop frames. init loads the file, and the setters for defaults write it back;
 * setCurrent changes only the size in use, which lasts until the default is copied over it again.
 */
#include "zones/model/ZoneMargins.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "machines/quiltingFrame.h"

namespace ZoneMargins {

namespace {

// A size of 0 by 0 stands for a default that was not chosen, which init and sanityCheck then fill.
constexpr MyPoint noChoice{0, 0};

std::string typeOrCurrent(std::string_view frameType) {
    return frameType.empty() ? Utils::getFrameType() : std::string(frameType);
}

MyPoint readSize(std::string_view text, MyPoint otherwise) {
    MyPoint size;
    size.toObject(text);
    return isPlace(size) ? size : otherwise;
}

/// The same for a size that there has to be.
MyPoint readDefault(std::string_view text, MyPoint otherwise) {
    const MyPoint size = readSize(text, otherwise);
    return size.x == 0 || size.y == 0 ? otherwise : size;
}

/// A fraction of 0 is no size: the frame's own takes its place.
void sanityCheck() {
    const MyPoint size = Utils::getFrameType() == "SCROLL" ? railSize : hoopSize;
    for (MyPoint* point : {&state.myDefault, &state.current}) {
        // Each side is mended by itself: of 0 by 0.8 only the width is replaced and the 0.8 stays.
        if (point->x == 0) point->x = size.x;
        if (point->y == 0) point->y = size.y;
    }
}

}  // namespace

void init() {
    const std::string text = readZoneMarginFile();
    toObject(text);
    // A default with both sides set needs no repair, so the file is not written in that case.
    if (state.myDefault.x != 0 && state.myDefault.y != 0) return resetCurrent();

    // Files of the first versions hold one size for all.
    const std::string_view older = xmiUtils::viewTag(text, "ZONEMARGINS");
    if (older.empty()) {
        sanityCheck();
    } else {
        state.myDefault = readSize(older, noChoice);
    }
    saveZoneMarginFile();
    resetCurrent();
}

void refresh() {
    if (state.myDefault.x == 0) setDefaultsForFrameChange();
    resetCurrent();
}

bool setMyDefault(float h, float v) {
    state.myDefault = {h, v};
    // This comes before the save because its sanityCheck replaces a 0 in the default, which would
    // otherwise go into the file.
    resetCurrent();
    return saveZoneMarginFile();
}

void setCurrent(float h, float v) {
    state.current = {h, v};
    sanityCheck();
}

void resetCurrent() {
    // The default has to be mended before it is copied, or a 0 in it would reach the size in use.
    sanityCheck();
    state.current = state.myDefault;
}

void setDefaultsForFrameChange(std::string_view frameType) {
    const std::string type = typeOrCurrent(frameType);
    state.myDefault = type == "HOOP" ? state.hoopDefault : state.railDefault;
    state.current = state.myDefault;
    // This may overwrite the width in both sizes, so it has to follow the two assignments and
    // precede the save.
    conditionForSys(type);
    saveZoneMarginFile();
}

void conditionForSys(std::string_view frameType) {
    // A SCROLL frame gets the full width, a fraction of 1. An empty type is not looked up here and
    // changes nothing.
    if (frameType == "SCROLL") state.myDefault.x = state.current.x = 1;
}

std::string toString() {
    const std::string lines[] = {
        xmiUtils::makeTag(state.myDefault.toString(), "MYDEFAULT"),
        xmiUtils::makeTag(state.railDefault.toString(), "RAIL"),
        xmiUtils::makeTag(state.hoopDefault.toString(), "HOOP"),
    };
    return text::join(lines, text::lineEnd);
}

void toObject(std::string_view text) {
    state.myDefault = readSize(xmiUtils::viewTag(text, "MYDEFAULT"), noChoice);
    state.railDefault = readDefault(xmiUtils::viewTag(text, "RAIL"), railSize);
    state.hoopDefault = readDefault(xmiUtils::viewTag(text, "HOOP"), hoopSize);
}

std::string zoneMarginFilePath() {
    return Defines::installed(R"(supt\auxfiles\zoneMarginFile.txt)");
}

std::string readZoneMarginFile() {
    return fileManager::readTextFile(zoneMarginFilePath());
}

bool saveZoneMarginFile() {
    return fileManager::updateTextFile(zoneMarginFilePath(), toString());
}

std::string getMyDefaultZoneMargins() {
    // Read from the file and not from the state, so a size set by setCurrent does not show.
    return xmiUtils::getTag(readZoneMarginFile(), "MYDEFAULT");
}

}  // namespace ZoneMargins
