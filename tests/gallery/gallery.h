// One page for each kind of control, and a dialog.
#pragma once

#include "ui/controls.h"
#include "ui/Form.h"
#include "ui/PictureButton.h"

#include <QLabel>

class frmGalleryDialog : public Form {
  public:
    frmGalleryDialog();
    // Starts as "Cancel", so the caller has an answer even if no button was touched.
    QString answer = QStringLiteral("Cancel");

  private:
    bool mayClose(Closer closer) override;

    QLabel* lblQuestion = new QLabel(displayText("Do you wish to save your design?"), this);
    // The order of the captions fixes the index that the click handler receives, 0 for "Yes".
    ControlArray<PictureButton> btnAnswer{{"Yes", "No", "Cancel"}, this};
};

class frmGallery : public Form {
  public:
    frmGallery();

  private:
    void onUnload() override;

    QWidget* buttonsPage();
    QWidget* fieldsPage();
    QWidget* listsPage();
    QWidget* amountsPage();
    QWidget* drawingPage();
    void ask();

    // Shows the latest answer, from ask() or from the Windows page.
    QLabel* lblAnswer = new QLabel(this);
    PictureButton* btnExit = new PictureButton("Exit", this);
};
