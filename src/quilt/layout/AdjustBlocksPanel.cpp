/*
 * Turns touches on buttons into operations on the selected blocks. The constructor builds one
 * panel for each of the four tools and a row for the step size, and setMRVtoolsVisibility then
 * keeps a single tool open. Most buttons hold a small function from sending or stepping, which
 * passes an operation and an amount to applyToSelectedBlocks. The step sizes and the proportions
 * lock live in the shared tools and not in this page, so they outlast a change of selection. The
 * way back is showBlock, which writes the rotation of a block into its note.
 */
#include "quilt/layout/AdjustBlocksPanel.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "quilt/blocks/blockCommands.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"
#include "ui/touchStyle.h"

#include <QLabel>

using namespace QuiltCtl;

namespace {

// A name stands at its step level less one, so Medium, at index 2, is level 3. The names are
// joined with commas for the choice dialog, so a name with a comma in it would make that list
// ambiguous.
constexpr std::array<std::string_view, 5> stepNames{"tiny", "small", "Medium", "BIG", "JUMBO"};

// The operation and the value are copied into the function, because the parameters are gone by the
// time a button is touched. Operations that need no amount are sent with 0.
std::function<void()> sending(Operation operation, float value = 0) {
    return [=] { applyToSelectedBlocks(operation, value); };
}

/// By the step as it is when the button is touched.
std::function<void()> stepping(Operation operation, float direction, float Tools::*step) {
    // The member pointer picks the step but does not read it yet. With a scaleStep of 0.5 at the
    // time of the touch, a direction of -1 sends -0.5.
    return [=] { applyToSelectedBlocks(operation, direction * tools.*step); };
}

// Needs a stepLevel from 1 to 5: level 1 gives "tiny" and level 5 "JUMBO". Outside that range, at
// throws std::out_of_range.
QString stepName() {
    return displayText(stepNames.at(static_cast<std::size_t>(tools.stepLevel - 1)));
}

}  // namespace

// The choices are listed in the order of the enum Tool, because the index that the grid reports is
// used directly as an index into fraMrvTools. Moving one means moving the other.
AdjustBlocksPanel::AdjustBlocksPanel()
    : optMrvTools(add(new ChoiceGrid(
          4,
          {{"Size", "ed-size"}, {"Move", "ed-move"}, {"Flip", "ed-flip-sm"}, {"Rotate", "ed-rotate-sm"}}))) {
    // The loop variable is a reference to the array element, so the new panel is stored there. The
    // four make functions below need these pointers.
    for (Panel*& panel : fraMrvTools)
        panel = add(new Panel);
    makeSizing(*fraMrvTools[size]);
    makeMoving(*fraMrvTools[move]);
    makeFlipping(*fraMrvTools[flip]);
    makeRotating(*fraMrvTools[rotate]);
    // Must run before setMRVtoolsVisibility, which shows or hides fraStepSize; until this call
    // that pointer is null.
    makeStepSize();
    connect(optMrvTools, &ChoiceGrid::chose, this, &AdjustBlocksPanel::setMRVtoolsVisibility);
    // Nothing has been chosen yet, so the first tool is opened by hand. Without this call all four
    // panels would stand open below each other.
    setMRVtoolsVisibility(size);
    toolTips::explain(*this, {{"Size", "Display sizing tools."},
                              {"Move", "Display move tools."},
                              {"Flip", "Display flip tools."},
                              {"Rotate", "Display rotation tools."},
                              {"Step Size", "Set size/move step size"}});
}

