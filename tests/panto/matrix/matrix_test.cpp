/*
 * Checks the grid that covers a quilt with copies of one pattern, first the layout by itself and
 * then whole designs read from a pattern file. A design gets its settings through refresh, which
 * lays it out anew; stitches, prints and pictures are then made from that layout and compared as
 * sets of lines. Sewing goes through a shared holder and shared sewing values, so a path is read
 * back right after it was loaded. The last tests save and reopen designs and feed in damaged
 * files, which must leave the design as it was.
 */
#include "core/program/developerSettings.h"
#include "core/text/text.h"
#include "panto/designs.h"
#include "panto/matrix/duskerFile.h"
#include "panto/matrix/matrixDrawing.h"
#include "panto/matrix/matrixStitches.h"
#include "panto/matrix/Quennet.h"

#include <QScopedValueRollback>

using testing::HasSubstr;

namespace {

class Matrix : public PantoTest {
  protected:
    // Each call writes the same file again, so designs made one after another share a file name
    // but not a pattern.
    Quennet make(const Points& pattern, float width, float height) {
        Quennet design;
        EXPECT_TRUE(design.init(folder.add(R"(Patterns\a.kpf)", patternFile(pattern)), width, height));
        return design;
    }
    // Whatever folder is asked for, the file must turn up under Patterns\Dusker, and the returned
    // path relies on that.
    std::string saved(const Quennet& design, const std::string& name) {
        EXPECT_TRUE(duskerFile::saveAs(design, R"(D:\Elsewhere\)" + name + ".dsk"));
        return folder.path(R"(Patterns\Dusker\)" + name + ".dsk");
    }
};

const MatrixPatternShape sideToSide{{4, 2}, 0, 1, 1};

}  // namespace

// The rows need 15 x 2 = 30 and one more is added, so 32 is centred on 30 and stands out by 1
// above and below. Twelve columns of 4 make 48 on 40, which is 4 on each side.
TEST(MatrixLayout, centresRowsAndColumnsOnTheQuilt) {
    const MatrixLayout cells({.quiltWidth = 40, .quiltHeight = 30, .patternHeight = 2}, sideToSide);
    EXPECT_EQ(cells.numRows, 16);
    EXPECT_EQ(cells.numCols, 12);
    EXPECT_EQ(cells.getCellBox(0, 0), (DesignBox{-4, -1, 0, 1}));
    EXPECT_EQ(cells.getCellBox(15, 11), (DesignBox{40, 29, 44, 31}));
}

TEST(MatrixLayout, snapsWholeCopiesToTheEdges) {
    const MatrixLayout rows({.quiltWidth = 40, .quiltHeight = 30, .patternHeight = 2, .rowSnap = true},
                            sideToSide);
    EXPECT_EQ(rows.numRows, 15);
    EXPECT_NEAR(rows.getCellBox(0, 0).top, 0, 0.001);
    // A pattern 15 / count high is 30 / count wide, so exactly count columns fit. Running through
    // many counts catches a quotient that rounding pushes just past a whole number. The two extra
    // columns lie outside the edges, so column 1 starts at 0.
    for (int count = 1; count < 40; ++count) {
        const MatrixLayout columns(
            {.quiltWidth = 30, .quiltHeight = 30, .patternHeight = 15.0F / count, .colSnap = true},
            sideToSide);
        EXPECT_EQ(columns.numCols, count + 2);
        EXPECT_NEAR(columns.getCellBox(0, 1).lft, 0, 0.001) << count;
    }
}

TEST(MatrixLayout, keepsAPitchWhateverTheMargins) {
    const MatrixLayout cells(
        {.quiltWidth = 40, .quiltHeight = 30, .patternHeight = 1, .vMargin = -1.75, .hMargin = -9},
        sideToSide);
    // The margin is held at -0.75, which leaves a quarter of the height of 1 between rows. Without
    // a limit, -1.75 would make the rows run backwards.
    EXPECT_EQ(cells.settings().vMargin, -0.75);
    // At height 1 the pattern is 2 wide, and a margin of -9 leaves that pitch unchanged.
    EXPECT_EQ(cells.colPitch, 2);
}

TEST_F(Matrix, stepsItsHeight) {
    Quennet design = make(wave, 42, 60);
    // 60 / 13, so the first height already gives whole rows.
    EXPECT_FLOAT_EQ(design.settings().patternHeight, 4.615F);
    MatrixSettings settings = design.settings();
    settings.patternHeight = 7;
    settings.rowSnap = true;
    design.refresh(settings);
    // 60 / 7 is about 8.6 and snaps to 9 rows.
    EXPECT_FLOAT_EQ(design.settings().patternHeight, 60.0F / 9);
    design.incrHeight(0.25F);
    // Adding 0.25 to 6.67 alone would snap back to 9 rows, so the step must go on to the next
    // height that fits, 60 / 8.
    EXPECT_FLOAT_EQ(design.settings().patternHeight, 7.5);
    settings.rowSnap = false;
    settings.patternHeight = 0.25F;
    design.refresh(settings);
    design.incrHeight(-0.25F);
    // A step down to 0 is refused and the height stays.
    EXPECT_EQ(design.settings().patternHeight, 0.25F);
}

