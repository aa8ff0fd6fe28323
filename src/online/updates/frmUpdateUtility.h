// Shows what an update does while it is put into place at start-up.
#pragma once

#include "online/updates/KeyManager.h"
#include "ui/Form.h"

class QPlainTextEdit;

class frmUpdateUtility : public Form, public TransferLog {
  public:
    frmUpdateUtility();

    void openLog() override;
    void addLine(std::string_view text) override;
    void closeLog() override;

  private:
    void onLoad() override;
    /// It says what is going on for as long as it does.
    bool mayClose(Closer closer) override { return closer == Closer::program; }
    void onUnload() override;

    QPlainTextEdit* txtFiles;
};
