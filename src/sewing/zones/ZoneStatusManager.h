// Steps through a zoned design on the sewing screen: from zone to zone and from row to row of a zone's
// patterns, and by which instructions a zone is placed. The zone is that of zones/model/currentZone.h.
#pragma once

#include "sewing/zones/ZoneStatusList.h"

#include <string>
#include <string_view>

namespace ZoneStatusManager {

struct State {
    /// How far the placing of the zone has got: "ANCHOR", "SLANT", "FREE" or "SLAVE". The front panel moves
    /// it on.
    std::string buttonEnables;
    int currentPatternRow = 0;
    ZoneStatusList statusList;
};
inline State state;

/// Begins at the first zone of the design that has just been zoned.
void init(bool showPlacement);

/// Whether nothing is left to sew behind the current one.
bool isLastZone();
/// "OK", or "DONE" at the last zone that has something to sew, which stays the current one.
std::string advanceToNextZone();

/// "INCR" and "DECR" say so when there is no further row, "AUTOINCR" answers -9999999 then; "RESET",
/// "GETLAST", "WHICHROW?". Answers the row.
int patternRow(std::string_view command);
/// The same, after which a run begins anew. "RESET" also takes back what was done to the zone's pattern; the
/// quilter may refuse.
void reloadAtRow(std::string_view command);
inline void nextRow() {
    reloadAtRow("INCR");
}
inline void previousRow() {
    reloadAtRow("DECR");
}
/// Whether the current zone has nothing more to sew.
bool isLastRow();

/// The front panel's screen on which the current zone is placed: "Zone - Next Right.txt". For a zone that is
/// placed by its corners it also sets the placement and the fill method.
std::string getZoneScreen();
/// Whether the zone of that screen is anchored at its right corner and sewn from there.
bool runsRightToLeft(std::string_view zoneScreen);

}  // namespace ZoneStatusManager
