#include "sewing/placementScreen/frmPlacement.h"

#include "carriage/control/handleBars.h"
#include "carriage/control/HandleBarSelector.h"
#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/link/linkState.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/homeLaunch.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"
#include "help/panel/screenHelp.h"
#include "pattern/files/OlvendPattern.h"
#include "regions/marking/screen/MarkingPanel.h"
#include "sewing/placementScreen/AdjustPanel.h"
#include "sewing/placementScreen/MethodPanel.h"
#include "sewing/placementScreen/MultiPanel.h"
#include "sewing/placementScreen/openPattern.h"
#include "sewing/placementScreen/PlacementView.h"
#include "sewing/placementScreen/RulerPanel.h"
#include "sewing/placementScreen/savePattern.h"
#include "sewing/placementScreen/SewItemsPanel.h"
#include "sewing/placementScreen/sewPlacement.h"
#include "sewing/placementScreen/StatusLine.h"
#include "sewing/placementScreen/ToolboxPanel.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/DesignFrame.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/MouseCursor.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/plugins.h"

#include <utility>

using namespace brevant;
using TsUtilities::tsMessageBox;

frmPlacement::frmPlacement(std::string_view tool)
    : Form("frmPlacement", "Pattern Placement"),
      placementToolEntry(tool),
      cornersTakenAt(safeArea::state.cornersTakenAt),
      frame(new DesignFrame(*this, "Pattern Placement")),
      view(new PlacementView(placing)),
      status(new StatusLine),
      handleBar(std::make_unique<HandleBarSelector>(*this, *view->box())) {
    frame->setDrawing(view);
    frame->setDrawing(status);
    makeBar();
    makePages();
    fraSewThis = frame->foot().add(new SewItemsPanel(placing));

    connect(view, &PlacementView::needleMoved, this, [this] {
        hasMovedNeedle = true;
        btnNeedle->setChecked(false);
        showState();
    });
    connect(&placing, &Placing::changed, this, [this] {
        hasMovedNeedle = false;
        showState();
    });
    // Once the action has ended, and its picture can be seen behind the message.
    connect(&placing, &Placing::changed, this, &frmPlacement::warnOfSafeArea, Qt::QueuedConnection);
}

frmPlacement::~frmPlacement() = default;

void frmPlacement::makeBar() {
    // For a needle that is to go where a point is, which a tap would take.
    btnNeedle = frame->addAction("Needle", "ed-move", [this] { showState(); });
    btnNeedle->setCheckable(true);
    frame->addAction("Reverse", "toolbar reverse", [this] { reversePattern(); });
    frame->addAction("Reset", "toolbar-reset", [this] {
        if (placing.mayLoseCaptures()) placing.reset();
    });
    frame->addAction("Plug-ins", "toolbar-plugins", [this] { runPlugin(); });
    frame->addAction("Toolbox", "toolbar-toolbox", [this] {
        showToolPanel(frame->pages().current() == pageToolbox ? pagePlace : pageToolbox);
    });
    frame->on(DesignFrame::open, [this] { choosePattern(); });
    frame->on(DesignFrame::save, [this] { savePlacedPattern(); });
    frame->on(DesignFrame::sew, [this] { sew(); });
}

