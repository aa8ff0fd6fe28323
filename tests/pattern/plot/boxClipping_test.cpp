/*
 * Checks how a line is cut at a box into the piece inside and the pieces beyond its left and right
 * sides, and where a segment crosses a circle. What lies above or below the box is dropped.
 */
#include "pattern/plot/boxClipping.h"

#include "geometry/lines/circleCrossing.h"
#include "pattern/plot/boxSides.h"

#include <gtest/gtest.h>

namespace {

TEST(BoxClipping, keepsThePiecesOnBothSides) {
    using Piece = std::optional<PlotLine>;
    // Wrapping moves side pieces by the box width of 10: the stretch from x 12 to 10 becomes 2 to
    // 0, and 0 to -3 becomes 10 to 7. Without wrapping they stay where they are.
    const struct {
        PlotLine line;
        int wrap;
        Piece left, inside, right;
        int direction, sides;
    } cases[] = {
        {{0, 0, 10, 5}, 1, {}, PlotLine{0, 0, 10, 5}, {}, 1, 0},
        {{4, 2, 0, -2}, 0, {}, PlotLine{4, 2, 2, 0}, {}, -1, beyondTop},
        {{1, 6, 2, 7}, 1, {}, {}, {}, 0, beyondBottom},
        {{12, 1, -3, 1}, 1, PlotLine{10, 1, 7, 1}, PlotLine{10, 1, 0, 1}, PlotLine{2, 1, 0, 1}, -1, 10},
        {{-3, 1, -1, 2}, 1, PlotLine{7, 1, 9, 2}, {}, {}, 0, beyondLeft},
        {{-3, 1, -1, 2}, 0, {}, {}, {}, 0, beyondLeft},
        {{11, 1, 12, 2}, 0, {}, {}, PlotLine{11, 1, 12, 2}, 1, beyondRight},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        const ClippedLine clipped = clipBox(c.line, {0, 0, 10, 5}, c.wrap);
        EXPECT_EQ(clipped.left, c.left);
        EXPECT_EQ(clipped.inside, c.inside);
        EXPECT_EQ(clipped.right, c.right);
        EXPECT_EQ(clipped.direction, c.direction);
        EXPECT_EQ(clipped.sidesCut, c.sides);
    }
}

TEST(CircleCrossing, liesOnTheSegment) {
    using MyMath::circleLineIntersect;
    // An end 0.0005 short of the circle still counts as a crossing.
    EXPECT_EQ(circleLineIntersect({0, 0}, 1, {0, 0}, {0.9995F, 0}), (MyPoint{1, 0}));
    // At height 3 the circle is met at x 4 and -4; the crossing nearer the segment's end is
    // returned.
    EXPECT_EQ(circleLineIntersect({0, 0}, 5, {9, 3}, {-9, 3}), (MyPoint{-4, 3}));
    EXPECT_EQ(circleLineIntersect({0, 0}, 5, {3, 9}, {3, -9}), (MyPoint{3, -4}));
    EXPECT_FALSE(circleLineIntersect({0, 0}, 1, {-3, 2}, {3, 2}));
}

}  // namespace
