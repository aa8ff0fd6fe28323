// The copyright notice that travels with a pattern: importers fill it from the file they read, opening a
// pattern adds that pattern's notice, and whatever is saved or exported takes it along. A notice only grows.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace copyrighthandler {

/// A list of notices that has none. It is shown, but is no notice.
inline constexpr std::string_view noCopyrights = "NO COPYRIGHTS";
/// In place of a marker: the format has no remarks.
inline constexpr std::string_view noDelimiters = "NO DELIMETERS";

struct State {
    /// The notice of the design in hand, its lines separated by line ends. The quilt layout keeps the list of
    /// its notices here too.
    std::string currentCopyright;
    /// What stands before and behind a remark in the format that is being read or written.
    std::string headerOpenMarker{noDelimiters};
    std::string headerCloseMarker{noDelimiters};
};
inline State state;

/// The notice as it goes into a file: empty when there is none.
std::string_view getNotice();

/// Adds a line or a whole notice below what is there.
void appendLine(std::string_view line);
/// The same, unless it is there already.
void appendOnce(std::string_view notice);
/// What the user adds to a notice, below an empty line.
void addNotice(std::string_view notice);

// Native files

/// The notice in the text of a native pattern file. A saved stack has those of all its patterns.
std::string noticeIn(std::string_view fileText);
/// That of a file.
std::string getPatternHeader(std::string_view path);
/// Adds it to the notice of the design in hand. False when the file has none.
bool collectCopyright(std::string_view path);
/// The element that ends a native file, after an empty line and with its line end; empty without a notice.
std::string getHeaderElement();

/// Many notices, hyphens between them.
std::string listCopyrights(std::span<const std::string> notices);

// Foreign files

/// Sets the markers for a format, "HQF".
void setHeaderDelimiters(std::string_view format);
/// Takes the text of a remark. A line that does not begin with the marker is none.
void collectDelimitedLine(std::string_view line);
/// The notice as remarks, one a line.
std::string getDelimitedCopyright();
/// The notice as text entities of a DXF file, the last line a little above the base.
std::string getDxfCopyrightText(double baseY, double x);

}  // namespace copyrighthandler