void frmPlacement::makePages() {
    pagePlace = frame->addPage("Place", R"(Placements\Brevant)");
    pageAdjust = frame->addPage("Adjust", "size-and-flip-small");
    pageMulti = frame->addPage("Multi", R"(inZircal\MultiPatternPlacement)");
    pageRuler = frame->addPage("Ruler", "toolbar-ruler");
    pageMarks = frame->addPage("Marks", R"(inZircal\MarkingTool)");
    pageToolbox = frame->addPage({});
    connect(&frame->pages(), &PanelPages::turnedTo, this, &frmPlacement::showToolPanel);

    const auto* fraMethods = pagePlace->add(new MethodPanel(placing));
    connect(fraMethods, &MethodPanel::quickSwitched, this, &frmPlacement::setHandleBarTool);
    // A hand control that acts as a mouse can go on placing at once.
    connect(fraMethods, &MethodPanel::wantsView, this, [this] {
        if (placing.isQuick()) MouseCursor::moveCursorToControl(*view);
    });
    pageAdjust->add(new AdjustPanel(placing));
    fraCapture = pageMulti->add(new MultiPanel(placing));
    connect(fraCapture, &MultiPanel::gotIt, status, &StatusLine::flashGotIt);
    fraRuler = pageRuler->add(new RulerPanel(*view));
    fraDrawingLayer = pageMarks->add(new MarkingPanel(MarkingPanel::Closing::offered));
    connect(fraDrawingLayer, &MarkingPanel::changed, view, &ZoomView::redraw);
    fraToolBox = pageToolbox->add(new ToolboxPanel(placing, *view));
    connect(fraToolBox, &ToolboxPanel::patternSizeSwitched, this, &frmPlacement::showState);
    connect(fraToolBox, &ToolboxPanel::safeAreaWanted, this, &frmPlacement::runSafeAreaSetup);

    for (const auto& group : {fraRuler->pointButtons(), fraDrawingLayer->pointButtons()})
        for (const QAbstractButton* button : group)
            connect(button, &QAbstractButton::clicked, this, [this, button] { handleBar->select(button); });
}

// Life cycle

void frmPlacement::onLoad() {
    loadFailed = !placing.readInitialPattern();
    if (loadFailed) {
        unload();
        return;
    }
    addScreenHelp(*frame, "PLACEMENT", [this] {
        settingsAction::state.currentScreenName = "POWER";
        Utils::decideSettingsAction();
        leaveForSettings();
    });
}

void frmPlacement::onActivate() {
    if (std::exchange(wasActivated, true)) return;
    fraDrawingLayer->loadDrawings();
    if (homeLaunch::state.homeLaunchMode == "MULTI") {
        showToolPanel(pageMulti);
        fraCapture->switchMulti(true);
        return;
    }
    showToolPanel(placementToolEntry == "Ruler"           ? pageRuler
                  : placementToolEntry == "Marking Tool"  ? pageMarks
                  : placementToolEntry == "Set Safe Area" ? pageToolbox
                                                          : pagePlace);
    warnOfSafeArea();
}

bool frmPlacement::mayClose(Closer) {
    return placing.mayLoseCaptures();
}

void frmPlacement::onUnload() {
    handleBar->disable();
    // The ruler may have left it held, and only this screen has the button that lets it go.
    rvControlPanelProcs::disengageMotors();
}

/// True when settings have changed that the screen cannot go on with: its opener sees to them.
bool frmPlacement::leaveForSettings() {
    const std::string& action = settingsAction::state.settingsAction;
    const bool isDue = action == "RESTART" || action == "GOHOME";
    if (isDue && unload()) return true;
    // Who has chosen to stay goes on in the safe area that there is now.
    if (isDue) {
        const bool hadCaptures = !placing.captures().isEmpty();
        takeNewSafeArea();
        if (hadCaptures && placing.captures().isEmpty())
            tsMessageBox("",
                         "The Safe Area is another one now, so your patterns have to be placed and captured "
                         "anew.",
                         "OK");
    }
    if (action != "RESTART") Utils::clearSettingsAction();
    return false;
}

// The tool in hand

void frmPlacement::showToolPanel(Panel* page) {
    frame->pages().showPage(page);
    fraRuler->updateRulerLines(page == pageRuler);
    if (std::exchange(view->showsCurrentDrawing, page == pageMarks) != (page == pageMarks)) view->redraw();
    setHandleBarTool();
    showState();
}

bool frmPlacement::isPlacingPage() const {
    return frame->pages().current() != pageRuler && frame->pages().current() != pageMarks;
}

