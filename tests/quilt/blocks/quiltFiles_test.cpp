/*
 * Checks that a laid-out quilt survives saving, damage, reopening, undo and redo, and that sewing
 * and plotting put out the right lines. A test places drawn patterns in blocks, runs commands on
 * the selected ones, then compares the text from quiltNow() or the boxes of blocks before and
 * after QuiltFiler has done its work. Two aliases of one fixture give the file tests and the
 * output tests separate suite names. Output is taken from the selected blocks, so the selection
 * has to be set before the holder is loaded or the quilt is plotted.
 */
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "LaidOutQuilt.h"
#include "pattern/Flatten.h"
#include "pattern/metadata/copyrighthandler.h"
#include "quilt/blocks/quickLayouts.h"
#include "quilt/blocks/QuiltAxis.h"
#include "quilt/blocks/quiltOutput.h"
#include "quilt/blocks/quiltText.h"
#include "zones/holder/QuiltInterfaceHolder.h"

#include <random>

using namespace QuiltCtl;
using testing::HasSubstr;

namespace {

using QuiltFiles = LaidOutQuilt;
using QuiltOutput = LaidOutQuilt;

// Leaves the selection out, so quilts that differ only in which blocks are selected compare equal;
// tests on selection ask selectedCells() instead.
std::string quiltNow() {
    return quiltText::write(quiltText::Selection::leftOut);
}

}  // namespace

TEST_F(QuiltFiles, needNoneOfTheirPatternFilesEvenTwoOfOneName) {
    const std::string one = draw(R"(one\star.kpf)", {{0, 0}, {4, 0}, {4, 3}});
    const std::string other = draw(R"(other\Star.kpf)", {{0, 0}, {0, 4}, {1, 4}});
    folder.add(R"(one\star.kpf)",
               folder.read(R"(one\star.kpf)") + "<HEADER>\r\nRV PATTERN END\r\n\"Mine\"</HEADER>");
    place(one, {{0, 0}, {1, 0}});
    place(other, Cell{2, 3});
    // Both files go before the quilt is written, so writing must use the pattern text already
    // loaded, and reading must take it from the quilt file. The two names differ only in folder
    // and case, which is why the second is stored as "Star (2).kpf".
    platform::removeFile(one);
    platform::removeFile(other);
    applyToSelectedBlocks(Operation::rotateBy, 15);
    unselectAll();
    copyrighthandler::listQuiltCopyrights();
    EXPECT_THAT(copyrighthandler::state.currentCopyright, HasSubstr("Mine"));
    const std::string before = quiltNow();
    const DesignBox second = boxOf({{2, 3}, {2, 3}});
    ASSERT_TRUE(QuiltFiler::writeQuiltFile(folder.path("Stars.qlt")));
    EXPECT_FALSE(folder.read("Stars.qlt.bmp").empty());
    const auto lines = text::split(before, text::lineEnd);
    EXPECT_EQ(lines.at(8 + 13 * 44), "\"BLOCK 23\"");
    EXPECT_EQ(lines.at(8 + 13 * 44 + 5), "\"Star (2).kpf\"");
    EXPECT_EQ(lines.at(8 + 13 * 44 + 19), "15");
    EXPECT_EQ(lines.at(8 + 13 * 44 + 40), "24");
    EXPECT_EQ(lines.at(8 + 25 * 44), "\"RV PATTERN\"");

    forget();
    ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path("Stars.qlt")));
    EXPECT_EQ(quiltNow(), before);
    EXPECT_EQ(boxOf({{2, 3}, {2, 3}}), second);
    copyrighthandler::listQuiltCopyrights();
    EXPECT_THAT(copyrighthandler::state.currentCopyright, HasSubstr("Mine"));
}

TEST_F(QuiltFiles, ofEarlierVersionsGiveAPatternNoEndsThatItHasNot) {
    place(draw("apple.kpf", {{0, 3}, {3, 0}, {6, 3}, {3, 6}, {0, 3}, breakPoint, {3, 0}, {5, -1}}),
          Cell{1, 1});
    // Puts an end-to-end length into the file that is only a third of the pattern's width. It must
    // not govern the stretch after reading: the drawing has to span the block's width to within
    // 0.01.
    Blocks({1, 1}).EndToEnd = Blocks({1, 1}).PatWidth / 3;
    ASSERT_TRUE(QuiltFiler::writeQuiltFile(folder.path("Apples.qlt")));
    ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path("Apples.qlt")));
    doBlockCommand(Operation::stretchEndToEnd, {1, 1});
    EXPECT_NEAR(boxOf({{1, 1}, {1, 1}}).wid(), Blocks({1, 1}).width, 0.01);
}

