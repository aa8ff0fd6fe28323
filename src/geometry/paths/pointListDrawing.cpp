/*
 * Turns a path into runs of straight lines on a picture, with optional fitting, clearing, closing
 * and slow motion. plotPointList parses the text and fits it, then sets a Pen before it clears and
 * draws; drawSections cuts the path at its breaks and hands each part to drawPath, or to
 * drawSlowly, which goes line by line. plotPointArray goes straight to drawPath. The markers take
 * their points from the ends of the list's text through endsOf. Pen width and style are state on
 * the picture, shared by whatever is drawn during a Pen's life.
 */
#include "geometry/paths/pointListDrawing.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/paths/pointListFitting.h"
#include "geometry/points/pointListText.h"
#include "platform/clock.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

namespace PointListUtils {

namespace {

using platform::Picture;
using Path = std::span<const MyPoint>;

constexpr int startColour = 0x00FF00;  // green
constexpr int endColour = 0x0000FF;    // red
constexpr int black = 0;

// Sets the pen for one drawing.
class Pen {
  public:
    Pen(Picture& on, int drawWidth, platform::DrawStyle drawStyle) : picture(on) {
        picture.drawWidth = drawWidth;
        picture.drawStyle = drawStyle;
    }
    // Goes back to fixed values, not to those the picture had before, so two Pens on one picture
    // must not overlap: the inner one would reset the width while the outer one still draws.
    ~Pen() {
        picture.drawWidth = 1;
        picture.drawStyle = platform::DrawStyle::solid;
    }
    Pen(const Pen&) = delete;
    Pen& operator=(const Pen&) = delete;

