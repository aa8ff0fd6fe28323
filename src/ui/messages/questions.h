// The two questions that keep work from being lost, for all screens and engines that save.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace TsUtilities {

/// Whether a file may be written at `path`: there is none yet, or the answer to "NAME exists. Do you wish to
/// overwrite it?" is "Yes".
bool mayOverwrite(std::string_view path);
/// The same in a screen's own words.
bool mayOverwrite(std::string_view path, const std::string& title, const std::string& question);

/// Asks "Yes,No,Cancel" before unsaved work is closed or replaced. True after "No", and after "Yes" when
/// `save` says that it has saved; a save that failed or was cancelled keeps the work, as a closed question
/// does.
bool mayLeaveUnsaved(const std::function<bool()>& save, const std::string& title = "Save File",
                     const std::string& question = "Do you wish to save your design?");

}  // namespace TsUtilities
