/*
 * Turns an effect and its levels into new places for the corners of the grid's cells. setLevel
 * stores the levels and calls applyEffect, which also serves refresh. Ripple, wavy, arc and zigzag
 * run one pass for each axis over the base corners, after which the boxes make their skew corners
 * from them. Twist, skew and scale leave the base corners to the boxes and write the skew corners
 * directly.
 */
#include "regions/fill/FillEffects.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/transform.h"
#include "geometry/shapes/arcs.h"
#include "geometry/tiles/fillSteps.h"

#include <numeric>

namespace fill {

namespace {

/// Visits the corner of each cell that meets where a line between rows crosses one between columns.
template <typename Visit>
void forEachCornerAt(FillGrid& grid, int rowLine, int colLine, Visit visit) {
    // Lines on the frame have cells on one side only, and this check drops the missing ones. A
    // crossing inside the grid gives four visits, one on the frame two, and a corner of the area
    // one.
    const auto take = [&](int row, int col, Corner corner) {
        if (row >= 0 && row < grid.rowCount() && col >= 0 && col < grid.colCount())
            visit(grid.cell(row, col), corner);
    };
    take(rowLine, colLine, LT);
    take(rowLine, colLine - 1, RT);
    take(rowLine - 1, colLine - 1, RB);
    take(rowLine - 1, colLine, LB);
}

void setSide(TextureBox& box, Side side, float place) {
    // An upright side has one x and a level side one y, so only that coordinate is set. This
    // relies on a side having the number of the corner it starts from; the % 4 leads the last side
    // back to the first corner.
    float MyPoint::*const coordinate = side == left || side == right ? &MyPoint::x : &MyPoint::y;
    box.skewCorners[side].*coordinate = box.skewCorners[(side + 1) % 4].*coordinate = place;
}

MyPoint turned(MyPoint place, MyPoint centre, int degrees) {
    transform turn;
    turn.resetTransform();
    // The centre has to be moved to the origin before the turn and back after it, since the order
    // of these calls decides the result.
    turn.SetTranslateMatrix(-centre.x, -centre.y);
    turn.SetRotateMatrixDeg(degrees);
    turn.SetTranslateMatrix(centre.x, centre.y);
    return turn.transformToNewPoint(place.x, place.y);
}

}  // namespace

void FillEffects::choose(Effect chosen) {
    current = chosen;
    // lastEffectAxis is kept, so a refresh() after this runs the newly chosen effect at level 0.
    horizontal = vertical = 0;
    if (chosen == Effect::ripple || chosen == Effect::wavy) rippleCount = 2;
}

int FillEffects::levelMax() const {
    if (current == Effect::skew || current == Effect::scale) return 5;
    return current == Effect::wavy ? 20 : 10;
}

int FillEffects::levelMin() const {
    return current == Effect::skew || current == Effect::scale ? 0 : -levelMax();
}

void FillEffects::setLevel(Axis axis, int level) {
    // Widened before the level is stored, so that both levels get the same number and both axes
    // are run.
    if (levelLock) axis = Axis::both;
    // The limits depend on the current effect: 25 becomes 20 for wavy, and -3 becomes 0 for skew.
    level = std::clamp(level, levelMin(), levelMax());
    if (hasX(axis)) horizontal = level;
    if (hasY(axis)) vertical = level;
    applyEffect(axis);
}

bool FillEffects::refresh() {
    if (lastEffectAxis) applyEffect(*lastEffectAxis);
    return lastEffectAxis.has_value();
}

std::vector<FillEffects::Pass> FillEffects::passes(Axis axis) const {
    std::vector<Pass> all;
    if (hasX(axis))
        all.push_back(
            {Axis::horizontal, &MyPoint::x, horizontal, grid.fillWidth(), grid.colCount(), grid.rowCount()});
    if (hasY(axis))
        all.push_back(
            {Axis::vertical, &MyPoint::y, vertical, grid.fillHeight(), grid.rowCount(), grid.colCount()});
    return all;
}

void FillEffects::applyEffect(Axis axis) {
    // Remembered for refresh(), which runs the same axes again with the levels and settings of
    // that moment.
    lastEffectAxis = axis;
    const auto run = [&](void (FillEffects::*engine)(const Pass&)) {
        for (const Pass& pass : passes(axis))
            (this->*engine)(pass);
        // Waits until all passes are done, because the skew corners need both coordinates of the
        // base corners.
        for (TextureBox& box : grid.cells())
            box.makeSkewFromCorners();
    };
    // Skew and scale take a single level: the horizontal one unless only the vertical axis is run.
    const int level = hasX(axis) ? horizontal : vertical;
    switch (current) {
        case Effect::ripple:
            return run(&FillEffects::applyRipple);
        case Effect::wavy:
            return run(&FillEffects::applyWavy);
        case Effect::arc:
            return run(&FillEffects::applyArc);
        case Effect::zigZag:
            return run(&FillEffects::applyZigZag);
        case Effect::twist:
            return applyTwist();
        case Effect::skew:
            return skewGrid(level, axis);
        case Effect::scale:
            return scaleGrid(level, levelLock ? Axis::both : hasX(axis) ? Axis::horizontal : Axis::vertical);
    }
}

// Every cell that meets at a crossing gets the same place, so neighbours stay joined. The other
// coordinate is left alone, which lets the two passes work one after the other. A line has one
// more crossing than it has bands, hence the <= in the loop.
void FillEffects::setGridLine(const Pass& pass, int line, double start, double step) {
    const bool isAcross = pass.axis == Axis::horizontal;
    for (int k = 0; k <= pass.bands; ++k) {
        const float place = grid.fillTopLeft().*pass.coordinate + MyMath::toSingle(start + step * k);
        forEachCornerAt(grid, isAcross ? line : k, isAcross ? k : line, [&](TextureBox& box, Corner corner) {
            box.corners[corner].*pass.coordinate = place;
        });
    }
}

// With a positive level the first band is the narrowest.
void FillEffects::applyRipple(const Pass& pass) {
    // Runs from 1 at level 0 to 2 at level 10 or -10. At level 0 the sign is 0, so all weights are
    // equal and so are the bands.
    const float contrast = static_cast<float>(std::abs(pass.level)) / 10 + 1;
    const float sign = pass.level == 0 ? 0 : std::copysign(1.0F, static_cast<float>(-pass.level));
    std::vector<float> weights;
    text::forEachPiece(MyMath::getCosSteps(rippleCount, pass.bands), ",", [&](std::string_view step) {
        // As long as a step lies between -1 and 1, no weight falls below 1 and no band vanishes.
        // At level 5 the contrast is 1.5, so a step of 1 weighs 1 + 1.5 - 1.5 = 1 and a step of -1
        // weighs 4.
        weights.push_back(1 + contrast + numbers::toFloat(step) * contrast * sign);
    });
    const float sum = std::accumulate(weights.begin(), weights.end(), 0.0F);
    float start = grid.fillTopLeft().*pass.coordinate;
    for (int band = 0; band < pass.bands; ++band) {
        // Dividing by the sum makes the bands together fill the length exactly, whatever the
        // weights. There must be a weight for each band.
        const float size = weights[band] * pass.length / sum;
        for (int other = 0; other < pass.lines; ++other) {
            TextureBox& box = pass.axis == Axis::horizontal ? grid.cell(other, band) : grid.cell(band, other);
            box.setBase({start, start}, {size, size}, pass.axis);
        }
        start += size;
    }
}

void FillEffects::applyWavy(const Pass& pass) {
    // Half the length at level 20, so a pinched line can shrink to a point but not turn over.
    const double swing = pass.length * 0.5 * pass.level / 20;
    const bool pinches = pass.axis == Axis::horizontal ? hInvert : vInvert;
    for (int line = 0; line <= pass.lines; ++line) {
        const double start =
            (std::abs(swing) + swing * std::cos(line * rippleCount * MyMath::pi / pass.lines)) / 2;
        // A pinched line gives up its start at both ends and stays centred: 10 - 2 * 2.5 = 5
        // inches. Otherwise all lines keep one length, 7.5 inches here, and only their start
        // moves.
        setGridLine(pass, line, start, (pass.length - (pinches ? 2 * start : std::abs(swing))) / pass.bands);
    }
}

void FillEffects::applyArc(const Pass& pass) {
    // Both levels go into the arc even when one axis is run. The loop below needs a point for each
    // line, the last one included, thus lines + 1 of them.
    const Path arc = PointListUtils::pointListToArray(
        MyMath::getArcPoints(static_cast<float>(horizontal) / 10, static_cast<float>(vertical) / 10,
                             pass.lines, pass.axis == Axis::horizontal ? "y" : "x"));
    for (int line = 0; line <= pass.lines; ++line) {
        // The arc's coordinate is a share of the length, taken off at both ends: 0.1 of 10 inches
        // leaves 8 for the bands.
        const double inset = arc[line].*pass.coordinate * pass.length;
        setGridLine(pass, line, inset, (pass.length - 2 * inset) / pass.bands);
    }
}

void FillEffects::applyZigZag(const Pass& pass) {
    // Level 10 shifts by half a cell. The step shrinks to make room: with 5 bands on 10 inches the
    // shift is 1 and the step 1.8, so shifted lines run from 1 to 10 and the others from 0 to 9.
    double shift = std::abs(pass.level * 0.05 * pass.length / pass.bands);
    double step = (pass.length - shift) / pass.bands;
    if (pass.axis == Axis::horizontal) {
        shift = numbers::roundTo(shift, 3);
        step = numbers::roundTo(step, 3);
    }
    // A level of 0 or more shifts the odd lines, a negative one the even lines.
    for (int line = 0; line <= pass.lines; ++line)
        setGridLine(pass, line, (line % 2 == 1) == (pass.level >= 0) ? shift : 0, step);
}

// The frame stays, and each ring of corners further in turns further.
void FillEffects::applyTwist() {
    const MyPoint centre = MyMath::averagePoints(grid.fillTopLeft(), grid.fillBottomRight());
    for (int row = 1; row < grid.rowCount(); ++row) {
        for (int col = 1; col < grid.colCount(); ++col) {
            // The number of lines to the nearest edge of the grid, at least 1 here. In a grid of 6
            // by 6, the crossing at row 3 and column 3 is in ring 3, which level 10 turns by 30
            // degrees.
            const int ring = std::min({row, grid.rowCount() - row, col, grid.colCount() - col});
            // Read from the base corners, so running the twist again does not add to the last
            // turn.
            const MyPoint base = grid.cell(row, col).corners[LT];
            // Each level turns one coordinate only; with unequal levels the result is no longer a
            // plain rotation.
            const MyPoint place{turned(base, centre, horizontal * ring).x,
                                turned(base, centre, vertical * ring).y};
            forEachCornerAt(grid, row, col,
                            [=](TextureBox& box, Corner corner) { box.skewCorners[corner] = place; });
        }
    }
}

PreserveFlags FillEffects::getPreserveFlags(int row, int col) const {
    // Marks the sides that lie on the frame, in the order top, right, bottom, left. A cell in a
    // grid with one row has both top and bottom marked.
    return {row == 0, col == grid.colCount() - 1, row == grid.rowCount() - 1, col == 0};
}

void FillEffects::skewGrid(int level, Axis axis) {
    for (int row = 0; row < grid.rowCount(); ++row)
        for (int col = 0; col < grid.colCount(); ++col)
            grid.cell(row, col).skewBox(static_cast<float>(level * 0.27), axis, getPreserveFlags(row, col));

    // The cells were skewed one by one, so their corners no longer meet. Averaging them joins the
    // cells again, and must wait until all are skewed.
    for (int row = 0; row <= grid.rowCount(); ++row) {
        for (int col = 0; col <= grid.colCount(); ++col) {
            MyPoint sum;
            float count = 0;
            forEachCornerAt(grid, row, col, [&](TextureBox& box, Corner corner) {
                sum = MyMath::addPoints(sum, box.skewCorners[corner]);
                ++count;
            });
            // A second visit, since the mean is known only after all the corners have been added.
            // The count is never 0, as each crossing touches at least one cell.
            forEachCornerAt(grid, row, col, [&](TextureBox& box, Corner corner) {
                box.skewCorners[corner] = sum.scaled(1 / count, 1 / count);
            });
        }
    }
}

// Neighbours share the line of their common side, but four cells need not meet in one point.
void FillEffects::scaleGrid(int level, Axis axis) {
    const int lastRow = grid.rowCount() - 1;
    const int lastCol = grid.colCount() - 1;
    for (int row = 0; row <= lastRow; ++row)
        for (int col = 0; col <= lastCol; ++col)
            grid.cell(row, col).scaleBox(static_cast<float>(level * 0.15), axis, getPreserveFlags(row, col));

    // The right and bottom edges for cells that have no neighbour there.
    const MyPoint end = grid.cell(lastRow, lastCol).corners[RB];
    for (int row = 0; row <= lastRow; ++row) {
        for (int col = 0; col <= lastCol; ++col) {
            TextureBox& box = grid.cell(row, col);
            if (col == 0) setSide(box, left, grid.fillTopLeft().x);
            if (row == 0) setSide(box, top, grid.fillTopLeft().y);
            MyPoint seam = end;
            if (col < lastCol) {
                // Halfway between the two scaled sides: 3 and 3.4 give 3.2 for both cells. Going
                // row by row, a cell's left and top are already final when its turn comes, while
                // the coordinates read here are still those that scaleBox left.
                seam.x = (box.skewCorners[RT].x + grid.cell(row, col + 1).skewCorners[LT].x) / 2;
                setSide(grid.cell(row, col + 1), left, seam.x);
            }
            if (row < lastRow) {
                seam.y = (box.skewCorners[LB].y + grid.cell(row + 1, col).skewCorners[LT].y) / 2;
                setSide(grid.cell(row + 1, col), top, seam.y);
            }
            setSide(box, right, seam.x);
            setSide(box, bottom, seam.y);
        }
    }
}

}  // namespace fill
