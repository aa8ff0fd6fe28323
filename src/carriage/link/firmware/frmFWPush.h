// Shows the button on the carriage that starts its bootloader.
#pragma once

#include "ui/Form.h"

class frmFWPush final : public Form {
  public:
    frmFWPush();
};
