/*
 * Swaps the sections of a step behind a row of choices, and reads the needle's place for steps
 * that need it.
 */
#include "designers/borders/screen/StepPanel.h"

#include "carriage/control/motors.h"
#include "core/text/numbers.h"
#include "ui/panel/ButtonGrid.h"

namespace borders {

std::vector<Panel*> StepPanel::addSections(std::initializer_list<std::string_view> captions) {
    btnSections = add(new ChoiceGrid(static_cast<int>(captions.size())));
    std::vector<Panel*> sections;
    for (const std::string_view caption : captions) {
        btnSections->add(caption);
        sections.push_back(add(new Panel));
        // The size is 1 after the first push, so the first section alone starts visible.
        sections.back()->setVisible(sections.size() == 1);
    }
    btnSections->setChosen(0);
    connect(btnSections, &ChoiceGrid::chose, this, [this, sections](int chosen) {
        for (Panel* each : sections)
            each->hide();
        sections[chosen]->show();
        Q_EMIT turned();
    });
    return sections;
}

// btnSections is null until addSections has run, so a step without sections must not call this.
int StepPanel::section() const {
    return btnSections->chosen();
}

// take runs before this returns, so callers may capture locals by reference.
void StepPanel::atNeedle(const std::function<void(MyPoint)>& take) {
    const auto place = rvControlPanelProcs::locateNeedle();
    if (!place) return;
    editing.noteMark();
    take({numbers::roundTo(place->x, 3), numbers::roundTo(place->y, 3)});
}

}  // namespace borders
