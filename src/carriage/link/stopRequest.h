// The requests to stop the carriage. Every loop that moves it looks at them between two steps, and while one
// stands the link sends nothing that makes a stitch.
#pragma once

namespace stopRequest {

struct State {
    /// Raised by the Stop button, a sensor, a lost link, and whoever is in doubt. Only the quilter's next
    /// command ends it: whoever carries that out clears it first.
    bool stopRequested = false;
    /// Raised by a linked sewing machine, which may take it back.
    bool machineStopRequested = false;
};
inline State state;

inline bool isStopped() {
    return state.stopRequested || state.machineStopRequested;
}

}  // namespace stopRequest
