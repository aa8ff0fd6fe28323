/*
 * Designs quilts of repeated patterns in the different modes, saves and reopens them, and takes
 * them on to sewing, placement, printing or export. The fixture prepares a scroll frame and offers
 * begin(), which leads from the home screen to a design with its first pattern. Most checks read
 * the design of the open form through design(), so they belong inside then() while that form is
 * loaded. Several journeys change or delete a pattern file halfway, to show that the design lives
 * on what it has taken in and not on the file.
 */
#include "carriage/link/controllerOrigin.h"
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "core/program/programEnd.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "panto/designer/screen/frmBlockPantoComp.h"
#include "panto/designer/screen/frmPantoPreview.h"
#include "panto/designer/screen/frmPelloran.h"
#include "panto/designs.h"
#include "panto/stack/stackStitches.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/plot/plotObject.h"
#include "ui/launchers.h"

#include <QScopedValueRollback>

using testing::HasSubstr;

namespace {

class PantographJourney : public Journey {
  protected:
    // Written before a test's own lines run, so a test that wants another frame adds the same two
    // files again with its own text.
    PantographJourney() {
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
        folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>SCROLL</SELECTED>");
    }
    // Has to come before begin(), which looks at hasCarriage while the steps are being lined up to
    // decide whether there is a question about the safe area to answer.
    void plugIn() {
        plugInCarriage();
        hasCarriage = true;
    }
    // Starts from the home screen. EZ is the mode in which Pantograph opens, so nothing is chosen
    // for it, and Advanced has an entry of its own. Another mode, such as Basic, is picked from
    // the Mode list after the screen has opened.
    void begin(std::string_view mode, std::string_view pattern) {
        if (mode == "Advanced") touch("Advanced");
        touch(mode == "Advanced" ? "Advanced Panto" : "Pantograph");
        if (hasCarriage) touch("No");  // the safe area stays
        if (mode != "EZ" && mode != "Advanced") {
            touch("Mode");
            touch(mode);
        }
        touch("Choose a Pattern");
        chooseFile(pattern);
    }
    void lookAt(const std::string& mode, std::initializer_list<std::string> pages) {
        for (const std::string& page : pages) {
            touch(page);
            // The name is built now and held by value, because page no longer exists when the step
            // is played. Mode ez and page Size give frmPelloran-ez-Size.
            then([name = "frmPelloran-" + mode + '-' + page] {
                expectGoodWindow(*Form::findLoaded("frmPelloran"), name);
            });
        }
    }
    // The form has to be loaded at the moment of the call. The reference leads to the form's own
    // design, so what has to outlast the form is copied.
    static const PantoDesign& design() {
        return static_cast<frmPelloran*>(Form::findLoaded("frmPelloran"))->currentDesign();
    }
    static double lengthOf(const Lines& lines) {
        double length = 0;
        for (const PlotLine& line : lines)
            length += line.length();
        return length;
    }

    bool hasCarriage = false;
};

}  // namespace

