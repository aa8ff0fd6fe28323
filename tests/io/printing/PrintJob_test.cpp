/*
 * Checks with plain numbers how print jobs get their areas, how lines are cut into stitches, how
 * an area is split into sheets, and how the print window follows a drag. Jobs come from lines or
 * from files in a temporary folder, and are compared by their bounds and extents.
 */
#include "io/printing/PrintJob.h"

#include "io/printing/PrintWindow.h"
#include "io/printing/SheetLayout.h"
#include "pattern/files/OlvendPattern.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

using namespace PrintHandler;
using testing::ElementsAre;

void expectNear(const Area& area, const Area& expected) {
    for (const auto side : {&Area::minX, &Area::minY, &Area::maxX, &Area::maxY})
        EXPECT_NEAR(area.*side, expected.*side, 0.001);
}

TEST(PrintJob, putsTheLinesIntoItsArea) {
    const struct {
        const char* what;
        Job job;
        Area bounds, extents;
    } cases[] = {
        {"blocks", prepareQuiltJob({{12, 25, 38, 47}}, 60, 80, 10, 10), {10, 20, 40, 50}, {12, 25, 38, 47}},
        {"on lines", prepareQuiltJob({{-3, 20, 30, 47}}, 60, 80, 10, 10), {-3, 20, 30, 50}, {-3, 20, 30, 47}},
        {"wide", prepareBoxedJob({{0, 0, 4, 2}}), {0, 0, 7.6, 3.8}, {0, 0, 7.6, 3.8}},
        {"level", prepareBoxedJob({{0, 1, 4, 1}}), {0, 0, 7.6, 1}, {0, 0.5, 7.6, 0.5}},
        {"overrun", preparePantographJob({{0, -1, 12, 7}}, 12, 6), {0, 0, 12, 12}, {0, 2, 12, 10}},
        {"upright", prepareSizedJob({{3, 0, 3, 5}}), {0, 0, 1, 5}, {0.5, 0, 0.5, 5}},
    };
    for (const auto& [what, job, bounds, extents] : cases) {
        SCOPED_TRACE(what);
        expectNear(job.bounds, bounds);
        expectNear(job.extents, extents);
    }
}

TEST(PrintJob, takesEveryKindOfFileAndRefusesADamagedOne) {
    const TemporaryInstallFolder install;
    const ScriptedAnswers answers;
    OlvendPattern::savePointListAsKPF(install.path("a.kpf"), "0,0:4,0:4,1");
    expectNear(prepareFileJob(install.path("a.kpf"))->bounds, {0, 0, 7.6, 1.9});
    // With a point count in the file, 100 units make an inch, so 2000 x 500 becomes 20 x 5.
    OlvendPattern::savePointListAsKPF(install.path("b.kpf"), "0,0:2000,0:2000,500");
    std::string pantograph = install.read("b.kpf") + "<NUMPOINTS>3</NUMPOINTS>";
    expectNear(prepareFileJob(install.add("older.kpf", pantograph))->bounds, {0, 0, 20, 5});
    // In a total of 30 x 6 the pattern of 20 x 5 is centred, which leaves 5 at the sides and 0.5
    // above and below.
    pantograph += "<TOTALQUILTWIDTH>30</TOTALQUILTWIDTH><TOTALQUILTHEIGHT>6</TOTALQUILTHEIGHT>";
    expectNear(prepareFileJob(install.add("b.kpf", pantograph))->extents, {5, 0.5, 25, 5.5});
    EXPECT_TRUE(prepareFileJob(install.add("c.csv", "0,0\r\n1,1\r\n")));
    const std::string border =
        "<OUTERBOX>0,0:9,9</OUTERBOX><INNERBOX>1,1:8,8</INNERBOX><PATDATA>0,0:9,0:#:9,9:0,9</PATDATA>";
    expectNear(prepareFileJob(install.add("Frame.kfb", border), 2, 2)->extents, {0, 0, 1.9, 1.9});
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_FALSE(prepareFileJob(install.add("d.kpf", "damaged")));
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST(PrintJob, isCutAtTheChosenDensityAndNotAcrossJumps) {
    // The lines are 2 + 1 = 3 inches long, which gives 24 stitches at 8 and 60 at 20. The jump
    // between them would add more than 5 inches.
    const Job job = prepareSizedJob({{0, 0, 2, 0}, {0, 5, 1, 5}});
    EXPECT_EQ(makePrintStitches(job, 8).size(), 24U);
    EXPECT_EQ(makePrintStitches(job, 20).size(), 60U);
}

TEST(SheetLayout, countsAndNamesTheSheets) {
    // A portrait sheet advances by 7 x 9.5, so 20 x 30 takes 3 columns and 4 rows. Landscape takes
    // 3 and 5.
    EXPECT_EQ(layoutSheets({0, 0, 20, 30}, Orientation::portrait).sheetCount(), 12);
    EXPECT_EQ(layoutSheets({0, 0, 20, 30}, Orientation::landscape).sheetCount(), 15);
    EXPECT_EQ(layoutSheets({0.1F, 0, 7.1F, 1}, Orientation::portrait).sheetCount(), 1);
    // Sheets count from 1, so with 3 columns sheet 4 begins the second row, at 1, 11.5. Its page
    // starts half an inch before that and measures 8.5 x 11.
    expectNear(layoutSheets({1, 2, 21, 32}, Orientation::portrait).page(4), {0.5, 11, 9, 22});
    // A reversed range is counted upwards, empty parts are dropped, and an open range gives its
    // first sheet.
    EXPECT_THAT(sheetsOf("1-3,11,6-5,,7-"), ElementsAre(1, 2, 3, 11, 5, 6, 7));
}

TEST(PrintWindow, isDraggedWithinItsBounds) {
    PrintWindow window({0, 0, 20, 30});
    // The drags build on one another. The fourth would leave a width of 2 and changes nothing, and
    // the fifth moves the whole window sideways, as its lower edge already lies on the bound of
    // 30.
    const struct {
        double x, y, dx, dy;
        Area after;
    } drags[] = {
        {10, 15, 1, 1, {0, 0, 20, 30}},  {-1, 1, 4, 5, {4, 5, 20, 30}},  {19, 15, -6, 3, {4, 5, 14, 30}},
        {14, 15, -8, 0, {4, 5, 14, 30}}, {9, 15, 3, 1, {7, 5, 17, 30}},  {-9, 29, 2, -9, {7, 5, 17, 21}},
        {1, 12, 1, 1, {7, 5, 17, 21}},   {17, 21, 1, 2, {7, 5, 18, 23}},
    };
    for (const auto& [x, y, dx, dy, after] : drags) {
        SCOPED_TRACE(testing::Message() << x << ',' << y);
        window.moveWindowEdges(window.hitTestWindow(x, y), dx, dy);
        expectNear(window.area(), after);
    }
}

}  // namespace
