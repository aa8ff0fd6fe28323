#include "core/files/Stacker.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"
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
    // The oldest is written over.
    if (history.adjust == capacity && keptBelow > 0) --keptBelow;
    history.depth = std::min(history.adjust + 1, capacity);
    history.adjust = history.depth;
    return history.pointer;
}

bool Stacker::pushWritten(const std::function<bool(int number)>& write) {
    Stacker pushed = *this;
    pushed.hasToldOfFailure = false;
    if (write(pushed.Push())) {
        *this = pushed;
        return true;
    }
    if (!std::exchange(hasToldOfFailure, true))
        TsUtilities::tsMessageBox("", "Your undo steps cannot be saved:\r\n" + platform::fileError(), "OK");
    return false;
}

int Stacker::Pop() {
    if (history.adjust <= 1) return 0;
    --history.adjust;
    if (history.adjust == keptBelow) keptBelow = 0;
    return history.pointer = previous(history.pointer);
}

int Stacker::UnPop() {
    if (history.adjust == history.depth) return 0;
    ++history.adjust;
    return history.pointer = next(history.pointer);
}

void Stacker::stackInit() {
    for (; history.adjust > keptBelow; --history.adjust)
        history.pointer = previous(history.pointer);
    history.depth = keptBelow;
    if (keptBelow == 0) forget();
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
    forget();
}

bool Stacker::conditionalStackInit(bool compareSession) {
    keepLastBelow(compareSession);
    if (keptBelow == 0) return false;
    const auto answer =
        TsUtilities::tsMessageBox("", "Would you like to resume your last session?", "Yes,No");
    if (answer == "Yes") keptBelow = 0;
    if (answer == "No") forget();
    return answer == "Yes";
}

void Stacker::keepLastBelow(bool compareSession) {
    const std::string stored = fileManager::readTextFile(fileName + "Parms.txt");
    session = getSessionName();
    forget();
    if (compareSession && xmiUtils::viewTag(stored, "SESSION") != session) return;
    history = fromText(stored);
    keptBelow = history.adjust;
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
