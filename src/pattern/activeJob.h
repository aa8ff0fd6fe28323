// What kind of job the sewing screen was opened for. Whoever opens it says so here; loading, placing and
// drawing a pattern go by it.
#pragma once

namespace activeJob {

inline constexpr int singlePattern = 0;
inline constexpr int pantograph = 1;
inline constexpr int quiltLayout = 2;
inline constexpr int virtualLongarm = 3;
inline constexpr int designerPattern = 4;
inline constexpr int ruler = 5;
inline constexpr int recording = 6;
inline constexpr int pantographPattern = 8;  // a whole pantograph as one pattern
inline constexpr int safeAreaSetup = 9;
inline constexpr int placedBorders = 10;
inline constexpr int zoneProject = 12;
inline constexpr int zonedTopBorder = 13;
inline constexpr int zonedBottomBorder = 14;
inline constexpr int placementScreen = 17;  // already placed when it is handed over

struct State {
    int activeJobType = 0;
    // The points by which the quilter has placed the pattern are in force, or the job came placed, or a block
    // corner was put into the middle.
    bool placementPerformed = false;
    bool maySewUnplaced = false;  // he has been asked, and agrees to where it lies
};
inline State state;

}  // namespace activeJob

namespace TsUtilities {

inline void setPlacementPerformed(bool isPerformed) {
    activeJob::state.placementPerformed = isPerformed;
    activeJob::state.maySewUnplaced = false;
}

inline bool isBorderZoneJob() {
    const int job = activeJob::state.activeJobType;
    return job == activeJob::zonedTopBorder || job == activeJob::zonedBottomBorder;
}

}  // namespace TsUtilities
