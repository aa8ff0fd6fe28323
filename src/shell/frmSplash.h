// Says what the start is busy with. It appears only when there is something to wait for.
#pragma once

#include "ui/Form.h"

#include <string_view>

class QLabel;

class frmSplash : public Form {
  public:
    /// Takes the texts of Utils::setSplashStatus() for as long as it lives.
    frmSplash();
    ~frmSplash() override;

  private:
    void showStatus(std::string_view text);

    QLabel* lblStatus;
    qint64 startTime;
};
