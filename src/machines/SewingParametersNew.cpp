/*
 * Turns the settings of a speed level into a speed for each stitch and into the text for the steps
 * within a stitch. init fills speeds and steps, and the other calculations work from these two.
 * applyRamps makes as many entries per rough speed as there are steps, and getSmoothing spreads
 * the positions between two points over the entries it is given.
 */
#include "machines/SewingParametersNew.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "machines/axisSigns.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/sewModelFiles.h"
#include "machines/SewParameters.h"
#include "pattern/speedRamps.h"

#include <algorithm>
#include <cstdlib>

namespace {

// What stands for speeds that the file lacks: those at which the machine sews without smoothing.
SpeedProfile usualSpeeds(std::string_view level) {
    SpeedProfile speeds;
    SewingProcess::readSpeedProfile(level, speeds);
    // readSpeedProfile can leave a negative length, its mark for one speed throughout. Here that
    // becomes 0.
    speeds.rampLengthIn = std::max(speeds.rampLengthIn, 0.0);
    return speeds;
}

std::string usualSection(std::string_view level, std::string_view name) {
    const auto speeds = usualSpeeds(level);
    const std::pair<std::string_view, double> values[] = {
        {"SPEEDMIN", speeds.minSpeed},
        {"SPEEDMAX", speeds.maxSpeed},
        {"ANGLEMIN", speeds.angleMin},
        {"ANGLEMAX", speeds.angleMax},
        {"RAMPIN", speeds.rampLengthIn},
        {"RAMPOUT", speeds.rampLengthOut},
        {"SUBSTEPS", 1},
    };
    // Begins with a line end so that the first element stands on a line of its own below the
    // opening tag.
    std::string lines(text::lineEnd);
    for (const auto& [element, value] : values)
        lines.append("  ").append(xmiUtils::makeTag(numbers::toText(value), element)).append(text::lineEnd);
    return xmiUtils::makeTag(lines, name);
}

std::string readFile() {
    const auto path = SewingProcess::machineParametersNewPath();
    auto text = fileManager::readTextFile(path);
    // A file that holds nothing but blanks is treated like a missing one and filled with the usual
    // speeds of all three levels.
    if (!text::trim(text).empty()) return text;
    text = text::join(
        std::vector{usualSection("Fast", "High"), usualSection("Med", "Med"), usualSection("Slow", "Low")},
        text::lineEnd);
    // The result of the write is not needed: the text just built serves this load either way, and
    // if the file stays blank, the next load tries again.
    fileManager::writeTextFile(path, text);
    return text;
}

std::string pair(double lower, double upper) {
    return numbers::toText(lower) + "," + numbers::toText(upper);
}

// Part of the way from one value to the other.
int between(int from, int to, int part, int parts) {
    // Calculating in double keeps the difference and the product from overflowing an int. The
    // callers here stop before part reaches parts, so the end value itself is left out: from 0 to
    // 100 in 4 parts gives 0, 25, 50 and 75.
    return numbers::toInt32(from + (static_cast<double>(to) - from) * part / parts);
}

}  // namespace

bool SewingParametersNew::isSmoothing() const {
    return MachineUniqueHandler::runScript("SMOOTHING") == "ON";
}

void SewingParametersNew::init() {
    init(SewParameters::shared().speedSelect);
}

void SewingParametersNew::init(std::string_view level) {
    // An empty level leaves the speeds and steps as they were before the call.
    if (level.empty()) return;
    const auto text = readFile();
    const auto section = SewingProcess::speedSection(text, level);
    // The usual speeds go in first because the readers below leave a value alone when its element
    // holds no number. A file with gaps is thus completed from them.
    speeds = usualSpeeds(level);
    SewingProcess::readSpeedLimits(section, "SPEEDMIN", "SPEEDMAX", speeds);
    SewingProcess::readNumber(section, "ANGLEMIN", speeds.angleMin);
    SewingProcess::readNumber(section, "ANGLEMAX", speeds.angleMax);
    SewingProcess::readNumber(section, "RAMPIN", speeds.rampLengthIn);
    SewingProcess::readNumber(section, "RAMPOUT", speeds.rampLengthOut);
    speeds.rampLengthIn = std::max(speeds.rampLengthIn, 0.0);
    speeds.rampLengthOut = std::max(speeds.rampLengthOut, 0.0);
    constexpr int mostSteps = 10;
    // At least one step is needed, or applyRamps would return no entries for its stitches.
    steps = std::clamp(numbers::toInt(xmiUtils::viewTag(section, "SUBSTEPS")), 1, mostSteps);
}

