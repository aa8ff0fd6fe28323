/*
 * Turns a stack into what is sewn, in two ways that both begin by laying it out. `makePantoQuilt`
 * cuts the rows into slices, wraps and clips them, sorts them from top to bottom and fills gaps
 * with empty ones; `flattenAll` makes one list of lines from that. `makePantoQuiltNew` hands the
 * repeats to the shared holder instead, which does its own wrapping and clipping. Both take their
 * points from `forEachRepeat` and use `RowMatcher` to copy a row that equals an earlier one. The
 * offset is applied after the cutting, as the cuts lie at the stack's own sides.
 */
#include "panto/stack/stackStitches.h"

#include "core/text/numbers.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/points/sewingValues.h"
#include "panto/stack/PantoQuilt.h"
#include "pattern/slices/SlicedQuilt.h"
#include "zones/holder/designTransfer.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

namespace stackStitches {

namespace {

using Points = std::vector<MyPoint>;

double distance(MyPoint a, MyPoint b) {
    const double dx = b.x - a.x, dy = b.y - a.y;
    return std::sqrt(dx * dx + dy * dy);
}

// True where the path turns by 95 degrees or more at b. A right angle, as in (0,0), (1,0), (1,1),
// is not enough, while going on to (0.5,0.5) is a turn of 135 degrees. Points that coincide make
// no corner.
bool isCorner(MyPoint a, MyPoint b, MyPoint c) {
    constexpr double cosineOf95Degrees = -0.0871557;
    const double lengths = distance(a, b) * distance(b, c);
    return lengths > 0 &&
           double{b.x - a.x} * (c.x - b.x) + double{b.y - a.y} * (c.y - b.y) <= cosineOf95Degrees * lengths;
}

/// Calls `take` with the stitches of each repeat. Single lines all run from left to right, however they are
/// flipped and turned, and one that joins the one before starts on the very point where that ended.
template <typename Take>
void forEachRepeat(const PantoRow& row, Take&& take) {
    constexpr double joining = 0.005;
    // Reduced once for the whole row, since repeats differ only in place and signs. With fewer
    // than two points left there is nothing to sew, and `take` is not called.
    const Points reduced = reducePattern(row.transformedPoints());
    if (reduced.size() < 2) return;
    const bool mayBeTurned = isOneLine(reduced);
    const bool runsLeft = !row.isClosedLoop() && reduced.back().x < reduced.front().x;
    Points points;
    std::optional<MyPoint> lastEnd;
    for (const auto& [origin, signs] : row.repeats()) {
        points = reduced;
        for (MyPoint& point : points) {
            if (!isPenUp(point)) point = {origin.x + signs.x * point.x, origin.y + signs.y * point.y};
        }
        // Mirroring changes the direction, so a line is reversed if exactly one of the two holds:
        // it is mirrored, or it runs left by itself. A mirrored line that ran left already runs
        // right.
        if (mayBeTurned && (signs.x < 0) != runsLeft) std::ranges::reverse(points);
        // Ends closer than 0.005 are made equal, so that `getRowData` can find joined repeats with
        // a plain comparison.
        if (lastEnd && distance(*lastEnd, points.front()) < joining) points.front() = *lastEnd;
        lastEnd = points.back();
        // The points are handed over in a buffer that the next repeat overwrites; whoever needs
        // them longer has to copy them.
        take(points);
    }
}

bool rowLeavesQuilt(const PantoRow& row, double quiltHeight) {
    constexpr double tolerance = 0.001;
    return row.getRepeatTop() < -tolerance ||
           row.getRepeatTop() + row.getPatternHeight() > quiltHeight + tolerance;
}

/// Finds the rows that are an earlier one further down.
class RowMatcher {
  public:
    explicit RowMatcher(const PantoQuilt& itsStack) : stack(itsStack) {}

