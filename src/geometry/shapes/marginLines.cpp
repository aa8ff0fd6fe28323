#include "geometry/shapes/marginLines.h"

#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"

#include <cmath>
#include <vector>

namespace MyMath {

namespace {

// The direction of an edge, one unit long (or 0,0 for an edge without length), and how far it moves to its
// right.
struct Edge {
    double x = 0;
    double y = 0;
    double margin = 0;

    bool hasLength() const { return x != 0 || y != 0; }
};

Edge makeEdge(MyPoint start, MyPoint end, double margin) {
    const double length = distancePoints(start, end);
    if (length == 0) return {};
    return {(double{end.x} - start.x) / length, (double{end.y} - start.y) / length, margin};
}

// The next edge that has a length, found by steps round the outline.
Edge edgeWithLength(const std::vector<Edge>& edges, std::size_t index, std::size_t step) {
    for (std::size_t tries = 0; tries < edges.size() && !edges[index].hasLength(); ++tries)
        index = (index + step) % edges.size();
    return edges[index];
}

// Where the moved edges meet, measured from where the first of them ends. Lines that are all but parallel
// meet anywhere or nowhere.
MyPoint marginCorner(MyPoint corner, const Edge& before, const Edge& after) {
    constexpr double parallel = 0.0001;
    const double sine = before.x * after.y - before.y * after.x;
    const double cosine = before.x * after.x + before.y * after.y;
    const double onward = std::fabs(sine) < parallel ? 0 : (after.margin - before.margin * cosine) / sine;
    return toPoint(numbers::roundTo(corner.x + before.y * before.margin + before.x * onward, 3),
                   numbers::roundTo(corner.y - before.x * before.margin + before.y * onward, 3));
}

std::string marginOutline(const std::vector<MyPoint>& outline, float evenMargin, float oddMargin) {
    const std::size_t count = outline.size();
    std::vector<Edge> edges(count);
    for (std::size_t i = 0; i < count; ++i)
        edges[i] = makeEdge(outline[i], outline[(i + 1) % count], i % 2 == 0 ? evenMargin : oddMargin);

    std::vector<MyPoint> corners(count);
    for (std::size_t i = 0; i < count; ++i) {
        const Edge before = edgeWithLength(edges, (i + count - 1) % count, count - 1);
        corners[i] = marginCorner(outline[i], before, edgeWithLength(edges, i, 1));
    }
    return PointListUtils::pointArrayToList(corners);
}

}  // namespace

std::string makeMarginLines(std::string_view outline, float margin) {
    return marginOutline(PointListUtils::pointListToArray(outline), margin, margin);
}

std::string makeBlockMargins(std::string_view outline, float hMargin, float vMargin) {
    auto block = PointListUtils::pointListToArray(outline);
    if (block.size() < 4) return {};
    block.resize(4);
    return marginOutline(block, vMargin, hMargin);
}

std::string getPerpsEndLine(const std::array<MyPoint, 4>& band, float side) {
    const std::size_t first = side < 0 ? 0 : 2;
    return band[first].toString() + ',' + band[first + 1].toString();
}

void testGetMarginLines() {
    makeMarginLines("0,1:1,0:0,-1:-1,0", 0.25F);
}

float distancePointToLineSigned(MyPoint p1, MyPoint p2, MyPoint p) {
    const Edge line = p1 == p2 ? Edge{1, 0} : makeEdge(p1, p2, 0);
    return toSingle(line.x * (double{p.y} - p1.y) - line.y * (double{p.x} - p1.x));
}

}  // namespace MyMath
