#include "core/runMode.h"

#include "core/Defines.h"
#include "core/fileManager.h"
#include "core/numbers.h"
#include "core/xmiUtils.h"

#include <algorithm>

namespace runMode {

namespace {

std::string modeFile() {
    return Defines::installed(R"(supt\auxfiles\enable.txt)");
}

}  // namespace

int chosen() {
    const int mode = numbers::toInt(xmiUtils::viewTag(fileManager::readTextFile(modeFile()), "0"));
    return std::clamp(mode, normal, simulation);
}

bool choose(int mode) {
    return fileManager::updateTextFile(modeFile(), xmiUtils::makeTag(numbers::toText(mode), "0"));
}

}  // namespace runMode
