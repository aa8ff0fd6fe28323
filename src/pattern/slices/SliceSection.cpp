/*
 * Builds a run of connected lines and treats it as one piece: it is moved, turned, clipped,
 * measured, hit and drawn by handing the work to each line. Direction and end marks depend on the
 * first and last line, so these methods, like bounds(), need at least one. Clipping may return a
 * section without lines, which the caller has to sort out.
 */
#include "pattern/slices/SliceSection.h"

#include "geometry/lines/clippingBox.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"

#include <algorithm>
#include <cmath>

namespace {

void plotDisc(platform::Picture& picture, MyPoint centre, double radius, int colour) {
    centre.plotMe(picture, colour, "circle", MyMath::toSingle(radius), true);
}

// Whether a finger means a mark at that distance.
bool isNear(const platform::Picture& picture, double distance) {
    // The reach equals the radius of the end disc when that is drawn at size 1.
    return distance <= 3 * markUnit(picture);
}

}  // namespace

bool SliceSection::addNewLine(const LineSegment& line) {
    // The ends are compared exactly, without tolerance. An empty section takes any line.
    if (!lines.empty() && !last().isConnected(line)) return false;
    lines.push_back(line);
    return true;
}

SliceSection SliceSection::cloneMe(double verticaloffset) const {
    SliceSection copy{lines};
    copy.move(0, verticaloffset);
    return copy;
}

SliceSection SliceSection::clip(clippingBox& region) const {
    SliceSection inside;
    for (const LineSegment& line : lines)
        if (const auto part = line.clip(region)) inside.lines.push_back(*part);
    return inside;
}

void SliceSection::move(double dx, double dy) {
    for (LineSegment& line : lines)
        line.move(dx, dy);
}

void SliceSection::Reverse() {
    // Both steps are needed for the lines to stay joined: A-B, B-C becomes C-B, B-A.
    std::reverse(lines.begin(), lines.end());
    for (LineSegment& line : lines)
        line.Reverse();
}

void SliceSection::Optimize(bool leftToRight, bool topDown) {
    if (lines.size() > 1 && last() == lines[lines.size() - 2]) lines.pop_back();
    // Height goes first, as the turn to the right below applies to several lines only where the
    // ends are level.
    if (topDown && first().y1 > last().y2) Reverse();
    if (!leftToRight || first().x1 <= last().x2) return;
    // A single line is turned only together with its height.
    constexpr double level = 0.05;
    // Ends at heights 2.00 and 2.04 count as level, so such a run from x 5 to x 1 is turned,
    // although it then climbs by 0.04.
    const bool isToBeTurned =
        lines.size() == 1 ? first().y1 > last().y2 : std::fabs(first().y1 - last().y2) <= level;
    if (isToBeTurned) Reverse();
}

SliceBox SliceSection::bounds() const {
    SliceBox box = first().getBounds();
    for (const LineSegment& line : lines)
        box = box.joined(line.getBounds());
    return box;
}

bool SliceSection::isSingularity() const {
    const double shortest = 0.9 / sewingValues::state.stitchesPerInch();
    double length = 0;
    return std::none_of(lines.begin(), lines.end(), [&](const LineSegment& line) {
        // The length adds up over the lines, and the search stops once it is over the limit. At 10
        // stitches per inch the limit is 0.09, so two lines of 0.05 are long enough together.
        length += line.LENGTH();
        return length > shortest;
    });
}

bool SliceSection::isItMe(double x, double y) const {
    return std::any_of(lines.begin(), lines.end(),
                       [&](const LineSegment& line) { return line.isItMe(x, y, 0.2); });
}

void SliceSection::getData(std::vector<PlotLine>& table) const {
    const auto rounded = [](double value) { return MyMath::toSingle(numbers::roundTo(value, 3)); };
    for (const LineSegment& line : lines)
        table.push_back({rounded(line.x1), rounded(line.y1), rounded(line.x2), rounded(line.y2)});
}

void SliceSection::writeSegmentToKPFfile(nativeText::Writer& file, double offx, double offy,
                                         double skale) const {
    for (const LineSegment& line : lines)
        line.writeSegmentToKPFfile(file, offx, offy, skale);
}

void SliceSection::plotEndPoints(platform::Picture& picture, double size) const {
    const double unit = size * markUnit(picture);
    // The larger disc comes first, so that the green one still shows on top where a section ends
    // at its start.
    plotDisc(picture, MyMath::toPoint(last().x2, last().y2), 3 * unit, plotColours::red);
    plotDisc(picture, MyMath::toPoint(first().x1, first().y1), 2 * unit, plotColours::green);
}

bool SliceSection::isItMyStartPoint(const platform::Picture& picture, double x, double y) const {
    return isNear(picture, MyMath::distanceCoords(x, y, first().x1, first().y1));
}

bool SliceSection::isItMyEndPoint(const platform::Picture& picture, double x, double y) const {
    return isNear(picture, MyMath::distanceCoords(x, y, last().x2, last().y2));
}
