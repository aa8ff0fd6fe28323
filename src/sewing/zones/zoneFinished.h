// From one zone to the next: the marks are stitched, the fabric is moved, and the new zone is loaded to be
// placed on them.
#pragma once

#include <string_view>

namespace zoneFlow {

struct State {
    /// The last zone is sewn and the quilter wants to leave. The sewing screen takes it back and closes.
    bool goHomeRequested = false;
};
inline State state;

}  // namespace zoneFlow

namespace rvControlPanelProcs {

/// Without a word it goes on to the next zone. "BYPASS": the current zone has been chosen in the zone
/// manager, and no marks are made. "OK" and "DONE" are the answers of a step that has been taken already.
void zoneFinished(std::string_view zoneText = {});

}  // namespace rvControlPanelProcs

namespace TsUtilities {

/// Gives a job that has worked in a lower safe area the whole of it again.
void restoreSafeAreaHeight();

}  // namespace TsUtilities
