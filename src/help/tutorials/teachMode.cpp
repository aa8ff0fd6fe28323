/*
 * Keeps one on-or-off setting as tagged text in a file of its own, read afresh at each question
 * and rewritten at each change.
 */
#include "help/tutorials/teachMode.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "help/documents/helpFolders.h"

namespace {

std::string file() {
    return Defines::installed(R"(supt\auxfiles\E2EteachMode.text)");
}

}  // namespace

bool teachMode::isOn() {
    const std::string value = xmiUtils::getTag(fileManager::readTextFile(file()), "TEACHMODE");
    // An empty value counts as on.
    return value.empty() || Utils::isOn(value);
}

void teachMode::set(bool on) {
    helpFolders::saveOrTell(file(), xmiUtils::makeTag(Utils::formatOnOff(on), "TEACHMODE"));
}
