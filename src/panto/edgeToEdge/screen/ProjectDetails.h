// The card with the design, its sizes and the safe area, which slides in over the wizard from the left.
#pragma once

#include "platform/clock.h"

#include <QFrame>

class WizardRow;
class QLabel;

class ProjectDetails : public QFrame {
  public:
    explicit ProjectDetails(QWidget* screen);

    void showRow(const WizardRow& row, bool isSafeAreaKnown);
    void slideIn();
    void slideOut();

  private:
    void mouseReleaseEvent(QMouseEvent*) override { slideOut(); }
    void slide();

    QLabel* lblDetails;
    int sliderStep = 0;
    platform::Timer tmrSlider{[this] { slide(); }};
};
