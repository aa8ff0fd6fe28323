/*
 * Replays a motion program line by line. importQLI hands the lines up to EN to Replay, where
 * takeLine takes them apart into words, sends VP and CR to the methods that move and the rest to
 * takeState, whose flags the later moves obey. The position is `current`, counted from `offset`,
 * and it moves on even where nothing is sewn. What is sewn passes through stitch, which drops it
 * while the needle is off and turns y over for the pattern.
 */
#include "pattern/files/flattenGalil.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textLines.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/angleSteps.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace flattenGalil {

namespace {

struct Place {
    double x = 0, y = 0;

    Place operator+(const Place& other) const { return {x + other.x, y + other.y}; }
};

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Takes the next word off a line. Nothing when there is none left.
std::string_view takeWord(std::string_view& line) {
    // Skips to the next letter, and thus over the numbers of the last command, which readNumbers
    // leaves on the line.
    while (!line.empty() && !isLetter(line.front()))
        line.remove_prefix(1);
    std::size_t length = 0;
    while (length < line.size() && isLetter(line[length]))
        ++length;
    const auto word = line.substr(0, length);
    line.remove_prefix(length);
    return word;
}

// The numbers of a command, with commas between them. One that is missing counts as 0, but not its comma.
template <std::size_t Size>
bool readNumbers(std::string_view text, std::array<double, Size>& values) {
    // Up to the next command; an E may belong to a number.
    const auto isEnd = [](char c) { return c == ';' || (isLetter(c) && c != 'E' && c != 'e'); };
    text = text.substr(0, std::find_if(text.begin(), text.end(), isEnd) - text.begin());
    if (text::trim(text).empty()) return false;
    for (std::size_t i = 0; i < Size; ++i) {
        values[i] = numbers::toDouble(text);
        const auto comma = text.find(',');
        // Without a comma this must be the last number: VP 5 fails, VP 5,6 is read, and in VP
        // 5,6,7 the 7 is ignored.
        if (comma == std::string_view::npos) return i + 1 == Size;
        text.remove_prefix(comma + 1);
    }
    return true;
}

class Replay {
  public:
    ForeignPattern pattern;

    // False for a command that cannot be read.
    bool takeLine(std::string_view line) {
        const auto remark = line.substr(std::min(line.find_first_not_of(' '), line.size()));
        // Tested before the line is taken apart, so that words in a notice are not obeyed as
        // commands.
        if (remark.starts_with(noticeMark)) {
            pattern.addNotice(text::trim(remark.substr(noticeMark.size())));
            return true;
        }
        // An AMS holds for the first position behind it, on the same line or on the next one that
        // is no notice. After that line it is used up.
        bool isTravel = std::exchange(isAfterMotion, false);
        while (!line.empty()) {
            const auto word = takeWord(line);
            if (text::equalIgnoringCase(word, "VP")) {
                if (!takePosition(line, isTravel || isAfterMotion)) return false;
                isTravel = isAfterMotion = false;
            } else if (text::equalIgnoringCase(word, "CR")) {
                if (!arcTo(line)) return false;
            } else {
                takeState(word, line);
            }
        }
        return true;
    }

  private:
    void takeState(std::string_view word, std::string_view rest) {
        if (text::equalIgnoringCase(word, "VE")) {
            saved = current;
            hasSequenceEnded = true;
            isFirstPosition = false;
        } else if (text::equalIgnoringCase(word, "AMS")) {
            isAfterMotion = true;
            isFirstPosition = false;
        } else if (text::equalIgnoringCase(word, "NEEDLE")) {
            // `rest` is a copy, so takeLine meets ON or OFF once more as a word of its own, which
            // changes nothing here.
            const auto state = takeWord(rest);
            if (text::equalIgnoringCase(state, "ON")) isNeedleOn = true;
            if (text::equalIgnoringCase(state, "OFF")) isNeedleOn = false;
        }
    }

    // The first position only says where the path starts.
    bool takePosition(std::string_view text, bool isTravel) {
        std::array<double, 2> values{};
        if (!readNumbers(text, values)) return false;
        // The start needs the old offset and the end the new one. After a sequence that ended at
        // 3,4 a VP 1,0 sews from 3,4 to 4,4.
        const Place start = current + offset;
        if (hasSequenceEnded) offset = offset + saved;
        hasSequenceEnded = false;
        current = {values[0], values[1]};
        if (!isFirstPosition && !isTravel) stitch(start, current + offset);
        isFirstPosition = false;
        return true;
    }

    // Radius, the direction from the centre to where the arc starts, and how far it turns.
    bool arcTo(std::string_view text) {
        constexpr double radians = MyMath::pi / 180;
        constexpr double mostDegrees = 36000;
        std::array<double, 3> values{};
        if (!readNumbers(text, values)) return false;
        const auto [radius, start, travel] = values;
        if (travel == 0 || std::fabs(travel) > mostDegrees) return false;
        const double startAngle = start * radians;
        // The arc starts at `current`, so the centre lies one radius back from it. From 0,0 with
        // radius 2, start 0 and travel 90 the centre is -2,0 and the arc turns towards -2,2.
        const Place centre{current.x - radius * std::cos(startAngle),
                           current.y - radius * std::sin(startAngle)};
        forEachAngle(startAngle, travel * radians, [&, r = radius](double angle) {
            const Place next{centre.x + r * std::cos(angle), centre.y + r * std::sin(angle)};
            stitch(current + offset, next + offset);
            current = next;
        });
        isFirstPosition = false;
        // Too many points refuse the file just like a command that cannot be read.
        return pattern.path.size() <= ForeignPattern::mostPoints;
    }

    void stitch(Place from, Place to) {
        // Subtracting from 0 keeps a y of 0 from becoming -0.
        if (isNeedleOn) pattern.addLine(MyMath::toPoint(from.x, 0 - from.y), MyMath::toPoint(to.x, 0 - to.y));
    }

    // Positions count from where the last sequence of moves ended.
    Place current, offset, saved;
    bool hasSequenceEnded = false;
    bool isNeedleOn = true;
    bool isAfterMotion = false;
    bool isFirstPosition = true;
};

}  // namespace

ForeignPattern importQLI(std::string_view file) {
    Replay replay;
    TextLines lines(file);
    for (std::string_view line; lines.next(line) && !text::equalIgnoringCase(line, "EN");) {
        if (replay.takeLine(line)) continue;
        replay.pattern.refuse("Line " + numbers::toText(lines.lineNumber()) + " cannot be read.");
        return replay.pattern;
    }
    replay.pattern.finish();
    // A plain return would copy here, since the pattern is a member and not a local variable.
    return std::move(replay.pattern);
}

}  // namespace flattenGalil
