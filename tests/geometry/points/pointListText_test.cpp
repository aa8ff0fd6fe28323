/*
 * Pins down how a text of points becomes an array and how an array becomes text. Tables of literal
 * texts fix reading and writing apart from each other, then random paths are written, read again
 * and compared with what went in. Two special points run through it all: the break, written as #,
 * and the empty point, which marks an entry that holds nothing.
 */
#include "geometry/points/pointListText.h"

#include <gtest/gtest.h>
#include <random>

using PointListUtils::pointArrayToList;
using PointListUtils::pointListToArray;

namespace {

constexpr MyPoint up{penUp, penUp};
constexpr MyPoint none{emptyPoint, emptyPoint};

}  // namespace

// A break reads the same with or without colons round it, but one at the start or end gains an
// empty neighbour when a colon joins it: #:1,2 gives three points, % alone gives one. A doubled
// colon counts as one, a third leaves an empty point.
TEST(pointListText, readsEveryFormOfBreaksAndBadEntries) {
    const struct {
        const char* text;
        std::vector<MyPoint> points;
    } cases[] = {
        {"", {}},
        {"1,2:#:3,4", {{1, 2}, up, {3, 4}}},
        {"1,2#3,4", {{1, 2}, up, {3, 4}}},
        {"1,2:#:#:3,4", {{1, 2}, up, up, {3, 4}}},
        {"1,2##:3,4", {{1, 2}, up, up, {3, 4}}},
        {"1,2##3,4", {{1, 2}, up, up, {3, 4}}},
        {"#:1,2", {none, up, {1, 2}}},
        {"1,2:#", {{1, 2}, up, none}},
        {"1,2:", {{1, 2}, none}},
        {":1,2", {none, {1, 2}}},
        {":", {none, none}},
        {"1,2::3,4", {{1, 2}, {3, 4}}},
        {"1,2:::3,4", {{1, 2}, none, {3, 4}}},
        {"1,2:%:3,4", {{1, 2}, up, {3, 4}}},
        {"1,2%3,4", {{1, 2}, up, {3, 4}}},
        {"%1,2%#3,4 %", {up, {1, 2}, up, up, {3, 4}, up}},
        {"%", {up}},
        {"5", {up}},
        {"a,b:1,2$0,0:1,:,5:INVALID", {up, up, up, none, none}},
        {"1, 2: .5 ,-.25 :1,2,7:1e1,2x", {{1, 2}, {0.5F, -0.25F}, {1, 2}, up}},
        {"-9999999,-9999999:inf,nan", {up, up}},
    };
    for (const auto& [text, points] : cases)
        EXPECT_EQ(pointListToArray(text), points) << text;
}

// An empty text returns 0 and keeps the old points, so a caller that wants none must clear the
// array itself. Other text replaces them; were it appended, points[2] would be the break.
TEST(pointListText, anEmptyTextLeavesTheArray) {
    std::vector<MyPoint> points{{1, 2}};
    EXPECT_EQ(pointListToArray("", points), 0);
    EXPECT_EQ(points.size(), 1U);
    EXPECT_EQ(pointListToArray("3,4:#:5,6", points), 3);
    EXPECT_EQ(points[2], (MyPoint{5, 6}));
}

TEST(pointListText, writesBreaksInBothForms) {
    const struct {
        std::vector<MyPoint> points;
        const char* text;
        const char* compact;
    } cases[] = {
        {{}, "", ""},
        {{up}, "#", "#"},
        {{{1.5F, 2}, up, {3, 4}}, "1.5,2:#:3,4", "1.5,2#3,4"},
        {{up, {1, 2}, up}, "#:1,2:#", "#:1,2:#"},
        {{{1, 2}, up, up, {3, 4}}, "1,2:#:#:3,4", "1,2##:3,4"},
        {{{1, 2}, up, up, up, {3, 4}}, "1,2:#:#:#:3,4", "1,2###3,4"},
    };
    for (const auto& [points, text, compact] : cases) {
        EXPECT_EQ(pointArrayToList(points), text);
        // Compact drops the colons round one break between two places, but keeps the one after a
        // pair of breaks and those beside a break at either end.
        EXPECT_EQ(pointArrayToList(points, -1, 0, 0, true), compact);
    }
    // The second argument is the index of the last point to write, not a count; -1 writes them
    // all.
    EXPECT_EQ(pointArrayToList({{1, 2}, {3, 4}, {5, 6}}, 1), "1,2:3,4");
}

TEST(pointListText, anOffsetMovesPlacesOnly) {
    EXPECT_EQ(pointArrayToList({{0, 0}, up, none, {1, 1}}, -1, 1, 0), "1,0:#:-999999,-999999:2,1");
}

TEST(pointListText, whatIsWrittenReadsBackInBothForms) {
    std::mt19937 random(1);
    std::uniform_int_distribution<int> kind(0, 4);
    std::uniform_int_distribution<int> thousandths(-200000, 200000);
    for (int round = 0; round < 2000; ++round) {
        // A break at an end would gain an empty point beside it.
        std::vector<MyPoint> points{{1, 1}};
        // Gives 0, 5, 10, 15 or 20 places. A mark only ever follows a place, so two marks never
        // meet here.
        for (int i = kind(random) * 5; i > 0; --i) {
            points.push_back({thousandths(random) / 1000.0F, thousandths(random) / 1000.0F});
            if (kind(random) == 0) points.push_back(kind(random) == 0 ? none : up);
        }
        points.push_back({2, 2});
        for (const bool compact : {false, true}) {
            const auto text = pointArrayToList(points, -1, 0, 0, compact);
            ASSERT_EQ(pointListToArray(text), points) << text;
        }
    }
}
