/*
 * Draws a border, its patterns and its marks on a picture that measures in inches. frameAbout()
 * sets that scale, so it must run before the functions that only draw; plotCornerEditPattern() and
 * PlotPattern() call it themselves. The strip comes as eight points: 0 to 3 run along the outer
 * edge from left to right, 4 to 7 back along the inner edge. Later drawing covers earlier, so the
 * order of calls decides what stays in sight.
 */
#include "borders/design/borderDrawing.h"

#include "borders/design/BorderObj.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "pattern/plot/plotDisplay.h"

using MyMath::addDistanceToLine;
using platform::Picture;
using PointListUtils::plotPointArray;

namespace borderDrawing {

namespace {

void drawLine(Picture& picture, MyPoint from, MyPoint to, int colour, int width = 1) {
    picture.drawWidth = width;
    picture.drawLine(from.x, from.y, to.x, to.y, colour);
    picture.drawWidth = 1;
}

void drawFrame(Picture& picture, const StripPoints& strip, int colour, int width) {
    // Longer than the picture is high, plus its distance from the strip, so that the sides leave
    // the picture: with a height of 10, a top of -2 and the strip at 1, it is 2 * (10 + 3) = 26.
    const auto reach =
        static_cast<float>(2 * (picture.scale().height + std::fabs(picture.scale().top - strip[0].y)));
    drawLine(picture, strip[0], strip[3], colour, width);
    drawLine(picture, strip[6], strip[5], colour, width);
    // The two outermost sides start on the outer edge, at 0 and 3. The two between start at 6 and
    // 5 on the inner edge, so they do not cross the strip.
    for (std::size_t outer = 0; outer < 4; ++outer) {
        const MyPoint inner = strip[7 - outer];
        drawLine(picture, outer == 0 || outer == 3 ? strip[outer] : inner,
                 addDistanceToLine(strip[outer], inner, reach), colour, width);
    }
}

// Where the corners will be, as long as no pattern shows it.
void drawDivisions(Picture& picture, const BorderDesign& design, const StripPoints& m) {
    if (design.hasCorners()) return;
    const float leg = borders::endHeight(m);
    const auto line = [&](MyPoint from, MyPoint to) { drawLine(picture, from, to, plotColours::lightGrey); };
    // Each set is one end of the strip: a and b on the outer edge, d and c opposite them on the
    // inner one, with a and d outermost. The right end is listed mirrored, so one drawing serves
    // both.
    for (const auto& [a, b, c, d] :
         {std::array{m[0], m[1], m[6], m[7]}, std::array{m[3], m[2], m[5], m[4]}}) {
        switch (design.borderType) {
            case BorderType::miter:
                line(a, c);
                break;
            case BorderType::block:
                line(b, c);
                [[fallthrough]];
            case BorderType::noCorners:
                // drawFrame() draws the inner edge only between 6 and 5; this adds the piece out
                // to the end.
                line(d, c);
                break;
            case BorderType::corner:
                line(addDistanceToLine(a, b, leg), addDistanceToLine(d, c, leg));
                line(addDistanceToLine(a, d, leg), addDistanceToLine(b, c, leg));
        }
    }
}

void addLines(const std::vector<MyPoint>& path, std::vector<platform::Line>& lines) {
    for (std::size_t i = 1; i < path.size(); ++i)
        if (!isPenUp(path[i - 1]) && !isPenUp(path[i]))
            lines.push_back({path[i - 1].x, path[i - 1].y, path[i].x, path[i].y});
}

void drawPath(Picture& picture, const std::vector<MyPoint>& path, int colour) {
    plotPointArray(picture, path, {.colour = colour});
}

float markerRadius(const Picture& picture) {
    return static_cast<float>(2.5 * markUnit(picture));
}

}  // namespace

ExtentsTracker getBorderEnvelope(const BorderObj& border) {
    ExtentsTracker box = border.design.bLines.getBorderExtents();
    // An empty layout has no extents to add; the strip alone then makes the box.
    if (border.layout().isEmpty()) return box;
    const auto [left, top, right, bottom] = border.layout().extents.GetExtents();
    box.updateExtents(left, top);
    box.updateExtents(right, bottom);
    return box;
}

void frameAbout(Picture& picture, const ExtentsTracker& box, double room) {
    if (picture.width() <= 0 || picture.height() <= 0) return;
    // Inches per unit of the picture. The larger ratio wins, so the whole box fits: 10 by 2 inches
    // on 400 by 100 with room 1.5 gives 0.025 * 1.5 = 0.0375, which puts 15 by 3.75 inches in
    // sight. The tiny third value keeps the scale above zero for a box without size.
    const double unit =
        room * std::max({box.getWidth() / picture.width(), box.getHeight() / picture.height(), 1e-7});
    const double width = unit * picture.width(), height = unit * picture.height();
    const MyPoint middle = box.getCenterPoint();
    picture.setScale({middle.x - width / 2, middle.y - height / 2, width, height});
    picture.isSmooth = true;
}

void drawOutline(Picture& picture, const StripPoints& strip, int width) {
    drawFrame(picture, strip, plotColours::guide, width);
}

void drawBorderLines(Picture& picture, const BorderDesign& design) {
    const StripPoints margins = design.bLines.getMargins();
    drawFrame(picture, margins, plotColours::lightGrey, 1);
    drawOutline(picture, design.bLines.getBorder(), 2);
    drawDivisions(picture, design, margins);
    for (const BorderSide side : bothSides) {
        if (!isPlace(design.userEdge[side])) continue;
        const auto on = [x = design.userEdge[side].x](MyPoint from, MyPoint to) {
            return borders::meet({x, 1}, {x, 2}, from, to);
        };
        // An upright line at the limit's x, cut off where it meets the outer and the inner margin.
        drawLine(picture, on(margins[0], margins[3]), on(margins[7], margins[4]),
                 side == BorderSide::left ? plotColours::green : plotColours::red, 2);
    }
}

void drawPatterns(Picture& picture, const BorderLayout& layout) {
    std::size_t points = 0;
    for (const auto& part : layout.parts)
        points += part.points.size();
    // The parts go out in one call. The count of points is room enough, as a path has fewer lines
    // than points. The gaps follow, so they lie on top.
    std::vector<platform::Line> lines;
    lines.reserve(points);
    for (const auto& part : layout.parts)
        addLines(part.points, lines);
    drawManyLines(picture, lines, {plotColours::blue, plotColours::blue});
    for (const auto& gap : layout.gaps)
        plotPointArray(picture, gap.points, {.colour = plotColours::sewn, .drawWidth = 2});
}

void drawTruncations(Picture& picture, const BorderLayout& layout) {
    for (const auto& part : layout.parts)
        for (const auto& piece : part.cutOff)
            plotPointArray(picture, piece, {.colour = plotColours::outside, .drawWidth = 3});
}

void sewAlignDraw(Picture& picture, const BorderDesign& design) {
    const GapManager& gaps = design.gapManager;
    for (const BorderSide side : bothSides) {
        const SewAlignment& align = design.sewAlign[side];
        if (!align.isSet()) continue;
        // The left end belongs to the first gap and the right end to the last, whatever their
        // number. The handle shows only for a spline; with another kind of line just the end point
        // is drawn.
        const GapBlock& gap = gaps.gap(side == BorderSide::left ? 0 : gaps.count() - 1);
        if (align.hasHandle() && gap.linetype == GapSettings::spline) {
            drawLine(picture, align.getEndPoint(), align.getHandle(), plotColours::grey);
            align.getHandle().plotMe(picture, plotColours::green, "square", markerRadius(picture) / 2, true);
        }
        align.getEndPoint().plotMe(picture, plotColours::green, "circle", markerRadius(picture) * 0.7F, true);
    }
}

void drawGapSelectors(Picture& picture, const BorderObj& border) {
    const auto& gaps = border.layout().gaps;
    picture.drawWidth = 2;
    picture.fillStyle = platform::FillStyle::solid;
    for (int i = 0; i < std::ssize(gaps); ++i) {
        picture.fillColour =
            border.design.gapManager.gap(i).selected ? plotColours::guide : plotColours::ground;
        picture.drawCircle(gaps[i].marker.x, gaps[i].marker.y, markerRadius(picture), plotColours::guide);
    }
    picture.fillStyle = platform::FillStyle::transparent;
    picture.drawWidth = 1;
}

float gapReach(const Picture& picture) {
    // 3.6 times the marker's radius of 2.5, so a finger may miss the circle and still hit.
    return static_cast<float>(9 * markUnit(picture));
}

void plotCornerEditPattern(Picture& picture, const BorderObj& border, BorderSide side) {
    const auto& parts = border.layout().parts;
    const bool isLeft = side == BorderSide::left;
    const StripPoints& strip = border.design.bLines.getBorder();
    std::vector<MyPoint> inSight{strip[isLeft ? 0 : 3], strip[isLeft ? 6 : 5]};
    const auto* corner = parts.empty() ? nullptr : isLeft ? &parts.front() : &parts.back();
    if (corner) inSight.insert(inSight.end(), corner->block.begin(), corner->block.end());
    frameAbout(picture, ExtentsTracker::of(inSight), 1.5);
    drawBorderLines(picture, border.design);
    if (!corner) return;
    // With two parts the neighbour would be the other corner, and with one it would lie outside
    // the list.
    if (parts.size() > 2)
        drawPath(picture, (isLeft ? corner + 1 : corner - 1)->points, plotColours::areaEdge);
    plotPointArray(picture, corner->block, {.colour = plotColours::trim, .close = true});
    drawPath(picture, corner->points, plotColours::blue);
    if (corner->points.empty()) return;
    drawEndPoint(picture, corner->points.front(), plotColours::green, 2, false);
    drawEndSquare(picture, corner->points.back(), plotColours::red, 2);
}

void PlotPattern(Picture& picture, const std::vector<MyPoint>& points, std::span<const MyPoint> envelope) {
    if (points.empty()) return;
    // The pattern alone sets the scale, so a larger envelope may run out of sight.
    frameAbout(picture, ExtentsTracker::of(points), 1.15);
    plotPointArray(picture, envelope, {.colour = plotColours::grey, .close = true});
    drawPath(picture, points, plotColours::blue);
}

}  // namespace borderDrawing
