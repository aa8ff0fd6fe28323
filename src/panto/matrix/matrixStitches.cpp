/*
 * Turns a matrix design into stitches in two ways. For a single pattern the copies are cut at the
 * quilt's edge, chained row by row with every second line reversed, and joined into one path that
 * linesOf splits into lines; a closed design first tries a loop out and back through each row. For
 * the Quilting Interface, fillHolder hands over the rows one at a time and duplicates those that
 * repeat. Both ways take the flipped copies from Variants caches, which must not outlive the
 * design they read.
 */
#include "panto/matrix/matrixStitches.h"

#include "core/text/numbers.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/paths/pointListReduction.h"
#include "geometry/points/sewingValues.h"
#include "panto/matrix/MatrixPlacementUtils.h"
#include "panto/matrix/Quennet.h"
#include "pattern/Flatten.h"
#include "zones/holder/designTransfer.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>

using namespace MatrixPlacementUtils;

namespace matrixStitches {

namespace {

/// The copy in each of its four flips, made when it is first needed.
class Variants {
  public:
    explicit Variants(std::function<Path(int flip)> maker) : make(std::move(maker)) {}

    const Path& operator[](int flip) {
        auto& variant = made.at(static_cast<std::size_t>(flip));
        if (!variant) variant = make(flip);
        return *variant;
    }

