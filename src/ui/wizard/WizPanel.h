// The panel on which a wizard shows its pages: texts, a picture, buttons, dividers and the steps of the way.
// WizManager lays it out from the page's file.
#pragma once

#include "ui/controls.h"
#include "ui/PictureButton.h"

#include <QFrame>
#include <QLabel>

class WizPanel : public QFrame {
  public:
    explicit WizPanel(QWidget* parent = nullptr);

    // An entry of the page's list has either the text or the button of that index.
    ControlArray<QLabel> lblWizTxt{18, this};
    ControlArray<PictureButton> wizBtn{18, this};
    QLabel* wizPic = new QLabel(this);
    ControlArray<QFrame> fraDiv{4, this};
    ControlArray<QLabel> lblStep{4, this};
};