// The pattern is a single tip, 8 wide and 4 high. Rows with the same outline above each other
// slide together until the limit of a quarter of the height; where tip meets tip they need the
// full height. Flipping and staggering at once cancel out, which is why ALTROW0 with EVEN is as
// near as no change at all.
TEST_F(Matrix, bringsRowsAsNearAsTheyFit) {
    Quennet design = make({{0, 0}, {4, 4}, {8, 0}}, 40, 22);
    const struct {
        const char *vFlips, *stagger;
        float share;
    } cases[] = {
        {"NONE", "ODD", 1}, {"ALTROW0", "EVEN", 0.25}, {"ALTROW1", "NONE", 1}, {"NONE", "NONE", 0.25}};
    for (const auto& [vFlips, stagger, share] : cases) {
        MatrixSettings settings = design.settings();
        settings.vFlips = vFlips;
        settings.stagger = stagger;
        const std::string before = design.toString();
        design.refresh(settings);
        EXPECT_NEAR(design.layout().verticalSpacing, share * settings.patternHeight, 0.02)
            << vFlips << stagger;
        // The text taken before the change must bring back all settings, as an undo does; it is
        // tried on a copy so that the cases go on from the changed design.
        Quennet undone = design;
        undone.toObject(*Quennet::read(before));
        EXPECT_EQ(undone.toString(), before);
    }
}

// A curve of 61 points on a quilt 120 high would lose points if it were thinned to suit the size
// of a screen. The export must keep more than twice the lines of the plain flattening, and each
// point of a cell deep in the quilt must lie within 0.02 of them.
TEST_F(Matrix, keepsTheCurvesOfAHighQuiltInPrintsAndExports) {
    Points curve;
    for (int i = 0; i <= 60; ++i)
        curve.push_back({static_cast<float>(i) / 10, 2 * std::sin(static_cast<float>(i) / 10)});
    Quennet design = make(curve, 40, 120);
    MatrixSettings settings = design.settings();
    settings.patternHeight = 4;
    design.refresh(settings);
    const Lines printed = matrixStitches::flattenInOwnSize(design);
    EXPECT_GT(printed.size(), 2 * matrixStitches::flattenSinglePattern(design).size());
    const DesignBox cell = design.layout().getCellBox(60, 2);
    for (const MyPoint point : design.getCellPlacedData(0))
        EXPECT_LT(distanceTo(printed, {point.x + cell.lft, point.y + cell.top}), 0.02);
}

TEST_F(Matrix, drawsPrintsAndSewsTheSame) {
    const char* schemes[] = {"NONE", "ALL", "ALTROW0", "ALTROW1", "ALTCOL0", "ALTCOL1", "CHECK0", "CHECK1"};
    const char* staggers[] = {"NONE", "ODD", "EVEN"};
    Quennet designs[] = {make(hook, 40, 22), make(wave, 40, 22), make(diamond, 40, 22)};
    // Eight trials for each design, so each goes through all eight schemes in the first flip
    // setting. Trial 13, for example, is the wave with ALTCOL1, ALTROW0 and ODD.
    for (int trial = 0; trial < 24; ++trial) {
        SCOPED_TRACE(trial);
        Quennet& design = designs[trial / 8];
        design.refresh(
            {40, 22, 3.3F, 0.4F, 0, schemes[trial % 8], schemes[trial / 2 % 4], staggers[trial % 3]});
        const Lines printed = matrixStitches::flattenSinglePattern(design);
        // Fills the shared holder that sewnPath reads, so it must come before the comparison.
        matrixStitches::loadQIHolderQuennet(design);
        EXPECT_TRUE(agree(printed, linesOf(sewnPath())));
        // 150 pixels for each unit of the quilt, in both directions.
        platform::Picture picture(400 * 15, 220 * 15);
        picture.setScale({0, 0, 40, 22});
        matrixDrawing::PlotPattern(picture, design);
        EXPECT_TRUE(shows(picture, printed));
    }
}

TEST_F(Matrix, isOneLineWhenItIsSewnThrough) {
    const Quennet design = make(hook, 40, 22);
    EXPECT_TRUE(design.isContinuous());
    sewingValues::state.sewThru = true;
    const Points path = matrixStitches::makeSinglePatternQuennet(design);
    EXPECT_EQ(std::ranges::count_if(path, isPenUp), 0);
    // The links between rows must not leave the quilt either; the 0.001 only allows for rounding.
    EXPECT_TRUE((DesignBox{0, 0, 40, 22}.grown(0.001F).contains(RowData::boxAround(path))));
}

