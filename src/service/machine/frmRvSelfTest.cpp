/*
 * Lays out the test buttons in three columns and runs the tests of rvSelfTest behind a cover with
 * Stop. Buttons are made by makeButton, which lets one handler run at a time, or by
 * makeMotorButton, which also wants a carriage. Handlers that move the carriage first ask what
 * they must and then go through drive, which clears an old stop, shows the cover and runs the move
 * before it returns. The flag areMotorsEngaged and its label change together in showEngaged; they
 * follow the commands given, not an answer from the controller.
 */
#include "service/machine/frmRvSelfTest.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/program/Debug.h"
#include "core/program/developerSettings.h"
#include "core/text/numbers.h"
#include "machines/MachineUniqueHandler.h"
#include "service/console/debugWindow.h"
#include "service/machine/rvSelfTest.h"
#include "ui/dialogLayout.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/touchStyle.h"

#include <QVBoxLayout>

using MachineUniqueHandler::runScript;
using rvControlPanelProcs::disengageMotors;

namespace {

/// For a test with an origin of its own. The sewing screen behind could neither go on nor mark the next zone.
bool mayLoseOrigin() {
    // The question comes up only if there is a motor, a sewing screen is open and the carriage has
    // its origin at the safe area. If one of these is missing there is nothing to lose, and the
    // test goes ahead unasked.
    return !usbLink::hasMotor() || !sewingView::state.view || !controllerOrigin::isAtSafeArea() ||
           TsUtilities::tsMessageBox(
               "",
               "After this test the carriage does not know where the Safe Area is. What "
               "you are sewing cannot go on then: it has to be placed anew.\r\n"
               "Do you wish to proceed?",
               "Yes,No") == "Yes";
}

// The motors have to let go first, or the user could not push the machine. An answer other than OK
// calls the test off.
bool pushToTheMiddle(const std::string& note) {
    disengageMotors();
    return TsUtilities::tsMessageBox("Motor Test", "Move Sewing Machine to center of sewing area." + note,
                                     "OK") == "OK";
}

}  // namespace

frmRvSelfTest::frmRvSelfTest() : Form("frmRvSelfTest", "Motion Control Self Test") {
    auto* columns = new QHBoxLayout;
    columns->setSpacing(32);
    const auto addColumn = [&] {
        auto* column = new Panel;
        column->setMinimumWidth(336);
        columns->addWidget(column, 1);
        return column;
    };
    Panel* const first = addColumn();
    addMotors(*first->addGroup("Motors and Encoders"));
    addSwitches(*first->addGroup("Limit Switches"));
    Panel* const second = addColumn();
    addCycles(*second->addGroup("Move"));
    second->addGroup("Sewing")->add(makeMotorButton("Start Sewing", &frmRvSelfTest::sewRectangle));
    addMoves(*addColumn()->addGroup("Move Utilities"));

    auto* lblPort =
        new QLabel(displayText(usbLink::hasMotor() ? "Motor Port: " + usbLink::state.motorComPort
                                                   : "No carriage is connected: nothing will move."));
    setLook(lblPort, "hint");
    // The exit script belongs to this button; closing the form in another way runs just the script
    // in onUnload.
    PictureButton* const btnExit = makeButton("Exit Self Tests", [this] {
        runScript("SELFTESTEXITBIZ");
        unload();
    });
    auto* foot = new QHBoxLayout;
    foot->addWidget(lblPort);
    foot->addLayout(answerRow({btnExit}), 1);
    ImageLoader::loadPic(*btnExit, "exit");
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(columns);
    page->addLayout(foot);
}

void frmRvSelfTest::addMotors(Panel& panel) {
    panel.addRow({makeMotorButton("Motor", &frmRvSelfTest::toggleMotors), lblEngaged});
    // The encoders can be asked at any time, so this button is not greyed out without a carriage.
    // The 2 picks the encoder pair of labels.
    panel.addRow({makeButton("Encoder", [this] { showCounts(2, rvControlPanelProcs::askEncoderPosition()); }),
                  makeMotorButton("Run Test", &frmRvSelfTest::runMotorTest)});
    panel.addRow({new QLabel(displayText("Motors")), lblCounts[0], lblCounts[1]});
    panel.addRow({new QLabel(displayText("Encoders")), lblCounts[2], lblCounts[3]});
    showEngaged(false);
}

