// Where the repeats of a row lie.
#include "core/text/numbers.h"
#include "core/text/textHelpers.h"
#include "geometry/paths/patternEnds.h"
#include "panto/stack/PantoRow.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace repeatMode;

namespace {

// Lengths that differ by less are the same.
constexpr double tolerance = 0.0001;

// Numbers start at 1, but a continued chain also uses 0 and below. Testing the remainder against 0
// rather than 1 keeps -1 an odd number.
bool isFlipped(int scheme, int number) {
    return scheme == flipAll || scheme == (number % 2 != 0 ? flipOdds : flipEvens);
}

// A pattern without extent in one direction, such as a level line, has a unit size of 0 there and
// keeps the scale 1.
double scaleOf(double size, double unitSize) {
    return unitSize != 0 ? size / unitSize : 1;
}

}  // namespace

// Width and stretch go back to their plain values first, because the covered width is measured
// with a stretch of 1. From `equalCenter` on, the modes spread the given repeats over the row in
// `getRepeatLayout`, so nothing is counted or stretched for them.
void PantoRow::transformPattern() {
    truPantoWidth = width;
    stretch = 1;
    reps = std::max(reps, 1);
    if (!pattern) {
        turned = nullptr;
        return;
    }
    turnPattern();
    if (repMode >= equalCenter) return;
    applyRepeatMode();
}

// Reuses the points of this row, or those made last for whichever row, if pattern, scales and
// angle are exactly equal; so rows that are alike share one copy. The static pointer is weak and
// keeps no points alive by itself.
void PantoRow::turnPattern() {
    static std::weak_ptr<const Turned> madeLast;
    const double scaleX = scaleOf(patternWidth, unitWidth);
    const double scaleY = scaleOf(patternHeight, unitHeight);
    for (const auto& known : {turned, madeLast.lock()}) {
        if (known && known->source == pattern && known->scaleX == scaleX && known->scaleY == scaleY &&
            known->degrees == rotAngle) {
            turned = known;
            return;
        }
    }
    const double cosine = std::cos(rotAngle * std::numbers::pi / 180);
    const double sine = std::sin(rotAngle * std::numbers::pi / 180);
    // As y grows downward, a positive angle turns counterclockwise to the eye: at 90 degrees the
    // point (1, 0) goes to (0, -1), which is up.
    const auto turn = [&](MyPoint point) {
        const double x = point.x * scaleX;
        const double y = point.y * scaleY;
        return MyPoint{static_cast<float>(x * cosine + y * sine), static_cast<float>(y * cosine - x * sine)};
    };
    std::vector<MyPoint> points = pattern->unitPoints;
    for (MyPoint& point : points) {
        if (!isPenUp(point)) point = turn(point);
    }
    // Turning takes the middle of the box off the origin.
    const auto box = ExtentsTracker::of(points);
    const MyPoint centre = box.getCenterPoint();
    for (MyPoint& point : points) {
        if (!isPenUp(point)) point = {point.x - centre.x, point.y - centre.y};
    }
    const auto sides = box.getSides();
    const auto ends = patternEnds(pattern->unitPoints);
    // The ends take the same turn and shift as the points. Sorting them makes `leftEnd` the left
    // one, whichever way the path runs.
    const auto [left, right] = std::minmax({turn(ends.start).x - centre.x, turn(ends.end).x - centre.x});
    turned = std::make_shared<const Turned>(
        Turned{pattern, scaleX, scaleY, rotAngle, std::move(points), sides.width, sides.height, left, right});
    madeLast = turned;
}

double PantoRow::endPointWidth() const {
    return turned ? turned->rightEnd - turned->leftEnd : 0;
}

// Ends closer than a tenth of the width, or than 0.1, count as closed: for a width of 8 the limit
// is 0.8. Both sides of the comparison are unstretched, so stretching a row cannot change the
// answer.
bool PantoRow::isClosedLoop() const {
    return !turned || endPointWidth() < std::max(0.1, turned->width / 10);
}

// A closed loop would hardly advance from end to end, so its repeats stand box beside box whatever
// the mode says.
int PantoRow::nesting() const {
    return isClosedLoop() ? nestWidth : repMode % 3;
}

// How far the box reaches beyond the left end: with a width of 8 and `leftEnd` at -3 it is 1.
// Needs `turned`, as does `rightDelta`.
double PantoRow::leftDelta() const {
    return (turned->width / 2 + turned->leftEnd) * stretch;
}

double PantoRow::rightDelta() const {
    return (turned->width / 2 - turned->rightEnd) * stretch;
}

/// By so many repeats, as the nesting measures them.
double PantoRow::coveredWidth(int count) const {
    if (nesting() == nestWidth) return count * getPatternWidth();
    const double step = getEndPointWidth();
    if (nesting() == nestEnds) return count * step;
    // The left side of a repeat's box, measured from where the chain of ends begins. With a box of
    // 8, deltas of 1 and 0.5 and a step of 6.5, two unflipped repeats have theirs at -1 and 5.5
    // and cover 5.5 + 8 + 1 = 14.5.
    const auto left = [&](int number) {
        return step * (number - 1) - (isFlipped(HFlip, number) ? rightDelta() : leftDelta());
    };
    // Flips take turns, so the outermost repeat is one of the outer two.
    return std::max(left(count), left(std::max(1, count - 1))) + getPatternWidth() -
           std::min(left(1), left(std::min(2, count)));
}

