/*
 * Measures the extent of a set of plot lines and prepares the shared plot object for a design. The
 * colours come first, then the zone coordinates, the first zone of the first row, and last, on
 * request, the placement.
 */
#include "sewing/job/rvMainModule.h"

#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "core/asking/progressTexts.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/zones/ZoneManagement.h"

#include <algorithm>

namespace rvMainModule {

PatternBounds computePatternCenter(std::span<const PlotLine> lines) {
    if (lines.empty()) return {};
    MyPoint least = lines.front().start(), most = least;
    for (const PlotLine& line : lines) {
        least = {std::min(least.x, line.x1), std::min(least.y, line.y1)};
        most = {std::max(most.x, line.x2), std::max(most.y, line.y2)};
    }
    // Lines from (0,0) to (4,2) and from (4,2) to (1,5) give a least of (0,0), a most of (4,5) and
    // a centre of (2,2.5).
    return {least, most, {(least.x + most.x) / 2, (least.y + most.y) / 2}};
}

void initDesignPlacement(bool placeNow) {
    plotObject& plot = plotObject::shared();
    const int job = activeJob::state.activeJobType;
    const auto tell = [job](std::string_view status) {
        if (job == activeJob::pantograph) Utils::showTransferStatus(status);
    };
    applySewParametersToPlot();
    tell("Allocating Zone Data..");
    ZoneManagement::resetZoneCoords();
    // Placed borders are no zoned design, so neither a zone is loaded for them nor are the points
    // set up here.
    if (job != activeJob::placedBorders) {
        plot.loadZoneData(0, 0, 0, 0, false);
        rvQuiltTransformations::pointsInit();
    }
    tell("Initializing the Placement..");
    // Without a safe area there is nothing to place the design in, so it stays loaded but unplaced
    // even with placeNow.
    if (!placeNow || !TsUtilities::isSafeAreaSet()) return;
    rvQuiltTransformations::updatePlacement();
    TsUtilities::showFrontPanel(plot.aryA.lines.empty() ? "Select Pattern" : "Placement");
}

void applySewParametersToPlot() {
    plotObject& plot = plotObject::shared();
    plot.stitchColor1 = plotColours::blue;
    plot.stitchColor2 = plotColours::paleBlue;
}

}  // namespace rvMainModule
