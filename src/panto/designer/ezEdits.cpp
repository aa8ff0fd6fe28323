/*
 * Edits the EZ settings and then has the design refreshed, except in startWithPattern and
 * fitAfterWidthEntry, which leave the refresh to their caller. The value hFitMode carries two
 * choices at once: whether the repeats are filled or natural, and, as the remainder by 3, their
 * nesting. A locked aspect ratio makes ezFit ask first and makes ezSize scale instead of add.
 */
#include "panto/designer/ezEdits.h"

#include "core/asking/messageBox.h"
#include "panto/designer/PantoDesign.h"

using namespace repeatMode;

namespace ezEdits {

namespace {

/// Keeps the nesting.
void updateHorzMode(EzSettings& ez, bool centers) {
    // Relies on filled and natural being multiples of 3: filled + 1 becomes natural + 1 when
    // centred. Modes from equalCenter upwards carry no nesting to keep, so they get nestWidth.
    ez.centersAcross = centers;
    ez.hFitMode = (centers ? natural : filled) + (ez.hFitMode < equalCenter ? ez.hFitMode % 3 : nestWidth);
}

// Asks only while locked. Any answer but "Yes" keeps the lock, and the caller must then change
// nothing.
bool unlocks(EzSettings& ez) {
    if (ez.arLocked &&
        TsUtilities::tsMessageBox("",
                                  "This button is inactive while the Aspect Ratio is locked.\r\n"
                                  "Would you like to unlock the Aspect Ratio button?",
                                  "Yes,No") != "Yes")
        return false;
    ez.arLocked = false;
    return true;
}

EzSettings::Parity& rowsOf(PantoDesign& design, int parity) {
    return design.ez.parities.at(static_cast<std::size_t>(parity));
}

}  // namespace

void startWithPattern(PantoDesign& design) {
    EzSettings& ez = design.ez;
    const PantoRow& first = design.stack.row(1);
    ez.centersAcross = ez.arLocked = ez.rowsDirty = true;
    ez.fillsHeight = false;
    ez.patternHeight = first.patternHeight;
    // A row without height leaves the former target height standing.
    if (first.patternHeight != 0) ez.ezTargetHeight = first.patternHeight;
    ez.patternWidth = ez.targetWidth = ez.ezResetWidth = first.patternWidth;
}

void ezFit(PantoDesign& design, Fit fit) {
    EzSettings& ez = design.ez;
    if (!unlocks(ez)) return;
    ez.ezTrueSize = true;
    if (fit == stretchAcross || fit == centerAcross) {
        updateHorzMode(ez, fit == centerAcross);
    } else {
        // The choice centerDown clears both flags, stretchDown sets both.
        ez.fillsHeight = ez.stretchPending = fit == stretchDown;
        ez.rowsDirty = true;
    }
    design.refreshAfterEdit();
}

void resetAspectRatio(PantoDesign& design) {
    // Unlocked beforehand, so that ezFit does not ask.
    design.ez.arLocked = false;
    ezFit(design, centerAcross);
}

void ezSize(PantoDesign& design, Size how) {
    EzSettings& ez = design.ez;
    const PantoQuilt& stack = design.stack;
    // The new size is tried on a copy of row 1, and only its height and width go back into the
    // settings.
    PantoRow sized = stack.row(1);
    if (how == maximum)
        sized.setSize(PantoRow::bandHeight);
    else
        sized.setSize(ez.arLocked ? PantoRow::scaleByStep : PantoRow::addToSize,
                      how == grow ? design.stepSize() : -design.stepSize());
    // With a limit of 100, a size of 100.004 still passes and 100.01 does not. A step that leaves
    // the range is dropped whole, not cut to the limit.
    const auto isWithin = [](double size, double limit) { return size > 0.005 && size < limit + 0.005; };
    if (how != maximum &&
        !(isWithin(sized.patternHeight, stack.quiltHeight) && isWithin(sized.patternWidth, stack.quiltWidth)))
        return;
    ez.patternHeight = sized.patternHeight;
    ez.patternWidth = sized.patternWidth;
    design.refreshAfterEdit();
}

void setNesting(PantoDesign& design, int nesting) {
    EzSettings& ez = design.ez;
    if (nesting == ez.hFitMode % 3) return;
    ez.hFitMode = (ez.hFitMode >= natural ? natural : filled) + nesting;
    // With nestFit only a closed loop in row 1 may be staggered; otherwise the staggers of both
    // parities are switched off.
    ez.mayStagger = nesting != nestFit || design.stack.row(1).isClosedLoop();
    if (!ez.mayStagger) ez.parities[0].stagger = ez.parities[1].stagger = wrapOff;
    design.refreshAfterEdit();
}

void fitAfterWidthEntry(PantoDesign& design) {
    updateHorzMode(design.ez, design.ez.centersAcross);
}

void cycleHFlip(PantoDesign& design, int parity) {
    // Counts 0, 1, 2, 3 and back to 0, since the increment comes before the remainder.
    ++rowsOf(design, parity).hFlip %= 4;
    design.refreshAfterEdit();
}

void cycleVFlip(PantoDesign& design, int parity) {
    ++rowsOf(design, parity).vFlip %= 4;
    design.refreshAfterEdit();
}

void cycleEzStagger(PantoDesign& design, int parity) {
    ++rowsOf(design, parity).stagger %= 3;
    design.refreshAfterEdit();
}

void resetEzParity(PantoDesign& design, int parity) {
    rowsOf(design, parity) = {};
    design.refreshAfterEdit();
}

}  // namespace ezEdits
