// The formats of other programs that patterns come in: extensions in upper case, with blanks between them, as
// the file dialog offers them.
#pragma once

#include <string>

namespace Defines {

inline std::string getImportFormats() {
    return "KFB CMD CQP CSV DXF HQF QDATA QLI SSD TAP TXT XY";
}

}  // namespace Defines
