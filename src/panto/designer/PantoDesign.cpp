/*
 * Holds the design through its cycle of edit, layout and undo. An edit changes the stack, the EZ
 * settings or the matrix and then calls refreshAfterEdit, which lays the design out and pushes its
 * text to the history of the current mode. Undo and redo run the other way: restore turns the text
 * back into a stack or a matrix, and takeStack lays a stack out without adding a step. Settings
 * that belong to no row travel inside the stack: layOut copies them to stack.designer, and
 * readRowState takes them from there.
 */
#include "panto/designer/PantoDesign.h"

#include "core/program/smallSettings.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "panto/common/designFit.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr std::array<std::string_view, 4> modeWords{"EZ", "BASIC", "ADVANCED", "POWER"};

PantoMode loadLastMode() {
    const auto found = std::ranges::find(modeWords, Utils::lastPantoMode("GET"));
    // A word that is not in the list, such as that of a first run, gives the EZ mode.
    return found == modeWords.end() ? ezMode : static_cast<PantoMode>(found - modeWords.begin());
}

}  // namespace

PantoDesign::PantoDesign() : stack(sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight) {
    // The size has to be set before setupMode, because resetStack builds the new stack from the
    // size of the old one.
    setQuiltSize(numbers::roundTo(stack.quiltWidth, 3), numbers::roundTo(stack.quiltHeight, 3));
    setupMode(loadLastMode());
}

std::string PantoDesign::getModeCode() const {
    return std::array{"EZ", "BAS", "ADV", "DSK"}.at(mode());
}

double PantoDesign::getPantoXOffset() const {
    // A quilt 100 wide with a pantograph 90 wide gives (100 - 90) / 2 = 5. In the other modes the
    // rows are not moved.
    return mode() == ezMode ? numbers::roundTo((stack.quiltWidth - stack.truPantoWidth()) / 2, 4) : 0;
}

// Modes

void PantoDesign::setMode(PantoMode mode) {
    if (mode != globalPantoMode) Utils::lastPantoMode("SET", modeWords.at(mode));
    globalPantoMode = mode;
}

void PantoDesign::setupMode(PantoMode mode) {
    // The mode comes first: resetStack takes the vertical wrap from it, and the history to write
    // to is chosen by it.
    setMode(mode);
    workFolder.createTempDir();
    duskerDesign = {};
    vertFitMode = fitEdges;
    resetStack();
    restartHistory();
}

void PantoDesign::resetStack() {
    stack = PantoQuilt(stack.quiltWidth, stack.quiltHeight);
    stack.verticalWrap = mode() != ezMode;
    ez = {};
    ez.ezTargetHeight = stack.quiltHeight;
    reportRow = 1;
    openedFile.clear();
}

void PantoDesign::takeStack(PantoQuilt opened) {
    stack = std::move(opened);
    const int savedMode = stack.designer.pantoMode;
    // A number other than those of the EZ and basic modes, even that of the matrix mode, opens as
    // advanced, since what is taken here is a stack of rows.
    setMode(savedMode == ezMode || savedMode == basicMode ? static_cast<PantoMode>(savedMode) : advancedMode);
    stack.clearHalfMove();
    readRowState();
    layOut();
}

void PantoDesign::readRowState() {
    const PantoQuilt::DesignerSettings& saved = stack.designer;
    // Saved lengths come from a text, so they are brought into the range from 0 to the largest
    // quilt.
    const auto length = [](double inches) { return std::clamp(inches, 0.0, designFit::largestQuilt); };
    const PantoRow& first = stack.row(1);
    reportRow = stack.getCurrentRow();
    vertFitMode = saved.vSpaceMode == fitCentered || saved.vSpaceMode == fitEdges
                      ? static_cast<VertFit>(saved.vSpaceMode)
                      : fitOff;
    ez.patternHeight = first.patternHeight;
    ez.patternWidth = first.patternWidth;
    ez.targetWidth = first.targetWidth;
    ez.ezTargetHeight = length(saved.ezTargetHeight);
    ez.ezResetWidth = length(saved.ezResetWidth);
    ez.hFitMode = mode() == ezMode && first.pattern ? first.repMode : repeatMode::filled;
    ez.centersAcross = saved.ezHorzMode == 1;
    ez.fillsHeight = saved.ezVertMode == 0;
    ez.mayStagger = true;
    // The saved rows already have their count and sizes, so no pending work may be left over from
    // the design before.
    ez.rowsDirty = ez.ezTrueSize = ez.stretchPending = false;
    ez.parities = {{{std::clamp(saved.ezStagger1, 0, 2), first.HFlip, first.VFlip},
                    {std::clamp(saved.ezStagger2, 0, 2)}}};
    if (stack.numRows() < 2) return;
    ez.parities[1].hFlip = stack.row(2).HFlip;
    ez.parities[1].vFlip = stack.row(2).VFlip;
}

// Layout

void PantoDesign::setQuiltSize(double width, double height) {
    if (height != stack.quiltHeight) ez.rowsDirty = true;
    stack.quiltWidth = width;
    stack.quiltHeight = height;
    stack.reDimQuilt();
}

void PantoDesign::fitRowsToHeight() {
    // The request is used up here, so later layouts leave the count alone until the height changes
    // or a command asks again.
    if (!std::exchange(ez.rowsDirty, false)) return;
    const double rows = ez.ezTargetHeight > 0 ? stack.quiltHeight / ez.ezTargetHeight : 1;
    // A quilt 110 high with a target of 30 gives 3.67 rows: 4 when fillsHeight is set, otherwise
    // 3. The small addition keeps a quotient such as 2.9999999 from losing a row.
    stack.setRows(numbers::toInt16(ez.fillsHeight ? rows : std::floor(rows + 0.000001)));
    stack.SelectAll();
}