    struct Match {
        int number;
        float dupRowOffset;
    };
    /// To be asked for each row in turn.
    std::optional<Match> findMatchingRow(int number) {
        const PantoRow& row = stack.row(number);
        // A row that reaches over the top or bottom is cut or wrapped there, so its shape depends
        // on where it stands. It is neither matched nor remembered as a model.
        if (row.repeats().empty() || rowLeavesQuilt(row, stack.quiltHeight)) return std::nullopt;
        // Everything that tells two rows apart except their height on the quilt, which the offset
        // covers. A new setting that changes the look of a row belongs here too, or different rows
        // would be sewn alike.
        const std::vector<double> settings{
            row.patternHeight, row.patternWidth, row.width,       row.hMove,          1.0 * row.reps,
            1.0 * row.repMode, 1.0 * row.HFlip,  1.0 * row.VFlip, 1.0 * row.rotAngle, 1.0 * row.hWrapping};
        // The first row of a kind stays the model for all later ones: three equal rows at 0, 10
        // and 20 give the matches 1 with 10 and 1 with 20.
        const auto [first, isNew] = firstRows.try_emplace({row.patternfile, settings}, number);
        if (isNew) return std::nullopt;
        return Match{first->second,
                     static_cast<float>(row.getRepeatTop() - stack.row(first->second).getRepeatTop())};
    }

