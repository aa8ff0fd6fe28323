// The roads on which the quilter comes to adjust end points: by asking for it, to pick a pivot, and by itself
// before a zone is sewn. Each opens one of the two dialogs and leaves the stitches as they are then to be
// sewn.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/ElapsedTimer.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace endPointFlow {

/// Filled at start-up. Each returns when its dialog has closed.
struct Dialogs {
    std::function<void()> adjustPoints;
    std::function<bool()> pickPoint;  // false when it was cancelled
    std::function<void()> nudgePanel;
};
inline Dialogs dialogs;

struct State {
    std::string isFrom;  // what follows the panel: "SEW" or "BOBBINPULL"
    /// "OK" or "CANCEL", of the dialog that was open last.
    std::string endPointPanelResult;
    /// The stitch at which the sewing is to start, when the quilter has chosen one there.
    std::optional<int> chosenStart;
    /// How far the needle is aligned to the fabric, in inches, in the run that the dialog interrupts.
    MyPoint alignment;
    std::optional<ElapsedTimer> sinceBobbinPull;  // at the start, for which the point was looked at
};
extern State& state;  // SewnJob.h

/// Begins anew from the stitches as they are cut, or says that there are none. Answers the stitch at which
/// the sewing is to start, when the quilter has chosen one.
std::optional<int> adjustEndPoints();

/// Lets the quilter select an end point of the stitches, and answers where it lies.
std::optional<MyPoint> pickEndPoint();

}  // namespace endPointFlow

namespace stitchSupport {

/// Before the sewing of a zone goes on at a stitch, or the bobbin thread is pulled there: offers to nudge it
/// when it is an end point that has to meet another zone. Answers the stitch at which to go on: the same one,
/// unless the quilter has chosen another, and none after "Cancel". The carriage may have been led away.
std::optional<int> zoneEndPointCheck(int stitch, std::string_view callerWord);

}  // namespace stitchSupport
