/*
 * Saves and loads designs, previews, mirror lines and templates, and checks the questions asked on
 * the way. A typical test fills the designer's layers, writes a file, empties or changes the
 * layers and reads the file back, so that equality can only come from the file. Beside the
 * contents, the tests watch whether the design counts as saved, because a failed write or a
 * preview must not make unsaved work look kept.
 */
#include "pattern/files/PatternFiler.h"

#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "pattern/files/designs.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/templateText.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

using namespace PatternFiler;

namespace {

class PatternFilerTest : public testing::Test {
  protected:
    // Returns a copy, so a comparison works on plain values whatever happens to the layer later.
    static std::vector<Segment> design() { return designs::copyOf(ArrayHandler::topLayer()); }

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    std::string rose = install.path("Rose.kpf");
};

TEST_F(PatternFilerTest, savesADesignWithItsNoticeAndReadsItBack) {
    // The version text ends up in the heading of the file. It is shared state that the fixture
    // does not reset, hence the assignment at the end of the test.
    Encryption::state.versionText = "4.2";
    copyrighthandler::state.currentCopyright = "(c) Ann\r\nAll rights reserved";
    ArrayHandler::setTopLayer(designs::allTypes());
    ASSERT_TRUE(writePatternFile(rose));
    // A successful save does more than write the pattern: it marks the design as unchanged,
    // remembers the path and puts a picture beside the file.
    EXPECT_TRUE(ArrayHandler::isUnchangedSinceSave());
    EXPECT_EQ(ArrayHandler::getSavedFileName(), rose);
    EXPECT_TRUE(fileManager::fileExists(rose + ".bmp"));
    const std::string file = install.read("Rose.kpf");
    EXPECT_TRUE(file.starts_with("\"HV PATTERN FORMAT 4.2\"\r\n"));
    EXPECT_TRUE(file.ends_with("\r\n\r\n<HEADER> (c) Ann\r\nAll rights reserved </HEADER>\r\n"));

    // Emptied first, so the design compared below must have been loaded and is not just what was
    // left in the layer.
    ArrayHandler::setTopLayer({});
    EXPECT_EQ(readPatternIntoLayer(rose), nativeText::wasRead);
    EXPECT_EQ(design(), designs::allTypes());
    EXPECT_TRUE(ArrayHandler::isUnchangedSinceSave());
    EXPECT_TRUE(answers.questions.empty());
    Encryption::state = {};
}

TEST_F(PatternFilerTest, aFileThatCannotBeReadOrWrittenLeavesTheDesign) {
    ArrayHandler::setTopLayer(designs::allTypes());
    EXPECT_EQ(readPatternIntoLayer(install.add("words.kpf", "Dear Ann")), nativeText::isNoPattern);
    EXPECT_EQ(readPatternIntoLayer(install.path("missing.kpf")), nativeText::isDamaged);
    // A .txt file is answered with wasRead although nothing is loaded, so that status does not
    // prove that the layer was replaced.
    EXPECT_EQ(readPatternIntoLayer(install.add("words.txt", "Dear Ann")), nativeText::wasRead);
    EXPECT_EQ(design(), designs::allTypes());
    EXPECT_TRUE(answers.questions.empty());
    // The folder does not exist, so writing fails. The user is told once, and the design goes on
    // counting as changed.
    EXPECT_FALSE(writePatternFile(install.path(R"(nowhere\Rose.kpf)")));
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_FALSE(ArrayHandler::isUnchangedSinceSave());
}

TEST_F(PatternFilerTest, aPreviewDoesNotCountAsSaved) {
    EXPECT_FALSE(writePreviewFile());
    EXPECT_EQ(answers.questions.at(0).message, "There is no pattern to preview.");
    fileManager::createFolder(install.path("Patterns"));
    ArrayHandler::setTopLayer(designs::allTypes());
    // Writing a preview clears the current file, so the path set here must be gone afterwards.
    state.currentPatternFile = rose;
    EXPECT_TRUE(writePreviewFile());
    EXPECT_EQ(state.currentPatternFile, "");
    EXPECT_EQ(nativeText::readFile(previewPatternFile(), nativeText::patternFormat).segments.size(), 5U);
    // The preview holds all five segments, but the user has not saved anything yet.
    EXPECT_FALSE(ArrayHandler::isUnchangedSinceSave());
}

TEST_F(PatternFilerTest, checksAChosenPath) {
    install.add("Rose.kpf", "");
    // Reading needs a file that exists, while writing over one needs a Yes; both No and Cancel
    // refuse. Names that are empty, have nothing before the extension or read CANCEL are refused
    // without a question.
    const struct {
        const char* path;
        FileMode mode;
        const char* answer;  // nullptr: nothing is asked
        bool isGood;
    } cases[] = {
        {"Rose.kpf", toRead, nullptr, true},          {"Lily.kpf", toRead, nullptr, false},
        {"Lily.kpf", toWrite, nullptr, true},         {"Rose.kpf", toWrite, "Yes", true},
        {"Rose.kpf", toWrite, "No", false},           {"Rose.kpf", toWrite, "Cancel", false},
        {R"(a\.kpf)", toWrite, nullptr, false},       {"", toWrite, nullptr, false},
        {R"(a\CANCEL.kpf)", toWrite, nullptr, false},
    };
    for (const auto& [path, mode, answer, isGood] : cases) {
        const ScriptedAnswers asked({answer == nullptr ? "" : answer});
        // The empty path is passed on as it is, because joining it to the install folder would
        // give a path that is not empty.
        EXPECT_EQ(checkFilePath(*path == '\0' ? "" : install.path(path), mode), isGood) << path;
        ASSERT_EQ(asked.questions.size(), answer == nullptr ? 0U : 1U) << path;
        for (const auto& question : asked.questions)
            EXPECT_EQ(question.message, "Rose.kpf exists. Do you wish to overwrite it?");
    }
    // With false as the last argument an existing file is accepted although no Yes was scripted.
    EXPECT_TRUE(checkFilePath(rose, toWrite, false));
}

TEST_F(PatternFilerTest, mirrorsComeBack) {
    auto mirrors = std::vector{designs::line(1, 2, 3, 4), designs::line(0, 0, -5, 6)};
    // A mirror's type has to survive the file as well as its ends, so one of the two gets a
    // special type.
    mirrors[1].linetype = Segment::doubleMirror;
    ArrayHandler::setMirrors(mirrors);
    ASSERT_TRUE(writeMirrorFile(install.path("a.kmf")));
    ArrayHandler::setMirrors({});
    // A file that is missing is reported once and does not get in the way of reading the right one
    // next.
    EXPECT_FALSE(readMirrorFile(install.path("b.kmf")));
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_TRUE(readMirrorFile(install.path("a.kmf")));
    EXPECT_EQ(designs::copyOf(ArrayHandler::mirrors()), mirrors);
}

TEST_F(PatternFilerTest, templatesHoldLinesOrMirrorsOrBoth) {
    auto mirror = designs::line(1, 2, 3, 4);
    mirror.linetype = Segment::flippedMirror;
    const auto design = designs::allTypes();
    const struct {
        std::vector<Segment> segments, mirrors;
    } cases[] = {{design, {mirror}}, {design, {}}, {{}, {mirror}}};
    for (const auto& [segments, mirrors] : cases) {
        // All three rounds save to the same name, so from the second on the file exists and the
        // overwrite question needs its Yes. These questions go to the inner answers, which keeps
        // the outer list empty for the check at the end.
        const ScriptedAnswers overwrite({"Yes"});
        ArrayHandler::setTopLayer(segments);
        ArrayHandler::setMirrors(mirrors);
        const std::string path = saveTemplateFile(install.path("Block"));
        EXPECT_EQ(fileManager::getFileName(path), "Block.kpf");
        // The mirrors and lines come back in separate lists, and a kind that was not saved has to
        // come back empty.
        const Template guide = readTemplate(fileManager::readTextFile(path));
        EXPECT_EQ(guide.status, nativeText::wasRead);
        EXPECT_EQ(guide.segments, segments);
        EXPECT_EQ(guide.mirrors, mirrors);
    }
    // The last round left a template with mirrors only. Without the word MIRROR in its heading it
    // must no longer be accepted.
    const std::string file = install.read("Block.kpf");
    EXPECT_NE(readTemplate(text::replaceAll(file, "HV MIRROR", "HV")).status, nativeText::wasRead);
    EXPECT_NE(readTemplate("").status, nativeText::wasRead);

    ArrayHandler::setTopLayer({});
    ArrayHandler::setMirrors({});
    EXPECT_EQ(saveTemplateFile(install.path("Other")), "");
    EXPECT_EQ(answers.questions.at(0).message, "There are not template components to save.");
}

TEST_F(PatternFilerTest, tellsWhyAPatternWasNotRead) {
    // Only 0 and 1 mean success. Of the failures, -4 and -5 are explained to the user, while -1
    // and 2 are refused without a word.
    const struct {
        int status;
        bool wasRead;
        const char* message;
    } cases[] = {{0, true, ""},
                 {1, true, ""},
                 {-1, false, ""},
                 {2, false, ""},
                 {-4, false, "An error occurred when reading this pattern."},
                 {-5, false, "This is not a valid pattern file."}};
    for (const auto& [status, wasRead, message] : cases) {
        const ScriptedAnswers told;
        EXPECT_EQ(Utils::checkPatternReadResult(status), wasRead);
        EXPECT_EQ(told.questions.empty() ? "" : told.questions[0].message, message);
    }
}

}  // namespace
