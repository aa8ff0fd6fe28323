// Edits the ramp along which the carriage travels when it does not sew. For the debug menu of the sewing
// screen.
#pragma once

#include "machine/carriage/moveTo.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <functional>
#include <vector>

class QFormLayout;

class frmMoveTo : public Form {
  public:
    frmMoveTo();

  private:
    struct Row;

    template <typename Number>
    void addRow(QFormLayout& rows, const Row& row, Number moveTo::State::*setting);
    void showSettings();
    void saveSettings();

    moveTo::State edited;  // becomes the program's with OK
    std::vector<std::function<void()>> showValues;
    PictureButton* btnReset = new PictureButton("Reset", this);
    PictureButton* btnOK = new PictureButton("OK", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
