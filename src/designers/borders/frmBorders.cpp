/*
 * Runs the border designer's screen: panels change the border through editing, whose changed
 * signal brings everything back to showState, which redraws the view and sets buttons, step line,
 * warning and hint. Turning a page also ends there, by way of showPage. The marking page stands
 * beside the steps and leaves the step index alone. Sewing makes plot data from the chosen parts,
 * hands over to the zone management and, on return, updates the design unless the form was closed
 * meanwhile.
 */
#include "designers/borders/frmBorders.h"

#include "borders/design/borderFile.h"
#include "borders/design/borderSewing.h"
#include "borders/design/borderStats.h"
#include "carriage/control/HandleBarSelector.h"
#include "carriage/control/runState.h"
#include "carriage/control/safeArea.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "designers/borders/frmBorderSewSelect.h"
#include "designers/borders/frmFullBorder.h"
#include "designers/borders/screen/BorderView.h"
#include "designers/borders/screen/FlipsPanel.h"
#include "designers/borders/screen/JoinsPanel.h"
#include "designers/borders/screen/MarginsPanel.h"
#include "designers/borders/screen/PatternsPanel.h"
#include "designers/borders/screen/StylePanel.h"
#include "geometry/points/sewingValues.h"
#include "help/panel/screenHelp.h"
#include "online/analytics/Analytics.h"
#include "regions/marking/screen/MarkingPanel.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/DesignFrame.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "zones/model/currentZone.h"

#include <QHBoxLayout>
#include <QLabel>

using namespace borders;
using TsUtilities::tsMessageBox;

void frmBorders::open() {
    if (TsUtilities::ensureSafeArea()) frmBorders().showModal();
}

// Members are initialized in the order of their declaration, not of this list: view needs editing,
// and handleBar needs the box of view, so those declarations must not change places.
frmBorders::frmBorders()
    : Form("frmBorders", "Borders and Corners"),
      editing(BorderObj::shared()),
      frame(new DesignFrame(*this, "Borders and Corners")),
      view(new BorderView(editing)),
      handleBar(std::make_unique<HandleBarSelector>(*this, *view->box())) {
    frame->setDrawing(view);
    frame->setDrawing(makeStepRow());
    makeBar();
    makeSteps();
    connect(&editing, &BorderEditing::changed, this, &frmBorders::showState);
}

// Defined here, where HandleBarSelector is a complete type, as the unique_ptr needs for deleting
// it; the header merely declares the class.
frmBorders::~frmBorders() = default;

void frmBorders::makeBar() {
    frame->addAction("New", "toolbar-reset", [this] {
        // Stops before anything is changed if the quilter wants to keep the unsaved border.
        if (!mayLeaveDesign()) return;
        editing.startAfresh();
        showPage(steps.front().page);
    });
    PictureButton* const btnFit = frame->addAction("Fit", "toolbar-zoom-fit", {});
    btnFit->setCheckable(true);
    connect(btnFit, &PictureButton::clicked, view, &BorderView::fitToBorder);
    frame->addAction("Sizes", "toolbar-ruler",
                     [this] { tsMessageBox("Statistics", getStats(editing.border()), "OK"); });
    btnMarks = frame->addAction("Marks", R"(inZircal\MarkingTool)", [this] {
        Analytics::add("BORDERS:markingTool");
        // The click has already turned the checked state when this runs. Unchecking returns to the
        // step that was in hand, since showPage does not alter step for the marking page.
        showPage(btnMarks->isChecked() ? pageMarks : steps[step].page);
    });
    btnMarks->setCheckable(true);
    frame->addAction("Full Border", R"(Placements\FullBorder)", [this] { showFullBorder(); });
    frame->on(DesignFrame::open, [this] { openDesign(); });
    frame->on(DesignFrame::save, [this] { saveDesign(); });
    frame->on(DesignFrame::undo, [this] { editing.undo(); });
    frame->on(DesignFrame::redo, [this] { editing.redo(); });
    frame->on(DesignFrame::sew, [this] { sewAll(); })->setText(displayText("Sew All"));
}

