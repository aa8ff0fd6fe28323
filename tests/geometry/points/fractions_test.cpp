/*
 * Checks the writing of numbers as fractions and the reading of fractions back into numbers.
 */
#include "geometry/points/fractions.h"

#include <gtest/gtest.h>

TEST(fractions, writeTheNearestStep) {
    // Rounding can carry into the whole number: 2.97 is nearest to 24 eighths and becomes 3.
    // 2.0625 lies midway between 2 and 2 1/8 and goes to 2. A result of zero loses its sign, and a
    // denominator of 0 gives the decimal form.
    const struct {
        float number;
        int denominator;
        const char* text;
    } cases[] = {
        {3.5F, 8, "3 1/2"}, {0.25F, 8, "1/4"}, {-0.375F, 8, "-3/8"}, {2.97F, 8, "3"},   {3, 8, "3"},
        {-3.01F, 8, "-3"},  {-0.01F, 8, "0"},  {2.0625F, 8, "2"},    {-0.97F, 8, "-1"}, {0.05F, 10, "0"},
        {2.5F, 0, "2.5"},   {1e-9F, 8, "0"},   {43.1F, 5, "43"},
    };
    for (const auto& [number, denominator, text] : cases)
        EXPECT_EQ(MyMath::convertToFraction(number, denominator), text) << number;
    EXPECT_EQ(MyMath::minimizedenom(12, 16), "3/4");
    EXPECT_EQ(MyMath::minimizedenom(0, 8), "0/8");
}

TEST(fractions, readWhatPeopleWrite) {
    // The sign covers the whole number and the fraction, so "-2 1/4" is -2.25. Thirds are cut to
    // three decimals.
    const struct {
        const char* text;
        float value;
    } cases[] = {{"3 1/2", 3.5F},    {"-1/3", -0.333F}, {"2", 2},  {"2.5", 2.5F}, {".5", 0.5F},
                 {"-2 1/4", -2.25F}, {"3  1/2", 3.5F},  {"1/", 0}, {"", 0},       {"40000", 40000}};
    for (const auto& [text, value] : cases)
        EXPECT_EQ(MyMath::convertToDec(text), value) << text;
    EXPECT_EQ(MyMath::translateFractionString("1/32"), 0.03125F);
    EXPECT_EQ(MyMath::translateFractionString("3/8"), 3);
}
