/*
 * Gathers the text of the current test's log and of the data sheet, shows each line on the screen
 * as it is added, and writes both to files. writeDataSheetHeader comes first, since it resets the
 * results and fixes the folder that the later calls write to. For each test startLog, the status
 * lines and saveStatusLog follow in that order. saveDataSheet comes last and turns the collected
 * flags into the overall result.
 */
#include "service/production/TestRecord.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "core/text/timeHelpers.h"
#include "platform/files.h"
#include "platform/processes.h"

#include <algorithm>

namespace production {

namespace {

constexpr int nameColumn = 35;
const std::string rule(56, '-');

std::string padded(std::string_view text, int width) {
    return Utils::padString(text, width, 0, " ");
}

// Replaces the characters that Windows does not allow in file names: "A/B" becomes "A_B".
std::string asFileName(std::string_view typed) {
    std::string name(typed);
    std::ranges::replace_if(
        name, [](char c) { return std::string_view(R"(\/:*?"<>|)").find(c) != std::string_view::npos; }, '_');
    return name;
}

std::string dateLine() {
    const std::string now = Utils::dateAndTime();
    // The first blank parts the date from the time, which then starts in the column of the values.
    const std::size_t blank = now.find(' ');
    return padded(now.substr(0, blank), nameColumn) + now.substr(blank + 1);
}

}  // namespace

void TestRecord::startLog(std::string_view name) {
    // Cleared before the name is added, so that the name becomes the first line with no line break
    // above it.
    log.clear();
    bench.clearBox(TestBench::statusBox);
    addStatusLine(name);
}

void TestRecord::addStatusLine(std::string_view text) {
    // The break goes before a line and not after it, so the text never begins with an empty line
    // of its own making.
    log.append(log.empty() ? "" : text::lineEnd).append(text);
    bench.addLine(TestBench::statusBox, text);
}

void TestRecord::saveStatusLog(std::string_view name) {
    addStatusLine("");
    addStatusLine(Utils::dateAndTime());
    // Without this the star would turn into an underscore in the file name; the log itself keeps
    // it.
    if (name.starts_with('*')) name.remove_prefix(1);
    // One log that fails to save is remembered until saveDataSheet tells the operator, and later
    // logs are still written.
    areLogsSaved &= fileManager::writeTextFile(dataSheetFolder + asFileName(name) + ".txt", log);
}

void TestRecord::addResultText(std::string_view text) {
    sheet.append(sheet.empty() ? "" : text::lineEnd).append(text);
    bench.addLine(TestBench::resultsBox, text);
}

void TestRecord::writeDataSheetHeader(const std::string& motorPlate, const std::string& operatorName,
                                      const std::string& operatorInitials) {
    allPassed = areLogsSaved = true;
    runIncomplete = false;
    sheet.clear();
    bench.clearBox(TestBench::resultsBox);
    for (const std::string& line : std::initializer_list<std::string>{
             "   Rovanta Production and Burn-in Test", std::string(46, '='), dateLine(), "",
             padded(" Motor Plate SN:", nameColumn + 1) + motorPlate,
             padded(" Operator:", nameColumn + 1) + operatorName, "", ""})
        addResultText(line);
    addResultLine(rule, "------");
    addResultLine("TEST", "RESULT");
    addResultLine(rule, "------");

    // Slashes and colons cannot stand in a file name, so 10:15:00 becomes 10.15.00. The time also
    // gives a second run over the same plate its own folder.
    const std::string time = text::replaceAll(text::replaceAll(Utils::dateAndTime(), "/", "-"), ":", ".");
    dataSheetFolder = Defines::installed(R"(supt\test\)") + asFileName(motorPlate + '_' + operatorInitials) +
                      '_' + time + '\\';
    dataSheetName = "DataSheet" + asFileName(motorPlate) + '_' + time + ".txt";
    // The folder must exist before the first test saves its log.
    fileManager::createFolder(dataSheetFolder);
}

void TestRecord::addResultLine(std::string_view name, std::string_view result, int number) {
    // The number takes its four characters out of the name's column, so results line up with and
    // without one.
    const std::string place = number > 0 ? Utils::padString(numbers::toText(number), 2, 2, " ") + ". " : "";
    addResultText(' ' + padded(place + std::string(name), nameColumn + 4) + std::string(result));
}

void TestRecord::finishTest(const std::string& name, bool passed, int number) {
    // A later pass cannot undo a failure. runTests reads this flag before it starts the next test.
    allPassed &= passed;
    addResultLine(name, passed ? "passed" : "FAILED", number);
    addStatusLine(std::string("\r\n") + (passed ? "pass" : "FAIL") + "\r\n\r\nThe '" + name +
                  "' test is finished.");
}

void TestRecord::saveDataSheet() {
    addResultLine(rule, "------");
    // Incomplete outranks failed: a run with a failure and a test not run reads "INCOMPLETE".
    addResultText(' ' + padded("Overall Result:", nameColumn) +
                  (runIncomplete ? "INCOMPLETE"
                   : allPassed   ? "    PASSED"
                                 : "    FAILED"));
    addResultLine(rule, "------");
    addResultText("\r\n" + dateLine());

    const std::string path = dataSheetFolder + dataSheetName;
    // The sheet must be finished by now, as lines added later would show on the screen but not in
    // the file.
    const bool isSaved = fileManager::writeTextFile(path, sheet);
    // If both the sheet and a log failed, the message names only the sheet.
    if (!isSaved || !areLogsSaved)
        TsUtilities::tsMessageBox("",
                                  std::string(isSaved ? "The logs of the tests" : "The data sheet") +
                                      " could not be saved in\r\n" + dataSheetFolder + "\r\n" +
                                      platform::fileError(),
                                  "OK");
    if (isSaved) platform::openDocument(path);
}

}  // namespace production
