/*
 * Chooses the lines to sew, cuts them into plotObject's stitchAry, and lays the end point nudges
 * on top. Fingerprints take the place of flags: one cut is compared with the last, the listed end
 * points with the stitches they were taken from, and the stitches with those handed to the run.
 * Each path through cut() ends in cutFrom(), which leaves stitches without nudges, and the nudges
 * are put on only after that.
 */
#include "sewing/placing/PlacedStitches.h"

#include "carriage/control/runState.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/ditchBorder.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"

#include <utility>

bool PlacedStitches::isDitchSewn() const {
    const SewParameters& settings = SewParameters::shared();
    // The fill "Border Only" switches the ditch on by itself, except in a virtual longarm job;
    // either way the placement method must have a ditch border.
    const bool isBorderOnly = text::equalIgnoringCase(settings.fillMethod, "Border Only") &&
                              activeJob::state.activeJobType != activeJob::virtualLongarm;
    return (ditchMode || isBorderOnly) && rvQuiltTransformations::hasDitchBorder(settings.placementMethod);
}

// Cutting

PlacedStitches::Cut PlacedStitches::describeCut(Fingerprint source) {
    const plotObject& plot = plotObject::shared();
    const auto& sewing = sewingValues::state;
    return {source,
            fingerprintOf(plot.stitchAry.lines),
            sewing.stitchesPerInch(),
            sewing.safeAreaWidth,
            sewing.safeAreaHeight,
            sewing.sewThru,
            plot.preClipCheck()};
}

void PlacedStitches::cutFrom(const SegmentArray& array) {
    areNudged = false;
    const Fingerprint source = fingerprintOf(array.lines);
    // The source is compared first, which spares the rest when it differs. The full comparison
    // includes the stitches as they stand now, so nudged ones do not match and are cut again.
    if (lastCut && lastCut->source == source && lastCut == describeCut(source)) return;
    plotObject& plot = plotObject::shared();
    plot.clipInit();
    plot.makeStitches(array, true, true);
    lastCut = describeCut(source);
}

void PlacedStitches::cut() {
    const plotObject& plot = plotObject::shared();
    // With no pattern loaded the empty "a" is cut, so that neither "b" nor "c" of an earlier
    // pattern leaves stitches behind.
    if (plot.aryA.lines.empty()) return cutFrom(plot.aryA);
    // Made before the choice below, because cutPlain() takes border2Ary as it finds it.
    if (isDitchSewn()) rvQuiltTransformations::makeDitchBorder();
    // The regions were laid over what was to be sewn, so with the ditch on "c" is what they left of it.
    if (!plot.noctenStitches.empty()) return cutFrom(plot.aryC);
    if (PlacementManager::fabCompOn()) return FabricPlacing::shared().fabCompGetCompensation();
    cutPlain();
}

void PlacedStitches::cutPlain() {
    const plotObject& plot = plotObject::shared();
    cutFrom(isDitchSewn() ? plot.border2Ary : plot.aryB);
}

void PlacedStitches::prepare() {
    cut();
    // lastCut surely has a value here, as cutFrom() either finds one that matches or sets it.
    // While nothing is listed the comparison is false.
    if (lastCut->stitches == listed) return applyEndPointNudges();
    // The pattern's nudges wait until the ditch is switched off again.
    if (isDitchSewn()) return;
    clearNudges();
    plotObject::shared().endPointReset = true;
}

void PlacedStitches::handToRun(bool keepMoves) {
    const Fingerprint stitches = fingerprintOf(plotObject::shared().stitchAry.lines);
    // The new fingerprint is stored even when the moves are kept, so a second call with the same
    // stitches does not empty the table either.
    if (std::exchange(handedOn, stitches) != stitches && !keepMoves) sewingRun::state.moveTable = {};
}

// End points

bool PlacedStitches::areListed() const {
    return fingerprintOf(plotObject::shared().stitchAry.lines) == listed;
}

std::string PlacedStitches::initEndPoints(bool forceInit) {
    plotObject& plot = plotObject::shared();
    if (forceInit) plot.endPointReset = true;
    if (!plot.endPointReset) return "INITBYPASSED";
    // The ends must be listed from plain stitches, or nudges already applied would become part of
    // the starting positions.
    if (areNudged) cut();
    if (plot.stitchAry.lines.empty()) return "NOPATTERN";
    EndPointAdjust& ends = PlacedStitches::ends();
    // The same stitches keep their nudges; only the selection goes back to the first point.
    if (ends.nudgesActive() && areListed()) {
        ends.setIdx(0);
        plot.endPointReset = false;
        return "INITOK";
    }
    const bool isZone =
        text::lowerCase(SewParameters::shared().placementMethod).find("zone") != std::string::npos;
    const auto corners = PlacementPoints::shared().corners();
    // The corners are handed over only for methods with "zone" in their name, in whatever case;
    // others get an empty span.
    ends.init(plot.stitchAry.lines, std::span(corners).first(isZone ? corners.size() : 0));
    clearNudges();
    listed = fingerprintOf(plot.stitchAry.lines);
    plot.endPointReset = false;
    return "INITOK";
}

void PlacedStitches::putEndsOfWholeAside() {
    // Ends and fingerprint are kept as a pair, since areListed() would otherwise refuse the nudges
    // when they are taken up again.
    endsOfWhole = {PlacedStitches::ends(), listed};
}

void PlacedStitches::takeUpEndsOfWhole() {
    PlacedStitches::ends() = endsOfWhole.ends;
    listed = endsOfWhole.stitches;
}

void PlacedStitches::applyEndPointNudges() {
    // Nudges are added to the points themselves, so those already applied are taken out by a new
    // cut, which also resets areNudged.
    if (areNudged) cut();
    if (!PlacedStitches::ends().nudgesActive() || !areListed()) return;
    SegmentArray& stitches = plotObject::shared().stitchAry;
    PlacedStitches::ends().applyNudges(stitches.lines);
    stitches.analyzeSections();
    areNudged = true;
}

void PlacedStitches::clearNudges() {
    PlacedStitches::ends().clearNudges();
}

void PlacedStitches::drawNudges(platform::Picture& picture, bool showNode) {
    const EndPointAdjust& ends = PlacedStitches::ends();
    picture.cls();
    if (showNode) ends.drawSelectedPoint(picture, plotColours::highlight, plotColours::sewn);
    ends.drawNudges(picture, plotObject::shared().stitchAry.lines);
}
