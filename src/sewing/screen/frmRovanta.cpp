/*
 * Runs the sewing screen, from the setting up of its pages to the handing over of its results.
 * Buttons and tools do their work one at a time behind isBusy, and afterAction then closes the
 * screen if that was asked for, or else brings buttons, hint and teaching up to date. Stop goes
 * past that gate. The engines reach the screen through shared view pointers, set in onLoad and
 * taken back in leaveEngines, and mostly call the short methods at the end. Which controls are
 * there follows from the page in front and from the front panel screen that loadFP selected.
 */
#include "sewing/screen/frmRovanta.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/HandleBarSelector.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/linkState.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/program/developerSwitches.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/text/text.h"
#include "help/panel/screenHelp.h"
#include "help/tutorials/teachMode.h"
#include "io/imports/moduleinterfaces.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/patternToPlace.h"
#include "platform/paths.h"
#include "regions/marking/screen/MarkingPanel.h"
#include "sewing/clipping/screen/frmPatternNocten.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/recording.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/job/panelRules.h"
#include "sewing/job/patternFiles.h"
#include "sewing/job/sewingJob.h"
#include "sewing/job/zoneProjectFile.h"
#include "sewing/longarm/vlSlices.h"
#include "sewing/order/screen/optimize.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/pointCapture.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/run/trace.h"
#include "sewing/screen/FabCompPanel.h"
#include "sewing/screen/FrontPanelArea.h"
#include "sewing/screen/MarkingTool.h"
#include "sewing/screen/ScriptStepper.h"
#include "sewing/screen/SewingCanvas.h"
#include "sewing/screen/SewingFigures.h"
#include "sewing/screen/sewingMenus.h"
#include "sewing/zones/screen/frmZoneUtilities.h"
#include "sewing/zones/zoneFinished.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/DesignFrame.h"
#include "ui/launchers.h"
#include "ui/panel/PanelPages.h"
#include "ui/panel/Switch.h"
#include "ui/plugins.h"
#include "ui/returnKey.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

#include <QFileInfo>
#include <QKeyEvent>
#include <QProcess>
#include <QScopedValueRollback>

#include <utility>

using TsUtilities::tsMessageBox;

namespace {

int job() {
    return activeJob::state.activeJobType;
}

// The recording is asked for first, so it is never written as a zone project, even if the job
// counts as zoned.
void save() {
    if (job() == activeJob::recording) {
        TsUtilities::finishRecording(false);
    } else if (sewingJob::isZoned()) {
        zoneProjectFile::saveZoneProject();
    } else {
        patternFiles::rvSave();
    }
}

/// For a tool that asks for the needle to be led about.
void releaseCarriage() {
    rvControlPanelProcs::disengageMotors();
    // The end of a slice that is being nudged would follow the needle.
    if (!vlSlices::state.preciseAlignPoint.empty()) TsUtilities::showFrontPanel("Placement");
}

// The text is the key by which the command is found, so it has to change together with the name of
// the command.
void startEndPointAdjust() {
    frontPanel::findCommand("adjust end points")->run();
}

/// How far a pattern is sewn is known only here, and so is its place, unless it came placed.
bool mayLeaveRun() {
    using sewingRun::RunState;
    // A run that is going or finished does not count as paused, and neither does a stopped one
    // without the status panel.
    const RunState run = sewingRun::state.runState;
    const bool isPaused =
        fpManager::state.statusPanelShown && (run == RunState::stopped || run == RunState::betweenSections);
    const bool comesPlaced = PlacementManager::placementType() == "FIXED";
    // What was sewn to its end stays so, and without the corners of the safe area nothing can be resumed.
    const bool losesNothing = usbLink::isSimulation() || !TsUtilities::isSafeAreaSet() ||
                              (comesPlaced && fpManager::state.rowFinished);
    const std::string loss = comesPlaced ? "it has to be sewn from its first stitch again."
                                         : "the program forgets where it lies on the quilt.";
    // The question stands last, so it appears only if nothing before it allows leaving. A real
    // machine, stopped halfway through a FIXED pattern with the safe area set, gets the question
    // about the first stitch; after the end of the row there is none. Any answer but Yes keeps the
    // screen open.
    return !isPaused || losesNothing || programEnd::state.isToldByComputer ||
           tsMessageBox(
               "",
               "This pattern is sewn only in part. If you leave now, " + loss + "\r\nDo you wish to leave?",
               "Yes,No") == "Yes";
}

/// Up to where a run has come, and the markings.
void drawAboveStitches() {
    const bool isUnderWay =
        fpManager::state.statusPanelShown && sewingRun::state.runState != sewingRun::RunState::finished;
    // The last argument is 1 while a run is under way and 0 otherwise; a finished run gets 0 even
    // with the status panel still up.
    stitchSupport::plotSewnPath(sewingRun::state.resumeIndex, isUnderWay ? 1 : 0);
}

}  // namespace

