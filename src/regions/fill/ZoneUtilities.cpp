/*
 * Sorts patterns into rows of the zone height, and each row into zones of the zone width, and
 * writes the result as tagged text. The zone size must be set before makeZones(), which measures
 * the patterns, puts aside those larger than a zone, allocates the others and then describes both
 * groups. A pattern is known throughout by its index in the list, which is also its index in
 * `patternBoxes`.
 */
#include "regions/fill/ZoneUtilities.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListEnds.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"

#include <algorithm>
#include <cmath>

namespace {

using numbers::toText;
using xmiUtils::makeTag;

constexpr std::string_view lineEnd = "\r\n";

std::string listOf(const std::vector<int>& indexes) {
    std::vector<std::string> texts;
    texts.reserve(indexes.size());
    for (const int index : indexes)
        texts.push_back(toText(index));
    // A word stands for an empty list, as in the rows that only fill a gap.
    return texts.empty() ? "EMPTY" : text::join(texts, ",");
}

void addLines(std::string& text, std::initializer_list<std::string> lines) {
    for (const std::string& line : lines)
        text.append(line).append(lineEnd);
}

}  // namespace

void ZoneUtilities::setZoneDims(float height, float width) {
    zoneHeight = height;
    zoneWidth = width;
}

// Percentages of the safe area as it is now: 50 gives half of it. The sizes are stored, so a later
// change of the safe area does not reach them.
void ZoneUtilities::setZonePercents(float height, float width) {
    setZoneDims(height * 0.01F * sewingValues::state.safeAreaHeight,
                width * 0.01F * sewingValues::state.safeAreaWidth);
}

std::string ZoneUtilities::makeZones(std::string_view source, std::string_view patternList,
                                     std::string_view patternType, std::string_view instructions) {
    patternBoxes.clear();
    oversizeList.clear();
    std::vector<std::string> boxes, ends;
    std::vector<int> unallocated;
    text::forEachPiece(patternList, "$", [&](std::string_view pattern) {
        const auto extents = ExtentsTracker::of(PointListUtils::pointListToArray(pattern));
        const auto [width, height] = extents.getSides();
        // Without a positive zone size no pattern is allocated or called oversize, but all are
        // still measured and listed under DATA. The index is the count of boxes so far, so it has
        // to be taken before the box is added.
        if (zoneHeight > 0 && zoneWidth > 0)
            (width > zoneWidth || height > zoneHeight ? oversizeList : unallocated)
                .push_back(static_cast<int>(boxes.size()));
        patternBoxes.push_back({{extents.minX(), extents.maxX()}, {extents.minY(), extents.maxY()}});
        boxes.push_back(extents.minPoint() + ':' + extents.maxPoint());
        ends.push_back(PointListUtils::getEndPoints(pattern));
    });
    // The rows have to be in place before any text is written, since the lines below are made from
    // them.
    allocateZoneRows(std::move(unallocated));

    std::string lines;
    addLines(lines, {"<ALLOCATIONS>", makeTag(source, "SOURCE"), makeTag(patternType, "PATTERNTYPE"),
                     makeTag(instructions, "INSTRUCTIONS"), "", makeTag(toText(zoneRows()), "ZONEROWS")});
    lines += describeRows();
    addLines(lines,
             {"", makeTag(describeOversizePatterns(), "VL"), "</ALLOCATIONS>", "", "<DATA>",
              makeTag(toText(static_cast<int>(boxes.size())), "PATTERNCOUNT"),
              makeTag(text::join(boxes, "$"), "PATTERNDIMENSIONS"),
              makeTag(text::join(ends, "$"), "PATTERNENDPOINTS"), makeTag(patternList, "PATTERNLIST")});
    return lines + "</DATA>";
}

