/*
 * Runs the pantograph designer: one design, shown as a drawing, pages that depend on the mode, a
 * row bar and a foot with the fit. Commands from buttons, pages and taps go through run, which
 * lets one at a time change the design and then calls showState to bring the screen in line.
 * Closing is tied to the same path: mayClose refuses during a command unless the closing is
 * forced, and run closes afterwards if the computer had asked for it.
 */
#include "panto/designer/screen/frmPelloran.h"

#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/fileNames.h"
#include "core/program/developerSettings.h"
#include "core/program/programEnd.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "help/panel/screenHelp.h"
#include "io/printing/frmPrint.h"
#include "online/analytics/Analytics.h"
#include "panto/common/designFit.h"
#include "panto/common/repeatDrawing.h"
#include "panto/designer/designFiles.h"
#include "panto/designer/handOff.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/screen/DuskerPage.h"
#include "panto/designer/screen/ezPages.h"
#include "panto/designer/screen/frmPantoType.h"
#include "panto/designer/screen/QuiltPage.h"
#include "panto/designer/screen/RowBar.h"
#include "panto/designer/screen/rowPages.h"
#include "panto/designer/screen/TrafficLight.h"
#include "panto/matrix/matrixDrawing.h"
#include "panto/stack/stackDrawing.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"
#include "ui/zoom/ZoomView.h"
#include "zones/model/ZonePlacementTests.h"

#include <QScopedValueRollback>

#include <algorithm>

using numbers::toText;
using TsUtilities::tsMessageBox;

namespace {

struct ModeLook {
    std::string_view name, title, picture;
};
// Stands in the order of PantoMode: showState indexes it by mode, and chooseDesignMode turns a
// position back into a mode.
constexpr ModeLook modeLooks[] = {{"EZ", "EZ", "Quennet\\pmEZ"},
                                  {"Basic", "Basic", "Quennet\\pmBasic"},
                                  {"Advanced", "Advanced", "Quennet\\pmAdvanced"},
                                  {"Dusker", "Dusker (All-Over)", "Quennet\\pmPower"}};

/// From the whole quilt to 4.2 times that, and then the real size.
std::string zoomFactors() {
    // The loop gives 1, 1.2, 1.4 and so on to 1 + 0.2 * 16 = 4.2. Rounding to one decimal keeps
    // binary remainders out of the text.
    std::string factors;
    for (int step = 0; step <= 16; ++step)
        factors += toText(numbers::roundTo(1 + 0.2 * step, 1)) + ',';
    return factors + '0';
}

// The name of an opened file comes first; failing that, the display row's pattern, or in Dusker
// mode the matrix pattern if there is one.
std::string subtitleOf(const PantoDesign& design) {
    if (!design.openedFile.empty()) return fileManager::getFileName(design.openedFile);
    if (design.mode() != duskerMode) return design.displayRow().patternfile;
    return design.isEmpty() ? "" : fileManager::getFileName(design.duskerDesign.patFileName());
}

std::string readoutOf(const PantoDesign& design) {
    if (design.mode() == ezMode && !design.isEmpty()) {
        // Row 1 speaks for the whole quilt: three rows with 5 repeats in the first read "3 rows of
        // 5".
        const int rows = design.stack.numRows();
        return toText(rows) + (rows == 1 ? " row of " : " rows of ") + toText(design.stack.row(1).reps);
    }
    if (design.mode() == duskerMode && !design.isEmpty())
        return design.duskerDesign.isContinuous() ? "Continuous" : "Not continuous";
    const auto& area = sewingValues::state;
    return "Safe Area: " + toText(numbers::roundTo(area.safeAreaWidth, 2)) + " x " +
           toText(numbers::roundTo(area.safeAreaHeight, 2));
}

bool opensAsStack() {
    frmPantoType question;
    question.showModal();
    return question.pantoFileTypeAnswer == "panto";
}

void explainFit(PantoDesign& design) {
    if (developerSettings::state.developmentMode) ZonePlacementTests::init();
    tsMessageBox("", handOff::gradeFit(design).explanation, "OK");
}

}  // namespace

