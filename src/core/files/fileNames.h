// The parts of paths and file names, as texts: nothing here looks at the disk.
#pragma once

#include <string>
#include <string_view>

namespace fileManager {

/// The path with a backslash at its end; an empty one stays empty.
std::string addBackslash(std::string_view path);

/// What follows the last backslash; the whole text when there is none.
std::string getFileName(std::string_view path);
std::string getUrlFileName(std::string_view link);

/// What stands before the file name, with or without its backslash; the whole text when there is none.
std::string getFolder(std::string_view path);
std::string getFolderNoSlash(std::string_view path);

/// The last name in a path, be it a file or a folder; of a bare drive its letter.
std::string getLastFolderName(std::string_view path);

/// What follows the file name's last dot, in its own case.
std::string getExtension(std::string_view path);

/// The path in lower case and without its extension, when that has at most three letters.
std::string stripExtension(std::string_view path);

/// The name ending in the extension, which may come with or without its dot. A name that is not longer than
/// the extension stays as it is.
std::string addExtension(std::string_view name, std::string_view extension);
std::string removeExtension(std::string_view name, std::string_view extension);

/// "CANCEL" for the name "cancel" that a cancelled file dialog answers, else "OK".
std::string checkCancel(std::string_view path);

}  // namespace fileManager
