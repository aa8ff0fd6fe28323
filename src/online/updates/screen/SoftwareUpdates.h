// The three ways by which a new version comes: from the update site, from there onto a memory stick, and from
// such a stick. A setup program is started only when it bears the publisher's signature; this program then
// ends as soon as control is back at the home screen.
#pragma once

#include "platform/placeNames.h"

#include <functional>

namespace SoftwareUpdates {

struct State {
    /// Among which the memory stick is chosen.
    std::function<std::vector<platform::Place>()> drives = [] {
        return platform::drivePlaces(platform::drives());
    };
};
inline State state;

/// Asks which way it is to be.
void chooseUpdateSource();

void updateOnline();
void copyUpdatesToStick();
void updateFromStick();

}  // namespace SoftwareUpdates
