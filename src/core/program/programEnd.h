// How the program is to end. Whoever changes something that takes effect only with a new start asks for that
// start here; the home screen carries it out as soon as control is back there.
#pragma once

#include <string>

namespace programEnd {

struct State {
    std::string restartRequest;  // "RESTART", "RECOVER" (from the archived program) or empty
    bool shutDownRequested = false;
    /// Nobody may be there to answer: a screen whose steps can be resumed leaves them and closes unasked.
    bool isToldByComputer = false;
};
inline State state;

}  // namespace programEnd
