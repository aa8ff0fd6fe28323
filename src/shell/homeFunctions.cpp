#include "shell/homeFunctions.h"

#include "core/asking/fileDialog.h"
#include "core/program/settingsAction.h"
#include "core/program/smallSettings.h"
#include "core/text/text.h"
#include "devtools/console/frmDebug.h"
#include "devtools/console/frmOperationMode.h"
#include "io/printing/frmPrint.h"
#include "machine/carriage/CarriageLink.h"
#include "shell/ConfigureSoftware.h"
#include "shell/frmAbout.h"
#include "shell/frmMaster.h"
#include "shell/frmNotifications.h"
#include "shell/frmPreferences.h"
#include "shell/frmSettings.h"
#include "shell/frmSewingMachineInfo.h"
#include "shell/openPattern.h"
#include "shell/operatingMode.h"
#include "ui/launchers.h"

#include <algorithm>

namespace {

void openPattern(frmMaster&) {
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    if (!fileDialog::show().empty()) Utils::openPatternForPlacement();
}

void printPattern(frmMaster&) {
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    const std::string path = fileDialog::show();
    if (path.empty()) return;
    if (auto job = PrintHandler::prepareFileJob(path)) frmPrint(std::move(*job)).showModal();
}

void openSettings(frmMaster& home) {
    frmSettings().showModal();
    Utils::decideSettingsAction();
    home.placeComponents();
}

void selectSewingMachine(frmMaster& home) {
    frmSewingMachineInfo().showModal();
    home.placeComponents();
}

void reconnect(frmMaster& home) {
    ConfigureSoftware::openDeviceCommunication();
    home.placeComponents();
}

void selectMode(frmMaster& home) {
    Utils::selectOperatingMode();
    reconnect(home);
}

void showNotifications(frmMaster& home) {
    frmNotifications().showModal();
    home.placeComponents();
}

void toggleTraining(frmMaster& home) {
    Utils::trainingMode("TOGGLE");
    home.placeComponents();
}

void showHelpMenu(frmMaster& home) {
    const std::string chosen = Utils::showChoiceDialog(homeFunctions::menu(), "Help Menu");
    if (const HomeFunction* function = homeFunctions::findByCaption(chosen)) home.run(*function);
}

const HomeFunction functions[] = {
    {"selectandsew", "Open a Pattern", openPattern},
    {"print", "Print", printPattern},
    {"settings", "Settings", openSettings, true},
    {"sewingmachine", "Select Sewing Machine", selectSewingMachine, true},
    {"options", "Options", [](frmMaster&) { frmPreferences().showModal(); }, true},
    {"simulate", "Simulation", selectMode, false, true},
    {"operationmode", "Operation Mode", [](frmMaster&) { frmOperationMode().showModal(); }, true, true},
    {"reconnect", "Reconnect", reconnect, false, true},
    {"notifications", "Notifications", showNotifications, true},
    {"about", "About", [](frmMaster&) { frmAbout().showModal(); }, true},
    {"help", "Help", showHelpMenu},
    {"debuglog", "Debug Log", [](frmMaster&) { frmDebug().showModal(); }},
    {"training", "Training Mode", toggleTraining},
    {"exit", "Exit", [](frmMaster& home) { home.unload(); }},
};

bool isThere(const HomeFunction& function) {
    return !function.needsLink || carriageLink::state.link;
}

}  // namespace

const HomeFunction* homeFunctions::find(std::string_view word) {
    const auto found = std::ranges::find_if(functions, [&](const HomeFunction& function) {
        return isThere(function) && text::equalIgnoringCase(function.word, word);
    });
    return found == std::end(functions) ? nullptr : found;
}

const HomeFunction* homeFunctions::findByCaption(std::string_view caption) {
    const auto found = std::ranges::find(functions, caption, &HomeFunction::caption);
    return found == std::end(functions) ? nullptr : found;
}

std::string homeFunctions::menu() {
    std::vector<std::string_view> captions;
    for (const HomeFunction& function : functions)
        if (function.isInMenu && isThere(function)) captions.push_back(function.caption);
    return text::join(captions, ",");
}
