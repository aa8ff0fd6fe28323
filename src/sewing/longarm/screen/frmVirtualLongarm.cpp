/*
 * Plans how a quilt is cut into slices and opens the sewing screen with them. The form works on
 * its own copy of the design and on one SlicePlan, whose grid and margins the canvas and the
 * margins panel change directly. Roll settings go through applySpacingMode, which saves them and
 * lays the rows anew, while drags, splits and margins leave the rows to the grid; both ways end in
 * showGrid, which counts and checks the slices. Sewing starts from sendToSewing.
 */
#include "sewing/longarm/screen/frmVirtualLongarm.h"

#include "carriage/control/safeArea.h"
#include "core/program/settingsAction.h"
#include "geometry/points/sewingValues.h"
#include "help/panel/screenHelp.h"
#include "io/imports/mailBox.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/slices/SlicedQuilt.h"
#include "sewing/longarm/screen/MarginsPanel.h"
#include "sewing/longarm/screen/SliceCanvas.h"
#include "sewing/longarm/TakeUpRoll.h"
#include "sewing/zones/ZoneManagement.h"
#include "ui/DesignFrame.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"

#include <QLabel>
#include <QScopedValueRollback>

#include <algorithm>
#include <array>

using MyMath::toSingle;

namespace {

// In the order of the thickness buttons. These fractions are exact in binary, so showRollSettings
// can look for an equal value.
constexpr std::array thicknesses{0.125F, 0.25F, 0.5F};
// Indexed by the roll's modeType, so the order must match the choices Min, Max and Best.
constexpr std::array spacingNotes{"All rows as low as the full roll needs.",
                                  "All rows as high as the first one.", "Rows get lower as the roll grows."};

TakeUpRoll& roll() {
    return TakeUpRoll::shared();
}

// Must run after the design has been sliced, since it reads slice 1 from the shared quilt. The
// segment file is written even without lines; just the attachment's name then differs.
void mailFirstSlice() {
    std::vector<PlotLine> lines;
    SlicedQuilt::shared().getSliceData(lines, 1, true);
    std::vector<Flatten::FlatLine> flatLines;
    flatLines.reserve(lines.size());
    for (const PlotLine& line : lines)
        flatLines.push_back({line, 0});
    mailBox::writeMailSegFile(flatLines);
    mailBox::state.tu = "ROVANTA";
    mailBox::state.from = "VL";
    mailBox::state.attachment = lines.empty() ? "NO FILE" : "MAIL SEG FILE";
}

}  // namespace

// The members depend on each other in the order of their declaration: the plan is made from the
// copied design, grid refers into the plan, and the canvas takes grid. The copy is needed because
// the flat lines are loaded with other patterns during sewing.
frmVirtualLongarm::frmVirtualLongarm()
    : Form("frmVirtualLongarm", "Virtual Long Arm Extension"),
      design(Flatten::state.flatLines.begin(), Flatten::state.flatLines.end()),
      plan(SlicePlan::of(design, VLTransition::shared())),
      frame(new DesignFrame(*this, "Virtual Long Arm Extension")),
      picVL(new SliceCanvas(grid)) {
    frame->setDrawing(picVL);
    frame->on(DesignFrame::sew, [this] { sendToSewing(); });
    connect(picVL, &SliceCanvas::gridChanged, this, &frmVirtualLongarm::showGrid);
    Panel* const slices = frame->addPage("Slices", "vlSpacing");
    makeSliceControls(*slices);
    makeRollControls(*slices->addGroup("Take-up Roll"));
    // New margins change the stitches as well as the area to be sliced, so both the design and the
    // grid are shown again.
    connect(frame->addPage("Margins", "ed-size")->add(new MarginsPanel(margins)), &MarginsPanel::changed,
            this, [this] {
                showDesign();
                showGrid();
            });
    addScreenHelp(*frame, "VIRTUALLONGARM");
}

void frmVirtualLongarm::makeSliceControls(Panel& page) {
    lblArmLength =
        page.add(new NumberField("Safe Area Height", {.lower = 2, .upper = 24, .step = 1, .decimals = 2}));
    connect(lblArmLength, &NumberField::changed, this, &frmVirtualLongarm::setArmLength);
    lblVSplits =
        page.add(new NumberField("Vertical Splits", {.upper = grid.maxSplits(), .step = 1, .decimals = 0}));
    lblVSplits->setValue(grid.splitCount());
    connect(lblVSplits, &NumberField::changed, this, [this](double count) {
        grid.setVerticalSplits(numbers::toInt32(count));
        showGrid();
    });
    Panel* const spacing = page.addGroup("Row Spacing");
    btnSpacing = spacing->add(new ChoiceGrid(3, {{"Min", {}}, {"Max", {}}, {"Best", {}}}));
    lblVlSpacing = spacing->addNote({});
    connect(btnSpacing, &ChoiceGrid::chose, this, [this](int mode) {
        roll().modeType = mode;
        applySpacingMode();
    });
}

void frmVirtualLongarm::makeRollControls(Panel& group) {
    // Makes a handler for one float field of the roll: it stores the value, then saves the
    // settings and lays the rows again. The field is held by value, as the handler outlives this
    // call.
    const auto setting = [this](float TakeUpRoll::*field) {
        return [this, field](double value) {
            roll().*field = toSingle(value);
            applySpacingMode();
        };
    };
    lblDiameter = group.add(
        new NumberField("Roll Diameter",
                        {.lower = 1, .upper = 10, .decimals = 2, .unit = "in", .title = "Take-up Diameter"}));
    connect(lblDiameter, &NumberField::changed, this, setting(&TakeUpRoll::startDiameter));
    lblQuiltThickness =
        group.add(new NumberField("Quilt Thickness", {.lower = 0.0625, .upper = 2, .unit = "in"}));
    const auto setThickness = setting(&TakeUpRoll::quiltThickness);
    connect(lblQuiltThickness, &NumberField::changed, this, setThickness);
    btnThickness =
        group.add(new ChoiceGrid(3, {{"Thin", "vlthin"}, {"Medium", "vlmedium"}, {"Thick", "vlthick"}}));
    // A preset takes the same path as a typed thickness: index 1 stores 0.25.
    connect(btnThickness, &ChoiceGrid::chose, this,
            [setThickness](int index) { setThickness(thicknesses.at(index)); });
}

