// The binary layout that the exchange formats KPX and 4DQ share: a readable header in front, then the
// segments as whole numbers, enciphered. All numbers are stored lowest byte first.
#pragma once

#include "geometry/curves/Segment.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace exchangeFile {

struct Rotor {
    int start, cycle;
};
/// What tells one format from the other.
struct Format {
    std::span<const Rotor> rotors;
    std::uint8_t firstValue;  // before the first enciphered byte
    double unitsPerStep;      // coordinates are multiplied by it before they are rounded
};

/// The whole file. Nothing when a coordinate is too large for the format.
std::optional<std::string> write(std::string_view header, std::span<const Segment> segments,
                                 const Format& format);

struct Content {
    std::string header;
    std::vector<Segment> segments;
};
/// Nothing for a file of another kind or a damaged one.
std::optional<Content> read(std::string_view file, const Format& format);

}  // namespace exchangeFile
