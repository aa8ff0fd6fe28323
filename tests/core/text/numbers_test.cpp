/*
 * Checks how numbers are written as text, read back, rounded and brought into integer ranges.
 * slowText and the C library's own readers provide the expected results for random values, which
 * expectExact compares in both directions. Fixed tables then settle the limits: what is written
 * with an exponent, where reading stops, and what happens on overflow, NaN and negative zero.
 * Floats are written with up to 7 significant digits and doubles with up to 15, while appendExact
 * writes as many as the value needs.
 */
#include "core/text/numbers.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <gtest/gtest.h>
#include <limits>
#include <random>

namespace {

// The slow way: all digits from the C library, which rounds the exact value, and then the point moved by
// hand.
std::string slowText(double value, int digits) {
    char buffer[64];
    // This format puts one digit before the point, so digits - 1 decimals make up the wanted
    // number of figures. 12.5 with 7 digits gives "1.250000e+01".
    std::snprintf(buffer, sizeof buffer, "%.*e", digits - 1, std::fabs(value));
    const std::string all = buffer;
    const auto mark = all.find('e');
    const int exponent = std::atoi(all.c_str() + mark + 1);
    // Leaves out the point at position 1, so "1.250000" becomes "1250000".
    auto figures = all.substr(0, 1) + all.substr(2, mark - 2);
    // Drops the closing zeros, leaving "125". For zero no other digit is found: npos + 1 wraps to
    // 0, the figures become empty, and the padding further down makes "0" of them.
    figures.resize(figures.find_last_not_of('0') + 1);
    const std::string sign = value < 0 ? "-" : "";
    // The plain form holds from 1e-7 up to, but not including, 10 to the power of digits. As a
    // float, 9999999 is written out, while 1e7 becomes "1E+07".
    if (exponent < -7 || exponent >= digits) {
        if (figures.size() > 1) figures.insert(1, ".");
        // Writes the sign and at least two digits: "E+07", but "E-300".
        std::snprintf(buffer, sizeof buffer, "E%+03d", exponent);
        return sign + figures + buffer;
    }
    // An exponent of -7 puts six zeros between the point and the first figure: "0.0000001".
    if (exponent < 0) return sign + "0." + std::string(-exponent - 1, '0') + figures;
    // Puts back zeros that belong to the whole number: 1200 has the figures "12" and the exponent
    // 3, so it needs four places.
    if (static_cast<int>(figures.size()) <= exponent + 1) figures.resize(exponent + 1, '0');
    // The point goes in only if figures are left behind it: "125" with the exponent 1 becomes
    // "12.5".
    if (static_cast<int>(figures.size()) > exponent + 1) figures.insert(exponent + 1, ".");
    return sign + figures;
}

template <typename Number>
void expectExact(Number value, int digits) {
    // Random bit patterns include infinities and NaNs, which slowText cannot take apart.
    if (!std::isfinite(value)) return;
    const auto text = numbers::toText(value);
    ASSERT_EQ(text, slowText(value, digits));
    ASSERT_EQ(numbers::toDouble(text), std::strtod(text.c_str(), nullptr)) << text;
    const float largest = std::numeric_limits<float>::max();
    // strtof returns infinity for a double too large for a float, whereas toFloat stops at the
    // largest float.
    const float single = std::clamp(std::strtof(text.c_str(), nullptr), -largest, largest);
    ASSERT_EQ(numbers::toFloat(text), single) << text;
}

TEST(numbers, writeAndReadEveryKindOfNumberExactly) {
    std::mt19937_64 random(20'240'229);
    std::uniform_real_distribution<double> inches(-150, 150);
    std::uniform_int_distribution<int> decimals(0, 9);
    for (int i = 0; i < 30'000; ++i) {
        const double coordinate = inches(random);
        // Dividing a whole number by 1e5 gives a value with at most five decimals, of the kind
        // someone would type.
        const double typed = std::round(coordinate * std::pow(10, decimals(random))) / 1e5;
        // Seven digits and a half lie exactly between two numbers of 7 digits, where a rounding
        // mistake shows. The value stays below 2^23, so a float still holds the half exactly.
        // longHalf does the same for the 15 digits of a double.
        const double half = 1e6 + static_cast<double>(random() % 7'000'000) + 0.5;
        const double longHalf = 1e14 + static_cast<double>(random() % 800'000'000'000'000) + 0.5;
        // Dividing by 1024 changes only the binary exponent, so no accuracy is lost.
        for (const double value : {coordinate, typed, half, half / 1024, longHalf, longHalf / 1024}) {
            // A failed ASSERT inside expectExact only leaves that function. This wrapper ends the
            // test as well, instead of letting thousands of further rounds report.
            ASSERT_NO_FATAL_FAILURE(expectExact(static_cast<float>(value), 7));
            ASSERT_NO_FATAL_FAILURE(expectExact(value, 15));
        }
        // Random bits reach the extreme exponents and the tiny subnormal numbers that the ranges
        // above leave out.
        const auto anyDouble = std::bit_cast<double>(random());
        const auto anyFloat = std::bit_cast<float>(static_cast<std::uint32_t>(random()));
        ASSERT_NO_FATAL_FAILURE(expectExact(anyDouble, 15));
        ASSERT_NO_FATAL_FAILURE(expectExact(anyFloat, 7));
    }
}

TEST(numbers, areWrittenAsPeopleWriteThem) {
    const std::pair<float, const char*> singles[] = {
        {0.1F, "0.1"},
        {-0.25F, "-0.25"},
        {12.5F, "12.5"},
        {1.0F / 3, "0.3333333"},
        {-9999999, "-9999999"},
        {1e7F, "1E+07"},
        {1.5e20F, "1.5E+20"},
        {1e-7F, "0.0000001"},
        {-4.371139e-8F, "-4.371139E-08"},
        {-0.0F, "0"},
        {std::nanf(""), "0"},
        {std::numeric_limits<float>::infinity(), "0"},
    };
    for (const auto& [value, text] : singles)
        EXPECT_EQ(numbers::toText(value), text);

    // This is 999999999999999.875, which rounds up to sixteen digits. The choice of form must
    // therefore follow the rounded value, not the original one.
    const double justBelow = std::nextafter(1e15, 0);
    EXPECT_EQ(numbers::toText(123456789012345.0), "123456789012345");
    EXPECT_EQ(numbers::toText(justBelow), "1E+15");
    EXPECT_EQ(numbers::toText(-2.5e-300), "-2.5E-300");
}

TEST(numbers, areReadFromTheStartOfAText) {
    const double largest = std::numeric_limits<double>::max();
    const std::string zeros(400, '0');
    // Reading ends at the first character that cannot continue the number, so "2e" is 2 and "+-3"
    // is 0. Numbers that are too large stop at the largest double, those that are too small become
    // 0. The long rows have exponents that would overflow an integer, or zeros that the exponent
    // has to be weighed against.
    const std::pair<std::string, double> cases[] = {
        {".5", 0.5},
        {"5.", 5},
        {"+3", 3},
        {" -2.5 in", -2.5},
        {"1e3", 1000},
        {"1E+03", 1000},
        {"7 items", 7},
        {"2e", 2},
        {"\r\n4\r\n", 4},
        {"", 0},
        {"-", 0},
        {".", 0},
        {"+-3", 0},
        {"inf", 0},
        {"-nan", 0},
        {"x1", 0},
        {"1e999", largest},
        {"-1e999", -largest},
        {"1e-999", 0},
        {"0e999", 0},
        {"0." + zeros + "1", 0},
        {"1" + zeros + "e-1", largest},
        {"1e99999999999999999999", largest},
        {"-1e-99999999999999999999", 0},
    };
    for (const auto& [text, value] : cases)
        EXPECT_EQ(numbers::toDouble(text), value) << text;
    EXPECT_EQ(numbers::toFloat("1e39"), std::numeric_limits<float>::max());
    EXPECT_EQ(numbers::toInt("2.5"), 2);
    EXPECT_EQ(numbers::toInt("99999999999"), 2'147'483'647);
}

TEST(numbers, areToldFromOtherTexts) {
    for (const auto* text : {"1", " -1.5e3 ", ".5", "+2"})
        EXPECT_TRUE(numbers::isNumber(text)) << text;
    for (const auto* text : {"", " ", "1a", "1 2", "e5", "nan", "--1"})
        EXPECT_FALSE(numbers::isNumber(text)) << text;
}

TEST(numbers, areTakenOffATextOneByOne) {
    std::string_view text = " 1.5,2";
    float value = 0;
    ASSERT_TRUE(numbers::takeFloat(text, value));
    EXPECT_EQ(value, 1.5F);
    EXPECT_EQ(text, ",2");
    // The comma is not skipped by takeFloat, so the caller has to remove it before the next
    // number. A failed call leaves the value as it was.
    EXPECT_FALSE(numbers::takeFloat(text, value));
    EXPECT_EQ(value, 1.5F);
}

TEST(numbers, comeBackExactlyFromTheirText) {
    const auto toText = [](auto value) {
        std::string text;
        numbers::appendExact(text, value);
        return text;
    };
    EXPECT_EQ(toText(0.1F) + ' ' + toText(-0.0F) + ' ' + toText(1e-9) + ' ' + toText(-12.0),
              "0.1 0 0.000000001 -12");
    // A third needs more than the 7 digits of toText: "0.3333333" would read back as a
    // neighbouring float.
    for (const float value : {1.0F / 3, 16777.217F, 1e-40F, std::numeric_limits<float>::max()})
        EXPECT_EQ(numbers::toFloat(toText(value)), value);
    for (const double value : {1.0 / 3, 5e-324, -std::numeric_limits<double>::max()})
        EXPECT_EQ(numbers::toDouble(toText(value)), value);
}

TEST(numbers, roundHalvesToEven) {
    // 0.125 and 0.375 are exact in binary and so true halves, going to the even 0.12 and 0.38.
    // 1.005F and 1.015F lie slightly below the half and are rounded down.
    struct {
        float value;
        int decimals;
        float rounded;
    } const singles[] = {{0.125F, 2, 0.12F}, {0.375F, 2, 0.38F},      {2.5F, 0, 2},
                         {3.5F, 0, 4},       {1.005F, 2, 1},          {1.015F, 2, 1.01F},
                         {-0.4F, 0, 0},      {-9999999, 7, -9999999}, {3e38F, 3, 3e38F}};
    for (const auto& [value, decimals, rounded] : singles)
        EXPECT_EQ(numbers::roundTo(value, decimals), rounded) << value;

    // Times a hundred this is 267.5 to a double, but the number itself lies below 2.675.
    EXPECT_EQ(numbers::roundTo(2.675, 2), 2.67);
    EXPECT_EQ(numbers::toText(numbers::roundTo(123.456F, 7)), "123.456");
    // A small negative number must become a plain zero, without a minus sign.
    EXPECT_FALSE(std::signbit(numbers::roundTo(-0.001, 2)));
}

TEST(numbers, stayWithinTheRangeOfWholeNumbers) {
    // Halves go to the even number here too. Values out of range stop at the nearest limit, and
    // NaN becomes 0.
    EXPECT_EQ(numbers::toInt32(-2.5), -2);
    EXPECT_EQ(numbers::toInt32(1e300), 2'147'483'647);
    EXPECT_EQ(numbers::toInt16(-1e300), -32'768);
    EXPECT_EQ(numbers::toInt32(std::nan("")), 0);
}

}  // namespace