// Where further repeats add no width, the loop would run up to `mostRepeats`, so one is enough.
// The third is asked as well, since with flips in turn the second alone does not settle it.
int PantoRow::findBestCount() const {
    if (coveredWidth(2) - coveredWidth(1) < tolerance && coveredWidth(3) - coveredWidth(1) < tolerance)
        return 1;
    int count = 1;
    while (count < mostRepeats && coveredWidth(count + 1) <= width + tolerance)
        ++count;
    // Natural modes keep to what fits. The others are stretched afterwards and may take one more
    // if that comes nearer: boxes of 8 side by side in a row of 30 cover 24 or 32, so 4 are taken
    // and stretched by 30 / 32. A tie keeps the smaller count.
    if (repMode >= natural || count == mostRepeats) return count;
    const bool isOneMoreNearer = coveredWidth(count + 1) - width < width - coveredWidth(count) - tolerance;
    return isOneMoreNearer ? count + 1 : count;
}

void PantoRow::applyRepeatMode() {
    if (repMode >= filled) reps = findBestCount();
    const double covered = coveredWidth(reps);
    if (covered < tolerance) return;
    // A single repeat can be wider than the row, hence the upper limit.
    if (repMode >= natural)
        truPantoWidth = std::min(covered, width);
    else
        stretch = width / covered;
}

std::vector<MyPoint> PantoRow::transformedPoints() const {
    if (!turned) return {};
    std::vector<MyPoint> points = turned->points;
    for (MyPoint& point : points) {
        if (!isPenUp(point)) point.x = static_cast<float>(point.x * stretch);
    }
    return points;
}

double PantoRow::repeatWidth() const {
    const int count = std::max(reps, 1);
    if (repMode == equalCenter) return width / count;
    if (repMode == equalEdges || nesting() == nestFit) return getPatternWidth();
    return nesting() == nestEnds ? getEndPointWidth() : truPantoWidth / count;
}

// A move stays below one repeat: for a repeat of 8 it ends at 7.6 either way. The 0 keeps the
// bounds of the clamp in order.
void PantoRow::limitHMove() {
    const auto limit = static_cast<float>(std::max(0.0, 0.95 * repeatWidth()));
    hMove = std::clamp(hMove, -limit, limit);
}

// Gives the left side of the first box and the step to the next. In a row of 30 with three boxes
// of 8, `equalCenter` starts at 1 with steps of 10, and `equalEdges` at 0 with steps of 11. When
// following the ends, the first box starts left of the row by its delta, so that the path itself
// begins at the edge.
PantoRow::Layout PantoRow::getRepeatLayout() const {
    const double boxWidth = getPatternWidth();
    if (repMode == equalCenter) return {(width / reps - boxWidth) / 2 + hMove, width / reps};
    if (repMode == equalEdges)
        return reps < 2 ? Layout{(width - boxWidth) / 2, 0} : Layout{hMove, (width - boxWidth) / (reps - 1)};
    if (nesting() == nestWidth) return {hMove, boxWidth};
    if (nesting() == nestFit) return {hMove, getEndPointWidth()};
    return {hMove - (isFlipped(HFlip, 1) ? rightDelta() : leftDelta()), getEndPointWidth()};
}

/// Keeps the ends together where every other repeat is mirrored.
double PantoRow::shiftOf(int number) const {
    if (number % 2 != 0 || repMode >= equalCenter || nesting() == nestWidth) return 0;
    // With deltas of 1 and 0.5 and the odd repeats mirrored, an even box moves by -0.5, and its
    // left end meets the right end of its neighbour.
    if (HFlip == flipOdds) return rightDelta() - leftDelta();
    return HFlip == flipEvens ? leftDelta() - rightDelta() : 0;
}

/// Fitted repeats that reach beyond their ends cover more than their steps add up to. What a move pushes out
/// of such a row would come back short of the first repeat, and leave a hole with a jump. So the chain goes
/// on with further repeats instead, and is cut off at both ends. Where the ends lie so far inside the pattern
/// that these would cover a large part of the others, the hole is the lesser evil.
bool PantoRow::isContinued() const {
    constexpr double smallestHole = 0.005;
    const double hole = turned ? leftDelta() + rightDelta() : 0;
    return hWrapping == wrapAround && hMove != 0 && repMode < equalCenter && nesting() == nestFit &&
           hole > smallestHole && hole < getPatternWidth() / 3;
}

void PantoRow::placeRepeats() {
    constexpr double allowedOverhang = 0.1;
    placed.clear();
    suppressWrapList.clear();
    if (!turned) return;
    // The half move has to be set before it is limited, and both before the layout, which adds
    // `hMove` to its start.
    if (moveHalfFlag) hMove = static_cast<float>(repeatWidth() / 2);
    limitHMove();
    const auto [x0, step] = getRepeatLayout();
    const double boxWidth = getPatternWidth();
    const auto y = static_cast<float>(getRepeatTop() + getPatternHeight() / 2);
    // For a move of 7 and a step of 6.5 two more repeats are needed. A move to the right puts them
    // in front, with the numbers -1 and 0, so the flips go on taking turns; a move to the left
    // adds them at the end.
    const int further = isContinued() ? static_cast<int>(std::ceil(std::fabs(hMove) / step)) : 0;
    const int first = hMove > 0 ? 1 - further : 1;
    for (int number = first; number < first + reps + further; ++number) {
        const double left = x0 + (number - 1) * step + shiftOf(number);
        if (hWrapping == wrapExclude &&
            (left < -allowedOverhang || left + boxWidth > truPantoWidth + allowedOverhang)) {
            suppressWrapList = Utils::joinWith(suppressWrapList, numbers::toText(number), " ");
            continue;
        }
        // The position is the middle of the box, so a sign of -1 mirrors a repeat without moving
        // its box.
        placed.push_back(
            {{static_cast<float>(left + boxWidth / 2), y},
             {isFlipped(HFlip, number) ? -1.0F : 1.0F, isFlipped(VFlip, number) ? -1.0F : 1.0F}});
    }
}
