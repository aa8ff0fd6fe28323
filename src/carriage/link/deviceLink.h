// Finds the motor controller and the hand-held display, opens them, opens them again when the link has
// broken, and closes them. What comes of it stands in linkState.h.
#pragma once

#include <string>
#include <string_view>

namespace FTutils {

/// Closes what is open, then opens the first two devices and asks them who they are. True when the link is
/// NOT complete then. Asks the user nothing, and takes no time where there is no device. A new link begins
/// with the "Sew Off" that the controller has missed. `patience` is for a silent device, in milliseconds.
bool FT_OpenDevice(int patience = 10'000);

/// After a failure: requests a stop and opens the link again. When that does not work the user may have it
/// tried again, or leave it lost.
void FT_Reconnect();

/// One try, without a question, at a link that was left lost. True when it is back.
bool regainLostLink();

}  // namespace FTutils

namespace rvCalibrate {

/// False where a file says that this installation has no USB link.
bool usesUsb();
void closeFtdiPorts();

// How many starts in a row have not reached the controller.
int notConnectedCount();
void incrementNotConnectedCount();
void resetNotConnectedCount();

}  // namespace rvCalibrate

namespace HQUtils {

inline constexpr int noDevice = -1, deviceNotOpened = 3, ioError = 4, writeFailed = 10;

/// Leaves the last failure in a file, for customer service. The status is one of the USB driver's.
void reportFtError(std::string_view name, int status);

}  // namespace HQUtils

namespace USBUtils {

/// "5: Motor USB Connected"
std::string linkStatusText();
/// Puts it behind the machine's name into linkCaptionText.
void linkCaption();

}  // namespace USBUtils
