/*
 * Turns a design, its string of parts and its patterns into placed paths, the lines across the
 * gaps, and the box around them. Blocks works out the margin lines and corners once and hands them
 * to the FrameChain, whose links say between which fractions of the strip each part lies. layOut
 * walks those links from left to right, gives each part its block and cut path, and sets the gap
 * markers between them. The gap lines follow only when all parts have their paths, and the
 * measuring comes last. doAutoFill tries out numbers of fills on the same chain without plotting
 * anything.
 */
#include "borders/design/BorderLayout.h"

#include "borders/design/cornerPlacement.h"
#include "borders/design/endBlocks.h"
#include "borders/frames/FrameChain.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>

using MyMath::getNewSegmentByPercent;

// A distance equal to the reach still counts, and of equally near markers the first wins. An empty
// layout has no gaps, so it answers -1.
int BorderLayout::whichGap(MyPoint place, float reach) const {
    const auto away = [&](const Gap& gap) { return borders::distance(gap.marker, place); };
    const auto nearest = std::ranges::min_element(gaps, {}, away);
    return nearest != gaps.end() && away(*nearest) <= reach ? static_cast<int>(nearest - gaps.begin()) : -1;
}

namespace borders {

namespace {

using Points = BorderLayout::Points;

/// The margin area with its corners, between which the other parts get their blocks.
class Blocks {
  public:
    Blocks(const BorderDesign& itsDesign, const PatternSlots& itsPatterns);

    Points cornerBlock(BorderSide side, const BorderParts& parts) const;
    Points makeBorderBlock(FrameChain::Link link, char letter, char verticalLetter) const;

    FrameChain chain;

  private:
    std::pair<MyPoint, MyPoint> across(float fraction) const;

