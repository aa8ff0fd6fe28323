/*
 * Tests a single line and the SliceSection, a run of lines in which each begins where the one
 * before ends. Sections are written as text with sectionOf and read back with textOf, where a
 * slash marks a gap. The tests cover growing, turning, dropping a doubled line, the shortest
 * length worth sewing and clipping to a region.
 */
#include "pattern/slices/SliceSection.h"

#include "geometry/lines/clippingBox.h"
#include "geometry/points/sewingValues.h"
#include "sliceText.h"

#include <gmock/gmock.h>

namespace {

// A point past either end gives -1 instead of a distance, so even a reach of 10 doesn't find the
// line there. A line without length is measured as a point: 3 across and 4 down make 5.
TEST(LineSegment, isFoundOnlyBesideItselfNotBeyondItsEnds) {
    const LineSegment line{0, 0, 4, 0};
    EXPECT_EQ(line.distancePointToSegment(1, 3), 3);
    EXPECT_EQ(line.distancePointToSegment(4.001, 0), -1);
    EXPECT_FALSE(line.isItMe(4.001, 0, 10));
    EXPECT_EQ((LineSegment{1, 1, 1, 1}.distancePointToSegment(4, 5)), 5);
}

TEST(SliceSection, growsOnlyWhereALineStartsAtItsEnd) {
    SliceSection section;
    EXPECT_TRUE(section.addNewLine({0, 0, 1, 0}));
    EXPECT_TRUE(section.addNewLine({1, 0, 2, 0}));
    EXPECT_FALSE(section.addNewLine({2.0001, 0, 3, 0}));
    EXPECT_EQ(textOf(section), "0,0 1,0 2,0");
}

TEST(SliceSection, isTurnedToRunDownwardsOrToTheRight) {
    struct Case {
        const char* before;
        bool leftToRight, topDown;
        const char* after;
    };
    // With leftToRight a path of several lines is turned only if its ends are nearly level: 0.04
    // apart is close enough, 0.06 is not. For a single line it is the other way round: the level
    // one stays and the sloping one is turned.
    const Case cases[] = {
        {"0,5 1,1", false, true, "1,1 0,5"},
        {"0,5 3,3 1,1", false, true, "1,1 3,3 0,5"},
        {"0,1 3,3 1,5", false, true, "0,1 3,3 1,5"},
        {"5,1 3,3 1,1.04", true, false, "1,1.04 3,3 5,1"},
        {"5,1 3,3 1,1.06", true, false, "5,1 3,3 1,1.06"},
        {"5,1 1,1", true, false, "5,1 1,1"},
        {"5,2 1,1", true, false, "1,1 5,2"},
    };
    for (const Case& c : cases) {
        SliceSection section = sectionOf(c.before);
        section.Optimize(c.leftToRight, c.topDown);
        EXPECT_EQ(textOf(section), c.after) << c.before;
    }
}

// Only the last line is compared with its neighbour, so one of three equal lines goes and two
// remain.
TEST(SliceSection, losesALastLineThatIsThereTwice) {
    SliceSection section{{{0, 0, 1, 1}, {0, 0, 1, 1}, {0, 0, 1, 1}}};
    section.Optimize(false, false);
    EXPECT_EQ(section.getCount(), 2);
}

TEST(SliceSection, isTooShortToSewBelowNineTenthsOfAStitch) {
    const sewingValues::State before = sewingValues::state;
    // The path is 0.11 long. At 8 stitches to the inch nine tenths of a stitch are 0.1125, which
    // is more, and at 10 they are 0.09, which is less.
    const SliceSection section = sectionOf("0,0 0.05,0 0.11,0");
    sewingValues::state.setStitchesPerInch(8);
    EXPECT_TRUE(section.isSingularity());
    sewingValues::state.setStitchesPerInch(10);
    EXPECT_FALSE(section.isSingularity());
    sewingValues::state = before;
}

TEST(SliceSection, keepsWhatLiesInARegionWithTheGapsBetween) {
    clippingBox region;
    region.setRegion(0, 0, 10, 5);
    // The path leaves at x = 10 and comes back there one lower. The line from 12,1 to 12,2
    // disappears, and the two remaining parts aren't joined.
    EXPECT_EQ(textOf(sectionOf("0,1 5,1 12,1 12,2 8,2").clip(region)), "0,1 5,1 10,1 / 10,2 8,2");
    EXPECT_EQ(sectionOf("0,6 10,6").clip(region).getCount(), 0);
}

}  // namespace
