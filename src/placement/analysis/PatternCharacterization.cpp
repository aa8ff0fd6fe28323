/*
 * Turns the raw points of a pattern into what placement asks of it: a normalised list, its nature
 * and line type, a shell and, for some closed loops, edge points. loadPattern runs the steps in a
 * fixed order, and they hand on their results through sourceList, normalExtents, start and end.
 * Normalising, turning and the shell go through throughCache, which may take their points from a
 * file's metadata. The const methods then answer from that state, and transform and stretchLine
 * lay a copy elsewhere.
 */
#include "placement/analysis/PatternCharacterization.h"

#include "core/asking/progressTexts.h"
#include "core/program/developerSettings.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/paths/pointListReduction.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/tiles/tileSections.h"
#include "pattern/metadata/MetaData.h"
#include "placement/analysis/placementShell.h"

#include <algorithm>

using namespace MyMath;

namespace {

using Points = std::vector<MyPoint>;

// Gaps are measured in the normalised pattern, whose longer side is 1. If that side was 200, a gap
// of 1 becomes 0.005 and is closed, one of 10 becomes 0.05 and is semi-closed.
constexpr float closedGap = 0.01F;
constexpr float semiClosedGap = 0.1F;
constexpr float flat = 0.00001F;

// While the store is off, no text is made for it.
bool isCached(std::string_view file) {
    return !file.empty() && MetaData::state.metaDataEnabled;
}

// Takes the points from the file's metadata; or has them worked out, and leaves them there.
template <typename Compute>
void throughCache(std::string_view file, std::string_view key, Points& points, Compute&& compute) {
    if (!isCached(file)) return compute();
    Points stored = PointListUtils::pointListToArray(MetaData::getMeta(file, key));
    trimPattern(stored);
    if (stored.size() >= 2) {
        points = std::move(stored);
        return;
    }
    // compute has to leave its result in points, for that is what is saved below. Fewer than two
    // stored points count as none.
    compute();
    MetaData::saveMeta(file, key, PointListUtils::pointArrayToList(points));
}

}  // namespace

std::string_view wordFor(PatternNature nature) {
    constexpr std::string_view words[] = {"EMPTY", "CLOSED", "SEMICLOSED", "OPEN"};
    return words[static_cast<int>(nature)];
}

std::string_view wordFor(PatternType type) {
    constexpr std::string_view words[] = {"STANDARD", "HLINE", "VLINE", "UDIAG", "DDIAG"};
    return words[static_cast<int>(type)];
}

void trimPattern(std::vector<MyPoint>& points) {
    // Missing points go first, since one behind a trailing break would stop the loop below too
    // early. Inner breaks stay: break, A, break, B, break becomes A, break, B.
    std::erase_if(points, [](MyPoint point) { return !isPlace(point) && !isPenUp(point); });
    while (!points.empty() && isPenUp(points.back()))
        points.pop_back();
    points.erase(points.begin(), std::ranges::find_if(points, isPlace));
}

// The analysis

void PatternCharacterization::loadPattern(std::vector<MyPoint> points, bool doClosedLoopEdges,
                                          std::string_view cachedAs) {
    *this = {};
    sourceList = std::move(points);
    trimPattern(sourceList);
    if (sourceList.empty()) return;
    // It gets its size later: what is a small trim now may be a long line then.
    PointListUtils::closeSmallBreaks(sourceList, 0);
    originalExtents.getFromPointAry(sourceList);
    // With all points in one place there is no side for normalizePoints to divide by. The nature
    // stays empty, and the shell gets the one point that stretchLine needs.
    if (getOriginalSize() == MyPoint{}) {
        shrinkWrapList = {sourceList.front()};
        patternType = PatternType::vLine;
        return;
    }

    // The gap limits and the simplification count on normalised points, and the nature decides
    // whether the list may be turned. Edges come last, because finding them can rewrite
    // sourceList.
    normalizePoints(cachedAs);
    simplifySource();
    classifyNature();
    orientLeftToRight(cachedAs);
    makePlacementShell(cachedAs);
    if (doClosedLoopEdges) findEdges();
}

