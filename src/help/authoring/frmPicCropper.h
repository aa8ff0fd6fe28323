// Cuts a piece out of a picture and saves it for a help page or a message. Whoever opens it may leave a name
// for it in "devfiles\devcodes", and finds the answer there.
#pragma once

#include "ui/Form.h"

#include <QImage>

#include <string>

class QCheckBox;
class QFrame;
class QLabel;
class QLineEdit;
class QRubberBand;

class frmPicCropper : public Form {
  public:
    frmPicCropper();

  private:
    QWidget* makeTools();
    void onLoad() override;
    void onResize() override { centreSource(); }
    bool eventFilter(QObject* watched, QEvent* event) override;

    void loadLastSource();
    void openSource();
    void paste();
    void resizeSource();
    void setSource(const QImage& picture);
    void centreSource();
    void setCropped(const QImage& picture);

    /// The name of the file; empty when nothing was saved.
    std::string saveInto(const std::string& folder);
    void saveCropped();

    std::string sourcePath;
    QImage source, cropped;
    QPoint pressedAt;
    QFrame* fraOriginal;
    QLabel *picOriginal, *picCropped, *fraScrollPad;
    QRubberBand* selection;
    QLineEdit* txtFileName;
    QCheckBox* chkExitOnSave;
};
