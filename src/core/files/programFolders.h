// The folders into which the program writes. Start-up makes those that are missing; everybody else can rely
// on them.
#pragma once

#include <string>
#include <string_view>

namespace QuiltFiler {

/// False when one could not be made; then those behind it are missing, too.
bool createFolderStructure();

/// The same for the folders of zone projects.
bool createZoneProjectFolders();

/// "tmp" gives the full path of that folder with its trailing backslash.
std::string programSubfolder(std::string_view name);

/// The file in which the pattern designer hands a pattern to the sewing screen.
std::string tempPatternFile();

}  // namespace QuiltFiler
