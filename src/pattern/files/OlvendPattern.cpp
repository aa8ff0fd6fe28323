/*
 * Keeps the segments as they were read and derives a path of points from them, on which the
 * extents, sizes and plotted lines rest. Placing goes in order: read, setupTransform,
 * transformPrimsInternal, and only then normalizePrims or transformNormalPrims, which use the
 * centre and scale found there. From then on the path is in normal size, until toObject or another
 * reading rebuilds it.
 */
#include "pattern/files/OlvendPattern.h"

#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/patternPath.h"

#include <algorithm>
#include <utility>

namespace {

// The order counts: scaling and turning go about the origin, and the move comes last so that it is
// not scaled. With scale 2, no turn and a move of 10, x = 1 lands at 12, not at 22.
transform movedLast(float dx, float dy, float scaleX, float scaleY, float degrees) {
    transform result;
    result.resetTransform();
    result.SetScaleMatrix(scaleX, scaleY);
    result.SetRotateMatrixDeg(degrees);
    result.SetTranslateMatrix(dx, dy);
    return result;
}

void moveBy(const transform& change, std::span<Segment> segments) {
    for (Segment& segment : segments) {
        change.transformPoint(segment.Vx1, segment.Vy1);
        change.transformPoint(segment.Vx2, segment.Vy2);
        change.transformPoint(segment.Hx1, segment.Hy1);
        change.transformPoint(segment.Hx2, segment.Hy2);
    }
}

// Makes the longer side of a box 1; leaves the scale where the box has no size.
float normalScale(const ExtentsTracker& extents) {
    // A box of 40 by 20 gives 1/40, which makes it 1 by 0.5. The test below avoids a division by
    // zero for a single point.
    const auto [width, height] = extents.getSides();
    const float longer = std::max(width, height);
    return longer > 0 ? 1 / longer : 1;
}

}  // namespace

// Resets the whole object first, the placing included, so setupTransform has to come after
// reading. Without `flatten` the path stays empty, and whatever works on it finds nothing.
int OlvendPattern::readKPFfile(const std::string& file, bool flatten) {
    *this = {};
    if (file.empty()) return nativeText::noPath;
    auto records = nativeText::openPattern(file);
    primitives = std::move(records.segments);
    if (flatten) path = patternPath(primitives);
    return records.status;
}

void OlvendPattern::toObject(std::string_view text, bool reset) {
    if (reset) primitives.clear();
    text::forEachPiece(text, text::lineEnd, [this](std::string_view line) {
        Segment segment;
        // Lines that are no segment are passed over without notice.
        if (segment.toObject(line)) primitives.push_back(segment);
    });
    path = patternPath(primitives);
}

std::string OlvendPattern::getPointList() const {
    // Only x is compared. A path from (9,0) to (0,0) is turned round; one that ends at the x where
    // it began stays.
    if (path.empty() || path.front().x <= path.back().x)
        return PointListUtils::pointArrayToList(path, -1, 0, 0, true);
    return PointListUtils::pointArrayToList({path.rbegin(), path.rend()}, -1, 0, 0, true);
}

// The first move is scaled and turned with the pattern, the second is not: without a turn, x = 1
// with dx1 = 2, scale 3 and dx2 = 4 becomes 13.
void OlvendPattern::setupTransform(float dx1, float dy1, float dx2, float dy2, float scaleX, float scaleY,
                                   float degrees) {
    placing.resetTransform();
    placing.SetTranslateMatrix(dx1, dy1);
    placing.SetScaleMatrix(scaleX, scaleY);
    placing.SetRotateMatrixDeg(degrees);
    placing.SetTranslateMatrix(dx2, dy2);
}

void OlvendPattern::transformPrimsInternal() {
    // Works on a copy, so calling this again starts from the pattern as read and does not add up.
    auto transformed = primitives;
    moveBy(placing, transformed);
    path = patternPath(transformed);
    const ExtentsTracker extents = getFlatExtents();
    centre = extents.getCenterPoint();
    scale = normalScale(extents);
    for (MyPoint& point : path) {
        // Breaks are left alone, since arithmetic would spoil their marker. With extents 10 to 50
        // and 0 to 20, the centre is (30,10), the scale 1/40, and (50,20) becomes (0.5,0.25).
        if (isPlace(point)) point = {(point.x - centre.x) * scale, (point.y - centre.y) * scale};
    }
}

std::vector<Segment> OlvendPattern::normalizePrims() const {
    transform normal;
    normal.resetTransform();
    normal.SetTranslateMatrix(-centre.x, -centre.y);
    normal.SetScaleMatrix(scale, scale);
    auto segments = primitives;
    moveBy(normal, segments);
    return segments;
}

std::vector<Segment> OlvendPattern::transformNormalPrims(float dx, float dy, float scaleX, float scaleY,
                                                         float degrees) const {
    auto segments = normalizePrims();
    moveBy(movedLast(dx, dy, scaleX, scaleY, degrees), segments);
    return segments;
}

std::vector<MyPoint> OlvendPattern::transformPoints(float dx, float dy, float scaleX, float scaleY,
                                                    float degrees) const {
    auto points = path;
    movedLast(dx, dy, scaleX, scaleY, degrees).transformPoints(points);
    return points;
}

OlvendPattern::Dimensions OlvendPattern::getNormalDims() const {
    const ExtentsTracker extents = getFlatExtents();
    const auto [width, height] = extents.getSides();
    // The height stands first in Dimensions: 40 wide and 20 high gives {0.5, 1}.
    return {height * normalScale(extents), width * normalScale(extents)};
}

// Measures the path afresh, so it does not need transformPrimsInternal. The factor is the new
// longer side: 200 scales a path 40 wide by 5.
std::vector<PlotLine> OlvendPattern::getScaledPattern(float factor, float centreX, float centreY) const {
    const ExtentsTracker extents = getFlatExtents();
    const MyPoint middle = extents.getCenterPoint();
    const float size = normalScale(extents) * factor;
    transform scaling;
    scaling.resetTransform();
    scaling.SetTranslateMatrix(-middle.x, -middle.y);
    scaling.SetScaleMatrix(size, size);
    scaling.SetTranslateMatrix(centreX, centreY);
    auto points = path;
    scaling.transformPoints(points);
    return convertPointsToFlat(points);
}

bool OlvendPattern::patternPreCheck(const std::string& path) {
    return Utils::checkPatternReadResult(OlvendPattern().readKPFfile(path, false));
}

std::vector<MyPoint> OlvendPattern::readKPFtoPoints(const std::string& path) {
    OlvendPattern pattern;
    pattern.readKPFfile(path, true);
    // A member of a local object is not moved by itself on return; without std::move the points
    // would be copied.
    return std::move(pattern.path);
}
