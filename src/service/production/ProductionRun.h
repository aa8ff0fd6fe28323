// One run of the production tests over a motor plate, as "supt\test\MainScript.txt" lists and describes them.
// "PASSED" stands only below a run in which a real carriage has passed every test that is not optional.
#pragma once

#include "service/production/TestCarriage.h"

namespace production {

std::vector<std::string> loadTestList();
std::vector<std::string> loadOperators();

class ProductionRun {
  public:
    explicit ProductionRun(TestBench& screen) : bench(screen) {}

    struct Entry {
        std::string name;
        bool isSelected = true;
    };
    /// Ends at the first test that fails, and at a stop. It says so when something that it needs is missing.
    void runTests(const std::vector<Entry>& tests, const std::string& operatorName,
                  const std::string& motorPlate);

    /// To a place in percent of the safe area, where it is released.
    void moveToCorner(MyPoint percent);
    void measureSafeArea() { carriage.getSafeAreaReadings(); }

  private:
    void runTest(const std::string& name, const std::string& parameters, int number);
    void leaveOut(const std::string& name, const std::string& parameters, int number);
    void markNotRun(const std::string& name, int number);

    TestBench& bench;
    TestRecord record{bench};
    TestCarriage carriage{bench, record};
};

}  // namespace production
