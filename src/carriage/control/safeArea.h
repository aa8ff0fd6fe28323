// The safe area: the rectangle in which the carriage may sew, from (0, 0) to the width and the height in
// geometry/points/sewingValues.h. The quilter sets it with the carriage, in simulation on the keypad.
#pragma once

#include <string>
#include <string_view>

namespace safeArea {

struct State {
    bool zoningUnderWay = false;            // the zones at work hold the area fast
    bool sizePromptPending = false;         // in simulation the next set-up asks for the size
    bool queryPending = false;              // a pattern was placed: it may be time for another area
    bool zoneSafeAreaResetPending = false;  // the zone manager has asked for the set-up
    bool wasQueried = false;                // the quilter has just been asked
    std::string cornersTakenAt;             // names the origin of all places; empty until a carriage gave one
    bool hasEndedPlacement = false;         // a job came placed from another origin, and was given back
};
inline State state;

}  // namespace safeArea

namespace TsUtilities {

/// True when the carriage is to be driven and its link is lost; the quilter has been told then.
bool lacksCarriage();

/// Whether it is large enough to sew in, and a real carriage has been shown both corners since its origin
/// last moved. The file keeps only the size: every start calibrates, and so asks for the corners.
bool isSafeAreaSet();

/// "INIT" takes the size from its file, which is made when it is missing; "SAVE" writes it.
void readWriteSafeArea(std::string_view command);
void createSafeAreaFile();

/// Lets the quilter set the safe area, unless zones are being sewn.
void startSafeAreaSetup();

/// Before a job: whether there is an area to sew in. The quilter may set it here, and is told when there is
/// none.
bool ensureSafeArea();
/// On the way back home, once after each placement: asks whether to set another area.
void querySafeArea();

// The wizard for edge-to-edge quilts asks for either size alone.
void enterSafeAreaWidth();
void enterSafeAreaHeight();

}  // namespace TsUtilities

namespace rvCalibrate {

// What stands for the two corners in simulation: both ask on the keypad while that is pending, else the size
// stays as it is in its file. Closing the first keypad ends that.
void askQuiltWidth();
void askQuiltHeight();

/// Rounds the size to a thousandth of an inch, and has everybody use it. The user is told when it holds for
/// this run only.
void saveSafeArea();

}  // namespace rvCalibrate
