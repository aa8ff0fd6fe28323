/*
 * Checks how layout texts become button cells, and how zone projects are converted, read and
 * saved. A project carries the safe area it was made for, so its zones are rescaled to the current
 * one before use. Reading and saving work on global states and on a replaceable file dialog, which
 * the tests set up and let scoped rollbacks restore. Refusals are checked both by the result and
 * by the questions that were asked.
 */
#include "core/asking/fileDialog.h"
#include "core/records/xmiUtils.h"
#include "geometry/points/sewingValues.h"
#include "sewing/job/buttonSets.h"
#include "sewing/job/zoneProjectFile.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"

#include <QScopedValueRollback>

#include <gtest/gtest.h>

TEST(ButtonSets, standWhereTheirLayoutTextSays) {
    using buttonSets::Set;
    const TemporaryInstallFolder folder;
    // The four numbers are left, top, right and bottom in percent: 10,20,60,100 becomes a place at
    // 0.1, 0.2 that is 0.5 wide and 0.8 high. Only number 9 has an entry, so the count of 9 yields
    // a single cell.
    folder.add(R"(supt\resources\TsScreens\buttonSets\ring.txt)", "<iCOUNT>9</iCOUNT><9>10,20,60,100</9>");
    // Places are fractions of the whole area, as left, top, width and height. In "3-20-60-20" the
    // widths are percentages, so the third column starts at 0.8 and is 0.2 wide.
    const struct {
        const char* text;
        Set set;
        std::size_t count;
        int lastButton;
        QRectF lastPlace;
    } cases[] = {{"", Set::second, 1, 8, {0, 0, 1, 1}},
                 {"2:30.3", Set::main, 5, 4, {2 / 3.0, 0.3, 1 / 3.0, 0.3}},
                 {"3-20-60-20", Set::main, 3, 2, {0.8, 0, 0.2, 1}},
                 {"2.2.2.2.2", Set::main, 10, 15, {0.5, 0.8, 0.5, 0.2}},
                 {"4.4", Set::second, 5, 12, {0, 0.5, 1, 0.5}},  // two have no button, and one is not shown
                 {"FILE:ring.txt", Set::main, 1, 9, {0.1, 0.2, 0.5, 0.8}}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.text);
        // Cells for which the filter says no are dropped and the rest of their row widens. In
        // "4.4" the second row keeps only button 12, which then takes the full width.
        const auto layout =
            buttonSets::layoutButtonSet(each.text, each.set, [](int button) { return button != 13; });
        ASSERT_EQ(layout.cells.size(), each.count);
        EXPECT_EQ(layout.cells.back().button, each.lastButton);
        EXPECT_EQ(layout.cells.back().place, each.lastPlace);
    }
}

// The zone grows as the safe area shrinks: 0.8 x 40 / 42 is 0.7619048 and 1 x 12 / 10 is 1.2.
TEST(ZoneProject, keepsItsZonesInInches) {
    const QScopedValueRollback keep(sewingValues::state);
    const auto evaluatedIn = [](float width, float height) {
        sewingValues::state.safeAreaWidth = width;
        sewingValues::state.safeAreaHeight = height;
        const std::string project = zoneProjectFile::evaluateZoneFile(
            "<ZONEWIDTH>0.8</ZONEWIDTH><ZONEHEIGHT>1</ZONEHEIGHT><SAFEAREAWIDTH>40</SAFEAREAWIDTH>"
            "<SAFEAREAHEIGHT>12</SAFEAREAHEIGHT><ROW0></ROW0>");
        return xmiUtils::getTag(project, "ZONEWIDTH") + " " + xmiUtils::getTag(project, "ZONEHEIGHT");
    };
    EXPECT_EQ(evaluatedIn(42, 10), "0.7619048 1.2");
    EXPECT_EQ(evaluatedIn(30, 24), "1.066667 0.5");
    // Without the safe area it was made for, a project cannot be converted, and the result is
    // empty.
    EXPECT_EQ(zoneProjectFile::evaluateZoneFile("<ZONEWIDTH>1</ZONEWIDTH><ROW0></ROW0>"), "");
}

