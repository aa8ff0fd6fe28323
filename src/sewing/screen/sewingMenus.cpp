/*
 * Opens the settings dialogs and the More and Debug menus, and brings the job into line with what
 * was changed. changeSettings() is the centre: it takes a copy of the job, shows the dialog,
 * compares, and then either puts the copy back, refreshes only the speeds, or places the pattern
 * anew. A paused run takes a shorter way that keeps its stitches. The menus are lists of captions
 * with functions, in which an empty function hides its entry. The shared settings, plotObject,
 * SewnJob and the state of the run are changed in place, so the order of the steps matters.
 */
#include "sewing/screen/sewingMenus.h"

#include "carriage/control/frmMoveTo.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/firmware/frmFWloader.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/program/developerSwitches.h"
#include "core/program/runMode.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "help/tutorials/frmImageViewer.h"
#include "io/imports/frmAddCopyright.h"
#include "machines/loadMachineScripts.h"
#include "machines/SewParameters.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/frmQuiltSettings.h"
#include "sewing/job/panelRules.h"
#include "sewing/job/rvMainModule.h"
#include "sewing/job/sewingJob.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/stitchAccess.h"
#include "sewing/run/stitchLoop.h"
#include "sewing/run/trace.h"
#include "sewing/screen/frmStitchSettings.h"
#include "sewing/sizer/frmPatSizer.h"
#include "ui/launchers.h"
#include "ui/windowGeometry.h"
#include "ui/wizard/WizManager.h"
#include "zones/model/zoneQuilt.h"

#include <algorithm>
#include <array>

using numbers::toText;
using rvQuiltTransformations::updatePlacement;
using TsUtilities::tsMessageBox;

namespace sewingMenus {

namespace {

// Settings

int job() {
    return activeJob::state.activeJobType;
}

bool isOneOf(std::initializer_list<int> jobs) {
    return std::ranges::count(jobs, job()) > 0;
}

// The status panel alone is not enough: it may still be shown after the last stitch, when the job
// may be placed anew like one that is not being sewn.
bool isRunPaused() {
    return fpManager::state.statusPanelShown && sewingRun::state.runState != sewingRun::RunState::finished;
}

// True means that a message has told the quilter why, and that the caller must open nothing.
// Dialog::sewing and Dialog::all are never refused here.
bool refuses(Dialog dialog) {
    using namespace activeJob;
    if (dialog == Dialog::methods &&
        isOneOf({pantograph, virtualLongarm, placedBorders, zonedTopBorder, zonedBottomBorder})) {
        tsMessageBox(
            "Placement Cannot be Changed",
            "You cannot change the placement mode from \r\nRindle (Pantograph), or Borders and Corners.",
            "OK");
        return true;
    }
    // Its marks lead from one zone to the next.
    if (dialog == Dialog::methods && sewingJob::isZoned() && !zoneQuilt::shared().atLastZone({})) {
        // At the last zone the method may change, as no later zone has to meet this one.
        tsMessageBox("Placement Cannot be Changed",
                     "This quilt is sewn in zones that have to meet, so each is placed by its corners.",
                     "OK");
        return true;
    }
    if (job() != placementScreen || (dialog != Dialog::methods && dialog != Dialog::sizer)) return false;
    tsMessageBox(
        "",
        std::string(dialog == Dialog::methods ? "The placement method is fixed when you use Brevant."
                                              : "The pattern is to be sized in the Brevant interface.") +
            "\r\nTouch Back: you can change it on the screen Pattern Placement.",
        "OK");
    return true;
}

// Dialog::sewing has no case of its own and falls through to "SETTINGS".
void showDialog(Dialog dialog) {
    if (dialog == Dialog::sizer) return frmPatSizer().showModal();
    frmQuiltSettings(dialog == Dialog::methods ? "PLACEMENTALL"
                     : dialog == Dialog::all   ? "ALL"
                                               : "SETTINGS")
        .showModal();
}

/// The job as it was before a dialog, with the settings that its stitches follow from.
class JobBefore {
  public:
    // Compares just what the stitches follow from. A dialog in which nothing but the speed was
    // changed therefore counts as unchanged, and changeSettings() leaves the placement alone.
    bool hasChanged() const {
        const SewParameters& now = SewParameters::shared();
        return now.placementMethod != settings.placementMethod || now.fillMethod != settings.fillMethod ||
               std::ranges::any_of(margins, [&](auto margin) { return now.*margin != settings.*margin; }) ||
               SewParameters::shared().stitchesPerInch() != stitchesPerInch ||
               plotObject::shared().aryA.lines != pattern.lines;
    }

