// The production tests of the link and of the firmware loader.
#include "carriage/link/controllerIdentity.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/text.h"
#include "platform/files.h"
#include "service/production/productionTests.h"

#include <QScopeGuard>

namespace production {

namespace {

const std::string noLoader = "The firmware loader is not functional in Simulation mode.";

/// Makes the file the motor's in the firmware list, which has the display's in its second line.
bool updateAvrlFile(const std::string& motorFile) {
    // An empty name leaves the list as it is and counts as success.
    if (motorFile.empty()) return true;
    const std::string list = fileManager::readTextFile(rvUpdate::updateListPath());
    // The rest begins with the line end itself, so replacing the first line keeps the second
    // untouched: "a.hex" over "b.hex" becomes "c.hex" over "b.hex". A list without a line end gets
    // an empty second entry.
    const std::size_t rest = list.find_first_of(text::lineEnd);
    return platform::writeFile(rvUpdate::updateListPath(),
                               '"' + fileManager::getFileName(motorFile) + '"' +
                                   (rest == list.npos ? "\r\n\"\"\r\n" : list.substr(rest)));
}

void runFirmwareLoader(const Test& test) {
    usbLink::isSimulation() ? test.tell(noLoader) : test.bench.runFirmwareLoader();
}

/// The loader passes over a file that is not there without a word, and the operator would judge nothing.
bool isThere(const Test& test, const std::string& file) {
    // Simulation loads nothing, so there the file need not exist.
    if (usbLink::isSimulation() || !rvUpdate::firmwarePath(fileManager::getFileName(file)).empty())
        return true;
    const std::string fault = "The firmware file '" + file + "' is not in\r\n" + rvUpdate::updatesFolder();
    test.record.addStatusLine(fault);
    test.tell(fault);
    return false;
}

// The loader hands back no result, so the operator's answer decides. A list that could not be
// written ends in the same failure lines, without the loader being started.
bool loadFirmware(const Test& test, const std::string& file) {
    if (updateAvrlFile(file)) {
        runFirmwareLoader(test);
        if (test.ask("Is the '" + file + "' firmware now loaded?")) {
            test.record.addStatusLine("The '" + file + "' firmware file has been loaded.");
            return true;
        }
    }
    test.tell("The test cannot proceed, and will be set as 'FAILED'.");
    test.record.addStatusLine("The '" + file + "' firmware file failed to load.");
    return false;
}

}  // namespace

Verdict testUsb(const Test& test) {
    test.record.addStatusLine("Reading the Slider Board ID..");
    USBUtils::checkSliderId();
    // Read after the check, which leaves the controller's answer in the shared reply state. An
    // empty number is shown as "no answer", and the operator still gives the verdict.
    const std::string& told = ControllerReply::state.sliderId;
    const std::string sliderId = told.empty() ? "no answer" : told;
    test.record.addStatusLine("\r\nSlider Board Number:   " + sliderId);
    return test.ask("The slider board number is: " + sliderId + "\r\n\r\nIs this correct?");
}

Verdict testFirmwareLoad(const Test& test) {
    const std::string first = test.text("FILENAME1");
    const std::string second = test.text("FILENAME2");
    // Both files are looked for before anything is changed, so a missing second file cannot end
    // the test with the first already loaded. The test then has no verdict, rather than a failed
    // one.
    if (!isThere(test, first) || !isThere(test, second)) return {};
    // The list is saved here, before loadFirmware rewrites it, and put back on whichever return
    // follows. If there was no list before, the one made by the test is removed.
    const auto restore = qScopeGuard([saved = platform::readFile(rvUpdate::updateListPath())] {
        saved ? platform::writeFile(rvUpdate::updateListPath(), *saved)
              : platform::removeFile(rvUpdate::updateListPath());
    });

    test.tell("The software will check to see if the '" + first +
              "'\r\nfirmware is loaded.\r\n\r\nIf it is not, proceed with the load.");
    if (!loadFirmware(test, first)) return false;
    test.tell("You will now be guided through through the process\r\nto load the '" + second + "' firmware.");
    if (!loadFirmware(test, second)) return false;
    test.tell(
        "The firmware check for updates will be run one more\r\ntime, to ensure the burn-in file was "
        "loaded.");
    // The list still names the second file at this point, so the loader should now report it as
    // current; the guard puts the old list back after the question.
    runFirmwareLoader(test);
    const bool passed = test.ask("Did the software indicate that the current firmware is '" + second + "'?");
    test.record.addStatusLine(passed ? "The 'burn-in.hex' file load has been verified."
                                     : "The '" + second + "' file load did not pass verification.");
    return passed;
}

Verdict testProductionFirmwareLoad(const Test& test) {
    const std::string name = loadChosenFirmware(test.bench);
    // The name is empty both when the operator chose nothing and when the file could not be taken
    // over. Unlike testFirmwareLoad, this test leaves the list changed, so the chosen file remains
    // the motor's.
    if (name.empty()) {
        test.record.addStatusLine("No firmware file was loaded.");
        return {};
    }
    test.tell("The software will now verify that '" + name + "' successfully loaded.");
    runFirmwareLoader(test);
    const bool passed =
        test.ask("Did the software indicate that the '" + name + "'  firmware is the current load?");
    test.record.addStatusLine("The '" + name + "' firmware load " +
                              (passed ? "has been verified." : "did not pass verification."));
    return passed;
}

std::string loadChosenFirmware(TestBench& bench) {
    using TsUtilities::tsMessageBox;
    const std::string chosen = bench.chooseFirmwareFile();
    if (chosen.empty()) return {};
    std::string name = fileManager::getFileName(chosen);
    // The copy comes first and a failure skips the list, so the list is not pointed at a file that
    // did not arrive.
    if (!fileManager::copyFileOver(chosen, rvUpdate::updatesFolder() + name) || !updateAvrlFile(name)) {
        tsMessageBox("", "The firmware file could not be taken over.\r\n" + platform::fileError(), "OK");
        return {};
    }
    if (usbLink::isSimulation())
        tsMessageBox("", noLoader + "\r\nHowever, the avrbl.txt file has been updated and saved.", "OK");
    else
        bench.runFirmwareLoader();
    // The name is answered in simulation as well, so the calling test goes on to its questions
    // there.
    return name;
}

}  // namespace production
