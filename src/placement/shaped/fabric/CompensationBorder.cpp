/*
 * Splits an outline into evenly spaced points and lets one side at a time be bent towards measured
 * places. loadBorder() fills the points, a mark for each, and the index at which each side starts;
 * shaping moves points and changes marks but never their number, so indexes, sides and ties stay
 * valid until the next loading. Straight spans and smoothing both start from the marked points,
 * which fixedPoints() collects, and an earlier shape is kept before each anchor or arc so that it
 * can be taken back. Drawing and the text forms only read this state.
 */
#include "placement/shaped/fabric/CompensationBorder.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/MySmoothing.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/MyArc.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/shaped/guides.h"

#include <algorithm>
#include <cmath>
#include <utility>

using MyMath::distancePoints;
using MyMath::getNewSegmentByLength;
using platform::Picture;

// The straight side between two corners. Its points are numbered from 1; they stand `spacing` apart, with the
// same margin at both ends.
struct CompensationBorder::Chord {
    // A side of 10 with spacing 3 gets 3 points and a margin of (10 - 6) / 2 = 2, so they stand at
    // 2, 5 and 8. A side shorter than the spacing gets none. The spacing must be above 0, which
    // loadBorder() sees to.
    Chord(MyPoint from, MyPoint to, float splitLength)
        : start(from),
          end(to),
          length(MyMath::toSingle(distancePoints(from, to))),
          spacing(splitLength),
          count(numbers::toInt32(std::floor(length / spacing))),
          margin((length - static_cast<float>(count - 1) * spacing) / 2) {}

    float station(int number) const { return margin + static_cast<float>(number - 1) * spacing; }
    MyPoint place(int number) const { return getNewSegmentByLength(start, end, station(number)); }
    /// A second place on the perpendicular through a point.
    MyPoint across(MyPoint point) const {
        // The side's own direction, turned by a right angle: for a side from (0, 0) to (4, 0) the
        // second place lies (0, 4) away.
        const auto way = MyMath::between(start, end);
        return MyMath::moved(point, {-way.y, way.x});
    }

    /// None for a point that lies beyond either end.
    std::optional<float> stationOf(MyPoint point) const {
        // A side whose corners coincide has no direction, and the division below would fail.
        if (length == 0 || !isPlace(point)) return {};
        // The projection on the side: from (0, 0) to (10, 0), the point (6, 2) has station 6,
        // however far across it lies.
        const float along = MyMath::toSingle(
            MyMath::dot(MyMath::between(start, point), MyMath::between(start, end)) / length);
        return along >= 0 && along <= length ? std::optional(along) : std::nullopt;
    }

    /// None where a corner is the nearest. Half way between two points it is the earlier one.
    std::optional<int> nearestPoint(float along) const {
        // A first guess, corrected below. With points at 2, 5 and 8, a place at 3.5 gives number
        // 2, which is 1.5 too far on and so becomes 1. From 9 on the guess is a fourth point that
        // does not exist, and the answer is none.
        int number = numbers::toInt32(std::floor(along / spacing)) + 1;
        if (station(number) > static_cast<float>(count) * spacing + margin / 2) return {};
        const float beyond = along - station(number);
        if (beyond > spacing / 2) ++number;
        if (beyond <= -spacing / 2) --number;
        return number >= 1 && number <= count ? std::optional(number) : std::nullopt;
    }

    // Members are initialised in the order of their declaration: `count` needs `length` and
    // `spacing`, and `margin` needs `count`.
    MyPoint start, end;
    float length, spacing;
    int count;
    float margin;
};

