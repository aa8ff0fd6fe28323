/*
 * Sends queries to a simulated controller and checks what its replies leave in ControllerReply's
 * state and in the stop requests. Replies may be late, damaged, of another kind or unasked for. A
 * test either asks and waits, as askPosition() does, or queues a report and lets pollPosition()
 * take it in. The fixture's folder holds the scripts that turn on the machine features, so it is
 * built before the carriage.
 */
#include "carriage/link/ControllerReply.h"

#include "carriage/link/controllerIdentity.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "carriage/link/Videdid820.h"
#include "carriage/link/Videdid8X0.h"
#include "machines/machineFolder.h"
#include "simulator/SimulatedCarriage.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>
#include <random>

using ControllerReply::state;
using testing::HasSubstr;

namespace {

// For the name TENSION? this gives <ROOT><TENSION?><0>TRUE</0></TENSION?></ROOT>.
std::string scriptsThatSayTrue(std::initializer_list<std::string> names) {
    std::string scripts = "<ROOT>";
    for (const std::string& name : names)
        scripts += "<" + name + "><0>TRUE</0></" + name + ">";
    return scripts + "</ROOT>";
}

class Replies : public testing::Test {
  protected:
    // Returns false when no usable reply came in time; the position in the state is then the
    // earlier one.
    static bool askPosition() {
        usbCommands::sendUsbCommand("REPORT ENCODER POSITION");
        return USBUtils::waitForReply();
    }

    MachineFolder folder{
        scriptsThatSayTrue({"TENSION?", "COORDSOURCE70?", "COORDSOURCE71?", "COORDSOURCE84?"})};
    SimulatedCarriage carriage;
    SimulatedController& controller = carriage.controller;
};

}  // namespace

TEST_F(Replies, bringThePositionWithItsSignsAndTheSwitches) {
    controller.push({1.234F, -0.567F});
    controller.switchByte = 0xC1;
    axisSigns::state.encoderSignY = -1;
    EXPECT_TRUE(askPosition());
    EXPECT_EQ(state.encoderX, 1234);
    // At 1000 counts per inch, -0.567 reads as -567, and the encoder sign of -1 turns it into 567.
    EXPECT_EQ(state.encoderY, 567);
    EXPECT_EQ(state.switchByte, 0xC1);
}

TEST_F(Replies, ofAnotherKindOrAnEarlierQueryDoNotEndTheWait) {
    // An old position lies ready at once and a slider reply comes after 200 ms, both well before
    // the true answer at 1500 ms. Neither may end the wait, yet the slider reply must still be
    // kept.
    controller.send(SimulatedDevice::packet('E', '@', "999", "999"));
    controller.send(SimulatedDevice::packet('S', 65), 200);
    controller.faults.replyDelay = 1500;
    controller.push({2, 3});
    EXPECT_TRUE(askPosition());
    EXPECT_EQ(state.encoderX, 2000);
    EXPECT_EQ(state.sliderId, "65");
}

TEST_F(Replies, thatAreDamagedNeverHangAndNeverGiveAWrongPosition) {
    // A fixed seed gives the same noise in each run, so a failing round can be repeated.
    std::mt19937 random(1);
    const std::function<std::string(const std::string&)> damages[] = {
        [](const std::string&) { return ""; },
        [](const std::string& reply) { return reply.substr(0, 9); },
        [](const std::string& reply) { return reply.substr(0, 9) + reply; },
        [](const std::string& reply) { return reply + reply; },
        [&](const std::string&) {
            std::string noise(random() % 60, ' ');
            std::ranges::generate(noise, [&] { return static_cast<char>(random()); });
            return noise;
        },
    };
    // Fifty rounds use each of the five damages ten times. The carriage is an inch further on in
    // each round, so an old position cannot pass for a new one.
    for (int round = 1; round <= 50; ++round) {
        controller.push({static_cast<float>(round), 1});
        controller.faults.garble = damages[round % std::size(damages)];
        const qint64 start = platform::now();
        const bool isAnswered = askPosition();
        EXPECT_LT(platform::now() - start, 5000);
        // In round 7, for example, an accepted answer must read 7000, and a refused one must leave
        // the 6000 from round 6.
        EXPECT_EQ(state.encoderX, (isAnswered ? round : round - 1) * 1000) << round;
        controller.faults.garble = nullptr;
        // Remains of the damaged reply may still be waiting, and they must not spoil the next
        // query.
        EXPECT_TRUE(askPosition());
        EXPECT_EQ(state.encoderX, round * 1000) << round;
    }
}

