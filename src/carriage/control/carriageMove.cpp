/*
 * Drives the carriage to a place without sewing, and guards each way there. The usual path is
 * moveToStartPosition() or moveToPlace(), then the Safe Area test, the request to push the machine
 * by hand, and driveTo(), which picks a short or a ramped move. Everything shares one stop flag:
 * whatever fails requests the stop, and later steps test it before they send. Waiting for the
 * controller or the quilter can bring a stop about, so it is tested again after such calls.
 */
#include "carriage/control/carriageMove.h"

#include "carriage/control/motors.h"
#include "carriage/control/moveTo.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListBoxes.h"
#include "geometry/points/sewingValues.h"
#include "machines/machineCapabilities.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"
#include "machines/SewParameters.h"
#include "pattern/plot/moveTable.h"
#include "pattern/speedSource.h"
#include "platform/clock.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>

using namespace rvControlPanelProcs;
using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace {

double distance(MyPoint a, MyPoint b) {
    return std::hypot(double{a.x} - b.x, double{a.y} - b.y);
}

// Sends without any test of stop or Safe Area, so callers must have made theirs.
void sendUnchecked(usbCommands::CommandName command, MachinePoint target, char speed, char secondSpeed) {
    sendUsbCommand(command, target.xText(), target.yText(), {&speed, 1}, {&secondSpeed, 1});
}

}  // namespace

namespace carriageMove {

namespace {

bool sendStep(MachinePoint target, int speed, const Watcher& watcher) {
    // Tested for each step, so a stop ends a ramp before its next step is sent.
    if (isStopped()) return false;
    const char code = stitchSupport::speedCode(speed);
    sendUnchecked("Move Abs", target, code, code);
    motors::showSimulatedPosition(target);
    if (watcher) watcher(rvCalibrate::toInches(target));
    return true;
}

void switchOff() {
    // It may have been switched on by hand.
    if (!usbLink::isSimulation()) usbCommands::state.sewingOn = true;
    usbCommands::sewOff();
    sendUsbCommand("SEND");
}

void makeShortMove(MachinePoint target, int speed, const Watcher& watcher) {
    stitchSupport::needleCheckBeforeMove();
    if (!sendStep(target, speed, watcher)) return;
    sendUsbCommand("Send");
    sewingView::shown().moveCursor(rvCalibrate::toInches(target));
    motors::settle(500);
}

void sendSteps(const std::vector<moveTo::Step>& steps, MachinePoint target, const Watcher& watcher) {
    // A simulated carriage takes 25 inches a second.
    const int pause = usbLink::isSimulation() ? 4 : 1;
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const bool isLast = i + 1 == steps.size();
        // The last step takes the target itself in machine units. Converting its place back from
        // inches could round the carriage off the spot.
        if (!sendStep(isLast ? target : rvCalibrate::toMachineUnits(steps[i].place), steps[i].speed, watcher))
            return;
        // Only every second stretch is drawn, from step 0 to 1 and from 2 to 3. The gaps between
        // make the line dashed.
        if (i % 2 == 1) sewingView::shown().drawMoveStep(steps[i - 1].place, steps[i].place);
        platform::sleep(pause);
    }
}

void makeRampedMove(const std::vector<moveTo::Step>& steps, MachinePoint target, Scripts scripts,
                    const Watcher& watcher) {
    switchOff();
    if (scripts == Scripts::with) runScript("MOVETOSTARTPREP");
    runScript("SCRIPTMOVEWARNING");

    // The controller paces its moves by the stitch length.
    sendUsbCommand("STITCH LENGTH RV ONLY", "10");
    sendSteps(steps, target, watcher);
    if (!isStopped()) {
        sendUsbCommand("SEND");
        motors::settle(500);
    }
    // Outside the test for a stop, because an interrupted move must give back the stitch length
    // too.
    sendUsbCommand("STITCH LENGTH RV ONLY", numbers::toText(SewParameters::shared().stitchesPerInch()));
    if (!isStopped()) {
        if (scripts == Scripts::with) runScript("MOVETOSTARTPOST");
        // The position is asked for once the carriage has had time to arrive, and after the
        // script, which may still have something to do there.
        pollCarriage();
        motors::settle(1000);
    }
    sewingView::shown().clearMovePath();
}

bool refuse() {
    // A refusal stops the run as well, so that nothing after it goes on as if the carriage had
    // arrived.
    requestStop();
    return false;
}

}  // namespace

void requestStop() {
    stopRequest::state.stopRequested = true;
}

void clearStop() {
    // This must come before the reset below, after which isStopped() would no longer tell that
    // moves were left waiting.
    if (isStopped()) usbCommands::dropWaitingMoves();
    stopRequest::state = {};
}

bool isStopped() {
    return stopRequest::isStopped();
}

bool ensureOrigin() {
    if (controllerOrigin::isAtSafeArea()) return true;
    // Stop, needle and motors come before the message, which stands until the quilter answers it.
    requestStop();
    usbCommands::sewOff();
    disengageMotors();
    TsUtilities::tsMessageBox("",
                              "The carriage does not know where the Safe Area is: it has been without power, "
                              "tested or connected anew.\r\n"
                              "Set the Safe Area again, then place your pattern anew.",
                              "OK");
    return false;
}

