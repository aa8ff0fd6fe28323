// How the strip follows one of its handles, and which places it refuses.
#include "borders/strip/borderLines.h"
#include "core/asking/messageBox.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"

using borders::meet;
using MyMath::addDistanceToLine;
using MyMath::getNewSegmentByLength;

namespace {

// Handles come in two fours, so handle % 4 is the guide line they belong to and handle / 4 tells
// corner from skew point. Handle 6 is the skew point of guide 2, which begins in point 5.
constexpr int cornerHandles = 4;
/// Where each guide line begins, and the other end of that point's edge.
constexpr int pointOfGuide[] = {0, 6, 5, 3};
constexpr int facingPoint[] = {3, 5, 6, 0};
/// What the corner handles move of a bare strip.
constexpr int pointOfEnd[] = {0, 7, 4, 3};
/// What a corner square keeps at the least.
constexpr float leastGap = 0.25F;

using Chain = std::array<MyPoint*, 4>;

// Brings the first point of a chain back to the limit and keeps the others in order behind it. `way` is 1 for
// a chain that runs to the right.
void keepInOrder(const Chain& chain, float limit, float way, bool mayCoincide) {
    // Multiplying by `way` lets one comparison serve both directions. With limit 0 and way 1, the
    // x values -2, -1, 0.1, 5 become 0, 0.25, 0.5, 5.
    if ((chain[0]->x - limit) * way < 0) chain[0]->x = limit;
    for (std::size_t i = 1; i < chain.size(); ++i) {
        const float step = (chain[i]->x - chain[i - 1]->x) * way;
        // Only points out of order, or equal ones where that is not allowed, are pushed on. A
        // positive step smaller than leastGap stays as it is.
        if (step < 0 || (step == 0 && !mayCoincide)) chain[i]->x = chain[i - 1]->x + way * leastGap;
    }
}

}  // namespace

// The index is not checked: cornerHandle must be 0 to 3, so callers with a skew handle pass handle
// % 4.
MyPoint borderLines::getPoint(int cornerHandle, bool isBare) const {
    return points[(isBare ? pointOfEnd : pointOfGuide)[cornerHandle]];
}

void borderLines::setBorderPoint(MyPoint place, int handle, const Following& following) {
    // A true answer from the overlap check means that the whole strip has already been shifted, so
    // the handle must not be moved a second time.
    if (handle < 0 || handle >= 2 * cornerHandles || checkBorderOverlap(place, handle, following.isBare))
        return;
    // This comes before the first change to the points, so a refused place leaves the strip as it
    // was.
    if (!checkPlacement(place, handle, following)) {
        TsUtilities::tsMessageBox("", "This placement is not valid, try again.", "OK");
        return;
    }
    // moveEnd sets all eight points and the guides itself, so it needs neither the corner check
    // nor the derived points below.
    if (following.isBare && handle < cornerHandles) return moveEnd(place, handle, following);
    moveHandle(place, handle, following);
    skewCheck(handle, following);
    // Last, because points 1, 2, 4 and 7 are computed from corners and guides that both calls
    // above may move.
    updateDerivedPoints();
}

/// Without a width to keep, the other three stay where they are, unless the strip would have no height there.
void borderLines::moveEnd(MyPoint place, int handle, const Following& following) {
    const bool isOuter = handle == 0 || handle == 3;
    points[pointOfEnd[handle]] = place;
    lastIdx = handle;
    // Both ends are treated, although only one was dragged, so that the strip keeps its width or
    // its least height at the other end too.
    for (const int guide : {0, 3}) {
        // 7 - guide is the inner corner at the same end: 7 for guide 0 and 4 for guide 3.
        MyPoint &outer = points[guide], &inner = points[7 - guide], &skew = skewPoints[guide];
        // The corner on the opposite edge is set at the width along the guide line: from the outer
        // corner towards the skew point, or from the inner corner away from it. The skew point is
        // moved first, since it gives the direction.
        if (following.byWid) {
            if (following.lockVert) skew.x = isOuter ? outer.x : inner.x;
            (isOuter ? inner : outer) = isOuter ? getNewSegmentByLength(outer, skew, following.wid)
                                                : addDistanceToLine(skew, inner, following.wid);
        } else if ((inner.y - outer.y) * inward() < leastGap) {
            (isOuter ? inner : outer).y =
                isOuter ? outer.y + inward() * leastGap : inner.y - inward() * leastGap;
        }
    }
    // The corner squares are as long as the ends are high on average, but take at most a third of
    // the edge so that a middle remains. With a mean height of 10, an edge of 90 gets squares of
    // 10, and one of 24 gets squares of 8.
    const auto toward = [this](int from, int to) {
        return getNewSegmentByLength(
            points[from], points[to],
            std::min(borders::endHeight(points), borders::distance(points[from], points[to]) / 3));
    };
    points[1] = toward(0, 3);
    points[2] = toward(3, 0);
    points[5] = toward(4, 7);
    points[6] = toward(7, 4);
    initSkewPoints();
}