TEST_F(PantographJourney, sewsAStaggeredStackThatWasReopenedWithoutItsPattern) {
    // The path is kept because the file is deleted later in the journey.
    const std::string pattern = folder.add(R"(Patterns\Pantos\Wave.kpf)", patternFile(wave));
    Lines designed;
    plugIn();
    begin("EZ", R"(Up\Pantos\Wave)");
    setNumber("Total Height", "60");
    // A total of 60 with patterns 10 high gives the 6 rows.
    setNumber("Pattern Height", "10");
    expectText("6 rows of 2");
    touch("Rows");
    touch("Even Rows > Stagger");
    touch("Undo");
    touch("Redo");
    touch("Save");
    saveAs("Surf");
    then([&] {
        PantoQuilt stack = design().stack;
        // Two patterns across a width of 42 are 21 wide each, and a stagger moves the row by half
        // of that. It also shows that Redo brought back what Undo had taken away.
        EXPECT_EQ(stack.row(2).hMove, 10.5);
        // The stitches are worked out while the pattern is still there, as the measure for what is
        // sewn after it has gone.
        designed = stackStitches::flattenAll(stack);
    });
    touch("Back");
    then([&] {
        // With both the pattern and the temporary folder gone, the reopened design can get its
        // points only from its own file.
        fileManager::deleteFile(pattern);
        fileManager::deleteFolder(folder.path("pantoTempDir"));
    });

    touch("Open a Pantograph");
    touch("No");
    chooseFile("Surf");
    expectText("6 rows of 2");
    touch("Sew");
    expectText("Save it now?");
    touch("No");
    double sewnLength = 0;
    for (int zone = 1; zone <= 6; ++zone) {
        expectText("Zone " + std::to_string(zone));
        if (zone == 2) takePicture("frmRovanta-staggeredRow");
        pressAt({21, 0.3F}, "Point A");
        if (zone == 1) touch("OK");
        sewAsShown();
        // Taken after the zone is sewn and before Next Zone moves on, so that each zone is counted
        // once.
        then([&] { sewnLength += lengthOf(plotObject::shared().aryA.lines); });
        press("Next Zone");
        // After the sixth zone there is nothing left to mark, so Next Zone leads to the closing
        // message instead of the options.
        if (zone == 6) break;
        expectWindow("frmMarkZoneOptions");
        wait(500);
        touch("One Stitch");
        touch("Single Stitch");
        touch("OK");
        touch("Yes");
        for (int advice = 0; advice < 3; ++advice)
            touch("OK");
    }
    expectText("Your quilt is finished");
    touch("Yes");
    expectWindow("frmMaster");
    // Moving a row to its Point A does not change its length, so the sum over the zones can be
    // compared with the design as it was drawn. The tolerance of 0.5 is for all six zones
    // together.
    then([&] { EXPECT_NEAR(sewnLength, lengthOf(designed), 0.5); });
    go();
}

TEST_F(PantographJourney, fillsAQuiltInTheEzMode) {
    touch("Pantograph");
    takePicture("frmPelloran-empty");
    touch("Select Pattern");
    chooseFile(R"(Up\Pantos\Lazy Loops)");
    touch("Too Big");
    expectText("taller than a zone");
    touch("OK");
    setNumber("Total Height", "60");
    setNumber("Pattern Height", "6");
    expectText("10 rows");
    touch("Rows");
    touch("Even Rows > Stagger");
    touch("Even Rows > Flip V");
    lookAt("ez", {"Quilt", "Size", "Rows", "Fit"});
    touch("Center");
    touch("Yes");
    takePicture("frmPelloran-ez-centered");
    touch("Print");
    expectWindow("frmPrint");
    touch("Back");
    // Yes agrees to save and Cancel then leaves the file dialog. That has to keep the design open
    // instead of closing it unsaved.
    touch("Back");
    touch("Yes");
    touch("Cancel");
    expectWindow("frmPelloran");
    go();
}

TEST_F(PantographJourney, editsRowsOneByOneAndMeasuresTheQuilt) {
    plugIn();
    begin("Advanced", R"(Up\Pantos\Brookside Meander)");
    setNumber("Total Height", "24");
    touch("Rows +");
    setNumber("Rows", "3");
    touch("All/None");
    touch("Select Pattern");
    chooseFile("Brookside Meander");
    setNumber("Patterns", "4");
    // Three rows in a height of 24 are 8 high each, so y 4 lies in row 1 and y 20 in row 3. The
    // touches take both out of the selection, and the next pattern and the stagger reach row 2
    // alone.
    touchAt({20, 4});
    touchAt({20, 20});
    touch("Above");
    touch("Select Pattern");
    chooseFile("Goose Feathers");
    touch("Move");
    touch("Stagger");
    expectText("Move-H:");
    lookAt("rows", {"Fit", "Size", "Move", "Turn", "Quilt"});
    then([] {
        EXPECT_EQ(design().stack.row(2).patternfile, "Goose Feathers.kpf");
        EXPECT_TRUE(design().stack.row(2).isStaggered());
        EXPECT_EQ(design().stack.row(3).hMove, 0);
    });
    touch("Save");
    saveAs("Spring");
    touch("Ruler");
    pressAt({2, 1}, "Start Point");
    pressAt({38, 1}, "End Point");
    press("Accept");
    expectWindow("frmPelloran");
    // The needle was set at x 2 and x 38, which makes the quilt 36 wide.
    then([] { EXPECT_NEAR(design().stack.quiltWidth, 36, 0.003); });
    touch("Open");
    chooseFile("Spring");
    touch("Pantograph (default)");
    touch("No");  // to saving the measured width
    // Spring was saved before the measuring, so opening it has to bring back the earlier width.
    then([] { EXPECT_EQ(design().stack.quiltWidth, 42); });
    touch("As Pattern");
    touch("No");
    expectText("made smaller");
    touch("OK");
    expectWindow("frmPlacement");
    expectText("Unsaved pattern");
    go();
}

