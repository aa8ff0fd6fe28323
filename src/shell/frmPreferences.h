// The preferences screen. It shows what concerns the screens that the program has; pattern/plot/preferences.h
// holds all of it.
#pragma once

#include "carriage/control/moveTo.h"
#include "pattern/plot/preferences.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <string_view>

class QCheckBox;
class QFormLayout;

class frmPreferences : public Form {
  public:
    frmPreferences();

  private:
    using Preferences = preferences::State;

    void addSwitch(QFormLayout& rows, std::string_view caption, bool Preferences::*flag);
    void addColour(QFormLayout& rows, std::string_view caption, int Preferences::*colour);
    void addChoice(QFormLayout& rows, std::string_view caption, std::string_view items,
                   std::string Preferences::*choice);
    void addGapTolerance(QFormLayout& rows);
    void addLongMoves(QFormLayout& rows);
    void accept();

    Preferences edited = preferences::state;  // becomes the program's with OK
    moveTo::State editedMoves = moveTo::state;
    QCheckBox* chkSelectAndSew = nullptr;
    PictureButton* btnOK = new PictureButton("OK", this);
    PictureButton* btnCancel = new PictureButton("Cancel", this);
};
