/*
 * Steps through saved states of a design, where a step covers the top layer and the mirrors
 * together. A change sets both layers and then saves them, which moves the stack pointer on; undo
 * and redo load a neighbouring step from files in the undo folder. A step that cannot be read or
 * written must leave both the layers and the pointer as they were.
 */
#include "pattern/files/Undo.h"

#include "core/files/fileManager.h"
#include "pattern/files/designs.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

class UndoTest : public testing::Test {
  protected:
    UndoTest() {
        Undo::makeUndoFolders();
        ArrayHandler::state.undoStack.stackCreate("Corvanel");
    }

    static void change(std::span<const Segment> design, std::span<const Segment> mirrors) {
        ArrayHandler::setTopLayer(design);
        ArrayHandler::setMirrors(mirrors);
        Undo::saveUndoState();
    }
    static std::vector<Segment> design() { return designs::copyOf(ArrayHandler::topLayer()); }
    static std::vector<Segment> mirrors() { return designs::copyOf(ArrayHandler::mirrors()); }

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    std::vector<Segment> all = designs::allTypes();
    std::vector<Segment> one{designs::line(1, 2, 3, 4)};
};

TEST_F(UndoTest, stepsBackAndForthThroughTheDesign) {
    PatternFiler::state.currentPatternFile = "rose.kpf";
    change({}, {});
    // Saving a step also clears the current pattern file.
    EXPECT_EQ(PatternFiler::state.currentPatternFile, "");
    change(all, one);
    change(one, {});
    Undo::undoPattern();
    EXPECT_EQ(design(), all);
    EXPECT_EQ(mirrors(), one);
    Undo::undoPattern();
    EXPECT_TRUE(design().empty() && mirrors().empty());
    Undo::undoPattern();
    EXPECT_TRUE(design().empty()) << "the oldest step stays";
    Undo::redoPattern();
    Undo::redoPattern();
    EXPECT_EQ(design(), one);
    Undo::redoPattern();
    EXPECT_EQ(design(), one);

    // Emptied by hand without saving a step, so the design can only return from the files.
    ArrayHandler::setTopLayer({});
    Undo::undoPattern(true);
    EXPECT_EQ(design(), one) << "a start resumes the current step";
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(UndoTest, aStepThatIsDamagedLeavesTheDesign) {
    change(all, {});
    change(one, one);
    // The mirror file of the first step is removed, while its lines remain. Undo must not bring
    // back just the lines.
    const auto file = install.path(R"(Undo\Corvanel\Corvanel_undoKMF1.kmf)");
    ASSERT_TRUE(fileManager::fileExists(file));
    fileManager::deleteFile(file);
    // The pointer stays at 2, so the second try meets the same damage and reports it again.
    for (int times = 0; times < 2; ++times) {
        Undo::undoPattern();
        EXPECT_EQ(design(), one);
        EXPECT_EQ(mirrors(), one);
        EXPECT_EQ(ArrayHandler::state.undoStack.stackPointer(), 2);
    }
    EXPECT_EQ(answers.questions.size(), 2U);
}

TEST_F(UndoTest, aStepThatCannotBeWrittenIsNone) {
    change(all, {});
    // Without its folder the second step cannot be written, so it must not be counted: the pointer
    // stays at 1, while the design keeps the change.
    fileManager::deleteFolder(install.path(R"(Undo\Corvanel)"));
    change(one, {});
    EXPECT_EQ(answers.questions.size(), 1U);
    EXPECT_EQ(design(), one);
    EXPECT_EQ(ArrayHandler::state.undoStack.stackPointer(), 1);
}

}  // namespace