TEST_F(QuiltFiles, thatAreDamagedChangeNothing) {
    place(roof(), Cell{0, 0});
    const std::string sound = quiltNow();
    // Takes line numbers counted from 1, unlike lines.at() elsewhere. Each call splits the sound
    // text anew, so changes do not pile up.
    const auto withLines = [&](std::initializer_list<std::pair<std::size_t, std::string_view>> changes) {
        auto lines = text::split(sound, text::lineEnd);
        for (const auto& [number, line] : changes)
            lines.at(number - 1) = line;
        return text::join(lines, text::lineEnd);
    };
    const std::string damaged[] = {"",
                                   sound.substr(0, 900),
                                   sound.substr(0, sound.size() - 18),
                                   withLines({{3, "90"}}),
                                   withLines({{5, "0"}}),
                                   withLines({{8 + 7, "far"}}),
                                   withLines({{8 + 23, "5"}}),
                                   withLines({{8 + 30, "1"}, {8 + 33, "5"}}),
                                   withLines({{8 + 6, "\"other.kpf\""}}),
                                   withLines({{8 + 25 * 44 + 4, "7"}}),
                                   text::replaceAll(sound, "roof.kpf", R"(..\roof.kpf)"),
                                   text::replaceAll(sound, "roof.kpf", "roof.txt")};
    // Iterating by reference makes &file - damaged the index of the failing case. Questions are
    // cleared each time so that the count of 1 belongs to this file.
    for (const std::string& file : damaged) {
        user.questions.clear();
        EXPECT_FALSE(QuiltFiler::readQuiltFile(folder.add("Bad.qlt", file))) << &file - damaged;
        EXPECT_EQ(user.questions.size(), 1U);
        EXPECT_EQ(quiltNow(), sound);
    }
    // Stored quilts have no row height, zeros in unused fields, and links from merges that are long gone.
    EXPECT_TRUE(QuiltFiler::readQuiltFile(folder.add(
        "Old.qlt", withLines({{8, ""}, {8 + 9, ".5"}, {8 + 18, "0"}, {8 + 21, "0"}, {8 + 33, "9"}}))));
}

TEST_F(QuiltFiles, canBeOpenedAgainWhateverWasPutIntoThem) {
    const std::string empty = quiltNow();
    auto lines = text::split(empty, text::lineEnd);
    lines.at(8 + 1) = "0";  // the width of the first block, which is empty
    ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.add("Old.qlt", text::join(lines, text::lineEnd))));
    place(draw("Leaf.kpf", {{0, 0}, {1, 1}}), wholeQuilt());
    const DesignBox first = boxOf({{0, 0}, {0, 0}});
    ASSERT_TRUE(QuiltFiler::writeQuiltFile(folder.path("New.qlt")));
    forget();
    ASSERT_TRUE(QuiltFiler::readQuiltFile(folder.path("New.qlt")));
    EXPECT_EQ(boxOf({{0, 0}, {0, 0}}), first);
}

TEST_F(QuiltFiles, takeOnlyTheirOwnCopiesOutOfTheScratchFolder) {
    place(roof(), wholeQuilt());
    QuiltFiler::writeQuiltFile(folder.path("Roofs.qlt"));
    // Occupies the name that the quilt's own copy would take in the scratch folder, so reading has
    // to fall back on "roof (2).kpf".
    const std::string imported = draw(R"(tmp\roof.kpf)", {{0, 0}, {1, 1}});
    const std::string importedText = folder.read(R"(tmp\roof.kpf)");
    PatternCtl::readPatternForBlock(imported);
    QuiltFiler::readQuiltFile(folder.path("Roofs.qlt"));
    EXPECT_EQ(Blocks({4, 4}).Pattern->path, folder.path(R"(tmp\roof (2).kpf)"));
    // The roof has two lines and the imported pattern one, so the count tells whose outline the
    // block received.
    EXPECT_EQ(linesOf({4, 4}).size(), 2U);
    QuiltFiler::newQuilt();
    EXPECT_TRUE(allBlocksEmpty());
    QuiltFiler::readQuiltFile(folder.add("Empty.qlt", quiltNow()));
    EXPECT_FALSE(fileManager::fileExists(folder.path(R"(tmp\roof (2).kpf)")));
    EXPECT_EQ(folder.read(R"(tmp\roof.kpf)"), importedText);
}

