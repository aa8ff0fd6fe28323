/*
 * Fills an area run by run instead of pixel by pixel. Each start taken from the stack is widened
 * to a full horizontal run, which is filled and then searched for open neighbours in the rows
 * above and below. A last pass makes the pixels opaque again.
 */
#include "platform/raster/floodFill.h"

#include <vector>

namespace platform::raster {

// A filled pixel is not opaque until all is done: so it is known from one that had the same colour before.
Bounds fillSurface(const Surface& surface, QPoint start, int colour) {
    if (start.x() < 0 || start.y() < 0 || start.x() >= surface.width || start.y() >= surface.height)
        return {};
    const Pixel ground = *surface.at(start.x(), start.y()) | opaque;
    const Pixel filled = pixelOf(colour) & ~opaque;
    const auto isOpen = [&](int x, int y) { return *surface.at(x, y) == ground; };

    Bounds touched;
    std::vector<QPoint> starts{start};
    while (!starts.empty()) {
        const int y = starts.back().y();
        int left = starts.back().x();
        int right = left;
        starts.pop_back();
        // An earlier run may have filled this pixel since it was put on the stack.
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
                // One start for each open stretch is enough, since it widens by itself: open
                // pixels at 3 to 5 and 8 add only 3 and 8.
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

}  // namespace platform::raster
