/*
 * Builds the zones of a design and answers questions about them. init sorts the patterns into
 * those that belong to a zone and those that may cross several, has the rows cut, and then adds
 * clips, numbers and corner marks; the other methods read that result. Sewing runs like a serpent:
 * rows with an even index go right, odd ones left, and the queries about order and direction build
 * on this. Rows and columns count from 0, zone numbers from 1.
 */
#include "zones/model/zoneQuilt.h"

#include "machines/quiltingFrame.h"
#include "pattern/activeJob.h"
#include "zones/model/zoneCutting.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneMarkers.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <cmath>
#include <utility>

namespace {

bool isOdd(int row) {
    return row % 2 == 1;
}

/// The index of the row or zone that holds a coordinate between these two of its edges.
template <typename Item>
int closest(std::span<const Item> items, float place, float DesignBox::*from, float DesignBox::*to) {
    int found = 0;
    float best = noMinimum;
    for (std::size_t i = 0; i < items.size(); ++i) {
        const DesignBox& box = items[i].box;
        const float distance = std::fabs(place - (box.*from + box.*to) / 2);
        // Where items overlap, the nearer middle wins: between 0 to 80 and 70 to 150, a place at
        // 72 belongs to the first and 76 to the second. A place outside them all gives index 0.
        if (distance >= best || place < box.*from || place > box.*to) continue;
        best = distance;
        found = static_cast<int>(i);
    }
    return found;
}

std::vector<int> patternsIn(std::span<const zoneRow> rows) {
    std::vector<int> found;
    for (const zoneRow& row : rows) {
        for (const Zone& zone : row.zones) {
            for (const auto& patternRow : zone.patternRows)
                found.insert(found.end(), patternRow.begin(), patternRow.end());
        }
    }
    // Patterns were collected zone by zone, so they need sorting before the front one is the
    // lowest index.
    std::ranges::sort(found);
    return found;
}

/// The first letter at index 0, else the last letter at the last index, else "M".
char placeLetter(int index, int count, char first, char last) {
    // An only item counts as the first.
    if (index == 0) return first;
    return index == count - 1 ? last : 'M';
}

}  // namespace

zoneQuilt& zoneQuilt::shared() {
    static zoneQuilt instance;
    return instance;
}

bool zoneQuilt::init(const DesignBox& area, float maxZwid, std::vector<ZonedPattern> allPatterns,
                     MyPoint offset) {
    const auto& parms = ZoningParms::state;
    dims = area;
    patterns = std::move(allPatterns);
    // Has to come before the cutting, since it fills both lists and may enlarge dims, which the
    // plan copies.
    makePatLists(offset);
    zoneRows = zoneCutting::makeZoneRows({.design = dims,
                                          .zoneWidth = ZoneMargins::zCurrentH() * maxZwid,
                                          .zoneHeight = ZoneMargins::zCurrentV() * parms.safeAreaY,
                                          .topEdge = parms.topEdge,
                                          .offset = offset,
                                          .isHoop = Utils::getFrameType() == "HOOP",
                                          .isBorder = TsUtilities::isBorderZoneJob()},
                                         patterns, patList);
    // Clips begin at the lowest of the three edges. If zoning restarts at 30 but large patterns
    // are sewn down to 34, they continue from 34.
    zoneCutting::placeVLs(zoneRows, patterns, vlList,
                          std::max({dims.top, parms.topEdge, parms.sewnEdge.value_or(dims.top)}));
    // Numbers rise from left to right in every row, whatever the sewing direction. getZoneNumRow
    // relies on that, and the marks copy the numbers, so they are given first.
    int number = 0;
    for (zoneRow& row : zoneRows) {
        for (Zone& each : row.zones)
            each.zoneNumber = ++number;
    }
    zoneMarkers::allocateZoneMarkers(zoneRows);
    return !zoneRows.empty();
}

void zoneQuilt::makePatLists(MyPoint offset) {
    const auto& parms = ZoningParms::state;
    patList.clear();
    vlList.clear();
    bool sticksOut = false;
    for (int index = 0; const ZonedPattern& pattern : patterns) {
        if (pattern.isVL) {
            vlList.push_back(index);
        } else if (index >= parms.startPat && !pattern.box.isEmpty() &&
                   !std::ranges::binary_search(parms.sewnPats, index)) {
            patList.push_back(index);
        }
        sticksOut =
            sticksOut || pattern.box.rgt + offset.x > dims.rgt || pattern.box.btm + offset.y > dims.btm;
        ++index;
    }
    // One pattern beyond the right or bottom edge is enough to move both edges by the offset.
    if (!sticksOut) return;
    dims.rgt += offset.x + 0.001F;
    dims.btm += offset.y + 0.001F;
}

// An address outside the zones gives one shared empty zone, so callers need no check of their own.
// getZoneCount returns 0 for a bad row, which covers that case too.
const Zone& zoneQuilt::zone(ZoneAddress at) const {
    static const Zone nowhere;
    if (at.col < 0 || at.col >= getZoneCount(at.row)) return nowhere;
    return zoneRows[static_cast<std::size_t>(at.row)].zones[static_cast<std::size_t>(at.col)];
}

int zoneQuilt::getZoneCount(int row) const {
    if (row < 0 || row >= getZoneRowCount()) return 0;
    return static_cast<int>(zoneRows[static_cast<std::size_t>(row)].zones.size());
}

bool zoneQuilt::isSingleColumn() const {
    return std::ranges::all_of(zoneRows, [](const zoneRow& row) { return row.zones.size() == 1; });
}

