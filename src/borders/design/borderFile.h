// Border files (".kbd"): a design with a copy of each of its patterns, so that it opens wherever it is taken.
// Whatever fails here has been told to the user, and has changed nothing.
#pragma once

#include <string>

class BorderObj;
enum class PatternKind;

namespace borderFile {

bool save(const BorderObj& border, const std::string& path);
/// The picture by which the file dialog shows the file.
void saveThumbnail(const BorderObj& border, const std::string& path);
/// With the patterns that it names, and the copy of one whose file is gone. The border is laid out as it was
/// saved. A pattern that has been changed since is fitted as if it had just been chosen.
bool open(BorderObj& border, const std::string& path);

/// Copies of the design's patterns as they are drawn, whatever has become of their files.
std::string patternFiles(const BorderObj& border);
/// Takes over the text of a design with its patterns as they were: those whose files are gone or have been
/// changed since come from the copies in `file`. False when it is damaged.
[[nodiscard]] bool readDesign(BorderObj& border, std::string_view text, std::string_view file);

/// The path of a native pattern for a file of any format; empty when it cannot be read.
std::string asNativePattern(const std::string& path);

/// Through which the designer hands its design to the full-border screen.
std::string workingFile();

/// Makes the text the whole file, and the folder if need be.
bool write(const std::string& path, std::string_view text);
void tellWriteError(const std::string& path);

}  // namespace borderFile
