/*
 * Tests the ways a pattern comes into the program and leaves it again: import for quilting, import
 * into a block, export of flat lines, the mail file and the round trip to the designer. They work
 * on real files in a temporary install folder, with scripted answers and a scripted file dialog.
 * The code under test hands results over through global state objects, so the fixture clears them
 * after each test.
 */
#include "io/imports/ImpExp.h"

#include "core/files/Defines.h"
#include "io/designer.h"
#include "io/imports/mailBox.h"
#include "io/imports/moduleinterfaces.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/OlvendPattern.h"

namespace {

class ImpExpTest : public DesignerTest {
  protected:
    // Runs before the base destructor, which resets the file dialog. A state added to these tests
    // must be reset here too, or it leaks into the next test.
    ~ImpExpTest() override {
        ieHolder::state = {};
        Flatten::state = {};
        mailBox::state = {};
        moduleinterfaces::state = {};
    }

    // Three corners in a row, which is why a good import is recognised below by its 3 points.
    const std::string foreign = install.add("Corner.csv", "0,0\r\n4,0\r\n4,3\r\n");
};

TEST_F(ImpExpTest, aFailedImportLeavesNothingToSew) {
    const std::string native = ImpExp::importForQuilting(foreign);
    EXPECT_EQ(fileDialog::state.fileDialogResult, native);
    EXPECT_EQ(OlvendPattern::readKPFtoPoints(native).size(), 3U);
    EXPECT_TRUE(answers.questions.empty());

    EXPECT_EQ(ImpExp::importForQuilting(install.add("Empty.csv")), "");
    // The native file from the first import becomes read-only, so the same import now fails while
    // writing, not while reading. The dialog result must then be empty, or the path of the earlier
    // success would still be there to sew.
    QFile::setPermissions(platform::realPath(native), QFile::ReadOwner);
    EXPECT_EQ(ImpExp::importForQuilting(foreign), "");
    EXPECT_EQ(fileDialog::state.fileDialogResult, "");
    EXPECT_EQ(answers.questions.back().message, "This pattern was not read-in successfully.");
}

TEST_F(ImpExpTest, aBlockGetsItsPatternWhetherItIsSavedOrNot) {
    // One answer for each import. "No" leaves the pattern in the temporary file, the first "Yes"
    // saves it as Kept.kpf, and the second "Yes" meets a file dialog with no names left, which
    // counts as closed.
    const ScriptedAnswers script({"No", "Yes", "Yes"});
    EXPECT_EQ(ImpExp::importIntoBlock(foreign), Defines::getTmpPatternFile());
    choose({"Kept.kpf"});
    EXPECT_EQ(ImpExp::importIntoBlock(foreign), install.path("Kept.kpf"));
    for (const std::string& file : {Defines::getTmpPatternFile(), install.path("Kept.kpf")})
        EXPECT_EQ(OlvendPattern::readKPFtoPoints(file).size(), 3U);
    EXPECT_EQ(ImpExp::importIntoBlock(foreign), "") << "the file dialog was closed";
}

TEST_F(ImpExpTest, theFlatLinesAreExportedUnlessThereAreNone) {
    // The function passed in is what fills the flat lines. One that clears them leaves nothing to
    // save, and the export then doesn't even open the file dialog.
    EXPECT_FALSE(ImpExp::saveQuiltAsPattern(install.path("Quilt.kpf"), Flatten::clearFlatLines));
    ImpExp::exportFlatArray();
    EXPECT_TRUE(modes.empty());

    EXPECT_TRUE(ImpExp::saveQuiltAsPattern(install.path("Quilt.kpf"), [] {
        // The second line starts where the first ends, so the two give 3 points, not 4: (0,0),
        // (2,0) and (2,5).
        Flatten::addFlatLine({0, 0, 2, 0}, 0);
        Flatten::addFlatLine({2, 0, 2, 5}, 0);
    }));
    EXPECT_EQ(OlvendPattern::readKPFtoPoints(install.path("Quilt.kpf")).size(), 3U);
    choose({"Quilt.csv"});
    ImpExp::exportFlatArray();
    EXPECT_NE(install.read("Quilt.csv"), "");
}

TEST_F(ImpExpTest, linesComeBackFromTheMail) {
    install.add(R"(supt\x)");
    // 1.5 and 0.125 have exact binary forms, so they survive the way through text and can be
    // compared for equality.
    const Flatten::FlatLine lines[] = {{{0, 1.5F, -2, 3, 255}}, {{-2, 3, 0.125F, 4, 0}}};
    EXPECT_EQ(mailBox::writeMailSegFile(lines), install.path(R"(supt\mailBoxData)"));
    EXPECT_EQ(install.read(R"(supt\mailBoxData)"), "2\r\n0 1.5 -2 3 255\r\n-2 3 0.125 4 0\r\n");
    EXPECT_TRUE(std::ranges::equal(mailBox::readMailSegFile(), lines, std::equal_to<PlotLine>()));
    mailBox::deleteMailSegFile();
    EXPECT_TRUE(mailBox::readMailSegFile().empty());
    // The file announces 5 lines but holds one whole line and a piece of another. Only the whole
    // one may be returned.
    EXPECT_EQ(mailBox::readMailSegFile(install.add("cut", "5\r\n1 2 3 4 0\r\n3 4 5")).size(), 1U);
}

TEST_F(ImpExpTest, aBlockComesBackFromTheDesignerOnlyWhenItWasSaved) {
    // Plays the designer: it gives a new name only if it was opened for editing, and clears that
    // flag as it leaves.
    moduleinterfaces::state.showDesigner = [] {
        if (moduleinterfaces::state.designerOpenInEdit)
            fileDialog::state.fileDialogResult = "new " + mailBox::state.message;
        moduleinterfaces::state.designerOpenInEdit = false;
    };
    EXPECT_EQ(moduleinterfaces::sendBlockToDesigner("Rose.kpf"), "new Rose.kpf");
    EXPECT_EQ(moduleinterfaces::sendBlockToDesigner(""), "");
}

}  // namespace
