/*
 * Builds stacks of pattern rows, lays them out and checks that printing, drawing, filing and
 * sewing show the same lines. A pattern goes into the rows selected at that moment, and a row's
 * settings take effect when the stack is laid out or its stitches are made. The stitches land in a
 * shared holder that is filled anew for each quilt. The rest covers the files: patterns travel
 * inside the saved text, pass through a work folder when opened, and damaged files are turned away
 * with one message.
 */
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "panto/designs.h"
#include "panto/stack/stackDrawing.h"
#include "panto/stack/stackFile.h"
#include "panto/stack/stackStitches.h"

using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;
using testing::Pointwise;

namespace {

class Stack : public PantoTest {
  protected:
    // Loading a pattern goes through the work folder, so it has to exist before any test starts.
    Stack() { workFolder.createTempDir(); }

    // The ASSERT needs a function without a result, and it ends only this function, not the test
    // that called it.
    void load(PantoQuilt& stack, const Points& pattern, const char* name = "a.kpf") {
        const std::string file = patternFile(pattern);
        ASSERT_TRUE(stackFile::loadPlainPattern(stack, folder.add(name, file), file, workFolder));
    }
    /// All rows with the pattern at its own size.
    PantoQuilt make(double width, double height, int rows, const Points& pattern) {
        PantoQuilt stack(width, height);
        stack.setRows(rows);
        stack.SelectAll();
        load(stack, pattern);
        // The side given is the pattern's own width, so the height follows at the same scale.
        stack.setSize(PantoRow::scaleToSide, 0, RowData::boxAround(pattern).wid());
        return stack;
    }
    std::string saved(PantoQuilt& stack) {
        EXPECT_TRUE(stackFile::savePantoQuiltAsKPF(stack, folder.path("saved.kpf")));
        return folder.read("saved.kpf");
    }
    // The file counts in hundredths from the middle of the quilt. On a width of 40, a filed x of
    // -2000 is -20 + 20 = 0. The middle is that of the covered width, which can be less than the
    // quilt's, as when repeats of natural size do not fill it.
    Lines filedLines(PantoQuilt& stack) {
        const auto x = [&](float value) {
            return static_cast<float>(value / 100 + stack.truPantoWidth() / 2);
        };
        const auto y = [&](float value) { return static_cast<float>(value / 100 + stack.quiltHeight / 2); };
        Lines lines;
        for (const Segment& line : nativeText::read(saved(stack), nativeText::patternFormat).segments)
            lines.push_back({x(line.Vx1), y(line.Vy1), x(line.Vx2), y(line.Vy2)});
        return lines;
    }

    PantoWorkFolder workFolder;
};

// A repeat's origin is the middle of its box: 20 wide and placed at 10, it starts at 0.
std::vector<float> boxLefts(const PantoRow& row) {
    std::vector<float> lefts;
    for (const auto& repeat : row.repeats())
        lefts.push_back(repeat.origin.x - static_cast<float>(row.getPatternWidth()) / 2);
    return lefts;
}

}  // namespace

