/*
 * Edits a PantoDesign through the same free functions for sizes, rows, files and modes that the
 * designer offers, and checks the outcome. Most tests call begin(), which sets the mode, loads a
 * small pattern and sizes the quilt, and then compare either fields of the rows or the flattened
 * lines of the whole design. The undo tests hand a list of edits to expectUndoAndRedo(), which
 * compares the lines after each step. Questions the program asks go to the fixture's scripted
 * answers, where a test can read them back.
 */
#include "core/files/fileManager.h"
#include "panto/designer/BlockPantoComp.h"
#include "panto/designer/designFiles.h"
#include "panto/designer/duskerEdits.h"
#include "panto/designer/ezEdits.h"
#include "panto/designer/PantoDesign.h"
#include "panto/designer/PantoPreview.h"
#include "panto/designer/QuiltSizes.h"
#include "panto/designer/rowEdits.h"
#include "panto/designer/sizeEntries.h"
#include "panto/designs.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"

#include <functional>

using testing::HasSubstr;

namespace {

class Designer : public PantoTest {
  protected:
    // The last argument decides whether a file that holds a stack is opened as one. These patterns
    // hold none, so it stays empty.
    void load(const Points& pattern) {
        designFiles::openFile(design, folder.add("a.kpf", patternFile(pattern)), {});
    }
    // The mode comes first because the pattern is loaded into the design of the current mode. The
    // quilt is 42 wide in each test that starts here.
    void begin(PantoMode mode, double height, const Points& pattern) {
        design.setupMode(mode);
        load(pattern);
        sizeEntries::applyQuiltSize(design, 42, height);
    }
    // A matrix lives in duskerDesign, the other modes in the stack. The offset is included, so a
    // centred design is compared where it lies.
    Lines lines() {
        return design.mode() == duskerMode
                   ? matrixStitches::flattenSinglePattern(design.duskerDesign)
                   : stackStitches::flattenAll(design.stack, design.getPantoXOffset());
    }

    /// Each edit has to show, and to be one step.
    void expectUndoAndRedo(const std::vector<std::function<void()>>& edits) {
        // states[0] is the design before the first edit and states[n] the one after edit n. An
        // edit that moves no line beyond the tolerance of agree() fails at once, since its undoing
        // could not be told from doing nothing.
        std::vector<Lines> states{lines()};
        for (const auto& edit : edits) {
            edit();
            states.push_back(lines());
            EXPECT_FALSE(agree(states.back(), states.end()[-2])) << "edit " << states.size() - 1;
        }
        // With three edits, step runs 2, 1, 0, so the first undo must bring back states[2]. The
        // decrement sits in the condition because an unsigned step cannot fall below zero.
        for (std::size_t step = edits.size(); step-- > 0;) {
            design.undo();
            EXPECT_TRUE(agree(lines(), states[step])) << "undoing edit " << step + 1;
        }
        for (std::size_t step = 1; step < states.size(); ++step) {
            design.redo();
            EXPECT_TRUE(agree(lines(), states[step])) << "redoing edit " << step;
        }
        EXPECT_FALSE(design.canRedo());
    }

    // As a member of the derived class it is built after PantoTest has reset the global settings,
    // and destroyed before the install folder goes.
    PantoDesign design;
};

}  // namespace

TEST_F(Designer, countsEzRowsByThePatternHeight) {
    begin(ezMode, 40, wave);
    EXPECT_EQ(design.stack.numRows(), 3);
    sizeEntries::setPatternHeight(design, 6);
    // 40 / 6 = 6.67 gives six rows, not seven, and each is then 40 / 6 = 6.667 high.
    EXPECT_EQ(design.stack.numRows(), 6);
    EXPECT_NEAR(design.stack.row(6).patternHeight, 6.667, 0.001)
        << "while it is locked, the pattern fills its row";
    load(diamond);
    EXPECT_EQ(design.stack.numRows(), 6);
    EXPECT_NEAR(design.stack.row(6).patternWidth, 6.667, 0.001);

    sizeEntries::applyQuiltSize(design, 42, 110);
    design.ez.arLocked = false;
    // 110 / 2.2 = 50 rows, while 110 / 0.5 = 220 is held at the limit of 99.
    for (const auto& [height, rows] : {std::pair(2.2, 50), std::pair(0.5, 99)}) {
        sizeEntries::setPatternHeight(design, height);
        EXPECT_EQ(design.stack.numRows(), rows);
    }
    // 110 / 4 = 27.5 becomes 28 rows, so a row ends up slightly lower than was asked for.
    sizeEntries::setRowHeight(design, 4);
    EXPECT_EQ(design.stack.numRows(), 28);
    EXPECT_NEAR(design.stack.row(28).patternHeight, 110.0 / 28, 0.001);
}

