// Asks the motor controller who it is, and whether its slider board is the one for the chosen machine.
#pragma once

#include <string>

namespace USBUtils {

/// Has the controller's model, version, date and serial number put into ControllerReply. What it does not
/// tell is empty then.
void readMotorInfo();
/// "TQ5104V1.23", as last read, or "No answer".
std::string motorIdText();

/// Makes the place of the carriage the origin, then does the same as compareSliderId.
void checkSliderId();
/// Tells the user when the board is another one than the model expects. Silence is none, and leaves no
/// number.
void compareSliderId();

}  // namespace USBUtils
