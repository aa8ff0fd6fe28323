#include "carriage/control/CarriageLink.h"
#include "carriage/control/rvCalibrate.h"
#include "carriage/link/linkState.h"
#include "machines/MachineUniqueHandler.h"
#include "shell/frmMaster.h"
#include "shell/startFolder.h"
#include "shell/Wiring.h"
#include "simulator/SimulatedBus.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QLabel>

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

class StartWithCarriage : public testing::Test, public SimulatedBus {
  protected:
    StartWithCarriage() {
        folder.answerFirstQuestions();
        platform::removeFile(folder.path(R"(supt\auxfiles\noCarriage.txt)"));
    }

    static bool says(const frmMaster& home, const char* text) {
        return std::ranges::any_of(home.findChildren<QLabel*>(), [&](const QLabel* label) {
            return label->isVisible() && label->text().toStdString().starts_with(text);
        });
    }

    StartFolder folder;
    Wiring wiring;
};

}  // namespace

TEST_F(StartWithCarriage, calibratesRunsScriptsOnItAndReleasesItAtTheEnd) {
    const ScriptedAnswers answers({"OK"});
    frmMaster home;
    home.show();
    EXPECT_TRUE(says(home, "The carriage is connected"));
    EXPECT_EQ(answers.questions.size(), 1) << "to push it to the middle";
    EXPECT_EQ(rvCalibrate::state.motorTicksPerInchY, 2286);
    EXPECT_EQ(controller.count("BR00"), 1);
    EXPECT_THAT(carriageLink::state.link->controllerReport(), HasSubstr("Version: V1.23\nDate: 05/15/24"));

    for (const char* line : {"ENGAGEMOTORS", "SEW ON"})
        MachineUniqueHandler::runScriptLine(line, 0);
    EXPECT_TRUE(controller.isEngaged() && controller.isSewing);
    carriageLink::state.link->close();
    EXPECT_FALSE(controller.isEngaged() || controller.isSewing || controller.isOpen());
}

TEST_F(StartWithCarriage, thatIsNotThereOffersSimulationOnceAndAtOnce) {
    controller.unplug();
    const ScriptedAnswers answers({"Simulation"});
    const qint64 start = platform::now();
    for (int i = 0; i < 2; ++i) {
        frmMaster home;
        home.show();
        EXPECT_TRUE(says(home, "Simulation") && usbLink::isSimulation());
    }
    EXPECT_EQ(platform::now(), start);
    EXPECT_EQ(answers.questions.size(), 1);
    EXPECT_EQ(rvCalibrate::state.motorTicksPerInchX, 2286);
}

TEST_F(StartWithCarriage, thatMayNotBeOpenedNamesTheGroup) {
    controller.faults.isForbidden = true;
    const ScriptedAnswers answers({"Simulation"});
    frmMaster home;
    home.show();
    ASSERT_EQ(answers.questions.size(), 1);
    EXPECT_THAT(answers.questions[0].message, testing::AllOf(HasSubstr("ttyUSB0"), HasSubstr("dialout")));
}

TEST_F(StartWithCarriage, thatIsUnpluggedLaterShowsThatAndReconnects) {
    const ScriptedAnswers answers({"OK", "Ignore", "OK"});
    frmMaster home;
    home.show();
    controller.unplug();
    clock.advance(6000);
    clock.advance(0);
    EXPECT_TRUE(says(home, "The carriage is not connected"));
    controller.plugIn();
    press(*home.findChildren<QWidget*>(Qt::FindDirectChildrenOnly).back(), "Reconnect");
    clock.advance(0);
    EXPECT_TRUE(says(home, "The carriage is connected"));
}
