/*
 * Remembers names in two places: a list in memory for this run, and a file that is read at each
 * look. suppress() moves a name to the place its period stands for, or with Period::none out of
 * both, and contains() asks both. Names are compared without regard to case.
 */
#include "ui/messages/suppressedDialogs.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <algorithm>

namespace suppressedDialogs {

namespace {

using Names = std::vector<std::string>;

std::string folder() {
    return platform::installFolder() + R"(supt\auxfiles\messages\)";
}

std::string file() {
    return folder() + "doNotShow.txt";
}

bool holds(const Names& names, std::string_view name) {
    return std::ranges::any_of(
        names, [name](const std::string& other) { return text::equalIgnoringCase(other, name); });
}

void take(Names& names, std::string_view name) {
    std::erase_if(names, [name](const std::string& other) { return text::equalIgnoringCase(other, name); });
}

bool write(const Names& names) {
    return fileManager::createFolder(folder()) &&
           fileManager::writeTextFile(file(), text::join(names, text::lineEnd));
}

}  // namespace

Names permanent() {
    Names names;
    const std::string lines = fileManager::readTextLines(file());
    text::forEachPiece(lines, text::lineEnd, [&names](std::string_view line) {
        if (!text::trim(line).empty()) names.emplace_back(text::trim(line));
    });
    return names;
}

bool contains(std::string_view name) {
    return holds(shared.untilTheEnd, name) || holds(permanent(), name);
}

bool suppress(std::string_view name, Period period) {
    Names inFile = permanent();
    // The file is written only if it has to change: for `permanent` when it lacks the name, for
    // the other periods when it holds it.
    if (holds(inFile, name) != (period == Period::permanent)) {
        take(inFile, name);
        if (period == Period::permanent) inFile.emplace_back(name);
        // The list in memory is touched only after this, so a failed write leaves both places as
        // they were.
        if (!write(inFile)) return false;
    }
    take(shared.untilTheEnd, name);
    if (period == Period::untilTheEnd) shared.untilTheEnd.emplace_back(name);
    return true;
}

}  // namespace suppressedDialogs