void frmPlacement::setHandleBarTool() {
    const Panel* const page = frame->pages().current();
    if (page == pageRuler) return handleBar->enable(fraRuler->pointButtons());
    if (page == pageMarks) return handleBar->enable(fraDrawingLayer->pointButtons());
    if (page == pageToolbox || !placing.isQuick()) return handleBar->disable();

    // The points follow one another by themselves, until the quilter chooses one.
    handleBars::state.autoIncr = true;
    const auto step = [this](int way) {
        handleBars::state.autoIncr = false;
        placing.stepNode(way);
    };
    handleBar->enable(step, [this] {
        const auto needle = PlacementView::locatePoint();
        if (!needle) return;
        placing.moveCorner({*needle, view->touchPointSize(), *needle});
        if (handleBars::state.autoIncr) placing.stepNode(1);
    });
}

void frmPlacement::showState() {
    btnNeedle->setVisible(usbLink::isSimulation());
    view->movesNeedleOnly = !isPlacingPage() || btnNeedle->isChecked();
    frame->setSubtitle(placing.patternName());
    const auto [width, height] = placing.placedSize();
    frame->setReadout(!fraToolBox->showsPatternSize()
                          ? ""
                          : "W: " + numbers::toText(numbers::roundTo(width, 3)) +
                                "\nH: " + numbers::toText(numbers::roundTo(height, 3)));
    if (placing.isInSafeArea() || view->movesNeedleOnly) return frame->setHint(nextStep());
    frame->setWarning("Part of the pattern lies outside the safe area: move it, or make it smaller.");
}

std::string frmPlacement::nextStep() const {
    const Panel* const page = frame->pages().current();
    const bool isSimulation = usbLink::isSimulation();
    if (btnNeedle->isChecked()) return "Tap where the needle is to go.";
    if (page == pageRuler)
        return "Bring the needle to one end and touch Start Point, then to the other and touch End Point.";
    if (page == pageMarks) return "Bring the needle to each point of your line in turn, and touch Add.";
    if (page == pageToolbox) return "Choose what the drawing shows, or set a new safe area.";
    if (page == pageAdjust)
        return placing.marginsApply() || placing.sizeApplies() || placing.rotationApplies()
                   ? "Touch a number to change it; when the pattern looks right, touch Sew."
                   : "Flip the pattern if it needs it; when it looks right, touch Sew.";
    if (page == pageMulti && !placing.isMulti())
        return "Switch Multi-Placement on to sew several patterns in one run.";
    if (page == pageMulti && placing.captures().areSewn && !hasMovedNeedle)
        return "These are sewn: Sew goes over them once more, and the next capture begins a new set.";
    if (page == pageMulti && placing.isPlaced() && !hasMovedNeedle)
        return "Capture what is to be sewn and place the next; touch Sew when you have all.";
    const std::string first =
        placing.method() == "Triangle" && !placing.isTriangleFitted() && !placing.isPlaced()
            ? "If the pattern leaves part of its triangle empty, touch Toggle first. "
            : "";
    if (placing.isQuick() && !isSimulation)
        return first + "Bring the needle to where the ringed point belongs, then tap the drawing.";
    if (placing.isQuick())
        return first + "Tap where the ringed point belongs, then touch Next Point" +
               (page == pageMulti ? " on the Place tab." : ".");
    if (hasMovedNeedle) return "Now tap the round point that belongs at the needle.";
    if (placing.isPlaced())
        return placing.isMulti()
                   ? "When the pattern lies right, capture it under Multi; touch Sew when you have all."
                   : "Place more points the same way; when the pattern lies right, touch Sew.";
    return first +
           (isSimulation
                ? "Tap where a point of the pattern belongs, then tap that round point."
                : "Bring the needle to where a point of the pattern belongs, then tap that round point.");
}

/// Once each time that the pattern leaves it; the hint goes on saying so.
void frmPlacement::warnOfSafeArea() {
    if (!wasActivated || !isLoaded() || placing.isFullBorder()) return;
    if (std::exchange(wasInSafeArea, placing.isInSafeArea()) && !wasInSafeArea)
        tsMessageBox("FILE:BrevantNotInSafeArea", "", "OK");
}

// Actions

Placing::ShowProgress frmPlacement::progress() const {
    return [this](std::string_view text, int percent) { status->showReadProgress(text, percent); };
}

