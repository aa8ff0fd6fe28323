/*
 * Checks the order in which PlotOptimizer sews loose segments, and how optFlow gathers segments
 * into runs. The expected orders are one-based segment numbers, with a minus sign for a segment
 * sewn from its end to its start. A random test then checks that reordering loses or changes
 * nothing.
 */
#include "sewing/order/PlotOptimizer.h"

#include "sewing/order/optFlow.h"

#include <gmock/gmock.h>
#include <random>

using namespace sewingOrder;
using Table = std::vector<PlotOptimizer::Column>;

TEST(PlotOptimizer, sewsInFewRuns) {
    const std::pair<Table, const char*> cases[] = {
        {{{0, 0, 1, 0}, {2, 0, 1.004, 0}}, "1 -2"},
        {{{0, 0, 1, 0}, {1, 0, 1, 1}, {1, 1, 0, 1}, {0, 1, 0, 0}}, "-4 -3 -2 -1"},
        {{{0, 0, 1, 0}, {5, 5, 6, 6}}, "1 2"},
        {{{0, 0, 1, 0}, {1, 0, 2, 0}, {2, 0, 3, 1}, {2, 0, 3, -1}}, "1 2 3 4"}};
    PlotOptimizer optimizer;
    // Copied, because Optimize reorders and turns the table it is given and the cases are const.
    for (auto [table, order] : cases) {
        optimizer.Optimize(table);
        EXPECT_EQ(optimizer.getOptPath(), order);
    }
    optimizer.testMe();
    EXPECT_EQ(optimizer.getOptPath(), "1 5 9 13 17 18 19 -14 -20 15 16 10 11 12 6 7 8 2 3 4");
}

TEST(PlotOptimizer, placesEverySegmentOnceInAnyTangle) {
    std::mt19937 random(5);
    for (int round = 0; round < 500; ++round) {
        // Whole coordinates from a grid of 2 to 5 values a side, so shared ends, duplicates and
        // zero-length segments come up often.
        const auto any = [&] { return static_cast<double>(random() % (2 + round % 4)); };
        Table table;
        for (int i = 0; i <= round % 40; ++i)
            table.push_back({any(), any(), any(), any(), static_cast<double>(i)});
        const Table given = table;
        PlotOptimizer().Optimize(table);
        // The fifth value is the segment's number; sorting by it undoes the reordering.
        std::ranges::sort(table, {}, [](const auto& column) { return column[4]; });
        for (std::size_t i = 0; i < table.size(); ++i) {
            const auto [x1, y1, x2, y2, number] = given[i];
            ASSERT_THAT(table[i], testing::AnyOf(given[i], PlotOptimizer::Column{x2, y2, x1, y1, number}));
        }
    }
}

TEST(OptFlow, aRunGoesOnFromItsLastSegment) {
    optFlow flow;
    flow.startSection(1, {1, 0});
    flow.addSegment(2, {1, 0}, {2, 0});
    flow.addSegment(3, {2, 0}, {3, 0});
    // It ends where the run began, not at the run's last end (3, 0), so it opens a second run.
    flow.addSegment(4000, {0, 0}, {1, 0});
    EXPECT_EQ(flow.flowCount(), 2);
    EXPECT_EQ(flow.sectionTable(), (std::map<int, bool>{{1, true}, {2, false}, {3, false}, {4000, true}}));
}
