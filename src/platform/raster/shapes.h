// Boxes, circles and polygons on pixels. Each draws every pixel once, so that the inverting pen shows it
// whole. All return what they may have touched.
#pragma once

#include "platform/raster/lines.h"
#include "platform/raster/pixels.h"

#include <QPoint>

#include <optional>
#include <span>

namespace platform::raster {

/// The corners belong to the box; they may come in any order.
Bounds fillBox(const Surface& surface, QPoint corner, QPoint opposite, Ink ink);

/// The outline, its width half inside and half outside.
Bounds drawBox(const Surface& surface, QPoint corner, QPoint opposite, const Stroke& stroke, Ink ink);

struct Circle {
    double x, y;    // the centre, in pixels
    double radius;  // to the middle of the outline
};

/// The outline and, where a fill is given, what lies inside it. Centre and radius are whole numbers.
Bounds drawCircle(const Surface& surface, const Circle& circle, int lineWidth, Ink outline,
                  std::optional<Ink> fill);

/// What lies inside by the odd-even rule. The pixels of the corners and edges themselves are the outline's.
Bounds fillPolygon(const Surface& surface, std::span<const QPoint> corners, Ink ink);

}  // namespace platform::raster
