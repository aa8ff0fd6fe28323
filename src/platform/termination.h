// How the system ends the program: when it shuts down, or when someone stops the program from outside.
#pragma once

#include <functional>

namespace platform {

/// Calls `end` from the event loop when the system tells the program to end, so that it ends in order and
/// not in the middle of something.
void onTermination(std::function<void()> end);

}  // namespace platform
