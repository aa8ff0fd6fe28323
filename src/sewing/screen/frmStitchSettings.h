// The few sewing settings that the edge-to-edge wizard leaves to the quilter. The sewing screen opens it,
// too, while it sews a row for the wizard.
#pragma once

#include "ui/Form.h"

class NumberField;
class Switch;

class frmStitchSettings : public Form {
  public:
    frmStitchSettings();

  private:
    void saveStitchSettings();

    NumberField *lblStitchesPerInch, *lblTieoffs;
    Switch* btnPullBobbin;
};
