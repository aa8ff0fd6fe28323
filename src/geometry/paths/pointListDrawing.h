// Draws paths on pictures as straight lines, in the picture's units: patterns, outlines and fill tiles on the
// designers' screens, and the plot tester, where a path can be watched as it grows. Each drawing leaves the
// pen at width 1 and solid. No line runs to or from a break or a missing point.
#pragma once

#include "geometry/points/MyPoint.h"
#include "platform/picture.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace PointListUtils {

/// How a path is drawn.
struct PathLook {
    int colour = 0;
    int drawWidth = 1;
    platform::DrawStyle drawStyle = platform::DrawStyle::solid;
    std::optional<int> secondColour = std::nullopt;  ///< of every other line, to tell them apart
    bool close = false;                              ///< a last line from the end back to the start
    bool clear = false;                              ///< first takes everything off the picture
};

/// How a path is drawn in front of the user's eyes.
struct SlowMotion {
    int pauseMs = 0;  ///< after each line; nothing is handled meanwhile
    /// Shows the section and the line just drawn, such as "0 7".
    std::function<void(const std::string& progress)> showProgress;
};

/// An empty list changes nothing, not even the pen. With `rescale` the path is first fitted into the middle
/// of the picture. The colours take turns anew after each break.
void plotPointList(platform::Picture& picture, std::string_view list, const PathLook& look,
                   bool rescale = false, const SlowMotion& slowMotion = {});

/// Here the colours take turns by the index.
void plotPointArray(platform::Picture& picture, std::span<const MyPoint> points, const PathLook& look);

/// Draws a list with "%" marks. Shaded, each section between them has its own shade of the colour and a dot
/// at its start.
void plotPointListSections(platform::Picture& picture, std::string_view list, int colour, int drawWidth,
                           platform::DrawStyle drawStyle, bool shaded);

/// The colour of a section: four shades, then black.
int getSectionShade(int index, int red, int green, int blue);

/// A dot at the start of a section: black, or green for the first one, which has a red one at its end too.
/// The radius is the picture's scale width by the divisor.
void plotSectionMarkers(platform::Picture& picture, std::string_view section, bool first, int divisor);

/// Rings in green about the start of a path and in red about its end. "START" or "END" says which one is
/// thick; with any other mode neither is.
void plotEndMarker(std::string_view list, platform::Picture& picture, float size, std::string_view mode);

}  // namespace PointListUtils
