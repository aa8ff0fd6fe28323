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
/// With the patterns that it names. One whose file is gone comes from the copy, and so does one that has been
/// changed since a border was begun that is half sewn. The border is laid out.
bool open(BorderObj& border, const std::string& path);

/// Copies of the design's patterns as they are drawn, whatever has become of their files.
std::string patternFiles(const BorderObj& border);
/// The name of the element that holds the copy.
std::string_view contentTag(PatternKind kind);
/// Takes over the text of a design, with the copies that stand in `file`. False when it is damaged.
[[nodiscard]] bool readDesign(BorderObj& border, std::string_view text, std::string_view file);

/// The path of a native pattern for a file of any format; empty when it cannot be read.
std::string asNativePattern(const std::string& path);

/// Through which the designer hands its design to the full-border screen.
std::string workingFile();

/// Makes the text the whole file, and the folder if need be.
bool write(const std::string& path, std::string_view text);
void tellWriteError(const std::string& path);

}  // namespace borderFile
