// What lies in a folder: full paths in the order of their names, joined by "::".
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace fileManager {

/// The separator of lists of paths.
inline constexpr std::string_view listSeparator = "::";

/// All that a folder holds, read in one go: bare names in their order, spelled as the folder has them.
struct FolderContents {
    std::vector<std::string> folders, files;
    std::vector<std::string> leftOut;  // what has a name that no path can hold; the name is only for showing
};
FolderContents getFolderContents(std::string_view folder);

// The first two take the file dialog's search: then they list only the files whose names begin with it.

/// The folder's files; with any text for `patternFilesOnly` only the native pattern files ("kpf").
std::string getFileList(std::string_view folder, std::string_view patternFilesOnly = {},
                        std::string_view fileNameFilter = {});

/// The folder's files, in lower case, with one of the extensions ("kpf,qlt"); all without any.
std::string getFilesByExtension(std::string_view folder, std::string_view extensions = {},
                                std::string_view fileNameFilter = {});

std::string getSubFolders(std::string_view folder);

/// The sub-folders at every depth: a folder's own first, then all below the first of them, and so on.
std::string getAllSubFolders(std::string_view folder);

/// The bare names that a pattern like "C:\Patterns\*.*" matches, of folders or of files, each with the
/// separator behind it. Adds their number to `count`.
std::string listDirectory(std::string_view pattern, bool wantFolders, int& count);

/// The local drives: "C: (System),E: (Stick)". One that is not ready has no brackets, and is left out at the
/// end of the list.
std::string getDriveList();

}  // namespace fileManager
