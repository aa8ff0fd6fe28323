/*
 * Three pages that set how a pattern fills the selected blocks: by repeats, by triangles and by
 * ripples along two edges. Their controls send numbers as operations and keep no settings of the
 * blocks, which come back through showBlock when it is given a block to show. Repeats and
 * triangles read the same NestMode, so a block is in one of their modes at a time. The tie between
 * the ripple counts is the exception: it lives in the shared tools and not in a block.
 */
#include "quilt/layout/fillPanels.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "quilt/blocks/blockCommands.h"
#include "quilt/blocks/blockSelection.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"
#include "ui/touchStyle.h"

#include <QLabel>

using namespace QuiltCtl;

namespace {

// The place of Nested in optFill. The first two places are also the mode numbers that are sent,
// while this one stands for two modes.
constexpr int nestedOption = 2;

void askAndSend(Operation operation, std::string_view title, std::string_view most) {
    const std::string answer = Utils::showKeypadInput(title, {}, "integer", most, "1");
    // An empty answer sends nothing, so the blocks keep the number they have.
    if (!answer.empty()) applyToSelectedBlocks(operation, numbers::toFloat(answer));
}

}  // namespace

// Repeats

RepeatPanel::RepeatPanel()
    : txtRowFill(add(new NumberField("Count", {.lower = 1, .step = 1, .decimals = 0}))),
      optFill(add(new ChoiceGrid(
          3, {{"Centered", "equal-distance"}, {"To Edges", "equal-ends"}, {"Nested", "continuous"}}))),
      chkNextByEnds(add(new Switch("Nest by ends"))),
      lblOverlay(addNote("Warning: When not Nested, patterns that have the same width as their block are "
                         "placed on top of each other!")) {
    setLook(lblOverlay, "alert");
    // A touch on the field opens the keypad, while changes made on the field itself arrive through
    // the changed signal. Both send the same operation.
    txtRowFill->onTouch = [] { askAndSend(Operation::repeatCount, "Pattern Repeat Count", "1000"); };
    connect(txtRowFill, &NumberField::changed, this,
            [](double count) { applyToSelectedBlocks(Operation::repeatCount, static_cast<float>(count)); });
    connect(optFill, &ChoiceGrid::chose, this, &RepeatPanel::chooseFill);
    // Turning the switch also chooses Nested, whatever was chosen before. In Qt clicked is not
    // emitted by setChecked, so showBlock can set the switch without sending anything.
    connect(chkNextByEnds, &Switch::clicked, this, [this] { chooseFill(nestedOption); });
    toolTips::explain(*this, {{"Count", "Pattern repeat number"},
                              {"Count +", "Increment pattern repetitions."},
                              {"Count -", "Decrement pattern repetitions"},
                              {"Centered", "Select to center patterns within block"},
                              {"To Edges", "Select to center patterns, out to block edges."},
                              {"Nested", "Select pattern nesting mode"},
                              {"Nest by ends", "Select whether to nest by ends."}});
}

// The switch matters only for Nested: option 2 becomes nestedByEnds or nested, while options 0 and
// 1 are sent as they are.
void RepeatPanel::chooseFill(int option) {
    const int nesting = chkNextByEnds->isChecked() ? Block::nestedByEnds : Block::nested;
    applyToSelectedBlocks(Operation::fillMode, static_cast<float>(option == nestedOption ? nesting : option));
}

void RepeatPanel::showBlock(const Block& block) {
    // The field counts from 1, so a block with a lower quantity is shown as 1.
    txtRowFill->setValue(std::max(block.Qty, 1));
    // Block::nested is turned into its place in the grid; other modes are handed on by their own
    // number.
    optFill->setChosen(block.NestMode == Block::nested ? nestedOption : block.NestMode);
    chkNextByEnds->setChecked(block.NestMode == Block::nestedByEnds);
    // The check takes no argument, so the warning does not depend on the block passed in here
    // alone.
    lblOverlay->setVisible(overLayWarningCheck());
}