// A band begins with the first pattern that is left, and has that one whatever the rounding.
std::vector<ZoneUtilities::Band> ZoneUtilities::allocate(std::vector<int> unallocated, Reach Pattern::*axis,
                                                         float size) const {
    std::vector<Band> bands;
    while (!unallocated.empty()) {
        // Bands start where a pattern starts and may overlap. With size 4 and reaches 0 to 3, 1 to
        // 4.5 and 2 to 4, the first band is 0 to 4 and takes the first and third; the second is 1
        // to 5 and takes the other. The first pattern is taken in any case, so the list shrinks
        // each time and the loop ends.
        const int first =
            std::ranges::min(unallocated, {}, [&](int i) { return (patternBoxes[i].*axis).from; });
        const float start = (patternBoxes[first].*axis).from;
        Band& band = bands.emplace_back(Band{{}, {start, start + size}, {}});
        const auto fits = [&](int i) { return i == first || (patternBoxes[i].*axis).to <= band.reach.to; };
        std::ranges::copy_if(unallocated, std::back_inserter(band.patterns), fits);
        std::erase_if(unallocated, fits);
    }
    return bands;
}

void ZoneUtilities::allocateZoneRows(std::vector<int> unallocated) {
    zoneRowList.clear();
    double top = 0;
    for (Band& row : allocate(std::move(unallocated), &Pattern::down, zoneHeight)) {
        // Fills a gap with empty rows as long as one more fits with over 1 to spare. For height
        // 10, a row that ends at 10 and a next one from 35, it adds 10 to 20 and 20 to 30. A
        // height of 0 would never end this loop, but makeZones() then hands over no patterns.
        for (; static_cast<float>(top + zoneHeight + 1) < row.reach.from; top += zoneHeight)
            zoneRowList.push_back({{}, {static_cast<float>(top), static_cast<float>(top + zoneHeight)}, {}});
        top = row.reach.to;
        // Works on a copy of the indexes, so the row keeps its full list beside that of its zones.
        row.zones = allocate(row.patterns, &Pattern::across, zoneWidth);
        zoneRowList.push_back(std::move(row));
    }
}

std::string ZoneUtilities::describeRows() const {
    std::string lines;
    for (int k = 0; const Band& row : zoneRowList) {
        // Holds the closing bracket already, so the same text serves the opening and the closing
        // tag.
        const std::string rowTag = "ZONEROW" + toText(k++) + '>';
        addLines(lines, {"", '<' + rowTag, "", "  " + makeTag(listOf(row.patterns), "PATIDXS"),
                         "  " + makeTag(toText(row.reach.from) + ',' + toText(row.reach.to), "ROWDIMS"), "",
                         "  " + makeTag(toText(static_cast<int>(row.zones.size())), "ZONES")});
        for (int j = 0; const Band& zone : row.zones) {
            const std::string zoneTag = "ZONE" + toText(j++) + '>';
            const std::string edges = makeTag(toText(zone.reach.from), "LEFTEDGE") +
                                      makeTag(toText(zone.reach.to), "RIGHTEDGEEDGE");
            addLines(lines, {"", "  <" + zoneTag, "    " + makeTag(listOf(zone.patterns), "PATIDXS"),
                             "    " + makeTag(edges, "ZONEDIMS"), "  </" + zoneTag});
        }
        addLines(lines, {"", "</" + rowTag});
    }
    return lines;
}

// The rows and zones that they reach are those of an even grid from the corner of the safe area.
std::string ZoneUtilities::describeOversizePatterns() const {
    const auto covered = [](Reach reach, float size) {
        // An end right on a border does not count for the next row: with size 10, a reach from 5
        // to 30 covers 0 to 2. A reach without length on a border, 10 to 10, would give a last row
        // of 0 before the first, 1, hence the maximum. The size is not 0, as patterns are oversize
        // only when both zone sizes are positive.
        const int first = numbers::toInt32(std::floor(reach.from / size));
        return std::pair(first, std::max(first, numbers::toInt32(std::ceil(reach.to / size)) - 1));
    };
    std::string lines(oversizeList.empty() ? "" : lineEnd);
    for (const int index : oversizeList) {
        const auto [firstRow, lastRow] = covered(patternBoxes[index].down, zoneHeight);
        const auto [firstZone, lastZone] = covered(patternBoxes[index].across, zoneWidth);
        // One line for each pattern: its index, then for each row the row and its first and last
        // zone. Pattern 4 over rows 0 and 1 and zones 0 to 2 gives 4$0,0,2$1,0,2.
        std::string line = toText(index);
        for (int row = firstRow; row <= lastRow; ++row)
            line += '$' + listOf({row, firstZone, lastZone});
        addLines(lines, {line});
    }
    return lines;
}
