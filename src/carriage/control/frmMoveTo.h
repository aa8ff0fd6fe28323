// Edits the ramp along which the carriage travels when it does not sew. For the debug menu of the sewing
// screen.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

class NumberField;

class frmMoveTo : public Form {
  public:
    frmMoveTo();

  private:
    void showSettings();
    void saveSettings();

    NumberField* lblRampSpeedStep;
    NumberField* lblRampStepLength;
    NumberField* lblMaxSpeed;
    NumberField* lblMaxMoveLength;
    NumberField* lblNeedleWarningLength;
    PictureButton* btnReset = new PictureButton("Reset", this);
    PictureButton* btnOK = new PictureButton("OK", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