  private:
    Picture& picture;
};

void clearAll(Picture& picture) {
    picture.cls();
    picture.removePicture();
}

platform::Line lineBetween(MyPoint from, MyPoint to) {
    return {from.x, from.y, to.x, to.y};
}

// Gathers each unbroken run of places into one drawLines call. A break or a lone point gives an
// empty run, and the next run starts at the entry after it.
void drawPath(Picture& picture, Path path, const PathLook& look) {
    const int second = look.secondColour.value_or(look.colour);
    const std::array colours{look.colour, second, look.colour};
    std::vector<platform::Line> run;
    for (std::size_t start = 0; start < path.size();) {
        run.clear();
        auto end = start + 1;
        for (; end < path.size() && isPlace(path[end - 1]) && isPlace(path[end]); ++end)
            run.push_back(lineBetween(path[end - 1], path[end]));
        // The third colour repeats the first, so a window of two can begin with either. A line's
        // colour follows the index of its first point: a run that starts at index 3 gets the
        // second colour first.
        picture.drawLines(run, std::span(colours).subspan(start % 2, 2));
        start = end;
    }
}

void drawSlowly(Picture& picture, Path section, int number, const PathLook& look, const SlowMotion& motion) {
    const int second = look.secondColour.value_or(look.colour);
    for (std::size_t i = 1; i < section.size(); ++i) {
        // Two points at a time go through drawPath, which leaves the line out if either is
        // missing. Only the colour counts in this look, as the caller's Pen has set width and
        // style.
        drawPath(picture, section.subspan(i - 1, 2), {.colour = i % 2 == 0 ? second : look.colour});
        if (motion.pauseMs > 0) {
            platform::pause(motion.pauseMs);
            picture.refresh();
        }
        if (motion.showProgress)
            motion.showProgress(numbers::toText(number) + ' ' + numbers::toText(static_cast<int>(i)));
    }
}

void drawSections(Picture& picture, Path path, const PathLook& look, const SlowMotion& motion) {
    const bool isSlow = motion.pauseMs > 0 || motion.showProgress;
    int number = 0;
    // A break at the very start or end makes an empty section, which draws nothing but still takes
    // a number. The return has to come before end + 1, which would step past the end of the path.
    for (auto start = path.begin();; ++number) {
        const auto end = std::find_if(start, path.end(), isPenUp);
        if (isSlow) {
            drawSlowly(picture, {start, end}, number, look, motion);
        } else {
            drawPath(picture, {start, end}, look);
        }
        if (end == path.end()) return;
        start = end + 1;
    }
}

void closePath(Picture& picture, Path path, int colour) {
    const auto first = std::find_if(path.begin(), path.end(), isPlace);
    const auto last = std::find_if(path.rbegin(), path.rend(), isPlace);
    // Both searches fail together, so this one test guards both dereferences. The line joins the
    // first and last places of the whole path, across its breaks.
    if (first == path.end()) return;
    const auto line = lineBetween(*last, *first);
    picture.drawLines(std::span(&line, 1), colour);
}

// A list may begin with a break, for the way to where it starts.
EndPoints endsOf(std::string_view list) {
    // For a list of breaks and colons only, the search gives npos, and the min then empties the
    // view instead of cutting past its end.
    list.remove_prefix(std::min(list.find_first_not_of("#:"), list.size()));
    return splitEndPoints(list);
}

void drawDot(Picture& picture, MyPoint point, int colour, int divisor) {
    if (!isPlace(point) || divisor <= 0) return;
    // The absolute value keeps the radius positive when the scale runs backwards. A width of 500
    // and a divisor of 50 give 10.
    const double radius = std::fabs(picture.scale().width) / divisor;
    point.plotMe(picture, colour, "circle", static_cast<float>(radius), true);
}

void drawRing(Picture& picture, MyPoint point, int colour, float radius) {
    if (isPlace(point)) point.plotMe(picture, colour, "circle", radius, false);
}

}  // namespace

void plotPointList(Picture& picture, std::string_view list, const PathLook& look, bool rescale,
                   const SlowMotion& slowMotion) {
    auto path = pointListToArray(list);
    if (path.empty()) return;
    if (rescale) {
        const auto& scale = picture.scale();
        fitPathToPicture(path, static_cast<float>(std::fabs(scale.width)),
                         static_cast<float>(std::fabs(scale.height)), 0.6F);
    }
    const Pen pen(picture, look.drawWidth, look.drawStyle);
    if (look.clear) clearAll(picture);
    drawSections(picture, path, look, slowMotion);
    if (look.close) closePath(picture, path, look.colour);
}

void plotPointArray(Picture& picture, std::span<const MyPoint> points, const PathLook& look) {
    const Pen pen(picture, look.drawWidth, look.drawStyle);
    if (look.clear) clearAll(picture);
    drawPath(picture, points, look);
    if (look.close) closePath(picture, points, look.colour);
}

void plotPointListSections(Picture& picture, std::string_view list, int colour, int drawWidth,
                           platform::DrawStyle drawStyle, bool shaded) {
    PathLook look{.colour = colour, .drawWidth = drawWidth, .drawStyle = drawStyle};
    if (!shaded) {
        plotPointList(picture, list, look);
        return;
    }
    int index = 0;
    // The Pen of each plotPointList call has ended before the dots are drawn, so they get width 1
    // and a solid style. A later section can run over the dots of an earlier one.
    text::forEachPiece(list, "%", [&](std::string_view section) {
        look.colour = getSectionShade(index, colour & 255, (colour >> 8) & 255, (colour >> 16) & 255);
        plotPointList(picture, section, look);
        plotSectionMarkers(picture, section, index == 0, 50);
        ++index;
    });
}

// Red sits in the lowest byte. With red 200, green 100 and blue 40, index 1 gives 30, 150 and 75:
// the channels move round by one and lose a quarter. Inputs from 0 to 255 keep each channel within
// its byte, as no share exceeds 1.
int getSectionShade(int index, int red, int green, int blue) {
    const auto shade = [](double share, int r, int g, int b) {
        return numbers::toInt32(share * r) | numbers::toInt32(share * g) << 8 |
               numbers::toInt32(share * b) << 16;
    };
    switch (index) {
        case 0:
            return shade(1, red, green, blue);
        case 1:
            return shade(0.75, blue, red, green);
        case 2:
            return shade(0.5, red, green, blue);
        case 3:
            return shade(0.75, green, blue, red);
        default:
            return black;
    }
}

void plotSectionMarkers(Picture& picture, std::string_view section, bool first, int divisor) {
    const auto [start, end] = endsOf(section);
    drawDot(picture, start, first ? startColour : black, divisor);
    if (first) drawDot(picture, end, endColour, divisor);
}

void plotEndMarker(std::string_view list, Picture& picture, float size, std::string_view mode) {
    const auto [start, end] = endsOf(list);
    constexpr int thick = 8;
    const float thin = size * 0.2F;
    const float wide = size * 0.3F;
    const Pen pen(picture, 2, platform::DrawStyle::solid);
    if (mode == "START") {
        drawRing(picture, end, endColour, thin);
        // Raised only after the other ring, which keeps width 2. With size 10 that ring has radius
        // 2 and the thick one 3.9.
        picture.drawWidth = thick;
        drawRing(picture, start, startColour, wide * 1.3F);
    } else if (mode == "END") {
        drawRing(picture, start, startColour, thin);
        picture.drawWidth = thick;
        drawRing(picture, end, endColour, wide * 1.3F);
    } else {
        drawRing(picture, start, startColour, wide);
        drawRing(picture, end, endColour, thin);
    }
}

}  // namespace PointListUtils