void borderLines::moveHandle(MyPoint place, int handle, const Following& following) {
    const int guide = handle % cornerHandles;
    MyPoint& corner = points[pointOfGuide[guide]];
    if (handle < cornerHandles) {
        corner = place;
        if (following.lockVert) makeUpright({guide});
        lastIdx = handle;
    } else {
        setSkewPoint(place, guide, following.lockVert);
        const MyPoint skew = skewPoints[guide];
        // With upright guides the corner has to follow its skew point, so it slides along its own
        // edge to the new x. The 4 only gives the upright line a second point. A corner at (10, 0)
        // on a level edge goes to (12, 0) when the skew point is dragged to x = 12.
        if (following.lockVert) corner = meet(corner, points[facingPoint[guide]], skew, {skew.x, skew.y + 4});
    }
    if (!following.byWid) return;
    // Guides 0 and 3 begin on the outer edge, so the inner edge has to follow; for 1 and 2 it is
    // the other way round.
    if (guide == 0 || guide == 3) return rebuildInnerEdge(following);
    rebuildOuterEdge(following);
}

/// True when the quilter has chosen to move the whole strip instead.
bool borderLines::checkBorderOverlap(MyPoint place, int handle, bool isBare) {
    if (handle >= cornerHandles) return false;
    const MyPoint offset = MyMath::VSub(place, getPoint(handle, isBare));
    // One test for each corner handle, in their order. The outer handles carry their corner square
    // along: with point 1 at x = 20 and point 2 at 80, dragging handle 0 by 61 brings point 1 to
    // 81, which is past point 2.
    const bool overlaps[] = {points[1].x + offset.x > points[2].x, place.x >= points[5].x,
                             place.x <= points[6].x, points[5].x + offset.x < points[6].x};
    // 3 - handle is the corner at the other end of the same edge: 0 faces 3, and 1 faces 2.
    const float facing = getPoint(cornerHandles - 1 - handle, isBare).x;
    const bool passesFacing = handle < 2 ? place.x >= facing : place.x <= facing;
    // The question is asked only when there is an overlap. Any answer but "Yes" returns false, and
    // the caller goes on with the single corner.
    if (!(isBare ? passesFacing : overlaps[handle]) ||
        TsUtilities::tsMessageBox("",
                                  "You are attempting to overlap the left and right borders.\r\n\r\n"
                                  "Do you wish to shift the entire placement?",
                                  "Yes,No") != "Yes")
        return false;
    lastIdx = handle;
    shiftPlacement(offset);
    return true;
}

void borderLines::shiftPlacement(MyPoint offset) {
    for (MyPoint& point : points)
        point = MyMath::addPoints(point, offset);
    for (MyPoint& point : skewPoints)
        point = MyMath::addPoints(point, offset);
    const Chain outer{&points[0], &points[1], &points[2], &points[3]};
    const Chain inner{&points[7], &points[6], &points[5], &points[4]};
    const Chain skews{&skewPoints[0], &skewPoints[1], &skewPoints[2], &skewPoints[3]};
    // Each chain is a copy of pointers, so reversing it changes the order of the second pass but
    // not the strip. That pass runs from the right, so the right-hand limit is the one sure to
    // hold at the end: with a width of 100, points at 105 and 100 become 100 and 99.75.
    for (Chain chain : {outer, inner, skews}) {
        keepInOrder(chain, 0, 1, chain == skews);
        std::ranges::reverse(chain);
        keepInOrder(chain, sewingValues::state.safeAreaWidth, -1, false);
    }
}

