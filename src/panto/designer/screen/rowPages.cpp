/*
 * Builds four pages of controls that change how rows are fitted, sized, moved and turned. The
 * constructors tie the controls to edits of the design: doing binds a fixed argument to a command,
 * while taking passes on the value the control reports. In the other direction, showState copies
 * the design's values into the controls, taking row settings from displayRow. The pages keep
 * pointers to controls but no copy of the design's values, so the design stays the one source of
 * what is shown.
 */
#include "panto/designer/screen/rowPages.h"

#include "core/text/numbers.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/screen/stateButtons.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"

#include <array>

using namespace rowEdits;

namespace {

// Indexed by button position on RowFitPage, so the order must match the captions there: button 3,
// "Center", gives equalCenter. The arithmetic in RowFitPage::showState relies on the same order.
constexpr std::array<int, 5> offeredModes{repeatMode::nestFit, repeatMode::nestEnds, repeatMode::nestWidth,
                                          repeatMode::equalCenter, repeatMode::equalEdges};

}  // namespace

RowFitPage::RowFitPage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    btnPatMode = addGroup("Nested, or Equally Spaced")
                     ->add(new ChoiceGrid(3, {{"Nest Fit", "continuous-1"},
                                              {"Ends", "continuous-2"},
                                              {"Width", "continuous-3"},
                                              {"Center", "equal-distance"},
                                              {"Edges", "equal-ends"}}));
    connect(btnPatMode, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                setRepeatMode(edited, offeredModes.at(static_cast<std::size_t>(index)));
            }));
    hWrap =
        addGroup("At the Sides")
            ->add(new ChoiceGrid(3, {{"Cut Off", "hwrap1"}, {"Wrap", "hwrap2"}, {"Leave Out", "hwrap3"}}));
    // The button position is cast straight to WrapMode, and showState uses hWrapping as a position
    // again, so the buttons must stand in the order of the enum's values.
    connect(hWrap, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                setHorizontalWrapping(edited, static_cast<WrapMode>(index));
            }));
    vWrap = add(new Switch("Wrap Top and Bottom"));
    connect(vWrap, &Switch::clicked, this, taking<bool>(setVerticalWrapping));
    toolTips::explainAll(*hWrap, "Horizontal row wrapping modes.");
    vWrap->setToolTip(QStringLiteral("Vertical clipping"));
}

void RowFitPage::showState() {
    const int mode = design.displayRow().repMode;
    // Nested modes lie below equalCenter and are reduced to buttons 0 to 2 by the remainder, so
    // two that are three apart light the same button. The equally spaced ones follow: equalCenter
    // gives 3 + 0 = 3, "Center", and the next mode gives 4, "Edges".
    btnPatMode->setChosen(mode < repeatMode::equalCenter ? mode % 3 : 3 + mode - repeatMode::equalCenter);
    hWrap->setChosen(design.displayRow().hWrapping);
    // Unlike the two settings above, this one belongs to the whole stack and not to the displayed
    // row.
    vWrap->setChecked(design.stack.verticalWrap);
}

RowSizePage::RowSizePage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    auto* btnSize = add(new ButtonGrid(3));
    btnSize->add("Shorter", "ed-vert-small", doing(sizeRows, shorter));
    btnSize->add("Taller", "ed-vert-big", doing(sizeRows, taller));
    btnSize->add("Fill Row", "ed-maxv-sm", doing(sizeRows, rowHeight));
    btnSize->add("Narrower", "ed-horz-small", doing(sizeRows, narrower));
    btnSize->add("Wider", "ed-horz-big", doing(sizeRows, wider));
    btnSize->add("Own Size", "ed-reset", doing(sizeRows, fitToRow));
    stepSize = addStepSize(*this);
    chkLock = add(new Switch("Lock Aspect Ratio"));
    // The switch only records the flag in the design; no row is resized by turning it on or off.
    connect(chkLock, &Switch::clicked, this,
            taking<bool>([](PantoDesign& edited, bool isOn) { edited.sizeLocked = isOn; }));
    addNote("Nested repeats always fill their row: only equally spaced ones keep a width.");
    // The keys repeat the captions given above, so a renamed control needs its key renamed with
    // it.
    toolTips::explain(
        *this, {{"Own Size", "Reset the panto size"},
                {"Fill Row", "Set panto size to fit to row height."},
                {"Wider", "Grow the patterns horizontally"},
                {"Taller", "Grow the patterns vertically."},
                {"Narrower", "Shrink the patterns horizontally"},
                {"Shorter", "Shrink the patterns vertically"},
                {"Lock Aspect Ratio", "Lock the pattern aspect ratio when growing or shrinking them."}});
}