    /// The speed and whatever else the dialog has changed stays.
    void putBack() const {
        // Afterwards hasChanged() is false again, which changeSettings() relies on. The
        // preferences are saved here too, so that they do not keep the values that were just taken
        // back.
        SewParameters& now = SewParameters::shared();
        now.placementMethod = settings.placementMethod;
        now.fillMethod = settings.fillMethod;
        for (const auto margin : margins)
            now.*margin = settings.*margin;
        now.stitchesPerInch(stitchesPerInch);
        now.saveRvPreferences("rvPreferences");
        plotObject::shared().aryA = pattern;
        SewnJob::shared() = job;
    }

  private:
    // One list for both comparing and putting back: a margin added here is covered by both.
    static constexpr std::array margins{&SewParameters::patternMarginWidth,
                                        &SewParameters::patternMarginHeight, &SewParameters::ditchMarginWidth,
                                        &SewParameters::ditchMarginHeight};

    // These are copies, taken when the object is made. It has to be made before the dialog opens,
    // or it would hold the changed job.
    SewParameters settings = SewParameters::shared();
    int stitchesPerInch = SewParameters::shared().stitchesPerInch();
    SegmentArray pattern = plotObject::shared().aryA;
    SewnJob job = SewnJob::shared();
};

/// A trace, too, leaves a run's moves behind, and a run may go on from there.
void renewSpeeds() {
    if (sewingRun::stitchCount() > 0) rvControlPanelProcs::renewSpeeds();
}

/// The stitches stay those that are being sewn; only their speeds may be others.
void changeSettingsOfRun() {
    // Whichever dialog was asked for, a paused run gets this one, as the others could change the
    // pattern or its placement under the needle.
    showDialog(Dialog::sewing);
    updatePlacement(true);
    renewSpeeds();
    // The index is the one at which the run is to resume; nothing in this function moves it.
    rvControlPanelProcs::plotToIndex(sewingRun::state.resumeIndex, 1);
}

// Listings

void dumpLines() {
    const auto shown = [](float value) { return toText(numbers::roundTo(value, 5)); };
    const std::vector<PlotLine>& lines = plotObject::shared().aryA.lines;
    Debug::clearDebug();
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const PlotLine& line = lines[i];
        // A dashed line marks a jump, where a line does not start at the end of the one before.
        // The unrounded values are compared, so 1.000001 and 1.000002 count as a jump although
        // both are listed as 1.
        if (i > 0 && (lines[i - 1].x2 != line.x1 || lines[i - 1].y2 != line.y1)) Debug::debugPrint("-------");
        Utils::debugColumns(shown(line.x1), shown(line.y1), shown(line.x2), shown(line.y2));
    }
    Utils::screens.debugLog();
}

void dumpStitches() {
    stitchAccess::showStitchData();
    Utils::screens.debugLog();
}

void dumpMachineCoordinates() {
    Debug::clearDebug();
    for (const MoveRecord& move : sewingRun::state.moveTable.moves)
        Utils::debugColumns(toText(move.x1), toText(move.y1), toText(move.x2), toText(move.y2));
    Utils::screens.debugLog();
}

// Menus

struct Entry {
    std::string_view caption;
    std::function<void()> run;  // without it the entry is not offered
};

// The captions are joined by commas, so none may contain one. The choice comes back as a caption
// and is looked up by it, so captions must differ within a menu. An answer that matches no entry
// runs nothing.
void offer(const std::vector<Entry>& entries, std::string_view title) {
    std::vector<std::string_view> captions;
    for (const Entry& entry : entries)
        if (entry.run) captions.push_back(entry.caption);
    const std::string chosen = Utils::showChoiceDialog(text::join(captions, ","), title);
    const auto found = std::ranges::find(entries, chosen, &Entry::caption);
    if (found != entries.end() && found->run) found->run();
}

void showDebugMenu() {
    // The firmware loader needs a motor that is connected and no run that waits to go on.
    // Otherwise its function is empty, and offer() leaves the entry out.
    const bool canLoadFirmware = usbLink::hasMotor() && !isRunPaused();
    offer({{"Debug", Utils::screens.debugLog},
           {"Base Data", dumpLines},
           {"Stitch Data", dumpStitches},
           {"Machine Coordinate Data", dumpMachineCoordinates},
           {"Read Machine Files", MachineUniqueHandler::loadMachineScripts},
           {"Debug Clear", Debug::clearDebug},
           {"Script Runner", Utils::screens.scriptRunner},
           {"'Move To' Parameters", [] { frmMoveTo().showModal(); }},
           {"Firmware Loader", canLoadFirmware ? rvUpdate::showFirmwareLoader : std::function<void()>()}},
          "Debug Menu");
}

void openOptions() {
    Analytics::add("QI:Options");
    // Read before the options open, because followOptions() needs the old tolerance and the
    // options may replace it.
    const float gapTolerance = sewingValues::state.GAPTOL;
    Utils::screens.preferences();
    sewingJob::followOptions(gapTolerance);
}

// Debug mode turns on every switch that is asked for through here. "Speed Profiles" asks getTrap()
// directly and so still needs its own switch in that mode.
bool isOn(std::string_view developerSwitch) {
    return runMode::chosen() == runMode::debug || EnableHandler::getTrap(developerSwitch);
}

std::string e2eHelpFile() {
    return panelRules::currentScreenKey() + ".txt";
}

}  // namespace

