// Switches the sewing machine and its stitch regulator on, for the sewing run and for sewing by hand. It is
// switched off by usbCommands::sewOff.
#pragma once

#include <string_view>

namespace RecordState {

struct State {
    bool recordOn = false;  // the path of the carriage is being recorded
};
inline State state;

}  // namespace RecordState

namespace RecordFunctions {

struct State {
    /// The machine did not take "SEW ON", and the quilter gave up. The run stops for it and clears it.
    bool sewOnRefused = false;
    bool isSewOnWaiting = false;
    bool wasEverOn = false;
    bool isRegulationOn = false;
};
inline State state;

/// Nothing when it is on already.
void sewOn();
/// What the controller has to say of the last "SEW ON".
void noteSewOnReply(int x, int y);

void stitchRegulationOn();
void stitchRegulationOff();
/// For a controller that was out of reach: what was switched off meanwhile may still be on there.
void switchAllOff();

// Record mode begins and ends.
void initStitchingScreen();
void finishManual();
void refreshRecordButtons();

}  // namespace RecordFunctions

namespace stitchSupport {

/// Tells the machine how many stitches to make to an inch; unless forced, only when that is not the setting.
void setStitchLength(std::string_view value, bool force);

}  // namespace stitchSupport
