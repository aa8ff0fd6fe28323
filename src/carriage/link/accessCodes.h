// The codes without which the devices refuse the link to the sewing machine and the jump to their
// bootloaders. Only the maker of the hardware has them; they stand in "supt\auxfiles\accessCodes.txt", and
// never in the debug log. One that is missing is sent as blanks.
#pragma once

#include <string>

namespace accessCodes {

/// Six characters, from the element LINKGUARD.
std::string linkGuard();
/// Five bytes, from ten hexadecimal digits in MOTORJUMPGUARD.
std::string motorJumpGuard();
/// Five letters, from DISPLAYJUMPGUARD.
std::string displayJumpGuard();

}  // namespace accessCodes
