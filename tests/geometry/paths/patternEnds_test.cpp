#include "geometry/paths/patternEnds.h"

#include "geometry/points/pointListText.h"

#include <gtest/gtest.h>

TEST(PatternEnds, areWhereItsLinesSpanItHoweverTheyWereDrawn) {
    const struct {
        const char *pattern, *start, *end;
    } cases[] = {
        {"4,0:2,1:0,0", "4,0", "0,0"},
        {"0,0:2,1:0,0", "0,0", "0,0"},
        {"0,0:4,2:8,0:#:2,0:3,-2", "0,0", "8,0"},
        {"3,-2:2,0:#:8,0:4,2:0,0", "0,0", "8,0"},
        {"7,0:9,1:9,0:7,0:#:0,0:4,2:8,0", "0,0", "8,0"},
        {"0,0:0,3:#:1,1:2,1:1,2:1,1", "0,0", "0,3"},
        // A word, one letter traced by hand
        {"5,0:4,2:4,0:5,0:#:0,0:1,0:1,1:0,0.01", "5,0", "5,0"},
        // A vine with a leaf beyond its end, and a box that is crossed out
        {"7,1:8.5,1:#:8,0:4,4:0,0", "0,0", "8,0"},
        {"5.5,3:0.5,3:#:0,0:6,0:6,6:0,6:0,0", "5.5,3", "5.5,3"},
        // An apple that does not quite close, with its vein
        {"2.8,0:0,3:3,6:6,3:3.1,0:#:2,2:4,4", "2.8,0", "2.8,0"},
        // Two strokes that cross lie level
        {"0,0:6,6:#:6,0:0,6", "0,0", "6,0"},
        // A flower: ring, stem and leaf
        {"2,0:4,2:2,4:0,2:2,0:#:2,4:2,9:#:2,7:4,6", "2,0", "2,0"},
        // Upright strokes, and a tall vine that goes across
        {"3,8:2,12:#:1,0:0,4:#:0,4.5:2,7.5", "1.5,0", "1.5,12"},
        {"4,12:8,6:#:0,6:4,0", "0,6", "8,6"},
    };
    for (const auto& [pattern, start, end] : cases) {
        const auto ends = patternEnds(PointListUtils::pointListToArray(pattern));
        EXPECT_EQ(ends.start.toString() + " to " + ends.end.toString(), std::string(start) + " to " + end)
            << pattern;
    }
}
