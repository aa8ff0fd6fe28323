/*
 * Turns foreign texts into a pattern. readLines prepares the text and passes its lines to the take
 * function of the format, which adds points, breaks and notices, or returns false and so has the
 * file refused with the number of the line. What must last from line to line lives in the lambdas
 * of importTAP, importSSD and importQDATA and starts anew with each import. The path's y grows
 * downwards, so the readers turn y over, apart from those of CSV and TAP, which take it as it
 * stands.
 */
#include "pattern/files/importText.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textLines.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>

namespace Import {

namespace {

constexpr char endOfText = 0x1A;  // old systems close a text with it

// Hands every line to `takeLine`, which returns false for one that cannot be read.
template <typename TakeLine>
ForeignPattern readLines(std::string_view file, TakeLine takeLine) {
    ForeignPattern pattern;
    // Cut first, so that whatever stands behind the end mark is neither read nor searched for zero
    // bytes. Ordinary UTF-16 text has such bytes and is refused.
    file = withoutByteOrderMark(file.substr(0, file.find(endOfText)));
    if (file.find('\0') != std::string_view::npos) {
        pattern.refuse("This is not a text file.");
        return pattern;
    }
    TextLines lines(file);
    for (std::string_view line; pattern.path.size() <= ForeignPattern::mostPoints && lines.next(line);) {
        if (takeLine(pattern, line)) continue;
        pattern.refuse("Line " + numbers::toText(lines.lineNumber()) + " cannot be read.");
        return pattern;
    }
    pattern.finish();
    return pattern;
}

bool takeMarkedNotice(ForeignPattern& pattern, std::string_view line) {
    if (!line.starts_with(noticeMark)) return false;
    pattern.addNotice(line.substr(noticeMark.size()));
    return true;
}

// In many countries decimals have a comma.
std::string withDecimalPoints(std::string_view text) {
    return text::replaceAll(text, ",", ".");
}

// A line in fields, which any run of blanks separates, or a comma with or without blanks about it.
struct Fields {
    // Fields past the fourth are counted but not kept. The views point into the caller's line or
    // into `decimals`, so the line must outlive the object, and the views of a copy would still
    // point into the old one.
    std::array<std::string_view, 4> first;
    int count = 0;

    explicit Fields(std::string_view line) {
        // 1,5 2,5 is tried as 1.5 2.5 first and accepted, as it gives two numbers. 1,2 would be
        // the single field 1.2, so it is split again, at the comma, into 1 and 2.
        if (line.find(',') != std::string_view::npos) {
            decimals = withDecimalPoints(line);
            split(decimals);
            if (count > 1 && areNumbers(count)) return;
        }
        split(line);
    }
    Fields(const Fields&) = delete;
    Fields& operator=(const Fields&) = delete;

    /// Whether each of so many fields, or of the first ones, is a number.
    bool areNumbers(int wanted) const {
        const auto some = std::span(first).first(std::min<std::size_t>(wanted, first.size()));
        return count >= wanted && std::ranges::all_of(some, numbers::isNumber);
    }

  private:
    void split(std::string_view line) {
        count = 0;
        line = trimmed(line);
        while (!line.empty()) {
            const auto end = std::min(line.find_first_of(" \t,"), line.size());
            if (count < static_cast<int>(first.size())) first[count] = line.substr(0, end);
            ++count;
            line = trimmed(line.substr(end));
            // Takes one comma at most, so 1,,2 has three fields with an empty one in the middle.
            if (line.starts_with(',')) line = trimmed(line.substr(1));
        }
    }

