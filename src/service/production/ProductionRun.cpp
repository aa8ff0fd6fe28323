/*
 * Runs the listed production tests one after another over a motor plate and records how each
 * ended. runTests checks what the operator entered, opens the record, then cuts each test's
 * parameters out of the script and gives them to runTest or leaveOut. Tests report through the
 * shared TestRecord, whose allPassed ends the loop at a failure and whose runIncomplete decides
 * the overall result. The stop flag is shared with the carriage moves, so it has to be cleared
 * before a run or a move begins.
 */
#include "service/production/ProductionRun.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/timeHelpers.h"
#include "service/production/productionTests.h"

#include <map>

namespace production {

namespace {

using TsUtilities::tsMessageBox;
using xmiUtils::getTag;

std::string readScript() {
    return fileManager::readTextFile(Defines::installed(R"(supt\test\MainScript.txt)"));
}

Verdict passAtOnce(const Test&) {
    return true;
}

// Keys must equal the names in the script's test list to the letter, star included. A name that is
// not found here gives no verdict, so it is marked as not run and the run ends as incomplete.
const std::map<std::string, Verdict (*)(const Test&)> testsByName = {
    {"USB", testUsb},
    {"Test Firmware Load", testFirmwareLoad},
    {"Motor Engage/Dis-engage", testMotorEngage},
    {"Diagnostic Query", passAtOnce},
    {"Slider Board Interface", passAtOnce},
    {"Encoders", testEncoders},
    {"Motors", testMotors},
    {"Encoder Motor Precision", testEncoderMotorPrecision},
    {"*Production Firmware Load", testProductionFirmwareLoad},
    {"*Display", passAtOnce},
    {"Burn-in", runBurnInTest}};

/// Empty unless there are a first and a last name.
std::string initialsOf(const std::string& name) {
    const auto words = text::split(name, " ");
    // Only the first two words count: "One two three" gives "Ot".
    if (words.size() < 2 || words[0].empty() || words[1].empty()) return {};
    // A letter may be several bytes.
    const auto first = [](std::string_view word) {
        std::size_t length = 1;
        // Bytes of the form 10xxxxxx continue a UTF-8 letter, so a letter such as É is taken whole
        // with its two bytes.
        while (length < word.size() && (word[length] & 0xC0) == 0x80)
            ++length;
        return std::string(word.substr(0, length));
    };
    return first(words[0]) + first(words[1]);
}

}  // namespace

std::string Test::text(std::string_view key) const {
    return getTag(parameters, key);
}

double Test::number(std::string_view key) const {
    return numbers::toDouble(text(key));
}

bool Test::ask(const std::string& question) const {
    return tsMessageBox(name, question, "Yes,No") == "Yes";
}

void Test::tell(const std::string& message) const {
    tsMessageBox(name, message, "OK");
}

std::vector<std::string> loadTestList() {
    const std::string list = getTag(readScript(), "TESTLIST");
    std::vector<std::string> names;
    // The number of names found so far is also the index of the next tag. The first empty tag ends
    // the list, so an empty entry would hide those after it.
    for (std::string name; !(name = getTag(list, static_cast<int>(names.size()))).empty();)
        names.push_back(name);
    return names;
}

std::vector<std::string> loadOperators() {
    const std::string list =
        getTag(fileManager::readTextFile(Defines::installed(R"(supt\test\Operators.txt)")), "OPERATORS");
    std::vector<std::string> names;
    // Unlike in the test list, an empty entry is skipped and the rest still read; the count is
    // capped at 1000.
    for (int i = 0; i < std::min(xmiUtils::getCount(list), 1000); ++i)
        if (const std::string name = getTag(list, i); !name.empty()) names.push_back(name);
    return names;
}

void ProductionRun::runTests(const std::vector<Entry>& tests, const std::string& operatorName,
                             const std::string& motorPlate) {
    const std::string initials = initialsOf(operatorName);
    const std::string script = readScript();
    // The first message that applies is the one shown. An empty name also has no initials, so it
    // must be asked about before them. Nothing of the record has been touched yet when this
    // returns.
    const char* const missing = operatorName.empty() || motorPlate.empty()
                                    ? "You must first enter your name and motor plate SN."
                                : initials.empty()                ? "You must enter your first and last name."
                                : tests.empty() || script.empty() ? "The test script lists no tests."
                                                                  : nullptr;
    if (missing) {
        tsMessageBox("", missing, "OK");
        return;
    }
    // A stop left over from earlier work would keep the loop below from starting.
    carriageMove::clearStop();
    record.writeDataSheetHeader(motorPlate, operatorName, initials);
    // Numbers start at 1 for the data sheet, while the entries and the highlighted row start at 0.
    // A test that was not run leaves allPassed alone, so the run goes on after it.
    for (int number = 1; number <= std::ssize(tests) && record.allPassed && !carriageMove::isStopped();
         ++number) {
        const auto& [name, isSelected] = tests[number - 1];
        // The section is named after the test in capitals without blanks: "Burn-in" is looked up
        // as "BURN-IN".
        const std::string parameters = getTag(script, text::upperCase(KeyUtils::removeBlanks(name)));
        bench.highlightTest(number - 1);
        record.startLog(name);
        isSelected ? runTest(name, parameters, number) : leaveOut(name, parameters, number);
        bench.setStatusText("");
        record.saveStatusLog(name);
    }
    // A stopped run leaves here, before the data sheet is written; the logs of the tests begun are
    // already saved.
    if (carriageMove::isStopped()) return record.addResultLine("TEST ABORTED", "");
    // Setting runIncomplete this way keeps "PASSED" off the sheet of a simulated run, even if each
    // test passed.
    if (usbLink::isSimulation() || !usbLink::hasMotor()) markNotRun("No carriage is connected", 0);
    record.saveDataSheet();
}

void ProductionRun::runTest(const std::string& name, const std::string& parameters, int number) {
    record.addStatusLine(std::string(36, '=') + "\r\n" + Utils::dateAndTime() + "\r\nTest Parameters\r\n" +
                         parameters);
    const auto found = testsByName.find(name);
    // An empty verdict means no outcome, either because the name is unknown or because the test
    // returned none. That differs from false, which is a failure and ends the run.
    const Verdict verdict =
        found == testsByName.end() ? Verdict() : found->second({name, parameters, bench, record, carriage});
    if (verdict)
        record.finishTest(name, *verdict, number);
    else if (!carriageMove::isStopped())
        markNotRun(name, number);
}

void ProductionRun::leaveOut(const std::string& name, const std::string& parameters, int number) {
    record.addStatusLine(std::string(30, '=') + "\r\n" + Utils::dateAndTime() + "\r\n");
    // An optional test left out does not set runIncomplete, so the run can still pass.
    if (getTag(parameters, "OPTIONAL") != "TRUE") return markNotRun(name, number);
    record.addResultLine(name, "------", number);
    record.addStatusLine("Test bypassed");
}

void ProductionRun::markNotRun(const std::string& name, int number) {
    record.addResultLine(name, "??????", number);
    record.addStatusLine("Test not run         INCOMPLETE");
    record.runIncomplete = true;
}

void ProductionRun::moveToCorner(MyPoint percent) {
    if (!TestCarriage::hasSafeArea()) {
        tsMessageBox("", "The safe area is not set.", "OK");
        return;
    }
    // moveTo returns at once while a stop is pending.
    carriageMove::clearStop();
    rvControlPanelProcs::engageMotors();
    carriage.moveToPercent(percent);
    // The moves are only queued when moveToPercent returns, so the motors may be released only
    // after the carriage has come to rest.
    motors::waitForRest();
    rvControlPanelProcs::disengageMotors();
}

}  // namespace production
