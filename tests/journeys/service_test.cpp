/*
 * Plays through the tools meant for service: the production test of a carriage, the development
 * console, online offers without servers, and the copy tool. Files written into the folder of the
 * journey switch these tools on and script the test, so they have to be in place before the window
 * that reads them is opened. Results are taken from the data sheet, from what the controller has
 * recorded and from files on disk. Checks after go() see the final state, while those inside
 * then() see the state at that step.
 */
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "journeys/Journey.h"
#include "ui/Form.h"

using testing::HasSubstr;

namespace {

// Prepares the files that the service windows look for, and finds the result of a test run among
// them.
class ServiceJourney : public Journey {
  protected:
    void write(const std::string& file, const std::string& text) {
        fileManager::createFolder(fileManager::getFolder(folder.path(file)));
        fileManager::writeTextFile(folder.path(file), text);
    }
    // The value comes first in makeTag and the tag second, so CONSOLE becomes
    // <CONSOLE>ON</CONSOLE>. For MASTERTOOLS the file then holds the tag twice, and the ON has to
    // stay ahead of the OFF.
    void turnOn(const std::string& name) {
        write(R"(supt\auxfiles\backdoors\traps.txt)",
              xmiUtils::makeTag("ON", name) + "<MASTERTOOLS>OFF</MASTERTOOLS>");
    }

    /// With the figures of the shipped script, but a short burn-in.
    void openBench(std::initializer_list<const char*> tests) {
        turnOn("MASTERTOOLS");
        std::string list;
        // Tags are numbered from 0, so USB and Motors give <0>USB</0><1>Motors</1>. The data sheet
        // counts from 1.
        for (int number = 0; const char* test : tests)
            list += xmiUtils::makeTag(test, number++);
        const std::string script = R"(supt\test\MainScript.txt)";
        // The new list goes ahead of the shipped text, whose other figures stay as they are. The
        // script is read before it is written over, so a journey may add its own tags to it
        // beforehand.
        write(script, xmiUtils::makeTag(list, "TESTLIST") +
                          xmiUtils::replaceTagValue(folder.read(script), "0.02", "DURATION"));
        plugInCarriage();
        touch("Burn-in");
        touch("All");
        touch("Operator");
        touch("Service Technician");
        touch("Motor Plate SN");
        enterName("7/1");
    }
    // Looks for the run of plate 7/1, which appears in the folder name with an underscore for the
    // slash. Gives an empty string as long as there is no sheet, which lets journeys wait for the
    // end of a test. If there were several, the first one found would be returned, so an earlier
    // run has to be cleared away before a second.
    std::string dataSheet() const {
        const std::string runs = folder.path(R"(supt\test\)");
        for (const std::string& run : fileManager::getFolderContents(runs).folders)
            for (const std::string& file : fileManager::getFolderContents(runs + run).files)
                if (run.starts_with("7_1_ST_") && file.starts_with("DataSheet"))
                    return fileManager::readTextFile(runs + run + '\\' + file);
        return {};
    }
};

}  // namespace

TEST_F(ServiceJourney, aGoodCarriagePassesTheProductionTest) {
    openBench({"USB", "Motor Engage/Dis-engage", "Encoders", "Motors", "Encoder Motor Precision", "Burn-in",
               "*Display"});
    // Takes the test out of the run: the sheet shows dashes for it and the overall result is still
    // a pass.
    touch("*Display");
    touch("Run Tests");
    for (int question = 0; question < 4; ++question)
        touch("Yes");
    pressAt({0, 0}, "Top Left");
    pressAt({42, 12}, "Bottom Right");
    expectText("Move carriage to center");
    touch("OK");
    // The distances entered between one mark and the next, across and then down; each pair moves
    // along one direction only.
    for (const auto& [across, down] : {std::pair{"6", "0"}, {"0", "4"}, {"6", "0"}, {"0", "4"}}) {
        expectText("Mark the current location");
        touch("OK");
        touch("Yes");
        enterNumber(across);
        enterNumber(down);
    }
    when([this] { return !dataSheet().empty(); });
    takePicture("frmProductionTest-passed");
    go();
    EXPECT_THAT(dataSheet(), HasSubstr("  4. Motors                             passed\r\n"));
    EXPECT_THAT(dataSheet(), HasSubstr("  7. *Display                           ------\r\n"));
    EXPECT_THAT(dataSheet(), HasSubstr(" Overall Result:                        PASSED"));
    // The production test moves the carriage, but it must not make a single stitch.
    EXPECT_TRUE(controller.sewnPath().empty());
}

