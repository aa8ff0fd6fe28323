/*
 * Evaluates, stores and draws one cubic curve given by four public points. makeSplineData samples
 * the curve through getSplinePoint, and plot joins those samples with straight lines. Moving a
 * point does not refresh the samples, so makeSplineData has to run again before plot shows the
 * change. The ends, handles, box and grid are drawn from the points themselves and need no
 * samples.
 */
#include "geometry/curves/MySpline.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/curveWeights.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>

namespace {

// The order matters twice: toObject assigns the pieces of its text in it, and whoIsIt returns the
// earlier name when several points lie within the radius.
constexpr std::pair<std::string_view, MyPoint MySpline::*> allPoints[] = {
    {"P1", &MySpline::P1}, {"H1", &MySpline::H1}, {"H2", &MySpline::H2}, {"P2", &MySpline::P2}};

// The lines of a grid through `start` between two edges. Where they would lie closer than pixels, only that
// one.
std::vector<float> gridLines(float start, double spacing, double edge, double size, int pixels) {
    // A negative size puts the second edge below the first, hence the sorting.
    const auto [low, high] = std::minmax({edge, edge + size});
    // True when the spacing is no wider than a pixel: 0.005 * 800 pixels = 4 on a picture 8 wide.
    // A spacing of 0 also returns here, which keeps it out of the division below.
    if (spacing * pixels <= high - low) return {start};
    // The first line at or above the low edge: start 5, spacing 2 and low 0 give 5 + ceil(-2.5) *
    // 2 = 1.
    const double first = start + std::ceil((low - start) / spacing) * spacing;
    std::vector<float> lines;
    // Each line is worked out from the first, so rounding errors do not add up, and the pixel
    // count bounds the loop.
    for (int i = 0; i <= pixels && first + i * spacing <= high; ++i)
        lines.push_back(MyMath::toSingle(first + i * spacing));
    return lines;
}

}  // namespace

void MySpline::setPoints(MyPoint p1, MyPoint h1, MyPoint h2, MyPoint p2) {
    P1 = p1;
    H1 = h1;
    H2 = h2;
    P2 = p2;
}

void MySpline::initSpline(MyPoint slope1, MyPoint p1, MyPoint p2, MyPoint slope2, float handleFraction) {
    const float length = MyMath::toSingle(MyMath::distancePoints(p1, p2) * handleFraction);
    const auto handle = [length](MyPoint slope, MyPoint end, MyPoint otherEnd) {
        // A slope point equal to its end gives no direction, so the handle points to the other end
        // instead. Ends 10 apart with a fraction of 0.3 get handles 3 long.
        return slope == end ? MyMath::getNewSegmentByLength(end, otherEnd, length)
                            : MyMath::addDistanceToLine(slope, end, length);
    };
    setPoints(p1, handle(slope1, p1, p2), handle(slope2, p2, p1), p2);
}

void MySpline::makeInvalidSpline() {
    constexpr MyPoint none{emptyPoint, emptyPoint};
    // The old samples stay in splineData, but plot draws nothing while P1 is empty.
    setPoints(none, none, none, none);
}

MyPoint MySpline::getSplinePoint(double t) const {
    // An invalid curve yields the empty point for every t, so the caller can recognise it.
    if (!splineValid()) return P1;
    const auto w = CurveWeights::at(t).cubic;
    return MyMath::toPoint(P1.x * w[0] + H1.x * w[1] + H2.x * w[2] + P2.x * w[3],
                           P1.y * w[0] + H1.y * w[1] + H2.y * w[2] + P2.y * w[3]);
}

void MySpline::makeSplineData(float step) {
    if (!splineValid()) return;
    // One that is none leaves only the two ends.
    constexpr float smallestStep = 1 / 32768.0F;
    // NaN fails the comparison too and becomes 1. The lower bound limits the loop to 32768
    // samples.
    step = step > 0 ? std::clamp(step, smallestStep, 1.0F) : 1;
    // Rounded up so that an uneven step still covers the whole curve: 0.3 gives 4 parts, at t = 0,
    // 0.3, 0.6 and 0.9, and then the end.
    const float parts = std::ceil(1 / step);
    splineData.clear();
    for (int i = 0; i < parts; ++i)
        splineData.push_back(getSplinePoint(double{step} * i));
    // The end is added as it is rather than calculated, so the last sample matches P2 exactly.
    splineData.push_back(P2);
}

float MySpline::LENGTH() const {
    return MyMath::toSingle(MyMath::distancePoints(P1, P2));
}

