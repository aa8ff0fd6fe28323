// What the screens that save and resume zone projects need besides the holder's text.
#pragma once

#include <string>
#include <string_view>

namespace Thumbs {

/// Puts a picture of the zoned design beside its project file. False when it could not be written.
bool makeZoneThumbnail(const std::string& path);

}  // namespace Thumbs

namespace ZonePlacementTests {

/// Holds the rows of a zone project from `startRow` on, in zones of the size in inches that they had, against
/// the safe area as it is now. The findings are for processResults.
std::string evaluateZoneFileForFit(std::string_view zFile, int startRow = 0);

}  // namespace ZonePlacementTests