// The panels keep a reference to desk and not a copy, so desk must outlive them and be ready
// before rowBar is made.
frmPelloran::frmPelloran(std::string selectedFile)
    : Form("frmPelloran"),
      desk{design, [this](const std::function<void()>& command) { run(command); }},
      fileToOpen(std::move(selectedFile)),
      frame(new DesignFrame(*this, "Pantograph")),
      picPanto(new ZoomView),
      rowBar(new RowBar(desk)),
      trafficLight(new TrafficLight) {
    makeActions();
    makePages();
    makeFoot();
    toolTips::explain(*this, {{"Reset", "Reset the design."},
                              {"Delete", "Clear the design."},
                              {"Size", "Select sizing tools."},
                              {"Move", "Select move tools."},
                              {"Turn", "Select flip and rotate tools."}});
    picPanto->setZoomFactors(zoomFactors());
    picPanto->picture().isSmooth = true;
    frame->setDrawing(picPanto);
    frame->setDrawing(rowBar);
    frame->setFirstStep("Choose the pattern that is to be repeated over the quilt.", "Choose a Pattern",
                        "toolbar-select-pattern", [this] { choosePattern(); });
    connect(picPanto, &ZoomView::viewChanged, this, [this] { drawDesign(); });
    // Taps select rows in basic and advanced mode only; elsewhere they do nothing.
    connect(picPanto, &ZoomView::tapped, this, [this](const PictureBox::Pointer& finger) {
        if (design.mode() == basicMode || design.mode() == advancedMode)
            run([&] { rowEdits::selectRowAt(design, finger.y); });
    });
}

// std::invoke takes free functions on the design as well as its members, such as
// &PantoDesign::undo, so one wrapper serves both.
template <typename Command>
std::function<void()> frmPelloran::doing(Command command) {
    return [this, command] { run([&] { std::invoke(command, design); }); };
}

void frmPelloran::makeActions() {
    btnAdvanced = frame->addAction("Mode", "modeEz", [this] { run([this] { chooseDesignMode(); }); });
    frame->addAction("Reset", "toolbar-reset", doing(designFiles::resetDesign));
    frame->addAction("Delete", "toolbar-delete", doing(designFiles::deleteDesign));
    frame->addAction("Ruler", "toolbar-ruler", doing(handOff::measureQuilt));
    frame->addAction("Print", "toolbar-print", [this] { run([this] { print(); }); });
    frame->addAction("More", "menu", [this] { run([this] { showMore(); }); });
    // choosePattern is called bare because it calls run itself; wrapped in another run it would be
    // ignored. doing only makes a handler, so the second pair of brackets is what calls it.
    frame->on(DesignFrame::open, [this] {
        design.mode() == duskerMode ? doing(designFiles::openDuskerDesign)() : choosePattern();
    });
    frame->on(DesignFrame::save, doing(designFiles::saveStackDesign));
    frame->on(DesignFrame::undo, doing(&PantoDesign::undo));
    frame->on(DesignFrame::redo, doing(&PantoDesign::redo));
    frame->on(DesignFrame::sew, doing(handOff::sewAsRows));
}

void frmPelloran::makePages() {
    const auto add = [this](std::string_view caption, std::string_view picture, DesignerPanel* controls,
                            std::vector<PantoMode> modes) {
        Panel* page = frame->addPage(caption, picture);
        pages.push_back({page, page->add(controls), std::move(modes)});
        return page;
    };
    add("Quilt", "pantograph", new QuiltPage(desk, [this] { choosePattern(); }),
        {ezMode, basicMode, advancedMode, duskerMode});
    add("Fit", "stretch-horz", new EzFitPage(desk), {ezMode});
    add("Size", "ed-size", new EzSizePage(desk), {ezMode});
    add("Rows", "alternate", new EzRowsPage(desk), {ezMode});
    // Fit and Size each name two pages, but no mode offers both of a pair.
    add("Fit", "stretch-horz", new RowFitPage(desk), {basicMode, advancedMode});
    add("Size", "ed-size", new RowSizePage(desk), {basicMode, advancedMode});
    pageMove = add("Move", "ed-move", new RowMovePage(desk), {basicMode, advancedMode});
    pageTurn = add("Turn", "ed-rotate", new RowTurnPage(desk), {basicMode, advancedMode});
    add("Flips", "ed-flip", duskerPage = new DuskerPage(desk), {duskerMode});
    // showPages refreshes only the current page, so a page must be brought up to date when it is
    // turned to.
    connect(&frame->pages(), &PanelPages::turnedTo, this, [this] { showPages(); });
}

void frmPelloran::makeFoot() {
    connect(trafficLight, &QPushButton::clicked, this, doing(explainFit));
    auto* single = new ButtonGrid(1);
    btnSewAsPattern = single->add("As Pattern", "Quennet\\as-single-pattern", doing(handOff::sewAsPattern));
    frame->foot().addRow({trafficLight, single});
}

// Life

