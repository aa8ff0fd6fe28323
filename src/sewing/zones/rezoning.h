// Cuts the design that is being sewn anew, for the zone manager. Where that cannot be done the answer is
// false, and the zones are as they were. The offset is that by which the patterns count as moved.
#pragma once

#include "geometry/points/MyPoint.h"
#include "zones/model/DesignBox.h"

#include <optional>

namespace rezoning {

/// Into zones of another size, as fractions of the safe area, which becomes the quilter's choice.
bool changeZoneSize(MyPoint fractions, MyPoint offset);

/// Where the rest of a quilt begins: at a row of zones, or at a row of its patterns. From 0.
struct Start {
    enum By { zone, row };
    By by = zone;
    int index = 0;

    /// How many there are to choose from.
    int count() const;
    /// Across the quilt, as high as that row.
    DesignBox band() const;
};

/// How much of the safe area's height is left below the carriage, which the quilter has pushed all the way
/// back; in simulation the loss is typed. All of it when the design would not fit the rest.
std::optional<float> measureRemainingSpace();

/// The rest of the quilt, in a safe area that is only so high. What the row of zones that is to be sewn next
/// holds is unsewn; when that is the first one, it may only be that nobody has chosen another.
bool applyRezone(Start start, float remainingHeight, MyPoint offset, int nextZoneRow = 0);
bool restoreInitialZoning(MyPoint offset);

}  // namespace rezoning
