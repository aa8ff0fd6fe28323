// Says what is being done where the user waits for it. Whoever is on the screen shows it; with nobody there
// the texts are not needed.
#pragma once

#include <functional>
#include <string_view>

namespace progressTexts {

using Display = std::function<void(std::string_view text)>;

struct State {
    Display splash;    // during start-up
    Display transfer;  // the designer that is handing its design over; an empty text ends that
};
inline State state;

}  // namespace progressTexts

namespace Utils {

inline void setSplashStatus(std::string_view text) {
    if (progressTexts::state.splash) progressTexts::state.splash(text);
}
inline void showTransferStatus(std::string_view text) {
    if (progressTexts::state.transfer) progressTexts::state.transfer(text);
}

}  // namespace Utils