void frmRvSelfTest::addSwitches(Panel& panel) {
    // They only show.
    for (QCheckBox* box : chkSwitch) {
        // Without these two settings a touch or a key could flip a box, and it would no longer
        // show what the controller reported.
        box->setAttribute(Qt::WA_TransparentForMouseEvents);
        box->setFocusPolicy(Qt::NoFocus);
    }
    panel.add(makeMotorButton("Get Switches", &frmRvSelfTest::readLimitSwitches));
    panel.addRow({chkSwitch[0], chkSwitch[1]});
    panel.addRow({chkSwitch[2], chkSwitch[3]});
}

void frmRvSelfTest::addCycles(Panel& panel) {
    // The order has to match the values of rvSelfTest::Course, as runCycles casts the chosen index
    // to that type.
    optDir = panel.add(new ChoiceGrid(2, {{"Y", ""}, {"X", ""}, {"Perimeter", ""}, {"Criss-Cross", ""}}));
    optDir->setChosen(0);
    const auto limits = developerSettings::testCycles();
    numCycles = panel.add(new NumberField(
        "Cycles",
        {.lower = limits.least, .upper = limits.most, .decimals = 0, .title = "Enter the number of Cycles"}));
    numCycles->setValue(1);
    panel.addRow({lblRunningCount, makeButton("Go", [this] { runCycles(); })});
}

void frmRvSelfTest::addMoves(Panel& panel) {
    // Made before the loop because both Go handlers read it, but added to the panel after it, so
    // that it stands below the two directions.
    auto* numSPI = new NumberField("SPI", {.lower = 1, .upper = 100});
    numSPI->setValue(10);
    for (const bool isX : {true, false}) {
        auto* distance = panel.add(
            new NumberField(isX ? "X Direction (in)" : "Y Direction (in)", {.lower = -200, .upper = 200}));
        // Turns 3 into -3 and back. A distance of 0 has no sign to turn, so it becomes 5.
        const auto reverse = [distance] {
            distance->setValue(distance->value() == 0 ? 5 : -distance->value());
        };
        // Copies the pointers and isX, since the handler runs long after this turn of the loop is
        // over. The inner function may refer to locals, as drive has finished with it when it
        // returns.
        const auto go = [=, this] {
            if (!mayLoseOrigin()) return;
            const auto inches = static_cast<float>(distance->value());
            drive("The carriage is moving", [&](StopCover&) {
                rvSelfTest::runGoMove(isX ? MyPoint(inches, 0) : MyPoint(0, inches), numSPI->value());
            });
        };
        panel.addRow(
            {makeButton(isX ? "Reverse X" : "Reverse Y", reverse), makeButton(isX ? "Go X" : "Go Y", go)});
    }
    panel.add(numSPI);
    panel.addRow(
        {makeButton("Debug Clear", Debug::clearDebug), makeButton("Debug Show", Debug::showDebugWindow)});
}

PictureButton* frmRvSelfTest::makeButton(std::string_view caption, std::function<void()> handler) {
    auto* button = new PictureButton(caption, this);
    connect(button, &PictureButton::clicked, this, [this, work = std::move(handler)] {
        // The exchange sets the flag and tells whether it was set before. A touch that arrives
        // while another handler waits is dropped, not queued.
        if (std::exchange(isAtWork, true)) return;
        work();
        isAtWork = false;
    });
    return button;
}

// The button is enabled or greyed out once, when it is made. The handler asks again at each touch,
// because the carriage may have been unplugged since.
PictureButton* frmRvSelfTest::makeMotorButton(std::string_view caption, void (frmRvSelfTest::*handler)()) {
    PictureButton* const button = makeButton(caption, [this, handler] {
        if (usbLink::hasMotor()) (this->*handler)();
    });
    button->setEnabled(usbLink::hasMotor());
    return button;
}

void frmRvSelfTest::onLoad() {
    // Brings the motors into the state that the label and areMotorsEngaged already show.
    if (usbLink::hasMotor()) disengageMotors();
}

