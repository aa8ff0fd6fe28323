// The door to the placement. Whoever has changed anything that decides where the pattern lies on the quilt,
// be it the pattern, a point, a method, a margin or the safe area, calls updatePlacement(). That places the
// pattern if need be, cuts it into stitches, draws it, and warns when it leaves the safe area.
//
//     PlacementPoints, pointCapture       the points, and how the quilter sets them
//     fillMethods, the …Placing classes   from the loaded pattern "a" to the placed one, "b"
//     PlacedStitches                      from there to the stitches
//     placementPicture, PlacingView       what is shown
#pragma once

#include "geometry/points/MyPoint.h"
#include "sewing/placing/fingerprint.h"
#include "sewing/placing/PlacementPoints.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct SegmentArray;

namespace rvQuiltTransformations {

/// All that the placed pattern depends on.
struct Inputs {
    Fingerprint pattern = 0;
    int job = 0;
    std::string placementMethod, fillMethod;
    std::vector<MyPoint> points;
    std::array<float, 4> sizes{};  // the margins and the design block
    float closedTrims = 0;         // up to this length, where the pattern gets its size only now

    bool operator==(const Inputs&) const = default;
};

struct State {
    bool outOfSafeArea = false;
    std::optional<Inputs> placedBy;
    std::vector<MyPoint> outermost;  // of the loaded pattern, once a fill has needed them
};
extern State& state;  // SewnJob.h

/// Starts a placement by the methods of the sewing settings, with points that leave the loaded pattern where
/// it lies. A job that comes placed gets those that came with it.
void pointsInit();

/// The first four points, for the loaded pattern in another order: what is placed by its ends has other ones
/// then, and is to stay where it lies. None when its methods cannot have that.
std::optional<PlacementPoints::Corners> cornersForOrder(const SegmentArray& ordered);

/// True when there are stitches. Unless the index is kept, a run will go on from the first of them. Without
/// nudges they are as they were cut, for whoever is about to list their end points.
bool updatePlacement(bool keepResumeIndex = false, bool withoutNudges = false);
/// The same after a dialog that may have changed nothing: then a run goes on from where it stands.
void updateAfterDialog();
/// After sewing.
inline void refreshPlacement() {
    updatePlacement();
}
/// Places and cuts in any case, and shows nothing but the progress.
void doPlacement();

/// Takes back all that was done to the placed pattern, and draws it.
void afterPlacementReset();

/// "out" shows the warning, anything else takes it away.
void showSafeAreaWarning(std::string_view where);

/// "LEFTTORIGHT" or "RIGHTTOLEFT": the pattern is sewn backwards when it runs the other way.
void setPatternFlow(std::string_view flowDirection);

/// Captures the block corner that puts the pattern into the middle of the safe area.
void initBlockCornerPlacement();

}  // namespace rvQuiltTransformations

namespace TsUtilities {

/// The same, for as long as startsInTheMiddle().
void autoBlockCornerPlacement();

}  // namespace TsUtilities
