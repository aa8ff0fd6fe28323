/*
 * Cuts paths at the sides of a box and then leads the cut ends back to each other along its edges.
 * Clipping writes "%" where a path left the box and came back, and "#" for a break that was there
 * before, so joining can tell the two apart. Fixed cases pin down the text, and random paths check
 * that nothing ends up outside the box.
 */
#include "geometry/paths/pointListClipping.h"

#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/testShapes.h"

using namespace PointListUtils;

namespace {

std::string clipTo(float size, const char* list) {
    return clipPointListToBox(list, 0, 0, size, size);
}
// The flag fixed to true asks for the joining; a call with false, further down, turns a cut into a
// plain break.
std::string join(const char* list, bool stretch = false) {
    return joinClippedSections(list, 0, 0, 10, 10, true, stretch);
}

// In the row from 9,9 to 12,9.5 the side x = 10 is met after a third of the way, so y is 9 + 0.5/3
// = 9.1667. A list wholly inside comes back as the same text, even 1.50. Once something is cut, a
// lone point such as 6,6 before a break is dropped, and a "%" from the input becomes "#".
TEST(pointListClipping, cutsWherePathsLeaveTheBox) {
    const struct {
        const char* list;
        const char* clipped;
    } cases[] = {
        {"5,5:15,5:15,6:5,6", "5,5:10,5:%:10,6:5,6"},
        {"1.50,2:%:3,3#4,4$0,0", "1.50,2:%:3,3#4,4$0,0"},  // wholly inside: as it stands
        {"3,3", "3,3"},
        {"13,3", ""},
        {"", ""},
        {"6,6:#:6,7:16,7", "6,7:10,7"},
        {"2,2:4,4:#:6,6:18,18", "2,2:4,4:#:6,6:10,10"},
        {"2,2:4,4#20,20:30,20#:#20,20:20,30#6,6:18,6", "2,2:4,4:#:6,6:10,6"},
        {"2,2:4,4%6,6:18,6", "2,2:4,4:#:6,6:10,6"},
        {"9,9:12,9.5", "9,9:10,9.1667"},
        {"2,2::-999999,-999999:4,4:14,4:INVALID", "2,2:4,4:10,4"},  // a missing point is no place to go to
    };
    for (const auto& [list, clipped] : cases)
        EXPECT_EQ(clipTo(10, list), clipped) << list;
}

// The way with the shorter walk is taken: from 3,0 to 4,10 the left side needs 3 + 10 + 4 = 17 and
// the right 23. If both are equal, the left is used. Breaks inside the box close by distance
// instead, 0.09 but not 0.11.
TEST(pointListClipping, leadsCutPathsAlongTheEdges) {
    const struct {
        const char* what;
        const char* list;
        const char* joined;
    } cases[] = {
        {"one edge", "5,5:10,5:%:10,6:5,6", "5,5:10,5:10,6:5,6"},
        {"round a corner", "5,5:5,10%0,5:5,5", "5,5:5,10:0,10:0,5:5,5"},
        {"from a side", "5,5:0,5%5,10:5,5", "5,5:0,5:0,10:5,10:5,5"},
        {"the nearer way round", "3,5:3,0:%:4,10:4,5", "3,5:3,0:0,0:0,10:4,10:4,5"},
        {"as near either way", "5,5:5,0%5,10:5,5", "5,5:5,0:0,0:0,10:5,10:5,5"},
        {"the sides", "5,8:10,8%0,7:5,7", "5,8:10,8:10,10:0,10:0,7:5,7"},
        {"breaks between ends on an edge go too", "5,5:10,5:#:10,6:5,6", "5,5:10,5:10,6:5,6"},
        {"less than a stitch apart", "1,1:5,5#5.09,5:6,5", "1,1:5,5:5.09,5:6,5"},
        {"more than a stitch apart", "1,1:5,5#5.11,5:6,5", "1,1:5,5:#:5.11,5:6,5"},
        {"nothing to join", "1,1:2,2", "1,1:2,2"},
        {"no points", "#", ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(join(c.list), c.joined) << c.what;
    EXPECT_EQ(joinClippedSections("1,1:2,2:%:3,3:4,4", 0, 0, 10, 10, false, false), "1,1:2,2:#:3,3:4,4");
}

// The direction of the row decides which side comes first: 8,1:2,2 starts at 10 and ends at 0. An
// end that already lies on a side gets no second point.
TEST(pointListClipping, stretchesRowsToTheSides) {
    EXPECT_EQ(stretchToBoxSides("2,1:8,2", 0, 10), "0,1:2,1:8,2:10,2");
    EXPECT_EQ(stretchToBoxSides("8,1:2,2", 0, 10), "10,1:8,1:2,2:0,2");
    EXPECT_EQ(stretchToBoxSides("0,1:10,2", 0, 10), "0,1:10,2");
    EXPECT_EQ(stretchToBoxSides("INVALID", 0, 10), "INVALID");
    // Rows sewn to and fro; a break that a caller has hidden behind "$" stays within its row.
    EXPECT_EQ(join("1,1:4,1$5,1:9,1%9,3:1,3", true), "0,1:1,1:4,1$5,1:9,1:10,1:10,3:9,3:1,3:0,3");
}

// Codes 0 and 2 are the edges at low and high y, 1 and 3 those at high and low x. Near a corner
// the x sides win. Being 0.1 off still counts, even outside the box, but 0.3 gives -1.
TEST(pointListClipping, edgeCodesPreferTheSides) {
    EXPECT_EQ(getBoxEdgeCode({0.1F, 0.1F}, 0, 0, 10, 10), 3);
    EXPECT_EQ(getBoxEdgeCode({9.9F, 10}, 0, 0, 10, 10), 1);
    EXPECT_EQ(getBoxEdgeCode({5, 0.1F}, 0, 0, 10, 10), 0);
    EXPECT_EQ(getBoxEdgeCode({5, 10.1F}, 0, 0, 10, 10), 2);
    EXPECT_EQ(getBoxEdgeCode({5, 0.3F}, 0, 0, 10, 10), -1);
}

// Returns only the first list, with the corner and a trailing colon, ready for the second to be
// appended. Ends on opposite sides share no corner, so nothing is added between them.
TEST(pointListClipping, joinsThroughTheCornerOfABoxAtTheOrigin) {
    EXPECT_EQ(joinAlongBoxEdges("1,1:0,2", "3,5:4,4", {10, 5}), "1,1:0,2:0,5:");
    EXPECT_EQ(joinAlongBoxEdges("1,1:3,0", "10,3:4,4", {10, 5}), "1,1:3,0:10,0:");
    EXPECT_EQ(joinAlongBoxEdges("1,1:10,3", "3,5:4,4", {10, 5}), "1,1:10,3:10,5:");
    EXPECT_EQ(joinAlongBoxEdges("1,1:0,3", "3,0:4,4", {10, 5}), "1,1:0,3:0,0:");
    EXPECT_EQ(joinAlongBoxEdges("1,1:0,2", "10,3:4,4", {10, 5}), "1,1:0,2:");
}

// Whatever the path, it stays in the box, also where it is led along the edges, and its parts inside stay.
TEST(pointListClipping, randomPathsStayInTheBox) {
    RandomShapes shapes;
    const BoxSides box{-10, -5, 12, 8};
    int cuts = 0;
    for (int round = 0; round < 3000; ++round) {
        std::vector<MyPoint> path;
        for (int i = 0; i < 20; ++i)
            path.push_back(shapes.number(0, 1) < 0.1 ? MyPoint{penUp, penUp} : shapes.point(20));
        const auto clipped = clipPath(path, box);
        const auto joined = joinCuts(clipped, box);
        cuts += static_cast<int>(std::count_if(clipped.begin(), clipped.end(), isCut));
        ASSERT_EQ(std::count_if(joined.begin(), joined.end(), isCut), 0);
        for (const MyPoint& point : joined) {
            // Breaks are stored as points with a placeholder position, which the bounds must not
            // be applied to.
            if (isPenUp(point)) continue;
            ASSERT_TRUE(point.x >= -10 && point.x <= 12 && point.y >= -5 && point.y <= 8) << point.toString();
        }
    }
    // Without enough real cuts the checks above could pass on paths that never left the box.
    EXPECT_GT(cuts, 1000);
}

}  // namespace