void frmBorders::makeSteps() {
    const auto add = [this](const char* tab, const char* picture, const char* title, StepPanel* panel) {
        Panel* const page = frame->addPage(tab, picture);
        steps.push_back({page, page->add(panel), title});
        connect(panel, &StepPanel::turned, this, &frmBorders::showState);
    };
    // The order of these calls is the order of the steps, as Previous, Next and the step number go
    // by position in the vector. Joins must stay last, because lastStep leaves out the last one in
    // the easy mode.
    add("Style", R"(borders\style-corner)", "Style and place", new StylePanel(editing));
    add("Margin", R"(Brevant\Margins)", "Margins", new MarginsPanel(editing));
    add("Pattern", "toolbar-select-pattern", "Patterns", new PatternsPanel(editing));
    add("Flips", "ed-fliph", "Flips", new FlipsPanel(editing));
    add("Joins", R"(borders\join-ends)", "Connections", new JoinsPanel(editing, *view));
    connect(&frame->pages(), &PanelPages::turnedTo, this, &frmBorders::showPage);

    // This page is not put into steps, so Previous and Next do not reach it and it has no number.
    pageMarks = frame->addPage({});
    fraDrawingLayer = pageMarks->add(new MarkingPanel);
    connect(fraDrawingLayer, &MarkingPanel::changed, view, &ZoomView::redraw);
}

QWidget* frmBorders::makeStepRow() {
    auto* holder = new QWidget;
    auto* row = new QHBoxLayout(holder);
    row->setContentsMargins(8, 0, 8, 8);
    const auto add = [&](const char* caption, const char* picture, std::function<void()> handler) {
        auto* button = new PictureButton(caption);
        ImageLoader::loadPic(*button, picture);
        button->setFixedSize(160, flatButton);
        connect(button, &PictureButton::clicked, this, std::move(handler));
        row->addWidget(button);
        return button;
    };
    // Neither this handler nor the one of Next checks the range. They depend on showState, which
    // disables Previous at step 0 and Next at lastStep.
    btnPrevious = add("Previous", R"(borders\prev)", [this] { showPage(steps[step - 1].page); });
    lblStep = new QLabel;
    lblStep->setAlignment(Qt::AlignCenter);
    setLook(lblStep, "heading");
    row->addWidget(lblStep, 1);
    btnNext = add("Next", R"(borders\next)", [this] { showPage(steps[step + 1].page); });
    row->addSpacing(32);
    btnSewPart = add("Sew Part", R"(borders\sewSmall)", [this] { sewPart(); });
    return holder;
}

// Life cycle

void frmBorders::onLoad() {
    addScreenHelp(*frame, "BORDERS", [this] {
        Analytics::add("BORDERS:help");
        settingsAction::state.currentScreenName = "BORDERS";
        Utils::decideSettingsAction();
        leaveForSettings();
    });
    editing.begin();
}

bool frmBorders::mayClose(Closer closer) {
    // The program leaves for new settings only.
    return (closer == Closer::program && editing.canBeResumed()) || mayLeaveDesign();
}

bool frmBorders::mayLeaveDesign() {
    // Saving is passed as a callback, whose result tells whether the border was really saved; a
    // cancelled file dialog counts as not saved.
    return !editing.hasUnsavedWork() || TsUtilities::mayLeaveUnsaved([this] { return saveDesign(); });
}

void frmBorders::onUnload() {
    handleBar->disable();
}

void frmBorders::leaveForSettings() {
    const std::string& action = settingsAction::state.settingsAction;
    // These two actions need the form gone. Another action is cleared, so that it does not linger
    // while the designer stays open.
    if (action == "RESTART" || action == "GOHOME") {
        unload();
    } else {
        Utils::clearSettingsAction();
    }
}

