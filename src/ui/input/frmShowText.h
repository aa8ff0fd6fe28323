// Shows a text of any length to read, and lets it be copied.
#pragma once

#include "ui/Form.h"

#include <string_view>

class QPlainTextEdit;

class frmShowText : public Form {
  public:
    explicit frmShowText(std::string_view caption = "Text");

    /// Before it is shown.
    void loadText(std::string_view text);
    /// For developers: the text can be changed, and then goes into this file when the window closes.
    void editFile(std::string path);

  private:
    void onUnload() override;

    QPlainTextEdit* txtShow;
    std::string editedFile;
};