std::pair<MyPoint, MyPoint> MySpline::getHandleExtents() const {
    const auto [minX, maxX] = std::minmax({P1.x, H1.x, H2.x, P2.x});
    const auto [minY, maxY] = std::minmax({P1.y, H1.y, H2.y, P2.y});
    return {{minX, minY}, {maxX, maxY}};
}

// The distance may equal the radius. The name is a view of a literal in the table and stays valid
// after the curve is gone.
std::string_view MySpline::whoIsIt(float x, float y, float radius) const {
    for (const auto& [name, point] : allPoints) {
        if (MyMath::distancePoints(this->*point, {x, y}) <= radius) return name;
    }
    return {};
}

void MySpline::setPoint(std::string_view name, float x, float y) {
    for (const auto& [pointName, point] : allPoints) {
        if (name == pointName) this->*point = {x, y};
    }
}

void MySpline::getPoint(std::string_view name, MyPoint& target) const {
    for (const auto& [pointName, point] : allPoints) {
        if (name == pointName) target = this->*point;
    }
}

std::string MySpline::toString() const {
    return P1.toString() + ':' + H1.toString() + ':' + H2.toString() + ':' + P2.toString();
}

bool MySpline::toObject(std::string_view text) {
    const auto pieces = text::split(text, ":");
    // Pieces beyond the fourth are ignored.
    if (pieces.size() < std::size(allPoints)) return false;
    // Read into a separate curve first, so that a missing comma in a later piece leaves this one
    // unchanged.
    MySpline read;
    for (std::size_t i = 0; i < std::size(allPoints); ++i) {
        const auto comma = pieces[i].find(',');
        if (comma == std::string_view::npos) return false;
        // The x is read from the whole piece, so toFloat has to stop at the comma.
        read.*allPoints[i].second = {numbers::toFloat(pieces[i]),
                                     numbers::toFloat(pieces[i].substr(comma + 1))};
    }
    setPoints(read.P1, read.H1, read.H2, read.P2);
    return true;
}

void MySpline::plot(platform::Picture& picture, int colour) const {
    if (!splineValid()) return;
    // Starting at 1 means that no samples, or a single one, draw nothing.
    for (std::size_t i = 1; i < splineData.size(); ++i)
        picture.drawLine(splineData[i - 1].x, splineData[i - 1].y, splineData[i].x, splineData[i].y, colour);
}

void MySpline::plotEndPoint(platform::Picture& picture, std::string_view name, int colour,
                            float radius) const {
    if (name == "P1") P1.plotMe(picture, colour, "circle", radius, true);
    if (name == "P2") P2.plotMe(picture, colour, "circle", radius, true);
}

void MySpline::plotEndPoints(platform::Picture& picture, int colour, float radius) const {
    P1.plotMe(picture, colour, "circle", radius, false);
    P2.plotMe(picture, colour, "circle", radius, false);
}

void MySpline::plotHandle(platform::Picture& picture, std::string_view name, int colour, float radius) const {
    if (name == "H1") H1.plotMe(picture, colour, "square", radius, true);
    if (name == "H2") H2.plotMe(picture, colour, "square", radius, true);
}

void MySpline::plotHandles(platform::Picture& picture, int colour, float radius) const {
    H1.plotMe(picture, colour, "square", radius, false);
    H2.plotMe(picture, colour, "square", radius, false);
}

void MySpline::plotHandleLine(platform::Picture& picture, std::string_view name, int colour) const {
    if (name == "H1") picture.drawLine(P1.x, P1.y, H1.x, H1.y, colour);
    if (name == "H2") picture.drawLine(P2.x, P2.y, H2.x, H2.y, colour);
}

void MySpline::plotBox(platform::Picture& picture, int colour) const {
    picture.drawBox(P1.x, P1.y, P2.x, P2.y, colour);
}

void MySpline::PlotLine(platform::Picture& picture, int colour) const {
    picture.drawLine(P1.x, P1.y, P2.x, P2.y, colour);
}

void MySpline::plotGrid(platform::Picture& picture, int colour) const {
    // A tenth of the longer side serves both directions: P1 (0,0) and P2 (20,5) give a spacing of
    // 2. When the ends coincide it is 0, and gridLines leaves one line each way through P1.
    const double spacing = std::max(std::fabs(P2.x - P1.x), std::fabs(P2.y - P1.y)) / 10;
    const auto& [left, top, width, height] = picture.scale();
    for (const float x : gridLines(P1.x, spacing, left, width, picture.pixelWidth()))
        picture.drawLine(x, top, x, top + height, colour);
    for (const float y : gridLines(P1.y, spacing, top, height, picture.pixelHeight()))
        picture.drawLine(left, y, left + width, y, colour);
}
