// What a test of one straight segment against another found. The clippers of masks and echo lines keep one
// record for a whole scan: what a test has nothing to say about keeps its value from the test before.
#pragma once

#include <string>
#include <string_view>

struct intersectParms {
    /// The crossing; where two segments overlap on one line, the end of the overlap nearer to segment 1's
    /// start.
    float x1 = 0;
    float y1 = 0;
    /// How far along segment 1 the crossing lies, from 0 to 1; of an overlap, where segment 2 starts.
    float alpha1 = 0;
    /// The other end of an overlap.
    float x2 = 0;
    float y2 = 0;
    /// How far along segment 2 the crossing lies; of an overlap, where segment 2 ends along segment 1.
    float alpha2 = 0;
    /// For the caller to say which of its segments these were.
    int seg1Idx = 0;
    int seg2Idx = 0;
    /// "miss", "hit" or "colinear".
    std::string status;

    /// All fields in the order above, joined by commas.
    std::string toString() const;
    /// Reads them back. False, and nothing changed, when there are fewer than nine.
    bool toObject(std::string_view text);
};
