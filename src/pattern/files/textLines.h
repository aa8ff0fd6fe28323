// Goes through the lines of a text file where it stands, for the readers of foreign formats.
#pragma once

#include <algorithm>
#include <string_view>

/// Without blanks and tabs at both ends.
inline std::string_view trimmed(std::string_view line) {
    constexpr std::string_view blanks = " \t\r";
    const auto first = line.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return line.substr(first, line.find_last_not_of(blanks) - first + 1);
}

/// Some programs mark their texts as UTF-8 with three bytes in front.
inline std::string_view withoutByteOrderMark(std::string_view file) {
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    return file.starts_with(mark) ? file.substr(mark.size()) : file;
}

class TextLines {
  public:
    /// Lines end at LF, with or without a CR before it; in a text without any LF at CR.
    static TextLines ofAnyKind(std::string_view text) {
        return {text, text.find('\n') == std::string_view::npos ? '\r' : '\n'};
    }
    /// Lines end at CR, with or without an LF after it. A lone LF is part of its line.
    static TextLines endedByCr(std::string_view text) { return {text, '\r'}; }

    /// The next line without its end. False when there is none.
    bool next(std::string_view& line) {
        if (rest.empty()) return false;
        const auto length = std::min(rest.find(end), rest.size());
        line = rest.substr(0, length);
        rest.remove_prefix(std::min(length + 1, rest.size()));
        if (end == '\r' && rest.starts_with('\n')) rest.remove_prefix(1);
        if (end == '\n' && line.ends_with('\r')) line.remove_suffix(1);
        ++number;
        return true;
    }
    /// Of the line read last, from 1.
    int lineNumber() const { return number; }
    /// Where the next line begins.
    const char* place() const { return rest.data(); }

  private:
    TextLines(std::string_view text, char lineEnd) : rest(text), end(lineEnd) {}

    std::string_view rest;
    char end;
    int number = 0;
};
