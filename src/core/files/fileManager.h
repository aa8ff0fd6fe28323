// The file layer of the whole program: whole texts in and out, and files and folders made, copied and
// deleted. All paths are full program paths (see platform/paths.h). What goes wrong is told by the result.
// Further doors of the module: fileNames.h (included here), fileListings.h, pathsFile.h, copyJobs.h.
#pragma once

#include "core/files/fileNames.h"

#include <functional>
#include <string>
#include <string_view>

namespace fileManager {

struct Shared {
    std::string pathsText;                      // the last-used folders, see pathsFile.h
    std::function<void()> repaintUpdateWindow;  // set while the update window is open
};
inline Shared shared;

/// The whole file; empty when it is missing or cannot be read.
std::string readTextFile(std::string_view path);

/// Makes the text, followed by a line end, the whole file. Creates no folder. False when that failed: then an
/// old file is as it was, and platform::fileError() says why.
bool writeTextFile(std::string_view path, std::string_view text);

/// The same, but a file that holds the text already is left alone: start-up must not wait for the disk.
bool updateTextFile(std::string_view path, std::string_view text);

/// The file's lines, each followed by a line end, also where the file has a lone CR.
std::string readTextLines(std::string_view path);

bool fileExists(std::string_view path);
bool folderExists(std::string_view path);

/// Whether the file is missing or another program is still at work on it.
bool isFileLocked(std::string_view path);

/// True when the file is gone, or never was. A failure is shown unless `quiet`, and never for the
/// "replyfile.txt" of a helper program.
bool deleteFile(std::string_view path, bool quiet = false);

/// Tells that a file could not be deleted or replaced, with the reason that platform::fileError() has.
void showDeleteError(std::string_view path);

/// True when the destination is now a copy of the source. On failure it stays as it was.
bool copyFileOver(std::string_view source, std::string_view destination);

/// True when the destination exists: an existing one is never touched.
bool copyFileIfMissing(std::string_view source, std::string_view destination);

/// Makes a folder with its missing parents; true when it exists.
bool createFolder(std::string_view path);

/// Deletes a folder with everything in it, read-only files too; with `recreate` an empty one takes its place.
/// A folder that holds the program is refused.
bool deleteFolder(std::string_view path, bool recreate = false);

}  // namespace fileManager