TEST_F(ServiceJourney, aDeadEncoderFailsAndAnUnknownTestIsNoPass) {
    openBench({"Encoder Motor Precision", "Burn-in"});
    // One axis no longer counts, which the precision test has to notice. Burn-in must then be
    // missing from the sheet, as the run ends with the failure.
    then([this] { controller.axes[1].encoderCountsPerInch = 0; });
    touch("Run Tests");
    when([this] { return !dataSheet().empty(); });
    then([this] {
        EXPECT_THAT(dataSheet(), HasSubstr("    FAILED"));
        EXPECT_THAT(dataSheet(), Not(HasSubstr("2. Burn-in")));
        // Removes the first sheet too; otherwise the wait after the second run would be over at
        // once.
        fileManager::deleteFolder(folder.path(R"(supt\test)"), true);
        // Written in small letters, unlike the USB of the journey before, so the name is not a
        // known test and the result must be incomplete, not passed.
        write(R"(supt\test\MainScript.txt)", "<TESTLIST><0>usb</0></TESTLIST>");
        write(R"(supt\test\Operators.txt)", "");
    });
    touch("Exit");
    touch("Burn-in");
    touch("All");
    touch("Operator");
    enterName("Sam Taylor");
    touch("Motor Plate SN");
    enterName("7/1");
    touch("Run Tests");
    when([this] { return !dataSheet().empty(); });
    go();
    EXPECT_THAT(dataSheet(), HasSubstr("INCOMPLETE"));
}

// The loader runs inside the test with its own questions, and the test has to be there afterwards
// to ask the last one and write its sheet.
TEST_F(ServiceJourney, theRunOutlastsTheFirmwareLoader) {
    write(R"(supt\auxfiles\accessCodes.txt)", "<MOTORJUMPGUARD>2020202020</MOTORJUMPGUARD>");
    for (const std::string file : {"TQ5104V1.23.hex", "TQ5104V1.24.hex"})
        write(R"(supt\Updates\)" + file, ":0400000001020304F2\r\n:00000001FF");
    // Has to be written before openBench(), which reads this script back and puts the test list
    // ahead of it.
    write(R"(supt\test\MainScript.txt)",
          "<TESTFIRMWARELOAD><FILENAME1>TQ5104V1.23.hex</FILENAME1>"
          "<FILENAME2>TQ5104V1.24.hex</FILENAME2></TESTFIRMWARELOAD><DURATION>0</DURATION>");
    openBench({"Test Firmware Load"});
    touch("Run Tests");
    touch("OK");
    for (const char* answer : {"Yes", "OK", "Yes", "OK", "OK", "Yes", "OK", "Yes", "OK"})
        touch(answer);
    expectText("Did the software indicate");
    touch("Yes");
    go();
    EXPECT_TRUE(controller.bootloader.hasWholeFile);
    EXPECT_THAT(dataSheet(), HasSubstr("PASSED"));
}

