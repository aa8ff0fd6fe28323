// Opens the window on the debug log of core/program/Debug.h.
#pragma once

namespace Debug {

/// Returns when the window has closed.
void showDebugWindow();

}  // namespace Debug