// The screen lives in the inner block only, so it is destroyed before another one opens; what it
// decided is copied out first. A zone project goes before a recording, and with neither the method
// just returns.
void frmRovanta::open() {
    std::string recordingOrder, zoneProject;
    {
        frmRovanta screen;
        screen.showModal();
        recordingOrder = screen.recordingOrder;
        zoneProject = screen.zoneProject;
    }
    if (!zoneProject.empty()) return ZoneManagement::sewZoneProject(zoneProject);
    // pressButton has checked how the order ends; here its beginning decides between the designer
    // and the placement.
    if (recordingOrder.starts_with("EDIT"))
        moduleinterfaces::sendPatternToDesigner(fileDialog::state.fileDialogResult);
    if (!recordingOrder.starts_with("PLACE")) return;
    // The whole state is replaced, so nothing of an earlier placement is carried into this one.
    patternToPlace::state = {.selectedPatternFile = fileDialog::state.fileDialogResult,
                             .handOverPlacement = {}};
    Utils::openPatternForPlacement();
}

// The members lean on one another: toolbar keeps a reference to *frame, and handleBar takes the
// box of canvas. In the class, frame and canvas therefore have to be declared before them, as that
// order and not this list decides which is built first.
frmRovanta::frmRovanta()
    : Form("frmRovanta", "Quilting Interface"),
      frame(new DesignFrame(*this, "Quilting Interface")),
      toolbar(*frame),
      canvas(new SewingCanvas),
      figures(new SewingFigures),
      fraScriptStep(new ScriptStepper),
      handleBar(std::make_unique<HandleBarSelector>(*this, canvas->box())) {
    frame->setDrawing(canvas);
    frame->setDrawing(figures);
    frame->setDrawing(fraScriptStep);
    makeToolbar();
    makePages();
    connect(canvas, &SewingCanvas::wantsDrawing, this, &frmRovanta::redraw);
    connect(figures, &SewingFigures::setTouched, this, [this](int index) {
        // The settings answer on the front page only; the tools on the other pages have the
        // carriage to themselves.
        if (frame->pages().current() != pageFront) return;
        // The index is cast as it comes, so the values of Dialog have to follow the signal: 0 for
        // the methods, 1 for the size, 2 for the sewing. The action is made and called at once, to
        // get the same gate and the same ending as a button.
        action({}, [index] { sewingMenus::changeSettings(static_cast<sewingMenus::Dialog>(index)); })();
    });
    connect(figures, &SewingFigures::zoneManagerTouched, this,
            action("QI:ZoneManager", zoneProjectFile::openZoneManager));
}

// Needed if the screen goes without onUnload. After onUnload the view is no longer this one, and
// the call does nothing.
frmRovanta::~frmRovanta() {
    leaveEngines();
}

