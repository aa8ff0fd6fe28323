// Two questions on how the clipping screen is to open. Each leaves its answer in
// noctenSession::state.noctenMode, which stays as it is when the question is cancelled. No screen asks them
// yet.
#pragma once

#include "ui/Form.h"

/// "CONTINUE", "RESET", "NEW" or "QUIT".
class frmPatternNoctenOptions final : public Form {
  public:
    frmPatternNoctenOptions();
};

/// "BACKGROUND" or "REGION".
class frmUsePatternAs final : public Form {
  public:
    frmUsePatternAs();
};