TEST_F(ServiceJourney, afterStopNothingMovesAndNoDataSheetIsLeft) {
    openBench({"Burn-in"});
    then([this] { controller.millisecondsPerMove = 5; });
    touch("Run Tests");
    when([this] { return controller.count("MA") >= 300; });
    touch("STOP");
    expectText("TEST ABORTED");
    int sent = 0;
    // Counted once the abort is shown. The same number after the long wait and the release proves
    // that no further MA was sent.
    then([&] { sent = controller.count("MA"); });
    wait(10'000);  // several heartbeats
    touch("Release Carriage");
    go();
    EXPECT_EQ(controller.count("MA"), sent);
    EXPECT_EQ(dataSheet(), "");
}

TEST_F(ServiceJourney, theConsoleComesOnlyWithItsSwitchAndOpensItsWindows) {
    touch("Help");
    expectNoText("Development Console");
    pressKey(Qt::Key_Escape);
    // Switched on while the program runs, so the menu has to look at the switch each time it is
    // opened.
    then([this] { turnOn("CONSOLE"); });
    touch("Help");
    takePicture("helpMenu");
    touch("Development Console");
    // Each window is closed again, so the next button of the console can be reached.
    const auto visit = [this](const char* button, const char* window) {
        touch(button);
        expectWindow(window);
        touch("Close");
    };
    visit("SVG Export", "frmSVGexporter");
    visit("Exp MORV", "frmMRVEngineExport");
    visit("Web Links", "frmWebLinks");
    visit("Pattern Characterization", "frmPatternCharacterization");
    touch("DecryptKPF");
    touch("Read KPF");
    chooseFile(R"(Block\Garden Snail)");
    touch("dArc to SVG");
    chooseFile("Garden Snail");
    expectText("<svg");
    touch("Close");
    touch("FullFill");
    touch("Help");
    expectText("a grid of small patterns");
    touch("Exit");
    touch("Cancel");
    touch("Picture Cropper");
    expectWindow("frmPicCropper");
    takePicture("frmPicCropper");
    pressKey(Qt::Key_Escape);
    touch("Context Help Form");
    touch("Show");
    touch("Zones");
    expectText("They are called zones.");
    touch("Close");
    touch("Exit");

    touch("Graphics");
    touch("Load Box");
    chooseFile("Garden Snail");
    takePicture("frmDevelopmentConsole-graphics");
    touch("Settings");
    setNumber("Max", "25");
    touch("Burn-in/Tools Menu");
    takePicture("frmDevelopmentConsole-settings");
    touch("OK");
    touch("Burn-in");
    expectWindow("frmProductionTest");
    go();
    EXPECT_THAT(folder.read(R"(supt\auxfiles\debugCycles.txt)"), HasSubstr("<MAX>25</MAX>"));
}

TEST_F(ServiceJourney, withoutServersTheOnlineOffersSayWhy) {
    touch("Help");
    touch("Download Patterns");
    expectText("No pattern server is set up");
    touch("OK");
    touch("Help");
    touch("Online Access");
    takePicture("frmOnlineAccess");
    touch("OK");
    touch("Help");
    touch("Software Management");
    touch("Update now from on-line files.");
    expectText("No update site is set up");
    touch("OK");
    touch("Help");
    touch("About");
    touch("Update History");
    expectText("Latest Updates");
    go();
}

// Copies the same pattern twice, as only the second time is there something to replace.
TEST_F(ServiceJourney, copiesAPatternWithItsPictureIntoANewFolder) {
    touch("Open a Pattern");
    touch("Copy Tool");
    touch("New Folder");
    enterName("A: mine!");
    // The colon is dropped from the name, since Windows allows none in a folder name; the
    // exclamation mark stays.
    touch("A mine!");
    touch("Source Drive");
    touch("Patterns");
    touch("Block");
    touch("Garden Snail.kpf");
    takePicture("frmFileCopy-files");
    touch("Go");
    expectNoText("REPLACED");
    touch("Yes");
    expectText("Done");
    touch("Source > Garden Snail.kpf");
    touch("Go");
    expectText("These will be REPLACED: Garden Snail.kpf");
    touch("No");
    go();
    // Only the pattern was chosen, so the picture beside it must have been copied along with it.
    EXPECT_NE(folder.read(R"(Patterns\A mine!\Garden Snail.kpf.bmp)"), "");
}

TEST_F(ServiceJourney, stopsCopyingALargeFolder) {
    const std::string copy = folder.path(R"(Patterns\Custom\Block\)");
    touch("Open a Pattern");
    touch("Copy Tool");
    touch("Destination > Custom");
    touch("Source Drive");
    touch("Patterns");
    touch("Folders");
    touch("Go");
    touch("Yes");
    touch("OK");
    // Waits for the first copied file, so Stop comes while the copying is under way.
    when([&] { return !fileManager::getFolderContents(copy).files.empty(); });
    // The window has to be loaded at this step, because the result of the search is dereferenced
    // at once.
    then([] { expectGoodWindow(*Form::findLoaded("frmFileCopy"), "frmFileCopy-copying"); });
    touch("Stop");
    expectText("Stopped");
    go();
    // Block had been reached when Stop was touched; Triangle comes later and must have received no
    // files.
    EXPECT_TRUE(fileManager::getFolderContents(folder.path(R"(Patterns\Custom\Triangle)")).files.empty());
}
