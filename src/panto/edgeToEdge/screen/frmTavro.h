// The edge-to-edge wizard: leads page by page from the safe area to the last row of a quilt. The home screen
// opens it. What the pages do is in WizardSteps.
#pragma once

#include "panto/edgeToEdge/WizardSteps.h"
#include "panto/edgeToEdge/WizardView.h"
#include "ui/ElapsedTimer.h"
#include "ui/Form.h"

class DesignFrame;
class PagePanel;
class ProjectDetails;
class QLabel;
class RowView;
class StepProgress;
class WelcomePage;

class frmTavro : public Form, private WizardView {
  public:
    frmTavro();

  private:
    void onLoad() override { steps.start(); }
    /// The program leaves for new settings only.
    bool mayClose(Closer closer) override {
        // The computer does not ask twice.
        isToClose = isToClose || (isBusy && closer == Closer::program);
        return !isBusy && (closer == Closer::program || steps.mayForgetQuilt());
    }
    void onUnload() override;

    void makeToolbar();
    /// Runs what a touch asks for, unless another is still at work.
    void act(const std::function<void()>& work);
    void pressButton(int index);
    void openSettingsChoice();
    void toggleDetails();
    void editPage();
    void showTutorial(const std::string& fileName);
    void showControls();
    std::string nextInstruction() const;

    void loadPage(std::string_view page) override;
    void redrawPlacement() override;
    void pageShown() override;
    void showProgress(std::string_view text, int percent) override;
    void showAllStepsDone() override;
    void trackMoveLine(std::optional<MyPoint> place) override;
    void blinkCursor() override;
    void openStitchSettings() override;

    WizardSteps steps{*this};
    DesignFrame* frame;
    RowView* picZoom;
    QLabel* imgPage;  // in place of the drawing
    WelcomePage* fraWelcome;
    QWidget* fraControls;
    StepProgress* picStepProgress;
    PagePanel* fraWizard;
    ProjectDetails* fraProjectDetails;

    ElapsedTimer buttonStopwatch, progressStopwatch;
    bool isBusy = false;
    bool isToClose = false;
    bool safeAreaKnown;
};
