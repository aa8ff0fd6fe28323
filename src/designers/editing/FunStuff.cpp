/*
 * Computes the points of polygons, spirals, Bowditch and Hilbert curves and joins each to the next
 * by a line or a mirror. The numbers come from the shared state and are clamped there before use.
 * Line figures are collected first and then replace the top layer in one call, after the mirrors
 * are cleared. Mirror figures empty the mirror table and hang theirs one by one through
 * Mirroring::addMirror, so the first one hung is the one along which the design is drawn.
 */
#include "designers/editing/FunStuff.h"

#include "core/text/numbers.h"
#include "designers/editing/extents.h"
#include "designers/editing/Mirroring.h"
#include "geometry/points/mathBasics.h"
#include "pattern/segmentStore.h"

#include <QRandomGenerator>

#include <algorithm>
#include <cmath>
#include <numeric>

using editing::cornerOf;
using editing::Extents;
using editing::makeLine;

namespace FunStuff {

namespace {

// Writes the clamped number back as well, so a spiral count of 90 stays at 75 from then on.
int keep(int& value, int lowest, int highest) {
    return value = std::clamp(value, lowest, highest);
}

// Figures centred on the origin reach this far to either side: a design 1000 units wide gives 400,
// so they span 80 percent of it.
float halfWidth() {
    return 0.4F * static_cast<float>(editing::state.designWidth);
}

float halfHeight() {
    return 0.4F * static_cast<float>(editing::state.designHeight);
}

void replaceDesign(std::span<const Segment> figure) {
    editing::clearQuickNeZ();
    ArrayHandler::setTopLayer(figure);
}

MyPoint rotatePoint(MyPoint point, MyPoint centre, double degrees) {
    const double angle = degrees * 0.01745;
    const double dx = double{point.x} - centre.x;
    const double dy = double{point.y} - centre.y;
    return MyMath::toPoint(std::cos(angle) * dx - std::sin(angle) * dy + centre.x,
                           std::cos(angle) * dy + std::sin(angle) * dx + centre.y);
}

MyPoint bowditchPoint(double t) {
    return MyMath::toPoint(halfWidth() * std::sin(state.bowditchA * t + MyMath::pi / state.bowditchC),
                           halfHeight() * std::sin(state.bowditchB * t));
}

// Adds 4^level - 1 points behind the last one, so the path must already hold its starting point.
// Level 1 with (s, 0) goes s along x, s along y and s back along x. A higher level joins four
// smaller curves by three steps, the first and last curve with their axes swapped.
void hilbertStep(std::vector<MyPoint>& path, int level, float dx, float dy) {
    if (level < 1) return;
    const auto go = [&path](float x, float y) { path.push_back(MyMath::addPoints(path.back(), {x, y})); };
    hilbertStep(path, level - 1, dy, dx);
    go(dx, dy);
    hilbertStep(path, level - 1, dx, dy);
    go(dy, dx);
    hilbertStep(path, level - 1, dx, dy);
    go(-dx, -dy);
    hilbertStep(path, level - 1, -dy, -dx);
}

/// What has no width or no height counts as two inches; an empty layer lies at the origin.
Extents matrixCell() {
    Extents cell = Boxors::getExtents();
    if (cell.isEmpty()) cell.add({});
    if (cell.width() == 0) cell.maxX += 100;
    if (cell.height() == 0) cell.maxY += 100;
    return cell;
}

}  // namespace

void drawPolygons() {
    constexpr float radius = 400;
    const int sides = keep(state.polygonSides, 3, 50);
    std::vector<Segment> figure;
    figure.reserve(std::max(sides, 0));
    for (int i = 0; i < sides; ++i)
        figure.push_back(makeLine(cornerOf(i, sides, radius), cornerOf(i + 1, sides, radius)));
    replaceDesign(figure);
    // Selecting may come before the change of mode because edit mode keeps the selection.
    ArrayHandler::selectAll();
    PatDisplay::setDesignMode(editing::Mode::edit);
}

// A pen on an arm that turns about a carrier, which goes once round the origin.
void drawSpirals() {
    const double turns = keep(state.spiralCount, 2, 75);
    const double outer = halfHeight();
    const double inner = outer - outer / turns;
    const double arm = keep(state.spiralRadius, 2, 25) * outer / 20;
    MyPoint pen = MyMath::toPoint(outer, 0);
    MyPoint carrier = MyMath::toPoint(outer * inner / (inner + arm), 0);
    std::vector<Segment> figure;
    for (int step = 0; step <= 720; ++step) {
        const MyPoint from = pen;
        // The pen turns about the carrier's present place before both go half a degree round the
        // origin; moving the carrier first would change the distance between them. With 10 turns
        // the pen goes 5 degrees backwards in each step.
        pen = rotatePoint(rotatePoint(pen, carrier, -turns / 2), {}, 0.5);
        carrier = rotatePoint(carrier, {}, 0.5);
        figure.push_back(makeLine(from, pen));
    }
    replaceDesign(figure);
}

void drawBowditch() {
    for (int* count : {&state.bowditchA, &state.bowditchB, &state.bowditchC})
        keep(*count, 1, 16);
    constexpr int steps = 544;
    // With a common divisor the curve is back at its beginning before a whole turn.
    const double period = 2 * MyMath::pi / std::gcd(state.bowditchA, state.bowditchB);
    // The modulo takes step 544 back to step 0, so the last line ends exactly where the first
    // begins.
    const auto place = [period](int step) { return bowditchPoint(period * (step % steps) / steps); };
    std::vector<Segment> figure;
    for (int step = 0; step < steps; ++step)
        figure.push_back(makeLine(place(step), place(step + 1)));
    replaceDesign(figure);
}

void drawHilberts() {
    // Level 5 makes 1023 mirrors, which just fits within Mirroring::mostMirrors; level 6 would
    // need 4095.
    const int level = keep(state.hilbertLevel, 1, 5);
    const int stepsInSide = (1 << level) - 1;
    const int room = std::min(editing::state.designWidth, editing::state.designHeight);
    const int step = numbers::toInt32(0.8 * room / stepsInSide);
    std::vector<MyPoint> path(1);
    hilbertStep(path, level, static_cast<float>(step), 0);

    const double half = step * stepsInSide / 2.0;
    const double play = keep(state.hilbertRandomness, 0, 10) / 10.0 * step;
    // Each joint is shifted once, before the mirrors are hung, so neighbours still share it. Full
    // randomness moves it by up to half a step either way along each axis, while the two ends of
    // the chain stay put.
    for (MyPoint& point : path) {
        const bool isEnd = &point == &path.front() || &point == &path.back();
        const auto chance = [&] {
            return isEnd ? 0 : (QRandomGenerator::global()->generateDouble() - 0.5) * play;
        };
        point = MyMath::toPoint(point.y - half + chance(), point.x - half + chance());
    }
    editing::clearQuickNeZ();
    for (std::size_t i = 1; i < path.size(); ++i)
        Mirroring::addMirror(path[i - 1], path[i], Segment::singleMirror);
}

void makeFlakeMirrors() {
    const int branches = keep(state.flakeCount, 1, 16);
    ArrayHandler::state.mirrorCount = 0;
    for (int i = 0; i < branches; ++i)
        Mirroring::addMirror({}, cornerOf(i, branches, halfHeight()), editing::state.currentMirrorType);
}

void makePolygonMirrors() {
    const int sides = keep(state.polyMirrorSides, 3, 50);
    ArrayHandler::unselectAll();
    PatDisplay::setDesignMode(editing::Mode::edit);
    editing::state.currentMirrorType = Segment::singleMirror;
    ArrayHandler::state.mirrorCount = 0;
    for (int i = 0; i < sides; ++i)
        Mirroring::addMirror(cornerOf(i, sides, halfHeight()), cornerOf(i + 1, sides, halfHeight()),
                             Segment::singleMirror);
}

void makeMatrixMirrors() {
    const Extents cell = matrixCell();
    ArrayHandler::state.mirrorCount = 0;
    for (int row = 0; row < keep(state.matrixRows, 1, 10); ++row) {
        for (int column = 0; column < keep(state.matrixColumns, 1, 10); ++column) {
            // The first mirror lies on the left edge of the cell around the design, and the others
            // are offset from there: column 2 at a spacing of 4 stands 8 inches along.
            const MyPoint corner =
                MyMath::toPoint(cell.minX + column * state.columnSpacing * editing::unitsToAnInch,
                                cell.minY + row * state.rowSpacing * editing::unitsToAnInch);
            Mirroring::addMirror(corner, {corner.x, corner.y + cell.height()}, Segment::singleMirror);
        }
    }
}

}  // namespace FunStuff