TEST_F(Designer, keepsAnEzPatternThatStillFitsANarrowerQuilt) {
    begin(ezMode, 60, wave);
    // The wave is twice as wide as high, so at 12 high it takes 24. That fits a quilt of 36 but
    // not one of 12, where it has to shrink.
    sizeEntries::applyQuiltSize(design, 36, 60);
    EXPECT_EQ(design.stack.row(1).patternHeight, 12);
    sizeEntries::applyQuiltSize(design, 12, 60);
    EXPECT_LE(design.stack.row(1).patternWidth, 12);
}

TEST_F(Designer, keepsAnEzPatternInShapeWhenTheQuiltIsLower) {
    begin(ezMode, 12, hook);
    sizeEntries::applyQuiltSize(design, 42, 5);
    EXPECT_NEAR(design.stack.row(1).patternHeight, 5, 0.001);
    EXPECT_TRUE(design.stack.row(1).hasOwnProportions());
}

TEST_F(Designer, goesBackToTheNestingAfterAPatternWithoutEnds) {
    begin(ezMode, 40, hook);
    // Loaded once more on the sized quilt, so that the lines to compare with come about the same
    // way as those after the last load.
    load(hook);
    const Lines nested = lines();
    // The diamond ends where it starts, so it has no two ends to nest by. The nesting chosen
    // before must survive it.
    load(diamond);
    load(hook);
    EXPECT_TRUE(agree(lines(), nested));
}

TEST_F(Designer, keepsAStaggerUntilAnotherNestingEndsIt) {
    using namespace ezEdits;
    begin(ezMode, 40, hook);
    cycleEzStagger(design, 1);
    const Lines staggered = lines();
    setNesting(design, repeatMode::nestFit);
    EXPECT_EQ(lines(), staggered) << "it was chosen already";
    fitAfterWidthEntry(design);
    EXPECT_EQ(design.ez.parities[1].stagger, wrapAround);
    // Leaving nestFit and coming back shows that the change of nesting ends the stagger, as
    // choosing nestFit again did not.
    setNesting(design, repeatMode::nestEnds);
    setNesting(design, repeatMode::nestFit);
    EXPECT_EQ(design.ez.parities[1].stagger, wrapOff);
}

TEST_F(Designer, sewsACentredDesignWhereItIsShown) {
    begin(ezMode, 40, hook);
    // With its own proportions back, the design is narrower than the quilt and lies centred, which
    // gives the offset that sewing has to follow.
    ezEdits::resetAspectRatio(design);
    EXPECT_GT(design.getPantoXOffset(), 1);
    // Fills the shared holder from which sewnPath() reads, so it has to come first.
    stackStitches::makePantoQuiltNew(design.stack, design.getPantoXOffset());
    EXPECT_TRUE(agree(lines(), linesOf(sewnPath())));
    EXPECT_EQ(QuiltInterfaceHolder::shared().getOverallDims(), (DesignBox{0, 0, 42, 40}));
}

