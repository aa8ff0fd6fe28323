/*
 * Holds the table of what the home screen can start, each entry with a word, a caption and a
 * function that is given the home screen. Callers find an entry by word or by caption and run it;
 * menu() gives the captions as one comma-separated text. The functions mostly open a screen
 * modally, and those that may have changed what the home screen shows have it place its components
 * again afterwards. The advanced features have a table of their own, which also decides what their
 * menu offers.
 */
#include "shell/homeFunctions.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/control/frmMoveTo.h"
#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/program/developerSettings.h"
#include "core/program/developerSwitches.h"
#include "core/program/homeLaunch.h"
#include "core/program/runMode.h"
#include "core/program/settingsAction.h"
#include "core/program/smallSettings.h"
#include "core/text/text.h"
#include "designers/borders/frmBorders.h"
#include "designers/lettering/screen/frmFontPad.h"
#include "designers/patternDesigner/screen/frmCorvanel.h"
#include "designers/pointToPoint/screen/openPointToPoint.h"
#include "help/documents/TelluxHandlerNew.h"
#include "io/printing/frmPrint.h"
#include "online/updates/screen/frmOnlineAccess.h"
#include "online/updates/screen/frmPatternDownloader.h"
#include "online/updates/screen/SoftwareUpdates.h"
#include "panto/designer/screen/frmPelloran.h"
#include "panto/edgeToEdge/screen/frmTavro.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "placement/box/patternToPlace.h"
#include "quilt/blocks/Quilt.h"
#include "quilt/layout/frmMorvane.h"
#include "service/console/frmDebug.h"
#include "service/console/frmOperationMode.h"
#include "service/console/screen/frmDevelopmentConsole.h"
#include "service/machine/frmMachineSettings.h"
#include "service/machine/frmRvSelfTest.h"
#include "service/production/frmProductionTest.h"
#include "service/status/StatusReport.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/zones/ZoneManagement.h"
#include "shell/frmAbout.h"
#include "shell/frmMaster.h"
#include "shell/frmNotifications.h"
#include "shell/frmPreferences.h"
#include "shell/frmSettings.h"
#include "shell/frmSewingMachineInfo.h"
#include "shell/frmZircalFeatures.h"
#include "shell/operatingMode.h"
#include "shell/screenScaling.h"
#include "ui/launchers.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

// The mode has to be set before the dialog is shown. The callers take an empty path to mean that
// nothing was chosen.
std::string choosePattern() {
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    return fileDialog::show();
}

void placePattern(const std::string& path) {
    if (path.empty()) return;
    // The whole state is replaced, so a hand-over left from an earlier placement cannot take
    // effect on this pattern.
    patternToPlace::state = {.selectedPatternFile = path, .handOverPlacement = {}};
    brevant::state.preserveOriginalSize = false;
    Utils::openPatternForPlacement();
}

// A zone project is placed whatever the setting says. Another pattern goes straight to sewing if
// Utils::opensStraightForSewing() says so, and is placed otherwise.
void openPattern(frmMaster&) {
    const std::string path = choosePattern();
    if (path.empty() || brevant::isZoneProject(path) || !Utils::opensStraightForSewing())
        return placePattern(path);
    ZoneManagement::selectPatternToRovanta(true, false);
}

void placeManyPatterns(frmMaster&) {
    // The mode is "MULTI" only while this function runs and returns to its earlier value on every
    // way out, also when no pattern was chosen.
    const QScopedValueRollback<std::string> mode(homeLaunch::state.homeLaunchMode, "MULTI");
    placePattern(choosePattern());
}

void record(frmMaster&) {
    // The job type is set first so that it already holds when the sewing screen opens.
    activeJob::state.activeJobType = activeJob::recording;
    Utils::openSewingScreen(true);
}

// The pack passes on the modes it is given: designPantograph<> makes frmPelloran() and
// designPantograph<advancedMode> makes frmPelloran(advancedMode). As a template it fits the
// table's plain function signature without a lambda.
template <PantoMode... mode>
void designPantograph(frmMaster&) {
    if (TsUtilities::ensureSafeArea()) frmPelloran(mode...).showModal();
}

/// By the keys of their menu, which offers no others.
const HomeFunction advancedFeatures[] = {
    {"AdvancedPanto", "Advanced Panto", designPantograph<advancedMode>},
    {"BordersandCorners", "Borders and Corners", [](frmMaster&) { frmBorders::open(); }},
    {"Fonts", "Fonts",
     [](frmMaster&) { placePattern(frmFontPad::makeLettering(frmFontPad::Purpose::placement)); }},
    {"MultiPatternPlacement", "Multi-Pattern Placement", placeManyPatterns},
    {"CornerMaker", "Corner Maker", [](frmMaster&) { frmCorvanel::openFromHome("CORNERMAKER"); }},
    {"TemplateDesigner", "Template Designer",
     [](frmMaster&) { frmCorvanel::openFromHome("TEMPLATEDESIGNER"); }},
};