void frmVirtualLongarm::onLoad() {
    // The setup is offered once. If the safe area is still not set afterwards, the form closes, as
    // its height is needed for the rows.
    if (!TsUtilities::isSafeAreaSet()) TsUtilities::startSafeAreaSetup();
    if (!TsUtilities::isSafeAreaSet()) {
        unload();
        return;
    }
    loadRollSettings();
    showDesign();
    // A kept plan is shown with the rows it came with; laying them here would undo the quilter's
    // changes. A new plan has its rows laid first.
    if (!plan.isKept) return applySpacingMode();
    showRollSettings();
    showGrid();
}

void frmVirtualLongarm::loadRollSettings() {
    // Read first, so that the plan's mode and the values of this quilt and safe area replace what
    // was stored.
    roll().readVlParms();
    roll().modeType = plan.spacingMode;
    // Starts a little below the full height: a safe area of 20 gives 19.
    roll().safeHeightInit = toSingle(numbers::roundTo(sewingValues::state.safeAreaHeight * 0.95, 2));
    roll().quiltLength = toSingle(numbers::roundTo(grid.getBounds().height(), 2));
}

void frmVirtualLongarm::setArmLength(double length) {
    // The preference holds a whole number, while the roll takes the length as entered.
    SewParameters::shared().armLength = numbers::toInt32(length);
    SewParameters::shared().saveRvPreferences("rvPreferences");
    roll().safeHeightInit = toSingle(length);
    applySpacingMode();
}

void frmVirtualLongarm::applySpacingMode() {
    showRollSettings();
    roll().saveVlParms();
    // The rows come from the roll again, so those moved by hand are not kept through a change of
    // mode or roll.
    grid.layRows(roll());
    showGrid();
}

void frmVirtualLongarm::showRollSettings() {
    lblArmLength->setValue(roll().safeHeightInit);
    lblDiameter->setValue(roll().startDiameter);
    lblQuiltThickness->setValue(roll().quiltThickness);
    btnSpacing->setChosen(roll().modeType);
    lblVlSpacing->setText(displayText(spacingNotes.at(roll().modeType)));
    // A typed thickness that equals no preset, such as 0.3, leaves all three buttons unchosen.
    const auto preset = std::ranges::find(thicknesses, roll().quiltThickness);
    btnThickness->setChosen(preset != thicknesses.end() ? static_cast<int>(preset - thicknesses.begin())
                                                        : -1);
}

void frmVirtualLongarm::showDesign() {
    // The margins are applied to the untouched design each time, so repeated steps do not build on
    // an already stretched one.
    picVL->showDesign(margins.applyMargins(design, grid.getBounds()),
                      margins.isOn ? std::optional(margins.marginBox(grid.getBounds())) : std::nullopt);
}

void frmVirtualLongarm::showGrid() {
    picVL->drawOverlay();
    const SliceBox& quilt = grid.getBounds();
    // With margins on, the design may reach past the quilt, so the cells cover both the quilt and
    // the margin box.
    const std::vector<SliceBox> cells =
        grid.cells(margins.isOn ? quilt.joined(margins.marginBox(quilt).getDims()) : quilt);
    frame->setReadout(cells.size() == 1 ? "1 slice"
                                        : numbers::toText(static_cast<int>(cells.size())) + " slices");
    double width = 0, height = 0;
    for (const SliceBox& cell : cells) {
        width = std::max(width, cell.width());
        height = std::max(height, cell.height());
    }
    // Width is checked first, and one message is shown at a time. The 0.001 absorbs rounding. The
    // advised height is nudged up before it is rounded, so 12.342 becomes 12.35 and not 12.34,
    // which would be too low.
    if (width > sewingValues::state.safeAreaWidth + 0.001)
        frame->setWarning("A slice is wider than the safe area: add a vertical split.");
    else if (height > sewingValues::state.safeAreaHeight + 0.001)
        frame->setWarning("A slice is taller than the safe area: make the rows lower, or the safe area " +
                          numbers::toText(numbers::roundTo(height + 0.004, 2)) + " inches high.");
    else
        frame->setHint("Drag the round handles to where the quilt is to be cut, then touch Sew.");
}

void frmVirtualLongarm::sendToSewing() {
    // The mode lives in the roll while the form is open, so it must be copied before the plan is
    // kept.
    plan.spacingMode = roll().modeType;
    plan.keepFor(design, VLTransition::shared());
    grid.sliceDesign(margins.applyMargins(design, grid.getBounds()), SlicedQuilt::shared());
    mailFirstSlice();
    activeJob::state.activeJobType = activeJob::virtualLongarm;
    {
        // The sewing screen loads its slices through the flat lines.
        const QScopedValueRollback preserved(Flatten::state);
        // The flat lines are put back when this block ends, so that the form's caller finds its
        // design there again.
        ZoneManagement::invokeRovanta(true, true);
    }
    mailBox::deleteMailSegFile();
    // These two actions close this form too; after any other the quilter is back at the plan and
    // can sew again.
    const std::string& action = settingsAction::state.settingsAction;
    if (action == "RESTART" || action == "GOHOME") unload();
}
