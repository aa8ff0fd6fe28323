/*
 * Tests how text becomes outlines and how the lettering window hands over a pattern file. The
 * outline tests count closed figures, since a letter is made of loops that must meet exactly. The
 * window tests lay up touches first and then open the window, which works through them while
 * scripted answers meet its questions. The file dialog is replaced by one that returns a fixed
 * path in a temporary folder.
 */
#include "core/asking/fileDialog.h"
#include "designers/lettering/fontOutlines.h"
#include "designers/lettering/screen/frmFontPad.h"
#include "designers/lettering/screen/frmFontSelect.h"
#include "pattern/files/nativeText.h"
#include "platform/clock.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>

using namespace lettering;

namespace {

/// -1 when one of them is open.
int closedFigures(const std::vector<Segment>& outline) {
    int figures = 0;
    for (std::size_t first = 0, i = 0; i < outline.size(); ++i) {
        // A figure runs on as long as the next segment starts exactly where this one ends. At a
        // break, or at the end of the list, it must have come back to its first point. An empty
        // outline gives 0.
        if (i + 1 < outline.size() && outline[i + 1].vertex1() == outline[i].vertex2()) continue;
        if (outline[i].vertex2() != outline[first].vertex1()) return -1;
        ++figures;
        first = i + 1;
    }
    return figures;
}

// Prepares a folder and a file dialog that answers at once. The dialog is global, so the rollback
// puts the former one back when the test ends.
class LetteringPad : public testing::Test {
  protected:
    LetteringPad() {
        house::layOut(platform::realPath(folder.path()));
        fileDialog::windows.fileAccess = [this] { fileDialog::state.fileDialogResult = chosen; };
    }
    // The touches have to be laid up before this call, because it returns only when the window has
    // closed. An empty result means that no file was handed over.
    std::string open() {
        std::string result;
        finger.walk([&] { result = frmFontPad::makeLettering(frmFontPad::Purpose::plugIn); });
        return result;
    }

    platform::JumpingClock clock;
    TemporaryInstallFolder folder;
    QScopedValueRollback<fileDialog::Windows> windows{fileDialog::windows};
    std::string chosen = folder.path("Name.kpf");
    TestFinger finger;
};

}  // namespace

TEST(Lettering, lettersAreClosedFigures) {
    const std::string family = getFontList().at(1);
    // An O has an outer and an inner loop, and the underline adds a third figure.
    EXPECT_EQ(closedFigures(getPathData({"O", family})), 2);
    EXPECT_EQ(closedFigures(getPathData({"O", family, bold | underline})), 3);
    // Nine characters, among them some that markup would swallow, give at least one figure each.
    // The exact number depends on the font.
    EXPECT_GE(closedFigures(getPathData({"</PARM>~é", family, italic})), 9);
    EXPECT_TRUE(getPathData({"  ", family}).empty());
}

TEST(Lettering, withoutFontsThereIsAMessage) {
    const ScriptedAnswers answers;
    EXPECT_EQ(frmFontPad::makeLettering(frmFontPad::Purpose::plugIn, {}), "");
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, testing::HasSubstr("failed to provide valid fonts"));
}

TEST_F(LetteringPad, handsOverWhatWasSavedWithoutAQuestion) {
    const ScriptedAnswers answers;
    for (const char* button : {"o", "Enter", "Save", "OK"})
        finger.touch(button);
    EXPECT_EQ(open(), chosen);
    EXPECT_TRUE(answers.questions.empty());
    // Both loops of the letter have to be closed in the saved file too.
    EXPECT_EQ(closedFigures(nativeText::readFile(chosen, nativeText::patternFormat).segments), 2);
}

TEST_F(LetteringPad, staysOpenWhenAFileIsNotToBeReplaced) {
    folder.add("Name.kpf", "older");
    // The answers are used in this order: save, but do not replace the older file; stay after the
    // first Back; leave without saving after the second.
    const ScriptedAnswers answers({"Yes", "No", "Cancel", "No"});
    for (const char* button : {"o", "OK", "Back", "Back"})
        finger.touch(button);
    EXPECT_EQ(open(), "");
    EXPECT_EQ(answers.questions.size(), 4U);
    EXPECT_EQ(folder.read("Name.kpf"), "older");
}

TEST_F(LetteringPad, choosesAmongManyFontsByPages) {
    std::vector<std::string> names;
    for (int i = 0; i < 70; ++i)
        names.push_back("Font " + std::to_string(i));
    frmFontSelect selection(names, 40);
    finger.expectText("Font 40");
    // The window opens at the page of font 40, so the last font has to be reached by scrolling.
    // Positions count from 0, which makes Font 69 the last of 70.
    for (const char* button : {"Scroll Down", "Font 69", "OK"})
        finger.touch(button);
    finger.walk([&] { selection.showModal(); });
    EXPECT_EQ(selection.chosenFont, 69);
}
