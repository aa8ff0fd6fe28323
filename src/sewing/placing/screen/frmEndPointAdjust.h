// "Adjust Stitch Point": a low panel at the foot of the sewing screen, on which the point where a zone's
// sewing goes on is nudged to meet the zone before it. The flow of sewing/placing/endPointFlow.h opens it.
#pragma once

#include "sewing/placing/screen/nudging.h"
#include "ui/ElapsedTimer.h"
#include "ui/Form.h"

class QLabel;

class frmEndPointAdjust : public Form {
  public:
    frmEndPointAdjust();

  private:
    QWidget* makeNudgeButtons();
    void onLoad() override;
    void onActivate() override;
    bool eventFilter(QObject* receiver, QEvent* event) override;

    void nudgeSelected(NudgeDirection direction);
    void follow();

    QLabel* lblInstruct;
    StepSizes* radStepSize = new StepSizes(1);
    bool hasBegun = false;
    // Touches that come sooner after the last one than the longest nudge took are impatience.
    ElapsedTimer nudgeTimer;
    qint64 nudgeGuardMs = 1000;
};
