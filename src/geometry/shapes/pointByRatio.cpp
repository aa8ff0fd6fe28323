/*
 * Describes a point by the polygon sides around it and rebuilds it between the sides of another
 * polygon. findSeg comes first and fills the places; getCrossRatios then adds the parts that
 * getCompensatedPoint needs, while getTransformedPoint manages without them. A break travels
 * through as penUp in the left ratio and comes out as breakPoint. Side numbers are only looked up
 * after fits has compared them with the list at hand.
 */
#include "geometry/shapes/pointByRatio.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/intersections.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace {

// The sides that one line through a point crosses.
class Crossings {
  public:
    struct Crossing {
        int side = 0;
        float offset = 0;  // how far the point lies beyond it
    };

    // Keeps the nearest crossing on either side of the point: offsets 5, 2 and -3 leave 2 in
    // before and -3 in behind. A positive offset means that the crossing has the smaller
    // coordinate. At equal offsets the side added last wins. The first two crossings are also kept
    // whatever their sign, for complete.
    void add(int side, float offset) {
        const Crossing crossing{side, offset};
        if (second.side == 0) (first.side == 0 ? first : second) = crossing;
        if (offset > 0 && (before.side == 0 || offset <= before.offset)) before = crossing;
        if (offset < 0 && (behind.side == 0 || offset >= behind.offset)) behind = crossing;
    }

    bool isBetween() const { return before.side != 0 && behind.side != 0; }

    // Takes the crossing that is missing on one side of the point from the other side. False when it cannot.
    bool complete() {
        if (isBetween()) return true;
        Crossing& missing = before.side == 0 ? before : behind;
        const Crossing& found = before.side == 0 ? behind : before;
        // With both crossings on one side of the point, the one not yet used stands in for the
        // missing one. If there were fewer than two, its side is 0 and the result is false.
        missing = first.side == found.side ? second : first;
        // The farther the point lies from two crossings, the less they say about its place.
        constexpr float reach = 10;
        // Offsets 2 and 12 pass, as 2 <= 10 * 10; offsets 30 and 32 fail, as 30 > 10 * 2. Two
        // equal offsets fail as well.
        return missing.side != 0 &&
               std::fabs(found.offset) <= reach * std::fabs(missing.offset - found.offset);
    }

    Crossing before, behind;

  private:
    Crossing first, second;
};

}  // namespace

// Looks at the sides in order and stops at the first one on which the point lies, so a corner
// shared by two sides goes to the lower number. Otherwise the crossings of the level and the
// upright line are gathered separately and turned into four places.
bool pointByRatio::findSeg(MyPoint p, std::span<const pointSegment> sides) {
    *this = {};
    if (!isPlace(p)) {
        left.ratio = penUp;
        return true;
    }
    Crossings level;
    Crossings upright;
    for (int side = 1; side <= static_cast<int>(sides.size()); ++side) {
        const auto& segment = sides[side - 1];
        float dx = 0;
        float dy = 0;
        const int crossed = segment.isPointBracketed(p, dx, dy);
        // An offset of 0 counts only together with its bit, because dx and dy start at 0 and keep
        // that value when the line does not cross the side.
        const bool isOnSide = ((crossed & 1) != 0 && dy == 0) || ((crossed & 2) != 0 && dx == 0);
        if (isOnSide) {
            onSide = true;
            left = {side, segment.nearestRatio(p)};
            return true;
        }
        if ((crossed & 1) != 0) upright.add(side, dy);
        if ((crossed & 2) != 0) level.add(side, dx);
    }
    // Has to be read before complete, which fills in the missing crossings and would make every
    // point look enclosed.
    const bool isBetweenSides = level.isBetween() && upright.isBetween();
    if (!level.complete() || !upright.complete()) {
        takeNearestSide(p, sides);
        return false;
    }
    // Every crossing on the level line has the y of the point, so that y tells the ratio along the
    // side; on the upright line the x does.
    const auto onLevelLine = [&](int side) { return SidePlace{side, sides[side - 1].yRatio(p)}; };
    const auto onUprightLine = [&](int side) { return SidePlace{side, sides[side - 1].xRatio(p)}; };
    left = onLevelLine(level.before.side);
    right = onLevelLine(level.behind.side);
    lower = onUprightLine(upright.before.side);
    upper = onUprightLine(upright.behind.side);
    return isBetweenSides;
}

