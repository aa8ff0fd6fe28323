// The third step of the fill designer: the effect that bends the grid, and how much.
#pragma once

#include "service/fullFillScreen/StepPanel.h"

class ChoiceGrid;
class NumberField;

namespace fill {

class EffectsPanel : public StepPanel {
  public:
    EffectsPanel(FullFill& design, FillScreen& owner);
    void enter() override;
    void showFill() override;

  private:
    void choose(int effect);
    NumberField* addLevel(const char* caption, Axis axis);
    QWidget* addSwitch(const char* caption, bool& value);
    void refresh();

    ChoiceGrid* lstEffects;
    NumberField *lblHslider, *lblVslider, *lblRippleCount;
    QWidget *btnHinvert, *btnVinvert;
};

}  // namespace fill
