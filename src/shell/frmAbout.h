// Tells which program this is, in which version, and what it is connected to.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class frmAbout : public Form {
  public:
    frmAbout();

  private:
    PictureButton* btnClose = new PictureButton("Close", this);
};