int SewingParametersNew::minSpeed() const {
    return numbers::toInt32(speeds.minSpeed);
}

int SewingParametersNew::getSpeed(float angle) const {
    if (angle < speeds.angleMin) return minSpeed();
    if (angle >= speeds.angleMax) return numbers::toInt32(speeds.maxSpeed);
    // Between the two angles the speed changes in a straight line: with angles 10 and 50 and
    // speeds 4 and 20, an angle of 30 gives part 0.5 and speed 12. If angleMax is not above
    // angleMin, one of the two tests before has already returned, so there is no division by zero.
    const double part = (angle - speeds.angleMin) / (speeds.angleMax - speeds.angleMin);
    return numbers::toInt32(speeds.minSpeed + part * (speeds.maxSpeed - speeds.minSpeed));
}

std::string SewingParametersNew::getAngles() const {
    return pair(speeds.angleMin, speeds.angleMax);
}
std::string SewingParametersNew::getSpeedLimits() const {
    return pair(speeds.minSpeed, speeds.maxSpeed);
}

std::vector<StepSpeeds> SewingParametersNew::applyRamps(std::span<const int> roughSpeeds,
                                                        int stitchesPerInch) const {
    std::vector<int> levels;
    levels.reserve(roughSpeeds.size());
    // A negative sign only marks the end of a section. It is dropped here and looked up again in
    // roughSpeeds below. The levels are held in thousandths, which leaves the ramps room for
    // fractions of a level: -12 becomes 12000.
    for (const int speed : roughSpeeds)
        levels.push_back(1000 * std::min(std::abs(speed), highestSpeedLevel));
    applySpeedRamps(levels, speeds, stitchesPerInch);

    std::vector<StepSpeeds> result;
    result.reserve(levels.size() * steps);
    for (std::size_t i = 0; i < levels.size(); ++i) {
        // Within a stitch the speed is on its way to that of the next one.
        const bool endsSection = roughSpeeds[i] < 0 || i + 1 == levels.size();
        // The last stitch of a section has nothing to move towards and keeps its level in all
        // steps. Otherwise, levels 10000 and 14000 with 4 steps give 10, 11, 12 and 13, and the
        // next stitch begins at 14.
        const int next = endsSection ? levels[i] : levels[i + 1];
        for (int step = 0; step < steps; ++step) {
            const int level = numbers::toInt32(between(levels[i], next, step, steps) / 1000.0);
            result.push_back({static_cast<std::uint8_t>(level), static_cast<std::uint8_t>(level)});
        }
    }
    return result;
}

// Each step becomes x and y, padded with blanks, and the two speeds as two hexadecimal digits
// each, so that a speed of 20 is written as 14. The first point is included and the second is not:
// x from 0 to 12 in 3 steps gives 0, 4 and 8. Without step speeds the text is empty.
std::string SewingParametersNew::getSmoothing(int x1, int y1, int x2, int y2,
                                              std::span<const StepSpeeds> stepSpeeds) const {
    const auto& signs = axisSigns::state;
    const auto count = static_cast<int>(stepSpeeds.size());
    std::string text;
    for (int step = 0; step < count; ++step) {
        // The sign is applied after the position between the points is found, so the points have
        // to be passed in unturned.
        const int x = signs.motorSignX * between(x1, x2, step, count);
        const int y = signs.motorSignY * between(y1, y2, step, count);
        if (step > 0) text += ',';
        text.append(Utils::padString(numbers::toText(x), 7, 0, " "))
            .append(Utils::padString(numbers::toText(y), 7, 0, " "))
            .append(Utils::toHexPadded(stepSpeeds[step].carriage, 2))
            .append(Utils::toHexPadded(stepSpeeds[step].sewingMachine, 2));
    }
    return text;
}
