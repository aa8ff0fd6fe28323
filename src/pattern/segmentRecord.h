// The segments of a pattern as a native pattern file holds them. Whoever appends some to such a file does it
// here, so that all files are alike.
#pragma once

#include <array>
#include <string>

/// Shifts the numbers of a pattern file, each by an offset of its own. Whoever begins the file starts it;
/// then it must see every number in the order in which they are written, and no other.
class CoordinateScrambler {
  public:
    virtual double scrambleValue(double value) = 0;

  protected:
    ~CoordinateScrambler() = default;
};

/// A pattern file that is being written: whoever began it writes what stands before and behind the segments.
struct SegmentRecords {
    std::string& file;
    CoordinateScrambler& scrambler;

    /// Vx1, Vy1, Vx2, Vy2, Hx1, Hy1, Hx2, Hy2 and the line type, each on a line of its own.
    void add(const std::array<double, 9>& segment);
};
