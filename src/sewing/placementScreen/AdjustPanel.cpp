/*
 * Passes typed lengths, angles, flips and lock presses on to the shared Placing, and shows what
 * Placing then holds. The controls write to Placing directly, or by way of a keypad when a field
 * is touched, and the panel keeps no copy of the values. The way back is a single signal:
 * Placing::changed runs showValues, which sets captions, limits, numbers and switches afresh. A
 * method that cannot use a group has it hidden there.
 */
#include "sewing/placementScreen/AdjustPanel.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "sewing/placementScreen/TurnPanel.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"

#include <cmath>
#include <utility>

namespace brevant {

namespace {

using Side = Placing::Side;

// The step of the length fields. It needs all four decimals that addPair allows, as 0.0625 would
// lose its last digit with three.
constexpr double sixteenth = 0.0625;

/// Without the trace that computing leaves: 23.9999 is 24.
double tidied(float length) {
    // 23.9999 rounds to 24, which is 0.0001 away, so 24 is shown. A true sixteenth such as 5.0625
    // lies 0.0005 from its rounded value, more than the 0.0002 allowed, and so keeps its fourth
    // decimal.
    const double rounded = numbers::roundTo(length, 3);
    return std::fabs(length - rounded) < 0.0002 ? rounded : length;
}

}  // namespace

// The link to showValues comes last because it reaches into all three groups, which must exist by
// then. The constructor fills in no values itself; they arrive with the first changed signal.
AdjustPanel::AdjustPanel(Placing& itsPlacing) : placing(itsPlacing) {
    makeMargins();
    makeSize();
    fraRotate = add(new TurnPanel);
    connect(fraRotate, &TurnPanel::turned, this,
            [this](int degrees) { placing.turn(static_cast<float>(degrees)); });
    connect(fraRotate, &TurnPanel::angleTyped, this,
            [this](double degrees) { placing.setRotation(static_cast<float>(degrees)); });
    connect(fraRotate, &TurnPanel::flipped, this, [this](TurnPanel::Flip flip) {
        using enum TurnPanel::Flip;
        // Whatever is neither horizontal nor vertical goes out as the reset of both flips.
        placing.flip(flip == horizontal ? "HFLIP" : flip == vertical ? "VFLIP" : "FLIPRESET");
    });
    connect(&placing, &Placing::changed, this, &AdjustPanel::showValues);
}

AdjustPanel::Pair AdjustPanel::addPair(const char* title, std::array<const char*, 2> captions,
                                       std::function<void()> reset) {
    const NumberField::Rules rules{.step = sixteenth, .decimals = 4, .unit = "in"};
    Panel* const group = addGroup(title);
    // The fields join the group at once. The lock is only created here and gets its place further
    // down, in one row with the reset button.
    const Pair pair{group, group->add(new NumberField(captions[0], rules)),
                    group->add(new NumberField(captions[1], rules)), new Switch("Lock")};
    auto* btnReset = new ButtonGrid(1);
    btnReset->add("Reset " + std::string(title), {}, std::move(reset));
    group->addRow({pair.lock, btnReset});
    return pair;
}

void AdjustPanel::makeMargins() {
    fraMargins = addPair("Margins", {"Horizontal", "Vertical"}, [this] { placing.clearMargins(); });
    for (const Side side : {Side::horizontal, Side::vertical}) {
        NumberField* const field = side == Side::horizontal ? fraMargins.horizontal : fraMargins.vertical;
        // Touching a field opens the keypad, while its changed signal brings a number set in the
        // field itself. Both ways end in setMargin. The side is captured by value, since the loop
        // variable is gone when the quilter touches the field.
        field->onTouch = [this, side] { askMargin(side); };
        connect(field, &NumberField::changed, this,
                [this, side](double inches) { placing.setMargin(side, static_cast<float>(inches)); });
    }
    // This switch goes through lockMargins because Placing may refuse the change. The lock for the
    // size is passed on without asking.
    connect(fraMargins.lock, &Switch::clicked, this, &AdjustPanel::lockMargins);
}

void AdjustPanel::makeSize() {
    fraSize = addPair("Size", {"Width", "Height"}, [this] { placing.resetSize(); });
    for (const Side side : {Side::horizontal, Side::vertical}) {
        NumberField* const field = side == Side::horizontal ? fraSize.horizontal : fraSize.vertical;
        field->onTouch = [this, side] { askSide(side); };
        connect(field, &NumberField::changed, this,
                [this, side](double inches) { placing.setSide(side, static_cast<float>(inches)); });
    }
    connect(fraSize.lock, &Switch::clicked, this, [this](bool isOn) { placing.sizeLocked = isOn; });
}

void AdjustPanel::askMargin(Side side) {
    // Locked margins share one number, and with a full border the two fields stand for inner and
    // outer, so naming a direction would mislead in both cases.
    const char* const title = placing.areMarginsLocked() || placing.isFullBorder() ? "Enter the Margin"
                              : side == Side::horizontal ? "Enter the Horizontal Margin"
                                                         : "Enter the Vertical Margin";
    const std::string typed =
        Utils::showKeypadInput(title, {}, "negfraction", "2", placing.isFullBorder() ? "-2" : "0",
                               "A positive number will shrink the PATTERN");
    // An empty answer leaves the margin as it was. The same holds for the sides in askSide.
    if (!typed.empty()) placing.setMargin(side, numbers::toFloat(typed));
}

void AdjustPanel::askSide(Side side) {
    const bool isWidth = side == Side::horizontal;
    // Read anew at each touch, so the keypad's upper limit follows the present size of the safe
    // area.
    const float longest = isWidth ? sewingValues::state.safeAreaWidth : sewingValues::state.safeAreaHeight;
    const std::string typed = Utils::showKeypadInput(isWidth ? "Pattern Width" : "Pattern Height", {},
                                                     "decimal", numbers::toText(longest), ".25");
    if (!typed.empty()) placing.setSide(side, numbers::toFloat(typed));
}

void AdjustPanel::lockMargins(bool isLocked) {
    if (placing.mayUnlockMargins()) return placing.lockMargins(isLocked);
    // The click has already flipped the switch. Showing the values again sets it back to what
    // Placing holds, before the message explains why.
    showValues();
    TsUtilities::tsMessageBox(
        "",
        "The horizontal and vertical margins cannot be set\r\nindependently for " + placing.method() + ".",
        "OK");
}

void AdjustPanel::showValues() {
    fraMargins.group->setVisible(placing.marginsApply());
    const bool isFullBorder = placing.isFullBorder();
    fraMargins.horizontal->setCaption(isFullBorder ? "Inner" : "Horizontal");
    fraMargins.vertical->setCaption(isFullBorder ? "Outer" : "Vertical");
    // The same lower limits as on the keypad in askMargin: a full border may go down to -2, other
    // methods stop at 0. Change both together.
    for (NumberField* field : {fraMargins.horizontal, fraMargins.vertical})
        field->setLimits(isFullBorder ? -2 : 0, std::nullopt);
    fraMargins.horizontal->setValue(placing.margins().x);
    fraMargins.vertical->setValue(placing.margins().y);
    fraMargins.lock->setChecked(placing.areMarginsLocked());

    fraSize.group->setVisible(placing.sizeApplies());
    // Only the displayed number is tidied; the size in Placing stays as computed.
    fraSize.horizontal->setValue(tidied(placing.boxSize().x));
    fraSize.vertical->setValue(tidied(placing.boxSize().y));
    fraSize.lock->setChecked(placing.sizeLocked);

    // A full border hides the whole group, flips included. For other methods the group stays, and
    // is told separately whether turning applies.
    fraRotate->setHidden(isFullBorder);
    fraRotate->offerTurning(placing.rotationApplies());
    fraRotate->showAngle(placing.rotation());
}

}  // namespace brevant
