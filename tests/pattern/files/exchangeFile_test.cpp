/*
 * Checks the exchange file from its header text to the finished file on disk. The header and the
 * encoded design are first examined in memory, then PatternFiler writes the design from
 * ArrayHandler's top layer, asking for the header through a callback in kpxFormat::state. Both
 * states are global and are emptied at the end.
 */
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/kpxFormat.h"
#include "pattern/files/patternFileBuilder.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/segmentStore.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

std::vector<Segment> makeDesign(std::size_t count) {
    std::vector<Segment> design(count);
    // The index becomes the starting y, so no two segments are alike.
    for (std::size_t i = 0; i < count; ++i)
        design[i].makeSeg(Segment::line, -3.6F, static_cast<float>(i), 0, 0, 0, 0, 5, 5, 255);
    return design;
}

}  // namespace

TEST(exchangeFile, beginsWithItsHeader) {
    const std::string header =
        patternFileBuilder::buildHeaderText({"Swirl", "Ann", "Ask\r\nfirst", std::nullopt});
    EXPECT_EQ(header,
              "<HEADER><QTY>1</QTY><HEADER1><TITLE>Swirl</TITLE><ARTIST>Ann</ARTIST>"
              "<COPYRIGHT>Ask\r\nfirst</COPYRIGHT><PASSWORD></PASSWORD></HEADER1></HEADER>");
    const auto file = kpxFormat::buildExchangeData(header, makeDesign(1));
    ASSERT_TRUE(file);
    // 55 is 17 fixed bytes and 38 for the one segment. The 17 include the header's length in front
    // of it and the four bytes behind it.
    EXPECT_EQ(file->size(), header.size() + 55);
    // Without the cast to unsigned char a byte above 127 could turn into a huge number, as char
    // may be signed.
    EXPECT_EQ(static_cast<std::size_t>(static_cast<unsigned char>((*file)[0])), header.size() % 256);
    EXPECT_EQ(file->substr(4, header.size()), header);
    // The length is given because the text would otherwise end at its first zero byte.
    EXPECT_EQ(file->substr(4 + header.size(), 4), std::string("\x26\0\0\0", 4));
}

TEST(exchangeFile, hidesThePassword) {
    const auto passwordOf = [](const char* password) {
        return xmiUtils::getTag(patternFileBuilder::buildHeaderText({"", "", "", password}), "PASSWORD");
    };
    const std::string hidden = passwordOf("rose");
    // The password is scrambled twice, so it takes two rounds to get it back.
    EXPECT_EQ(Encryption::unscrambleText(Encryption::unscrambleText(hidden)), "rose");
    // Hiding the same password again gives another text, so hidden texts cannot be compared to see
    // whether passwords match.
    EXPECT_NE(passwordOf("rose"), hidden);
    // An empty password still leaves text in the tag; only an absent one, as in the test above,
    // leaves it empty.
    EXPECT_NE(passwordOf(""), "");
}

TEST(exchangeFile, holdsADesignOfAnySize) {
    const TemporaryInstallFolder folder;
    ScriptedAnswers answers({"No", "Yes"});
    const std::string path = folder.path("Swirl.kpx");
    ArrayHandler::setTopLayer(makeDesign(30'000));

    EXPECT_FALSE(PatternFiler::writePatternFile(path));  // there is nobody to give the header
    EXPECT_EQ(folder.read("Swirl.kpx"), "");
    kpxFormat::state.askForHeader = [] { return std::string("Ann"); };
    EXPECT_TRUE(PatternFiler::writePatternFile(path));
    EXPECT_EQ(folder.read("Swirl.kpx").size(), 3 + 17 + 38 * 30'000);
    EXPECT_TRUE(answers.questions.empty());

    ArrayHandler::setTopLayer(makeDesign(1));
    // The file exists by now: the answer "No" stops this write, and "Yes" lets the next one
    // through.
    EXPECT_FALSE(PatternFiler::writePatternFile(path));
    // As the file dialog returns a typed "Swirl.kpx".
    EXPECT_TRUE(PatternFiler::writePatternFile(path + ".kpf"));
    // 58 bytes show that the short design replaced the long one whole.
    EXPECT_EQ(folder.read("Swirl.kpx").size(), 3 + 17 + 38);

    auto farAway = makeDesign(1);
    farAway[0].Vx2 = 1e30F;
    ArrayHandler::setTopLayer(farAway);
    answers.questions.clear();
    EXPECT_FALSE(PatternFiler::writePatternFile(path));
    EXPECT_EQ(answers.questions.size(), 1);
    kpxFormat::state = {};
    ArrayHandler::resetPattern();
}
