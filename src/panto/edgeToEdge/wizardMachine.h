// What the edge-to-edge wizard does with carriage and sewing machine: moves, single stitches, and handing a
// row to the sewing screen.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/StopCover.h"

#include <string_view>

class WizardRow;
class WizardView;

namespace wizardMachine {

/// Moves and stitches that follow from one touch. Stop is on the screen for as long as it lives, and once
/// that has been touched nothing more is done.
class Drive {
  public:
    Drive(WizardView& screen, std::string_view whatHappens);
    ~Drive();

    /// Held inside the safe area. False when it was stopped.
    bool moveToPoint(MyPoint target);
    bool singleStitch();

  private:
    WizardView& view;
    StopCover cover;
};

/// A stitch where the needle stands.
void singleStitch(WizardView& view);

enum class Sewn { nothing, partly, toTheEnd };
/// Until the sewing screen has closed. The row then knows in which order its stitches are sewn.
Sewn sewRowInQuiltingInterface(WizardRow& row);

/// Offers to release the carriage or the sewing machine.
void showToolBox();

}  // namespace wizardMachine
