#include "sewing/run/tieOffs.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/runState.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/usbCommands.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewParameters.h"
#include "pattern/speedSource.h"
#include "platform/clock.h"
#include "sewing/run/stitchPlaces.h"

#include <algorithm>
#include <cmath>
#include <optional>

using namespace rvControlPanelProcs;
using namespace sewingRun;
using MachineUniqueHandler::runScript;
using usbCommands::sendUsbCommand;

namespace stitchSupport {

namespace {

bool mayGoOn() {
    platform::sleep(0);
    return !carriageMove::isStopped() && !RecordFunctions::state.sewOnRefused;
}

bool moveSlowly(MachinePoint place) {
    if (!mayGoOn() || !carriageMove::sendMove("Move Abs Im", place, 'C', 'C')) return false;
    motors::showSimulatedPosition(place);
    return !carriageMove::isStopped();
}

bool tieStitch(MachinePoint place) {
    if (!moveSlowly(place)) return false;
    runScript("TIEOFFSTITCH", true);
    blinkCursor();
    return true;
}

bool sewOnAfter(int milliseconds) {
    motors::settle(milliseconds);
    sendWaitMode();
    runScript("FORCESEWONFLAG2OFF");
    if (!mayGoOn()) return false;
    RecordFunctions::sewOn();
    return true;
}

void prepareStandard(int stitch, TieOff where) {
    bool switchesOn = where == TieOff::start;
    if (!switchesOn) {
        const auto carriage = askMotorPosition();
        if (!carriage) return motors::stopForSilence();
        switchesOn = distance(*carriage, firstPoint(stitch)) <= distance(*carriage, secondPoint(stitch));
    }
    sendUsbCommand("WAIT MODE OFF");
    if (switchesOn && runScript("TIEWITHSEWOFF").empty() && mayGoOn()) {
        RecordFunctions::sewOn();
        sendUsbCommand("SEW SPEED", "3");
        sendUsbCommand("SEND");
        if (runScript("TIEOFFPREP").empty()) motors::settle(500);
    }
    runScript("PRETIEOFFWAIT");
}

bool backAndForth(MachinePoint first, MachinePoint second, int count) {
    for (int i = 0; i <= count; ++i)
        if (!tieStitch(i % 2 == 0 ? first : second)) return false;
    return true;
}

bool standardStart(int stitch, int count) {
    prepareStandard(stitch, TieOff::start);
    const MachinePoint start = firstPoint(stitch);
    if (!backAndForth(start, secondPoint(stitch), count)) return false;
    return count == 0 ? sewOnAfter(500) : moveSlowly(start) && sewOnAfter(250);
}

bool standardEnd(int stitch, int count) {
    prepareStandard(stitch, TieOff::end);
    const MachinePoint end = secondPoint(stitch);
    // A very short stitch would hold nothing: the one before it is taken along, unless a jump lies between.
    const bool isShort =
        distance(firstPoint(stitch), end) <= 0.05 * std::fabs(rvCalibrate::state.motorTicksPerInchX);
    const bool takesTwo = isShort && stitch > 1 && !endsSection(stitch - 1);
    if (!backAndForth(end, firstPoint(takesTwo ? stitch - 1 : stitch), count)) return false;
    if (count % 2 == 1 && !tieStitch(end)) return false;
    sendUsbCommand("SEND");
    usbCommands::sewOff();
    return true;
}

// With the machine off between them: few have a script for it. False when a stop may have kept it away.
bool stitchInPlace() {
    if (runScript("TIEOFFSTITCH", true).empty()) makeTieStitch();
    blinkCursor();
    return mayGoOn();
}

// All of them have to lie on the stitch.
int microParts(int count) {
    return std::max(count, 5);
}

// In parts of the stitch, counted from its start.
bool microStitches(int stitch, int from, int to, int parts) {
    const MachinePoint start = firstPoint(stitch), end = secondPoint(stitch);
    for (int part = from; part <= to; ++part) {
        const double share = static_cast<double>(part) / parts;
        if (!moveSlowly({start.x + (end.x - start.x) * share, start.y + (end.y - start.y) * share}) ||
            !stitchInPlace())
            return false;
    }
    return true;
}

void prepareMicro() {
    sendUsbCommand("WAIT MODE OFF");
    runScript("PRETIEOFFWAIT");
    usbCommands::sewOff();
}

bool microStart(int& stitch, int count) {
    prepareMicro();
    if (!mayGoOn() || (count > 0 && !stitchInPlace())) return false;
    if (!microStitches(stitch, count > 0 ? 1 : 0, count, microParts(count)) ||
        !sewOnAfter(count > 0 ? 0 : 500))
        return false;
    // The last stitch of a section is left to the loop, or the jump behind it would be sewn.
    if (stitch < stitchCount() && !endsSection(stitch)) ++stitch;
    return true;
}

bool microEnd(int stitch, int count) {
    prepareMicro();
    const int parts = microParts(count);
    return microStitches(stitch, parts - count, parts, parts);
}

/// A drive misses a far place by a little. The needle must not go on the rest of the way.
bool goTheRest(const std::optional<MachinePoint>& here, MachinePoint place) {
    const double close = std::fabs(rvCalibrate::state.motorTicksPerInchX) / 100;
    if (!here || distance(*here, place) < close) return here.has_value();
    if (!moveSlowly(place)) return false;
    if (!motors::waitForRest()) motors::stopForSilence();
    return !carriageMove::isStopped();
}

bool makeTieOff(int& stitch, TieOff where, int count) {
    // At the end of a section the carriage is still under way, and the needle must not wait for it to rest.
    const bool isUnderWay = where == TieOff::end && motors::state.motorsEngaged;
    const auto here = isUnderWay ? std::nullopt : engageMotors();
    if (!(isUnderWay ? carriageMove::confirmOrigin() : carriageMove::ensureOrigin())) return false;
    if (where == TieOff::start && !goTheRest(here, firstPoint(stitch))) return false;
    runScript("PRETIEOFFSEND");
    if (SewParameters::shared().tieOffMode == "MICRO")
        return where == TieOff::start ? microStart(stitch, count) : microEnd(stitch, count);
    return where == TieOff::start ? standardStart(stitch, count) : standardEnd(stitch, count);
}

}  // namespace

bool tieOff(int& stitch, TieOff where) {
    const int count = std::max(SewParameters::shared().tieOffs, 0);
    state.tieOffStopRequested = false;
    state.tieOffsRunning = true;
    Debug::debugPrint("## TieOFF ##");
    if (count > 0) TsUtilities::showFrontPanel("Stop Tie Offs.txt");
    const bool isDone = makeTieOff(stitch, where, count);
    if (!isDone) usbCommands::sewOff();
    state.tieOffsRunning = false;
    // The button of that screen stops nothing from here on.
    if (count > 0) TsUtilities::showFrontPanel("Stop.txt");
    return isDone;
}

void requestStopTieOffs() {
    if (!state.tieOffsRunning) return;
    state.tieOffStopRequested = true;
    carriageMove::requestStop();
}

void sendWaitMode() {
    const bool isOff = numbers::toDouble(speedSource::state.profile.waitMode) == 0;
    isOff ? sendUsbCommand("WAIT MODE OFF") : sendUsbCommand("WAIT MODE ON");
}

}  // namespace stitchSupport