TEST_F(PantographJourney, savesAndReadsAMatrixDesignTwice) {
    begin("Dusker (All-Over)", R"(Block\Dogwood Blossom)");
    then([] { developerSettings::state.developmentMode = true; });
    setNumber("Pattern Height", "4.3");
    touch("Quilt Sizes");
    touch("Crib   36 x 52");
    takePicture("frmStandardSizes");
    touch("OK");
    then([] { developerSettings::state.developmentMode = false; });
    touch("Columns");
    // The chosen quilt is 36 wide, which 4.5 divides into exactly 8 columns.
    expectText("4.5 in");
    touch("Flips");
    touch("Stagger");
    touch("Open");
    expectText("Do you wish to save your design?");
    touch("Cancel");
    touch("Show Safe Area");
    lookAt("dusker", {"Flips", "Quilt"});
    touch("As Pattern");
    expectText("made smaller");
    touch("OK");
    expectWindow("frmPlacement");
    touch("Back");
    // The second round saves what the first has read back, so any detail lost in writing or
    // reading would make the two files differ. Delete clears the design in between, so that Open
    // cannot pass by leaving the old one in place.
    for (const char* name : {"nest", "again"}) {
        touch("Save");
        saveAs(name);
        touch("Delete");
        touch("Open");
        chooseFile(name);
        expectText("4.5 in");
    }
    then([this] {
        const std::string saved = folder.read(R"(Patterns\Dusker\nest.dsk)");
        // The design file has to contain the pattern file's whole text.
        EXPECT_THAT(saved, HasSubstr(folder.read(R"(Patterns\Block\Dogwood Blossom.kpf)")));
        EXPECT_EQ(saved, folder.read(R"(Patterns\Dusker\again.dsk)"));
        EXPECT_THAT(folder.read(R"(supt\auxfiles\quiltsizes.txt)"), HasSubstr("<LAST>36,52</LAST>"));
    });
    touch("Sew");
    expectText("Save it now?");
    touch("No");
    expectText("Zone 1");
    go();
}

TEST_F(PantographJourney, previewsAPatternInRows) {
    then([this] {
        // The preview file has to be there before the first window opens, as that window takes its
        // pattern from it.
        platform::writeFile(PatternFiler::previewPatternFile(),
                            folder.read(R"(Patterns\Pantos\Rolling Surf.kpf)"));
        // The timer lets this step return, and the journey then works the windows. The second one
        // opens only after the first has been closed.
        QTimer::singleShot(0, [] {
            frmPantoPreview().showModal();
            frmBlockPantoComp().showModal();
        });
    });
    expectText("Continuous");
    // A text that says NOT Continuous would also contain the word looked for above.
    expectNoText("NOT");
    touch("Stagger");
    touch("Row Spacing -");
    takePicture("frmPantoPreview-staggered");
    touch("OK");
    expectWindow("frmBlockPantoComp");
    go();
}

TEST_F(PantographJourney, closesForTheComputerWhenItsKeypadHas) {
    begin("EZ", R"(Up\Pantos\Lazy Loops)");
    touch("Total Height");
    then([] {
        // Stands for the computer asking the program to end, and is put back when the lambda is
        // left. The answer has to be false for now, because the keypad is open and the design has
        // not been asked about yet.
        const QScopedValueRollback told(programEnd::state.isToldByComputer, true);
        EXPECT_FALSE(Form::findLoaded("frmMaster")->unload());
    });
    expectText("Do you wish to save your design?");
    touch("No");
    expectWindow("frmMaster");
    go();
}

