/*
 * Checks how a pattern is fitted into a triangle, either stretched to the target's shape less a
 * margin, or centred at its own size. The pattern first gets a base triangle of its own, which is
 * then related to the target; results are read as points or as coloured lines. The stretching
 * tests share one helper that keeps the order of calls.
 */
#include "placement/polygon/TriangleBorders.h"

#include "geometry/lines/angles.h"
#include "geometry/shapes/insetPolygon.h"
#include "placement/polygon/paths.h"

namespace {

// Its own base triangle, then the centre of that.
constexpr std::string_view outline = "16,8:26,8:21,3#21,6.333333:21,8";

TriangleBorders loaded(std::string_view pattern = outline) {
    TriangleBorders triangle;
    triangle.serializeSegments(linesOf(pattern));
    return triangle;
}

void stretch(TriangleBorders& triangle, const MyMath::Triangle& target, float margin) {
    // createPatternMargin() takes no arguments and works from what is already set, so target,
    // centre and margin come first.
    triangle.setPlaceBorder(target);
    triangle.setNewCenterPoint();
    triangle.margin = margin;
    triangle.createPatternMargin();
}

}  // namespace

TEST(TriangleBorders, BaseTriangleTouchesThePatternAndMovesWithIt) {
    auto triangle = loaded("0,0:1,0");
    EXPECT_TRUE(runsThrough(triangle.getTrianglePoints(), "0,0:1,0:0.5,-0.5"));
    triangle.moveTrianglePoints(2, 3);
    EXPECT_TRUE(runsThrough(triangle.transformPattern(), "2,3:3,3"));
    // The sloping sides run at 45 degrees through 0,0 and 2,0, meeting at 1,-1 and reaching the
    // base line y = 2 at -2 and 4.
    EXPECT_TRUE(runsThrough(loaded("0,0:2,0#2,2:0,2").getTrianglePoints(), "-2,2:4,2:1,-1"));
}

TEST(TriangleBorders, StretchKeepsSectionsAndColours) {
    auto triangle = loaded();
    stretch(triangle, {{{0, 0}, {4, 0}, {0, 3}}}, 0.5);
    // The target's inner circle has centre 1,1 and radius 1, so a margin of 0.5 halves the
    // triangle around 1,1. The pattern's centre goes to the centroid of the full target, 1.3333,1,
    // not to that of the smaller triangle.
    EXPECT_TRUE(runsThrough(triangle.transformPattern(), "0.5,0.5:2.5,0.5:0.5,2#1.3333,1:1.5,0.5"));
    std::vector<PlotLine> lines(7);
    triangle.getTransformedPattern(lines);
    ASSERT_EQ(lines.size(), 3U);
    EXPECT_EQ(lines[0].end(), lines[1].start());
    EXPECT_TRUE(runsThrough(std::array{lines[2].start(), lines[2].end()}, "1.3333,1:1.5,0.5"));
    EXPECT_EQ(lines[2].colour, 3);
}

TEST(TriangleBorders, StaysInsideAMarginThatPassesTheCentre) {
    auto triangle = loaded();
    // The margin triangle shrinks to about 0.95,0.95:1.15,0.95:0.95,1.1, which no longer holds the
    // centroid 1.3333,1.
    stretch(triangle, {{{0, 0}, {4, 0}, {0, 3}}}, 0.95F);
    const auto room = MyMath::insetPolygon(triangle.getTrianglePoints(), 0.949);
    for (const MyPoint point : triangle.transformPattern())
        EXPECT_TRUE(isPenUp(point) || MyMath::pointInPolygon(room, point)) << point.toString();
}

TEST(TriangleBorders, CenterKeepsTheSizeAndTakesTheDitchLineAlong) {
    auto triangle = loaded();
    // Leaves no trace in the result: the base stays 10 long and the height 5, though the target is
    // only 2 by 3. The pattern is turned to the target's first side and its centre put on 1,0.
    triangle.margin = 1;
    triangle.centerWithinTriangle({{{0, -1}, {0, 1}, {3, 0}}});
    EXPECT_TRUE(runsThrough(triangle.transformPattern(), "-0.6667,-5:-0.6667,5:4.3333,0#1,0:-0.6667,0"));
    EXPECT_TRUE(runsThrough(triangle.getTriangleBorderMargins(), "-0.6667,-5:-0.6667,5:4.3333,0"));
}

TEST(TriangleBorders, NothingComesOfAFlatTargetOrAnEmptyPattern) {
    const auto givesNothing = [](const TriangleBorders& triangle) {
        std::vector<PlotLine> lines(2);
        triangle.getTransformedPattern(lines);
        return lines.empty();
    };
    // All three corners lie on one line, so the target has no area.
    const MyMath::Triangle flat{{{1, 1}, {2, 2}, {4, 4}}};
    auto triangle = loaded();
    triangle.centerWithinTriangle(flat);
    EXPECT_TRUE(givesNothing(triangle));
    for (const auto* pattern : {"", "2,2:2,2"}) {
        triangle = loaded();
        triangle.serializeSegments(linesOf(pattern));
        stretch(triangle, {{{0, 0}, {4, 0}, {0, 3}}}, 0);
        EXPECT_TRUE(givesNothing(triangle));
    }
}
