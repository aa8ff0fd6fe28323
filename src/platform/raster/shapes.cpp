/*
 * Turns boxes, circles and polygons into horizontal spans and inks them directly in the surface's
 * memory. The routines limit the rows to the surface themselves, because fillRow, which inks most
 * spans, limits only x. The spans of a box or circle row lie side by side without overlapping,
 * since an inverting Ink would undo a pixel it met twice. The Bounds returned are limited to the
 * surface and may be larger than what was inked.
 */
#include "platform/raster/shapes.h"

#include <cmath>
#include <vector>

namespace platform::raster {

namespace {

// Beyond this nothing is ever visible, and sums of such coordinates still fit.
constexpr double outside = 1 << 28;

// The pixels of a row from `left` to `right`, both included.
void fillRow(const Surface& surface, int y, double left, double right, Ink ink) {
    // Clamped before the cast, since a double too large for an int has no defined conversion. A
    // span wholly to the left gets last = -1, one wholly to the right a first beyond last: neither
    // inks anything.
    const int first = static_cast<int>(std::clamp(left, 0.0, outside));
    const int last = static_cast<int>(std::clamp(right, -1.0, surface.width - 1.0));
    for (int x = first; x <= last; ++x)
        ink.on(*surface.at(x, y));
}

// Half the length of a circle's row, `down` from its centre; negative where there is none.
double halfRow(double radius, double down) {
    if (std::fabs(down) > radius) return -1;
    // Radius 0 gets this far only with down = 0, and must not divide by itself.
    const double part = radius > 0 ? down / radius : 0;
    // Radius 5.5 and down 3 give 5.5 * 0.838 = 4.6, so 4 pixels to each side of the centre.
    return std::floor(radius * std::sqrt(1 - part * part));
}

// The order of the members matters: the default comparison takes y first, then x, so sorting puts
// a row's crossings together from left to right.
struct Crossing {
    int y;
    double x;
    auto operator<=>(const Crossing&) const = default;
};

}  // namespace

Bounds fillBox(const Surface& surface, QPoint corner, QPoint opposite, Ink ink) {
    Bounds box;
    box.add(corner.x(), corner.y(), corner.x(), corner.y());
    box.add(opposite.x(), opposite.y(), opposite.x(), opposite.y());
    box = box.on(surface);
    for (int y = box.top; y <= box.bottom; ++y)
        fillRow(surface, y, box.left, box.right, ink);
    return box;
}

Bounds drawBox(const Surface& surface, QPoint corner, QPoint opposite, const Stroke& stroke, Ink ink) {
    Bounds inner;
    inner.add(corner.x(), corner.y(), corner.x(), corner.y());
    inner.add(opposite.x(), opposite.y(), opposite.x(), opposite.y());
    // An even width has its odd pixel on the upper left: width 4 gives before 2 and after 1, so
    // the left side covers left - 2 to left + 1 and the right side right - 2 to right + 1.
    const int before = stroke.width / 2;
    const int after = (stroke.width - 1) / 2;
    const Bounds outer{inner.left - before, inner.top - before, inner.right + after, inner.bottom + after};
    inner = {inner.left + after + 1, inner.top + after + 1, inner.right - before - 1,
             inner.bottom - before - 1};

    const Bounds visible = outer.on(surface);
    for (int y = visible.top; y <= visible.bottom; ++y) {
        const bool isAcross = inner.isEmpty() || y < inner.top || y > inner.bottom;
        // Side rows take their dash from y, the rows across from x. Both count from the outer
        // corner, not the visible one, so clipping neither shifts the pattern nor makes a position
        // negative.
        if (!isAcross && !isDash(stroke, y - outer.top)) continue;
        for (int x = visible.left; x <= visible.right; ++x) {
            // Jumps over the hollow. That may lead past the surface, hence the second look at
            // visible.right.
            if (!isAcross && x >= inner.left && x <= inner.right) x = inner.right + 1;
            if (x <= visible.right && (!isAcross || isDash(stroke, x - outer.left)))
                ink.on(*surface.at(x, y));
        }
    }
    return visible;
}

Bounds drawCircle(const Surface& surface, const Circle& circle, int lineWidth, Ink outline,
                  std::optional<Ink> fill) {
    const auto [x, y, radius] = circle;
    // One sum is enough: an infinity or NaN in any of the three makes it not finite.
    if (!std::isfinite(x + y + radius)) return {};
    // Half a pixel more than whole ones: else the poles would be single pixels that stick out.
    const double widest = radius + lineWidth / 2 + 0.5;
    const auto pixel = [](double value) { return static_cast<int>(std::clamp(value, -outside, outside)); };
    const Bounds touched = Bounds{pixel(std::floor(x - widest)), pixel(std::floor(y - widest)),
                                  pixel(std::ceil(x + widest)), pixel(std::ceil(y + widest))}
                               .on(surface);
    for (int row = touched.top; row <= touched.bottom; ++row) {
        const double down = std::fabs(row - y);
        const double outer = halfRow(widest, down);
        if (outer < 0) continue;
        // A thin outline is what the next row outwards does not cover, and never less than one pixel.
        const double inner = lineWidth == 1 ? std::min(halfRow(widest, down + 1), outer - 1)
                                            : halfRow(widest - lineWidth, down);
        // No hollow in this row. With radius 5 and lineWidth 1, the row 5 below the centre has
        // outer 2 and is one bar of five pixels.
        if (inner < 0) {
            fillRow(surface, row, x - outer, x + outer, outline);
            continue;
        }
        // In the middle row of that circle outer is 5 and inner 4: outline at x - 5, fill from x -
        // 4 to x + 4, outline at x + 5.
        fillRow(surface, row, x - outer, x - inner - 1, outline);
        if (fill) fillRow(surface, row, x - inner, x + inner, *fill);
        fillRow(surface, row, x + inner + 1, x + outer, outline);
    }
    return touched;
}

Bounds fillPolygon(const Surface& surface, std::span<const QPoint> corners, Ink ink) {
    std::vector<Crossing> crossings;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        QPoint upper = corners[i];
        QPoint lower = corners[i + 1 == corners.size() ? 0 : i + 1];
        if (lower.y() < upper.y()) std::swap(upper, lower);
        // A level edge divides by zero here, but its loop below has no rows, so the slope is not
        // used.
        const double slope = (double(lower.x()) - upper.x()) / (double(lower.y()) - upper.y());
        const int end = std::min(lower.y(), surface.height);
        // The lower end is left out, so a corner where the outline runs on downwards counts once,
        // and each row gets an even number of crossings.
        for (int y = std::max(upper.y(), 0); y < end; ++y)
            crossings.push_back({y, upper.x() + slope * (double(y) - upper.y())});
    }
    std::sort(crossings.begin(), crossings.end());

    Bounds touched;
    for (std::size_t i = 0; i + 1 < crossings.size(); i += 2) {
        const auto [y, left] = crossings[i];
        const double right = crossings[i + 1].x;
        // For the corners (0,0), (4,0), (0,4), row 1 is crossed at 0 and 3 and filled from 0 to 3.
        fillRow(surface, y, std::ceil(left), std::floor(right), ink);
        touched.add(0, y, surface.width - 1, y);
    }
    return touched;
}

}  // namespace platform::raster