    const BorderDesign& design;
    const PatternSlots& patterns;
    // Points 0 to 3 run along the outer margin line from left to right, and 7 to 4 along the inner
    // one, so that 7 - i faces i.
    StripPoints margins;
    Sided<PlacedCorner> corners;
    // Where the edges of L-shaped corners meet the margin lines.
    Sided<MyPoint> outerJoin, innerJoin;
};

Blocks::Blocks(const BorderDesign& itsDesign, const PatternSlots& itsPatterns)
    : design(itsDesign), patterns(itsPatterns), margins(design.bLines.getMargins()) {
    chain.fill = FramePattern(patterns.fill.pattern());
    chain.middle = FramePattern(patterns.center.pattern());
    chain.borderType = design.borderType;
    chain.marginPoints = margins;
    // Plain corners end at the upright edges 1-6 and 2-5 and have no envelope; placeCorner
    // replaces them for L-shaped ones.
    corners = {{{}, margins[1], margins[6]}, {{}, margins[2], margins[5]}};
    const float length = distance(margins[0], margins[3]), width = margins[3].x - margins[0].x;
    for (const BorderSide side : bothSides) {
        PlacedCorner& corner = corners[side];
        if (design.borderType == BorderType::corner && design.hasCorners())
            corner = placeCorner(design, side, margins, patterns.corner.pattern());
        outerJoin[side] = meet(corner.edgeOuter, corner.edgeInner, margins[0], margins[3]);
        innerJoin[side] = meet(corner.edgeOuter, corner.edgeInner, margins[7], margins[4]);
        // A strip without width has no fractions: the divisions below would fail, so the chain
        // keeps its defaults.
        if (!(width > 0)) continue;
        // Along the margin line: a corner's own edge may begin well off it.
        chain.cornerSpace[side] = distance(margins[0], outerJoin[side]) / length;
        if (isPlace(design.userEdge[side]))
            chain.edgeOverRide[side] = (design.userEdge[side].x - margins[0].x) / width;
    }
}

// The parts matter only for end blocks; an L-shaped corner was placed in the constructor already.
Points Blocks::cornerBlock(BorderSide side, const BorderParts& parts) const {
    if (design.borderType == BorderType::corner) return corners[side].envelope;
    return makeEndBlock(design, side, margins, parts, patterns);
}

/// From the outer to the inner margin line.
std::pair<MyPoint, MyPoint> Blocks::across(float fraction) const {
    // Fractions of a block border count between its corner blocks, from point 1 to 2; those of
    // other borders count over the whole line, from 0 to 3.
    const std::size_t left = design.borderType == BorderType::block ? 1 : 0, right = 3 - left;
    const MyPoint outer = getNewSegmentByPercent(margins[left], margins[right], fraction);
    // When both joins fall on one point there is no span to divide by, and the inner point is
    // taken at the same fraction as the outer.
    const float span = distance(outerJoin.left, outerJoin.right);
    if (design.borderType != BorderType::corner || span == 0)
        return {outer, getNewSegmentByPercent(margins[7 - left], margins[7 - right], fraction)};
    // Between L-shaped corners the blocks lean as the corners' edges do.
    const float between = std::copysign(distance(outer, outerJoin.left), outer.x - outerJoin.left.x) / span;
    // The place between the outer joins is carried over to the inner ones. With joins at x 3 and
    // 17 on a level line, an outer point at 10 gives 7 / 14 = 0.5, the middle of the inner joins.
    // The sign keeps points left of the left join on their side.
    return {outer, getNewSegmentByPercent(innerJoin.left, innerJoin.right, between)};
}

Points Blocks::makeBorderBlock(FrameChain::Link link, char letter, char verticalLetter) const {
    if (isFlipped(letter)) std::swap(link.start, link.end);
    const auto [outerStart, innerStart] = across(link.start);
    const auto [outerEnd, innerEnd] = across(link.end);
    if (isFlipped(verticalLetter)) return {innerStart, innerEnd, outerEnd, outerStart};
    return {outerStart, outerEnd, innerEnd, innerStart};
}

/// Gives a part that has its block its path. Answers from where to where in x it runs when it is not cut.
std::pair<float, float> plotBorderPart(BorderLayout::Part& part, PolygonPlacement& placement, int leftCut,
                                       int rightCut) {
    // Both ends are taken from the uncut path, so that gap markers stay where they are when a cut
    // changes. Keep these calls ahead of the cutting below, which is given no block.
    const MyPoint first = placement.getSinglePlacedPoint("1", part.block);
    const MyPoint last = placement.getSinglePlacedPoint("LAST", part.block);
    // Cuts are counted by side, but the path by its own direction. A reversed part with a left cut
    // of 2 and a right cut of 0 loses 2 at its end.
    const int start = part.isReversed ? rightCut : leftCut, end = part.isReversed ? leftCut : rightCut;
    part.points = placement.truncateAndTransformPoints(start, end);
    if (start > 0) part.cutOff.push_back(placement.getStartTruncPoints(start));
    if (end > 0) part.cutOff.push_back(placement.getEndTruncPoints(end));
    return {std::min(first.x, last.x), std::max(first.x, last.x)};
}

// Answers the outermost point on that side and the one next to it further in. A path cut down to
// fewer than two points has no end to offer.
GapEnd endOf(const BorderLayout::Part& part, BorderSide side) {
    const Points& path = part.points;
    if (path.size() < 2) return {};
    if ((side == BorderSide::left) != part.isReversed) return {path[0], path[1]};
    return {path.back(), path[path.size() - 2]};
}

// Gap i lies between parts i - 1 and i. The first and last have a part on one side only and take
// the sewing's begin or end from sewAlign on the other.
void plotBorderGaps(BorderLayout& layout, const BorderDesign& design, float gapSize) {
    for (std::size_t i = 0; i < layout.gaps.size(); ++i) {
        const GapEnd left =
            i == 0 ? design.sewAlign.left.getPoints() : endOf(layout.parts[i - 1], BorderSide::right);
        const GapEnd right = i == layout.parts.size() ? design.sewAlign.right.getPoints()
                                                      : endOf(layout.parts[i], BorderSide::left);
        layout.gaps[i].points = design.gapManager.gap(static_cast<int>(i)).plotGap({left, right}, gapSize);
    }
}

// Pen-up marks in a path are no places and would spoil the box. What was cut off is not sewn and
// does not count.
void measure(BorderLayout& layout) {
    MyPoint least{noMinimum, noMinimum}, most{penUp, penUp};
    const auto widen = [&](const Points& path) {
        for (const MyPoint point : path) {
            if (isPenUp(point)) continue;
            least = {std::min(least.x, point.x), std::min(least.y, point.y)};
            most = {std::max(most.x, point.x), std::max(most.y, point.y)};
        }
    };
    for (const auto& part : layout.parts)
        widen(part.points);
    for (const auto& gap : layout.gaps)
        widen(gap.points);
    layout.extents.setExtents(least.x, least.y, most.x, most.y);
}

}  // namespace

// Only spaced parts tell when they overflow, so the trials are spaced from the corners.
int doAutoFill(const BorderDesign& design, const PatternSlots& patterns) {
    const Blocks blocks(design, patterns);
    const auto chainOf = [&](int repeats, std::string_view joinCode) {
        const BorderParts parts = design.makeBorderString(repeats);
        return blocks.chain.makeFrameChain(parts.borderString, parts.verticalFlips, joinCode);
    };
    // Only the first join is replaced, so the join code must have at least one letter.
    const std::string trialCode = 'S' + design.joinCode.substr(1);
    // Halving keeps `fits` at a number that has room, or 0, and `overflows` at one that has none,
    // or one past the limit. If the limit were 15 and five fills had room, it would try 8, 4, 6
    // and 5, and stop at 5 and 6.
    int fits = 0, overflows = BorderDesign::mostRepeats + 1;
    while (overflows - fits > 1) {
        const int repeats = (fits + overflows) / 2;
        (chainOf(repeats, trialCode).fullFlag ? overflows : fits) = repeats;
    }
    // At least one fill is answered even if none has room, and never more than the limit.
    if (fits == 0 || fits == BorderDesign::mostRepeats) return std::max(fits, 1);
    // Spaced fills cannot shrink; joined ones take the number that stretches them less.
    if (chainOf(overflows, design.joinCode).isSpaced) return fits;
    const auto misfit = [&](int repeats) { return std::fabs(chainOf(repeats, trialCode).fillDelta); };
    // If five fills are off by 0.3 and six by 0.2, six are taken; a tie also goes to the larger
    // number.
    return misfit(overflows) <= misfit(fits) ? overflows : fits;
}

BorderLayout layOut(const BorderDesign& asked, const BorderParts& parts, PatternSlots& patterns) {
    // Where only one corner could be joined by its ends, neither is, nor the fills beside them.
    BorderDesign design = asked;
    // This changes the local copy only, so the design keeps the join that was asked for.
    char& cornerJoin = design.joinCode[BorderDesign::CornerToBorder];
    if (cornerJoin == 'E' && design.borderType == BorderType::block && design.hasCorners() &&
        !areCornersJoinable(parts, patterns))
        cornerJoin = 'W';
    Blocks blocks(design, patterns);
    // A number that was entered may mean them to overlap.
    blocks.chain.squeezes = design.autoFill && !design.fillPatternFileName.empty();
    const auto links =
        blocks.chain.makeFrameChain(parts.borderString, parts.verticalFlips, design.joinCode).links;
    BorderLayout layout;
    if (links.empty()) return layout;

    const StripPoints &strip = design.bLines.getBorder(), &margins = blocks.chain.marginPoints;
    // Right end of the part before, or the start of the margin. The lambda reads it by reference,
    // so it may move on only after addGap.
    float leftGapEdge = margins[0].x;
    const auto addGap = [&](float rightEdge) {
        // Between a part that ends at x 6 and one that begins at 7 the marker stands at 6.5, at
        // the height of the strip's outer edge there.
        const float x = (leftGapEdge + rightEdge) / 2;
        layout.gaps.push_back(
            {{},
             MyMath::toPoint(x, MyMath::interpolateY(x, strip[0].x, strip[3].x, strip[0].y, strip[3].y))});
    };
    for (int i = 0; i < std::ssize(links); ++i) {
        const char letter = parts.letters[i];
        BorderLayout::Part& part = layout.parts.emplace_back();
        part.kind = PatternSlots::kindOfPart(letter);
        part.isReversed = isFlipped(letter);
        if (part.kind == PatternKind::corner) {
            const BorderSide side = i == 0 ? BorderSide::left : BorderSide::right;
            // An L-shaped corner takes its direction from the design, not from its letter.
            if (design.borderType == BorderType::corner) part.isReversed = design.cornerFlip[side];
            part.block = blocks.cornerBlock(side, parts);
        } else {
            part.block = blocks.makeBorderBlock(links[i], letter, parts.verticalFlips[i]);
        }
        // Gap i stands before part i and cuts its left end with its right truncation; gap i + 1
        // cuts the right end with its left one.
        const auto [from, to] =
            plotBorderPart(part, patterns[part.kind].placement, design.gapManager.gap(i).truncation.right,
                           design.gapManager.gap(i + 1).truncation.left);
        addGap(from);
        leftGapEdge = to;
    }
    addGap(margins[3].x);
    plotBorderGaps(layout, design, endHeight(margins));
    measure(layout);
    return layout;
}

}  // namespace borders
