// What the commands of the front panel ask of the sewing screen, beyond carriage/control/SewingView.h and
// sewing/placing/PlacingView.h. The screen implements it and hands itself in while it is open.
#pragma once

#include <string>

class FrontPanelView {
  public:
    virtual ~FrontPanelView() = default;

    /// Gives a button the picture and the word that the current screen has for it now.
    virtual void loadButtonImage(int /*button*/) {}
    /// Another picture, until the next screen is loaded.
    virtual void changeButtonImage(int /*button*/, const std::string& /*fileName*/) {}
    virtual void changeTitle(const std::string& /*title*/) {}

    /// The clipping regions go with the plug-ins: not in every job, nor at every moment.
    virtual bool offersPatternNocten() const { return false; }
    virtual void startPatternNocten() {}
};

namespace frontPanelView {

struct State {
    FrontPanelView* view = nullptr;
};
inline State state;

inline bool rvScreenOpen() {
    return state.view != nullptr;
}

/// The open screen, or one that shows nothing.
inline FrontPanelView& shown() {
    static FrontPanelView nothing;
    return state.view != nullptr ? *state.view : nothing;
}

}  // namespace frontPanelView
