/*
 * Fits a pattern drawn between two four-cornered boxes to boxes whose corners can be moved. load
 * keeps each pattern point as a place in one of the nine cells that the design's boxes make, and
 * comes before initPlacement, which scales those boxes into the safe area. movePoint then shifts
 * the corners in touchPts, the outer box at 0 to 3 and the inner at 4 to 7, both clockwise from
 * the top left, and has the margin boxes made anew. placePattern puts the points into the cells of
 * the margin boxes, not of the touch points.
 */
#include "borders/fullBorder/FullBorderPlacement.h"

#include "geometry/lines/perpendiculars.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/shapes/marginLines.h"
#include "pattern/plot/plotDisplay.h"
#include "ui/MyColors.h"

#include <algorithm>

using borders::meet;
using MyMath::VSub;

namespace {

using Box = fullBorder::Box;

// What stays between outer corners, between inner ones, and between partners.
constexpr float outerSpan = 1, innerSpan = 0.5F, leastBand = 0.25F;

/// Each edge of a box as an axis, and its corners from the smaller to the larger value.
struct Edge {
    float MyPoint::*axis;
    int low, high;
};
constexpr Edge edges[] = {{&MyPoint::x, 0, 1}, {&MyPoint::x, 3, 2}, {&MyPoint::y, 0, 3}, {&MyPoint::y, 1, 2}};

/// Outwards by a margin. Nothing when an edge then runs backwards.
std::optional<Box> grown(const Box& box, float margin) {
    if (margin == 0) return box;
    // The diagonals tell which way round the corners run; the sign follows, so that a positive
    // margin leads outwards in both cases.
    const bool isClockwise = MyMath::CrossProduct(VSub(box[2], box[0]), VSub(box[3], box[1])) >= 0;
    const auto corners = PointListUtils::pointListToArray(MyMath::makeMarginLines(
        PointListUtils::pointArrayToList({box.begin(), box.end()}), isClockwise ? margin : -margin));
    if (corners.size() < box.size()) return std::nullopt;
    // An edge that shrinks to nothing counts as backwards too: one from 4 to 10 drawn in by 3 at
    // both ends has length 0.
    for (const auto& [axis, low, high] : edges)
        if ((corners[high].*axis - corners[low].*axis) * (box[high].*axis - box[low].*axis) <= 0)
            return std::nullopt;
    return Box{corners[0], corners[1], corners[2], corners[3]};
}

/// The crossings of the grid, row by row: the outer box, cut by the lines of the inner one.
std::array<MyPoint, 16> makePlacedCells(const Box& o, const Box& i) {
    // Four crossings make a row, so the inner corners are at 5, 6, 10 and 9. Neighbouring cells
    // share their crossings, which keeps the pattern connected where it passes from one to the
    // next.
    return {o[0],
            meet(o[0], o[1], i[3], i[0]),
            meet(o[0], o[1], i[1], i[2]),
            o[1],
            meet(o[0], o[3], i[0], i[1]),
            i[0],
            i[1],
            meet(i[0], i[1], o[1], o[2]),
            meet(o[0], o[3], i[3], i[2]),
            i[3],
            i[2],
            meet(i[2], i[3], o[1], o[2]),
            o[3],
            meet(o[2], o[3], i[0], i[3]),
            meet(i[1], i[2], o[2], o[3]),
            o[2]};
}

/// Which of the three stretches between four lines a value lies in, and how far along it.
std::pair<int, float> placeAmong(float value, const std::array<float, 4>& lines) {
    // A value on a line belongs to the stretch before it, and one beyond the outer lines to the
    // nearest stretch, with a fraction below 0 or above 1. Among 0, 2, 8 and 10, the value 5 gives
    // stretch 1 and 0.5, and 11 gives stretch 2 and 1.5.
    const int stretch = value > lines[2] ? 2 : value > lines[1] ? 1 : 0;
    const float size = std::fabs(lines[stretch + 1] - lines[stretch]);
    return {stretch, size == 0 ? 0 : MyMath::toSingle((double{value} - lines[stretch]) / size)};
}

}  // namespace

void FullBorderPlacement::load(const fullBorder& design) {
    const Box &outer = design.outerBox, &inner = design.innerBox;
    std::ranges::copy(inner, std::ranges::copy(outer, designBoxPts.begin()).out);
    patternPts.clear();
    patternPts.reserve(design.patData.size());
    for (const MyPoint point : design.patData) {
        const auto [column, across] = placeAmong(point.x, {outer[0].x, inner[0].x, inner[1].x, outer[1].x});
        const auto [row, down] = placeAmong(point.y, {outer[0].y, inner[0].y, inner[3].y, outer[3].y});
        // Breaks stay in the list, so that the lines are still parted when the pattern is placed.
        // Cells count from 0 to 8, row by row.
        patternPts.push_back({isPenUp(point) ? breakPoint : MyPoint{across, down}, column + 3 * row});
    }
}

