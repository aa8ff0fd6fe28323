#include "carriage/link/usbCommands.h"

#include "carriage/link/commandPages.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "core/program/Debug.h"
#include "core/program/runMode.h"
#include "machines/machineFolder.h"
#include "pattern/files/Encryption.h"
#include "simulator/SimulatedCarriage.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>
#include <numeric>

using testing::ElementsAre;
using testing::HasSubstr;
using usbCommands::CommandName;
using usbCommands::sendUsbCommand;

namespace {

class CommandPages : public testing::Test {
  protected:
    CommandPages() { forgetMachines(); }

    static void moveTo(int x, usbCommands::CommandName how = "Move Abs") {
        sendUsbCommand(how, std::to_string(x), "0", "C", "0");
    }
    /// As the stitch loop does it; answers the row at which it saw a stop.
    static int stream(int first, int last) {
        for (int x = first; x <= last; ++x) {
            last - x > 5 ? moveTo(x) : moveTo(x, "Move Abs Im");
            platform::sleep(0);
            if (stopRequest::state.stopRequested) return x;
        }
        return 0;
    }
    std::vector<int> targets() {
        std::vector<int> xs;
        for (const auto& move : controller.moves())
            xs.push_back(move.x);
        return xs;
    }
    static std::vector<int> upTo(int last) {
        std::vector<int> xs(last);
        std::iota(xs.begin(), xs.end(), 1);
        return xs;
    }

    TemporaryInstallFolder folder;
    SimulatedCarriage carriage;
    SimulatedController& controller = carriage.controller;
};

}  // namespace

TEST(UsbCommands, becomeTheCodesOfTheController) {
    const TemporaryInstallFolder folder(
        {{R"(supt\auxfiles\accessCodes.txt)", "<LINKGUARD>abcdef</LINKGUARD>"}});
    constexpr std::pair<std::string_view, std::string_view> plain[] = {
        {"ATTEN", "ATI3"},
        {"MOTOR VERSION", "VR"},
        {"MOTOR DATE", "TD"},
        {"READ MOTOR SERIAL NUMBER", "EER"},
        {"STOP", "ST"},
        {"SEW MODEL", "SM"},
        {"SLIDER ID", "SM"},
        {"SEW ON", "SEW1"},
        {"SEW OFF", "SEW0"},
        {"SET ORIGIN", "SO"},
        {"REPORT ENCODER POSITION", "RP"},
        {"REPORT MOTOR POSITION", "RM"},
        {"WAIT1", "W1"},
        {"WAIT2", "W2"},
        {"WAIT3", "W3"},
        {"WAIT4", "W4"},
        {"WAIT ANY", "W0"},
        {"WAIT NEEDLE", "WN"},
        {"MOTOR DISABLE", "MD"},
        {"ENGAGE", "EG"},
        {"ENABLE SENSORS", "ES"},
        {"DISABLE SENSORS", "DS"},
        {"DISENGAGE", "DE"},
        {"LIMIT SWITCH", "LS"},
        {"VEDDIC ON", "SS1"},
        {"VEDDIC OFF", "SS0"},
        {"VEDDIC OFF NO SEW OFF", "SS2"},
        {"RECORD ON", "TL1"},
        {"RECORD OFF", "TL0"},
        {"STARTSTOP", "BE"},
        {"NEEDLE UP", "NU"},
        {"NEEDLE DOWN", "ND"},
        {"SEW NO", "SN"},
        {"QUERY", "QY"},
        {"CUT THREAD", "CT"},
        {"AUTOCUT OFF", "CA0"},
        {"AUTOCUT ON", "CA1"},
        {"PING COUNT", "PC"},
        {"COM LOG QUERY", "CR"},
        {"TEST SLIDER", "TS"},
        {"TIMEOUT ENABLE", "TM1"},
        {"TOE", "TM1"},
        {"TIMEOUT DISABLE", "TM0"},
        {"TOD", "TM0"},
        {"GET STITCH COUNTER", "GC"},
        {"SELF REGULATE ON", "SR1"},
        {"SELF REGULATE OFF", "SR0"},
        {"GET BRANDID", "B?"},
        {"SM EXIT", "HE"},
        {"SM RESET", "H!"},
        {"SM GO", "HG"},
        {"SM STOP", "HP"},
        {"SM OFF", "HO"},
        {"SM FORCE UP", "FU"},
        {"SM FORCE DOWN", "FD"},
        {"SM REGULATE", "R1"},
        {"SM MANUAL", "R0"},
        {"FOOT UP", "BF1"},
        {"FOOT DOWN", "BF0"},
        {"SINGLE STITCH", "BF4"},
        {"1 STITCH", "S1"},
        {"GET TENSION", "BF7"},
        {"BOBBIN LEVEL", "BF8"},
        {"ACTIVATE", "BF9"},
        {"BL ENABLE", "BO1"},
        {"BL DISABLE", "BD0"},
        {"BL VALUE", "BV"},
        {"ARTISTIC NEEDLE MODE", "AF0"},
        {"ARTISTIC CRUISE MODE", "AF1"},
        {"ARTISTIC START", "AF2"},
        {"ARTISTIC STOP", "AF3"},
        {"ARTISTIC JOG", "AF4"},
        {"ARTISTIC STATUS", "AF5"},
        {"WAIT MODE OFF", "WM0"},
        {"WAIT MODE ON", "WM1"},
    };
    for (const auto& [name, code] : plain)
        EXPECT_EQ(usbCommands::codeText(CommandName(name), "ignored"), code) << name;

    const struct {
        std::string_view name, first, second, code;
    } cases[] = {
        {"MOVE ABS", "1234", "-567", "MA1234   -567   "},
        {"move abs im", "1234", "-567", "MA1234   -567   "},
        {"MOVE REL IM", "1", "2", "MR1      2      "},
        {"SMOOTH ABS", "1234", "", "Zs1234"},
        {"SMOOTH ABS IM", "1234", "", "Zs1234"},
        {"Set Motor", "1", "2", "MO1      2      "},
        {"MOVE ENGAGE MOTOR", "12", "", "MZ12     "},
        {"STITCH LENGTH", "6", "", "SL-1"},
        {"STITCH LENGTH", "many", "", ""},
        {"STITCH LENGTH RV ONLY", "12", "", "sl5"},
        {"SEW SPEED", "3", "", "SP3  "},
        {"POT TEST", "3", "", "PT3  "},
        {"KEY PRESS TIME", "5", "", "TT5   "},
        {"WRITE MOTOR SERIAL NUMBER", "12345678901234567890", "", "EEW12345678901234"},
        {"PULSE MODE", "5", "", "PM5"},
        {"VEDDIC SPEED", "7", "", "PD7"},
        {"SET BN SPEED", "7", "", "BF57"},
        {"SET TENSION", "0.28", "", "BF60.28"},
        {"SPEED FACTOR", "2", "", "SF2"},
        {"SET STITCH COUNTER", "9", "", "SC9"},
        {"SET BRANDID", "12", "34", "BR1234"},
        {"SM ENTER", "", "", "HSabcdef"},
        {"SEND", "", "", "SEND"},
        {"DISPLAY LOGO", "", "", ""},
    };
    for (const auto& [name, first, second, code] : cases)
        EXPECT_EQ(usbCommands::codeText(CommandName(name), first, second), code) << name;

    axisSigns::state.motorSignX = -1;
    EXPECT_EQ(usbCommands::codeText("MOVE REL", "1234", "-567", "C", "0"), "MR-1234  -567   C0");
    EXPECT_EQ(usbCommands::codeText("SET MOTOR", "0", "0"), "MO0      0      ");
    axisSigns::state = {};
}

