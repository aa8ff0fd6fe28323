#include "borders/fullBorder/fullBorder.h"

#include "borders/design/borderDrawing.h"
#include "borders/design/borderFile.h"
#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/transform.h"
#include "ui/MyColors.h"

#include <algorithm>

using PointListUtils::pointArrayToList;
using PointListUtils::pointListToArray;

namespace {

using Points = std::vector<MyPoint>;

/// Turned about its first point, which goes to the anchor.
Points placeSide(Points points, double degrees, MyPoint anchor) {
    transform turn;
    turn.resetTransform();
    turn.SetTranslateMatrix(-points.front().x, -points.front().y);
    turn.SetRotateMatrixDeg(degrees);
    turn.SetTranslateMatrix(anchor.x, anchor.y);
    turn.transformPoints(points);
    return points;
}

void turnToTop(fullBorder::Piece& piece) {
    const StripPoints& strip = piece.strip.getBorder();
    if (strip[7].y >= strip[0].y) return;
    const MyPoint middle = piece.strip.getBorderExtents().getCenterPoint();
    for (MyPoint& point : piece.points)
        if (isPlace(point)) point = {2 * middle.x - point.x, 2 * middle.y - point.y};
    std::ranges::reverse(piece.points);
}

float bandHeight(const borderLines& strip) {
    return std::fabs(strip.getBorder()[7].y - strip.getBorder()[0].y) - strip.outerMargin - strip.innerMargin;
}

/// How wide the sides of the frame are.
float sideWidth(const fullBorder::Piece& top, const fullBorder::Piece& side, float frameRight) {
    const auto sideBox = ExtentsTracker::of(side.points);
    const MyPoint topEnd = top.points.back(), sideStart = side.points.front();
    if (top.borderType == BorderType::miter) return frameRight - topEnd.x + sideBox.maxY() - sideStart.y;
    const StripPoints& strip = top.strip.getBorder();
    const float corner = strip[1].x - strip[0].x - top.strip.outerMargin - top.strip.innerMargin;
    const float topOutside = ExtentsTracker::of(top.points).maxX() - topEnd.x;
    const float sideOutside = sideStart.y - sideBox.minY();
    return std::max(sideOutside, topOutside) +
           std::max(bandHeight(side.strip) - sideOutside, corner - topOutside);
}

/// How much of the band the next side begins short of its own place, at the end of this one.
float shortfall(const fullBorder::Piece& side, const fullBorder::Piece& next) {
    const ExtentsTracker strip = side.strip.getBorderExtents(), nextStrip = next.strip.getBorderExtents();
    const MyPoint end = side.points.back(), start = next.points.front();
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
    fullBorder frame;
    frame.patData = top.points;
    for (const int degrees : {90, 180, 270}) {
        const Points piece =
            placeSide(degrees == 180 ? top.points : side.points, degrees, frame.patData.back());
        frame.patData.insert(frame.patData.end(), piece.begin(), piece.end());
    }
    const auto [left, upper, right, lower] = ExtentsTracker::of(frame.patData).GetExtents();
    const float across = sideWidth(top, side, right), down = bandHeight(top.strip);
    frame.outerBox = boxOf(left, upper, right, lower);
    frame.innerBox = boxOf(left + across, upper + down, right - across, lower - down);
    constexpr float unseen = 0.1F;
    frame.isDrawnIn = std::max(shortfall(top, side), shortfall(side, top)) > unseen;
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
    if (!borderFile::write(path, toString())) return false;
    const double side = 82 * 15 / platform::pixelRatio();
    platform::Picture thumbnail(side, side);
    borderDrawing::frameAbout(thumbnail, extents(), 1.15);
    PointListUtils::plotPointArray(thumbnail, patData, {.colour = MyColors::anyGray(64)});
    thumbnail.save(path + ".bmp");
    return true;
}
