/*
 * Keeps a block for the slice "a" and bends the slice into it as "b". Needle positions set the
 * block in vlPlacement(), or adjust single placement points in vlFineAligment(). vlDoDistortion()
 * then reads the corners from PlacementPoints, not from vlBlock, so that fine adjustments count.
 * While the plot's freezeEnds is set, the ends of "b" are pulled to vlStart and vlEnd; otherwise
 * these two follow the bent stitches.
 */
#include "sewing/placing/VlPlacing.h"

#include "carriage/control/runState.h"
#include "core/text/numbers.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/fillMethods.h"

#include <algorithm>
#include <cmath>
#include <complex>

namespace {

enum Corner { upperLeft, upperRight, lowerRight, lowerLeft };

constexpr int taperPercent = 30;

MyPoint moved(MyPoint point, float dx, float dy) {
    return {point.x + dx, point.y + dy};
}

/// Over how many lines the move of one end is spread.
int vlTaperCount(int lineCount) {
    // 10 lines give 3. At least 1, because pullEnds() divides by this count.
    return std::max(numbers::toInt32(taperPercent * lineCount / 100.0), 1);
}

// Moves the first and last point onto the given ones and lets the shift fade out over the
// neighbouring joints. With 10 lines the taper is 3: joints 1 and 2 take 2/3 and 1/3 of the
// start's move, joints 7, 8 and 9 take 1/3, 2/3 and all of the end's move. The lines must not be
// empty.
void pullEnds(std::vector<PlotLine>& lines, MyPoint start, MyPoint end) {
    const int count = static_cast<int>(lines.size());
    const int taper = vlTaperCount(count);
    const MyPoint startMove{start.x - lines.front().x1, start.y - lines.front().y1};
    const MyPoint endMove{end.x - lines.back().x2, end.y - lines.back().y2};
    // Joint 1 lies behind the first line.
    const auto moveJoint = [&](int joint, MyPoint move, int steps) {
        const float share = static_cast<float>(steps) / static_cast<float>(taper);
        PlotLine &before = lines[joint - 1], &after = lines[joint];
        // Both sides of the joint get the same shift, so lines that met there still meet.
        for (float* x : {&before.x2, &after.x1})
            *x += share * move.x;
        for (float* y : {&before.y2, &after.y1})
            *y += share * move.y;
    };
    for (int joint = 1; joint < taper; ++joint)
        moveJoint(joint, startMove, taper - joint);
    // A single line has no joint. Without the lower bound of 1 the loop would begin at joint 0 and
    // reach for the line before the first.
    for (int joint = std::max(count - taper, 1); joint < count; ++joint)
        moveJoint(joint, endMove, joint - (count - taper) + 1);
    // Assigned rather than shifted, so that the ends lie exactly on the points, without rounding.
    lines.front().x1 = start.x;
    lines.front().y1 = start.y;
    lines.back().x2 = end.x;
    lines.back().y2 = end.y;
}

}  // namespace

void VlPlacing::vlBlockInit(float width, float height) {
    plotObject::shared().setFixedBlockDims(width, height);
    // Reads the fixed block dimensions, so these have to be set first.
    setWholeBlock({0, 0});
    PlacementPoints::shared().setPoints(vlBlock);
    vlSetNewOffsets();
}

void VlPlacing::vlSetNewOffsets() {
    const std::vector<PlotLine>& lines = plotObject::shared().aryA.lines;
    vlStartOffset = lines.empty() ? MyPoint() : lines.front().start();
    vlEndOffset = lines.empty() ? MyPoint() : lines.back().end();
    // Must come before the capture, which copies the start and end points that are set here.
    vlApplyOffsets(vlBlock[upperLeft]);
    // A stretch must not begin from the block of another slice.
    capturePrecisePoints();
}

void VlPlacing::getNextPlacementBorder(const PlotLine& current, const PlotLine& next) {
    PlacementPoints& points = PlacementPoints::shared();
    points.getNextPlacementBorder(current, next);
    vlBlock = points.corners();
    const MyPoint alignment = sewingRun::alignment();
    for (MyPoint& corner : vlBlock)
        corner = moved(corner, alignment.x, alignment.y);
    // Written back because the corners were shifted by the alignment only in the block's own copy.
    points.setPlacementCoordinates(vlBlock);
    vlBlockHeight = std::fabs(vlBlock[upperLeft].y - vlBlock[lowerLeft].y);
}

void VlPlacing::vlApplyOffsets(MyPoint corner) {
    PlacementPoints::shared().vlStart = moved(vlStartOffset, corner.x, corner.y);
    PlacementPoints::shared().vlEnd = moved(vlEndOffset, corner.x, corner.y);
}

void VlPlacing::capturePrecisePoints() {
    preciseCorners = vlBlock;
    preciseStartPoint = PlacementPoints::shared().vlStart;
    preciseEndPoint = PlacementPoints::shared().vlEnd;
}

void VlPlacing::setWholeBlock(MyPoint corner) {
    const float width = plotObject::shared().fixedBlockWidth;
    vlBlockHeight = plotObject::shared().fixedBlockHeight;
    vlBlock = {corner, moved(corner, width, 0), moved(corner, width, vlBlockHeight),
               moved(corner, 0, vlBlockHeight)};
}

