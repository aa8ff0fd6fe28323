// How the zones of a design are sewn that is larger than the safe area. Each kind of frame has its own
// defaults. What a design or a project fixes holds in memory only; what the quilter chooses is stored.
#pragma once

#include <string>
#include <string_view>

namespace ZoneSettings {

struct State {
    std::string sewMode;             // "LEFTTORIGHT", "BACKANDFORTH" or "CONTINUOUS": the order of the rows
    std::string sizeMode;            // "MULTIROW"
    std::string endPointAutoPrompt;  // "FALSE": the end points of a zone are not offered for adjustment
    std::string continuousLine;      // "TRUE" or "FALSE"
    std::string placementMode;       // "4POINT": by its corners, or "CENTER"
    std::string startRow;            // see startPosition()

    bool forceAllRows = false;  // all pattern rows of a zone at once; not stored
    int zoneColumns = 0;        // of the zones at hand, filled in by their model; 0 before there are any
};
inline State state;

/// Where sewing starts in each row, "FROMLEFT" or "ALTERNATE".
const std::string& startPosition();

/// From the settings file, which is made with the defaults of the frame when it is missing.
void readSettings();
/// Stores this one as it is now, and none of the others: they may be those of the design at hand.
bool saveSetting(std::string State::*setting);

/// Takes the defaults of a type of frame, the one in use when none is named, and saves them.
void setFrameDefaults(std::string_view frameType = {});

// The settings also travel in zone projects.
std::string toString();
void toObject(std::string_view text);

}  // namespace ZoneSettings
