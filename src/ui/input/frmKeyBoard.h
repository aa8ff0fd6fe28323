// The on-screen keyboard. Utils::showKeyboardInput() opens it; a screen that searches while a person types
// opens it itself:
//
//     frmKeyBoard keyboard(filter, "Search", [this](const std::string& typed) { updateDisp(typed); });
//     keyboard.showModal();
#pragma once

#include "ui/Form.h"

#include <functional>
#include <string>
#include <string_view>

class QLineEdit;

class frmKeyBoard : public Form {
  public:
    using LiveFilter = std::function<void(const std::string& typed)>;

    /// With a live filter the keyboard stands at the foot of the screen and tells of every change.
    explicit frmKeyBoard(std::string_view start, std::string_view instruction = {},
                         LiveFilter keyboardLiveFilter = {});

    /// What was typed, once it has been confirmed; empty when the keyboard was closed otherwise.
    std::string keyboardText;

  private:
    void onLoad() override;
    void keyPressEvent(QKeyEvent* event) override;

    QLineEdit* txtInput;
    bool standsBelow;
};