void frmRovanta::makeToolbar() {
    toolbar.adopt("exit", frame->button(DesignFrame::back));
    // Another pattern is taken up within this screen, but a zone project needs a new one: its name
    // is kept, afterAction closes the screen, and open goes on with it.
    toolbar.adopt("select", frame->on(DesignFrame::open, action({}, [this] {
                                          zoneProject = sewingJob::readAnother();
                                          if (!zoneProject.empty()) isToClose = true;
                                      })));
    toolbar.adopt("save", frame->on(DesignFrame::save, action({}, save)));
    toolbar.add("zone", "Zone Utils", "zone-utils", action("QI:ZoneUtilities", [] {
                    if (frmZoneUtilities::offer() == "End Point Adjust") startEndPointAdjust();
                }));
    toolbar.add("drawingtool", "Marking Tool", R"(combos\drawing tool)",
                action("QI:MarkingTool", [this] { openMarkingTool(); }));
    toolbar.add("settings", "Settings", "settings", action({}, sewingMenus::openSettings));
    toolbar.add("optimize", "Optimize", "toolbar-optimize",
                action("QI:optimize", [] { sewingJob::startRvOptimize(sewingOrder::optimizeLines); }));
    toolbar.add("plugins", "Plug-ins", "toolbar-plugins", action("QI:Plugins", [this] { showPluginMenu(); }));
    toolbar.add("blocklock", "One Stitch", R"(combos\singlestitchtoolbar)", action("QI:singleStitch", [] {
                    carriageMove::clearStop();
                    rvControlPanelProcs::makeSingleStitch(true);
                }));
    toolbar.add(sewingMenus::hasDeveloperTools() ? "help" : "options", "More", "menu",
                action({}, sewingMenus::showMore));

    Switch* const chkShowTrims = figures->chkShowTrims;
    toolbar.adopt("showtrims", chkShowTrims);
    // Set before the connection below, so taking over the present value does not cause a redraw.
    chkShowTrims->setChecked(plotObject::shared().showtrims);
    connect(chkShowTrims, &Switch::clicked, this, [this](bool isOn) {
        plotObject::shared().showtrims = isOn;
        redraw();
    });
}

void frmRovanta::makePages() {
    pageFront = frame->addPage({});
    fraFpView = pageFront->add(new FrontPanelArea);
    connect(fraFpView, &FrontPanelArea::touched, this, &frmRovanta::pressButton);
    connect(fraFpView, &FrontPanelArea::stopTouched, this, &frmRovanta::pressStop);
    // Goes straight to the canvas and not through action, so it is not refused while other work is
    // going on.
    connect(fraFpView, &FrontPanelArea::zoneNumberTouched, canvas, &SewingCanvas::toggleCapture);
    connect(fraFpView, &FrontPanelArea::moreInfoTouched, this,
            action({}, [this] { sewingMenus::showE2eMoreInfo(*this); }));

    pageFabComp = frame->addPage({});
    fraFabComp = pageFabComp->add(new FabCompPanel);
    connect(fraFabComp, &FabCompPanel::closed, this, [this] { showPage(pageFront); });

    pageMarking = frame->addPage({});
    fraDrawingLayer = pageMarking->add(new MarkingTool(*canvas));
    connect(fraDrawingLayer->fraDrawingControls, &MarkingPanel::changed, this, drawAboveStitches);
    connect(fraDrawingLayer, &MarkingTool::closed, this, [this] {
        drawAboveStitches();
        showPage(pageFront);
    });

    // A touch also moves the selection of the handle bars to that button, so that the two do not
    // point at different ones. For the front page pressButton does the same.
    for (const auto& group :
         {fraFabComp->pointButtons(), fraDrawingLayer->fraDrawingControls->pointButtons()})
        for (const QAbstractButton* button : group)
            connect(button, &QAbstractButton::clicked, this, [this, button] { handleBar->select(button); });
}

// Life cycle

void frmRovanta::onLoad() {
    // From here on the engines can reach this screen. The views are set before sewingJob::begin,
    // so that anything the job wants to show already has a place to go.
    sewingView::state = {.view = this, .deferredScreen = {}};
    placingView::state.view = this;
    frontPanelView::state.view = this;
    plotObject::shared().placementProgress = this;
    plotObject::shared().destObj = nullptr;
    offerHelp();
    sewingJob::begin();
    rvPlaceCanvas();
    setFrameCaption();
    loadSettingsGrid();
    // A job that cannot start closes the screen again; open then finds neither a project nor an
    // order and returns.
    if (!sewingJob::startJob()) unload();
}

// A window is activated again whenever a message or another window over it closes, but the job may
// be continued only once. screenShown is set before setHandleBarEnables, which does nothing
// without it.
void frmRovanta::onActivate() {
    if (std::exchange(screenShown, true)) return;
    if (EnableHandler::getTrap("RVSCRIPTTOOL")) fraScriptStep->switchOn();
    setHandleBarEnables();
    // Run as an action, so that touches are refused until the job has been continued, and
    // afterAction follows.
    action({}, sewingJob::continueJob)();
}

