/*
 * Lays a box for one row of an edge-to-edge pattern, divides it into repeats and tests it against
 * the fabric and the safe area. The touch points follow from the corners and boxMode until both
 * are used to tilt the box, when the corners follow from them. Clip points turn the safe area into
 * the fabric region, which decides whether another row fits. The row height and pattern extents
 * are kept between calls, so initBox has to come before placing, and the repeats are to be made
 * anew after the box has changed.
 */
#include "panto/edgeToEdge/PantoBox2point.h"

#include "carriage/control/motors.h"
#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/lines/linePlacement.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"

#include <algorithm>

using MyMath::getNewSegmentByLength;
using rvControlPanelProcs::locateNeedle;
using TsUtilities::tsMessageBox;
using Quad = PantoBox2point::Quad;

namespace {

// The position of a letter is the number of its side, which is also the corner where that side
// begins: t is 0, r is 1, b is 2 and l is 3.
constexpr std::string_view sideLetters = "trbl";
// A row that would reach no further onto the quilt is none.
constexpr float leastReach = 0.1F;

float areaWidth() {
    return sewingValues::state.safeAreaWidth;
}
float areaHeight() {
    return sewingValues::state.safeAreaHeight;
}

// y grows downwards, so the top is the smaller number.
Quad levelBox(float left, float top, float right, float bottom) {
    return {{{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
}

float distance(MyPoint a, MyPoint b) {
    return MyMath::toSingle(MyMath::distancePoints(a, b));
}

MyPoint heldInSafeArea(MyPoint place) {
    return {std::clamp(place.x, 0.0F, areaWidth()), std::clamp(place.y, 0.0F, areaHeight())};
}

/// The lengths of a pattern at the height of a row.
struct Repeat {
    Repeat(const ExtentsTracker& pattern, float height) {
        // A pattern without height gets the ratio 0. All its lengths are then 0, and offsets()
        // returns none. A pattern 6 wide and 2 high in a row of 5 has the ratio 2.5 and becomes 15
        // wide.
        const float ratio = pattern.getHeight() > 0 ? height / pattern.getHeight() : 0;
        width = pattern.getWidth() * ratio;
        endToEnd = pattern.getEndPointWidth() * ratio;
        startOffset = pattern.getStartDeltaX() * ratio;
    }
    // Such a pattern ends almost where it began, as one 5 wide whose ends are 0.4 apart. Stepping
    // by that distance would pile the repeats on each other, so they are set a full width apart.
    bool isNearlyClosed() const { return width > 10 * endToEnd; }

    /// None of a pattern that hardly moves on.
    std::vector<float> offsets(float first, float limit) const {
        constexpr float mostRepeats = 10'000;
        const float step = isNearlyClosed() ? width : endToEnd;
        // The bound on the count also keeps a tiny step from filling memory: 0.001 over 20 inches
        // would be 20,000 repeats, so none are made. Otherwise at least the first offset is
        // returned.
        if (step <= 0 || (limit - first) / step > mostRepeats) return {};
        std::vector<float> all{first};
        // The limit applies to where a repeat begins. From 0 to a limit of 10 with a step of 4
        // this gives 0, 4 and 8, and a repeat 4 wide at 8 reaches 12.
        while (all.back() + step <= limit)
            all.push_back(all.back() + step);
        return all;
    }

    float width;
    float endToEnd;  // across only: a stem that stands beside its leaf tells nothing
    float startOffset;
};

std::vector<Quad> makeRepeatBoxes(const Quad& row, const std::vector<float>& offsets, float width,
                                  float topScale = 1, float bottomScale = 1) {
    // The upper and lower edges are measured separately, so repeats follow a tilted box. The two
    // scales let them fill a box whose top and bottom differ in length.
    const auto top = [&](float along) { return getNewSegmentByLength(row[0], row[1], along * topScale); };
    const auto bottom = [&](float along) {
        return getNewSegmentByLength(row[3], row[2], along * bottomScale);
    };
    std::vector<Quad> boxes;
    boxes.reserve(offsets.size());
    for (const float offset : offsets)
        boxes.push_back({top(offset), top(offset + width), bottom(offset + width), bottom(offset)});
    return boxes;
}

bool wantsToCorrect(const std::string& warning) {
    // Every answer but "Ignore" counts as a wish to correct.
    return tsMessageBox("", warning, "Yes,Ignore") != "Ignore";
}

}  // namespace

// The box

void PantoBox2point::initBox(float height, const ExtentsTracker& pattern, float widthFraction) {
    patExtents = pattern;
    const float ratio = pattern.getHeight() != 0 ? height / pattern.getHeight() : 1;
    // With a safe area 20 wide and a pattern 4 wide at this height, a negative share gives 24.4,
    // from -2.2 to 22.2. A share of 0.9 gives 18, from 1 to 19.
    const float width =
        widthFraction >= 0 ? widthFraction * areaWidth() : areaWidth() + pattern.getWidth() * ratio * 1.1F;
    boxCorners = levelBox((areaWidth() - width) / 2, (areaHeight() - height) / 2, (areaWidth() + width) / 2,
                          (areaHeight() + height) / 2);
    // With both marks cleared, the next placement moves the box again instead of tilting it. The
    // places are worked out from the corners, so they can only follow after those.
    resetTouchPoints();
    updateTouchPoints();
    isLoaded = true;
}

void PantoBox2point::resetPlacement() {
    // The height is measured down the left side, so a tilted box comes back level and just as
    // high.
    initBox(distance(boxCorners[0], boxCorners[3]), patExtents, 0.9F);
}

void PantoBox2point::updateTouchPoints() {
    const auto atStart = [this](int top, int bottom) {
        return MyMath::getNewSegmentByPercent(boxCorners[top], boxCorners[bottom],
                                              patExtents.getStartYperc());
    };
    const auto put = [this](MyPoint left, MyPoint right) {
        touchPoints[0].place = left;
        touchPoints[1].place = right;
    };
    // A boxMode that is none of these leaves the touch points where they were.
    if (boxMode == TOPTOP) put(boxCorners[0], boxCorners[1]);
    if (boxMode == startTop) put(atStart(0, 3), boxCorners[1]);
    if (boxMode == STARTEND) put(atStart(0, 3), atStart(1, 2));
    if (boxMode == STARTBTM) put(atStart(0, 3), boxCorners[2]);
    if (boxMode == BTMBTM) put(boxCorners[3], boxCorners[2]);
}

bool PantoBox2point::placePantoPoint(MyPoint touch, float radius, float height) {
    // Stored before anything can fail, because both moving and tilting build the box from it.
    rowHeight = height;
    // The left point wins when the touch is near both.
    const auto touched = std::ranges::find_if(
        touchPoints, [&](const TouchPoint& point) { return distance(point.place, touch) <= radius; });
    if (touched == touchPoints.end()) return false;
    const int index = static_cast<int>(touched - touchPoints.begin());
    const auto needle = locateNeedle();
    if (!needle) return false;
    const MyPoint place = *needle;
    // Compares the needle, not the touch, with the upper corner at the other end. Two ends nearly
    // in one place would give the row no usable direction.
    if (distance(place, boxCorners[1 - index]) < 2 * radius) {
        tsMessageBox("",
                     "This is an invalid placement.\r\n\r\nYou must provide ample spacing\r\n"
                     "between placement box corners.",
                     "OK");
        return false;
    }
    // Tested before this point is marked as set, so the very first placement takes the branch that
    // moves the whole box.
    if (touchPoints[0].isSet || touchPoints[1].isSet) {
        tiltBox(heldInSafeArea(place), index);
    } else {
        moveBoxToPoint(heldInSafeArea(place), index);
    }
    touched->isSet = true;
    return true;
}

void PantoBox2point::moveBoxToPoint(MyPoint place, int index) {
    const float left = boxCorners[0].x - touchPoints[index].place.x + place.x;
    const float top = boxCorners[0].y - touchPoints[index].place.y + place.y;
    // Uses the left side before it is held in, so the width shrinks when one side is pulled back.
    // On an area 20 wide, a box 18 wide moved to 3 would end at 21; it ends at 19.9 and is 16.9
    // wide.
    const float right = left + distance(boxCorners[0], boxCorners[1]);
    boxCorners = levelBox(left < 0 ? 0.1F : left, top, right > areaWidth() ? areaWidth() - 0.1F : right,
                          top + rowHeight);
    updateTouchPoints();
}

void PantoBox2point::tiltBox(MyPoint place, int index) {
    // at() throws for an index other than 0 or 1. The other touch point stays, and the new corners
    // come from the pair, so here the touch points must not be recalculated from the old corners.
    touchPoints.at(index).place = place;
    boxCorners = PointListUtils::getTiltedBox(boxMode, touchPoints[0].place, touchPoints[1].place, rowHeight,
                                              patExtents);
}

// The edges of the fabric

void PantoBox2point::setClipLine(std::string_view command, int index, std::string_view edgeCode) {
    // The default index of 4 makes a "SET" without an index do nothing. Without a needle position
    // the point stays as it was.
    if (command == "SET" && index >= 0 && index < 4) {
        if (const auto needle = locateNeedle()) clipPoints[index] = {*needle, ClipState::marked};
    }
    if (command == "CLEAR" || command == "ALL" || command == "INIT") clipPoints = {};
    if (command != "INIT") return;
    // A fifth of the shorter side: on an area of 20 by 15 the offered points lie 3 inches in.
    const float inset = 0.2F * std::min(areaWidth(), areaHeight());
    const Quad offered = levelBox(inset, inset, areaWidth() - inset, areaHeight() - inset);
    for (int side = 0; side < 4; ++side) {
        if (!namesEdge(edgeCode, sideLetters.substr(side, 1))) continue;
        // A side needs both its ends, and neighbouring sides share one. The code "qlt" therefore
        // offers three points: 0 and 1 for the top, 3 and 0 for the left.
        for (const int end : {side, (side + 1) % 4})
            clipPoints[end] = {offered[end], ClipState::unmarked};
    }
}

bool PantoBox2point::moveEdgePoint(MyPoint touch, float radius) {
    const auto touched = std::ranges::find_if(clipPoints, [&](const ClipPoint& point) {
        return point.state != ClipState::off && distance(point.place, touch) <= radius;
    });
    if (touched == clipPoints.end()) return false;
    const auto needle = locateNeedle();
    if (!needle || clipPointTooClose(static_cast<int>(touched - clipPoints.begin()), *needle)) return false;
    *touched = {*needle, ClipState::marked};
    // The needle may stand outside the safe area, so the points in use are brought back after the
    // move.
    for (ClipPoint& point : clipPoints)
        if (point.state != ClipState::off) point.place = heldInSafeArea(point.place);
    return true;
}

bool PantoBox2point::clipPointTooClose(int index, MyPoint place) const {
    for (int i = 0; i < 4; ++i) {
        // Points that are off hold no usable place, and the point being moved may stay near its
        // old place. The rest have to be half an inch away, or two ends of an edge could fall
        // together and give it no direction.
        if (i == index || clipPoints[i].state == ClipState::off ||
            distance(clipPoints[i].place, place) >= 0.5F)
            continue;
        tsMessageBox("", "Make sure you have properly moved the needle\r\nto set the edge point.", "OK");
        return true;
    }
    return false;
}

bool PantoBox2point::edgesDone() const {
    // Points that are off do not count, so this is also true when no edge is to be marked.
    return std::ranges::count(clipPoints, ClipState::unmarked, &ClipPoint::state) == 0;
}

bool PantoBox2point::isSideClipped(int side, std::string_view edgeCode) const {
    return namesEdge(edgeCode, sideLetters.substr(side, 1)) && clipPoints[side].state != ClipState::off &&
           clipPoints[(side + 1) % 4].state != ClipState::off;
}

Quad PantoBox2point::getFabricRegion(std::string_view edgeCode) const {
    const std::string code = text::lowerCase(edgeCode);
    const Quad area = levelBox(0, 0, areaWidth(), areaHeight());
    // Where the line through a clipped side meets a side of the safe area.
    const auto crossing = [&](int clipped, int side) {
        return MyMath::getLineIntersectionPoints(clipPoints[clipped].place,
                                                 clipPoints[(clipped + 1) % 4].place, area[side],
                                                 area[(side + 1) % 4])
            .point;
    };
    Quad region = area;
    for (int side = 0; side < 4; ++side) {
        // A corner lies between its own side and the one before. If both are clipped it is the
        // clip point itself; if one is, it is where that edge leaves the safe area. With only the
        // top marked at y 3, corners 0 and 1 move down to 3 and the lower two stay.
        const int before = (side + 3) % 4;
        if (isSideClipped(side, code)) {
            region[side] = isSideClipped(before, code) ? clipPoints[side].place : crossing(side, before);
        } else if (isSideClipped(before, code)) {
            region[side] = crossing(before, side);
        }
    }
    return region;
}

std::vector<int> PantoBox2point::getClippingList(std::span<const MyPoint> region,
                                                 std::span<const Quad> repeats) {
    const auto isInside = [region](MyPoint corner) { return MyMath::pointInPolygon(region, corner); };
    std::vector<int> list;
    // An empty region lists nothing, whereas isFullyOut takes every repeat to be out of one. The
    // numbers come in rising order.
    for (int i = 0; !region.empty() && i < std::ssize(repeats); ++i)
        if (!std::ranges::all_of(repeats[i], isInside)) list.push_back(i);
    return list;
}

bool PantoBox2point::isOffFabric(MyPoint place, std::string_view edgeCode) const {
    for (int side = 0; side < 4; ++side) {
        const MyPoint from = clipPoints[side].place, to = clipPoints[(side + 1) % 4].place;
        // The sides run clockwise, with the fabric on their right.
        if (isSideClipped(side, edgeCode) &&
            (to.x - from.x) * (place.y - from.y) < (to.y - from.y) * (place.x - from.x))
            return true;
    }
    return false;
}

bool PantoBox2point::isFullyOut(std::span<const MyPoint> region, const Quad& repeat) {
    return region.empty() || std::ranges::none_of(repeat, [region](MyPoint corner) {
               return MyMath::pointInPolygon(region, corner);
           });
}

// The repeats

std::vector<Quad> PantoBox2point::populatePanto(float height, bool forRows) {
    rowHeight = height;
    const Repeat repeat(patExtents, height);
    const float length = distance(boxCorners[0], boxCorners[1]);
    // Where the left touch point lies at the pattern's start, the first repeat is set back by its
    // start offset, so that the stitching and not the box begins there. An offset of 0.5 makes the
    // first one begin at -0.5.
    const bool beginsWithBox = repeat.isNearlyClosed() || boxMode == TOPTOP || boxMode == BTMBTM;
    // Backwards it would lie upside down over the row before.
    const bool runsBackwards = boxCorners[1].x < boxCorners[0].x;
    std::vector<float> offsets;
    if (forRows) {
        offsets = repeat.offsets(-repeat.width / 2, areaWidth() + repeat.width);
    } else if (!runsBackwards) {
        offsets = repeat.offsets(beginsWithBox ? 0 : -repeat.startOffset, length);
    }
    // The reset that the message announces is left to the caller, who knows of it by the empty
    // result.
    if (offsets.empty())
        tsMessageBox("",
                     "This placement is not valid.\r\nMake sure to set the left side\r\n"
                     "first, then the right side.\r\n\r\nThe placement is now going to be reset.",
                     "OK");
    return makeRepeatBoxes(boxCorners, offsets, repeat.width);
}

std::vector<Quad> PantoBox2point::populateStretchPanto(const Quad& box, const ExtentsTracker& pattern) {
    patExtents = pattern;
    boxCorners = box;
    // The sides may differ in length, so the row gets their mean height.
    rowHeight = (distance(box[0], box[3]) + distance(box[1], box[2])) / 2;
    const float top = distance(box[0], box[1]), bottom = distance(box[3], box[2]);
    const Repeat repeat(pattern, rowHeight);
    // The mean length sets the number of repeats. With a top of 20, a bottom of 18 and repeats 4
    // wide and 4 apart, they begin at 0, 4, 8, 12 and 16 and are 20 long together. The scales 1
    // and 0.9 then fit them to both edges.
    const std::vector<float> offsets = repeat.offsets(0, (top + bottom) / 2);
    const float length = offsets.empty() ? 0 : offsets.back() + repeat.width;
    if (length <= 0) return {};
    return makeRepeatBoxes(box, offsets, repeat.width, top / length, bottom / length);
}

int PantoBox2point::getPatOffset(std::string_view edgeCode) const {
    if (Utils::getFrameType() == "SCROLL" || namesEdge(edgeCode, "r")) return 0;
    const Quad region = getFabricRegion(edgeCode);
    // The right edge runs downwards, so the fabric lies to its right. The result is 1 only when
    // both right corners of the box are on that side.
    return MyMath::pointToRight(region[1], region[2], boxCorners[1]) &&
           MyMath::pointToRight(region[1], region[2], boxCorners[2]);
}

MyPoint PantoBox2point::endOfRow(const Quad& lastRepeat) const {
    const Repeat repeat(patExtents, rowHeight);
    const float length = repeat.isNearlyClosed() ? repeat.width : repeat.startOffset + repeat.endToEnd;
    return MyMath::getNewSegmentByPercent(getNewSegmentByLength(lastRepeat[0], lastRepeat[1], length),
                                          getNewSegmentByLength(lastRepeat[3], lastRepeat[2], length),
                                          patExtents.getStartYperc());
}

// What follows

std::array<MyPoint, 2> PantoBox2point::nextRowCorners(float rowSpacing) const {
    // Measured on along each side of the box, so the next row keeps the tilt. A negative spacing
    // makes the rows overlap.
    return {MyMath::addDistanceToLine(boxCorners[0], boxCorners[3], rowSpacing),
            MyMath::addDistanceToLine(boxCorners[1], boxCorners[2], rowSpacing)};
}

PantoBox2point::Next PantoBox2point::isNextBoxInBounds(float rowSpacing, std::string_view edgeCode) const {
    const auto [left, right] = nextRowCorners(rowSpacing);
    const Quad region = getFabricRegion(edgeCode);
    if (!namesEdge(edgeCode, "b")) {
        // With its marks, which are made below it.
        const float nextBottom =
            std::max(left.y, right.y) + distance(boxCorners[0], boxCorners[3]) + std::max(rowSpacing, 0.0F);
        return nextBottom >= std::min(region[2].y, region[3].y) ? Next::moveFabric : Next::newRow;
    }
    // A quilt that is out of square may have room for it on one side alone.
    const auto isOnFabric = [&](MyPoint corner) {
        // A corner beside the fabric is judged at the nearer end of the bottom edge. The max keeps
        // the upper bound from falling below the lower one, for which std::clamp is undefined.
        const float x = std::clamp(corner.x, region[3].x, std::max(region[2].x, region[3].x));
        const double edge = MyMath::interpolateY(x, region[3].x, region[2].x, region[3].y, region[2].y);
        return corner.y < edge - leastReach;
    };
    if (isOnFabric(left) || isOnFabric(right)) return Next::newRow;
    return namesEdge(edgeCode, "r") ? Next::quiltDone : Next::atBottom;
}

bool PantoBox2point::outOfSafeArea(float rowSpacing, std::string_view edgeCode,
                                   std::span<const MyPoint> placed) const {
    const bool isAtBottom = namesEdge(edgeCode, "b");
    // The row is to go on to the right, but its last point lies below the safe area. The answer to
    // this warning is final, and the checks below are not made.
    if (isAtBottom && !namesEdge(edgeCode, "r") && !placed.empty() && placed.back().y > areaHeight())
        return wantsToCorrect(
            "Your placement is being clipped by the safe area.\r\n"
            "This may make connecting pantos horizontally\r\ndifficult, if not impossible.\r\n\r\n"
            "We recommend backing out of the placement screen,\r\n"
            "rolling your fabric up more, and setting the \r\nbottom edge.\r\n\r\n"
            "Do you wish to make this correction?");
    const auto isOut = [](MyPoint place, float below, float slack) {
        return place.x < -slack || place.x > areaWidth() + slack || place.y < -slack ||
               place.y + below > areaHeight() + slack;
    };
    const auto isCornerOut = [&](MyPoint corner) {
        // A touch point on the very edge comes back from the tilting a hair beside it.
        return isOut(corner, std::max(rowSpacing, 0.0F), 0.002F);
    };
    // Patterns that nest reach beyond their box. What lies off the fabric is to be cut off.
    const auto isLost = [&](MyPoint place) {
        // The breaks between lines are no places and must not be measured.
        return isPlace(place) && isOut(place, 0, 0.02F) && !isOffFabric(place, edgeCode);
    };
    // With the bottom edge in reach the box may hang over it, so its corners are not tested then,
    // only the placed lines. The question comes last and is asked only if something is out.
    return ((!isAtBottom && std::ranges::any_of(boxCorners, isCornerOut)) ||
            std::ranges::any_of(placed, isLost)) &&
           wantsToCorrect(
               "The placed design and/or the marks for the \r\nnext placement are outside of the safe "
               "area.\r\n\r\n"
               "This will corrupt the stitching and/or the\r\nplacement marking processes.\r\n\r\n"
               "Do you wish to correct this?");
}
