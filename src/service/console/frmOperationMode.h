// Lets a technician choose whether the next start of the program drives the carriage, logs what it does to
// it, or simulates it.
#pragma once

#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

class frmOperationMode : public Form {
  public:
    frmOperationMode();

  private:
    void choose(int mode);

    ControlArray<PictureButton> btnMode{{"0", "1", "2"}, this};
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
