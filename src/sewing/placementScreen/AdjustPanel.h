// The page of the placement screen for margins or size, rotation and flips: whichever of them the method has.
#pragma once

#include "sewing/placementScreen/Placing.h"
#include "ui/panel/Panel.h"

#include <array>

class NumberField;
class Switch;
class TurnPanel;

namespace brevant {

class AdjustPanel : public Panel {
  public:
    explicit AdjustPanel(Placing& itsPlacing);

  private:
    /// Two lengths that can be locked together.
    struct Pair {
        Panel* group = nullptr;
        NumberField *horizontal = nullptr, *vertical = nullptr;
        Switch* lock = nullptr;
    };

    Pair addPair(const char* title, std::array<const char*, 2> captions, std::function<void()> reset);
    void makeMargins();
    void makeSize();
    void askMargin(Placing::Side side);
    void askSide(Placing::Side side);
    void lockMargins(bool isLocked);
    void showValues();

    Placing& placing;
    Pair fraMargins, fraSize;
    TurnPanel* fraRotate;
};

}  // namespace brevant
