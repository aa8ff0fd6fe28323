// The dialog in which the size of a border is typed, or measured on the quilt.
#pragma once

#include "designers/borders/BorderDimensions.h"
#include "ui/Form.h"

#include <array>

class NumberField;
class QLabel;

class frmBorderDimensions : public Form {
  public:
    frmBorderDimensions(double outerLength, double width);

    BorderDimensions dimensions;
    bool wasAccepted = false;

  private:
    void measureWithRuler(BorderDimensions::Value value);
    void showValues();
    void accept();

    std::array<NumberField*, 3> numValue{};
    std::array<QLabel*, 3> lblBullet{};
};
