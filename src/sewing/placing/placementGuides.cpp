/*
 * Draws the guides of a placement: first the dot at the highlighted point, then the outline or
 * border that suits the job or method. The virtual longarm job is asked for before the method, so
 * it overrides whatever method is set. Methods without a branch of their own go through drawShape,
 * which takes the outline from the shared PlacementPoints. Nothing is stored here; each call reads
 * points, zone, border and settings as they stand.
 */
#include "sewing/placing/placementGuides.h"

#include "geometry/paths/pointListDrawing.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/shaped/guides.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/RotatePlacing.h"
#include "sewing/placing/ZonePlacing.h"
#include "zones/model/ZoneSettings.h"

#include <optional>

using platform::Picture;

namespace placementGuides {

namespace {

bool isZoneByCentre() {
    return ZoneSettings::state.placementMode == "CENTER";
}

/// The corner at which a zone is anchored: 1 left, 2 right.
int anchorOfZone(int otherwise) {
    const std::string& step = SewParameters::shared().fillMethod;
    // In centre mode the answer is 1 for every step. Otherwise these two steps give 2, the
    // left-hand ones 1, and a step named in neither list leaves it to the caller's number.
    if (step == "Down Right Side" || step == "Next Left") return isZoneByCentre() ? 1 : 2;
    const bool isLeft = step == "Down Left Side" || step == "Top Left" || step.starts_with("Next Right");
    return isLeft || isZoneByCentre() ? 1 : otherwise;
}

/// The inner corner at which a piece of a border is laid down.
std::optional<MyPoint> anchorOfBorder() {
    const auto& envelope = BorderPlacing::shared().placementBorder.envelope();
    if (!envelope) return {};
    // The number depends on which piece the envelope holds: 5 for the whole, 4 for the left, 3 for
    // the right and 2 for any remaining one.
    if (envelope->piece() == BorderPiece::all) return envelope->point(5);
    if (envelope->piece() == BorderPiece::left) return envelope->point(4);
    return envelope->point(envelope->piece() == BorderPiece::right ? 3 : 2);
}

// The methods with a point of their own are answered first; the rest turn the button's number into
// a slot. The three jobs at the top get no highlight at all.
std::optional<MyPoint> highlightPoint(std::string_view method, int button) {
    const int job = activeJob::state.activeJobType;
    if (job == activeJob::placementScreen || job == activeJob::placedBorders ||
        job == activeJob::virtualLongarm)
        return {};
    const PlacementPoints& points = PlacementPoints::shared();
    if (method == "Rotate") return RotatePlacing::shared().placementRotate.getDestPoint();
    if (method == "Zone Border") return anchorOfBorder();
    if (method == "Zone" && isZoneByCentre()) return MyMath::averagePoints(points.slot(1), points.slot(2));
    if (method == "One Point") return points.outline(method).front();
    const int number =
        method == "Zone" ? anchorOfZone(button) : PlacementPoints::slotOfButton(method, button);
    // 0 stands for no button, and a number above the count belongs to a point that is not captured
    // yet. A zone's corners are not counted that way, so its number is exempt from the second
    // test.
    if (number < 1 || (method != "Zone" && number > points.placementPointCount)) return {};
    return points.slot(number);
}

// The size follows the picture's mark unit instead of being a fixed length.
void drawPointBox(Picture& picture, MyPoint point) {
    constexpr double size = 1.2;
    point.plotMe(picture, plotColours::guide, "square", MyMath::toSingle(size * markUnit(picture)), true);
}

void drawMultiPoints(Picture& picture, std::span<const MyPoint> outline) {
    if (outline.empty()) return;
    PointListUtils::plotPointArray(picture, outline, {.colour = plotColours::guide});
    const bool isLine = outline.size() > 1;
    // A lone point has no line to show where it is and gets the bigger dot, 2.5 instead of 1.
    drawEndPoint(picture, outline.front(), plotColours::guide, isLine ? 1 : 2.5, isLine);
}

// "Multi-Point" has its own drawing and "Poly" gets none. For the others the outline is drawn from
// two points on, and the squares come on top of it.
void drawShape(Picture& picture, std::string_view method) {
    const PlacementPoints& points = PlacementPoints::shared();
    const std::vector<MyPoint> outline = points.outline(method);
    if (method == "Multi-Point") return drawMultiPoints(picture, outline);
    if (method == "Poly") return;
    if (outline.size() > 1) guides::drawOutline(picture, outline, plotColours::guide);
    std::vector<MyPoint> captured = outline;
    // The outline of a block has more corners than were captured. Squares go only on the slots
    // that the quilter sets: 1 and 3 here, and 1, 3 and 4 for a tilted block.
    if (method == "Block") captured = {points.slot(1), points.slot(3)};
    if (method == "Tilted Block") captured = {points.slot(1), points.slot(3), points.slot(4)};
    for (const MyPoint& point : captured)
        drawPointBox(picture, point);
}

}  // namespace

void drawPlacementLines(Picture& picture, std::string_view method, int hilitePoint, bool drawLabels) {
    // Comes before the guides, so that their lines and squares stay visible over the dot.
    if (const auto point = highlightPoint(method, hilitePoint))
        drawEndPoint(picture, *point, plotColours::highlight, method == "One Point" ? 2.5 : 2, true);
    if (activeJob::state.activeJobType == activeJob::virtualLongarm) {
        guides::drawOutline(picture, PlacementPoints::shared().corners(), plotColours::guide);
        drawPointBox(picture, PlacementPoints::shared().slot(1));
    } else if (method == "Brevant") {
        PointListUtils::plotPointList(picture, handOver::state.placedBoxCoords,
                                      {.colour = plotColours::guide, .close = true});
    } else if (method == "Borders") {
        drawPlacedBC(picture, readPlacedBorderPoints());
    } else if (method == "Zone") {
        const PlacementZone& zone = ZonePlacing::shared().placementZone;
        zone.drawZoneBorder(picture, plotColours::guide);
        if (drawLabels)
            zone.drawCornerLabels(picture, anchorOfZone(hilitePoint), ZoneSettings::state.placementMode);
    } else if (method == "Zone Border") {
        BorderPlacing::shared().placementBorder.plotEnv(picture);
    } else {
        drawShape(picture, method);
    }
}

void drawPlacedBC(Picture& picture, std::span<const MyPoint> points) {
    // Pairs of point numbers counted from 1, hence the - 1 below: {2, 8} joins points[1] and
    // points[7]. As 8 is the highest number, a shorter list draws nothing.
    constexpr std::size_t edges[][2] = {{1, 2}, {2, 8}, {1, 5}, {3, 4}, {3, 7}, {4, 6}};
    if (points.size() < 8) return;
    for (const auto& [from, to] : edges)
        picture.drawLine(points[from - 1].x, points[from - 1].y, points[to - 1].x, points[to - 1].y,
                         plotColours::guide);
}

}  // namespace placementGuides
