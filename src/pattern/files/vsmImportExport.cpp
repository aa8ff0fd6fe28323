/*
 * Converts 4DQ files to and from segments through the exchange file code, with one format value
 * for both directions so that they agree. The file's header carries the notice.
 */
#include "pattern/files/vsmImportExport.h"

#include "pattern/files/exchangeFile.h"

#include <algorithm>
#include <array>
#include <utility>

namespace vsmImportExport {

namespace {

constexpr std::array<exchangeFile::Rotor, 3> rotors{{{0, 251}, {67, 241}, {131, 239}}};
constexpr exchangeFile::Format format{rotors, 165, 1'000'000};

bool isLineOrCurve(const Segment& segment) {
    constexpr std::array types{Segment::line, Segment::spline, Segment::arc, Segment::parabola};
    return std::find(types.begin(), types.end(), segment.linetype) != types.end();
}

}  // namespace

ForeignPattern import4DQ(std::string_view file) {
    ForeignPattern pattern;
    auto content = exchangeFile::read(file, format);
    // One segment of another type, such as a box edge, refuses the whole file instead of being
    // left out. A file without segments passes this test.
    if (content && std::all_of(content->segments.begin(), content->segments.end(), isLineOrCurve)) {
        pattern.notice = std::move(content->header);
        pattern.primitives = std::move(content->segments);
        // Comes last, with notice and primitives in place.
        pattern.finish();
    } else {
        pattern.refuse("The file is damaged.");
    }
    return pattern;
}

std::optional<std::string> export4DQ(std::span<const Segment> segments, std::string_view notice) {
    return exchangeFile::write(notice, segments, format);
}

}  // namespace vsmImportExport
