// The two motors of the carriage: they hold and drive it, or let the quilter push it. This is also the only
// way to ask where it is. In simulation it stands at carriagePlace::state.position.
#pragma once

#include "machine/carriage/rvCalibrate.h"

#include <optional>

namespace motors {

struct State {
    bool motorsEngaged = false;
    MachinePoint engagePosition;  // in encoder counts: where the carriage stood before the motors took hold
};
inline State state;

/// Gives the carriage or the sewing machine time to come to rest. A Stop is seen meanwhile. A simulated one
/// needs only a moment.
void settle(int milliseconds);

/// Reads the position until it stays the same: the controller answers while it still works off its moves.
/// False when it has not answered.
bool waitForRest();

/// Finds out whether the controller has been without power, and gives it its settings again if so: its origin
/// is lost then. False when it has not answered.
bool checkForRestart();

/// Requests the stop and says that the carriage does not answer, unless one stands already.
void stopForSilence();

/// Puts a simulated carriage there, and shows it.
void showSimulatedPosition(MachinePoint place);

}  // namespace motors

namespace rvControlPanelProcs {

/// Takes hold of the carriage, and makes the motors count from where the encoders say it is.
/// A released one that does not say where it is stays released, and the stop is requested.
void engageMotors();
/// Only a machine that has its own way of releasing them goes by `modelDisengage`.
void disengageMotors(bool modelDisengage = false);

// When the controller does not answer, the position is the last one that it gave.

/// Where the carriage really is.
MachinePoint getEncoderPosition();
MyPoint getEncoderPositionInInches();
/// The same for a point that is taken with the needle: nothing without an answer, and the quilter is told.
std::optional<MyPoint> locateNeedle();
/// Where it was driven.
MachinePoint getMotorPosition();
/// The same, but nothing without an answer.
std::optional<MachinePoint> askMotorPosition();
void readCarriagePosition();

/// One stitch in place. In simulation the cursor blinks for it, if that is wanted.
void makeSingleStitch(bool blink);
/// The same without cutting the thread. False where the machine has its own way, and after a stop.
bool makeTieStitch();
void blinkCursor();
void beep(int count);

/// On a machine that can, and is set to.
void autoCutThread();

}  // namespace rvControlPanelProcs

namespace rvCalibrate {

/// Sets the counters of the motors to what the encoders say, and answers that position.
MachinePoint setMotorFromEncoder();
/// Motors jerk when they take hold: brings the carriage back to within a hundredth of an inch.
void restoreEngagedPosition();

}  // namespace rvCalibrate

namespace stitchSupport {

inline void refreshCarriagePosition() {
    rvControlPanelProcs::readCarriagePosition();
}

}  // namespace stitchSupport
