/*
 * Draws antialiased lines and circles into a QImage. Solid lines are blended here pixel by pixel:
 * a Stick tells how much of a pixel a line covers, drawStick visits the pixels near it, and blend
 * mixes the ink in. Dashed lines and circles go to QPainter. Both kinds of line pass through
 * forEachLine, which maps them to pixels, cuts them to `reach`, picks the colour and gathers the
 * bounds. Lines must come in path order for joints to be recognised, since only the line drawn
 * just before is remembered.
 */
#include "platform/raster/smooth.h"

#include <QPainter>
#include <QPen>

#include <cmath>
#include <utility>

namespace platform::raster {

namespace {

// Far beyond any picture, and near enough for a dashed line to be counted out.
constexpr double reach = 1 << 16;

// DrawStyle is the index into styles, so both must keep the same order. Dashes get flat caps
// because Qt puts the cap on every dash, and round ones would eat into the gaps.
QPen penFor(const Stroke& stroke, int colour) {
    constexpr std::array styles{Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine,
                                Qt::DashDotDotLine};
    return QPen(QColor::fromRgb(pixelOf(colour)), stroke.width,
                styles[static_cast<std::size_t>(stroke.style)],
                stroke.style == DrawStyle::solid ? Qt::RoundCap : Qt::FlatCap, Qt::RoundJoin);
}

/// A line in pixels, whose middles lie on whole numbers.
class Stick {
  public:
    // The lower limit keeps a line without length from dividing by zero; it then counts as its
    // starting point and is drawn as a round dot.
    Stick(double x1, double y1, double x2, double y2)
        : x(static_cast<float>(x1)),
          y(static_cast<float>(y1)),
          dx(static_cast<float>(x2 - x1)),
          dy(static_cast<float>(y2 - y1)),
          perSquare(1 / std::max(dx * dx + dy * dy, 1e-12F)) {}

    /// How much of a pixel it covers when its ink ends `radius` away from it: from 0 to 1.
    float cover(int pixelX, int pixelY, float radius) const {
        const float px = static_cast<float>(pixelX) - x;
        const float py = static_cast<float>(pixelY) - y;
        // The place on the line nearest to the pixel, 0 at its start and 1 at its end. Clamping it
        // measures pixels beyond an end from that end, which makes the ends round.
        const float along = std::min(std::max((px * dx + py * dy) * perSquare, 0.0F), 1.0F);
        const float offX = px - along * dx;
        const float offY = py - along * dy;
        // Cover falls from 1 to 0 over the last pixel before `radius`. For a level line of width 2
        // the radius is 1.5: its own row gets 1, the rows beside it 0.5 each, together 2.
        return std::min(std::max(radius - std::sqrt(offX * offX + offY * offY), 0.0F), 1.0F);
    }

    float x, y, dx, dy;

