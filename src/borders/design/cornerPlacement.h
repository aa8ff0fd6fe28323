// The corners of the style "CORNER": the L into which a corner pattern goes, and the parameters that fit that
// L to the strip or to the pattern beside it.
#pragma once

#include "borders/design/PatternSlot.h"

#include <cmath>

namespace borders {

struct PlacedCorner {
    /// In the order of the pattern's own L.
    std::vector<MyPoint> envelope;
    /// The line across the outer leg at which the fills take over.
    MyPoint edgeOuter, edgeInner;
};
PlacedCorner placeCorner(const BorderDesign& design, BorderSide side, const StripPoints& margins,
                         const NormalPattern& corner);

/// A spaced corner is as large as the strip allows, and lies against its outer or its inner edge. A joined
/// one ends where the fill begins, measured from either edge.
enum class CornerFit { spacedOuter, spacedInner, joinedOuter, joinedInner };
inline bool isJoined(std::optional<CornerFit> fit) {
    return fit == CornerFit::joinedOuter || fit == CornerFit::joinedInner;
}

/// How wide a corner's leg is beside the strip: 1 fills it. Of the two legs, the one that fits worse.
inline float worseLegWidth(const CornerParms& corner) {
    const float outer = corner.outerLegWidth, side = corner.sideLegWidth;
    return std::fabs(side - 1) > std::fabs(outer - 1) ? side : outer;
}

struct FittedCorners {
    float CornerScale = 0;
    Sided<CornerParms> parms;

    float figure() const { return worseLegWidth(parms.left); }
};
FittedCorners makeCornerParms(CornerFit fit, const BorderDesign& design, const BorderParts& parts,
                              const PatternSlots& patterns);

}  // namespace borders
