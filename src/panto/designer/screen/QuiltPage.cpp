/*
 * Sets the size of the quilt and the numbers of its rows and patterns, with groups of controls
 * that suit the mode. The constructor makes the controls of all modes once, and showState picks
 * which groups are visible. Touches and steps run commands on the design through the desk, and
 * showState then writes the outcome back, so the fields show what the design holds and not what
 * was asked for.
 */
#include "panto/designer/screen/QuiltPage.h"

#include "core/program/developerSettings.h"
#include "panto/designer/duskerEdits.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/screen/frmStandardSizes.h"
#include "panto/designer/sizeEntries.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/toolTips.h"

namespace {

void quiltSizeFromSizer(PantoDesign& design) {
    frmStandardSizes sizer;
    sizer.showModal();
    // A sizer closed without a result leaves the design as it was.
    if (sizer.result)
        sizeEntries::applyStandardSize(design, sizer.result->width, sizer.result->length,
                                       "The new dimensions will not be applied.");
}

void lastQuiltSize(PantoDesign& design) {
    // Without a last size the touch changes nothing.
    if (const auto size = QuiltSizes().last())
        sizeEntries::applyStandardSize(design, size->width, size->length,
                                       "These dimensions will not be applied.");
}

}  // namespace

QuiltPage::QuiltPage(const Desk& itsDesk, std::function<void()> choosePattern) : DesignerPanel(itsDesk) {
    // The function goes to the button without doing, because frmPelloran::choosePattern calls run
    // itself; inside a second run it would be dropped, as run ignores commands while one is busy.
    add(new ButtonGrid(1))->add("Select Pattern", "toolbar-select-pattern", std::move(choosePattern));
    totalWidth = addLength(*this, "Total Width", doing(sizeEntries::enterTotalWidth));
    totalHeight = addLength(*this, "Total Height", doing(sizeEntries::enterTotalHeight));
    auto* sizes = add(new ButtonGrid(2));
    sizes->add("Quilt Sizes", "", doing(quiltSizeFromSizer));
    sizes->add("Last Size", "", doing(lastQuiltSize));
    // Kept so that showState can show or hide both buttons together.
    fraSetSize = sizes;
    makeStackControls();
    makeDuskerControls();
}

void QuiltPage::makeStackControls() {
    fraCounts = add(new Panel);
    rowCount = fraCounts->add(
        new NumberField("Rows", {.lower = 1, .upper = PantoQuilt::maxRows, .step = 1, .decimals = 0}));
    rowCount->onTouch = doing(rowEdits::enterRowCount);
    rowCount->onStep = doing(rowEdits::stepRowCount);
    patternCount = fraCounts->add(new NumberField(
        "Patterns", {.lower = 1, .upper = PantoRow::mostChosenRepeats, .step = 1, .decimals = 0}));
    patternCount->onTouch = doing(rowEdits::enterPatternCount);
    patternCount->onStep = doing(rowEdits::stepPatternCount);

    fraStack = add(new Panel);
    patternHeight = addLength(*fraStack, "Pattern Height", doing(sizeEntries::enterPatternHeight));
    patternWidth = addLength(*fraStack, "Pattern Width", doing(sizeEntries::enterPatternWidth));
    rowHeight = addLength(*fraStack, "Row Height", doing(sizeEntries::enterRowHeight));

    fraEZ = add(new Panel);
    btnLock = fraEZ->add(new Switch("Lock Aspect Ratio"));
    connect(btnLock, &Switch::clicked, this,
            taking<bool>([](PantoDesign& edited, bool isOn) { edited.ez.arLocked = isOn; }));
    toolTips::explain(*this,
                      {{"Rows", "Number of rows."},
                       {"Rows -", "Decrement number of rows."},
                       {"Rows +", "Increments number of rows."},
                       {"Patterns", "Number of patterns to repeat across a single row."},
                       {"Patterns -", "Decrement number of patterns to repeat across selected row(s)."},
                       {"Patterns +", "Increment number of patterns to repeat across selected rows."},
                       {"Lock Aspect Ratio", "Locks aspect ratio of pattern when sizing it."}});
}

void QuiltPage::makeDuskerControls() {
    fraQuennet = add(new Panel);
    duskerHeight = addLength(*fraQuennet, "Pattern Height", doing(duskerEdits::enterHeight),
                             doing(duskerEdits::stepHeight));
    duskerSpacing = addLength(*fraQuennet, "Vertical Spacing", doing(duskerEdits::enterSpacing),
                              doing(duskerEdits::stepSpacing));
    btnPatSnap = fraQuennet->addGroup("Pattern Fitting")
                     ->add(new ChoiceGrid(3, {{"Free", "fit-off"}, {"Columns", "maxh"}, {"Rows", "maxv"}}));
    connect(btnPatSnap, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                // The index of the button is used as the Snap value, so Free, Columns and Rows
                // must stay in the order of that enumeration. showState relies on the same order
                // when it passes a Snap to setChosen.
                duskerEdits::setSnap(edited, static_cast<duskerEdits::Snap>(index));
            }));
}

void QuiltPage::showState() {
    const PantoMode mode = design.mode();
    totalWidth->setValue(design.stack.quiltWidth);
    totalHeight->setValue(design.stack.quiltHeight);
    fraSetSize->setVisible(mode == duskerMode && developerSettings::state.developmentMode);
    // The groups overlap: basic and advanced show the counts and the stack sizes, EZ shows the
    // stack sizes and the aspect lock, and Dusker shows none of these.
    fraCounts->setVisible(mode == basicMode || mode == advancedMode);
    fraStack->setVisible(mode != duskerMode);
    fraEZ->setVisible(mode == ezMode);
    fraQuennet->setVisible(mode == duskerMode);

    const PantoRow& row = design.displayRow();
    rowCount->setValue(design.stack.numRows());
    patternCount->setValue(row.reps);
    // seenHeight is asked only of a row with a pattern; an empty row shows 0.
    patternHeight->setValue(row.pattern ? row.seenHeight() : 0);
    patternWidth->setValue(row.getPatternWidth());
    patternWidth->setEnabled(sizeEntries::takesPatternWidth(design));
    rowHeight->setValue(design.stack.pantoHeight());
    // Outside EZ the row height is a readout: basic and advanced mode show it but do not let it be
    // entered.
    rowHeight->setEnabled(mode == ezMode);
    btnLock->setChecked(design.ez.arLocked);

    // An empty Dusker design is not asked for its settings; the fields then show the defaults of a
    // new MatrixSettings.
    const MatrixSettings matrix =
        design.duskerDesign.isEmpty() ? MatrixSettings() : design.duskerDesign.settings();
    fraQuennet->setDisabled(design.isEmpty());
    duskerHeight->setValue(matrix.patternHeight);
    duskerSpacing->setValue(matrix.vMargin);
    // Columns win if both snaps are set, and with neither the choice is Free.
    btnPatSnap->setChosen(matrix.colSnap   ? duskerEdits::snapColumns
                          : matrix.rowSnap ? duskerEdits::snapRows
                                           : duskerEdits::noSnap);
}