// The two upper corner kinds move one side and put its lower corner straight below, at the block's
// height. The others lay the whole block anew at its fixed size. With the needle at x = 10 and a
// width of 4, the left side comes to 8 for topCenter and to 6 for topRight.
void VlPlacing::vlPlacement(MyPoint needle, Kind kind, bool clearFreeze) {
    plotObject& plot = plotObject::shared();
    const bool isByCorner = kind == Kind::blockCorner || kind == Kind::manualStart;
    if (clearFreeze && !isByCorner) plot.freezeEnds = false;
    if (kind == Kind::upperRightCorner) {
        vlBlock[upperRight] = needle;
        vlBlock[lowerRight] = moved(needle, 0, vlBlockHeight);
    } else if (kind == Kind::upperLeftCorner) {
        vlBlock[upperLeft] = needle;
        vlBlock[lowerLeft] = moved(needle, 0, vlBlockHeight);
    } else if (kind == Kind::topRight || kind == Kind::topCenter) {
        setWholeBlock(moved(needle, -plot.fixedBlockWidth / (kind == Kind::topCenter ? 2.0F : 1.0F), 0));
    } else {
        const MyPoint offset = isByCorner                  ? MyPoint()
                               : kind == Kind::startAnchor ? vlStartOffset
                                                           : vlEndOffset;
        // Steps back from the anchor to the upper left corner. A needle at (10, 5) and an offset
        // of (1, 2) give the corner (9, 3), and the anchor then falls on the needle again.
        setWholeBlock(moved(needle, -offset.x, -offset.y));
        vlApplyOffsets(vlBlock[upperLeft]);
        capturePrecisePoints();
    }
    PlacementPoints::shared().setPoints(vlBlock);
}

void VlPlacing::vlFineAligment(MyPoint needle, std::string_view position) {
    PlacementPoints& points = PlacementPoints::shared();
    // Any other position releases held ends, so the next vlDoDistortion() lets both follow the
    // block again.
    plotObject::shared().freezeEnds = position == "start" || position == "end";
    if (position == "start") points.vlStart = needle;
    if (position == "end") points.vlEnd = needle;
    if (position == "upper right") points.setSlot(2, needle);
    if (position == "lower right") points.setSlot(3, needle);
    if (position == "lower left") points.setSlot(4, needle);
    if (position == "lower right fix vert") projectCorner(3, vlBlock[upperRight], needle);
    if (position == "lower left fix vert") projectCorner(4, vlBlock[upperLeft], needle);
    if (position == "end point") turnAndStretch(preciseStartPoint, preciseEndPoint, needle);
    if (position == "start point") turnAndStretch(preciseEndPoint, preciseStartPoint, needle);
}

// Extends the line from the upper corner through the needle down to the block's height. From (0,
// 0) through (1, 5) with a height of 10, dy is -5 and the shift is -1 * 10 / -5 = 2, so the corner
// goes to (2, 10).
void VlPlacing::projectCorner(int slot, MyPoint upperCorner, MyPoint needle) const {
    // A needle level with the corner would otherwise mean a division by zero.
    const float dy = upperCorner.y != needle.y ? upperCorner.y - needle.y : 0.0001F;
    const float shift = (upperCorner.x - needle.x) * vlBlockHeight / dy;
    // A nearly level line would throw the corner far aside. Beyond four block heights the slot
    // keeps its old place.
    if (std::fabs(shift) <= 4 * vlBlockHeight)
        PlacementPoints::shared().setSlot(slot, moved(upperCorner, shift, vlBlockHeight));
}

// Stretches only along the line from the pivot to the point that moves.
void VlPlacing::turnAndStretch(MyPoint pivot, MyPoint from, MyPoint to) const {
    using Vector = std::complex<double>;
    const auto fromPivot = [pivot](MyPoint point) { return Vector(point.x - pivot.x, point.y - pivot.y); };
    const Vector before = fromPivot(from), after = fromPivot(to);
    // A point that coincides with the pivot gives no length to compare, so the block is then only
    // turned.
    const double factor = std::abs(before) > 0 ? std::abs(after) / std::abs(before) : 1;
    // Starts from the captured corners, so that repeated calls do not add up.
    PlacementPoints::Corners corners = preciseCorners;
    for (MyPoint& corner : corners) {
        // Turns the line from the pivot level, stretches along it, then turns it to its new
        // direction. With the pivot at (0, 0) and the point going from (2, 0) to (0, 4), the
        // factor is 2 and a corner at (1, 1) becomes (2, 1), then (-1, 2).
        const Vector level = fromPivot(corner) * std::polar(1.0, -std::arg(before));
        const Vector turned = Vector(level.real() * factor, level.imag()) * std::polar(1.0, std::arg(after));
        corner = MyMath::toPoint(pivot.x + turned.real(), pivot.y + turned.imag());
    }
    PlacementPoints::shared().setPoints(corners);
}

void VlPlacing::vlResetEndPoint(std::string_view whichEnd) {
    if (whichEnd == "start") PlacementPoints::shared().vlStart = vlUnpulledStartPoint;
    if (whichEnd == "end") PlacementPoints::shared().vlEnd = vlUnpulledEndPoint;
}

bool VlPlacing::vlDoDistortion() {
    plotObject& plot = plotObject::shared();
    PlacementPoints& points = PlacementPoints::shared();
    if (plot.aryA.lines.empty()) return false;
    fillMethods::bendBox(plot.aryA, plot.baseBorder, points.corners(), plot.aryB);
    // Noted before any pulling, since vlResetEndPoint() returns to these.
    vlUnpulledStartPoint = plot.aryB.lines.front().start();
    vlUnpulledEndPoint = plot.aryB.lines.back().end();
    if (plot.freezeEnds) {
        pullEnds(plot.aryB.lines, points.vlStart, points.vlEnd);
        // pullEnds() changes only the lines, so the sections have to be worked out again.
        plot.aryB.analyzeSections();
    } else {
        points.vlStart = vlUnpulledStartPoint;
        points.vlEnd = vlUnpulledEndPoint;
    }
    return true;
}
