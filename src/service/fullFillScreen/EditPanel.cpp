/*
 * Builds the editing step of the fill screen: a tab of fixed edits, a tab of random ones and a bar
 * for selecting cells. The buttons change fill.edits first; after that the screen renders the fill
 * anew, or the view draws only the selection marks. Entering the step clears earlier edits, and
 * showFill brings the flip switches back in line with the stored chances.
 */
#include "service/fullFillScreen/EditPanel.h"

#include "core/program/developerSettings.h"
#include "service/fullFillScreen/FillView.h"
#include "service/fullFillScreen/RangeBar.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"

#include <QHBoxLayout>

namespace fill {

namespace {

// A template because the two tables of buttons differ only in the enum that says what a button
// does. As a plain aggregate it can be written in braces.
template <typename Action>
struct Button {
    const char* caption;
    const char* picture;
    Action action;
};

std::string pictureOf(const char* name) {
    return std::string(R"(FullFill\)") + name;
}

}  // namespace

EditPanel::EditPanel(FullFill& design, FillScreen& owner, FillView& drawing)
    : StepPanel(design, owner), view(drawing) {
    radTabEdit = add(new ChoiceGrid(2, {{"EZ Edit", ""}, {"Random", ""}}));
    connect(radTabEdit, &ChoiceGrid::chose, this, &EditPanel::showEditTab);
    fraEzEdit = add(makeEzEdit());
    fraRandom = add(makeRandom());
    // Unlike the pages of the two tabs, the bar is not added to this panel; it is only kept in
    // fraSelect, to be placed elsewhere.
    fraSelect = makeSelectBar();
    // Read once, while the panel is built: changing the mode later neither adds nor removes the
    // button on a panel that exists. Whatever all users need has to stand above this line.
    if (!developerSettings::state.developmentMode) return;
    add(new ButtonGrid(1))->add("Edit Boxes", "", [this] {
        fill.edits.clearAllEdits();
        screen.renderFill();
        // Drawn last, when the fill has been rendered without its edits.
        view.drawEditBoxes();
    });
}

QWidget* EditPanel::makeSelectBar() {
    using enum CellEdits::Selection;
    auto* selections = new Panel("Select");
    auto* btnSelect = selections->add(new ButtonGrid(8));
    for (const auto& button :
         std::initializer_list<Button<CellEdits::Selection>>{{"All", "all", all},
                                                             {"None", "none", none},
                                                             {"Checkers", "checkers", checkers},
                                                             {"Opposite", "opposite", opposite},
                                                             {"Rows", "rows", rows},
                                                             {"Cols", "cols", cols},
                                                             {"hHlf", "hhalf", hHalf},
                                                             {"vHlf", "vhalf", vHalf}}) {
        // The selection is captured as a value, since the table it comes from is gone after the
        // loop, long before a click.
        btnSelect->add(button.caption, pictureOf(button.picture), [this, selection = button.action] {
            fill.edits.selectCells(selection);
            // Selecting changes no cell, so new marks are enough and the fill is not rendered.
            view.drawSelectionMarks();
        });
    }

    auto* modes = new Panel("Select Mode:");
    auto* btnPickMode = modes->add(new ChoiceGrid(3, {{"Sngle", R"(FullFill\singlemode)"},
                                                      {"Row", R"(FullFill\rowmode)"},
                                                      {"Col", R"(FullFill\colmode)"}}));
    btnPickMode->setChosen(0);
    // The number of the choice is cast straight to PickMode, so the captions above must follow the
    // order of that enum.
    connect(btnPickMode, &ChoiceGrid::chose, this,
            [this](int mode) { fill.edits.pickMode = static_cast<CellEdits::PickMode>(mode); });

    auto* bar = new QWidget;
    bar->setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    auto* row = new QHBoxLayout(bar);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(16);
    // The eight selection buttons get 10 parts of the spare width and the three modes get 3.
    row->addWidget(selections, 10);
    row->addWidget(modes, 3);
    return bar;
}

QWidget* EditPanel::makeEzEdit() {
    using enum CellEdits::EzEdit;
    auto* btnEZflip = new ButtonGrid(2);
    for (const auto& button :
         std::initializer_list<Button<CellEdits::EzEdit>>{{"FlipH", "ed-fliph", flipH},
                                                          {"FlipV", "ed-flipv", flipV},
                                                          {"Rotate -90", "rotm90", rotateLeft},
                                                          {"Rotate 90", "rotp90", rotateRight},
                                                          {"Reset Flips", "flipReset", resetFlips},
                                                          {"Reset Rotate", "rot0", resetRotate},
                                                          {"Shuffle", "randomize", random}}) {
        btnEZflip->add(button.caption, pictureOf(button.picture), [this, edit = button.action] {
            fill.edits.apply(edit);
            screen.renderFill();
        });
    }
    return btnEZflip;
}

QWidget* EditPanel::makeRandom() {
    // Refers to the design's own chances. The handlers of the switches write through this
    // reference at each click, so the design must outlive the panel.
    CellEdits::Chances& chances = fill.edits.chances;
    auto* panel = new Panel;
    panel->add(new RangeBar("Rotate Range:", chances.rotateRange));
    panel->add(new RangeBar("Size Range:", chances.sizeRange));
    btnHflipRnd = new Switch("hflip");
    btnVflipRnd = new Switch("vflip");
    connect(btnHflipRnd, &Switch::clicked, this, [&chances](bool isOn) { chances.randomHflip = isOn; });
    connect(btnVflipRnd, &Switch::clicked, this, [&chances](bool isOn) { chances.randomVflip = isOn; });
    panel->addGroup("Flips:")->addRow({btnHflipRnd, btnVflipRnd});
    // The switches above only store their setting; the cells change when this button is pressed.
    panel->add(new ButtonGrid(1))->add("Rndm All", pictureOf("randomize"), [this] {
        fill.edits.randomizeAll();
        screen.renderFill();
    });
    return panel;
}

// Starts on the first tab with no edits, and renders afterwards so that the drawing shows the
// cleared state.
void EditPanel::enter() {
    showEditTab(0);
    fill.edits.clearAllEdits();
    screen.renderFill();
}

void EditPanel::showEditTab(int tab) {
    // Also called from enter, where no click has marked the tab, so the choice is set here along
    // with the page.
    radTabEdit->setChosen(tab);
    fraEzEdit->setVisible(tab == 0);
    fraRandom->setVisible(tab == 1);
}

void EditPanel::showFill() {
    btnHflipRnd->setChecked(fill.edits.chances.randomHflip);
    btnVflipRnd->setChecked(fill.edits.chances.randomVflip);
    // The ranges are not set here as the switches are; the page is only asked to repaint itself.
    fraRandom->update();
}

}  // namespace fill
