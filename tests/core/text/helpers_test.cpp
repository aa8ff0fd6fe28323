/*
 * Checks small helpers for texts, lists, numbers, times, files and SHA-1 digests with fixed
 * inputs. Most of them are plain functions of their arguments. The time test instead works on the
 * shared elapsedSince, which it resets first, and the file test on a temporary folder.
 */
#include "core/files/fileHelpers.h"
#include "core/records/listHelpers.h"
#include "core/text/numberHelpers.h"
#include "core/text/Sha1.h"
#include "core/text/textHelpers.h"
#include "core/text/timeHelpers.h"
#include "platform/clock.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

using namespace Utils;
using namespace QuiltCtl;

namespace {

TEST(textHelpers, fitTextsToAWidth) {
    // Mode 0 fills on the right, 1 on both sides and 2 on the left. With an odd remainder the
    // right side gets more: "ab" in 7 places has 5 to fill, 2 before and 3 behind. An unknown mode
    // gives nothing, unless the text is empty and only filling is needed. Longer texts are cut to
    // the width.
    const struct {
        const char* text;
        int width, mode;
        const char* fitted;
    } cases[] = {{"", 4, 2, "****"},      {"", 2, 3, "**"},     {"abcdef", 4, 2, "abcd"},
                 {"ab", 7, 1, "**ab***"}, {"ab", 4, 0, "ab**"}, {"ab", 4, 2, "**ab"},
                 {"ab", 4, 3, ""},        {"ab", -1, 0, ""}};
    for (const auto& [text, width, mode, fitted] : cases)
        EXPECT_EQ(padString(text, width, mode, "*"), fitted);
}

TEST(textHelpers, writeNumbersInColumns) {
    EXPECT_EQ(formatNumber(3.14159, 8, 2), "    3.14");
    EXPECT_EQ(formatNumber(3.14159F, 8, 2), "    3.14");
    EXPECT_EQ(formatNumber(2, 6, 3), " 2.000");
    // Zero decimals still leave the point standing when there is a width, but not for the width of
    // -1 below.
    EXPECT_EQ(formatNumber(12, 5, 0), "  12.");
    EXPECT_EQ(formatNumber(2.5, 4, 0), "  2.");
    EXPECT_EQ(formatNumber(1.5, -1, 0), "2");
    // In too narrow a column the decimals are lost without rounding up to 123457.
    EXPECT_EQ(formatNumber(123456.75, 6, 2), "123456");
    EXPECT_EQ(formatNumber(1e20, 7, 2), "  1E+20");
}

TEST(textHelpers, takeQuotesAndDelimitersOff) {
    // Each quote turns into a blank, which is why blanks remain around the comma, while those at
    // the ends are gone.
    EXPECT_EQ(blankOutChar(R"("x","y")", "\""), "x , y");
    // stripEnds drops the first and last character whatever they are. stripDelimiters drops them
    // only if they are the delimiter, and must cope with a single ":" that is both first and last.
    EXPECT_EQ(stripEnds("ab"), "");
    EXPECT_EQ(stripEnds("abc"), "b");
    const std::pair<const char*, const char*> cases[] = {
        {":a:b:", "a:b"}, {"::", ""}, {":", ""}, {"", ""}, {"a", "a"}};
    for (const auto& [text, stripped] : cases)
        EXPECT_EQ(stripDelimiters(text, ":"), stripped) << text;
    EXPECT_EQ(joinWith("", "b", ","), "b");
    EXPECT_EQ(joinWith("a", "b", ","), "a,b");
}

TEST(textHelpers, writeAndReadHexadecimal) {
    EXPECT_EQ(toHexPadded(255, 4), "00FF");
    EXPECT_EQ(toHexPadded(0, 2), "00");
    // The width is a minimum, so longer numbers are not cut.
    EXPECT_EQ(toHexPadded(4096, 2), "1000");
    EXPECT_EQ(parseHex("1f"), 31);
    // Characters that are not hexadecimal digits are skipped and do not count as zeros, or the
    // result would be 16.
    EXPECT_EQ(parseHex("G1-"), 1);
    EXPECT_EQ(parseHex(""), 0);
}

TEST(listHelpers, sortAndGroupItems) {
    EXPECT_EQ(sortList("b,A,c,a", ","), "A,a,b,c");
    EXPECT_EQ(groupItems("a,b,c,d,e,f,g", 3, ",", ";"), "a,b,c;d,e,f;g");
    EXPECT_EQ(groupItems("a,b,c", 3, ",", ";"), "a,b,c");
    std::vector<int> numbers{7};
    // An empty list leaves the vector untouched; any other list here replaces its content.
    parseIntegerList("", numbers);
    EXPECT_EQ(numbers, std::vector{7});
    parseIntegerList("1, 2,-3", numbers);
    EXPECT_EQ(numbers, (std::vector{1, 2, -3}));
}

TEST(numberHelpers, stayWithinBounds) {
    EXPECT_EQ(clampIncrement(5, 1, 10, 1), 6);
    EXPECT_EQ(clampIncrement(10, 1, 10, 1), 10);
    EXPECT_EQ(clampIncrement(0, 1, 10, -1), 1);
    // With the bounds the wrong way round, the upper one, here 1, decides.
    EXPECT_EQ(clampIncrement(5, 10, 1, 1), 1);
    // The difference is taken the short way round, across 0 degrees.
    EXPECT_EQ(angleDifference(350, 10), 20);
    EXPECT_EQ(angleDifference(90, 270), 180);
    EXPECT_TRUE(isOdd(-40'001));
    EXPECT_FALSE(isOdd(2.5));
}

TEST(timeHelpers, waitForAMomentAndTellTheTimePassed) {
    const platform::JumpingClock clock;
    const auto start = platform::now();
    elapsedSince.reset();
    EXPECT_EQ(getElapsedText(), "    0");
    Export::waitUntilTick(start + 12'250);
    EXPECT_GE(platform::now(), start + 12'250);
    // 12,250 ticks are 12.25 seconds, and the half is rounded to the even digit, 12.2.
    EXPECT_EQ(getElapsedText(), "  12.2");
    // This moment has already passed, so the wait must return instead of waiting for it to come
    // round again.
    Export::waitUntilTick(start);
    Export::waitUntilTick(start + 1'000'000);
    EXPECT_EQ(getElapsedText(), "     0");
}

TEST(fileHelpers, deleteOnlyEmptyFiles) {
    const TemporaryInstallFolder install{{"empty.txt", ""}, {"full.txt", "x"}};
    // The missing file is included because deleting it must cause no trouble.
    for (const auto* name : {"empty.txt", "full.txt", "missing.txt"})
        deleteIfEmpty(install.path(name));
    EXPECT_FALSE(platform::readFile(install.path("empty.txt")));
    EXPECT_TRUE(platform::readFile(install.path("full.txt")));
}

TEST(Sha1, givesThePublishedDigests) {
    EXPECT_EQ(Sha1::sha1String("abc"), "A9993E364706816ABA3E25717850C26C9CD0D89D");
    // Both functions give the same digest, here in five groups of eight digits and above without
    // blanks. An empty text gives an empty answer instead of a digest.
    EXPECT_EQ(Sha1::sha1Bytes("abc"), "A9993E36 4706816A BA3E2571 7850C26C 9CD0D89D");
    EXPECT_EQ(Sha1::sha1String(""), "");
    EXPECT_EQ(Sha1::sha1WordsToHex({1, 0, 0, 0, 0xFFFFFFFF}), "00000001 00000000 00000000 00000000 FFFFFFFF");
}

}  // namespace