TEST_F(Designer, keepsPatternsInShapeWhateverBecomesOfTheirRows) {
    using namespace rowEdits;
    const auto expectSize = [&](double width, double height, const char* what) {
        EXPECT_NEAR(design.displayRow().seenWidth(), width, 0.001) << what;
        EXPECT_NEAR(design.displayRow().seenHeight(), height, 0.001) << what;
    };
    begin(basicMode, 24, hook);
    // Three rows of 8 result. The hook is 10 by 4, so it becomes 20 by 8, and 10 by 4 once the
    // rows are 4 high.
    stepRowCount(design, 2);
    expectSize(20, 8, "more rows");
    sizeEntries::applyQuiltSize(design, 42, 12);
    expectSize(10, 4, "lower rows");
    sizeEntries::applyQuiltSize(design, 42, 24);
    expectSize(20, 8, "as they were");
    // Turns add up to 90 and then 270, so the hook lies on its side both times: 8 high and 8 / 2.5
    // = 3.2 wide.
    for (const int turn : {90, 180}) {
        rotateRows(design, turn);
        sizeRows(design, fitToRow);
        expectSize(3.2, 8, "on its side");
        design.sizeLocked = true;
        sizeEntries::setPatternHeight(design, 5);
        expectSize(2, 5, "its own height");
        sizeEntries::applyQuiltSize(design, 42, 12);
        expectSize(2, 5, "which stays");
        // Only the height grows; in proportion the width would be 2.2.
        sizeRows(design, taller);
        expectSize(2, 5.5, "half an inch more");
        EXPECT_NEAR(design.displayRow().getPatternHeight(), 5.5, 0.001);
        // Brings back rows of 8 for the next pass, which expects them.
        sizeEntries::applyQuiltSize(design, 42, 24);
    }
    // At the full 8 of the row this would be 240 wide. The quilt allows 42, a scale of 0.7, which
    // leaves a height of 1.4.
    load({{0, 0}, {30, 2}, {60, 0}});
    rotateRows(design, 0);
    sizeRows(design, fitToRow);
    expectSize(42, 1.4, "too long for the row");
}

TEST_F(Designer, givesNewBasicRowsTheTurnsFlipsAndStaggerOfTheOthers) {
    using namespace rowEdits;
    begin(basicMode, 24, hook);
    stepRowCount(design, 1);
    selectRows(design, alternate);
    rotateRows(design, 180);
    cycleFlips(design, nextVFlip);
    moveRows(design, stagger);
    // Two rows become three and then five, so rows are added to both the turned and the unturned
    // ones. Odd and even rows must differ, but neither group within itself.
    stepRowCount(design, 1);
    stepRowCount(design, 2);
    PantoQuilt& stack = design.stack;
    EXPECT_TRUE(stack.findDifferences(1));
    stack.selectEvens();
    EXPECT_FALSE(stack.findDifferences(2));
    stack.selectOdds();
    EXPECT_FALSE(stack.findDifferences(1));
    // Five rows share 24, so each is 4.8 high and the fifth starts at 4 * 4.8.
    EXPECT_EQ(stack.row(5).top, 19.2);
}

TEST_F(Designer, givesPatternsOfSeveralShapesTheSameHeight) {
    begin(advancedMode, 24, hook);
    rowEdits::stepRowCount(design, 1);
    design.stack.selectEvens();
    load(diamond);
    design.stack.SelectAll();
    // One height for both shapes: the hook becomes 6 * 2.5 = 15 wide, the square diamond 6.
    sizeEntries::setPatternHeight(design, 6);
    EXPECT_NEAR(design.stack.row(1).patternWidth, 15, 0.001);
    EXPECT_NEAR(design.stack.row(2).patternWidth, 6, 0.001);
}

TEST_F(Designer, changesNothingWhenTheAspectQuestionIsClosed) {
    begin(ezMode, 40, wave);
    const std::string before = design.stack.toString();
    // No answer is scripted for the question this asks, which stands for closing it.
    ezEdits::ezFit(design, ezEdits::centerAcross);
    EXPECT_THAT(answers.questions.back().message, HasSubstr("Aspect Ratio is locked"));
    EXPECT_EQ(design.stack.toString(), before);
    EXPECT_TRUE(design.ez.arLocked);
}

