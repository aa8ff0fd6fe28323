// Whether the pattern has been placed, and which of the tools that reshape a placed pattern have been at work
// on it. Each of these tools asks here before it starts.
#pragma once

#include "placement/box/placementExtras.h"

#include <string>

namespace PlacementManager {

struct State {
    /// Whoever clears it has the next updatePlacement() place anew. That is not needed after a change of the
    /// pattern, a point or a setting: the placement notices those by itself.
    bool isPlaced = false;
    bool patternNoctenOn = false;  // clipping regions have trimmed the placed pattern
    bool endPointNudgeOn = false;  // ends of its stitches have been moved
    bool areRegionsOld = false;    // they were traced in another job or zone: the fabric may have moved since
};
inline State state;

/// Whether the pattern follows points that were measured on the fabric.
inline bool fabCompOn() {
    return placementExtras::state.fabricCompensation;
}
inline void fabCompOn(bool isOn) {
    placementExtras::state.fabricCompensation = isOn;
}

/// "FIXED" for a job that comes placed, else "PLACED".
std::string placementType();

/// "OK" or "CANCEL". A pattern with which the quilter goes on counts as placed.
std::string noPlacementCheck();
/// Empty when no tool has been at work; else "RESTITCHIFY" or "CANCEL", as the quilter decides.
std::string placementCheck();

// Before the three tools: "CANCEL", or "USESTITCHES" with the stitches that the tool is to work on.
std::string fabCompCheck();
std::string NoctenCheck();
std::string endPointCheck();

/// Takes back what the tools have done; the stitches follow at the next redraw. The pattern stays placed.
void clearPostPlacementFlags();
/// The same for the clipping regions alone. They stay drawn on their own screen.
void clearClipping();

}  // namespace PlacementManager

namespace TsUtilities {

/// Whether the quilter has placed the pattern since it was chosen, or the job came placed.
bool isPlacementPerformed();

}  // namespace TsUtilities
