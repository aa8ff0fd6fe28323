/*
 * Turns the captured placements into one point list, loads it as pattern "a", leaves corners and
 * method in handOver::state, and opens the sewing screen. The connection is tried before the
 * hand-over but its result is used after it, so job type, pattern and hand-over have changed even
 * when false is returned for want of a connection.
 */
#include "sewing/placementScreen/sewPlacement.h"

#include "carriage/control/handleBars.h"
#include "carriage/control/runState.h"
#include "geometry/points/pointListText.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "ui/launchers.h"

bool brevant::sewPlacement(const Placing& placing, const Captures& items, const Placing::ShowProgress& show) {
    using PointListUtils::pointArrayToList;
    show("Sorting pattern sections..", 10);
    const std::string path = pointArrayToList(items.getMultiPlacedData());
    activeJob::state.activeJobType = activeJob::placementScreen;

    show("Loading placed pattern into the Quilting Interface..", 30);
    // An empty list loads nothing, and would leave the pattern of the last job.
    plotObject::shared().init();
    plotObject::shared().loadPointsList("a", path);

    show("Connecting to the Quilting Interface..", 50);
    auto& bars = handleBars::state;
    // Copied before connecting() may run, so the holder keeps the flag as it was before this
    // attempt.
    bars.smConnectFlagHolder = bars.smConnectFlag;
    const auto& screens = Utils::screens;
    // A machine that is already connected is not asked again, and without a connecting callback
    // the answer counts as yes.
    const bool isConnected = bars.smConnectFlag || !screens.connecting || screens.connecting(true);

    show("Creating the stitch data..", 80);
    auto& handed = handOver::state;
    handed.placedBoxCoords = pointArrayToList(placing.isMulti() ? items.corners() : placing.touchPoints());
    handed.placedBoxType = placing.isMulti() ? "Multi" : placing.method();
    Analytics::add("BREVANT:sew", placing.usageParameters());
    if (!isConnected || !screens.sewing) return false;
    screens.sewing();
    return fpManager::state.rowFinished || sewingRun::state.runState == sewingRun::RunState::finished;
}