// The grid has three columns: the first row works across the block, the second down it. Only the
// four buttons that shrink or grow read the scale step; the others send an operation without an
// amount.
void AdjustBlocksPanel::makeSizing(Panel& panel) {
    auto* btnStretch = panel.add(new ButtonGrid(3));
    btnStretch->add("Narrower", "ed-horz-small", stepping(Operation::scaleAcrossBy, -1, &Tools::scaleStep));
    btnStretch->add("Wider", "ed-horz-big", stepping(Operation::scaleAcrossBy, 1, &Tools::scaleStep));
    btnStretch->add("Fill Width", "maxh", sending(Operation::stretchAcross));
    btnStretch->add("Shorter", "ed-vert-small", stepping(Operation::scaleDownBy, -1, &Tools::scaleStep));
    btnStretch->add("Taller", "ed-vert-big", stepping(Operation::scaleDownBy, 1, &Tools::scaleStep));
    btnStretch->add("Fill Height", "maxv", sending(Operation::stretchDown));
    btnStretch->add("Reset", "size-sm", sending(Operation::resetScales));
    // An empty cell in the middle of the last row, so that By Ends stands in the column of the two
    // Fill buttons.
    btnStretch->skip();
    btnStretch->add("By Ends", "by ends", sending(Operation::stretchEndToEnd));
    auto* chkARLock = panel.add(new Switch("Keep proportions"));
    chkARLock->setChecked(tools.aspectLock);
    // Only the shared flag changes here and no operation is sent, so turning the switch does not
    // resize a block by itself.
    connect(chkARLock, &Switch::clicked, this, [](bool isOn) { tools.aspectLock = isOn; });
    // The tips are given for this panel and not for the whole page, since each of the four tools
    // has a Reset button with a text of its own.
    toolTips::explain(panel,
                      {{"Reset", "Reset pattern size."},
                       {"Narrower", "Shrink pattern horizontally"},
                       {"Wider", "Grow pattern horizontally"},
                       {"Shorter", "Shrink pattern vertically"},
                       {"Taller", "Grow pattern vertically"},
                       {"By Ends", "Stretch pattern end points to width of block."},
                       {"Fill Width", "Stretches pattern to fill block horizontally"},
                       {"Fill Height", "Stretches pattern to fill block vertically"},
                       {"Keep proportions", "Locks aspect ratio of pattern while it is being sized."}});
}

// The skipped cells put the arrows in a cross around Reset. Right and down are positive: with a
// moveStep of 0.25, Up sends -0.25 and Down 0.25.
void AdjustBlocksPanel::makeMoving(Panel& panel) {
    auto* btnScoot = panel.add(new ButtonGrid(3));
    btnScoot->skip();
    btnScoot->add("Up", "ed-moveU", stepping(Operation::nudgeDownBy, -1, &Tools::moveStep));
    btnScoot->skip();
    btnScoot->add("Left", "ed-moveL", stepping(Operation::nudgeAcrossBy, -1, &Tools::moveStep));
    btnScoot->add("Reset", "move-lg", sending(Operation::resetNudges));
    btnScoot->add("Right", "ed-moveR", stepping(Operation::nudgeAcrossBy, 1, &Tools::moveStep));
    btnScoot->skip();
    btnScoot->add("Down", "ed-moveD", stepping(Operation::nudgeDownBy, 1, &Tools::moveStep));
    toolTips::explain(panel, {{"Reset", "Reset moves."},
                              {"Left", "Move selected patterns left."},
                              {"Right", "Move selected patterns right."},
                              {"Down", "Move selected patterns down."},
                              {"Up", "Move selected patterns up."}});
}

void AdjustBlocksPanel::makeFlipping(Panel& panel) {
    auto* btnFlip = panel.add(new ButtonGrid(3));
    btnFlip->add("Horizontal", "ed-fliph", sending(Operation::flipAcross));
    btnFlip->add("Vertical", "ed-flipv", sending(Operation::flipDown));
    btnFlip->add("Reset", "no-flips", sending(Operation::resetFlips));
    toolTips::explain(
        panel,
        {{"Reset", "Reset flips."}, {"Horizontal", "Flip horizontally."}, {"Vertical", "Flip vertically."}});
}