  private:
    std::function<Path(int)> make;
    std::array<std::optional<Path>, 4> made;
};

Variants reducedCopies(const Quennet& design, float factor) {
    return Variants([&design, factor](int flip) {
        return PointListUtils::reducePath(design.getCellPlacedData(flip), factor);
    });
}

Gaps chosenGaps() {
    return sewingValues::state.sewThru ? Gaps::sewAlongEdges : Gaps::jump;
}

// A path in several sections is left alone, since reversing it would change the order of its
// sections as well. One from x 5 to x 1 is turned; one with equal ends stays as it is.
void runLeftToRight(Path& path) {
    if (!path.empty() && isOneLine(path) && path.front().x > path.back().x) std::ranges::reverse(path);
}

// As one pattern

/// The pieces of a row's copies, always on to the nearest one, from the left edge.
Path chainRow(const MatrixLayout& cells, int row, Variants& copies, Gaps betweenPieces) {
    const DesignBox quilt = cells.getQuiltRect();
    std::vector<Path> pieces;
    std::vector<PointListUtils::EndPoints> ends;
    for (int column = 0; column < cells.numCols; ++column) {
        if (!cells.cellInQuilt(row, column)) continue;
        const Path copy = clipPts(copies[cells.getCellFlip(row, column)], cells.getCellBox(row, column),
                                  quilt, chosenGaps());
        for (const auto section : sectionsOf(copy)) {
            pieces.emplace_back(section.begin(), section.end());
            ends.push_back({section.front(), section.back()});
        }
    }
    Path line;
    if (pieces.empty()) return line;
    for (const auto [index, isReversed] : PointListUtils::chainSections(ends, {{0, penUp}, std::nullopt})) {
        Path& piece = pieces[static_cast<std::size_t>(index)];
        if (isReversed) std::ranges::reverse(piece);
        append(line, piece, quilt, betweenPieces);
    }
    return line;
}

// The line must not be empty. On a quilt 60 wide, one from (2, 10) to (57, 12) gains (0, 10) and
// (60, 12), so that the way to the next row runs down the side and not across the quilt. A line
// whose ends have the same x counts as running left.
void stretchToSides(Path& line, const DesignBox& quilt) {
    const bool runsRight = line.front().x < line.back().x;
    const MyPoint start{runsRight ? quilt.lft : quilt.rgt, line.front().y};
    const MyPoint end{runsRight ? quilt.rgt : quilt.lft, line.back().y};
    if (start != line.front()) line.insert(line.begin(), start);
    if (end != line.back()) line.push_back(end);
}

/// Never lifts the needle: straight on, or round the corner that lies between the ends.
void joinSectionsAroundBox(Path& path, std::span<const MyPoint> next, const DesignBox& quilt) {
    const auto areClose = [](float a, float b) { return std::fabs(a - b) <= 0.001F; };
    const MyPoint corners[] = {{0, 0}, {0, quilt.btm}, {quilt.rgt, 0}, {quilt.rgt, quilt.btm}};
    for (const auto section : sectionsOf(next)) {
        // A corner fits when it shares its x with one end and its y with the other. On a quilt of
        // 60 by 100, going from (60, 40) to (50, 100) passes (60, 100). Ends at (60, 40) and (60,
        // 70) match no corner and are joined straight.
        const auto isBetween = [&](MyPoint corner) {
            const MyPoint from = path.back(), to = section.front();
            return (areClose(from.x, corner.x) && areClose(to.y, corner.y)) ||
                   (areClose(from.y, corner.y) && areClose(to.x, corner.x));
        };
        if (!path.empty()) {
            if (const auto corner = std::ranges::find_if(corners, isBetween); corner != std::end(corners))
                path.push_back(*corner);
        }
        path.insert(path.end(), section.begin(), section.end());
    }
}

/// Each row out along one half of every copy and back along the other. Nothing where the pattern has no
/// halves.
Path makeSinglePatternQuennetClosedLoop(const Quennet& design) {
    if (!design.isClosed()) return {};
    const MatrixLayout& cells = design.layout();
    const DesignBox quilt = cells.getQuiltRect();
    Variants tops([&](int flip) { return design.getCellClosedData(flip, "TOP"); });
    Variants bottoms([&](int flip) { return design.getCellClosedData(flip, "BTM"); });
    if (tops[0].empty() || bottoms[0].empty()) return {};
    // Neighbouring columns swap halves, so the line changes sides from copy to copy. Out takes
    // top, bottom, top in columns 0, 1, 2 and back takes bottom, top, bottom, so that the two
    // together sew both halves of each copy.
    const auto pass = [&](int row, Variants& inEvenColumns, Variants& inOddColumns) {
        Path line;
        for (int column = 0; column < cells.numCols; ++column) {
            if (!cells.cellInQuilt(row, column)) continue;
            Variants& halves = column % 2 == 0 ? inEvenColumns : inOddColumns;
            Path piece = clipPts(halves[cells.getCellFlip(row, column)], cells.getCellBox(row, column), quilt,
                                 Gaps::sewAlongEdges);
            runLeftToRight(piece);
            joinSectionsAroundBox(line, piece, quilt);
        }
        return line;
    };
    Path path;
    for (int row = 0; row < cells.numRows; ++row) {
        const Path out = pass(row, tops, bottoms);
        Path back = pass(row, bottoms, tops);
        if (out.empty() || back.empty()) continue;
        // Both passes are built from left to right; turning the second brings the needle back to
        // the left, where the next row starts.
        std::ranges::reverse(back);
        joinSectionsAroundBox(path, out, quilt);
        joinSectionsAroundBox(path, back, quilt);
    }
    return path;
}

// Row by row

constexpr float holderReduction = 0.8F;

void addCopies(const MatrixLayout& cells, int row, Variants& whole, Variants& reduced,
               QuiltInterfaceHolder& holder) {
    const DesignBox quilt = cells.getQuiltRect();
    for (int column = 0; column < cells.numCols; ++column) {
        designTransfer::updatePatternStatus((column + 1.0) / cells.numCols);
        if (!cells.cellInQuilt(row, column)) continue;
        const DesignBox cell = cells.getCellBox(row, column);
        const int flip = cells.getCellFlip(row, column);
        // A copy that the quilt's edge cuts is clipped in full detail and thinned afterwards; one
        // that lies wholly inside uses the thinned copy kept for its flip.
        const bool isCut = getClipRegion(cell, quilt).has_value();
        // It is turned by its own ends: those that the cut leaves need not show which way it runs.
        Path copy = isCut ? whole[flip] : reduced[flip];
        runLeftToRight(copy);
        copy = clipPts(copy, cell, quilt, chosenGaps());
        if (copy.size() < 2) continue;
        holder.addPattern(isCut ? PointListUtils::reducePath(copy, holderReduction) : copy);
    }
}

void fillHolder(const Quennet& design, QuiltInterfaceHolder& holder) {
    const MatrixLayout& cells = design.layout();
    const DesignBox quilt = cells.getQuiltRect();
    Variants whole([&](int flip) { return design.getCellPlacedData(flip); });
    Variants reduced = reducedCopies(design, holderReduction);
    struct Source {
        int index;
        float top;
    };
    std::map<std::array<int, 3>, Source> firstOfKind;
    holder.init();
    designTransfer::showProgress("Transferring the panto(s) to the Quilting Interface..");
    for (int row = 0; row < cells.numRows; ++row) {
        designTransfer::updateRowStatus((row + 1.0) / cells.numRows);
        if (!cells.rowInQuilt(row)) continue;
        const DesignBox box = cells.getRowExtents(row);
        const int index =
            holder.addRow(DesignBox{std::max(box.lft, quilt.lft), std::max(box.top, quilt.top),
                                    std::min(box.rgt, quilt.rgt), std::min(box.btm, quilt.btm)});
        if (box.top >= quilt.top && box.btm <= quilt.btm) {
            // Rows with the same stagger and the same flips in their first two columns are taken
            // to differ only in height. With such rows at tops 5 and 25, the second is the first
            // moved down by 20. Rows cut at the top or bottom do not get here, so they neither
            // serve as a source nor are made from one.
            const auto [first, isNew] = firstOfKind.try_emplace(
                {cells.getCellFlip(row, 0), cells.getCellFlip(row, 1), cells.staggerOf(row)},
                Source{index, box.top});
            if (!isNew) {
                holder.dupRow(first->second.index, box.top - first->second.top, false);
                continue;
            }
        }
        addCopies(cells, row, whole, reduced, holder);
    }
    holder.setPatternExtents();
    holder.setOverallDims(quilt.rgt, quilt.btm);
    holder.finishQuilt(quilt.btm);
}

// The whole design

/// `reduction` thins every copy, as for PointListUtils::reducePath.
Path makeSinglePattern(const Quennet& design, float reduction) {
    if (design.isEmpty()) return {};
    // The loop does not use the reduction. An empty one sends the design on to the chained rows
    // below.
    if (Path loop = makeSinglePatternQuennetClosedLoop(design); !loop.empty()) return loop;
    const MatrixLayout& cells = design.layout();
    const DesignBox quilt = cells.getQuiltRect();
    Variants copies = reducedCopies(design, reduction);
    // Of several lines, those that follow each other in a chain need not be one.
    const Gaps betweenPieces = isOneLine(copies[0]) ? chosenGaps() : Gaps::jump;
    std::vector<Path> lines;
    for (int row = 0; row < cells.numRows; ++row) {
        Path line = cells.rowInQuilt(row) ? chainRow(cells, row, copies, betweenPieces) : Path();
        if (line.empty()) continue;
        // Counts the lines kept so far, not the rows: if row 1 gives nothing, row 2 is the second
        // line and is reversed, and the path still goes to and fro.
        if (lines.size() % 2 == 1) std::ranges::reverse(line);
        lines.push_back(std::move(line));
    }
    const Gaps betweenRows = design.isClosedPattern() ? Gaps::jump : betweenPieces;
    Path path;
    for (Path& line : lines) {
        // Rows joined along the edges need ends that lie on the sides of the quilt. A single line
        // has no next one to reach and keeps its own ends.
        if (betweenRows == Gaps::sewAlongEdges && lines.size() > 1) stretchToSides(line, quilt);
        append(path, line, quilt, betweenRows);
    }
    return path;
}

std::vector<PlotLine> linesOf(const Path& path) {
    std::vector<PlotLine> lines;
    lines.reserve(path.size());
    MyPoint from = breakPoint;
    for (const MyPoint point : path) {
        // Rounding comes before the comparison, so neighbours that differ only by 1.0001 and
        // 1.0004 become one point and give no line. Pen-up points are not rounded, so that they
        // still count as such.
        const MyPoint to =
            isPenUp(point) ? point : MyPoint{numbers::roundTo(point.x, 3), numbers::roundTo(point.y, 3)};
        if (!isPenUp(from) && !isPenUp(to) && from != to) lines.push_back({from.x, from.y, to.x, to.y});
        from = to;
    }
    return lines;
}

}  // namespace

std::vector<MyPoint> makeSinglePatternQuennet(const Quennet& design) {
    // A quilt 90 high over a safe area of 30 gives a factor of 3; one lower than the area keeps
    // the factor at 1.
    const float shrinking = design.settings().quiltHeight / sewingValues::state.safeAreaHeight;
    return makeSinglePattern(design, std::max(1.0F, shrinking));
}

std::vector<PlotLine> flattenSinglePattern(const Quennet& design) {
    return linesOf(makeSinglePatternQuennet(design));
}

std::vector<PlotLine> flattenInOwnSize(const Quennet& design) {
    auto lines = linesOf(makeSinglePattern(design, 1));
    // The factor of 1 is tried first; the one that grows with the quilt's height is used only when
    // this gives more than mostLines.
    return lines.size() <= Flatten::mostLines ? lines : flattenSinglePattern(design);
}

void loadQIHolderQuennet(const Quennet& design) {
    // The design is held by reference and has to last until the run is over.
    designTransfer::run([&design] { fillHolder(design, QuiltInterfaceHolder::shared()); });
}

}  // namespace matrixStitches
