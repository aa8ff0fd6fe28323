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
#include <string_view>

class QGridLayout;
class PictureButton;

class frmCombo : public Form {
  public:
    /// Takes what Defines::setComboParms() has prepared.
    frmCombo();

    /// The text of the item chosen; "pin" for the pin button, "exit" when the list was closed.
    std::string comboChoice = "exit";

  private:
    struct Item {
        std::string text, picture;
    };

    void onLoad() override;

    QWidget* makeList(std::string_view items, int style, std::string_view helpEntry);
    void choose(const std::string& text);
    void showHelpPicture(std::string_view title, std::string_view picture);

    std::string position;
};
