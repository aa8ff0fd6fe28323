/*
 * Turns two carriage positions into the size of the safe area, the signs of both axes and a new
 * origin for the controller. The first corner makes the place where the needle stands the origin;
 * the second reads the needle's distance from it, derives the signs, loads the motor counts and
 * saves the size. Between the two presses controllerOrigin::state.origin holds the progress, from
 * elsewhere to atFirstCorner to atSafeArea, so the upper left corner has to come first. In
 * simulation the keypad prompts take the place of both measurements.
 */
#include "carriage/control/safeAreaCorners.h"

#include "carriage/control/motors.h"
#include "carriage/control/safeArea.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/program/settingsAction.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/axisSigns.h"
#include "pattern/activeJob.h"
#include "platform/clock.h"

#include <cmath>
#include <cstdint>
#include <optional>
#include <utility>

using controllerOrigin::Origin;
using numbers::toText;
using usbCommands::sendUsbCommand;

namespace {

// The encoder's sign makes the measured size positive; the motor's follows it, or goes against it where the
// two counted against each other in the calibration move.
void applyAxisDirection(double motorMove, double encoderMove, float extent, int& encoderSign,
                        int& motorSign) {
    // A zero gives no direction to go by. Both signs then stay as resetAxisFactors left them,
    // since computeAxisDirections calls that first.
    if (extent == 0 || motorMove == 0 || encoderMove == 0) return;
    encoderSign = extent > 0 ? 1 : -1;
    // With an extent of 36, a motor move of 500 and an encoder move of -200, the encoder sign is 1
    // and the motor sign -1. An extent of -36 turns both around.
    motorSign = (motorMove > 0) == (encoderMove > 0) ? encoderSign : -encoderSign;
}

// The old origin is withdrawn before the commands go out. If no needle position comes back, or one
// too far off, it stays elsewhere and measureBottomCorner refuses to measure.
void setTopCorner() {
    if (usbLink::isSimulation()) return rvCalibrate::askQuiltWidth();
    controllerOrigin::state.origin = Origin::elsewhere;
    motors::checkForRestart();
    sendUsbCommand("Set Origin");
    sendUsbCommand("SEND");
    // The command may have been lost; the hand that holds the machine may have moved it a little.
    const auto needle = rvControlPanelProcs::locateNeedle();
    // The distance counts, not each axis by itself: 0.3 and 0.3 give about 0.42 and pass, 0.4 and
    // 0.4 give about 0.57 and do not.
    if (needle && std::hypot(needle->x, needle->y) < 0.5F)
        controllerOrigin::state.origin = Origin::atFirstCorner;
}

void measureBottomCorner() {
    motors::checkForRestart();
    // Without a first corner, factors or an answer the area counts as not set, and nothing is sewn.
    const bool hasFirstCorner =
        std::exchange(controllerOrigin::state.origin, Origin::elsewhere) != Origin::elsewhere;
    // The exchange has already taken the origin away, so a return from here on means that the
    // upper left corner must be set again. An origin of atSafeArea passes as well, which lets the
    // lower right corner be taken anew by itself.
    if (!hasFirstCorner || !rvCalibrate::ensureCalibrated()) return;
    const std::optional<MyPoint> corner = rvControlPanelProcs::locateNeedle();
    if (!corner) return;
    sewingValues::state.safeAreaWidth = numbers::roundTo(corner->x, 3);
    sewingValues::state.safeAreaHeight = numbers::roundTo(corner->y, 3);
    // This must come before saveSafeArea, while width and height still carry the signs of the
    // measured corner. Those signs tell which way the axes count.
    rvCalibrate::computeAxisDirections();
    controllerOrigin::state.origin = Origin::atSafeArea;
    // The time in milliseconds serves as a name, so a later taking of the corners gets a different
    // one.
    safeArea::state.cornersTakenAt = toText(std::int64_t{platform::dateTime().toMSecsSinceEpoch()});
    // Motors that still counted 0, 0 could not tell a restart from a loose cable.
    const MachinePoint counts = rvCalibrate::toMachineUnits({std::fabs(corner->x), std::fabs(corner->y)});
    // The absolute values fit the signs just computed, which turn the measured size positive: a
    // corner at -40, 30 is loaded as the counts for 40, 30.
    sendUsbCommand("Set Motor", counts.xText(), counts.yText());
    rvCalibrate::saveSafeArea();
}

// The simulated path computes the directions itself, while measureBottomCorner does so after a
// successful reading. The report is written either way, even when the measurement was given up.
void setBottomCorner() {
    if (usbLink::isSimulation()) {
        rvCalibrate::askQuiltHeight();
        rvCalibrate::computeAxisDirections();
    } else {
        measureBottomCorner();
    }
    rvCalibrate::writeConversionsReport();
}

}  // namespace

