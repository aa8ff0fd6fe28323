// Record mode: the quilter leads the machine by hand, and its path becomes a pattern.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <vector>

namespace modDraw {

struct State {
    std::vector<MyPoint> recordPoints;  // in inches, with a pen-up point where the recording paused
    std::string savedAs;                // the file that holds all of them
};
inline State state;

/// Stores and draws a place, in inches, while the recording is on. In simulation the sewing screen hands in
/// where the finger is.
void addRecordPoint(MyPoint place);
void addRecordBreak();
/// Makes the recording the flat lines.
void recordToFlatLines();
/// False when the file could not be written, which the quilter is told.
bool writeRecording(const std::string& path);
/// Whether there is a line to save.
bool hasRecording();
/// All of it, on an empty safe area: after the picture has changed its size.
void drawRecording();

}  // namespace modDraw

namespace rvControlPanelProcs {

/// A reply of the controller, in encoder counts.
void recordDraw(int encoderX, int encoderY);
void recordDrawReset();

}  // namespace rvControlPanelProcs

namespace TsUtilities {

/// Has the quilter save the recording, with `prompt` after saying so. True when it was saved; only then is
/// there a file in fileDialogResult.
bool finishRecording(bool prompt);
/// Before the sewing screen closes in record mode: offers to save what is not saved. False to stay.
bool mayLeaveRecording();

}  // namespace TsUtilities
