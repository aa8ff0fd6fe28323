// Copying a file that may be large enough to keep a person waiting.
#pragma once

#include <functional>
#include <string_view>

namespace platform {

/// As copyFile() of files.h, but it asks after each megabyte. When it is stopped, the old file is as it was.
bool copyFileWhile(std::string_view source, std::string_view destination, const std::function<bool()>& goOn);

}  // namespace platform
