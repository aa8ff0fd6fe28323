#include "quilt/blocks/blockPlot.h"

#include "pattern/plot/boxClipping.h"
#include "pattern/plot/preferences.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/Quilt.h"
#include "quilt/blocks/Ripple.h"

#include <cmath>
#include <numbers>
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

    void moveTo(MyPoint point) {
        flush();
        place = point;
    }
    void lift() {
        flush();
        wasLifted = true;
    }
    void lineTo(MyPoint point) {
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
        const bool wraps = preferences::state.rowWrapFlag;
        PointListUtils::BoxSides sides;
        sides.minX = area.lft;
        sides.minY = area.top;
        sides.maxX = area.rgt;
        sides.maxY = area.btm;
        ClippedLine pieces = clipBox(line, sides, wraps ? 1 : 0);
        if (pieces.direction < 0) std::swap(pieces.left, pieces.right);
        if (wraps) addWrapped(pieces.left, sides);
        add(pieces.inside);
        if (wraps) addWrapped(pieces.right, sides);
    }
    /// What lay more than the quilt's width beside it is still outside.
    void addWrapped(const std::optional<PlotLine>& piece, const PointListUtils::BoxSides& sides) {
        if (piece) add(clipBox(*piece, sides, 0).inside);
    }
    void add(const std::optional<PlotLine>& piece) {
        if (piece) lines.push_back({piece->x1, piece->y1, piece->x2, piece->y2});
    }

    const Sink& sink;
    const DesignBox area =
        DesignBox{0, 0, QuiltCtl::state.quilt.width, QuiltCtl::state.quilt.height}.grown(0.05F);
    std::vector<platform::Line> lines;
    MyPoint place;
    bool wasLifted = false;
};

/// `start` gives the place of a point that follows a break.
template <typename Place, typename Start>
void follow(Pen& pen, std::span<const MyPoint> points, const Place& place, const Start& start) {
    pen.moveTo(place(points.front()));
    bool isUp = false;
    for (const MyPoint point : points.subspan(1)) {
        if (isPenUp(point))
            pen.lift();
        else if (isUp)
            pen.moveTo(start(point));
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
        const auto& points = block.Pattern->points;
        const double step = block.NestMode == Block::nested
                                ? width
                                : std::fabs(turnedX(points.back()) - turnedX(points.front()));
        // A line that was turned upright keeps a trace of a width.
        if (width > 1e-4) fillScale = block.width / (step * (count - 1) + width);
        repeatStep = step * fillScale;
        firstX = block.left - fillScale * minX;
    }

    void spread(const Block& block) {
        const auto [minX, width] = measure(block);
        const double share = double{block.width} / count;
        const double inFirstShare = firstX - block.width / 2.0 + share / 2;
        if (block.NestMode != Block::toEdges && inFirstShare + minX >= block.left) {
            repeatStep = share;
            firstX = inFirstShare;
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
    const Quilt& quilt = QuiltCtl::state.quilt;
    for (int repeat = 0; repeat < repeats.count; ++repeat) {
        if (repeat > 0) pen.lift();
        const auto place = [&](MyPoint point) { return repeats.place(point, repeat); };
        follow(pen, block.Pattern->points, place, [&](MyPoint point) {
            const MyPoint start = place(point);
            return MyPoint{std::clamp(start.x, 0.0F, quilt.width), std::clamp(start.y, 0.0F, quilt.height)};
        });
    }
}

/// The pattern starts at the corner, and ends `length` away in the direction of the turn.
struct Triangle {
    int bit;
    MyPoint corner;
    double length, height;  // signed: they also flip
    double turn;
    bool runsOn = false;  // into the next one
};

std::vector<Triangle> trianglesOf(const Block& block) {
    using std::numbers::pi;
    const double width = block.width, height = block.height;
    const double diagonal = std::hypot(width, height), slope = std::atan2(height, width);
    const double rise = diagonal * height / width;
    const MyPoint topLeft{block.left, block.top}, topRight{block.Right, block.top};
    const MyPoint bottomLeft{block.left, block.Bottom}, bottomRight{block.Right, block.Bottom};
    switch (block.NestMode) {
        case Block::diagonal1:
            return {{1, bottomLeft, -diagonal, rise, pi - slope}, {4, topRight, diagonal, -rise, pi - slope}};
        case Block::diagonal2:
            return {{2, topLeft, diagonal, -rise, slope}, {8, bottomRight, -diagonal, rise, slope}};
        case Block::crissCross:
            return {{8, topLeft, -height, width, 1.5 * pi},
                    {4, bottomLeft, width, -height, 0, true},
                    {2, bottomRight, height, -width, 1.5 * pi},
                    {1, topRight, width, -height, pi}};
        default:
            return {};
    }
}

void plotTriangleBlock(const Block& block, Pen& pen) {
    const auto& points = block.Pattern->points;
    const MyPoint first = points.front();
    // The pattern's own frame: x runs from its first point to its last, which is 1 away, and y upward.
    const double dx = double{points.back().x} - first.x, dy = double{first.y} - points.back().y;
    const bool isClosed = std::hypot(dx, dy) < 1e-5;
    const double span = isClosed ? 1 : std::hypot(dx, dy);
    const double slope = isClosed ? 0 : dx == 0 ? std::numbers::pi / 2 : std::atan(dy / dx);
    const double cosine = std::cos(slope) / span, sine = std::sin(slope) / span;
    const double forward = !isClosed && dx * cosine + dy * sine < 0 ? -1 : 1;

    for (const Triangle& triangle : trianglesOf(block)) {
        if ((block.TriangleMode & triangle.bit) == 0) continue;
        const double turnCos = std::cos(triangle.turn), turnSin = std::sin(triangle.turn);
        const auto place = [&](MyPoint point) {
            const double x = double{point.x} - first.x, y = double{first.y} - point.y;
            const double along = forward * (x * cosine + y * sine) * triangle.length;
            const double above = (y * cosine - x * sine) * triangle.height;
            return MyPoint{inReach(triangle.corner.x + along * turnCos - above * turnSin),
                           inReach(triangle.corner.y + along * turnSin + above * turnCos)};
        };
        follow(pen, points, place, place);
        if (!triangle.runsOn) pen.lift();
    }
}

}  // namespace

void plotCell(const Block& block, const Sink& sink) {
    if (!block.Pattern) return;
    Pen pen(sink);
    if (block.isTriangles())
        plotTriangleBlock(block, pen);
    else
        plotBlock(block, pen);
    pen.flush();
}

std::optional<PlotEnds> openEnds(const Block& block) {
    if (!block.Pattern || block.isTriangles()) return {};
    const Repeats repeats(block);
    const MyPoint first = repeats.place(block.Pattern->points.front(), 0);
    const MyPoint last = repeats.place(block.Pattern->points.back(), repeats.count - 1);
    if (first.coordsEqual(last.x, last.y)) return {};
    return PlotEnds{first, last};
}

}  // namespace PatternCtl