// Counterclockwise is the positive direction for every turn on this panel. The buttons fill two
// rows of four, the counterclockwise row first because the outer loop begins with false.
void AdjustBlocksPanel::makeRotating(Panel& panel) {
    auto* btnRotate = panel.add(new ButtonGrid(4));
    for (const bool isClockwise : {false, true}) {
        for (const int degrees : {1, 5, 15, 45}) {
            const std::string number = numbers::toText(degrees);
            // Caption, picture and amount all come from the same two loop variables. For 15
            // degrees clockwise they are "−15°", "ed-rot-15cw" and -15.
            btnRotate->add(
                (isClockwise ? "−" : "+") + number + "°", "ed-rot-" + number + (isClockwise ? "cw" : "ccw"),
                sending(Operation::rotateBy, static_cast<float>(isClockwise ? -degrees : degrees)));
        }
    }
    auto* quarters = panel.add(new ButtonGrid(3));
    quarters->add("Rotate CCW", R"(FullFill\rotm90)", sending(Operation::rotateBy, 90));
    quarters->add("Reset", "ed-rot-0", sending(Operation::resetRotation));
    quarters->add("Rotate CW", R"(FullFill\rotp90)", sending(Operation::rotateBy, -90));
    // The note begins empty and gets its text in showBlock.
    lblRotateDeg = panel.addNote({});
    const auto sentence = [](const std::string& angle, const std::string& way) {
        return "Rotate " + angle + ' ' + way + '.';
    };
    toolTips::explain(panel, toolTips::withTurns({{"Reset", "Set rotation to 0 degrees."}},
                                                 toolTips::Turn::counterClockwise, sentence));
}

// The step can be changed in two ways: the picture button moves one level on, the button with the
// value opens a list. Both end in setStepLevel, so the caption stays in keeping with the level.
void AdjustBlocksPanel::makeStepSize() {
    auto* btnStepSize = new PictureButton("Step Size");
    ImageLoader::loadPic(*btnStepSize, "ed-step");
    connect(btnStepSize, &PictureButton::clicked, this, [this] { setStepLevel(tools.stepLevel + 1); });
    lblQuiltStepSize = new PictureButton;
    lblQuiltStepSize->setText(stepName());
    setLook(lblQuiltStepSize, "value");
    connect(lblQuiltStepSize, &PictureButton::clicked, this, [this] {
        // An answer that is not one of the names makes find return end, and the level stays as it
        // was. "BIG" is found at index 3 and gives level 4.
        const auto chosen = std::ranges::find(
            stepNames, Utils::showChoiceDialog(text::join(stepNames, ","), "Select Step Size"));
        if (chosen != stepNames.end()) setStepLevel(static_cast<int>(chosen - stepNames.begin()) + 1);
    });
    for (PictureButton* button : {btnStepSize, lblQuiltStepSize})
        button->setFixedHeight(48);
    fraStepSize = add(new Panel);
    fraStepSize->addRow({btnStepSize, lblQuiltStepSize});
}

// The caption is read back from tools.stepLevel and not made from the argument, because a touch at
// level 5 asks for 6, for which stepNames has no name.
void AdjustBlocksPanel::setStepLevel(int level) {
    Defines::setQuiltStepSize(level);
    lblQuiltStepSize->setText(stepName());
}

// Called by the constructor as well as by the grid, hence setChosen: at the first call no touch
// has marked a choice.
void AdjustBlocksPanel::setMRVtoolsVisibility(int tool) {
    optMrvTools->setChosen(tool);
    // Hiding all of them first saves keeping a record of the tool that was open before.
    for (Panel* panel : fraMrvTools)
        panel->hide();
    fraMrvTools.at(static_cast<std::size_t>(tool))->show();
    // Only the sizing and moving buttons use a step; flips have no amount and turns carry their
    // own degrees.
    fraStepSize->setVisible(tool == size || tool == move);
}

void AdjustBlocksPanel::showBlock(const Block& block) {
    lblRotateDeg->setText(displayText("Rotation: " + numbers::toText(block.rotate) + "°"));
}
