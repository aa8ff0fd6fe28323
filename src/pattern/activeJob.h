// What kind of job the sewing screen was opened for. Whoever opens it says so here; loading, placing and
// drawing a pattern go by it.
#pragma once

namespace activeJob {

inline constexpr int virtualLongarm = 3;
inline constexpr int ruler = 5;
inline constexpr int safeAreaSetup = 9;
inline constexpr int placedBorders = 10;
inline constexpr int zonedTopBorder = 13;
inline constexpr int zonedBottomBorder = 14;
inline constexpr int placementScreen = 17;  // already placed when it is handed over

struct State {
    int activeJobType = 0;
    bool placementPerformed = false;  // since the pattern was chosen
};
inline State state;

}  // namespace activeJob

namespace TsUtilities {

inline void setPlacementPerformed(bool isPerformed) {
    activeJob::state.placementPerformed = isPerformed;
}

inline bool isBorderZoneJob() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::zonedTopBorder || job == activeJob::zonedBottomBorder;
}

}  // namespace TsUtilities
