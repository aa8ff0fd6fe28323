/*
 * Takes a copy of the edits, the regions and the clipped pattern on construction, and moves it all
 * back in putBack().
 */
#include "sewing/placing/PlacementEdits.h"

#include "carriage/control/carriageMove.h"
#include "pattern/plot/plotObject.h"

#include <utility>

PlacementEdits::PlacementEdits()
    : edits(SewnJob::shared().part.placement.edits),
      noctenStitches(plotObject::shared().noctenStitches),
      clipRegionBoxes(carriageMove::state.clipRegionBoxes) {
    if (isClipped()) clipped = plotObject::shared().aryC;
}

void PlacementEdits::putBack() {
    plotObject& plot = plotObject::shared();
    // isClipped() looks at noctenStitches, so "c" must be restored before that string is moved
    // away.
    if (isClipped()) plot.aryC = std::move(clipped);
    plot.noctenStitches = std::move(noctenStitches);
    carriageMove::state.clipRegionBoxes = std::move(clipRegionBoxes);
    SewnJob::shared().part.placement.edits = std::move(edits);
    // Comes last, because the update has to find everything restored.
    rvQuiltTransformations::updatePlacement(true);
}
