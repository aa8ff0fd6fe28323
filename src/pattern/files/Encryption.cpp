/*
 * Scrambles numbers and texts with offsets from a seeded pseudo-random sequence, and turns data
 * texts into hex digits with a SHA-1 code behind them. The seed is stored with the result, so a
 * reader that sets the same one gets the same offsets. Each value moves the sequence on by one
 * step, so values must be read in the order in which they were written. A data text whose code
 * does not fit comes back as the corrupted mark.
 */
#include "pattern/files/Encryption.h"

#include "core/files/fileManager.h"
#include "core/program/versionHistory.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/Sha1.h"
#include "core/text/text.h"
#include "platform/paths.h"

#include <QByteArray>
#include <QRandomGenerator>

#include <cmath>

namespace Encryption {

namespace {

constexpr int seeds = 100'000;  // a seed has five decimals
constexpr double textSeedFactor = 1000;

// The fraction of a number in steps of a seed. A sum like 500000.12345 is not exact.
int seedOf(double number) {
    // The remainder catches a fraction just below 1 that comes out as 100000 and makes it 0, so a
    // seed stays below 100000. 12.25 gives 25000.
    return numbers::toInt32((number - std::floor(number)) * seeds) % seeds;
}

std::string withoutLineEnds(std::string_view text) {
    return text::replaceAll(text::replaceAll(text, "\r", ""), "\n", "");
}

}  // namespace

void readVersionInfo() {
    state.versionText = withoutLineEnds(Utils::getVersionHistory("SINGLE", "VERSION"));
    if (!state.versionText.empty()) return;
    const auto file = fileManager::readTextFile(platform::installFolder() + R"(supt\auxfiles\Version.xml)");
    const auto version = xmiUtils::viewTag(file, "VERSION");
    state.versionText = withoutLineEnds(version.empty() ? file : version);
}

double Scrambler::newScrambleSeed(double seed) {
    // The draw can be 0 as well. The returned fraction is then 0 too, and setScrambleSeed falls
    // back to the same fixed step for writer and reader.
    if (seed == 0) seed = QRandomGenerator::global()->bounded(seeds) / double{seeds};
    setScrambleSeed(seed);
    return seedOf(seed) / double{seeds};
}

void Scrambler::setScrambleSeed(double countLine) {
    constexpr int withoutSeed = 31'416;
    const int seed = seedOf(countLine);
    step = static_cast<std::uint32_t>(seed == 0 ? withoutSeed : seed);
}

int Scrambler::nextOffset() {
    constexpr int reach = 10'000;
    // Unsigned arithmetic wraps, and the mask keeps 31 bits. Dividing by 256 drops the low bits,
    // which repeat soonest in such a generator. Step 1 becomes 1103527590, divided 4310654, with
    // remainder 10439 by 20001, so the offset is 439.
    step = (step * 1'103'515'245U + 12'345U) & 0x7FFF'FFFFU;
    return static_cast<int>(step / 256 % (2 * reach + 1)) - reach;
}

// Rounded, so that a place that is stored twice comes back as the same place: with the offset in front, a
// number has too few digits left to tell tiny ones exactly.
constexpr int decimals = 9;

double Scrambler::scrambleValue(double value) {
    return numbers::roundTo(value, decimals) + nextOffset();
}
double Scrambler::unscrambleValue(double value) {
    return numbers::roundTo(value - nextOffset(), decimals);
}

std::string scrambleText(std::string_view text, double seed) {
    Scrambler scrambler;
    seed = scrambler.newScrambleSeed(seed);
    std::string scrambled;
    for (const char c : text) {
        // Without the cast, bytes from 128 up could become negative codes, which unscrambleText
        // rejects. With the seed 0.00001 an "A" becomes 65 + 439 = 504.
        numbers::append(scrambled, scrambler.scrambleValue(static_cast<unsigned char>(c)));
        scrambled += ':';
    }
    numbers::append(scrambled, seed * textSeedFactor);
    return scrambled;
}

std::string unscrambleText(std::string_view text) {
    const auto last = text.rfind(':') + 1;  // 0 when there is no character
    const auto seed = text.substr(last);
    if (!numbers::isNumber(seed)) return std::string(text);
    Scrambler scrambler;
    scrambler.setScrambleSeed(numbers::toDouble(seed) / textSeedFactor);
    std::string plain;
    bool isScrambled = true;
    text::forEachPiece(text.substr(0, last == 0 ? 0 : last - 1), ":", [&](std::string_view number) {
        const double code = scrambler.unscrambleValue(numbers::toDouble(number));
        // A single piece that does not come out as a whole number from 0 to 255 makes the entire
        // text count as plain, and it is returned unchanged.
        isScrambled = isScrambled && numbers::isNumber(number) && code >= 0 && code <= 255 &&
                      numbers::roundTo(code, 0) == code;
        if (isScrambled) plain += static_cast<char>(numbers::toInt32(code));
    });
    return isScrambled ? plain : std::string(text);
}

std::string sealDataText(std::string_view text) {
    const auto bytes = QByteArray::fromRawData(text.data(), static_cast<qsizetype>(text.size()));
    return xmiUtils::makeTag(bytes.toHex().toUpper().toStdString() + Sha1::sha1String(text), "0");
}

std::string openDataText(std::string_view text, bool isFile) {
    constexpr std::size_t codeLength = 40;
    if (text.empty() || text == corrupted) return std::string(text);
    const std::string payload = isFile ? Utils::extractHexPayload(text) : std::string(text);
    if (payload.size() < codeLength) return std::string(corrupted);
    const auto codeStart = payload.size() - codeLength;
    const std::string content =
        QByteArray::fromHex(QByteArray(payload.data(), static_cast<qsizetype>(codeStart))).toStdString();
    // The code covers the decoded content, not its hex digits. It is compared as text, so upper
    // and lower case must match.
    const bool isWhole = Sha1::sha1String(content) == std::string_view(payload).substr(codeStart);
    return isWhole ? content : std::string(corrupted);
}

}  // namespace Encryption

namespace Utils {

std::string extractHexPayload(std::string_view text) {
    constexpr std::size_t payloadStart = 11;
    const auto end = text.find("END");
    // This mark and the empty payload below are both shorter than the 40 digits of a code, so
    // openDataText answers corrupted for either.
    if (end == 0) return std::string(Encryption::corrupted);
    std::string payload;
    if (end == std::string_view::npos) return payload;
    text::forEachPiece(text.substr(0, end), text::lineEnd, [&](std::string_view line) {
        if (line.size() <= payloadStart) return;
        for (const char c : line.substr(payloadStart)) {
            if (c != ' ' && c != '#') payload += c;
        }
    });
    return payload;
}

}  // namespace Utils
