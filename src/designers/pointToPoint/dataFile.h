// The file in which the point-to-point screen leaves its points for the sewing screen.
#pragma once

#include "designers/pointToPoint/paths.h"

#include <string>
#include <string_view>

namespace pointToPoint {

// False when the file could not be written; platform::fileError() says why.

/// Nothing to sew: so an older design is never taken for the next one.
bool clearDataFile();
bool writeDataFile(const Path& points);

/// Empty when there is nothing to sew, or the file is damaged.
Path readDataFile();

/// In this file and in the session's, "#" stands between any two points.
std::string pointsToText(const Path& points);
Path pointsOfText(std::string_view text);

}  // namespace pointToPoint
