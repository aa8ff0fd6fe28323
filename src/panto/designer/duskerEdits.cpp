/*
 * Turns button presses and keypad entries into new settings for the matrix design. The flips,
 * stagger, snap and typed values are set on a copy of the settings, which updateDusker hands back
 * in one refresh; the height and spacing steps call the matrix's own increments instead. Either
 * way design.refreshAfterEdit() comes last, once the matrix has its new values.
 */
#include "panto/designer/duskerEdits.h"

#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "panto/designer/PantoDesign.h"
#include "ui/launchers.h"

using numbers::toText;

namespace duskerEdits {

namespace {

template <typename Change>
void updateDusker(PantoDesign& design, Change&& change) {
    if (design.isEmpty()) return;
    MatrixSettings settings = design.duskerDesign.settings();
    change(settings);
    design.duskerDesign.refresh(settings);
    design.refreshAfterEdit();
}

/// The second after the first, else the first.
void toggle(std::string& scheme, const char* first, const char* second) {
    // A third scheme also leads to the first: hRows on "CHECK1" sets "ALTROW0", and pressing again
    // sets "ALTROW1".
    scheme = scheme == first ? second : first;
}

}  // namespace

void toggleFlips(PantoDesign& design, Flip flip) {
    updateDusker(design, [flip](MatrixSettings& settings) {
        if (flip == hAll) toggle(settings.hFlips, "NONE", "ALL");
        if (flip == hRows) toggle(settings.hFlips, "ALTROW0", "ALTROW1");
        if (flip == hColumns) toggle(settings.hFlips, "ALTCOL0", "ALTCOL1");
        if (flip == hCheckers) toggle(settings.hFlips, "CHECK0", "CHECK1");
        if (flip == vAll) toggle(settings.vFlips, "NONE", "ALL");
        if (flip == vRows) toggle(settings.vFlips, "ALTROW0", "ALTROW1");
        if (flip == noFlips) settings.hFlips = settings.vFlips = "NONE";
    });
}

void cycleStagger(PantoDesign& design) {
    updateDusker(design, [](MatrixSettings& settings) {
        // "NONE" goes to "ODD", "ODD" to "EVEN" and "EVEN" to "NONE"; an unknown word is treated
        // like "NONE".
        settings.stagger = settings.stagger == "ODD" ? "EVEN" : settings.stagger == "EVEN" ? "NONE" : "ODD";
    });
}

void setSnap(PantoDesign& design, Snap snap) {
    updateDusker(design, [snap](MatrixSettings& settings) {
        // Both flags are written together, so they are never both set, and noSnap clears the two.
        settings.colSnap = snap == snapColumns;
        settings.rowSnap = snap == snapRows;
    });
}

void stepHeight(PantoDesign& design, int direction) {
    if (design.isEmpty()) return;
    design.duskerDesign.incrHeight(0.25F * static_cast<float>(direction));
    design.refreshAfterEdit();
}

void stepSpacing(PantoDesign& design, int direction) {
    if (design.isEmpty()) return;
    design.duskerDesign.incrVMargin(0.05F * static_cast<float>(direction));
    design.refreshAfterEdit();
}

void enterHeight(PantoDesign& design) {
    if (design.isEmpty()) return;
    const auto answer = Utils::askOnKeypad("Enter the Pattern Height", "", "decimal",
                                           toText(sewingValues::state.safeAreaHeight), ".25");
    if (answer && !answer->empty()) setHeight(design, numbers::toFloat(*answer));
}

void setHeight(PantoDesign& design, float height) {
    updateDusker(design, [height](MatrixSettings& settings) {
        // With a height of 2, a margin of -1.8 leaves 0.2 between rows and becomes -1, while one
        // of -1.4 leaves 0.6 and stays.
        settings.patternHeight = height;
        // Rows that overlapped by nearly all of the new height overlap by half of it.
        if (settings.vMargin < 0 && height + settings.vMargin < 0.5F) settings.vMargin = -height / 2;
    });
}

void enterSpacing(PantoDesign& design) {
    if (design.isEmpty()) return;
    // The lowest entry is the one that, added to the layout's vertical spacing, gives the least
    // row pitch, to three decimals.
    const float lower =
        numbers::roundTo(MatrixLayout::leastRowPitch - design.duskerDesign.layout().verticalSpacing, 3);
    const auto answer = Utils::askOnKeypad("Enter the Vertical Spacing", "", "negfraction",
                                           toText(0.8F * sewingValues::state.safeAreaHeight), toText(lower));
    if (answer && !answer->empty())
        updateDusker(design, [&](MatrixSettings& settings) { settings.vMargin = numbers::toFloat(*answer); });
}

}  // namespace duskerEdits