// Compares with the last number of each row: with rows of three and two zones, 4 gives row 1. A
// number beyond the last zone gives the row count, which is no valid row.
int zoneQuilt::getZoneNumRow(int zoneNumber) const {
    const auto found = std::ranges::find_if(
        zoneRows, [=](const zoneRow& row) { return zoneNumber <= row.zones.back().zoneNumber; });
    return static_cast<int>(found - zoneRows.begin());
}

// Moves the address to the next zone to sew and names the direction; on "DONE" it stays as it was.
// With two rows of three, column 2 of row 0 leads down to column 2 of row 1, and from there to the
// left.
std::string zoneQuilt::getNextZone(ZoneAddress& at) const {
    const int count = getZoneCount(at.row);
    if (at.col < 0 || at.col >= count) return "DONE";
    const bool goesLeft = isOdd(at.row);
    if (at.col != (goesLeft ? 0 : count - 1)) {
        at.col += goesLeft ? -1 : 1;
        return goesLeft ? "NEXTLEFT" : "NEXTRIGHT";
    }
    if (at.row == getZoneRowCount() - 1) return "DONE";
    ++at.row;
    at.col = goesLeft ? 0 : getZoneCount(at.row) - 1;
    return goesLeft ? "DOWNLEFT" : "DOWNRIGHT";
}

bool zoneQuilt::atFirstZoneInRow(ZoneAddress at) const {
    return isOdd(at.row) ? at.col >= getZoneCount(at.row) - 1 : at.col == 0;
}

DesignBox zoneQuilt::getZoneDims(ZoneAddress at, bool doShift) const {
    const DesignBox& box = zone(at).box;
    return doShift ? box.moved(-box.lft, -box.top).rounded(3) : box;
}

DesignBox zoneQuilt::getSingleZoneCoords(int row) const {
    int columns = 1;
    for (int each = 0; each < getZoneRowCount(); ++each)
        columns = std::max(columns, getZoneCount(each));
    // Besides returning a box, this publishes the widest row's zone count, which
    // ZoneSettings::readSettings uses to decide whether there are columns.
    ZoneSettings::state.zoneColumns = columns;
    return zone({row, 0}).box;
}

ZoneAddress zoneQuilt::getClosestZone(MyPoint point) const {
    if (zoneRows.empty()) return {};
    const int row = closest(rows(), point.y, &DesignBox::top, &DesignBox::btm);
    const std::span<const Zone> zones = zoneRows[static_cast<std::size_t>(row)].zones;
    return {row, closest(zones, point.x, &DesignBox::lft, &DesignBox::rgt)};
}

// The first of three zones in the top row is "TL0", and a lone zone in the row below is "M-1". The
// digit tells the sewing direction.
std::string zoneQuilt::zonePosition(ZoneAddress at) const {
    const int count = getZoneCount(at.row);
    return {at.row == 0 ? 'T' : 'M', count == 1 ? '-' : placeLetter(at.col, count, 'L', 'R'),
            isOdd(at.row) ? '1' : '0'};
}

// Here the column letter comes first, so a design of a single zone gives "LT".
std::string zoneQuilt::getZoneGridPosition(ZoneAddress at) const {
    return {placeLetter(at.col, getZoneCount(at.row), 'L', 'R'),
            placeLetter(at.row, getZoneRowCount(), 'T', 'B')};
}

// The starting direction comes from the zone row, and unless the mode is "LEFTTORIGHT" it flips
// after each pattern row. In an odd row with "ALTERNATE" and "BACKANDFORTH", three pattern rows
// run reversed, forward, reversed. Only the copies in the groups are turned round.
std::vector<PatternGroup> zoneQuilt::getPatList(ZoneAddress at) const {
    const bool alternates = ZoneSettings::state.sewMode != "LEFTTORIGHT";
    bool isReversed = isOdd(at.row) && ZoneSettings::startPosition() == "ALTERNATE";
    std::vector<PatternGroup> groups;
    for (const auto& patternRow : zone(at).patternRows) {
        groups.push_back({patternRow, isReversed});
        if (isReversed) std::ranges::reverse(groups.back().patterns);
        if (alternates) isReversed = !isReversed;
    }
    return groups;
}

int zoneQuilt::getPatternRows(ZoneAddress at) const {
    // One less than the number of pattern rows: three give 2, while one or none gives 0.
    return std::max(static_cast<int>(zone(at).patternRows.size()) - 1, 0);
}

std::vector<std::string> zoneQuilt::getZoneRowInitStatus(int row) const {
    std::vector<std::string> statuses;
    statuses.reserve(getZoneCount(row));
    for (int col = 0; col < getZoneCount(row); ++col)
        statuses.emplace_back(zone({row, col}).isEmpty() ? "EMPTY" : "UNSEWN");
    return statuses;
}

std::vector<ZoneMark> zoneQuilt::getCornerMarkers(ZoneAddress at) const {
    if (ZoneSettings::state.placementMode != "CENTER") return zone(at).cornerMarks;
    // This moves the local copy of the address on, so the single mark lies on the zone sewn next.
    // The last zone has none.
    if (getNextZone(at) == "DONE") return {};
    const Zone& next = zone(at);
    return {ZoneMark{{{next.zoneNumber, ZoneCorner::TC}}, next.getZoneCorner(ZoneCorner::TC)}};
}

int zoneQuilt::getFirstPatternIdxFromRow(int row) const {
    const auto remaining = getPatternsFromRow(row);
    // With nothing left, the result is one past the last index.
    return remaining.empty() ? static_cast<int>(patterns.size()) : remaining.front();
}

std::vector<int> zoneQuilt::getPatternsFromRow(int row) const {
    // Clamping makes a negative row mean the whole design and a row past the end mean no patterns.
    return patternsIn(rows().subspan(static_cast<std::size_t>(std::clamp(row, 0, getZoneRowCount()))));
}
