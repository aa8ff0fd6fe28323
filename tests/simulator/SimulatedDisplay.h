// A hand-held display that speaks the wire protocol.
#pragma once

#include "simulator/SimulatedDevice.h"

class SimulatedDisplay final : public SimulatedDevice {
  public:
    SimulatedDisplay() : SimulatedDevice("DISPLAY1", "ttyUSB1") {}

    std::vector<std::string> commands;  // as they came

    void pressKey(char code) { send({code, '\0'}); }

  private:
    void take(const std::string& command) override;
};
