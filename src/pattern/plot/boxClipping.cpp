/*
 * Splits a line at the sides of a box into the part inside and the parts beyond the left and right
 * sides. clipBox cuts at one side after the other and goes on with what clipSeg kept; what lies
 * above or below is dropped, but still noted in sidesCut.
 */
#include "pattern/plot/boxClipping.h"

#include "pattern/plot/boxSides.h"

namespace {

struct Halves {
    std::optional<PlotLine> kept, beyond;
};

/// At one side of the box, which lies at that x or y.
Halves clipSeg(const PlotLine& line, int side, float value) {
    const bool isUpright = side == beyondLeft || side == beyondRight;
    // The sign makes a positive distance mean beyond, whichever side is asked for. A point on the
    // side itself is kept.
    const double outwards = side == beyondRight || side == beyondBottom ? 1 : -1;
    const double first = outwards * (double{isUpright ? line.x1 : line.y1} - value);
    const double second = outwards * (double{isUpright ? line.x2 : line.y2} - value);
    if (first <= 0 && second <= 0) return {line, {}};
    if (first > 0 && second > 0) return {{}, line};
    // Just one end lies beyond here, so the divisor is not 0. From x 8 to 12 at a right side of
    // 10, first is -2, second is 2 and share is 0.5: the halves meet at 10.
    const double share = first / (first - second);
    const float x = isUpright ? value : MyMath::toSingle(line.x1 + share * (double{line.x2} - line.x1));
    const float y = isUpright ? MyMath::toSingle(line.y1 + share * (double{line.y2} - line.y1)) : value;
    const PlotLine head{line.x1, line.y1, x, y, line.colour};
    const PlotLine tail{x, y, line.x2, line.y2, line.colour};
    return first > 0 ? Halves{tail, head} : Halves{head, tail};
}

std::optional<PlotLine> moved(std::optional<PlotLine> line, float dx) {
    if (!line) return {};
    return PlotLine{line->x1 + dx, line->y1, line->x2 + dx, line->y2, line->colour};
}

}  // namespace

ClippedLine clipBox(PlotLine line, const PointListUtils::BoxSides& box, int wrap) {
    ClippedLine result;
    std::optional<PlotLine> rest = line;
    const auto cutOff = [&](int side, float value) -> std::optional<PlotLine> {
        if (!rest) return {};
        const Halves halves = clipSeg(*rest, side, value);
        rest = halves.kept;
        if (halves.beyond) result.sidesCut |= side;
        return halves.beyond;
    };
    // With wrap 1 and a box from 0 to 100, a piece from -5 to 0 moves to 95 to 100, and one from
    // 100 to 105 to 0 to 5.
    const float shift = static_cast<float>(wrap) * (box.maxX - box.minX);
    // Top and bottom go first, so that the left and right pieces are already within the box's
    // height.
    cutOff(beyondTop, box.minY);
    cutOff(beyondBottom, box.maxY);
    const auto left = cutOff(beyondLeft, box.minX);
    if (rest || wrap != 0) result.left = moved(left, shift);
    if (!rest) return result;
    result.right = moved(cutOff(beyondRight, box.maxX), -shift);
    result.inside = rest;
    result.direction = line.x2 < line.x1 ? -1 : 1;
    return result;
}
