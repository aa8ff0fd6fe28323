// Shows one of the embedded tips, and plays its recording where there is one. No screen opens it.
#pragma once

#include "ui/Form.h"

#include <string>

class QTextEdit;

class frmTip : public Form {
  public:
    explicit frmTip(const std::string& fileName);

  private:
    bool mayClose(Closer closer) override;

    std::string tipFile, audioFile;
    QTextEdit* txtTip;
};
