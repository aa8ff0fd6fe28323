/*
 * Checks how the link to controller and display is opened, watched and lost, on a simulated bus
 * with a simulated clock. Opening fills usbLink's shared state; from then on the timers act as the
 * clock advances, so a test unplugs or disturbs a device and lets time pass. The last test works
 * on the system's real serial port code instead, through a pseudo-terminal.
 */
#include "carriage/link/deviceLink.h"

#include "carriage/link/DisplayUtils.h"
#include "carriage/link/linkState.h"
#include "carriage/link/LinkTimers.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/systemSerialPorts.h"
#include "carriage/link/usbCommands.h"
#include "machines/machineFolder.h"
#include "simulator/SimulatedBus.h"
#include "support/scriptedAnswers.h"

#include <QEventLoop>
#include <QTimer>

#include <gmock/gmock.h>

#ifdef Q_OS_UNIX
#include <fcntl.h>
#include <unistd.h>
#endif

using testing::ElementsAre;
using usbLink::state;

namespace {

class DeviceLink : public testing::Test, public SimulatedBus {
  protected:
    DeviceLink() { folder.add(R"(supt\auxfiles\FTerrorReport.txt)"); }
    // FT_OpenDevice returns false on success, hence the negation.
    static bool opens() { return !FTutils::FT_OpenDevice(); }

    MachineFolder folder;
    LinkTimers timers;
};

}  // namespace

TEST_F(DeviceLink, takesNoTimeWithoutADevice) {
    controller.unplug();
    const qint64 start = platform::now();
    EXPECT_FALSE(opens());
    // The clock is simulated and moves on with each wait, so an equal time means that there was no
    // wait at all.
    EXPECT_EQ(platform::now(), start);
    EXPECT_EQ(state.linkCaptionText, " -           0: USB not connected");
}

TEST_F(DeviceLink, opensACarriageThatHadNoPowerAtTheFirstTry) {
    controller.faults.isSilent = true;
    EXPECT_FALSE(opens());
    controller.faults.isSilent = false;
    EXPECT_TRUE(opens());
    EXPECT_EQ(state.linkCaptionText, " - Arm           5: Motor USB Connected");
    rvCalibrate::closeFtdiPorts();
    EXPECT_FALSE(controller.isOpen());
}

TEST_F(DeviceLink, isCompleteOnlyWithTheControllerAndWhatTheEditionNeeds) {
    addDisplay();
    SimulatedDisplay second;
    second.serialNumber = "DISPLAY2";
    const struct {
        std::vector<SimulatedDevice*> devices;
        // The state adds 1 for the controller and 2 for the displays; only 3 counts as open here.
        // In the last case the controller stands between the displays, so its place in the list
        // must not matter.
        int linkState;
    } cases[] = {{{&controller}, 1}, {{&display, &second}, 2}, {{&display, &controller, &second}, 3}};
    for (const auto& [devices, linkState] : cases) {
        ports.devices = devices;
        EXPECT_EQ(opens(), linkState == 3);
        EXPECT_EQ(state.linkState, linkState);
    }
    EXPECT_EQ(state.motorComPort, "ttyUSB0");
}

TEST_F(DeviceLink, namesAPortThatMayNotBeOpened) {
    controller.faults.isForbidden = true;
    EXPECT_FALSE(opens());
    EXPECT_EQ(state.forbiddenPort, "ttyUSB0");
}

TEST_F(DeviceLink, isOpenedAgainWhenTheHeartbeatFindsItBroken) {
    ASSERT_TRUE(opens());
    const ScriptedAnswers answers;
    // Plugged in again, the device works, but the port opened before is broken. The heartbeat has
    // to notice this and open a new one, and a run must still be told to stop.
    controller.unplug();
    controller.plugIn();
    clock.advance(5000);
    EXPECT_TRUE(state.controllerConnected && stopRequest::state.stopRequested);
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_THAT(folder.read(R"(supt\auxfiles\FTerrorReport.txt)"),
                testing::StartsWith("FT_GetQueueStatus - General IO Error\r\n"));
}

