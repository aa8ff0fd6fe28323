// The formats of other programs that patterns come in and go out in: extensions in upper case, with blanks
// between them, as the file dialog offers them.
#pragma once

#include <string>

namespace Defines {

inline std::string getImportFormats() {
    return "KFB CMD CQP CSV DXF HQF QDATA QLI SSD TAP TXT XY";
}

inline std::string getExportFormats() {
    return "CMD CQP CSV DXF HQF QDATA QLI SSD TAP TXT XY 4DQ SVG";
}

}  // namespace Defines
