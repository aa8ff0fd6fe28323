#include "geometry/shapes/pointByRatio.h"

#include "geometry/lines/angles.h"
#include "geometry/points/sewingValues.h"
#include "geometry/testShapes.h"

#include <gtest/gtest.h>

namespace {

constexpr MyPoint up{penUp, penUp};

std::vector<pointSegment> sidesOf(const std::vector<MyPoint>& polygon) {
    std::vector<pointSegment> sides;
    for (std::size_t i = 0; i < polygon.size(); ++i)
        sides.push_back({polygon[i], polygon[(i + 1) % polygon.size()]});
    return sides;
}

pointByRatio ratiosOf(MyPoint point, const std::vector<pointSegment>& sides) {
    pointByRatio ratios;
    ratios.findSeg(point, sides);
    ratios.getCrossRatios(point, sides);
    return ratios;
}

const std::vector<MyPoint> rectangle{{0, 0}, {4, 0}, {4, 2}, {0, 2}};
const std::vector<MyPoint> twiceAsLarge{{0, 0}, {8, 0}, {8, 4}, {0, 4}};

}  // namespace

TEST(pointByRatio, tellsAPointByTheSidesAroundIt) {
    const auto ratios = ratiosOf({1, 0.5F}, sidesOf(rectangle));
    EXPECT_EQ(ratios.toString(), "4  0.75\r\n2  0.25\r\n3  0.75\r\n1  0.25\r\nINLINE: FALSE");
    EXPECT_EQ(ratios.crossX, 0.25F);
    EXPECT_EQ(ratios.crossY, 0.75F);
    const auto onSide = ratiosOf({0, 1}, sidesOf(rectangle));
    EXPECT_EQ(onSide.toString(), "4  0.5\r\n0  0\r\n0  0\r\n0  0\r\nINLINE: TRUE");
}

TEST(pointByRatio, putsPointsIntoAnotherPolygon) {
    const struct {
        MyPoint point;
        MyPoint placed;
    } cases[] = {
        {{1, 0.5F}, {2, 1}},
        {{0, 1}, {0, 2}},
        {up, up},
        {{emptyPoint, emptyPoint}, up},
        // Outside, where no side lies above and below: the nearest place on a side.
        {{4.001F, 1}, {8, 2}},
        {{-3, -3}, {0, 0}},
    };
    const auto target = sidesOf(twiceAsLarge);
    for (const auto& [point, placed] : cases) {
        const auto ratios = ratiosOf(point, sidesOf(rectangle));
        EXPECT_EQ(ratios.getTransformedPoint(target), placed) << point.toString();
        EXPECT_EQ(ratios.getTransformedPoint(target, true), placed) << point.toString();
        EXPECT_EQ(ratios.getCompensatedPoint(target), placed) << point.toString();
    }
    EXPECT_TRUE(ratiosOf({1, 1}, {}).isGap());
    EXPECT_EQ(ratiosOf({1, 0.5F}, sidesOf(rectangle)).getTransformedPoint({}), up);
}

TEST(pointByRatio, aPolygonMappedOntoItselfMovesNoPoint) {
    RandomShapes random;
    for (int round = 0; round < 20000; ++round) {
        auto polygon = random.convexPolygon(random.point(20), random.number(0.5, 20),
                                            static_cast<int>(random.number(3, 9)));
        if (round % 2 == 0) {
            // With a corner that points inwards.
            polygon[0] = MyMath::averagePoints(polygon[0], polygon[polygon.size() / 2]);
        }
        const auto sides = sidesOf(polygon);
        const auto& side = sides[round % sides.size()];
        const MyPoint border = side.getBorderPoint(static_cast<float>(random.number(0, 1)));
        const MyPoint beside{border.x + static_cast<float>(random.number(-0.0007, 0.0007)),
                             border.y + static_cast<float>(random.number(-0.0007, 0.0007))};
        const MyPoint between = MyMath::averagePoints(border, random.point());
        for (const MyPoint point : {border, beside, between}) {
            const auto ratios = ratiosOf(point, sides);
            // From farther outside, the nearest place may be all there is.
            if (point == between && ratios.onSide) continue;
            ASSERT_LT(MyMath::distancePoints(ratios.getTransformedPoint(sides), point), 0.001);
            ASSERT_LT(MyMath::distancePoints(ratios.getCompensatedPoint(sides), point), 0.001);
        }
    }
}

TEST(pointByRatio, bringsSidesBackToTheSafeArea) {
    const auto saved = sewingValues::state;
    sewingValues::state = {};
    sewingValues::state.setStitchesPerInch(8);
    pointSegment side;
    side.setSegment({50, -1}, {10, 20}, true);
    EXPECT_EQ(side.toString(), "45 0 10 15");
    sewingValues::state = saved;
}
