#include "core/files/Stacker.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <algorithm>

namespace {

constexpr int capacity = 100;

int next(int number) {
    return number < capacity ? number + 1 : 1;
}
int previous(int number) {
    return number > 1 ? number - 1 : capacity;
}

std::string sessionFile() {
    return platform::installFolder() + R"(Undo\session.txt)";
}

}  // namespace

int Stacker::Push() {
    history.pointer = next(history.pointer);
    history.depth = std::min(history.adjust + 1, capacity);
    history.adjust = history.depth;
    return history.pointer;
}

int Stacker::Pop() {
    if (history.adjust <= 1) return 0;
    --history.adjust;
    return history.pointer = previous(history.pointer);
}

int Stacker::UnPop() {
    if (history.adjust == history.depth) return 0;
    ++history.adjust;
    return history.pointer = next(history.pointer);
}

void Stacker::stackCreate(std::string_view name) {
    const std::string folder = platform::installFolder() + "Undo\\" + std::string(name);
    fileManager::createFolder(folder);
    fileName = folder + '\\' + std::string(name);
}

std::string Stacker::toText(const History& history, std::string_view session) {
    return text::join(
        {xmiUtils::makeTag(numbers::toText(history.pointer), "POINTER"),
         xmiUtils::makeTag(numbers::toText(history.adjust), "ADJUST"),
         xmiUtils::makeTag(numbers::toText(history.depth), "DEPTH"), xmiUtils::makeTag(session, "SESSION")},
        text::lineEnd);
}

// Counters that contradict one another come from a damaged file and stand for an empty history.
Stacker::History Stacker::fromText(std::string_view text) {
    const auto number = [&](std::string_view name) { return numbers::toInt(xmiUtils::viewTag(text, name)); };
    const History stored{number("POINTER"), number("ADJUST"), number("DEPTH")};
    const bool isSound = stored.pointer >= 1 && stored.pointer <= capacity && stored.adjust >= 1 &&
                         stored.adjust <= stored.depth && stored.depth <= capacity;
    return isSound ? stored : History{};
}

void Stacker::writeStackParms(bool initFirst) {
    if (initFirst) stackInit();
    fileManager::writeTextFile(fileName + "Parms.txt", toText(history, session));
}

void Stacker::readStackParms() {
    history = fromText(fileManager::readTextFile(fileName + "Parms.txt"));
}

void Stacker::preserveStackParms() const {
    fileManager::writeTextFile(fileName + "ParmsBAK.txt", fileManager::readTextFile(fileName + "Parms.txt"));
}

void Stacker::restoreStackParms() {
    fileManager::writeTextFile(fileName + "Parms.txt", fileManager::readTextFile(fileName + "ParmsBAK.txt"));
    stackInit();
}

void Stacker::conditionalStackInit(bool compareSession) {
    const std::string stored = fileManager::readTextFile(fileName + "Parms.txt");
    session = getSessionName();
    stackInit();
    if (compareSession && xmiUtils::viewTag(stored, "SESSION") != session) return;
    const History last = fromText(stored);
    if (last.pointer == 0) return;
    const auto answer =
        TsUtilities::tsMessageBox("", "Would you like to resume your last session?", "Yes,No");
    if (answer == "Yes") history = last;
}

void Stacker::setSessionName(std::string_view name) {
    fileManager::writeTextFile(sessionFile(), xmiUtils::makeTag(name, 0));
}

std::string Stacker::getSessionName() {
    return xmiUtils::getTag(fileManager::readTextFile(sessionFile()), 0);
}

void Stacker::resetAnySession(std::string_view parameterFile) {
    fileManager::writeTextFile(parameterFile, toText({}, {}));
}
