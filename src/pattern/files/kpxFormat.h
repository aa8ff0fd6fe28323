// Exports the designer's pattern as an exchange file (KPX), which the program writes and never reads. Whoever
// saves a design calls it when the file's extension is "kpx".
#pragma once

#include "geometry/curves/Segment.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace kpxFormat {

struct State {
    /// Asks the user for the header (see patternFileBuilder.h): the header dialog fills it in. Nothing when
    /// the user gave up, or while there is no dialog.
    std::function<std::optional<std::string>()> askForHeader;
};
inline State state;

/// The whole file. Nothing when the design reaches too far for the format.
std::optional<std::string> buildExchangeData(std::string_view header, std::span<const Segment> segments);

/// Asks for the header, writes the design that is being edited and makes the file's thumbnail. An existing
/// file is replaced only if the user agrees. False when no file was written; a failure has been shown.
bool exportLayer(const std::string& path);

}  // namespace kpxFormat
