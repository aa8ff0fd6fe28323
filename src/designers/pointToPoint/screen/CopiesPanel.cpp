/*
 * Builds the controls that select copies and change the size, flip or rotation of the selected
 * ones. Each button's action is wrapped in edit() and calls one method of the design's copies, so
 * the panel keeps no state of the copies itself. The three tools share one place, and the choice
 * above them decides which is visible.
 */
#include "designers/pointToPoint/screen/CopiesPanel.h"

#include "core/text/numbers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Switch.h"

namespace pointToPoint {

CopiesPanel::CopiesPanel(PathDesign& edited) : DesignPanel(edited) {
    auto* btnSelect = addGroup("Select copies")->add(new ButtonGrid(3));
    btnSelect->add("All", "select-all", edit([this] { design.copies.selectAll(true); }));
    btnSelect->add("None", "unselect-all", edit([this] { design.copies.selectAll(false); }));
    btnSelect->add("Alternate", "alternate", edit([this] { design.copies.selectAlternate(); }));

    auto* optPantoTools =
        addGroup("Change them")->add(new ChoiceGrid(3, {{"Size", ""}, {"Flip", ""}, {"Rotate", ""}}));
    // In the same order as the choices above, since the chosen index picks the panel.
    const std::array tools{add(new Panel), add(new Panel), add(new Panel)};
    makeSize(*tools[0]);
    makeFlip(*tools[1]);
    makeRotate(*tools[2]);
    // Holds the array by value, because the connection outlives this constructor.
    const auto showToolPanel = [tools](int chosen) {
        for (Panel* tool : tools)
            tool->setVisible(tool == tools[chosen]);
    };
    connect(optPantoTools, &ChoiceGrid::chose, this, showToolPanel);
    optPantoTools->setChosen(0);
    // Called directly as well, so that the first showing does not depend on setChosen() sending a
    // signal.
    showToolPanel(0);
}

void CopiesPanel::makeSize(Panel& tool) {
    auto* btnSize = tool.add(new ButtonGrid(3));
    auto* chkLock = tool.add(new Switch("Keep the shape"));
    const auto step = [this, chkLock](Copies::Axis axis, int direction) {
        // The switch is read at each press, not when the button is made, so locking takes effect
        // at once.
        return edit([=, this] { design.copies.resize(axis, direction, chkLock->isChecked()); });
    };
    btnSize->add("Wider", "ed-horz-big", step(Copies::horizontal, 1));
    btnSize->add("Taller", "ed-vert-big", step(Copies::vertical, 1));
    btnSize->add("Reset", "ed-reset", edit([this] { design.copies.resetSizes(); }));
    btnSize->add("Narrower", "ed-horz-small", step(Copies::horizontal, -1));
    btnSize->add("Shorter", "ed-vert-small", step(Copies::vertical, -1));
}

void CopiesPanel::makeFlip(Panel& tool) {
    auto* btnFlip = tool.add(new ButtonGrid(3));
    btnFlip->add("Horizontal", "ed-fliph", edit([this] { design.copies.flip(Copies::horizontal); }));
    btnFlip->add("Vertical", "ed-flipv", edit([this] { design.copies.flip(Copies::vertical); }));
    btnFlip->add("Reset", "no-flips", edit([this] { design.copies.resetFlips(); }));
}

void CopiesPanel::makeRotate(Panel& tool) {
    auto* btnRotate = tool.add(new ButtonGrid(4));
    // Four columns put the clockwise steps in the first row and the others in the second.
    for (const int direction : {1, -1}) {
        for (const int degrees : {1, 5, 15, 45}) {
            const std::string step = numbers::toText(degrees);
            btnRotate->add(
                (direction > 0 ? "+" : "−") + step + "°", "ed-rot-" + step + (direction > 0 ? "cw" : "ccw"),
                edit([=, this] { design.copies.rotateSelected(static_cast<float>(direction * degrees)); }));
        }
    }
    // 0 is the reset of rotateSelected(), not a turn by nothing.
    tool.add(new ButtonGrid(1))->add("Reset", {}, edit([this] { design.copies.rotateSelected(0); }));
}

}  // namespace pointToPoint
