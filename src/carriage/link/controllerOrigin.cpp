#include "carriage/link/controllerOrigin.h"

#include "carriage/link/linkState.h"

namespace controllerOrigin {

bool isAtSafeArea() {
    return state.origin == Origin::atSafeArea || usbLink::isSimulation();
}

void noteOriginSet() {
    state.origin = Origin::elsewhere;
    noteCountsSet(0, 0);
}

void noteCountsSet(int x, int y) {
    state.sentToX = x;
    state.sentToY = y;
    state.mayBeAtZero = x == 0 && y == 0;
}

void noteMove(int x, int y) {
    const bool mayHaveBeen = state.mayBeAtZero;
    noteCountsSet(x, y);
    state.mayBeAtZero = state.mayBeAtZero || mayHaveBeen;
}

void noteMoveBy(int x, int y) {
    noteMove(state.sentToX + x, state.sentToY + y);
}

void noteCountsReported(int x, int y) {
    if (x == 0 && y == 0 && !state.mayBeAtZero) noteRestart();
}

void noteRelease() {
    state.countsAgree = false;
}

void noteRestart() {
    state = {.origin = Origin::elsewhere, .hasRestarted = true};
}

// Counts of 0, 0 could mean either now: in doubt, the corners are asked for.
void noteLinkBroken() {
    state.mayBeAtZero = state.isToldToHold = false;
}

}  // namespace controllerOrigin