bool confirmOrigin() {
    const bool isHeard = motors::checkForRestart();
    // Silence counts as failure: the run is stopped, and the origin is not looked at.
    if (!isHeard) motors::stopForSilence();
    return isHeard && ensureOrigin();
}

bool mayGoTo(MachinePoint target) {
    if (!rvCalibrate::ensureCalibrated() || !ensureOrigin()) return refuse();
    // Stitches are cut off a little beyond the edge, and may be nudged from there.
    constexpr float overhang = 0.5F;
    const auto& area = sewingValues::state;
    const float height = std::max(area.safeAreaHeight, area.savedSafeAreaHeight);
    const auto [x, y] = rvCalibrate::toInches(target);
    // With a width of 100 inches, x may lie from -0.5 to 100.5. The height allowed is the larger
    // of the present and the saved one.
    if (x >= -overhang && x <= area.safeAreaWidth + overhang && y >= -overhang && y <= height + overhang)
        return true;
    // What is on its way still lies inside, and the needle must not go on while the message stands.
    if (!isStopped()) sendUsbCommand("SEND");
    requestStop();
    usbCommands::sewOff();
    TsUtilities::tsMessageBox("", "The carriage cannot go there: it would leave the Safe Area.", "OK");
    return false;
}

bool sendMove(usbCommands::CommandName command, MachinePoint target, char speed, char secondSpeed) {
    if (isStopped() || !mayGoTo(target)) return false;
    sendUnchecked(command, target, speed, secondSpeed);
    return true;
}

// Tests that the target is a place at all, but not that it lies within the Safe Area. Callers see
// to that with mayGoTo(), as moveWithWarnings() does.
bool driveTo(MachinePoint target, Scripts scripts, const Watcher& watcher, Ramp ramp) {
    // A second drive during a running one is turned away without refuse(), whose stop would break
    // off the first.
    if (isStopped() || state.isMoving) return false;
    if (!rvCalibrate::ensureCalibrated() || !isPlace(rvCalibrate::toInches(target))) return refuse();
    // Puts the flag back on every way out, including the early returns.
    const QScopedValueRollback moving(state.isMoving, true);
    // The place where the motors take hold is the start of the ramp. Without it there is no way to
    // plan one.
    const auto start = engageMotors();
    if (!start || !ensureOrigin()) return refuse();

    const MyPoint from = rvCalibrate::toInches(*start);
    const MyPoint to = rvCalibrate::toInches(target);
    Debug::debugPrintHidden("## moveToStartPosition " + numbers::toText(target.x) + "," +
                            numbers::toText(target.y) + "##");
    // No steps mean a short move at speed 3 with the sewing machine untouched. One step without
    // scripts is a short move with the machine switched off first. Anything else is ramped, even a
    // single step with scripts, since only the ramped move runs them.
    if (const auto steps = ramp(from, to); steps.empty()) {
        // The sewing machine stays as it is: marks are sewn by such moves.
        makeShortMove(target, 3, watcher);
    } else if (steps.size() == 1 && scripts == Scripts::without) {
        switchOff();
        makeShortMove(target, steps[0].speed, watcher);
    } else {
        stitchSupport::needleCheckBeforeMove(distance(from, to));
        // The needle check may have talked to the quilter or the controller and ended in a stop.
        if (!isStopped()) makeRampedMove(steps, target, scripts, watcher);
    }
    Debug::endHidden();
    // The next thing may be a stitch. A needle that is going cannot wait.
    if (!isStopped() && !usbCommands::state.sewingOn) confirmOrigin();
    return !isStopped();
}

}  // namespace carriageMove