    std::string decimals;  // the line when its commas belong to the numbers, as between blanks
};

bool beginsWithNumber(std::string_view text) {
    float value = 0;
    return numbers::takeFloat(text, value);
}

// Foreign paths grow upwards.
MyPoint mirrored(std::string_view x, std::string_view y) {
    return {numbers::toFloat(x), 0 - numbers::toFloat(y)};
}

bool isNumberStart(char c) {
    return (c >= '0' && c <= '9') || c == '-' || c == '.';
}

// "x,y" and whatever follows. "By Ann, 2024" is no place.
std::optional<MyPoint> placeOf(std::string_view line) {
    const auto comma = std::min(line.find(','), line.size());
    auto x = line.substr(0, comma);
    auto y = line.substr(comma);
    if (y.empty()) return {};
    // Without a second comma the count is huge, and substr stops at the end of the text.
    y = y.substr(1, y.find(',', 1) - 1);
    MyPoint place;
    // The y may be missing but must not be words: "5," is a place, "5,north" is none.
    const bool isPlace =
        numbers::takeFloat(x, place.x) && (numbers::takeFloat(y, place.y) || trimmed(y).empty());
    return isPlace ? std::optional(place) : std::nullopt;
}

// Where decimals have a comma, the fields of a table are parted by semicolons, or stand in quotes.
std::string withPlainCommas(std::string_view line) {
    // Both 1,5;2,5 and "1,5","2,5" become 1.5,2.5.
    const bool hasSemicolons = line.find(';') != std::string_view::npos;
    bool isInQuotes = false;
    std::string changed;
    for (const char c : line) {
        if (c == '"')
            isInQuotes = !isInQuotes;
        else if (c == ',' && (isInQuotes || hasSemicolons))
            changed += '.';
        else
            changed += c == ';' ? ',' : c;
    }
    return changed;
}

bool takeCSV(ForeignPattern& pattern, std::string_view line) {
    if (trimmed(line).starts_with('#')) {
        if (!takeMarkedNotice(pattern, line)) pattern.addNotice(line);
        return true;
    }
    auto place = placeOf(line);
    // A semicolon asks for the second reading even if the first succeeded: 1,5;2,5 would otherwise
    // pass as 1 and 5. The last try drops the quotes and keeps the commas, for a line quoted as a
    // whole such as "1,2".
    if (!place || line.find(';') != std::string_view::npos) {
        const auto other = placeOf(withPlainCommas(line));
        place = other ? other : placeOf(text::replaceAll(line, "\"", ""));
    }
    // Whatever is no place counts as a break, also the empty line that writeText puts there.
    if (place)
        pattern.path.push_back(*place);
    else
        pattern.addBreak();
    return true;
}

bool isTwoNumbers(const Fields& line) {
    return line.count == 2 && line.areNumbers(2);
}

bool takeTXT(ForeignPattern& pattern, std::string_view line) {
    // "jump pos" drops the points so far, and the path starts behind it. Exactly two numbers make
    // a point; a line of three is a notice like other text.
    line = trimmed(line);
    if (line == "jump" || line == "jump position")
        pattern.addBreak();
    else if (line == "jump pos")
        pattern.path.clear();
    else if (const Fields fields(line); isTwoNumbers(fields))
        pattern.path.push_back(mirrored(fields.first[0], fields.first[1]));
    else
        pattern.addNotice(line.starts_with('"') ? line.substr(1) : line);
    return true;
}

bool takeXY(ForeignPattern& pattern, std::string_view line) {
    line = trimmed(line);
    if (takeMarkedNotice(pattern, line)) return true;
    if (line == breakMark) pattern.addBreak();
    // Words are skipped, so a line is refused only if it begins like a number and has fewer than
    // two fields. The break mark leaves here too.
    if (line.empty() || !(isNumberStart(line.front()) || line.front() == '+')) return true;
    const Fields fields(line);
    if (fields.count < 2) return false;
    pattern.path.push_back(mirrored(fields.first[0], fields.first[1]));
    return true;
}

// The number behind a letter of a machine command.
bool takeWord(std::string_view line, char letter, float& value) {
    const auto place = line.find(letter);
    // `value` stays as it was, which lets takeTAP carry a coordinate on.
    if (place == std::string_view::npos) return false;
    value = numbers::toFloat(line.substr(place + 1));
    return true;
}

/// Arcs, too, lead to their end.
bool leadsSomewhere(std::string_view command) {
    // G0 and G1 are straight moves, G2 and G3 arcs. A line that begins with G17 or G90 adds no
    // point.
    constexpr float lastMove = 3;
    return command.starts_with('G') && beginsWithNumber(command.substr(1)) &&
           numbers::toFloat(command.substr(1)) <= lastMove;
}

// A coordinate that a line leaves out stays as it was: `place` is where the machine stands.
bool takeTAP(ForeignPattern& pattern, std::string_view line, MyPoint& place) {
    line = trimmed(line);
    if (line.starts_with('(')) {
        const bool isClosed = line.size() > 1 && line.ends_with(')');
        pattern.addNotice(isClosed ? line.substr(1, line.size() - 2) : line);
        return true;
    }
    const std::string capitals = text::upperCase(withDecimalPoints(line.substr(0, line.find('('))));
    // A view into `capitals`, shortened from the front: N10 G1 X2 Y3 becomes G1 X2 Y3.
    std::string_view command = capitals;
    // The number of the line.
    if (command.starts_with('N'))
        command.remove_prefix(std::min(command.find_first_not_of("N0123456789 "), command.size()));
    if (trimmed(command) == "M803") {
        pattern.addBreak();
    } else if (command.starts_with('X') || command.starts_with('Y') || leadsSomewhere(command)) {
        // Read apart from the test below, since || would leave out Y once X was found. After X1 Y2
        // the line X5 leads to 5,2.
        const bool hasX = takeWord(command, 'X', place.x);
        const bool hasY = takeWord(command, 'Y', place.y);
        if (hasX || hasY) pattern.path.push_back(place);
    }
    return true;
}

bool takeCMD(ForeignPattern& pattern, std::string_view original) {
    original = trimmed(original);
    if (takeMarkedNotice(pattern, original)) return true;
    const auto line = text::lowerCase(original);
    const auto secondWord = line.find(" y", 1);
    if (line.starts_with('x') && secondWord != std::string::npos) {
        const std::string x = withDecimalPoints(line.substr(1, secondWord - 1));
        const std::string y = withDecimalPoints(line.substr(secondWord + 2));
        if (beginsWithNumber(x) && beginsWithNumber(y)) {
            pattern.path.push_back(mirrored(x, y));
            return true;
        }
    }
    // Has to come before the list below, which also holds "pu" and would drop the line without a
    // break.
    if (line == "pu") {
        pattern.addBreak();
        return true;
    }
    for (const auto* command : {"min ", "max ", "pu", "pd", "end", "repeat"})
        if (line.find(command) != std::string::npos) return true;
    pattern.addNotice(line);
    return true;
}

bool takeSSD(ForeignPattern& pattern, std::string_view line, bool& isInBlock) {
    line = trimmed(line);
    if (line == ":POINTSEQUENCE") {
        // A second start without an :END between is how writeText marks a break.
        if (isInBlock) pattern.addBreak();
        isInBlock = true;
    } else if (line == ":END") {
        isInBlock = false;
    } else if (line == "jump pos") {
        pattern.path.clear();
    } else if (!isInBlock) {
        if (!takeMarkedNotice(pattern, line)) pattern.addNotice(line);
    } else {
        // Inside a block a line without two numbers refuses the file, while outside it would be a
        // notice.
        const Fields fields(line);
        if (fields.count < 2 || !beginsWithNumber(fields.first[0]) || !beginsWithNumber(fields.first[1]))
            return false;
        pattern.path.push_back(mirrored(fields.first[0], fields.first[1]));
    }
    return true;
}

// Steps from point to point. `x` and `y` are their sums, kept free of what doubles lose when they add
// decimals.
bool takeQDATA(ForeignPattern& pattern, std::string_view line, double& x, double& y) {
    constexpr int decimals = 9;
    // The mark of a notice begins with # as well, so it is tested before the other marks.
    if (takeMarkedNotice(pattern, line) || line.starts_with('$')) return true;
    if (line.starts_with('#')) {
        if (line.starts_with("#COL") || line.starts_with("#TRI")) pattern.addBreak();
        return true;
    }
    const auto comma = line.find(',');
    if (comma == std::string_view::npos) return true;
    const auto dx = line.substr(0, comma);
    const auto dy = line.substr(comma + 1);
    if (!beginsWithNumber(dx) && !beginsWithNumber(dy)) return true;
    // 0.1 + 0.2 gives 0.30000000000000004, which is brought back to 0.3 before the next step is
    // added. A break does not touch the sums.
    x = numbers::roundTo(x + numbers::toDouble(dx), decimals);
    y = numbers::roundTo(y + numbers::toDouble(dy), decimals);
    pattern.path.push_back(MyMath::toPoint(x, 0 - y));
    return true;
}

bool takeHQF(ForeignPattern& pattern, std::string_view line) {
    line = trimmed(line);
    if (line.starts_with('*')) pattern.addNotice(trimmed(line.substr(1)));
    if (line.empty() || !isNumberStart(line.front())) return true;
    const Fields fields(line);
    // A line that begins like a number must have four of them, the two ends that addSegments
    // writes.
    if (!fields.areNumbers(4)) return false;
    pattern.addLine(mirrored(fields.first[0], fields.first[1]), mirrored(fields.first[2], fields.first[3]));
    return true;
}

}  // namespace

ForeignPattern importCSV(std::string_view file) {
    return readLines(file, takeCSV);
}
ForeignPattern importTXT(std::string_view file) {
    return readLines(file, takeTXT);
}
ForeignPattern importXY(std::string_view file) {
    return readLines(file, takeXY);
}
ForeignPattern importTAP(std::string_view file) {
    return readLines(file, [place = MyPoint{}](auto& pattern, auto line) mutable {
        return takeTAP(pattern, line, place);
    });
}
ForeignPattern importCMD(std::string_view file) {
    return readLines(file, takeCMD);
}
ForeignPattern importSSD(std::string_view file) {
    // Starts outside a block, so that text before the first :POINTSEQUENCE becomes notices.
    return readLines(file, [isInBlock = false](auto& pattern, auto line) mutable {
        return takeSSD(pattern, line, isInBlock);
    });
}
ForeignPattern importQDATA(std::string_view file) {
    // The sums start at 0,0, as the steps of addSteps do.
    return readLines(file, [x = 0.0, y = 0.0](auto& pattern, auto line) mutable {
        return takeQDATA(pattern, line, x, y);
    });
}
ForeignPattern importHQF(std::string_view file) {
    return readLines(file, takeHQF);
}

}  // namespace Import
