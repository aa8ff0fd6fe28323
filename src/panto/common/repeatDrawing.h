// What stacks and matrix designs share when they are drawn: one pattern shown many times over a grid.
#pragma once

#include "geometry/points/MyPoint.h"
#include "platform/drawTypes.h"

#include <span>
#include <vector>

namespace platform {
class Picture;
}

namespace repeatDrawing {

/// The lines of a path without the points that the picture is too coarse to show.
std::vector<platform::Line> thinnedLines(std::span<const MyPoint> path, const platform::Picture& picture);

/// Whether some of the box is on show.
bool isInView(const platform::Picture& picture, double left, double top, double right, double bottom);

/// Appends the lines, mirrored about the origin by the signs and then moved.
void appendCopy(std::vector<platform::Line>& shown, std::span<const platform::Line> lines, MyPoint signs,
                MyPoint origin);

/// Bold where that is asked for and they are few enough to be told apart.
void draw(platform::Picture& picture, std::span<const platform::Line> lines, int colour, int width = 1);

/// A line every inch from the middle of the quilt outwards, if the quilter has asked for a grid.
void drawQuiltGrid(platform::Picture& picture, double quiltWidth, double quiltHeight);

}  // namespace repeatDrawing
