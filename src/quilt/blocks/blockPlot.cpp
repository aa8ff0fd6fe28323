#include "quilt/blocks/blockPlot.h"

#include "geometry/paths/patternEnds.h"
#include "pattern/plot/boxClipping.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/preferences.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/Quilt.h"
#include "quilt/blocks/Ripple.h"

#include <cmath>
#include <utility>

namespace PatternCtl {

namespace {

/// Whatever the scales of a block are, its points stay numbers, and are never taken for a pen-up.
float inReach(double coordinate) {
    constexpr double reach = 90'000;
    return static_cast<float>(coordinate > -reach ? std::min(coordinate, reach) : -reach);
}

/// Follows a path, cuts it at the quilt's edge and hands it on stroke by stroke.
class Pen {
  public:
    explicit Pen(const Sink& itsSink) : sink(itsSink) {}

    /// Everything that follows is moved by so many widths of the quilt.
    void shiftBy(int widths) {
        lift();
        shift = static_cast<float>(widths) * QuiltCtl::state.quilt.width;
    }
    /// As bits of boxSides.h.
    int sidesCut() const { return cut; }

    void moveTo(MyPoint point) {
        flush();
        place = {point.x + shift, point.y};
    }
    void lift() {
        flush();
        wasLifted = true;
    }
    void lineTo(MyPoint point) {
        point.x += shift;
        if (area.contains(place) && area.contains(point))
            lines.push_back({place.x, place.y, point.x, point.y});
        else
            clip({place.x, place.y, point.x, point.y});
        place = point;
    }
    void flush() {
        if (lines.empty()) return;
        sink({lines, std::exchange(wasLifted, false)});
        lines.clear();
    }

  private:
    void clip(const PlotLine& line) {
        PointListUtils::BoxSides sides;
        sides.minX = area.lft;
        sides.minY = area.top;
        sides.maxX = area.rgt;
        sides.maxY = area.btm;
        const ClippedLine pieces = clipBox(line, sides, 0);
        cut |= pieces.sidesCut;
        if (const auto& piece = pieces.inside) lines.push_back({piece->x1, piece->y1, piece->x2, piece->y2});
    }

    const Sink& sink;
    const DesignBox area =
        DesignBox{0, 0, QuiltCtl::state.quilt.width, QuiltCtl::state.quilt.height}.grown(0.05F);
    std::vector<platform::Line> lines;
    float shift = 0;
    MyPoint place;
    bool wasLifted = false;
    int cut = 0;
};

template <typename Place>
void follow(Pen& pen, std::span<const MyPoint> points, const Place& place) {
    pen.moveTo(place(points.front()));
    bool isUp = false;
    for (const MyPoint point : points.subspan(1)) {
        if (isPenUp(point))
            pen.lift();
        else if (isUp)
            pen.moveTo(place(point));
        else
            pen.lineTo(place(point));
        isUp = isPenUp(point);
    }
}

/// The pattern of a block, scaled, turned and flipped, and its repeats laid out across the block.
class Repeats {
  public:
    explicit Repeats(const Block& block)
        : count(std::max(block.Qty, 1)),
          ripple(block, QuiltCtl::state.quilt),
          firstX(double{block.xOffset} + block.ScootH),
          middleY(double{block.yOffset} + block.ScootV) {
        const double angle = block.rotate * 0.0174533;
        const double across = double{block.PermaScaleH} * block.ScaleH;
        const double down = double{block.PermaScaleV} * block.ScaleV;
        xOfX = block.FlipH * across * std::cos(angle);
        xOfY = block.FlipH * down * std::sin(angle);
        yOfX = -block.FlipV * across * std::sin(angle);
        yOfY = block.FlipV * down * std::cos(angle);
        const bool isNested = block.NestMode == Block::nestedByEnds || block.NestMode == Block::nested;
        if (isNested)
            nest(block);
        else if (count > 1)
            spread(block);
    }

    MyPoint place(MyPoint point, int repeat) const {
        const float x = inReach(firstX + repeat * repeatStep + fillScale * turnedX(point));
        return {x, inReach(ripple.rippleOffset(x, yOfX * point.x + yOfY * point.y, middleY))};
    }

    const int count;

  private:
    double turnedX(MyPoint point) const { return xOfX * point.x + xOfY * point.y; }

    /// The left end and the width.
    std::pair<double, double> measure(const Block& block) const {
        double least = turnedX(block.Pattern->points.front()), most = least;
        for (const MyPoint point : block.Pattern->points) {
            if (isPenUp(point)) continue;
            least = std::min(least, turnedX(point));
            most = std::max(most, turnedX(point));
        }
        return {least, most - least};
    }

    void nest(const Block& block) {
        const auto [minX, width] = measure(block);
        const auto [start, end] = block.Pattern->ends;
        const double way = turnedX(end) - turnedX(start);
        // Whoever has nested a ring by its ends sees a single one.
        const bool isByWidth = block.NestMode == Block::nested ||
                               (std::fabs(way) < width / 4 && !isOneLine(block.Pattern->points));
        const double step = isByWidth ? width : std::fabs(way);
        // A line that was turned upright keeps a trace of a width.
        if (width > 1e-4) fillScale = block.width / (step * (count - 1) + width);
        repeatStep = step * fillScale;
        firstX = block.left - fillScale * minX;
        // Each repeat goes on where the one before has ended.
        if (way >= 0) return;
        firstX += (count - 1) * repeatStep;
        repeatStep = -repeatStep;
    }