namespace {

// A tie runs from a corner to the point nearest to a ghost point, among those between two other corners.
struct TieRule {
    std::string_view patternType;
    int corner, ghost, afterCorner, beforeCorner;
};
constexpr TieRule tieRules[] = {
    {"borders", 5, 4, 7, 8},       {"borders", 5, 5, 0, 1},       {"borders", 4, 6, 0, 1},
    {"borders", 4, 7, 1, 2},       {"borders left", 3, 4, 5, 6},  {"borders left", 3, 5, 0, 6},
    {"borders right", 4, 4, 1, 2}, {"borders right", 4, 5, 0, 1},
};

std::vector<MyPoint> grown(std::span<const MyPoint> corners) {
    if (corners.empty()) return {};
    const auto [leftmost, rightmost] = std::ranges::minmax(corners, {}, &MyPoint::x);
    const auto [highest, lowest] = std::ranges::minmax(corners, {}, &MyPoint::y);
    // The middle of the bounding box, not the mean of the corners, so that opposite edges move out
    // equally.
    const MyPoint centre = MyMath::averagePoints({leftmost.x, highest.y}, {rightmost.x, lowest.y});
    const double width = rightmost.x - leftmost.x;
    const double height = lowest.y - highest.y;
    // The growth of the whole width or height, half of it at each edge. With a safe area 10 wide
    // it is 0.04, and a box 8 wide is scaled by 1.005 to 8.04. Without an area it serves as the
    // factor itself, which avoids dividing by zero.
    const double growth = sewingValues::state.safeAreaWidth * 0.003 + 0.01;
    const bool hasArea = width != 0 && height != 0;
    const double scaleX = 1 + (hasArea ? growth / width : growth);
    const double scaleY = 1 + (hasArea ? growth / height : growth);
    std::vector<MyPoint> result;
    for (const MyPoint corner : corners) {
        const auto way = MyMath::between(centre, corner);
        result.push_back(MyMath::moved(centre, {way.x * scaleX, way.y * scaleY}));
    }
    return result;
}

std::string listed(std::span<const int> indexes) {
    std::string list;
    for (const int index : indexes) {
        if (!list.empty()) list += ',';
        numbers::append(list, index);
    }
    return list;
}

}  // namespace

// Loading

void CompensationBorder::loadBorder(std::span<const MyPoint> corners, std::span<const MyPoint> ghost,
                                    float splitLength, std::string_view patternType) {
    // Starting from a fresh object drops selection, hidden sections, anchors and earlier shapes at
    // once; only the preserved points are carried over. Hidden sections therefore have to be set
    // after loading. Corners that are not places, or a spacing of 0 or less, leave the border
    // unloaded.
    CompensationBorder fresh;
    fresh.preservedBorder = std::move(preservedBorder);
    if (!corners.empty() && splitLength > 0 && std::ranges::all_of(corners, isPlace)) {
        fresh.idealBorder.assign(corners.begin(), corners.end());
        fresh.ghostPoints.assign(ghost.begin(), ghost.end());
        fresh.spacing = splitLength;
        fresh.splitBorder();
        fresh.findTies(patternType);
    }
    *this = std::move(fresh);
}

void CompensationBorder::loadBorderArray(std::span<const MyPoint> corners, float splitLength) {
    loadBorder(grown(corners), {}, splitLength, "pattern");
}

void CompensationBorder::splitBorder() {
    for (std::size_t i = 0; i < idealBorder.size(); ++i) {
        const Chord side(idealBorder[i], idealBorder[(i + 1) % idealBorder.size()], spacing);
        // Taken before the corner is added, so it is the corner's own index. Four sides with 10
        // points each start at 0, 11, 22 and 33.
        majorStarts.push_back(compCount());
        compBorder.push_back(side.start);
        pointMarks.push_back(Mark::corner);
        for (int number = 1; number <= side.count; ++number)
            compBorder.push_back(side.place(number));
        pointMarks.resize(compBorder.size(), Mark::free);
    }
    // The extra entry, 44 in that example, lets selEnd() and the ties treat the last side like the
    // others.
    majorStarts.push_back(compCount());
}