// Sides without length are passed over, and of equally near ones the first is kept. The ratio
// starts as penUp, so that the point counts as a break if no side can be used.
void pointByRatio::takeNearestSide(MyPoint p, std::span<const pointSegment> sides) {
    double nearest = std::numeric_limits<double>::infinity();
    left.ratio = penUp;
    for (std::size_t i = 0; i < sides.size(); ++i) {
        if (sides[i].p1 == sides[i].p2) continue;
        const float ratio = sides[i].nearestRatio(p);
        const double distance = MyMath::distancePoints(p, sides[i].getBorderPoint(ratio));
        if (distance >= nearest) continue;
        nearest = distance;
        onSide = true;
        left = {static_cast<int>(i) + 1, ratio};
    }
}

// Needs the places from findSeg and the same sides. With crossings at x = 0 and x = 40, a point at
// x = 10 gets crossX 0.25. The 10 only sets the direction of the line through the point, not how
// far it reaches. Both parts stay 0 for a break and for a point on a side.
void pointByRatio::getCrossRatios(MyPoint p, std::span<const pointSegment> sides) {
    crossX = 0;
    crossY = 0;
    if (onSide || isGap() || !fits(sides)) return;
    const auto part = [](double from, double to, double value) {
        // Crossings that coincide leave no way to divide, so the part is 0.
        return from == to ? 0 : MyMath::toSingle((value - from) / (to - from));
    };
    const auto crossing = [&](const SidePlace& place, float dx, float dy) {
        return sides[place.side - 1].lineIntersection(p, {p.x + dx, p.y + dy});
    };
    crossX = part(crossing(left, 10, 0).x, crossing(right, 10, 0).x, p.x);
    crossY = part(crossing(upper, 0, 10).y, crossing(lower, 0, 10).y, p.y);
}

// Whether there is a side for every number.
bool pointByRatio::fits(std::span<const pointSegment> sides) const {
    // A point on a side has only its left place filled; the other side numbers are still 0 and
    // would fail the test.
    const auto [lowest, highest] = onSide ? std::pair(left.side, left.side)
                                          : std::minmax({left.side, right.side, upper.side, lower.side});
    return lowest > 0 && highest <= static_cast<int>(sides.size());
}

// Joins the opposite crossings and takes the place where the two lines meet: (4,10) to (4,0) and
// (0,3) to (10,3) give (4,3). With ortho the right and the lower place are not used.
MyPoint pointByRatio::getTransformedPoint(std::span<const pointSegment> targetSides, bool ortho) const {
    if (isGap() || !fits(targetSides)) return breakPoint;
    const MyPoint atLeft = left.on(targetSides);
    if (onSide) return atLeft;
    const MyPoint above = upper.on(targetSides);
    if (ortho) return {above.x, atLeft.y};
    const MyPoint atRight = right.on(targetSides);
    const MyPoint below = lower.on(targetSides);
    return MyMath::getLineIntersectionCoords(above.x, above.y, below.x, below.y, atLeft.x, atLeft.y,
                                             atRight.x, atRight.y);
}

// Takes x only from the left and right places and y only from the upper and lower ones: from x =
// 100 to x = 140, a crossX of 0.25 gives 110. Without an earlier getCrossRatios both parts are 0,
// which gives the x of the left and the y of the upper place.
MyPoint pointByRatio::getCompensatedPoint(std::span<const pointSegment> targetSides) const {
    if (isGap() || !fits(targetSides)) return breakPoint;
    if (onSide) return left.on(targetSides);
    const auto between = [](double from, double to, double part) {
        return numbers::roundTo(MyMath::toSingle(from + (to - from) * part), 3);
    };
    return {between(left.on(targetSides).x, right.on(targetSides).x, crossX),
            between(upper.on(targetSides).y, lower.on(targetSides).y, crossY)};
}

// Sides and ratios, each pair in a line.
std::string pointByRatio::listSides() const {
    std::string lines;
    for (const auto& [side, ratio] : {left, right, upper, lower}) {
        lines += numbers::toText(side) + "  " + numbers::toText(ratio);
        lines += text::lineEnd;
    }
    return lines;
}

std::string pointByRatio::toString() const {
    return listSides() + (onSide ? "INLINE: TRUE" : "INLINE: FALSE");
}

std::string pointByRatio::toStringOLD() const {
    return listSides() += text::lineEnd;
}

bool pointByRatio::isAdjacentSide(int a, int b, int n) {
    if (a == 0 || b == 0) return false;
    const auto [first, last] = std::minmax(a, b);
    // The last side closes the ring: of four sides, 4 and 1 follow each other, 1 and 3 do not.
    return last - first == 1 || (first == 1 && last == n);
}
