// Bytes as the files hold them, and the text a person reads: for screens (through ui/displayText.h) and for
// the names of files.
#pragma once

#include <QString>

#include <string>
#include <string_view>

namespace platform {

/// What a person sees: UTF-8 where the bytes are valid UTF-8, else Windows-1252.
QString displayText(std::string_view bytes);

/// What is stored of a text that a person typed or chose: UTF-8.
std::string storedText(const QString& text);

}  // namespace platform
