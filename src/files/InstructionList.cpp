#include "files/InstructionList.h"

#include "core/fileManager.h"
#include "core/text.h"
#include "platform/paths.h"

#include <string_view>

namespace {

constexpr std::string_view endOfList = "ENDOFFILE";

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
        hasEnded |= line == endOfList;
        if (!hasEnded && !line.empty()) lines.append(line).append(text::lineEnd);
    });
    return true;
}

bool InstructionList::next() {
    if (nextLine == lines.size()) return false;
    isFirst = nextLine == 0;
    const auto end = lines.find(text::lineEnd, nextLine);
    const std::string_view line = std::string_view(lines).substr(nextLine, end - nextLine);
    nextLine = end + text::lineEnd.size();

    const auto delimiter = std::min(line.find("::"), line.size());
    currentOperation = text::trim(line.substr(0, delimiter));
    currentArgument = text::trim(line.substr(std::min(delimiter + 2, line.size())));
    return true;
}

bool InstructionList::finish() const {
    return fileManager::writeTextFile(listFile(),
                                      lines.substr(nextLine).append(linesPutOff).append(endOfList));
}

bool InstructionList::putOff() {
    linesPutOff.append(currentOperation).append("::").append(currentArgument).append(text::lineEnd);
    filesPutOff.insert(text::lowerCase(currentArgument));
    return finish();
}

bool InstructionList::mustWait() const {
    return filesPutOff.contains(text::lowerCase(currentArgument));
}