// Keys are compared exactly, including case, unlike the words in homeFunctions::find(). An empty
// key finds nothing.
const HomeFunction* findFeature(std::string_view key) {
    const auto found = std::ranges::find(advancedFeatures, key, &HomeFunction::word);
    return found == std::end(advancedFeatures) ? nullptr : found;
}

void openAdvancedFeatures(frmMaster& home) {
    // The menu offers just the features that have an entry in the table above, so adding one there
    // under the key made from its name is enough to show it. "ZircalPatterns" has no entry and is
    // left out.
    frmZircalFeatures menu(TelluxHandlerNew::isWizardAvailable,
                           [](std::string_view key) { return findFeature(key) != nullptr; });
    menu.showModal();
    // Both results are read after the menu has closed. At most one is set, so either a feature
    // runs or a tutorial opens, and closing the menu does neither.
    if (const HomeFunction* feature = findFeature(menu.advancedFeatureChoice)) feature->run(home);
    if (!menu.advancedFeatureTutorial.empty())
        home.sendHelpCommand("LOADIDOC," + menu.advancedFeatureTutorial);
}

void openPantograph(frmMaster&) {
    // The safe area is settled before the file dialog, so nobody picks a file only to be turned
    // away.
    if (!TsUtilities::ensureSafeArea()) return;
    const std::string path = choosePattern();
    // A zone project cannot go to the pantograph designer from here; it takes the same way as in
    // openPattern().
    if (brevant::isZoneProject(path)) return placePattern(path);
    if (!path.empty()) frmPelloran(path).showModal();
}

template <frmMorvane::Launch launch>
void openQuiltLayout(frmMaster&) {
    // Only designing insists on a safe area; the sew and print launches open without that
    // question.
    if (launch == frmMorvane::Launch::design && !TsUtilities::ensureSafeArea()) return;
    frmMorvane(launch).showModal();
}

void printPattern(frmMaster&) {
    Defines::setFileDialogMode(fileDialog::readPatternAtHome);
    const std::string path = fileDialog::show();
    if (path.empty()) return;
    const Quilt& quilt = QuiltCtl::state.quilt;
    // Without a job there is nothing to print and no window opens. The job is moved into the print
    // screen, which owns it from then on.
    if (auto job = PrintHandler::prepareFileJob(path, quilt.BlockWidth, quilt.BlockHeight))
        frmPrint(std::move(*job)).showModal();
}

void openSettings(frmMaster& home) {
    frmSettings().showModal();
    // The settings screen only notes what has changed, so this has to come after it has closed and
    // before the home screen is arranged again.
    Utils::decideSettingsAction();
    home.placeComponents();
}

void selectSewingMachine(frmMaster& home) {
    frmSewingMachineInfo().showModal();
    home.placeComponents();
}

void reconnect(frmMaster& home) {
    // Asking to reconnect ends a chosen simulation first, so that the new connection is made in
    // normal mode. Any other mode is kept.
    if (runMode::chosen() == runMode::simulation) runMode::choose(runMode::normal);
    home.reconnect();
}

void selectMode(frmMaster& home) {
    // Reconnects only if the selection reports true; otherwise the present connection is left
    // alone.
    if (Utils::selectOperatingMode()) home.reconnect();
}

void showNotifications(frmMaster& home) {
    frmNotifications().showModal();
    home.placeComponents();
}

void toggleTraining(frmMaster& home) {
    Utils::trainingMode("TOGGLE");
    home.placeComponents();
}

void openOnlineAccess(frmMaster& home) {
    frmOnlineAccess([] { frmNotifications().showModal(); }).showModal();
    home.placeComponents();
}

void showSpeedProfiles(frmMaster&) {
    plotObject& plot = plotObject::shared();
    // Needs both a smoothing source and stitches in the shared plot. If either is absent, the
    // message below says why there is nothing to show.
    if (speedSource::state.smoothing != nullptr && plot.stitchAry.count() > 0)
        return plot.setSpeedSMOOTH("SHOW");
    TsUtilities::tsMessageBox("Speed Profiles",
                              "These are the speeds of the last pattern that was placed, on a machine that "
                              "smooths its stitches. There are none to show now.",
                              "OK");
}

void openDevelopmentConsole(frmMaster& home) {
    if (!frmDevelopmentConsole::isAllowed()) return;
    std::string status;
    // Both callbacks capture by reference, which holds because showModal() returns before status
    // and home go out of reach. A status forced in the console is kept until it has closed and
    // then handed to placeComponents(); without one the text stays empty.
    frmDevelopmentConsole(
        {[&home] { home.reconnect(); }, [&status](const std::string& forced) { status = forced; }})
        .showModal();
    home.placeComponents(status);
}