bool borderLines::checkPlacement(MyPoint place, int handle, const Following& following) const {
    const int guide = handle % cornerHandles;
    const bool isSkew = handle >= cornerHandles;
    const MyPoint corner = getPoint(guide);
    // A slanted guide is judged by where it reaches the far side, since setSkewPoint stores that
    // point. From corner (10, 0) through (12, 5) it reaches y = 100 at x = 50. A line that never
    // gets there is refused; a place on the corner itself gives no direction and is tested as it
    // stands.
    if (isSkew && !following.lockVert && !MyMath::pointsEqualPoints(place, corner, 3)) {
        const auto crossing = MyMath::getLineIntersectionPoints(corner, place, {0, farY()}, {100, farY()});
        if (!crossing.isFound) return false;
        place = {crossing.point.x, farY()};
    }

    const float nearY = yMax - farY(), wid = following.wid;
    // `inwards` runs from the strip's own side to the far side, so its first value is the larger
    // one on the bottom edge. With yMax 100 it is 0 to 110 on top and 110 to 0 on the bottom.
    std::pair<float, float> across{0, xMax}, inwards{1.1F * nearY, 1.1F * farY()};
    if (following.byWid) {
        // Indexed by guide, so a skew point has the same room in x as its corner. The outer
        // corners need space for a corner square before the opposite inner corner: with a width of
        // 10 and point 5 at x = 80, handle 0 may go from 0 to 70, and handle 1 from 10 to 79.75.
        const std::pair<float, float> room[] = {{0, points[5].x - wid},
                                                {wid, points[5].x - leastGap},
                                                {points[6].x + leastGap, xMax - wid},
                                                {points[6].x + wid, xMax}};
        across = room[guide];
        // The opposite edge must still fit in. With yMax 100 and a width of 10, an outer corner on
        // the top edge may lie at y from 0 to 90, and an inner one from 10 to 100.
        if (handle == 0 || handle == 3) inwards = {nearY, farY() - inward() * wid};
        if (handle == 1 || handle == 2) inwards = {nearY + inward() * wid, farY()};
    } else if (isSkew) {
        // Without a width a guide may lean by no more than 3 to either side, or a fifth of xMax
        // where that is less.
        const float reach = std::min(0.2F * xMax, 3.0F);
        across = {corner.x - reach, corner.x + reach};
        inwards.first = corner.y + inward() * leastGap;
    }
    // The corners of a bare strip need no corner squares beside them, so this replaces the range
    // in x from above; the one in y still holds.
    if (following.isBare && !isSkew) {
        const float facing = getPoint(cornerHandles - 1 - handle, true).x;
        across = handle < 2 ? std::pair(0.0F, facing - leastGap) : std::pair(facing + leastGap, xMax);
    }
    return place.x >= across.first && place.x <= across.second && (place.y - inwards.first) * inward() >= 0 &&
           (inwards.second - place.y) * inward() >= 0;
}

void borderLines::setSkewPoint(MyPoint place, int guide, bool lockVert) {
    const MyPoint corner = getPoint(guide);
    // A place on the corner would give no line, so it is moved in y, which makes the guide
    // upright.
    if (MyMath::pointsEqualPoints(place, corner, 3)) place.y += 4;
    skewPoints[guide] = {lockVert ? place.x : onFarLine(corner, place).x, farY()};
}

void borderLines::makeUpright(std::initializer_list<int> guides) {
    for (const int guide : guides)
        skewPoints[guide].x = getPoint(guide).x;
}

