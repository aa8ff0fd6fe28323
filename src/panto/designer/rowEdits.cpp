/*
 * Carries out the commands on the rows of a stack: choosing them, changing the chosen ones, and
 * setting counts and spacing. Most edits run through editSelected, which demands that the display
 * row be selected, changes the selected rows and refreshes the design once. The display row,
 * numbered from 1 in design.reportRow, serves as the model from which flips and wrapping are
 * taken. Outside the advanced mode, the count commands work on all rows together.
 */
#include "panto/designer/rowEdits.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "ui/launchers.h"

#include <algorithm>
#include <cmath>

using TsUtilities::tsMessageBox;

namespace rowEdits {

namespace {

bool checkDisplayRow(const PantoDesign& design) {
    if (design.displayRow().selected) return true;
    tsMessageBox(
        "",
        "The 'Display Row' (as indicated by the 4 red corner\r\nmarkers), is not selected for "
        "editing.\r\n\r\n"
        "To properly edit selected rows, one of them must\r\nbe the Display Row.\r\n\r\n"
        "Either touch the Display Row to select it, or\r\nuse the up/down selection arrows to change it.",
        "OK");
    return false;
}

// The check comes first, so a refused command changes no row and causes no refresh.
template <typename Edit>
void editSelected(PantoDesign& design, Edit&& edit) {
    if (!checkDisplayRow(design)) return;
    for (PantoRow& row : design.stack.selectedRows())
        edit(row);
    design.refreshAfterEdit();
}

/// Rows that join the selection take the wrapping of the row that was on display.
void applyWrapState(PantoDesign& design, int hWrapMode) {
    // In the EZ mode the wrapping is left alone.
    if (design.mode() != ezMode) design.stack.setHorizontalWrapping(hWrapMode);
}

/// Outside the advanced mode, new rows become like the others, which may be set by turns.
void setRowCount(PantoDesign& design, int count) {
    // A copy, because the display row may be among those that setRows takes away.
    const PantoRow shown = design.displayRow();
    PantoQuilt& stack = design.stack;
    const int countBefore = stack.numRows();
    stack.setRows(count);
    // If row 5 was on display and 3 rows remain, row 3 is now shown.
    design.reportRow = std::min(design.reportRow, stack.numRows());
    if (design.mode() == advancedMode) return;
    // Each new row copies the one two above it, which keeps odd and even rows alternating: from 2
    // rows to 5, row 3 copies row 1, row 4 row 2, and row 5 row 3. From a single row, row 2 can
    // only copy row 1. When rows are taken away the loop does not run.
    for (int number = countBefore + 1; number <= stack.numRows(); ++number)
        stack.row(number) = stack.row(std::max(number - 2, 1));
    stack.reDimQuilt();
    stack.SelectAll();
    stack.setReps(shown.reps);
    stack.setRepMode(stack.row(1).repMode);
    // Passed as a copy, since row 1 itself belongs to the stack that is being changed.
    stack.takePatternOf(PantoRow(stack.row(1)));
    applyWrapState(design, shown.hWrapping);
}

// Nothing for a cancelled or empty entry. Otherwise the number is brought into range, so 0 becomes
// 1.
std::optional<int> askForCount(std::string_view title, int most, std::string_view instruction) {
    const auto answer = Utils::askOnKeypad(title, "", "integer", numbers::toText(most), "1", instruction);
    if (!answer || answer->empty()) return std::nullopt;
    return std::clamp(numbers::toInt(*answer), 1, most);
}

}  // namespace

void selectRows(PantoDesign& design, Selecting how) {
    using Selection = PantoQuilt::Selection;
    PantoQuilt& stack = design.stack;
    // The wrapping and the selection are both read before anything changes, since the steps below
    // alter the display row and the selection they come from.
    const int hWrapMode = design.displayRow().hWrapping;
    const Selection before = stack.getCurrentSelections();
    if (how == toggleDisplayRow) stack.row(design.reportRow).selected = !design.displayRow().selected;
    if (how == displayRowUp) design.reportRow = std::max(design.reportRow - 1, 1);
    if (how == displayRowDown) design.reportRow = std::min(design.reportRow + 1, stack.numRows());
    // A partial selection becomes a full one; only a full one is emptied.
    if (how == allOrNone) before == Selection::all ? stack.selectNone() : stack.SelectAll();
    // If some rows but not the first are selected, the odd rows follow; in any other case the even
    // ones do. Repeated presses thus go back and forth.
    if (how == alternate) before == Selection::someWithoutFirst ? stack.selectOdds() : stack.selectEvens();
    if (how == allOrNone || how == alternate) design.reportRow = stack.getCurrentRow();
    // Moving the display row selects nothing, so no wrapping needs to be passed on.
    if (how != displayRowUp && how != displayRowDown) applyWrapState(design, hWrapMode);
    design.refreshAfterEdit();
}

void selectRowAt(PantoDesign& design, double y) {
    // Read before setSelection, after which another row may be on display.
    const int hWrapMode = design.displayRow().hWrapping;
    design.reportRow = design.stack.setSelection(y);
    applyWrapState(design, hWrapMode);
    design.refreshAfterEdit();
}

void cycleFlips(PantoDesign& design, Flipping how) {
    // The next flip is worked out once from the display row and given to all selected rows, so
    // rows that differed become alike. Code 3 is followed by 0, and the direction that was not
    // asked for takes the display row's present code.
    const int hFlipCode =
        how == noFlips ? flipNone : (design.displayRow().HFlip + (how == nextHFlip ? 1 : 0)) % 4;
    const int vFlipCode =
        how == noFlips ? flipNone : (design.displayRow().VFlip + (how == nextVFlip ? 1 : 0)) % 4;
    editSelected(design, [=](PantoRow& row) {
        row.HFlip = hFlipCode;
        row.VFlip = vFlipCode;
    });
}

void rotateRows(PantoDesign& design, int degrees) {
    editSelected(design, [degrees](PantoRow& row) {
        // The repeats are flipped after they are turned, which turns the turn round.
        const bool isMirrored = row.HFlip + row.VFlip == flipAll;
        // For 0 each row is turned back by its own angle, so a row at 30 gets -30. Otherwise a
        // turn of 15 becomes -15 in a row fully flipped in one direction; flips in both directions
        // make a half turn, which keeps the sense of rotation.
        row.incrRotAngle(degrees == 0 ? -row.rotAngle : isMirrored ? -degrees : degrees);
    });
}

void sizeRows(PantoDesign& design, Sizing how) {
    const double step = how == narrower || how == shorter ? -design.stepSize() : design.stepSize();
    // The size lock matters only to the four step commands; fitting and row height do not depend
    // on it.
    const auto command = how == fitToRow     ? PantoRow::fitIntoBand
                         : how == rowHeight  ? PantoRow::bandHeight
                         : design.sizeLocked ? PantoRow::scaleByStep
                                             : PantoRow::addToSize;
    const bool isAcross = how == wider || how == narrower;
    editSelected(design,
                 [=](PantoRow& row) { row.setSize(command, isAcross ? 0 : step, isAcross ? step : 0); });
    // Asked again because editSelected may have refused, and a size warning after that message
    // would be out of place.
    if (design.displayRow().selected) showSizeWarning(design);
}

void moveRows(PantoDesign& design, Moving how) {
    if (!checkDisplayRow(design)) return;
    // While a vertical fit is in force it determines the rows' heights on the quilt, so moves up
    // and down are refused before any row is touched.
    if ((how == up || how == down) && design.vertFitMode != fitOff) {
        const std::string fit = design.vertFitMode == fitCentered ? "Row-Centered" : "Quilt Edges";
        tsMessageBox("", "Vertical Moves are disabled for the '" + fit + "' vertical Fit mode.", "OK");
        return;
    }
    if (how == stagger) {
        design.stack.setHalfMove();
        return design.refreshAfterEdit();
    }
    // The comparisons count as 1 or 0: right gives one step, left minus one, and the other moves
    // 0. Downward is positive in the same way.
    const double across = design.stepSize() * ((how == right) - (how == left));
    const double downward = design.stepSize() * ((how == down) - (how == up));
    editSelected(design, [=](PantoRow& row) { row.setMove(across, downward); });
}

void setRepeatMode(PantoDesign& design, int mode) {
    editSelected(design, [mode](PantoRow& row) { row.repMode = mode; });
}

void setHorizontalWrapping(PantoDesign& design, WrapMode mode) {
    editSelected(design, [mode](PantoRow& row) { row.hWrapping = mode; });
}

void setVerticalWrapping(PantoDesign& design, bool isOn) {
    // The setting belongs to the whole stack, yet the display row must still be selected.
    if (!checkDisplayRow(design)) return;
    design.stack.verticalWrap = isOn;
    design.refreshAfterEdit();
}

void setVerticalSpacing(PantoDesign& design, VertFit fit) {
    if (!checkDisplayRow(design)) return;
    design.vertFitMode = fit;
    design.refreshAfterEdit();
}

void stepPatternCount(PantoDesign& design, int step) {
    PantoQuilt& stack = design.stack;
    // All rows first take the count of row 1, so that the step starts from one common number. In
    // the advanced mode the selected rows keep their differences.
    if (design.mode() != advancedMode) {
        stack.SelectAll();
        stack.setReps(stack.row(1).reps);
    }
    for (PantoRow& row : stack.selectedRows())
        row.incrReps(step);
    design.refreshAfterEdit();
}

void enterPatternCount(PantoDesign& design) {
    const auto count =
        askForCount("Pattern Repetitions", PantoRow::mostChosenRepeats, "Set Pattern Repetitions");
    if (!count) return;
    design.stack.setReps(*count);
    design.refreshAfterEdit();
}

void stepRowCount(PantoDesign& design, int step) {
    setRowCount(design, design.stack.numRows() + step);
    // The new count stands even if the display row is not selected; just the fitting of the
    // patterns into the changed bands is then left out.
    if (checkDisplayRow(design)) design.stack.setSize(PantoRow::fitIntoBand);
    design.refreshAfterEdit();
    showSizeWarning(design);
}

void enterRowCount(PantoDesign& design) {
    const auto count = askForCount("Row Count", PantoQuilt::maxRows, "Set the Row Count");
    if (!count) return;
    // Unlike stepRowCount, this neither asks for a fit into the bands nor shows the size warning.
    setRowCount(design, *count);
    design.refreshAfterEdit();
}

void chooseStepSize(PantoDesign& design) {
    std::vector<std::string_view> words;
    words.reserve(std::size(PantoDesign::steps));
    for (const PantoDesign::Step& step : PantoDesign::steps)
        words.push_back(step.word);
    const auto chosen =
        std::ranges::find(words, Utils::showChoiceDialog(text::join(words, ","), "Step Size"));
    // The words stand in the order of PantoDesign::steps, so the position found is the step's
    // index. An answer that matches none of them keeps the present step.
    if (chosen != words.end()) design.stepIndex = static_cast<int>(chosen - words.begin());
}

void showSizeWarning(const PantoDesign& design) {
    const PantoRow& row = design.displayRow();
    // A single row may fill the quilt, and a row without a pattern has nothing to warn of. For a
    // quilt height of 60, a seen height of 60.0003 counts as equal and 60.001 does not.
    if (design.stack.numRows() > 1 && row.pattern &&
        std::fabs(row.seenHeight() - design.stack.quiltHeight) < 0.0005)
        tsMessageBox("FILE:Show Size Warning", "", "OK");
}

}  // namespace rowEdits