// Once, before anything has moved: two points are often equally near, and a tie that changed from one to the
// other would tear the pattern.
void CompensationBorder::findTies(std::string_view patternType) {
    for (const TieRule& rule : tieRules) {
        // `beforeCorner` may equal the number of corners, since `majorStarts` has one entry more
        // than there are corners.
        if (rule.patternType != patternType || rule.ghost >= std::ssize(ghostPoints) ||
            rule.corner >= std::ssize(idealBorder) || rule.beforeCorner > std::ssize(idealBorder))
            continue;
        const auto first = compBorder.begin() + majorStarts[rule.afterCorner] + 1;
        const auto last = compBorder.begin() + majorStarts[rule.beforeCorner];
        const auto nearest = std::ranges::min_element(first, last, {}, [&](MyPoint point) {
            return MyMath::toSingle(distancePoints(point, ghostPoints[rule.ghost]));
        });
        // A side too short for points leaves the range empty, and then there is no tie.
        if (nearest != last) ties.push_back({rule.corner, static_cast<int>(nearest - compBorder.begin())});
    }
}

// The order gives the sides their numbers: outline, ghost box, ties. Shaping alters no count, so a
// number means the same side before and after. A tie ends at the current position of its point and
// follows it, while its corner stays.
std::vector<pointSegment> CompensationBorder::makeBorderSides() const {
    std::vector<pointSegment> sides;
    sides.reserve(compCount());
    for (int i = 0; i < compCount(); ++i)
        sides.push_back({pointAt(i), pointAt(i + 1)});
    constexpr std::size_t boxCorners = 4;
    if (ghostPoints.size() >= boxCorners) {
        for (std::size_t i = 0; i < boxCorners; ++i)
            sides.push_back({ghostPoints[i], ghostPoints[(i + 1) % boxCorners]});
    }
    for (const Tie& tie : ties)
        sides.push_back({idealBorder[tie.corner], compBorder[tie.point]});
    return sides;
}

// Selecting

void CompensationBorder::setHideSegs(std::string_view sections) {
    hideSegs.clear();
    text::forEachPiece(sections, ",",
                       [&](std::string_view number) { hideSegs.push_back(numbers::toInt(number)); });
}

void CompensationBorder::selectMajorBorder(int step) {
    // Without points there are no section starts to look up, and pointAt() would take a remainder
    // by zero.
    if (!isLoaded()) return;
    const int lastSection = static_cast<int>(idealBorder.size()) - 1;
    selSection = MyMath::circularIndex(selSection + step, lastSection, 0);
    // Steps on past hidden sections: with 2 hidden, a step of 1 from 1 ends at 3. A step of 0
    // moves forward if its section is hidden. The limit on tries ends the loop even when all are
    // hidden.
    for (int tries = 0; tries <= lastSection && std::ranges::count(hideSegs, selSection) > 0; ++tries)
        selSection = MyMath::circularIndex(selSection + (step == 0 ? 1 : step), lastSection, 0);
    loadSectionAnchors();
}

void CompensationBorder::loadSectionAnchors() {
    const std::vector<int> fixed = fixedPoints();
    // The first and last fixed points are the section's corners, so both always exist. Anchors
    // found this way are in order of position; the order in which they were set is lost when a
    // section is selected again.
    anchorList.assign(fixed.begin() + 1, fixed.end() - 1);
}

// Ascending indexes, corners included. In the closing section the last one equals compCount(), so
// it has to be read through pointAt().
std::vector<int> CompensationBorder::fixedPoints() const {
    std::vector<int> fixed;
    for (int i = selStart(); i <= selEnd(); ++i) {
        if (markAt(i) != Mark::free) fixed.push_back(i);
    }
    return fixed;
}

CompensationBorder::Chord CompensationBorder::chord() const {
    return {pointAt(selStart()), pointAt(selEnd()), spacing};
}

// Shaping

void CompensationBorder::keepShape() {
    // Leaves out the corner at the end: it never moves, and in the closing section its index lies
    // beyond the array.
    earlier.push_back({selSection,
                       {compBorder.begin() + selStart(), compBorder.begin() + selEnd()},
                       {pointMarks.begin() + selStart(), pointMarks.begin() + selEnd()},
                       anchorList});
}

