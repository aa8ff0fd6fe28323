/*
 * Joins a loaded pattern with the marks on the safe area and works out what is sewn. A pattern
 * comes in through load, or in two steps through readPatternForProg and mrhLoadPattern, and
 * isEmpty makes the methods that place or draw it return early until then. The outline of the
 * marks, drawn in by the margins, goes to the placedPattern function that suits the placement
 * method. The resulting points are measured against the safe area when they are drawn. The chosen
 * methods are also kept in a settings file.
 */
#include "placement/box/placementBox.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/paths/pointListMeasures.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/shapes/arcs.h"
#include "geometry/shapes/marginLines.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/analysis/analysisReports.h"
#include "placement/box/placedPattern.h"
#include "placement/box/startingShapes.h"
#include "platform/picture.h"
#include "ui/MyColors.h"

#include <algorithm>

namespace {

using Points = std::vector<MyPoint>;

// A box that has been shrunk into the safe area stands on its edge, give or take the rounding.
constexpr float edgeTolerance = 0.01F;

std::string settingsFile() {
    return Defines::installed(R"(supt\auxfiles\brevant.txt)");
}

Points closed(Points outline) {
    // Two points are left open, as closing them would only lead back along the same line.
    if (outline.size() > 2) outline.push_back(outline.front());
    return outline;
}

bool isBlockMethod(std::string_view method) {
    return method == "Block" || method == "Four Points" || method == "Tilted Block";
}

}  // namespace

// Loading

bool placementBox::readPattern(bool forceFit, bool doClosedLoopEdges) {
    return load(patternToPlace::read(patternToPlace::state.selectedPatternFile), forceFit, doClosedLoopEdges);
}

bool placementBox::extractPattern(std::string_view patternData, bool forceFit) {
    return load(patternToPlace::extract(patternToPlace::state.selectedPatternFile, patternData), forceFit,
                true);
}

bool placementBox::load(patternToPlace::Source source, bool forceFit, bool doClosedLoopEdges) {
    // Points put by in readPatternForProg are dropped, even if this load fails, so that a later
    // mrhLoadPattern cannot bring an older pattern back.
    pending = {};
    // After a failure the hull keeps the pattern it had, and isEmpty stays as it was.
    if (source.points.empty()) return false;
    isEmpty = false;
    const auto& area = sewingValues::state;
    ratioHull.init(std::move(source.points),
                   {.xArea = area.safeAreaWidth, .yArea = area.safeAreaHeight, .forceFit = forceFit},
                   doClosedLoopEdges, source.cachedAs);
    return true;
}

bool placementBox::readPatternForProg() {
    const std::string& path = patternToPlace::state.selectedPatternFile;
    // The points are only put by here; mrhLoadPattern has to follow before the hull works with
    // them. A missing file counts as an empty source.
    pending = fileManager::fileExists(path) ? patternToPlace::read(path) : patternToPlace::Source{};
    if (pending.points.empty()) return false;
    isEmpty = false;
    return true;
}

// The waiting points are not moved away, so the same pattern can be loaded again with another
// choice for the edges.
void placementBox::mrhLoadPattern(bool doClosedLoopEdges) {
    if (!pending.points.empty())
        ratioHull.mpcLoadPattern(pending.points, doClosedLoopEdges, pending.cachedAs);
}

void placementBox::mrhMakeRadialCoordProg(float xArea, float yArea, float fraction, bool forceFit) {
    ratioHull.makeRadialCoordProg({xArea, yArea, fraction, forceFit});
}

// The pattern

std::string placementBox::MakeReport() const {
    return analysisReports::MakeReport(analysis());
}

void placementBox::showPlot() const {
    analysisReports::showPlot(analysis());
}

float placementBox::getPatternThickness() const {
    return PointListUtils::getPointListThickness(
        PointListUtils::pointArrayToList(analysis().getNormalSourceList()), 0.1F);
}

void placementBox::setEditParm(std::string_view command, std::string_view value) {
    ratioHull.setEditParm(command, value);
    // The value is set even without a pattern, but an envelope can be rebuilt only when there is
    // one.
    if (!isEmpty) ratioHull.reMakeEnvelope();
}

void placementBox::setTriangleMode(std::string_view mode) {
    std::string& current = ratioHull.triangleMode;
    // The toggle swaps "EQ" and "HULL" and leaves any other mode alone. Every other word is taken
    // as the new mode without a check.
    if (mode != "TOGGLETRIANGLE")
        current = mode;
    else if (current == "EQ" || current == "HULL")
        current = current == "EQ" ? "HULL" : "EQ";
}

