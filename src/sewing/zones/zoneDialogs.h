// The screens that the engines of this room open, and how they read the answers to their questions.
#pragma once

#include "geometry/points/MyPoint.h"
#include "zones/model/Zone.h"

#include <functional>
#include <string>
#include <string_view>

namespace zoneDialogs {

/// Filled at start-up. Each returns when its screen has closed.
struct Screens {
    /// Has the marks of the zone just sewn stitched: "DONE", "CANCEL", or "BYPASSED" when it has none.
    std::function<std::string(ZoneAddress sewn, const std::string& nextZoneScreen)> markNextZone;
    /// "OK", "OK*" or "CANCEL".
    std::function<std::string(MyPoint offset)> zoneManager;
    /// The placement screen at its page "Placements", on the pattern in patternToPlace::state. It asks
    /// whether the pattern is to keep its size.
    std::function<void()> placeDesignedPattern;
};
inline Screens screens;

/// A question that was closed is not agreed to. "OK" is the only button of one whose file is missing.
inline bool isAgreed(std::string_view answer) {
    return answer == "Yes" || answer == "Continue" || answer == "Do Not Show Again" || answer == "OK";
}

}  // namespace zoneDialogs
