/*
 * Loads the product configuration, a tagged text that names brand, machine groups and home
 * screens, and keeps the parts in use in MasterConfig::state. readUpdateConfig first merges a
 * waiting configuration into the installed one; toObject then reads the result, finds the group of
 * the chosen machine and takes the home screens. The functions for home screens and product names
 * work on that state, so toObject has to run before them. getParm is the exception and reads the
 * files itself.
 */
#include "shell/MasterConfig.h"

#include "carriage/control/CarriageLink.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/product.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "pattern/files/Encryption.h"
#include "shell/MasterConfig_HomeScreen.h"
#include "ui/launchers.h"

#include <vector>

namespace MasterConfig {

namespace {

std::string productConfigFilePath() {
    return Defines::installed(R"(supt\auxfiles\branding\NewProductConfiguration.txt)");
}
std::string pendingConfigFilePath() {
    return Defines::installed(R"(supt\auxfiles\branding\tmp\NewProductConfiguration.txt)");
}

/// What readTextFile gives for a file that writeTextFile has written.
std::string withoutLineEnds(std::string text) {
    while (text.ends_with(text::lineEnd))
        text.resize(text.size() - text::lineEnd.size());
    return text;
}
// All configurations in this file are read through here, so that two of them can be compared
// without regard to line ends at their end.
std::string readConfiguration(const std::string& file) {
    return withoutLineEnds(fileManager::readTextFile(file));
}

/// The firmware that goes with the configuration. In simulation it is the one that waits to be loaded.
std::string getRVfwFileName() {
    // An open link is asked directly. Otherwise the list is searched for the brand, which is why
    // toObject sets brandName before it calls getSysInfo.
    if (carriageLink::isOpen()) return carriageLink::state.link->firmwareVersion();
    const std::string list = fileManager::readTextFile(Defines::installed(R"(supt\updates\avrbl.txt)"));
    const std::string_view brand = xmiUtils::viewTag(list, state.brandName);
    if (!brand.empty()) return xmiUtils::getTag(brand, "NEW");
    // Without an entry for the brand the first line of the list is used, freed of its quotation
    // marks. If the list has no line end, substr takes all of it.
    return text::replaceAll(std::string_view(list).substr(0, list.find(text::lineEnd)), "\"", "");
}

void getSysInfo() {
    const SewModel& model = SewModelHolder::model();
    // While no machine is chosen, the state stays as it was. Likewise, an empty firmware name does
    // not overwrite one that is known.
    if (model == SewModel{}) return;
    state.sewModel = model.machineName;
    state.smFolder = model.folderExtension();
    const std::string firmware = getRVfwFileName();
    if (!firmware.empty()) state.rvFirmware = firmware;
}

/// The first group that the machine belongs to, else the last one.
void getGroup() {
    constexpr int mostGroups = 1001;
    const std::string_view aliases = xmiUtils::viewTag(state.configuration, "MODELALIASES");
    // Groups are numbered from GROUP0 without gaps: the first missing number ends the search, and
    // the group read before it stays in the state.
    for (int i = 0; i < mostGroups; ++i) {
        const std::string group = xmiUtils::getTag(state.configuration, "GROUP" + numbers::toText(i));
        if (group.empty()) return;
        // The aliases stand once in the configuration, outside the groups, and are added to the
        // text of each so that toObject finds both together.
        state.group.toObject(group + "\r\n" + std::string(aliases));
        if (state.group.isThisMyGroup(state.smFolder)) return;
    }
}

/// The new configuration, which keeps the firmware of the old one unless it brings its own.
std::string mergeConfigs(const std::string& current, const std::string& pending) {
    const std::string_view firmware = xmiUtils::viewTag(current, "FIRMWARE");
    if (firmware.empty() || !xmiUtils::viewTag(pending, "FIRMWARE").empty()) return pending;
    std::string changed = xmiUtils::replaceTagValue(pending, firmware, "FIRMWARE");
    // An empty result means that there was no tag to fill. The firmware is then added as a new tag
    // at the end of the content of TAG.
    if (!changed.empty()) return changed;
    const std::string content = std::string(xmiUtils::viewTag(pending, "TAG")) + "\r\n" +
                                xmiUtils::makeTag(firmware, "FIRMWARE") + "\r\n";
    return xmiUtils::replaceTagValue(pending, content, "TAG");
}

}  // namespace

// Without a filled TAG in the waiting file nothing happens, which is also the case when there is
// no such file and the text is empty.
void readUpdateConfig() {
    getSysInfo();
    const std::string pendingFile = pendingConfigFilePath();
    const std::string pending = readConfiguration(pendingFile);
    if (xmiUtils::viewTag(pending, "TAG").empty()) return;
    // Only the type "update" is merged and written. A waiting file of another type is deleted
    // without being used.
    if (xmiUtils::viewTag(pending, "TYPE") == "update") {
        const std::string current = readConfiguration(productConfigFilePath());
        const std::string merged = mergeConfigs(current, pending);
        // The file is read back and compared. If it differs, the function leaves before the
        // deletion, and the waiting file is there for another try at the next start.
        fileManager::writeTextFile(productConfigFilePath(), merged);
        // Until the new one stands on the disk, the waiting one is the only copy.
        if (readConfiguration(productConfigFilePath()) != merged) return;
        // On a first installation there is no current configuration, and nothing is shown.
        if (!current.empty()) Utils::showTextWindow(merged);
    }
    fileManager::deleteFile(pendingFile);
}

// The order of the steps is fixed: getSysInfo needs the brand, getGroup needs the folder of the
// machine that getSysInfo finds, and the alias needs the group. Without a configuration only the
// flag, the text and the alias are reset, and false is returned.
bool toObject() {
    state.configuration = readConfiguration(productConfigFilePath());
    state.newMasterConfig = !state.configuration.empty();
    product::names.brandAlias.clear();
    if (!state.newMasterConfig) return false;
    state.brandName = xmiUtils::getTag(state.configuration, "BRAND");
    getSysInfo();
    getGroup();
    product::names.brandAlias = brandAlias();
    // Without any home screen nobody could choose a machine that has one.
    const bool isOurs = !state.smFolder.empty() && state.group.isThisMyGroup(state.smFolder);
    if (isOurs || state.homeScreenConfig.empty()) {
        state.homeScreenConfig = xmiUtils::getTag(state.configuration, "HOMESCREENS");
        state.copyrightInfo = xmiUtils::getTag(state.homeScreenConfig, "COPYRIGHT");
    }
    return true;
}

// The reference points into the shared state, so its text changes when toObject runs again. Copy
// it if it has to last.
const std::string& brandAlias() {
    return state.group.brandAlias.empty() ? state.brandName : state.group.brandAlias;
}

namespace {

// The keys come in the order of the SCREENMAP tags, and getHomeScreenName relies on the first of
// them.
std::vector<std::string> screenKeys() {
    const std::string keys = xmiUtils::getTagNames(state.homeScreenConfig, "SCREENMAP");
    std::vector<std::string> result;
    text::forEachPiece(keys, ",", [&](std::string_view key) { result.emplace_back(key); });
    return result;
}

}  // namespace

void createHomeScreenFile() {
    MasterConfig_HomeScreen::createHomeScreenFile(state.homeScreenConfig, screenKeys());
}

// The name is what stands under the first key of SCREENMAP. Without keys it is empty.
std::string getHomeScreenName() {
    const auto keys = screenKeys();
    return keys.empty()
               ? std::string()
               : xmiUtils::getTag(xmiUtils::viewTag(state.homeScreenConfig, "SCREENMAP"), keys.front());
}

// A waiting configuration takes precedence over the installed one, even before it is merged. If
// secondName is given, it is looked up in place of name.
std::string getParm(std::string_view name, std::string_view secondName) {
    std::string text = readConfiguration(pendingConfigFilePath());
    if (text.empty()) text = readConfiguration(productConfigFilePath());
    return xmiUtils::getTag(text, secondName.empty() ? name : secondName);
}

}  // namespace MasterConfig

// Must follow toObject, whose state it reads. A missing RVNAME leaves the name as it is, whereas a
// missing title is replaced by the brand name, and without a configuration the brand name is
// emptied.
void Defines::readProductNames() {
    const std::string file = fileManager::readTextFile(installed(R"(supt\auxfiles\Branding\branding.xml)"));
    product::names.webSite = xmiUtils::getTag(file, "WEBSITE");
    const std::string rvName = xmiUtils::getTag(file, "RVNAME");
    const std::string title = xmiUtils::getTag(file, "TITLE");
    const MasterConfig::State& configuration = MasterConfig::state;
    if (!rvName.empty()) product::names.rvName = rvName;
    product::names.brandName = configuration.newMasterConfig ? configuration.brandName : "";
    product::names.title = title.empty() ? configuration.brandName : title;
    // The styles come from the configuration, not from the branding file. If it lists none, the
    // frame keeps the styles it offers already.
    const std::string styles = xmiUtils::getTag(configuration.configuration, "FRAMESTYLE");
    if (!styles.empty()) quiltingFrame::state.offeredStyles = styles;
}