TEST_F(Stack, laysOutEachRepeatMode) {
    struct Case {
        int mode, reps;
        double width, boxWidth, covered;
        std::vector<float> lefts;
    };
    // The hook is 10 wide, its ends are 7 apart and its start lies 1 in from the left. In mode 0,
    // two repeats at double size take 14 + 20 = 34; in mode 1 the ends alone fill 2 x 14 = 28, so
    // the first box starts at -2. Modes 3 to 8 find their own number of repeats, whatever is set
    // here.
    const Case cases[] = {{0, 2, 34, 20, 34, {0, 14}},
                          {1, 2, 28, 20, 28, {-2, 12}},
                          {2, 2, 30, 15, 30, {0, 15}},
                          {3, 1, 24, 10, 24, {0, 7, 14}},
                          {4, 1, 12.6, 9, 12.6, {-0.9F, 5.4F}},
                          {5, 1, 24, 12, 24, {0, 12}},
                          {6, 1, 30, 10, 24, {0, 7, 14}},
                          {7, 1, 20, 10, 14, {-1, 6}},
                          {8, 1, 29, 10, 20, {0, 10}},
                          {8, 1, 6, 10, 6, {0}},
                          {9, 2, 30, 10, 30, {2.5, 17.5}},
                          {10, 3, 40, 10, 40, {0, 15, 30}},
                          {10, 1, 40, 10, 40, {15}}};
    for (const Case& wanted : cases) {
        SCOPED_TRACE(wanted.mode);
        PantoQuilt stack = make(wanted.width, 4, 1, hook);
        stack.setRepMode(wanted.mode);
        stack.setReps(wanted.reps);
        stack.layOut();
        EXPECT_NEAR(stack.row(1).getPatternWidth(), wanted.boxWidth, 0.001);
        EXPECT_NEAR(stack.truPantoWidth(), wanted.covered, 0.001);
        EXPECT_THAT(boxLefts(stack.row(1)), Pointwise(FloatNear(0.001F), wanted.lefts));
    }
    PantoQuilt closed = make(40, 4, 1, diamond);
    // Nesting by the ends needs ends. The diamond has none and gets 40 / 4 = 10 repeats, but the
    // chosen mode stays, so the hook loaded afterwards nests with 5 x 7 = 35, as 6 would need 42.
    closed.setRepMode(7);
    closed.layOut();
    EXPECT_EQ(closed.row(1).reps, 10) << "side by side, as it has no ends to be nested by";
    load(closed, hook);
    closed.layOut();
    EXPECT_EQ(closed.row(1).reps, 5) << "by the ends, as it was chosen";
}

TEST_F(Stack, drawsPrintsFilesAndSewsTheSame) {
    // 66 trials use each of the 11 modes six times, and the other settings change at other rates
    // so that they meet in many combinations. Odd and even rows differ in flip and wrap. Trial 25,
    // for example, has mode 3, with HFlip 1 and hWrapping 0 in odd rows, 0 and 2 in even ones.
    for (int trial = 0; trial < 66; ++trial) {
        SCOPED_TRACE(trial);
        PantoQuilt stack = make(40, 16, 4, hook);
        stack.verticalWrap = trial % 2 == 0;
        for (int number = 1; number <= 4; ++number) {
            PantoRow& row = stack.row(number);
            row.repMode = trial % 11;
            row.reps = 3;
            row.HFlip = (trial / 3 + number % 2) % 4;
            row.VFlip = trial / 5 % 4;
            row.rotAngle = std::array{0, 180, 30, 0, -15}[trial % 5];
            row.hWrapping = (trial / 11 + number % 2) % 3;
            row.moveHalfFlag = number % 2 == 0;
            row.vMove = trial % 4 == 0 ? 1 : 0;
        }
        const Lines printed = stackStitches::flattenAll(stack);
        ASSERT_FALSE(printed.empty());
        EXPECT_TRUE(agree(printed, filedLines(stack)));
        stackStitches::makePantoQuiltNew(stack);
        EXPECT_TRUE(agree(printed, linesOf(sewnPath())));
        platform::Picture picture(stack.truPantoWidth() * 150, 16 * 150);
        // Scaled by the covered width as well, so that pixels and printed lines share one origin.
        picture.setScale({0, 0, stack.truPantoWidth(), 16});
        drawPantoQuilt(picture, stack, 0);
        EXPECT_TRUE(shows(picture, printed));
    }
}

TEST_F(Stack, sewsRepeatsThatJoinWithoutAJump) {
    for (int trial = 0; trial < 16; ++trial) {
        SCOPED_TRACE(trial);
        PantoQuilt stack = make(41, 6, 1, hook);
        PantoRow& row = stack.row(1);
        // Gives mode 0 for the first eight trials and mode 3 for the rest; the four flips are each
        // tried upright and turned by 180.
        row.repMode = trial / 8 * 3;
        row.reps = 7;
        row.HFlip = trial % 4;
        row.rotAngle = trial / 4 % 2 * 180;
        stackStitches::makePantoQuiltNew(stack);
        // Compared exactly, because even a tiny difference between an end and the next start would
        // break the path there.
        for (const Lines& lines : {linesOf(sewnPath()), stackStitches::flattenAll(stack)})
            for (std::size_t i = 1; i < lines.size(); ++i)
                EXPECT_EQ(lines[i].start(), lines[i - 1].end());
    }
}

