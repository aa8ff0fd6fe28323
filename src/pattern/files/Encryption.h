// How the program's own files veil what they hold: the coordinates of patterns, texts beside them, and data
// texts that prove themselves whole. Also what it knows about itself from its start: run mode and version.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Encryption {

struct State {
    int operatingMode = 0;    // 0 normal, 1 debug, 2 simulation
    std::string versionText;  // behind the format's name in native pattern files, and in quilt files
};
inline State state;

inline void setOperatingMode(int mode) {
    state.operatingMode = mode;
}
/// Takes the version from the log of installed builds, else from the file that came with the program.
void readVersionInfo();

/// The scrambling of one native file: every number of it passes through here once, in the order of the file.
class Scrambler {
  public:
    /// For a file that is written: returns the seed, a fraction that is added to the count in its second
    /// line. 0 draws a new one.
    double newScrambleSeed(double seed = 0);
    /// For a file that is read, with the number in its second line.
    void setScrambleSeed(double countLine);

    double scrambleValue(double value);
    double unscrambleValue(double value);

  private:
    int nextOffset();

    std::uint32_t step = 0;
};

/// A text as scrambled numbers, the seed last; 0 draws a new one. The inverse returns a text that is none of
/// these as it is, such as a point list.
std::string scrambleText(std::string_view text, double seed = 0);
std::string unscrambleText(std::string_view text);

/// What openDataText answers for a text whose check code does not fit, and takes for one.
inline constexpr std::string_view corrupted = "##CORRUPTED##";

/// A text with its check code, as the element "0".
std::string sealDataText(std::string_view text);
/// The text in such an element, or in the lines of a data file.
std::string openDataText(std::string_view text, bool isFile);

}  // namespace Encryption

namespace Utils {

/// What the lines of a data file hold behind their numbers, up to "END".
std::string extractHexPayload(std::string_view text);

}  // namespace Utils
