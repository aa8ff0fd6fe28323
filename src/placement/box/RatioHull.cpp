/*
 * Keeps a pattern as two layers of radials, so that placing it means mapping twice: the placed
 * corners give the shell, and the shell gives the pattern. Loading fills the pattern's layer and
 * the starting size. Edits only store size, flips and degrees; makeEnvelope then lays out the
 * shell again and rebuilds the other layer. The placing methods are const and read both layers, so
 * they show an edit only after makeEnvelope has run. An empty pattern leaves hullPoints empty, on
 * which the later loading steps return early.
 */
#include "placement/box/RatioHull.h"

#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/transform.h"
#include "geometry/shapes/Polygon.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/box/patternToPlace.h"
#include "ui/launchers.h"

#include <algorithm>

namespace {

// A pattern with a longer diagonal is stored in other units than inches: nobody expects it at that size.
constexpr double largestInInches = 200;
constexpr float smallestTriangle = 0.1F;  // in square inches
constexpr float leastCover = 0.1F;        // of such a triangle, by the pattern

void listRadials(std::vector<std::string>& lines, std::span<const RadialCoord> radials) {
    int index = 0;
    for (const auto& [side, sideRatio, radialRatio] : radials) {
        std::string& line = lines.emplace_back();
        using numbers::toText;
        // The radial ratio is printed before the side ratio, the reverse of their order in
        // RadialCoord.
        for (const auto& field : {toText(index++), toText(side), toText(radialRatio), toText(sideRatio)})
            line += Utils::padString(field, 15, 0, " ");
    }
}

}  // namespace

// Loading

void RatioHull::init(std::vector<MyPoint> points, const Sizing& sizing, bool doClosedLoopEdges,
                     std::string_view cachedAs) {
    // Each step reads what the ones before it left: the radials need the shell and the normal
    // extents, and the shortened hulls need the size that makeRadialCoordProg sets.
    mpcLoadPattern(std::move(points), doClosedLoopEdges, cachedAs);
    Utils::showTransferStatus("Scaling Pattern Ratios..");
    mpcGetConvexHull();
    mpcNormalizePoints(false);
    makeRadialCoordProg(sizing);
    mpcMakeShortestHull();
}

void RatioHull::mpcLoadPattern(std::vector<MyPoint> points, bool doClosedLoopEdges,
                               std::string_view cachedAs) {
    // Starting from a fresh object drops everything that belongs to the old pattern, edits and
    // envelope included. Only the triangle mode and the envelope command outlive a load, so
    // reMakeEnvelope can ask for the same shape around the new pattern. A new member that should
    // survive has to be copied here too.
    RatioHull fresh;
    fresh.triangleMode = triangleMode;
    fresh.envelopeCmd = envelopeCmd;
    *this = std::move(fresh);
    characterization.loadPattern(std::move(points), doClosedLoopEdges, cachedAs);
}

void RatioHull::mpcGetConvexHull() {
    if (characterization.nature() != PatternNature::empty) hullPoints = characterization.getConvexHullArray();
}

// The extents are fetched anew from the characterization, so repeated calls do not swap the ends
// back and forth: the result depends on `reverse` alone.
void RatioHull::mpcNormalizePoints(bool reverse) {
    isReversed = reverse;
    if (hullPoints.empty()) return;
    auto [start, end] = characterization.ends();
    if (reverse) start.swap(end);
    normalExtents = characterization.GetExtents();
    normalExtents.setEndPoints(start.x, start.y, end.x, end.y);
}

void RatioHull::makeRadialCoordProg(const Sizing& sizing) {
    if (hullPoints.empty()) return;
    patternRadials = makeRadials(hullPoints, characterization.getNormalSourceList());
    // The source list stays in its drawn order and only the radials are reversed. The end radials
    // need no such step, because normalExtents already holds its ends swapped.
    if (isReversed) std::ranges::reverse(patternRadials);
    endRadials =
        makeRadials(hullPoints, std::array{normalExtents.getStartPoint(), normalExtents.getEndPoint()});
    // The old envelope was fitted to the former size and rotation. With no corners left here,
    // placeHull refuses a placed envelope until makeEnvelope has run again.
    shapePoints.clear();
    hullRadials.clear();
    sizeForArea(sizing);
    initSize = size;
    flips = {1, 1};
    degrees = 0;
}

// A handed-over placement decides the size before anything else. Next comes the pattern's own size
// if it fits the area, and last a size scaled from the area.
void RatioHull::sizeForArea(const Sizing& sizing) {
    if (const auto& place = patternToPlace::state.handOverPlacement) {
        size = {place->getSides().width, place->getSides().height};
        return;
    }
    if (!sizing.forceFit) {
        size = characterization.getOriginalSize();
        if (size.x <= sizing.xArea && size.y <= sizing.yArea) return;
        if (MyMath::distancePoints({}, size) < largestInInches)
            TsUtilities::tsMessageBox("FILE:Pattern Re-sized", "", "OK");
    }
    const auto [width, height] = characterization.getNormalDims();
    // With an area of 100 by 20 and a fraction of 0.5, a pattern of 4 by 1 becomes 40 by 10. One
    // of 12 by 1 would be 120 wide at that height, more than the whole area, so it goes by width
    // and becomes 50 by about 4.17. Testing for a height of 0 first keeps a level line out of the
    // division by height.
    const float tall = sizing.yArea * sizing.fraction;
    const bool goesByWidth = height == 0 || width * tall > sizing.xArea * height;
    const double scale = goesByWidth ? sizing.xArea * sizing.fraction / width : tall / height;
    size = MyMath::toPoint(width * scale, height * scale);
}

