#include "platform/raster/smooth.h"

#include <QPainter>
#include <QPen>

#include <cmath>

namespace platform::raster {

namespace {

// Far beyond any picture, and near enough for a dashed line to be counted out.
constexpr double reach = 1 << 16;

QPen penFor(const Stroke& stroke, int colour) {
    constexpr std::array styles{Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine,
                                Qt::DashDotDotLine};
    return QPen(QColor::fromRgb(pixelOf(colour)), stroke.width,
                styles[static_cast<std::size_t>(stroke.style)],
                stroke.style == DrawStyle::solid ? Qt::RoundCap : Qt::FlatCap, Qt::RoundJoin);
}

}  // namespace

Bounds drawSmoothLines(QImage& image, const PixelMap& map, std::span<const Line> lines,
                       std::span<const int> colours, const Stroke& stroke) {
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5);  // the middle of a pixel
    Bounds touched;
    const int beside = stroke.width + 1;
    int colour = -1;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        double x1 = map.x(lines[i].x1), y1 = map.y(lines[i].y1), x2 = map.x(lines[i].x2),
               y2 = map.y(lines[i].y2);
        if (!bringNear(x1, y1, x2, y2, reach)) continue;
        if (const int next = colours[i % colours.size()]; next != colour) {
            colour = next;
            painter.setPen(penFor(stroke, colour));
        }
        painter.drawLine(QPointF(x1, y1), QPointF(x2, y2));
        touched.add(nearest(std::min(x1, x2)) - beside, nearest(std::min(y1, y2)) - beside,
                    nearest(std::max(x1, x2)) + beside, nearest(std::max(y1, y2)) + beside);
    }
    return touched;
}

Bounds drawSmoothEllipse(QImage& image, const Ellipse& ellipse, int lineWidth, int colour,
                         std::optional<int> fillColour) {
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(0.5, 0.5);
    painter.setPen(penFor({lineWidth}, colour));
    if (fillColour) painter.setBrush(QColor::fromRgb(pixelOf(*fillColour)));
    painter.drawEllipse(QPointF(ellipse.x, ellipse.y), ellipse.radiusX, ellipse.radiusY);
    const double besideX = ellipse.radiusX + lineWidth + 1;
    const double besideY = ellipse.radiusY + lineWidth + 1;
    return {nearest(ellipse.x - besideX), nearest(ellipse.y - besideY), nearest(ellipse.x + besideX),
            nearest(ellipse.y + besideY)};
}

}  // namespace platform::raster
