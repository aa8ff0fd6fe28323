/*
 * Cuts segments to a rectangle by outcodes, which hold a bit for each side that a place lies
 * beyond; a bit shared by both ends rules a segment out. In the two-step way clipSegment stores
 * the ends and their codes in the object, and getClippedSegment then moves those stored ends, so
 * it has to follow. cohenSutherlandClip does all in one call on copies and leaves the object as it
 * is. Either way needs setRegion first.
 */
#include "geometry/lines/clippingBox.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>

void clippingBox::setRegion(float newMinX, float newMinY, float newMaxX, float newMaxY) {
    // Crossings in getCrossing are rounded the same way, so that an end moved to a side is not
    // found beyond it again.
    minX = numbers::roundTo(newMinX, 4);
    minY = numbers::roundTo(newMinY, 4);
    maxX = numbers::roundTo(newMaxX, 4);
    maxY = numbers::roundTo(newMaxY, 4);
}

bool clippingBox::clipSegment(float x1, float y1, float x2, float y2) {
    end1 = {x1, y1};
    end2 = {x2, y2};
    code1 = getOutcode(x1, y1);
    code2 = getOutcode(x2, y2);
    status = outside;
    if ((code1 & code2) != 0) return false;
    // Clipped is provisional here. In the region (1,1)-(5,5) the segment (0,5)-(1,6) has codes 1
    // and 8, which share no bit, yet it passes outside the corner; getClippedSegment finds that
    // out and sets the status to outside.
    status = (code1 | code2) != 0 ? clipped : isOnEdge() ? alongEdge : inside;
    return true;
}

// Asked once both ends are known to be within the region, so a shared coordinate equal to a side's
// means lying along that side.
bool clippingBox::isOnEdge() const {
    return (end1.x == end2.x && (end1.x == minX || end1.x == maxX)) ||
           (end1.y == end2.y && (end1.y == minY || end1.y == maxY));
}

bool clippingBox::getClippedSegment(float& x1, float& y1, float& x2, float& y2) {
    // The second end is clipped against the first one as already moved, which is still on the same
    // line.
    if ((code1 & code2) != 0 || !clipEnd(code1, end1) || !clipEnd(code2, end2)) return false;
    const MyPoint start = MyMath::toPoint(end1.x, end1.y);
    const MyPoint end = MyMath::toPoint(end2.x, end2.y);
    // Compared as the points that would be returned, so a part that shrinks to one point is
    // dropped before anything is written.
    if (start == end) return false;
    x1 = start.x;
    y1 = start.y;
    x2 = end.x;
    y2 = end.y;
    return true;
}

bool clippingBox::clipEnd(int outcode, End& end) {
    if (outcode == 0) return true;
    // A segment that comes from beyond a corner crosses one of the two sides there.
    for (const Side side : {below, left, right, above}) {
        if ((outcode & side) != 0 && intersectEdge(side, end)) return true;
    }
    return false;
}

// Moves an end to where the segment crosses one side of the region.
bool clippingBox::intersectEdge(Side side, End& end) {
    // Stands until a crossing is found, so a failed clip ends with this status.
    status = outside;
    const double dx = end2.x - end1.x;
    const double dy = end2.y - end1.y;
    const bool isUpright = side == left || side == right;
    const double toward = isUpright ? dx : dy;
    // A segment parallel to the side cannot reach it, and would divide by 0 below.
    if (toward == 0) return false;
    const double edge = side == left ? minX : side == right ? maxX : side == below ? minY : maxY;
    // From (0,3) to (6,3) the left side at 1 gives along = 1 / 6 and across = 3.
    const double along = (edge - (isUpright ? end1.x : end1.y)) / toward;
    if (along < 0 || along > 1) return false;

    // Through a corner a segment must not slip between both sides, each missed by the last digit.
    constexpr double lastDigit = 1e-7;
    const double across = isUpright ? end1.y + along * dy : end1.x + along * dx;
    const double lowest = isUpright ? minY : minX;
    const double highest = isUpright ? maxY : maxX;
    if (across < lowest - lastDigit || across > highest + lastDigit) return false;
    // Takes back what the tolerance let through, so that the moved end is not beyond the
    // neighbouring side.
    const double within = std::max(lowest, std::min(across, highest));
    end = isUpright ? End{edge, within} : End{within, edge};
    status = clipped;
    return true;
}

