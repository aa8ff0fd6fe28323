// The door through which patterns of other programs come in. All screens that open foreign files call it, and
// most look at how many segments the shared holder then has rather than at the status.
#pragma once

#include "pattern/files/ImportExportHolder.h"

#include <string>

namespace Import {

enum Status {
    wasRead =
        0,  // also after a failure that the user has been told of, and when there is no reader for the file
    hasNoData = 1,
    isInvalid = 2,
    hasSplines = 4  // read, and worth a look
};

struct State {
    /// A square with room for the last pattern that was read. The quilting interface places it there.
    ImportExportHolder::RvBorder outputBox;
    /// Why the last file was refused, for those who import silently. Empty when it was not.
    std::string refusal;
};
inline State state;

/// Fills the shared holder and the notice of the design in hand with a file, which its extension tells apart.
/// Unless `silent`, the user is told what went wrong.
Status importPatternFile(const std::string& path, bool silent);

}  // namespace Import