// The step in hand

/// The easy mode has no connections.
int frmBorders::lastStep() const {
    // An index, not a count: with five steps it is 4, and 3 in the easy mode.
    return static_cast<int>(steps.size()) - (editing.design().operationMode == "EZ" ? 2 : 1);
}

void frmBorders::showPage(Panel* page) {
    frame->pages().showPage(page);
    if (page == pageMarks) {
        fraDrawingLayer->loadDrawings();
        // The handle bar works the point buttons while the marking page is up; a turn to a step
        // disables it again.
        handleBar->enable(fraDrawingLayer->pointButtons());
    } else {
        // The page must belong to a step. If it did not, step would become the size of the vector,
        // and steps[step] would be read past its end.
        step = static_cast<int>(std::ranges::find(steps, page, &Step::page) - steps.begin());
        handleBar->disable();
    }
    showState();
}

void frmBorders::showState() {
    // The mode may turn to easy while the last step is open. Then step 4 exceeds 3, showPage sets
    // it to 3 and calls showState again, which now passes this line.
    if (step > lastStep()) return showPage(steps[lastStep()].page);
    const BorderObj& border = editing.border();
    const bool isMarking = frame->pages().current() == pageMarks, hasParts = !border.layout().isEmpty();
    // Offers the Joins tab when the last allowed step is the last of the vector: 4 + 1 equals 5,
    // but 3 + 1 in the easy mode does not.
    frame->pages().setOffered(steps.back().page, lastStep() + 1 == std::ssize(steps));
    frame->setSubtitle(editing.name());
    // Undo and redo concern the border, not the marked lines, so they rest while marking.
    frame->button(DesignFrame::undo)->setEnabled(!isMarking && editing.canUndo());
    frame->button(DesignFrame::redo)->setEnabled(!isMarking && editing.canRedo());
    for (PictureButton* button : {frame->button(DesignFrame::sew), btnSewPart})
        button->setEnabled(hasParts);
    btnMarks->setChecked(isMarking);
    btnPrevious->setEnabled(step > 0);
    btnNext->setEnabled(step < lastStep());
    lblStep->setText(displayText("Step " + numbers::toText(step + 1) + " of " +
                                 numbers::toText(lastStep() + 1) + ": " + steps[step].title));
    const MyPoint size = border.design.bLines.getAvgDims();
    frame->setReadout(numbers::toText(numbers::roundTo(size.x, 2)) + " × " +
                      numbers::toText(numbers::roundTo(size.y, 2)) + " in");

    StepPanel& panel = *steps[step].panel;
    panel.showDesign();
    view->show({.gaps = !isMarking && panel.selectsGaps(), .currentDrawing = isMarking});
    // A warning takes the place of the hint, also while marking.
    if (const std::string trouble = warning(); !trouble.empty()) return frame->setWarning(trouble);
    frame->setHint(isMarking ? "Bring the needle to each point of your line in turn, and touch Add."
                             : panel.hint());
}

std::string frmBorders::warning() const {
    const BorderObj& border = editing.border();
    // An empty layout is a fault only if patterns were chosen; a border without patterns gives no
    // warning. This comes first because the later checks look at the laid out parts.
    if (border.layout().isEmpty())
        return border.parts().letters.empty()
                   ? ""
                   : "There is no room between the corners: make the border longer or narrower.";
    if (editing.areCornersMisfit()) return "These patterns do not join well.";
    const ExtentsTracker& sewn = border.layout().extents;
    // A tenth of an inch is tolerated at either end, so with a safe width of 100 the border may
    // reach from -0.1 to 100.1. Beyond that it is still accepted if it will be sewn in zones, but
    // a failed limitCheck is reported in either case.
    const bool isBeside = sewn.minX() < -0.1F || sewn.maxX() > sewingValues::state.safeAreaWidth + 0.1F;
    if (!border.limitCheck() || (isBeside && !borderSewing::needsZones(border)))
        return "Part of the border lies outside the safe area: move it, or make it smaller.";
    return {};
}

