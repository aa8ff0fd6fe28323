/*
 * Changes the size of the quilt or of its pattern from numbers typed on a keypad. The asking
 * functions hand the answer to applying ones, so the same change can be made without a keypad. In
 * the EZ mode the pattern's size lives in design.ez, where the helpers keep several heights and
 * widths in step. In other modes the stack's rows hold it, and the dusker design has settings of
 * its own. The new values are written first, and refreshAfterEdit follows.
 */
#include "panto/designer/sizeEntries.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "panto/designer/ezEdits.h"
#include "panto/designer/PantoDesign.h"
#include "panto/designer/rowEdits.h"
#include "ui/launchers.h"

#include <algorithm>
#include <cmath>
#include <utility>

using TsUtilities::tsMessageBox;

namespace sizeEntries {

namespace {

constexpr double smallest = 0.5;
constexpr double largest = 200;

// Empty when the keypad was closed or nothing was typed, and callers then leave the design alone.
// Only the lower bound is applied here: 0.2 comes back as 0.5. The upper one goes to the keypad as
// text.
std::optional<double> ask(std::string_view title, double upper, std::string_view instruction = {}) {
    const auto answer = Utils::askOnKeypad(title, "", "decimal", numbers::toText(static_cast<float>(upper)),
                                           ".5", instruction);
    if (!answer || answer->empty()) return std::nullopt;
    return std::max(numbers::toDouble(*answer), smallest);
}

bool isOnHoop() {
    return Utils::getFrameType() == "HOOP";
}

bool hasPattern(const PantoDesign& design) {
    if (!design.displayRow().pattern) tsMessageBox("", "You must first select a pattern.", "OK");
    return design.displayRow().pattern != nullptr;
}

/// Of the repeat as it is shown; 0 for a level line.
double widthToHeight(const PantoRow& row) {
    // The 0 avoids a division by zero, and callers take it to mean that there are no proportions
    // to keep.
    return row.getPatternHeight() == 0 ? 0 : row.getPatternWidth() / row.getPatternHeight();
}

/// Keeps the proportions.
void clampPatternToQuilt(PantoDesign& design) {
    EzSettings& ez = design.ez;
    double scale = 1;
    if (ez.patternHeight > design.stack.quiltHeight) scale = design.stack.quiltHeight / ez.patternHeight;
    // The second scale replaces the first and is then the smaller one, so both sides fit. A
    // pattern 100 wide and 50 high on a quilt of 60 by 40 gets 0.8 for its height; 80 is still too
    // wide, so 0.6 makes it 60 by 30.
    if (ez.targetWidth * scale > design.stack.quiltWidth) scale = design.stack.quiltWidth / ez.targetWidth;
    ez.ezTargetHeight = ez.patternHeight *= scale;
    ez.ezResetWidth = ez.targetWidth *= scale;
}

void setEzHeight(PantoDesign& design, double height) {
    EzSettings& ez = design.ez;
    const double ratio = widthToHeight(design.displayRow());
    ez.patternHeight = ez.ezTargetHeight = height;
    // The width follows the height with or without the lock; the lock only decides whether the
    // pair is then fitted to the quilt. A level line keeps the width it has.
    ez.targetWidth = ez.ezResetWidth = ratio != 0 ? height * ratio : design.displayRow().getPatternWidth();
    if (ez.arLocked && ratio != 0) clampPatternToQuilt(design);
    ez.rowsDirty = true;
    ez.ezTrueSize = ez.arLocked;
}

void setEzWidth(PantoDesign& design, double width) {
    EzSettings& ez = design.ez;
    const double ratio = widthToHeight(design.displayRow());
    ez.targetWidth = ez.ezResetWidth = width;
    if (ez.arLocked && ratio != 0) {
        // At a ratio of 3 a width of 9 gives a height of 3. The clamping below also copies the
        // height to ezTargetHeight, even when nothing has to shrink.
        ez.patternHeight = width / ratio;
        clampPatternToQuilt(design);
    }
    // Comes last, because the clamping may have reduced the width.
    ez.patternWidth = ez.targetWidth;
}

}  // namespace

void enterTotalWidth(PantoDesign& design) {
    if (const auto width =
            ask("Width", isOnHoop() ? largest : sewingValues::state.safeAreaWidth, "Set the Width"))
        applyQuiltSize(design, *width, design.stack.quiltHeight);
}

void enterTotalHeight(PantoDesign& design) {
    const auto height = ask("Total Height", largest, "Set the total Height");
    if (!height) return;
    applyQuiltSize(design, design.stack.quiltWidth, *height);
    rowEdits::showSizeWarning(design);
}

void applyQuiltSize(PantoDesign& design, double width, double height) {
    // Has to come first, since the EZ helpers clamp against the quilt size held by the stack.
    design.setQuiltSize(width, height);
    if (design.mode() == ezMode && !design.isEmpty()) {
        if (design.ez.targetWidth > width) setEzWidth(design, width);
        // Looks at the height after the width step, which may already have reduced it under the
        // lock. At a ratio of 4, narrowing to 30 leaves a height of 7.5, and a quilt 40 high needs
        // no second change.
        if (design.ez.patternHeight > height) setEzHeight(design, height);
    }
    if (design.mode() == duskerMode && !design.isEmpty()) {
        MatrixSettings settings = design.duskerDesign.settings();
        settings.quiltWidth = static_cast<float>(width);
        settings.quiltHeight = static_cast<float>(height);
        design.duskerDesign.refresh(settings);
    }
    design.refreshAfterEdit();
}

void applyStandardSize(PantoDesign& design, double width, double height, std::string_view refusal) {
    // Compared as float, like the safe area itself. As a double, 100.1 would be greater than the
    // float nearest to it, and a quilt exactly as wide as the area would be refused.
    if (!isOnHoop() && static_cast<float>(width) > sewingValues::state.safeAreaWidth) {
        tsMessageBox("", "The width exceeds the safe area. " + std::string(refusal), "OK");
        return;
    }
    applyQuiltSize(design, width, height);
}

void enterPatternHeight(PantoDesign& design) {
    if (!hasPattern(design)) return;
    const double upper = design.mode() == ezMode ? design.stack.quiltHeight : largest;
    if (const auto height = ask("Pattern Height", upper, "Set the Pattern Height"))
        setPatternHeight(design, *height);
}

void setPatternHeight(PantoDesign& design, double height) {
    if (design.mode() != ezMode) {
        // Each row keeps its own proportions as seen: one 12 wide and 4 high becomes 18 wide at a
        // height of 6. A row without height gets the width 0.
        for (PantoRow& row : design.stack.selectedRows())
            row.setSize(PantoRow::setSides, height,
                        row.seenHeight() == 0 ? 0 : height * std::fabs(row.seenWidth() / row.seenHeight()));
    } else if (height > design.stack.quiltHeight + 0.0001) {
        // The small allowance lets a height equal to the quilt's pass despite rounding. Returning
        // here leaves the design as it was.
        tsMessageBox("", "The Pattern Height cannot be greater than the Total Height.", "OK");
        return;
    } else {
        setEzHeight(design, height);
    }
    design.refreshAfterEdit();
    rowEdits::showSizeWarning(design);
}

bool takesPatternWidth(const PantoDesign& design) {
    return design.mode() == ezMode || design.displayRow().repMode >= repeatMode::equalCenter;
}

void enterPatternWidth(PantoDesign& design) {
    if (!hasPattern(design) || !takesPatternWidth(design)) return;
    if (design.mode() == ezMode && design.ez.arLocked) {
        tsMessageBox("", "The width is not adjustable with the\r\nAspect Ratio locked.", "OK");
        return;
    }
    if (const auto width = ask("Pattern Width", design.stack.quiltWidth)) setPatternWidth(design, *width);
}

void setPatternWidth(PantoDesign& design, double width) {
    if (design.mode() == ezMode) {
        setEzWidth(design, width);
        // The flag is cleared as it is read, so the fitting runs for the first width only.
        if (std::exchange(design.ez.ezFirstSize, false)) ezEdits::fitAfterWidthEntry(design);
    } else {
        design.stack.setSize(PantoRow::setSides, 0, width);
        design.stack.setTargetWidth(width);
    }
    design.refreshAfterEdit();
}

void enterRowHeight(PantoDesign& design) {
    if (design.mode() != ezMode) return;
    if (const auto height = ask("Row Height", design.stack.quiltHeight)) setRowHeight(design, *height);
}

void setRowHeight(PantoDesign& design, double height) {
    EzSettings& ez = design.ez;
    ez.ezTargetHeight = height;
    ez.rowsDirty = ez.fillsHeight = true;
    design.fitRowsToHeight();
    // Reads back the height that the rows came to after fitting, which may differ from the number
    // typed. The target and both flags therefore have to be set before fitRowsToHeight.
    ez.patternHeight = ez.ezTargetHeight = design.stack.pantoHeight();
    design.refreshAfterEdit();
}

}  // namespace sizeEntries