void RowSizePage::showState() {
    stepSize->setValue(design.stepSize());
    // The lock is offered just for equally spaced rows, which relies on their modes being numbered
    // from equalCenter upwards. Its checked state is still kept up to date while it is hidden.
    chkLock->setVisible(design.displayRow().repMode >= repeatMode::equalCenter);
    chkLock->setChecked(design.sizeLocked);
}

RowMovePage::RowMovePage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    auto* btnMove = add(new ButtonGrid(3));
    btnMove->add("Stagger", "ed-stagger", doing(moveRows, stagger));
    btnMove->add("Up", "ed-moveU", doing(moveRows, up));
    btnMove->add("No Move", "ed-reset", doing(moveRows, noMoves));
    btnMove->add("Left", "ed-moveL", doing(moveRows, left));
    btnMove->add("Down", "ed-moveD", doing(moveRows, down));
    btnMove->add("Right", "ed-moveR", doing(moveRows, right));
    stepSize = addStepSize(*this);
    btnVerticalSpacing = stateButtons::addVerticalSpacing(*this);
    // The choice built by stateButtons reports a position that is cast to VertFit, and showState
    // feeds vertFitMode back as a position. The order of its buttons and of the enum must
    // therefore change together.
    connect(btnVerticalSpacing, &ChoiceGrid::chose, this, taking<int>([](PantoDesign& edited, int index) {
                setVerticalSpacing(edited, static_cast<VertFit>(index));
            }));
    addNote("Rows move up and down only while the fit is free.");
    toolTips::explain(*this, {{"No Move", "Reset the moves."},
                              {"Stagger", "Stagger the panto half a pattern width"},
                              {"Left", "Move the selected panto patterns to the left."},
                              {"Up", "Move the panto up."},
                              {"Right", "Move the panto right."},
                              {"Down", "Move the panto down."}});
}

void RowMovePage::showState() {
    stepSize->setValue(design.stepSize());
    btnVerticalSpacing->setChosen(design.vertFitMode);
}

RowTurnPage::RowTurnPage(const Desk& itsDesk) : DesignerPanel(itsDesk) {
    // H and V must stay the first two buttons, because showState finds them by position to update
    // their caption and picture.
    btnFlip = addGroup("Flip")->add(new ButtonGrid(3));
    btnFlip->add("H", "ed-flip-horz-1", doing(cycleFlips, nextHFlip));
    btnFlip->add("V", "ed-flip-vert-1", doing(cycleFlips, nextVFlip));
    btnFlip->add("No Flips", "ed-flipLbl", doing(cycleFlips, noFlips));
    Panel* rotation = addGroup("Rotate");
    auto* btnRotate = rotation->add(new ButtonGrid(4));
    // Negative angles are clockwise and come first, so they fill the upper line of the four-column
    // grid. For -1 and 15 the button reads "−15°", shows "ed-rot-15cw" and passes -15 to
    // rotateRows.
    for (const int direction : {-1, 1}) {
        for (const int degrees : {1, 5, 15, 45}) {
            const std::string picture = "ed-rot-" + numbers::toText(degrees) + (direction < 0 ? "cw" : "ccw");
            btnRotate->add((direction < 0 ? "−" : "+") + numbers::toText(degrees) + "°", picture,
                           doing(rotateRows, direction * degrees));
        }
    }
    // Here 0 stands for clearing the rotation, not for a turn by no degrees.
    rotation->add(new ButtonGrid(1))->add("No Rotation", "ed-rot-0", doing(rotateRows, 0));
    const auto sentence = [](const std::string& angle, const std::string& way) {
        return (way == "clockwise" ? "Rotate the patterns " : "Rotate patterns ") + angle + ' ' + way + '.';
    };
    toolTips::explain(*this, toolTips::withTurns({{"H", "Flip horizontal"},
                                                  {"V", "Flip vertical"},
                                                  {"No Rotation", "Set the rotation angle to 0."}},
                                                 toolTips::Turn::counterClockwise, sentence));
}

void RowTurnPage::showState() {
    stateButtons::showHFlip(*btnFlip->button(0), design.displayRow().HFlip);
    stateButtons::showVFlip(*btnFlip->button(1), design.displayRow().VFlip);
}