TEST_F(CommandPages, holdTwoMovesAndKeepTheThirdWaiting) {
    for (const int x : {1, 2, 3})
        moveTo(x);
    EXPECT_THAT(controller.pages, ElementsAre("MA1      0      C0MA2      0      C0"));
    sendUsbCommand("SEND");
    sendUsbCommand("SEND");
    EXPECT_EQ(controller.pages.size(), 2);
    EXPECT_EQ(targets(), upTo(3));
    EXPECT_TRUE(controller.damagedPages.empty() && controller.stray.empty());
}

TEST_F(CommandPages, holdThreeMovesForMachinesThatAppendFirst) {
    const MachineFolder appendsFirst;
    for (const int x : {1, 2, 3})
        moveTo(x);
    EXPECT_EQ(controller.pages.size(), 1);
    EXPECT_EQ(targets(), upTo(3));
}

TEST_F(CommandPages, loseNoMoveToImmediateCommandsOrAFullQueue) {
    controller.millisecondsPerMove = 90;
    stream(1, 40);
    moveTo(41);
    sendUsbCommand("SEW OFF");
    stream(42, 100);
    carriage.clock.advance(5000);
    EXPECT_EQ(targets(), upTo(100));
    EXPECT_GT(controller.count("SM"), 0) << "the heartbeat";
    EXPECT_TRUE(controller.stray.empty());
}

TEST_F(CommandPages, dropWaitingMovesOnlyWhileAStopIsRequested) {
    moveTo(1);
    stopRequest::state.stopRequested = true;
    sendUsbCommand("SEW OFF");
    sendUsbCommand("SEND");
    EXPECT_THAT(controller.commands, ElementsAre("SEW0"));
}

TEST_F(CommandPages, ofAHandlerThatRunsInsideAnotherPageGoOutBehindIt) {
    platform::Timer touch([&] {
        touch.stop();
        stream(1, 20);
        sendUsbCommand("REPORT MOTOR POSITION");
        EXPECT_TRUE(USBUtils::waitForReply());
    });
    touch.start(10);
    sendUsbCommand("ENGAGE");
    EXPECT_EQ(controller.commands.front(), "EG");
    EXPECT_EQ(targets(), upTo(20));
    EXPECT_EQ(ControllerReply::state.motorX, 20);
}