bool clippingBox::cohenSutherlandClip(MyPoint p1, MyPoint p2, MyPoint& q1, MyPoint& q2) const {
    q1 = p1;
    q2 = p2;
    int outcode1 = getOutcode(q1.x, q1.y);
    int outcode2 = getOutcode(q2.x, q2.y);
    // No end needs more than two moves.
    for (int moves = 0; moves <= 4; ++moves) {
        // Asked anew after each move, since a moved end can turn out to lie beyond the same side
        // as the other: from (0,5)-(1,6) the first end goes to (1,6), above (1,1)-(5,5) like the
        // second.
        if ((outcode1 & outcode2) != 0) return false;
        if ((outcode1 | outcode2) == 0) return true;
        if (outcode1 != 0) {
            // Worked out from the given ends, not the moved ones, so that rounding does not add
            // up.
            q1 = getCrossing(p1, p2, outcode1);
            outcode1 = getOutcode(q1.x, q1.y);
        } else {
            q2 = getCrossing(p1, p2, outcode2);
            outcode2 = getOutcode(q2.x, q2.y);
        }
    }
    return false;
}

// Where the line through p1 and p2 crosses that of one of the sides.
MyPoint clippingBox::getCrossing(MyPoint p1, MyPoint p2, int outcode) const {
    const double dx = double{p2.x} - p1.x;
    const double dy = double{p2.y} - p1.y;
    double x = 0;
    double y = 0;
    // Neither divisor can be 0: the caller has ruled out ends that share a side, so the line does
    // run toward this one.
    if ((outcode & (above | below)) != 0) {
        y = (outcode & above) != 0 ? maxY : minY;
        x = (y - p1.y) * dx / dy + p1.x;
    } else {
        x = (outcode & right) != 0 ? maxX : minX;
        y = p1.y + dy * (x - p1.x) / dx;
    }
    return MyMath::toPoint(numbers::roundTo(x, 4), numbers::roundTo(y, 4));
}

int clippingBox::testMe() {
    constexpr float segments[][4] = {
        {0, 0, 6, 6}, {6, 6, 0, 0}, {0, 6, 6, 0}, {6, 0, 0, 6},                // diagonals
        {0, 3, 6, 3}, {6, 3, 0, 3}, {3, 0, 3, 6}, {3, 6, 3, 0},                // through the middle
        {0, 3, 3, 6}, {3, 6, 6, 3}, {6, 3, 3, 0}, {3, 0, 0, 3},                // across the corners
        {3, 3, 3, 6}, {3, 3, 6, 3}, {3, 3, 3, 0}, {3, 3, 0, 3}, {3, 3, 6, 6},  // from the centre out
        {0, 0, 6, 0}, {6, 0, 6, 6}, {0, 6, 6, 6}, {0, 6, 0, 0},                // outside
        {1, 1, 5, 1},                                                          // along the lower edge
    };
    // Replaces the object's region. Of the 22 segments 18 have a part in it; the four on the outer
    // square do not.
    setRegion(1, 1, 5, 5);
    int hits = 0;
    for (const auto& [fromX, fromY, toX, toY] : segments) {
        float x1 = 0, y1 = 0, x2 = 0, y2 = 0;
        clipSegment(fromX, fromY, toX, toY);
        if (getClippedSegment(x1, y1, x2, y2)) ++hits;
    }
    return hits;
}

void clippingBox::testSutherland(const PlotTester& showPlotTester) {
    // Each segment is moved across the region in one direction.
    constexpr struct {
        MyPoint start, end, direction;
    } sweeps[] = {
        {{0, 0}, {0, 6}, {1, 0}},
        {{0, 0}, {2, 6}, {1, 0}},
        {{0, 0}, {6, 0}, {0, 1}},
        {{0, 0}, {6, 2}, {0, 1}},
    };
    // Also replaces the object's region, to match the outline that showClipped draws.
    setRegion(1, 1, 5, 5);
    for (const auto& [start, end, direction] : sweeps) {
        // Steps of a half from 0 to 6 put the level and upright segments exactly on both sides, at
        // 1 and 5.
        for (int i = 0; i <= 12; ++i) {
            const float dx = direction.x * static_cast<float>(i) / 2;
            const float dy = direction.y * static_cast<float>(i) / 2;
            showClipped({start.x + dx, start.y + dy}, {end.x + dx, end.y + dy}, showPlotTester);
        }
    }
    showClipped({2, 2}, {3, 4}, showPlotTester);
}

void clippingBox::showClipped(MyPoint p1, MyPoint p2, const PlotTester& showPlotTester) const {
    MyPoint q1;
    MyPoint q2;
    if (!cohenSutherlandClip(p1, p2, q1, q2)) {
        TsUtilities::tsMessageBox("", p1.toString() + " : " + p2.toString() + " rejected", "OK");
        return;
    }
    showPlotTester("1,1:5,1:5,5:1,5:1,1#" + q1.toString() + ':' + q2.toString(), "", "TEST");
}
