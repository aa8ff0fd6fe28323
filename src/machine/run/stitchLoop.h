// The heart of a run: streams the move table to the controller, one move a stitch, up to the end of a
// section. sewingRun.h calls it and decides what follows.
#pragma once

namespace stitchSupport {

/// Makes the move table from the stitches that are shown.
void prepareForSewing();
void hideFillPicture();

inline constexpr int loopStopped = -1;
inline constexpr int loopFinished = 12345678;

/// Sews from `start` on and ties the section off. Answers the section's last stitch, or one of the two above.
/// resumeIndex must be the stitch at which the sewing began: after a stop it is looked for from there, and
/// the run is paused.
int stitchProgLoop(int start);

/// Winds up a run that was stopped with the carriage at resumeIndex.
void pauseAtResumeIndex();

/// Shows the numbers and the progress bar of a run that goes on behind so many stitches.
void initStitchStats(int sewn);
void showStitchProgress(int stitch);

}  // namespace stitchSupport

namespace TsUtilities {

/// Has the machine rest, and offers to resume.
void pauseStitchProgram();

/// Where the sewing machine or one of its sensors has stopped the run, says why.
void explainMachineStop();

}  // namespace TsUtilities
