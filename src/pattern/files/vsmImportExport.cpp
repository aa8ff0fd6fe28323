#include "pattern/files/vsmImportExport.h"

#include "pattern/files/exchangeFile.h"

#include <array>
#include <utility>

namespace vsmImportExport {

namespace {

constexpr std::array<exchangeFile::Rotor, 3> rotors{{{0, 251}, {67, 241}, {131, 239}}};
constexpr exchangeFile::Format format{rotors, 165, 1'000'000};

}  // namespace

ForeignPattern import4DQ(std::string_view file) {
    ForeignPattern pattern;
    if (auto content = exchangeFile::read(file, format)) {
        pattern.notice = std::move(content->header);
        pattern.primitives = std::move(content->segments);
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