TEST(ZoneProject, withADamagedRezoningIsRefusedAndChangesNothing) {
    const QScopedValueRollback keep(sewingValues::state);
    // Starts from an empty holder, so that a row count of 0 afterwards proves that nothing of the
    // refused design was taken over.
    const QScopedValueRollback empty(QuiltInterfaceHolder::shared(), QuiltInterfaceHolder());
    sewingValues::state.safeAreaWidth = 42;
    sewingValues::state.safeAreaHeight = 12;
    QuiltInterfaceHolder design;
    design.addRow();
    design.addPattern(std::vector<MyPoint>{{0, 0}, {5, 5}});
    design.forceOverAllDims({0, 0, 20, 20});
    design.finishQuilt();
    // Each text departs from 5,0,9 in one respect: a value is missing, is no number or is changed,
    // or a second group breaks off.
    for (const std::string rezone : {"5,0", "5,x,9", "5,2,9", "5,-1,9", "25,0,9", "5,0,0", "5,0,9,5,1"}) {
        SCOPED_TRACE(rezone);
        const ScriptedAnswers answers;
        currentZone::state.projectText =
            "<ZONEWIDTH>1</ZONEWIDTH><ZONEHEIGHT>1</ZONEHEIGHT><SAFEAREAWIDTH>42</SAFEAREAWIDTH>"
            "<SAFEAREAHEIGHT>12</SAFEAREAHEIGHT><REZONE>" +
            rezone + "</REZONE>" + design.toStringAll(true);
        EXPECT_FALSE(zoneProjectFile::readZoneProject());
        // The answers are new in each pass, so this means one message for each refusal.
        EXPECT_EQ(answers.questions.size(), 1U);
        EXPECT_EQ(QuiltInterfaceHolder::shared().getNumRows(), 0);
    }
}

TEST(ZoneProject, replacesAFileOnlyOnYesAndTellsOfAFailedWrite) {
    const TemporaryInstallFolder folder;
    const QScopedValueRollback keepZone(currentZone::state);
    const QScopedValueRollback keepWindows(fileDialog::windows);
    const QScopedValueRollback keepDialog(fileDialog::state);
    // Makes a folder with the name that a case below wants to write, so that the write fails.
    folder.add("blocked.zpf\\a folder has this name");
    const struct {
        const char *typed, *answer, *told;
        bool isSaved;
    } cases[] = {{"Big Star.zpf", "No", "already exists", false},
                 {"Blocked.zpf", "OK", "could not be saved", false},
                 {"Big Star.zpf", "Yes", "already exists", true}};
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.typed) + ", " + each.answer);
        // Written anew in each pass, so that every case starts from the same content.
        folder.add("big star.zpf", "older");
        fileDialog::state.fileDialogResult = "Rose.kpf";
        int asked = 0;
        // The first call gives the typed name and a later one gives nothing. A "No" that reopens
        // the dialog therefore ends as a cancelled save instead of asking for ever.
        fileDialog::windows.fileAccess = [&] {
            fileDialog::state.fileDialogResult = ++asked == 1 ? folder.path(each.typed) : "";
        };
        const ScriptedAnswers answers({each.answer});
        EXPECT_EQ(zoneProjectFile::saveZoneProject(), each.isSaved);
        ASSERT_EQ(answers.questions.size(), 1U);
        EXPECT_NE(answers.questions[0].message.find(each.told), std::string::npos);
        // The typed name differs from the existing one in its capitals only, and must still be
        // taken for the same file.
        EXPECT_EQ(folder.read("big star.zpf") != "older", each.isSaved);
        // The dialog result is shared with other users, so saving has to leave it as it was,
        // whatever the outcome.
        EXPECT_EQ(fileDialog::state.fileDialogResult, "Rose.kpf");
        EXPECT_EQ(asked, each.answer == std::string("No") ? 2 : 1)
            << "whoever keeps a file names another one";
    }
}