TEST_F(Designer, undoesEveryEzEdit) {
    using namespace ezEdits;
    design.setupMode(ezMode);
    // Starts from an empty design, so that loading and sizing are undone as well. The order
    // matters, since each edit has to change the lines the one before it left.
    expectUndoAndRedo({[&] { load(hook); }, [&] { sizeEntries::applyQuiltSize(design, 42, 40); },
                       [&] { sizeEntries::setPatternHeight(design, 6); }, [&] { ezSize(design, shrink); },
                       [&] { sizeEntries::setPatternHeight(design, 8); }, [&] { cycleEzStagger(design, 1); },
                       [&] { cycleEzStagger(design, 1); }, [&] { cycleHFlip(design, 0); },
                       [&] { cycleVFlip(design, 1); }, [&] { setNesting(design, repeatMode::nestWidth); },
                       [&] { resetAspectRatio(design); }, [&] { sizeEntries::setPatternWidth(design, 9); },
                       [&] { sizeEntries::setRowHeight(design, 4); }, [&] { load(diamond); },
                       [&] { designFiles::resetDesign(design); },
                       [&] { designFiles::deleteDesign(design); }});
}

TEST_F(Designer, undoesEveryEditOfRows) {
    using namespace rowEdits;
    begin(advancedMode, 24, hook);
    expectUndoAndRedo({[&] { stepRowCount(design, 1); }, [&] { stepPatternCount(design, 1); },
                       [&] { moveRows(design, stagger); }, [&] { moveRows(design, right); },
                       [&] { setHorizontalWrapping(design, wrapExclude); },
                       [&] {
                           // Selecting rows moves no line and would fail as an edit of its own, so
                           // it shares one with the load that needs it.
                           design.stack.selectEvens();
                           load(wave);
                       },
                       [&] { cycleFlips(design, nextVFlip); }, [&] { rotateRows(design, 15); },
                       [&] { setRepeatMode(design, repeatMode::equalEdges); },
                       [&] { sizeRows(design, shorter); }, [&] { setVerticalSpacing(design, fitCentered); },
                       [&] { setVerticalWrapping(design, false); }, [&] { designFiles::resetDesign(design); },
                       [&] { designFiles::deleteDesign(design); }});
}

TEST_F(Designer, undoesEveryEditOfAMatrix) {
    using namespace duskerEdits;
    begin(duskerMode, 20, hook);
    // The hook has no symmetry, so a flip shows. With the diamond a flipped copy could look the
    // same.
    expectUndoAndRedo({[&] { setHeight(design, 3); }, [&] { stepSpacing(design, -1); },
                       [&] { toggleFlips(design, hCheckers); }, [&] { cycleStagger(design); },
                       [&] { setSnap(design, snapColumns); }, [&] { stepHeight(design, 1); },
                       [&] { sizeEntries::applyQuiltSize(design, 30, 20); },
                       [&] { designFiles::resetDesign(design); },
                       [&] { designFiles::deleteDesign(design); }});
}

TEST_F(Designer, staysAsItIsWhenAnUndoStepIsGone) {
    begin(basicMode, 24, wave);
    const std::string before = design.stack.toString();
    // Takes away the stored steps, so undo finds nothing to read and must leave both mode and rows
    // alone.
    fileManager::deleteFolder(folder.path(R"(Undo\Rindle)"));
    design.undo();
    EXPECT_EQ(design.mode(), basicMode);
    EXPECT_EQ(design.stack.toString(), before);
}

TEST_F(Designer, editsNoRowsWhileTheDisplayRowIsNotSelected) {
    begin(basicMode, 24, wave);
    rowEdits::stepRowCount(design, 1);
    rowEdits::selectRowAt(design, 1);
    rowEdits::rotateRows(design, 45);
    EXPECT_THAT(answers.questions.back().message, HasSubstr("Display Row"));
    EXPECT_EQ(design.stack.row(2).rotAngle, 0);
}

