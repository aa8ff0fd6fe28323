#include "geometry/paths/patternEnds.h"

#include "geometry/points/pointListText.h"

#include <gtest/gtest.h>

TEST(PatternEnds, areThoseOfTheOpenLinesHoweverTheyWereDrawn) {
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
    };
    for (const auto& [pattern, start, end] : cases) {
        const auto ends = patternEnds(PointListUtils::pointListToArray(pattern));
        EXPECT_EQ(ends.start.toString() + " to " + ends.end.toString(), std::string(start) + " to " + end)
            << pattern;
    }
}