// Actions

void frmBorders::openDesign() {
    Defines::setFileDialogMode(fileDialog::readBorder);
    // The file is chosen before the question about unsaved work, so cancelling the file dialog
    // asks nothing further. The path is already held if that question leads to saveDesign, which
    // sets the dialog to another mode.
    if (const std::string path = fileDialog::show(); !path.empty() && mayLeaveDesign()) editing.open(path);
}

bool frmBorders::saveDesign() {
    Defines::setFileDialogMode(fileDialog::saveBorder);
    const std::string path = fileDialog::show();
    // Evaluated from left to right: no path, a refused overwrite or a failed save each give false,
    // and nothing is written before the overwrite is agreed.
    return !path.empty() && TsUtilities::mayOverwrite(path) && editing.save(path);
}

void frmBorders::showFullBorder() {
    const std::string file = borderFile::workingFile();
    // Without a layout the working file is deleted, so that an older border does not remain in it.
    // The full border opens only if the deletion or the save succeeded.
    const bool isReady = editing.border().layout().isEmpty() ? fileManager::deleteFile(file)
                                                             : borderFile::save(editing.border(), file);
    if (isReady) frmFullBorder().showModal();
}

void frmBorders::sewAll() {
    sew(sewSelection::all(editing.border().parts().letters), "BORDERS:sew");
}

void frmBorders::sewPart() {
    const std::string parts = text::upperCase(editing.border().parts().letters);
    // With a single group there is nothing to choose, and its parts are sewn without asking.
    const bool hasChoice = std::ranges::count(sewSelection::groupsOf(parts), true) > 1;
    sew(hasChoice ? frmBorderSewSelect::choose(parts) : sewSelection::all(parts), "BORDERS:sewpart");
}

void frmBorders::sew(const sewSelection::Lists& chosen, std::string_view event) {
    BorderObj& border = editing.borderToSew();
    // An empty choice, as after Exit in the selection dialog, or plot data that cannot be made
    // ends here, before the event is counted or shared state is touched.
    if (chosen.parts.empty() || !borderSewing::makePlotData(border, chosen)) return;
    Analytics::add(event, Analytics::state.analyticsOn ? border.design.getParms() : std::string());
    handleBar->disable();
    // These flags are shared and are read again after sewing. Cleared here, they cannot carry over
    // the outcome of an earlier run.
    safeArea::state.hasEndedPlacement = fpManager::state.rowFinished = false;
    currentZone::state.zone = {};
    const bool isInZones = borderSewing::needsZones(border);
    if (!isInZones) {
        ZoneManagement::bordersPlacedToRovanta(border.getCopyRightInfo());
    } else if (ZoneManagement::bordersToZoneRovanta(border.getCopyRightInfo()) == "RETRY") {
        tsMessageBox("",
                     "This border cannot be divided into zones that fit the safe area.\r\n"
                     "Make it narrower, or use more and shorter patterns.",
                     "OK");
    }
    const bool isDone = sewingRun::state.runState == sewingRun::RunState::finished;
    // The gaps are noted as sewn after a finished run or row, but not for a border divided into
    // zones.
    if (!isInZones && (isDone || fpManager::state.rowFinished)) editing.noteSewn(chosen.gaps);
    leaveForSettings();
    // leaveForSettings may just have unloaded the form; the rest would then bring up pages of a
    // closed screen.
    if (!isLoaded()) return;
    if (safeArea::state.hasEndedPlacement) {
        // The points that were marked for it are other places now.
        const MyPoint size = editing.design().bLines.getAvgDims();
        editing.setSize(size.x, size.y);
    }
    // Shows the same page again to renew its state: the handle bar was disabled before sewing, and
    // the marking page gets it back here along with freshly loaded drawings.
    showPage(frame->pages().current());
}