TEST_F(Designer, opensAStackInItsOwnModeUnlessItIsDamagedOrTooWide) {
    begin(basicMode, 24, hook);
    rowEdits::stepRowCount(design, 1);
    rowEdits::setVerticalWrapping(design, false);
    const Lines designed = lines();
    const std::string path = folder.path("stack.kpf");
    ASSERT_TRUE(stackFile::savePantoQuiltAsKPF(design.stack, path));
    const std::string file = folder.read("stack.kpf");
    const auto asStack = [] { return true; };

    // The matrix is what must still stand after the two openings that are refused, one for a file
    // cut short by 50 characters and one for a stack of 42 on a safe area of 30. Each asks one
    // question.
    begin(duskerMode, 12, wave);
    const Lines matrix = lines();
    designFiles::openFile(design, folder.add("cut.kpf", file.substr(0, file.size() - 50)), asStack);
    sewingValues::state.safeAreaWidth = 30;
    designFiles::openFile(design, path, asStack);
    EXPECT_EQ(answers.questions.size(), 2U);
    EXPECT_EQ(lines(), matrix);

    // A stack exactly as wide as the safe area may be opened. It brings its own mode and its
    // vertical wrapping with it.
    sewingValues::state.safeAreaWidth = 42;
    const ScriptedAnswers givingUp({"No"});
    designFiles::openFile(design, path, asStack);
    EXPECT_EQ(design.mode(), basicMode);
    EXPECT_FALSE(design.stack.verticalWrap);
    EXPECT_TRUE(agree(lines(), designed));

    // Declining the stack loads the same file as a single pattern into the rows, and the text kept
    // with that pattern no longer holds a stack.
    designFiles::openFile(design, path, [] { return false; });
    EXPECT_EQ(design.stack.row(2).patternfile, "stack.kpf");
    EXPECT_FALSE(stackFile::holdsStack(design.stack.row(2).pattern->fileText));
}

TEST_F(Designer, keepsQuiltSizesWhole) {
    const char* file = R"(supt\auxfiles\quiltsizes.txt)";
    folder.add(file, "<STANDARD>Crib:36,52|broken</STANDARD><CUSTOM>also:broken</CUSTOM><LAST>1,2</LAST>");
    // This object is gone before `sizes` is made, so the new entry can only come from the file.
    QuiltSizes().addCustomSize(QuiltSizes::cleanName("  My #1 quilt!"), {100.5, 80});
    QuiltSizes sizes;
    ASSERT_EQ(sizes.entries().size(), 2U);
    EXPECT_EQ(sizes.entries()[1].name, "My 1 quilt");
    // The drop of 12 is added on both sides: 100.5 + 2 * 12 = 124.5.
    EXPECT_EQ(sizes.entries()[1].size.withDrop(12, true).width, 124.5);
    sizes.removeCustomSize(sizes.entries()[1]);
    // Entries that could not be read are not listed, yet they are written back unchanged. Only the
    // line ends are new.
    EXPECT_EQ(
        folder.read(file),
        "<STANDARD>Crib:36,52|broken</STANDARD>\r\n<CUSTOM>also:broken</CUSTOM>\r\n<LAST>1,2</LAST>\r\n");
}

TEST(PantoPreview, isContinuousWhereTheEndsAreLevelAndApart) {
    // The hook starts at (1, 2) and ends at (8, 2). The others end where they start, at another
    // height, straight above the start, or have no points.
    EXPECT_TRUE(PantoPreview(hook).isContinuous());
    for (const Points& pattern : {diamond, Points{{0, 0}, {4, 1}}, Points{{0, 0}, {0, 3}}, Points{}})
        EXPECT_FALSE(PantoPreview(pattern).isContinuous());
}

TEST(BlockPantoComp, spreadsAnOffsetOverEachRow) {
    const Lines stitches{{0, 0, 30, 0}, {30, 0, 0, 0}, {0, 1, 0, 2}, {0, 2, 0, 2}, {0, 2, 30, 2}};
    BlockPantoComp scaling;
    // The expected values fit a stretch of 1.2 for each row. The first is 60 long, so 10 grows by
    // 1.2 / 60 to 10.2; the second is 30 long, so 10,001 grows by 1.2 / 30 to 10,401. Stitch 3
    // lies between the rows and keeps its value.
    scaling.loadData("1,2,4,5|1.5,3", stitches);
    scaling.makeScales(0.3F);
    EXPECT_EQ(scaling.scalePoint(10, 1, 1), 10);
    scaling.isBlockPanto = true;
    EXPECT_FLOAT_EQ(scaling.scalePoint(10, 2, 1), 10.2F);
    EXPECT_EQ(scaling.scalePoint(10, 3, 1), 10);
    EXPECT_EQ(scaling.scalePoint(10'001, 4, 1000), 10'401);
}
