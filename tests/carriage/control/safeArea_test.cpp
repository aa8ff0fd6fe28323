/*
 * Checks where the size of the safe area comes from: a file, the simulation's default or a
 * measurement by the carriage. The size and the flags that decide whether to ask are shared state,
 * which the fixture resets after each test. FakeLink counts measurements, and the scripted answers
 * count questions.
 */
#include "carriage/control/safeArea.h"

#include "carriage/FakeLink.h"
#include "geometry/points/sewingValues.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

class SafeAreaTest : public testing::Test {
  protected:
    ~SafeAreaTest() override {
        sewingValues::state = {};
        safeArea::state = {};
    }
    const TemporaryInstallFolder folder{
        {R"(supt\auxfiles\debugSafeArea.txt)", "<WIDTH>-30</WIDTH><HEIGHT>?</HEIGHT>"}};
};

}  // namespace

TEST_F(SafeAreaTest, isReadWhateverTheFileHolds) {
    TsUtilities::readWriteSafeArea("INIT");
    // The sign of -30 is dropped, and the unreadable height gives way to 12.
    EXPECT_EQ(sewingValues::state.safeAreaWidth, 30);
    EXPECT_EQ(sewingValues::state.safeAreaHeight, 12);
}

TEST_F(SafeAreaTest, isThereInSimulationWithoutAQuestion) {
    sewingValues::state.safeAreaWidth = 0;
    const ScriptedAnswers answers;
    EXPECT_TRUE(TsUtilities::ensureSafeArea());
    EXPECT_EQ(sewingValues::state.safeAreaWidth, 42);
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(SafeAreaTest, isNeitherTypedNorMadeUpForACarriageWhoseLinkIsLost) {
    // A link is installed but was not opened, which differs from simulation, where no link is
    // installed and 42 is filled in.
    const FakeLink lost;
    sewingValues::state.safeAreaWidth = 0;
    const ScriptedAnswers answers;
    TsUtilities::startSafeAreaSetup();
    EXPECT_FALSE(TsUtilities::ensureSafeArea());
    EXPECT_EQ(sewingValues::state.safeAreaWidth, 0);
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_THAT(answers.questions[0].message, testing::HasSubstr("not connected"));
}

TEST_F(SafeAreaTest, canBeSetAnewBeforeEachJobButIsAskedForOnce) {
    FakeLink carriage;
    carriage.open();
    // Cancel keeps the present area, Yes measures it anew, and No answers the question that
    // querySafeArea() asks once a query is pending.
    const ScriptedAnswers answers({"Cancel", "Yes", "No"});
    EXPECT_TRUE(TsUtilities::ensureSafeArea());
    EXPECT_EQ(carriage.measured, 0);
    EXPECT_TRUE(TsUtilities::ensureSafeArea());
    EXPECT_EQ(carriage.measured, 1);

    TsUtilities::querySafeArea();
    EXPECT_EQ(answers.questions.size(), 2U) << "nothing has been placed";
    safeArea::state.queryPending = true;
    TsUtilities::querySafeArea();
    // The answer just given also covers this job, so the count stays at 3.
    EXPECT_TRUE(TsUtilities::ensureSafeArea());
    EXPECT_EQ(answers.questions.size(), 3U) << "the home screen has just asked";

    // While zoning is under way a new setup must not measure, as that would change the area
    // beneath it.
    safeArea::state.zoningUnderWay = true;
    TsUtilities::startSafeAreaSetup();
    EXPECT_EQ(carriage.measured, 1);
}
