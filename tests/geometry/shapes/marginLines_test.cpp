#include "geometry/shapes/marginLines.h"

#include "geometry/PointListUtils.h"
#include "geometry/testShapes.h"

namespace {

TEST(MarginLines, outlinesMoveByTheirMargin) {
    const struct {
        const char* what;
        const char* outline;
        float margin;
        const char* moved;
    } cases[] = {
        {"inwards", "0,0:0,10:10,10:10,0", 1, "1,1:1,9:9,9:9,1"},
        {"outwards", "0,0:0,10:10,10:10,0", -1, "-1,-1:-1,11:11,11:11,-1"},
        {"diamond", "0,1:1,0:0,-1:-1,0", 0.25F, "0,0.646:0.646,0:0,-0.646:-0.646,0"},
        {"straight on", "0,0:0,5:0,10:10,10:10,0", 1, "1,1:1,5:1,9:9,9:9,1"},
        {"closed", "0,0:0,10:10,10:10,0:0,0", 1, "1,1:1,9:9,9:9,1:1,1"},
        {"two points", "0,0:10,0", 1, "0,1:10,-1"},
        {"one point", "3,4", 1, "3,4"},
        {"nothing", "", 1, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MyMath::makeMarginLines(c.outline, c.margin), c.moved) << c.what;
}

TEST(MarginLines, blocksHaveTwoMargins) {
    EXPECT_EQ(MyMath::makeBlockMargins("0,0:10,0:10,5:0,5", -2, -1), "2,1:8,1:8,4:2,4");
    EXPECT_EQ(MyMath::makeBlockMargins("0,0:10,0:10,5:0,5:0,0", -2, -1), "2,1:8,1:8,4:2,4");
    EXPECT_EQ(MyMath::makeBlockMargins("0,0:10,0:10,5", -2, -1), "");
}

// Each with a corner more on one of its sides, where the outline runs straight on but for rounding.
TEST(MarginLines, everyMarginLineKeepsItsDistance) {
    RandomShapes shapes;
    for (int i = 0; i < 3000; ++i) {
        auto outline = shapes.convexPolygon(shapes.point(), shapes.number(3, 20), 3 + i % 6);
        const double part = shapes.number(0.1, 0.9);
        outline.insert(outline.begin() + 1,
                       MyMath::toPoint(outline[0].x + part * (outline[1].x - outline[0].x),
                                       outline[0].y + part * (outline[1].y - outline[0].y)));
        const auto margin = static_cast<float>(shapes.number(-1, 1));
        const auto moved = PointListUtils::pointListToArray(
            MyMath::makeMarginLines(PointListUtils::pointArrayToList(outline), margin));
        ASSERT_EQ(moved.size(), outline.size());
        for (std::size_t k = 0; k < outline.size(); ++k) {
            const MyPoint a = outline[k];
            const MyPoint b = outline[(k + 1) % outline.size()];
            EXPECT_NEAR(MyMath::distancePointToLineSigned(a, b, moved[k]), -margin, 0.002);
            EXPECT_NEAR(MyMath::distancePointToLineSigned(a, b, moved[(k + 1) % outline.size()]), -margin,
                        0.002);
        }
        EXPECT_LT(MyMath::distancePoints(moved[1], outline[1]), std::abs(margin) + 0.002);
    }
}

TEST(MarginLines, distanceTellsTheSide) {
    EXPECT_FLOAT_EQ(MyMath::distancePointToLineSigned({0, 0}, {10, 10}, {0, 10}), 7.0710678F);
    EXPECT_FLOAT_EQ(MyMath::distancePointToLineSigned({0, 0}, {10, 10}, {10, 0}), -7.0710678F);
    EXPECT_FLOAT_EQ(MyMath::distancePointToLineSigned({1, 1}, {1, 1}, {9, 4}), 3);
    EXPECT_EQ(MyMath::getPerpsEndLine({{{0, -1}, {0, 1}, {10, -1}, {10, 1}}}, -1), "0,-1,0,1");
}

}  // namespace
