/*
 * Talks to the carriage's controller: a query goes out through ask(), the answer lands in
 * ControllerReply::state, and readers here turn its counts into inches in
 * carriagePlace::state.position. Taking hold has a fixed order: look for a restart, wait for rest,
 * note the counts in engagePosition, send ENGAGE, then let setMotorFromEncoder() undo the jerk and
 * align the motor counters. In simulation the stored position stands in for the encoders. Silence
 * leads to the last known counts, an empty result or a requested stop, depending on the function.
 */
#include "machine/carriage/motors.h"

#include "core/asking/messageBox.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "machine/carriage/carriagePlace.h"
#include "machine/carriage/RecordFunctions.h"
#include "machine/carriage/runState.h"
#include "machine/carriage/SewingView.h"
#include "machine/link/controllerOrigin.h"
#include "machine/link/ControllerReply.h"
#include "machine/link/linkState.h"
#include "machine/link/stopRequest.h"
#include "machine/link/usbCommands.h"
#include "machine/models/machineCapabilities.h"
#include "machine/models/MachineUniqueHandler.h"
#include "machine/models/SewModelHolder.h"
#include "machine/models/SewParameters.h"
#include "platform/clock.h"

#include <QApplication>

#include <algorithm>
#include <cmath>
#include <utility>

using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace {

bool ask(std::string_view query) {
    // Spans the query and the wait for its reply, so that both belong to one exchange.
    const usbLink::Exchange exchange;
    sendUsbCommand(query);
    return USBUtils::waitForReply();
}

// One reply may get lost.
bool askEncoders() {
    // The second query goes out only if the first stayed unanswered, so false means two silences
    // in a row.
    return ask("REPORT ENCODER POSITION") || ask("REPORT ENCODER POSITION");
}

void tellOfSilence() {
    TsUtilities::tsMessageBox("", "The carriage does not tell where it is.\r\nPlease check its cable.", "OK");
}

MachinePoint lastEncoderReply() {
    return {static_cast<double>(ControllerReply::state.encoderX),
            static_cast<double>(ControllerReply::state.encoderY)};
}

MachinePoint lastMotorReply() {
    return {static_cast<double>(ControllerReply::state.motorX),
            static_cast<double>(ControllerReply::state.motorY)};
}

bool readEncoders() {
    // On silence the stored position stays as it was.
    if (!askEncoders()) return false;
    carriagePlace::state.position = rvCalibrate::encoderToInches(lastEncoderReply());
    return true;
}

void disableMotorsForModel(bool modelDisengage) {
    sendUsbCommand("MOTOR DISABLE");
    if (modelDisengage) sendUsbCommand("DISENGAGE");
    sendUsbCommand("SEND");
}

}  // namespace

void motors::settle(int milliseconds) {
    // Simulated, settle(700) takes 100 ms and settle(50) still takes 50.
    platform::sleep(usbLink::isSimulation() ? std::min(milliseconds, 100) : milliseconds);
}

bool motors::waitForRest() {
    if (usbLink::isSimulation()) return true;
    if (!readEncoders()) return false;
    // Two equal readings 100 ms apart count as rest. Released motors need just the one reading
    // above. The loop gives up after 50 looks, about five seconds plus the replies, and the result
    // is true then too: it tells that the controller answers.
    for (int look = 0; look < 50 && state.motorsEngaged; ++look) {
        const MachinePoint before = lastEncoderReply();
        platform::sleep(100);
        if (!readEncoders()) return false;
        if (lastEncoderReply() == before) break;
    }
    return true;
}

bool motors::checkForRestart() {
    if (usbLink::isSimulation()) return true;
    // The motor counts in the answer reveal a restart, so the query has to come before the look at
    // the flag.
    if (!usbLink::hasMotor() || !rvControlPanelProcs::askMotorPosition()) return false;
    // Taking the flag down here makes each restart count once. Releasing the motors also clears
    // motorsEngaged, so that engageMotors() afterwards goes through a full ENGAGE.
    if (std::exchange(controllerOrigin::state.hasRestarted, false)) {
        rvControlPanelProcs::disengageMotors();
        sendUsbCommand("SET BRANDID", SewModelHolder::model().brandId, SewModelHolder::model().machineId);
        sendUsbCommand("SPEED FACTOR", rvCalibrate::state.speedFactorX);
    }
    return true;
}