void CompensationBorder::setAnchorPoint(float x, float y, bool smooth) {
    if (!isLoaded()) return;
    const Chord side = chord();
    const auto along = side.stationOf({x, y});
    const auto number = along ? side.nearestPoint(*along) : std::nullopt;
    if (!number) return;
    // Only once the point is accepted, so that a rejected one leaves nothing to take back.
    keepShape();
    const int index = selStart() + *number;
    // Shifts the measured point along the side to the station and keeps its distance across. On a
    // side from (0, 0) to (10, 0) with spacing 3, (6, 2) belongs to the point at 5 and puts it at
    // (5, 2).
    compBorder[index] =
        MyMath::getInlineSegment(side.start, side.end, {x, y}, side.station(*number) - *along);
    pointMarks[index] = Mark::anchor;
    // A point pulled a second time is listed once, as the newest.
    std::erase(anchorList, index);
    anchorList.push_back(index);
    if (!smooth) rebuildSection();
}

void CompensationBorder::rebuildSection() {
    const Chord side = chord();
    const std::vector<int> fixed = fixedPoints();
    for (std::size_t span = 1; span < fixed.size(); ++span) {
        const MyPoint from = pointAt(fixed[span - 1]);
        const MyPoint to = pointAt(fixed[span]);
        for (int i = fixed[span - 1] + 1; i < fixed[span]; ++i) {
            // The index less the section's start is the point's number on the side. Its
            // perpendicular is cut with the straight span: between a corner at (0, 0) and an
            // anchor at (5, 2), the point at station 2 comes to (2, 0.8).
            const MyPoint onChord = side.place(i - selStart());
            compBorder[i] = MyMath::getLineIntersectionPoints(onChord, side.across(onChord), from, to).point;
        }
    }
}

void CompensationBorder::removeLastAnchor() {
    // The shapes of all sections share one list, so the newest of the selected one is sought from
    // the back. Smoothing keeps no shape of its own and goes together with the anchor before it.
    const auto last = std::ranges::find(earlier.rbegin(), earlier.rend(), selSection, &Shape::section);
    if (last == earlier.rend()) return;
    std::ranges::copy(last->points, compBorder.begin() + selStart());
    std::ranges::copy(last->marks, pointMarks.begin() + selStart());
    anchorList = std::move(last->anchors);
    // The base of a reverse iterator is one element further on, hence the step before converting.
    earlier.erase(std::next(last).base());
}

void CompensationBorder::clearAllAnchors() {
    if (!isLoaded()) return;
    // The marks have to be free before the rebuilding, which then finds just the two corners and
    // lays the points straight. The earlier shapes go too, so this cannot be taken back.
    std::fill(pointMarks.begin() + selStart() + 1, pointMarks.begin() + selEnd(), Mark::free);
    anchorList.clear();
    std::erase_if(earlier, [this](const Shape& shape) { return shape.section == selSection; });
    rebuildSection();
}

void CompensationBorder::makeArc(float x, float y) {
    if (!isLoaded()) return;
    const Chord side = chord();
    if (!side.stationOf({x, y})) return;
    keepShape();
    anchorList.clear();
    MyArc arc;
    arc.init(side.start, side.end, {x, y}, 0.5);
    for (int number = 1; number <= side.count; ++number) {
        compBorder[selStart() + number] = arc.getArcPoint(side.station(number));
        // The arc leaves no anchors, so smoothing refuses it, and a following setAnchorPoint()
        // without `smooth` replaces it by straight spans.
        pointMarks[selStart() + number] = Mark::free;
    }
}

bool CompensationBorder::applySmoothing(float smoothFactor) {
    // Two fixed points are just the corners, with nothing to curve through.
    if (!isLoaded() || fixedPoints().size() <= 2) return false;
    MySmoothing smoothing;
    smoothing.init(getSortedAnchors());
    smoothing.makeSplineHandles(compBorder, smoothFactor);
    smoothing.makeSmoothingSpline(compBorder, chord().margin, spacing);
    return true;
}

