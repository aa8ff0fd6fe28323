// The pop-up list from which people choose one of a few things:
//
//     Defines::setComboParms("tiny,small,Medium,BIG,JUMBO", "CENTERSCREEN", 1, "Step Size");
//     frmCombo list;
//     list.showModal();
//     if (list.comboChoice != "exit") ...
//
// Utils::showChoiceDialog() does all of that in one call.
#pragma once

#include "ui/Form.h"

#include <string>

class QBoxLayout;

class frmCombo : public Form {
  public:
    /// Takes what Defines::setComboParms() has prepared.
    frmCombo();

    /// The text of the item chosen; "pin" for the pin button, "exit" when the list was closed.
    std::string comboChoice = "exit";

  private:
    void onLoad() override;

    void addTitle(QBoxLayout& page);
    void addItems(QBoxLayout& page);
    void addBottom(QBoxLayout& page);
    void choose(const std::string& choice);
};
