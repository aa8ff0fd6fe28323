// From where a design is cut into zones: from its beginning, or again from a zone part-way through it.
#pragma once

#include <optional>
#include <vector>

namespace ZoningParms {

struct State {
    bool rezoneFlag = false;  // a design is to be cut anew from the start zone
    int startPat = 0;         // the first pattern taken into the zones
    float safeAreaY = 0;      // the height of which a zone's height is a fraction
    float topEdge = 0;        // where the first zone begins
    int startZone = 1;

    // Rows of zones overlap where a short block stands beside a tall one, so what has been sewn can lie
    // behind the start pattern and below the top edge.
    std::vector<int> sewnPats{};      // those behind the start pattern, ascending
    std::optional<float> sewnEdge{};  // down to here the patterns that are larger than a zone have been sewn
};
inline State state;

/// From the beginning of the design, within the safe area as it is now. A request to cut anew stays.
void init();

}  // namespace ZoningParms
