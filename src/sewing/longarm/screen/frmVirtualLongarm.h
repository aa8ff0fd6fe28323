// Cuts a quilt into slices that a short arm can reach, and hands them to the sewing screen. The opener leaves
// the design in the flat lines and the quilt's limits in VLTransition.
#pragma once

#include "sewing/longarm/SlicePlan.h"
#include "ui/Form.h"

class ChoiceGrid;
class DesignFrame;
class NumberField;
class Panel;
class QLabel;
class SliceCanvas;

class frmVirtualLongarm : public Form {
    Q_OBJECT

  public:
    frmVirtualLongarm();

  private:
    void onLoad() override;

    void makeSliceControls(Panel& page);
    void makeRollControls(Panel& group);
    void loadRollSettings();
    void setArmLength(double length);
    void applySpacingMode();
    void showRollSettings();
    void showDesign();
    void showGrid();
    void sendToSewing();

    const std::vector<PlotLine> design;
    SlicePlan plan;
    SliceGrid& grid = plan.grid;
    DesignMargins& margins = plan.margins;

    DesignFrame* frame;
    SliceCanvas* picVL;
    NumberField *lblArmLength, *lblVSplits, *lblDiameter, *lblQuiltThickness;
    ChoiceGrid *btnSpacing, *btnThickness;
    QLabel* lblVlSpacing;
};
