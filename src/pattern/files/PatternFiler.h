// The files of the pattern designer: patterns, mirror lines and templates, read into its layers and written
// from them. The dialogs in which the user chooses them belong to its screen.
#pragma once

#include <string>
#include <string_view>

namespace PatternFiler {

struct State {
    /// The file whose design the designer shows; empty once the design has changed.
    std::string currentPatternFile;
};
inline State state;

enum FileMode { toRead = 0, toWrite = 1 };
/// Whether a chosen path can be used: it is one, and there is a file to read. Before a file is replaced the
/// user is asked, if so wished.
bool checkFilePath(std::string_view path, FileMode mode, bool ask = true);
/// Makes the bytes the whole file. False when that failed, which the user has been told.
bool saveFile(const std::string& path, std::string_view bytes);

/// Reads a native file into the top layer and returns how that went. A file that cannot be read leaves the
/// layer as it was, and one with another extension is left alone.
int readPatternIntoLayer(const std::string& path);

/// Writes the top layer, with the notice of the design in hand, and makes the thumbnail. A name that ends in
/// ".kpx", or as the file dialog returns it in ".kpx.kpf", gives an exchange file, which does not count as
/// saving. False when it failed, which the user has been told.
bool writePatternFile(const std::string& path);
/// Writes it for the preview of pantographs; the design still counts as not saved. An empty one is refused.
bool writePreviewFile();
std::string previewPatternFile();

/// Both tell the user when they fail, and return false.
bool readMirrorFile(const std::string& path);
bool writeMirrorFile(const std::string& path);

/// Writes the top layer and the mirrors as a template under that name with the extension of patterns, which
/// is returned. Empty when there was nothing to write, the user wished to keep an old file, or writing
/// failed.
std::string saveTemplateFile(const std::string& path);

}  // namespace PatternFiler

namespace Utils {

/// Whether a pattern was read, by the status of its reader. The user is told why it was not.
bool checkPatternReadResult(int status);

}  // namespace Utils
