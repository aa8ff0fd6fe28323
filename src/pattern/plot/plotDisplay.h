// How the pattern looks on the sewing screen: the area in which the carriage may sew, the lines of a pattern
// section by section, the stitches with the trims between them, and where the sewing begins and ends.
#pragma once

#include "pattern/plot/plotNeighbours.h"
#include "platform/picture.h"

#include <array>
#include <span>
#include <vector>

namespace plotColours {

// Red is in the low byte.
inline constexpr int red = 0x0000FF;
inline constexpr int green = 0x00FF00;
inline constexpr int blue = 0xFF0000;
inline constexpr int paleBlue = 0xFFC8C8;
inline constexpr int grey = 0xBFBFBF;
inline constexpr int lightGrey = 0xB3B3B3;
inline constexpr int trim = 0xF0F000;

}  // namespace plotColours

/// The unit for the sizes of marks: 50 twips, the same on the screen whatever the picture's scale.
double markUnit(const platform::Picture& picture);

/// Where the thread is cut: a line, and a disc of two units' radius in its middle.
void drawTrim(platform::Picture& picture, MyPoint from, MyPoint to);

/// A line every inch, from the middle of the area outwards; every fifth is darker.
void drawGrid(platform::Picture& picture, const PlotLine& area);

/// A section with its lines in turning colours, backwards if it is so marked.
void drawSection(platform::Picture& picture, std::span<const PlotLine> lines, bool isReversed,
                 std::array<int, 2> colours);

/// The stitches in turning colours. With trims, a line and a dot show where the thread is cut.
void drawStitches(platform::Picture& picture, std::span<const platform::Line> stitches,
                  std::array<int, 2> colours, bool showTrims);

/// The stitches as they are drawn: a block scaling may stretch them. It wants to know the first one's number.
std::vector<platform::Line> shownStitches(std::span<const PlotLine> stitches, const BlockScaling* scaling,
                                          int firstNumber = 1);

/// A ring, or a disc, whose size on the screen does not depend on the picture's scale.
void drawEndPoint(platform::Picture& picture, MyPoint place, int colour, double size, bool isFilled);
