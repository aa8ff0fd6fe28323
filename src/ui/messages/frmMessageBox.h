// The window in which the program asks and tells. Only the message box opens it: everybody else calls
// TsUtilities::tsMessageBox().
#pragma once

#include "ui/Form.h"

#include <string>
#include <string_view>

struct DialogText;
class QBoxLayout;
class QLineEdit;
class PictureButton;

class frmMessageBox : public Form {
  public:
    /// A dialog without a message asks for a text, which starts as `inputValue`.
    explicit frmMessageBox(const DialogText& dialog, std::string_view inputValue = {});

    /// The caption of the button pressed; of a dialog that asks for a text, with "~" and the text behind it.
    std::string answer = "Cancel";

    /// Adds a button for developers, which sets wantsEditing and closes the box.
    void offerEditing();
    bool wantsEditing = false;

  private:
    void onLoad() override;
    void onActivate() override;
    void keyPressEvent(QKeyEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

    void addTexts(QBoxLayout& page, const DialogText& dialog);
    void addField(QBoxLayout& page, std::string_view inputValue);
    void addButtons(QBoxLayout& page, std::string_view captions);
    void choose(const PictureButton& button);
    bool canBeRead() const;

    QLineEdit* txtInput = nullptr;
    qint64 shownAt = -1;
};
