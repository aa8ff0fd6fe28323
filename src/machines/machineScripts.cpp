/*
 * Finds scripts by name, first in the text of the selected machine and then in the common one, and
 * remembers each parsed result. Replacing the machine's text empties that memory, since the
 * results came from the old text.
 */
#include "machines/machineScripts.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "machines/sewModelFiles.h"
#include "platform/paths.h"

namespace machineScripts {

namespace {

std::shared_ptr<const Script> parse(std::string_view text) {
    auto script = std::make_shared<Script>();
    script->text = text;
    // The shortest element takes 7 characters, which limits how many a text can hold: 21
    // characters have room for 3 at most.
    const auto most = static_cast<int>(text.size() / std::string_view("<0></0>").size());
    for (const auto line : xmiUtils::getItems(text, most)) {
        const auto number = numbers::toText(static_cast<int>(script->lines.size()));
        // An empty line is either an element without content, which counts as a line, or a number
        // that does not occur, which ends the script.
        const bool isMissing = line.empty() && text.find(xmiUtils::openTag(number)) == std::string_view::npos;
        if (isMissing) break;
        script->lines.emplace_back(line);
    }
    return script->lines.empty() ? nullptr : script;
}

}  // namespace

std::shared_ptr<const Script> find(std::string_view name) {
    if (!state.modelText) readFiles();
    if (const auto known = state.found.find(name); known != state.found.end()) return known->second;
    auto script = parse(xmiUtils::viewTag(*state.modelText, name));
    if (!script) script = parse(xmiUtils::viewTag(state.commonText, name));
    // A null result is stored as well, so a script that exists nowhere is searched for only once.
    return state.found.emplace(name, std::move(script)).first->second;
}

const std::string& getText() {
    if (!state.modelText) readFiles();
    return *state.modelText;
}

void setText(std::string text) {
    state.modelText = std::move(text);
    // Whoever still holds a script from before can go on using it, because the pointers are
    // shared.
    state.found.clear();
}

void readFiles() {
    state.commonText =
        fileManager::readTextFile(platform::installFolder() + R"(supt\SewModels\CommonScripts.xml)");
    setText(fileManager::readTextFile(SewingProcess::machineScriptsPath()));
}

}  // namespace machineScripts
