/*
 * Asks the controller who it is and compares its slider board with the one that the sewing model
 * expects. Answers are kept in ControllerReply::state, from which the texts are made.
 */
#include "machine/link/controllerIdentity.h"

#include "core/asking/messageBox.h"
#include "core/text/text.h"
#include "machine/link/ControllerReply.h"
#include "machine/link/linkState.h"
#include "machine/link/usbCommands.h"
#include "machine/models/SewModelHolder.h"

namespace USBUtils {

void readMotorInfo() {
    // Each reply is awaited before the next query goes out.
    for (const std::string_view query : {"MOTOR VERSION", "MOTOR DATE", "READ MOTOR SERIAL NUMBER"}) {
        usbCommands::sendUsbCommand(query);
        waitForReply();
    }
}

std::string motorIdText() {
    if (!usbLink::state.controllerConnected) return "The USB is not connected.";
    const auto& reply = ControllerReply::state;
    // Model and version are joined without spaces: "ab 1" and "2.0" give "AB12.0".
    return text::upperCase(text::replaceAll(reply.motorModelField + reply.motorVersionField, " ", ""));
}

void checkSliderId() {
    // Goes out ahead of the query; compareSliderId() alone leaves the origin as it is.
    usbCommands::sendUsbCommand("SET ORIGIN");
    compareSliderId();
}

void compareSliderId() {
    usbCommands::sendUsbCommand("SLIDER ID");
    waitForReply();
    const std::string& expected = SewModelHolder::sliderIdVal();
    const std::string& actual = ControllerReply::state.sliderId;
    // The query runs in simulation too, but a mismatch is not reported there.
    if (usbLink::isSimulation() || expected == actual) return;
    TsUtilities::tsMessageBox("",
                              "The Slider Board ID number does not match the\r\nexpected value.\r\n\r\n"
                              "Expected: " +
                                  expected + "\r\nActual: " + actual +
                                  "\r\n\r\n(Your system may not function properly.\r\n"
                                  "Contact customer service, if necessary.)");
}

}  // namespace USBUtils
