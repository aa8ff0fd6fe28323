// Where the help keeps its files, and the care that names from documents and servers need.
#pragma once

#include <string>
#include <string_view>

namespace ContextHelpManager {

/// Below "Plugins\Tellux\".
std::string TelluxPath(std::string_view path);

/// The name under which a picture is looked for when its own file is missing.
std::string makeJPEG(std::string_view name);

}  // namespace ContextHelpManager

namespace helpFolders {

/// The document that is being written, with its pictures.
std::string workingCopy();

/// Whether it can name a file or folder in a folder, on every system, and nothing outside.
bool isBareName(std::string_view name);

/// Whether a document can have a folder of its own under this title.
bool isDocumentName(std::string_view title);

/// The path of a bare name in a folder; empty for any other name.
std::string fileIn(std::string_view folder, std::string_view name);

/// What follows the last slash of either kind.
std::string lastPart(std::string_view path);

/// Whether the desktop would show a file of this name, and not run it.
bool isForReading(std::string_view name);

/// Hands such a file to the desktop, or says why not.
bool openForReading(const std::string& path);

/// Writes a text with the folders it needs, or says why not.
bool saveOrTell(const std::string& path, std::string_view text);

/// Says that a file could not be written, with the system's reason.
void tellNotSaved(std::string_view path);

}  // namespace helpFolders