void PantoDesign::rebuildEzStack() {
    stack.SelectAll();
    stack.verticalWrap = false;
    // A copy, since the rows may be counted anew before its pattern is handed to all of them.
    const PantoRow first = stack.row(1);
    if (!first.pattern) return;
    fitRowsToHeight();
    for (PantoRow& row : stack.allRows())
        row.rotAngle = 0;
    stack.takePatternOf(first);
    // Each request is met once, and its result stays in ez, from which later rebuilds set the same
    // size again. It has to follow takePatternOf, as the sizes are read from the rows.
    if (std::exchange(ez.ezTrueSize, false)) {
        ez.patternHeight = stack.row(1).patternHeight;
        ez.patternWidth = ez.targetWidth = stack.row(1).patternWidth;
    }
    if (std::exchange(ez.stretchPending, false)) ez.patternHeight = stack.pantoHeight();
    stack.setSize(PantoRow::setSides, ez.patternHeight, ez.patternWidth);
    stack.setTargetWidth(ez.targetWidth);
    if (ez.hFitMode == repeatMode::nestWidth) ez.hFitMode += repeatMode::natural;
    // The index starts at 0 for the first row, so rows 1, 3 and 5 take parities[0] and rows 2 and
    // 4 take parities[1].
    for (std::size_t above = 0; PantoRow & row : stack.allRows()) {
        const EzSettings::Parity& parity = ez.parities[above++ % 2];
        row.repMode = ez.hFitMode;
        row.HFlip = parity.hFlip;
        row.VFlip = parity.vFlip;
        // Moves are set back to 0 before the half move is asked for; otherwise each rebuild would
        // add another half repeat to the last.
        row.hMove = 0;
        row.moveHalfFlag = parity.stagger != wrapOff;
        row.hWrapping = parity.stagger == wrapExclude ? wrapExclude : wrapAround;
    }
}

void PantoDesign::layOut() {
    if (mode() == duskerMode) return;
    if (mode() == ezMode) rebuildEzStack();
    // The rebuild may have left fewer rows than before, and displayRow must name one that exists.
    reportRow = std::min(reportRow, stack.numRows());
    // The selected rows are edited as one, so they wrap as one.
    if (mode() != ezMode && displayRow().selected) stack.setHorizontalWrapping(displayRow().hWrapping);
    stack.transformPattern();
    if (vertFitMode == fitCentered) stack.centerVspacing();
    if (vertFitMode == fitEdges) stack.edgeVspacing();
    stack.layOut();
    // A stagger is a move that is made once.
    stack.clearHalfMove();
    if (displayRow().repMode < repeatMode::equalCenter) sizeLocked = false;
    // Written last, so that the text pushed to the history holds the settings of this layout. The
    // 0 and 1 for the height and width settings must match what readRowState tests for.
    stack.designer = {vertFitMode,
                      ez.ezTargetHeight,
                      ez.ezResetWidth,
                      ez.fillsHeight ? 0 : 1,
                      ez.centersAcross ? 1 : 0,
                      mode(),
                      ez.parities[0].stagger,
                      ez.parities[1].stagger};
}

// Undo

void PantoDesign::refreshAfterEdit() {
    layOut();
    // Of an empty matrix design there is only the size, which the stack has.
    history().push(mode() == duskerMode && !isEmpty() ? duskerDesign.toString() : stack.toString());
    // Only after the push, because file() belongs to the step at which the history now stands.
    history().file() = openedFile;
}

void PantoDesign::restartHistory() {
    pantoUndo.clear();
    duskerUndo.clear();
    refreshAfterEdit();
}

void PantoDesign::keepSavedCopy(const std::string& path) {
    openedFile = history().file() = path;
    // Paths are compared in lower case, so one file spelled in two ways has one saved copy.
    savedCopies[text::lowerCase(path)] = contents();
}

bool PantoDesign::isUnchangedSinceSave() const {
    const auto saved = savedCopies.find(text::lowerCase(openedFile));
    return saved != savedCopies.end() && saved->second == contents();
}

/// Which rows are selected does not count.
std::string PantoDesign::contents() const {
    if (mode() == duskerMode) return duskerDesign.toString();
    PantoQuilt unmarked = stack;
    unmarked.selectNone();
    return unmarked.toString();
}

bool PantoDesign::restore(const std::string& snapshot) {
    // In the matrix mode a snapshot that reads as a stack stands for an empty design, and only its
    // size is used. This mirrors the choice made in refreshAfterEdit.
    auto savedStack = PantoQuilt::toObject(snapshot);
    if (mode() != duskerMode) {
        if (!savedStack) return false;
        savedStack->reLoadExistingPatterns(workFolder);
        takeStack(std::move(*savedStack));
    } else if (savedStack) {
        duskerDesign.clear();
        setQuiltSize(savedStack->quiltWidth, savedStack->quiltHeight);
    } else {
        const auto saved = Quennet::read(snapshot);
        if (!saved) return false;
        duskerDesign.toObject(*saved);
        setQuiltSize(saved->settings.quiltWidth, saved->settings.quiltHeight);
    }
    return true;
}

void PantoDesign::undo() {
    history().undo([this](const std::string& snapshot) { return restore(snapshot); });
    // Read after the move. If the step was refused, the history has not moved, and this is still
    // the file of the current step.
    openedFile = history().file();
}

void PantoDesign::redo() {
    history().redo([this](const std::string& snapshot) { return restore(snapshot); });
    openedFile = history().file();
}
