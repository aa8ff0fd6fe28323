/*
 * Chooses an outline by job and placement method, loads it with the current stitches into the
 * FabricCompensation, and sends the bent result through PlacedStitches to be cut. The outline last
 * started with and a fingerprint of "b" are kept, so that a later change of placement can be
 * noticed and the adjustments carried over if the outline is still the same. fabCompStart() has to
 * come before fabCompLoadPattern(), since the pattern is transformed as soon as it is loaded.
 */
#include "sewing/placing/FabricPlacing.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "geometry/lines/intersections.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/plot/plotObject.h"
#include "platform/paths.h"
#include "platform/picture.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/ZonePlacing.h"

#include <algorithm>

namespace {

/// The corners of the safe area, an inch farther out.
std::vector<MyPoint> surroundingBox() {
    // A safe area of 20 by 10 gives right 21 and bottom 11, so the box runs from (-1, -1) to (21,
    // 11).
    const float right = sewingValues::state.safeAreaWidth + 1;
    const float bottom = sewingValues::state.safeAreaHeight + 1;
    return {{-1, -1}, {right, -1}, {right, bottom}, {-1, bottom}};
}

}  // namespace

void FabricPlacing::readFabCompResolution() {
    const std::string path = platform::installFolder() + R"(supt\auxfiles\fapCompResolution.txt)";
    const std::string value = xmiUtils::getTag(fileManager::readTextFile(path), "POINTSPERINCH");
    // The text must match exactly; "0", "5" or a missing tag gives 1 and rewrites the file. The
    // value becomes a divisor in fabCompStart(), so zero must not come out of here.
    const bool isValid = value == "1" || value == "2" || value == "3" || value == "4";
    fabCompPointsPerInch = isValid ? numbers::toInt(value) : 1;
    if (!isValid) fileManager::writeTextFile(path, xmiUtils::makeTag("1", "POINTSPERINCH"));
}

// The outline

FabricPlacing::Outline FabricPlacing::fabCompInit() {
    const PlacementPoints& points = PlacementPoints::shared();
    const std::string& method = SewParameters::shared().placementMethod;
    const int job = activeJob::state.activeJobType;
    if (method == "Tilted Block" || method == "Triangle") return {points.outline(method)};
    // Slots are numbered from 1, and those that hold no place are skipped, so fewer corners than
    // this count may result.
    const int count = job == 0 || job == activeJob::virtualLongarm ? 4 : points.placementPointCount;
    Outline result;
    for (int number = 1; number <= count; ++number)
        if (isPlace(points.slot(number))) result.corners.push_back(points.slot(number));
    if (result.corners.size() >= 3) return result;

    // A pantograph may be placed by one point or two, which enclose nothing.
    const sectionInfo& box = plotObject::shared().aryB.info;
    // The box around the placed pattern stands in as the outline, clockwise from the corner with
    // the smallest x and y.
    return {{{box.xMin, box.yMin}, {box.xMax, box.yMin}, {box.xMax, box.yMax}, {box.xMin, box.yMax}}};
}

FabricPlacing::Outline FabricPlacing::fabCompInitZone() {
    auto corners = ZonePlacing::shared().placementZone.placedCorners();
    // The last two corners are held to the safe area: with a height of 10, a lower corner at 12
    // moves up to 10 and one at 9 stays.
    for (MyPoint& lowerCorner : std::span(corners).last<2>())
        lowerCorner.y = std::min(lowerCorner.y, sewingValues::state.safeAreaHeight);
    return {{corners.begin(), corners.end()}, surroundingBox(), "borders next"};
}

FabricPlacing::Outline FabricPlacing::fabCompInitBC(std::span<const MyPoint> border) {
    if (border.empty()) return {};
    Outline result{{}, surroundingBox(), "borders", "2,6"};
    // Border points count from 1, but the crossings below index this new order from 0: at[4] is
    // border point 3 and at[7] is border point 5.
    for (const int number : {1, 2, 8, 7, 3, 4, 6, 5})
        result.corners.push_back(border[number - 1]);
    // Where the inner sides would meet the outer ones, each by two corners on it.
    constexpr int crossings[][4] = {{4, 5, 7, 0}, {6, 5, 0, 1}, {3, 4, 0, 1}, {5, 4, 1, 2}};
    const auto& at = result.corners;
    // The first entry, {4, 5, 7, 0}, crosses the line through border points 3 and 4 with the line
    // through 5 and 1.
    for (const auto& [a, b, c, d] : crossings)
        result.fixedPoints.push_back(MyMath::getLineIntersectionPoints(at[a], at[b], at[c], at[d]).point);
    return result;
}

