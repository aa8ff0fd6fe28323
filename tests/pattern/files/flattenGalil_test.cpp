/*
 * Replays short machine programs through importQLI and compares the resulting path, written as a
 * point list in which "#" parts the strokes. The y axis is turned over on the way in, so "VP 1,1"
 * becomes "1,-1". Arcs are checked by their number of steps and a few points.
 */
#include "pattern/files/flattenGalil.h"

#include "pattern/files/readers.h"

#include <gtest/gtest.h>

using flattenGalil::importQLI;

TEST(flattenGalil, replaysPositionsAndNeedle) {
    struct {
        const char* file;
        // After VE at 2,2 the command "VP 1,0" leads to 3,2, listed as "3,-2". One incomplete VP
        // spoils the whole file, whereas an empty file is read as an empty path.
        const char* path;
    } const cases[] = {
        {"VP 1,1\r\nVP 2,1\r\nvp  3, -1<5\r\nEN\r\nVP 9,9\r\n", "1,-1:2,-1:3,1"},
        {"VP 1,1\nVP 2,1\nNEEDLE OFF\nVP 3,3\nNEEDLE ON\nVP 4,3\n", "1,-1:2,-1:#:3,-3:4,-3"},
        {"VP 1,1\rVP 2,1\rAMS\rVP 3,3\rVP 4,3\r", "1,-1:2,-1:#:3,-3:4,-3"},
        {"VP 1,1;VP 2,1;AMS\r\nVP 3,3;VP 4,3\r\n", "1,-1:2,-1:#:3,-3:4,-3"},
        // Behind the end of a sequence positions count from there.
        {"VP 0,0\r\nVP 2,2\r\nVE\r\nVP 1,0\r\nVP 1,1\r\n", "0,0:2,-2:3,-2:3,-3"},
        // Words in remarks are no commands.
        {"NO INFO Copied never, VP 9,9\r\nMOVE\r\nVP 1,1\r\n#SCREEN diagrams\r\nVP 2,1\r\n", "1,-1:2,-1"},
        {"VP 1,1\r\nVP 2\r\n", "refused"},
        {"VP 1,1 VP 2 VP 3,3", "refused"},
        {"CR 1,0,0\r\n", "refused"},
        {"CR 1,0,1E99\r\n", "refused"},
        {"", ""},
    };
    for (const auto& [file, path] : cases)
        EXPECT_EQ(listOf(importQLI(file)), path) << file;
    // A long program may have lost its line ends.
    std::string line;
    // Equal points in a row are kept, so each command must yield one.
    for (int i = 0; i < 500'000; ++i)
        line += "VP 1,1 ";
    EXPECT_EQ(importQLI(line).path.size(), 500'000);
    EXPECT_EQ(importQLI("VP 1,1\r\nVP 2,1\r\nNO INFO  Made by Ann\r\nEN").notice, "Made by Ann");
}

// A step covers at most 3.6 degrees, and an arc has at least three. 90 gives 25 steps; 45 gives
// 12.5, hence 13 with a shorter last one; 2 gives three of 0.667 degrees.
TEST(flattenGalil, tracesArcsInSteps) {
    struct {
        const char* travel;
        std::size_t steps;
        MyPoint second, last;
    } const cases[] = {{"90", 25, {0.998F, -0.0628F}, {0, -1}},
                       {"-90", 25, {0.998F, 0.0628F}, {0, 1}},
                       {"2", 3, {0.99993F, -0.01164F}, {0.99939F, -0.0349F}},
                       {"45", 13, {0.998F, -0.0628F}, {0.70711F, -0.70711F}}};
    for (const auto& [travel, steps, second, last] : cases) {
        const auto path = importQLI("VP 1,0\r\nCR 1,0," + std::string(travel)).path;
        ASSERT_EQ(path.size(), steps + 1) << travel;
        // The inner parentheses keep the macro from splitting its argument at the comma.
        EXPECT_TRUE(path.front() == (MyPoint{1, 0}));
        EXPECT_TRUE(path[1].isEqualTo(second, 3)) << path[1].toString();
        EXPECT_TRUE(path.back().isEqualTo(last, 3)) << path.back().toString();
    }
}