// Has to follow makeRadialCoordProg, which has just set the size and cleared flips and rotation.
// After an edit it would record a flipped or turned shell. makeEnvelope does not refresh this
// list.
void RatioHull::mpcMakeShortestHull() {
    transformHull();
    shortenedHulls.makeShortestHullList(transHullPoints);
}

// Size, flips and rotation

void RatioHull::setEditParm(std::string_view command, std::string_view value) {
    if (command == "HFLIP" || command == "VFLIP") {
        float& flip = command == "HFLIP" ? flips.x : flips.y;
        if (value == "FLIP") flip = -flip;
        if (value == "RESET") flip = 1;
    } else if (command == "FLIPRESET") {
        flips = {1, 1};
    } else if (command == "SETSIZE") {
        MyPoint asked;
        asked.toObject(value);
        // A size that isPlace refuses is dropped, and the former one stays.
        if (isPlace(asked)) size = asked;
    } else if (command == "ROTATE" || command == "ROTATEINCR") {
        // Only the exact text "0" resets. After "15" and "15" the rotation is 30, and "0" then
        // brings it back to 0.
        degrees = value == "0" ? 0 : degrees + numbers::toFloat(value);
    } else if (command == "ROTATESET") {
        degrees = numbers::toFloat(value);
    }
}

// Only the answer is rounded; `degrees` keeps its full value, so small increments are not lost
// between calls.
float RatioHull::getRotate() const {
    return MyMath::toSingle(numbers::roundTo(degrees, 1));
}

// Works from hullPoints each time, so edits do not pile up on an already transformed shell.
// Scaling comes before turning, because the size is meant along the pattern's own axes. A side
// without extent takes the factor 1 instead of a division by zero.
void RatioHull::transformHull() {
    transHullPoints = hullPoints;
    if (hullPoints.empty()) return;
    const double scaleX = normalExtents.getWidth() == 0 ? 1 : size.x / normalExtents.getSides().width;
    const double scaleY = normalExtents.getHeight() == 0 ? 1 : size.y / normalExtents.getSides().height;
    transform steps;
    steps.resetTransform();
    steps.SetScaleMatrix(scaleX * flips.x, scaleY * flips.y);
    steps.SetRotateMatrixDeg(degrees);
    steps.transformPoints(transHullPoints);

    const auto turned = ExtentsTracker::of(transHullPoints);
    // Brings the turned shell back to the height asked for. A rectangle of 4 by 2 turned by 90
    // degrees is 2 by 4; the factor 2 / 4 makes it 1 by 2.
    double scale = turned.getHeight() != 0  ? size.y / turned.getSides().height
                   : turned.getWidth() != 0 ? size.x / turned.getSides().width
                                            : 0;
    // A line that has been turned has no height of its own to keep.
    const bool isFlat =
        turned.getHeight() != 0 ? normalExtents.getHeight() == 0 : normalExtents.getWidth() == 0;
    // A factor of 0 would shrink the shell to a point: a level line of size 4 by 0, turned by 30
    // degrees, is 2 high, and 0 / 2 is 0.
    if (scale == 0 || isFlat) scale = 1;
    steps.resetTransform();
    // Centring on the origin comes first, so that the scaling leaves the middle where it is.
    steps.SetTranslateMatrix(-turned.getCenterPoint().x, -turned.getCenterPoint().y);
    steps.SetScaleMatrix(scale, scale);
    steps.transformPoints(transHullPoints);
}

// The envelope

const std::vector<MyPoint>& RatioHull::makeEnvelope(std::string_view command) {
    // Stored even when no pattern is loaded, for a later reMakeEnvelope. An empty command stays
    // empty here, though it is fitted as "BLOCK".
    envelopeCmd = command;
    if (patternRadials.empty()) return shapePoints;
    transformHull();
    BoundingBoxes boxes;
    fitShape(boxes, command.empty() ? "BLOCK" : command);
    shapePoints = boxes.getBox();
    // Ties each shell point to the corners in this order, so a placed envelope must list its
    // corners in the same order as shapePoints.
    hullRadials = makeRadials(shapePoints, transHullPoints);
    return shapePoints;
}

