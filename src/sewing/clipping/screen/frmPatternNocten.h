// The clipping screen, "Pattern Nocten": the quilter traces regions with the needle, and the placed pattern
// is kept out of them or within them. The sewing screen opens it through startPatternNocten().
#pragma once

#include "sewing/clipping/noctenSession.h"
#include "ui/Form.h"

#include <memory>

class ButtonGrid;
class ChoiceGrid;
class DesignFrame;
class HandleBarSelector;
class Panel;
class PictureButton;
class RegionView;
class Switch;

/// Opens the screen over the placed pattern; what is left of that becomes the stitches to be sewn.
void startPatternNocten();

class frmPatternNocten final : public Form {
  public:
    /// It opens as noctenSession::state says, and leaves its answer there.
    frmPatternNocten();
    ~frmPatternNocten() override;

    bool isAccepted = false;  // "OK"; anything else is to change nothing
    // Both are empty unless the answer is one of the words for sewing.
    clipping::Paths noctenResult;
    std::string noctenResultExtents;  // the box of each region along which it has been arranged
    noctenSession::Choices choices;

  private:
    enum class SewChoice { preview, ok, apply };

    void makePanel();
    void makeJoinFrame(Panel& page);
    std::function<void()> action(std::function<void()> work);

    void onLoad() override;
    void onActivate() override;
    bool mayClose(Closer closer) override;
    void onUnload() override;
    void applyOpenMode();

    void addRegionPoint();
    bool checkCurrentRegion();
    void addToJoinSelection();
    void chooseSewCode(clipping::SewCode code);

    void doSewChoice(SewChoice choice);
    void acceptAsShown();
    bool trim();
    void dropResult();
    void cancel();

    void showRegions();
    void showSewCode();

    DesignFrame* frame;
    RegionView* picNocten;
    ButtonGrid* btnGetPoints;
    ChoiceGrid* btnKeepIn;
    Switch *chkSewContinuous, *chkSewRegion;
    Panel *fraSelectRegion, *fraRemoveRegion, *fraJoin;
    PictureButton *btnPreview, *btnApply, *lblSelectedToJoin;
    std::unique_ptr<HandleBarSelector> handleBar;

    clipping::Paths sewnOutlines;  // in that result
    std::vector<std::string> joinSelection;
    bool wasActivated = false;
    bool isActing = false;
    bool isToClose = false;  // as soon as nothing is at work
};
