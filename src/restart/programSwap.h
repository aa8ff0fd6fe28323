// What the restart utility does behind its window: it puts a waiting update in the place of the program. It
// works in its own folder, "supt\recovery\", where the path file names the program and a copy of it is kept.
#pragma once

#include <functional>
#include <string>

namespace programSwap {

/// The program that the path file names; empty when it names none.
std::string programPath();

/// Told of each step.
using ShowStatus = std::function<void(const std::string& text)>;

/// Puts the update that waits beside the program, if there is one, in its place, and has the path file name
/// it. When that fails, or when the update does not run, the user is told and everything stays as it was.
/// Returns the program to start.
std::string swapUpdatedExecutable(const std::string& program, const ShowStatus& showStatus);

}  // namespace programSwap
