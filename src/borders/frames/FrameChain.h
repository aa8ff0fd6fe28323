// Works out where along a border each of its patterns begins and ends. Patterns that are all joined are
// stretched to fill the room between the corners; otherwise they keep their proportions and are spread out.
#pragma once

#include "borders/frames/FrameEntity.h"
#include "borders/strip/borderLines.h"

#include <optional>
#include <string_view>
#include <vector>

struct FrameChain {
    // What is to be chained. Fractions are those of the outer margin line.

    FramePattern fill, middle;
    BorderType borderType = BorderType::miter;
    StripPoints marginPoints;
    /// Where L-shaped corners end and begin.
    Sided<float> cornerSpace;
    /// Spaced parts for which there is no room are joined by their edges, and squeezed.
    bool squeezes = false;
    /// Where the quilter wants the chain to end.
    Sided<std::optional<float>> edgeOverRide;

    /// Fractions of the outer margin line; of its part between the blocks where the border has those.
    struct Link {
        float start = 0, end = 0;
    };
    struct Chain {
        /// One for each part, without meaning for corners. None when there is no room for the parts.
        std::vector<Link> links;
        bool isSpaced = false;
        // Of a spaced chain: the parts do not fit, and the room that the last of them leaves.
        bool fullFlag = false;
        float fillDelta = 0;
    };
    /// Blanks in the part string stand between parts that are not joined. See BorderDesign for all three.
    Chain makeFrameChain(std::string_view partString, std::string_view vFlips,
                         std::string_view joinCode) const;
};