void PatternCharacterization::normalizePoints(std::string_view cachedAs) {
    Utils::showTransferStatus("Normalizing Pattern Points..");
    const auto [minX, minY, maxX, maxY] = originalExtents.GetExtents();
    // The longer side becomes 1: a pattern from (0, 0) to (200, 100) gets scale 0.005 and middle
    // (100, 50), so its corners land on (-0.5, -0.25) and (0.5, 0.25).
    const double scale = 1 / std::max(double{maxX} - minX, double{maxY} - minY);
    const double middleX = (double{minX} + maxX) / 2;
    const double middleY = (double{minY} + maxY) / 2;
    const auto normal = [=](MyPoint point) {
        return toPoint((point.x - middleX) * scale, (point.y - middleY) * scale);
    };
    // Set outside the cached step, so that the extents are there even when the points come from
    // metadata.
    normalExtents.getFromPointAry({normal({minX, minY}), normal({maxX, maxY})});
    throughCache(cachedAs, "NORMALLIST", sourceList, [&] {
        for (MyPoint& point : sourceList)
            if (isPlace(point)) point = normal(point);
        if (!isCached(cachedAs)) return;
        MetaData::saveMeta(cachedAs, "ORIGINALEXTENTS",
                           originalExtents.minPoint() + ',' + originalExtents.maxPoint());
    });
}

void PatternCharacterization::simplifySource() {
    Utils::showTransferStatus("Removing Redundancies..");
    reduction = 1;
    if (sourceList.size() <= 2 || getNormalDims() == MyPoint{}) return;
    // It may be laid lengthwise or turned upright.
    const auto [areaAcross, areaAlong] =
        std::minmax({sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight});
    const auto [across, along] = std::minmax({myWidth(), myHeight()});
    // Picks the smaller of the two scales, and does not divide by a shorter side of 0. For a
    // pattern of 1 by 0.5 in an area of 100 by 20, 50 > 20 chooses 20 / 0.5 = 40 over 100 / 1.
    const double largest = across * areaAlong > along * areaAcross ? areaAcross / across : areaAlong / along;
    if (!(largest > 0)) return;

    const auto linesBefore = static_cast<float>(sourceList.size() - 1);
    // At the largest scale this value is 1 / 0.8 = 1.25 units of the safe area; for a scale of 40
    // it is 0.03125 here.
    sourceList = PointListUtils::reducePath(sourceList, toSingle(1 / (0.8 * largest)));
    reduction = static_cast<float>(sourceList.size() - 1) / linesBefore;
}

void PatternCharacterization::classifyNature() {
    const auto drawn = ends();
    // These keep the direction of drawing: orientLeftToRight turns only the list, so ends() may
    // tell the two the other way round later.
    start = drawn.start;
    end = drawn.end;
    const float gap = endPointLength();
    patternNature = gap < closedGap       ? PatternNature::closed
                    : gap < semiClosedGap ? PatternNature::semiClosed
                                          : PatternNature::open;
}

void PatternCharacterization::orientLeftToRight(std::string_view cachedAs) {
    if (patternNature == PatternNature::closed || start.x <= end.x) return;
    throughCache(cachedAs, "NORMALREVERSE", sourceList, [this] { std::ranges::reverse(sourceList); });
}

void PatternCharacterization::makePlacementShell(std::string_view cachedAs) {
    Utils::showTransferStatus("Creating Placement Shell..");
    throughCache(cachedAs, "SHRINKWRAP", shrinkWrapList, [&] {
        shrinkWrapList = placementShell::shellOf(sourceList);
        if (isCached(cachedAs))
            MetaData::saveMeta(cachedAs, "SHRINKWRAPSIZE", numbers::toText(convexHullSidesCount()));
    });
    // More than two shell points leave the type standard. Flat sides are tested before the slope,
    // and (-0.5, 0.3) to (0.5, -0.3) is an upward diagonal, as y falls.
    if (shrinkWrapList.size() > 2) return;
    const bool rises = shrinkWrapList.front().y > shrinkWrapList.back().y;
    patternType = myWidth() < flat    ? PatternType::vLine
                  : myHeight() < flat ? PatternType::hLine
                  : rises             ? PatternType::upDiagonal
                                      : PatternType::downDiagonal;
}

