/*
 * Cuts a design area into rows from top to bottom and, for a hoop, each row into zones from left
 * to right. Patterns move out of a list of remaining indexes into the first row, and then the
 * first zone, that can hold them; the next one starts at the nearest leftover pattern and may
 * therefore overlap. The overlaps are trimmed afterwards as far as the patterns allow. placeVLs
 * runs on the finished rows, since its clips depend on their final edges.
 */
#include "zones/model/zoneCutting.h"

#include <cmath>
#include <utility>

namespace zoneCutting {

namespace {

/// A pattern that reaches less than this below a row is still sewn in it.
constexpr float overhang = 0.25F;
/// What the rounding of two edges to three decimals can put between them.
constexpr float slack = 0.00105F;
/// Nobody sews more. A damaged size must not keep the program cutting.
constexpr std::size_t mostZones = 9999;

/// Sums of zone sizes do not hit the design's edge exactly, and what they leave over is no zone.
float limitedTo(float designEdge, float edge) {
    // With a design edge of 100, 99.995 becomes 100 while 99.98 stays. Returning the edge itself
    // also lets callers compare with it exactly.
    return edge > designEdge - 0.01F ? designEdge : edge;
}

// Both lists keep their order. The test runs twice for each index, so it must give the same answer
// both times.
template <typename Belongs>
std::vector<int> takeOut(std::vector<int>& remaining, Belongs belongs) {
    std::vector<int> taken;
    std::ranges::copy_if(remaining, std::back_inserter(taken), belongs);
    std::erase_if(remaining, belongs);
    return taken;
}

// Each zone begins with the first pattern that the one before could not take, so they overlap at first.
void tightenZones(std::vector<Zone>& zones) {
    for (std::size_t i = 1; i < zones.size(); ++i) {
        Zone& before = zones[i - 1];
        // A zone from 0 to 80 whose successor starts at 70 shrinks to 70, or only to 72 if its own
        // patterns reach that far.
        if (zones[i].box.lft < before.box.rgt) before.box.rgt = std::max(zones[i].box.lft, before.patBox.rgt);
    }
}

// The row may stay lower than asked where a pattern reaches below the new edge. All its zones
// share one bottom.
void adjustBottomEdge(zoneRow& row, float newEdge) {
    row.box.btm = newEdge;
    for (const Zone& zone : row.zones)
        row.box.btm = std::max(row.box.btm, zone.patBox.btm);
    for (Zone& zone : row.zones)
        zone.box.btm = row.box.btm;
}

// Holds the state of one cutting run. The zone count goes on across rows, so the limit applies to
// the whole design.
class Cutter {
  public:
    Cutter(const Plan& zonePlan, std::span<const ZonedPattern> all) : plan(zonePlan), patterns(all) {}

    bool makeRows(std::vector<int> remaining) {
        const float btm = plan.design.btm;
        float top = plan.topEdge;
        bool isAtEnd = top > btm;
        while (!isAtEnd && !(remaining.empty() && plan.isBorder)) {
            const float bottom = limitedTo(btm, top + plan.zoneHeight);
            auto taken = takeOut(remaining, [&](int index) {
                // Patterns with the same rowBtm are decided alike. With the row ending at 20 and
                // no offset, 20.2 is taken and 20.3 waits for the next row.
                return std::fabs(std::min(pattern(index).rowBtm, btm) + plan.offset.y) - bottom < overhang;
            });
            float nextTop = bottom;
            for (const int index : remaining)
                nextTop = std::min(nextTop, pattern(index).box.top + plan.offset.y);
            isAtEnd = bottom >= btm || (!taken.empty() && remaining.empty() && isBareStrip(bottom));
            // Nothing was taken and the next row would start at the same height, so the pattern is
            // too tall for a zone and the loop would never end.
            if (!isAtEnd && taken.empty() && nextTop == top) return false;
            if (!addRow({plan.design.lft, top, plan.design.rgt, bottom}, std::move(taken))) return false;
            top = nextTop;
        }
        // Trimming waits until all rows exist, because a row's bottom depends on where the next
        // one begins.
        for (std::size_t i = 1; i < rows.size(); ++i) {
            if (rows[i].box.top < rows[i - 1].box.btm) adjustBottomEdge(rows[i - 1], rows[i].box.top);
        }
        return remaining.empty() && (!plan.isBorder || rows.size() == 1);
    }