// A paused run is dealt with first, so that neither the refusals nor a new placement can touch it.
void changeSettings(Dialog dialog) {
    if (isRunPaused()) return changeSettingsOfRun();
    if (refuses(dialog)) return;
    SewParameters& settings = SewParameters::shared();
    // Copied as text, because settings refers to the shared object that the dialog writes to.
    const std::string method = settings.placementMethod, fill = settings.fillMethod;
    const JobBefore before;
    showDialog(dialog);
    if (before.hasChanged() && Utils::keepsPlacement()) before.putBack();
    // Asked a second time on purpose: this is also the way out after putBack(), when the job is as
    // before but the speed may be new.
    if (!before.hasChanged()) {
        rvQuiltTransformations::updateAfterDialog();
        return renewSpeeds();
    }
    const bool isOtherMethod = settings.placementMethod != method;
    // True when, for instance, only a margin or the stitch length is new. The pattern then stays
    // where it is, even if no placement has been performed yet.
    const bool keepsItsPlace = !isOtherMethod && settings.fillMethod == fill && dialog != Dialog::sizer;
    if (isOtherMethod) {
        SewnJob::beginPlacement();
    } else {
        // The next zone has to meet what was sewn with the needle aligned.
        PlacementManager::clearEdits();
    }
    // Here fill is the fill method from before the dialog. A job that stays Multi-Point with
    // "Border Only" has its ditchMode cleared here and set again just below.
    if (isOtherMethod || dialog == Dialog::sizer || fill == "Border Only")
        PlacedStitches::shared().ditchMode = false;
    if (settings.placementMethod == "Multi-Point") {
        if (settings.fillMethod == "Border Only") PlacedStitches::shared().ditchMode = true;
        // Multi-Point is sewn without margins, whatever the dialog has left in them. They are
        // cleared before the preferences are saved and the settings applied, so that both get the
        // zeros.
        settings.patternMarginHeight = settings.patternMarginWidth = 0;
        settings.ditchMarginHeight = settings.ditchMarginWidth = 0;
    }
    settings.saveRvPreferences("rvPreferences");
    rvMainModule::applySewParametersToPlot();
    if (sewingJob::isZoned() || TsUtilities::isPlacementPerformed() || keepsItsPlace) {
        updatePlacement();
    } else {
        sewingJob::restartPatternAfterSettings();
    }
    // What is sewn to its end stays so, in however many stitches: Repair goes back from there, and to where
    // the needle was aligned.
    if (sewingRun::state.runState == sewingRun::RunState::finished) {
        sewingRun::State& run = sewingRun::state;
        // A new stitch length gives another count, so both indexes move to the new end. If 1000
        // stitches become 1200, both become 1200. With no stitches at all they are 1, not 0.
        run.resumeIndex = run.stoppedIndex = std::max(plotObject::shared().stitchAry.count(), 1);
        rvControlPanelProcs::renewSpeeds();
    } else {
        renewSpeeds();
    }
    // Another method needs its own placement steps, so the panel is shown whichever one was open;
    // with the same method it is renewed only if it is the current one.
    if (fpManager::currentPanel().tag == "placement" || isOtherMethod)
        TsUtilities::showFrontPanel("Placement");
}

