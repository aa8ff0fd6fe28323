/*
 * Fits one pattern into each gap between neighbouring laid points, and hands the result out as
 * lines to draw or as points to sew. The pattern and the laid path arrive separately, in either
 * order, and no copies are counted until both are there. Placed copies are not stored: each
 * request works out a copy's transform afresh from the gap, the pattern's measures and that copy's
 * own attributes. The editing methods therefore only change attributes, and the next drawing or
 * output shows the result.
 */
#include "designers/pointToPoint/Copies.h"

#include "geometry/paths/patternEnds.h"
#include "geometry/points/mathBasics.h"
#include "pattern/files/OlvendPattern.h"
#include "placement/box/patternToPlace.h"

#include <algorithm>
#include <complex>
#include <numbers>
#include <ranges>

namespace pointToPoint {

using MyMath::distancePoints;

namespace {

// Points no farther apart than this count as one, when copies are joined and when their direction
// is judged.
constexpr double samePlace = 0.01;

double directionOf(MyPoint from, MyPoint to) {
    return std::atan2(double{to.y} - from.y, double{to.x} - from.x);
}

// A lazy view, not a copy: what its loops change is changed in the vector itself.
auto selectedOf(std::vector<PatternAttributes>& attributes) {
    return attributes | std::views::filter(&PatternAttributes::selected);
}

}  // namespace

/// From the pattern's points to those of one copy.
struct Copies::Placing {
    // xx and yx say where the pattern's x axis goes, xy and yy where its y axis goes. The shift is
    // added last.
    double xx, xy, yx, yy;
    double dx = 0, dy = 0;

