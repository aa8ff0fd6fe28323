/*
 * Checks that what is scrambled can be read back: numbers with a shared seed, short texts, and
 * sealed data texts that reveal damage. Two Scrambler objects stand for the writing and the
 * reading side, linked only by the seed and numbers passed on as text. The last test reads the
 * version from an install folder into the global state.
 */
#include "pattern/files/Encryption.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "support/installFolder.h"

#include <gtest/gtest.h>

using namespace Encryption;

// Joints are compared exactly, so a place that is stored twice must come back as one.
TEST(Encryption, numbersThatAreStoredTwiceComeBackEqual) {
    Scrambler writing;
    Scrambler reading;
    for (const double count : {0.0, 7.0, 500'000.0}) {
        // The count stands before the decimal point and the seed behind it; the reader must arrive
        // at the same seed whatever the count is.
        reading.setScrambleSeed(numbers::toDouble(numbers::toText(count + writing.newScrambleSeed())));
        const auto store = [&](float value) {
            const std::string text = numbers::toText(writing.scrambleValue(value));
            return static_cast<float>(reading.unscrambleValue(numbers::toDouble(text)));
        };
        // The factor is negative, so both signs are tried while the size grows.
        for (float value = 1e-8F; value < 1e12F; value *= -1.37F) {
            const float first = store(value);
            ASSERT_EQ(first, store(value)) << value;
            ASSERT_NEAR(first, value, 5.1e-10);
            // Floats just above 0.02 lie about 1.9e-9 apart, so an error of 5e-10 is less than
            // half a step and rounds back to the same float. Smaller ones may come back slightly
            // changed, but equally each time.
            if (std::fabs(value) > 0.02F) {
                ASSERT_EQ(first, value);
            }
        }
    }
}

TEST(Encryption, aSeedHasFiveDecimals) {
    Scrambler scrambler;
    EXPECT_EQ(scrambler.newScrambleSeed(0.123456), 0.12346);
    const double seed = scrambler.newScrambleSeed();
    EXPECT_TRUE(seed >= 0 && seed < 1);
    // Five decimals survive being written as text, so both sides work with the same seed.
    EXPECT_EQ(numbers::roundTo(seed, 5), seed);
    Scrambler same;
    same.setScrambleSeed(seed);
    EXPECT_EQ(scrambler.scrambleValue(1), same.scrambleValue(1));
}

TEST(Encryption, textsComeBackAndPlainOnesStay) {
    std::string allBytes;
    for (int code = 0; code < 256; ++code)
        allBytes += static_cast<char>(code);
    for (const std::string& text : {allBytes, std::string("Ann"), std::string()}) {
        const std::string scrambled = scrambleText(text);
        EXPECT_NE(scrambled, text);
        EXPECT_EQ(unscrambleText(scrambled), text);
    }
    EXPECT_EQ(scrambleText("Ann", 0.5), scrambleText("Ann", 0.5));
    // Texts that were never scrambled must be recognised and returned as they are.
    for (const char* plain : {"", "1,2#3,4", "1,2:3,4", "Ann", "1.5:2.5:3"})
        EXPECT_EQ(unscrambleText(plain), plain);
}

TEST(Encryption, dataTextsProveThemselvesWhole) {
    const std::string text = "<LINKS>\r\n<A>b</A>\r\n</LINKS>";
    const std::string sealed = xmiUtils::getTag(sealDataText(text), "0");
    EXPECT_EQ(openDataText(sealed, false), text);
    EXPECT_EQ(openDataText(sealDataText("").substr(3, 0), false), "");

    std::string file;
    // Builds the layout with numbered lines: eight digits, three spaces and two groups of 16
    // characters. The size is checked first because substr throws when it starts behind the end.
    for (std::size_t at = 0; at < sealed.size(); at += 32)
        file += "0000000" + numbers::toText(static_cast<int>(at % 10)) + "   " + sealed.substr(at, 16) + ' ' +
                (at + 16 < sealed.size() ? sealed.substr(at + 16, 16) : "") + "\r\n";
    EXPECT_EQ(openDataText(file + "END\r\n", true), text);

    std::string changed = sealed;
    // Picks a character that surely differs from the one there.
    changed[4] = changed[4] == '0' ? '1' : '0';
    for (const std::string& damaged :
         {changed, sealed.substr(2), std::string("END"), std::string(corrupted)}) {
        EXPECT_EQ(openDataText(damaged, false), corrupted);
        EXPECT_EQ(openDataText(damaged, true), corrupted);
    }
}

TEST(Encryption, theVersionComesFromTheLogOrTheFileBesideIt) {
    const TemporaryInstallFolder install{{R"(supt\auxfiles\Version.xml)", "<VERSION>4.1</VERSION>\r\n"}};
    readVersionInfo();
    EXPECT_EQ(state.versionText, "4.1");
    // Once the log exists it wins over the other file.
    install.add(R"(Version\versionLog.xml)", "<0>\r\n<VERSION>4.2</VERSION>\r\n</0>\r\n");
    readVersionInfo();
    EXPECT_EQ(state.versionText, "4.2");
    state = {};
}
