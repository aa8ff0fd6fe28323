// How the pattern looks on the sewing screen: the area in which the carriage may sew, the lines of a pattern
// section by section, the stitches with the trims between them, and where the sewing begins and ends.
#pragma once

#include "pattern/plot/plotNeighbours.h"
#include "platform/picture.h"

#include <array>
#include <span>
#include <vector>

namespace plotColours {

// Red is in the low byte. They go with the colours of ui/touch.qss.
inline constexpr int red = 0x203BA3;    // where the sewing ends, and what is wrong
inline constexpr int green = 0x468A2E;  // where it begins
inline constexpr int blue = 0xA87A2B;   // the stitches, in turns with the next
inline constexpr int paleBlue = 0xBC9048;
inline constexpr int sewn = 0x3A2C14;
inline constexpr int grey = 0xBFBFBF;
inline constexpr int lightGrey = 0xB3B3B3;
inline constexpr int trim = 0x1A8AD0;
inline constexpr int areaEdge = 0x717F85;
inline constexpr int guide = 0x9E5C7A;      // the outline into which a pattern is placed, and its points
inline constexpr int highlight = 0x70DCF7;  // behind the point that was set last
inline constexpr int outside = 0x8097E0;    // what lies beyond the safe area
inline constexpr int ground = 0xFFFFFF;
inline constexpr int alarmGround = 0xF0F3FD;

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

/// In turning colours. So many that they cover the cloth are drawn thin, and still more are never smooth.
void drawManyLines(platform::Picture& picture, std::span<const platform::Line> lines,
                   std::array<int, 2> colours);

/// The stitches in turning colours. A dashed line leads to where the thread begins anew; it is bold and has a
/// dot when trims are shown.
void drawStitches(platform::Picture& picture, std::span<const platform::Line> stitches,
                  std::array<int, 2> colours, bool showTrims);

/// The stitches as they are drawn: a block scaling may stretch them. It wants to know the first one's number.
std::vector<platform::Line> shownStitches(std::span<const PlotLine> stitches, const BlockScaling* scaling,
                                          int firstNumber = 1);

/// A ring, or a disc, whose size on the screen does not depend on the picture's scale.
void drawEndPoint(platform::Picture& picture, MyPoint place, int colour, double size, bool isFilled);
/// The same as an open square, so that an end is told from a start without its colour.
void drawEndSquare(platform::Picture& picture, MyPoint place, int colour, double size);
