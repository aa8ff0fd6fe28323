#include "platform/raster/lines.h"

#include <array>
#include <cmath>
#include <utility>
#include <vector>

namespace platform::raster {

namespace {

// Coordinates up to here are drawn with whole numbers. What lies farther out is cut off first.
constexpr double farthest = 1 << 28;

struct Place {
    int x, y;
};

bool comesFirst(double x1, double y1, double x2, double y2) {
    return x1 < x2 || (x1 == x2 && y1 <= y2);
}

std::int64_t divideUp(std::int64_t value, std::int64_t by) {
    return (value + by - 1) / by;
}

struct Range {
    std::int64_t first, last;
};

// The pixels of a line one after the other, from left to right: one step along its longer direction for each
// of them, and now and then one aside.
struct Course {
    int x = 0, y = 0;
    int count = 0;
    bool isFlat = true;                            // goes along x, aside in y
    int down = 1;                                  // the step in y
    std::int64_t error = 0, along = 0, aside = 0;  // error grows by `aside` until it reaches `along`

    Course(Place a, Place b, const Bounds& limits, bool leavesOutEnd) {
        if (!comesFirst(a.x, a.y, b.x, b.y)) std::swap(a, b);
        down = b.y < a.y ? -1 : 1;
        const int width = b.x - a.x;
        const int height = (b.y - a.y) * down;
        isFlat = width >= height;
        const std::int64_t longer = isFlat ? width : height;
        const std::int64_t shorter = isFlat ? height : width;
        Range steps{0, longer - (leavesOutEnd ? 1 : 0)};
        if (!contains(limits, a) || !contains(limits, b)) clip(a, limits, longer, shorter, steps);
        if (steps.last < steps.first) return;

        count = static_cast<int>(steps.last - steps.first + 1);
        along = 2 * longer;
        aside = 2 * shorter;
        error = longer;
        int sideways = 0;
        if (steps.first > 0) {
            error += aside * steps.first;
            sideways = static_cast<int>(error / along);
            error %= along;
        }
        const int forwards = static_cast<int>(steps.first);
        x = a.x + (isFlat ? forwards : sideways);
        y = a.y + (isFlat ? sideways : forwards) * down;
    }

    // Whether the next pixel lies one aside.
    bool turnsAside() {
        error += aside;
        if (error < along) return false;
        error -= along;
        return true;
    }

    void advance() {
        const bool turned = turnsAside();
        if (isFlat || turned) ++x;
        if (!isFlat || turned) y += down;
    }

  private:
    static bool contains(const Bounds& limits, Place place) {
        return place.x >= limits.left && place.x <= limits.right && place.y >= limits.top &&
               place.y <= limits.bottom;
    }