// The methods

void placementBox::setPlaceAndFill(std::string placement, std::string fill) {
    placementMethod = std::move(placement);
    fillMethod = std::move(fill);
    writePlacement();
}

void placementBox::readPlacement() {
    const std::string settings = fileManager::readTextFile(settingsFile());
    // With no settings to read, the defaults are chosen and written at once, so that the next read
    // finds them.
    if (settings.empty()) return setPlaceAndFill("Four Points", "Stretch");
    placementMethod = xmiUtils::getTag(settings, "PLACE");
    fillMethod = xmiUtils::getTag(settings, "FILL");
}

void placementBox::writePlacement() const {
    fileManager::updateTextFile(settingsFile(), xmiUtils::makeTag(placementMethod, "PLACE")
                                                    .append(text::lineEnd)
                                                    .append(xmiUtils::makeTag(fillMethod, "FILL")));
}

void placementBox::initPlacement(std::string placement, std::string fill, float width, float height) {
    if (isEmpty) return;
    setPlaceAndFill(std::move(placement), std::move(fill));
    // When there is no starting shape for these methods, the earlier marks stay.
    if (auto shape = startingShape(ratioHull, placementMethod, fillMethod, {width, height}))
        placementPoints.init(std::move(*shape));
    // While this is set, "Fit" does not turn the pattern with the slant of the shape. moveCorner
    // clears it once more than one point is marked.
    ratioHull.isUpright = placementMethod == "On Point" || placementMethod == "Cube Side";
}

void placementBox::initWithBlock(float width, float height) {
    placementPoints.init(*startingShape(ratioHull, "Block", "Stretch", {width, height}));
}

void placementBox::loadAltPlacement(std::string_view method, const ExtentsTracker& place,
                                    const ExtentsTracker& now) {
    // Other shapes keep their form: their marks are carried over from the extents they have now to
    // the new place. One Point and the block methods need only a box, given by two opposite
    // corners.
    if (method != "One Point" && !isBlockMethod(method))
        return placementPoints.transformPlacement(now, place);
    setBox(Points{{place.minX(), place.minY()}, {place.maxX(), place.maxY()}}, {}, false);
}

std::string placementBox::getJSONparms(std::string_view rotate) const {
    // A flip is -1 when the pattern is mirrored. The text starts with a comma so that it can be
    // added to a longer list: ",PLACEMENT,Block,FILL,Fit,ROTATE,45,FLIPH,TRUE,FLIPV,FALSE".
    const auto word = [](float flip) { return flip == -1 ? "TRUE" : "FALSE"; };
    return ",PLACEMENT," + placementMethod + ",FILL," + fillMethod + ",ROTATE," +
           (rotate.empty() ? numbers::toText(getRotate()) : std::string(rotate)) + ",FLIPH," +
           word(ratioHull.getFlips().x) + ",FLIPV," + word(ratioHull.getFlips().y);
}

// The touch points

MyPoint placementBox::getCurrentSize() const {
    // This is the size of the upright box around the marks, which changes when a shape is turned;
    // getBoxDims measures along the sides. A square of 10 turned by 45 degrees gives about 14.14
    // here and 10 there.
    if (getPlaceBoxCoords().empty()) return {};
    const auto extents = ExtentsTracker::of(getPlaceBoxCoords());
    return {extents.getWidth(), extents.getHeight()};
}

MyPoint placementBox::getBoxDims() const {
    const Points& p = getPlaceBoxCoords();
    if (p.size() < 2) return {};
    // The second side runs from corner 0 to corner 2 in a triangle and to corner 3 otherwise. Two
    // points have a length but no second side.
    const double side = p.size() == 2 ? 0 : MyMath::distancePoints(p[0], p[p.size() == 3 ? 2 : 3]);
    return MyMath::toPoint(MyMath::distancePoints(p[0], p[1]), side);
}

void placementBox::setPlacementNode(int step, std::string_view method) {
    // Step 0 does not move: it lists the nodes of the method anew and goes back to the first.
    // Other steps move within that list and do not look at the method, so a call with 0 has to
    // come first whenever the method changes.
    if (step == 0) {
        selectableNodes = selectableNodesOf(method);
        nodeCursor = 0;
        return;
    }
    const int last = static_cast<int>(selectableNodes.size()) - 1;
    // Counted as int, because a step back from node 0 gives -1, which an unsigned index cannot
    // hold.
    nodeCursor =
        static_cast<std::size_t>(MyMath::circularIndex(static_cast<int>(nodeCursor) + step, last, 0));
}

