/*
 * Owns everything that lasts as long as a job, a part of it or a single placement, in one nested
 * object, and decides what outlives each of them. begin() includes beginPart(), which includes
 * beginPlacement(); each replaces its level by a new value into which the few things that stay
 * have been carried. The shared() functions and state references of the placing classes lead into
 * this object.
 */
#include "sewing/placing/SewnJob.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/runState.h"
#include "pattern/activeJob.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"

#include <utility>

namespace {

SewnJob job;

/// The ditch stays chosen, and the next slice lies where the last one leads to.
SewnJob::Placement followingPlacement() {
    SewnJob::Placement next;
    SewnJob::Placement& last = job.part.placement;
    next.edits.stitches.ditchMode = last.edits.stitches.ditchMode;
    if (activeJob::state.activeJobType == activeJob::virtualLongarm) {
        // Moved out of a placement that beginPlacement() overwrites right after.
        next.points = std::move(last.points);
        next.sliceBlock = last.sliceBlock;
    }
    return next;
}

/// Whether a zone keeps its size is chosen for the whole quilt.
ZonePlacing followingZone() {
    ZonePlacing next;
    next.placementZone.lockWidth = job.part.zone.placementZone.lockWidth;
    next.placementZone.lockHeight = job.part.zone.placementZone.lockHeight;
    return next;
}

}  // namespace

SewnJob& SewnJob::shared() {
    return job;
}

void SewnJob::begin() {
    // Runs first, while the old job can still tell whether clipping regions were in force. The
    // placement it carries over is dropped below, as `next` has a fresh one.
    beginPart();
    const int type = activeJob::state.activeJobType;
    const bool comesPlaced = type == activeJob::placementScreen, isBorder = TsUtilities::isBorderZoneJob();
    SewnJob next;
    // Everything wanted from the old job must be taken before `job` is overwritten.
    if (comesPlaced)
        next.handOver = {.placedBoxCoords = std::move(job.handOver.placedBoxCoords),
                         .placedBoxType = std::move(job.handOver.placedBoxType)};
    if (isBorder) next.border = std::move(job.border);
    if (isBorder || type == activeJob::pantograph || type == activeJob::quiltLayout)
        next.part.zone = followingZone();
    job = std::move(next);

    if (comesPlaced) return;  // and so does its pattern
    plotObject::shared().init();
    Flatten::state.flatLineCount = 0;
}

void SewnJob::beginPart() {
    // The regions stay drawn on their own screen.
    PlacementManager::regions.haveEnded |= PlacementManager::patternNoctenOn();
    PlacementManager::regions.areOld = true;
    // Must follow the question about the regions above, because it clears the clipped stitches and
    // the edits.
    beginPlacement();
    sewingRun::state = {};
    Part next;
    next.zone = followingZone();
    // Already the following placement, so it is kept while triangle and polygon start anew.
    next.placement = std::move(job.part.placement);
    job.part = std::move(next);
}

void SewnJob::beginPlacement() {
    job.part.placement = followingPlacement();
    plotObject& plot = plotObject::shared();
    plot.noctenStitches.clear();
    plot.freezeEnds = false;
    plot.endPointReset = true;
    carriageMove::state.clipRegionBoxes.clear();
    // The needle was aligned to the fabric as it lay under the last run.
    sewingRun::state.nudgedX = sewingRun::state.nudgedY = 0;
}

void SewnJob::end() {
    // Set aside because beginPart() empties it; put back afterwards, the needle's nudge included.
    sewingRun::State run = std::move(sewingRun::state);
    beginPart();
    sewingRun::state = std::move(run);
}

// Where each of them lives

handOver::State& handOver::state = job.handOver;
// These references are bound once to members of `job`. New values must therefore be assigned into
// it, as above, and addresses given out, such as that of the border in
// PlacementService::connect(), stay valid from job to job.
PlacementManager::State& PlacementManager::state = job.part.placement.edits.inForce;
rvQuiltTransformations::State& rvQuiltTransformations::state = job.part.placement.result;
endPointFlow::State& endPointFlow::state = job.part.placement.run.endPoints;

BlockMarker& BlockMarker::shared() {
    return job.marker;
}

BorderPlacing& BorderPlacing::shared() {
    return job.border;
}

ZonePlacing& ZonePlacing::shared() {
    return job.part.zone;
}

TrianglePlacing& TrianglePlacing::shared() {
    return job.part.triangle;
}

PolygonPlacing& PolygonPlacing::shared() {
    return job.part.polygon;
}

PlacementPoints& PlacementPoints::shared() {
    return job.part.placement.points;
}

RotatePlacing& RotatePlacing::shared() {
    return job.part.placement.turnedBox;
}

VlPlacing& VlPlacing::shared() {
    return job.part.placement.sliceBlock;
}

PlacedStitches& PlacedStitches::shared() {
    return job.part.placement.edits.stitches;
}

EndPointAdjust& PlacedStitches::ends() {
    return job.part.placement.edits.ends;
}

FabricPlacing& FabricPlacing::shared() {
    return job.part.placement.edits.fabric;
}