TEST_F(DeviceLink, countsAsNotConnectedWhenTheHeartbeatFindsNoCts) {
    ASSERT_TRUE(opens());
    clock.advance(10'000);
    // Shows that the heartbeat really runs before its handshake is disturbed; otherwise the loss
    // below would prove little.
    EXPECT_GE(controller.count("SM"), 4);
    controller.faults.ctsStuck = true;
    clock.advance(16'000);
    EXPECT_FALSE(state.controllerConnected);
}

TEST_F(DeviceLink, isFreeForAScreenThatOpensInTheMiddleOfAnExchange) {
    const usbLink::Exchange exchange;
    QEventLoop screen;
    // Runs inside the nested event loop. Its exit code is 0 when the link seems free there,
    // although the outer exchange has not ended.
    QTimer::singleShot(0, &screen, [&] { screen.exit(usbLink::isBusy()); });
    EXPECT_EQ(screen.exec(), 0);
    EXPECT_TRUE(usbLink::isBusy());
}

TEST_F(DeviceLink, staysLostWhenTheUserSaysSoButNoRunSeemsToSew) {
    ASSERT_TRUE(opens());
    const ScriptedAnswers answers({"Retry", "Ignore"});
    controller.unplug();
    clock.advance(60'000);
    // Retry brings a second question and Ignore ends the matter: the rest of the minute passes
    // without a third.
    EXPECT_EQ(answers.questions.size(), 2);
    EXPECT_FALSE(state.controllerConnected);

    // The stop request from the loss is cleared first, so that the one below must come from the
    // refused move.
    stopRequest::state = {};
    usbCommands::sendUsbCommand("MOVE ABS", "1", "1", "C", "0");
    EXPECT_TRUE(stopRequest::state.stopRequested);
    EXPECT_EQ(answers.questions.back().message, "USB Cannot Connect.");
}

TEST_F(DeviceLink, writesToTheDisplayOnlyInEditionsThatHaveOne) {
    ports.devices.push_back(&display);
    ASSERT_TRUE(opens());
    DisplayUtils::sendDisplayCommand("menu main");
    EXPECT_TRUE(display.commands.empty());

    state.editionName = "OTHER";
    // Opened again because the edition has changed, and the display is taken up on opening.
    ASSERT_TRUE(opens());
    DisplayUtils::sendDisplayCommand("menu main");
    DisplayUtils::sendDisplayCommand("MIDDLE LINE", "a", "bc", "not for this one");
    DisplayUtils::sendDisplayCommand("NO SUCH THING");
    // The second text is put in capitals and the surplus one is dropped, giving MTaBC. The unknown
    // command sends nothing.
    EXPECT_THAT(display.commands, ElementsAre("DM05", "MTaBC"));
    DisplayUtils::readDisplayInfo();
    EXPECT_EQ(DisplayUtils::state.displayVersionField + DisplayUtils::state.displayDateText,
              "V2.01  03/01/23");
}

TEST_F(DeviceLink, readsTheKeysOfTheDisplay) {
    addDisplay();
    ASSERT_TRUE(opens());
    state.FT_Keypress = true;
    display.pressKey(5);
    clock.advance(300);
    EXPECT_EQ(DisplayUtils::state.lastDisplayKey, "5");
    // The same kind of key report as raw bytes, with the key in the third one.
    display.send({0, 0, 7, 0});
    clock.advance(300);
    EXPECT_EQ(DisplayUtils::state.lastDisplayKey, "7");
}

#ifdef Q_OS_UNIX
// A pseudo-terminal has no modem lines: the handshake is proved on the simulated devices only.
TEST(SystemSerialPorts, passAllBytesThroughAPseudoTerminalAndNoticeItsEnd) {
    // Without O_NONBLOCK the read loop below would hang as soon as no byte is waiting.
    const int far = posix_openpt(O_RDWR | O_NOCTTY | O_NONBLOCK);
    ASSERT_TRUE(far >= 0 && grantpt(far) == 0 && unlockpt(far) == 0);
    SystemSerialPorts ports;
    const auto port = ports.open({"", ptsname(far)}).port;
    ASSERT_TRUE(port && port->setLine(256'000));

    // Holds each byte value once, so a terminal setting that swallows or changes control
    // characters or line ends shows up.
    std::string bytes(256, ' '), there, back;
    for (int i = 0; i < 256; ++i)
        bytes[i] = static_cast<char>(i);
    ASSERT_TRUE(port->write(bytes));
    ASSERT_EQ(write(far, bytes.data(), bytes.size()), 256);
    // Bytes may arrive in pieces, so both directions are gathered over repeated calls until each
    // has 256 and the port has sent everything.
    const auto haveArrived = [&] {
        char byte = 0;
        while (read(far, &byte, 1) == 1)
            there += byte;
        // A failed read adds a text that spoils the comparison below instead of passing unnoticed.
        back += port->read().value_or("failed");
        return there.size() >= 256 && back.size() >= 256 && port->txEmpty();
    };
    EXPECT_TRUE(platform::waitUntil(haveArrived, 5000));
    EXPECT_EQ(there, bytes);
    EXPECT_EQ(back, bytes);

    close(far);
    // The end may take a moment to show, and either a failed read or a failed write counts as
    // noticing it.
    EXPECT_TRUE(platform::waitUntil([&] { return !port->read() || !port->write("x"); }, 5000));
    EXPECT_FALSE(ports.open({"", "/dev/no such port"}).port);
}
#endif