void frmPelloran::onLoad() {
    const auto afterHelp = [this] {
        Analytics::add("PANTO:help" + design.getModeCode());
        run(designFit::followSettings);
    };
    // Dusker mode asks for the help under the name EZ; the others use their own names in capitals,
    // such as BASIC.
    const PantoMode mode = design.mode() == duskerMode ? ezMode : design.mode();
    addScreenHelp(*frame, "RINDLE", afterHelp, text::upperCase(modeLooks[mode].name));
    showState();
}

void frmPelloran::onActivate() {
    if (sewingValues::state.safeAreaWidth == 0 || sewingValues::state.safeAreaHeight == 0) {
        tsMessageBox("", "The safe area must be properly set to continue.", "OK");
        unload();
    } else if (!fileToOpen.empty()) {
        // The exchange empties fileToOpen when the command runs, so a later activation does not
        // open the file again, while a command dropped by a busy run leaves it for the next time.
        // The last argument answers yes without showing the question of opensAsStack.
        run([this] { designFiles::openFile(design, std::exchange(fileToOpen, {}), [] { return true; }); });
    }
}

bool frmPelloran::mayClose(Closer) {
    // A close during a command is refused unless it is forced. A request from the computer is
    // remembered, and run carries it out after the command.
    if (isBusy && !designFit::mustClose()) {
        // The computer asks only once.
        closesAfterCommand = programEnd::state.isToldByComputer;
        return false;
    }
    const auto save = [this] { return designFiles::saveStackDesign(design); };
    if (design.isEmpty() || design.isUnchangedSinceSave()) return true;
    if (!designFit::mustClose()) return TsUtilities::mayLeaveUnsaved(save, "");
    const std::string answer = tsMessageBox("", "Do you wish to save your design?", "Yes,No");
    // Closes on No, or on Yes once the save has succeeded. Otherwise the unload is queued, so that
    // it starts after this call has returned its refusal.
    if (answer == "No" || (answer == "Yes" && save())) return true;
    // There is no staying, so the question comes again.
    QMetaObject::invokeMethod(this, &Form::unload, Qt::QueuedConnection);
    return false;
}

// Carries out one command and then shows the result. A call made while another command is busy is
// dropped and not queued, which covers touches that arrive while a command has a dialog open.
void frmPelloran::run(const std::function<void()>& command) {
    if (isBusy) return;
    {
        // Both rollbacks end with this block. The order matters: mayClose would refuse the unload
        // for a remembered request if isBusy were still set. They also restore the old values if
        // the command throws.
        const QScopedValueRollback busy(isBusy, true);
        const QScopedValueRollback<progressTexts::Display> status(
            progressTexts::state.transfer, [this](std::string_view text) { showTransferStatus(text); });
        command();
    }
    if (designFit::mustClose()) {
        unload();
        return;
    }
    // Forgets the request as it reads it. If the form stays open after all, the screen is shown as
    // after other commands.
    if (std::exchange(closesAfterCommand, false) && unload()) return;
    Utils::clearSettingsAction();
    showState();
}

// Showing the design

void frmPelloran::showState() {
    const ModeLook& look = modeLooks[design.mode()];
    // The tag holds the name of the mode shown last. Only a change of mode sets the title, picture
    // and offered pages and turns to the first page; other commands leave the user on the current
    // one.
    if (std::exchange(btnAdvanced->tag, look.name) != look.name) {
        frame->setTitle("Pantograph: " + std::string(look.title));
        ImageLoader::loadPic(*btnAdvanced, look.picture);
        for (const Page& page : pages)
            frame->pages().setOffered(page.page, std::ranges::count(page.modes, design.mode()) > 0);
        frame->pages().showPage(pages.front().page);
    }
    frame->setSubtitle(subtitleOf(design));
    frame->setHint(hint());
    frame->setReadout(readoutOf(design));
    // Empty rows are shown, so that they can be chosen for a pattern.
    frame->setEmpty(design.isEmpty() && design.stack.numRows() == 1);
    frame->button(DesignFrame::undo)->setEnabled(design.canUndo());
    frame->button(DesignFrame::redo)->setEnabled(design.canRedo());
    btnSewAsPattern->setDisabled(design.isEmpty());
    trafficLight->setLight(handOff::gradeFit(design).light);
    showPages();

    // A new quilt size has to reach the view through loadDims; with the same size a redraw is
    // enough.
    const bool isResized = shownWidth != design.stack.quiltWidth || shownHeight != design.stack.quiltHeight;
    shownWidth = design.stack.quiltWidth;
    shownHeight = design.stack.quiltHeight;
    isResized ? picPanto->loadDims(0, 0, shownWidth, shownHeight) : picPanto->redraw();
}

