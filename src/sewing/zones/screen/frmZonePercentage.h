// Sets how much of the safe area a zone takes up. Every change is stored at once; whoever opens it draws its
// design anew afterwards. No screen opens it.
#pragma once

#include "ui/Form.h"

class PictureBox;

class frmZonePercentage : public Form {
  public:
    frmZonePercentage();

  private:
    void onResize() override { drawPreview(); }
    void drawPreview();

    PictureBox* picSafeArea;
};
