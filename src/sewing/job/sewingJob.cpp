/*
 * Loads what the active job type calls for into the shared plot object, has it placed, shows the
 * front panel for it and gives the settings back at the end. begin clears what the last job has
 * left and reads the stored settings, and startJob then picks a loader by the job type. Jobs that
 * need a certain placement and fill method write it into the shared settings, while the state
 * keeps the quilter's own pair until end. Another file, other options or a new sewing order during
 * the job lead back into the same placement steps.
 */
#include "sewing/job/sewingJob.h"

#include "borders/design/borderSewing.h"
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/files/programFolders.h"
#include "core/program/Debug.h"
#include "core/program/settingsAction.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/machineAlarms.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/recording.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/job/patternFiles.h"
#include "sewing/job/rvMainModule.h"
#include "sewing/job/zoneProjectFile.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/PolygonPlacing.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/placing/TrianglePlacing.h"
#include "sewing/run/sewingRun.h"
#include "sewing/sizer/PatternSizer.h"
#include "sewing/zones/borderZones.h"
#include "sewing/zones/zoneAnchor.h"
#include "sewing/zones/ZoneManagement.h"
#include "sewing/zones/ZoneStatusManager.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/ZoningParms.h"

using MachineUniqueHandler::runScript;
using rvQuiltTransformations::updatePlacement;
using TsUtilities::showFrontPanel;
using TsUtilities::tsMessageBox;

