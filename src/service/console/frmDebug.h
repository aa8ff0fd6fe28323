// The window on the debug log.
#pragma once

#include "ui/Form.h"
#include "ui/PictureButton.h"

// The four buttons are made with the form as their parent before the constructor's body runs,
// while Text1 has no initialiser here and is unset until it is assigned.
class QPlainTextEdit;

class frmDebug : public Form {
  public:
    frmDebug();

  private:
    void onLoad() override;

    void sendToNotepad();
    void clearWindow();

    QPlainTextEdit* Text1;
    PictureButton* btnPlotSewing = new PictureButton("Plot Sewing Data", this);
    PictureButton* btnNotePad = new PictureButton("Send to Notepad", this);
    PictureButton* Clear1 = new PictureButton("Clear Window", this);
    PictureButton* btnClose = new PictureButton("Close", this);
};