void borderLines::rebuildInnerEdge(const Following& following) {
    const float wid = following.wid;
    if (following.lockVert) makeUpright({0, 3});
    // `left` and `right` are the ends of the inner edge, and the inner corners lie one width in
    // from them. With outer corners (0, 0) and (100, 0), upright guides and a width of 10, they
    // are (0, 10) and (100, 10), and points 6 and 5 become (10, 10) and (90, 10).
    const MyPoint left = getNewSegmentByLength(points[0], skewPoints[0], wid);
    const MyPoint right = getNewSegmentByLength(points[3], skewPoints[3], wid);
    points[6] = getNewSegmentByLength(left, right, wid);
    points[5] = getNewSegmentByLength(right, left, wid);
    skewPoints[1] = onFarLine(getNewSegmentByLength(points[0], points[3], wid), points[6]);
    skewPoints[2] = onFarLine(getNewSegmentByLength(points[3], points[0], wid), points[5]);
    if (following.lockVert) makeUpright({2, 3});
}

void borderLines::rebuildOuterEdge(const Following& following) {
    const float wid = following.wid;
    if (following.lockVert) makeUpright({2, 3});
    // The reverse of rebuildInnerEdge: `left` and `right` lie one width beyond the inner corners,
    // and the outer edge is lengthened by a width at both ends. From (10, 10) and (90, 10), with
    // upright guides and a width of 10, it runs from (0, 0) to (100, 0).
    const MyPoint left = addDistanceToLine(skewPoints[1], points[6], wid);
    const MyPoint right = addDistanceToLine(skewPoints[2], points[5], wid);
    points[0] = addDistanceToLine(right, left, wid);
    points[3] = addDistanceToLine(left, right, wid);
    skewPoints[0] = onFarLine(points[0], addDistanceToLine(points[5], points[6], wid));
    skewPoints[3] = onFarLine(points[3], addDistanceToLine(points[6], points[5], wid));
    if (following.lockVert) makeUpright({0, 1});
}

// At each end the inner corner stays inside the outer one. The one that was not moved gives way.
void borderLines::skewCheck(int handle, const Following& following) {
    struct End {
        int outerHandle, innerHandle;
        float way;  // towards the middle of the strip
    };
    for (const auto [outerHandle, innerHandle, way] : {End{0, 1, 1}, End{3, 2, -1}}) {
        const MyPoint outer = getPoint(outerHandle), inner = getPoint(innerHandle);
        const MyPoint step{way * leastGap, inward() * leastGap};
        // Where this end's guide crosses the inner edge. If that lies outward of the outer corner,
        // the edges have crossed here, even if the two corners are far enough apart.
        const MyPoint end = meet(outer, skewPoints[outerHandle], points[6], points[5]);
        const bool isDue = (end.y - outer.y) * inward() < 0 || (outer.x + step.x - inner.x) * way > 0 ||
                           (outer.y + step.y - inner.y) * inward() > 0;
        if (!isDue) continue;
        // The outer corner gives way only when the inner one itself was dragged; after a move of a
        // guide or of the other end, the inner one does. With handle 0 at (10, 0) on the top edge
        // and the inner corner at (10.1, 8), the latter goes to (10.25, 0.25).
        const bool outerGivesWay = handle == innerHandle;
        const MyPoint place = outerGivesWay ? MyMath::VSub(inner, step) : MyMath::addPoints(outer, step);
        const int corrected = outerGivesWay ? outerHandle : innerHandle;
        if (checkBorderOverlap(place, corrected, false)) continue;
        // byWid is false here, or the opposite edge would be rebuilt and the corner just dragged
        // would move away again.
        moveHandle(place, corrected, {following.wid, false, following.lockVert});
        updateDerivedPoints();
    }
}

void borderLines::updateDerivedPoints() {
    // Points 1 and 2 lie where the inner guides cross the outer edge, 7 and 4 where the outer
    // guides cross the inner edge. Only points 0, 3, 5, 6 and the skew points are read, so this
    // has to run after a change to any of them.
    points[1] = meet(skewPoints[1], points[6], points[0], points[3]);
    points[2] = meet(skewPoints[2], points[5], points[0], points[3]);
    points[7] = meet(points[5], points[6], skewPoints[0], points[0]);
    points[4] = meet(points[5], points[6], skewPoints[3], points[3]);
}
