#include "ui/messages/suppressedDialogs.h"

#include "core/fileManager.h"
#include "core/text.h"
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

/// True when it was there.
bool take(Names& names, std::string_view name) {
    return std::erase_if(
               names, [name](const std::string& other) { return text::equalIgnoringCase(other, name); }) > 0;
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

void addUntilTheEnd(std::string_view name) {
    if (!holds(shared.untilTheEnd, name)) shared.untilTheEnd.emplace_back(name);
}

bool addPermanently(std::string_view name) {
    Names names = permanent();
    if (holds(names, name)) return true;
    names.emplace_back(name);
    return write(names);
}

bool remove(std::string_view name) {
    take(shared.untilTheEnd, name);
    Names names = permanent();
    return !take(names, name) || write(names);
}

}  // namespace suppressedDialogs
