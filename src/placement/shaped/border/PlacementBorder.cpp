#include "placement/shaped/border/PlacementBorder.h"

#include "core/asking/messageBox.h"
#include "geometry/points/Vector.h"
#include "pattern/activeJob.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/stitchCutting.h"
#include "platform/paths.h"

#include <algorithm>
#include <cmath>

namespace {

using Cells = std::array<Quadrilateral, std::tuple_size_v<BorderEnvelope::Points>>;

Cells cellsOf(const BorderEnvelope& envelope) {
    Cells cells;
    for (int i = 0; i < envelope.pointCount(); ++i)
        cells[i] = envelope.cell(i);
    return cells;
}

float ratioOf(float value, float from, float to) {
    constexpr double inPlaceOfNothing = 0.0001;
    return MyMath::toSingle((double{value} - from) / (from == to ? inPlaceOfNothing : double{to} - from));
}

float heightBetween(MyPoint a, MyPoint b) {
    return std::fabs(a.y - b.y);
}

}  // namespace

// The strip

bool PlacementBorder::readBorderPoints() {
    auto points =
        OlvendPattern::readPointsFile(platform::installFolder() + "Plugins\\Borders\\borderLines.txt");
    points.resize(pointCount, breakPoint);
    if (!std::ranges::all_of(points, isPlace)) {
        TsUtilities::tsMessageBox("", "There is no border to sew.", "OK");
        return false;
    }
    std::ranges::copy(points, borderPoints.begin());
    return true;
}

float PlacementBorder::rightCornerMidPoint() const {
    return MyMath::averagePoints(borderPoints[outerRight], borderPoints[innerRight]).x;
}

PlacementBorder::Sides PlacementBorder::snapped(float left, float right) const {
    const auto snap = [](float side, float end) { return std::fabs(side - end) < 0.01F ? end : side; };
    return {snap(left, borderPoints[outerLeft].x), snap(right, borderPoints[outerRight].x)};
}

std::optional<BorderPiece> PlacementBorder::pieceOf(float left, float right) const {
    const Sides sides = snapped(left, right);
    const float start = borderPoints[outerLeft].x;
    if (sides.left < start) return {};
    const bool holdsRightCorner = sides.left <= rightCornerMidPoint() && rightCornerMidPoint() <= sides.right;
    if (sides.left == start) return holdsRightCorner ? BorderPiece::all : BorderPiece::left;
    return holdsRightCorner ? BorderPiece::right : BorderPiece::next;
}

std::string PlacementBorder::getZoneBorderPoints(float left, float top, float right, float /*bottom*/) const {
    const auto piece = pieceOf(left, right);
    if (!piece) return {};
    const Sides sides = snapped(left, right);
    const auto cut = [](MyPoint upper, MyPoint lower) { return upper.toString() + ":" + lower.toString(); };
    const std::string none = cut(breakPoint, breakPoint);
    const bool isFirst = piece == BorderPiece::all || piece == BorderPiece::left;
    const bool isLast = piece == BorderPiece::all || piece == BorderPiece::right;
    return (isFirst ? none : cut({sides.left, top}, {sides.left, borderPoints[innerLeft].y})) + ":" +
           (isLast ? none : cut({sides.right, isFirst ? 0 : top}, {sides.right, borderPoints[innerRight].y}));
}

// The envelope

std::string PlacementBorder::makeEnvelope(float left, float top, float right, float bottom) {
    if (!TsUtilities::isBorderZoneJob()) return {};
    const bool isTop = activeJob::state.activeJobType == activeJob::zonedTopBorder;
    const BorderEdge edge = isTop ? BorderEdge::top : BorderEdge::bottom;
    const auto piece = pieceOf(left, right);
    // What was noted of the pattern holds for the cells of one piece only.
    if (!current || current->piece() != piece || current->edge() != edge) ratioPoints.clear();
    current.reset();
    if (!piece) return {};

    current.emplace(*piece, edge, outlineOf(*piece, edge, snapped(left, right), top, bottom));
    if (piece == BorderPiece::all || piece == BorderPiece::left) {
        heightToInnerEdge = heightBetween(getEnvPoint(0), getEnvPoint(current->columns()));
        heightToFeet = getPlacementEnvHeight();
    }
    return current->pieceCode();
}

