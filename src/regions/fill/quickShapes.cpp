/*
 * Makes tiles as four sections that run clockwise from the middle of the left side: to the top,
 * the right, the bottom and back. makeShape draws two of them from arcs and looks up the others by
 * tag in the text of saved shapes. That text is read again on each call, so nothing is kept
 * between calls.
 */
#include "regions/fill/quickShapes.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/curveWeights.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/mathBasics.h"
#include "platform/paths.h"

#include <algorithm>

namespace fill {

namespace {

std::string readSavedShapes() {
    return fileManager::readTextFile(platform::installFolder() + R"(Plugins\FullFill\fullFillSaved.txt)");
}

Path getSplinePoints(const FourPoints& curve, int steps) {
    // The weights are looked up by percent of the curve. With 15 steps the stride is 6, which
    // gives 16 points between the ends; with none it is 100, and only the ends remain.
    const int step = steps > 0 ? std::max(100 / steps, 1) : 100;
    Path points{curve.front()};
    for (int i = step; i < 100; i += step) {
        double x = 0;
        double y = 0;
        for (std::size_t k = 0; k < curve.size(); ++k) {
            x += curve[k].x * curveWeights[i].cubic[k];
            y += curve[k].y * curveWeights[i].cubic[k];
        }
        points.push_back(MyMath::toPoint(numbers::roundTo(x, 3), numbers::roundTo(y, 3)));
    }
    // The ends are added unrounded, so that arcs which share one meet exactly.
    points.push_back(curve.back());
    return points;
}

/// About ten points to the inch.
Path makeQuarterArc(MyPoint start, MyPoint control, MyPoint end) {
    constexpr float handle = 0.55F;
    // The ends are middles of adjoining sides, so their distance in x is the radius.
    const auto length = static_cast<float>(std::abs(end.x - start.x) * MyMath::pi * 0.5);
    return getSplinePoints({start, MyMath::getNewSegmentByPercent(start, control, handle),
                            MyMath::getNewSegmentByPercent(end, control, handle), end},
                           static_cast<int>(10 * length));
}

/// Each quarter bulges out to its corner of the square, or bends in to the centre.
TileSections makeArcs(const std::array<bool, 4>& bulges, float r) {
    // Corner i lies between middles i and i + 1, which is also the order of the flags: left top,
    // right top, right bottom, left bottom.
    const FourPoints middles{{{0, r}, {r, 0}, {2 * r, r}, {r, 2 * r}}};
    const FourPoints corners{{{0, 0}, {2 * r, 0}, {2 * r, 2 * r}, {0, 2 * r}}};
    TileSections tile;
    for (int i = 0; i < 4; ++i)
        tile.push_back(
            makeQuarterArc(middles[i], bulges[i] ? corners[i] : MyPoint{r, r}, middles[(i + 1) % 4]));
    return tile;
}

TileSections getSavedShape(const std::string& tag, float radius) {
    TileSections tile = PointListUtils::splitTile(xmiUtils::getTag(readSavedShapes(), tag));
    // Only a single section is a quarter to be mirrored. The test for an empty one also protects
    // replicateQuadrants, which reads the first and last point.
    if (tile.size() != 1 || tile[0].empty()) return tile;
    for (MyPoint& point : tile[0])
        if (isPlace(point)) point = point.scaled(radius, radius);
    return replicateQuadrants(tile[0]);
}

Path mirrored(Path path, float MyPoint::*coordinate, float axis) {
    for (MyPoint& point : path)
        if (isPlace(point)) point.*coordinate = 2 * axis - point.*coordinate;
    return path;
}

}  // namespace

std::vector<std::string> getShapes() {
    std::vector<std::string> names;
    const std::string tags = xmiUtils::getTagNames(readSavedShapes(), "0");
    for (const std::string_view tag : text::split(tags, ","))
        if (!tag.empty()) names.push_back(text::upperCase(tag.substr(0, 1)) + text::lowerCase(tag.substr(1)));
    names.insert(names.end(), {"Shell", "Core"});
    return names;
}

TileSections makeShape(std::string_view shapeName, float radius) {
    const std::string name = text::upperCase(shapeName);
    // The drawn names are tested first, so a saved shape with the same tag is not reached.
    if (name == "SHELL") return makeArcs({false, false, true, true}, radius);
    if (name == "CORE") return makeArcs({false, true, false, true}, radius);
    return name.empty() ? TileSections() : getSavedShape(name, radius);
}

// Mirroring turns the direction round, so the second and fourth quarters are reversed; the third
// is mirrored twice and is not. A quarter from 0,1 to 1,0 goes on to 2,1, then 1,2 and back to
// 0,1.
TileSections replicateQuadrants(const Path& quarter) {
    const Path beside = mirrored(quarter, &MyPoint::x, quarter.back().x);
    const Path below = mirrored(quarter, &MyPoint::y, quarter.front().y);
    return {quarter,
            {beside.rbegin(), beside.rend()},
            mirrored(beside, &MyPoint::y, quarter.front().y),
            {below.rbegin(), below.rend()}};
}

}  // namespace fill
