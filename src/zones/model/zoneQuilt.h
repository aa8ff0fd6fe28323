// A design cut into the zones in which it is sewn: what each zone sews, in which order they follow one
// another, and where their marks lie. The holder of the design (zones/holder) zones it and turns a zone into
// stitches; sewing and the zone screens read the rest here. An address outside the zoning is an empty zone.
#pragma once

#include "zones/model/Zone.h"

#include <span>
#include <string>
#include <vector>

namespace platform {
class Picture;
}

class zoneQuilt {
  public:
    static zoneQuilt& shared();

    /// Zones a design anew, by ZoneMargins, ZoningParms, the frame and the type of the job. The patterns
    /// count as moved by `offset`. False when one fits no zone: then there are no zones at all.
    bool init(const DesignBox& area, float maxZwid, std::vector<ZonedPattern> allPatterns,
              MyPoint offset = {});

    /// Of the whole design.
    const DesignBox& getDims() const { return dims; }
    std::span<const zoneRow> rows() const { return zoneRows; }
    const Zone& zone(ZoneAddress at) const;

    // Counts and numbers

    int getZoneRowCount() const { return static_cast<int>(zoneRows.size()); }
    int getZoneCount(int row) const;
    bool isSingleColumn() const;
    /// Numbers run left to right in every row, which is not the order of sewing.
    int getZoneNumber(ZoneAddress at) const { return zone(at).zoneNumber; }
    /// The row of a zone number; the number of rows when there is no such zone.
    int getZoneNumRow(int zoneNumber) const;

    // The order of sewing: even rows from the left, odd rows from the right, whatever the settings say.

    /// Moves the address on, and tells how: "NEXTRIGHT", "DOWNRIGHT", "NEXTLEFT" or "DOWNLEFT". At the last
    /// zone it stays, and the answer is "DONE".
    std::string getNextZone(ZoneAddress& at) const;
    bool atLastZone(ZoneAddress at) const { return getNextZone(at) == "DONE"; }
    bool atFirstZoneInRow(ZoneAddress at) const;

    // Places

    /// With `doShift` in the zone's own frame, whose origin is its top left corner.
    DesignBox getZoneDims(ZoneAddress at, bool doShift = false) const;
    /// The first zone of a row. It also tells the settings how many columns of zones there are.
    DesignBox getSingleZoneCoords(int row) const;
    /// The zone under a point. Where several are, the one with the nearest middle; where none is, the first.
    ZoneAddress getClosestZone(MyPoint point) const;
    /// Whether x lies between the zone's sides.
    bool isItMe(ZoneAddress at, float x) const { return x >= zone(at).box.lft && x <= zone(at).box.rgt; }
    /// Row "T" or "M", column "L", "M", "R" or "-" for the only one, and the parity of the row: "TL0".
    std::string zonePosition(ZoneAddress at) const;
    /// Column "L", "M" or "R", then row "T", "M" or "B": "LT".
    std::string getZoneGridPosition(ZoneAddress at) const;

    // What is sewn

    /// All pattern rows of the zone from the top, each in the direction that ZoneSettings gives it now.
    std::vector<PatternGroup> getPatList(ZoneAddress at) const;
    /// The index of the zone's last pattern row; 0 also when it has none.
    int getPatternRows(ZoneAddress at) const;
    const std::vector<int>& vlPats() const { return vlList; }
    bool zoneHasVL(ZoneAddress at) const { return !zone(at).vlList.empty(); }
    /// "UNSEWN" or "EMPTY" for each zone of the row.
    std::vector<std::string> getZoneRowInitStatus(int row) const;
    /// The marks that this zone stitches for later ones. When zones are placed by their centre, that is the
    /// middle of the top edge of the next zone alone.
    std::vector<ZoneMark> getCornerMarkers(ZoneAddress at) const;

    // The start pattern of a re-zoning; the number of patterns when none is left.

    /// The first pattern of this row of zones and all below it.
    int getFirstPatternIdxFromRow(int row) const;
    int getFirstPatternIdxInZone(int zoneNumber) const {
        return getFirstPatternIdxFromRow(getZoneNumRow(zoneNumber));
    }

    // Ascending, without the VL patterns.

    std::vector<int> getPatternsFromRow(int row) const;

    // For people, on a picture that is scaled to the design. What is on it stays visible.

    /// Highlights one zone, with `drawAll` among the outlines of all.
    void drawZone(platform::Picture& picture, ZoneAddress at, bool drawAll) const;
    /// That of the same zones, over all else.
    void drawNumbers(platform::Picture& picture, ZoneAddress at, bool drawAll) const;
    std::string toString() const;

  private:
    void makePatLists(MyPoint offset);

    DesignBox dims;
    std::vector<ZonedPattern> patterns;
    std::vector<int> patList, vlList;
    std::vector<zoneRow> zoneRows;
};
