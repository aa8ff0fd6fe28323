// Which way the two axes of the carriage count: 1, or -1 for the other way round. The safe-area set-up finds
// it out; every position that goes to the controller or comes from it is turned by it.
#pragma once

namespace axisSigns {

struct State {
    int encoderSignX = 1;
    int encoderSignY = 1;
    int motorSignX = 1;
    int motorSignY = 1;
};
inline State state;

}  // namespace axisSigns
