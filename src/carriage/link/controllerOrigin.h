// Whether the controller still counts from the upper left corner of the safe area. The link tells what it
// sends and hears; whoever sends the carriage to a place asks.
//
// A controller does not say that it was without power, but its motor counts begin at 0, 0 again, and stay
// there however the carriage is pushed. Those counts give it away, unless they were asked for or a move has
// changed them since. Then the encoders do: the motors no longer hold the carriage, so it has not followed
// (motors::checkForRestart).
#pragma once

namespace controllerOrigin {

enum class Origin {
    atSafeArea,
    atFirstCorner,  // the size, and the way the axes count, come with the second one
    elsewhere,      // after a calibration, a test or a restart
};

struct State {
    Origin origin = Origin::atSafeArea;
    int sentToX = 0, sentToY = 0;  // the motors, in their counts
    bool mayBeAtZero = true;       // they have been there since those were set
    bool hasRestarted = false;     // and has not been given its settings again
    bool isToldToHold = false;     // the carriage, by a command that has reached it through this link
    bool countsAgree = false;      // the motors have held the carriage since they count what its encoders do
};
inline State state;

/// Always in simulation.
bool isAtSafeArea();

void noteOriginSet();
void noteCountsSet(int x, int y);
void noteMove(int x, int y);
void noteMoveBy(int x, int y);
void noteCountsReported(int x, int y);
void noteRelease();
void noteRestart();
void noteLinkBroken();

}  // namespace controllerOrigin
