// The folders in which people last opened or saved each kind of file, for the file dialog and the designers.
// They start from their defaults with every run; in between they live in `shared.pathsText` and its file.
#pragma once

#include <string>
#include <string_view>

namespace fileManager {

/// Puts the defaults into memory and into the file.
void makeDefaultPathsFile();

/// The full folder for a key such as "LASTQUILT"; the install folder for an unknown one.
std::string getPath(std::string_view key);

/// The stored value as it is: relative, absolute or empty.
std::string getLastPatternPath();

/// Remembers a folder under one of the keys that the paths text holds, in upper case. Any other is not kept.
void setPath(std::string_view key, std::string_view folder);

bool savePathsFile();
void readPathsFile();
std::string getPathsFileName();

/// Where the file dialog's pictures lie.
std::string getImageFolder();

}  // namespace fileManager