void motors::stopForSilence() {
    // Raises the request and learns in the same step whether one stood already: a second call
    // shows no second message.
    if (!std::exchange(stopRequest::state.stopRequested, true)) tellOfSilence();
}

void motors::showSimulatedPosition(MachinePoint place) {
    if (!usbLink::isSimulation()) return;
    carriagePlace::state.position = rvCalibrate::toInches(place);
    sewingView::shown().moveCursor(carriagePlace::state.position);
}

namespace rvControlPanelProcs {

void engageMotors() {
    if (usbLink::isSimulation()) return;
    // Aligned under way, the motors would pull the carriage back, and count from a wrong place ever after.
    // By an old position they would drag it there. And once aligned, their counts tell of no restart.
    if (!motors::checkForRestart() || !motors::waitForRest()) {
        // Motors that hold already keep their hold, and no stop is requested for them.
        if (!motors::state.motorsEngaged) motors::stopForSilence();
        return;
    }
    // Must be noted before ENGAGE, because restoreEngagedPosition() drives back to it.
    // waitForRest() has just read these counts.
    motors::state.engagePosition = lastEncoderReply();
    if (!motors::state.motorsEngaged) {
        sendUsbCommand("ENGAGE");
        sendUsbCommand("SEND");
        // The jerk has to be over before its size is measured.
        motors::settle(700);
        rvCalibrate::setMotorFromEncoder();
    }
    // Reached by motors that held already, too: their counters are aligned anew.
    rvCalibrate::setMotorFromEncoder();
    motors::state.motorsEngaged = true;
}

void disengageMotors(bool modelDisengage) {
    // Such a machine gets the commands at every call, and the flags below stay untouched.
    if (SewModelHolder::disableMotors()) return disableMotorsForModel(modelDisengage);
    sewingRun::state.lockedOn = false;
    if (usbLink::isSimulation()) return;
    sewingRun::state.stoppedByStopCommand = false;
    // Commands go out only if the motors held, so releasing twice is harmless to the link.
    // DISENGAGE is sent here whatever modelDisengage says.
    if (std::exchange(motors::state.motorsEngaged, false)) disableMotorsForModel(true);
}

MachinePoint getEncoderPosition() {
    MyPoint& position = carriagePlace::state.position;
    if (usbLink::isSimulation()) {
        // Works back from inches: at 1000 ticks per inch, x = 2.5 gives 2500 counts.
        const auto& factors = rvCalibrate::state;
        return {double{position.x} * factors.encoderTicksPerInchX,
                double{position.y} * factors.encoderTicksPerInchY};
    }
    // Asked once, and the result is dropped: on silence the counts below are those of the last
    // reply.
    ask("REPORT ENCODER POSITION");
    const MachinePoint counts = lastEncoderReply();
    position = rvCalibrate::encoderToInches(counts);
    Debug::debugPrint("~ Encoder XY Positions: " + numbers::toText(counts.x) + "  " +
                      numbers::toText(counts.y));
    return counts;
}

MyPoint getEncoderPositionInInches() {
    readCarriagePosition();
    return carriagePlace::state.position;
}

std::optional<MyPoint> locateNeedle() {
    if (usbLink::isSimulation() || readEncoders()) return carriagePlace::state.position;
    tellOfSilence();
    return std::nullopt;
}

std::optional<MachinePoint> askMotorPosition() {
    if (usbLink::isSimulation()) return rvCalibrate::toMachineUnits(carriagePlace::state.position);
    if (!ask("REPORT MOTOR POSITION") && !ask("REPORT MOTOR POSITION")) return std::nullopt;
    return lastMotorReply();
}

MachinePoint getMotorPosition() {
    const auto position = askMotorPosition();
    return position ? *position : lastMotorReply();
}

void readCarriagePosition() {
    getEncoderPosition();
}

void makeSingleStitch(bool blink) {
    if (blink) blinkCursor();
    // The thread is cut only after a stitch made here, not after a stop or where the machine's own
    // script did the work.
    if (makeTieStitch()) runScript("CUTTHREAD");
}

bool makeTieStitch() {
    // The stop is checked first, so that no script runs after it. A non-empty answer from the
    // first script ends the matter before the second is asked.
    if (stopRequest::isStopped() || !runScript("SCRIPTSINGLESTITCH").empty() ||
        runScript("MAKESINGLESTITCHBIZ?") == "TRUE")
        return false;
    RecordFunctions::sewOn();
    if (!RecordFunctions::state.isRegulationOn) {
        constexpr int timeForOneStitch = 500;
        // Without regulation, time alone bounds the stitch: the pulse runs until the wait is over.
        sendUsbCommand("PULSE MODE", "5");
        sendUsbCommand("SEND");
        motors::settle(timeForOneStitch);
        RecordFunctions::stitchRegulationOff();
    }
    usbCommands::sewOff();
    return true;
}

void blinkCursor() {
    if (!usbLink::isSimulation()) return;
    for (const bool isDown : {true, false}) {
        sewingView::shown().showNeedleDown(isDown);
        platform::sleep(50);
    }
}

void beep(int count) {
    for (int i = 0; i < count; ++i) {
        QApplication::beep();
        platform::pause(200);
    }
}

void autoCutThread() {
    if (runScript("AUTOCUT?") != "TRUE" || SewParameters::shared().autoCut != 1) return;
    if (!usbLink::isSimulation()) motors::settle(2000);
    runScript("CUTTHREAD");
}

}  // namespace rvControlPanelProcs