TEST_F(PantographJourney, goesBackToADesignTogetherWithItsName) {
    begin("Basic", R"(Up\Pantos\Lazy Loops)");
    touch("Save");
    saveAs("one");
    setNumber("Total Height", "20");
    touch("Save");
    saveAs("two");
    expectText("two.kpf");
    touch("Open");
    chooseFile("one");
    touch("Pantograph (default)");
    expectText("one.kpf");
    // Undo reaches back past the opened file and has to return the name with the design. As two
    // was already saved, Back then leaves without a question.
    touch("Undo");
    expectText("two.kpf");
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(PantographJourney, resumesASessionOnAHoopAfterOtherWork) {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>HOOP</SELECTED>");
    folder.add(R"(Patterns\Pantos\Wave.kpf)", patternFile(wave));
    plugIn();
    begin("EZ", R"(Up\Pantos\Wave)");
    setNumber("Total Width", "60");
    setNumber("Total Height", "20");
    setNumber("Pattern Height", "5");
    takePicture("frmPelloran-hoop");
    touch("Sew");
    expectText("Save it now?");
    touch("Yes");
    saveAs("Surf");
    expectText("Zone 1");
    takePicture("frmRovanta-hoop");
    touch("Back");
    expectWindow("frmPelloran");
    // The detour through placement and the emptied design make sure that resuming cannot lean on
    // what the session left behind.
    touch("As Pattern");
    touch("No");
    touch("OK");
    expectWindow("frmPlacement");
    touch("Back");
    touch("Delete");

    touch("More");
    touch("Resume Session");
    chooseFile("Surf");
    expectWindow("frmZoneManager");
    touch("OK");
    expectText("Zone 1");
    takePicture("frmRovanta-resumed");
    // The placement screen was visited in between, so resuming has to set the method back to that
    // of a zone.
    then([] { EXPECT_EQ(SewParameters::shared().placementMethod, "Zone"); });

    // After a power cut the corners are asked for first.
    then([this] {
        controllerOrigin::state.mayBeAtZero = false;
        controller.restart();
    });
    // The warning has to come in place of a trace, since the restarted controller no longer knows
    // its position.
    press("Trace");
    expectText("does not know where the Safe Area is");
    touch("OK");
    press("Back");
    touch("More");
    touch("Resume Session");
    pressAt({0, 0}, "Top Left");
    pressAt({42, 12}, "Bottom Right");
    chooseFile("Surf");
    expectWindow("frmZoneManager");
    go();
}

TEST_F(PantographJourney, exportsTheNoticesOfItsOwnPatternsAndNoOthers) {
    // Writes the same wave each time with another notice, so a second call with the same name
    // changes only whom the pattern is said to be by.
    const auto draw = [this](const std::string& name, const std::string& notice) {
        folder.add(R"(Patterns\Pantos\)" + name, patternFile(wave) + "<HEADER> " + notice + " </HEADER>\r\n");
    };
    const auto exportAs = [this](std::string_view name) {
        for (const char* button : {"More", "Plug-ins", "Export"})
            touch(button);
        saveAs(name);
    };
    draw("Hers.kpf", "By Ann");
    draw("His.kpf", "By Bob");
    begin("EZ", R"(Up\Pantos\Hers)");
    setNumber("Pattern Height", "6");
    // Hers is taken as far as the sewing screen and then removed, so that its notice has every
    // chance to linger before Rows is exported.
    for (const char* button : {"Sew", "No", "Back", "Delete", "Choose a Pattern"})
        touch(button);
    chooseFile("His");
    // Whatever becomes of the file, the design has the pattern that was drawn by Bob.
    then([=] { draw("His.kpf", "By Eve"); });
    exportAs("Rows");
    for (const char* button : {"Mode", "Dusker (All-Over)", "Choose a Pattern"})
        touch(button);
    chooseFile("His");
    // The file said Eve when the matrix took it in and says Ann when it is exported, so the export
    // has to name Eve.
    then([=] { draw("His.kpf", "By Ann"); });
    exportAs("Matrix");
    go();
    using testing::AllOf, testing::Not;
    EXPECT_THAT(folder.read(R"(Patterns\Continous Line\Rows.dxf)"),
                AllOf(HasSubstr("By Bob"), Not(HasSubstr("By Ann")), Not(HasSubstr("By Eve"))));
    EXPECT_THAT(folder.read(R"(Patterns\Continous Line\Matrix.dxf)"),
                AllOf(HasSubstr("By Eve"), Not(HasSubstr("By Ann"))));
}

TEST_F(PantographJourney, takesImportsAndLetteringIntoRowsAndExportsThem) {
    // Draws two lines, from 0, 0 up to the peak at height 4 and down to 8, 0. Early and Late thus
    // have the same size and ends and differ only in where the peak lies, at 1 or at 7.
    const auto drawing = [](std::string_view peak) {
        const std::string line = "0\nLINE\n8\n0\n", middle(peak);
        return "0\nSECTION\n2\nENTITIES\n" + line + "10\n0\n20\n0\n11\n" + middle + "\n21\n4\n" + line +
               "10\n" + middle + "\n20\n4\n11\n8\n21\n0\n0\nENDSEC\n0\nEOF\n";
    };
    folder.add(R"(Patterns\Pantos\Early.dxf)", drawing("1"));
    folder.add(R"(Patterns\Pantos\Late.dxf)", drawing("7"));
    touch("Pantograph");
    touch("Mode");
    touch("Advanced");
    setNumber("Rows", "3");
    touch("Select Pattern");
    chooseFile(R"(Up\Pantos\Early)");
    touch("No");
    expectText("Early.kpf");
    // Each pair of touches passes the selection on by one row: the first from row 1 to row 2, the
    // second from row 2 to row 3. Late therefore goes into row 2 and the lettering into row 3.
    touchAt({20, 2});
    touchAt({20, 6});
    touch("Select Pattern");
    chooseFile("Late");
    touch("No");
    touchAt({20, 6});
    touchAt({20, 10});
    touch("More");
    touch("Plug-ins");
    touch("Fonts");
    for (const char* key : {"l", "o", "v", "e"})
        touch(key);
    touch("Save");
    saveAs("Love");
    touch("OK");
    expectWindow("frmPelloran");
    touch("Undo");
    touch("Redo");
    takePicture("frmPelloran-imports");
    then([] {
        const PantoQuilt& stack = design().stack;
        // Guards the two pointers that the next check follows. That check shows that the second
        // import did not overwrite the first.
        ASSERT_TRUE(stack.row(1).pattern && stack.row(2).pattern);
        EXPECT_NE(stack.row(1).pattern->unitPoints, stack.row(2).pattern->unitPoints);
        EXPECT_EQ(stack.row(3).patternfile, "Love.kpf");
    });
    touch("More");
    touch("Plug-ins");
    touch("Export");
    saveAs("Rows");
    then([this] { EXPECT_THAT(folder.read(R"(Patterns\Continous Line\Rows.dxf)"), HasSubstr("ENTITIES")); });
    touch("Mode");
    touch("Dusker (All-Over)");
    touch("Select Pattern");
    chooseFile("Early");
    touch("Save");
    saveAs("peaks");
    touch("Delete");
    // The imported drawing is removed before the design is opened again, so the matrix has to come
    // from what was saved with it.
    then([this] { fileManager::deleteFile(folder.path(R"(Patterns\Pantos\Early.dxf)")); });
    touch("Open");
    chooseFile("peaks");
    expectText("Continuous");
    takePicture("frmPelloran-importedMatrix");
    touch("Mode");
    touch("EZ");
    touch("Select Pattern");
    // The exported rows are taken in again as a pattern, which shows that the export can be read
    // back.
    chooseFile(R"(Continuous Line\Rows)");
    touch("No");
    takePicture("frmPelloran-exported");
    touch("Help");
    takePicture("frmPelloran-help");
    go();
}