void FullBorderPlacement::initPlacement(MyPoint size) {
    const auto& d = designBoxPts;
    const float width = d[1].x - d[0].x, height = d[3].y - d[0].y;
    const MyPoint centre = MyMath::averagePoints(d[0], d[2]);
    const MyPoint areaCentre{sewingValues::state.safeAreaWidth / 2, sewingValues::state.safeAreaHeight / 2};
    // Both boxes are scaled about the outer one's centre by the same factors: a design 5 wide
    // placed at size 10 doubles its distances. A side without extent is not scaled.
    for (std::size_t i = 0; i < d.size(); ++i)
        touchPts[i] = MyMath::addPoints(
            areaCentre,
            VSub(d[i], centre).scaled(width > 0 ? size.x / width : 1, height > 0 ? size.y / height : 1));
    wasMoved = {};
    // Without a master box, the next movePoint carries the whole frame again.
    masterBox.reset();
    setMargins({});
}

// The corners

bool FullBorderPlacement::isSelected(int corner) const {
    // An outer corner counts under every selection but inner, an inner one under every selection
    // but outer.
    return borderSel != (corner < 4 ? Selection::inner : Selection::outer);
}

// The first corner within reach is taken, so outer corners go before inner ones. The -1 for no
// corner can be passed to movePoint, which then does nothing.
int FullBorderPlacement::isItMe(MyPoint place, float reach) const {
    for (int corner = 0; corner < std::ssize(touchPts); ++corner)
        if (isSelected(corner) && borders::distance(place, touchPts[corner]) <= reach) return corner;
    return -1;
}

void FullBorderPlacement::movePoint(int corner, MyPoint carriage) {
    if (corner < 0) return;
    const MyPoint offset = VSub(carriage, touchPts[corner]);
    const Selection box = corner < 4 ? Selection::outer : Selection::inner;
    // The first move after initPlacement shifts all eight points alike, and the box of the corner
    // that was moved becomes the master until the next initPlacement.
    if (!masterBox) {
        masterBox = box;
        for (MyPoint& point : touchPts)
            point = MyMath::addPoints(point, offset);
        fitIntoSafeArea();
    } else if (box == masterBox) {
        // The master corner goes first, because its partner's limits are read from where it has
        // come to lie. The partner is given the full offset, even if the master was stopped short.
        moveCorner(corner, offset, Role::master);
        moveCorner((corner + 4) % 8, offset, Role::slave);
    } else {
        moveCorner(corner, offset, Role::slave);
    }
    wasMoved[corner] = true;
    // The margins go where the frame has become too small for them.
    setMargins(makeMarginBox(margins) ? margins : Margins());
}

void FullBorderPlacement::moveCorner(int corner, MyPoint offset, Role role) {
    const auto& p = touchPts;
    const float w = sewingValues::state.safeAreaWidth, h = sewingValues::state.safeAreaHeight;
    constexpr float o = outerSpan, i = innerSpan, b = leastBand;
    struct Limits {
        float left, top, right, bottom;
    };
    const Limits asMaster[] = {{0, 0, p[1].x - o, p[3].y - o},         {p[0].x + o, 0, w, p[3].y - o},
                               {p[0].x + o, p[1].y + o, w, h},         {0, p[0].y + o, p[2].x - o, h},
                               {b, b, p[5].x - i, p[7].y - i},         {p[4].x + i, b, w - b, p[6].y - i},
                               {p[7].x + i, p[4].y + i, w - b, h - b}, {b, p[4].y + i, p[6].x - i, h - b}};
    // A slave is held a band away from its partner. Outer corners need no span of their own here:
    // inner ones at least 0.5 apart with a band of 0.25 on both sides already make 1.
    const Limits asSlave[] = {{0, 0, p[4].x - b, p[4].y - b},
                              {p[5].x + b, 0, w, p[5].y - b},
                              {p[6].x + b, p[6].y + b, w, h},
                              {0, p[7].y + b, p[7].x - b, h},
                              {p[0].x + b, p[0].y + b, p[5].x - i, p[7].y - i},
                              {p[4].x + i, p[1].y + b, p[1].x - b, p[6].y - i},
                              {p[7].x + i, p[5].y + i, p[2].x - b, p[2].y - b},
                              {p[3].x + b, p[0].y + i, p[6].x - i, p[3].y - b}};
    const Limits limits = (role == Role::master ? asMaster : asSlave)[corner];
    const MyPoint wanted = MyMath::addPoints(p[corner], offset);
    // The right and bottom limits are applied last, so they win where limits cross.
    touchPts[corner] = {std::min(std::max(wanted.x, limits.left), limits.right),
                        std::min(std::max(wanted.y, limits.top), limits.bottom)};
}

