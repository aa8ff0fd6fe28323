// The log of the versions that were installed on this machine. The about box opens it.
#pragma once

#include "ui/Form.h"

class frmUpdateHistory : public Form {
  public:
    frmUpdateHistory();
};
