/*
 * Works out speeds in two stages: a rough level for each stitch from the angle at its end, then
 * finer steps that the speed source lays along its ramps. The steps of all stitches lie in one
 * flat vector and are found by stitch number times steps per stitch. The result then fills the
 * move table or is written out as tagged text for the screen. Only the rough speeds carry the
 * minus sign that ends a section, so they are needed to the end.
 */
#include "pattern/plot/smoothedSpeeds.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/stitchSpeeds.h"

#include <cstdint>

namespace {

// The angle of a joint belongs to the stitch before it. The last stitch has no joint behind it and
// keeps the 0 from the vector's construction.
std::vector<float> anglesBetween(std::span<const PlotLine> stitches) {
    std::vector<float> angles(stitches.size());
    for (std::size_t i = 1; i < stitches.size(); ++i)
        angles[i - 1] = jointAngle(stitches[i - 1], stitches[i]);
    return angles;
}

std::vector<int> roughSpeeds(std::span<const float> angles, std::span<const Section> sections,
                             const SpeedSource& source) {
    std::vector<int> speeds;
    speeds.reserve(angles.size());
    for (const float angle : angles)
        speeds.push_back(toSpeedLevel(source.getSpeed(angle)));
    const int slowest = toSpeedLevel(source.minSpeed());
    for (const Section& section : sections) {
        speeds[section.first] = slowest;
        // Set after the first stitch, so that a section of a single stitch still gets the minus
        // sign that marks its end.
        speeds[section.Last] = -slowest;
    }
    return speeds;
}

// A step of 0 is raised to 1, the lowest level, and one above the highest level is lowered to it.
std::uint8_t limited(std::uint8_t speed) {
    return static_cast<std::uint8_t>(toSpeedLevel(speed));
}

// An entry for each stitch, ":" between them.
template <typename Append>
std::string listed(std::string_view tag, std::size_t stitches, Append appendEntry) {
    std::string list;
    for (std::size_t i = 0; i < stitches; ++i) {
        if (i > 0) list += ':';
        appendEntry(list, i);
    }
    return xmiUtils::makeTag(list, tag);
}

// The member pointer chooses which of the two speeds is listed. Commas part the steps and colons
// the stitches: two stitches of two steps each look like 3,4:4,5 inside the tag.
std::string listedSteps(std::string_view tag, const SmoothedSpeeds& speeds, std::uint8_t StepSpeeds::*speed) {
    return listed(tag, speeds.angles.size(), [&](std::string& list, std::size_t i) {
        const auto steps = speeds.stepsOf(i);
        for (std::size_t step = 0; step < steps.size(); ++step) {
            if (step > 0) list += ',';
            numbers::append(list, int{steps[step].*speed});
        }
    });
}

}  // namespace

SmoothedSpeeds smoothSpeeds(SegmentArray& stitches, SpeedSource& source) {
    source.init();
    SmoothedSpeeds speeds;
    speeds.angles = anglesBetween(stitches.lines);
    speeds.roughSpeeds = roughSpeeds(speeds.angles, stitches.info.sections, source);
    speeds.stepsPerStitch = source.stepsPerStitch();
    speeds.steps = source.applyRamps(speeds.roughSpeeds, sewingValues::state.stitchesPerInch());
    for (StepSpeeds& step : speeds.steps)
        step = {limited(step.carriage), limited(step.sewingMachine)};
    // This changes the caller's lines. Stretching keeps a stitch's direction, and the angles
    // depend on direction alone, so those taken above still fit.
    stretchShortStitches(stitches);
    return speeds;
}

// Needs a stitch in the speeds for each move, in the same order, and at least one step per stitch,
// because the last step is read without a check.
void setSmoothedMoves(MoveTable& table, const SmoothedSpeeds& speeds, const SpeedSource& source) {
    table.smoothingCommands.resize(table.moves.size());
    for (std::size_t i = 0; i < table.moves.size(); ++i) {
        MoveRecord& move = table.moves[i];
        const auto steps = speeds.stepsOf(i);
        table.smoothingCommands[i] = source.getSmoothing(move.x1, move.y1, move.x2, move.y2, steps);
        // The steps are unsigned and cannot bear a sign, so it is taken from the rough speed. A
        // last step of 4 at the end of a section becomes a carriage speed of -4, while the machine
        // speed stays positive.
        const bool endsSection = speeds.roughSpeeds[i] < 0;
        move.carriageSpeed = endsSection ? -steps.back().carriage : steps.back().carriage;
        move.machineSpeed = steps.back().sewingMachine;
    }
}

std::string describeSpeeds(const SmoothedSpeeds& speeds, const SpeedSource& source) {
    const auto stitches = speeds.angles.size();
    const auto appendAngle = [&](std::string& list, std::size_t i) {
        numbers::append(list, speeds.angles[i]);
    };
    const auto appendSpeed = [&](std::string& list, std::size_t i) {
        numbers::append(list, speeds.roughSpeeds[i]);
    };
    const std::string lists[] = {listed("ANGLES", stitches, appendAngle),
                                 listed("ROUGH", stitches, appendSpeed),
                                 listedSteps("REFINED", speeds, &StepSpeeds::carriage),
                                 listedSteps("SEWING", speeds, &StepSpeeds::sewingMachine)};
    // The four lists are parted by blanks, but the two limit tags follow directly, without one.
    return text::join(lists, " ") + xmiUtils::makeTag(source.getAngles(), "ANGLELIMITS") +
           xmiUtils::makeTag(source.getSpeedLimits(), "SPEEDLIMITS");
}
