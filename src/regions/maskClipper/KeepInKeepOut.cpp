/*
 * Cuts paths in two ways. doPixelClip() sorts the points of a path by whether they lie in a
 * polygon and computes a crossing only where the path changes sides. doMasking() instead samples a
 * picture along a segment and needs maskPrep() first; the picture is held by pointer and must
 * outlive its use. The polygon given to init() serves pointInPolygon() alone.
 */
#include "regions/maskClipper/KeepInKeepOut.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/intersections.h"
#include "geometry/points/mathBasics.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace {

double distanceToEdge(MyPoint p, MyPoint a, MyPoint b) {
    const double dx = double{b.x} - a.x, dy = double{b.y} - a.y, square = dx * dx + dy * dy;
    // The share of the way from a to b that lies nearest to p, held to the edge itself. For p
    // (5,3) and an edge from (0,0) to (4,0) it is 1.25, cut to 1, so the distance is taken to
    // (4,0). An edge without length counts as its first point.
    const double share =
        square > 0 ? std::clamp(((p.x - a.x) * dx + (p.y - a.y) * dy) / square, 0.0, 1.0) : 0;
    return std::hypot(a.x + share * dx - p.x, a.y + share * dy - p.y);
}

bool isInOrOn(MyPoint point, std::span<const MyPoint> polygon) {
    if (MyMath::pointInPolygon(polygon, point)) return true;
    // Points within 0.001 of an edge count as inside, so a path that runs along the boundary is
    // kept. The remainder joins the last corner to the first.
    for (std::size_t i = 0; i < polygon.size(); ++i)
        if (distanceToEdge(point, polygon[i], polygon[(i + 1) % polygon.size()]) <= 0.001) return true;
    return false;
}

/// Nothing where the inner point is as good as on the edge.
std::optional<MyPoint> findCrossing(MyPoint inside, MyPoint outside, std::span<const MyPoint> polygon) {
    std::optional<MyMath::SegmentCrossing> first;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const auto found =
            MyMath::segIntersect(inside, outside, polygon[i], polygon[(i + 1) % polygon.size()]);
        // A segment may cross several edges; the smallest alpha1 is the crossing nearest to the
        // inner point.
        if (found && (!first || found->alpha1 < first->alpha1)) first = found;
    }
    if (!first || MyMath::distancePoints(inside, first->point) < 0.01) return {};
    return first->point;
}

}  // namespace

bool KeepInKeepOut::pointInPolygon(MyPoint point) const {
    return mask.size() >= 3 && MyMath::pointInPolygon(mask, point);
}

std::vector<MyPoint> KeepInKeepOut::doPixelClip(std::span<const MyPoint> path,
                                                std::span<const MyPoint> boundary) {
    if (boundary.size() < 3) return {};
    std::vector<MyPoint> kept, run;
    const auto endRun = [&] {
        // A run of a single point draws nothing and is dropped. The break goes in only between
        // runs, never at the front.
        if (run.size() > 1) {
            if (!kept.empty()) kept.push_back(breakPoint);
            kept.insert(kept.end(), run.begin(), run.end());
        }
        run.clear();
    };
    const auto addCrossing = [&](MyPoint inside, MyPoint outside) {
        // At the start of the path or next to a break there is no outer point to cross towards.
        if (!isPlace(outside)) return;
        if (const auto crossing = findCrossing(inside, outside, boundary)) run.push_back(*crossing);
    };
    MyPoint before = breakPoint;
    for (const MyPoint point : path) {
        if (isPlace(point) && isInOrOn(point, boundary)) {
            // On the way in the crossing goes before the point, on the way out after the last one.
            // In a square from 0 to 10, the path (5,5), (12,5) gives (5,5), (10,5).
            if (run.empty()) addCrossing(point, before);
            run.push_back(point);
        } else if (!run.empty()) {
            addCrossing(before, point);
            endRun();
        }
        before = point;
    }
    // A path that ends inside still has an open run.
    endRun();
    return kept;
}

void KeepInKeepOut::maskPrep(const platform::Picture& picture, int pixelsPerInch) {
    maskPicture = &picture;
    maskScale = pixelsPerInch;
}

std::vector<KeepInKeepOut::Piece> KeepInKeepOut::doMasking(MyPoint from, MyPoint to) const {
    // Equal ends would also make the division by pixels below a division by zero.
    if (!maskPicture || maskScale <= 0 || from == to) return {};
    const double dx = double{to.x} - from.x, dy = double{to.y} - from.y;
    const double pixels = std::max(std::fabs(dx), std::fabs(dy)) * maskScale;
    std::vector<Piece> pieces;
    bool wasPassing = false;
    // Takes about one sample per pixel along the longer direction, and the cut to 1 makes the last
    // one the end itself: 2.5 pixels give the shares 0, 0.4, 0.8 and 1.
    for (int step = 0; step < pixels + 1; ++step) {
        const double share = std::min(step / pixels, 1.0);
        const MyPoint at{MyMath::toSingle(from.x + share * dx), MyMath::toSingle(from.y + share * dy)};
        const bool passes = maskPicture->pixel(numbers::toInt32(double{at.x} * maskScale),
                                               numbers::toInt32(double{at.y} * maskScale)) != 0;
        if (wasPassing) {
            // The end moves on to the first masked sample too, where the piece then closes.
            pieces.back().end = at;
        } else if (passes) {
            pieces.push_back({at, at});
        }
        wasPassing = passes;
    }
    // A piece that began at the very last sample has no length.
    std::erase_if(pieces, [](const Piece& piece) { return piece.start == piece.end; });
    return pieces;
}