// Triangles

TrianglePanel::TrianglePanel()
    : btnTriangles(add(new ChoiceGrid(3, {{"Diagonal 1", "Tabs Diagonal 1"},
                                          {"Diagonal 2", "Tabs Diagonal 2"},
                                          {"Criss Cross", "Tabs Criss Cross"}}))) {
    connect(btnTriangles, &ChoiceGrid::chose, this, [](int index) {
        // The index is added to diagonal1, and showBlock subtracts it again. This needs diagonal1,
        // diagonal2 and crissCross to be consecutive and in the order of the buttons.
        applyToSelectedBlocks(Operation::triangles, static_cast<float>(Block::diagonal1 + index));
    });
    // All the switches begin with the same text, the one the tooltips below use; showBlock gives
    // them their names later.
    for (std::size_t i = 0; i < optTriDraw.size(); ++i) {
        Switch* const box = optTriDraw.at(i) = add(new Switch("Triangle"));
        // Switch i stands for bit i of the TriangleMode, so the four send 1, 2, 4 and 8. The index
        // is copied, as the loop is over when the switch is clicked.
        connect(box, &Switch::clicked, this, [i](bool isOn) { switchTriangle(1 << i, isOn); });
    }
    add(new ButtonGrid(1))->add("All Triangles", "reset-long", [] {
        applyToSelectedBlocks(Operation::allTriangles);
    });
    addNote("For a whole block again, choose a spacing on the Repeat page.");
    toolTips::explain(*this, {{"Diagonal 1", "Select 'slant up' diagonal triangles."},
                              {"Diagonal 2", "Select 'slant down' diagonal triangles."},
                              {"Criss Cross", "Select 'Criss Cross' triangles."},
                              {"Triangle", "Enables/Disables triangle in selected blocks"},
                              {"All Triangles", "Enables all triangles in selected blocks"}});
}

void TrianglePanel::showBlock(const Block& block) {
    using Names = std::array<std::string_view, 4>;
    // Place i in a row names the triangle of bit i, and an empty name means that the layout has no
    // such triangle.
    constexpr std::array namesOfLayouts{Names{"Upper left", "", "Lower right", ""},
                                        Names{"", "Upper right", "", "Lower left"},
                                        Names{"Top", "Right", "Bottom", "Left"}};
    const int layout = block.NestMode - Block::diagonal1;
    // A block without triangles gives a number below 0 or above 2. layout stays signed for this
    // test, and only after it is used as an index.
    const bool hasTriangles = layout >= 0 && layout < std::ssize(namesOfLayouts);
    btnTriangles->setChosen(layout);
    for (std::size_t i = 0; i < optTriDraw.size(); ++i) {
        const std::string_view name =
            hasTriangles ? namesOfLayouts.at(static_cast<std::size_t>(layout)).at(i) : "";
        optTriDraw.at(i)->setText(displayText(name));
        optTriDraw.at(i)->setVisible(!name.empty());
        // The shift binds tighter than the &. A TriangleMode of 5 is 101 in binary, so switches 0
        // and 2 are on, which for Diagonal 1 are Upper left and Lower right.
        optTriDraw.at(i)->setChecked((block.TriangleMode >> i & 1) != 0);
    }
}

// Ripples

struct RipplePanel::EdgeRules {
    std::string name;
    // What differs between the two edges, so that makeEdge can build both. waves sets a count
    // outright, wavesBy changes it by an amount.
    Operation shape, waves, wavesBy, invert;
};