// During work nothing closes; the work is asked to stop and the wish is remembered. For a person
// that means a message afterwards, for the program a second attempt to close, both made in
// afterAction. At rest the program may leave any job but a recording without a question.
bool frmRovanta::mayClose(Closer closer) {
    if (isBusy()) {
        carriageMove::requestStop();
        // A message now would hold the run up with the needle going, and lie over Stop.
        (closer == Closer::person ? wasExitRefused : isToClose) = true;
        return false;
    }
    if (job() != activeJob::recording) return closer == Closer::program || mayLeaveRun();
    // A recording that is still on is stopped first, so the question that follows is about one
    // that has come to its end.
    if (RecordState::state.recordOn) pressStop();
    return TsUtilities::mayLeaveRecording();
}

// The job ends last, when the engines have let go of the screen and can no longer show anything on
// it through their views.
void frmRovanta::onUnload() {
    fraScriptStep->switchOff();
    handleBar->stopListening();
    leaveEngines();
    sewingJob::end();
}

void frmRovanta::leaveEngines() {
    // If another screen has taken over the views, they belong to that one and must not be cleared.
    if (sewingView::state.view != this) return;
    sewingView::state = {};
    placingView::state.view = nullptr;
    frontPanelView::state.view = nullptr;
    plotObject::shared().placementProgress = nullptr;
    plotObject::shared().destObj = nullptr;
}

/// Return must never start the machine, as it would on a screen with an accented button.
void frmRovanta::keyPressEvent(QKeyEvent* event) {
    const bool isStopKey =
        isReturnKey(*event) || event->key() == Qt::Key_Escape || event->key() == Qt::Key_Space;
    // These keys end here even where there is no Stop to press: pressStop then does nothing, and
    // the key does not reach a button.
    if (!isStopKey) return Form::keyPressEvent(event);
    pressStop();
}

// Touches

bool frmRovanta::isBusy() const {
    // Two kinds of work count: isActing is that of action, the other that of front panel buttons,
    // which do not go through action.
    return isActing || TsUtilities::isButtonActionRunning();
}

void frmRovanta::pressButton(int index) {
    if (isBusy()) return;
    // A reference, since the wait is used up here: it holds for one press and then goes back to
    // the usual one. If it is 500 and the next press comes after 300, that press is refused, and
    // the one after it is measured against the usual wait.
    int& processingTime = MachineUniqueHandler::state.processingTime;
    const bool isTooSoon =
        !usbLink::isSimulation() && sinceLastPress && sinceLastPress->getElapsedTime() < processingTime;
    // Started anew even for a press that is refused, so hasty touching keeps pushing the next
    // accepted press back. The very first press has nothing to be measured from and is never too
    // soon.
    sinceLastPress.emplace();
    processingTime = MachineUniqueHandler::usualProcessingTime;
    if (isTooSoon) {
        tsMessageBox("", "Please allow enough time for the prior button click\r\nto be processed.", "OK");
        return;
    }
    // A picture that told of the last step must not hide the next.
    if (job() != activeJob::safeAreaSetup && TsUtilities::isSafeAreaSet()) loadInstructionImage({}, {});
    handleBar->select(fraFpView->btnFp[index]);
    const std::string result = TsUtilities::doButtonPress(index);
    // The order is kept whole and the screen only marked for closing; afterAction closes it, and
    // open reads the order.
    if (result.ends_with("RECORDED PATTERN")) {
        recordingOrder = result;
        isToClose = true;
    }
    afterAction();
}

/// Never too soon, and whatever else is at work.
void frmRovanta::pressStop() {
    // Button 0 is Stop on the screens for which this holds; on others it may be something else and
    // must not be pressed from here. There is no afterAction, as the work being stopped is still
    // under way and comes to its own.
    if (!panelRules::isStopScreen()) return;
    TsUtilities::doButtonPress(0);
    // A stop counts as a press too, so the next button has to wait its time after it.
    sinceLastPress.emplace();
}

/// Waits let touches in: one thing is done at a time.
std::function<void()> frmRovanta::action(std::string usageEvent, std::function<void()> work) {
    // The function may be called any number of times and must not outlive the screen, as it holds
    // this. A touch that comes during work is dropped, not kept for later, and its usage is not
    // counted either.
    return [this, usageEvent = std::move(usageEvent), work = std::move(work)] {
        if (isBusy()) return;
        if (!usageEvent.empty()) Analytics::add(usageEvent);
        {
            // Put back at the end of the block, also if the work throws. It has to be over before
            // afterAction, because mayClose refuses while isBusy holds, and a screen marked for
            // closing would stay open.
            const QScopedValueRollback acting(isActing, true);
            work();
        }
        // Done after the work, so that a long run is not taken for idle time.
        restartIdleWatch();
        afterAction();
    };
}

