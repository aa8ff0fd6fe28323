// Says that there is nothing to update. No screen opens it: the ways of updating tell that themselves.
#pragma once

#include "ui/Form.h"

class frmUpdater : public Form {
  public:
    frmUpdater();
};
