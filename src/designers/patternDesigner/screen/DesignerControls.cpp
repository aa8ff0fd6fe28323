/*
 * Binds buttons, fields, grids and panels to values that live elsewhere. Each binding has two
 * halves: a touch writes the value inside perform, and a watcher registered with it copies the
 * value back to the control at showState. The values are held by reference, so they must outlive
 * the controls.
 */
#include "designers/patternDesigner/screen/DesignerControls.h"

#include "designers/patternDesigner/designer.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/panel/Switch.h"
#include "ui/PictureButton.h"

namespace {

// The value is set inside the command, so the undo step and the drawing already see it. An empty
// changed is skipped, as calling it would throw.
template <typename Value>
void change(Value& value, Value to, const DesignerControls::Command& changed) {
    patternDesigner::perform([&] {
        value = to;
        if (changed) changed();
    });
}

}  // namespace

void DesignerControls::showState() const {
    for (const auto& show : shows)
        show();
}

void DesignerControls::bindFlag(QAbstractButton& button, bool& value, const Command& changed) {
    button.setCheckable(true);
    // Qt sends clicked for a touch but not for setChecked, so showing the state does not start
    // another command.
    QObject::connect(&button, &QAbstractButton::clicked, &button,
                     [&value, changed](bool isOn) { change(value, isOn, changed); });
    watch([&button, &value] { button.setChecked(value); });
}

void DesignerControls::addSwitch(Panel& panel, std::string_view caption, bool& value,
                                 const Command& changed) {
    bindFlag(*panel.add(new Switch(caption)), value, changed);
}

template <typename Number>
NumberField* DesignerControls::addNumber(Panel& panel, std::string_view caption, NumberField::Rules rules,
                                         Number& value, Command changed) {
    NumberField* const field = panel.add(new NumberField(caption, std::move(rules)));
    // The field works in doubles; for an int the cast drops the fraction, so 2.7 would become 2.
    QObject::connect(field, &NumberField::changed, field,
                     [&value, changed](double to) { change(value, static_cast<Number>(to), changed); });
    watch([field, &value] { field->setValue(value); });
    return field;
}

// The body of the template stands in this file, so each number type used elsewhere has to be
// instantiated here or it will not link.
template NumberField* DesignerControls::addNumber(Panel&, std::string_view, NumberField::Rules, int&,
                                                  Command);
template NumberField* DesignerControls::addNumber(Panel&, std::string_view, NumberField::Rules, double&,
                                                  Command);

void DesignerControls::bindChoice(ChoiceGrid& grid, const std::function<int()>& chosen,
                                  std::function<void(int)> choose) {
    QObject::connect(&grid, &ChoiceGrid::chose, &grid,
                     [choose](int index) { patternDesigner::perform([&] { choose(index); }); });
    watch([&grid, chosen] { grid.setChosen(chosen()); });
}

Panel* DesignerControls::addPart(Panel& panel, const std::function<bool()>& isShown) {
    Panel* const part = panel.add(new Panel);
    // Hidden until the first showState asks isShown, so it does not flash up while the panel is
    // being built.
    part->hide();
    watch([part, isShown] { part->setVisible(isShown()); });
    return part;
}
