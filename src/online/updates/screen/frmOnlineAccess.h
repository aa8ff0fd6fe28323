// Lets the program go online or not; and, when it may, look for notices and for a new version.
#pragma once

#include "ui/Form.h"

#include <functional>

class QLabel;
class QPlainTextEdit;

class frmOnlineAccess : public Form {
  public:
    explicit frmOnlineAccess(const std::function<void()>& showNotifications);

  private:
    void runOnline(std::string_view message, const std::function<void()>& work);
    void onUnload() override;

    QLabel* lblMessage;
    QPlainTextEdit* txtInstructions;
};
