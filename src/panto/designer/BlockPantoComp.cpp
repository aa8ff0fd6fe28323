/*
 * Scales the x of stitches row by row by an offset, for block pantos. loadData divides the
 * stitches into rows, makeScales turns the offset into one factor per row, and scalePoint looks up
 * the row of a stitch and applies its factor. loadData leaves the old factors alone, so makeScales
 * has to follow it. The shared instance keeps the rows, the factors and the offset between calls.
 */
#include "panto/designer/BlockPantoComp.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>

BlockPantoComp& BlockPantoComp::shared() {
    static BlockPantoComp instance;
    return instance;
}

std::string BlockPantoComp::scaleType() const {
    return !isBlockPanto ? "" : scaleStitches ? "B" : "M";
}

void BlockPantoComp::loadData(const std::string& rowList, std::span<const PlotLine> stitches) {
    const auto lists = text::split(rowList, "|");
    if (lists.size() < 2 || stitches.empty()) return;
    const auto indexes = text::split(lists[0], ",");
    const auto bottoms = text::split(lists[1], ",");
    // The list is checked before rows is cleared, so a malformed one leaves the earlier rows in
    // place.
    if (bottoms.empty() || indexes.size() % 2 != 0 || bottoms.size() < indexes.size() / 2) return;
    const auto endX = [&stitches](int stitch) {
        return stitches[static_cast<std::size_t>(std::clamp(stitch, 1, static_cast<int>(stitches.size())) -
                                                 1)]
            .x2;
    };
    rows.clear();
    float top = 0;
    // "1,40,41,90|5,10" gives two rows, stitches 1 to 40 and 41 to 90. The bottoms count from the
    // top of the design, so both heights are 5; the stitch counts are 40 and 50.
    for (std::size_t i = 0; i < indexes.size() / 2; ++i) {
        Row row{numbers::toInt(indexes[2 * i]), numbers::toInt(indexes[2 * i + 1])};
        row.width = endX(row.first) - endX(row.last);
        row.stitchCount = row.last - (rows.empty() ? 0 : rows.back().last);
        row.height = numbers::toFloat(bottoms[i]) - top;
        top += row.height;
        if (row.height == 0)
            row.density = static_cast<float>(sewingValues::state.stitchesPerInch());
        else if (row.width != 0)
            row.density = static_cast<float>(row.stitchCount) / (row.height * row.width);
        rows.push_back(row);
    }
}

void BlockPantoComp::makeScales(float newOffset) {
    xOffset = numbers::roundTo(newOffset, 3);
    scales.clear();
    // A row 50 wide with an offset of 2 gets 48 / 50 = 0.96. A row without width gets 1, which
    // avoids the division by zero.
    for (const Row& row : rows)
        scales.push_back(row.width == 0 ? 1 : (row.width - xOffset) / row.width);
}

int BlockPantoComp::getRow(int stitch) const {
    // The search needs rows in ascending order of last. A stitch in a gap between two rows, or
    // behind the last one, gives -1.
    const auto row = std::ranges::lower_bound(rows, stitch, {}, &Row::last);
    return row != rows.end() && row->first <= stitch ? static_cast<int>(row - rows.begin()) : -1;
}

float BlockPantoComp::scalePoint(float x, int stitch, float offsetScale) const {
    const int row = isBlockPanto ? getRow(stitch) : -1;
    // Also returns x unchanged while there is no factor for the row yet.
    if (row < 0 || row >= static_cast<int>(scales.size())) return x;
    // With the factor 0.96, an offset of 2 and an offsetScale of 1, x = 0 becomes 2 and x = 50
    // stays 50.
    const double scaled = double{scales[static_cast<std::size_t>(row)]} * x + double{xOffset} * offsetScale;
    return static_cast<float>(offsetScale == 1 ? scaled : numbers::toInt32(scaled));
}

std::vector<std::string> BlockPantoComp::getScaleReport() const {
    const auto column = [](int number, int width) {
        return Utils::padString(numbers::toText(number), width, 0, " ");
    };
    std::vector<std::string> lines{"Row  idx1   idx2     length  height  stitches  density"};
    for (int index = 0; const Row& row : rows)
        lines.push_back(Utils::padString(numbers::toText(index++), 3, 2, " ") + "  " + column(row.first, 8) +
                        column(row.last, 8) + Utils::formatNumber(row.width, 6, 2) + "  " +
                        Utils::formatNumber(row.height, 6, 2) + "  " + column(row.stitchCount, 9) +
                        Utils::formatNumber(row.density, 8, 2));
    return lines;
}
