#include "pattern/plot/stitchSpeeds.h"

#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/stitchCutting.h"
#include "pattern/speedRamps.h"

#include <algorithm>
#include <cmath>

namespace {

// While speeds are worked out, they are in thousandths of a level.
constexpr int thousandths = 1000;

// The stitch may end just on the outline, so its middle tells the side on which it is to stay.
bool crossesOutline(const PlotLine& stitch, MyPoint end) {
    const MyPoint middle = MyMath::averagePoints(stitch.start(), stitch.end());
    return std::ranges::any_of(clippingOutlines, [&](std::span<const MyPoint> outline) {
        return MyMath::pointInPolygon(outline, middle) != MyMath::pointInPolygon(outline, end);
    });
}

void stretchShortStitch(PlotLine& stitch) {
    constexpr double shortest = 0.07;
    const double length = stitch.length();
    if (length == 0 || length >= shortest) return;
    const MyPoint end = MyMath::toPoint(stitch.x1 + shortest * (stitch.x2 - stitch.x1) / length,
                                        stitch.y1 + shortest * (stitch.y2 - stitch.y1) / length);
    // At the edge of the safe area it has to stay short.
    if (sidesLeft({&end, 1}) != 0 || crossesOutline(stitch, end)) return;
    stitch.x2 = end.x;
    stitch.y2 = end.y;
}

SpeedProfile withinLevels(SpeedProfile profile) {
    profile.minSpeed = std::clamp(profile.minSpeed, 1.0, 1.0 * highestSpeedLevel);
    profile.maxSpeed = std::clamp(profile.maxSpeed, profile.minSpeed, 1.0 * highestSpeedLevel);
    return profile;
}

// Speeds by the angle of a corner: from the lowest to the highest between the two limits of the angle.
class AngleToSpeed {
  public:
    explicit AngleToSpeed(const SpeedProfile& profile)
        : lowest(profile.minSpeed), highest(profile.maxSpeed), angleMin(profile.angleMin) {
        constexpr double nearlyNone = 1e-9;
        slope = (highest - lowest) / std::max(profile.angleMax - angleMin, nearlyNone);
    }
    double operator()(double angle) const {
        return std::min(std::max(lowest + (angle - angleMin) * slope, lowest), highest);
    }

  private:
    double lowest, highest, angleMin, slope;
};

// Each stitch as fast as the corner at its end allows. A section begins with one of the slowest stitches and
// ends with two.
std::vector<int> speedsOfJoints(const SegmentArray& stitches, const SpeedProfile& profile) {
    const int slowest = numbers::toInt32(thousandths * profile.minSpeed);
    std::vector<int> speeds(stitches.lines.size(), slowest);
    const AngleToSpeed angleToSpeed(profile);
    for (const Section& section : stitches.info.sections) {
        for (int i = section.first + 1; i < section.Last - 1; ++i) {
            const float angle = jointAngle(stitches.lines[i], stitches.lines[i + 1]);
            speeds[i] = numbers::toInt32(thousandths * angleToSpeed(angle));
        }
    }
    return speeds;
}

// Halves a step of several levels that no other follows; the middle is rounded up.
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
    const double level = speed;
    return toSpeedLevel(next > speed ? std::min(level + profile.machVsSewOffsetRampOut, profile.maxSpeed)
                                     : std::max(level - profile.machVsSewOffsetRampIn, profile.minSpeed));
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

float jointAngle(const PlotLine& stitch, const PlotLine& next) {
    const float inX = stitch.x2 - stitch.x1;
    const float inY = stitch.y2 - stitch.y1;
    const float outX = next.x2 - next.x1;
    const float outY = next.y2 - next.y1;
    const float turn = std::atan2(std::fabs(inX * outY - inY * outX), inX * outX + inY * outY);
    return 180 - turn * static_cast<float>(180 / MyMath::pi);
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
        markSectionEnds(moves, stitches.info.sections);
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
