/*
 * Looks the switch up by its tag and counts it as on only for "ON", in any case; another value or
 * a missing tag means off.
 */
#include "core/program/developerSwitches.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"

namespace EnableHandler {

bool getTrap(std::string_view name) {
    const std::string file = platform::installFolder() + R"(supt\auxfiles\backdoors\traps.txt)";
    return text::equalIgnoringCase(xmiUtils::getTag(fileManager::readTextFile(file), name), "ON");
}

}  // namespace EnableHandler
