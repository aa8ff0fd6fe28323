// Tidies up files that turned out to hold nothing.
#pragma once

#include <string_view>

namespace Utils {

/// Deletes the file when it has no bytes. One that is missing or cannot be deleted is left alone.
void deleteIfEmpty(std::string_view path);

}  // namespace Utils