void RatioHull::fitShape(BoundingBoxes& boxes, std::string_view command) {
    const bool isTriangle = command == "TRIANGLE";
    const auto hull = ExtentsTracker::of(transHullPoints);
    if (command.find("POWER:") != std::string_view::npos) {
        const int corners = numbers::toInt(command.substr(command.find(':') + 1));
        // The list is indexed by the number of corners less one: "POWER:5" reads entry 4, just as
        // chooseTriangle reads entry 2 for three corners.
        boxes.loadBBox(shortenedHulls.getShortenedHullList(static_cast<std::size_t>(corners) - 1));
    } else if (!isTriangle && hull.getHeight() == 0) {
        boxes.makeHlineBox(transHullPoints);
    } else if (!isTriangle && hull.getWidth() == 0) {
        boxes.makeVLineBox(transHullPoints);
    } else {
        boxes.init(transHullPoints, isTriangle ? chooseTriangle() : BoundingBoxes::makeInitBox(command));
        boxes.centerBoxes(true);
        // What is level is told by the regular shape: around an uneven pattern it loses its own.
        slant = boxes.makeSlantDefinition();
        boxes.wrapPattern();
        return boxes.fitTheBox();
    }
    slant = boxes.makeSlantDefinition();
}

// Any mode but "HULL", the empty one included, becomes "EQ". A line also gets the equilateral
// triangle, since no area can be compared for it.
std::vector<MyPoint> RatioHull::chooseTriangle() {
    if (triangleMode != "HULL") {
        triangleMode = "EQ";
    } else if (!characterization.isLine()) {
        // One that runs the other way round has been turned inside out, and holds nothing. In one that is far
        // too large the pattern would be a dot.
        const auto triangle = shortenedHulls.getShortenedHullList(2);
        const float area = Polygon::polyAreaArray(triangle);
        const float covered =
            Polygon::polyAreaArray(shortenedHulls.getShortenedHullList(hullPoints.size() - 1));
        // The area is signed, so a triangle that runs the wrong way fails the first test. One of 5
        // square inches needs a shell of at least 0.5; with 0.4 it is refused.
        if (area > smallestTriangle && covered >= leastCover * area)
            return {triangle.begin(), triangle.end()};
        // Writing the mode back means that the next envelope goes straight to the equilateral
        // triangle, without showing the message again.
        triangleMode = "EQ";
        TsUtilities::tsMessageBox(
            "", "This pattern only works with the equilateral triangle placement method.", "OK");
    }
    return BoundingBoxes::makeInitBox("TRIEB");
}

// Placing

std::vector<MyPoint> RatioHull::placeHull(std::span<const MyPoint> placed) const {
    // hullRadials name sides of shapePoints, so another number of corners cannot be mapped.
    if (placed.size() != shapePoints.size() || !std::ranges::all_of(placed, isPlace)) return {};
    return mapRadials(placed, hullRadials);
}

std::vector<MyPoint> RatioHull::doTransform(std::span<const MyPoint> placed) const {
    return mapRadials(placeHull(placed), patternRadials);
}

std::vector<MyPoint> RatioHull::doTransform(std::span<const MyPoint> placed, IndexRange range) const {
    // Both ends of the range are included, and a start beyond the stop asks for backward order.
    // From 7 to 3, points 3 to 7 are mapped and then reversed, so five points come back with 7
    // first.
    const auto [first, last] = std::minmax(range.start, range.stop);
    if (last >= patternRadials.size()) return {};
    auto points = mapRadials(placeHull(placed), std::span(patternRadials).subspan(first, last - first + 1));
    if (range.start > range.stop) std::ranges::reverse(points);
    return points;
}

std::optional<ExtentsTracker::EndPoints> RatioHull::placeEnds(std::span<const MyPoint> placed) const {
    return placePair(placed, endRadials);
}

// The radials are already in sewing order, reversed if that was asked for, so front and back are
// the first and last points sewn.
std::optional<ExtentsTracker::EndPoints> RatioHull::placeFirstAndLast(std::span<const MyPoint> placed) const {
    if (patternRadials.empty()) return {};
    return placePair(placed, std::array{patternRadials.front(), patternRadials.back()});
}

std::optional<ExtentsTracker::EndPoints> RatioHull::placePair(std::span<const MyPoint> placed,
                                                              std::span<const RadialCoord> pair) const {
    const auto points = mapRadials(placeHull(placed), pair);
    // Anything but two points, as after a refused envelope, counts as no ends at all.
    if (points.size() != 2) return {};
    return ExtentsTracker::EndPoints{points[0], points[1]};
}

// For developers

void RatioHull::plotHulls(platform::Picture& picture, std::span<const MyPoint> placed) const {
    // The shell has to be drawn first, because this call clears the picture; after the envelope it
    // would wipe it out.
    PointListUtils::plotPointArray(
        picture, placeHull(placed),
        {.colour = plotColours::guide, .drawWidth = 2, .close = true, .clear = true});
    PointListUtils::plotPointArray(picture, shapePoints,
                                   {.colour = plotColours::trim, .drawWidth = 2, .close = true});
}

void RatioHull::showRadials() const {
    std::vector<std::string> lines{"Pattern Radials"};
    listRadials(lines, patternRadials);
    lines.insert(lines.end(), {"", "Hull Radials"});
    listRadials(lines, hullRadials);
    Utils::showTextWindow(text::join(lines, text::lineEnd));
}
