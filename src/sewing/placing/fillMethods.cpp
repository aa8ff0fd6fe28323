/*
 * Turns a placement method, a fill method and the measured points into one transform for the whole
 * pattern, or bends the pattern into four corners. For a transform, the method picks a helper and
 * the fill picks a Fit within it; a pair that no branch knows ends as an empty optional, so the
 * caller can tell that nothing was placed. Bending maps the two ends of each line on their own.
 * Extents, centre and first and last point are read from the pattern's info, so its sections must
 * have been analyzed before.
 */
#include "sewing/placing/fillMethods.h"

#include "geometry/paths/patternEnds.h"
#include "pattern/plot/placing.h"
#include "pattern/plot/stitchCutting.h"
#include "pattern/PlotCtl.h"
#include "placement/box/placedPattern.h"
#include "placement/shaped/Quadrilateral.h"

#include <algorithm>

namespace fillMethods {

namespace {

/// The anchor of the pattern comes to lie on the target. It is scaled along and across its own angle, which
/// then becomes the target's.
struct Fit {
    MyPoint anchor, target;
    double patternAngle = 0, targetAngle = 0;
    double scaleX = 1, scaleY = 1;

    // The order matters: the anchor goes to the origin first, so that turning and scaling leave it
    // where it is, and the target is added last. With anchor (2,3), target (10,10), no angles and
    // both scales 2, the point (3,3) becomes (1,0), then (2,0), then (12,10).
    transform steps() const {
        transform result;
        result.resetTransform();
        result.SetTranslateMatrix(-anchor.x, -anchor.y);
        result.SetRotateMatrixDeg(-patternAngle);
        result.SetScaleMatrix(scaleX, scaleY);
        result.SetRotateMatrixDeg(targetAngle);
        result.SetTranslateMatrix(target.x, target.y);
        return result;
    }
};

MyPoint firstOf(const sectionInfo& pattern) {
    return {pattern.xFirst, pattern.yFirst};
}
MyPoint lastOf(const sectionInfo& pattern) {
    return {pattern.xLast, pattern.yLast};
}
MyPoint centreOf(const sectionInfo& pattern) {
    return {pattern.XCenter, pattern.YCenter};
}

// Less than this is what rounding leaves of nothing, and must not be blown up to the size of a block.
constexpr double leastLength = 0.0001;

// A wanted 10 for a given 4 makes 2.5. A given length of nothing keeps the scale at 1, which also
// avoids a division by zero.
double factor(double wanted, double given) {
    return given < leastLength ? 1 : wanted / given;
}

// Angles and scales keep their defaults here, so the pattern is moved but neither turned nor
// resized.
std::optional<Fit> atOnePoint(std::string_view fill, const sectionInfo& pattern, MyPoint point) {
    if (fill == "Center") return Fit{centreOf(pattern), point};
    if (fill == "Start Point") return Fit{firstOf(pattern), point};
    if (fill == "End Point") return Fit{lastOf(pattern), point};
    if (fill == "Block Corner") return Fit{{pattern.xMin, pattern.yMin}, point};
    return {};
}

std::optional<Fit> alongTwoPoints(std::string_view fill, const SegmentArray& pattern,
                                  const PointsParms& points) {
    const sectionInfo& box = pattern.info;
    const auto ends = openEnds(pattern);
    // For a closed pattern these two are mere defaults. Each use below asks `ends` first, and any
    // new use has to do the same.
    const auto [start, end] = ends.value_or(ExtentsTracker::EndPoints{});
    const double angle = ends ? PlotCtl::vectorAngle(start.x, start.y, end.x, end.y) : 0;
    const Fit centred{ends ? MyMath::averagePoints(start, end) : centreOf(box), points.centre, angle,
                      points.angle};
    if (fill == "Start Point") return Fit{firstOf(box), points.first, angle, points.angle};
    if (fill == "End Point") return Fit{lastOf(box), points.last, angle, points.angle};
    if (fill == "Center") return centred;
    if (fill != "Stretch" && fill != "Fit" && fill != "Grow") return {};
    // An open pattern hangs by its start on the first mark and is measured from end to end; a
    // closed one sits centred between the marks and is measured by its width. Marks 20 apart and
    // ends 8 apart make a scale of 2.5.
    Fit fit = ends ? Fit{start, points.first, angle, points.angle} : centred;
    fit.scaleX = factor(MyMath::distancePoints(points.first, points.last),
                        ends ? MyMath::distancePoints(start, end) : box.width);
    // "Stretch" leaves scaleY at 1, so the pattern gets longer between the marks but keeps its
    // height across them.
    if (fill != "Stretch") fit.scaleY = fit.scaleX;
    return fit;
}

std::optional<Fit> inBlock(std::string_view fill, const sectionInfo& pattern, const PointsParms& block,
                           Margins margins) {
    Fit fit{centreOf(pattern), block.centre, 0, block.angle};
    if (fill == "Center") return fit;
    if (fill == "Block Corner") {
        // Here the design block is brought to the size of the measured one, whatever the pattern's
        // own extents and the margins are. A block 12 wide and a half width of 4 make 12 / 8 =
        // 1.5.
        fit.scaleX = factor(block.width, 2 * handOver::state.designBlockHalfWidth);
        fit.scaleY = factor(block.height, 2 * handOver::state.designBlockHalfHeight);
        return fit;
    }
    // The margins come off the block before it is compared with the pattern: a block 10 wide with
    // a margin of 1 keeps a share of 0.8, and 8 over a pattern width of 4 makes 2.
    fit.scaleX = factor(block.width * shareWithin(block.width, margins.width), pattern.width);
    fit.scaleY = factor(block.height * shareWithin(block.height, margins.height), pattern.height);
    if (fill == "Stretch") return fit;
    if (fill != "Fit") return {};
    // A line goes by the one extent that it has.
    if (pattern.width < leastLength) fit.scaleX = fit.scaleY;
    if (pattern.height < leastLength) fit.scaleY = fit.scaleX;
    // The smaller factor serves both directions, so the pattern keeps its proportions and neither
    // side exceeds its space.
    fit.scaleX = fit.scaleY = std::min(fit.scaleX, fit.scaleY);
    return fit;
}

std::optional<Fit> fitFor(std::string_view method, std::string_view fill, const SegmentArray& pattern,
                          const PointsParms& points, Margins margins) {
    if (method == "One Point") return atOnePoint(fill, pattern.info, points.centre);
    if (method == "Two Points") return alongTwoPoints(fill, pattern, points);
    if (method == "Block" || method == "Tilted Block") return inBlock(fill, pattern.info, points, margins);
    if (fill == "Center") return Fit{centreOf(pattern.info), points.centre};
    return {};
}

}  // namespace

// How near the ends must be to count as closed is judged together with the pattern's width and
// height.
std::optional<ExtentsTracker::EndPoints> openEnds(const SegmentArray& pattern) {
    const auto ends = patternEnds(linesToPath(pattern.lines));
    if (placedPattern::isClosed(ends.start, ends.end, {pattern.info.width, pattern.info.height})) return {};
    return ends;
}

// A length of 10 with margins of 1 gives 0.8; with margins of 5 nothing would be left, and the
// answer is 1.
double shareWithin(double length, double margin) {
    return length >= leastLength && length > 2 * margin ? (length - 2 * margin) / length : 1;
}

std::optional<transform> transformFor(std::string_view placementMethod, std::string_view fillMethod,
                                      const SegmentArray& pattern, const PointsParms& points,
                                      Margins margins) {
    const auto fit = fitFor(placementMethod, fillMethod, pattern, points, margins);
    return fit ? std::optional(fit->steps()) : std::nullopt;
}

void doDistortion(const SegmentArray& pattern, std::span<const MyPoint> corners, SegmentArray& placed) {
    const sectionInfo& box = pattern.info;
    bendBox(pattern, {box.xMin, box.yMin, box.xMax, box.yMax}, corners, placed);
}

// Needs at least four corners, as they are read without a check. A line's ends are mapped and
// joined straight again, so a long line does not curve with the shape.
void bendBox(const SegmentArray& pattern, const PlotLine& box, std::span<const MyPoint> corners,
             SegmentArray& placed) {
    // Measured from the middle, where a straight line has its place.
    const double middleX = (double{box.x1} + box.x2) / 2, middleY = (double{box.y1} + box.y2) / 2;
    const float width = box.x2 - box.x1, height = box.y2 - box.y1;
    // A box without width gets 0 here, which puts every point at 0.5, halfway across the shape,
    // instead of dividing by zero.
    const double perWidth = width < leastLength ? 0 : 1.0 / width;
    const double perHeight = height < leastLength ? 0 : 1.0 / height;
    const Quadrilateral shape{corners[0], corners[1], corners[2], corners[3]};
    // Turns a point into shares of the box, 0 to 1 from one side to the other. In a box from 0 to
    // 10, x = 2.5 gives 0.5 + (2.5 - 5) * 0.1 = 0.25.
    const auto bent = [&](MyPoint point) {
        return shape.at(0.5 + (point.x - middleX) * perWidth, 0.5 + (point.y - middleY) * perHeight);
    };
    placed.lines.resize(pattern.lines.size());
    std::ranges::transform(pattern.lines, placed.lines.begin(), [&](const PlotLine& line) {
        const MyPoint start = bent(line.start());
        const MyPoint end = bent(line.end());
        return PlotLine{start.x, start.y, end.x, end.y, line.colour};
    });
    // The extents in the info still belong to the earlier lines until this is done.
    placed.analyzeSections();
}

}  // namespace fillMethods
