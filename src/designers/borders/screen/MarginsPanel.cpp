/*
 * Turns two number fields into the outer and inner margin of the border's strip. An entry goes
 * into the design through editing.change, and showDesign carries the design's values back into the
 * fields.
 */
#include "designers/borders/screen/MarginsPanel.h"

#include "core/text/numbers.h"
#include "ui/panel/NumberField.h"

namespace borders {

MarginsPanel::MarginsPanel(BorderEditing& itsEditing)
    : StepPanel(itsEditing),
      numOuter(addMargin("Outer", &borderLines::outerMargin)),
      numInner(addMargin("Inner", &borderLines::innerMargin)) {
    addNote("The outer margin also keeps the stitches from both ends: leave room there for the binding.");
}

NumberField* MarginsPanel::addMargin(const char* caption, float borderLines::*margin) {
    auto* field = add(
        new NumberField(caption, {.step = 0.125, .unit = "in", .title = caption + std::string(" Margin")}));
    connect(field, &NumberField::changed, this, [this, margin](double inches) {
        editing.change([&](BorderDesign& changed) { changed.bLines.*margin = static_cast<float>(inches); });
    });
    return field;
}

void MarginsPanel::showDesign() {
    const borderLines& strip = design().bLines;
    for (NumberField* field : {numOuter, numInner})
        field->setLimits(0, std::max(0.0, numbers::roundTo(double{strip.getMarginLimit()}, 3)));
    numOuter->setValue(strip.outerMargin);
    numInner->setValue(strip.innerMargin);
}

}  // namespace borders