// Where the stretched pattern begins and ends, however it has been flipped and turned.
brevant::PlacementPoints::Ends placementBox::getEndPointMarks() const {
    // Without ends to place, both marks fall on the centre, so that callers need no case of their
    // own for this.
    const MyPoint centre = placementPoints.centerPoint();
    return ratioHull.placeFirstAndLast(makeMarginBox())
        .value_or(brevant::PlacementPoints::Ends{centre, centre});
}

MyPoint placementBox::markedPoint() const {
    const auto offered = placementPoints.handles("One Point", fillMethod, getEndPointMarks());
    return offered.empty() ? placementPoints.centerPoint() : offered.front().place;
}

bool placementBox::moveCorner(const PlacementTouch& touch, std::string_view method, std::string_view fill) {
    // Point to Point is turned away before the marks are asked, so a touch leaves them alone.
    if (method == "Point to Point" || !placementPoints.moveCorner(touch, method, fill, getEndPointMarks()))
        return false;
    // The second mark tells how the shape lies.
    if (placementPoints.markedCount() > 1) ratioHull.isUpright = false;
    return true;
}

void placementBox::setBox(std::span<const MyPoint> corners, std::string_view flipCode, bool quickExit) {
    placementPoints.setBox(corners, flipCode, quickExit);
}

void placementBox::setTouchPointsForTwoPoints(MyPoint start, MyPoint end) {
    placementPoints.setEndPointsForTwoPoints(start, end);
}

// Margins

void placementBox::setMargins(std::string_view command, float h, float v) {
    // "SET" is a "CLEAR" followed by an "INCR", so it passes through both blocks: after "SET" with
    // -0.5, an "INCR" with -0.25 gives -0.75.
    if (command == "SET" || command == "CLEAR") hMargin = vMargin = 0;
    if (command == "SET" || command == "INCR") {
        hMargin += h;
        vMargin += v;
    }
    // The locking commands keep both margins equal: "LOCKH" changes the horizontal one and copies
    // it, "LOCKV" does so with the vertical one, and "LOCK" takes over the vertical one without
    // using h or v.
    if (command == "LOCKH") vMargin = hMargin += h;
    if (command == "LOCKV") hMargin = vMargin += v;
    if (command == "LOCK") hMargin = vMargin;
    // A margin is 0 or negative. Adding 0.5 to -0.25 gives 0 and not 0.25.
    hMargin = std::min(0.0F, hMargin);
    vMargin = std::min(0.0F, vMargin);
}

std::vector<MyPoint> placementBox::makeMarginBox() const {
    const Points& outline = getPlaceBoxCoords();
    // Without margins, or with a mark that is not a real place, the outline is passed on as it is.
    if (!hasMargins() || outline.empty() || !std::ranges::all_of(outline, isPlace)) return outline;
    // Inwards, whichever way round the points run.
    const float windingSign = MyMath::windingNumber(outline, MyMath::getCentroid(outline)) > 0 ? -1 : 1;
    const std::string list = PointListUtils::pointArrayToList(outline);
    // Separate margins are possible only with four corners; any other outline gets the vertical
    // one on all its sides. Rounding to three places keeps the small remainders of repeated
    // additions from making equal margins look different.
    const bool isEven = outline.size() != 4 || numbers::roundTo(hMargin, 3) == numbers::roundTo(vMargin, 3);
    return PointListUtils::pointListToArray(
        isEven ? MyMath::makeMarginLines(list, vMargin * windingSign)
               : MyMath::makeBlockMargins(list, hMargin * windingSign, vMargin * windingSign));
}

// What is sewn

std::vector<MyPoint> placementBox::applyPlacementEnvelope(std::string_view method,
                                                          std::string_view fill) const {
    using namespace placedPattern;
    if (isEmpty) return {};
    // Two marks enclose no area that margins could shrink, so they are used as they are, before
    // the margin box is made.
    if (method == "Two Points") return doTwoPoints(ratioHull, getPlaceBoxCoords(), fill);
    const Points shape = makeMarginBox();
    // One Point always stretches the pattern onto its box, whatever fill is chosen.
    if (method.empty() || method == "One Point") return doBlock(ratioHull, shape, "Stretch");
    if (isBlockMethod(method)) return doBlock(ratioHull, shape, fill);
    if (method == "On Point") return doOnPoint(ratioHull, shape, fill);
    if (method == "Triangle") return doTriangle(ratioHull, shape, fill);
    if (method == "Cube Side") return doCubeSide(ratioHull, shape, fill);
    if (method == "Closed") return doClosed(ratioHull, shape, fill);
    return {};
}

