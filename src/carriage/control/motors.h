// The two motors of the carriage: they hold and drive it, or let the quilter push it. This is also the only
// way to ask where it is. In simulation it stands at carriagePlace::state.position.
#pragma once

#include "carriage/control/rvCalibrate.h"

#include <optional>
#include <string>

namespace motors {

struct State {
    bool motorsEngaged = false;
    MachinePoint engagePosition;  // in encoder counts: where the carriage stood before the motors took hold
};
inline State state;

/// For a touch that needs the carriage, after its cable was out and the quilter chose to go on: opens it
/// again if the cable is back. Reconnect on the home screen would calibrate anew, and what is placed or
/// paused would be lost.
void takeUpLostLink();

/// Gives the carriage or the sewing machine time to come to rest. A Stop is seen meanwhile. A simulated one
/// needs only a moment.
void settle(int milliseconds);

/// Reads the position until it stays the same: the controller answers while it still works off its moves.
/// False when it has not answered.
bool waitForRest();

/// Finds out whether the controller has been without power, and gives it its settings again if so: its origin
/// is lost then. False when it has not answered.
bool checkForRestart();

/// Requests the stop and says what the carriage does not tell, unless a stop stands already.
void stopForSilence(const std::string& what = "where it is");

/// Where both counters stand, for a measurement. Without an answer the stop is requested, and the user told.
struct Counts {
    MachinePoint motors, encoders;
};
std::optional<Counts> readCounts();

/// Puts a simulated carriage there, and shows it.
void showSimulatedPosition(MachinePoint place);

}  // namespace motors

namespace rvControlPanelProcs {

/// Takes hold of the carriage, and makes the motors count from where the encoders say it is.
/// When it does not say where it is, or jumps, the stop is requested; a released one stays released. Answers
/// where they hold it, in their counts; nothing after a stop.
std::optional<MachinePoint> engageMotors();
/// Only a machine that has its own way of releasing them goes by `modelDisengage`.
void disengageMotors(bool modelDisengage = false);

// A controller that does not answer is asked again. Then there is no position: the last one may be long past.

/// Where the carriage really is, in encoder counts.
std::optional<MachinePoint> askEncoderPosition();
/// Where it was driven.
std::optional<MachinePoint> askMotorPosition();
/// Where it really is, in inches: for a point that is taken with the needle. Without an answer the quilter is
/// told.
std::optional<MyPoint> locateNeedle();
/// The same for a picture that is soon drawn anew: asks but once, and tells nobody.
std::optional<MyPoint> pollCarriage(int patience = 3000);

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

/// Sets the counters of the motors to what the encoders say. False, and they stay, when that is not known.
bool setMotorFromEncoder();
/// Motors jerk when they take hold: brings the carriage back to within a hundredth of an inch. Answers where
/// it stands then, in encoder counts. Nothing without an answer, or when it has jumped farther than that: the
/// stop is requested, and the quilter told.
std::optional<MachinePoint> restoreEngagedPosition();

}  // namespace rvCalibrate
