#include "core/developerSwitches.h"

#include "core/fileManager.h"
#include "core/text.h"
#include "core/xmiUtils.h"
#include "platform/paths.h"

namespace EnableHandler {

bool getTrap(std::string_view name) {
    const std::string file = platform::installFolder() + R"(supt\auxfiles\backdoors\traps.txt)";
    return text::equalIgnoringCase(xmiUtils::getTag(fileManager::readTextFile(file), name), "ON");
}

}  // namespace EnableHandler
