/*
 * Puts the quilt layout screen together and connects its buttons, tool pages and keys to the
 * commands that work on the shared quilt in QuiltCtl::state. The screen makes itself the view of
 * that state in onLoad and gives this up in onUnload. Drawing then comes back through showQuilt,
 * showSelection and showSteps, and the first two end in updateRvControls, which passes the first
 * selected block to the tool pages and renews buttons and hint. Commands that replace the quilt go
 * through SaveQuiltPrompt first. Commands that may leave a settings action behind are followed by
 * followSettings, which can close the screen.
 */
#include "quilt/layout/frmMorvane.h"

#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/fileNames.h"
#include "core/program/programEnd.h"
#include "core/program/runMode.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/panel/screenHelp.h"
#include "io/imports/frmAddCopyright.h"
#include "io/imports/moduleinterfaces.h"
#include "machines/SewParameters.h"
#include "pattern/files/Thumbs.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/blockSelection.h"
#include "quilt/blocks/quickLayouts.h"
#include "quilt/blocks/QuiltFiler.h"
#include "quilt/blocks/quiltOutput.h"
#include "quilt/layout/AdjustBlocksPanel.h"
#include "quilt/layout/BlocksPanel.h"
#include "quilt/layout/fillPanels.h"
#include "quilt/layout/frmQuiltSetup.h"
#include "quilt/layout/QuiltCanvas.h"
#include "quilt/layout/screen/layoutRoads.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"

#include <QKeyEvent>
#include <QScopedValueRollback>

using namespace QuiltCtl;

namespace {

// An entry with isOffered false stays in the list but is left out of the dialog.
struct MenuEntry {
    std::string_view caption;
    std::function<void()> run;
    bool isOffered = true;
};

// Shows the offered captions and runs the entry whose caption comes back. The captions travel as
// one string joined by commas, such as "New,Plug-ins,Preferences", so a caption must not hold a
// comma itself. They must also differ within a menu, since the first match is the one that runs.
void showMenu(std::string_view title, const std::vector<MenuEntry>& entries) {
    std::vector<std::string_view> captions;
    for (const MenuEntry& entry : entries)
        if (entry.isOffered) captions.push_back(entry.caption);
    const auto chosen = std::ranges::find(entries, Utils::showChoiceDialog(text::join(captions, ","), title),
                                          &MenuEntry::caption);
    // An answer that matches no caption, such as an empty one, runs nothing.
    if (chosen != entries.end()) chosen->run();
}

}  // namespace

// Only builds the widgets. The quilt is left alone until onLoad, when the screen has become the
// view. The frame comes first because makeBar and makePanel add to it.
frmMorvane::frmMorvane(Launch itsLaunch)
    : Form("frmMorvane", "Morvane TM - "),
      launch(itsLaunch),
      frame(new DesignFrame(*this, "Quilt Layout")),
      picQuilt(new QuiltCanvas),
      lblMorvDims(new FittedLabel("hint")) {
    frame->setDrawing(picQuilt);
    lblMorvDims->setAlignment(Qt::AlignCenter);
    lblMorvDims->setFixedHeight(28);
    frame->setDrawing(lblMorvDims);
    connect(picQuilt, &QuiltCanvas::selectionChanged, this, &frmMorvane::showSelection);
    makeBar();
    makePanel();
}

frmMorvane::~frmMorvane() {
    // For a screen that is destroyed without passing through onUnload. The comparison keeps it
    // from cutting off another screen that has become the view since.
    if (state.view == this) state.view = nullptr;
}

// Zoom and Print are kept as members because updateRvControls sets their state later. The other
// added buttons need no such care.
void frmMorvane::makeBar() {
    frame->addAction("Setup", "tab size", [this] { setUpQuilt(); });
    frame->addAction("Select", "select-sm", [this] { showSelectMenu(); });
    btnZoom = frame->addAction("Zoom", "toolbar-zoomin", [this] { mrvZoom(); });
    btnZoom->setCheckable(true);
    // The settings are followed after the menu, once the chosen tool has returned, so a single
    // call here serves each entry in it.
    frame->addAction("Tools", "tab tools", [this] {
        showToolsMenu();
        followSettings();
    });
    btnPrint = frame->addAction("Print", "toolbar-print", morvSubs::printQuilt);
    frame->addAction("More", "menu", [this] { showMoreMenu(); });
    // Keeping the old quilt at the prompt skips the opening, but a waiting settings action is
    // still looked after.
    frame->on(DesignFrame::open, [this] {
        if (SaveQuiltPrompt()) openQuilt();
        followSettings();
    });
    frame->on(DesignFrame::save, [this] { saveQuilt(); });
    frame->on(DesignFrame::undo, QuiltFiler::undoQuilt);
    frame->on(DesignFrame::redo, QuiltFiler::redoQuilt);
    frame->on(DesignFrame::sew, [this] {
        morvSubs::sewQuilt();
        followSettings();
    });
}

