// Whole files, in and out. A write never damages what was there: the new text stands beside the old file
// until it is complete and takes its place in one step. All paths are program paths (see paths.h).
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

/// The bytes of a file; nothing when it is missing, is a folder or cannot be read whole.
std::optional<std::string> readFile(std::string_view path);

/// Puts the bytes in place of the file or creates it; creates no folder. False when that failed, and then
/// the old file is as it was. A read-only file is not replaced.
bool writeFile(std::string_view path, std::string_view bytes);

/// Makes `destination` a copy of `source` with the same guarantee.
bool copyFile(std::string_view source, std::string_view destination);

/// Moves a file, replacing `destination`, also from one drive to another. On failure both stay.
bool moveFile(std::string_view source, std::string_view destination);

}  // namespace platform
