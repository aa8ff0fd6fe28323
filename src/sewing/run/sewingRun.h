// One sewing run, as the buttons of the front panel start, stop and resume it. Each call returns when the
// run has come to rest: finished, stopped, or paused between two sections. It has shown the screen for that.
// While one is at work, the others do nothing. Where the run stands is in carriage/control/runState.h.
#pragma once

namespace rvControlPanelProcs {

/// Makes the move table and brings the carriage to its first stitch. The caller clears the stop request
/// before, and finds it set when the move was stopped.
void sewingStartPositionFromCarriage();
/// Sews from the first stitch, or that of another piece. After a stopped move it only clears the request.
void startSewing(int stitch = 1);
/// Sews from startIndex on, with the carriage standing there.
void sewThePattern();
/// Goes on after the pause at the end of a section.
void sewNextSection();

void requestStopSewing();
/// Goes on from resumeIndex, with a tie-off unless the carriage was held since Stop was pressed. The caller
/// has cleared the request, and has asked TsUtilities::checkNearTraceStitch.
void resumeSewing();

/// Shows the screen that ends this kind of job, and releases the carriage.
void sewingFinished();

/// The sewing screen is about to close.
void exitFrontPanel();

/// "multi point clear": begins the capture of the placement's points anew.
void initPlacementPoints();

}  // namespace rvControlPanelProcs

namespace stitchSupport {

/// Across the jump behind the stitch startIndex, which becomes the first of the next section. False, and it
/// stays, when the move was stopped.
bool moveToNextSection();

}  // namespace stitchSupport

namespace sewingRun {

/// The work of sewingStartPositionFromCarriage, for a trace that ends with it.
void sewingStartPosition();

/// Adjusting a zone's end points may have led the carriage to any of them, or let go of it: it takes hold of
/// it and returns to the stitch, before the needle moves. False when it was stopped.
bool returnFromEndPoints(int stitch);

}  // namespace sewingRun
