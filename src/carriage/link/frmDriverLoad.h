// Leads through the installation of the USB driver, on systems that do not bring one along.
#pragma once

#include "ui/Form.h"

class frmDriverLoad final : public Form {
  public:
    frmDriverLoad();
};

namespace rvCalibrate {

/// Whether an installer for the driver came with the program.
bool hasDriverInstaller();

/// At the start: shows the screen unless the driver is noted as installed.
void checkDriverLoaded();
/// Once the user has confirmed the installation, a new start of the program is asked for.
void showDriverLoad();

}  // namespace rvCalibrate