TEST_F(Stack, leavesNoHoleInAFittedRowThatIsStaggeredOrMoved) {
    for (int trial = 0; trial < 24; ++trial) {
        SCOPED_TRACE(trial);
        PantoQuilt stack = make(41, 6, 1, hook);
        PantoRow& row = stack.row(1);
        row.repMode = trial / 12 * 3;
        row.reps = 5;
        row.HFlip = trial % 4;
        // Each group of four flips has one way of shifting: staggered and moved by 9, moved by -4,
        // or only moved by 9.
        row.moveHalfFlag = trial / 4 % 3 == 0;
        row.hMove = trial / 4 % 3 == 1 ? -4 : 9;
        stackStitches::makePantoQuiltNew(stack);
        for (const Lines& lines : {linesOf(sewnPath()), stackStitches::flattenAll(stack)}) {
            // The path may break off only where it leaves the quilt.
            for (std::size_t i = 1; i < lines.size(); ++i) {
                if (lines[i].start() == lines[i - 1].end()) continue;
                // The smaller distance to the two sides is 0 on either edge and negative outside,
                // so both ends of a break must lie on an edge of the quilt, 41 wide.
                for (const float x : {lines[i - 1].x2, lines[i].x1})
                    EXPECT_NEAR(std::min(x, 41 - x), 0, 0.01);
            }
        }
    }
}

TEST_F(Stack, movesARowWithoutRepeatsThatWouldLieOverIt) {
    // The ends are 1 or 6 apart while the pattern is 10 wide. A copy joined on at the ends to fill
    // the room that the move leaves would cover the first, so there must still be just one repeat.
    for (const auto& [start, end] : {std::pair{4.5F, 5.5F}, {2.0F, 8.0F}}) {
        PantoQuilt stack = make(20, 8, 1, {{start, 4}, {0, 2}, {5, 0}, {10, 2}, {end, 4}});
        PantoRow& row = stack.row(1);
        for (const bool isStaggered : {false, true}) {
            row.hMove = 1;
            row.moveHalfFlag = isStaggered;
            stackStitches::makePantoQuiltNew(stack);
            EXPECT_EQ(row.repeats().size(), 1U);
        }
    }
}

TEST_F(Stack, handsEqualRowsOverOnceUnlessTheQuiltCutsThem) {
    PantoQuilt stack = make(40, 18, 3, hook);
    stack.setRepMode(9);
    stackStitches::makePantoQuiltNew(stack);
    const QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    EXPECT_EQ(holder.rowDimList, "3,6,40");
    // Rows count from 0 here. The third runs from 12 to 18, and the hook, 10 wide and 4 high, is
    // centred in it, 15 to 25 and 13 to 17.
    EXPECT_EQ(holder.getRowDims(2), (DesignBox{15, 13, 25, 17}));

    // Turned upright, the hooks are 10 high in rows of 6. The middle one fits whole, from 4 to 14;
    // the last would run from 10 to 20 and is cut at the quilt's bottom, 18, so the rows are no
    // longer equal.
    for (PantoRow& row : stack.allRows())
        row.rotAngle = 90;
    stackStitches::makePantoQuiltNew(stack);
    EXPECT_NEAR(holder.getRowDims(1).hgt(), 10, 0.01);
    EXPECT_NEAR(holder.getRowBtm(2), 18, 0.01);
}

TEST_F(Stack, isNotNarrowedByAnEmptyFirstRow) {
    PantoQuilt stack(42, 8);
    stack.setRows(2);
    stack.selectEvens();
    load(stack, wave);
    stack.layOut();
    stack.quiltWidth = 30;
    stack.reDimQuilt();
    stackStitches::makePantoQuiltNew(stack);
    // Row 1 is empty, and the wave in row 2, from 4 to 8, must still stretch over the whole new
    // width of 30.
    EXPECT_TRUE(agree(linesOf(sewnPath()), linesOf(Points{{0, 6}, {3.75, 4}, {18.75, 8}, {30, 6}})));
}

