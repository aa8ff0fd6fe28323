// The switches by which developers turn on features of their own. They stand in a small file that is made by
// hand; where it is missing, all are off.
#pragma once

#include <string_view>

namespace EnableHandler {

/// Whether a switch such as "EDITFORMS" is on. The file is read anew each time, so a change counts at once.
bool getTrap(std::string_view name);

}  // namespace EnableHandler