// The five tool pages are kept as members, because showQuilt and updateRvControls hand the current
// block or the preview on to them.
void frmMorvane::makePanel() {
    fraBlocks = frame->addPage("Blocks", "tab layout")->add(new BlocksPanel);
    fraAdjust = frame->addPage("Adjust", "ed-size")->add(new AdjustBlocksPanel);
    fraBlockMerger = frame->addPage("Repeat", "Tabs Repeat Pattern")->add(new RepeatPanel);
    fraTriangles = frame->addPage("Triangle", "Tabs Triangle Blocks")->add(new TrianglePanel);
    fraEnvelopes = frame->addPage("Ripple", "Tabs Row Rippling")->add(new RipplePanel);
    frame->foot()
        .add(new ButtonGrid(1))
        ->add("Sew as Single Pattern", R"(Quennet\as-single-pattern)", [this] { sewAsSinglePattern(); });
    connect(fraBlocks, &BlocksPanel::patternWanted, this, [this] {
        morvSubs::openPattern();
        followSettings();
    });
    // The page only reports the refusal. The warning belongs to the frame, which the page does not
    // hold.
    connect(fraBlocks, &BlocksPanel::mergeRefused, this,
            [this] { frame->setWarning("To merge blocks, first select them by dragging across them."); });
    toolTips::explain(*this, {{"Repeat", "Select pattern repeating tools."},
                              {"Triangle", "Select triangle block tools."},
                              {"Ripple", "Select row rippling tools."}});
}

// Not as Qt's shortcuts: those wait for a window manager to make the window the active one.
void frmMorvane::keyPressEvent(QKeyEvent* event) {
    // Holds the key only while Control is down and 0 otherwise: Ctrl+Z gives Key_Z, a plain Z
    // gives 0 and falls through to the form. Delete is read from the event itself and so works
    // with or without Control.
    const int withControl = event->modifiers().testFlag(Qt::ControlModifier) ? event->key() : 0;
    if (withControl == Qt::Key_Z) return QuiltFiler::undoQuilt();
    if (withControl == Qt::Key_Y) return QuiltFiler::redoQuilt();
    if (withControl == Qt::Key_C) return doBlockCommand(Operation::copy, {});
    if (withControl == Qt::Key_V) return applyToSelectedBlocks(Operation::paste);
    if (event->key() == Qt::Key_Delete) return applyToSelectedBlocks(Operation::remove);
    Form::keyPressEvent(event);
}

// Coming and going

void frmMorvane::onLoad() {
    // Registers the view before the session begins, and drops the preview and selection that an
    // earlier opening may have left in the shared state.
    state.view = this;
    state.preview = nullptr;
    selection = {};
    SewParameters::shared().readRvPreferences("rvPreferences");
    addScreenHelp(*frame, "MORVANE", [this] {
        settingsAction::state.currentScreenName = "MORVANE";
        Utils::decideSettingsAction();
        followSettings();
    });
    // The session begins for each kind of launch, so this call must stay ahead of the test below.
    const bool isResumed = QuiltFiler::beginSession();
    // A resumed session already has its quilt, so the file dialog comes up only when there is none
    // and the launch is not for design. If no quilt is opened there, nothing is printed. After a
    // launch for sewing the quilter still touches Sew himself.
    if (launch == Launch::design || !(isResumed || openQuilt())) return;
    if (launch == Launch::print) morvSubs::printQuilt();
}

// Decides whether the screen may close. When the computer ends the program and the undo stack is
// written, an unsaved quilt closes without a question and its session is not ended, so that
// beginSession can find it again. Otherwise the prompt decides, and a refusal keeps both screen
// and session.
bool frmMorvane::mayClose(Closer) {
    const bool canBeResumed = programEnd::state.isToldByComputer && QuiltFiler::state.undoStack.isWritten();
    if (canBeResumed && hasUnsavedQuilt()) return true;
    if (!SaveQuiltPrompt()) return false;
    QuiltFiler::endSession();
    return true;
}

void frmMorvane::onUnload() {
    Thumbs::cleanThumbnails();
    state.view = nullptr;
}

