// What both end-point dialogs do with the selected point: they nudge it in steps, and the carriage follows.
#pragma once

#include "ui/panel/ButtonGrid.h"

enum class NudgeDirection { left, right, up, down };

/// Small, medium or large steps; large ones at first.
class StepSizes : public ChoiceGrid {
  public:
    explicit StepSizes(int columns);

    /// Moves the selected end point by one step.
    void nudge(NudgeDirection direction) const;
};

/// Brings the carriage to the selected end point. Meanwhile the window shows Stop and takes nothing else. A
/// stop ends this move only.
void moveToPoint(QWidget& window, std::string_view whatHappens);
