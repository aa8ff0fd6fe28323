// What a zoning consists of: rows of zones, each with the patterns that it sews and the marks that it
// stitches for later zones. zoneQuilt.h makes and holds them.
#pragma once

#include "zones/model/DesignBox.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

/// Both from 0: row 0 is the top one, column 0 the left one of its row.
struct ZoneAddress {
    int row = 0;
    int col = 0;

    bool operator==(const ZoneAddress& other) const = default;
};

/// All that the zoning knows of a pattern. Patterns go by their index in the design, which is their sewing
/// order.
struct ZonedPattern {
    DesignBox box;
    int row = 0;  // of the design; its patterns stay together in one row of zones
    float rowBtm = 0;
    bool isVL = false;  // larger than the safe area: every zone that it crosses sews a piece of it
};

/// Patterns of one row of the design, in the order in which a zone sews them.
struct PatternGroup {
    std::vector<int> patterns;
    bool isReversed = false;  // each is sewn from its end to its start

    bool operator==(const PatternGroup& other) const = default;
};

/// TC is the middle of the top edge.
enum class ZoneCorner { TL, TR, BR, BL, TC };
/// "TL" and so on.
std::string_view cornerCode(ZoneCorner corner);

/// A point that is stitched in one zone so that later zones can be laid against it.
struct ZoneMark {
    struct Owner {
        int zoneNumber = 0;
        ZoneCorner corner = ZoneCorner::TL;
    };
    std::vector<Owner> owners;  // the corners that lie here; at least one
    MyPoint point;              // in the inches of the design

    /// "4,TL|3,TR~20,10".
    std::string toString() const;
};

struct Zone {
    DesignBox box;
    int zoneNumber = 0;  // from 1, left to right in every row

    std::vector<std::vector<int>> patternRows;  // its patterns, by the rows of the design
    DesignBox patBox = DesignBox::none();       // around them

    std::vector<int> vlList;  // the VL patterns that cross it
    /// What it sews of these. Zones may overlap, but their clips meet edge to edge.
    DesignBox clip;

    std::vector<ZoneMark> cornerMarks;
    std::array<bool, 4> cornersToMark{true, true, true, true};  // its own that no mark has claimed

    MyPoint getZoneCorner(ZoneCorner corner) const;
    /// Nothing to sew, not even a piece of a VL pattern.
    bool isEmpty() const { return patternRows.empty() && vlList.empty(); }
};

struct zoneRow {
    DesignBox box;
    std::vector<Zone> zones;  // at least one
};
