// Asks who made a pattern and what else belongs to it, each time one is written as an exchange file.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <optional>
#include <string>

class QCheckBox;
class QLineEdit;
class QPlainTextEdit;

class frmPatternHeader : public Form {
  public:
    frmPatternHeader();

    /// Shows it and returns the header as the file holds it. Nothing when the user gave up.
    static std::optional<std::string> ask();

  private:
    void accept();

    QLineEdit* txtPatternName;
    QLineEdit* txtArtistName;
    QPlainTextEdit* txtCopyrightInformation;
    QCheckBox* chkPasswordProtection;
    QLineEdit* txtEditPassword;
    PictureButton* cmdOK = new PictureButton("OK", this);
    PictureButton* cmdCancel = new PictureButton("Cancel", this);

    std::optional<std::string> header;
};
