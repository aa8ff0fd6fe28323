// Moves the carriage along the pattern without sewing, and brings it back onto the pattern: for the buttons
// of the front panel while a run is prepared or stopped. Locked on means that it stands at the stitch
// resumeIndex. Without stitches, and while a run or another of them is at work, they do nothing.
#pragma once

#include <string>
#include <string_view>

namespace rvControlPanelProcs {

// Locking on

/// Moves to the stitch that begins nearest to the carriage.
void findClosestPoint();
/// Back to resumeIndex. Where no run has stopped at the first stitch, to the end of the pattern when that is
/// nearer.
void moveToLastStitch();
std::string lockOnMessage();

// Slowly, once locked on

enum class Trace { continuous, oneStitch };
void traceForward(Trace how);
void traceBackward(Trace how);

// From resumeIndex to either end at the pattern's own speeds, then back to the first stitch

void traceProgLoop();
void traceProgLoopBackward();

// Nudging

enum class Nudge { left, right, up, down };
void jogCarriage(Nudge direction);
/// Shifts the pattern that is sewn by as much as the carriage was nudged.
void applyNudges();
/// Makes the moves of a paused run anew, by the settings as they are now. What was nudged stays so.
void renewSpeeds();

// The picture

/// Draws what is sewn. Mode 1 and -1: from the start to the stitch; -2: from the end down to it; 0: nothing;
/// any other: that stitch alone.
void plotToIndex(int index, int mode);
void prepareTracePicture();

}  // namespace rvControlPanelProcs

namespace TsUtilities {

/// Whether the carriage is within five stitch lengths of the stitch. When it is not, it is first moved back
/// there, and the screen is shown. False after a stop.
bool checkNearTraceStitch(int index, std::string_view screen);

}  // namespace TsUtilities
