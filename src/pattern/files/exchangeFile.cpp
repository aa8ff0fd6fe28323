/*
 * Writes segments into an enciphered binary file and reads them back. The size of the header, the
 * header and the size of the records stand in plain bytes; the check sums, the offset and the
 * records behind them run through the cipher. Both directions share the order of coordinates, the
 * byte order and cipherOf, and must go through the fields in the same sequence. Either gives an
 * empty result when it fails.
 */
#include "pattern/files/exchangeFile.h"

#include "pattern/files/cRotor.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <random>

namespace exchangeFile {

namespace {

constexpr std::size_t numberSize = 4;
// 2 bytes for the line type, 4 for each of 8 coordinates and 4 for the colour.
constexpr std::size_t recordSize = 38;
constexpr std::size_t sumsSize = 1 + 2 * numberSize;  // both check sums and the offset

// In the order of a record, the second end behind the handles.
constexpr std::array coordinates{&Segment::Vx1, &Segment::Vy1, &Segment::Hx1, &Segment::Hy1,
                                 &Segment::Hx2, &Segment::Hy2, &Segment::Vx2, &Segment::Vy2};

void putBytes(std::string& file, std::uint32_t value, std::size_t count) {
    // Lowest byte first: 300 in two bytes becomes 44, 1.
    for (std::size_t i = 0; i < count; ++i) {
        file += static_cast<char>(value & 0xFF);
        value >>= 8;
    }
}

std::uint32_t takeBytes(std::string_view& file, std::size_t count) {
    std::uint32_t value = 0;
    // The caller must have made sure that count bytes are left; more than 4 do not fit the value.
    for (std::size_t i = 0; i < count; ++i)
        value |= std::uint32_t{static_cast<std::uint8_t>(file[i])} << (8 * i);
    file.remove_prefix(count);
    return value;
}

std::uint32_t xorChecksum(std::string_view text) {
    std::uint8_t result = 0;
    for (const char c : text)
        result ^= static_cast<std::uint8_t>(c);
    return result;
}

std::uint32_t sumChecksum(std::string_view text) {
    std::uint32_t sum = 0;
    for (const char c : text)
        sum += static_cast<std::uint8_t>(c);
    return sum;
}

cRotor cipherOf(const Format& format) {
    cRotor cipher;
    // The cipher changes with each byte, so each file needs a new one. The format may name at most
    // cRotor::mostRotors rotors, with cycles of at least 1, since steps are taken modulo the
    // cycle.
    cipher.nRotors(static_cast<int>(format.rotors.size()));
    for (std::size_t i = 0; i < format.rotors.size(); ++i)
        cipher.initRotor(static_cast<int>(i), format.rotors[i].start, format.rotors[i].cycle);
    cipher.lastVal = format.firstValue;
    return cipher;
}

// Makes every coordinate positive, and two exports of one pattern different.
double drawOffset(std::span<const Segment> segments, double scale) {
    constexpr int randomSteps = 7295;
    double least = 10'000'000;
    for (const Segment& segment : segments)
        for (const auto coordinate : coordinates)
            least = std::min(least, std::nearbyint(double{segment.*coordinate} * scale));
    std::random_device random;
    // A least value of -120 gives an offset from 121 to 7415, so the smallest stored number lies
    // between 1 and 7295. Because least was rounded, the offset is whole and loses nothing when
    // stored as an integer.
    return std::fabs(least) + 1 + std::uniform_int_distribution(0, randomSteps - 1)(random);
}

}  // namespace

std::optional<std::string> write(std::string_view header, std::span<const Segment> segments,
                                 const Format& format) {
    constexpr double greatest = std::numeric_limits<std::uint32_t>::max();
    const double offset = drawOffset(segments, format.unitsPerStep);
    if (!(offset <= greatest)) return {};

    std::string file;
    file.reserve(2 * numberSize + header.size() + sumsSize + recordSize * segments.size());
    putBytes(file, static_cast<std::uint32_t>(header.size()), numberSize);
    file += header;
    putBytes(file, static_cast<std::uint32_t>(recordSize * segments.size()), numberSize);
    const auto enciphered = static_cast<std::ptrdiff_t>(file.size());
    putBytes(file, xorChecksum(header), 1);
    putBytes(file, sumChecksum(header), numberSize);
    putBytes(file, static_cast<std::uint32_t>(offset), numberSize);
    for (const Segment& segment : segments) {
        putBytes(file, static_cast<std::uint32_t>(segment.linetype), 2);
        for (const auto coordinate : coordinates) {
            const double value = std::nearbyint(double{segment.*coordinate} * format.unitsPerStep + offset);
            // Converting a value outside 32 bits would be undefined. Put this way round, the test
            // also refuses what is not a number.
            if (!(value >= 0 && value <= greatest)) return {};
            putBytes(file, static_cast<std::uint32_t>(value), numberSize);
        }
        putBytes(file, static_cast<std::uint32_t>(segment.getColor(0)), numberSize);
    }
    auto cipher = cipherOf(format);
    std::for_each(file.begin() + enciphered, file.end(), [&cipher](char& c) {
        c = static_cast<char>(cipher.encryptVal(static_cast<std::uint8_t>(c)));
    });
    return file;
}

std::optional<Content> read(std::string_view file, const Format& format) {
    if (file.size() < 2 * numberSize + sumsSize) return {};
    const auto headerSize = takeBytes(file, numberSize);
    // At least 13 bytes are left here, so the subtraction cannot wrap. The header must leave room
    // for the second size and the sums.
    if (headerSize > file.size() - numberSize - sumsSize) return {};
    Content content{std::string(file.substr(0, headerSize)), {}};
    file.remove_prefix(headerSize);
    const auto dataSize = takeBytes(file, numberSize);
    // Two records make 76 bytes, so 85 must be left. After this test the reads below stay within
    // the text.
    if (dataSize % recordSize != 0 || file.size() != sumsSize + dataSize) return {};

    std::string plain(file);
    auto cipher = cipherOf(format);
    for (char& c : plain) {
        const auto byte = static_cast<std::uint8_t>(c);
        c = static_cast<char>(cipher.encryptVal(byte));
        // encryptVal left the plain byte there, but the next byte was enciphered with the
        // enciphered one.
        cipher.lastVal = byte;
    }
    std::string_view rest = plain;
    // Both sums cover the header only, and are taken in the order in which they were written.
    const bool isWhole = takeBytes(rest, 1) == xorChecksum(content.header) &&
                         takeBytes(rest, numberSize) == sumChecksum(content.header);
    if (!isWhole) return {};
    const double offset = takeBytes(rest, numberSize);
    content.segments.resize(dataSize / recordSize);
    for (Segment& segment : content.segments) {
        segment.linetype = static_cast<int>(takeBytes(rest, 2));
        // At 10 units per step and an offset of 200, 12.34 was stored as 323 and comes back as
        // 12.3.
        for (const auto coordinate : coordinates)
            segment.*coordinate =
                static_cast<float>((takeBytes(rest, numberSize) - offset) / format.unitsPerStep);
        segment.kolor = static_cast<int>(takeBytes(rest, numberSize));
    }
    return content;
}

}  // namespace exchangeFile
