#include "carriage/control/motors.h"

#include "carriage/control/carriagePlace.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "machines/machineCapabilities.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "platform/clock.h"

#include <QApplication>

#include <algorithm>
#include <cmath>
#include <utility>

using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace {

constexpr usbCommands::CommandName whereIsIt = "REPORT ENCODER POSITION";
constexpr double holdTolerance = 0.01;  // inches
constexpr double handTremor = 50;       // counts: a hand on the released machine may move it a little

void tellOfSilence(const std::string& what) {
    TsUtilities::tsMessageBox("", "The carriage does not tell " + what + ".\r\nPlease check its cable.",
                              "OK");
}

/// True when no stop stood before: then the quilter is to be told why. The needle must not go on in one place
/// while the message stands.
bool beginStop() {
    if (std::exchange(stopRequest::state.stopRequested, true)) return false;
    usbCommands::sewOff();
    return true;
}

MachinePoint lastEncoderReply() {
    return {static_cast<double>(ControllerReply::state.encoderX),
            static_cast<double>(ControllerReply::state.encoderY)};
}

MachinePoint lastMotorReply() {
    return {static_cast<double>(ControllerReply::state.motorX),
            static_cast<double>(ControllerReply::state.motorY)};
}

MyPoint noteEncoders() {
    return carriagePlace::state.position = rvCalibrate::encoderToInches(lastEncoderReply());
}

bool readEncoders() {
    if (!usbCommands::ask(whereIsIt)) return false;
    noteEncoders();
    return true;
}

/// That far apart on one axis.
bool isApart(MachinePoint encoders, MachinePoint from, double inches) {
    const auto isFar = [inches](double way, float ticksPerInch) {
        return ticksPerInch != 0 && std::fabs(way) >= std::fabs(ticksPerInch) * inches;
    };
    return isFar(encoders.x - from.x, rvCalibrate::state.encoderTicksPerInchX) ||
           isFar(encoders.y - from.y, rvCalibrate::state.encoderTicksPerInchY);
}

/// From where it was to be held.
bool isOff(MachinePoint encoders, double inches) {
    return isApart(encoders, motors::state.engagePosition, inches);
}

float distance(MyPoint a, MyPoint b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

/// Where a restarted controller begins to count.
bool isAtZero(MachinePoint encoders) {
    return distance(rvCalibrate::encoderToInches(encoders), {0, 0}) < 0.05F;
}

// Replies have no checksum: one will do where it says what is expected. What the carriage is corrected by
// takes two that agree.
std::optional<MachinePoint> readHeldPosition() {
    auto place = rvControlPanelProcs::askEncoderPosition();
    if (place && isOff(*place, holdTolerance))
        place = motors::waitForRest() ? std::optional(lastEncoderReply()) : std::nullopt;
    if (!place) {
        motors::stopForSilence();
    } else if (isOff(*place, 0.5)) {
        const bool wasWithoutPower = isAtZero(*std::exchange(place, std::nullopt));
        if (wasWithoutPower) {
            controllerOrigin::noteRestart();
        } else if (beginStop()) {
            TsUtilities::tsMessageBox("",
                                      "The carriage has jumped as its motors took hold.\r\n"
                                      "See that it can move freely, then try again.",
                                      "OK");
        }
    }
    return place;
}

bool isSteady(MachinePoint before, MachinePoint now, double tremor) {
    return std::fabs(now.x - before.x) < tremor && std::fabs(now.y - before.y) < tremor;
}

// A measurement or a point is kept, so it takes two replies that agree.
std::optional<MachinePoint> measure(std::optional<MachinePoint> (*ask)()) {
    auto before = ask();
    for (int look = 0; before && look < 5; ++look) {
        const auto place = ask();
        if (place && isSteady(*before, *place, handTremor)) return place;
        before = place;
    }
    return std::nullopt;
}

std::optional<motors::Counts> readSteadyCounts() {
    const auto driven = measure(rvControlPanelProcs::askMotorPosition);
    const auto actual = driven ? measure(rvControlPanelProcs::askEncoderPosition) : std::nullopt;
    return actual ? std::optional(motors::Counts{*driven, *actual}) : std::nullopt;
}

/// After a restart the motors no longer hold the carriage: they have counted the moves that followed, but it
/// still stands near the 0, 0 of its encoders. One that was held up, by a hand or a clamp, stands between the
/// places that it came from and was sent to, and has lost nothing. Where it came from that very corner, both
/// look alike: then it has to be far behind. And the drive alone misses a far place by a little.
bool isLeftBehind(const motors::Counts& counts) {
    const MyPoint place = rvCalibrate::encoderToInches(counts.encoders),
                  target = rvCalibrate::toInches(counts.motors),
                  start = rvCalibrate::encoderToInches(motors::state.engagePosition);
    const float missing = distance(place, target);
    if (missing < 0.02F * distance(start, target)) return false;
    return (missing > 0.1F && 2 * distance(place, {0, 0}) < std::min(missing, distance(place, start))) ||
           (missing > 0.5F && isAtZero(counts.encoders));
}

/// For a controller that has just told its motor counts: holds them against its encoders.
void lookForRestart() {
    const auto& origin = controllerOrigin::state;
    if (!origin.countsAgree || !controllerOrigin::isAtSafeArea() || !usbCommands::askOnce(whereIsIt)) return;
    if (!isLeftBehind({lastMotorReply(), lastEncoderReply()})) return;
    // It may be under way, or a digit wrong.
    const auto counts = motors::waitForRest() ? readSteadyCounts() : std::nullopt;
    if (counts && isLeftBehind(*counts)) controllerOrigin::noteRestart();
}

void disableMotorsForModel(bool modelDisengage) {
    sendUsbCommand("MOTOR DISABLE");
    if (modelDisengage) sendUsbCommand("DISENGAGE");
    sendUsbCommand("SEND");
}

}  // namespace

void motors::takeUpLostLink() {
    if (FTutils::regainLostLink()) RecordFunctions::repeatSwitchingOff();
}

void motors::settle(int milliseconds) {
    platform::sleep(usbLink::isSimulation() ? std::min(milliseconds, 100) : milliseconds);
}

bool motors::waitForRest() {
    if (usbLink::isSimulation()) return true;
    if (!readEncoders()) return false;
    for (int look = 0; look < 50; ++look) {
        const MachinePoint before = lastEncoderReply();
        platform::sleep(100);
        if (!readEncoders()) return false;
        const MachinePoint now = lastEncoderReply();
        if (state.motorsEngaged ? !isApart(now, before, holdTolerance) : isSteady(before, now, handTremor))
            break;
    }
    return true;
}

bool motors::checkForRestart() {
    if (usbLink::isSimulation()) return true;
    if (!usbLink::hasMotor() || !rvControlPanelProcs::askMotorPosition()) return false;
    lookForRestart();
    if (std::exchange(controllerOrigin::state.hasRestarted, false)) {
        rvControlPanelProcs::disengageMotors();
        sendUsbCommand("SET BRANDID", SewModelHolder::model().brandId, SewModelHolder::model().machineId);
        sendUsbCommand("SPEED FACTOR", rvCalibrate::state.speedFactorX);
    }
    return true;
}

void motors::stopForSilence(const std::string& what) {
    if (beginStop()) tellOfSilence(what);
}

std::optional<motors::Counts> motors::readCounts() {
    const auto counts = readSteadyCounts();
    if (!counts) stopForSilence();
    return counts;
}

void motors::showSimulatedPosition(MachinePoint place) {
    if (!usbLink::isSimulation()) return;
    carriagePlace::state.position = rvCalibrate::toInches(place);
    sewingView::shown().moveCursor(carriagePlace::state.position);
}

namespace rvControlPanelProcs {

namespace {

void takeHold() {
    // Aligned under way, the motors would pull the carriage back, and count from a wrong place ever after.
    // By an old position they would drag it there. And once aligned, their counts tell of no restart: those
    // are asked for last, or one that falls in between would go unnoticed.
    const bool rests = motors::waitForRest();
    const MachinePoint place = lastEncoderReply();
    if (!rests || !motors::checkForRestart()) return motors::stopForSilence();
    motors::state.engagePosition = place;
    if (std::exchange(motors::state.motorsEngaged, true) && controllerOrigin::state.isToldToHold) {
        // A correction under a needle that is going would be sewn.
        if (!usbCommands::state.sewingOn) rvCalibrate::setMotorFromEncoder();
        return;
    }
    usbCommands::sewOff();
    sendUsbCommand("ENGAGE");
    sendUsbCommand("SEND");
    controllerOrigin::state.isToldToHold = commandPages::state.pageSent;
    motors::settle(700);
    if (!rvCalibrate::setMotorFromEncoder() || !rvCalibrate::setMotorFromEncoder()) disengageMotors();
}

}  // namespace

std::optional<MachinePoint> engageMotors() {
    if (!usbLink::isSimulation()) takeHold();
    if (stopRequest::isStopped()) return std::nullopt;
    return rvCalibrate::toMachineUnits(carriagePlace::state.position);
}

void disengageMotors(bool modelDisengage) {
    if (SewModelHolder::disableMotors()) return disableMotorsForModel(modelDisengage);
    sewingRun::state.lockedOn = false;
    if (usbLink::isSimulation()) return;
    sewingRun::state.stoppedByStopCommand = false;
    if (!std::exchange(motors::state.motorsEngaged, false)) return;
    // A carriage that is pushed by hand leaves its motors behind, too.
    if (controllerOrigin::state.countsAgree && usbCommands::askOnce("REPORT MOTOR POSITION", 1000))
        lookForRestart();
    disableMotorsForModel(true);
}

std::optional<MachinePoint> askEncoderPosition() {
    if (usbLink::isSimulation()) {
        const MyPoint position = carriagePlace::state.position;
        const auto& factors = rvCalibrate::state;
        return MachinePoint{double{position.x} * factors.encoderTicksPerInchX,
                            double{position.y} * factors.encoderTicksPerInchY};
    }
    if (!readEncoders()) return std::nullopt;
    const MachinePoint counts = lastEncoderReply();
    Debug::debugPrint("~ Encoder XY Positions: " + numbers::toText(counts.x) + "  " +
                      numbers::toText(counts.y));
    return counts;
}

std::optional<MachinePoint> askMotorPosition() {
    if (usbLink::isSimulation()) return rvCalibrate::toMachineUnits(carriagePlace::state.position);
    if (!usbCommands::ask("REPORT MOTOR POSITION")) return std::nullopt;
    return lastMotorReply();
}

std::optional<MyPoint> locateNeedle() {
    motors::takeUpLostLink();
    if (measure(askEncoderPosition)) return carriagePlace::state.position;
    tellOfSilence("where it is");
    return std::nullopt;
}

std::optional<MyPoint> pollCarriage(int patience) {
    if (usbLink::isSimulation()) return carriagePlace::state.position;
    if (!usbCommands::askOnce(whereIsIt, patience)) return std::nullopt;
    return noteEncoders();
}

void makeSingleStitch(bool blink) {
    if (blink) blinkCursor();
    if (makeTieStitch()) runScript("CUTTHREAD");
}

bool makeTieStitch() {
    if (stopRequest::isStopped() || !runScript("SCRIPTSINGLESTITCH").empty() ||
        runScript("MAKESINGLESTITCHBIZ?") == "TRUE")
        return false;
    RecordFunctions::sewOn();
    if (!RecordFunctions::state.isRegulationOn && !stopRequest::isStopped()) {
        constexpr int timeForOneStitch = 500;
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

bool setMotorFromEncoder() {
    const auto held = restoreEngagedPosition();
    if (!held) return false;
    const MachinePoint place = encoderToMachineUnits(*held);
    // The stop may be that of a link which has broken just now.
    if (stopRequest::isStopped()) motors::checkForRestart();
    sendUsbCommand("Set Motor", place.xText(), place.yText());
    sendUsbCommand("Send");
    controllerOrigin::state.countsAgree = commandPages::state.pageSent && !SewModelHolder::disableMotors();
    return true;
}

std::optional<MachinePoint> restoreEngagedPosition() {
    const MachinePoint tolerance{std::fabs(state.encoderTicksPerInchX * holdTolerance),
                                 std::fabs(state.encoderTicksPerInchY * holdTolerance)};
    MachinePoint before{HUGE_VAL, HUGE_VAL};
    for (int correction = 0;; ++correction) {
        const auto now = readHeldPosition();
        if (!now) return std::nullopt;
        const MachinePoint off{motors::state.engagePosition.x - now->x,
                               motors::state.engagePosition.y - now->y};
        const MachinePoint size{std::fabs(off.x), std::fabs(off.y)};
        if (correction == 10 || tolerance.x == 0 || (size.x < tolerance.x && size.y < tolerance.y) ||
            stopRequest::isStopped())
            return now;
        // Until the safe area is recorded, a motor may count against its encoder: every correction would
        // double the error.
        if (size.x > std::max(before.x, tolerance.x) || size.y > std::max(before.y, tolerance.y)) return now;
        before = size;
        const MachinePoint step = encoderToMachineUnits(off);
        sendUsbCommand("Move Rel", step.xText(), step.yText(), "E", "E");
        sendUsbCommand("SEND");
    }
}

}  // namespace rvCalibrate