TEST_F(Stack, spreadsItsPatternsFromEdgeToEdge) {
    PantoQuilt stack = make(40, 40, 2, wave);
    stack.row(1).patternHeight = 8;
    stack.row(2).patternHeight = 6;
    stack.transformPattern();
    stack.edgeVspacing();
    // The rows are 20 high with middles at 10 and 30. A pattern 8 high starts at 6 and moves up by
    // 6; one 6 high ends at 33 and moves down by 7.
    EXPECT_FLOAT_EQ(stack.row(1).vMove, -6);
    EXPECT_FLOAT_EQ(stack.row(2).vMove, 7);
    stack.row(1).patternHeight = 20;
    stack.row(2).deletePanto();
    stack.transformPattern();
    stack.edgeVspacing();
    // The 7 from before must not stay behind in a row without a pattern.
    EXPECT_EQ(stack.row(2).vMove, 0);
    stack.setRows(1);
    stack.edgeVspacing();
    // A single row cannot lie at both edges and stays where it is.
    EXPECT_EQ(stack.row(1).vMove, 0);
}

// The point at 0.02 goes because it is too near the last one kept, and 0.04 stays. At 0.07 the
// line turns back, so that stays as a corner; 0.06 goes, but 0.055 ends its line. The last two are
// only 0.01 apart and stay as the ends of a line of their own.
TEST_F(Stack, thinsToHalfAStitchButKeepsCornersAndEnds) {
    const Points path{{0, 0},      {0.02F, 0}, {0.04F, 0}, {0.07F, 0}, {0.06F, 0},
                      {0.055F, 0}, breakPoint, {1, 1},     {1, 1.01F}};
    EXPECT_THAT(stackStitches::reducePattern(path),
                ElementsAre(path[0], path[2], path[3], path[5], breakPoint, path[7], path[8]));
}

TEST_F(Stack, keepsTwoPatternsOfOneNameApartAndOpensWithoutThem) {
    PantoQuilt stack(40, 8);
    stack.setRows(2);
    load(stack, hook, "my, own.kpf");
    stack.selectEvens();
    load(stack, wave, "my, own.kpf");
    // The comma becomes an underscore, and the second pattern gets a number, since the first
    // already has that name with other stitches.
    EXPECT_EQ(stack.row(2).patternfile, "my_ own (2).kpf");
    const std::string file = saved(stack);
    EXPECT_FALSE(folder.read("saved.kpf.bmp").empty());

    const TemporaryInstallFolder elsewhere;
    workFolder.createTempDir();
    // Another pattern under the same name waits in the new work folder. The opened stack must take
    // the points from its own text, and this one must be left as it is.
    load(stack = PantoQuilt(40, 8), diamond, "my_ own.kpf");
    for (const std::string& text : {file, text::replaceAll(file, " Rindle ", " Recovery ")}) {
        auto opened = stackFile::openStackText(text, workFolder);
        ASSERT_TRUE(opened);
        opened->layOut();
        EXPECT_EQ(opened->row(1).pattern->unitPoints.size(), hook.size());
        EXPECT_EQ(opened->row(2).pattern->unitPoints.size(), wave.size());
        // A height of 4 is the row's share of the 8, and it must survive the way through text, as
        // undo needs.
        EXPECT_EQ(PantoQuilt::toObject(opened->toString())->row(2).patternHeight, 4);
    }
    EXPECT_EQ(workFolder.find("my_ own.kpf")->unitPoints.size(), diamond.size());
    EXPECT_THAT(answers.questions, testing::IsEmpty());
}

