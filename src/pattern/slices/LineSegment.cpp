/*
 * Moves, turns, measures, clips, stores and draws single straight lines. The distance to a point
 * is the base of the hit test, with -1 standing for a point beyond the ends. Clipping and storing
 * round to 4 decimals in single precision. For drawing, a whole run goes to the picture in one
 * call, with the pen that belongs to the mode.
 */
#include "pattern/slices/LineSegment.h"

#include "geometry/lines/clippingBox.h"
#include "pattern/files/nativeText.h"
#include "platform/picture.h"

#include <utility>
#include <vector>

namespace {

struct Pen {
    int width;
    int colour;  // red is in the low byte
};

Pen penFor(int plotmode) {
    constexpr int blue = 0xFF0000;
    switch (plotmode) {
        case 0:
            return {1, 0xD9D9D9};
        case 1:
            return {2, blue};
        case 2:
            return {6, 0x00F0FF};
        case 3:
            return {1, blue};
        default:
            return {1, 0};
    }
}

}  // namespace

LineSegment LineSegment::getScaleOffsetPoints(MyPoint scale, MyPoint flip, MyPoint centre) const {
    // Scaling works from the origin, so it comes before the move; the other way round the centre
    // would be scaled and mirrored too.
    LineSegment line = getScaledPoints(scale.x * flip.x, scale.y * flip.y);
    line.move(centre.x, centre.y);
    return line;
}

void LineSegment::move(double dx, double dy) {
    x1 += dx;
    x2 += dx;
    y1 += dy;
    y2 += dy;
}

void LineSegment::Reverse() {
    std::swap(x1, x2);
    std::swap(y1, y2);
}

double LineSegment::distancePointToSegment(double x, double y) const {
    const double dx = x2 - x1;
    const double dy = y2 - y1;
    const double square = dx * dx + dy * dy;
    // A line without length would divide by zero below, so it is measured as a point.
    if (square == 0) return MyMath::distanceCoords(x1, y1, x, y);
    // Where the foot of the perpendicular lies, 0 at the start and 1 at the end. For a line from
    // (0,0) to (4,0), the point (1,2) gives 4 / 16 = 0.25 and distance 2, while (5,0) gives 1.25
    // and so -1.
    const double along = ((x - x1) * dx + (y - y1) * dy) / square;
    return along < 0 || along > 1 ? -1 : MyMath::distanceCoords(x1 + along * dx, y1 + along * dy, x, y);
}

bool LineSegment::isItMe(double x, double y, double tolerance) const {
    const double distance = distancePointToSegment(x, y);
    // Without the lower limit, the -1 for a point beyond the ends would pass as a hit.
    return distance >= 0 && distance <= tolerance;
}

std::optional<LineSegment> LineSegment::clip(clippingBox& region) const {
    const auto rounded = [](double value) { return MyMath::toSingle(numbers::roundTo(value, 4)); };
    float startX = rounded(x1), startY = rounded(y1);
    float endX = rounded(x2), endY = rounded(y2);
    region.clipSegment(startX, startY, endX, endY);
    if (!region.getClippedSegment(startX, startY, endX, endY)) return {};
    // The colour is not carried over and becomes 0.
    return LineSegment{startX, startY, endX, endY};
}

void LineSegment::writeSegmentToKPFfile(nativeText::Writer& file, double offx, double offy,
                                        double skale) const {
    const auto stored = [skale](double value, double offset) {
        return MyMath::toSingle(numbers::roundTo((value - offset) * skale, 4));
    };
    Segment record;
    record.Vx1 = stored(x1, offx);
    record.Vy1 = stored(y1, offy);
    record.Vx2 = stored(x2, offx);
    record.Vy2 = stored(y2, offy);
    file.writeSegment(record);
}

void plotLines(platform::Picture& picture, std::span<const LineSegment> lines, int plotmode) {
    std::vector<platform::Line> shown;
    shown.reserve(lines.size());
    for (const LineSegment& line : lines)
        shown.push_back({MyMath::toSingle(line.x1), MyMath::toSingle(line.y1), MyMath::toSingle(line.x2),
                         MyMath::toSingle(line.y2)});
    const Pen pen = penFor(plotmode);
    picture.drawWidth = pen.width;
    picture.drawLines(shown, pen.colour);
    picture.drawWidth = 1;
}
