/*
 * Checks that thinning a path drops points which add nothing to its shape, but keeps corners,
 * section ends and marks. Hand-made lists cover the text forms, and a finely divided circle checks
 * the spacing at several scales. The reduction tests first reset the shared sewing state, so that
 * values set by another test cannot change the result.
 */
#include "geometry/paths/pointListReduction.h"

#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/testShapes.h"

using namespace PointListUtils;

namespace {

TEST(pointListReduction, keepsWhatShapesThePath) {
    sewingValues::state = {};
    // Section ends keep their own spelling, as in "2.0,0". What follows "$" is carried over
    // untouched, even with separators in it, and a "$" with nothing behind it is dropped.
    const struct {
        const char* what;
        const char* list;
        const char* reduced;
    } cases[] = {
        {"a straight run", "0,0:0.01,0:0.02,0:1,0:2,0", "0,0:2,0"},
        {"corners", "0,0:0.01,0:0.01,0.01:0,0.01", "0,0:0.01,0:0.01,0.01:0,0.01"},
        {"a corner given twice", "0,0:1,1:1,1:2,0", "0,0:1,1:2,0"},
        {"ends of sections, as they stand", "0,0:1,0:2.0,0#5,5:6,5:%:7,7", "0,0:2.0,0#5,5:6,5%7,7"},
        {"either form of marks", "0,0:1,0:2.0,0:#:5,5:6,5%7,7", "0,0:2.0,0#5,5:6,5%7,7"},
        {"bends by their distance", "0,0:0.05,0:0.08,0.01:0.2,0.08:0.3,0.2",
         "0,0:0.08,0.01:0.2,0.08:0.3,0.2"},
        {"a bend far from the end", "0,0:0.03,0.01:0.06,0.05:3,0.05", "0,0:0.06,0.05:3,0.05"},
        {"the block behind", "0,0:1,0:2,0$A#B:C", "0,0:2,0$A#B:C"},
        {"no block", "0,0:1,0:2,0$", "0,0:2,0"},
        {"a break at the end", "0,0:1,0:2,0#", "0,0:2,0#"},
        {"a single point", "1,1", "1,1"},
        {"nothing", "", ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(reducePointList(c.list, 1), c.reduced) << c.what;
}

TEST(pointListReduction, entriesCanBeLookedAt) {
    // The two flags follow the padded text as 1 and 0.
    EXPECT_EQ((reductionPoint{"1,2", {1, 2}, true, false}.getString()), "1,2           10");
}

// A circle of 1000 points keeps points that are just under a stitch apart, and half as many at half the size.
TEST(pointListReduction, curvesKeepAPointForEveryStitch) {
    sewingValues::state = {};
    std::vector<MyPoint> circle;
    for (int i = 0; i <= 1000; ++i)
        circle.push_back(
            MyMath::toPoint(2 * std::cos(i * MyMath::pi / 500), 2 * std::sin(i * MyMath::pi / 500)));
    for (const float scale : {2.0F, 1.0F, 0.5F}) {
        // Scales above 1 do not shorten the stitch: it is 0.095 at 2 and at 1, but 0.19 at 0.5.
        const double stitch = 0.095 / std::min(scale, 1.0F);
        const auto reduced = pointListToArray(reduceAtScale(pointArrayToList(circle), scale));
        ASSERT_GT(reduced.size(), 4 * MyMath::pi / stitch - 2);
        // The last pair is left out, since it holds whatever rest remains before the end of the
        // path.
        for (std::size_t i = 1; i + 1 < reduced.size(); ++i) {
            const double distance = MyMath::distancePoints(reduced[i - 1], reduced[i]);
            ASSERT_LT(distance, stitch);
            // Neighbours on the circle are about 0.01257 apart, so a kept point falls short of the
            // stitch by less than one such step.
            ASSERT_GT(distance, stitch - 0.0127);
        }
    }
    // A scale of 0 leaves the path whole.
    EXPECT_EQ(reducePath(circle, 0).size(), circle.size());
}

TEST(pointListReduction, breaksAreNoPlacesAtAnyScale) {
    EXPECT_EQ(reduceAtScale("0,0:1,0:#:2,0:3,0", 0.5F), "0,0:1,0#2,0:3,0");
    EXPECT_EQ(reduceAtScale("0,0:1,0#2,0:INVALID:3,0%-9999999,-9999999:4,0", 0.5F),
              "0,0:1,0#2,0:3,0%-9999999,-9999999:4,0");
}

}  // namespace
