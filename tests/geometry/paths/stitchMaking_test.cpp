/*
 * Checks how a path becomes stitches, and how these are clipped to the safe area. Stitch length,
 * area and the choice to sew along the edge come from the shared sewing state, which the fixture
 * sets before each test and resets afterwards. Fixed lists show corners, breaks and damaged input;
 * random patterns then check the limits on length and position.
 */
#include "geometry/paths/stitchMaking.h"

#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/testShapes.h"

using namespace PointListUtils;

namespace {

// Gives the tests a safe area of 3 by 2 and 8 stitches to the inch, which is a step of 0.125. The
// state is global, so without the reset in TearDown these values would reach later tests.
class StitchMaking : public testing::Test {
  protected:
    void SetUp() override {
        sewingValues::state = {};
        sewingValues::state.safeAreaWidth = 3;
        sewingValues::state.safeAreaHeight = 2;
        sewingValues::state.setStitchesPerInch(8);
    }
    void TearDown() override { sewingValues::state = {}; }
};

TEST_F(StitchMaking, stepsAlongThePath) {
    // Corners appear twice, as the end of one run and the start of the next. At the 60 degree bend
    // the stitch goes straight across, and its length is measured that way: 0.5465 by 0.5136 gives
    // 0.75. A rest of 0.02 is added to the stitch before it. A step of 0 or a length of 1E+30
    // gives just the ends, not an endless row.
    const struct {
        const char* what;
        const char* list;
        float step;
        const char* stitches;
    } cases[] = {
        {"straight", "0,0:1,0", 0.25F, "0,0:0.25,0:0.5,0:0.75,0:1,0"},
        {"a corner is sewn", "0,0:1,0:1,1", 0.4F, "0,0:0.4,0:0.8,0:1,0:1,0:1,0.4:1,0.8:1,1"},
        {"a corner given twice", "0,0:1,0:1,0:1,1", 0.5F, "0,0:0.5,0:1,0:1,0:1,0.5:1,1"},
        {"a bend of 60 degrees is not", "0,0:1,0:1.5,0.8660254", 0.75F,
         "0,0:0.75,0:1.296535,0.513614:1.5,0.8660254"},
        {"the last stitch is not too short", "0,0:1.02,0", 0.25F, "0,0:0.25,0:0.5,0:0.75,0:1.02,0"},
        {"shorter than a stitch", "0,0:0.1,0:0.2,0", 0.25F, "0,0:0.2,0"},
        {"a dot is sewn across", "1,1:1.03,1.01:1.05,1.04:1.04,1.07:1,1.08:0.97,1.05:0.97,1.02:1,1", 0.1F,
         "1,1:1.04,1.07:1,1"},
        {"a single point", "1,2", 0.25F, "1,2:1,2"},
        {"across a break", "0,0:1,0:#:1,1:2,1", 1, "0,0:1,0:1,0:1,1:1,1:2,1"},
        {"in either form", "0,0:1,0#1,1:2,1", 1, "0,0:1,0:1,0:1,1:1,1:2,1"},
        {"past what is no place", "0,0:-999999,-999999:x:1,0:", 0.5F, "0,0:0.5,0:1,0"},
        {"nothing", "", 0.25F, ""},
        {"no step", "0,0:1,0", 0, "0,0:1,0:1,0"},
        {"damaged", "0,0:1E+30,0", 0.05F, "0,0:1E+30,0"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(makeStitchPoints(c.list, c.step), c.stitches) << c.what;
}

TEST_F(StitchMaking, staysInTheSafeArea) {
    // Without sewThru the path breaks where it leaves the area at 3,1 and starts again at 3,1.25.
    // With it, the stitches follow the edge between those places. A break in the pattern remains
    // either way, but sections wholly outside leave no mark behind.
    const struct {
        const char* what;
        const char* list;
        bool sewThru;
        const char* stitches;
    } cases[] = {
        {"inside", "1,1:1.25,1", true, "1,1:1.125,1:1.25,1"},
        {"cut off", "2.75,1:4,1:4,1.25:2.75,1.25", false, "2.75,1:2.875,1:3,1#3,1.25:2.875,1.25:2.75,1.25"},
        {"along the edge", "2.75,1:4,1:4,1.25:2.75,1.25", true,
         "2.75,1:2.875,1:3,1:3,1:3,1.125:3,1.25:3,1.25:2.875,1.25:2.75,1.25"},
        {"breaks of the pattern stay", "2.75,1:3,1:-9999999,-9999999:3,1.25:2.75,1.25#9,9:8,8", true,
         "2.75,1:2.875,1:3,1#3,1.25:2.875,1.25:2.75,1.25"},
        {"missing points", "1,1:-999999,-999999:1.25,1", true, "1,1:1.125,1:1.25,1"},
        {"outside", "4,1:5,1#4,4:5,5", true, ""},
    };
    for (const auto& c : cases) {
        sewingValues::state.sewThru = c.sewThru;
        EXPECT_EQ(makeClippedStitchList(c.list), c.stitches) << c.what;
    }
}

// The sixth stitch falls upon the bend.
TEST_F(StitchMaking, roundingMovesNoStitchAcrossAnEdge) {
    for (const MyPoint& stitch : makeStitches({{0.5F, 0}, {1, 0}, {13, 12}}, 0.1F))
        EXPECT_GE(stitch.y, 0) << stitch.x;
}

std::vector<MyPoint> randomPattern(RandomShapes& shapes, double reach) {
    std::vector<MyPoint> path(60, {1, 1});
    for (std::size_t i = 1; i < path.size(); ++i) {
        path[i] = MyMath::toPoint(path[i - 1].x + shapes.number(-reach, reach),
                                  path[i - 1].y + shapes.number(-reach, reach));
    }
    // The marks are set after the walk is complete, because each point is built on the one before
    // it.
    path[20] = {penUp, penUp};
    path[30] = {emptyPoint, emptyPoint};
    return path;
}

// Patterns that leave the safe area again and again, of lines and of short pieces.
TEST_F(StitchMaking, noStitchIsTooLongOrOutside) {
    RandomShapes shapes;
    std::size_t count = 0;
    for (int round = 0; round < 2000; ++round) {
        sewingValues::state.sewThru = round % 2 == 0;
        // Steps of at most 0.05 along x and y are shorter than a stitch, so one stitch spans
        // several points. Cycles of 2 and 3 bring both reaches together with both settings of
        // sewThru.
        const auto stitches = makeClippedStitches(randomPattern(shapes, round % 3 == 0 ? 0.05 : 0.8));
        count += stitches.size();
        // Starting with the pen up keeps the first stitch from being measured against nothing.
        MyPoint last{penUp, penUp};
        for (const MyPoint& stitch : stitches) {
            const bool isInside = stitch.x >= 0 && stitch.x <= 3 && stitch.y >= 0 && stitch.y <= 2;
            ASSERT_TRUE(isInside || isPenUp(stitch)) << stitch.toString();
            // The last stitch of a run may take up a rest of a fifth.
            if (!isPenUp(last) && !isPenUp(stitch)) {
                ASSERT_LE(MyMath::distancePoints(last, stitch), 0.125 * 1.2 + 0.0001);
            }
            last = stitch;
        }
    }
    // Loops over empty results would pass, so an average of more than 50 entries a round is
    // required.
    EXPECT_GT(count, 100000U);
}

}  // namespace
