/*
 * Reorders and turns the segments of a table by walking them as a graph. Optimize() rounds the
 * values, lets Net join ends with equal coordinates into points, and has it build one tree for
 * each group of connected segments. Each tree then adds its segments to optPath as signed numbers
 * counted from 1, negative for backwards, and the table is rewritten from that list. The used
 * marks in Net are shared by all the walks, so a later start finds only what earlier ones have
 * left.
 */
#include "sewing/order/PlotOptimizer.h"

#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "sewing/order/tree.h"

#include <algorithm>
#include <deque>
#include <map>
#include <numeric>
#include <utility>

namespace sewingOrder {

namespace {

/// The points at which the segments meet. End k is the start of segment k, end -k its end.
class Net {
  public:
    explicit Net(const std::vector<PlotOptimizer::Column>& table) : ends(2 * table.size()) {
        std::map<std::pair<double, double>, int> known;
        const auto addEndPoint = [&](int end, double x, double y) {
            // The size before the insertion is the index of the new point; for known coordinates
            // emplace changes nothing and returns the old entry.
            const auto [place, isNew] = known.emplace(std::pair(x, y), static_cast<int>(points.size()));
            if (isNew) points.emplace_back();
            if (isNew && Debug::isDebugActive()) names.push_back('<' + keyOf(x) + '_' + keyOf(y) + '>');
            points[place->second].ends.push_back(end);
            ++points[place->second].left;
            at(end).point = place->second;
        };
        for (int k = 1; k <= std::ssize(table); ++k) {
            addEndPoint(k, table[k - 1][0], table[k - 1][1]);
            addEndPoint(-k, table[k - 1][2], table[k - 1][3]);
        }
    }

    /// Those with the fewest ends first: an open run is begun at its end.
    std::vector<int> startPoints() const {
        std::vector<int> order(points.size());
        std::iota(order.begin(), order.end(), 0);
        std::ranges::stable_sort(order, {}, [this](int point) { return points[point].left; });
        return order;
    }
    int endsLeftAt(int point) const { return points[point].left; }

    /// Follows each run as far as it goes, and then goes on at the oldest fork.
    tree buildTree(int start) {
        // The start must have an unused end, which Optimize() checks. For A-B, B-C and B-D, begun
        // at A, the walk reaches B, opens it as a fork, takes C, returns to B and takes D, so C
        // and D both hang below B.
        tree walk;
        int here = start;
        int parent = walk.addLinkedChild(TreeNode::none, here, 0);
        open(here, parent);
        while (true) {
            const int first = firstOpenPoint();
            int arrival = -takeEnd(here);
            // The end just taken stays used while its other end is still free at the fork. When
            // the segment is walked from there, it arrives at a used end, which useEnd() does not
            // count again.
            if (at(arrival).point == first) {  // that segment is walked from the fork, when its turn comes
                parent = points[first].openNode;
                arrival = -takeEnd(first);
            }
            here = at(arrival).point;
            parent = walk.addLinkedChild(parent, here, arrival);
            useEnd(arrival);
            // With a single way on there is nothing to come back for, so the run continues without
            // opening the point.
            if (endsLeftAt(here) == 1 && points[here].openNode == TreeNode::none) continue;
            if (endsLeftAt(here) > 0) open(here, parent);
            here = firstOpenPoint();
            if (here == TreeNode::none) return walk;
            parent = points[here].openNode;
        }
    }

    std::vector<std::string> names;  // of the points, while the debug log is on

  private:
    struct Point {
        std::vector<int> ends;
        std::size_t firstUnused = 0;
        int left = 0;
        int openNode = TreeNode::none;
    };
    struct End {
        int point = 0;
        bool isUsed = false;
    };

    static std::string keyOf(double value) {
        const std::string digits = numbers::toText(value);
        // Only values below 1 may be shortened: 0.25 becomes .25, but 10.5 would turn into 1.5.
        return std::abs(value) < 1 ? text::replaceAll(digits, "0.", ".") : digits;
    }
    // Segment 1 has places 0 and 1, segment 2 has 2 and 3, with the start first.
    End& at(int end) { return ends[end > 0 ? 2 * end - 2 : -2 * end - 1]; }

    void useEnd(int end) {
        if (!std::exchange(at(end).isUsed, true)) --points[at(end).point].left;
    }
    int takeEnd(int place) {
        Point& point = points[place];
        // Used ends never become free again, so the search goes on from where it stopped. The
        // point must have an end left, or this runs past the list.
        while (at(point.ends[point.firstUnused]).isUsed)
            ++point.firstUnused;
        useEnd(point.ends[point.firstUnused]);
        return point.ends[point.firstUnused];
    }
    void open(int point, int node) {
        // A point reached again gets the newer node but keeps its place in the queue.
        if (std::exchange(points[point].openNode, node) == TreeNode::none) openPoints.push_back(point);
    }
    int firstOpenPoint() {
        while (!openPoints.empty() && endsLeftAt(openPoints.front()) == 0)
            openPoints.pop_front();
        return openPoints.empty() ? TreeNode::none : openPoints.front();
    }

    std::vector<Point> points;
    std::vector<End> ends;
    std::deque<int> openPoints;
};

}  // namespace

void PlotOptimizer::Optimize(std::vector<Column>& table) {
    if (table.empty()) return;
    std::vector<Column> workTable = table;
    for (Column& column : workTable)
        for (double& value : column)
            value = numbers::roundTo(value, 2);
    optPath.clear();
    Net net(workTable);
    for (const int start : net.startPoints()) {
        // The order was fixed before the first walk, so points used up since then still turn up in
        // it.
        if (net.endsLeftAt(start) == 0) continue;
        tree group = net.buildTree(start);
        group.listTree(net.names);
        group.closeLoops();
        group.listTree(net.names);
        group.makeOrderedPlotList(optPath);
    }
    // This writes one row for each entry of optPath, so the path must hold each segment exactly
    // once to fill the table.
    std::ranges::transform(optPath, table.begin(), [&](int segment) {
        const Column& given = workTable[std::abs(segment) - 1];
        return segment > 0 ? given : Column{given[2], given[3], given[0], given[1], given[4]};
    });
}

void PlotOptimizer::testMe() {
    Debug::clearDebug();
    // Five unit squares in a row, 20 segments in all. Inner sides occur twice and no point has a
    // single end, so the walk has to begin on a closed shape.
    std::vector<Column> table;
    for (const double left : {0, 1, 2, 3, 4}) {
        const double right = left + 1;
        table.insert(table.end(),
                     {{left, 0, right, 0}, {right, 0, right, 1}, {right, 1, left, 1}, {left, 1, left, 0}});
    }
    Optimize(table);
}

std::string PlotOptimizer::getOptPath() const {
    std::vector<std::string> segments;
    segments.reserve(optPath.size());
    for (const int segment : optPath)
        segments.push_back(numbers::toText(segment));
    return text::join(segments, " ");
}

}  // namespace sewingOrder