namespace sewingJob {

namespace {

int job() {
    return activeJob::state.activeJobType;
}

void setMethods(const std::string& placementMethod, const std::string& fillMethod) {
    SewParameters::shared().placementMethod = placementMethod;
    SewParameters::shared().fillMethod = fillMethod;
}

/// For this job only.
void borrowMethods(const std::string& placementMethod, const std::string& fillMethod) {
    // The pair is kept before it is overwritten. This may run once in a job: a second call would
    // take the borrowed methods for the quilter's own.
    state.ownMethods = {SewParameters::shared().placementMethod, SewParameters::shared().fillMethod};
    setMethods(placementMethod, fillMethod);
}

void giveSettingsBack() {
    SewParameters& settings = SewParameters::shared();
    // Where no method was borrowed and sewThru is still what begin found, the stored preferences
    // are left unwritten.
    if (!state.ownMethods && settings.sewThru() == state.ownSewThru) return;
    if (state.ownMethods) setMethods(state.ownMethods->first, state.ownMethods->second);
    settings.sewThru(state.ownSewThru);
    settings.saveRvPreferences("rvPreferences");
}

/// Where the program has ended within a job, those that it had borrowed are still stored. They are good for
/// no other.
void resetBorrowedMethods() {
    const std::string method = text::lowerCase(SewParameters::shared().placementMethod);
    // The loaders below borrow Zone, Zone Border, Borders and Brevant, and the comparison is made
    // in lower case. Four Points is borrowed as well, but it passes, being a method that the reset
    // itself puts in.
    const bool isBorrowed =
        method.starts_with("zone") || method.find("border") != std::string::npos || method == "brevant";
    if (!isBorrowed) return;
    setMethods("Four Points", "Stretch");
    SewParameters::shared().saveRvPreferences("rvPreferences");
}

void readIdleLockTime() {
    const std::string file = fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\rvlock.txt)"));
    // The number is multiplied before it becomes an integer, so a fraction in the file counts: 0.5
    // gives 30000.
    fpManager::state.idleLockTime = numbers::toInt32(numbers::toDouble(xmiUtils::getTag(file, 0)) * 60'000);
    fpManager::state.uiTimeoutWatch.startTimer();
}

void askForSafeArea() {
    showFrontPanel("Safe Area - Top Left.txt");
    const std::string instructions =
        fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\safeAreaInstructions.txt)"));
    TsUtilities::showInstructionImage("setSafeArea.bmp", xmiUtils::getTag(instructions, 0));
}

void showStartPanel() {
    stitchSupport::clearStitchStats();
    if (job() == activeJob::virtualLongarm) vlSlices::startVirtualLongarm();
    // Where no safe area is set, the panel that asks for it takes the place of HOME. A loader with
    // a home panel of its own has to set state.homePanel before it calls this.
    if (!TsUtilities::isSafeAreaSet()) return askForSafeArea();
    showFrontPanel("HOME");
}

void checkBorderOnlyMode() {
    const SewParameters& settings = SewParameters::shared();
    // Both names have to match exactly. With any other pair ditchMode keeps the value that it has.
    if (settings.placementMethod != "Multi-Point" || settings.fillMethod != "Border Only") return;
    PlacedStitches::shared().ditchMode = true;
    tsMessageBox("",
                 "You are in the 'Multi-Point - Border Only' placement mode.\r\n"
                 "The pattern will not be placed or sewn.",
                 "OK");
}

void initPolygonPlacement() {
    // The slices of the longarm are placed by four corners. Its loader does not come here, but
    // restartPatternAfterSettings does.
    if (job() == activeJob::virtualLongarm) return;
    const std::string& method = SewParameters::shared().placementMethod;
    if (method == "Triangle") TrianglePlacing::shared().initTrianglePlacement();
    if (method == "On Point") PolygonPlacing::shared().initOnPointCoords();
}

/// For what has been loaded as one pattern.
void startPatternPlacement() {
    state.isSizable = true;
    // A plot without lines has no size to hand over and nothing to set up, yet the screen still
    // gets its start panel. A pattern of 8 by 6 hands over the halves 4 and 3.
    if (const SegmentArray& pattern = plotObject::shared().aryA; !pattern.lines.empty()) {
        handOver::state.designBlockHalfWidth = pattern.info.width / 2;
        handOver::state.designBlockHalfHeight = pattern.info.height / 2;
        initPolygonPlacement();
        checkBorderOnlyMode();
    }
    updatePlacement();
    showStartPanel();
}

void loadPatternJob(const std::string& path) {
    patternFiles::rvReadPattern(path);
    startPatternPlacement();
}

void loadPointsJob() {
    borrowMethods("Four Points", "Center");
    // Stored at once, so the quilter's own pair has to be written back to the preferences too,
    // which giveSettingsBack does.
    SewParameters::shared().saveRvPreferences("rvPreferences");
    rvMainModule::applySewParametersToPlot();
    plotObject::shared().loadPointsList("a", pointsInPlace);
    // There is no file behind these points. The mark keeps followOptions from loading the pattern
    // again and losing them.
    SewnJob::shared().part.isPatternEdited = true;
    rvQuiltTransformations::pointsInit();
    TsUtilities::setPlacementPerformed(true);
    // The points lie in place already, so the steps of the panel that would place them count as
    // done. A negative index means that there is no such panel, and then nothing is marked.
    if (const int panel = fpManager::getIndex("Four Points - Center.txt"); panel >= 0)
        fpManager::state.fpScreens[static_cast<std::size_t>(panel)].finishSteps();
    startPatternPlacement();
}

void loadPantoPatternJob() {
    patternFiles::rvLoadHolderdata();
    startPatternPlacement();
}

void loadZonedJob() {
    borrowMethods(TsUtilities::isBorderZoneJob() ? "Zone Border" : "Zone", "Top Left");
    ZoneStatusManager::state.buttonEnables = "ANCHOR";
    // Of the jobs that come here, a quilt layout alone may be sized; pantographs and zoned borders
    // may not.
    state.isSizable = job() == activeJob::quiltLayout;
    // The placement is held back here, because the pattern of a border has to be fitted to its
    // ratio first. updatePlacement follows once that is done.
    rvMainModule::initDesignPlacement(false);
    if (TsUtilities::isBorderZoneJob()) {
        plotObject::shared().loadZoneScreen();
        BorderPlacing::shared().reRatioizeZbPattern();
    }
    updatePlacement();
    showStartPanel();
    Utils::showTransferStatus({});
}

void loadRulerJob() {
    state.homePanel = "Ruler Functions.txt";
    Ruler::shared().rulerInit();
    showStartPanel();
    Ruler::shared().validMeasurement = false;
}

void loadRecordJob() {
    state.homePanel = "Record.txt";
    rvControlPanelProcs::recordDrawReset();
    showStartPanel();
    RecordFunctions::initStitchingScreen();
}

// Reads no pattern itself. For placed borders startJob has loaded the points just before, and the
// longarm is started from within showStartPanel.
void loadPlacedJob(const char* placementMethod, const char* fillMethod) {
    borrowMethods(placementMethod, fillMethod);
    rvMainModule::applySewParametersToPlot();
    rvQuiltTransformations::pointsInit();
    updatePlacement();
    showStartPanel();
}

bool loadZoneProjectJob() {
    // isZoned goes by the name of the method, so that is in place before the project is read and
    // its zone is loaded.
    borrowMethods("Zone", "Top Left");
    if (!zoneProjectFile::readZoneProject()) return false;
    showStartPanel();
    // Comes after the project was read successfully, so one that is refused does not replace the
    // last automatic save.
    zoneProjectFile::zoneAutoSave();
    return true;
}

}  // namespace

bool isZoned() {
    // Zone and Zone Border both begin this way. Recording borrows no method, so whatever stands in
    // the settings says nothing about it.
    return job() != activeJob::recording && SewParameters::shared().placementMethod.starts_with("Zone");
}

bool hasPlacement() {
    // These three jobs have no pattern to place. startJob chooses its scripts by this, and
    // continueJob asks about ended regions only where it holds.
    return job() != activeJob::ruler && job() != activeJob::recording && job() != activeJob::safeAreaSetup;
}