    void spread(const Block& block) {
        const auto [minX, width] = measure(block);
        const double share = double{block.width} / count;
        if (block.NestMode != Block::toEdges && share / 2 + minX >= 0) {
            repeatStep = share;
            firstX += share / 2 - block.width / 2.0;
        } else {
            repeatStep = (block.width - width) / (count - 1);
            firstX -= (block.width - width) / 2;
        }
    }

    Ripple ripple;
    double firstX, middleY;
    double xOfX = 0, xOfY = 0, yOfX = 0, yOfY = 0;
    double fillScale = 1, repeatStep = 0;
};

void plotBlock(const Block& block, Pen& pen) {
    const Repeats repeats(block);
    const auto& points = block.Pattern->points;
    for (int repeat = 0; repeat < repeats.count; ++repeat) {
        const MyPoint start = repeats.place(points.front(), repeat);
        if (repeat > 0 && !start.isEqualTo(repeats.place(points.back(), repeat - 1), 3)) pen.lift();
        follow(pen, points, [&](MyPoint point) { return repeats.place(point, repeat); });
    }
}

/// The base of the pattern runs from one end of the longest side to the other.
struct Triangle {
    int bit;
    MyPoint start, end, tip;
    bool runsOn = false;  // into the next one
};

std::vector<Triangle> trianglesOf(const Block& block) {
    const MyPoint topLeft{block.left, block.top}, topRight{block.Right, block.top};
    const MyPoint bottomLeft{block.left, block.Bottom}, bottomRight{block.Right, block.Bottom};
    const MyPoint centre{(block.left + block.Right) / 2, (block.top + block.Bottom) / 2};
    switch (block.NestMode) {
        case Block::diagonal1:
            return {{1, bottomLeft, topRight, topLeft}, {4, topRight, bottomLeft, bottomRight}};
        case Block::diagonal2:
            return {{2, topLeft, bottomRight, topRight}, {8, bottomRight, topLeft, bottomLeft}};
        case Block::crissCross:
            return {{8, topLeft, bottomLeft, centre},
                    {4, bottomLeft, bottomRight, centre, true},
                    {2, bottomRight, topRight, centre},
                    {1, topRight, topLeft, centre}};
        default:
            return {};
    }
}

/// Where the pattern stands on the side of a triangle.
std::pair<MyPoint, MyPoint> baseOf(const BlockPattern& pattern) {
    const auto [start, end] = pattern.ends;
    if (std::hypot(end.x - start.x, end.y - start.y) >= 0.25F) return {start, end};
    // One that ends near its start has none. Its box just fits into the triangle.
    const float half = pattern.PatWidth / 2 + pattern.PatHeight, bottom = pattern.PatHeight / 2;
    return {{-half, bottom}, {half, bottom}};
}

void plotTriangleBlock(const Block& block, Pen& pen) {
    const auto [start, end] = baseOf(*block.Pattern);
    const double dx = double{end.x} - start.x, dy = double{end.y} - start.y;
    const double square = dx * dx + dy * dy;
    // Whichever way it was drawn, what is above the base is in the triangle; left of an upright one.
    const double up = dx < 0 || (dx == 0 && dy > 0) ? -1 : 1;

    for (const Triangle& triangle : trianglesOf(block)) {
        if ((block.TriangleMode & triangle.bit) == 0) continue;
        // Half as high as its base is long, the pattern reaches the tip.
        follow(pen, block.Pattern->points, [&](MyPoint point) {
            const double x = double{point.x} - start.x, y = double{point.y} - start.y;
            const double along = (x * dx + y * dy) / square, above = up * (x * dy - y * dx) / square;
            const auto place = [&](float MyPoint::*axis) {
                return inReach((1 - along - above) * triangle.start.*axis +
                               (along - above) * triangle.end.*axis + 2 * above * triangle.tip.*axis);
            };
            return MyPoint{place(&MyPoint::x), place(&MyPoint::y)};
        });
        if (!triangle.runsOn || !isOneLine(block.Pattern->points)) pen.lift();
    }
}

void plot(const Block& block, Pen& pen) {
    if (block.isTriangles())
        plotTriangleBlock(block, pen);
    else
        plotBlock(block, pen);
}

}  // namespace

void plotCell(const Block& block, const Sink& sink) {
    if (!block.Pattern) return;
    Pen pen(sink);
    plot(block, pen);
    const int wrapped = preferences::state.rowWrapFlag ? pen.sidesCut() : 0;
    for (const auto& [side, widths] : {std::pair{beyondRight, -1}, {beyondLeft, 1}}) {
        if ((wrapped & side) == 0) continue;
        pen.shiftBy(widths);
        plot(block, pen);
    }
    pen.flush();
}

std::optional<PlotEnds> openEnds(const Block& block) {
    if (!block.Pattern || block.isTriangles()) return {};
    const Repeats repeats(block);
    const auto [start, end] = block.Pattern->ends;
    const MyPoint first = repeats.place(start, 0);
    const MyPoint last = repeats.place(end, repeats.count - 1);
    if (first.coordsEqual(last.x, last.y)) return {};
    return PlotEnds{first, last};
}

}  // namespace PatternCtl
