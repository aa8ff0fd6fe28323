/*
 * Turns the segments of the design being edited into an exchange file and saves it under the path
 * that the caller gives. exportLayer asks for the header, has buildExchangeData encode it together
 * with the segments, and turns to the disk only with a finished file.
 */
#include "pattern/files/kpxFormat.h"

#include "core/asking/messageBox.h"
#include "pattern/files/exchangeFile.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/files/Thumbs.h"
#include "pattern/segmentStore.h"

#include <array>

namespace kpxFormat {

std::optional<std::string> buildExchangeData(std::string_view header, std::span<const Segment> segments) {
    static constexpr std::array<exchangeFile::Rotor, 4> rotors{{{0, 251}, {67, 241}, {131, 239}, {199, 233}}};
    return exchangeFile::write(header, segments, {rotors, 90, 1});
}

bool exportLayer(const std::string& path) {
    const auto header = state.askForHeader ? state.askForHeader() : std::nullopt;
    if (!header) return false;
    const auto file = buildExchangeData(*header, ArrayHandler::topLayer());
    if (!file) {
        TsUtilities::tsMessageBox("", "This design is too large for an exchange file.", "OK");
        return false;
    }
    // Follows the size test, so a design that does not fit leaves an existing file as it was.
    if (!PatternFiler::checkFilePath(path, PatternFiler::toWrite) || !PatternFiler::saveFile(path, *file))
        return false;
    Thumbs::makeThumbnail(path);
    return true;
}

}  // namespace kpxFormat
