#include "zones/model/zoneMarkers.h"

#include "core/text/numbers.h"

#include <cmath>

namespace zoneMarkers {

namespace {

using enum ZoneCorner;

/// Where a mark goes that lies on none of those which a zone has. Its very first mark is always taken.
enum class Place { last, first, nowhere };

bool samePoint(MyPoint a, MyPoint b) {
    const auto same = [](float x, float y) {
        return std::fabs(numbers::roundTo(x, 2) - numbers::roundTo(y, 2)) <= 0.01F;
    };
    return same(a.x, b.x) && same(a.y, b.y);
}

/// One zone takes on the mark for a corner of another, unless a zone has done so before.
void claim(Zone& stitcher, Zone& owner, ZoneCorner corner, Place place) {
    bool& isFree = owner.cornersToMark[static_cast<std::size_t>(corner)];
    if (!isFree) return;
    const ZoneMark mark{{{owner.zoneNumber, corner}}, owner.getZoneCorner(corner)};
    auto& marks = stitcher.cornerMarks;
    const auto shared = std::ranges::find_if(
        marks, [&](const ZoneMark& other) { return samePoint(other.point, mark.point); });
    if (shared != marks.end()) {
        shared->owners.push_back(mark.owners.front());
        shared->point = mark.point;
    } else if (place == Place::nowhere && !marks.empty()) {
        return;
    } else {
        marks.insert(place == Place::first ? marks.begin() : marks.end(), mark);
    }
    isFree = false;
}

void claimBelow(Zone& stitcher, zoneRow& below, ZoneCorner corner, Place place) {
    for (Zone& owner : below.zones) {
        if (owner.box.lft > stitcher.box.rgt) break;
        const float x = owner.getZoneCorner(corner).x;
        if (x >= stitcher.box.lft && x <= stitcher.box.rgt) claim(stitcher, owner, corner, place);
    }
}

// The row below is sewn the other way round: the outer corner at which it begins is always marked.
void getTopMarkers(zoneRow& row, bool isOdd, zoneRow& below) {
    if (isOdd) claim(row.zones.front(), below.zones.front(), TL, Place::last);
    for (Zone& zone : row.zones) {
        claimBelow(zone, below, isOdd ? TR : TL, Place::last);
        claimBelow(zone, below, isOdd ? TL : TR, Place::nowhere);
    }
    if (!isOdd) claim(row.zones.back(), below.zones.back(), TR, Place::last);
}

void getAdjacentZoneEdge(zoneRow& row, bool isOdd) {
    for (std::size_t i = 1; i < row.zones.size(); ++i) {
        Zone& left = row.zones[i - 1];
        Zone& right = row.zones[i];
        if (isOdd) {
            claim(right, left, BR, Place::first);
            claim(right, left, TR, Place::first);
        } else {
            claim(left, right, BL, Place::last);
            claim(left, right, TL, Place::last);
        }
    }
}

bool rowsOverlap(const zoneRow& upper, const zoneRow& lower) {
    return lower.box.top - 0.01F <= upper.box.btm;
}

}  // namespace

void allocateZoneMarkers(std::span<zoneRow> rows) {
    for (std::size_t i = 0; i < rows.size(); ++i) {
        for (std::size_t j = i + 1; j < rows.size() && rowsOverlap(rows[i], rows[j]); ++j)
            getTopMarkers(rows[i], i % 2 == 1, rows[j]);
    }
    for (std::size_t i = 0; i < rows.size(); ++i)
        getAdjacentZoneEdge(rows[i], i % 2 == 1);
}

}  // namespace zoneMarkers
