/*
 * Bends the grid of the fill: the user picks an effect and sets its levels, ripple count and
 * inversions, which are all kept in fill.effects. The controls write there, and showFill reads the
 * effect, levels and count back into the fields. A changed level makes the path anew at once,
 * while a changed ripple count or a switch is only stored until something renders the fill.
 */
#include "service/fullFillScreen/EffectsPanel.h"

#include "core/text/numbers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Switch.h"

#include <algorithm>

namespace fill {

namespace {

constexpr int mostRipples = 16;

}  // namespace

EffectsPanel::EffectsPanel(FullFill& design, FillScreen& owner) : StepPanel(design, owner) {
    lstEffects = add(new ChoiceGrid(4));
    // The order has to match the values of Effect, since a choice is cast to Effect and the
    // present effect is cast back to mark its entry.
    for (const char* name : {"Ripple", "Wavy", "Arc", "Zig Zag", "Skew", "Scale", "Twist"})
        lstEffects->add(name, std::string(R"(FullFill\)") + name);
    connect(lstEffects, &ChoiceGrid::chose, this, &EffectsPanel::choose);

    lblHslider = addLevel("Horizontal", Axis::horizontal);
    lblVslider = addLevel("Vertical", Axis::vertical);
    auto* btnResetSliders = new ButtonGrid(1);
    btnResetSliders->add("Refresh", R"(FullFill\refresh)", [this] { refresh(); });
    addRow({addSwitch("Lock", fill.effects.levelLock), btnResetSliders});

    lblRippleCount = add(new NumberField(
        "Number of Ripples",
        {.lower = 1, .upper = mostRipples, .step = 1, .decimals = 0, .title = "Ripple Count"}));
    connect(lblRippleCount, &NumberField::changed, this,
            [this](double count) { fill.effects.rippleCount = numbers::toInt32(count); });
    // Stepping stays within 1 to 16, so a step up from 16 leaves 16. Unlike a changed number, it
    // goes on to refresh.
    lblRippleCount->onStep = [this](int direction) {
        fill.effects.rippleCount = std::clamp(fill.effects.rippleCount + direction, 1, mostRipples);
        refresh();
    };
    btnHinvert = addSwitch("hInv", fill.effects.hInvert);
    btnVinvert = addSwitch("vInv", fill.effects.vInvert);
    addRow({btnHinvert, btnVinvert});
}

NumberField* EffectsPanel::addLevel(const char* caption, Axis axis) {
    auto* field = add(new NumberField(
        caption, {.step = 1, .decimals = 0, .title = caption + std::string(" Effects Level")}));
    connect(field, &NumberField::changed, this, [this, axis](double level) {
        fill.effects.setLevel(axis, numbers::toInt32(level));
        screen.renderFill();
    });
    return field;
}

// The value is held by reference, so it has to live as long as the switch.
QWidget* EffectsPanel::addSwitch(const char* caption, bool& value) {
    auto* made = new Switch(caption);
    made->setChecked(value);
    connect(made, &Switch::clicked, this, [&value](bool isOn) { value = isOn; });
    return made;
}

// Each entry starts from ripple again, whichever effect was chosen before.
void EffectsPanel::enter() {
    choose(static_cast<int>(Effect::ripple));
}

void EffectsPanel::choose(int effect) {
    fill.effects.choose(static_cast<Effect>(effect));
    showFill();
}

// Only a true result makes the path anew. Otherwise the controls alone are brought into line with
// the effects.
void EffectsPanel::refresh() {
    fill.effects.refresh() ? screen.renderFill() : showFill();
}

void EffectsPanel::showFill() {
    const FillEffects& effects = fill.effects;
    lstEffects->setChosen(static_cast<int>(effects.effect()));
    // The limits depend on the effect, so they are set before the levels are shown.
    for (NumberField* level : {lblHslider, lblVslider})
        level->setLimits(effects.levelMin(), effects.levelMax());
    lblHslider->setValue(effects.hLevel());
    lblVslider->setValue(effects.vLevel());
    lblRippleCount->setValue(effects.rippleCount);

    // Ripple and wavy show the count, and only wavy shows the inversions.
    const bool isWavy = effects.effect() == Effect::wavy;
    lblRippleCount->setVisible(isWavy || effects.effect() == Effect::ripple);
    btnHinvert->setVisible(isWavy);
    btnVinvert->setVisible(isWavy);
}

}  // namespace fill
