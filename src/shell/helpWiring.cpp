/*
 * Connects the help with the screens it opens and with the functions of the home screen, through
 * function objects that wireHelp() stores in shared places. The help browser is given a list of
 * captions and hands back the one chosen, which is looked up again and run after the browser has
 * closed. wireHelp() has to run before anybody asks for help.
 */
#include "shell/helpWiring.h"

#include "core/program/settingsAction.h"
#include "core/text/text.h"
#include "help/authoring/frmPicCropper.h"
#include "help/authoring/frmReorganize.h"
#include "help/browser/frmTellux.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/ContextHelpManager.h"
#include "help/panel/frmHelp.h"
#include "help/panel/HelpPanel.h"
#include "shell/frmMaster.h"
#include "shell/homeFunctions.h"
#include "ui/launchers.h"

namespace {

/// The settings know some screens by other names than the help.
std::string settingsNameOf(const std::string& helpName) {
    return helpName == "ROVANTA"     ? "QI"
           : helpName == "PLACEMENT" ? "POWER"
           : helpName == "RINDLE"    ? "PANTO"
                                     : helpName;
}

void showHelpMenu(const std::string& item, const std::string& screenName) {
    const HomeFunction* const function = homeFunctions::findByCaption(item);
    auto* const home = static_cast<frmMaster*>(Form::findLoaded("frmMaster"));
    // An empty or unknown caption finds no function, so closing the browser without a choice ends
    // here.
    if (!function || !home) return;
    // From the home screen the choice goes through frmMaster::run(); from another screen the
    // function is called directly, after noting who asked.
    if (screenName == "HOME") return home->run(*function);
    // What has to follow is up to the screen that asked.
    settingsAction::state.currentScreenName = settingsNameOf(screenName);
    function->run(*home);
}

std::string browse(const HelpPanel& panel, std::string_view category) {
    const std::string screenName = panel.screenName();
    const std::string offered = screenName == "HOME" ? homeFunctions::menu() : panel.buttonList;
    std::vector<std::string_view> items = text::split(offered, ",");
    // Only captions that showHelpMenu() can find again are offered; others would do nothing when
    // chosen.
    std::erase_if(items, [](std::string_view item) { return !homeFunctions::findByCaption(item); });

    TelluxHandlerNew::tellIfNeverOnline();
    frmTellux browser(text::join(items, ","), screenName, category);
    browser.showModal();
    // Runs after the browser's modal loop has ended, so the chosen screen does not open on top of
    // it.
    showHelpMenu(browser.menuItem, screenName);
    return browser.screenResult;
}

int showPages(const HelpDocument& document) {
    frmTellux browser(document);
    browser.showModal();
    return browser.chosenPage;
}

}  // namespace

void wireHelp() {
    HelpPanel::manager = ContextHelpManager::doGUIcmd;
    ContextHelpManager::windows = {browse, showPages, [] { frmReorganize().showModal(); }};
    Utils::screens.help = [](const std::string& title, const std::string& file, const std::string& tag) {
        frmHelp window;
        window.loadHelp(title, file, tag);
        window.showModal();
    };
    Utils::screens.pictureCropper = [] { frmPicCropper().showModal(); };
}