RipplePanel::RipplePanel() {
    top = makeEdge(
        {"Top", Operation::topEnvelope, Operation::topWaves, Operation::topWavesBy, Operation::invertTop});
    bottom = makeEdge({"Bottom", Operation::bottomEnvelope, Operation::bottomWaves, Operation::bottomWavesBy,
                       Operation::invertBottom});
    chkBtmEn = add(new Switch("Bottom count follows top"));
    chkBtmEn->setChecked(tools.bottomFollowsTop);
    connect(chkBtmEn, &Switch::clicked, this, [](bool isOn) { tools.bottomFollowsTop = isOn; });
    add(new ButtonGrid(1))->add("Reset Ripples", "re-initialize", [this] {
        // The assignment puts false in the flag and in the switch at once. setChecked emits no
        // clicked, so the flag would otherwise stay on, and it has to be off before the ripples
        // are reset.
        chkBtmEn->setChecked(tools.bottomFollowsTop = false);
        applyToSelectedBlocks(Operation::resetRipples);
    });
    toolTips::explain(*this, {{"Top", "Ripple Count, the number of ripples across entire top row"},
                              {"Top -", "Decrement the number of top-edge ripples."},
                              {"Top +", "Increment the number of top-edge ripples."},
                              {"Top upside down", "Vertically flip top rippling"},
                              {"Bottom", "Ripple Count, the number of ripples across entire bottom row"},
                              {"Bottom -", "Decrement the number of bottom ripples."},
                              {"Bottom +", "Increment the number of bottom ripples."},
                              {"Bottom upside down", "Vertically flip bottom rippling"},
                              {"Bottom count follows top", "Locks bottom ripple count number to top"},
                              {"Reset Ripples", "Resets ripples"}});
}

// Builds the controls of one edge and adds them to the page. The returned Edge holds pointers to
// them, which showBlock uses later.
RipplePanel::Edge RipplePanel::makeEdge(const EdgeRules& rules) {
    const Edge edge{.optEnv = new ChoiceGrid(5),
                    .txtReps = new NumberField(rules.name, {.lower = 0.5, .step = 0.5}),
                    .chkInv = new Switch(rules.name + " upside down")};
    for (QWidget* control : std::initializer_list<QWidget*>{edge.txtReps, edge.optEnv, edge.chkInv})
        add(control);
    // The place in this list is the number of the shape, from 0 for normal to 4 for arches; it is
    // sent on a choice and expected by Edge::show. The names also pick the pictures.
    for (const std::string shape : {"normal", "zigzag", "hills", "valleys", "arches"}) {
        PictureButton* const button = edge.optEnv->add({}, shape);
        // The buttons have no caption, so the name is set separately for screen readers.
        button->setAccessibleName(displayText(rules.name + ' ' + shape));
        button->setToolTip(displayText("Set " + text::lowerCase(rules.name) + "-edge ripple to " +
                                       (shape == "zigzag" ? "zig zag" : shape) + '.'));
    }
    connect(edge.optEnv, &ChoiceGrid::chose, this,
            [rules](int shape) { applyToSelectedBlocks(rules.shape, static_cast<float>(shape)); });
    // The keypad takes whole numbers; halves are reached with the step buttons.
    edge.txtReps->onTouch = [rules] { askAndSend(rules.waves, "Enter number of repetitions", "200"); };
    // Sends the difference and not the value in the field: a way of -1 gives -0.5.
    edge.txtReps->onStep = [rules](int way) {
        applyToSelectedBlocks(rules.wavesBy, 0.5F * static_cast<float>(way));
    };
    connect(edge.chkInv, &Switch::clicked, this,
            [rules](bool isOn) { applyToSelectedBlocks(rules.invert, isOn); });
    return edge;
}

void RipplePanel::Edge::show(int shape, float waves, int inversion) const {
    optEnv->setChosen(shape);
    txtReps->setValue(waves);
    // A block stores the inversion as a sign, with -1 for upside down, while the switch sends 0 or
    // 1.
    chkInv->setChecked(inversion == -1);
}

// chkBtmEn is left alone, since its setting does not belong to a block.
void RipplePanel::showBlock(const Block& block) {
    top.show(block.ENVT, block.RepT, block.InvT);
    bottom.show(block.ENVB, block.RepB, block.InvB);
}
