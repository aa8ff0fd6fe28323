#include "carriage/link/controllerIdentity.h"

#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "machines/SewModelHolder.h"

namespace USBUtils {

void readMotorInfo() {
    using usbCommands::askOnce;
    auto& reply = ControllerReply::state;
    if (!askOnce("MOTOR VERSION")) reply.motorModelField = reply.motorVersionField = {};
    if (!askOnce("MOTOR DATE")) reply.motorDateText = reply.motorTimeText = {};
    if (!askOnce("READ MOTOR SERIAL NUMBER")) reply.motorSerial = {};
}

std::string motorIdText() {
    if (!usbLink::state.controllerConnected) return "The USB is not connected.";
    const auto& reply = ControllerReply::state;
    const std::string id = text::replaceAll(reply.motorModelField + reply.motorVersionField, " ", "");
    return id.empty() ? "No answer" : text::upperCase(id);
}

void checkSliderId() {
    usbCommands::sendUsbCommand("SET ORIGIN");
    compareSliderId();
}

void compareSliderId() {
    const std::string& expected = SewModelHolder::sliderIdVal();
    std::string& actual = ControllerReply::state.sliderId;
    if (!usbCommands::ask("SLIDER ID")) return actual.clear();
    if (usbLink::isSimulation() || expected == actual) return;
    TsUtilities::tsMessageBox("",
                              "The Slider Board ID number does not match the\r\nexpected value.\r\n\r\n"
                              "Expected: " +
                                  expected + "\r\nActual: " + actual +
                                  "\r\n\r\n(Your system may not function properly.\r\n"
                                  "Contact customer service, if necessary.)");
}

}  // namespace USBUtils
