// Shows the rows that BlockPantoComp has measured, and sets its offset. No screen opens it.
#pragma once

#include "ui/Form.h"

class frmBlockPantoComp : public Form {
  public:
    frmBlockPantoComp();

  private:
    void onLoad() override;
};