void openSettings() {
    using namespace activeJob;
    // These jobs get the full dialog, though changeSettings() still cuts it down to the sewing
    // settings while a run is paused.
    if (isOneOf({singlePattern, designerPattern, pantographPattern})) return changeSettings(Dialog::all);
    if (!settingsAction::state.edgeToEdgeMode || isRunPaused()) return changeSettings(Dialog::sewing);
    frmStitchSettings().showModal();
    // Done after Cancel as well, since the form does not report how it was closed.
    rvQuiltTransformations::updateAfterDialog();
    renewSpeeds();
}

bool hasDeveloperTools() {
    return isOn("RVDEBUG") || isOn("EDITPARMS");
}

void showMore() {
    using Run = std::function<void()>;
    const auto words = panelRules::toolbarWords(panelRules::toolbarMode(fpManager::state.lastLoadedScreen));
    const auto has = [&words](std::string_view word) { return std::ranges::count(words, word) > 0; };
    // Gives back an empty function for what is not offered, which is how offer() knows to leave it
    // out.
    const auto onlyIf = [](bool isOffered, const Run& run) { return isOffered ? run : Run(); };
    offer({{"Options", onlyIf(has("options"), openOptions)},
           {"Copyright Information", onlyIf(has("filemenu"), copyrighthandler::showPatternCopyright)},
           {"Speed Profiles",
            onlyIf(EnableHandler::getTrap("RUNASBETA"), [] { plotObject::shared().setSpeedSMOOTH("SHOW"); })},
           {"Machine Parameters", onlyIf(isOn("EDITPARMS"), Utils::screens.machineParameters)},
           {"Debug", onlyIf(isOn("RVDEBUG"), showDebugMenu)}},
          "More");
}

bool hasE2eMoreInfo() {
    return panelRules::isE2eScreen() &&
           fileManager::fileExists(WizManager::getWizTavroHelpFolder() + e2eHelpFile());
}

void showE2eMoreInfo(const QWidget& screen) {
    // Checked again, so that a call on a step without a page does nothing.
    if (!hasE2eMoreInfo()) return;
    Utils::showImageViewer(WizManager::getTutorialImageFolder(), WizManager::getWizTavroHelpFolder(),
                           e2eHelpFile(), Utils::getFormRect(screen), "");
}

}  // namespace sewingMenus