TEST_F(Stack, refusesDamagedFilesWithAMessage) {
    PantoQuilt stack = make(40, 8, 2, wave);
    const std::string file = saved(stack);
    // Takes the tag first and the value second, the reverse of replaceTagValue.
    const auto with = [&file](const char* tag, const char* value) {
        return xmiUtils::replaceTagValue(file, value, tag);
    };
    const std::string damaged[] = {with("TOTALROWS", "0"),
                                   with("TOTALROWS", "3"),
                                   with("TOTALROWS", "100"),
                                   with("TOTALQUILTWIDTH", "-1"),
                                   with("TOTALQUILTHEIGHT", "1e30"),
                                   with("REPS", "30000"),
                                   with("MODE", "-2"),
                                   with("PATTERNWIDTH", "1e38"),
                                   with("a.kpf", "rubbish"),
                                   file.substr(0, file.size() - 40),
                                   file.substr(0, file.find("<PANTOROW2>"))};
    for (const std::string& text : damaged) {
        answers.questions.clear();
        EXPECT_FALSE(stackFile::openStackText(text, workFolder));
        EXPECT_EQ(answers.questions.size(), 1U);
    }
}

TEST_F(Stack, letsNoNameLeadOutOfTheWorkFolder) {
    PantoQuilt stack = make(40, 8, 1, wave);
    const std::string outside = patternFile(hook);
    // A readable pattern really lies there, so an empty quilt shows that the name was refused and
    // not that the file was missing. The file must not be overwritten by the wave in the text
    // either.
    folder.add(R"(supt\x.kpf)", outside);
    const auto opened =
        stackFile::openStackText(text::replaceAll(saved(stack), "a.kpf", R"(..\supt\x.kpf)"), workFolder);
    ASSERT_TRUE(opened);
    EXPECT_TRUE(opened->isQuiltEmpty());
    EXPECT_EQ(folder.read(R"(supt\x.kpf)"), outside);
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(Stack, tellsOfASaveThatFails) {
    PantoQuilt empty(40, 8);
    EXPECT_FALSE(stackFile::savePantoQuiltAsKPF(empty, folder.path("x.kpf")));
    EXPECT_THAT(answers.questions.back().message, HasSubstr("no Panto to save"));
    PantoQuilt stack = make(40, 8, 1, wave);
    EXPECT_FALSE(stackFile::savePantoQuiltAsKPF(stack, folder.path(R"(nowhere\x.kpf)")));
    // Not cleared in between, so this counts one message for each failed save.
    EXPECT_EQ(answers.questions.size(), 2U);
}

// Builds the older text by hand: a block of settings for each row and one list of scrambled points
// for all. The list starts with the number of points, 4 for the wave, with the seed added to it.
TEST_F(Stack, opensTheOlderForm) {
    Encryption::Scrambler scrambler;
    std::string list = numbers::toText(4 + scrambler.newScrambleSeed(0.25));
    for (const MyPoint point : wave) {
        // The coordinates are scrambled one by one in the order they are read back, in separate
        // statements to hold that order. The older form has y pointing the other way.
        list += "~\"" + numbers::toText(scrambler.scrambleValue(point.x));
        list += "\", " + numbers::toText(scrambler.scrambleValue(-point.y));
    }
    const std::string row =
        R"(<PATTERN>C:\Old\My Wave.kpf</PATTERN><PANTOHEIGHT>4</PANTOHEIGHT><PANTOWIDTH>16</PANTOWIDTH>)"
        "<PATTERNHEIGHT>4</PATTERNHEIGHT><PATTERNWIDTH>8</PATTERNWIDTH><REPS>2</REPS><MODE>0</MODE>";
    auto stack = stackFile::openStackText(
        "<SCALE> 100 </SCALE><PANTODETAILS><ROW1PARMS>" + row + "</ROW1PARMS><ROW2PARMS>" + row +
            "<HSCOOT>1.5</HSCOOT></ROW2PARMS><SOURCEPATTERN>" + list + "</SOURCEPATTERN></PANTODETAILS>",
        workFolder);
    ASSERT_TRUE(stack);
    // Two rows, each 4 high.
    EXPECT_EQ(stack->quiltHeight, 8);
    EXPECT_EQ(stack->row(2).hMove, 1.5);
    // The second repeat in the first row starts at 8, and the wave touches the top 1 further on.
    // An upside-down pattern or a wrong scale would miss this point.
    EXPECT_LT(distanceTo(stackStitches::flattenAll(*stack), {9, 0}), 0.01);
    // Only the name is kept from the old path, and the pattern is put into the work folder under
    // it.
    EXPECT_FALSE(folder.read(R"(pantoTempDir\My Wave.kpf)").empty());
}
