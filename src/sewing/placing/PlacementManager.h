// What the quilter has put in force for the pattern that is placed: clipping regions, compensated fabric,
// nudged ends, another order or direction. Loading, cutting and placing leave all of it alone. It ends here,
// after the question of Utils::confirmPlacementReset(), or with its zone, slice or job.
#pragma once

#include <string>

namespace PlacementManager {

struct State {
    /// Whoever clears it has the next updatePlacement() place anew. That is not needed after a change of the
    /// pattern, a point or a setting: the placement notices those by itself.
    bool isPlaced = false;
    std::string fabricCompensationBorder;  // the points that were measured on the fabric, as a list
};
extern State& state;  // SewnJob.h

/// The clipping regions stay drawn on their own screen when their pattern is left.
struct Regions {
    bool areOld = false;     // they were traced in another job or zone: the fabric may have moved since
    bool haveEnded = false;  // with their pattern, and the quilter has not been told yet
};
inline Regions regions;

/// Clipping regions have trimmed the placed pattern.
bool patternNoctenOn();
/// Ends of its stitches have been moved.
bool endPointNudgeOn();
/// It follows points that were measured on the fabric.
inline bool fabCompOn() {
    return !state.fabricCompensationBorder.empty();
}
void clearFabricCompensation();

/// "FIXED" for a job that comes placed, else "PLACED".
std::string placementType();

/// "OK" or "CANCEL". Who goes on with a pattern that he has not placed is asked only once.
std::string noPlacementCheck();
/// Empty when no tool has been at work; else "RESTITCHIFY" or "CANCEL", as the quilter decides.
std::string placementCheck();

// Before the three tools: "CANCEL", or "USESTITCHES" with the stitches that the tool is to work on.
std::string fabCompCheck();
std::string NoctenCheck();
std::string endPointCheck();
/// Before a compensation comes into force: asks when it ends what the others have done.
bool mayCompensate();

/// Takes back what the tools have done; the stitches follow at the next redraw. The pattern stays placed.
void clearEdits();
/// The same, and the needle is no longer aligned to what was sewn last.
void clearPostPlacementFlags();
/// Like clearEdits(), for the clipping regions alone. They stay drawn on their own screen.
void clearClipping();

/// Once the next one is in sight: says so when there were clipping regions. It is a "zone", "slice" or
/// "pattern".
void tellOfEndedRegions(const std::string& what);
/// Takes the pattern from its design again. Where that makes another one of it, the quilter is asked first:
/// false when he keeps it.
bool reloadPattern();

}  // namespace PlacementManager

namespace TsUtilities {

/// Whether the quilter has placed the pattern since it was chosen, or it may be sewn where it lies: the job
/// came placed, or startsInTheMiddle().
bool isPlacementPerformed();
/// By its block corner a pattern lies in the middle of the safe area until the quilter marks one.
bool startsInTheMiddle();
void setPlacementPerformed(bool isPerformed);

}  // namespace TsUtilities
