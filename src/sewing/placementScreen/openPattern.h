// The one door to the placement screen, for the home screen, the designers and the zone hand-off.
#pragma once

#include <string_view>

namespace brevant {

struct State {
    /// Set by a designer for as long as its design is placed: opening another pattern then asks about sizes.
    bool preserveOriginalSize = false;
};
inline State state;

bool isZoneProject(std::string_view path);

}  // namespace brevant

namespace Utils {

/// Of patternToPlace::state.selectedPatternFile, once there is a safe area; a zone project is sewn as one.
/// The user is told when it cannot be read. `tool` is the page that the screen starts with: "Placements",
/// "Ruler", "Marking Tool" or "Set Safe Area".
void openPatternForPlacement(std::string_view tool = "Placements");

}  // namespace Utils