void PatternCharacterization::findEdges() {
    rlAlignment = alignmentOf(start.y, end.y);
    if (!developerSettings::state.developmentMode || patternNature != PatternNature::closed ||
        internalBreaks())
        return;
    // On success sourceList begins at the left edge point and may have gained points, while start
    // and end keep their former values.
    edges = getEdgeIntersects(sourceList, normalExtents);
    if (!edges) return;
    const auto& [left, top, right, bottom] = edges->edgePointList;
    rlAlignment = alignmentOf(left.y, right.y);
    tbAlignment = alignmentOf(top.x, bottom.x);
}

// What it has found

bool PatternCharacterization::internalBreaks() const {
    return !isOneLine(sourceList);
}

std::string PatternCharacterization::getCharacteristics() const {
    using xmiUtils::makeTag;
    return text::join({makeTag(wordFor(patternNature), "NATURE"), makeTag(wordFor(patternType), "TYPE"),
                       makeTag(edges ? edges->winding : "", "WINDING"), makeTag(rlAlignment, "RLALIGNMENT"),
                       makeTag(tbAlignment, "TBALIGNMENT")},
                      text::lineEnd);
}

ExtentsTracker::EndPoints PatternCharacterization::ends() const {
    return patternEnds(sourceList);
}

float PatternCharacterization::getStartPointXratio() const {
    // Asks ends() and not the stored start, so that it follows the list after it has been turned.
    return sourceList.empty() ? 0 : shareOfWidth(ends().start.x - normalExtents.minX());
}

float PatternCharacterization::getEndPointXratio() const {
    return sourceList.empty() ? 0 : shareOfWidth(ends().end.x - normalExtents.minX());
}

float PatternCharacterization::getEndToEndXratio() const {
    return shareOfWidth(endPointLength());
}

std::optional<IndexRange> PatternCharacterization::getIndices(std::string_view half) const {
    return edges ? edges->getIndices(half) : std::nullopt;
}

MyPoint PatternCharacterization::getOriginalSize() const {
    const auto [minX, minY, maxX, maxY] = originalExtents.GetExtents();
    return VSub({maxX, maxY}, {minX, minY});
}

float PatternCharacterization::endPointLength() const {
    return toSingle(distancePoints(start, end));
}

float PatternCharacterization::endPointAngle() const {
    return toSingle(getAnglePoints(start, end));
}

std::vector<MyPoint> PatternCharacterization::transform(const std::array<MyPoint, 4>& box) const {
    const auto fraction = [](float place, float side) {
        // Counts from the middle, so it needs a pattern centred on the origin: with height 0.5, y
        // 0.25 becomes 1. A side of 0 gives 0.5 instead of a division by zero.
        return 0.5 + (side == 0 ? 0 : double{place} / side);
    };
    Points points = sourceList;
    for (MyPoint& point : points)
        if (isPlace(point)) point = toPoint(fraction(point.x, myWidth()), fraction(point.y, myHeight()));
    PointListUtils::mapSectionToQuad(points, box);
    return points;
}

std::vector<MyPoint> PatternCharacterization::stretchLine(MyPoint from, MyPoint to) const {
    if (sourceList.empty()) return {};
    MyPoint first = shrinkWrapList.front();
    MyPoint last = shrinkWrapList.back();
    // The shell may run against the list, so its ends are swapped when the list begins nearer the
    // last one.
    if (distancePoints(sourceList.front(), last) < distancePoints(sourceList.front(), first))
        first.swap(last);
    const double length = distancePoints(first, last);
    Points points = sourceList;
    for (MyPoint& point : points) {
        // A place keeps its share of the length: 0.25 along a line of length 1, laid from (0, 0)
        // to (8, 0), comes to (2, 0).
        if (isPlace(point))
            point = moved(from, between(from, to), length == 0 ? 0 : distancePoints(first, point) / length);
    }
    return points;
}
