// Texts as the files hold them: bytes, never re-encoded. Letters are told apart in upper and lower case only
// where every encoding agrees, in the ASCII range.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace text {

/// The line end of all the program's files.
inline constexpr std::string_view lineEnd = "\r\n";

/// Without blanks at both ends. Tabs and line ends stay.
std::string_view trim(std::string_view text);

std::string upperCase(std::string_view text);
std::string lowerCase(std::string_view text);
bool equalIgnoringCase(std::string_view a, std::string_view b);
bool startsWithIgnoringCase(std::string_view text, std::string_view start);

/// The pieces between the separators; they point into the text. An empty text gives no piece, an empty
/// separator the whole text as one.
std::vector<std::string_view> split(std::string_view text, std::string_view separator);

std::string join(std::span<const std::string> pieces, std::string_view separator);
std::string join(std::span<const std::string_view> pieces, std::string_view separator);
inline std::string join(const std::vector<std::string>& pieces, std::string_view separator) {
    return join(std::span(pieces), separator);
}
std::string replaceAll(std::string_view text, std::string_view search, std::string_view replacement);

/// Calls `take` with every piece in turn, without storing them.
template <typename Take>
void forEachPiece(std::string_view text, std::string_view separator, Take&& take) {
    if (text.empty()) return;
    while (!separator.empty()) {
        const auto end = text.find(separator);
        if (end == std::string_view::npos) break;
        take(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    take(text);
}

}  // namespace text
