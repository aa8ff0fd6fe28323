/*
 * Splits a straight move into steps, each with a place and a speed, and keeps the settings for
 * this in a small tagged text file. makeSpeedProfile works in two passes: the length alone gives
 * the list of speeds, then each speed gets its place between start and target. Both passes read
 * the one shared state, which holds the defaults until readMoveTo or toObject has filled it.
 * Nothing here drives the carriage; the caller gets the steps.
 */
#include "carriage/control/moveTo.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/speedSource.h"

#include <algorithm>
#include <cmath>

namespace moveTo {

namespace {

std::string moveToFilePath() {
    return Defines::installed(R"(supt\auxfiles\moveTo.txt)");
}

// A value outside the bounds is not pulled back to the nearest one: the usual value replaces it,
// just as for text that is no number.
template <typename Number>
Number setting(std::string_view text, std::string_view name, Number usual, double lowest, double highest) {
    const auto tag = xmiUtils::viewTag(text, name);
    const double value = numbers::toDouble(tag);
    if (!numbers::isNumber(tag) || value < lowest || value > highest) return usual;
    return static_cast<Number>(std::is_integral_v<Number> ? numbers::toInt32(value) : value);
}

// The sums are in single precision: how many steps there are depends on it.

std::vector<int> rampUpSpeeds(float moveLength) {
    // Starts at the profile's lowest speed, or at 2 when that is not positive, but not above the
    // full speed. One faster step is added for each rampStepDist that fits into half the move.
    // With start 2, speed step 1, distance 0.1 and a move of 1.05 inches, five fit into 0.525,
    // which gives 2 to 7. The list has at least one entry, which fullSpeedList relies on.
    const int lowest = numbers::toInt16(speedSource::state.profile.minSpeed);
    std::vector<int> speeds{std::min(lowest > 0 ? lowest : 2, state.rampMaxSpeed)};
    for (float sum = state.rampStepDist; sum <= moveLength * 0.5F; sum += state.rampStepDist) {
        const int next = speeds.back() + state.rampSpeedStep;
        // The ramp may end below full speed: from 2 in steps of 5 with a limit of 26 it stops at
        // 22.
        if (next > state.rampMaxSpeed) break;
        speeds.push_back(next);
    }
    return speeds;
}

std::vector<int> fullSpeedList(float moveLength) {
    const std::vector<int> rampUp = rampUpSpeeds(moveLength);
    std::vector<int> speeds = rampUp;
    const auto rampSize = static_cast<float>(rampUp.size());
    // Rounding aside, a ramp that was cut short at half the move fails this test, so cruising
    // steps come only after a ramp that the speed limit ended. With speeds 2, 3, 4 (the limit) and
    // 1.05 inches in steps of 0.1, 11 is more than 6; the ramp covers 0.2, and the ends from 0.3
    // to 0.8 add six steps at 4.
    if (std::ceil(moveLength / state.rampStepDist) > 2 * rampSize) {
        const float covered = state.rampStepDist * (rampSize - 1);
        for (float end = covered + state.rampMaxDist; end <= moveLength - covered; end += state.rampMaxDist)
            speeds.push_back(state.rampMaxSpeed);
    }
    // The way down leaves out the top speed, which the list already has.
    speeds.insert(speeds.end(), rampUp.rbegin() + 1, rampUp.rend());
    return speeds;
}

// A negative count goes backwards, as the ramp at the target needs.
MyPoint along(MyPoint from, MyPoint step, int count) {
    const auto times = static_cast<float>(count);
    return {from.x + times * step.x, from.y + times * step.y};
}

// The ramps are measured from either end; what lies between them is shared out evenly.
std::vector<Step> placeRampPoints(MyPoint from, MyPoint to, float moveLength,
                                  const std::vector<int>& speeds) {
    const float share = state.rampStepDist / moveLength;
    const MyPoint unit{(to.x - from.x) * share, (to.y - from.y) * share};
    const int last = static_cast<int>(speeds.size()) - 1;
    // Equality with the full speed ends a ramp; without cruising steps the comparison with the
    // inner neighbour ends it at the peak.
    const auto isRamp = [&](int i, int inner) {
        return speeds[i] != state.rampMaxSpeed && speeds[i] <= speeds[inner];
    };

    std::vector<Step> steps(speeds.size());
    int front = 0;
    for (; front < last && isRamp(front, front + 1); ++front)
        steps[front].place = along(from, unit, front + 1);
    int back = last;
    steps[back].place = to;
    // The lower bound keeps back - 2 from falling below 0, and keeps places that the front ramp
    // has set.
    while (back - 1 >= std::max(front, 1) && isRamp(back - 1, back - 2)) {
        --back;
        steps[back].place = along(to, unit, back - last);
    }

    // In the example of 2, 3, 4 and 1.05 inches, the front ramp ends at 0.2 and the back one
    // begins at 0.95. The eight steps between are 0.09375 inches each.
    const MyPoint gapStart = along(from, unit, front);
    const auto gapSteps = static_cast<float>(back - front + 1);
    const MyPoint gapStep{(steps[back].place.x - gapStart.x) / gapSteps,
                          (steps[back].place.y - gapStart.y) / gapSteps};
    for (int i = front; i < back; ++i)
        steps[i].place = along(gapStart, gapStep, i - front + 1);
    for (int i = 0; i <= last; ++i)
        steps[i].speed = speeds[i];
    return steps;
}

}  // namespace

void initMoveTo() {
    state = {};
}

std::string toString() {
    using numbers::toText;
    using xmiUtils::makeTag;
    const std::string lines[] = {makeTag(toText(state.rampSpeedStep), "RAMPSPEEDSTEP"),
                                 makeTag(toText(state.rampStepDist), "RAMPSTEPDIST"),
                                 makeTag(toText(state.rampMaxSpeed), "RAMPMAXSPEED"),
                                 makeTag(toText(state.rampMaxDist), "RAMPMAXDIST"),
                                 makeTag(toText(state.needleWarningDist), "NEEDLEWARNDIST"),
                                 makeTag(state.autoPrompt, "AUTOPROMPT"),
                                 makeTag(toText(state.manualDistance), "MANDIST")};
    return text::join(lines, text::lineEnd);
}

void toObject(std::string_view text) {
    // A fresh State, not the current one: a setting that is missing gets the default, not what was
    // read earlier.
    const State usual;
    state.rampSpeedStep = setting(text, "RAMPSPEEDSTEP", usual.rampSpeedStep, 1, highestSpeedLevel);
    state.rampStepDist = setting(text, "RAMPSTEPDIST", usual.rampStepDist, 0.01, 10);
    state.rampMaxSpeed = setting(text, "RAMPMAXSPEED", usual.rampMaxSpeed, 1, highestSpeedLevel);
    state.rampMaxDist = setting(text, "RAMPMAXDIST", usual.rampMaxDist, 0.01, 10);
    state.needleWarningDist = setting(text, "NEEDLEWARNDIST", usual.needleWarningDist, 0, 1000);
    state.autoPrompt = xmiUtils::getTag(text, "AUTOPROMPT");
    state.manualDistance = setting(text, "MANDIST", usual.manualDistance, 0, 1000);
    if (!state.autoPrompt.empty()) return;
    // A file from before there were prompts.
    state.autoPrompt = "Auto";
    state.manualDistance = usual.manualDistance;
    // The other settings are filled in by now, so rewriting keeps them. The next reading finds the
    // prompt and skips this.
    writeMoveTo();
}

void readMoveTo() {
    const std::string text = fileManager::readTextFile(moveToFilePath());
    if (!text.empty()) return toObject(text);
    initMoveTo();
    writeMoveTo();
}

bool writeMoveTo() {
    return fileManager::writeTextFile(moveToFilePath(), toString());
}

std::vector<Step> makeSpeedProfile(MyPoint from, MyPoint to) {
    const auto moveLength = static_cast<float>(std::hypot(double{to.x} - from.x, double{to.y} - from.y));
    // Exactly three ramp steps still count as too short. The negated comparison also turns away a
    // length that is not a number.
    if (!(moveLength > 3 * state.rampStepDist)) return {};
    return placeRampPoints(from, to, moveLength, fullSpeedList(moveLength));
}

}  // namespace moveTo