std::vector<MyPoint> placementBox::getClosedData(std::string_view half) const {
    return applyPlacementEnvelope("Closed", half);
}

std::vector<MyPoint> placementBox::getPointsList(std::string_view what) const {
    if (isEmpty) return {};
    // "DITCH" is the outline as marked and "MARGINS" the one drawn in by the margins. Both get
    // their first point again at the end, so that the way round is complete.
    if (what == "DITCH") return closed(getPlaceBoxCoords());
    if (what == "MARGINS") return closed(makeMarginBox());
    return what == "PATTERN" ? getPlacedData() : Points{};
}

void placementBox::measurePlaced(std::span<const MyPoint> placed) {
    // The starting values lie the wrong way round, low above high, so the first stretch that
    // counts replaces both.
    MyPoint low{noMinimum, noMinimum};
    MyPoint high = breakPoint;
    for (std::size_t i = 1; i < placed.size(); ++i) {
        const MyPoint from = placed[i - 1];
        const MyPoint to = placed[i];
        // Only stretches with the needle down at both ends count. The jump across a break, or a
        // single point between two breaks, does not widen the extents.
        if (isPenUp(from) || isPenUp(to)) continue;
        low = {std::min({low.x, from.x, to.x}), std::min({low.y, from.y, to.y})};
        high = {std::max({high.x, from.x, to.x}), std::max({high.y, from.y, to.y})};
    }
    // Still the wrong way round means that nothing was sewn; the extents then become zero instead
    // of keeping the starting values.
    if (low.x > high.x) low = high = {};
    plotExtents.setExtents(low.x, low.y, high.x, high.y);
    const auto& area = sewingValues::state;
    // With the tolerance of 0.01, a pattern that begins at -0.005 is within bounds and one at
    // -0.02 is not.
    isInBounds = std::min(low.x, low.y) >= -edgeTolerance && high.x <= area.safeAreaWidth + edgeTolerance &&
                 high.y <= area.safeAreaHeight + edgeTolerance;
}

// Drawing

void drawPlacedPattern(platform::Picture& picture, std::span<const MyPoint> placed, const PlacedLook& look) {
    std::vector<platform::Line> lines;
    lines.reserve(placed.size());
    for (std::size_t i = 1; i < placed.size(); ++i)
        if (isPlace(placed[i - 1]) && isPlace(placed[i]))
            lines.push_back({placed[i - 1].x, placed[i - 1].y, placed[i].x, placed[i].y});
    // Without a line there are no dots either, and front and back below are not reached with an
    // empty list.
    if (lines.empty()) return;
    const int colour = look.isBlue ? plotColours::blue : MyColors::scaledGray(60);
    drawManyLines(picture, lines, {colour, colour});
    if (look.dotRadius <= 0) return;
    placed.back().plotMe(picture, plotColours::red, "square", look.dotRadius, true);
    // The start is drawn last and smaller, so that both marks can be seen where a pattern ends at
    // its beginning: with a radius of 10, a circle of 8 on a square of 10.
    placed.front().plotMe(picture, plotColours::green, "circle", 0.8F * look.dotRadius, true);
}

void placementBox::PlotPattern(platform::Picture& picture, std::span<const MyPoint> placed,
                               const PlacedLook& look) {
    if (isEmpty) return;
    // Measured with each drawing, so that plotExtents and isInBounds belong to the points on the
    // screen.
    measurePlaced(placed);
    drawPlacedPattern(picture, placed, look);
}

void placementBox::plotMarginBox(platform::Picture& picture, int colour, int drawWidth) const {
    if (isEmpty || !hasMargins()) return;
    // The drawing closes the outline itself, so the points go in without the first one repeated.
    PointListUtils::plotPointArray(picture, makeMarginBox(),
                                   {.colour = colour, .drawWidth = drawWidth, .close = true});
}

void placementBox::plotPlaceBox(platform::Picture& picture, float radius, std::string_view method,
                                bool ringsSelectedNode) const {
    // -1 stands for no node, so none is ringed.
    placementPoints.plotBorder(picture, radius, method, fillMethod, getEndPointMarks(),
                               ringsSelectedNode ? selectedNode() : -1);
}
