#include "geometry/tiles/tileContinuity.h"

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "geometry/tiles/tileSections.h"
#include "geometry/tiles/tileSplit.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <span>

namespace PointListUtils {

namespace {

using Loop = std::vector<MyPoint>;

// In parts of the diagonal of the tile's box.
constexpr double endDistance = 0.1;      // beyond it a path is open
constexpr double edgeTolerance = 0.007;  // an element no farther away lies on an edge
constexpr double snapDistance = 0.025;   // an element no farther away from the middle of an edge moves there

struct TileBox {
    explicit TileBox(const Loop& loop) {
        const auto extents = ExtentsTracker::of(loop);
        low = {extents.minX(), extents.minY()};
        high = {extents.maxX(), extents.maxY()};
        diagonal = MyMath::distancePoints(low, high);
        centre = MyMath::averagePoints(low, high);
    }

    MyPoint low, high, centre;
    double diagonal = 0;
};

// The elements on each edge, in the order of the loop. The first one is the last one again.
struct TileEdges {
    std::vector<int> left, bottom, right, top;
};

TileEdges findTileEdgePoints(const Loop& loop, const TileBox& box) {
    const float tolerance = MyMath::toSingle(edgeTolerance * box.diagonal);
    TileEdges edges;
    for (int i = 1; i < static_cast<int>(loop.size()); ++i) {
        const MyPoint point = loop[i];
        if (isPenUp(point)) continue;
        if (std::fabs(point.x - box.low.x) <= tolerance) edges.left.push_back(i);
        if (std::fabs(point.y - box.low.y) <= tolerance) edges.bottom.push_back(i);
        if (std::fabs(point.x - box.high.x) <= tolerance) edges.right.push_back(i);
        if (std::fabs(point.y - box.high.y) <= tolerance) edges.top.push_back(i);
    }
    return edges;
}

// Whether the path runs across the centre line between an element on an edge and the next one there, and
// behind which element it does.
std::optional<int> crossesCentreLine(const Loop& loop, const std::vector<int>& edge, std::size_t position,
                                     float MyPoint::*coordinate, float centre) {
    const int a = edge[position];
    const int b = edge[(position + 1) % edge.size()];
    if (std::abs(a - b) != 1) return {};
    const auto [low, high] = std::minmax(loop[a].*coordinate, loop[b].*coordinate);
    if (centre <= low || high <= centre) return {};
    return std::min(a, b);
}

// The cut in the middle of an edge.
std::optional<TileCut> findEdgeMidpoint(const Loop& loop, const std::vector<int>& edge,
                                        float MyPoint::*coordinate, float centre, double snap) {
    if (edge.empty()) return {};
    const auto distance = [&](int i) { return std::fabs(loop[i].*coordinate - centre); };
    const auto nearest = std::ranges::min_element(edge, {}, distance);
    TileCut cut{*nearest, false, loop[*nearest]};
    cut.point.*coordinate = centre;
    if (distance(*nearest) <= snap) return cut;
    const auto before = crossesCentreLine(loop, edge, nearest - edge.begin(), coordinate, centre);
    if (!before) return {};
    cut.index = *before;
    cut.isNew = true;
    return cut;
}

enum class Turn { forward, backward, none };

// How the loop passes its cuts from the left by the bottom and the right to the top.
Turn getQuadTurn(const std::array<TileCut, 4>& cuts) {
    int rises = 0;
    int falls = 0;
    for (std::size_t i = 0; i < cuts.size(); ++i) {
        const int from = cuts[i].index;
        const int to = cuts[(i + 1) % cuts.size()].index;
        rises += to > from;
        falls += to < from;
    }
    if (rises == 3 && falls == 1) return Turn::forward;
    return rises == 1 && falls == 3 ? Turn::backward : Turn::none;
}

// The loop from one cut to another, both included.
Loop extractLoopPiece(const Loop& loop, const TileCut& start, const TileCut& end, Turn turn) {
    const int size = static_cast<int>(loop.size());
    const int step = turn == Turn::backward ? -1 : 1;
    // The first element behind a cut, and the first one that no longer belongs to the piece.
    const int behindNew = turn == Turn::backward ? 0 : 1;
    const int first = start.index + (start.isNew ? behindNew : step);
    const int beyond = end.index + (end.isNew ? behindNew : 0);
    Loop piece{start.point};
    for (int i = (first + size) % size; i != (beyond + size) % size; i = (i + step + size) % size)
        piece.push_back(loop[i]);
    if (!end.isNew || piece.back() != end.point) piece.push_back(end.point);
    return piece;
}

TileSections cutLoop(const Loop& loop, std::span<const TileCut> cuts, Turn turn) {
    TileSections pieces;
    for (std::size_t i = 0; i < cuts.size(); ++i)
        pieces.push_back(extractLoopPiece(loop, cuts[i], cuts[(i + 1) % cuts.size()], turn));
    return pieces;
}

// The four pieces; none when the loop does not pass the middles of all edges one after another.
TileSections buildQuadPieces(const Loop& loop, const TileEdges& edges, const TileBox& box) {
    const double snap = snapDistance * box.diagonal;
    const auto left = findEdgeMidpoint(loop, edges.left, &MyPoint::y, box.centre.y, snap);
    const auto bottom = findEdgeMidpoint(loop, edges.bottom, &MyPoint::x, box.centre.x, snap);
    const auto right = findEdgeMidpoint(loop, edges.right, &MyPoint::y, box.centre.y, snap);
    const auto top = findEdgeMidpoint(loop, edges.top, &MyPoint::x, box.centre.x, snap);
    if (!left || !bottom || !right || !top) return {};
    const std::array cuts{*left, *bottom, *right, *top};
    const Turn turn = getQuadTurn(cuts);
    return turn == Turn::none ? TileSections() : cutLoop(loop, cuts, turn);
}

TileSections buildSplitPieces(const Loop& loop, const TileEdges& edges, const TileBox& box, float tolerance) {
    // In a tile hardly wider than a line both cuts could fall on one place.
    if (box.high.x - box.low.x <= 2 * edgeTolerance * box.diagonal) return {};
    const auto split = findBestSplit(loop, edges.left, edges.right, box.centre.y, tolerance);
    return split ? cutLoop(loop, std::array{split->left, split->right}, Turn::forward) : TileSections();
}

}  // namespace

std::string makeTileContinuous(std::string& tile, float tolerance) {
    auto sections = splitTile(tile);
    if (sections.size() != 1 || sections[0].empty()) return {};
    Loop& path = sections[0];
    const TileBox box(path);
    std::string kind;
    if (MyMath::distancePoints(path.front(), path.back()) > endDistance * box.diagonal) {
        if (path.front().x > path.back().x) std::ranges::reverse(path);
        kind = "ENDTOEND";
    } else {
        const auto edges = findTileEdgePoints(path, box);
        kind = "QUAD";
        auto pieces = buildQuadPieces(path, edges, box);
        if (pieces.empty()) {
            kind = "SPLIT";
            pieces = buildSplitPieces(path, edges, box, tolerance);
        }
        if (pieces.empty()) return {};
        sections = std::move(pieces);
    }
    tile = joinTile(sections) + '$' + box.low.toString() + ':' + box.high.toString();
    return kind;
}

}  // namespace PointListUtils
