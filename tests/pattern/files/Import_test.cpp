/*
 * Runs pattern files of several formats through importPatternFile and checks the returned status
 * along with what the import leaves in shared state: the segments in the holder, the notice, the
 * output box and the count of flat lines. The files are written into a temporary install folder,
 * and messages to the user are collected in the scripted answers. Shared state outlives a call, so
 * the order of the imports within a test matters.
 */
#include "pattern/files/Import.h"

#include "core/asking/fileDialog.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/segmentStore.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

using Import::importPatternFile;

namespace {

class ImportFiles : public testing::Test {
  protected:
    // Assigning fresh values, rather than replacing the objects, keeps the references below valid,
    // and the next test starts without the segments, notice or box of this one.
    ~ImportFiles() override {
        copyrighthandler::state = {};
        ieHolder::state = {};
        fileDialog::state = {};
        Import::state = {};
        Flatten::state = {};
        ArrayHandler::resetPattern();
    }

    const ImportExportHolder& holder = ieHolder::state.shared;
    std::string& currentCopyright = copyrighthandler::state.currentCopyright;
    TemporaryInstallFolder folder;
    ScriptedAnswers answers;
};

}  // namespace

TEST_F(ImportFiles, areToldApartByTheirExtension) {
    currentCopyright = "Another one's";
    // The capital H in the extension must not matter. The line with the star supplies the notice
    // and replaces the one set above, while the single line of numbers gives one segment.
    const std::string path = folder.add("Design.Hqf", "* Made by Ann\r\n0 0 6 4\r\n");
    EXPECT_EQ(importPatternFile(path, false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 1);
    EXPECT_EQ(currentCopyright, "Made by Ann");
    EXPECT_EQ(fileDialog::state.fileDialogResult, path);
    EXPECT_EQ(Flatten::state.flatLineCount, 1);
    const auto& box = Import::state.outputBox;
    const std::vector<double> sides{box.width, box.height, box.xOffset, box.yOffset};
    EXPECT_EQ(sides, (std::vector<double>{6, 6, 3, 3}));

    // Without a path the pattern stays, without a reader it goes; the notice does not follow it into a
    // drawing.
    EXPECT_EQ(importPatternFile("", false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 1);
    EXPECT_EQ(importPatternFile(folder.path("Design"), false), Import::wasRead);
    EXPECT_EQ(holder.getSegCount(), 0);
    EXPECT_EQ(importPatternFile(folder.add("a.dxf", "0\nSECTION\n2\nENTITIES\n0\nENDSEC\n0\nEOF\n"), false),
              Import::hasNoData);
    EXPECT_EQ(currentCopyright, "");
    EXPECT_EQ(importPatternFile(folder.add("a.tap", ""), false), Import::isInvalid);
    // A failed import leaves the output box alone, so the width of 6 from the first pattern is
    // still there.
    EXPECT_EQ(box.width, 6);
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(ImportFiles, ofTheProgramItselfComeFromTheDesigner) {
    const std::string path =
        folder.add("Rose.kpf", "HV PATTERN FORMAT \r\n0\r\n\r\n<HEADER> Ann's </HEADER>\r\n");
    // The file holds no lines, so the outcome hangs on the designer's top layer: while it is empty
    // there is no data, and one spline in it arrives as 50 segments and no primitives. The notice
    // does come from the file, trimmed of its spaces.
    EXPECT_EQ(importPatternFile(path, false), Import::hasNoData);
    Segment curve;
    curve.makeSeg(Segment::spline, 0, 0, 1, 1, 2, 1, 3, 0, 0);
    ArrayHandler::setTopLayer(std::array{curve});
    EXPECT_EQ(importPatternFile(path, false), Import::wasRead);
    EXPECT_EQ(holder.getPrimCount(), 0);
    EXPECT_EQ(holder.getSegCount(), 50);
    EXPECT_EQ(currentCopyright, "Ann's");
}

TEST_F(ImportFiles, areRefusedInWordsUnlessSilent) {
    struct {
        const char* name;
        const char* bytes;
        const char* title;
        const char* message;
        // A damaged line still returns wasRead although the holder ends up empty, so the status
        // alone does not tell a caller that something was imported.
        Import::Status status = Import::wasRead;
    } const cases[] = {
        {"a.xy", "1 2\r\n3 4\r\n5\r\n", "Invalid Pattern File:importXY Error",
         "Error Number: 13\r\nDescription: Line 3 cannot be read.\r\nSource: a.xy"},
        {"a.hqf", "* Ann\r\n0 0 1 1\r\n0 0\r\n", "File Error", "Morvane is unable to import this file."},
        {"a.qli", "VP 1,1\r\nVP 2,2\r\nVP 3\r\n", "Invalid Pattern File:importQLI Error",
         "Error Number: 13\r\nDescription: Line 3 cannot be read.\r\nSource: a.qli"},
        {"a.dxf", "Dear Ann", "a.dxf",
         "This file was not successfully imported\r\n\r\nThis is not a text file in the DXF format.",
         Import::isInvalid},
        {"a.kfb", "", "", "This is an invalid 'KFB' file", Import::hasNoData},
    };
    for (const auto& [name, bytes, title, message, status] : cases) {
        const std::string path = folder.add(name, bytes);
        // The silent run goes first, so a question it asked would still be in the list and be
        // noticed. The second run then has to ask exactly once.
        importPatternFile(path, true);
        EXPECT_TRUE(answers.questions.empty()) << name;
        EXPECT_EQ(importPatternFile(path, false), status) << name;
        ASSERT_EQ(answers.questions.size(), 1) << name;
        EXPECT_EQ(answers.questions[0].title, title);
        EXPECT_EQ(answers.questions[0].message, message);
        EXPECT_EQ(holder.getSegCount(), 0) << name;
        // In a.hqf the notice stands before the damaged line, yet it must not stay behind.
        EXPECT_EQ(currentCopyright, "") << name;
        answers.questions.clear();
    }
    EXPECT_EQ(importPatternFile(folder.path("missing.csv"), true), Import::isInvalid);
}
