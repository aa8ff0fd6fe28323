#include "borders/design/cornerPlacement.h"

#include "geometry/lines/perpendiculars.h"

#include <cmath>

namespace borders {

namespace {

// The pattern runs from the side leg to the outer leg of the left corner, and on from the outer leg to the
// side leg of the right one. Flipped, it runs the other way.
bool endsOnSideLeg(const BorderDesign& design, BorderSide side) {
    return (side == BorderSide::left) == design.cornerFlip[side];
}

MyPoint moved(MyPoint start, MyPoint from, MyPoint to, float fraction) {
    return {start.x + fraction * (to.x - from.x), start.y + fraction * (to.y - from.y)};
}

/// One leg of the pattern's L, and where the path leaves it, from the leg's outer line.
struct Leg {
    float length = 0, width = 0, inset = 0;
    /// Where the neighbour's path ends, as a part of the strip's height from its outer edge.
    float join = 0;

    float rest() const { return std::fabs(width - inset); }
};
struct Legs {
    Leg outer, side;
};

Legs getCornerPlacementParms(const BorderDesign& design, BorderSide side, const BorderParts& parts,
                             const PatternSlots& patterns) {
    const auto& l = patterns.corner.placement.getNormalBorderPoints();
    const auto [start, end] = patterns.corner.pattern().getNormalEndPoints();
    Legs legs{{std::fabs(l[1].x - l[0].x), std::fabs(l[2].y - l[1].y), std::fabs(end.y - l[1].y)},
              {std::fabs(l[5].y - l[0].y), std::fabs(l[4].x - l[5].x), std::fabs(start.x - l[5].x)}};
    if (endsOnSideLeg(design, side)) std::swap(legs.outer, legs.side);
    if (parts.letters.size() <= 2) return legs;

    // The side border is taken to be like this one: it meets the corner with its other end.
    const std::size_t next = side == BorderSide::left ? 1 : parts.letters.size() - 2;
    const NormalPattern& neighbour = patterns[PatternSlots::kindOfPart(parts.letters[next])].pattern();
    legs.outer.join = neighbour.getStartYfromBasePercentage();
    legs.side.join = neighbour.getEndYfromBasePercentage();
    if ((side == BorderSide::left) == isFlipped(parts.letters[next]))
        std::swap(legs.outer.join, legs.side.join);
    if (isFlipped(parts.verticalFlips[next])) {
        legs.outer.join = 1 - legs.outer.join;
        legs.side.join = 1 - legs.side.join;
    }
    return legs;
}

/// From the pattern's units to heights of the strip.
float scaleFor(CornerFit fit, const Legs& legs, float stripHeight) {
    const auto scaleOf = [&](const Leg& leg) {
        const auto [room, size] = fit == CornerFit::joinedOuter   ? std::pair(leg.join, leg.inset)
                                  : fit == CornerFit::joinedInner ? std::pair(1 - leg.join, leg.rest())
                                                                  : std::pair(1.0F, leg.width);
        return size == 0 ? room * stripHeight : room * stripHeight / size;
    };
    return std::min(scaleOf(legs.outer), scaleOf(legs.side)) / stripHeight;
}

float offsetOf(CornerFit fit, const Leg& leg, float scale) {
    if (fit == CornerFit::spacedOuter) return 0;
    return fit == CornerFit::spacedInner ? 1 - leg.width * scale : leg.join - leg.inset * scale;
}

}  // namespace

PlacedCorner placeCorner(const BorderDesign& design, BorderSide side, const StripPoints& margins,
                         const NormalPattern& corner) {
    // The corner square: a is the strip's outer corner, b lies along the strip from it and d across it.
    const bool isLeft = side == BorderSide::left;
    const MyPoint a = margins[isLeft ? 0 : 3], b = margins[isLeft ? 1 : 2];
    const MyPoint c = margins[isLeft ? 6 : 5], d = margins[isLeft ? 7 : 4];
    using Line = std::pair<MyPoint, MyPoint>;
    const auto along = [&](float across) { return Line{moved(a, a, d, across), moved(b, b, c, across)}; };
    const auto down = [&](float inwards) { return Line{moved(a, a, b, inwards), moved(d, d, c, inwards)}; };
    const auto crossing = [](const Line& one, const Line& other) {
        return meet(one.first, one.second, other.first, other.second);
    };
    const auto endOf = [](MyPoint start, const Line& line, float length) {
        return moved(start, line.first, line.second, length);
    };

    const CornerParms& parms = design.cornerParms[side];
    const Line outerOutside = along(parms.acrossOffset),
               outerInside = along(parms.acrossOffset + parms.outerLegWidth);
    const Line sideOutside = down(parms.alongOffset),
               sideInside = down(parms.alongOffset + parms.sideLegWidth);
    const MyPoint tip = crossing(sideOutside, outerOutside), innerStart = crossing(sideOutside, outerInside);
    PlacedCorner placed;
    placed.edgeOuter = endOf(tip, outerOutside, parms.outerLegLength);
    placed.edgeInner = endOf(innerStart, outerInside, parms.outerLegLength);
    placed.envelope = {tip,
                       placed.edgeOuter,
                       placed.edgeInner,
                       crossing(outerInside, sideInside),
                       endOf(crossing(outerOutside, sideInside), sideInside, parms.sideLegLength),
                       endOf(tip, sideOutside, parms.sideLegLength)};
    if (endsOnSideLeg(design, side)) std::reverse(placed.envelope.begin() + 1, placed.envelope.end());

    if (design.joinCode[BorderDesign::CornerToBorder] == 'E') {
        const auto ends = corner.getCornerEndPointPercents();
        const float reach = endsOnSideLeg(design, side) ? ends.start : ends.end;
        placed.edgeOuter = MyMath::getNewSegmentByPercent(tip, placed.edgeOuter, reach);
        placed.edgeInner = MyMath::getNewSegmentByPercent(innerStart, placed.edgeInner, reach);
    }
    return placed;
}

FittedCorners makeCornerParms(CornerFit fit, const BorderDesign& design, const BorderParts& parts,
                              const PatternSlots& patterns) {
    const float height = endHeight(design.bLines.getAvgMarginAry());
    if (!(height > 0) || patterns.corner.placement.getNormalBorderPoints().size() != 6) return {};
    // The left corner sets the size of both.
    const float scale =
        scaleFor(fit, getCornerPlacementParms(design, BorderSide::left, parts, patterns), height);
    FittedCorners fitted{scale * height, {}};
    for (const BorderSide side : bothSides) {
        const Legs legs = getCornerPlacementParms(design, side, parts, patterns);
        fitted.parms[side] = {.alongOffset = offsetOf(fit, legs.side, scale),
                              .acrossOffset = offsetOf(fit, legs.outer, scale),
                              .outerLegLength = legs.outer.length * scale,
                              .outerLegWidth = legs.outer.width * scale,
                              .sideLegLength = legs.side.length * scale,
                              .sideLegWidth = legs.side.width * scale};
    }
    return fitted;
}

}  // namespace borders
