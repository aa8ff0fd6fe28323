#include "online/updates/InstructionList.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <string_view>

namespace {

constexpr std::string_view endOfList = "ENDOFFILE";
// Behind it, in a list that has been shortened.
constexpr std::string_view begun = "BEGUN";

std::string listFile() {
    return platform::installFolder() + R"(newUpdates\instructionList.txt)";
}

}  // namespace

bool InstructionList::read() {
    *this = {};
    if (!fileManager::fileExists(listFile())) return false;
    const std::string text = fileManager::readTextFile(listFile());
    bool hasEnded = false;
    text::forEachPiece(text, "\n", [&](std::string_view line) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        isResumed |= hasEnded && line == begun;
        hasEnded |= line == endOfList;
        if (!hasEnded && !line.empty()) lines.append(line).append(text::lineEnd);
    });
    mustSave = !isResumed;
    return true;
}

bool InstructionList::next() {
    const std::size_t start = nextLine;
    if (start == lines.size()) {
        hasFailed = !save(start);
        return false;
    }
    readLine();
    constexpr std::size_t mostFiles = 100;
    const std::string file = text::lowerCase(currentArgument);
    if (mustSave || filesSinceSaved.size() == mostFiles || filesSinceSaved.contains(file))
        hasFailed = !save(start);
    if (!file.empty()) filesSinceSaved.insert(file);
    // A folder may be emptied by this, which later lines fill.
    mustSave = currentOperation == "DIR";
    return !hasFailed;
}

void InstructionList::readLine() {
    const auto end = lines.find(text::lineEnd, nextLine);
    const std::string_view line = std::string_view(lines).substr(nextLine, end - nextLine);
    nextLine = end + text::lineEnd.size();
    const auto delimiter = std::min(line.find("::"), line.size());
    currentOperation = text::trim(line.substr(0, delimiter));
    currentArgument = text::trim(line.substr(std::min(delimiter + 2, line.size())));
}

bool InstructionList::save(std::size_t fromLine) {
    isResumed = false;
    filesSinceSaved.clear();
    return fileManager::writeTextFile(
        listFile(),
        lines.substr(fromLine).append(linesPutOff).append(endOfList).append(text::lineEnd).append(begun));
}

void InstructionList::putOff() {
    linesPutOff.append(currentOperation).append("::").append(currentArgument).append(text::lineEnd);
    filesPutOff.insert(text::lowerCase(currentArgument));
}

bool InstructionList::mustWait() const {
    return filesPutOff.contains(text::lowerCase(currentArgument));
}