void frmRvSelfTest::onUnload() {
    runScript("RVSELFTESTUNLOAD");
    // A test that still runs sees the stop at its next check and ends early.
    if (isAtWork) carriageMove::requestStop();
    // Other screens wait for a hand that leads the machine.
    if (areMotorsEngaged) disengageMotors();
}

void frmRvSelfTest::toggleMotors() {
    if (areMotorsEngaged)
        disengageMotors();
    else
        rvControlPanelProcs::engageMotors();
    showEngaged(!areMotorsEngaged);
}

void frmRvSelfTest::runMotorTest() {
    showEngaged(false);
    // The question about the origin comes first, so that a No spares the user the pushing.
    if (!mayLoseOrigin() || !pushToTheMiddle("")) return;
    drive("Testing the motors", [this](StopCover&) {
        const auto counted = rvSelfTest::motorTest();
        // Empty after a stop or a missing answer: the labels then keep the counts of the test
        // before.
        if (!counted) return;
        showCounts(0, counted->motors);
        showCounts(2, counted->encoders);
    });
}

void frmRvSelfTest::sewRectangle() {
    showEngaged(false);
    // Unlike the motor test this one sets no origin, so the question about the Safe Area is not
    // needed.
    if (pushToTheMiddle(" (This test will sew a small rectangle)"))
        drive("Sewing a small rectangle", [](StopCover&) { rvSelfTest::sewTestRectangle(); });
}

void frmRvSelfTest::readLimitSwitches() {
    using namespace ControllerReply;
    if (!rvControlPanelProcs::locateNeedle()) return;  // they come with every reply
    // In the order of the chkSwitch boxes: Back, Front, Left, Right. Changing one list without the
    // other would mislabel the switches.
    constexpr int bits[] = {backSwitch, frontSwitch, leftSwitch, rightSwitch};
    for (int i = 0; i < chkSwitch.size(); ++i)
        chkSwitch[i]->setChecked((state.switchByte & bits[i]) != 0);
}

void frmRvSelfTest::runCycles() {
    // The cover opens with the text for the way to the first corner; from then on the callback
    // replaces it with the number of the cycle.
    drive("Moving to the start", [this](StopCover& cover) {
        rvSelfTest::runCycles(static_cast<rvSelfTest::Course>(optDir->chosen()),
                              numbers::toInt32(numCycles->value()), [&](int cycle) {
                                  cover.say("Cycle " + numbers::toText(cycle));
                                  lblRunningCount->setText(displayText("Cycle " + numbers::toText(cycle)));
                              });
    });
}

void frmRvSelfTest::drive(std::string_view whatHappens, const std::function<void(StopCover&)>& move) {
    // The questions before a move wait for the user, and the form may have been closed meanwhile.
    if (!isLoaded()) return;
    // A stop left over from an earlier test would otherwise end this one before its first move.
    carriageMove::clearStop();
    StopCover cover(this, whatHappens, carriageMove::requestStop);
    move(cover);
    showEngaged(false);
}

// Fills two labels from firstLabel on: 0 for the motors, 2 for the encoders. Empty counts show as
// "no answer" on both.
void frmRvSelfTest::showCounts(int firstLabel, std::optional<MachinePoint> counts) {
    const auto inWords = [&](double MachinePoint::*axis) {
        return counts ? numbers::toText(numbers::roundTo((*counts).*axis, 0)) : "no answer";
    };
    lblCounts[firstLabel]->setText(displayText("X:  " + inWords(&MachinePoint::x)));
    lblCounts[firstLabel + 1]->setText(displayText("Y:  " + inWords(&MachinePoint::y)));
}

// Sends nothing to the motors; the caller has to do that.
void frmRvSelfTest::showEngaged(bool isEngaged) {
    areMotorsEngaged = isEngaged;
    lblEngaged->setText(displayText(isEngaged ? "Engaged" : "Disengaged"));
}

void rvSelfTest::launchSelfTest() {
    // Remembers the former value instead of assuming false, as the flag may have been on already.
    // It is put back once the modal form has closed.
    const bool wasReadingKeys = std::exchange(usbLink::state.FT_Keypress, true);
    runScript("SELFTESTLAUNCHPREP");
    frmRvSelfTest().showModal();
    usbLink::state.FT_Keypress = wasReadingKeys;
}
