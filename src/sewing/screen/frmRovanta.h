// The sewing screen, "Quilting Interface": the quilter places a design by the needle and has it sewn. Whoever
// has a job for it says which (pattern/activeJob.h) and opens it through Utils::screens.sewing.
//
// It shows what the engines do: sewing/job loads the job, sewing/frontPanel carries out the buttons,
// sewing/placing places and draws, sewing/run sews.
#pragma once

#include "carriage/control/SewingView.h"
#include "pattern/plot/plotNeighbours.h"
#include "sewing/frontPanel/FrontPanelView.h"
#include "sewing/placing/PlacingView.h"
#include "sewing/screen/SewingToolbar.h"
#include "ui/ElapsedTimer.h"
#include "ui/Form.h"

#include <functional>
#include <memory>

class FabCompPanel;
class FrontPanelArea;
class HandleBarSelector;
class MarkingTool;
class Panel;
class ScriptStepper;
class SewingCanvas;
class SewingFigures;

class frmRovanta final : public Form,
                         private SewingView,
                         private PlacingView,
                         private FrontPanelView,
                         private PlacementProgress {
  public:
    /// Returns when it has closed, and the placement screen too, if a recording has led there.
    static void open();

    frmRovanta();
    ~frmRovanta() override;

  private:
    void makeToolbar();
    void makePages();

    // Life cycle
    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;
    void onUnload() override;
    void keyPressEvent(QKeyEvent* event) override;
    void leaveEngines();

    // Touches
    void pressButton(int index);
    void pressStop();
    bool isBusy() const;
    std::function<void()> action(std::string usageEvent, std::function<void()> work);
    void afterAction();

    // Tools
    void showPluginMenu();
    void runPluginCommand(const std::string& command);
    void openMarkingTool();
    void openFabComp();
    void showPage(Panel* page);
    void offerHelp();

    // What is shown
    void redraw();
    void showControls();
    void showNextStep();
    void setHandleBarEnables();
    void offerTeaching();

    // For the engines
    void loadFP(const std::string& screenName) override;
    std::string currentFrontPanel() const override;
    void restartIdleWatch() override;
    void loadInstructionImage(const std::string& image, const std::string& text) override;
    void manageToolbar(std::string_view screenName) override;
    void refreshRecordButtons() override;
    void moveCursor(MyPoint place) override;
    void showNeedleDown(bool isDown) override;
    void showDestMarker(std::optional<MyPoint> place) override;
    void drawMoveStep(MyPoint from, MyPoint to) override;
    void clearMovePath() override;
    void setProgress(std::string_view text, double fraction) override;
    void showStitchStats(const StitchStats& stats) override;
    void clearStitchStats() override;
    void resumeFromNudge() override;
    void updateZoneNumber() override;
    void showCapture(const std::string& log) override;
    void setFrameCaption() override;
    void rvPlaceCanvas() override;
    void closeScreen() override;

    void setWarningLabel(const std::string& text) override;
    void showEmptyZone(bool isShown) override;
    void loadSettingsGrid() override;
    void MergeLayers() override;
    void setCurrentFrontPanelFile(const std::string& name) override;
    void setButtonEnables() override;
    void setPlacementProgress(std::string_view text, double fraction) override;

    void loadButtonImage(int button) override;
    void changeButtonImage(int button, const std::string& fileName) override;
    void changeTitle(const std::string& title) override;
    bool offersPatternNocten() const override;
    void startPatternNocten() override;

    DesignFrame* frame;
    SewingToolbar toolbar;
    SewingCanvas* canvas;
    SewingFigures* figures;
    ScriptStepper* fraScriptStep;
    FrontPanelArea* fraFpView;
    FabCompPanel* fraFabComp;
    MarkingTool* fraDrawingLayer;
    Panel *pageFront, *pageFabComp, *pageMarking;
    std::unique_ptr<HandleBarSelector> handleBar;

    std::optional<ElapsedTimer> sinceLastPress;
    bool screenShown = false;
    bool isActing = false;        // a button other than those of the front panel is at work
    bool isToClose = false;       // as soon as nothing is at work
    bool wasExitRefused = false;  // the quilter is told then
    std::string recordingOrder;   // what is to become of the recording once the screen has closed
    std::string zoneProject;      // what is sewn next
    std::string taughtScreen;
};
