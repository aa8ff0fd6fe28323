// How the plot object takes patterns over.
#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "pattern/activeJob.h"
#include "pattern/Flatten.h"
#include "pattern/plot/loadedLines.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"

#include <algorithm>
#include <optional>

namespace {

/// How a pattern is brought into the middle of the safe area.
struct Fit {
    // Applied once the centre lies on the origin.
    double scale = 1;
    // In the pattern's own coordinates, before any scaling.
    MyPoint centre;
};

// None for a pattern without width and height.
std::optional<Fit> getPointsFit(const std::vector<MyPoint>& points) {
    constexpr double share = 0.6;
    const auto extents = ExtentsTracker::of(points);
    const auto [width, height] = extents.getSides();
    // Asks for a positive side instead of refusing zeros, so sides that are both not a number are
    // turned away as well.
    if (!(width > 0 || height > 0)) return {};
    const auto& sewing = sewingValues::state;
    // A side of 0 makes its factor infinite, but that factor is not the one chosen below.
    const double byWidth = share * sewing.safeAreaWidth / width;
    const double byHeight = share * sewing.safeAreaHeight / height;
    // The height decides unless the pattern would then be wider than the whole area. In an area of
    // 100 by 20, a pattern of 10 by 10 gets 0.6 * 20 / 10 = 1.2. One of 100 by 10 would become 120
    // wide, so it gets 0.6 * 100 / 100 = 0.6.
    const bool isTooWide = height == 0 || width * byHeight > sewing.safeAreaWidth;
    return Fit{isTooWide ? byWidth : byHeight, extents.getCenterPoint()};
}

}  // namespace

// The loaders end here once the lines of "a" are in place: sections and the flat line count must
// follow the lines, or later steps work with those of the pattern before.
void plotObject::patternLoaded() {
    aryA.analyzeSections();
    Flatten::state.flatLineCount = aryA.count();
}

void plotObject::loadArray() {
    const auto& flatLines = Flatten::state.flatLines;
    const auto count = std::min<std::size_t>(flatLines.size(), SegmentArray::mostLines);
    aryA.lines.assign(flatLines.begin(), flatLines.begin() + count);
    // Only the copies lose their colour; the flat lines keep theirs.
    for (PlotLine& line : aryA.lines)
        line.colour = 0;
    patternLoaded();
    setPatternDirFlag();
}

void plotObject::loadPointArray(std::span<const std::string> points) {
    std::vector<MyPoint> path(points.size());
    for (std::size_t i = 0; i < points.size(); ++i)
        path[i].toObject(points[i]);
    // At most one line fewer than there are points, as repeated points and breaks make none.
    aryA.lines = pathToLines(path);
    patternLoaded();
}

void plotObject::loadMyPointArray(std::span<const MyPoint> points) {
    constexpr std::size_t mostPoints = 500'000;
    if (points.size() > mostPoints) {
        TsUtilities::tsMessageBox("", "This design is extremely large and will be limited to 500,000 points.",
                                  "OK");
        // The message only informs. Loading goes on with the first 500,000 points, cut before the
        // copy is made.
        points = points.first(mostPoints);
    }
    // Closing the breaks changes points in place, so it works on a copy and the caller's points
    // stay as they are.
    std::vector<MyPoint> path(points.begin(), points.end());
    PointListUtils::closeSmallBreaks(path, sewingValues::state.GAPTOL);
    aryA.lines = pathToLines(path);
    patternLoaded();
}

void plotObject::loadPointsList(std::string_view name, std::string_view list) {
    SegmentArray* array = find(name);
    // An empty list leaves the array as it was instead of emptying it. Stitches and borders are
    // refused like unknown names.
    if (list.empty() || (array != &aryA && array != &aryB && array != &aryC)) return;
    array->lines = pathToLines(PointListUtils::pointListToArray(list));
    // "b" and "c" need only their sections. A new "a" is a new pattern, so the flat line count and
    // the direction follow too.
    if (array != &aryA) return array->analyzeSections();
    patternLoaded();
    setPatternDirFlag();
}

void plotObject::addAarySegment(const PlotLine& line) {
    // The line goes in as it is, and sections and counts lag behind until finishAary.
    if (aryA.count() < SegmentArray::mostLines) aryA.lines.push_back(line);
}

void plotObject::finishAary() {
    patternLoaded();
}

