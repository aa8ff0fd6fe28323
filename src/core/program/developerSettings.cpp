/*
 * Keeps each setting as a tagged element in a small file and reads it anew at each call, so a
 * change made by hand counts the next time. Single values go through read, readNumber and write;
 * turnSwitch changes one element among several in its file. Only the collapse mode is also set in
 * memory, in Debug's state.
 */
#include "core/program/developerSettings.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"

#include <algorithm>

namespace developerSettings {

namespace {

std::string pathOf(std::string_view fileName) {
    return Defines::installed(R"(supt\auxfiles\)") + std::string(fileName);
}

std::string read(std::string_view fileName, std::string_view element) {
    return xmiUtils::getTag(fileManager::readTextFile(pathOf(fileName)), element);
}

bool write(std::string_view fileName, std::string_view element, std::string_view value) {
    // The new element becomes the file's whole content, so this suits only files with a single
    // value.
    return fileManager::writeTextFile(pathOf(fileName), xmiUtils::makeTag(value, element));
}

int readNumber(std::string_view fileName, std::string_view element, int otherwise) {
    const std::string value = read(fileName, element);
    // Only an empty value brings the fallback; a stored 0 counts as 0.
    return value.empty() ? otherwise : numbers::toInt(value);
}

}  // namespace

bool turnSwitch(std::string_view name, bool isOn) {
    const std::string file = pathOf(R"(backdoors\traps.txt)");
    const std::string changed =
        xmiUtils::replaceTagValue(fileManager::readTextFile(file), isOn ? "ON" : "OFF", name);
    // An empty result is not written, since it would wipe out the other switches in the file.
    return !changed.empty() && platform::writeFile(file, changed);
}

bool saveCollapseMode(bool isOn) {
    // Set before the file is written, so the running log follows even if the write fails.
    Debug::state.collapseDebug = isOn;
    return write("debugCollapse.txt", "COLLAPSEENABLE", isOn ? "ON" : "OFF");
}

int lockTime() {
    constexpr int msPerMinute = 60'000;
    constexpr int longest = 200;
    // The limit applies to the minutes: 5 gives 300,000, while 500 counts as 200 and gives
    // 12,000,000.
    return std::clamp(readNumber("rvLock.txt", "0", 0), 0, longest) * msPerMinute;
}
bool saveLockMinutes(int minutes) {
    return write("rvLock.txt", "0", numbers::toText(minutes));
}

TestCycles testCycles() {
    // Each bound has its own fallback: a file with only a MAX of 6 gives 1 to 6.
    const TestCycles usual;
    return {readNumber("debugCycles.txt", "MIN", usual.least),
            readNumber("debugCycles.txt", "MAX", usual.most)};
}
bool saveTestCycles(const TestCycles& cycles) {
    // Both bounds go out in one text, because a second call of write would replace the first
    // bound.
    return fileManager::writeTextFile(pathOf("debugCycles.txt"),
                                      xmiUtils::makeTag(numbers::toText(cycles.least), "MIN") +
                                          std::string(text::lineEnd) +
                                          xmiUtils::makeTag(numbers::toText(cycles.most), "MAX"));
}

std::string handleBarFolder() {
    return read("handleBarConfig.txt", "PATH");
}
bool saveHandleBarFolder(std::string_view folder) {
    return write("handleBarConfig.txt", "PATH", folder);
}

}  // namespace developerSettings
