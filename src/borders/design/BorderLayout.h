// A border as it will be sewn: each part in its block, cut back for its gaps, and the lines that bridge
// those. It is made once for each change; drawing, measuring and sewing all read it.
#pragma once

#include "borders/design/PatternSlot.h"

struct BorderLayout {
    using Points = std::vector<MyPoint>;

    struct Part {
        PatternKind kind = PatternKind::fill;
        /// Its path runs from right to left.
        bool isReversed = false;
        /// What the pattern's own box or L was put into, corner for corner: mirrored for a flipped part.
        Points block;
        Points points;
        /// What the gaps have cut off its path.
        std::vector<Points> cutOff;
    };
    struct Gap {
        /// From left to right; none for an open gap.
        Points points;
        /// On the outer edge: where it is touched.
        MyPoint marker;
    };

    /// None when there is no room for them.
    std::vector<Part> parts;
    /// One before each part, and one behind the last.
    std::vector<Gap> gaps;
    /// Around all that is sewn.
    ExtentsTracker extents;

    bool isEmpty() const { return parts.empty(); }
    /// The gap whose marker is nearest, within the reach; -1 for none.
    int whichGap(MyPoint place, float reach) const;
};

namespace borders {

/// The number of fills that suits the room best.
int doAutoFill(const BorderDesign& design, const PatternSlots& patterns);

/// The design has a gap more than parts, and the patterns are in their base form.
BorderLayout layOut(const BorderDesign& design, const BorderParts& parts, PatternSlots& patterns);

}  // namespace borders
