// Whole files, in and out. A write never damages what was there: the new text stands beside the old file
// until it is complete and takes its place in one step. A file that its owner made read-only stays as it is,
// whoever runs the program. All paths are program paths (see paths.h).
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// The bytes of a file; nothing when it is missing, is a folder or cannot be read whole.
std::optional<std::string> readFile(std::string_view path);

/// Puts the bytes in place of the file or creates it; creates no folder. False when that failed, and then
/// the old file is as it was.
bool writeFile(std::string_view path, std::string_view bytes);

/// Makes `destination` a copy of `source`, dated like it, with the same guarantee. What is copied or moved to
/// the name of a program (".exe") may run.
bool copyFile(std::string_view source, std::string_view destination);

/// Moves a file, replacing `destination`, also from one drive to another. On failure the source stays.
bool moveFile(std::string_view source, std::string_view destination);

/// Deletes a file. False when it is still there or never was.
bool removeFile(std::string_view path);

/// Why the last of these calls that failed did so, in the system's words.
const std::string& fileError();

/// Whether a file cannot be read for oneself: it is missing, or open here or in another program.
bool isInUse(std::string_view path);

}  // namespace platform
