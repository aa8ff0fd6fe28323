// A connected and calibrated carriage under a jumping clock, for every test of what moves:
//
//     TemporaryInstallFolder folder;
//     SimulatedCarriage carriage;
//     carriage.controller.push({3, 2});         // by hand, in inches
//     ...
//     carriage.controller.sewnPath()            // in inches
//
// It stands at the origin, the upper left corner of the safe area, with its motors released and an empty log.
// The heartbeat runs. Faults, and what else can be seen, are in SimulatedController.h.
#pragma once

#include "carriage/link/LinkTimers.h"
#include "simulator/SimulatedBus.h"

class SimulatedCarriage : public SimulatedBus {
  public:
    SimulatedCarriage();
    ~SimulatedCarriage();

  private:
    LinkTimers timers;
};
