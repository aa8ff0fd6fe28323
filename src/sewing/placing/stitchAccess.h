// The plot object's stitches and placed pattern as other screens ask for them: to save them, to draw them, to
// clip them, and to look at their numbers.
#pragma once

#include "geometry/points/MyPoint.h"
#include "pattern/PlotLine.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

class ImportExportHolder;

namespace stitchAccess {

int getStitchCount();
/// The smallest and the largest corner of the placed pattern.
PlotLine getBdims();

/// Of a stitch, numbered from 1: "x1", "y1", "x2" or "y2" in machine units, "first" or "last" as "x,y" in
/// inches. Empty for anything else.
std::string getStitchCoordinate(std::string_view whichCoord, int idx);

/// "a", "b" or "stitches" as a path with breaks.
std::vector<MyPoint> getNoctenPoints(std::string_view source);

/// Each as a line, in place of what the holder had.
void copyStitchesToHolder(ImportExportHolder& holder);

void plotStitchAry(platform::Picture& picture, int colour, int lineWidth);

// Listings

/// In the text viewer.
void showSegmentAry(std::span<const PlotLine> lines);
/// Into the debug log, whose window the caller opens.
void showStitchData();

}  // namespace stitchAccess
