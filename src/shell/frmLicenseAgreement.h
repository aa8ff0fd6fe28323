// The agreement that the user accepts before the first use. Closing it declines.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class frmLicenseAgreement : public Form {
  public:
    frmLicenseAgreement();

  private:
    void answer(const char* response);

    PictureButton* btnOK = new PictureButton("Accept", this);
    PictureButton* btnCancel = new PictureButton("Decline", this);
};