FabricPlacing::Outline FabricPlacing::fabCompInitZoneBorders() {
    const auto& envelope = BorderPlacing::shared().placementBorder.envelope();
    if (!envelope) return {};
    // Only the fixed points, the type and the hidden sections differ between the pieces; the
    // numbers in `fixed` are indices of the envelope's own points.
    const auto piece = [&](std::initializer_list<int> fixed, const char* type, const char* legEnds) {
        Outline result{envelope->outline(), surroundingBox(), type, legEnds};
        for (const int index : fixed)
            result.fixedPoints.push_back(envelope->point(index));
        return result;
    };
    if (envelope->piece() == BorderPiece::all) return piece({4, 1, 2, 7}, "borders", "2,6");
    if (envelope->piece() == BorderPiece::left) return piece({3, 1}, "borders left", "4");
    if (envelope->piece() == BorderPiece::right) return piece({5, 1}, "borders right", "2");
    // Without fixed points fabCompStart() takes the simpler loading, which passes on neither type
    // nor hidden sections.
    return piece({}, "borders next", "");
}

FabricPlacing::Outline FabricPlacing::outlineOfJob() {
    // The job is asked before the method, so the method "Zone" has no say in a placed border or a
    // border zone job.
    if (activeJob::state.activeJobType == activeJob::placedBorders)
        return fabCompInitBC(readPlacedBorderPoints());
    if (TsUtilities::isBorderZoneJob()) return fabCompInitZoneBorders();
    return SewParameters::shared().placementMethod == "Zone" ? fabCompInitZone() : fabCompInit();
}

void FabricPlacing::fabCompStart() {
    // Points per inch become a distance: 4 gives a spacing of 0.25.
    const float spacing = 1.0F / static_cast<float>(fabCompPointsPerInch);
    outline = outlineOfJob();
    if (outline.fixedPoints.empty()) {
        fabricCompensation.loadBorderArray(outline.corners, spacing);
    } else {
        fabricCompensation.loadBorder(outline.corners, outline.fixedPoints, spacing, outline.patternType);
        fabricCompensation.setHideSegs(outline.hiddenSections);
    }
    fabricCompensation.selectMajorBorder(0);
}

// The pattern

void FabricPlacing::fabCompLoadPattern() {
    // The fingerprint is of "b" and not of the stitches, because the compensation cuts the
    // stitches anew itself, while "b" stays as it was placed.
    placedPattern = fingerprintOf(plotObject::shared().aryB.lines);
    fabricCompensation.loadPatternSegments(plotObject::shared().stitchAry.lines);
    fabricCompensation.transformPattern();
}

void FabricPlacing::fabCompPlotBorder(platform::Picture& picture, bool plotSelected) const {
    if (plotSelected) picture.cls();
    fabricCompensation.plotAll(picture, plotSelected);
}

void FabricPlacing::fabCompGetCompensation() const {
    plotObject& plot = plotObject::shared();
    // While clipping regions are in force, "c" holds what they have left.
    SegmentArray aside;
    // Writing to "c" while regions are in force would destroy what PlacedStitches::cut() sews
    // from.
    SegmentArray& bent = plot.noctenStitches.empty() ? plot.aryC : aside;
    bent.lines = fabricCompensation.getCompensation();
    bent.analyzeSections();
    PlacedStitches::shared().cutFrom(bent);
}

void FabricPlacing::fabCompAccept() const {
    // This has to come first: it empties the border text that is set next, and it drops the
    // clipping, so that the bent pattern then goes to "c".
    PlacementManager::clearPostPlacementFlags();
    PlacementManager::state.fabricCompensationBorder = getFabCmpBorder();
    fabCompGetCompensation();
}

bool FabricPlacing::isBehindPlacement() const {
    return placedPattern != fingerprintOf(plotObject::shared().aryB.lines);
}

bool FabricPlacing::followPlacement() {
    // Adjustments hold only for the outline they were made on. Corners, fixed points, type and
    // hidden sections must all be equal, or nothing is touched.
    if (outline != outlineOfJob()) return false;
    // Put aside before fabCompStart(), which loads a border without adjustments. If they cannot be
    // restored, the new outline and pattern stay loaded without them.
    fabricCompensation.fabCompPreserve();
    fabCompStart();
    fabCompLoadPattern();
    if (!fabricCompensation.fabCompRestore()) return false;
    fabCompTransform();
    return true;
}
