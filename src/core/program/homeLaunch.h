// What the home screen has opened a screen for, where that screen has several uses.
#pragma once

#include <string>

namespace homeLaunch {

struct State {
    /// "MULTI" for multi-pattern placement, "CORNERMAKER" or "TEMPLATEDESIGNER" for the pattern designer;
    /// empty for a screen's everyday use.
    std::string homeLaunchMode;
};
inline State state;

}  // namespace homeLaunch