TEST_F(QuiltFiles, letBlocksFollowAPatternThatWasEdited) {
    place(roof(), Cell{0, 0});
    // Four points make three lines in place of the roof's two, and replotting alone must pick them
    // up.
    draw("roof.kpf", {{0, 0}, {1, 0}, {1, 1}, {0, 1}});
    replotQuilt();
    EXPECT_EQ(linesOf({0, 0}).size(), 3U);
    EXPECT_FALSE(PatternCtl::readPatternForBlock(folder.add("roof.kpf", "rubbish")));
    replotQuilt();
    EXPECT_EQ(linesOf({0, 0}).size(), 3U);
    EXPECT_TRUE(state.preview);
}

TEST_F(QuiltFiles, undoAndRedoAnyRowOfCommandsAndResumeIt) {
    const std::string patterns[] = {roof(),
                                    draw(R"(more\roof.kpf)", {{0, 0}, {3, 1}, breakPoint, {1, 1}, {5, 4}})};
    std::mt19937 random(7);
    const auto inches = [&] { return static_cast<float>(random() % 30); };
    std::vector<std::string> steps{quiltNow()};
    for (int i = 0; i < 40; ++i) {
        unselectAll();
        drag({inches() / 2, inches() / 2}, {inches(), inches()});
        PatternCtl::readPatternForBlock(patterns[random() % 2]);
        // Each turn must leave exactly one undo step, as steps gains one text per turn. Turns 4,
        // 14, 24 and 34 merge; turns 9, 19, 29 and 39 lay out a new quilt of 4, 5, 6 and 4 columns
        // and push their step themselves.
        if (i % 10 == 4) {
            ASSERT_TRUE(mergeSelectedBlocks());
        } else if (i % 10 == 9) {
            setupQuilt(QuiltAxis::makeQuilt({4 + i % 3, 7.3F}, {5, 9.1F}));
            QuiltFiler::pushQuiltUndo();
        } else {
            const auto count = static_cast<unsigned>(Operation::fillMode) + 1;
            applyToSelectedBlocks(i % 3 == 0 ? Operation::place : static_cast<Operation>(random() % count),
                                  1);
        }
        steps.push_back(quiltNow());
    }
    // A step brings its patterns back under the names it has for them, or under free ones.
    const auto expectStep = [&](std::size_t step) {
        const auto bare = [](std::string quilt) {
            for (const char* number : {" (2)", " (3)", " (4)"})
                quilt = text::replaceAll(quilt, number, "");
            return quilt;
        };
        EXPECT_TRUE(bare(quiltNow()) == bare(steps[step])) << step;
    };
    for (int round = 0; round < 2; ++round) {
        // The condition also decrements, so the first undo is checked against step 39 and the last
        // against step 0, each after its undo.
        for (std::size_t step = steps.size() - 1; step-- > 0; expectStep(step))
            QuiltFiler::undoQuilt();
        // One undo too many must change nothing, or the first redo below would not land on step 1.
        QuiltFiler::undoQuilt();
        for (std::size_t step = 1; step < steps.size(); expectStep(step++))
            QuiltFiler::redoQuilt();
    }

    forget();
    const ScriptedAnswers resuming({"Yes"});
    EXPECT_TRUE(QuiltFiler::beginSession());
    expectStep(40);
    // The start and 40 turns make 41 steps, so the pointer stands at 41 and undo needs file 40.
    // With that file spoiled, quilt and pointer must both stay put.
    folder.add(R"(Undo\Morvane\Morvane_undoQUILT40.qlt)", "lost");
    QuiltFiler::undoQuilt();
    expectStep(40);
    EXPECT_EQ(QuiltFiler::state.undoStack.stackPointer(), 41);
}

TEST_F(QuiltFiles, keepTheSelectionWhenAStepIsTakenBack) {
    place(roof(), {{0, 0}, {4, 0}});
    unselectAll();
    drag({20, 20}, {20, 20});
    applyToSelectedBlocks(Operation::place);
    applyToSelectedBlocks(Operation::flipDown);
    // A drag from a point to itself acts as a click. This one turns block {2, 2} off again,
    // leaving only the next drag's two cells selected.
    drag({20, 20}, {20, 20});
    drag({1, 20}, {9, 20});
    QuiltFiler::undoQuilt();
    EXPECT_EQ(selectedCells(), (std::vector<Cell>{{0, 2}, {1, 2}}));
    EXPECT_EQ(state.current, (Cell{0, 2}));
    EXPECT_EQ(Blocks({2, 2}).FlipV, 1);

    // A merge comes back selected as a whole, and so do blocks that nobody has selected since.
    mergeSelectedBlocks();
    QuiltFiler::undoQuilt();
    drag({1, 20}, {1, 20});
    QuiltFiler::redoQuilt();
    EXPECT_EQ(Blocks({0, 2}).selected, Blocks({1, 2}).selected);
    setBlockSelected({0, 2}, true);
    applyToSelectedBlocks(Operation::remove);
    EXPECT_TRUE(selectedCells().empty());
    QuiltFiler::undoQuilt();
    EXPECT_EQ(selectedCells(), (std::vector<Cell>{{0, 2}}));
}

