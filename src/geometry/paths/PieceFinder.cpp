/*
 * Slides a piece, as it is and turned round, along the path and keeps the offset with the smallest
 * sum of squared distances. A first try puts the piece's middle on the nearest path point, which
 * gives a limit for everything after it. The middle's own square is part of the sum, so without
 * skip entries only path points within the root of that limit can still do better. With skip
 * entries every offset is tried as well, since the middle may then stand elsewhere than half a
 * piece behind the start.
 */
#include "geometry/paths/PieceFinder.h"

#include "core/text/numbers.h"
#include "geometry/points/pointListText.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace {

bool isSkip(const MyPoint& point) {
    return point.x == noMinimum;
}

}  // namespace

PieceFinder::PieceFinder(std::string_view pathList)
    : path(PointListUtils::pointListToArray(pathList)),
      places(path),
      hasSkips(std::ranges::any_of(path, isSkip)) {}

// Exact only up to the limit.
float PieceFinder::sumSquaredDistances(int offset, std::span<const MyPoint> piece, float limit) const {
    float sum = 0;
    auto place = path.begin() + offset;
    // A skip entry with y = 3 uses up three points of the piece at no cost; a negative y uses up
    // none. A break or the end of the path makes the place impossible.
    for (std::size_t i = 0; i < piece.size() && sum <= limit; ++place) {
        const bool isOnPath = place != path.end() && (isPlace(*place) || isSkip(*place));
        if (!isOnPath) return std::numeric_limits<float>::infinity();
        if (isSkip(*place)) {
            i += std::max(numbers::toInt32(place->y), 0);
            continue;
        }
        const float dx = piece[i].x - place->x;
        const float dy = piece[i].y - place->y;
        sum += dx * dx + dy * dy;
        ++i;
    }
    return sum;
}

void PieceFinder::tryOffset(int offset, std::span<const MyPoint> piece, bool reversed, PieceFit& best) const {
    if (offset < 0 || offset + piece.size() > path.size()) return;
    best = std::min(best, {sumSquaredDistances(offset, piece, best.distance), reversed, offset});
}

PieceFit PieceFinder::findBestPieceOffset(const std::vector<MyPoint>& piece) const {
    const std::array ways{piece, std::vector(piece.rbegin(), piece.rend())};
    // Needs a piece of at least one point, as its middle is read below.
    const int middle = static_cast<int>(piece.size() / 2);
    PieceFit best;
    // With a good fit at hand, the search below leaves out most of the path.
    for (const bool reversed : {false, true})
        tryOffset(places.nearest(ways[reversed][middle]) - middle, ways[reversed], reversed, best);
    // A piece can only be nearer than that where its middle is.
    const auto reach = [&best] { return std::sqrt(best.distance) * 1.00001F; };
    for (const bool reversed : {false, true}) {
        const auto& points = ways[reversed];
        for (int offset = 0; hasSkips && offset < static_cast<int>(path.size()); ++offset)
            tryOffset(offset, points, reversed, best);
        // Every better fit shrinks the search: a best sum of 0.04 leaves a reach of 0.2. The small
        // factor keeps rounding from shutting out a place just at the edge.
        places.visitNear(points[middle], reach(), [&](int index) {
            tryOffset(index - middle, points, reversed, best);
            return reach();
        });
    }
    return best;
}