  private:
    const PantoQuilt& stack;
    std::map<std::pair<std::string, std::vector<double>>, int> firstRows;
};

slice getRowData(const PantoRow& row, double stackWidth) {
    Points path;
    forEachRepeat(row, [&](const Points& points) {
        // A repeat that joins leaves out its first point, which the path already has. Others are
        // set apart by a break.
        const bool joins = !path.empty() && path.back() == points.front();
        if (!path.empty() && !joins) path.push_back(breakPoint);
        path.insert(path.end(), points.begin() + (joins ? 1 : 0), points.end());
    });
    slice band;
    band.createSliceFromPoints(path);
    if (band.getCount() == 0) return band;
    band.setPatternExtents();
    // The box reaches from the top to the bottom of the row's own stitches, so only the sides are
    // cut here. The edges of the quilt follow once all rows are there.
    const SliceBox bounds = band.getPatternExtents().grown(0.001);
    const SliceBox across{0, bounds.y1, stackWidth, bounds.y2};
    if (row.wrapOfRepeats() == wrapAround)
        band.wrapHorizontal(across);
    else
        band = band.clip(across.grown(0.001));
    band.removeSmallGaps();
    band.setPatternExtents();
    band.envelopePattern();
    return band;
}

void sliceRows(const PantoQuilt& stack, SlicedQuilt& sliced) {
    sliced.init({0, 0, stack.truPantoWidth(), stack.quiltHeight});
    RowMatcher matcher(stack);
    // Rows without stitches get no slice, so the numbers of rows and slices can drift apart and
    // have to be mapped.
    std::map<int, int> sliceOfRow;
    for (int number = 1; number <= stack.numRows(); ++number) {
        const auto match = matcher.findMatchingRow(number);
        slice band = match && sliceOfRow.contains(match->number)
                         ? sliced.getSlice(sliceOfRow[match->number])->cloneNewSlice(match->dupRowOffset)
                         : getRowData(stack.row(number), stack.truPantoWidth());
        if (band.getCount() == 0) continue;
        sliced.addSliceObject(std::move(band));
        sliceOfRow[number] = sliced.getCount();
    }
}

/// By themselves the slices let a tenth of an inch pass at the bottom edge, which is drawn and sewn wrapped.
void verticallyWrap(SlicedQuilt& sliced) {
    for (int number = 1; number <= sliced.getCount(); ++number) {
        slice& band = *sliced.getSlice(number);
        if (band.getBorder().y2 > sliced.getHeight() + 0.01) band.extendBorder(0, 0.1);
    }
    sliced.verticallyWrap();
}

/// Cutting leaves specks where a repeat only touches an edge. Each would be a stitch of its own.
slice withoutSpecks(slice& band) {
    // The longer side decides: a level line of 3 inches stays although it has no height, while a
    // piece of 0.008 by 0.005 goes.
    constexpr double speck = 0.01;
    band.reSectionize();
    slice kept;
    for (const SliceSection& section : band.getSections()) {
        const SliceBox box = section.bounds();
        if (std::max(box.width(), box.height()) > speck) kept.add(section);
    }
    kept.setPatternExtents();
    kept.envelopePattern();
    return kept;
}

/// Fills what lies between the slices so far and the next one, in steps of a band.
void appendSpacers(std::vector<slice>& ordered, const SliceBox& next, double bandHeight) {
    constexpr double smallestGap = 0.1;
    // The lowest bottom among the slices that start clearly above the next one; those starting at
    // about the same height leave no gap. From a bottom at 10 to a top at 25, with bands of 10,
    // the spacers are 10 to 20 and 20 to 25. `bandHeight` must be above 0 for the loop to end.
    std::optional<double> gapTop;
    for (const slice& above : ordered) {
        const SliceBox border = above.getBorder();
        if (next.y1 - border.y1 > smallestGap) gapTop = std::max(gapTop.value_or(border.y2), border.y2);
    }
    if (!gapTop || next.y1 - *gapTop <= smallestGap) return;
    for (double top = *gapTop; top < next.y1 - 0.0001; top += bandHeight)
        ordered.push_back(
            slice::createEmptySlice({next.x1, top, next.x2, std::min(top + bandHeight, next.y1)}));
}

void orderSlices(SlicedQuilt& sliced, double bandHeight) {
    std::vector<slice> bands;
    // Taken from last to first and sorted stably, so of slices with the same top the one with the
    // higher number comes first.
    for (int number = sliced.getCount(); number >= 1; --number)
        bands.push_back(withoutSpecks(*sliced.getSlice(number)));
    std::erase_if(bands, [](const slice& band) { return band.getCount() == 0; });
    std::ranges::stable_sort(bands, {}, [](const slice& band) { return band.getBorder().y1; });
    std::vector<slice> ordered;
    for (slice& band : bands) {
        const SliceBox border = band.getBorder();
        // Where the first stitches lie away from the top left corner, an empty slice holds that
        // corner. It also gives `appendSpacers` something to measure the gap from.
        if (ordered.empty() && (border.x1 > 0.2 || border.y1 > 0.2))
            ordered.push_back(slice::createEmptySlice({0, 0, sliced.getWidth(), 1}));
        appendSpacers(ordered, border, bandHeight);
        ordered.push_back(std::move(band));
    }
    sliced.init(sliced.getBorder());
    for (slice& band : ordered)
        sliced.addSliceObject(std::move(band));
}

// Adds an empty slice below the last one with stitches, between the sides of the first one that
// has any. Without stitches nothing is added.
void addLastSpacerRow(SlicedQuilt& sliced) {
    const int first = sliced.getFirstPopulatedSliceIndex();
    if (first < 1) return;
    const SliceBox sides = sliced.getSlice(first)->getBorder();
    const double bottom = sliced.getSlice(sliced.getLastPopulatedSliceIndex())->getBorder().y2;
    sliced.addEmptySlice({sides.x1, bottom, sides.x2, bottom + sliced.getNextBlockSpacing(first)});
}

void shiftPoints(SlicedQuilt& sliced, double xOffset) {
    if (xOffset == 0) return;
    for (int number = 1; number <= sliced.getCount(); ++number) {
        slice& band = *sliced.getSlice(number);
        // An empty first slice has its border extended instead of being moved along with the
        // others.
        if (number == 1 && band.getCount() == 0) {
            band.extendBorder(xOffset, 0);
            continue;
        }
        band.move(xOffset, 0);
        band.moveBorder(xOffset, 0);
    }
}

void addRowToQiHolder(const PantoRow& row, QuiltInterfaceHolder& holder) {
    const int index = holder.addRow();
    double done = 0;
    forEachRepeat(row, [&](const Points& points) {
        // The division is sound because this runs only while there is a repeat.
        designTransfer::updatePatternStatus(++done / static_cast<double>(row.repeats().size()));
        holder.startNewPattern(index);
        for (const MyPoint point : points)
            holder.addRowPoint(index, point);
        holder.closePattern(index);
    });
    holder.makeRowEnvelope();
}

void loadQihmHolder(const PantoQuilt& stack, double xOffset, QuiltInterfaceHolder& holder) {
    holder.init();
    designTransfer::showProgress("Transferring the panto(s) to the Quilting Interface..");
    RowMatcher matcher(stack);
    std::vector<int> wraps;
    for (int number = 1; number <= stack.numRows(); ++number) {
        designTransfer::updateRowStatus(1.0 * number / stack.numRows());
        // Rows of the holder count from 0, those of the stack from 1. That fits only as long as
        // each row of the stack, even an empty one, takes up a row of the holder.
        if (const auto match = matcher.findMatchingRow(number))
            holder.dupRow(match->number - 1, match->dupRowOffset);
        else
            addRowToQiHolder(stack.row(number), holder);
        wraps.push_back(stack.row(number).wrapOfRepeats());
    }
    designTransfer::showProgress("Clipping the rows vertically..");
    // For the cutting, the holder is as wide as the stack. The full width of the quilt is set
    // after the shift.
    holder.forceOverAllDims(
        DesignBox{0, 0, static_cast<float>(stack.truPantoWidth()), static_cast<float>(stack.quiltHeight)}
            .rounded(3));
    holder.verticallyWrapRows(stack.verticalWrap);
    designTransfer::showProgress("Clipping the rows horizontally..");
    holder.horizontallyWrapRows(wraps);
    designTransfer::showProgress("Performing final clipping..");
    holder.doFinalClip();
    // Only now: the rows are cut and wrapped at their own sides.
    holder.shiftAll(static_cast<float>(xOffset), 0);
    holder.forceOverAllDims(
        DesignBox{0, 0, static_cast<float>(stack.quiltWidth), static_cast<float>(stack.quiltHeight)}.rounded(
            3));
    holder.setPatternExtents();
}

}  // namespace

// Thins the path to points about half a stitch apart, at 10 stitches per inch 0.05, but keeps
// breaks, the ends of each line and sharp corners. A point that is too near waits in `pending`
// until the next one decides about it.
Points reducePattern(std::span<const MyPoint> path) {
    const double halfStitch = numbers::roundTo(1.0 / sewingValues::state.stitchesPerInch(), 4) / 2;
    Points kept;
    MyPoint pending = breakPoint;  // the last point seen, if it was too near to be kept at once
    const auto keep = [&](MyPoint point) {
        kept.push_back(point);
        pending = breakPoint;
    };
    for (std::size_t i = 0; i < path.size(); ++i) {
        const MyPoint point = path[i];
        // The last point before a break is kept however near it is, or the line would end too
        // early.
        if (isPenUp(point) && !isPenUp(pending)) keep(pending);
        if (isPenUp(point) || kept.empty() || isPenUp(kept.back()) || i + 1 == path.size()) {
            keep(point);
            continue;
        }
        if (!isPenUp(pending)) {
            const double reach = distance(kept.back(), point);
            // Of two candidates the one closer to half a stitch wins. With 0.05 as the aim, a
            // waiting point at 0.04 is kept when the next lies at 0.08, since it misses by 0.01
            // and not by 0.03. The next is then measured from the point just kept.
            const bool isPendingNearer =
                reach >= halfStitch && halfStitch - distance(kept.back(), pending) < reach - halfStitch;
            if (isPendingNearer || isCorner(kept.back(), pending, point)) keep(pending);
        }
        if (distance(kept.back(), point) >= halfStitch)
            keep(point);
        else
            pending = point;
    }
    return kept;
}

// Wrapping has to come before clipping, which would otherwise cut off what is to appear at the
// other edge. Spacers need the final order, and the shift comes last because all steps before it
// count from the stack's left side.
SlicedQuilt makePantoQuilt(PantoQuilt& stack, double xOffset) {
    stack.layOut();
    SlicedQuilt sliced;
    sliceRows(stack, sliced);
    if (stack.verticalWrap) verticallyWrap(sliced);
    sliced.clipAtBorders();
    orderSlices(sliced, stack.pantoHeight());
    addLastSpacerRow(sliced);
    shiftPoints(sliced, xOffset);
    return sliced;
}

std::vector<PlotLine> flattenAll(PantoQuilt& stack, double xOffset) {
    SlicedQuilt sliced = makePantoQuilt(stack, xOffset);
    std::vector<PlotLine> lines;
    lines.reserve(static_cast<std::size_t>(sliced.getSegmentCount()));
    bool isBackwards = false;
    for (int number = 1; number <= sliced.getCount(); ++number) {
        slice& band = *sliced.getSlice(number);
        if (band.getCount() == 0) continue;
        // Every other band with stitches is reversed, so that sewing goes back and forth instead
        // of returning to the same side. Empty slices do not change the turn.
        if (isBackwards) band.reverseAll();
        band.getData(lines);
        isBackwards = !isBackwards;
    }
    return lines;
}

void makePantoQuiltNew(PantoQuilt& stack, double xOffset) {
    stack.layOut();
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    designTransfer::run([&] { loadQihmHolder(stack, xOffset, holder); });
    // Set after loading, which begins by initialising the holder, and before `finishQuilt`. It
    // holds the number of rows, the height from `pantoHeight` and the quilt's width to two
    // decimals.
    holder.rowDimList = numbers::toText(stack.numRows()) + ',' + numbers::toText(stack.pantoHeight()) + ',' +
                        numbers::toText(numbers::roundTo(stack.quiltWidth, 2));
    holder.finishQuilt();
}

}  // namespace stackStitches
