/*
 * Builds a frame from a top and a side design, writes it as three tagged lines of text and reads
 * it back. Both pieces are first turned so that their inner edge lies below the outer one, y
 * growing downwards. They are then laid as top, right, bottom and left, each a quarter turn
 * further. The outer box is the extent of the finished pattern, and the inner box is measured
 * inwards from it. Mitred pieces are placed by the corners of their strips, others by the point
 * where the last piece ended.
 */
#include "borders/fullBorder/fullBorder.h"

#include "borders/design/borderDrawing.h"
#include "borders/design/borderFile.h"
#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/transform.h"
#include "ui/MyColors.h"

#include <algorithm>

using PointListUtils::pointArrayToList;
using PointListUtils::pointListToArray;

namespace {

using Points = std::vector<MyPoint>;

/// Turned about a point that goes to the anchor.
Points placeSide(Points points, MyPoint point, double degrees, MyPoint anchor) {
    transform turn;
    turn.resetTransform();
    turn.SetTranslateMatrix(-point.x, -point.y);
    turn.SetRotateMatrixDeg(degrees);
    turn.SetTranslateMatrix(anchor.x, anchor.y);
    turn.transformPoints(points);
    return points;
}

// Half a turn about the middle of the strip leaves its extents as they are, so piece.strip itself
// stays unturned. Its points 0 and 7 then still have their old order in height, which bandHeight
// evens out with fabs. Breaks are not places and are left alone.
void turnToTop(fullBorder::Piece& piece) {
    const StripPoints& strip = piece.strip.getBorder();
    if (strip[7].y >= strip[0].y) return;
    const MyPoint middle = piece.strip.getBorderExtents().getCenterPoint();
    for (MyPoint& point : piece.points)
        if (isPlace(point)) point = {2 * middle.x - point.x, 2 * middle.y - point.y};
    // The half turn also swaps the direction of the path; reversing the points restores it.
    std::ranges::reverse(piece.points);
}

float bandHeight(const borderLines& strip) {
    return std::fabs(strip.getBorder()[7].y - strip.getBorder()[0].y) - strip.marginsAcross();
}

/// Where the frame goes from one side into the next. Closed figures and upright lines have no such ends.
ExtentsTracker::EndPoints endsOf(const Points& points) {
    const auto ends = patternEnds(points);
    if (ends.start.x < ends.end.x) return ends;
    return {points.front(), points.back()};
}

/// How wide the sides of the frame are.
float sideWidth(const fullBorder::Piece& top, const fullBorder::Piece& side, float frameRight) {
    // Holds only for frames that are not mitred: there the top keeps its own coordinates and the
    // side's start lies on the top's end. With the frame's right edge at 100, the top's end at 98,
    // and a side that starts at y 3 and reaches down to y 12, the side is 2 + 9 = 11 wide.
    return frameRight - endsOf(top.points).end.x + ExtentsTracker::of(side.points).maxY() -
           endsOf(side.points).start.y;
}

/// How much of the band the next side begins short of its own place, at the end of this one.
float shortfall(const fullBorder::Piece& side, const fullBorder::Piece& next) {
    const ExtentsTracker strip = side.strip.getBorderExtents(), nextStrip = next.strip.getBorderExtents();
    const MyPoint end = endsOf(side.points).end, start = endsOf(next.points).start;
    // Both values compare with strips laid corner to corner. If this strip ends at 100 and its
    // pattern at 94, while the next pattern starts 2 below the upper edge of its strip, the next
    // side moves 6 - 2 = 4 inwards; in a band 10 high that is 0.4.
    const float inwards = strip.maxX() - end.x - (start.y - nextStrip.minY()),
                back = start.x - nextStrip.minX() - (end.y - strip.minY());
    return std::max(inwards, back) / bandHeight(side.strip);
}

fullBorder::Box boxOf(float left, float top, float right, float bottom) {
    return {{{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
}

bool readBox(std::string_view list, fullBorder::Box& box) {
    const Points corners = pointListToArray(list);
    if (corners.size() != box.size() || !std::ranges::all_of(corners, isPlace)) return false;
    std::ranges::copy(corners, box.begin());
    return true;
}

}  // namespace

fullBorder fullBorder::buildFullBorder(Piece top, Piece side) {
    turnToTop(top);
    turnToTop(side);
    // Mitred strips lie corner to corner, whether or not their patterns meet. Others follow the patterns.
    const bool isMiter = top.borderType == BorderType::miter;
    const ExtentsTracker topStrip = top.strip.getBorderExtents(), sideStrip = side.strip.getBorderExtents();
    const Box corners = boxOf(0, 0, topStrip.getWidth(), sideStrip.getWidth());
    constexpr float widestJoin = 0.1F;
    fullBorder frame;
    MyPoint lastEnd = endsOf(top.points).start;
    for (int i = 0; i < 4; ++i) {
        const Points& points = i % 2 == 0 ? top.points : side.points;
        const ExtentsTracker& strip = i % 2 == 0 ? topStrip : sideStrip;
        const auto ends = endsOf(points);
        const MyPoint start = isMiter ? MyPoint{strip.minX(), strip.minY()} : ends.start;
        const MyPoint anchor = isMiter ? corners[i] : lastEnd;
        const Points piece = placeSide(points, start, 90 * i, anchor);
        // The end goes through the same turn as the points, so it is where the next unmitred side
        // is anchored.
        lastEnd = placeSide({ends.end}, start, 90 * i, anchor).front();
        if (i > 0 && borders::distance(frame.patData.back(), piece.front()) > widestJoin)
            frame.patData.push_back(breakPoint);
        frame.patData.insert(frame.patData.end(), piece.begin(), piece.end());
    }
    const auto [left, upper, right, lower] = ExtentsTracker::of(frame.patData).GetExtents();
    // A mitred side is as wide as its strip without margins; otherwise the width is measured on
    // the patterns themselves.
    const float across = isMiter ? bandHeight(side.strip) : sideWidth(top, side, right),
                down = bandHeight(top.strip);
    frame.outerBox = boxOf(left, upper, right, lower);
    frame.innerBox = boxOf(left + across, upper + down, right - across, lower - down);
    constexpr float unseen = 0.1F;
    // Opposite corners are alike, so top into side and side into top cover all four.
    frame.isDrawnIn = !isMiter && std::max(shortfall(top, side), shortfall(side, top)) > unseen;
    return frame;
}

std::string fullBorder::toString() const {
    const auto line = [](const Points& points, std::string_view name) {
        return xmiUtils::makeTag(pointArrayToList(points, -1, 0, 0, true), name).append(text::lineEnd);
    };
    return line({outerBox.begin(), outerBox.end()}, "OUTERBOX") +
           line({innerBox.begin(), innerBox.end()}, "INNERBOX") + line(patData, "PATDATA");
}

std::optional<fullBorder> fullBorder::read(std::string_view text) {
    // isDrawnIn is not part of the text, so it is false in a frame that was read.
    fullBorder frame;
    frame.patData = pointListToArray(xmiUtils::viewTag(text, "PATDATA"));
    std::ranges::replace_if(frame.patData, std::not_fn(isPlace), breakPoint);
    if (readBox(xmiUtils::viewTag(text, "OUTERBOX"), frame.outerBox) &&
        readBox(xmiUtils::viewTag(text, "INNERBOX"), frame.innerBox) && frame.extents().minDim() > 0 &&
        std::ranges::any_of(frame.patData, isPlace))
        return frame;
    TsUtilities::tsMessageBox("", "This is an invalid 'KFB' file", "OK");
    return std::nullopt;
}

bool fullBorder::save(const std::string& path) const {
    // The text goes first: if it cannot be written, no thumbnail is made.
    if (!borderFile::write(path, toString())) return false;
    const double side = 82 * 15 / platform::pixelRatio();
    platform::Picture thumbnail(side, side);
    borderDrawing::frameAbout(thumbnail, extents(), 1.15);
    PointListUtils::plotPointArray(thumbnail, patData, {.colour = MyColors::anyGray(64)});
    thumbnail.save(path + ".bmp");
    return true;
}
