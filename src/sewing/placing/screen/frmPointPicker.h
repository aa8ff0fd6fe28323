// "End Point Adjust": the placed stitches with their numbered end points, of which one is selected and nudged
// while the carriage follows it. The flow of sewing/placing/endPointFlow.h opens it.
#pragma once

#include "sewing/placing/screen/nudging.h"
#include "ui/Form.h"

#include <memory>

class DesignFrame;
class DestinationMark;
class NumberField;
class Panel;
class Switch;
class ZoomView;

class frmPointPicker : public Form {
  public:
    /// To nudge points and choose where the sewing starts. Unless it is accepted, all nudges are gone.
    static void adjust();
    /// Only to select one. False when it was cancelled.
    static bool pick();
    ~frmPointPicker() override;

  private:
    enum class Purpose { adjust, pick };
    explicit frmPointPicker(Purpose purpose);

    void addSelection(Panel& group);
    void addNudging(Panel& group);
    void onLoad() override;
    void onUnload() override;

    void accept();
    void select(int position);
    void askForNumber();
    void selectionChanged();
    void nudgeCurrentPoint(NudgeDirection direction);
    void redrawZoomView();
    void drawNudgeView();

    DesignFrame* frame;
    ZoomView* view;
    std::unique_ptr<DestinationMark> destination;
    NumberField* lblPoint = nullptr;
    Switch* chkMove = nullptr;
    Switch* chkShow = nullptr;
    StepSizes* radStepSize = nullptr;
    bool accepted = false;
};
