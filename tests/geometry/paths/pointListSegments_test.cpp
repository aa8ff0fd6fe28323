/*
 * Checks the ways between point lists and segments, in both directions, and a few helpers for
 * boxes and outlines. The conversions differ in how they treat breaks, small gaps and decimals, so
 * the same list can give different segments. Segments are compared as text, with a space behind
 * each one.
 */
#include "geometry/paths/pointListSegments.h"

#include "geometry/paths/pointListBoxes.h"
#include "geometry/points/sewingValues.h"

#include <gtest/gtest.h>

using namespace PointListUtils;

namespace {

std::string toText(const std::vector<singleSegment>& segments) {
    std::string text;
    for (const auto& segment : segments)
        text += segment.getPointList() + ' ';
    return text;
}

}  // namespace

TEST(pointListSegments, designsBecomeListsAndBack) {
    std::vector<singleSegment> design(3);
    design[0].setSegment(0, 0, 1, 0);
    design[1].setSegment(1.0004F, 0, 2, 0);
    design[2].setSegment(3, 0, 4, 0);
    // The ends 1 and 1.0004 count as joined and the later start is written, so the first segment
    // comes back slightly longer.
    EXPECT_EQ(segmentsToPointList(design), "0,0:1.0004,0:2,0#3,0:4,0");
    EXPECT_EQ(segmentsToPointList({}), "");
    EXPECT_EQ(toText(sectionsToArray("0,0:1.0004,0:2,0#3,0:4,0")), "0,0:1.0004,0 1.0004,0:2,0 3,0:4,0 ");
}

TEST(pointListSegments, sectionsCloseSmallGaps) {
    // The gap of 0.05 is below 0.1, so the second section starts where the first ended. Short
    // segments within a section, like 2,0 to 2.05,0 below, are kept.
    EXPECT_EQ(toText(sectionsToArray("0,0:1,0#1.05,0:2,0", 0.1F)), "0,0:1,0 1,0:2,0 ");
    EXPECT_EQ(toText(sectionsToArray("0,0:1,0:#:1.05,3:2,0:2.05,0:3,0", 0.1F)),
              "0,0:1,0 1.05,3:2,0 2,0:2.05,0 2.05,0:3,0 ");
    EXPECT_EQ(toText(sectionsToArray("0,0:1,0#1.05,0:2,0")), "0,0:1,0 1.05,0:2,0 ");
    EXPECT_EQ(toText(sectionsToArray("0,0:1,0:1,0:INVALID:2,0", 0)), "0,0:1,0 1,0:2,0 ")
        << "no stitch on the spot";
    // The last argument limits the number of segments.
    EXPECT_EQ(sectionsToArray("0,0:1,0:2,0:3,0:4,0", 0, 2).size(), 2U);
}

TEST(pointListSegments, listsBecomeSegmentsForMeasuringAndPrinting) {
    // With true the break is bridged, and the bridge from 1,0 to 0.5,1 is turned so that its
    // smaller x comes first.
    EXPECT_EQ(toText(pointListToSegmentObjects("0,0:1,0#0.5,1:2,2:#", true)), "0,0:1,0 0.5,1:1,0 0.5,1:2,2 ");
    EXPECT_EQ(toText(pointListToSegmentObjects("1,0:0,0", false)), "1,0:0,0 ");
    EXPECT_TRUE(pointListToSegmentObjects("1,0", true).empty());
    // Here breaks are not bridged, and 1.00049 is rounded to 1.
    EXPECT_EQ(toText(pointListToSegmentArray("0,0:1.00049,0#2,0:3,0:#:4,0:5,0")), "0,0:1,0 2,0:3,0 4,0:5,0 ");
    EXPECT_TRUE(pointListToSegmentArray("").empty());
}

TEST(pointListSegments, boxesAndOutlines) {
    sewingValues::state = {};
    EXPECT_EQ(getWorkAreaBox(), "0,0:42,0:42,12:0,12");
    EXPECT_EQ(closePointList("0,0:1,0:1,1"), "0,0:1,0:1,1:0,0");
    EXPECT_EQ(closePointList("0,0:1,0:0,0"), "0,0:1,0:0,0");
    EXPECT_EQ(closePointList(""), "");
    EXPECT_EQ(getSectionExtents("0,0:1,2:#:3,3:2,4", "POINTS"), "0,0:1,2#2,3:3,4");
    EXPECT_TRUE(segmentHitsBoxes({0, 1.5F}, {3, 1.5F}, "5,5:6,6#1,1:2,2"));
    // A segment wholly inside a box crosses no edge and is no hit.
    EXPECT_FALSE(segmentHitsBoxes({1.2F, 1.2F}, {1.8F, 1.8F}, "1,1:2,2"));
    EXPECT_FALSE(segmentHitsBoxes({0, 1.5F}, {3, 1.5F}, ""));
}
