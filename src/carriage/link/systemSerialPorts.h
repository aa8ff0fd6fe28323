// The computer's own serial ports.
#pragma once

#include "carriage/link/SerialPort.h"

class SystemSerialPorts final : public SerialPorts {
  public:
    std::vector<Listed> list() override;
    /// By its name; that may also be the full path of a device.
    Opened open(const Listed& device) override;
};