namespace stitchSupport {

namespace {

bool moveWithWarnings(MachinePoint target, carriageMove::Scripts scripts,
                      const carriageMove::Watcher& watcher) {
    // The Safe Area is tested before the warning, so that nobody is asked to push the machine to a
    // place it may not go to.
    if (carriageMove::isStopped() || carriageMove::state.isMoving || !carriageMove::mayGoTo(target))
        return false;
    manualMoveWarning(target);
    // If the warning ended in a stop, driveTo() sees it and returns false without moving.
    return carriageMove::driveTo(target, scripts, watcher);
}

bool isToBePushed(MyPoint from, MyPoint to) {
    const double length = distance(from, to);
    // Less than half an inch is never pushed by hand, whatever lies in the way.
    if (length < 0.5) return false;
    // With a manualDistance of 2, a way of more than 24 inches is to be pushed, unless the prompt
    // is set to "AUTO". Shorter ones go on to the test against the boxes.
    if (!text::equalIgnoringCase(moveTo::state.autoPrompt, "AUTO") &&
        length > moveTo::state.manualDistance * 12)
        return true;
    const std::string& boxes = carriageMove::state.clipRegionBoxes;
    if (boxes.empty() || !PointListUtils::segmentHitsBoxes(from, to, boxes)) return false;
    const std::string answer = TsUtilities::tsMessageBox("FILE:ManualMoveWarning", "", "Manual,Automatic");
    // Cancelling returns false like "Automatic", but the stop keeps the drive that follows from
    // starting.
    if (answer == "Cancel") carriageMove::requestStop();
    return answer == "Manual";
}

// In doubt it is, and the stop is requested.
bool isNeedleDown() {
    constexpr int needleDown = 4;
    // One bit of the status tells: 6 contains the 4 and means down, 3 does not and means up.
    if (usbCommands::ask("QUERY")) return (ControllerReply::state.machineStatus & needleDown) != 0;
    motors::stopForSilence("whether the needle is up");
    return true;
}

void raiseNeedle() {
    if (!isNeedleDown()) return Debug::debugPrint("Needle is up");
    // An unanswered query also reports the needle as down, with the stop requested. It ends here
    // instead of sending "NEEDLE UP".
    if (carriageMove::isStopped()) return;
    Debug::debugPrint("Needle is Down");
    sendUsbCommand("NEEDLE UP");
    motors::settle(1000);
    // The second look comes after a second's time to rise. A stop here may mean silence, which is
    // no proof that the needle is stuck.
    if (isNeedleDown() && !carriageMove::isStopped())
        TsUtilities::tsMessageBox("FILE:NeedleIsStuckDown", "", "OK");
}

}  // namespace

bool moveToStartPosition(MachinePoint target, carriageMove::Scripts scripts, std::string_view stopScreen) {
    if (moveWithWarnings(target, scripts, {})) return true;
    // Shown for any failure, be it a stop, a refusal or a move already running. An empty name
    // leaves the panel as it is.
    if (!stopScreen.empty()) TsUtilities::showFrontPanel(stopScreen);
    return false;
}

bool moveToPlace(MyPoint target, const carriageMove::Watcher& watcher) {
    return moveWithWarnings(rvCalibrate::toMachineUnits(target), carriageMove::Scripts::with, watcher);
}

void manualMoveWarning(MachinePoint target) {
    const auto showDestMarker = [](std::optional<MyPoint> place) {
        // A dialog that covers the drawing gets the mark instead of the sewing screen, both when
        // it appears and when it goes.
        const auto& inFront = sewingView::state.destMarkerInFront;
        inFront ? inFront(place) : sewingView::shown().showDestMarker(place);
    };
    const MyPoint to = rvCalibrate::toInches(target);
    const auto from = askEncoderPosition();
    if (!from) return motors::stopForSilence();
    if (!isToBePushed(rvCalibrate::encoderToInches(*from), to)) return;
    std::string message =
        "Manually move your machine NEAR the location flagged on\r\n"
        "the screen with the red *.\r\n\r\n"
        "After you hit 'OK' the software will automatically move\r\n"
        "the machine to the precise location.";
    if (usbLink::isSimulation())
        message += "\r\n\r\nNote: In simulation mode, you will not be able to\r\nmove the machine. ";
    showDestMarker(to);
    // The machine can be pushed only with its motors released. driveTo() engages them again
    // afterwards and starts from wherever it was left.
    disengageMotors();
    TsUtilities::tsMessageBox("", message, "OK");
    showDestMarker(std::nullopt);
}

void needleCheckBeforeMove(double length) {
    // With a needleWarningDist of 2, a move of 1 skips the check and one of 3 does not. A negative
    // length is never short, so it is checked.
    const bool isShort = length >= 0 && length < moveTo::state.needleWarningDist;
    if (!isShort && !MachineUniqueHandler::state.needleCheckSuppressed) ensureNeedleUp();
}

void ensureNeedleUp() {
    // Three ways: a machine set up for sensing runs a script, one without the capability leaves
    // the look to the quilter, and the rest are asked and raised by command. In simulation that
    // last way does nothing.
    if (SewingMachine::needleSensing()) {
        runScript(SewingMachine::needleSensingOnOff() ? "NEEDLEUPPREMOVE" : "NEEDLEUPWARNING");
    } else if (!SewModelHolder::machineCapability("NEEDLEUPSENSING")) {
        TsUtilities::tsMessageBox("FILE:EnsureNeedleIsUp", "", "OK");
    } else if (!usbLink::isSimulation()) {
        raiseNeedle();
    }
}

char speedCode(int level) {
    const int held = std::clamp(level, 1, highestSpeedLevel);
    // Levels 1 to 26 give 'A' to 'Z' and those from 27 on 'a' and up: 3 is 'C', 28 is 'b'. Zero
    // and negative levels are held at 1 and give 'A'.
    return static_cast<char>(held <= 26 ? 'A' + held - 1 : 'a' + held - 27);
}

char speedCode2(int level) {
    // Without a dwell in the profile the second character is an ordinary speed. With one it
    // becomes a flag, '1' for a level of the size of dwellMark, whichever its sign, and '0' for
    // others.
    if (speedSource::state.profile.dwell == 0) return speedCode(level);
    return std::abs(level) == -dwellMark ? '1' : '0';
}

}  // namespace stitchSupport