// Three separate lines in one pattern cannot be joined without sewing over bare fabric, so sewing
// through must change nothing.
TEST_F(Matrix, leadsFromNoLineToAnother) {
    Quennet design = make({{0, 2}, {8, 2}, breakPoint, {2, 0}, {2, 4}, breakPoint, {6, 0}, {6, 4}}, 40, 20);
    MatrixSettings settings = design.settings();
    settings.rowSnap = settings.colSnap = true;
    design.refresh(settings);
    const Points lifted = matrixStitches::makeSinglePatternQuennet(design);
    sewingValues::state.sewThru = true;
    EXPECT_EQ(matrixStitches::makeSinglePatternQuennet(design), lifted);
}

TEST_F(Matrix, sewsClosedCopiesOutAndBackWhereTheyHaveHalves) {
    EXPECT_GT(std::ranges::count_if(matrixStitches::makeSinglePatternQuennet(make(diamond, 20, 12)), isPenUp),
              0);
    // The design is made again under this setting, which is put back when the test ends. The same
    // diamond needed jumps without it.
    const QScopedValueRollback development(developerSettings::state.developmentMode, true);
    const Quennet design = make(diamond, 20, 12);
    ASSERT_TRUE(design.isClosed());
    const Points path = matrixStitches::makeSinglePatternQuennet(design);
    EXPECT_EQ(std::ranges::count_if(path, isPenUp), 0);
    // These lie 2 above, below and to the right of {8, 6}, so a path that left out one half of the
    // copy would miss one of them.
    for (const MyPoint corner : {MyPoint{8, 4}, MyPoint{8, 8}, MyPoint{10, 6}})
        EXPECT_LT(distanceTo(linesOf(path), corner), 0.01);
}

TEST_F(Matrix, isTheSameAfterSavingAndReadingTwice) {
    Quennet design = make(hook, 40, 22);
    design.refresh({40, 22, 3, -0.5F, 0, "CHECK0", "ALL", "ODD"});
    const Lines before = matrixStitches::flattenSinglePattern(design);
    // With the pattern file gone, the saved design has to carry the pattern itself.
    platform::removeFile(design.patFileName());
    for (const char* name : {"First", "Second"}) {
        const std::string path = saved(design, name);
        // Emptied first, so that nothing of the old design can hide a value that was not read. The
        // second file is saved from the reopened first one.
        design = {};
        ASSERT_TRUE(duskerFile::open(design, path));
    }
    EXPECT_TRUE(agree(before, matrixStitches::flattenSinglePattern(design)));
    // The names differ from the saved ones in case, which paths must not mind.
    EXPECT_EQ(folder.read(R"(Patterns\Dusker\first.dsk)"), folder.read(R"(Patterns\Dusker\second.dsk)"));
    EXPECT_EQ(QImage(platform::realPath(R"(Patterns\Dusker\first.bmp)")).size(), QSize(250, 250));
    EXPECT_FALSE(duskerFile::saveAs(design, "first")) << "a closed question overwrites nothing";
}

TEST_F(Matrix, staysAsItIsWhenAFileIsDamagedOrDoesNotFit) {
    Quennet design = make(wave, 40, 22);
    const std::string before = design.toFileText();
    const std::string head = design.toString();
    const std::string outside = folder.add(R"(supt\secret.kpf)", patternFile(hook));
    // Each text has one fault: nothing at all, a cut head, a cut pattern, an unreadable pattern,
    // no quilt height, a pattern height of 0.002, a pattern outside its folder, a width over the
    // safe area. The width comes last because its message is read after the loop.
    const std::string refused[] = {"",
                                   head.substr(0, 60),
                                   before.substr(0, before.size() - 30),
                                   head + "##<PATFILE>rubbish</PATFILE>",
                                   text::replaceAll(before, "##22##", "##0##"),
                                   text::replaceAll(before, "a.kpf##4.4##", "a.kpf##0.002##"),
                                   text::replaceAll(head, design.patFileName(), outside),
                                   text::replaceAll(before, "HEADER##40", "HEADER##48")};
    for (const std::string& text : refused) {
        answers.questions.clear();
        EXPECT_FALSE(duskerFile::open(design, folder.add("x.dsk", text)));
        // One message for each refusal, neither silence nor a second one.
        EXPECT_EQ(answers.questions.size(), 1U);
        EXPECT_EQ(design.toFileText(), before);
    }
    EXPECT_THAT(answers.questions.back().message,
                HasSubstr("Panto Design width: 48\r\n    Safe Area Width: 42"));
    EXPECT_FALSE(design.init(folder.add("bad.kpf", "rubbish"), 10, 10));
    EXPECT_EQ(design.toFileText(), before);
}