TEST_F(QuiltOutput, isSewnRowByRowTheWayThePatternsRun) {
    setupQuilt(QuiltAxis::makeQuilt({3, 8}, {2, 8}));
    place(roof(), wholeQuilt());
    place(draw("flat.kpf", {{0, 0}, {4, 1}}), Cell{1, 0});
    unselectAll();
    selectBlockRange(Selecting::select, {{0, 1}, {2, 1}});
    applyToSelectedBlocks(Operation::flipAcross);
    selectBlockRange(Selecting::select);
    PatternCtl::loadQuiltIntoHolder();
    std::string order;
    // Spells the sewing order as column numbers: left edges from 0, 8 and 16 give 1, 2 and 3, and
    // the cast drops any inset within the block. The flipped second row runs back from 3 to 1.
    for (const QIholderPattern& pattern : QuiltInterfaceHolder::shared().patterns())
        order += static_cast<char>('1' + static_cast<int>(pattern.box.lft / 8));
    EXPECT_EQ(order, "123321");
}

TEST_F(QuiltOutput, holdsTheSameLinesForPrintAndSewing) {
    setupQuilt(QuiltAxis::makeQuilt({2, 10}, {2, 10}));
    place(
        draw("squares.kpf", {{0, 0}, {1, 0}, {1, 1}, {0, 1}, {0, 0}, breakPoint, {0.2F, 0.5F}, {0.8F, 0.4F}}),
        wholeQuilt());
    doBlockCommand(Operation::triangles, {0, 1}, Block::crissCross);
    // Mode 0 leaves this block with nothing to put out. The other three have four sides and one
    // loose stroke each, hence 3 * 5 = 15 flat lines.
    Blocks({0, 1}).TriangleMode = 0;
    const auto blocks = PatternCtl::makeBlockStitchList();
    ASSERT_EQ(blocks.size(), 3U);
    PatternCtl::loadQuiltIntoHolder();
    const auto& holder = QuiltInterfaceHolder::shared();
    EXPECT_EQ(holder.getNumRows(), 3);
    EXPECT_EQ(holder.rowDimList, "2,10,20");

    PatternCtl::plotQuiltForOutput();
    const auto sewn = holder.getAllData();
    ASSERT_EQ(Flatten::state.flatLineCount, 15);
    for (const PlotLine& line : Flatten::state.flatLines) {
        // Receives two successive sewn points from adjacent_find, so a plotted line counts as sewn
        // in either direction, to within 0.002.
        const auto isIt = [&](MyPoint a, MyPoint b) {
            const auto near = [](MyPoint p, MyPoint q) { return std::hypot(p.x - q.x, p.y - q.y) < 0.002; };
            return (near(a, line.start()) && near(b, line.end())) ||
                   (near(b, line.start()) && near(a, line.end()));
        };
        EXPECT_NE(std::ranges::adjacent_find(sewn, isIt), sewn.end()) << line.start().toString();
    }

    unselectAll();
    EXPECT_TRUE(PatternCtl::makeBlockStitchList().empty());
    EXPECT_EQ(user.questions.at(0).message, "You must select at least one pattern to stitch.");
    setBlockSelected({1, 1}, true);
    PatternCtl::plotQuiltForOutput();
    EXPECT_EQ(Flatten::state.flatLineCount, 5);
}

TEST_F(QuiltOutput, refusesAQuiltOfWhichOnlyPartWouldBePutOut) {
    std::vector<MyPoint> zigzag;
    // 600 points make 599 lines, and 1000 repeats about 599,000. Too many must give no lines at
    // all, not the part that fits.
    for (int i = 0; i < 600; ++i)
        zigzag.push_back({static_cast<float>(i), i % 2 == 0 ? 0.0F : 300});
    place(draw("zigzag.kpf", zigzag), Cell{2, 2});
    applyToSelectedBlocks(Operation::repeatCount, 1000);
    PatternCtl::plotQuiltForOutput();
    EXPECT_EQ(Flatten::state.flatLineCount, 0);
    EXPECT_THAT(user.questions.at(0).message, HasSubstr("too large"));
}
