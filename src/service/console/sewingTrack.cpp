/*
 * Reads the log once with two flags: a section's heading starts the sewing, a "SEND" line ends it,
 * and only absolute moves in between become points. For the points 1,2 and 3,4 of one section and
 * 5,6 of the next the result is "1,2:3,4:#:5,6".
 */
#include "service/console/sewingTrack.h"

#include "core/text/text.h"

#include <string_view>

std::string sewingTrack(std::span<const std::string> logLines) {
    // Where the controller link's log has the arguments of a command.
    constexpr std::size_t firstColumn = 35, secondColumn = 45, width = 10;
    std::string track;
    bool isSewing = false;
    bool isNewSection = false;
    for (const std::string_view line : logLines) {
        const auto contains = [line](std::string_view part) {
            return line.find(part) != std::string_view::npos;
        };
        if (contains("## Sewing Pattern ##")) isSewing = isNewSection = true;
        if (contains("SEND")) isSewing = false;
        // A line of 45 characters or fewer has no second argument; skipping it also keeps substr
        // within the line.
        if (!isSewing || !contains("MOVE ABS") || line.size() <= secondColumn) continue;
        if (!track.empty()) track += isNewSection ? ":#:" : ":";
        isNewSection = false;
        track.append(text::trim(line.substr(firstColumn, width))).append(",");
        track.append(text::trim(line.substr(secondColumn, width)));
    }
    return track;
}
