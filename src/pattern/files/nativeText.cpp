/*
 * Writes and reads the text of native files, whose numbers are scrambled from a seed that travels
 * in the second line. Writer puts down the two head lines and then the records; readRecords goes
 * the same way with Lines, which cuts the text, and Reader, which unscrambles and checks. Failures
 * come back as a status without segments. Clipping is only flagged in the result, so showing it is
 * up to the caller, by showOverflow.
 */
#include "pattern/files/nativeText.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "ui/Progress.h"

#include <algorithm>
#include <cmath>

namespace nativeText {

namespace {

// The lines of a file, one after another, without quotes and blanks around them.
class Lines {
  public:
    explicit Lines(std::string_view text) : rest(text) {}

    // Gives an empty view only at the end of the text, since skipFrame passes over empty lines,
    // too.
    std::string_view next() {
        skipFrame();
        const auto line = rest.substr(0, rest.find_first_of("\"\r\n"));
        rest.remove_prefix(line.size());
        return line;
    }

    // The leading number of the next line. False when it has none.
    bool next(double& number) {
        skipFrame();
        if (!numbers::takeDouble(rest, number)) return false;
        const auto isLineEnd = [](char c) { return c == '\r' || c == '\n'; };
        // Whatever follows the number, such as the closing quote, goes with its line.
        rest.remove_prefix(std::find_if(rest.begin(), rest.end(), isLineEnd) - rest.begin());
        return true;
    }

  private:
    void skipFrame() {
        const auto isFrame = [](char c) { return c == '"' || c == ' ' || c == '\r' || c == '\n'; };
        rest.remove_prefix(std::find_if_not(rest.begin(), rest.end(), isFrame) - rest.begin());
    }

    std::string_view rest;
};

class Reader {
  public:
    Reader(Lines& fileLines, double countLine) : lines(fileLines) { scrambler.setScrambleSeed(countLine); }

    // Reads in the order in which Writer::writeSegment writes. It stops at the first number that
    // fails and leaves the segment half filled; readRecords then drops all records and reports
    // damage.
    bool readRecord(Segment& segment, Record record) {
        return read(segment.Vx1) && read(segment.Vy1) && read(segment.Vx2) && read(segment.Vy2) &&
               readHandles(segment, record) && readType(segment.linetype);
    }

  private:
    bool readHandles(Segment& segment, Record record) {
        if (record == Record::mirror) return true;
        // These zeros were written without the scrambler, so they must not pass through it here
        // either.
        if (record == Record::templateMirror) return skip(4);
        return read(segment.Hx1) && read(segment.Hy1) && read(segment.Hx2) && read(segment.Hy2);
    }

    // Any other type tells that the file is cut off, was changed or has been scrambled in another way.
    bool readType(int& type) {
        double number = 0;
        if (!lines.next(number)) return false;
        number = scrambler.unscrambleValue(number);
        type = numbers::toInt32(number);
        // The comparison with the unconverted number turns away fractions: no int equals 2.5.
        return type == number && type >= Segment::line && type <= Segment::boxEdge;
    }

    bool read(float& coordinate) {
        double number = 0;
        if (!lines.next(number)) return false;
        coordinate = MyMath::toSingle(scrambler.unscrambleValue(number));
        return true;
    }
    bool skip(int count) {
        double number = 0;
        while (count > 0 && lines.next(number))
            --count;
        return count == 0;
    }

