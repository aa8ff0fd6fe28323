/*
 * Checks how a point is written to text, read back and compared. Text that holds no point becomes
 * one of two marks, emptyPoint or penUp, instead of failing. Callers then tell marks from real
 * places with isValid and isPlace, which do not agree on all of them.
 */
#include "geometry/points/MyPoint.h"

#include <gtest/gtest.h>

TEST(MyPoint, writesShortTextsWithHalvesToEven) {
    EXPECT_EQ((MyPoint{12.5F, -3}.toString()), "12.5,-3");
    EXPECT_EQ((MyPoint{0.1F, penUp}.toString()), "0.1,-9999999");
    EXPECT_EQ((MyPoint{1.23456F, 7}.toString(3)), "1.235,7");
    EXPECT_EQ(MyPoint::makeString(2.5F, 3.5F, 0), "2,4");
}

TEST(MyPoint, readsTextsAndMarksWhatIsNone) {
    // Blank text, a missing first number and words starting with INVALID in capitals give
    // emptyPoint; other unreadable text gives penUp. Whole numbers round halves to even, so -2.5
    // becomes -2 and 3.5 becomes 4. A third number is ignored.
    const struct {
        const char* text;
        MyPoint point, whole;
    } cases[] = {
        {" 1.5 , 2 ", {1.5F, 2}, {2, 2}},     {"-2.5,3.5,9", {-2.5F, 3.5F}, {-2, 4}},
        {"", {emptyPoint, emptyPoint}, {}},   {"INVALID", {emptyPoint, emptyPoint}, {}},
        {",5", {emptyPoint, emptyPoint}, {}}, {"INVALIDPOINT,3", {emptyPoint, emptyPoint}, {}},
        {"invalid", {penUp, penUp}, {}},      {"5", {penUp, penUp}, {}},
        {"1,b", {penUp, penUp}, {}},          {"1 2,3", {penUp, penUp}, {}},
    };
    for (const auto& [text, expected, whole] : cases) {
        // Starting from 7,7 shows up a read that leaves the point as it was.
        MyPoint point{7, 7};
        point.toObject(text);
        EXPECT_EQ(point, expected) << text;
        point.toObjectInt(text);
        EXPECT_EQ(point, isPlace(expected) ? whole : expected) << text;
    }
}

TEST(MyPoint, comparesWithinTolerances) {
    const MyPoint point{1, 1};
    EXPECT_TRUE(point.isEqualTo({1.0004F, 1}, 3));
    EXPECT_FALSE(point.isEqualTo({1, 1.0006F}, 3));
    EXPECT_TRUE((MyPoint{}.coordsEqual(0.00009F, 0)));
    EXPECT_FALSE((MyPoint{}.coordsEqual(0, 0.0001F)));
}

TEST(MyPoint, tellsItsSentinelsApart) {
    // Pen up in y alone makes a point invalid but leaves it a place, while emptyPoint is valid but
    // no place, so neither test can replace the other.
    const struct {
        MyPoint point;
        bool valid, place;
    } cases[] = {
        {{penUp, penUp}, false, false},          {{5, penUp}, false, true},
        {{emptyPoint, emptyPoint}, true, false}, {{emptyPoint + 5, emptyPoint}, true, false},
        {{noMinimum, noMinimum}, true, false},   {{-5000, 3}, true, true},
    };
    for (const auto& [point, valid, place] : cases) {
        EXPECT_EQ(point.isValid(), valid) << point.toString();
        EXPECT_EQ(isPlace(point), place) << point.toString();
    }
}
