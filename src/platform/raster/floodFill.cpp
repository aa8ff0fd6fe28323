#include "platform/raster/floodFill.h"

#include <vector>

namespace platform::raster {

namespace {

// A filled pixel is not opaque until all is done: so it is known from one that had the same colour before.
template <typename IsInside>
Bounds fill(const Surface& surface, QPoint start, int colour, IsInside isInside) {
    const Pixel filled = pixelOf(colour) & ~opaque;
    const auto isOpen = [&](int x, int y) {
        const Pixel pixel = *surface.at(x, y);
        return (pixel & opaque) != 0 && isInside(pixel);
    };

    Bounds touched;
    std::vector<QPoint> starts{start};
    while (!starts.empty()) {
        const int y = starts.back().y();
        int left = starts.back().x();
        int right = left;
        starts.pop_back();
        if (!isOpen(left, y)) continue;
        while (left > 0 && isOpen(left - 1, y))
            --left;
        while (right + 1 < surface.width && isOpen(right + 1, y))
            ++right;
        std::fill(surface.at(left, y), surface.at(right, y) + 1, filled);
        touched.add(left, y, right, y);

        for (const int next : {y - 1, y + 1}) {
            if (next < 0 || next >= surface.height) continue;
            bool wasOpen = false;
            for (int x = left; x <= right; ++x) {
                const bool open = isOpen(x, next);
                if (open && !wasOpen) starts.emplace_back(x, next);
                wasOpen = open;
            }
        }
    }
    for (int y = touched.top; y <= touched.bottom; ++y) {
        for (int x = touched.left; x <= touched.right; ++x)
            *surface.at(x, y) |= opaque;
    }
    return touched;
}

bool isOn(const Surface& surface, QPoint place) {
    return place.x() >= 0 && place.x() < surface.width && place.y() >= 0 && place.y() < surface.height;
}

}  // namespace

Bounds fillSurface(const Surface& surface, QPoint start, int colour) {
    if (!isOn(surface, start)) return {};
    const Pixel ground = *surface.at(start.x(), start.y());
    return fill(surface, start, colour, [ground](Pixel pixel) { return pixel == ground; });
}

Bounds fillToBorder(const Surface& surface, QPoint start, int borderColour, int colour) {
    if (!isOn(surface, start)) return {};
    const Pixel border = pixelOf(borderColour);
    return fill(surface, start, colour, [border](Pixel pixel) { return pixel != border; });
}

}  // namespace platform::raster
