/*
 * Checks that the steps added to a transform act on a point in the order they were added, spare
 * the breaks in a path and can be undone. Steps pile up in the object, so every chain begins with
 * resetTransform.
 */
#include "geometry/points/transform.h"

#include <gtest/gtest.h>
#include <random>

namespace {

void expectNear(MyPoint point, MyPoint expected) {
    EXPECT_NEAR(point.x, expected.x, 1e-5);
    EXPECT_NEAR(point.y, expected.y, 1e-5);
}

}  // namespace

TEST(transform, appliesItsStepsInTheirOrder) {
    transform steps;
    steps.resetTransform();
    steps.SetRotateMatrixDeg(90);
    steps.SetTranslateMatrix(10, 0);
    expectNear(steps.transformToNewPoint(1, 0), {10, 1});

    // 1,0 moves to 11,0, turns to 0,11 and is scaled to 0,33. Without this reset the two steps
    // above would still act first.
    steps.resetTransform();
    steps.SetTranslateMatrix(10, 0);
    steps.SetRotateMatrixDeg(90);
    steps.SetScaleMatrix(2, 3);
    expectNear(steps.transformToNewPoint(1, 0), {0, 33});
}

TEST(transform, leavesBreaksInAPath) {
    transform steps;
    steps.resetTransform();
    steps.SetTranslateMatrix(1, 2);
    std::vector<MyPoint> path{{0, 0}, {penUp, penUp}, {emptyPoint, emptyPoint}, {3, 4}};
    // Moved by 1,2, a break would turn into an ordinary place and the path would run on through
    // it.
    steps.transformPoints(path);
    EXPECT_EQ(path, (std::vector<MyPoint>{{1, 2}, {penUp, penUp}, {emptyPoint, emptyPoint}, {4, 6}}));
}

TEST(transform, theInverseStepsLeadBack) {
    std::mt19937 random(3);
    std::uniform_real_distribution<float> inches(-100, 100);
    std::uniform_real_distribution<float> scale(0.25, 4);
    for (int round = 0; round < 2000; ++round) {
        const float dx = inches(random), dy = inches(random), sx = scale(random), sy = -scale(random);
        const float angle = inches(random);
        transform there;
        there.resetTransform();
        there.SetTranslateMatrix(dx, dy);
        there.SetScaleMatrix(sx, sy);
        there.SetRotateMatrix(angle);
        transform back;
        back.resetTransform();
        // The opposite steps follow in reverse order. Scales are at least 0.25 in size, so their
        // inverses stay within 4.
        back.SetRotateMatrix(-angle);
        back.SetScaleMatrix(1 / sx, 1 / sy);
        back.SetTranslateMatrix(-dx, -dy);

        const MyPoint start{inches(random), inches(random)};
        MyPoint point = there.transformToNewPoint(start.x, start.y);
        back.transformPoint(point.x, point.y);
        // Before the turn a place can reach (100 + 100) * 4 = 800 on an axis, where neighbouring
        // floats are further apart than the 1e-5 allowed above.
        ASSERT_NEAR(point.x, start.x, 2e-3);
        ASSERT_NEAR(point.y, start.y, 2e-3);
    }
}
