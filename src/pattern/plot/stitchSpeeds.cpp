#include "pattern/plot/stitchSpeeds.h"

#include "core/numbers.h"
#include "geometry/mathBasics.h"
#include "geometry/sewingValues.h"
#include "pattern/speedRamps.h"

#include <algorithm>
#include <cmath>

namespace {

// While speeds are worked out, they are in thousandths of a level.
constexpr int thousandths = 1000;

void stretchShortStitch(PlotLine& stitch) {
    constexpr double shortest = 0.07;
    const double length = stitch.length();
    if (length == 0 || length >= shortest) return;
    stitch.x2 = MyMath::toSingle(stitch.x1 + shortest * (stitch.x2 - stitch.x1) / length);
    stitch.y2 = MyMath::toSingle(stitch.y1 + shortest * (stitch.y2 - stitch.y1) / length);
}

SpeedProfile withinLevels(SpeedProfile profile) {
    profile.minSpeed = std::clamp(profile.minSpeed, 1.0, 1.0 * highestSpeedLevel);
    profile.maxSpeed = std::clamp(profile.maxSpeed, profile.minSpeed, 1.0 * highestSpeedLevel);
    return profile;
}

double angleToSpeed(double angle, const SpeedProfile& profile) {
    if (angle <= profile.angleMin) return profile.minSpeed;
    if (angle >= profile.angleMax) return profile.maxSpeed;
    return profile.minSpeed + (angle - profile.angleMin) * (profile.maxSpeed - profile.minSpeed) /
                                  (profile.angleMax - profile.angleMin);
}

// Each stitch as fast as the corner at its end allows. A section begins with one of the slowest stitches and
// ends with two.
std::vector<int> speedsOfJoints(const SegmentArray& stitches, const SpeedProfile& profile) {
    const int slowest = numbers::toInt32(thousandths * profile.minSpeed);
    std::vector<int> speeds(stitches.lines.size(), slowest);
    for (const Section& section : stitches.info.sections) {
        for (int i = section.first + 1; i < section.Last - 1; ++i) {
            const double angle = jointAngle(stitches.lines[i], stitches.lines[i + 1]);
            speeds[i] = numbers::toInt32(thousandths * angleToSpeed(angle, profile));
        }
    }
    return speeds;
}

// Parts a step of several levels before stitches of one speed.
void softenSpeedSteps(std::span<int> speeds) {
    for (std::size_t i = 1; i + 1 < speeds.size(); ++i) {
        const int step = speeds[i] - speeds[i - 1];
        if (speeds[i] == speeds[i + 1] && std::abs(step) > 1) speeds[i] -= step >> 1;
    }
}

std::vector<int> carriageSpeeds(const SegmentArray& stitches, const SpeedProfile& profile) {
    std::vector<int> speeds = speedsOfJoints(stitches, profile);
    applySpeedRamps(speeds, profile, sewingValues::state.stitchesPerInch());
    for (int& speed : speeds)
        speed = toSpeedLevel(speed / double{thousandths});
    softenSpeedSteps(speeds);
    return speeds;
}

// The sewing machine goes ahead of the carriage while that speeds up, and stays behind it while it slows
// down.
int machineSpeed(std::span<const int> speeds, std::size_t i, const SpeedProfile& profile) {
    const int speed = speeds[i];
    const int next = i + 1 < speeds.size() ? speeds[i + 1] : speed;
    const bool isValley = i > 0 && i + 1 < speeds.size() && speed <= next && speed <= speeds[i - 1];
    if (speed == next || speed == profile.minSpeed || isValley) return speed;
    return toSpeedLevel(next > speed
                            ? std::min(speed + profile.machVsSewOffsetRampOut * 1.0, profile.maxSpeed)
                            : std::max(speed - profile.machVsSewOffsetRampIn * 1.0, profile.minSpeed));
}

void markSectionEnds(std::span<MoveRecord> moves, std::span<const Section> sections) {
    for (std::size_t i = 0; i + 1 < sections.size(); ++i) {
        MoveRecord& move = moves[sections[i].Last];
        move.carriageSpeed = -move.carriageSpeed;
        move.machineSpeed = -move.machineSpeed;
    }
}

// The machine rests at the slowest stitches.
void markDwells(std::span<MoveRecord> moves, const SpeedProfile& profile) {
    for (MoveRecord& move : moves) {
        if (move.carriageSpeed == profile.minSpeed) move.machineSpeed = dwellMark;
    }
}

void setOneSpeed(std::span<MoveRecord> moves, int speed) {
    for (MoveRecord& move : moves)
        move.carriageSpeed = move.machineSpeed = speed;
}

}  // namespace

double jointAngle(const PlotLine& stitch, const PlotLine& next) {
    const double inX = double{stitch.x2} - stitch.x1;
    const double inY = double{stitch.y2} - stitch.y1;
    const double outX = double{next.x2} - next.x1;
    const double outY = double{next.y2} - next.y1;
    const double turn = std::atan2(std::fabs(inX * outY - inY * outX), inX * outX + inY * outY);
    return 180 - turn * 180 / MyMath::pi;
}

int toSpeedLevel(double speed) {
    return std::clamp(numbers::toInt32(speed), 1, highestSpeedLevel);
}

void stretchShortStitches(SegmentArray& stitches) {
    for (const Section& section : stitches.info.sections) {
        if (section.Last > 0) stretchShortStitch(stitches.lines[section.Last]);
    }
}

void setSpeedNew(std::span<MoveRecord> moves, SegmentArray& stitches, const SpeedProfile& profile) {
    if (profile.rampLengthIn < 0) {
        setOneSpeed(moves, toSpeedLevel(-4 * profile.rampLengthIn));
        return;
    }
    const SpeedProfile limits = withinLevels(profile);
    const std::vector<int> speeds = carriageSpeeds(stitches, limits);
    for (std::size_t i = 0; i < moves.size(); ++i) {
        moves[i].carriageSpeed = speeds[i];
        moves[i].machineSpeed = machineSpeed(speeds, i, limits);
    }
    markSectionEnds(moves, stitches.info.sections);
    if (profile.dwell != 0) markDwells(moves, limits);
    stretchShortStitches(stitches);
}
