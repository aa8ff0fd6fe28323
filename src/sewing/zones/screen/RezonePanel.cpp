/*
 * Lets the quilter choose the zone or row to begin with and has the height that is left measured.
 * Both inputs pass through select(), which stores the start, brings the controls in line with it
 * and emits startChanged(). Heights pass through setRemaining(), so the stored value and its label
 * change together.
 */
#include "sewing/zones/screen/RezonePanel.h"

#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "ui/displayText.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QLabel>

using rezoning::Start;

RezonePanel::RezonePanel() {
    Panel* const where = addGroup("1. Where to begin");
    radByZone = where->add(new ChoiceGrid(2, {{"By Zone", ""}, {"By Row", ""}}));
    connect(radByZone, &ChoiceGrid::chose, this, [this](int by) { select({static_cast<Start::By>(by), 0}); });

    numStart = where->add(new NumberField("Zone Number", {.lower = 1, .step = 1, .decimals = 0}));
    connect(numStart, &NumberField::changed, this, [this](double number) {
        // The field counts from 1 and the index from 0: number 3 becomes index 2, and select()
        // shows it as 3 again.
        select({from.by, numbers::toInt32(number) - 1});
    });

    Panel* const space = addGroup("2. How much room is left");
    space->add(new QLabel(displayText("Move the machine all the way back.")));
    space->add(new ButtonGrid(1))->add("Measure Remaining Space", R"(zone\measureSpace)", [this] {
        // When no height comes back, the former one and its label stay.
        if (const auto height = rezoning::measureRemainingSpace()) setRemaining(*height);
    });
    lblRemaining = space->add(new QLabel);

    auto* answers = addGroup("3. Rezone the stitching")->add(new ButtonGrid(2));
    answers->add("Cancel", R"(MsgBoxImages\Cancel)", [this] { Q_EMIT cancelled(); });
    setLook(answers->add("OK", R"(MsgBoxImages\OK)", [this] { Q_EMIT confirmed(); }), "primary");
    // Has to come last, because setRemaining() writes to lblRemaining.
    forgetHeight();
}

void RezonePanel::begin() {
    select({from.by, 0});
}

void RezonePanel::forgetHeight() {
    setRemaining(sewingValues::state.safeAreaHeight);
}

void RezonePanel::select(Start newStart) {
    // Stored first, since the caption, limits and value below are all derived from it.
    from = newStart;
    radByZone->setChosen(from.by);
    numStart->setCaption(from.by == Start::zone ? "Zone Number" : "Row Number");
    numStart->setLimits(1, from.count());
    numStart->setValue(from.index + 1);
    Q_EMIT startChanged();
}

void RezonePanel::setRemaining(float height) {
    remaining = height;
    lblRemaining->setText(
        displayText("Remaining height: " + numbers::toText(numbers::roundTo(height, 2)) + " in"));
}
