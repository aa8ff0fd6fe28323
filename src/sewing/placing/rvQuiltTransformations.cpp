/*
 * Carries the loaded pattern in array "a" to its place in array "b", then has the stitches cut,
 * handed to the run and drawn. What a placement depends on is gathered into one Inputs value; when
 * it equals the one kept in state.placedBy, the costly placing is skipped and only the later steps
 * run. Job type is asked before placement method, and methods without an engine of their own fall
 * through to a single transform. Starting points, the search for marks that hold a reordered
 * pattern, and the small setters for flow and block corner use the same shared points and
 * settings.
 */
#include "sewing/placing/rvQuiltTransformations.h"

#include "carriage/control/runState.h"
#include "geometry/lines/angles.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/insetPolygon.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/loadedLines.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "placement/analysis/placementShell.h"
#include "placement/box/fitIntoShape.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/ditchBorder.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/fillMethods.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/PlacingView.h"
#include "sewing/placing/PolygonPlacing.h"
#include "sewing/placing/RotatePlacing.h"
#include "sewing/placing/TrianglePlacing.h"
#include "sewing/placing/VlPlacing.h"
#include "sewing/placing/ZonePlacing.h"

#include <algorithm>
#include <utility>

namespace rvQuiltTransformations {

namespace {

int job() {
    return activeJob::state.activeJobType;
}

bool comesPlaced() {
    return PlacementManager::placementType() == "FIXED";
}

// Without a progress bar on the plot object the call does nothing, so placing also works where
// none is shown.
void showProgress(std::string_view text, double fraction = 0) {
    if (PlacementProgress* bar = plotObject::shared().placementProgress)
        bar->setPlacementProgress(text, fraction);
}

// The points that a placement starts with

std::vector<MyPoint> boxOf(const sectionInfo& box) {
    // Clockwise from the corner with the smallest x and y, the order in which bendBox expects its
    // corners.
    return {{box.xMin, box.yMin}, {box.xMax, box.yMin}, {box.xMax, box.yMax}, {box.xMin, box.yMax}};
}

// Picks the same point as the anchor that "One Point" uses in fillMethods, so a placement set from
// it starts with anchor and target alike. Any other fill goes by the centre.
MyPoint ownPoint(std::string_view fill, const sectionInfo& pattern) {
    if (fill == "Start Point") return {pattern.xFirst, pattern.yFirst};
    if (fill == "End Point") return {pattern.xLast, pattern.yLast};
    if (fill == "Block Corner") return {pattern.xMin, pattern.yMin};
    return {pattern.XCenter, pattern.YCenter};
}

std::vector<MyPoint> ownLine(std::string_view fill, const SegmentArray& pattern) {
    const sectionInfo& box = pattern.info;
    // The starting line is level and as long as the pattern is wide. An end at (9,4) and a width
    // of 6 give (3,4) to (9,4), with the pattern's end on the second point.
    if (fill == "End Point") return {{box.xLast - box.width, box.yLast}, {box.xLast, box.yLast}};
    if (fill == "Start Point") return {{box.xFirst, box.yFirst}, {box.xFirst + box.width, box.yFirst}};
    const auto ends = fillMethods::openEnds(pattern);
    // A closed pattern has no ends to go by and gets the middle line of its box, as "Center" does.
    if (fill == "Center" || !ends) return {{box.xMin, box.YCenter}, {box.xMax, box.YCenter}};
    return {ends->start, {ends->start.x + box.width, ends->start.y}};
}

// From "a" to "b"

/// The methods that turn or bend a box of their own have its corners for points.
void takeToolCorners() {
    // These jobs do not place by the tool's box, so its corners must not overwrite their points.
    if (comesPlaced() || TsUtilities::isBorderZoneJob() || job() == activeJob::virtualLongarm) return;
    const std::string& method = SewParameters::shared().placementMethod;
    if (method == "Rotate") RotatePlacing::shared().doPlaceRotate("get transform");
    if (method == "Zone") ZonePlacing::shared().doPlaceZone("get transform");
}

std::vector<MyPoint> pointsInForce() {
    if (TsUtilities::isBorderZoneJob()) return BorderPlacing::shared().outline();
    const std::string& method = SewParameters::shared().placementMethod;
    // Their four corners decide the placement, so the outline is asked for as "Four Points"; a
    // change of any corner then shows in the inputs.
    const bool hasCorners = method == "Zone" || job() == activeJob::virtualLongarm;
    return PlacementPoints::shared().outline(hasCorners ? "Four Points" : method);
}

// Whatever influences the placed lines has to be in here: updatePlacement compares this value with
// the last one and leaves the pattern where it is when they are equal. A new setting left out
// would have no effect until something else changes.
Inputs gatherInputs() {
    // Comes first because it may renew the points that are read further down.
    takeToolCorners();
    const SewParameters& settings = SewParameters::shared();
    return {fingerprintOf(plotObject::shared().aryA.lines),
            job(),
            settings.placementMethod,
            settings.fillMethod,
            pointsInForce(),
            {settings.patternMarginWidth, settings.patternMarginHeight, handOver::state.designBlockHalfWidth,
             handOver::state.designBlockHalfHeight},
            isPatternToPlace() ? sewingValues::state.GAPTOL : 0};
}

/// None when the methods do not place the pattern as a whole.
std::optional<transform> transformFor(const SegmentArray& pattern) {
    const SewParameters& settings = SewParameters::shared();
    const auto points = PlacementPoints::shared().getPointsParms(settings.placementMethod);
    // Without usable points for the method there is no transform, and the caller treats that like
    // a pair of methods that places nothing.
    if (!points) return {};
    return fillMethods::transformFor(settings.placementMethod, settings.fillMethod, pattern, *points,
                                     {settings.patternMarginWidth, settings.patternMarginHeight});
}

bool placeAsAWhole() {
    plotObject& plot = plotObject::shared();
    const auto steps = transformFor(plot.aryA);
    // On failure neither the stored transform nor "b" has been touched; placePattern empties "b"
    // in that case.
    if (!steps) return false;
    // Stored before doTransform, which is given only the names of the arrays.
    plot.placementTransform = *steps;
    plot.doTransform("a", "b");
    return true;
}

/// Of the loaded pattern, found once for each.
std::span<const MyPoint> outermostPoints() {
    // Kept between placements, as it depends on the pattern alone and not on the points.
    // placePattern clears it when the fingerprint changes; without that, a new pattern would be
    // fitted by the outline of the old one.
    if (state.outermost.empty())
        state.outermost = placementShell::outermost(linesToPath(plotObject::shared().aryA.lines));
    return state.outermost;
}

void fitIntoFourPoints(std::span<const MyPoint> withoutMargins) {
    plotObject& plot = plotObject::shared();
    const auto [p1, p2, p3, p4] = PlacementPoints::shared().corners();
    // The direction runs from the middle of the left side to the middle of the right one. With
    // left corners (0,0) and (0,4) and right ones (10,2) and (10,6) that is from (0,2) to (10,4).
    // It is taken from the corners with their margins still on.
    const double angle = MyMath::getAnglePoints(MyMath::averagePoints(p1, p4), MyMath::averagePoints(p2, p3));
    plot.placementTransform = fitIntoShape(outermostPoints(), withoutMargins, angle);
    plot.doTransform("a", "b");
}

/// False for a pair of methods that places nothing.
bool placeByMethod() {
    plotObject& plot = plotObject::shared();
    const SewParameters& settings = SewParameters::shared();
    const std::string& method = settings.placementMethod;
    const std::string& fill = settings.fillMethod;
    const fillMethods::Margins margins{settings.patternMarginWidth, settings.patternMarginHeight};
    // A function and not a value, so the inset is worked out only in the branches that use it.
    // Zones, for one, go by their own corners.
    const auto withoutMargins = [margins] {
        return MyMath::insetBlock(PlacementPoints::shared().corners(), margins.width, margins.height);
    };
    if (method == "Zone") {
        ZonePlacing::shared().doPlaceZone("place zone");
    } else if (method == "Rotate" || (method == "Four Points" && fill == "Stretch")) {
        // "Rotate" is bent into its corners whatever the fill is, while "Four Points" comes here
        // only for "Stretch".
        fillMethods::doDistortion(plot.aryA, withoutMargins(), plot.aryB);
    } else if (method == "Four Points" && fill == "Fit") {
        fitIntoFourPoints(withoutMargins());
    } else if (method == "Triangle" && fill == "Center") {
        TrianglePlacing::shared().doTriangleCenter();
    } else if (method == "Triangle" && fill == "Fit") {
        TrianglePlacing::shared().doTriangleFit(outermostPoints(), margins.height);
    } else if (method == "Triangle" && fill == "Stretch") {
        TrianglePlacing::shared().doTriangleStretch(margins.height);
    } else if (method == "On Point" && fill == "Stretch") {
        PolygonPlacing::shared().doOnPointStretch(margins.height);
    } else {
        // Also reached by a named method with a fill not listed above, such as "Four Points" with
        // "Center". Its own answer is passed on, as this is the one branch here that can fail.
        return placeAsAWhole();
    }
    return true;
}

// The order of the tests is the order of precedence: a pattern that comes placed is copied
// unchanged, then the border job and the longarm go their own ways, and the placement method
// counts only after these.
bool placeByJob() {
    if (plotObject::shared().aryA.lines.empty()) return false;
    if (comesPlaced()) {
        plotObject::shared().copyArray("a", "b");
    } else if (TsUtilities::isBorderZoneJob()) {
        BorderPlacing::shared().zoneBorderDoDistortion();
    } else if (job() == activeJob::virtualLongarm) {
        return VlPlacing::shared().vlDoDistortion();
    } else {
        return placeByMethod();
    }
    return true;
}

void closeTrimsOfPlaced(float closed) {
    SegmentArray& placed = plotObject::shared().aryB;
    auto path = linesToPath(placed.lines);
    PointListUtils::closeTrims(path, closed);
    placed.lines = pathToLines(path);
    // Closing trims changes the lines, so the extents and sections found before no longer hold.
    placed.analyzeSections();
}

/// What the clipping regions left of one pattern must not be sewn for another. Whoever loads one has ended
/// them before; should that ever be missed, the quilter hears of it here.
void dropClippingOfOtherPattern(const Inputs& inputs) {
    // Before the first placement there is no earlier pattern to compare with, and nothing is
    // dropped. The comparison is by fingerprint, so moving or resizing the same pattern keeps its
    // clipping.
    if (!PlacementManager::patternNoctenOn() || !state.placedBy || state.placedBy->pattern == inputs.pattern)
        return;
    PlacementManager::clearClipping();
    // Set before the message is asked for, since clearing the clipping alone does not record here
    // that regions have ended.
    PlacementManager::regions.haveEnded = true;
    PlacementManager::tellOfEndedRegions("pattern");
}

void placePattern(Inputs inputs) {
    plotObject& plot = plotObject::shared();
    showProgress("SHOW");
    showProgress("Calculating Placement..", 0.15);
    // The engines read width, centre and first and last point from the info, so it must be right
    // before any of them runs.
    plot.aryA.analyzeSections();
    // Must be compared before placedBy is overwritten below; afterwards the two fingerprints would
    // be equal.
    if (!state.placedBy || state.placedBy->pattern != inputs.pattern) state.outermost.clear();
    if (!placeByJob()) {
        // Without this, a pair of methods that places nothing would leave the previous placement
        // standing in "b" and have it sewn.
        plot.aryB.lines.clear();
        plot.aryB.analyzeSections();
    }
    if (inputs.closedTrims > 0) closeTrimsOfPlaced(inputs.closedTrims);
    // Recorded even when nothing could be placed, so the same failing inputs are not tried again
    // at each update. The move comes after the last use of `inputs`.
    state.placedBy = std::move(inputs);
    showProgress("HIDE");
}

void carryCompensationOver() {
    FabricPlacing& fabric = FabricPlacing::shared();
    const SegmentArray& placed = plotObject::shared().aryB;
    // Compensation that already matches the placement is left alone, as is everything when no
    // lines were placed.
    if (!PlacementManager::fabCompOn() || placed.lines.empty() || !fabric.isBehindPlacement()) return;
    PlacedStitches& stitches = PlacedStitches::shared();
    // The ditch depends on the new placement, so it is made before cutPlain needs it. Compensation
    // then follows those plain stitches, and is given up if it cannot.
    if (stitches.isDitchSewn()) makeDitchBorder();
    stitches.cutPlain();
    if (!fabric.followPlacement()) PlacementManager::clearFabricCompensation();
}

/// Zones and jobs that come placed have their end points at hand; for the others they are listed on demand.
void listEndPoints() {
    if (!comesPlaced() && !SewParameters::shared().placementMethod.starts_with("Zone")) return;
    // A border's corners are known only now that it is placed.
    if (TsUtilities::isBorderZoneJob())
        BorderPlacing::shared().placementBorder.setMpoints(plotObject::shared().placementPoints);
    PlacedStitches::shared().initEndPoints(false);
}

void checkSafeArea() {
    // The result is kept in the state as well as shown, so other code can ask without checking
    // again.
    state.outOfSafeArea = stitchSupport::sidesOutOfSafeArea() != 0;
    showSafeAreaWarning(state.outOfSafeArea ? "out" : "in");
}

}  // namespace

// Starts from cleared points and sets those that suit the method, mostly from the pattern's own
// box, so that it first appears where its lines lie. The placement screen is asked for before the
// method, and takes the box that was handed over unless a block is forced. A method without a
// branch is left with the cleared points.
void pointsInit() {
    PlacementPoints& points = PlacementPoints::shared();
    const sectionInfo& pattern = plotObject::shared().aryA.info;
    const std::string& method = SewParameters::shared().placementMethod;
    const std::string& fill = SewParameters::shared().fillMethod;
    points.clear();
    if (job() == activeJob::placementScreen) {
        points.setPoints(handOver::forceBlock()
                             ? boxOf(pattern)
                             : PointListUtils::pointListToArray(handOver::state.placedBoxCoords));
    } else if (method == "One Point") {
        points.placementPointCount = 1;
        // The single point lives in slot 2, although the count is 1. cornersForOrder relies on the
        // same slot when it moves the mark.
        points.setSlot(2, ownPoint(fill, pattern));
    } else if (method == "Two Points") {
        points.setPoints(ownLine(fill, plotObject::shared().aryA));
    } else if (method == "Block" || method == "Four Points" || method == "Tilted Block") {
        points.setPoints(boxOf(pattern));
        points.initTiltedBlock();
    } else if (method == "Rotate") {
        points.placementPointCount = 4;
        RotatePlacing::shared().pointsInit(fill);
    } else if (method == "Zone" || method == "Zone Border") {
        ZonePlacing::shared().setZoneDims();
    } else if (method == "Triangle") {
        TrianglePlacing::shared().pointsInit();
    } else if (method == "On Point") {
        PolygonPlacing::initOnPointCorners();
    } else if (method == "Multi-Point") {
        points.placementPointCount = 0;
    }
}

// Looks for corners that keep a reordered pattern where it lies now. The present ones are tried
// first, then marks moved to the new ends; none means that neither keeps it in place. The ordered
// lines need an analyzed info, and the loaded pattern must still be the old order, as it gives the
// position to compare with. The points end up as they were, so using the answer is left to the
// caller.
std::optional<PlacementPoints::Corners> cornersForOrder(const SegmentArray& ordered) {
    PlacementPoints& points = PlacementPoints::shared();
    const PlacementPoints::Corners corners = points.corners();
    const auto now = transformFor(plotObject::shared().aryA);
    // The pattern is not placed by a single transform, so its first and last point do not anchor
    // it and the corners can stay.
    if (!now) return corners;
    const auto staysThere = [&] {
        constexpr double samePlace = 0.01;
        // Taken without a check because the same two methods have just given a transform for the
        // loaded pattern, and it is they that decide whether there is one.
        const transform next = *transformFor(ordered);
        // The four corners of the box are enough: moving, turning and scaling keep straight lines
        // straight, so where the corners agree, everything between them does too.
        return std::ranges::all_of(boxOf(ordered.info), [&](MyPoint corner) {
            return MyMath::distancePoints(next.transformToNewPoint(corner.x, corner.y),
                                          now->transformToNewPoint(corner.x, corner.y)) < samePlace;
        });
    };
    if (staysThere()) return corners;

    // By its ends: the marks go to where the new ones lie.
    const sectionInfo& lines = ordered.info;
    // Sends the new ends through the old transform, which gives the places on the quilt where they
    // lie at present.
    const MyPoint start = now->transformToNewPoint(lines.xFirst, lines.yFirst);
    const MyPoint end = now->transformToNewPoint(lines.xLast, lines.yLast);
    const bool isHeldByEnd = SewParameters::shared().fillMethod == "End Point";
    // Whatever order several lines have, the pattern keeps its direction.
    const MyMath::Vector way =
        lines.totalSections() > 1 ? MyMath::between(corners[0], corners[1]) : MyMath::between(start, end);
    // One mark goes on the end that holds the pattern, the other lies one `way` from it. For
    // several lines with marks (0,0) and (10,0) and a new start at (2,5), the marks become (2,5)
    // and (12,5). With "End Point" the second mark is the fixed one and the first is counted back
    // from it.
    PlacementPoints::Corners atEnds{isHeldByEnd ? MyMath::moved(end, way, -1) : start,
                                    isHeldByEnd ? end : MyMath::moved(start, way, 1), corners[2], corners[3]};
    // Here only the second corner is the mark, so the first is kept and no direction is needed.
    if (SewParameters::shared().placementMethod == "One Point")
        atEnds = {corners[0], isHeldByEnd ? end : start, corners[2], corners[3]};
    // Set for the trial alone, because transformFor reads the shared points. The old corners go
    // back before returning, whatever the trial gave.
    points.setPlacementCoordinates(atEnds);
    const bool stays = staysThere();
    points.setPlacementCoordinates(corners);
    return stays ? std::optional(atEnds) : std::nullopt;
}

// The usual way to bring everything up to date after a change of pattern, points or settings.
// Placing comes first, then the stitches, the end points, the hand-over to the run, and the
// picture last, since each step builds on the one before. The answer tells whether there is
// anything to sew.
bool updatePlacement(bool keepResumeIndex, bool withoutNudges) {
    plotObject& plot = plotObject::shared();
    PlacedStitches& stitches = PlacedStitches::shared();
    PlacingView& view = placingView::shown();
    // Read before the stitches are renewed; afterwards it could not be told that a pattern has
    // just been taken away.
    const bool hadStitches = !plot.stitchAry.lines.empty();
    view.showEmptyZone(false);
    // May set the first point, so it has to come before the inputs are gathered, or the move would
    // go unnoticed until the next update.
    TsUtilities::autoBlockCornerPlacement();

    Inputs inputs = gatherInputs();
    dropClippingOfOtherPattern(inputs);
    // Clipped stitches hold the pattern where it is, even with new inputs. Otherwise it is placed
    // anew when marked as not placed or when the inputs differ; an empty placedBy counts as
    // different.
    if (plot.noctenStitches.empty() && (!PlacementManager::state.isPlaced || inputs != state.placedBy)) {
        placePattern(std::move(inputs));
        carryCompensationOver();
    }
    PlacementManager::state.isPlaced = true;
    stitches.prepare();
    listEndPoints();
    // Cuts once more after prepare and the listing of end points, and before the run gets the
    // stitches.
    if (withoutNudges) stitches.cut();
    stitches.handToRun(keepResumeIndex);

    // For an empty pattern drawPlacedPattern draws nothing unless the method is a zone, so the old
    // stitches would stay on the screen.
    if (hadStitches && plot.aryA.lines.empty()) stitchSupport::clearQuiltingPicture();
    stitchSupport::drawPlacedPattern();
    // Follows the stitches, as the check for most methods goes by what was cut off.
    checkSafeArea();
    view.loadSettingsGrid();
    if (!plot.aryA.lines.empty()) view.MergeLayers();
    // Stitches count from 1, so a run begins at the first one again unless the caller asked to
    // keep its place.
    if (!keepResumeIndex) sewingRun::state.resumeIndex = 1;
    return !plot.stitchAry.lines.empty();
}

void updateAfterDialog() {
    const PlacedStitches& stitches = PlacedStitches::shared();
    // Not those in the array: the run lengthens the shortest of them.
    const auto before = stitches.handedToRun();
    // Saved because updatePlacement sets it back to 1. It is restored only if the run was handed
    // the same stitches; with others the old index would point to a different place on the quilt.
    const int resumeIndex = sewingRun::state.resumeIndex;
    updatePlacement();
    if (stitches.handedToRun() == before) sewingRun::state.resumeIndex = resumeIndex;
}

// Places without comparing the inputs with the last ones, and hands the stitches over without
// drawing, checking the safe area or touching the resume index. Callers that need those use
// updatePlacement.
void doPlacement() {
    TsUtilities::autoBlockCornerPlacement();
    Inputs inputs = gatherInputs();
    dropClippingOfOtherPattern(inputs);
    placePattern(std::move(inputs));
    carryCompensationOver();
    PlacedStitches& stitches = PlacedStitches::shared();
    // These go through prepare, while for the others the stitches are cut directly from the newly
    // placed lines.
    const bool keepsItsEdits = comesPlaced() || SewParameters::shared().placementMethod == "Zone";
    if (keepsItsEdits) {
        stitches.prepare();
    } else {
        stitches.cutFrom(plotObject::shared().aryB);
    }
    listEndPoints();
    stitches.handToRun(false);
}

void afterPlacementReset() {
    // Done before the update, which would otherwise still find the old flags.
    PlacementManager::clearPostPlacementFlags();
    updatePlacement();
}

// Anything but "out" clears the label.
void showSafeAreaWarning(std::string_view where) {
    placingView::shown().setWarningLabel(where == "out" ? "Out of Safe Area!" : "");
}

void setPatternFlow(std::string_view flowDirection) {
    plotObject& plot = plotObject::shared();
    plot.customerReverseFlag = false;
    // Must come before the two tests, which read patternLeftToRight. A pattern running right to
    // left with "LEFTTORIGHT" gets the reverse flag, one already running left to right does not.
    // Any other word leaves that flag unchanged.
    plot.setPatternDirFlag();
    if (flowDirection == "LEFTTORIGHT") plot.swReverseFlag = !plot.patternLeftToRight;
    if (flowDirection == "RIGHTTOLEFT") plot.swReverseFlag = plot.patternLeftToRight;
}

// Puts point 1 where the pattern's box is centred in the safe area: 20 by 10 with a pattern of 12
// by 6 gives (4,2). A pattern larger than the area gives negative coordinates, and so sticks out
// evenly on both sides.
void initBlockCornerPlacement() {
    const sectionInfo& pattern = plotObject::shared().aryA.info;
    const auto& area = sewingValues::state;
    PlacementPoints::shared().addPoint(SewParameters::shared().placementMethod, 1,
                                       (area.safeAreaWidth - pattern.width) / 2,
                                       (area.safeAreaHeight - pattern.height) / 2);
}

}  // namespace rvQuiltTransformations

void TsUtilities::autoBlockCornerPlacement() {
    if (startsInTheMiddle()) rvQuiltTransformations::initBlockCornerPlacement();
}
