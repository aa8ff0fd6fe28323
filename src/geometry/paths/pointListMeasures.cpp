/*
 * Counts entries, closes breaks, finds the longest direction of a set of points and measures how
 * thick a pattern is. For the thickness, the path's segments go into two UpperEdge trees over the
 * sorted x of its points, one of them upside down, and each point then asks both for the heights
 * at its x. This avoids comparing each point with each segment.
 */
#include "geometry/paths/pointListMeasures.h"

#include "core/text/text.h"
#include "geometry/paths/pointListReduction.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/convexHull.h"

#include <algorithm>
#include <bit>
#include <limits>
#include <vector>

namespace PointListUtils {

namespace {

// As it starts, a line lies at minus infinity everywhere, so an unused part of the tree loses to
// any real segment. The slope has to be finite, or heightAt would give no number.
struct Line {
    double x = 0;
    double y = -std::numeric_limits<double>::infinity();
    double slope = 0;

    double heightAt(double place) const { return y + slope * (place - x); }
};

// The upper edge of many segments, told at a number of places in ascending order. The places are halved again
// and again; each part keeps the segment that is the highest in its middle, of those that span the part.
class UpperEdge {
  public:
    // Part 1 is the whole range, parts 2p and 2p + 1 are the halves of p, and place i has its own
    // part at leaves + i. The places are held by reference and must outlive the edge unchanged.
    explicit UpperEdge(const std::vector<float>& ascendingPlaces)
        : places(ascendingPlaces), leaves(std::bit_ceil(places.size())), highest(2 * leaves) {}

    /// A segment from one place to another, both included.
    void add(Line line, std::size_t first, std::size_t last) { add(line, first, last, 1, 0, leaves); }

    double heightAt(std::size_t place) const {
        double height = -std::numeric_limits<double>::infinity();
        // Walks from the place's own part up to the whole range, since the highest segment may be
        // kept in any of them. With 8 leaves, place 3 looks at parts 11, 5, 2 and 1.
        for (auto part = leaves + place; part > 0; part /= 2)
            height = std::max(height, highest[part].heightAt(places[place]));
        return height;
    }

  private:
    void add(Line line, std::size_t first, std::size_t last, std::size_t part, std::size_t begin,
             std::size_t end) {
        if (last < begin || end <= first) return;
        const auto middle = (begin + end) / 2;
        // The part excludes its end, while the segment includes its last place. Only parts wholly
        // inside the segment keep it: places 1 to 4 of 8 go into 1, 2 to 3, and 4. This also keeps
        // keepHigher from reading past the places when there are fewer of them than leaves.
        if (begin < first || last + 1 < end) {
            add(line, first, last, 2 * part, begin, middle);
            add(line, first, last, 2 * part + 1, middle, end);
            return;
        }
        keepHigher(line, part, begin, end);
    }

    void keepHigher(Line line, std::size_t part, std::size_t begin, std::size_t end) {
        while (true) {
            Line& kept = highest[part];
            const auto isHigher = [&](std::size_t i) {
                return line.heightAt(places[i]) > kept.heightAt(places[i]);
            };
            const auto middle = (begin + end) / 2;
            // From here on `line` is the loser in the middle, and isHigher sees the swap through
            // its references. Two straight lines cross at most once, so the loser can win on one
            // side only and a single half needs following.
            if (isHigher(middle)) std::swap(line, kept);
            if (end - begin == 1) return;
            // The lower one may still be the higher one toward one end.
            if (isHigher(begin)) {
                part = 2 * part;
                end = middle;
            } else if (isHigher(end - 1)) {
                part = 2 * part + 1;
                begin = middle;
            } else {
                return;
            }
        }
    }

    // Declared in the order the constructor needs: leaves is computed from places, and highest
    // from leaves.
    const std::vector<float>& places;
    std::size_t leaves;
    std::vector<Line> highest;
};

}  // namespace

int countPointListItems(std::string_view list) {
    if (list.empty()) return 0;
    const auto separates = [](char c) { return c == ':' || c == '#' || c == '%'; };
    return static_cast<int>(std::ranges::count_if(list, separates)) + 1;
}

std::string removeBreaks(std::string_view list) {
    // Breaks with colons go first, or "1,1:#:2,2" would end up with three colons in a row.
    return text::replaceAll(text::replaceAll(list, ":#:", ":"), "#", ":");
}

std::optional<std::array<MyPoint, 4>> findMajorAxis(std::span<const MyPoint> points) {
    const auto ends = MyMath::farthestPair(points);
    if (!ends) return {};
    const MyPoint start = points[ends->first];
    const MyPoint end = points[ends->second];
    // The sign tells the side of the line, and the size grows with the distance from it. The start
    // itself has 0, so it also stands in for a side on which no point lies.
    const auto offset = [&](MyPoint p) {
        return MyMath::cross(MyMath::between(start, end), MyMath::between(start, p));
    };
    MyPoint right = start;
    MyPoint left = start;
    for (const MyPoint point : points) {
        if (!isPlace(point)) continue;
        if (offset(point) < offset(right)) right = point;
        if (offset(point) > offset(left)) left = point;
    }
    return std::array{start, right, end, left};
}

std::string getMajorAxis(std::span<const MyPoint> points) {
    const auto axis = findMajorAxis(points);
    return axis ? pointArrayToList({axis->begin(), axis->end()}) : std::string();
}

float getPointListThickness(std::string_view list, float factor) {
    auto path = pointListToArray(list);
    std::erase_if(path, [](MyPoint point) { return !isPlace(point); });
    path = reducePath(path, factor);
    if (path.empty()) return penUp;

    std::vector<float> places(path.size());
    std::ranges::transform(path, places.begin(), &MyPoint::x);
    std::ranges::sort(places);
    places.erase(std::unique(places.begin(), places.end()), places.end());
    const auto placeOf = [&places](MyPoint point) -> std::size_t {
        // Finds an exact match, as the places are the x values of this same path.
        return std::ranges::lower_bound(places, point.x) - places.begin();
    };

    UpperEdge top(places);
    UpperEdge bottom(places);  // upside down
    for (std::size_t i = 1; i < path.size(); ++i) {
        const auto [a, b] = std::minmax(path[i - 1], path[i], [](MyPoint p, MyPoint q) { return p.x < q.x; });
        // An upright segment has no slope and covers a single place, so each edge gets only its
        // outermost y there.
        if (a.x == b.x) {
            top.add({a.x, std::max(a.y, b.y)}, placeOf(a), placeOf(a));
            bottom.add({a.x, -std::min(a.y, b.y)}, placeOf(a), placeOf(a));
            continue;
        }
        const double slope = (double{b.y} - a.y) / (double{b.x} - a.x);
        top.add({a.x, a.y, slope}, placeOf(a), placeOf(b));
        bottom.add({a.x, -a.y, -slope}, placeOf(a), placeOf(b));
    }
    double thickness = 0;
    // The points' own x values are enough: segments begin and end only there, and between two
    // neighbouring ones the gap between the edges is largest at one side.
    for (const MyPoint point : path) {
        const auto place = placeOf(point);
        // The point's own y counts too, so a path of one point, which has no segments, measures 0
        // and not minus infinity.
        const double above = std::max<double>(top.heightAt(place), point.y);
        const double below = std::max<double>(bottom.heightAt(place), -point.y);
        thickness = std::max(thickness, above + below);
    }
    return MyMath::toSingle(thickness);
}

}  // namespace PointListUtils
