// Leads to the reset button of a BTRX carriage, which starts its bootloader. Where the button is depends on
// whether the carriage has a serial number.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class QLabel;

class frmBTRXreset final : public Form {
  public:
    frmBTRXreset();

  private:
    void showResetButton(std::string_view side);
    void showPicture(const std::string& name);
    void setZoomed(bool isZoomed);

    std::string resetSide;  // "Side" or "Under"
    std::string zoomSuffix;
    QLabel *lblMessage, *imgBTRX;
    PictureButton* btnYes = new PictureButton("Yes", this);
    PictureButton* btnNo = new PictureButton("No", this);
    PictureButton* btnZoom = new PictureButton("Zoom", this);
    PictureButton* btnOK = new PictureButton("OK", this);
};
