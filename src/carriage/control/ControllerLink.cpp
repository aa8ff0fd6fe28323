/*
 * Brings the carriage from unconnected to usable and back, and passes the lines of machine scripts
 * on to the functions that drive the motors and the display. Opening finds the devices, resets
 * what was known of the controller, names the sewing machine to it, calibrates, and only then
 * starts the timers. Whether the link is open is read from the shared usbLink::state and not kept
 * here, while the reason for a failure stays in `trouble` until the next one.
 */
#include "carriage/control/ControllerLink.h"

#include "carriage/control/handleBars.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/safeAreaCorners.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/controllerIdentity.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/SerialPort.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "carriage/link/Videdid8X0.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/SewModelHolder.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "ui/launchers.h"

namespace {

// The order matters: a port that may not be used comes first, then a display that is silent
// although the motors were found. Without any port the text is empty, which tells the caller that
// there was no device.
std::string describeTrouble() {
    const auto& link = usbLink::state;
    if (!link.forbiddenPort.empty())
        return "This computer does not allow you to use the carriage's port, " + link.forbiddenPort +
               ".\r\nHave your user added to the group \"dialout\", then log in again.";
    if (usbLink::hasMotor()) return "The hand-held display does not answer. Is its cable plugged in?";
    if (!link.ports || link.ports->list().empty()) return {};
    return "The carriage does not answer. Is it switched on, and is its cable plugged in?";
}

}  // namespace

ControllerLink::~ControllerLink() {
    // The timers exist only once open() has got past calibration, so a link that never came that
    // far leaves the ports alone here.
    if (timers) rvCalibrate::closeFtdiPorts();
}

bool ControllerLink::open() {
    if (isOpen()) return true;
    const usbLink::Exchange exchange;
    FTutils::readTimerInterval();
    // A result other than zero means failure.
    if (FTutils::FT_OpenDevice()) {
        trouble = describeTrouble();
        HQUtils::reportFtError("FT Connection Status", HQUtils::noDevice);
        rvCalibrate::closeFtdiPorts();
        return false;
    }
    // It may have been without power: nothing that was known of it holds.
    stopRequest::state = {};
    motors::state = {};
    controllerOrigin::state = {.origin = controllerOrigin::Origin::elsewhere};
    RecordFunctions::repeatSwitchingOff();
    const SewModel& model = SewModelHolder::model();
    usbCommands::sendUsbCommand("SET BRANDID", model.brandId, model.machineId);
    // The test move needs the machine's ids sent and the old state cleared. When it was stopped,
    // close() also switches off sewing and motors if the link is up.
    if (!rvCalibrate::getConversionFactors()) {
        trouble = "The test move was stopped. The carriage cannot be used without it.";
        close();
        return false;
    }
    rvCalibrate::readMotorVersion();
    // Read after readMotorVersion().
    handleBars::state.loadedFirmware = firmwareVersion();
    timers.emplace();
    // Asked again, because the link can have gone down since the devices were opened.
    if (!isOpen()) trouble = describeTrouble();
    return isOpen();
}

bool ControllerLink::isOpen() const {
    return usbLink::state.controllerConnected;
}

void ControllerLink::close() {
    auto& link = usbLink::state;
    link.ignoreReconnect = true;  // a link that breaks now need not be mended
    // Commands are sent only while there is a connection. Waiting moves are dropped first, then
    // sewing stops, then the motors let go; the ports must stay open until that is done.
    if (isOpen()) {
        usbCommands::dropWaitingMoves();
        usbCommands::sewOff();
        rvControlPanelProcs::disengageMotors();
    }
    link.FT_Keypress = link.isLost = false;
    rvCalibrate::closeFtdiPorts();
}

std::string ControllerLink::whyNotOpen() const {
    return trouble;
}

std::string ControllerLink::calibrationWarning() const {
    return rvCalibrate::state.calibrationWarning;
}

std::string ControllerLink::firmwareVersion() const {
    return USBUtils::motorIdText();
}

std::string ControllerLink::controllerReport() {
    USBUtils::readMotorInfo();
    const auto& reply = ControllerReply::state;
    const auto line = [](std::string name, std::string_view value) {
        // A value of nothing but spaces counts as missing, so the date line reads "no answer" when
        // both date and time are empty, despite the space that joins them.
        const std::string_view told = text::trim(value);
        return name.append(told.empty() ? "no answer" : told);
    };
    const std::string lines[] = {
        line("Model: ", reply.motorModelField), line("Version: ", reply.motorVersionField),
        line("Date: ", reply.motorDateText + " " + reply.motorTimeText),
        line("Serial number: ", reply.motorSerial), line("Port: ", usbLink::state.motorComPort)};
    return text::join(lines, "\n");
}

void ControllerLink::measureSafeArea() {
    // An open sewing view belongs to another job, so the quilter has to leave it first.
    if (sewingView::state.view) {
        TsUtilities::tsMessageBox(
            "", "You must first exit the Quilting Interface\r\nin order to set the Safe Area.", "OK");
        return;
    }
    // The sewing screen is opened under the set-up job, and the former job is put back when the
    // call returns.
    const int job = std::exchange(activeJob::state.activeJobType, activeJob::safeAreaSetup);
    Utils::openSewingScreen(false);
    activeJob::state.activeJobType = job;
}

// The lines of scripts

void ControllerLink::sendUsbCommand(const std::string& name, const std::string& firstArg,
                                    const std::string& secondArg, const std::string& thirdArg,
                                    const std::string& fourthArg) {
    // The name comes from a script at run time, hence the explicit CommandName.
    usbCommands::sendUsbCommand(usbCommands::CommandName(name), firstArg, secondArg, thirdArg, fourthArg);
}
void ControllerLink::sewOn() {
    usbCommands::sendUsbCommand("SEW ON");
    // sendUsbCommand is given only the words, so the flag is set here.
    usbCommands::state.sewingOn = true;
}
void ControllerLink::engageMotors() {
    rvControlPanelProcs::engageMotors();
}
void ControllerLink::disengageMotors() {
    rvControlPanelProcs::disengageMotors();
}
void ControllerLink::readCarriagePosition() {
    rvControlPanelProcs::pollCarriage();
}
void ControllerLink::makeSingleStitch() {
    rvControlPanelProcs::makeSingleStitch(false);
}
void ControllerLink::setSafeAreaCorner(const std::string& corner) {
    USBUtils::setSafeAreaCorner(corner);
}
void ControllerLink::beep() {
    rvControlPanelProcs::beep(1);
}
void ControllerLink::pingCount() {
    Videdid8X0::pingCount();
}
void ControllerLink::setTension(const std::string& value) {
    // The script's text is turned into a number here; restoreTension() takes the value from the
    // shared sewing parameters instead.
    Videdid8X0::setTension(numbers::toFloat(value));
}
void ControllerLink::restoreTension() {
    Videdid8X0::setTension(SewParameters::shared().tension);
}
std::string ControllerLink::checkThreadState() {
    return Videdid8X0::checkThreadState();
}
void ControllerLink::showInstructionImage(const std::string& picture) {
    TsUtilities::showInstructionImage(picture);
}