// The wishes left behind by the work come first, since a screen that closes needs no new hint.
// Each flag is cleared as it is read, so a refused closing is not tried again after the next
// touch.
void frmRovanta::afterAction() {
    if (std::exchange(zoneFlow::state.goHomeRequested, false)) {
        settingsAction::state.settingsAction = "GOHOME";
        isToClose = true;
    }
    if (std::exchange(isToClose, false) && unload()) return;
    // The work may have closed the screen by itself, and then there is nothing left to refresh.
    if (!isLoaded()) return;
    if (std::exchange(wasExitRefused, false))
        tsMessageBox(
            "", "'Exit' is disabled while performing a " + product::names.rvName + " action.\r\nTry again.",
            "OK");
    figures->setPlacementProgress("HIDE", 0);
    TsUtilities::refreshButtonStates();
    showNextStep();
    offerTeaching();
}

// During work this only leaves a mark, which afterAction takes up. At rest the mark is cleared and
// the screen closes now.
void frmRovanta::closeScreen() {
    isToClose = isBusy();
    if (!isToClose) unload();
}

// Tools

void frmRovanta::showPluginMenu() {
    const std::string list = Defines::getPluginList("rovanta");
    if (!list.empty()) runPluginCommand(Utils::choosePlugin(list, "rovanta"));
}

// A command that matches none of these, an empty one included, is counted and otherwise does
// nothing.
void frmRovanta::runPluginCommand(const std::string& command) {
    Analytics::add("QIPLUGIN:" + command);
    if (command == "markingtool") openMarkingTool();
    if (command == "fabriccomp") openFabComp();
    if (command == "endpointadjust") startEndPointAdjust();
    if (command == "afterplacementreset") rvQuiltTransformations::afterPlacementReset();
    if (command == "patternnocten") startPatternNocten();
}

bool frmRovanta::offersPatternNocten() const {
    return toolbar.isShown("plugins");
}

void frmRovanta::startPatternNocten() {
    releaseCarriage();
    // The handle bars are released for as long as the tool runs, and are set up again below once
    // it has returned.
    handleBar->stopListening();
    ::startPatternNocten();
    // The carriage may have moved during the tool, so the cursor is put where it stands now.
    moveCursor(carriagePlace::state.position);
    setHandleBarEnables();
    restartIdleWatch();
}

void frmRovanta::openMarkingTool() {
    // The plug-in menu and the toolbar both lead here. The placement panel is always good enough;
    // elsewhere the mode must have the word of the tool.
    if (fpManager::currentPanel().tag != "placement" && !toolbar.isShown("drawingtool")) {
        tsMessageBox("", "This plug-in is only available with placement screens.", "OK");
        return;
    }
    // A run that is being repaired needs its hold of the carriage.
    if (fpManager::currentPanel().tag == "placement") releaseCarriage();
    showPage(pageMarking);
    fraDrawingLayer->fraDrawingControls->loadDrawings();
    drawAboveStitches();
}

void frmRovanta::openFabComp() {
    // Asked before the carriage is released, so a refusal leaves the motors as they were.
    if (!FabCompPanel::mayStart()) return;
    releaseCarriage();
    frame->setHint("Loading Pattern for Fabric Compensation..");
    // Paints the hint at once; the loading that follows keeps the event loop from doing it until
    // the pattern is there.
    repaint();
    fraFabComp->startFabComp();
    showPage(pageFabComp);
}

// showControls comes last, as it reads the current page to choose toolbar, hint and handle bar
// buttons.
void frmRovanta::showPage(Panel* page) {
    frame->pages().showPage(page);
    figures->setEnabled(page == pageFront);
    showControls();
}

void frmRovanta::offerHelp() {
    addScreenHelp(*frame, "ROVANTA", [this] {
        Analytics::add("QI:help");
        settingsAction::state.currentScreenName = "QI";
        Utils::decideSettingsAction();
        restartIdleWatch();
        // With an action chosen, the screen closes and leaves it standing for whoever reads it
        // next. Without one the state is cleared, so that nothing is carried out later by mistake.
        if (!settingsAction::state.settingsAction.empty()) return closeScreen();
        Utils::clearSettingsAction();
    });
    PictureButton* const btnHelp = frame->button(DesignFrame::help);
    // A hidden button must not be adopted, or setToolbarMode would bring it back in the modes that
    // have the word.
    if (btnHelp->isHidden()) return;
    toolbar.adopt("help", btnHelp);
    btnHelp->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(btnHelp, &QWidget::customContextMenuRequested, this, [] {
        const QString program = platform::realPath(Defines::installed(R"(supt\resources\PrototypeFP.exe)"));
        if (QFileInfo(program).isFile()) QProcess::startDetached(program, {});
    });
}