/// Some settings cannot change under an open screen: the home screen sees to them.
void frmMorvane::followSettings() {
    // A reference, not a copy: it shows what the action is after unload() as well.
    const std::string& action = settingsAction::state.settingsAction;
    // unload() is tried only for these two actions, and it fails when mayClose refuses. After a
    // successful unload the action is left standing for the home screen. If the quilter stays,
    // GOHOME is cleared, while RESTART remains and is tried again at the next call.
    const bool leaves = (action == "RESTART" || action == "GOHOME") && unload();
    // Who has chosen to stay is not sent home again behind his next touch.
    if (!leaves && action != "RESTART") Utils::clearSettingsAction();
}

// Showing

void frmMorvane::showQuilt() {
    // The full refresh, for changes to the quilt itself: it plots anew and renews preview and
    // dimensions too. showSelection is the lighter one, for when only the marking of blocks has
    // changed.
    picQuilt->replot();
    fraBlocks->showPreview();
    updateDimensionsLabel();
    updateRvControls();
}

void frmMorvane::showSelection() {
    picQuilt->redrawBlocks();
    updateRvControls();
}

// Stands apart from updateRvControls so that the undo and redo buttons can be renewed without
// touching the pages.
void frmMorvane::showSteps() {
    frame->button(DesignFrame::undo)->setEnabled(QuiltFiler::canUndo());
    frame->button(DesignFrame::redo)->setEnabled(QuiltFiler::canRedo());
}

void frmMorvane::updateRvControls() {
    const Block* const first = getFirstSelected();
    // With nothing selected the pages get a default Block, so they need no case of their own for a
    // missing one.
    const Block block = first ? *first : Block();
    fraAdjust->showBlock(block);
    fraBlockMerger->showBlock(block);
    fraTriangles->showBlock(block);
    fraEnvelopes->showBlock(block);
    // The canvas decides what the button shows, not the touch that toggled it.
    btnZoom->setChecked(picQuilt->isZoomed());
    btnPrint->setEnabled(!allBlocksEmpty());
    showSteps();
    showHint();
}

// The order of the cases matters. Zoom comes before the rest, and the case for a count of 0 must
// stay ahead of the one that reads getFirstSelected()->Pattern, since that pointer is null when
// nothing is selected.
void frmMorvane::showHint() {
    const int count = static_cast<int>(selectedCells().size());
    // Ends in a space because another sentence is joined to it: a count of 3 gives "3 blocks are
    // selected. ".
    const std::string selected =
        count == 1 ? "1 block is selected. " : numbers::toText(count) + " blocks are selected. ";
    if (picQuilt->isZoomed())
        frame->setHint("Touch Zoom again to see the whole quilt.");
    else if (allBlocksEmpty() && !state.preview)
        frame->setHint("Read a pattern, select the blocks that are to have it, and touch Place.");
    else if (count == 0)
        frame->setHint("Tap blocks or drag across them to select them, for the tools and for sewing.");
    else if (!getFirstSelected()->Pattern)
        frame->setHint(selected +
                       (state.preview ? "Place puts the pattern in." : "Read a pattern to place."));
    else
        frame->setHint(selected + "The tools and Sew take only what is selected.");
}

void frmMorvane::updateDimensionsLabel() {
    const Quilt& quilt = state.quilt;
    // Rounds to three decimals, so a width of 12.34567 reads 12.346.
    const auto size = [](float width, float height) {
        return numbers::toText(numbers::roundTo(width, 3)) + " x " +
               numbers::toText(numbers::roundTo(height, 3));
    };
    std::string text = "Dimensions (w x h) -    Quilt: " + size(quilt.width, quilt.height) +
                       "       Block: " + size(quilt.BlockWidth, quilt.BlockHeight);
    if (!measurementText.empty()) text += "       Measurement: " + measurementText;
    lblMorvDims->setText(displayText(text));
}

// The subtitle takes the file name for each launch, the window title only when the screen was
// opened for sewing or printing. An empty path, as from newQuilt, stands for a quilt without a
// file.
void frmMorvane::setQuiltFile(const std::string& path) {
    const std::string name = fileManager::getFileName(path);
    frame->setSubtitle(name);
    setWindowTitle(displayText("Morvane TM - " + (launch == Launch::design ? "" : name)));
}

// Menus

void frmMorvane::showSelectMenu() {
    // Wraps a mode in a function without arguments, which is what a menu entry can run. The mode
    // is copied, so it outlives this call.
    const auto selecting = [](Selecting mode) { return [mode] { selectBlockRange(mode); }; };
    showMenu("Select", {{"Select All", selecting(Selecting::select)},
                        {"Unselect All", unselectAll},
                        {"Opposite", selecting(Selecting::opposite)},
                        {"Checker Board", selecting(Selecting::checkerBoard)},
                        {"Border", selecting(Selecting::border)},
                        {"Corners", selecting(Selecting::corners)},
                        {"Borders with no Corners", selecting(Selecting::borderWithoutCorners)},
                        {"Alternating Rows", selecting(Selecting::alternatingRows)},
                        {"Alternating Columns", selecting(Selecting::alternatingColumns)},
                        {"Odd Blocks on Odd Rows", selecting(Selecting::oddOnOddRows)},
                        {"Even Blocks on Odd Rows", selecting(Selecting::evenOnOddRows)},
                        {"Odd Blocks on Even Rows", selecting(Selecting::oddOnEvenRows)},
                        {"Even Blocks on Even Rows", selecting(Selecting::evenOnEvenRows)}});
    // One refresh serves all entries; after a dismissed menu it merely draws the same again.
    showSelection();
}

