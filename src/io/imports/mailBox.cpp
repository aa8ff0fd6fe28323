/*
 * Writes flat lines to a text file and reads them back. The first row holds their number, and each
 * further row the four coordinates and the colour of one line, separated by blanks. In all three
 * functions an empty path stands for the same file in the installation.
 */
#include "io/imports/mailBox.h"

#include "core/files/Defines.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textLines.h"
#include "platform/files.h"

namespace mailBox {

namespace {

std::string fileAt(std::string_view path) {
    return path.empty() ? Defines::installed(R"(supt\mailBoxData)") : std::string(path);
}

}  // namespace

std::string writeMailSegFile(std::span<const Flatten::FlatLine> lines, std::string_view path) {
    std::string file = numbers::toText(static_cast<int>(lines.size()));
    file += text::lineEnd;
    for (const Flatten::FlatLine& line : lines) {
        // The reader takes the values in this same order. The segment of a line is not written, so
        // it does not survive the round trip.
        for (const float value : {line.x1, line.y1, line.x2, line.y2}) {
            numbers::append(file, value);
            file += ' ';
        }
        numbers::append(file, line.colour);
        file += text::lineEnd;
    }
    if (platform::writeFile(fileAt(path), file)) return fileAt(path);
    // A failed write could leave part of a file behind, which a reader would take for the whole.
    deleteMailSegFile(path);
    return {};
}

std::vector<Flatten::FlatLine> readMailSegFile(std::string_view path) {
    // A file that cannot be read counts as empty and gives no lines.
    const std::string file = platform::readFile(fileAt(path)).value_or(std::string());
    TextLines rows(file);
    std::string_view row;
    // Skips the number of lines; the rows that follow decide how many come back.
    rows.next(row);
    std::vector<Flatten::FlatLine> lines;
    while (rows.next(row)) {
        Flatten::FlatLine line;
        const bool hasEnds = numbers::takeFloat(row, line.x1) && numbers::takeFloat(row, line.y1) &&
                             numbers::takeFloat(row, line.x2) && numbers::takeFloat(row, line.y2);
        // The coordinates have been taken off the front of the row, so the colour is what remains.
        line.colour = numbers::toInt(row);
        // A row that lacks a coordinate is dropped, and reading goes on with the next.
        if (hasEnds) lines.push_back(line);
    }
    return lines;
}

void deleteMailSegFile(std::string_view path) {
    platform::removeFile(fileAt(path));
}

}  // namespace mailBox
