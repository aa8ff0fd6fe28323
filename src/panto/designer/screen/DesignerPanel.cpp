/*
 * Builds length fields for the designer's pages, so that touches and steps on them reach the
 * handlers that a page hands in.
 */
#include "panto/designer/screen/DesignerPanel.h"

#include "panto/designer/rowEdits.h"
#include "ui/panel/NumberField.h"
#include "ui/toolTips.h"

NumberField* DesignerPanel::addLength(Panel& to, std::string_view caption, std::function<void()> onTouch,
                                      std::function<void(int)> onStep) {
    auto* field = to.add(new NumberField(caption, {.lower = {}, .step = onStep ? 1.0 : 0.0, .unit = "in"}));
    field->onTouch = std::move(onTouch);
    field->onStep = std::move(onStep);
    return field;
}

NumberField* DesignerPanel::addStepSize(Panel& to) {
    const auto cycleStepSize = [](PantoDesign& edited, int direction) {
        const int count = static_cast<int>(PantoDesign::steps.size());
        // Adding the count keeps the index from going below zero: with five sizes, a step down
        // from 0 gives (0 - 1 + 5) % 5 = 4.
        edited.stepIndex = (edited.stepIndex + direction + count) % count;
    };
    NumberField* const field = addLength(to, "Step", doing(rowEdits::chooseStepSize), doing(cycleStepSize));
    toolTips::explainAll(*field, "Set panto growing increment steps.");
    return field;
}
