// A simulated controller and display, plugged in but not opened, under a jumping clock: for tests of the link
// itself and of the program's start. All that the link remembers is forgotten before and after.
#pragma once

#include "platform/clock.h"
#include "simulator/SimulatedController.h"
#include "simulator/SimulatedDisplay.h"

class SimulatedBus {
  public:
    /// The display is not plugged in, as in the edition that ships.
    SimulatedBus();
    ~SimulatedBus();

    /// Plugs the display in, and makes the edition one that has it.
    void addDisplay();

    platform::JumpingClock clock;
    SimulatedController controller;
    SimulatedDisplay display;
    SimulatedPorts ports;

  private:
    int previousMode;
};