void begin() {
    state = {};
    MachineUniqueHandler::alarms = {};
    usbCommands::sendUsbCommand("SM ENTER");
    FTutils::readTimerInterval();
    // The order counts: sewThru is noted after the preferences are read and before a project can
    // bring its own, and resetBorrowedMethods has to see the methods as they were stored.
    SewParameters::shared().readRvPreferences("rvPreferences");
    state.ownSewThru = SewParameters::shared().sewThru();
    resetBorrowedMethods();
    SewnJob::begin();
    vlSlices::state = {};
    zoneAnchor::state.zoneCenterAnchorX = -1;
    PatternSizer::shared().enforce = false;
    patternFiles::resetSizer();
    ZoningParms::state.rezoneFlag = false;
    carriageMove::clearStop();
    fpManager::state.markTopEdgeShown = fpManager::state.statusPanelShown = false;
    // The wizard leads back to a row that is sewn.
    fpManager::state.rowFinished &= settingsAction::state.edgeToEdgeMode;
    fpManager::state.backScreen.clear();
    TsUtilities::clearTempSlices();
    readIdleLockTime();
    Debug::debugPrint("Slider ID: " + SewModelHolder::sliderIdVal());
    runScript("PULSEDELAY");
    // This has to be done before startJob, as loadPointsJob looks up its panel among these
    // screens.
    fpManager::initFpScreens();
    runScript("KEYPRESSDELAY");
    ZoningParms::init();
}

bool startJob() {
    if (hasPlacement()) {
        runScript("RVINIT");
        runScript("RVINITMESSAGE");
    } else {
        runScript("RVNONSEWINIT");
    }
    switch (job()) {
        case activeJob::singlePattern:
            pointsInPlace.empty() ? loadPatternJob(fileDialog::state.fileDialogResult) : loadPointsJob();
            break;
        case activeJob::designerPattern:
            // The pattern of the designer comes through a temporary file and is then treated like
            // one that the quilter has chosen.
            loadPatternJob(QuiltFiler::tempPatternFile());
            break;
        case activeJob::pantographPattern:
            loadPantoPatternJob();
            break;
        case activeJob::pantograph:
        case activeJob::quiltLayout:
        case activeJob::zonedTopBorder:
        case activeJob::zonedBottomBorder:
            loadZonedJob();
            break;
        case activeJob::virtualLongarm:
            // Whatever the last job has left in the settings, a slice is bent into four corners.
            loadPlacedJob("Four Points", "Stretch");
            break;
        case activeJob::ruler:
            loadRulerJob();
            break;
        case activeJob::recording:
            loadRecordJob();
            break;
        case activeJob::safeAreaSetup:
            askForSafeArea();
            break;
        case activeJob::placedBorders:
            borderSewing::loadPointArray();
            loadPlacedJob("Borders", "Placed");
            break;
        case activeJob::placementScreen:
            loadPlacedJob("Brevant", "Fixed");
            break;
        case activeJob::zoneProject:
            // The one case that can answer false, when the project is not chosen, is damaged or
            // does not fit.
            return loadZoneProjectJob();
        default:
            break;
    }
    return true;
}

void continueJob() {
    if (hasPlacement()) PlacementManager::tellOfEndedRegions("pattern");
    // Zoned borders are not offered to be saved as a project; chooseZone in zoneProjectFile gives
    // the reason.
    if (job() == activeJob::pantograph || job() == activeJob::quiltLayout)
        zoneProjectFile::promptZoneProjectSave();
    if (job() == activeJob::zoneProject) zoneProjectFile::chooseZone();
}

void end() {
    rvQuiltTransformations::showSafeAreaWarning("reset");
    RecordFunctions::finishManual();
    if (usbLink::state.controllerConnected) rvControlPanelProcs::exitFrontPanel();
    // The counterpart of the SM ENTER that begin sends. In edge-to-edge mode it is left out.
    if (!settingsAction::state.edgeToEdgeMode) usbCommands::sendUsbCommand("SM EXIT");
    TsUtilities::deleteTempSlices();
    // The request stands until the next begin clears it, so nothing that moves the carriage should
    // be started after this.
    carriageMove::requestStop();
    SewnJob::end();
    currentZone::state.projectText.clear();
    ZoneMargins::resetCurrent();
    runScript("RVUNLOAD");
    rvControlPanelProcs::disengageMotors();
    auto& area = sewingValues::state;
    // A zone project puts the height aside when its settings are taken. Zero means that none was
    // put aside, and the present height stays.
    if (area.savedSafeAreaHeight != 0) area.safeAreaHeight = area.savedSafeAreaHeight;
    ZoningParms::init();
    PatternSizer::shared().shutDown();
    // The settings go back last, so the steps above still find the methods of the job in them.
    giveSettingsBack();
}