void frmMorvane::showToolsMenu() {
    showMenu("Tools", {{"Quick Pantograph", quickPantograph},
                       {"Quick Border", quickBorder},
                       {"CW Border", [] { makeBorderFromSelection(Direction::clockwise); }},
                       {"CCW Border", [] { makeBorderFromSelection(Direction::counterClockwise); }},
                       {"Ruler", [this] { measure(); }},
                       {"Virtual Longarm", morvSubs::sewInSlices},
                       {"Pattern Designer", morvSubs::editInDesigner}});
}

void frmMorvane::showMoreMenu() {
    // The list is gathered anew before it is shown, so that it fits the patterns now on the quilt.
    const auto showCopyrights = [] {
        copyrighthandler::listQuiltCopyrights();
        copyrighthandler::showQuiltCopyrights();
    };
    // Replots on return, since the preferences may have changed how the quilt is drawn.
    const auto setPreferences = [] {
        Utils::screens.preferences();
        replotQuilt();
    };
    showMenu("More", {{"New", [this] { newQuilt(); }},
                      {"Plug-ins", morvSubs::runPlugin},
                      {"Copyright Information", showCopyrights},
                      {"Preferences", setPreferences},
                      {"Debug", Utils::screens.debugLog, runMode::chosen() == runMode::debug}});
}

// Commands

bool frmMorvane::hasUnsavedQuilt() const {
    // A quilt whose blocks are all empty never counts as unsaved, whatever its dimensions.
    return !allBlocksEmpty() && !QuiltFiler::isUnchangedSinceSave();
}

// Asks only if there is something to lose. saveQuilt is handed over as the way to save, and its
// false result tells the question that nothing was written.
bool frmMorvane::SaveQuiltPrompt() {
    return !hasUnsavedQuilt() ||
           TsUtilities::mayLeaveUnsaved([this] { return saveQuilt(); }, "Save Quilt Reminder",
                                        "Do you wish to save your existing Quilt Design first?");
}

// An empty path means that the dialog was left or the writing failed. The title then keeps the
// former name.
bool frmMorvane::saveQuilt() {
    const std::string path = QuiltFiler::saveQuilt();
    if (!path.empty()) setQuiltFile(path);
    return !path.empty();
}

// Opening a zone project also returns false, since openQuiltOrZoneFile gives a path only for a
// quilt it has read.
bool frmMorvane::openQuilt() {
    const std::string path = QuiltFiler::openQuiltOrZoneFile();
    if (!path.empty()) setQuiltFile(path);
    return !path.empty();
}

void frmMorvane::newQuilt() {
    if (!SaveQuiltPrompt()) return;
    QuiltFiler::newQuilt();
    setQuiltFile({});
}

void frmMorvane::setUpQuilt() {
    if (SaveQuiltPrompt()) frmQuiltSetup().showModal();
}

void frmMorvane::mrvZoom() {
    picQuilt->setZoomed(!picQuilt->isZoomed());
    updateRvControls();
    if (!anyBlockSelected())
        TsUtilities::tsMessageBox("", "There are no selected blocks to zoom in on.", "OK");
}

void frmMorvane::measure() {
    // Three outcomes: no value leaves the former text, an empty text removes it, and a tape
    // measure length replaces it. An empty text comes back when the reading went into the quilt's
    // dimensions, which the label shows anyway.
    if (const auto reading = morvSubs::measureWithRuler()) measurementText = *reading;
    updateDimensionsLabel();
}

void frmMorvane::sewAsSinglePattern() {
    {
        // Sends progress texts to the hint line for as long as the inner block lasts. The block
        // must end before showHint, so that the former display is back in place by then.
        const QScopedValueRollback<progressTexts::Display> status(progressTexts::state.transfer,
                                                                  [this](std::string_view text) {
                                                                      frame->setHint(text);
                                                                      // Draws at once, because the transfer holds up the
                                                                      // event loop that would otherwise do it.
                                                                      repaint();
                                                                  });
        morvSubs::MorvanepatternToRV();
    }
    showHint();
    followSettings();
}
