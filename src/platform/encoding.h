// From the bytes of our texts to the characters people see and file names consist of, and back.
#pragma once

#include <QString>

#include <string>
#include <string_view>

namespace platform {

/// Read as UTF-8; a text that is none is one of the old Windows-1252 texts and is read as such.
QString toCharacters(std::string_view bytes);

/// Always UTF-8.
std::string toBytes(const QString& characters);

}  // namespace platform