void frmPelloran::showPages() {
    const Panel* current = frame->pages().current();
    for (const Page& page : pages) {
        if (page.page == current) page.controls->showState();
    }
    // Set before rowBar's showState, which reads it. Move and Turn have their own reports, and the
    // other pages get the pattern size.
    rowBar->tool = current == pageMove   ? RowBar::Tool::move
                   : current == pageTurn ? RowBar::Tool::turn
                                         : RowBar::Tool::size;
    rowBar->setVisible(design.mode() == basicMode || design.mode() == advancedMode);
    rowBar->showState();
}

std::string frmPelloran::hint() const {
    if (design.isEmpty())
        return design.mode() == advancedMode ? "Select rows, then a pattern for them." : "Select a pattern.";
    if (design.mode() == ezMode || design.mode() == duskerMode)
        return "Size the quilt and the pattern, then touch Sew.";
    return "Touch rows to select them for the tools.";
}

void frmPelloran::showTransferStatus(std::string_view text) {
    // An empty text ends the status and brings the hint back.
    frame->setHint(text.empty() ? hint() : text);
    // Paints at once; update would wait for the event loop, which a running command can hold up.
    repaint();
}

void frmPelloran::drawDesign() {
    platform::Picture& picture = picPanto->picture();
    if (design.mode() == duskerMode) {
        repeatDrawing::drawQuiltGrid(picture, design.stack.quiltWidth, design.stack.quiltHeight);
        matrixDrawing::PlotPattern(picture, design.duskerDesign);
        if (duskerPage->showsSafeArea()) matrixDrawing::plotSafeArea(picture, design.duskerDesign);
    } else if (design.mode() == ezMode) {
        // All its rows are always edited together.
        PantoQuilt unmarked = design.stack;
        // Clears the selection on the copy, so the design keeps its own.
        unmarked.selectNone();
        drawPantoQuilt(picture, unmarked, 0, design.getPantoXOffset());
    } else {
        drawPantoQuilt(picture, design.stack, design.reportRow);
        drawRowMarkers();
    }
}

void frmPelloran::drawRowMarkers() {
    platform::Picture& picture = picPanto->picture();
    const PantoRow& row = design.displayRow();
    // A marker is three mark units wide but at most a third of the row height, so the upper and
    // lower ones do not meet: a row 3 high gets markers of at most 1.
    const double side = std::min(3 * markUnit(picture), row.height / 3);
    for (const double x : {0.0, row.width - side})
        for (const double y : {row.top, row.top + row.height - side})
            picture.fillBox(static_cast<float>(x), static_cast<float>(y), static_cast<float>(x + side),
                            static_cast<float>(y + side), plotColours::red);
}

// Commands that open other screens

void frmPelloran::choosePattern() {
    run([this] { designFiles::choosePattern(design, opensAsStack); });
}

void frmPelloran::chooseDesignMode() {
    const std::string answer =
        Utils::showChoiceDialog("Dusker (All-Over),EZ,Basic,Advanced",
                                "Select Rindle Mode|WARNING: You will lose your current design!");
    // Looks the answer up by title, since the dialog lists the modes in another order than the
    // table: EZ comes second there but has position 0 here. An answer that is no title leaves the
    // design alone.
    const auto chosen = std::ranges::find(modeLooks, answer, &ModeLook::title);
    if (chosen == std::end(modeLooks)) return;
    design.setupMode(static_cast<PantoMode>(chosen - std::begin(modeLooks)));
    picPanto->setZoomLevel(0);
}

void frmPelloran::print() {
    auto lines = designFiles::flatLines(design, "There is no Panto to print.");
    // Without lines the print dialog is not opened. The lines are moved into the job, so they must
    // not be read afterwards.
    if (!lines.empty())
        frmPrint(PrintHandler::preparePantographJob(std::move(lines), design.stack.quiltWidth,
                                                    design.stack.quiltHeight))
            .showModal();
}

void frmPelloran::showMore() {
    const std::string chosen = Utils::showChoiceDialog("Resume Session,Plug-ins,Options", "Pantograph");
    if (chosen == "Resume Session") handOff::resumeZoneSewing();
    if (chosen == "Plug-ins") designFiles::runPlugin(design);
    if (chosen == "Options") {
        Analytics::add("PANTO:options");
        Utils::screens.preferences();
    }
}
