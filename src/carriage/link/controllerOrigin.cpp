#include "carriage/link/controllerOrigin.h"

#include "carriage/link/linkState.h"

namespace controllerOrigin {

bool isAtSafeArea() {
    return state.origin == Origin::atSafeArea || usbLink::isSimulation();
}

void noteOriginSet() {
    state.origin = Origin::elsewhere;
    state.mayBeAtZero = true;
}

void noteCountsSet(bool areZero) {
    state.mayBeAtZero = areZero;
}

void noteMoveToZero() {
    state.mayBeAtZero = true;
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
