#include "carriage/control/carriageMove.h"
#include "carriage/link/usbCommands.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/machineFolder.h"
#include "machines/SewParameters.h"
#include "pattern/speedSource.h"
#include "service/machine/frmBasteBox.h"
#include "service/machine/frmMachineParmSetter.h"
#include "service/machine/frmMachineSettings.h"
#include "service/machine/frmRvSelfTest.h"
#include "service/machine/rvSelfTest.h"
#include "simulator/SimulatedCarriage.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

class Service : public testing::Test {
  protected:
    Service() { sewingValues::state = {}; }

    std::vector<int> targetsX() {
        std::vector<int> xs;
        for (const auto& move : controller.moves())
            xs.push_back(move.x);
        return xs;
    }
    static std::string labelsOf(const QWidget& window) {
        std::string all;
        for (const QLabel* label : window.findChildren<QLabel*>())
            all += label->text().toStdString() + "|";
        return all;
    }

    MachineFolder folder;
    SimulatedCarriage carriage;
    SimulatedController& controller = carriage.controller;
};

}  // namespace

TEST_F(Service, rampedMovesNeverGoBackAndEndAtTheirTarget) {
    for (const auto& [length, moves] : {std::pair{0, 0}, {1199, 1}, {1200, 14}, {1499, 16}, {2300, 17}}) {
        controller.clearLog();
        rvSelfTest::rampedLineMove({0, 0}, {static_cast<double>(length), 0});
        const std::vector<int> xs = targetsX();
        EXPECT_EQ(xs.size(), moves) << length;
        EXPECT_TRUE(std::ranges::is_sorted(xs) && (xs.empty() || xs.back() == length)) << length;
    }
    EXPECT_EQ(controller.moves()[9].speeds, "VV");
}

TEST_F(Service, typedMovesGoStitchByStitchUpAndDownARamp) {
    rvSelfTest::runGoMove({12, 0}, 0);
    EXPECT_TRUE(controller.commands.empty());
    rvSelfTest::runGoMove({-12, 0}, 10);
    ASSERT_EQ(controller.moves().size(), 121);
    EXPECT_EQ(controller.moves()[0].speeds + controller.moves()[60].speeds + controller.moves()[120].speeds,
              "EEzzEE");
    EXPECT_NEAR(controller.position().x, -12, 0.001);
    EXPECT_FALSE(controller.isEngaged());
}

TEST_F(Service, selfTestShowsCountsAndSwitchesAndSewsWhereTheCarriageWasPushed) {
    const ScriptedAnswers answers({"OK", "OK", "Cancel"});
    frmRvSelfTest screen;
    screen.show();
    controller.switchByte = 0x41;
    press(screen, "Get Switches");
    for (const QCheckBox* box : screen.findChildren<QCheckBox*>())
        EXPECT_EQ(box->isChecked(), box->text() == u"Front" || box->text() == u"Left");
    press(screen, "Run Test");
    EXPECT_THAT(labelsOf(screen),
                testing::AllOf(testing::HasSubstr("X:  2300"), testing::HasSubstr("Y:  1006")));

    controller.push({5, 4});
    carriage.clock.advance(1000);
    press(screen, "Start Sewing");
    ASSERT_EQ(controller.sewnPath().size(), 36);
    for (const MyPoint& point : controller.sewnPath())
        EXPECT_TRUE(std::fabs(point.x - 5.5) < 0.51 && std::fabs(point.y - 4.05) < 0.06) << point.toString(7);
    EXPECT_FALSE(controller.isSewing || controller.isEngaged());
    carriage.clock.advance(1000);
    press(screen, "Start Sewing");
    EXPECT_EQ(controller.count("SEW1"), 1) << "the question was closed";
}

TEST_F(Service, selfTestRunsItsCyclesWithinTheSafeAreaUntilStop) {
    controller.push({3, 2});
    int cycles = 0;
    rvSelfTest::runCycles(rvSelfTest::Course::crissCross, 2, [&](int cycle) { cycles = cycle; });
    EXPECT_EQ(cycles, 2);
    for (const MyPoint& point : controller.path())
        EXPECT_TRUE(std::fabs(point.x - 21) < 21.001 && std::fabs(point.y - 6) < 6.001) << point.toString(7);

    frmRvSelfTest screen;
    screen.show();
    controller.clearLog();
    std::size_t movesAtStop = 0;
    platform::Timer finger([&] {
        if (controller.moves().size() < 4) return;
        finger.stop();
        press(screen, "Stop");
        movesAtStop = controller.moves().size();
    });
    finger.start(10);
    press(screen, "Go");
    EXPECT_GT(movesAtStop, 0);
    EXPECT_LE(controller.moves().size(), movesAtStop + 3) << "only the page that was on the line";
    EXPECT_FALSE(controller.isEngaged());
}

TEST_F(Service, selfTestRunsNoCycleFromTheOriginOfItsMotorTest) {
    const ScriptedAnswers told;
    rvSelfTest::motorTest();
    controller.clearLog();
    rvSelfTest::runCycles(rvSelfTest::Course::perimeter, 1, [](int) {});
    EXPECT_TRUE(controller.moves().empty());
    EXPECT_EQ(told.questions.size(), 1U);
}

TEST_F(Service, bastingBeatsUntilItIsStoppedOrTheMachineStops) {
    frmBasteBox screen;
    screen.show();
    platform::Timer finger([&] {
        if (controller.count("PM5") < 3) return;
        finger.stop();
        press(screen, "Stop");
    });
    finger.start(100);
    press(screen, "auto baste");
    EXPECT_EQ(controller.count("PM5"), 3);

    controller.onCommand = [](const std::string& command) {
        if (command == "PM5") carriageMove::requestStop();
    };
    carriage.clock.advance(1000);
    press(screen, "auto baste");
    EXPECT_EQ(controller.count("PM5"), 4);
    EXPECT_FALSE(controller.isSewing);

    // Stop is touched while the machine is being switched on for a stitch.
    controller.onCommand = [&](const std::string& command) {
        if (command == "SEW1") finger.start(100);
    };
    carriage.clock.advance(1000);
    press(screen, "auto baste");
    EXPECT_EQ(controller.count("PM5"), 4);
    EXPECT_FALSE(controller.isSewing);
}

TEST_F(Service, changedSpeedsAreSavedBesideTheOthersAndUsedAtOnce) {
    const std::string file = machineFolder + "MachineParameters.xml";
    const std::string before = "<High><SMX>26</SMX></High>\r\n<Med><SMX>18</SMX><SMN>3</SMN></Med>\r\n";
    folder.add(file, before);
    SewParameters::shared().speedSelect = "Med";
    frmMachineParmSetter screen;
    screen.show();
    ModalWindow keypad("frmKeyPad", [](QWidget& window) {
        for (const char* key : {"2", "1", "OK"})
            press(window, key);
    });
    press(screen, "MedSMX");
    carriage.clock.advance(1000);
    press(screen, "Save");
    EXPECT_EQ(folder.read(file), text::replaceAll(before, "18", "21"));
    EXPECT_EQ(speedSource::state.profile.maxSpeed, 21);
    speedSource::state = {};
}

TEST_F(Service, aSensorIsSwitchedOnForGood) {
    frmMachineSettings screen;
    screen.show();
    press(screen, "Stop when the thread breaks");
    SewingMachine::state = {};
    EXPECT_TRUE(SewingMachine::threadSensingOnOff());
}