TEST_F(Replies, sayWhoTheControllerIsAndWhetherItsBoardFits) {
    const ScriptedAnswers answers;
    USBUtils::readMotorInfo();
    EXPECT_EQ(USBUtils::motorIdText(), "TQ5104V1.23");
    EXPECT_EQ(state.motorDateText + " " + state.motorTimeText, "05/15/24 13:30:00");
    // The first check finds the expected board and asks nothing, so the single question below
    // comes from the changed id.
    USBUtils::checkSliderId();
    controller.sliderId = 200;
    USBUtils::checkSliderId();
    ASSERT_EQ(answers.questions.size(), 1);
    EXPECT_THAT(answers.questions[0].message, HasSubstr("Expected: 65\r\nActual: 200"));
}

TEST_F(Replies, stopTheRunWhenTheLinkedMachineCannotSewOn) {
    const struct {
        int stateByte;
        bool isSewing, stops;
    } cases[] = {{0x4C, true, false},  {0x48, false, true}, {0x44, false, true},
                 {0x0C, false, false}, {0x0C, true, true},  {0xCC, false, true}};
    for (const auto& [stateByte, isSewing, stops] : cases) {
        stopRequest::state = {};
        usbCommands::state.sewingOn = isSewing;
        controller.report(stateByte);
        FTutils::pollPosition();
        EXPECT_EQ(stopRequest::state.machineStopRequested, stops) << stateByte;
    }
}

TEST_F(Replies, raiseOnlyTheSensingAlarmsThatAreOnAndNotIgnored) {
    const MachineFolder sensing(scriptsThatSayTrue({"COORDSOURCE70_BTRX?"}));
    SewingMachine::setPreference("THREADSENSINGONOFF", "ON");
    SewingMachine::setPreference("POWERSENSING", "ON");
    const auto stopsAt = [&](int stateByte) {
        // Cleared before each report, since a stop request stays set and would make the next code
        // seem to stop as well.
        stopRequest::state = {};
        controller.report(stateByte);
        FTutils::pollPosition();
        return stopRequest::state.stopRequested;
    };
    EXPECT_FALSE(stopsAt(63));
    EXPECT_TRUE(stopsAt(100));
    // Ignoring the thread alarm silences code 100 but must leave code 200 in force.
    MachineUniqueHandler::alarms.threadAlarmIgnored = true;
    EXPECT_FALSE(stopsAt(100));
    EXPECT_TRUE(stopsAt(200));
    EXPECT_EQ(state.sensingCode, 200);
}

TEST_F(Replies, bringTensionAndBobbinLevelOfALinkedMachine) {
    // 0.375 goes out as 0.37, not 0.38. A tension of 0 is sent as such, but 0.28 is expected back,
    // so the text read is not simply the one sent.
    for (const auto& [tension, sent, read] :
         {std::tuple{0.375F, "BF60.37", "0.37"}, {1.0F, "BF61.00", "1.00"}, {0.0F, "BF60.00", "0.28"}}) {
        controller.clearLog();
        Videdid8X0::setTension(tension);
        EXPECT_EQ(controller.count(sent), 1);
        EXPECT_EQ(state.tensionText, read);
    }
    Videdid8X0::readBobbinLevel();
    EXPECT_EQ(state.bobbinLevelValue, "7");
}

TEST_F(Replies, giveAMachineWithoutThreadFourChances) {
    const NotingMachine machine;
    controller.isLinked = true;
    Videdid8X0::initMachine();
    EXPECT_EQ(controller.count("HS"), 1);
    EXPECT_EQ(Videdid8X0::checkThreadState(), "");

    controller.clearLog();
    controller.machineState = 0x48;
    EXPECT_EQ(Videdid8X0::checkThreadState(), "EXIT");
    // The state is asked for four times before the check gives up with EXIT, and the quilter hears
    // two beeps. It ends as a machine stop and not as a thread break.
    EXPECT_EQ(controller.count("QY"), 4);
    EXPECT_THAT(machine.notes, testing::ElementsAre("beep", "beep"));
    EXPECT_TRUE(stopRequest::state.machineStopRequested && !Videdid820::state.ThreadBreak);
}
