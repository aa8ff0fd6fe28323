// The heart of a run: streams the move table to the controller, one move a stitch, up to the end of a
// section. sewingRun.h calls it and decides what follows.
#pragma once

#include "sewing/run/stitchPlaces.h"

namespace stitchSupport {

/// Makes the move table from the stitches that are shown.
void prepareForSewing();
void hideFillPicture();

inline constexpr int loopStopped = -1;
inline constexpr int loopFinished = 12345678;

/// Sews from `start` on and ties the section off. Answers the section's last stitch, or one of the two above.
/// `delivery` knows what has been sewn of the section before. After a stop the run is paused at the stitch at
/// which the carriage stands.
int stitchProgLoop(int start, sewingRun::Delivery delivery);

/// Winds up a run that was stopped with the carriage at resumeIndex.
void pauseAtResumeIndex();

/// Shows the numbers of a run that goes on behind so many stitches, and its progress bar.
void initStitchStats(int sewn);
void showStitchStats(int sewn);
void showStitchProgress(int stitch);

}  // namespace stitchSupport

namespace TsUtilities {

/// Has the machine rest, and offers to resume.
void pauseStitchProgram();

/// Where the sewing machine or one of its sensors has stopped the run, says why.
void explainMachineStop();

}  // namespace TsUtilities
