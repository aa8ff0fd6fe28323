// What a linked sewing machine last said of itself, decoded from its state byte.
#pragma once

namespace Videdid820 {

struct State {
    bool NeedlePos = false;
    bool FootPos = false;
    bool ThreadBreak = false;  // true while the thread is whole
    bool Bobbin = false;       // true while there is thread on it
    bool BnBusy = false;
    bool Safety = false;
    bool Runstate = false;
    bool MotorStall = false;  // no machine reports it
    bool Failed = false;
};
inline State state;

}  // namespace Videdid820

namespace Videdid8X0 {

/// Takes in a state byte, and requests a stop when the machine cannot sew on.
void BNstate(int machineStateCode);

}  // namespace Videdid8X0