// What is shown

void frmRovanta::redraw() {
    if (frame->pages().current() == pageFabComp) return FabCompPanel::drawAll();
    if (job() == activeJob::recording) return modDraw::drawRecording();
    stitchSupport::clearQuiltingPicture();
    if (job() == activeJob::ruler) return TsUtilities::drawMeasurement();
    stitchSupport::drawPlacedPattern();
    drawAboveStitches();
}

void frmRovanta::loadFP(const std::string& screenName) {
    if (screenName.empty()) return;
    // What follows asks for the current screen, so it has to be selected first. An empty name
    // changes nothing at all.
    panelRules::selectScreen(screenName);
    // Whatever tool is open, Stop has to be seen.
    if (panelRules::isStopScreen()) frame->pages().showPage(pageFront);
    fraFpView->showCurrentScreen();
    fraFpView->offerMoreInfo(sewingMenus::hasE2eMoreInfo());
    TsUtilities::refreshButtonStates();
    updateZoneNumber();
    figures->showWhatFits();
    showControls();
    // A few screens need something more once they are up, and are told apart by their key; all
    // those beginning with "vl " take the title of the slice.
    const std::string key = panelRules::currentScreenKey();
    if (key.starts_with("vl ")) changeTitle(vlSlices::sliceTitle());
    if (key == "mark next row") loadInstructionImage({}, {});
    if (key == "borders - placed") rvControlPanelProcs::disengageMotors();
    if (key == "ruler functions") TsUtilities::drawMeasurement();
}

// An open tool goes before the front panel screen: on the marking page the mode is "drawingtool",
// whatever screen was loaded last.
void frmRovanta::showControls() {
    const Panel* const page = frame->pages().current();
    toolbar.setToolbarMode(page == pageFabComp ? "fabcomp"
                           : page == pageMarking
                               ? "drawingtool"
                               : panelRules::toolbarMode(fpManager::state.lastLoadedScreen));
    showNextStep();
    setHandleBarEnables();
}

// The front panel is told of the next step even behind a tool, so that it is right when its page
// returns; only the hint depends on the page.
void frmRovanta::showNextStep() {
    fraFpView->showNextStep();
    const Panel* const page = frame->pages().current();
    if (page == pageFabComp)
        return frame->setHint(
            "Select a section, move the needle to where it really lies, then touch Add Adjustment.");
    if (page == pageMarking)
        return frame->setHint("Move the needle to each point of your line in turn, and touch Add.");
    frame->setHint(panelRules::nextInstruction());
}

void frmRovanta::setHandleBarEnables() {
    // The frame around a button needs that to be in its place.
    if (!screenShown) return;
    const Panel* const page = frame->pages().current();
    if (page == pageFabComp) return handleBar->enable(fraFabComp->pointButtons());
    if (page == pageMarking) return handleBar->enable(fraDrawingLayer->fraDrawingControls->pointButtons());
    // The order of the rules is kept and what is not offered is left out: of 1, 3 and 4 with 3 not
    // offered, the handle bars get 1 and 4.
    std::vector<QAbstractButton*> buttons;
    for (const int index : panelRules::handleBarButtons())
        if (fpManager::isOffered(index)) buttons.push_back(fraFpView->btnFp[index]);
    handleBar->enable(std::move(buttons));
}

/// Once for each step, and only when the carriage has come to rest.
void frmRovanta::offerTeaching() {
    const std::string key = panelRules::currentScreenKey();
    // The exchange comes first and so happens even with teaching off; switching it on later does
    // not explain a step already reached. The same key twice running is explained once, but coming
    // back to it from another step explains it again.
    if (std::exchange(taughtScreen, key) != key && teachMode::isOn()) sewingMenus::showE2eMoreInfo(*this);
}

// For the engines

std::string frmRovanta::currentFrontPanel() const {
    return fpManager::state.currentScreen;
}

