// A bare screen with a help panel, on which authors write documents. The development console opens it.
#pragma once

#include "ui/Form.h"

class frmContextHelp : public Form {
  public:
    frmContextHelp();
};