void FullBorderPlacement::fitIntoSafeArea() {
    const MyPoint area{sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
    for (const auto& [axis, low, high] : edges) {
        float &start = touchPts[low].*axis, &end = touchPts[high].*axis;
        start = std::max(start, 0.0F);
        // A box mostly outside is cut down to the least span, then pushed back: in an area of 12,
        // an edge from 11.5 to 14 is cut to 12, kept 1 long by going to 12.5, and shifted to 11.
        end = std::max(std::min(end, area.*axis), start + outerSpan);
        const float excess = std::max(end - area.*axis, 0.0F);
        start -= excess;
        end -= excess;

        float &innerStart = touchPts[low + 4].*axis, &innerEnd = touchPts[high + 4].*axis;
        innerStart = std::max(innerStart, start + leastBand);
        innerEnd = std::min(innerEnd, end - leastBand);
        // An inner edge squeezed too short takes all the room between the bands, which is 0.5 even
        // in an outer edge of length 1.
        if (innerEnd - innerStart >= innerSpan) continue;
        innerStart = start + leastBand;
        innerEnd = end - leastBand;
    }
}

// Margins

std::optional<std::pair<Box, Box>> FullBorderPlacement::makeMarginBox(Margins wanted) const {
    // Positive margins widen the band on both sides, since the inner box grows by the negated
    // value.
    const auto outer = grown(outerBox(), wanted.outer), inner = grown(innerBox(), -wanted.inner);
    if (!outer || !inner) return std::nullopt;
    const auto hasNoBand = [&](const Edge& edge) {
        return (*inner)[edge.low].*edge.axis <= (*outer)[edge.low].*edge.axis ||
               (*inner)[edge.high].*edge.axis >= (*outer)[edge.high].*edge.axis;
    };
    // Only a negative sum narrows the band: margins of -0.2 and -0.1 use up a band of 0.25, while
    // 0.1 and -0.1 move both its edges alike.
    if (wanted.inner + wanted.outer < 0 && std::ranges::any_of(edges, hasNoBand)) return std::nullopt;
    return std::pair(*outer, *inner);
}

void FullBorderPlacement::setMargins(Margins wanted) {
    const auto boxes = makeMarginBox(wanted);
    // Margins that do not fit are ignored, and the earlier margins and boxes stay.
    if (!boxes) return;
    margins = wanted;
    std::tie(outerMarginPts, innerMarginPts) = *boxes;
}

// The result

FullBorderPlacement::Path FullBorderPlacement::placePattern() const {
    using MyMath::getNewSegmentByPercent;
    const auto grid = makePlacedCells(outerMarginPts, innerMarginPts);
    Path placed;
    placed.reserve(patternPts.size());
    for (const auto& [within, cell] : patternPts) {
        // There are three cells but four crossings to a row, so each row skips one: cell 4 starts
        // at crossing 5, cell 8 at 10.
        const MyPoint* const corner = &grid[cell + cell / 3];
        // The point is found along the cell's top and bottom edges first, then between those two,
        // so it follows cells that are not rectangular.
        placed.push_back(isPenUp(within)
                             ? breakPoint
                             : getNewSegmentByPercent(getNewSegmentByPercent(corner[0], corner[1], within.x),
                                                      getNewSegmentByPercent(corner[4], corner[5], within.x),
                                                      within.y));
    }
    return placed;
}

FullBorderPlacement::Path FullBorderPlacement::getBoxLines() const {
    const auto& p = touchPts;
    return {p[0], p[1], p[2], p[3], p[0], breakPoint, p[4], p[5], p[6], p[7], p[4]};
}

void FullBorderPlacement::plotPlacementLines(platform::Picture& picture) const {
    using PointListUtils::plotPointArray;
    for (const int first : {0, 4}) {
        const bool isInHand = isSelected(first);
        plotPointArray(picture, first == 0 ? outerMarginPts : innerMarginPts,
                       {.colour = plotColours::grey, .close = true});
        plotPointArray(picture, first == 0 ? outerBox() : innerBox(),
                       {.colour = isInHand ? plotColours::guide : plotColours::grey,
                        .drawWidth = isInHand ? 2 : 1,
                        .close = true});
    }
}

void FullBorderPlacement::plotTouchPoints(platform::Picture& picture, float radius) const {
    picture.fillStyle = platform::FillStyle::solid;
    for (int corner = 0; corner < std::ssize(touchPts); ++corner) {
        // Only the corner that was itself moved is marked, not the partner that went with it.
        picture.fillColour = wasMoved[corner] ? MyColors::touchPointON() : MyColors::touchPointOFF();
        if (isSelected(corner))
            picture.drawCircle(touchPts[corner].x, touchPts[corner].y, radius, plotColours::guide);
    }
    picture.fillStyle = platform::FillStyle::transparent;
}
