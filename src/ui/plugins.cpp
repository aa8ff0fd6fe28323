/*
 * Settles which tools a screen offers and lets the person pick one. getPluginList() joins their
 * names with commas, or shows a notice and returns an empty string where there are none.
 * choosePlugin() takes a list of names and returns the choice.
 */
#include "ui/plugins.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "ui/input/frmPluginsCombo.h"
#include "ui/launchers.h"

#include <vector>

namespace {

constexpr std::string_view afterPlacementTools = "RVZIRCAL";

std::vector<std::string_view> toolsOf(std::string_view screen) {
    if (screen == "morvane" || screen == "rindle") return {"import", "export", "fonts"};
    if (screen == "brevant") return {"import", "markingtool", "fonts"};
    if (screen == "corvanel") return {"import", "export", "fonts", "cornermaker", "pantopreview"};
    // A single entry, so joining adds no comma and choosePlugin() can recognise the list by
    // comparing it whole.
    if (screen == "rovanta") return {afterPlacementTools};
    return {};
}

}  // namespace

std::string Defines::getPluginList(std::string_view screen) {
    const auto tools = toolsOf(screen);
    if (!tools.empty()) return text::join(tools, ",");
    const std::string notice = fileManager::readTextFile(installed(R"(supt\auxfiles\noPlugins.txt)"));
    TsUtilities::tsMessageBox("", xmiUtils::getTag(notice, "MESSAGE"), "OK", {}, {},
                              xmiUtils::getTag(notice, "LINK"));
    return {};
}

std::string Utils::choosePlugin(std::string_view list, std::string_view screen) {
    // This screen has a menu of its own, opened for that one list, or for whatever list under one
    // brand.
    if (screen == "rovanta" && (list == afterPlacementTools || KeyUtils::getBrandName() == "BTRX"))
        return screens.afterPlacementTools();
    frmPluginsCombo menu;
    menu.setNames(list);
    menu.showModal();
    return menu.comboChoice;
}
