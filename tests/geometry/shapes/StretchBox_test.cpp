/*
 * Checks a box that is stretched by handles, turned, moved and flipped, starting from a rectangle
 * of 8 by 4. A change goes through the box's own calls, and its corners are then compared with
 * expected ones or with those of a second box built from its parameters. That comparison is the
 * main rule here: rectangle and parameters together must give the same corners again.
 */
#include "geometry/shapes/StretchBox.h"

#include <gtest/gtest.h>
#include <random>

namespace {

constexpr StretchBox::Corners rectangle{{{0, 0}, {8, 0}, {8, 4}, {0, 4}}};

StretchBox box(const StretchBox::Parameters& parameters = {}) {
    StretchBox result;
    // The parameters describe changes to the reference rectangle, so that is set first.
    result.setRefPoints(rectangle);
    result.forceParameters(parameters);
    return result;
}

void expectNear(MyPoint point, MyPoint expected) {
    EXPECT_NEAR(point.x, expected.x, 1e-3);
    EXPECT_NEAR(point.y, expected.y, 1e-3);
}

}  // namespace

TEST(StretchBox, stretchesByEachHandleAndKeepsTheOppositeSide) {
    // Handles 1 to 4 are the corners, 5 to 8 the middles of the sides and 9 the centre, which
    // stretches nothing. A corner follows both coordinates, a side only one: handle 5 takes the
    // 0.5 and ignores the 1.
    const struct {
        int handle;
        MyPoint from;
        StretchBox::Corners expected;
    } cases[] = {
        {1, {0, 0}, {{{1, 0.5F}, {8, 0.5F}, {8, 4}, {1, 4}}}},
        {2, {8, 0}, {{{0, 0.5F}, {9, 0.5F}, {9, 4}, {0, 4}}}},
        {3, {8, 4}, {{{0, 0}, {9, 0}, {9, 4.5F}, {0, 4.5F}}}},
        {4, {0, 4}, {{{1, 0}, {8, 0}, {8, 4.5F}, {1, 4.5F}}}},
        {5, {4, 0}, {{{0, 0.5F}, {8, 0.5F}, {8, 4}, {0, 4}}}},
        {6, {8, 2}, {{{0, 0}, {9, 0}, {9, 4}, {0, 4}}}},
        {7, {4, 4}, {{{0, 0}, {8, 0}, {8, 4.5F}, {0, 4.5F}}}},
        {8, {0, 2}, {{{1, 0}, {8, 0}, {8, 4}, {1, 4}}}},
        {9, {4, 2}, rectangle},
    };
    for (const auto& [handle, from, expected] : cases) {
        SCOPED_TRACE(handle);
        StretchBox stretched = box();
        // This call also chooses the handle that doSizeMode pulls, so it has to come first.
        EXPECT_EQ(stretched.getSizeMode(from), handle);
        stretched.doSizeMode({from.x + 1, from.y + 0.5F});
        for (int i = 0; i < 4; ++i)
            expectNear(stretched.boxCorners()[i], expected[i]);
    }
}

TEST(StretchBox, itsParametersAlwaysDescribeIt) {
    std::mt19937 random(4);
    std::uniform_real_distribution<float> inches(-3, 3);
    for (int round = 0; round < 500; ++round) {
        SCOPED_TRACE(round);
        // Rotations reach 300 degrees either way, and the rounds pass through all four mixes of
        // the two flags.
        StretchBox changed = box({inches(random), inches(random), inches(random), inches(random),
                                  inches(random) * 100, round % 2 == 1, round % 3 == 1});
        // A stretch that does not carry a side across the opposite one.
        const MyPoint corner = changed.boxCorners()[round % 4];
        changed.getSizeMode(corner);
        changed.doSizeMode({corner.x + inches(random) / 10, corner.y + inches(random) / 10});
        changed.doRotate({9, 1}, {inches(random), 7});
        changed.doMove(inches(random), 1);

        StretchBox copy;
        copy.setMe(changed);
        // It knows nothing of the calls above, so the parameters alone must carry the stretch, the
        // turn and the move.
        const StretchBox rebuilt = box(changed.getParameters());
        for (int i = 0; i < 4; ++i) {
            expectNear(rebuilt.boxCorners()[i], changed.boxCorners()[i]);
            expectNear(copy.boxCorners()[i], changed.boxCorners()[i]);
        }
        if (HasFailure()) break;
    }
}

TEST(StretchBox, turnsFlipsAndIsHit) {
    StretchBox turned = box({0, 0, 0, 0, 350, false, false});
    turned.lockRotate({6, 2}, {6, 2.7279F});  // 20 degrees about (4, 2)
    // 350 + 20 passes 360 and becomes 10. The drag really measures about 19.999 degrees, so the
    // narrow limit holds only if lockRotate settles on a step.
    EXPECT_NEAR(turned.getParameters().rotation, 10, 1e-6);
    // Counted the other way round: 360 - 10, and 360 instead of 0 for a box that is not turned.
    EXPECT_NEAR(turned.getRotationAngle(), 350, 1e-6);
    EXPECT_EQ(box().getRotationAngle(), 360);

    StretchBox flipped = box();
    // The direction from the centre 4,2 picks the flip: below or above swaps top and bottom,
    // beside it swaps left and right. The later flip upwards undoes this one, so corner 0 ends at
    // 8,0.
    flipped.doFlip({4, -50});
    flipped.transformPoints();
    expectNear(flipped.boxCorners()[0], {0, 4});
    flipped.doFlip({50, 2});
    flipped.doFlip({4, 50});
    flipped.transformPoints();
    expectNear(flipped.boxCorners()[0], {8, 0});

    EXPECT_TRUE(box().atCenter({4.9F, 2}));
    EXPECT_FALSE(box().atCenter({5.1F, 2}));
    // 4,7 lies 5 from the centre, 4,11 lies 9 from it and is a miss.
    EXPECT_EQ(box().isItMe({4, 7}), 5);
    EXPECT_EQ(box().isItMe({4, 11}), -1);

    const auto thumb = box({0, 0, 8, 0, 0, false, false}).getThumbParameters(100);
    // The third parameter widens the box to 8 + 8 = 16, and that longer side fills 95 of the 100.
    EXPECT_NEAR(thumb.scale, 95.0 / 16, 1e-5);
    EXPECT_NEAR(thumb.widthRatio, 2, 1e-6);
    // Without reference points there is no size to scale.
    EXPECT_EQ(StretchBox().getThumbParameters(100).scale, 0);
}
