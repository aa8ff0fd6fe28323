/*
 * Writes flat lines to a text file and reads them back, with four or six values to a line, then
 * checks that unreadable files leave the caller's list alone.
 */
#include "pattern/files/flatArrayFileHandler.h"

#include "support/installFolder.h"

#include <gtest/gtest.h>

using namespace flatArrayFileHandler;

TEST(flatArrayFileHandler, keepsLinesInOneLineOfText) {
    const TemporaryInstallFolder install;
    const std::string path = install.path("t_1.txt");
    const std::vector<Flatten::FlatLine> lines{{{1, 2.5F, -3, 4, 0xFF8040}, 7}, {{4, 5, 6, 7, 1}, 2}};
    ASSERT_TRUE(saveFlatArray(lines, 4, path));
    // The number of lines, the values per line, then the lines themselves, all parted by "#".
    EXPECT_EQ(install.read("t_1.txt"), "2#4#1,2.5,-3,4#4,5,6,7\r\n");
    // Starts with one entry, to show that reading replaces the list instead of adding to it.
    std::vector<Flatten::FlatLine> read{{}};
    ASSERT_TRUE(readFlatArray(read, path));
    ASSERT_EQ(read.size(), 2U);
    // Four values carry only the coordinates, so the fifth number comes back as 0; six values keep
    // it and the segment.
    EXPECT_EQ(read[0], (PlotLine{1, 2.5F, -3, 4, 0}));

    ASSERT_TRUE(saveFlatArray(lines, 6, path) && readFlatArray(read, path));
    EXPECT_EQ(read[0], lines[0]);
    EXPECT_EQ(read[0].segment, 7);
    // Each text lacks a part or promises more lines than it holds.
    for (const char* damaged : {"", "2", "2#4", "3#4#1,2,3,4", "999999999#4#1,2,3,4"}) {
        install.add("t_1.txt", damaged);
        EXPECT_FALSE(readFlatArray(read, path)) << damaged;
        EXPECT_EQ(read.size(), 2U);
    }
    EXPECT_FALSE(readFlatArray(read, install.path("missing.txt")));

    ASSERT_TRUE(saveFlatArray({}, 4, path) && readFlatArray(read, path));
    EXPECT_TRUE(read.empty());
}
