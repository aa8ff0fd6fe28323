// The pattern sizer: the quilter gives the pattern of the sewing screen an exact size, turns and flips it
// over a grid, and may save or print it. Only "OK" changes what is sewn, and places it anew.
#pragma once

#include "sewing/sizer/PatternSizer.h"
#include "ui/Form.h"

class DesignFrame;
class NumberField;
class Panel;
class PictureBox;
class Switch;
class TurnPanel;

class frmPatSizer : public Form {
  public:
    frmPatSizer();

  private:
    void onLoad() override;
    bool eventFilter(QObject* watched, QEvent* event) override;

    void makeSizeControls(Panel& page);
    void makeTurnControls(Panel& page);
    void askSide(double& side, double& otherSide, const std::string& name);
    PatternSizer::Sizing asLoaded() const;
    void resetSizing();
    void refreshSizing();
    void drawPreview();
    void drawGrid();
    void showPlacementMethod();

    void newPlacement();
    void accept();
    void saveSizedPattern();

    PatternSizer& sizer = PatternSizer::shared();
    PatternSizer::Sizing sizing;

    DesignFrame* frame;
    PictureBox* picSizer;
    NumberField *lblWidth, *lblHeight;
    Switch *btnArLock, *btnEnforce;
    TurnPanel* fraRotate;
};
