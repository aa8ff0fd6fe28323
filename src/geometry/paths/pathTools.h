// Point lists for the tools of the developers: simplified for the plot tester, read from the log of a sewing
// run or from the plain lines of a native pattern, and written as a script for a drawing engine.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace PointListUtils {

/// The path as it is to be looked at: without the points of nearly straight runs that are, at that scale,
/// less than a stitch away from the last one kept. A scale of -1 becomes the one at which the path fits into
/// the safe area. The size is "width,height"; an empty one is measured and kept with the current pattern as
/// "TMPDIMS". A path without size comes back as it is.
std::string preparePlotTesterList(std::string_view list, std::string_view size, float& scale);

/// Keeps an item with the current pattern. Nothing is kept until the pattern floor hands in its
/// `MetaData::saveMeta`. The previous one is returned.
using SaveMeta = std::function<void(const std::string& key, const std::string& value)>;
SaveMeta setSaveMeta(SaveMeta saveMeta);

/// The way of the carriage, from the lines of a log that tell encoder positions and absolute moves. Their
/// counts are taken without signs.
std::string plotTesterLogToPointList(std::string_view log, float encoderTicksPerInch,
                                     float motorTicksPerInch);

/// For each section the lists of its x, its y and what to do there, "M" to move or "L" to draw, in 1/400 inch
/// from (200, 200); then the pattern's name.
std::string pointListToEngineScript(std::string_view list, std::string_view patternPath);

/// The path of a native pattern from its plain text: a header, then a line, cubic curve or curve with one
/// handle on each line. Arcs are left out.
std::string textLinesToPointList(std::string_view text);

}  // namespace PointListUtils
