// The request to stop the carriage. The Stop button, the sewing machine's alarms and a lost link raise it;
// every loop that moves the carriage looks at it between two steps. Whoever starts a move clears it first.
#pragma once

namespace stopRequest {

struct State {
    bool stopRequested = false;
    bool machineStopRequested = false;  // raised with it when a linked sewing machine is the cause
};
inline State state;

}  // namespace stopRequest