namespace rvCalibrate {

MachinePoint setMotorFromEncoder() {
    // Comes first, since the carriage may still be driven back here; the counters are then set
    // from the last reading that this leaves behind.
    restoreEngagedPosition();
    const MachinePoint place = encoderToMachineUnits(lastEncoderReply());
    // The stop may be that of a link which has broken just now.
    if (stopRequest::isStopped()) motors::checkForRestart();
    sendUsbCommand("Set Motor", place.xText(), place.yText());
    sendUsbCommand("Send");
    return {numbers::roundTo(place.x, 0), numbers::roundTo(place.y, 0)};
}

void restoreEngagedPosition() {
    // A hundredth of an inch in counts: 1000 ticks per inch give 10. The absolute value keeps the
    // limit positive for a negative factor.
    const MachinePoint tolerance{std::fabs(state.encoderTicksPerInchX * 0.01),
                                 std::fabs(state.encoderTicksPerInchY * 0.01)};
    // Larger than any error, so that the first pass cannot look like a worsening.
    MachinePoint before{HUGE_VAL, HUGE_VAL};
    for (int correction = 0; correction < 10; ++correction) {
        const MachinePoint now = rvControlPanelProcs::getEncoderPosition();
        // Points from here to the engaged place: 1000 wanted and 1030 read give -30, and a
        // relative move by that leads back.
        const MachinePoint off{motors::state.engagePosition.x - now.x,
                               motors::state.engagePosition.y - now.y};
        const MachinePoint size{std::fabs(off.x), std::fabs(off.y)};
        if (tolerance.x == 0 || (size.x < tolerance.x && size.y < tolerance.y) || stopRequest::isStopped())
            return;
        // Until the safe area is recorded, a motor may count against its encoder: every correction would
        // double the error.
        if (size.x > std::max(before.x, tolerance.x) || size.y > std::max(before.y, tolerance.y)) return;
        // The next pass compares with this. With a tolerance of 10 counts, 40 followed by 15 goes
        // on, while 40 followed by 80 ends the corrections.
        before = size;
        const MachinePoint step = encoderToMachineUnits(off);
        sendUsbCommand("Move Rel", step.xText(), step.yText(), "E", "E");
        sendUsbCommand("SEND");
    }
    // The tenth correction has no pass after it that would read where it led.
    rvControlPanelProcs::readCarriagePosition();
}

}  // namespace rvCalibrate
