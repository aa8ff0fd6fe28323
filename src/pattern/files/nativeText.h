// The text of native pattern, mirror and template files: a line that names the format, one with the number of
// records and the seed of their scrambling, then the numbers of each record, one a line. Every reader and
// writer of such files comes here.
#pragma once

#include "geometry/curves/Segment.h"
#include "pattern/files/Encryption.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace nativeText {

inline constexpr std::string_view patternFormat = "HV PATTERN FORMAT";
inline constexpr std::string_view mirrorFormat = "HV MIRROR FORMAT";
inline constexpr std::string_view templateFormat = "HV TEMPLATE FORMAT";

/// Which numbers make a record.
enum class Record {
    segment,        // both vertices, both handles, the type
    mirror,         // both vertices, the type
    templateMirror  // as a segment, but four zeros that are not scrambled stand for the handles
};

/// Which lines stand in double quotes. Readers take them either way.
enum class Quotes { none, aroundRecords, everywhere };

/// Appends a native file to a text, segment by segment; more may follow behind the last.
class Writer {
  public:
    /// The first line may say more than the format. Unless a seed is given, no two files of a design are the
    /// same.
    Writer(std::string& text, std::string_view firstLine, std::size_t count, Quotes quotes, double seed = 0);

    void writeSegment(const Segment& segment, Record record = Record::segment);

  private:
    void writeLine(std::string_view line, bool isQuoted);
    void writeNumber(double value);

    std::string& file;
    Encryption::Scrambler scrambler;
    bool quotesRecords;
};
/// The same at once.
std::string write(std::span<const Segment> segments, std::string_view firstLine, Quotes quotes,
                  Record record = Record::segment);

// How reading went, as Utils::checkPatternReadResult explains it to the user.
inline constexpr int wasRead = 1;
inline constexpr int noPath = -1;
inline constexpr int isDamaged = -4;
inline constexpr int isNoPattern = -5;
inline constexpr int wasStopped = -6;  // by the user, who needs no word about it

inline constexpr int mostSegments = 500'000;

struct Records {
    int status = isDamaged;
    std::vector<Segment> segments;  // none of a text that could not be read
    bool wereTooMany = false;       // those beyond mostSegments were left out
};
/// Reads a text whose first line begins with the format.
Records read(std::string_view text, std::string_view format, Record record = Record::segment);
Records readFile(std::string_view path, std::string_view format, Record record = Record::segment);
/// A pattern that somebody waits for: where that takes long, it shows how far it is and can be stopped.
Records openPattern(std::string_view path);

/// Tells the user that a pattern had too many.
void showOverflow();

}  // namespace nativeText