void frmPlacement::choosePattern() {
    bool& preservesSize = brevant::state.preserveOriginalSize;
    if (preservesSize)
        preservesSize = tsMessageBox("",
                                     "Do you wish to preserve the original\r\n"
                                     "size of the pattern you'll be getting?\r\n\r\n"
                                     "(Click 'No' unless you know the pattern's\r\n"
                                     " size is what you want it to be.)",
                                     "Yes,No") != "No";
    const std::string path = fileDialog::choose(fileDialog::readPattern);
    if (!brevant::isZoneProject(path)) return readPattern(path);
    prepareToSew();
    ZoneManagement::openZoneProject(path);
    goOnAfterSewing();
}

void frmPlacement::readPattern(const std::string& path) {
    if (path.empty() || !fileManager::fileExists(path)) return;
    placing.readPatternWithProgress(path, progress());
    status->showUsual();
}

void frmPlacement::reversePattern() {
    if (tsMessageBox("FILE:ReverseWarning", "", "OK") == "Cancel") return;
    placing.reversePatternDirection(progress());
    status->showUsual();
}

void frmPlacement::savePlacedPattern() {
    const Path path =
        placing.captures().isEmpty() ? placing.placed() : placing.captures().getMultiPlacedData();
    if (path.empty()) {
        tsMessageBox("", "There is no pattern to save.", "OK");
        return;
    }
    const auto mayReplace = [](const std::string& file) {
        return TsUtilities::mayOverwrite(file, fileManager::getFileName(file),
                                         "File exists. Do you wish to \r\noverwrite it?");
    };
    Utils::savePatternThrough(mayReplace, [&](const std::string& file) {
        if (!OlvendPattern::savePointListAsKPF(file, PointListUtils::pointArrayToList(path))) return false;
        placing.noteCapturesSaved();
        return true;
    });
}

void frmPlacement::runPlugin() {
    const std::string list = Defines::getPluginList("brevant");
    if (list.empty()) return;
    const std::string chosen = Utils::choosePlugin(list, "brevant");
    if (chosen == "import") Utils::openBatchFolder();
    if (chosen == "fonts") readPattern(Utils::screens.lettering());
    if (chosen == "markingtool") showToolPanel(pageMarks);
}

void frmPlacement::runSafeAreaSetup() {
    if (!usbLink::isSimulation() && !placing.mayLoseCaptures()) return;
    safeArea::state.sizePromptPending = true;
    TsUtilities::startSafeAreaSetup();
    safeArea::state.sizePromptPending = false;
    takeNewSafeArea();
}

void frmPlacement::takeNewSafeArea() {
    // From another corner, what was captured or marked would be sewn beside its place.
    const std::string& corners = safeArea::state.cornersTakenAt;
    if (std::exchange(cornersTakenAt, corners) != corners) {
        placing.removeCaptures();
        fraSewThis->leaveMarkingsOut();
    }
    view->loadSafeArea();
    placing.takeNewSafeArea();
    showToolPanel(pagePlace);
}

void frmPlacement::sew() {
    const auto items = fraSewThis->itemsToSew();
    if (!items) return;
    prepareToSew();
    const bool wasFinished = sewPlacement(placing, *items, progress());
    placing.place();  // the sewing screen also offers the options
    // A trial in simulation leaves all of it still to be sewn.
    if (wasFinished && !usbLink::isSimulation()) {
        if (placing.isMulti()) placing.noteCapturesSewn();
        fraSewThis->leaveMarkingsOut();  // or they would be sewn once more with the next placement
    }
    if (wasFinished) placing.stepNode(0);  // the next placement begins at its first point again
    goOnAfterSewing();
}

void frmPlacement::prepareToSew() {
    handleBar->disable();
    safeArea::state.hasEndedPlacement = false;
}

void frmPlacement::goOnAfterSewing() {
    status->showUsual();
    if (leaveForSettings()) return;
    if (safeArea::state.hasEndedPlacement) takeNewSafeArea();
    setHandleBarTool();
    fraDrawingLayer->loadDrawings();
    view->showCarriage();
}
