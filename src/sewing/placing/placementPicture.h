// The sewing screen's picture of a placement, drawn on the plot object's destObj: the safe area, the guides,
// the stitches, and what lies outside. It becomes the kept picture, so that whatever is drawn above it goes
// again with cls(). Without a picture only the stitches are made.
#pragma once

#include "geometry/points/MyPoint.h"

namespace stitchSupport {

/// Brings the stitches up to date and draws all. With `stitchesReady` the caller has cut and adjusted them
/// itself, and they stay as they are.
void plotPlacedPattern(bool stitchesReady);
/// The drawing alone. Without a pattern only a zone has something to show.
void drawPlacedPattern();
/// The same without the letters at the corners of a zone, which would be taken for those of the next one.
void eraseCornerLabels();
/// Leaves the safe area and the block marker.
void clearQuiltingPicture();

/// As bits of boxSides.h. A zone goes by its corners, any other pattern by what was cut off.
int sidesOutOfSafeArea();

/// Shows as sewn, or in a color of its own as traced: the stitches up to an index for the direction 1, those
/// from it on for -1, none for 0. Any other direction leaves them as they are shown. The marking tool's
/// drawings go on top.
void plotSewnPath(int index, int direction);

// For the ruler and the run.

/// The width stays for what is drawn next.
void drawAline(MyPoint from, MyPoint to, int colour, int drawWidth, bool doRefresh);
void drawAblock(MyPoint corner, MyPoint opposite, int colour);
void drawMarks();

}  // namespace stitchSupport
