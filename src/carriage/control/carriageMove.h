// The one way to send the carriage somewhere without sewing, for all screens:
//
//     show Stop, whose button calls carriageMove::requestStop();
//     carriageMove::clearStop();
//     if (stitchSupport::moveToPlace({12, 4})) ...
//
// A move handles events, and ends at the step at which it sees the request. It leaves the request standing,
// so that nothing follows it by itself; one that stood before lets no move begin.
#pragma once

#include "carriage/control/moveTo.h"
#include "carriage/control/rvCalibrate.h"
#include "carriage/link/controllerCommands.h"

#include <functional>
#include <string>
#include <string_view>

namespace carriageMove {

struct State {
    /// The rectangles that the quilter wants kept clear while a clipped pattern is sewn, joined by "#".
    std::string clipRegionBoxes;
    bool isMoving = false;
};
inline State state;

void requestStop();
void clearStop();
bool isStopped();

/// Whether places mean anything: the controller counts from the corner of the safe area. If not, the stop is
/// requested, the carriage is released and the quilter is told.
bool ensureOrigin();
/// The same, but asks the controller first whether it has been without power. Without an answer the stop is
/// requested, too.
bool confirmOrigin();

/// Whether the carriage may go there: into the safe area, or a little beyond its edge. If not, the quilter is
/// told and the stop is requested.
bool mayGoTo(MachinePoint target);

/// Sends one move, "Move Abs" or "Move Abs Im", with its two speed characters. False, and nothing is sent,
/// after a stop and where the carriage may not go.
bool sendMove(usbCommands::CommandName command, MachinePoint target, char speed, char secondSpeed);

/// Whether the machine's scripts "MOVETOSTARTPREP" and "MOVETOSTARTPOST" frame a move.
enum class Scripts { without, with };

/// Told each place that the carriage is sent to, in inches: for a screen that has a cursor of its own.
using Watcher = std::function<void(MyPoint)>;

/// The steps from one place to another; none for a move that needs no ramp.
using Ramp = std::vector<moveTo::Step> (*)(MyPoint from, MyPoint to);

/// The bare move. It neither offers to have the machine pushed nor looks at the
/// safe area: service moves may leave that, all others ask mayGoTo() first. False when it was stopped.
bool driveTo(MachinePoint target, Scripts scripts, const Watcher& watcher = {},
             Ramp ramp = moveTo::makeSpeedProfile);

}  // namespace carriageMove

namespace stitchSupport {

/// From wherever the carriage stands. False when the move was stopped or refused; the front panel shows
/// `stopScreen` then, if one is named.
bool moveToStartPosition(MachinePoint target, carriageMove::Scripts scripts,
                         std::string_view stopScreen = {});
/// The same in inches, with the scripts.
bool moveToPlace(MyPoint target, const carriageMove::Watcher& watcher = {});

/// Has the quilter push the machine when the way is long, or leads across a clipping region.
void manualMoveWarning(MachinePoint target);

/// Before a move of so many inches.
void needleCheckBeforeMove(double length = 0);
void ensureNeedleUp();

/// The character for a speed level: "A" to "Z" for 1 to 26, "a" to "z" for 27 to 52.
char speedCode(int level);
/// For the sewing machine's level. With dwell on, it tells only whether the machine rests.
char speedCode2(int level);

}  // namespace stitchSupport
