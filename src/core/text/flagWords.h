// Yes and no as words, the way settings files and screens write them.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

/// "ON", "YES", "TRUE" and "1" in any case; everything else is off, also with blanks around it.
bool isOn(std::string_view value);

/// "FALSE" for a value that is on, else "TRUE".
std::string toggleOnOff(std::string_view value);

/// The flag in the words of a style: "O" for ON and OFF, "Y" or "N" for YES and NO, "0" or "1" for those, and
/// TRUE and FALSE for any other.
std::string formatOnOff(bool flag, std::string_view style = {});

}  // namespace Utils