bool CompensationBorder::setSmooth(float x, float y, float smoothFactor) {
    // A rejected point does not stop the smoothing, so the answer tells whether the section has
    // anchors, not whether this point was taken.
    setAnchorPoint(x, y, true);
    return applySmoothing(smoothFactor);
}

// The border as it is now

std::string CompensationBorder::getCompBorder() const {
    return PointListUtils::pointArrayToList(compBorder);
}

std::vector<PlotLine> CompensationBorder::loadBorder2() const {
    std::vector<PlotLine> lines;
    lines.reserve(compCount());
    for (int i = 0; i < compCount(); ++i)
        lines.push_back({pointAt(i).x, pointAt(i).y, pointAt(i + 1).x, pointAt(i + 1).y});
    return lines;
}

std::string CompensationBorder::getAnchors() const {
    return listed(std::span(majorStarts).first(idealBorder.size()));
}

std::string CompensationBorder::getSortedAnchors() const {
    if (!isLoaded()) return {};
    std::vector<int> fixed = fixedPoints();
    // The closing section ends at the first corner again: with 44 points the last index becomes 0.
    fixed.back() %= compCount();
    return listed(fixed);
}

std::string CompensationBorder::getAnchorInfo() const {
    if (!isLoaded()) return {};
    std::string marks;
    for (int i = selStart(); i <= selEnd(); ++i)
        marks += static_cast<char>(markAt(i));
    return marks + "   " + listed(anchorList);
}

bool CompensationBorder::fabCompRestore() {
    if (preservedBorder.size() != compBorder.size()) {
        TsUtilities::tsMessageBox(
            "", "The fabric compensation was made for a zone of another size. It has been removed.", "OK");
        return false;
    }
    // Only the positions come back. Marks and anchors stay those of the present border.
    compBorder = preservedBorder;
    return true;
}

// Drawing

void CompensationBorder::drawBorderLines(Picture& picture) const {
    guides::drawOutline(picture, idealBorder, plotColours::grey);
}

void CompensationBorder::plotAll(Picture& picture, bool plotSelected) const {
    plotCompBorderPoints(picture);
    if (plotSelected) plotSelectedBorder(picture);
}

void CompensationBorder::plotCompBorderPoints(Picture& picture) const {
    guides::drawOutline(picture, compBorder, plotColours::guide);
}

void CompensationBorder::plotSelectedBorder(Picture& picture) const {
    if (!isLoaded()) return;
    picture.drawWidth = 2;
    // pointAt() wraps round, so the closing section is drawn up to the first corner.
    for (int i = selStart(); i < selEnd(); ++i)
        picture.drawLine(pointAt(i).x, pointAt(i).y, pointAt(i + 1).x, pointAt(i + 1).y, plotColours::green);
    picture.drawWidth = 1;

    picture.fillStyle = platform::FillStyle::solid;
    picture.fillColour = plotColours::ground;
    // A fixed share of the visible width, so the rings look equally large at any zoom.
    const float radius = MyMath::toSingle(picture.scale().width / 400);
    for (const int index : fixedPoints())
        picture.drawCircle(pointAt(index).x, pointAt(index).y, radius, plotColours::green);
    picture.fillStyle = platform::FillStyle::transparent;
}

void CompensationBorder::plotBoundaries(Picture& picture) const {
    if (!isLoaded()) return;
    const Chord side = chord();
    for (const MyPoint corner : {side.start, side.end}) {
        // Drawn at the two stations, 0 and the full length, between which stationOf() accepts a
        // point. A level or upright side gets a fixed length of 10, a slanting one a line as long
        // as itself.
        MyPoint outer = side.across(corner);
        if (side.start.y == side.end.y) outer = {corner.x, corner.y + 10};
        if (side.start.x == side.end.x) outer = {corner.x + 10, corner.y};
        picture.drawLine(corner.x, corner.y, outer.x, outer.y, picture.foreColour);
    }
}