    std::vector<zoneRow> rows;

  private:
    const ZonedPattern& pattern(int index) const { return patterns[static_cast<std::size_t>(index)]; }

    /// Whether what is left below the last patterns is too low to be a zone. Nothing may reach into it.
    bool isBareStrip(float top) const {
        return plan.design.btm - top < 1 && std::ranges::none_of(patterns, [&](const ZonedPattern& each) {
                   return each.isVL && each.box.btm + plan.offset.y > top;
               });
    }

    bool addRow(const DesignBox& box, std::vector<int> patList) {
        // The row is added before its zones, as addZone appends to the last row.
        rows.push_back({box, {}});
        return plan.isHoop ? makeZones(box, std::move(patList)) : addZone(box, patList);
    }

    bool makeZones(const DesignBox& row, std::vector<int> remaining) {
        // Positions are clamped to the row, so a pattern sticking out of the design counts as
        // ending at its edge and can still be taken.
        const auto inRow = [&](float x) { return std::clamp(x + plan.offset.x, row.lft, row.rgt); };
        for (float left = row.lft;;) {
            const float right = limitedTo(row.rgt, left + plan.zoneWidth);
            const auto taken =
                takeOut(remaining, [&](int index) { return inRow(pattern(index).box.rgt) <= right + slack; });
            if (!addZone({left, row.top, right, row.btm}, taken)) return false;
            if (right == row.rgt) break;
            float nextLeft = right;
            // In a row from 0 to 200 with zones 80 wide, a pattern from 70 to 100 does not fit the
            // first zone, so the second starts at 70 and ends at 150.
            for (const int index : remaining)
                nextLeft = std::min(nextLeft, inRow(pattern(index).box.lft));
            // The leftover pattern begins where this zone does and still does not fit, so it is
            // wider than a zone.
            if (nextLeft == left) return false;
            left = nextLeft;
        }
        tightenZones(rows.back().zones);
        return true;
    }

    bool addZone(const DesignBox& box, const std::vector<int>& patList) {
        Zone& zone = rows.back().zones.emplace_back();
        zone.box = box.rounded(3);
        for (const int index : patList) {
            // Consecutive patterns of the same row form one group: rows 1, 1, 2 give a group of
            // two and a group of one.
            if (zone.patternRows.empty() || pattern(zone.patternRows.back().back()).row != pattern(index).row)
                zone.patternRows.emplace_back();
            zone.patternRows.back().push_back(index);
            zone.patBox.widen(pattern(index).box);
        }
        return ++zoneCount <= mostZones;
    }

    Plan plan;
    std::span<const ZonedPattern> patterns;
    std::size_t zoneCount = 0;
};

}  // namespace

std::vector<zoneRow> makeZoneRows(const Plan& plan, std::span<const ZonedPattern> patterns,
                                  std::vector<int> patList) {
    // Written as a negation so that a size that is not a number is refused as well.
    if (!(plan.zoneWidth > 0 && plan.zoneHeight > 0) || plan.design.isEmpty()) return {};
    Cutter cutter(plan, patterns);
    if (!cutter.makeRows(std::move(patList))) return {};
    return std::move(cutter.rows);
}

void placeVLs(std::span<zoneRow> rows, std::span<const ZonedPattern> patterns, std::span<const int> vlPats,
              float top) {
    for (zoneRow& row : rows) {
        if (row.zones.front().box.btm < top) continue;
        float left = row.zones.front().box.lft;
        for (Zone& zone : row.zones) {
            // Clips start where the previous zone or row ended, so they do not overlap even where
            // zones do. Rows from 0 to 20 and 18 to 38 are clipped at 0 to 20 and 20 to 38. A
            // pattern is listed in every zone it meets.
            zone.clip = {left, top, zone.box.rgt, zone.box.btm};
            std::ranges::copy_if(vlPats, std::back_inserter(zone.vlList), [&](int index) {
                return zone.box.grown(slack).meets(patterns[static_cast<std::size_t>(index)].box);
            });
            left = zone.box.rgt;
        }
        top = row.zones.front().box.btm;
    }
}

}  // namespace zoneCutting
