// Shows a plain text of help: Utils::showHelp() opens it. In development mode the text can be corrected
// there.
#pragma once

#include "ui/Form.h"

#include <string>

class QTextEdit;

class frmHelp : public Form {
  public:
    frmHelp();

    /// Without a file, the one of that title among the embedded texts. With a tag, only that element of it.
    void loadHelp(std::string_view title, std::string_view helpFile, std::string_view tag);

  private:
    bool mayClose(Closer closer) override;

    QTextEdit* txtHelp;
    std::string path, element;
};
