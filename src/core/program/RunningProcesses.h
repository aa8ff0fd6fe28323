// Tells whether a helper program still runs.
#pragma once

#include "core/text/text.h"
#include "platform/processes.h"

#include <string>
#include <string_view>

namespace RunningProcesses {

/// The file names of the running programs, in upper case, joined by "#".
inline std::string listProcesses() {
    return text::join(platform::runningPrograms(), "#");
}

}  // namespace RunningProcesses

namespace Utils {

/// "Downloader.exe", in any case. A name with a path is never found.
inline bool isProcessRunning(std::string_view name) {
    return platform::isProgramRunning(name);
}

}  // namespace Utils
