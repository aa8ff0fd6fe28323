#include "sewing/placing/PlacementEdits.h"

#include "carriage/control/carriageMove.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"

#include <utility>

PlacementEdits::PlacementEdits()
    : stitches(PlacedStitches::shared()),
      ends(EndPointAdjust::shared()),
      endPointNudgeOn(PlacementManager::state.endPointNudgeOn),
      compensationBorder(placementExtras::state.fabricCompensationBorder),
      noctenStitches(plotObject::shared().noctenStitches),
      clipRegionBoxes(carriageMove::state.clipRegionBoxes) {
    if (PlacementManager::fabCompOn()) fabric = FabricPlacing::shared();
    if (isClipped()) clipped = plotObject::shared().aryC;
}

void PlacementEdits::putBack() {
    plotObject& plot = plotObject::shared();
    PlacementManager::state.patternNoctenOn = isClipped();
    PlacementManager::state.endPointNudgeOn = endPointNudgeOn;
    PlacementManager::fabCompOn(fabric.has_value());
    placementExtras::state.fabricCompensationBorder = std::move(compensationBorder);
    if (fabric) FabricPlacing::shared() = *std::move(fabric);
    if (isClipped()) plot.aryC = std::move(clipped);
    plot.noctenStitches = std::move(noctenStitches);
    carriageMove::state.clipRegionBoxes = std::move(clipRegionBoxes);
    PlacedStitches::shared() = std::move(stitches);
    EndPointAdjust::shared() = std::move(ends);
    rvQuiltTransformations::updatePlacement(true);
}
