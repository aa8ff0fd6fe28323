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

  private:
    QPlainTextEdit* txtShow;
};
