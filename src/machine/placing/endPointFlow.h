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
    /// "OK" or "CANCEL". It stays until the panel is shown again: whoever reads it empties it beforehand.
    std::string endPointPanelResult;
    std::optional<ElapsedTimer> sinceBobbinPull;  // for which a point was nudged
};
inline State state;

/// "POINTPICKER~" with "ENDPOINTCHECK", "RV-ENDPOINTADJUST" or "TSADJUSTENDPOINTS" for the full dialog; the
/// last one answers "END POINT ADJUST:" and whether a point is nudged, "TRUE" or "FALSE". "EPADJ~" with the
/// caller's word for the panel, which nudges the selected point. Without end points nothing opens.
std::string launchEndPointAdjust(std::string_view command);

/// The command "Adjust End Points", for one of the last two words: begins anew from the stitches as they are
/// cut, or says that there are none.
std::string adjustEndPoints(std::string_view callerWord);

/// Lets the quilter select an end point of the stitches, and answers where it lies.
std::optional<MyPoint> pickEndPoint();

}  // namespace endPointFlow

namespace stitchSupport {

/// Before the sewing of a zone goes on at a stitch, or the bobbin thread is pulled there: offers to nudge it
/// when it is an end point that has to meet another zone. True when a point was nudged; the run goes on from
/// it then.
bool zoneEndPointCheck(int stitch, std::string_view callerWord);

}  // namespace stitchSupport