    MyPoint operator()(MyPoint p) const {
        return {static_cast<float>(xx * p.x + xy * p.y + dx), static_cast<float>(yx * p.x + yy * p.y + dy)};
    }
};

bool Copies::readPattern(const std::string& path) {
    return setPattern(path, patternToPlace::readFile(path));
}

bool Copies::setPattern(const std::string& newName, Path points) {
    // The points came by value, so a failure here leaves the old pattern whole.
    if (points.empty() || OlvendPattern::normalizePoints(points) == "ERROR") return false;
    name = newName;
    pattern = std::move(points);
    ends = patternEnds(pattern);
    const auto [width, height] = ExtentsTracker::of(pattern).getSides();
    patternWidth = width;
    patternHeight = height;
    // isOpen() reads the name, the ends and the width, so all of them must be set by now. A
    // spacing chosen for an earlier pattern is replaced.
    spacing = isOpen() ? Spacing::byEnds : Spacing::centered;
    return true;
}

void Copies::removePattern() {
    // hasPattern() goes by the name alone. The laid path and the attributes stay for the next
    // pattern.
    name.clear();
    pattern.clear();
}

bool Copies::isOpen() const {
    return hasPattern() && patternWidth > 0 && distancePoints(ends.start, ends.end) >= 0.1 * patternWidth;
}

bool Copies::isLaidByEnds() const {
    // byEnds can also be set for a closed pattern. Ends that coincide would make the span in
    // placeCopy() 0, so such a pattern is centred instead.
    constexpr double coinciding = 0.001;
    return spacing == Spacing::byEnds && distancePoints(ends.start, ends.end) > coinciding;
}

void Copies::lay(Path points) {
    // The last point has values, too, but they are no copy's: those of the next one begin anew.
    if (!laid.empty()) patternAttributes.resize(laid.size() - 1);
    laid = std::move(points);
    patternAttributes.resize(laid.size());
}

int Copies::count() const {
    return hasPattern() && !laid.empty() ? static_cast<int>(laid.size()) - 1 : 0;
}

// Needs copy < count(), as it reads the laid point after it, too.
Copies::Placing Copies::placeCopy(int copy) const {
    const MyPoint a = laid[copy], b = laid[copy + 1];
    const auto [start, end] = ends;
    const PatternAttributes& own = patternAttributes[copy];
    const bool byEnds = isLaidByEnds();
    // The length within the pattern that is stretched over the gap. Ends 0.5 apart in a gap of 2
    // give a size of 4. An upright line has no width, so its height serves.
    const double span = byEnds ? distancePoints(start, end) : patternWidth > 0 ? patternWidth : patternHeight;
    const double size = distancePoints(a, b) / span;
    const double sx = size * own.scaleX * (own.hFlip ? -1 : 1);
    const double sy = size * own.scaleY * (own.vFlip ? -1 : 1);
    // Flips and sizes go along the line between the ends: it is made level, and then turned into its place.
    using Number = std::complex<double>;
    const Number levelling = std::polar(1.0, byEnds ? -directionOf(start, end) : 0.0),
                 turning = std::polar(1.0, own.rotation * std::numbers::pi / 180 + directionOf(a, b));
    // Levels, then scales and flips, then turns. Sent through this, the two unit axes give the
    // columns of the matrix.
    const auto placed = [&](Number axis) {
        const Number level = axis * levelling;
        return Number(sx * level.real(), sy * level.imag()) * turning;
    };
    const Number x = placed({1, 0}), y = placed({0, 1});
    Placing placing{x.real(), y.real(), x.imag(), y.imag()};
    // The shift is still 0 here, so this is the turned and scaled middle alone. The shift then
    // brings it to the middle of the gap, about which the copy's own size and rotation work.
    const MyPoint middle = byEnds ? placing({(start.x + end.x) / 2, (start.y + end.y) / 2}) : MyPoint{};
    placing.dx = (double{a.x} + b.x) / 2 - middle.x;
    placing.dy = (double{a.y} + b.y) / 2 - middle.y;
    return placing;
}

/// A single line is sewn along the path, however the pattern was drawn and flipped.
bool Copies::runsBackwards(int copy) const {
    if (!isOneLine(pattern)) return false;
    const Placing place = placeCopy(copy);
    const auto fromStart = [&](MyPoint end) { return distancePoints(laid[copy], place(end)); };
    // The margin keeps the drawn order when both ends are about equally far, as after a quarter
    // turn.
    return fromStart(ends.end) < fromStart(ends.start) - samePlace;
}

void Copies::appendLines(std::vector<platform::Line>& lines, bool areSelected) const {
    for (int copy = 0; copy < count(); ++copy) {
        if (patternAttributes[copy].selected != areSelected) continue;
        const Placing place = placeCopy(copy);
        // Begins each copy with the pen up, so no line is drawn from the copy before.
        MyPoint from = breakPoint;
        for (const MyPoint& point : pattern) {
            const MyPoint to = isPenUp(point) ? breakPoint : place(point);
            if (!isPenUp(from) && !isPenUp(to)) lines.push_back({from.x, from.y, to.x, to.y});
            from = to;
        }
    }
}

Path Copies::placedPoints() const {
    Path placed;
    placed.reserve((pattern.size() + 1) * count());
    const auto isNew = [&](MyPoint point) { return distancePoints(placed.back(), point) > samePlace; };
    for (int copy = 0; copy < count(); ++copy) {
        const Placing place = placeCopy(copy);
        const bool isBackwards = runsBackwards(copy);
        for (std::size_t i = 0; i < pattern.size(); ++i) {
            const MyPoint given = pattern[isBackwards ? pattern.size() - 1 - i : i];
            const MyPoint point = isPenUp(given) ? breakPoint : place(given);
            // Must come before the break is added: a copy that starts where the last one ended
            // loses its first point and gets no break, so the two are sewn as one run.
            if (!placed.empty() && !isNew(point)) continue;
            if (i == 0 && !placed.empty()) placed.push_back(breakPoint);
            placed.push_back(point);
        }
    }
    return placed;
}

void Copies::selectAll(bool isSelected) {
    for (PatternAttributes& own : patternAttributes)
        own.selected = isSelected;
}

void Copies::selectAlternate() {
    // The first copy changes to its opposite and the rest take turns from there. With all selected
    // this gives off, on, off, on, and a second call swaps them.
    bool before = !patternAttributes.empty() && patternAttributes.front().selected;
    for (PatternAttributes& own : patternAttributes)
        before = own.selected = !before;
}

void Copies::flip(Axis axis) {
    for (PatternAttributes& own : selectedOf(patternAttributes)) {
        bool& isFlipped = axis == horizontal ? own.hFlip : own.vFlip;
        isFlipped = !isFlipped;
    }
}

void Copies::resetFlips() {
    for (PatternAttributes& own : selectedOf(patternAttributes))
        own.hFlip = own.vFlip = false;
}

void Copies::rotateSelected(float delta) {
    // fmod keeps the sign, so -350 turned by -15 becomes -5.
    for (PatternAttributes& own : selectedOf(patternAttributes))
        own.rotation = delta == 0 ? 0 : std::fmod(own.rotation + delta, 360.0F);
}

void Copies::resize(Axis axis, int direction, bool isLocked) {
    constexpr double step = 0.05;
    for (PatternAttributes& own : selectedOf(patternAttributes)) {
        float& scale = axis == horizontal ? own.scaleX : own.scaleY;
        // One step is the least size, so a copy can't shrink to nothing or turn over.
        scale = MyMath::toSingle(std::max(scale + direction * step, step));
        // Both sides take the new value, not the same step: 1.2 wide and 0.5 tall, made taller,
        // becomes 0.55 both ways.
        if (isLocked) own.scaleX = own.scaleY = scale;
    }
}

void Copies::resetSizes() {
    for (PatternAttributes& own : selectedOf(patternAttributes))
        own.scaleX = own.scaleY = 1;
}

}  // namespace pointToPoint
