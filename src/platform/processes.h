// Other programs: the helper programs that the program drives through files, and whatever the desktop opens
// documents, folders and links with. Programs get argument lists, never a command line.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class Window { normal, minimised };

/// Starts a program (a program path) in its own folder; it goes on by itself, also when we end. False when it
/// could not be started. Where programs alone decide how they appear, `window` changes nothing.
bool startProgram(std::string_view program, const std::vector<std::string>& arguments = {},
                  Window window = Window::normal);

/// Runs a program to its end, for 20 seconds at most. True when it ended without an error.
bool runToEnd(std::string_view program, const std::vector<std::string>& arguments = {});

/// The file names of the running programs that we may know of, upper-cased and without ".exe", each once.
std::vector<std::string> runningPrograms();

/// Whether a program of that file name runs; case and ".exe" make no difference.
bool isProgramRunning(std::string_view name);

/// Shows a file or folder (a program path) with the program the desktop has for it.
bool openDocument(std::string_view path);

/// Opens a web link in the browser: http and https only, everything else is refused.
bool openLink(std::string_view link);

}  // namespace platform