  private:
    // Must stay declared after dx and dy: members are initialised in the order of declaration, and
    // this one reads both.
    float perSquare;
};

// A share of 1 gives 256 and so exactly the ink. Red and blue are mixed in one multiplication:
// each has 8 free bits above it, and as the weights add up to 256 neither sum spills over.
void blend(Pixel& pixel, Pixel ink, float share) {
    const auto of = static_cast<Pixel>(share * 256);
    const auto mixed = [&](Pixel mask) {
        return ((ink & mask) * of + (pixel & mask) * (256 - of)) >> 8 & mask;
    };
    pixel = opaque | mixed(0xFF00FF) | mixed(0x00FF00);
}

/// With round ends, and many times faster than a painter. What the line before it has covered is not darkened
/// once more, so a path of short stitches comes out as even as one stroke.
void drawStick(const Surface& surface, const Stick& stick, const Stick* before, float radius, Pixel ink) {
    const bool isSteep = std::fabs(stick.dy) > std::fabs(stick.dx);
    const float start = isSteep ? stick.y : stick.x;
    const float run = isSteep ? stick.dy : stick.dx;
    const float startAcross = isSteep ? stick.x : stick.y;
    // run is the longer of the two extents, so the slope stays within -1 and 1, and run is 0 only
    // for a line without length.
    const float slope = run == 0 ? 0 : (isSteep ? stick.dx : stick.dy) / run;
    // The radius is measured at right angles to the line, but the pixels are walked along an axis:
    // at slope 1 they reach 1.41 times as far.
    const float halfSpan = radius * std::sqrt(1 + slope * slope);
    const auto inside = [](float from, float to, int size) {
        // Rounds inwards to whole pixels, 2.3 to 3 and 6.7 to 6, then clips to the surface.
        return std::pair(std::max(nearest(from + 0.5), 0), std::min(nearest(to - 0.5), size - 1));
    };
    const auto [first, last] =
        inside(start + std::min(run, 0.0F) - radius, start + std::max(run, 0.0F) + radius,
               isSteep ? surface.height : surface.width);
    for (int along = first; along <= last; ++along) {
        const float middle = startAcross + (static_cast<float>(along) - start) * slope;
        const auto [from, to] =
            inside(middle - halfSpan, middle + halfSpan, isSteep ? surface.width : surface.height);
        for (int across = from; across <= to; ++across) {
            const int x = isSteep ? across : along;
            const int y = isSteep ? along : across;
            const float cover = stick.cover(x, y, radius);
            if (cover == 0) continue;
            const float covered = before ? before->cover(x, y, radius) : 0;
            // Adds just what the line before left open. Covered 0.5 and cover 0.75 give a share of
            // 0.5, which leaves 0.25 of the background, as a single stroke would. As cover is at
            // most 1, covered is below 1 here and the division holds.
            if (cover > covered) blend(*surface.at(x, y), ink, (cover - covered) / (1 - covered));
        }
    }
}

/// Hands each line that can be seen to `draw`, in pixels and with its colour.
template <typename Draw>
Bounds forEachLine(const PixelMap& map, std::span<const Line> lines, std::span<const int> colours, int width,
                   Draw draw) {
    Bounds touched;
    const int beside = width + 1;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        // Copies, because bringNear shortens them in place.
        double x1 = map.x(lines[i].x1), y1 = map.y(lines[i].y1), x2 = map.x(lines[i].x2),
               y2 = map.y(lines[i].y2);
        if (!bringNear(x1, y1, x2, y2, reach)) continue;
        // With any line to draw there must be at least one colour, or this divides by zero.
        draw(QLineF(x1, y1, x2, y2), colours[i % colours.size()]);
        touched.add(nearest(std::min(x1, x2)) - beside, nearest(std::min(y1, y2)) - beside,
                    nearest(std::max(x1, x2)) + beside, nearest(std::max(y1, y2)) + beside);
    }
    return touched;
}

Bounds drawSolidLines(QImage& image, const PixelMap& map, std::span<const Line> lines,
                      std::span<const int> colours, int width) {
    // bits() detaches an image that shares its data, so other copies keep their pixels. The stride
    // is counted in pixels, not bytes, and the image must have 32 bits to the pixel.
    const Surface surface{reinterpret_cast<Pixel*>(image.bits()),
                          image.bytesPerLine() / static_cast<std::ptrdiff_t>(sizeof(Pixel)), image.width(),
                          image.height()};
    // Half a pixel more than half the width, so that the soft edge lies evenly about the true one.
    // Widths below 1 count as 1.
    const float radius = static_cast<float>(std::max(width, 1) + 1) / 2;
    Stick before(0, 0, 0, 0);
    QPointF lastEnd(-2 * reach, 0);  // where no line begins
    return forEachLine(map, lines, colours, width, [&](const QLineF& line, int colour) {
        const Stick stick(line.x1(), line.y1(), line.x2(), line.y2());
        // The line before must be used here, ahead of being replaced below.
        drawStick(surface, stick, line.p1() == lastEnd ? &before : nullptr, radius, pixelOf(colour));
        before = stick;
        lastEnd = line.p2();
    });
}

}  // namespace

Bounds drawSmoothLines(QImage& image, const PixelMap& map, std::span<const Line> lines,
                       std::span<const int> colours, const Stroke& stroke) {
    if (stroke.style == DrawStyle::solid) return drawSolidLines(image, map, lines, colours, stroke.width);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5);  // the middle of a pixel
    int penColour = -1;
    return forEachLine(map, lines, colours, stroke.width, [&](const QLineF& line, int colour) {
        // The pen is built anew only when the colour changes, not for each line.
        if (std::exchange(penColour, colour) != colour) painter.setPen(penFor(stroke, colour));
        painter.drawLine(line);
    });
}

Bounds drawSmoothCircle(QImage& image, const Circle& circle, int lineWidth, int colour,
                        std::optional<int> fillColour) {
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5);
    painter.setPen(penFor({lineWidth}, colour));
    if (fillColour) painter.setBrush(QColor::fromRgb(pixelOf(*fillColour)));
    painter.drawEllipse(QPointF(circle.x, circle.y), circle.radius, circle.radius);
    // Generous, since only half the line's width lies outside the radius: radius 10 and width 1
    // give 12 pixels to each side. The result is not clipped to the image.
    const double beside = circle.radius + lineWidth + 1;
    return {nearest(circle.x - beside), nearest(circle.y - beside), nearest(circle.x + beside),
            nearest(circle.y + beside)};
}

}  // namespace platform::raster