// Unlike startPatternPlacement this shows no start panel and leaves the sizer's permission and the
// half sizes handed over as they are.
void restartPatternAfterSettings() {
    // The pattern as it is loaded, not its file: it may have been sized, flipped or put in another order. One
    // that was sized lies about the origin.
    plotObject::shared().centerAry();
    rvQuiltTransformations::pointsInit();
    initPolygonPlacement();
    checkBorderOnlyMode();
    updatePlacement();
}

std::string readAnother() {
    if (isZoned()) {
        // A zoned job goes on in the same screen with the project that was read, so the answer is
        // empty whether or not that worked.
        if (zoneProjectFile::readZoneProject()) zoneProjectFile::chooseZone();
        return {};
    }
    std::string& current = fileDialog::state.fileDialogResult;
    // The old name has to be a copy, since current refers to the very string that the dialog works
    // with. It is put back before anything is read, so giving up or choosing a project leaves the
    // name of the pattern at hand.
    const std::string before = current, path = fileDialog::choose(fileDialog::readPattern);
    current = before;
    if (fileManager::getExtension(path) == "zpf")
        return ZoneManagement::isToBeSewnOn(path) ? path : std::string();
    if (!path.empty() && patternFiles::rvReadPattern(path)) {
        startPatternPlacement();
        PlacementManager::tellOfEndedRegions("pattern");
    }
    return {};
}

void followOptions(float gapToleranceBefore) {
    // What these jobs hold did not come from a pattern file as it stands, so reading one again
    // would lose it. Otherwise a changed GAPTOL, say from 0.1 to 0.2, loads the pattern anew. The
    // update at the end follows in either case.
    const bool isOwn = job() == activeJob::placementScreen || job() == activeJob::virtualLongarm ||
                       job() == activeJob::placedBorders || SewnJob::shared().part.isPatternEdited;
    if (!isOwn && sewingValues::state.GAPTOL != gapToleranceBefore &&
        !plotObject::shared().aryA.lines.empty())
        PlacementManager::reloadPattern();
    rvQuiltTransformations::updateAfterDialog();
}

void startRvOptimize(OrderEditor editOrder) {
    plotObject& plot = plotObject::shared();
    if (plot.aryA.lines.empty()) return;
    const auto lines = editOrder(plot.aryA.lines);
    // An order that is the same as before ends here, so the quilter is not asked to give up a
    // placement for nothing.
    if (!lines || *lines == plot.aryA.lines) return;
    // The new order is built and analysed beside the plot. The plot's lines are first touched at
    // initAary, after the last question, so giving up leaves them as they were.
    SegmentArray ordered{*lines, {}};
    ordered.analyzeSections();
    // With corners the placement can be carried over to the new order. Without them it is lost,
    // which matters only if there was one.
    const auto corners = rvQuiltTransformations::cornersForOrder(ordered);
    const bool losesPlace = !corners && TsUtilities::isPlacementPerformed();

    const bool isBorder = TsUtilities::isBorderZoneJob();
    if (isBorder) {
        const char* warning = "This will reset your placement.\r\nDo you wish to proceed?";
        // A border loses its placement even where corners were found, because its pattern is
        // measured anew below.
        if (TsUtilities::isPlacementPerformed() && tsMessageBox("", warning, "Yes,No") != "Yes") return;
        PlacementManager::clearPostPlacementFlags();
    } else if (Utils::confirmPlacementReset(plot.freezeEnds ? "Aligned Ends"
                                            : losesPlace    ? "Placement"
                                                            : "")) {
        // The answer is true when the quilter would rather keep what he has.
        return;
    }
    plot.initAary();
    for (const PlotLine& line : ordered.lines)
        plot.addAarySegment(line);
    plot.finishAary();
    if (corners) PlacementPoints::shared().setPlacementCoordinates(*corners);
    // The new order exists only in the plot. Without this mark, a change of the options would load
    // the file and bring the old order back.
    SewnJob::shared().part.isPatternEdited = true;
    if (job() == activeJob::virtualLongarm) vlSlices::refreshActiveSliceFile();
    if (isBorder) {
        // The pattern is measured against the outline that its piece begins with.
        borderZones::getPlacementMethod(currentZone::state.zone.col);
        BorderPlacing::shared().reRatioizeZbPattern();
        TsUtilities::setPlacementPerformed(false);
    }
    // With corners the placement is only brought up to date. Without them the pattern is centred
    // again and begins unplaced, by the methods of the settings.
    if (corners) {
        updatePlacement();
    } else {
        TsUtilities::setPlacementPerformed(false);
        restartPatternAfterSettings();
    }
    if (isBorder || losesPlace) showFrontPanel("Placement");
}

}  // namespace sewingJob
