/*
 * Keeps the run mode as a number in a small file, which choose writes and chosen reads anew each
 * time, so no copy in memory can differ from it.
 */
#include "core/program/runMode.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "platform/files.h"

#include <algorithm>

namespace runMode {

namespace {

std::string modeFile() {
    return Defines::installed(R"(supt\auxfiles\enable.txt)");
}

}  // namespace

int chosen() {
    const int mode = numbers::toInt(xmiUtils::viewTag(fileManager::readTextFile(modeFile()), "0"));
    // A number outside the range becomes the nearer end, so callers get nothing below normal or
    // above simulation.
    return std::clamp(mode, normal, simulation);
}

bool choose(int mode) {
    if (fileManager::updateTextFile(modeFile(), xmiUtils::makeTag(numbers::toText(mode), "0"))) return true;
    // A carriage that was to be simulated would move.
    TsUtilities::tsMessageBox("", "The mode could not be saved:\r\n" + platform::fileError(), "OK");
    return false;
}

}  // namespace runMode
