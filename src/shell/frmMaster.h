// The first screen, open for as long as the program runs.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class frmMaster : public Form {
  public:
    frmMaster();

  private:
    void onUnload() override;

    PictureButton* btnExit = new PictureButton("Exit", this);
};