    Lines& lines;
    Encryption::Scrambler scrambler;
};

}  // namespace

// The text must outlive the writer, which keeps a reference to it. The count has to be the number
// of writeSegment calls that follow, for readers rely on it: with too few records they report
// damage.
Writer::Writer(std::string& text, std::string_view firstLine, std::size_t count, Quotes quotes, double seed)
    : file(text), quotesRecords(quotes != Quotes::none) {
    // Room for what may follow, too: a large text must not be moved for a few more lines.
    constexpr std::size_t usualLineSize = 20;
    constexpr std::size_t otherLines = 1000;
    // Nine lines for each full record: 1000 segments ask for (9000 + 1000) * 20 = 200,000
    // characters beyond the present text.
    file.reserve(file.size() + (count * 9 + otherLines) * usualLineSize);
    const bool quotesHeader = quotes == Quotes::everywhere;
    writeLine(firstLine, quotesHeader);
    // Count and seed share one number: 3 records and a seed of 0.25 give 3.25. readRecords floors
    // that to 3 and hands the whole 3.25 to its scrambler.
    writeLine(numbers::toText(static_cast<double>(count) + scrambler.newScrambleSeed(seed)), quotesHeader);
}

// A mirror takes five lines, the other two kinds nine.
void Writer::writeSegment(const Segment& segment, Record record) {
    for (const float coordinate : {segment.Vx1, segment.Vy1, segment.Vx2, segment.Vy2})
        writeNumber(coordinate);
    if (record == Record::segment) {
        for (const float coordinate : {segment.Hx1, segment.Hy1, segment.Hx2, segment.Hy2})
            writeNumber(coordinate);
    } else if (record == Record::templateMirror) {
        for (int i = 0; i < 4; ++i)
            writeLine("0", quotesRecords);
    }
    writeNumber(segment.linetype);
}

void Writer::writeLine(std::string_view line, bool isQuoted) {
    const std::string_view quote = isQuoted ? "\"" : "";
    file.append(quote).append(line).append(quote).append(text::lineEnd);
}

void Writer::writeNumber(double value) {
    if (quotesRecords) file += '"';
    numbers::append(file, scrambler.scrambleValue(value));
    file += quotesRecords ? "\"\r\n" : "\r\n";
}

std::string write(std::span<const Segment> segments, std::string_view firstLine, Quotes quotes,
                  Record record) {
    std::string text;
    Writer writer(text, firstLine, segments.size(), quotes);
    for (const Segment& segment : segments)
        writer.writeSegment(segment, record);
    return text;
}

namespace {

Records readRecords(std::string_view text, std::string_view format, Record record, Progress* progress) {
    constexpr int betweenLooks = 4096;
    Lines lines(text);
    const auto firstLine = lines.next();
    // An empty first line means that the text is at its end. It passes here and fails at the
    // count, so an empty file is reported as damaged, not as one of another format.
    if (!firstLine.empty() && !firstLine.starts_with(format)) return {isNoPattern, {}, false};
    double countLine = 0;
    if (!lines.next(countLine) || countLine < 0) return {};
    const double count = std::floor(countLine);
    Records records;
    records.wereTooMany = count > mostSegments;
    // The cap also bounds the memory that a count line can demand: 600000.5 gives 500,000 records
    // and sets wereTooMany.
    records.segments.resize(static_cast<std::size_t>(std::min(count, 1.0 * mostSegments)));
    Reader reader(lines, countLine);
    const int all = static_cast<int>(records.segments.size());
    for (int i = 0; i < all; ++i) {
        // Asked at records 0, 4096, 8192 and so on, not at each one. A stop gives up what was read
        // so far.
        if (progress && i % betweenLooks == 0 && !progress->goOn(i, all)) return {wasStopped, {}, false};
        if (!reader.readRecord(records.segments[i], record)) return {};
    }
    records.status = wasRead;
    return records;
}

}  // namespace

Records read(std::string_view text, std::string_view format, Record record) {
    return readRecords(text, format, record, nullptr);
}

Records openPattern(std::string_view path) {
    Progress progress("Reading the pattern");
    return readRecords(fileManager::readTextFile(path), patternFormat, Record::segment, &progress);
}

Records readFile(std::string_view path, std::string_view format, Record record) {
    return read(fileManager::readTextFile(path), format, record);
}

void showOverflow() {
    TsUtilities::tsMessageBox(
        "Pattern Overflow",
        "This pattern has been clipped to the maximum segment count of " + numbers::toText(mostSegments),
        "OK");
}

}  // namespace nativeText