BorderEnvelope::Points PlacementBorder::outlineOf(BorderPiece piece, BorderEdge edge, Sides sides, float top,
                                                  float bottom) const {
    const auto& strip = borderPoints;
    const bool isTop = edge == BorderEdge::top;
    // The legs are at least as long as the strip is high.
    const float height = heightBetween(strip[outerLeft], strip[innerLeft]);
    const float feet =
        isTop ? std::max(bottom, strip[innerLeft].y + height) : std::min(top, strip[innerLeft].y - height);
    const float outerLeftY = isTop ? top : strip[outerLeft].y;
    const float outerRightY = isTop ? top : strip[outerRight].y;
    // Later pieces have their zone's left side at x = 0, like their patterns.
    const float shift = sides.left;

    BorderEnvelope::Points e;
    switch (piece) {
        case BorderPiece::all:
            e[0] = strip[outerLeft];
            e[3] = {strip[outerRight].x, outerRightY};
            e[5] = strip[innerLeft];
            e[6] = strip[innerRight];
            for (int leg = 0; leg < 4; ++leg)
                e[8 + leg] = {strip[leftEnd + leg].x, feet};
            break;
        case BorderPiece::left:
            e[0] = strip[outerLeft];
            e[2] = {sides.right, isTop ? 0 : outerRightY};
            e[4] = strip[innerLeft];
            e[5] = {sides.right, strip[innerRight].y};
            e[6] = {strip[leftEnd].x, feet};
            e[7] = {strip[leftCorner].x, feet};
            break;
        case BorderPiece::next:
            e[0] = {0, outerLeftY};
            e[1] = {sides.right - shift, outerRightY};
            e[2] = {0, strip[innerLeft].y};
            e[3] = {sides.right - shift, strip[innerRight].y};
            break;
        case BorderPiece::right:
            e[0] = {0, outerLeftY};
            e[2] = {strip[outerRight].x - shift, outerRightY};
            e[3] = {0, strip[innerLeft].y};
            e[4] = {strip[innerRight].x - shift, strip[innerRight].y};
            e[7] = {strip[rightCorner].x - shift, feet};
            e[8] = {strip[rightEnd].x - shift, feet};
            break;
    }
    return e;
}

void PlacementBorder::setEnvPoint(float x, float y, int index) {
    if (current) current->setEnvPoint(index, {x, y});
}

void PlacementBorder::plotEnv(platform::Picture& picture) const {
    if (current) current->plotEnv(picture);
}

float PlacementBorder::getPlacementEnvHeight() const {
    if (!current) return 0;
    const int column = current->piece() == BorderPiece::right ? 2 : 0;
    return heightBetween(getEnvPoint(column),
                         getEnvPoint(current->pointCount() - current->columns() + column));
}

float PlacementBorder::getTopEdge() const {
    float top = getEnvPoint(0).y;
    for (int i = 1; current && i < current->pointCount(); ++i)
        top = std::min(top, getEnvPoint(i).y);
    return top;
}

float PlacementBorder::getNextBtmYplacement() const {
    return getEnvPoint(current && current->piece() == BorderPiece::next ? 2 : 4).y;
}

float PlacementBorder::getZoneBorderHeight() const {
    return current ? heightBetween(current->basePoint(0), current->basePoint(3)) : 0;
}

float PlacementBorder::getZoneBorderlegLength() const {
    return current ? heightBetween(current->basePoint(3), current->basePoint(current->pointCount() - 1)) : 0;
}

MyPoint PlacementBorder::adjustForZonePlacement(MyPoint offset, std::string_view line) const {
    if (!current || (current->piece() != BorderPiece::left && current->piece() != BorderPiece::next))
        return {};
    if (line != "TOP" && line != "BOTTOM") return {};
    const bool isOuterEdge = (line == "TOP") == (current->edge() == BorderEdge::top);
    const int end = (isOuterEdge ? 1 : 2) * current->columns() - 1;

    const auto built = MyMath::between(current->basePoint(end - 1), current->basePoint(end));
    const double square = MyMath::dot(built, built);
    const double fraction = square == 0 ? 0 : 1 + MyMath::dot({offset.x, offset.y}, built) / square;
    const MyPoint start = current->point(end - 1);
    return MyMath::moved(start, MyMath::between(start, current->point(end)), fraction);
}

// The pattern

void PlacementBorder::ratioizePattern(std::span<const PlotLine> pattern) {
    ratioPoints.clear();
    if (!current) return;
    const Cells cells = cellsOf(*current);
    const std::vector<MyPoint> path = linesToPath(pattern);
    ratioPoints.reserve(path.size());
    for (const MyPoint point : path) {
        RatioRecord& record = ratioPoints.emplace_back();
        if (isPenUp(point)) continue;
        record.cell = current->cellAt(point);
        const Quadrilateral& cell = cells[record.cell];
        record.xRatio = ratioOf(point.x, cell.topLeft.x, cell.topRight.x);
        record.yRatio = ratioOf(point.y, cell.topLeft.y, cell.bottomLeft.y);
    }
}

void PlacementBorder::doDistortion(std::vector<PlotLine>& result) {
    result.clear();
    extentMin = extentMax = {};
    if (ratioPoints.empty()) return;
    const Cells cells = cellsOf(*current);
    result.reserve(ratioPoints.size());
    MyPoint previous;
    for (std::size_t i = 0; i < ratioPoints.size(); ++i) {
        const RatioRecord& record = ratioPoints[i];
        if (record.cell == RatioRecord::penIsUp) continue;
        const MyPoint point = cells[record.cell].at(record.xRatio, record.yRatio);
        extentMin = {std::min(extentMin.x, point.x), std::min(extentMin.y, point.y)};
        extentMax = {std::max(extentMax.x, point.x), std::max(extentMax.y, point.y)};
        if (i > 0) {
            // A run behind a break opens with a line of no length.
            if (ratioPoints[i - 1].cell == RatioRecord::penIsUp) previous = point;
            result.push_back({previous.x, previous.y, point.x, point.y});
        }
        previous = point;
    }
}

void PlacementBorder::setMpoints(std::span<MyPoint> placementPoints) const {
    const std::array<MyPoint, 4> box{
        extentMin, {extentMax.x, extentMin.y}, extentMax, {extentMin.x, extentMax.y}};
    std::ranges::copy(box, placementPoints.begin());
}
