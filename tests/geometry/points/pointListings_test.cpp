/*
 * Checks two other texts for points: a listing with one numbered line per point, and a row of
 * points parted by #. Both are written, read back and compared.
 */
#include "geometry/points/pointListings.h"

#include "geometry/points/pointListText.h"

#include <gtest/gtest.h>

using namespace Utils;

TEST(pointListings, nameTheIndexOfEachPoint) {
    const std::vector<MyPoint> corners{{12.5F, 3.25F}, {-1, 0}, breakPoint};
    EXPECT_EQ(pointsToText(corners, 1), "1   12.5,3.25\r\n2   -1,0\r\n3   -9999999,-9999999");
    EXPECT_EQ(pointsToText({}), "");

    std::vector<MyPoint> read(3);
    textToPoints(pointsToText(corners, 1), read, 1);
    EXPECT_EQ(read, corners);

    struct {
        const char* listing;
        const char* points;
    } const cases[] = {
        {"2   5,6\r\n0 7,8", "7,8:1,1:5,6"},
        // No line of these names a point that is there.
        {"\r\n\r\nNone\r\n3   5,6\r\n-1   5,6\r\n1E+99   5,6\r\n", "0,0:1,1:2,2"},
        {"1", "0,0:-999999,-999999:2,2"},
    };
    // A line changes just the point whose index it names, counted from 0 here; index 3 does not
    // make the vector grow. An index without coordinates empties its point.
    for (const auto& [listing, points] : cases) {
        read = {{0, 0}, {1, 1}, {2, 2}};
        textToPoints(listing, read);
        EXPECT_EQ(PointListUtils::pointArrayToList(read), points) << listing;
    }
}

TEST(pointListings, holdPointsInARow) {
    const std::vector<MyPoint> points{{1, 2}, {3.5F, 4}, breakPoint, {0, 0}};
    // Here # parts the points, so a break has to appear as its number.
    EXPECT_EQ(pointsToHashList(points), "1,2#3.5,4#-9999999,-9999999#0,0");
    EXPECT_EQ(hashListToPoints(pointsToHashList(points)), points);
    EXPECT_TRUE(hashListToPoints("").empty());
}