// Factors are reset and motors disengaged before the text is looked at, so a text other than the
// two known ones has these effects too, but sets no corner.
void USBUtils::setSafeAreaCorner(std::string_view corner) {
    rvCalibrate::resetAxisFactors();
    rvControlPanelProcs::disengageMotors();
    if (corner == "TOP") setTopCorner();
    if (corner == "BOTTOM") setBottomCorner();
}

namespace rvControlPanelProcs {

void setOriginTop() {
    usbCommands::sewOff();
    USBUtils::setSafeAreaCorner("TOP");
    sewingView::shown().setFrameCaption();
}

void setSafeAreaBottom() {
    USBUtils::setSafeAreaCorner("BOTTOM");
    // The exchange clears the request, so it is served once. The screen then closes with GOHOME
    // whether or not the corner could be measured.
    if (std::exchange(safeArea::state.zoneSafeAreaResetPending, false)) {
        settingsAction::state.settingsAction = "GOHOME";
        return sewingView::shown().closeScreen();
    }
    Debug::debugPrint("Safe Area Width: " + toText(sewingValues::state.safeAreaWidth) +
                      "  Height: " + toText(sewingValues::state.safeAreaHeight));
    // The screen stays open for sewing in one case: the job is not the set-up itself and the area
    // is set. A set-up job closes it without a message, successful or not.
    if (activeJob::state.activeJobType != activeJob::safeAreaSetup) {
        if (TsUtilities::isSafeAreaSet()) {
            TsUtilities::showFrontPanel("HOME");
            sewingView::shown().rvPlaceCanvas();
            return sewingView::shown().setFrameCaption();
        }
        TsUtilities::tsMessageBox("FILE:Safe Area Not Set", "The safe area has not been set.", "OK");
    }
    sewingView::shown().closeScreen();
}

}  // namespace rvControlPanelProcs

namespace rvCalibrate {

void computeAxisDirections() {
    resetAxisFactors();
    auto& signs = axisSigns::state;
    applyAxisDirection(state.calMotorEnd.x - state.calMotorStart.x,
                       state.calEncoderEnd.x - state.calEncoderStart.x, sewingValues::state.safeAreaWidth,
                       signs.encoderSignX, signs.motorSignX);
    applyAxisDirection(state.calMotorEnd.y - state.calMotorStart.y,
                       state.calEncoderEnd.y - state.calEncoderStart.y, sewingValues::state.safeAreaHeight,
                       signs.encoderSignY, signs.motorSignY);
}

// Reads the shared state as it stands at the call, so after a failed measurement it shows the
// earlier size beside freshly reset factors.
void writeConversionsReport() {
    const auto& signs = axisSigns::state;
    const std::string lines[] = {
        "This file is generated by the code for diagnostic purposes.",
        "",
        "Sew Model Number: ",
        "",
        "Encoder TPI X:  " + toText(state.encoderTicksPerInchX),
        "Encoder TPI Y:  " + toText(state.encoderTicksPerInchY),
        "",
        "Encoder X:      " + toText(state.calibrationEncoder.x) + "  ",
        "Encoder Y:      " + toText(state.calibrationEncoder.y) + "  ",
        "",
        "Motor TPI X:    " + toText(state.motorTicksPerInchX),
        "Motor TPI Y:    " + toText(state.motorTicksPerInchY),
        "",
        "Speed Factor X: " + state.speedFactorX,
        "Speed Factor Y: " + state.speedFactorY,
        "",
        "Enc Dir X,Y:    " + toText(signs.encoderSignX) + "," + toText(signs.encoderSignY),
        "Mot Dir X,Y:    " + toText(signs.motorSignX) + "," + toText(signs.motorSignY),
        "",
        "Cal Max X:    " + toText(sewingValues::state.safeAreaWidth),
        "Cal Max y:    " + toText(sewingValues::state.safeAreaHeight),
        "",
    };
    fileManager::writeTextFile(Defines::installed(R"(supt\auxfiles\conversions.txt)"),
                               text::join(lines, text::lineEnd));
}

}  // namespace rvCalibrate
