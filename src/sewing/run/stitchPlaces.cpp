/*
 * Answers where the stitches of the move table lie and keeps track of how far the controller has
 * received them. firstPoint and secondPoint give places with block scaling applied, and sending,
 * searching and measuring build on them. Delivery separates what was merely queued from what has
 * gone out, which the stop handling needs to find the carriage again. Stitches are numbered from 1
 * throughout.
 */
#include "sewing/run/stitchPlaces.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/runState.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/axisSigns.h"
#include "pattern/plot/plotObject.h"
#include "platform/clock.h"

#include <algorithm>
#include <cmath>

namespace sewingRun {

namespace {

MachinePoint placeOf(int x, int y, int stitch) {
    const BlockScaling* scaling = plotObject::shared().blockScaling;
    // Only x is scaled. Without a scaling, or with an empty type, the place is as the table has
    // it.
    if (scaling && !scaling->scaleType().empty())
        x = numbers::toInt32(
            scaling->scalePoint(static_cast<float>(x), stitch, rvCalibrate::state.motorTicksPerInchX));
    return {static_cast<double>(x), static_cast<double>(y)};
}

}  // namespace

MachinePoint firstPoint(int stitch) {
    return placeOf(state.moveTable[stitch].x1, state.moveTable[stitch].y1, stitch);
}

MachinePoint secondPoint(int stitch) {
    return placeOf(state.moveTable[stitch].x2, state.moveTable[stitch].y2, stitch);
}

double distance(MachinePoint a, MachinePoint b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

bool endsSection(int stitch) {
    // The sign is a mark, not a direction; whoever needs the speed itself takes std::abs.
    return state.moveTable[stitch].carriageSpeed < 0;
}

bool sendAtOwnSpeed(usbCommands::CommandName command, MachinePoint target, int stitch) {
    const MoveRecord& move = state.moveTable[stitch];
    return carriageMove::sendMove(command, target, stitchSupport::speedCode(std::abs(move.carriageSpeed)),
                                  stitchSupport::speedCode2(std::abs(move.machineSpeed)));
}

std::string shiftedSmoothing(std::string_view steps, int dx, int dy) {
    constexpr int width = 7;
    const auto shifted = [](std::string_view field, int by) {
        return usbCommands::padField(numbers::toText(numbers::toInt(field) + by), width);
    };
    // A step is two fields of 7 characters, x and y, and a rest that is copied unchanged. With dx
    // 40 and an x sign of -1, an x field of 1000 becomes 960. A step shorter than 14 characters is
    // left out.
    std::string result;
    text::forEachPiece(steps, ",", [&](std::string_view step) {
        if (step.size() < 2 * width) return;
        if (!result.empty()) result += ',';
        // These texts go to the controller as they are, so they have the signs of the axes.
        result += shifted(step.substr(0, width), dx * axisSigns::state.motorSignX);
        result += shifted(step.substr(width, width), dy * axisSigns::state.motorSignY);
        result += step.substr(2 * width);
    });
    return result;
}

int nearestStitch(MachinePoint place, int from, int to) {
    // Searches either way, with both ends included: from 200 to 180 it steps by -1 and stops
    // before 179.
    const int step = from <= to ? 1 : -1;
    int nearest = from;
    double least = HUGE_VAL;
    for (int stitch = from; stitch != to + step; stitch += step) {
        const double away = distance(place, firstPoint(stitch));
        // An equal distance does not replace the earlier find, so of several equals the one
        // closest to `from` wins.
        if (away >= least) continue;
        least = away;
        nearest = stitch;
    }
    return nearest;
}

void holdResumeIndex() {
    // The lower bound is applied last, so an empty table gives 1. std::clamp would not allow
    // bounds of 1 and 0.
    state.resumeIndex = std::max(1, std::min(state.resumeIndex, stitchCount()));
}

void lookAround(int stitch) {
    constexpr int simulatedStitchTime = 12;  // about the pace of a real carriage
    if (usbLink::isSimulation()) return platform::sleep(simulatedStitchTime);
    if (stitch % 10 != 0) platform::sleep(0);
    // After each stitch, so that a key pressed during the run is noticed before the next one.
    FTutils::pollKeys();
    if (commandPages::state.pageSent) FTutils::pollPosition();
}

void Delivery::noteSent(int stitch) {
    const auto& pages = commandPages::state;
    // The stitch has gone out if its move was sent directly or nothing is left on the page. After
    // a stop an empty page proves nothing, as its moves may have been dropped.
    if (pages.isMoveSent || (pages.commandPage.empty() && !carriageMove::isStopped())) {
        lastDelivered = stitch;
    } else if (pages.pageSent && !pages.isPageLost) {
        // A page has gone out, but this stitch is still waiting on the next one. If 17 was noted
        // before and 18 is noted now, 17 is the last delivered.
        lastDelivered = lastSent;
    }
    // Has to come last: the branch above needs the previous stitch.
    lastSent = stitch;
}

}  // namespace sewingRun
