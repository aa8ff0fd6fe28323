/*
 * Decides whether the selected machine has a capability from two lists: the words in its own
 * function list, then the machines that the capabilities file names under the word. The
 * capabilities text is read once and kept until the state is reset.
 */
#include "machines/machineCapabilities.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "machines/machineScripts.h"
#include "machines/SewModelHolder.h"
#include "platform/paths.h"

namespace SewModelHolder {

namespace {

// Compares whole items without regard to case or surrounding blanks, so "Baste" is not found in
// "Basting, Hoop". An empty word counts as not named, even if the list has an empty item.
bool names(std::string_view list, std::string_view wanted) {
    bool isNamed = false;
    text::forEachPiece(list, ",", [&](std::string_view item) {
        isNamed = isNamed || text::equalIgnoringCase(text::trim(item), wanted);
    });
    return isNamed && !wanted.empty();
}

const std::string& capabilities() {
    if (!state.capabilities)
        state.capabilities =
            fileManager::readTextFile(platform::installFolder() + R"(supt\SewModels\Capabilities.txt)");
    return *state.capabilities;
}

}  // namespace

bool machineCapability(std::string_view word) {
    const auto functions = machineScripts::find("FUNCTIONLIST");
    if (functions && !functions->lines.empty() && names(functions->lines.front(), word)) return true;
    // Here the word selects the element, and the machine's folder extension is what is sought in
    // its list.
    return names(xmiUtils::viewTag(capabilities(), word), getFolderExtension());
}

bool handleBars() {
    return machineCapability("HANDLEBARS");
}
bool disableMotors() {
    return machineCapability("DISABLEMOTORS");
}

}  // namespace SewModelHolder
