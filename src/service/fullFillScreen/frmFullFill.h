// The fill designer: in four steps an area is covered with a grid of cells, each with a copy of one tile, the
// grid is bent and single cells are edited. "OK" saves the path as a pattern. The development console opens
// it.
#pragma once

#include "service/fullFillScreen/StepPanel.h"
#include "ui/ElapsedTimer.h"
#include "ui/Form.h"

#include <array>

class DesignFrame;
class PictureButton;

namespace fill {
class FillView;
}

class frmFullFill : public Form, private fill::FillScreen {
  public:
    frmFullFill();

    fill::FullFill design;

    void renderFill() override;

  private:
    enum Step { sizeStep, patternStep, effectsStep, editStep };

    void addSteps();
    void addToggle(std::string_view caption, bool& value, const std::string& on, const std::string& off);
    void showWizardStep(int step);
    bool mayChangeStep(int step);
    void showStep();
    void resetStep();
    void accept();
    void setProgress(int percent, std::string_view status) override;

    DesignFrame* frame;
    fill::FillView* view;
    std::array<Panel*, editStep + 1> pages{};
    std::array<fill::StepPanel*, editStep + 1> panels{};
    QWidget* fraSelect = nullptr;
    PictureButton *btnPrevious, *btnNext;
    int currentStep = sizeStep;
    ElapsedTimer sinceProgress;
};
