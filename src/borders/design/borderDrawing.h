// How a border looks, on a picture that is scaled in inches. Nothing here changes it.
#pragma once

#include "borders/strip/borderLines.h"

class BorderObj;
struct BorderDesign;
struct BorderLayout;

namespace platform {
class Picture;
}

namespace borderDrawing {

/// The box around the strip and all that is sewn.
ExtentsTracker getBorderEnvelope(const BorderObj& border);
/// Scales a picture so that the box stands in its middle, with `room` times its size in sight.
void frameAbout(platform::Picture& picture, const ExtentsTracker& box, double room);

/// The strip as the top or the bottom of a frame, whose sides run out of the picture.
void drawOutline(platform::Picture& picture, const StripPoints& strip, int width);
/// The outline with the margins, the corners' limits and the quilter's own.
void drawBorderLines(platform::Picture& picture, const BorderDesign& design);

void drawPatterns(platform::Picture& picture, const BorderLayout& layout);
/// What the gaps cut off.
void drawTruncations(platform::Picture& picture, const BorderLayout& layout);
/// The places where sewing begins and ends, with the handles of their curves.
void sewAlignDraw(platform::Picture& picture, const BorderDesign& design);

void drawGapSelectors(platform::Picture& picture, const BorderObj& border);
/// How near to a gap's marker a finger must come, in inches.
float gapReach(const platform::Picture& picture);

/// The corner editor's view: one corner in its L, beside its neighbour. It scales the picture.
void plotCornerEditPattern(platform::Picture& picture, const BorderObj& border, BorderSide side);
/// A pattern by itself. It scales the picture.
void PlotPattern(platform::Picture& picture, const std::vector<MyPoint>& points,
                 std::span<const MyPoint> envelope);

}  // namespace borderDrawing
