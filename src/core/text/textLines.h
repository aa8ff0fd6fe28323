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

/// Lines end at CR LF, LF or CR: every system has written its own.
class TextLines {
  public:
    explicit TextLines(std::string_view text) : rest(text) {}

    /// The next line without its end. False when there is none.
    bool next(std::string_view& line) {
        if (rest.empty()) return false;
        const auto isEnd = [](char c) { return c == '\n' || c == '\r'; };
        line = rest.substr(0, std::find_if(rest.begin(), rest.end(), isEnd) - rest.begin());
        rest.remove_prefix(line.size());
        rest.remove_prefix(endSize());
        ++number;
        return true;
    }
    /// Of the line read last, from 1.
    int lineNumber() const { return number; }
    /// Where the next line begins.
    const char* place() const { return rest.data(); }

  private:
    std::size_t endSize() const {
        // With two CR where a program has converted the file once too often.
        for (const std::string_view end : {"\r\n", "\r\r\n"})
            if (rest.starts_with(end)) return end.size();
        return rest.empty() ? 0 : 1;
    }

    std::string_view rest;
    int number = 0;
};