    void clip(Place from, const Bounds& limits, std::int64_t longer, std::int64_t shorter,
              Range& steps) const {
        Range forwards{limits.left - from.x, limits.right - from.x};
        Range sideways = down > 0 ? Range{limits.top - from.y, limits.bottom - from.y}
                                  : Range{from.y - limits.bottom, from.y - limits.top};
        if (!isFlat) std::swap(forwards, sideways);
        steps.first = std::max(steps.first, forwards.first);
        steps.last = std::min(steps.last, forwards.last);
        if (sideways.last < 0 || (shorter == 0 && sideways.first > 0)) {
            steps.last = steps.first - 1;
        } else if (shorter > 0) {
            // After i steps the line is (2 * shorter * i + longer) / (2 * longer) aside.
            if (sideways.first > 0)
                steps.first = std::max(steps.first, divideUp((2 * sideways.first - 1) * longer, 2 * shorter));
            steps.last = std::min(steps.last, divideUp((2 * sideways.last + 1) * longer, 2 * shorter) - 1);
        }
    }
};

void drawThin(const Surface& surface, Course course, Ink ink) {
    const std::ptrdiff_t down = surface.stride * course.down;
    const std::ptrdiff_t forwards = course.isFlat ? 1 : down;
    const std::ptrdiff_t sideways = course.isFlat ? down : 1;
    std::ptrdiff_t at = course.y * surface.stride + course.x;
    for (int i = 0; i < course.count; ++i) {
        ink.on(surface.bits[at]);
        at += forwards;
        if (course.turnsAside()) at += sideways;
    }
}

// One row of a round spot, from its centre.
struct BrushRow {
    int y, left, right;
};

std::vector<BrushRow> roundBrush(int width) {
    std::vector<BrushRow> rows;
    const double middle = (width - 1) / 2.0;
    for (int row = 0; row < width; ++row) {
        const double half = std::sqrt(width * width / 4.0 - (row - middle) * (row - middle));
        const int first = static_cast<int>(std::ceil(middle - half));
        rows.push_back({row - width / 2, first - width / 2, width - 1 - first - width / 2});
    }
    return rows;
}

// Leads the brush along the line: that gives it round ends, which also close the corners between two lines.
void drawWithBrush(const Surface& surface, Course course, std::span<const BrushRow> brush, Ink ink) {
    const int reach = static_cast<int>(brush.size());
    for (int i = 0; i < course.count; ++i) {
        const bool isInside = course.x >= reach && course.x < surface.width - reach && course.y >= reach &&
                              course.y < surface.height - reach;
        for (const BrushRow& row : brush) {
            const int y = course.y + row.y;
            if (!isInside && (y < 0 || y >= surface.height)) continue;
            const int left = isInside ? course.x + row.left : std::max(course.x + row.left, 0);
            const int right =
                isInside ? course.x + row.right : std::min(course.x + row.right, surface.width - 1);
            for (int x = left; x <= right; ++x)
                ink.on(*surface.at(x, y));
        }
        course.advance();
    }
}

// Pixel by pixel along the line, each drawn as a run across it: for dashes, and for the inverting pen, which
// must not come to the same place twice.
void drawWide(const Surface& surface, Course course, int run, const Stroke& stroke, Ink ink) {
    for (int i = 0; i < course.count; ++i) {
        const int position = course.isFlat ? course.x : course.y;
        const int first = (course.isFlat ? course.y : course.x) - run / 2;
        const int end = std::min(first + run, course.isFlat ? surface.height : surface.width);
        if (position >= 0 && position < (course.isFlat ? surface.width : surface.height) &&
            isDash(stroke, position)) {
            for (int across = std::max(first, 0); across < end; ++across)
                ink.on(course.isFlat ? *surface.at(position, across) : *surface.at(across, position));
        }
        course.advance();
    }
}

// How many pixels a slanting line of that width covers in a row or column.
int runLength(Place a, Place b, int width) {
    const double dx = std::abs(a.x - b.x);
    const double dy = std::abs(a.y - b.y);
    if (width == 1 || (dx == 0 && dy == 0)) return width;
    return nearest(width * std::sqrt(dx * dx + dy * dy) / std::max(dx, dy));
}

}  // namespace

bool isDash(const Stroke& stroke, int position) {
    // Twenty-four positions, the first in the lowest bit.
    constexpr std::array<std::uint32_t, 5> patterns{0xFFFFFF, 0x03FFFF, 0x1C71C7, 0x0381FF, 0x1C71FF};
    return patterns[static_cast<std::size_t>(stroke.style)] >> (position / stroke.width % 24) & 1;
}

bool bringNear(double& x1, double& y1, double& x2, double& y2, double reach) {
    // The absolute values: a line's length has to be a number, too.
    if (!std::isfinite(std::fabs(x1) + std::fabs(y1) + std::fabs(x2) + std::fabs(y2))) return false;
    if (!comesFirst(x1, y1, x2, y2)) {
        std::swap(x1, x2);
        std::swap(y1, y2);
    }
    const double width = x2 - x1;
    const double height = y2 - y1;
    double first = 0;
    double last = 1;
    const auto cut = [&](double start, double length) {
        if (length == 0) return std::fabs(start) <= reach;
        const double enter = (-reach - start) / length;
        const double leave = (reach - start) / length;
        first = std::max(first, std::min(enter, leave));
        last = std::min(last, std::max(enter, leave));
        return first <= last;
    };
    if (!cut(x1, width) || !cut(y1, height)) return false;
    if (last < 1) {
        x2 = x1 + width * last;
        y2 = y1 + height * last;
    }
    if (first > 0) {
        x1 += width * first;
        y1 += height * first;
    }
    // Of a very long line both shares can come out as 0 or 1.
    for (double* const coordinate : {&x1, &y1, &x2, &y2})
        *coordinate = std::clamp(*coordinate, -reach, reach);
    return true;
}

Bounds drawLines(const Surface& surface, const PixelMap& map, std::span<const Line> lines,
                 std::span<const int> colours, const Stroke& stroke) {
    Bounds touched;
    const bool isThin = stroke.width == 1 && stroke.style == DrawStyle::solid;
    std::vector<BrushRow> brush;
    if (stroke.width > 1 && stroke.style == DrawStyle::solid && !stroke.inverts)
        brush = roundBrush(stroke.width);
    std::size_t turn = 0;
    for (const Line& line : lines) {
        const Ink ink(colours[turn], stroke.inverts);
        if (++turn == colours.size()) turn = 0;

        double x1 = map.x(line.x1), y1 = map.y(line.y1), x2 = map.x(line.x2), y2 = map.y(line.y2);
        const bool isNear = std::fabs(x1) + std::fabs(y1) + std::fabs(x2) + std::fabs(y2) < farthest;
        if (!isNear && !bringNear(x1, y1, x2, y2, farthest)) continue;
        const Place a{nearest(x1), nearest(y1)};
        const Place b{nearest(x2), nearest(y2)};

        // A slanting line covers up to sqrt(2) times its width.
        const int beside = isThin ? 0 : stroke.width;
        touched.add(std::min(a.x, b.x) - beside, std::min(a.y, b.y) - beside, std::max(a.x, b.x) + beside,
                    std::max(a.y, b.y) + beside);
        const Bounds limits{-beside, -beside, surface.width - 1 + beside, surface.height - 1 + beside};
        const Course course(a, b, limits, stroke.inverts);
        if (isThin) {
            drawThin(surface, course, ink);
        } else if (!brush.empty()) {
            drawWithBrush(surface, course, brush, ink);
        } else {
            drawWide(surface, course, runLength(a, b, stroke.width), stroke, ink);
        }
    }
    return touched;
}

}  // namespace platform::raster
