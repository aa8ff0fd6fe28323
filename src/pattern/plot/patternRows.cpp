/*
 * Numbers the stitches that end at the left and the right edge of a pattern and pairs them into
 * rows. findEdges fills both lists once; find then walks from a right turn to the left end of its
 * row and on to the next right turn, until a list runs out. Both list positions only move forward,
 * since stitch numbers rise.
 */
#include "pattern/plot/patternRows.h"

#include "core/text/numbers.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace {

constexpr int none = -1;

class RowFinder {
  public:
    explicit RowFinder(std::span<const PlotLine> lines) : stitches(lines) { findEdges(); }

    // With 1 and 20 at the right edge and 10, 12 and 30 at the left, where 12 ends deeper than
    // stitches 1 to 10 reach, the turns become 1,12,20,30.
    std::string find() {
        std::string turns = numbers::toText(right.front());
        std::string depths;
        int turn = right.front();
        for (bool isFirst = true;; isFirst = false) {
            const int end = nextRowEnd(turn);
            if (end == none) break;
            if (!isFirst) depths += ',';
            depths += depth;
            turns += ',' + numbers::toText(end);
            turn = nextAbove(right, atRight, end);
            if (turn == none) break;
            turns += ',' + numbers::toText(turn);
        }
        return turns + '|' + depths;
    }

  private:
    const PlotLine& stitch(int number) const { return stitches[number - 1]; }

    // The stitches that end at the leftmost and at the rightmost x.
    void findEdges() {
        constexpr float near = 0.05F;
        float leftmost = stitch(1).x1;
        float rightmost = leftmost;
        for (int i = 1; i <= static_cast<int>(stitches.size()); ++i) {
            const float x = stitch(i).x2;
            // A clearly farther stitch makes the list start over; one within 0.05 joins it without
            // moving the edge.
            if (x - leftmost < -near) {
                left.clear();
                leftmost = x;
            }
            if (x - rightmost > near) {
                right.clear();
                rightmost = x;
            }
            if (x - leftmost <= near) left.push_back(i);
            if (rightmost - x <= near) right.push_back(i);
        }
    }

    static int nextAbove(const std::vector<int>& edge, std::size_t& at, int number) {
        while (at < edge.size() && edge[at] <= number)
            ++at;
        return at < edge.size() ? edge[at] : none;
    }

    // The stitch at the left edge with which the row behind a turn at the right edge ends.
    int nextRowEnd(int turn) {
        const int end = nextAbove(left, atLeft, turn);
        // At the last left stitch there is nothing further to look for, and depth keeps its value.
        if (end == none || end == left.back()) return end;
        float lowest = stitch(turn).y1;
        for (int i = turn; i <= end; ++i)
            lowest = std::max(lowest, stitch(i).y2);
        depth = numbers::toText(lowest);
        // Leaving the last stitch out of the search makes it the answer when none before it lies
        // deeper.
        const auto below = std::find_if(left.begin() + atLeft, left.end() - 1,
                                        [&](int number) { return stitch(number).y2 > lowest; });
        return *below;
    }

    std::span<const PlotLine> stitches;
    std::vector<int> left{1}, right{1};
    std::size_t atLeft = 0, atRight = 1;
    std::string depth;  // of the row found last
};

}  // namespace

std::string findRows(std::span<const PlotLine> stitches) {
    return stitches.empty() ? std::string() : RowFinder(stitches).find();
}
