// The placement screen: the quilter puts one pattern, or several, where they belong on the quilt by bringing
// their points to the needle, and sends them to the sewing screen. Open it through openPattern.h.
#pragma once

#include "sewing/placementScreen/Placing.h"
#include "ui/Form.h"

#include <memory>

class DesignFrame;
class HandleBarSelector;
class MarkingPanel;
class Panel;
class PictureButton;

namespace brevant {
class MultiPanel;
class PlacementView;
class RulerPanel;
class SewItemsPanel;
class StatusLine;
class ToolboxPanel;
}  // namespace brevant

class frmPlacement : public Form {
  public:
    explicit frmPlacement(std::string_view tool = "Placements");
    ~frmPlacement() override;

    /// The pattern could not be read, and the screen has never appeared.
    bool loadFailed = false;

  private:
    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;
    void onUnload() override;

    void makeBar();
    void makePages();
    void showToolPanel(Panel* page);
    bool isPlacingPage() const;
    void setHandleBarTool();
    void showState();
    std::string nextStep() const;
    void warnOfSafeArea();

    void choosePattern();
    void readPattern(const std::string& path);
    void reversePattern();
    void savePlacedPattern();
    void runPlugin();
    void runSafeAreaSetup();
    void takeNewSafeArea();
    void sew();
    void prepareToSew();
    void goOnAfterSewing();
    bool leaveForSettings();
    brevant::Placing::ShowProgress progress() const;

    brevant::Placing placing;
    std::string placementToolEntry;
    std::string cornersTakenAt;  // the origin of all that is placed here
    bool wasActivated = false;
    bool wasInSafeArea = true;
    bool hasMovedNeedle = false;  // in simulation, since the last point was placed

    DesignFrame* frame;
    brevant::PlacementView* view;
    brevant::StatusLine* status;
    PictureButton* btnNeedle = nullptr;
    Panel *pagePlace, *pageAdjust, *pageMulti, *pageRuler, *pageMarks, *pageToolbox;
    brevant::MultiPanel* fraCapture;
    brevant::RulerPanel* fraRuler;
    MarkingPanel* fraDrawingLayer;
    brevant::ToolboxPanel* fraToolBox;
    brevant::SewItemsPanel* fraSewThis;
    std::unique_ptr<HandleBarSelector> handleBar;
};
