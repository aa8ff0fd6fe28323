// What the carriage and the sewing run show on the sewing screen. The screen implements it and hands itself
// in while it is open; without one, nothing is shown. Places are in inches.
#pragma once

#include "geometry/points/MyPoint.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

struct StitchStats {
    int total = 0;
    int sewn = 0;
    int length = 0;  // of all stitches, in inches

    int remaining() const { return total - sewn; }
    int percentComplete() const;
};

class SewingView {
  public:
    virtual ~SewingView() = default;

    // The front panel

    /// Brings up a screen of buttons: "Stop.txt".
    virtual void loadFP(const std::string& /*screenName*/) {}
    /// The name of the one that is up.
    virtual std::string currentFrontPanel() const { return {}; }
    /// The quilter has been busy in other windows: that time does not count as idle.
    virtual void restartIdleWatch() {}
    /// Two empty texts take the instructions away.
    virtual void loadInstructionImage(const std::string& /*image*/, const std::string& /*text*/) {}
    virtual void manageToolbar(std::string_view /*mode*/) {}
    /// The buttons of record mode, with the state and the speed of the stitch regulator.
    virtual void refreshRecordButtons() {}

    // The carriage. In simulation these come with every stitch: repaint only what has changed.

    virtual void moveCursor(MyPoint /*place*/) {}
    virtual void showNeedleDown(bool /*isDown*/) {}
    /// The red "*" to which the quilter is to push the machine.
    virtual void showDestMarker(std::optional<MyPoint> /*place*/) {}
    /// One dash of the red line behind a carriage that moves without sewing. It lies above the stitches, and
    /// goes again without them.
    virtual void drawMoveStep(MyPoint /*from*/, MyPoint /*to*/) {}
    virtual void clearMovePath() {}

    // The run. The first two come with every stitch.

    /// "SHOW", "HIDE", or a caption with the fraction that is done.
    virtual void setProgress(std::string_view /*text*/, double /*fraction*/) {}
    virtual void showStitchStats(const StitchStats& /*stats*/) {}
    virtual void clearStitchStats() {}
    virtual void hideFillPicture() {}
    /// Makes the trace picture a copy of the placed pattern's.
    virtual void copyToTracePicture() {}
    /// Makes what is drawn now part of the picture.
    virtual void keepPicture() {}
    /// End points were nudged, in a run or before it: makes its moves anew.
    virtual void resumeFromNudge() {}
    /// Another zone is the current one.
    virtual void updateZoneNumber() {}
    /// The whole log of the zones, with its end in view.
    virtual void showCapture(const std::string& /*log*/) {}

    // The window

    /// The safe area has another size.
    virtual void setFrameCaption() {}
    virtual void rvPlaceCanvas() {}
    /// The screen is about to close: drops the picture, and gives the window its border back.
    virtual void leaveFrontPanel() {}
    virtual void closeScreen() {}
};

namespace sewingView {

struct State {
    SewingView* view = nullptr;

    /// While set, only the latest screen that was asked for is kept, to be loaded at the end.
    bool isLoadingDeferred = false;
    std::string deferredScreen;

    /// Set by a dialog that covers the drawing and has one of its own: takes the place of showDestMarker().
    std::function<void(std::optional<MyPoint>)> destMarkerInFront = {};
};
inline State state;

/// The open screen, or one that shows nothing.
SewingView& shown();

}  // namespace sewingView

namespace TsUtilities {

void showFrontPanel(std::string_view screenName);
// Around a step that asks for several screens, of which only the last one is to be seen.
void deferFrontPanel();
void loadDeferredFrontPanel();

void showInstructionImage(const std::string& image, const std::string& text = {});

/// The edge-to-edge wizard has screens of its own for a run that is paused, repaired or finished.
std::string mapE2eScreenName(std::string_view screenName);

}  // namespace TsUtilities

namespace stitchSupport {

inline void clearStitchStats() {
    sewingView::shown().clearStitchStats();
}

}  // namespace stitchSupport
