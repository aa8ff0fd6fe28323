// Writes patterns for other programs. Screens leave the pattern in the shared holder and let the user choose
// a name and the types of files.
#pragma once

#include <string>

namespace Export {

/// Writes the pattern in the shared holder, with the notice of the design in hand. A path with the extension
/// of a format gives that file, any other one file for each type in fileDialog::state.fileTypeFilter. An
/// existing file is replaced only if the user agrees. False when one of them could not be written, which the
/// user has been told.
bool writeHolder(const std::string& path);

/// The same as a native pattern file, and only that. An empty holder writes nothing.
bool writeHolderAsPattern(const std::string& path);

/// A native pattern file as an SVG document of 300 units, with its curves. Empty when it cannot be read.
std::string patternFileToSvg(const std::string& path);

}  // namespace Export
