/*
 * Builds the sewing screen's picture of a placement on the shared plot object's destObj, and draws
 * sewn stitches, ruler lines and marks over it. A full drawing clears to a ground colour, then
 * adds guides, parts outside, borders, crossed sides and stitches in that order, and ends with
 * keep(). That kept picture is what cls() brings back, so the run can redraw its progress without
 * drawing the placement again. The functions here do not draw when destObj is null, but scaling
 * and stitches are still brought up to date.
 */
#include "sewing/placing/placementPicture.h"

#include "carriage/control/runState.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/boxSides.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "regions/marking/DrawList.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/placing/BlockMarker.h"
#include "sewing/placing/ditchBorder.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/placementGuides.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/PlacingView.h"
#include "ui/MyColors.h"

#include <algorithm>

using platform::Picture;

namespace stitchSupport {

namespace {

enum class Letters { without, with };

void drawGuides(Picture& picture, Letters letters) {
    placementGuides::drawPlacementLines(picture, SewParameters::shared().placementMethod,
                                        PlacementPoints::shared().lastPointNumber, letters == Letters::with);
}

void drawEmptyZone(Picture& picture, Letters letters) {
    clearQuiltingPicture();
    // clearQuiltingPicture has already kept the bare ground. The guides come after that, so the
    // picture is kept a second time, or the next cls() would wipe them out.
    drawGuides(picture, letters);
    picture.keep();
}

// A line counts as outside when either end is beyond the area, and is then drawn in full. The
// stitches are plotted later and cover the part that is sewn.
void drawPartsOutside(Picture& picture, std::span<const PlotLine> placed) {
    const PointListUtils::BoxSides area{0, 0, sewingValues::state.safeAreaWidth,
                                        sewingValues::state.safeAreaHeight};
    std::vector<platform::Line> outside;
    for (const PlotLine& line : placed) {
        if (sidesBeyond(area, line.start()) != 0 || sidesBeyond(area, line.end()) != 0)
            outside.push_back({line.x1, line.y1, line.x2, line.y2});
    }
    drawManyLines(picture, outside, {plotColours::outside, plotColours::outside});
}

void drawCrossedSides(plotObject& plot, int sides) {
    // The place in this list is the side's number for plotBoldLine, while `sides` holds bits. With
    // the left and top bits set, sides 0 and 3 are drawn.
    constexpr int inOrder[] = {beyondLeft, beyondBottom, beyondRight, beyondTop};
    for (int side = 0; side < 4; ++side)
        if ((sides & inOrder[side]) != 0) plot.plotBoldLine(side);
}

/// Of the pattern and the ditch, the one that is not sewn is shown in grey.
void drawPlacementBorders(Picture& picture, const plotObject& plot) {
    const SewParameters& settings = SewParameters::shared();
    // With the ditch sewn, the placed pattern is the grey one, and the dashed border below is not
    // drawn as well.
    if (PlacedStitches::shared().isDitchSewn())
        return drawManyLines(picture, shownStitches(plot.aryB.lines, nullptr),
                             {plotColours::grey, plotColours::grey});
    // Without any margin the ditch border is left out, as it is for methods that have none.
    const bool hasMargin = settings.ditchMarginWidth != 0 || settings.ditchMarginHeight != 0;
    if (!hasMargin || !rvQuiltTransformations::hasDitchBorder(settings.placementMethod)) return;
    const int job = activeJob::state.activeJobType;
    if (job == activeJob::placedBorders || job == activeJob::virtualLongarm || TsUtilities::isBorderZoneJob())
        return;
    // The border is made here, before border2Ary is read, so that it follows the present
    // placement.
    rvQuiltTransformations::makeDitchBorder();
    picture.drawStyle = platform::DrawStyle::dash;
    picture.drawLines(shownStitches(plot.border2Ary.lines, nullptr), plotColours::lightGrey);
    // The style stays on the picture, so whatever is drawn next would be dashed without this.
    picture.drawStyle = platform::DrawStyle::solid;
}

// The ground colour is set before the block marker and the area are drawn, and smoothing and line
// width go back to their usual values, as other drawing may have changed the width.
void clearTo(int ground) {
    plotObject& plot = plotObject::shared();
    if (plot.destObj == nullptr) return;
    Picture& picture = *plot.destObj;
    plot.clearPicture();
    plot.clearDisplay();
    picture.setBackColour(ground);
    picture.isSmooth = true;
    picture.drawWidth = 1;
    BlockMarker::shared().blockMarkerDraw(picture);
    plot.plotArea();
}

void drawPlacement(Letters letters) {
    plotObject& plot = plotObject::shared();
    if (plot.aryA.lines.empty()) {
        // The comparison ignores case and takes any method that begins with "zone", so "Zone
        // Border" is included. For the rest an empty pattern leaves the picture as it is.
        if (!text::startsWithIgnoringCase(SewParameters::shared().placementMethod, "zone")) return;
        if (plot.destObj != nullptr) drawEmptyZone(*plot.destObj, letters);
        // The view is told even when there is no picture to draw on.
        return placingView::shown().showEmptyZone(true);
    }
    // Stands before the test for a picture, so the scaling is renewed even where nothing is drawn.
    plot.analyzeForScaling();
    if (plot.destObj == nullptr) return;
    Picture& picture = *plot.destObj;
    // Needed before clearing, since the answer picks the ground colour; the parts outside and the
    // bold sides then go by the same value.
    const int sides = sidesOutOfSafeArea();
    clearTo(sides != 0 ? plotColours::alarmGround : plotColours::ground);
    // With fabric compensation on, its own border takes the place of the usual guides.
    if (PlacementManager::fabCompOn()) {
        FabricPlacing::shared().fabCompPlotBorder(picture, false);
    } else {
        drawGuides(picture, letters);
    }
    if (sides != 0) drawPartsOutside(picture, plot.aryB.lines);
    drawPlacementBorders(picture, plot);
    drawCrossedSides(plot, sides);
    plot.plotStitches(true, false);
    // Has to come last: what is added after it disappears with the next cls().
    picture.keep();
}

}  // namespace

int sidesOutOfSafeArea() {
    plotObject& plot = plotObject::shared();
    if (plot.aryA.lines.empty()) return 0;
    const bool goesByCorners = SewParameters::shared().placementMethod.starts_with("Zone") ||
                               activeJob::state.activeJobType == activeJob::virtualLongarm;
    // Returns bits of the sides, 0 for none. An empty pattern was already answered with 0 above,
    // so a zone without stitches raises no alarm.
    if (!goesByCorners) return plot.preClipCheck();
    return plot.blockSafeAreaCheck(0, 0, sewingValues::state.safeAreaWidth,
                                   sewingValues::state.safeAreaHeight);
}

void clearQuiltingPicture() {
    clearTo(plotColours::ground);
    if (Picture* picture = plotObject::shared().destObj) picture->keep();
}

void plotPlacedPattern(bool stitchesReady) {
    PlacedStitches& stitches = PlacedStitches::shared();
    // A caller's ready stitches are left alone, except while the ditch is sewn: then they are
    // prepared in any case. The run gets them before the picture is drawn.
    if (!stitchesReady || stitches.isDitchSewn()) stitches.prepare();
    stitches.handToRun(false);
    drawPlacedPattern();
}

void drawPlacedPattern() {
    drawPlacement(Letters::with);
}

void eraseCornerLabels() {
    drawPlacement(Letters::without);
}

void plotSewnPath(int index, int direction) {
    const plotObject& plot = plotObject::shared();
    if (plot.destObj == nullptr) return;
    Picture& picture = *plot.destObj;
    // Brings back the kept placement, so that stitches shown by an earlier call do not add up. A
    // direction outside -1 to 1 skips this and draws only the marks.
    if (direction >= -1 && direction <= 1) picture.cls();
    // Indexes count from 1 and both ends are included. Of 100 stitches with index 40, direction 1
    // shows 1 to 40 and -1 shows 40 to 100. An index past the end is cut to the count for 1; for
    // -1 it leaves first above last, and nothing is drawn.
    const int first = direction == -1 ? std::max(index, 1) : 1;
    const int last = direction == -1 ? plot.stitchAry.count() : std::min(index, plot.stitchAry.count());
    if ((direction == 1 || direction == -1) && first <= last) {
        // The span counts from 0, hence first - 1. The number itself goes along to shownStitches,
        // which cannot tell from the part alone where it begins.
        const auto sewn = std::span(plot.stitchAry.lines).subspan(first - 1, last - first + 1);
        const bool isTraced = sewingRun::state.runState == sewingRun::RunState::traced;
        const int colour = isTraced ? plotColours::red : plotColours::sewn;
        picture.drawWidth = 3;
        drawManyLines(picture, shownStitches(sewn, plot.blockScaling, first), {colour, colour});
        picture.drawWidth = 1;
    }
    drawMarks();
}

void drawAline(MyPoint from, MyPoint to, int colour, int drawWidth, bool doRefresh) {
    Picture* picture = plotObject::shared().destObj;
    if (picture == nullptr) return;
    picture->drawWidth = drawWidth;
    picture->drawLine(from.x, from.y, to.x, to.y, colour);
    if (doRefresh) picture->refresh();
}

void drawAblock(MyPoint corner, MyPoint opposite, int colour) {
    if (Picture* picture = plotObject::shared().destObj)
        picture->drawBox(corner.x, corner.y, opposite.x, opposite.y, colour);
}

// Drawn above the kept picture and not kept, so each cls() takes the marks away and they must be
// drawn again, as plotSewnPath does at its end.
void drawMarks() {
    const plotObject& plot = plotObject::shared();
    if (plot.destObj == nullptr) return;
    DrawList::shared().drawMarks(*plot.destObj);
    DrawList::shared().drawCurrent(*plot.destObj, MyColors::brown());
    if (!plot.noctenStitches.empty()) NoctenManager::shared().drawDottedLayer(*plot.destObj);
}

}  // namespace stitchSupport
