// What a run of the production tests leaves behind, in a folder of its own below "supt\test": a log of each
// test, and the data sheet.
#pragma once

#include "service/production/TestBench.h"

namespace production {

class TestRecord {
  public:
    explicit TestRecord(TestBench& screen) : bench(screen) {}

    bool allPassed = true;
    bool runIncomplete = false;

    // The log of the test at work

    void startLog(std::string_view name);
    void addStatusLine(std::string_view text);
    void saveStatusLog(std::string_view name);

    // The data sheet

    /// Also makes the folder.
    void writeDataSheetHeader(const std::string& motorPlate, const std::string& operatorName,
                              const std::string& operatorInitials);
    /// Without a number for 0.
    void addResultLine(std::string_view name, std::string_view result, int number = 0);
    void finishTest(const std::string& name, bool passed, int number);
    /// Ends it with the overall result, saves it and opens it.
    void saveDataSheet();

  private:
    void addResultText(std::string_view text);

    TestBench& bench;
    std::string log, sheet;
    std::string dataSheetFolder, dataSheetName;
    bool areLogsSaved = true;
};

}  // namespace production