// The order here is the order of the menu. Words and captions must each be unique, because a
// search returns the first match, and a caption must not contain a comma, because menu() joins
// them with commas and the help splits them there again.
const HomeFunction functions[] = {
    {"selectandsew", "Open a Pattern", openPattern},
    {"corvanel", "Pattern Designer", [](frmMaster&) { frmCorvanel::openFromHome(); }},
    {"record", "Record", record},
    {"panto", "Pantograph", designPantograph<>},
    {"openpanto", "Open a Pantograph", openPantograph},
    {"borders", "Borders", [](frmMaster&) { frmBorders::open(); }},
    {"zircal", "Advanced", openAdvancedFeatures},
    {"pointtopoint", "Point to Point", [](frmMaster&) { pointToPoint::openPointToPoint(); }},
    {"print", "Print", printPattern},
    {"e2e", "Edge to Edge", [](frmMaster&) { frmTavro().showModal(); }},
    {"morvane", "Quilt Layout", openQuiltLayout<frmMorvane::Launch::design>},
    {"sewquilt", "Sew a Quilt", openQuiltLayout<frmMorvane::Launch::sew>},
    {"printquilt", "Print a Quilt", openQuiltLayout<frmMorvane::Launch::print>},
    {"settings", "Settings", openSettings, true},
    {"sewingmachine", "Select Sewing Machine", selectSewingMachine, true},
    {"machinesettings", "Sewing Machine Settings", [](frmMaster&) { frmMachineSettings().showModal(); },
     true},
    {"options", "Options", [](frmMaster&) { frmPreferences().showModal(); }, true},
    {"simulate", "Simulation", selectMode, true, true},
    {"operationmode", "Operation Mode", [](frmMaster&) { frmOperationMode().showModal(); }, true, true},
    {"reconnect", "Reconnect", reconnect, false, true},
    {"selftest", "Self Test", [](frmMaster&) { rvSelfTest::launchSelfTest(); }, true, true},
    {"notifications", "Notifications", showNotifications, true},
    {"software", "Software Management", [](frmMaster&) { SoftwareUpdates::chooseUpdateSource(); }, true},
    {"onlineaccess", "Online Access", openOnlineAccess, true},
    {"downloadpatterns", "Download Patterns", [](frmMaster&) { frmPatternDownloader().showModal(); }, true},
    {"screenscaling", "Set Screen Scaling", [](frmMaster&) { screenScaling::choose(); }, true},
    {"speedprofiles", "Speed Profiles", showSpeedProfiles, true},
    {"moveto", "'Move To' Parameters", [](frmMaster&) { frmMoveTo().showModal(); }, true},
    {"console", "Development Console", openDevelopmentConsole},
    {"burnin", "Burn-in", [](frmMaster&) { frmProductionTest().showModal(); }},
    {"about", "About", [](frmMaster&) { frmAbout().showModal(); }, true},
    {"statussummary", "Status Summary", [](frmMaster&) { StatusReport::makeStatusSummary(); }, true},
    {"help", "Help", [](frmMaster& home) { home.sendHelpCommand("LOADNEWDOC"); }},
    {"helptopics", "Help Topics", [](frmMaster& home) { home.sendHelpCommand("LOADCATEGORY,help"); }},
    {"tutorials", "Tutorials", [](frmMaster& home) { home.sendHelpCommand("LOADCATEGORY,tutorial"); }},
    {"debuglog", "Debug Log", [](frmMaster&) { frmDebug().showModal(); }},
    {"training", "Training Mode", toggleTraining},
    {"exit", "Exit", [](frmMaster& home) { home.unload(); }},
};

// Entries that need the link count as absent while there is none: find() does not return them and
// menu() leaves them out.
bool isThere(const HomeFunction& function) {
    return !function.needsLink || carriageLink::state.link;
}

}  // namespace

// Ignores case, so "Settings" and "settings" find the same entry. A null result means either an
// unknown word or an entry whose link is not there.
const HomeFunction* homeFunctions::find(std::string_view word) {
    const auto found = std::ranges::find_if(functions, [&](const HomeFunction& function) {
        return isThere(function) && text::equalIgnoringCase(function.word, word);
    });
    return found == std::end(functions) ? nullptr : found;
}

// Compares the caption exactly and does not ask for the link, so it can return an entry that
// find() would withhold at the moment.
const HomeFunction* homeFunctions::findByCaption(std::string_view caption) {
    const auto found = std::ranges::find(functions, caption, &HomeFunction::caption);
    return found == std::end(functions) ? nullptr : found;
}

std::string homeFunctions::menu() {
    std::vector<std::string_view> captions;
    for (const HomeFunction& function : functions)
        if (function.isInMenu && isThere(function)) captions.push_back(function.caption);
    // The console joins the menu last, and only with its trap enabled or in development mode. The
    // result of find() is used unchecked, so the table must keep a "console" entry that does not
    // need the link.
    if (EnableHandler::getTrap("CONSOLE") || developerSettings::state.developmentMode)
        captions.push_back(find("console")->caption);
    return text::join(captions, ",");
}
