// Steps the motors by so many counts and shows where encoders and motors stood before. It is there for
// whoever has to look into a controller; no screen opens it.
#pragma once

#include "carriage/link/controllerCommands.h"
#include "ui/Form.h"

class NumberField;
class QLabel;

class frmMotorStepTest : public Form {
  public:
    frmMotorStepTest();

  private:
    void showPositions();
    void step(usbCommands::CommandName command);

    NumberField *txtX, *txtY;
    QLabel *lblEncoders, *lblMotors;
};
