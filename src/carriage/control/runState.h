// Where the sewing run stands. The run writes it; the placement and the front panel read it, and put it back
// to its beginning when the pattern changes. The request to stop is the link's, for replies raise it too.
#pragma once

#include "carriage/control/rvCalibrate.h"
#include "pattern/plot/moveTable.h"

namespace sewingRun {

enum class RunState { none = 0, ready = 1, finished = 2, betweenSections = 4, stopped = 5, traced = 6 };

/// Stitches are numbered from 1.
struct State {
    MoveTable moveTable;
    RunState runState = RunState::none;
    int startIndex = 1;   // the first stitch that the loop sews next
    int resumeIndex = 1;  // the stitch at which the carriage stands, and from which a run goes on

    /// The motors have held the carriage since Stop was pressed, so the thread needs no new tie-off...
    bool stoppedByStopCommand = false;
    /// ...in the section of this stitch. Up to here the pattern is sewn, where hasSewn().
    int stoppedIndex = 1;
    bool stopInProgress = false;
    bool tieOffsRunning = false;
    bool tieOffStopRequested = false;
    /// The run was stopped at its last stitch, before that was sewn and tied off.
    bool isLastStitchOwed = false;
    /// A run, a trace or a lock-on is at work. Its waits let touches in, which must not start another.
    bool isBusy = false;

    bool lockedOn = false;  // the carriage does stand at resumeIndex

    // In machine units
    int pendingNudgeX = 0, pendingNudgeY = 0;  // it was nudged so far, and the table has not followed yet
    int nudgedX = 0, nudgedY = 0;              // by how much the table has followed in all

    double totalLength = 0;  // of the table, in inches
};
inline State state;

inline int stitchCount() {
    return state.moveTable.count();
}

inline bool hasSewn() {
    const RunState run = state.runState;
    return run == RunState::stopped || run == RunState::betweenSections || run == RunState::finished;
}

/// How far the needle is aligned to the fabric in this run, in inches.
inline MyPoint alignment() {
    return rvCalibrate::toInches({static_cast<double>(state.nudgedX), static_cast<double>(state.nudgedY)});
}

}  // namespace sewingRun
