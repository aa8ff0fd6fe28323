/*
 * Works out where the copies of a matrix design lie on the quilt. The constructor first derives
 * the size of a copy and the spacing from settings and pattern shape, then counts rows and
 * columns, and last finds the shift that centres the whole. That order is needed, as each step
 * reads what the one before has set. Cell boxes are not stored: getCellBox computes them from the
 * pitch, stagger, flip and centring, and the tests against the quilt build on it.
 */
#include "panto/matrix/MatrixLayout.h"

#include "core/text/numbers.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float leastReach = 0.1F;
// With a snap, what lies this near to an edge of the quilt lies on it.
constexpr double snapTolerance = 0.001;
constexpr double mostCells = 32'000;  // in either direction

bool marksRow(const std::string& scheme, int row) {
    return scheme == "ALL" || scheme == (row % 2 == 0 ? "ALTROW0" : "ALTROW1");
}

/// The far side of the middle copy. When an even number of them fills the quilt, it lies on the middle line.
double farSideOfMiddle(double quiltSize, double size, bool snaps) {
    // A quilt of 60 with copies of 10 holds 6, so the middle copy ends at 30; with copies of 12 it
    // holds 5, and the middle copy ends at 36.
    const bool isEven = snaps && size > 0 && numbers::toInt32(quiltSize / size) % 2 == 0;
    return quiltSize / 2 + (isEven ? 0 : size / 2);
}

/// The first of the places a pitch apart that is not below the limit.
double firstFrom(double limit, double place, double pitch) {
    // With limit 0, place 36.5 and pitch 12, three pitches are taken off and 0.5 is left. The
    // pitch must be above zero.
    return place - std::floor((place - limit) / pitch) * pitch;
}

/// How many places a pitch apart lie below the limit; at least one.
int countBelow(double limit, double first, double pitch) {
    // Clamped while still a double, so that a huge quotient cannot overflow the int.
    return static_cast<int>(std::clamp(std::ceil((limit - first) / pitch), 1.0, mostCells));
}

}  // namespace

MatrixLayout::MatrixLayout(MatrixSettings wanted, const MatrixPatternShape& shape)
    : chosen(std::move(wanted)) {
    // The initial height must be above zero.
    placeScale = chosen.patternHeight / shape.patternSizeInit.y;
    patternPlacedSize = {shape.patternSizeInit.x * placeScale, chosen.patternHeight};
    const auto [width, height] = patternPlacedSize;
    const float left = (chosen.quiltWidth - width) / 2;
    // A copy 10 wide with ratios 0.1 and 0.9 gets offsets of 1 on both sides and a span of 8.
    startOffset = width * shape.startXratio;
    endOffset = width * (1 - shape.endXratio);
    startPointX = left + startOffset;
    endPointX = left + width - endOffset;
    startEndSpan = width * std::fabs(shape.endXratio - shape.startXratio);
    joinsEnds = std::fabs(shape.endXratio - shape.startXratio) >= 0.1F;
    verticalSpacing = height * shape.patternThickness;
    // With a spacing of 4, a margin of -5 is raised to -3.75. A spacing already below the least
    // pitch allows no negative margin at all.
    chosen.vMargin = std::max(chosen.vMargin, std::min(0.0F, leastRowPitch - verticalSpacing));
    chosen.hMargin = std::max(chosen.hMargin, 0.0F);
    layoutRows();
    layoutColumns();
    centerMatrix();
}

void MatrixLayout::layoutRows() {
    const double height = patternPlacedSize.y;
    const double pitch = chosen.vMargin + verticalSpacing;
    const double reach = chosen.rowSnap ? snapTolerance : 0;
    // The search is for the bottom of a row. With a quilt of 60 and rows and pitch of 12, the snap
    // skips the row that ends at 0, so the first top is 0 and 5 rows follow; without it the first
    // top is -12 and there are 6.
    const double top =
        firstFrom(reach, farSideOfMiddle(chosen.quiltHeight, height, chosen.rowSnap), pitch) - height;
    firstRowTop = static_cast<float>(top);
    numRows = countBelow(chosen.quiltHeight - reach, top, pitch);
}

