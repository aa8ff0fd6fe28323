// The about box of the firmware loader. Any touch or key closes it.
#pragma once

#include "ui/Form.h"

class frmFWSplash final : public Form {
  public:
    frmFWSplash();

  private:
    void mouseReleaseEvent(QMouseEvent*) override { unload(); }
    void keyPressEvent(QKeyEvent*) override { unload(); }
};