TEST_F(CommandPages, thatFindNoCtsStopTheRunWithOneMessageAndNoGap) {
    const ScriptedAnswers answers;
    controller.onCommand = [&](const std::string& command) {
        if (command.starts_with("MA10 ")) controller.faults.ctsStuck = true;
    };
    EXPECT_NE(stream(1, 100), 0);
    const qint64 start = platform::now();
    for (const auto command :
         {CommandName("SEW OFF"), CommandName("MOTOR DISABLE"), CommandName("DISENGAGE")})
        sendUsbCommand(command);
    EXPECT_LT(platform::now() - start, 1000) << "the quilter waits for the run to be wound up";
    EXPECT_FALSE(usbLink::state.controllerConnected);
    controller.faults.ctsStuck = false;
    moveTo(50, "Move Abs Im");
    EXPECT_EQ(targets(), upTo(10));
    ASSERT_EQ(answers.questions.size(), 1);
    EXPECT_EQ(answers.questions[0].message, "USB Cannot Connect.");

    stopRequest::state = {};
    EXPECT_EQ(stream(11, 100), 0);
    EXPECT_EQ(targets(), upTo(100));
    EXPECT_TRUE(usbLink::state.controllerConnected && controller.stray.empty());
}

TEST_F(CommandPages, stopAtAPulledCableAndGoOnWhenItIsBack) {
    const ScriptedAnswers answers;
    controller.onCommand = [&](const std::string& command) {
        if (command.starts_with("MA10 ")) controller.unplug();
    };
    EXPECT_NE(stream(1, 100), 0);
    ASSERT_FALSE(answers.questions.empty());
    EXPECT_THAT(answers.questions[0].message, HasSubstr("Check the Cables and Power"));
    EXPECT_FALSE(usbLink::state.controllerConnected);

    // The first move finds the link lost, opens it and stops; the second start sews.
    controller.plugIn();
    stopRequest::state = {};
    EXPECT_EQ(stream(11, 100), 11);
    stopRequest::state = {};
    EXPECT_EQ(stream(11, 100), 0);
    EXPECT_EQ(targets(), upTo(100));
}

TEST_F(CommandPages, areNotSentInSimulationButTraced) {
    Encryption::setOperatingMode(runMode::simulation);
    Debug::setDebugActive(true);
    moveTo(7, "Move Abs Im");
    sendUsbCommand(CommandName(std::string_view("SEWOFF")));  // a slip in a machine's script
    EXPECT_TRUE(controller.commands.empty());
    EXPECT_THAT(Debug::getText(), HasSubstr("MOVE ABS IM                     7         0"));
    EXPECT_THAT(Debug::getText(), HasSubstr("no command 'SEWOFF'"));
    Debug::state = {};
}

TEST_F(CommandPages, switchOffOnlyAMachineThatIsOnAndLeaveThatToItsScript) {
    usbCommands::sewOff();
    usbCommands::state.sewingOn = true;
    usbCommands::sewOff();
    const MachineFolder scripted("<ROOT><SCRIPTSEWOFF><0>TRUE</0></SCRIPTSEWOFF></ROOT>");
    usbCommands::state.sewingOn = true;
    usbCommands::sewOff();
    EXPECT_EQ(controller.count("SEW0"), 1);
    EXPECT_FALSE(usbCommands::state.sewingOn);
}

TEST_F(CommandPages, oweASewOffUntilTheControllerHasHeardIt) {
    const ScriptedAnswers answers;
    for (const bool isNextCommand : {true, false}) {
        usbCommands::state.sewingOn = controller.isSewing = controller.faults.ctsStuck = true;
        usbCommands::sewOff();
        controller.faults.ctsStuck = false;
        controller.clearLog();
        if (isNextCommand) sendUsbCommand("ENGAGE");
        carriage.clock.advance(5000);
        ASSERT_FALSE(controller.commands.empty());
        EXPECT_EQ(controller.commands.front(), "SEW0");
        EXPECT_FALSE(controller.isSewing);
    }
}

TEST_F(CommandPages, takeTheirSizeFromAFileThatIsMadeWhenMissing) {
    const std::string file = R"(supt\auxfiles\timerInterval.txt)";
    folder.add(file, "<INTERVAL>40</INTERVAL><PAGESIZE>3</PAGESIZE>");
    FTutils::readTimerInterval();
    EXPECT_EQ(commandPages::state.handshakeInterval, 40);
    stream(1, 10);
    EXPECT_EQ(targets(), upTo(10)) << "with pages too small for one move";

    folder.add(file, "<PAGESIZE>100</PAGESIZE>");
    FTutils::readTimerInterval();
    EXPECT_EQ(commandPages::state.pageSize, 52);
    EXPECT_EQ(folder.read(file), "<INTERVAL>25</INTERVAL>\r\n");
}