void MatrixLayout::layoutColumns() {
    const double width = patternPlacedSize.x;
    colPitch = chosen.hMargin + (joinsEnds ? startEndSpan : patternPlacedSize.x);
    // Keeps the pitch above zero for a pattern without width, since the search and the count both
    // divide by it.
    if (width == 0) colPitch = chosen.hMargin + 0.25F;
    const double onEdge = chosen.colSnap ? snapTolerance : 0;
    // Here the snap lowers the limit, unlike for rows, so a column that ends on the left edge is
    // kept: with width and pitch 12 on a quilt of 60, the first left side is -12.
    const double left =
        firstFrom(-onEdge, farSideOfMiddle(chosen.quiltWidth, width, chosen.colSnap), colPitch) - width;
    firstColLeft = static_cast<float>(left);
    // One more, so that staggered rows reach the edges too.
    numCols = countBelow(chosen.quiltWidth - onEdge, left, colPitch) + 1;
}

void MatrixLayout::centerMatrix() {
    DesignBox extents = DesignBox::none();
    // Flips and stagger repeat every two rows, so the first two show how far any row reaches
    // sideways, and the last gives the bottom. The centring values must still be 0 here, because
    // getCellBox adds them.
    for (const int row : {0, std::min(1, numRows - 1), numRows - 1})
        extents.widen(getRowExtents(row));
    centringX = (double{chosen.quiltWidth} - extents.lft - extents.rgt) / 2;
    centringY = (double{chosen.quiltHeight} - extents.top - extents.btm) / 2;
}

int MatrixLayout::getCellFlip(int row, int column) const {
    const std::string& across = chosen.hFlips;
    // With "CHECK0", row 1 and column 1 add up to 2, so that cell is mirrored; row 1, column 2 is
    // not.
    const bool isMirrored = marksRow(across, row) || across == (column % 2 == 0 ? "ALTCOL0" : "ALTCOL1") ||
                            across == ((row + column) % 2 == 0 ? "CHECK0" : "CHECK1");
    return (isMirrored ? flipH : 0) + (marksRow(chosen.vFlips, row) ? flipV : 0);
}

int MatrixLayout::staggerOf(int row) const {
    if (chosen.stagger != "ODD" && chosen.stagger != "EVEN") return 0;
    // For "ODD", row 1 gives 1 and row 0 gives -1; for "EVEN" it is the other way round.
    return (chosen.stagger == "ODD") == (row % 2 == 1) ? 1 : -1;
}

DesignBox MatrixLayout::getCellBox(int row, int column) const {
    // A quarter pitch either way puts neighbouring rows half a pitch apart: 3 right and 3 left at
    // a pitch of 12.
    double left = centringX + firstColLeft + (column + staggerOf(row) / 4.0) * colPitch;
    // Places the copy by its end point instead of its side. A mirrored copy has its other end on
    // the left, hence the other offset.
    if (joinsEnds) left -= getCellFlip(row, column) & flipH ? endOffset : startOffset;
    const double top = centringY + firstRowTop + row * double{chosen.vMargin + verticalSpacing};
    return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(left + patternPlacedSize.x),
            static_cast<float>(top + patternPlacedSize.y)};
}

bool MatrixLayout::cellInQuilt(int row, int column) const {
    return getCellBox(row, column).meets(getQuiltRect().grown(-leastReach));
}

bool MatrixLayout::rowInQuilt(int row) const {
    // Top and bottom do not depend on the column, so column 0 stands for the row.
    const DesignBox box = getCellBox(row, 0);
    return box.btm > leastReach && box.top < chosen.quiltHeight - leastReach;
}

DesignBox MatrixLayout::getRowExtents(int row) const {
    // Flips take turns, so the outermost cell is one of the outer two.
    DesignBox extents = DesignBox::none();
    // layoutColumns gives at least two columns, so numCols - 2 is not negative.
    for (const int column : {0, 1, numCols - 2, numCols - 1})
        extents.widen(getCellBox(row, column));
    return extents;
}
