/*
 * Sets the area of the fill and the number of its rows and columns. The buttons and fields change
 * fill.grid and then have the screen render the fill, which comes back through showFill with the
 * counts that the grid really holds. The corner buttons take their place from the mark in the
 * drawing.
 */
#include "service/fullFillScreen/SizePanel.h"

#include "core/text/numbers.h"
#include "service/fullFillScreen/FillView.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"

namespace fill {

SizePanel::SizePanel(FullFill& design, FillScreen& owner, const FillView& view) : StepPanel(design, owner) {
    auto* btnSize = addGroup("Size")->add(new ButtonGrid(3));
    btnSize->add("Safe Area", R"(FullFill\FullFillSafeArea)", [this] {
        fill.grid.setFillToSafeArea();
        screen.renderFill();
    });
    // The touch is read at the click, not when the button is made. Only this corner moves; the
    // opposite one is passed on unchanged.
    btnSize->add("Top Left", R"(FullFill\FullFillTopLeft)", [this, &view] {
        fill.grid.setArea(view.touchPoint(), fill.grid.fillBottomRight());
        screen.renderFill();
    });
    btnSize->add("Bottom Right", R"(FullFill\FullFillBtmRgt)", [this, &view] {
        fill.grid.setArea(fill.grid.fillTopLeft(), view.touchPoint());
        screen.renderFill();
    });

    Panel& cells = *addGroup("Cells");
    lblRows =
        addCount(cells, "Rows", "Enter the number of rows", &FillGrid::mostRows, &FillGrid::setRowCount);
    lblCols = addCount(cells, "Columns", "Enter the number of Columns", &FillGrid::mostCols,
                       &FillGrid::setColCount);
    auto* btnAutoFill = cells.add(new Switch("auto fill"));
    btnAutoFill->setChecked(fill.grid.autoFill);
    // The switch only stores the choice and renders nothing by itself.
    connect(btnAutoFill, &Switch::clicked, this, [this](bool isOn) { fill.grid.autoFill = isOn; });
    addNote("With auto fill, rows and columns follow each other, so that the cells stay square.");
}

// Rows and columns share this code, and the member pointers tell which limit is read and which
// count is set.
NumberField* SizePanel::addCount(Panel& group, const char* title, const char* instruction,
                                 int (FillGrid::*most)() const, void (FillGrid::*set)(int)) {
    auto* field = group.add(new NumberField(title, {.lower = 1, .step = 1, .decimals = 0}));
    const auto setCount = [this, set](double count) {
        (fill.grid.*set)(numbers::toInt32(count));
        screen.renderFill();
    };
    connect(field, &NumberField::changed, this, setCount);
    // The upper limit is asked from the grid at each touch, because the field itself is given only
    // a lower one.
    field->onTouch = [=, this] {
        const std::string count = Utils::showKeypadInput(
            title, "", "integer", numbers::toText((fill.grid.*most)()), "1", instruction);
        // An empty answer leaves the count as it is.
        if (!count.empty()) setCount(numbers::toDouble(count));
    };
    return field;
}

// Both counts are read back each time, since with auto fill a change of one can change the other.
void SizePanel::showFill() {
    lblRows->setValue(fill.grid.rowCount());
    lblCols->setValue(fill.grid.colCount());
}

}  // namespace fill
