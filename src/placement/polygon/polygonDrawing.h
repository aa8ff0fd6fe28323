// Draws a normalised pattern and what PolygonPlacement builds around it, about the middle of a picture and
// `scale` times as large.
#pragma once

#include "geometry/points/MyPoint.h"

class BaseBorder;
class NormalPattern;

namespace polygonPlacement {

void PlotPattern(platform::Picture& picture, const NormalPattern& pattern, double scale, int colour);
void plotEncompassingCircle(platform::Picture& picture, const NormalPattern& pattern, double scale,
                            int colour);
/// The border as it has been fitted, two pixels wide.
void plotNormalBorder(platform::Picture& picture, const BaseBorder& border, double scale, int colour);

}  // namespace polygonPlacement
