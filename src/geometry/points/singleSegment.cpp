/*
 * A segment keeps its two ends together with a length and direction derived from them. Setting
 * both ends at once leads through setWithPoints to setParms, which renews the derived values;
 * changing an end alone leaves them until setParms is called. Questions about distance, extent and
 * connection are answered from the ends themselves. The text forms differ in the same way:
 * toObject renews length and direction, while deSerialize fills in the ends only.
 */
#include "geometry/points/singleSegment.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/slopes.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

namespace {

// Segments are listed and saved with angles worked out with this pi.
constexpr double segmentPi = 3.14159265;
constexpr double degreesPerRadian = 57.2957795;

// A text longer than its column is cut to the width, so the columns behind it stay in line.
void appendColumn(std::string& line, std::string text, std::size_t width) {
    text.resize(width, ' ');
    line += text;
}

}  // namespace

// The colour is replaced too, by 0 when the call names none, whereas setWithPoints keeps the one
// there is.
void singleSegment::setSegment(float startX, float startY, float endX, float endY, int colour) {
    setWithPoints({startX, startY}, {endX, endY});
    kolor = colour;
}

void singleSegment::setWithPoints(MyPoint start, MyPoint end) {
    setStartPoint(start);
    setEndPoint(end);
    setParms();
}

void singleSegment::setParms() {
    LENGTH = MyMath::distanceCoords(x1, y1, x2, y2);
    // directionAngle works with the longer pi, so its result is scaled to the shorter one that
    // listings use. The differences are taken in double, before anything can be rounded to float.
    radAngle = MyMath::directionAngle(double{x2} - x1, double{y2} - y1) * (segmentPi / MyMath::pi);
    // Rounding hides that the constants are cut short: straight up gives 90, not a value just
    // below it.
    degAngle = numbers::roundTo(radAngle * degreesPerRadian, 4);
}

void singleSegment::setStartPoint(MyPoint point) {
    x1 = point.x;
    y1 = point.y;
}

void singleSegment::setEndPoint(MyPoint point) {
    x2 = point.x;
    y2 = point.y;
}

singleSegment singleSegment::getflipped() const {
    singleSegment flipped;
    // Going through setSegment also works out the direction of the flipped segment, which the
    // copied angles would not match.
    flipped.setSegment(x2, y2, x1, y1, kolor);
    return flipped;
}

void singleSegment::copySegment(const singleSegment& source, int decimals) {
    *this = source;
    // Only the ends are rounded. LENGTH and the angles still describe the source's unrounded ends
    // until setParms is called.
    for (float* coordinate : {&x1, &y1, &x2, &y2})
        *coordinate = numbers::roundTo(*coordinate, decimals);
}

std::pair<MyPoint, MyPoint> singleSegment::getMinMax() const {
    return {{std::min(x1, x2), std::min(y1, y2)}, {std::max(x1, x2), std::max(y1, y2)}};
}

float singleSegment::getLength() const {
    return std::fabs(x2 - x1);
}
float singleSegment::getHeight() const {
    return std::fabs(y2 - y1);
}

MyPoint singleSegment::chopSegment(double fraction) const {
    // The fraction is not limited: 0 gives the start, 1 the end, and 1.5 a point half a length
    // beyond the end.
    return MyMath::toPoint(x1 + (double{x2} - x1) * fraction, y1 + (double{y2} - y1) * fraction);
}

// The ends are tried first, so a point just beyond one can still hit. On a segment from (0, 0) to
// (10, 0) with tolerance 0.5, (10.4, 0) gives about 0.4, (5, 0.3) gives 0.3, (5, 2) gives -2 and
// (13, 0) gives -3.
double singleSegment::distanceFromPoint(double x, double y, double tolerance) const {
    const double toStart = MyMath::distanceCoords(x1, y1, x, y);
    if (toStart <= tolerance) return toStart;
    const double toEnd = MyMath::distanceCoords(x2, y2, x, y);
    if (toEnd <= tolerance) return toEnd;

    const double length = MyMath::distanceCoords(x1, y1, x2, y2);
    // Without a length there is no direction to divide out, and the start has already been missed.
    if (length == 0) return -toStart;
    const double alongX = (double{x2} - x1) / length;
    const double alongY = (double{y2} - y1) / length;
    // The point is split into its way along the unit direction, counted from the start, and its
    // distance to the side.
    const double along = (x - x1) * alongX + (y - y1) * alongY;
    const double aside = std::fabs((y - y1) * alongX - (x - x1) * alongY);
    if (aside <= tolerance && along >= 0 && along <= length) return aside;
    // On the line but beyond an end, 0 would be a hit.
    return aside > 0 ? -aside : -std::min(toStart, toEnd);
}

bool singleSegment::segConnected(const singleSegment& other) const {
    return getEndPoint().isEqualTo(other.getStartPoint(), 3);
}

bool singleSegment::endsConnected(const singleSegment& prior, float tolerance) const {
    // Each axis is compared on its own, so a gap of 0.25 in both passes a tolerance of 0.25
    // although the ends are about 0.35 apart. closeGap measures the straight distance instead.
    return std::fabs(prior.x2 - x1) <= tolerance && std::fabs(prior.y2 - y1) <= tolerance;
}

void singleSegment::closeGap(const singleSegment& prior, float gapTolerance) {
    const double gap = MyMath::distancePoints(prior.getEndPoint(), getStartPoint());
    // The gap is compared as a float, like the tolerance, and one that equals it stays open.
    if (MyMath::toSingle(gap) < gapTolerance) connectEnds(prior);
}

void singleSegment::plotSeg(platform::Picture& picture, int colour) const {
    picture.drawLine(x1, y1, x2, y2, colour);
}

std::string singleSegment::toString(bool round) const {
    const int decimals = round ? 4 : -1;
    return getStartPoint().toString(decimals) + ',' + getEndPoint().toString(decimals);
}

bool singleSegment::toObject(std::string_view text, bool leftToRight) {
    if (text.empty()) return true;
    const auto ends = text::split(text, ":");
    if (ends.size() < 2) return false;
    MyPoint start, end;
    start.toObject(ends[0]);
    end.toObject(ends[1]);
    // Swapped before the ends are stored, so that the direction fits the final order. Ends with
    // the same x stay as they were listed.
    if (leftToRight && start.x > end.x) start.swap(end);
    setWithPoints(start, end);
    return true;
}

std::string singleSegment::serialize() const {
    std::string text = toString(false) + ',' + numbers::toText(kolor);
    for (const double value : {LENGTH, radAngle, degAngle}) {
        text += ',';
        numbers::append(text, value);
    }
    return text;
}

// Colour, length and angles keep their former values even when the text holds them; setParms
// brings the last two up to date with the new ends.
bool singleSegment::deSerialize(std::string_view text, int decimals) {
    const auto fields = text::split(text, ",");
    float* const coordinates[] = {&x1, &y1, &x2, &y2};
    for (std::size_t i = 0; i < std::size(coordinates); ++i) {
        if (i >= fields.size() || !numbers::isNumber(fields[i])) return false;
        *coordinates[i] = numbers::roundTo(numbers::toFloat(fields[i]), decimals);
    }
    return true;
}

std::string singleSegment::formatCoords() const {
    std::string line;
    for (const float coordinate : {x1, y1, x2, y2})
        appendColumn(line, numbers::toText(coordinate), 12);
    // Measured afresh rather than taken from LENGTH, so the line is right even after an end was
    // moved alone.
    appendColumn(line, numbers::toText(numbers::roundTo(MyMath::distanceCoords(x1, y1, x2, y2), 4)), 8);
    return line;
}