bool plotObject::loadNonZoneData(std::span<const MyPoint> points) {
    std::vector<MyPoint> path(points.begin(), points.end());
    const auto fit = getPointsFit(path);
    if (!fit) {
        // Emptied before the message, so the earlier pattern is no longer there while the user
        // reads it.
        aryA.lines.clear();
        patternLoaded();
        TsUtilities::tsMessageBox("", "The pattern has no dimensions and will not be loaded.", "OK");
        return false;
    }
    transform steps;
    steps.resetTransform();
    // Scaling is about the origin, so the centre must go there first and to the middle of the area
    // last. With centre (5, 5), scale 1.2 and an area of 100 by 20, the point (10, 10) becomes (5,
    // 5), (6, 6) and then (56, 16). The steps are local, so the placement's own transform is
    // untouched.
    steps.SetTranslateMatrix(-fit->centre.x, -fit->centre.y);
    steps.SetScaleMatrix(fit->scale, fit->scale);
    steps.SetTranslateMatrix(sewingValues::state.safeAreaWidth / 2, sewingValues::state.safeAreaHeight / 2);
    steps.transformPoints(path);
    aryA.lines = pathToLines(path);
    patternLoaded();
    setPatternDirFlag();
    if (patternPlacement == nullptr) return true;
    // A zone method cannot stay in force for a pattern that is no zone. The points are begun anew
    // whichever method applies.
    if (patternPlacement->placementMethod().starts_with("Zone"))
        patternPlacement->setMethods("Four Points", "Stretch");
    patternPlacement->pointsInit();
    return true;
}

std::vector<PlotLine> plotObject::zoneLines(int zoneRow, int zone) const {
    if (designZones == nullptr) return {};
    auto path = designZones->getZoneData(zoneRow, zone, zoneOffsetX, zoneOffsetY);
    PointListUtils::closeSmallBreaks(path, isPatternToPlace() ? 0 : sewingValues::state.GAPTOL);
    return pathToLines(path);
}

void plotObject::loadZoneData(int zoneRow, int zone, float xOffset, float yOffset, bool keepOffsets) {
    if (!keepOffsets) {
        zoneOffsetX = xOffset;
        zoneOffsetY = yOffset;
    }
    if (designZones == nullptr) return;
    // zoneLines reads the offsets from the members, which is why they are set above.
    aryA.lines = zoneLines(zoneRow, zone);
    patternLoaded();
    setPatternDirFlag();
    if (aryA.lines.empty()) {
        // Nothing of the zone before may be sewn here.
        aryB.lines.clear();
        aryB.analyzeSections();
        stitchAry.lines.clear();
        stitchAry.analyzeSections();
    }
    if (TsUtilities::isBorderZoneJob()) {
        designZones->getPlacementMethod(zone);
        if (zonedBorderPlace != nullptr) zonedBorderPlace->ratioizePattern(aryA.lines);
    }
}

void plotObject::loadZoneScreen() {
    if (designZones == nullptr) return;
    // "Zone Border - Top Left.txt"
    const std::string screen = text::replaceAll(designZones->getZoneScreen(), ".txt", "");
    const auto methods = text::split(screen, " - ");
    // The example gives "Zone Border" and "Top Left". A name without the separator has one part
    // and leaves the methods alone.
    if (methods.size() > 1 && patternPlacement != nullptr)
        patternPlacement->setMethods(std::string(methods[0]), std::string(methods[1]));
    designZones->setDefaultZoneLocks();
}

std::string plotObject::openZoneManager() {
    if (designZones == nullptr) return {};
    auto& sewing = sewingValues::state;
    // A height that was reduced is restored before the zones are cut, and the safe area is loaded
    // again so that both agree.
    if (sewing.savedSafeAreaHeight > sewing.safeAreaHeight) {
        sewing.safeAreaHeight = sewing.savedSafeAreaHeight;
        loadArea(0, 0, sewing.safeAreaWidth, sewing.safeAreaHeight);
    }
    std::string zoning = designZones->makeZones();
    if (zoning != "OK") return zoning;
    std::string answer = designZones->showZoneManager(zoneOffsetX, zoneOffsetY);
    // Only the beginning is compared, as the answer may carry more, and the caller gets it whole.
    if (!answer.starts_with("OK")) return answer;
    loadZoneScreen();
    if (patternPlacement != nullptr) {
        patternPlacement->unlockZone();
        patternPlacement->initEndPoints();
    }
    return answer;
}
