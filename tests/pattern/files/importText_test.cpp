/*
 * Feeds small texts to the reader of each foreign format and compares the path and the notice it
 * found. expectRead runs a table of cases through one reader; listOf turns the path into text,
 * with "#" between strokes, or "refused". CSV and TAP keep the sign of y, while the other formats
 * here turn it over.
 */
#include "pattern/files/importText.h"

#include "pattern/files/readers.h"

#include <gtest/gtest.h>

using namespace Import;

namespace {

using Reader = ForeignPattern (*)(std::string_view);

// A case without a notice demands that the reader found none.
struct Case {
    const char* file;
    const char* path;
    const char* notice = "";
};

void expectRead(Reader read, std::initializer_list<Case> cases) {
    for (const auto& [file, path, notice] : cases) {
        const auto pattern = read(file);
        EXPECT_EQ(listOf(pattern), path) << file;
        EXPECT_EQ(pattern.notice, notice) << file;
    }
}

}  // namespace

TEST(importText, readsPointsJoinedByCommas) {
    // An empty line parts two strokes, and columns after the second are ignored. The literal with
    // the byte order mark is split because "\xBF" would otherwise take the following 1 as another
    // hex digit.
    expectRead(importCSV,
               {{"1.5,2.5\r\n2,-3\r\n\r\n4,5\r\n6,7\r\n", "1.5,2.5:2,-3:#:4,5:6,7"},
                {"# Swirl, by Ann\r\nx,y\r\n\"1\",\"2\",note\r\n3,4", "1,2:3,4", "# Swirl, by Ann"},
                {"\xEF\xBB\xBF"
                 "1,2\r\n3,4\r\n",
                 "1,2:3,4"},
                // Tables of countries where decimals have a comma.
                {"x;y\r\n1,5;2\r\n\"2,5\";3;note\r\n", "1.5,2:2.5,3"},
                {"\"1,5\",\"2,5\"\r\n\"1,2\"\r\n3,4;note\r\n", "1.5,2.5:1,2:3,4"},
                {"By Ann, 2024\r\n1,2\r\n", "1,2"},
                {"", ""}});
}

TEST(importText, knowsTheLineEndsOfAllSystems) {
    // "\r\r\n" has to count as one line end; taken as two, it would put a break between the first
    // two points.
    for (const char* end : {"\r\n", "\n", "\r", "\r\r\n"})
        EXPECT_EQ(listOf(importCSV("1,2" + std::string(end) + "3,4" + end + end + "5,6")), "1,2:3,4:#:5,6");
}

TEST(importText, readsPointsSeparatedByBlanks) {
    // Numbers inside a sentence are no point: "in 1 9 9 9" goes to the notice.
    expectRead(importTXT,
               {{"1 2\r\n  3    4 \r\njump\r\n5\t6\r\njump position\r\n7 8\r\n", "1,-2:3,-4:#:5,-6:#:7,-8"},
                {"9 9\r\njump pos\r\n1 2\r\n3 4\r\n", "1,-2:3,-4"},
                {"\"Made by Ann\r\n1 2\r\nin 1 9 9 9\r\n\r\n", "1,-2", "Made by Ann\r\nin 1 9 9 9"}});
    // A comma can be a decimal sign, as in "0,5 1,5", or part two numbers, as in "1.5, 2".
    expectRead(importXY,
               {{"Swirl\r\n-3 4\r\n+1.5     .5\r\n1.5, 2\r\n.25 0\r\n", "-3,-4:1.5,-0.5:1.5,-2:0.25,0"},
                {"0,5 1,5\r\n2 3,5\r\n4,5 note\r\n", "0.5,-1.5:2,-3.5:4,-5"},
                {"1 2\r\n3\r\n", "refused"}});
}

TEST(importText, readsMachineCommands) {
    // An axis that is not named keeps its value: "X3" after 1.5,2.5 gives 3,2.5, and a first "Y4"
    // gives 0,4. Of the arc G02 only the end point is taken.
    expectRead(importTAP, {{"G1 X1.5 Y2.5\r\nX3\r\nM803\r\nG02 X1 Y1 I3 J4\r\n", "1.5,2.5:3,2.5:#:1,1", ""},
                           {"%\r\nG17 G20\r\nY4\r\nG01X1.5Y2\r\nX 1    Y 2\r\n", "0,4:1.5,2:1,2"},
                           {"N10 g0 x1,5 y2\r\nN20 M803\r\nN30 G1 X3 (X4)\r\n", "1.5,2:#:3,2"},
                           {"(Made by Ann)\r\n(1999) X1\r\n", "", "Made by Ann\r\n(1999) X1"}});
    // PD and PU in a row make a single break.
    expectRead(importCMD,
               {{"MIN 0 0\r\nX1 Y2\r\nx 3   y 4\r\nPD\r\nPU\r\nX5 Y6\r\nEND\r\n", "1,-2:3,-4:#:5,-6"},
                {"X1,5 Y2,25\r\n", "1.5,-2.25"},
                {"X marks your start\r\nX1 Y2\r\n", "1,-2", "x marks your start"}});
}

TEST(importText, readsBlocksOfPoints) {
    // Lines outside the blocks go to the notice, even "9 9", which looks like a point.
    expectRead(
        importSSD,
        {{"Swirl\r\n:POINTSEQUENCE\r\n1 2\r\n3   4\r\n:POINTSEQUENCE\r\n5, 6\r\n7 8\r\n:END\r\n9 9\r\n",
          "1,-2:3,-4:#:5,-6:7,-8", "Swirl\r\n9 9"},
         {":POINTSEQUENCE\r\n1 2\r\n\r\n:END\r\n", "refused"}});
}

TEST(importText, addsUpSteps) {
    // The sum runs on across a break: from 2,1 the step 0.1,0.2 leads to 2.1,1.2.
    expectRead(importQDATA, {{"$1,2\r\n#SET 3,4\r\nx,y\r\n1,1\r\n1,0\r\n#COL 2\r\n0.1,0.2\r\n0.2,0.1\r\n",
                              "1,-1:2,-1:#:2.1,-1.2:2.3,-1.3"}});
}

TEST(importText, readsSegments) {
    // Each line holds a start and an end. A start equal to the last end continues the stroke; .5,0
    // after 2,0 begins a new one.
    expectRead(importHQF, {{"* Made by Ann\r\n*\r\n0 0 1 1\r\n1 1   2 0\r\n.5 0 1 1\r\nEND\r\n",
                            "0,0:1,-1:2,0:#:0.5,0:1,-1", "Made by Ann"},
                           {"0 0 1 1\r\n0 0 1\r\n", "refused"},
                           {"0 0 1 1\r\n0 0 1 one\r\n", "refused"}});
}

TEST(importText, refusesWhatIsNoPattern) {
    // Text with two bytes to a character. The length is needed because of the zero bytes, and the
    // split keeps "\0" and "2" from merging into one octal escape.
    const std::string wide(
        "1\0,\0"
        "2\0\r\0\n\0",
        10);
    EXPECT_EQ(importCSV(wide).error, "This is not a text file.");
    EXPECT_EQ(importXY("1 2\r\n-9999999 5\r\n").error, "A point lies too far away.");
    EXPECT_EQ(importXY("1 2\r\n1\r\n").error, "Line 2 cannot be read.");
    std::string large;
    // Runs 500001 times: that many points make 500000 lines, one more than fits.
    for (int i = 0; i <= 500'000; ++i)
        large += "1,2\n";
    EXPECT_EQ(importCSV(large).error, "The pattern has 500000 lines, and the program can hold only 499999.");
}
