// The window of the restart utility, which the program leaves behind when it ends to start anew. One press of
// its button does all there is to do; closing it changes nothing.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <string>

class QLabel;

class frmSkelbo : public Form {
  public:
    frmSkelbo();

  private:
    void onLoad() override;
    bool mayClose(Closer closer) override;

    void restartProgram();
    static void startProgram(const std::string& program);
    void showStatus(const std::string& text);
    void debugMessage(const std::string& text) const;

    QLabel* Label1;
    PictureButton* btnOK;
    QLabel* lblStatus;
    bool isDebugging = false;
    bool isAtWork = false;
};
