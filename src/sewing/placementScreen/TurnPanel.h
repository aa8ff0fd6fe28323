// The controls that turn and flip a pattern, for the placement screen and the pattern sizer.
#pragma once

#include "ui/panel/Panel.h"

class NumberField;

class TurnPanel : public Panel {
    Q_OBJECT

  public:
    TurnPanel();

    void showAngle(double degrees);
    /// Without turning, only the flips are left.
    void offerTurning(bool isOffered);

    enum class Flip { horizontal, vertical, none };

  Q_SIGNALS:
    /// By so many degrees more, clockwise; 0 takes all turns back.
    void turned(int degrees);
    void angleTyped(double degrees);
    void flipped(TurnPanel::Flip flip);

  private:
    void askAngle();

    Panel* fraRotate;
    NumberField* lblRotate;
};
