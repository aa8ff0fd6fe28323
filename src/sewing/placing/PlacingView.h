// What a placement shows on the sewing screen beside the picture. The screen implements it and hands itself
// in while it is open, together with its picture and its progress bar at plotObject::shared().
#pragma once

#include <string>

class PlacingView {
  public:
    virtual ~PlacingView() = default;

    /// An empty text takes the warning away.
    virtual void setWarningLabel(const std::string& /*text*/) {}
    virtual void showEmptyZone(bool /*isShown*/) {}
    /// The methods, the sizes and the number of stitches.
    virtual void loadSettingsGrid() {}
    /// The picture has been drawn anew: the marks and the clipping regions go on top of it.
    virtual void MergeLayers() {}

    // Zoned borders

    /// The screen file of the piece that the zone holds: "Zone Border - Top Left.txt".
    virtual void setCurrentFrontPanelFile(const std::string& /*name*/) {}
    /// Other corners may be touched now.
    virtual void setButtonEnables() {}
};

namespace placingView {

struct State {
    PlacingView* view = nullptr;
};
inline State state;

/// The open screen, or one that shows nothing.
inline PlacingView& shown() {
    static PlacingView nothing;
    return state.view != nullptr ? *state.view : nothing;
}

}  // namespace placingView