void frmRovanta::restartIdleWatch() {
    fpManager::state.uiTimeoutWatch.startTimer();
}

void frmRovanta::loadInstructionImage(const std::string& image, const std::string& text) {
    canvas->loadInstructionImage(image, text);
}

// Goes by the given name and not by the page in front, unlike showControls. An empty name leaves
// the toolbar alone.
void frmRovanta::manageToolbar(std::string_view screenName) {
    if (!screenName.empty()) toolbar.setToolbarMode(panelRules::toolbarMode(screenName));
}

void frmRovanta::refreshRecordButtons() {
    TsUtilities::refreshButtonStates();
}

void frmRovanta::moveCursor(MyPoint place) {
    canvas->moveCursor(place);
}

void frmRovanta::showNeedleDown(bool isDown) {
    canvas->showNeedleDown(isDown);
}

// Without a place the marker goes, and the hint returns to the next step.
void frmRovanta::showDestMarker(std::optional<MyPoint> place) {
    canvas->showDestMarker(place);
    // The panel behind the message is that of a machine which moves by itself.
    place ? frame->setHint("Push the machine near the red *, then touch OK.") : showNextStep();
}

void frmRovanta::drawMoveStep(MyPoint from, MyPoint to) {
    canvas->drawMoveStep(from, to);
}

void frmRovanta::clearMovePath() {
    canvas->clearMovePath();
}

void frmRovanta::setProgress(std::string_view text, double fraction) {
    figures->setProgress(text, fraction);
}

void frmRovanta::showStitchStats(const StitchStats& stats) {
    figures->showStitchStats(stats);
}

void frmRovanta::clearStitchStats() {
    figures->clearStitchStats();
}

// The path is plotted last, up to the stitch where sewing resumes, so that it is drawn after the
// placement has been brought up to date.
void frmRovanta::resumeFromNudge() {
    rvQuiltTransformations::updatePlacement(true, false);
    rvControlPanelProcs::renewSpeeds();
    rvControlPanelProcs::plotToIndex(sewingRun::state.resumeIndex, 1);
}

// The zone is looked up only on screens whose key begins with "zone"; on others the number passed
// is 0.
void frmRovanta::updateZoneNumber() {
    const bool isZone = panelRules::currentScreenKey().starts_with("zone");
    fraFpView->showZoneNumber(isZone ? zoneQuilt::shared().getZoneNumber(currentZone::state.zone) : 0);
}

void frmRovanta::showCapture(const std::string& log) {
    canvas->showCapture(log);
}

// The title takes the text of the safe area as it comes, since it is joined to the words before
// it; the subtitle stands alone and has it trimmed.
void frmRovanta::setFrameCaption() {
    const std::string safeArea = panelRules::getSafeAreaText();
    setWindowTitle(displayText("Quilting Interface " + usbLink::state.linkCaptionText + safeArea));
    frame->setSubtitle(text::trim(safeArea));
}

void frmRovanta::rvPlaceCanvas() {
    canvas->rvPlaceCanvas();
}

void frmRovanta::setWarningLabel(const std::string& text) {
    figures->setWarningLabel(text);
}

void frmRovanta::showEmptyZone(bool isShown) {
    canvas->showEmptyZone(isShown);
}

// The settings and the progress of the placement are renewed together, so no old bar stays over
// the new values.
void frmRovanta::loadSettingsGrid() {
    figures->loadSettingsGrid();
    figures->setPlacementProgress("HIDE", 0);
}

void frmRovanta::MergeLayers() {
    stitchSupport::drawMarks();
}

// Changes the name only. The buttons, the title and the toolbar stay as they are until loadFP is
// called.
void frmRovanta::setCurrentFrontPanelFile(const std::string& name) {
    fpManager::state.currentScreen = name;
}

void frmRovanta::setButtonEnables() {
    fraFpView->setButtonEnables();
}

void frmRovanta::setPlacementProgress(std::string_view text, double fraction) {
    figures->setPlacementProgress(text, fraction);
}

void frmRovanta::loadButtonImage(int button) {
    fraFpView->loadButtonImage(button);
}

void frmRovanta::changeButtonImage(int button, const std::string& fileName) {
    fraFpView->changeButtonImage(button, fileName);
}

void frmRovanta::changeTitle(const std::string& title) {
    fraFpView->changeTitle(title);
}
