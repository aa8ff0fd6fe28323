// How fast the attached sewing machine may be driven, as the speeds of a pattern's stitches are computed from
// it. SewingProcess::loadSpeedProfile fills it in before every run; the files it comes from are no concern of
// this floor. All speeds are levels, from 1 to highestSpeedLevel.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

inline constexpr int highestSpeedLevel = 52;

/// The chosen speed level. Angles are those between two stitches, in degrees: 180 goes straight on.
struct SpeedProfile {
    double minSpeed = 3;
    double maxSpeed = 18;
    double angleMin = 90;   // so sharp a corner, or a sharper one, is taken at minSpeed
    double angleMax = 170;  // so flat a corner, or a flatter one, is taken at maxSpeed

    // Over how many inches the carriage slows down from maxSpeed to minSpeed, and speeds up again. A negative
    // length in asks for one speed throughout, of four levels an inch.
    double rampLengthIn = 0.5;
    double rampLengthOut = 0.5;

    // How many levels the sewing machine stays below the carriage while that slows down, and goes ahead of it
    // while it speeds up.
    int machVsSewOffsetRampIn = 0;
    int machVsSewOffsetRampOut = 0;

    int dwell = 0;               // milliseconds to rest at the slowest stitches; 0 is no rest
    std::string waitMode = "0";  // "0" switches the controller's wait mode off, anything else on
};

/// The speeds of one part of a stitch.
struct StepSpeeds {
    std::uint8_t carriage = 0;
    std::uint8_t sewingMachine = 0;

    bool operator==(const StepSpeeds&) const = default;
};

/// The speeds of machines that want each stitch in one or more steps with speeds of their own.
class SpeedSource {
  public:
    virtual ~SpeedSource() = default;

    /// Whether the selected machine is one of them. If not, the profile above is all there is to know.
    virtual bool isSmoothing() const = 0;

    /// Reads the chosen speed level. Comes first; everything below is about that level.
    virtual void init() = 0;

    virtual int minSpeed() const = 0;
    virtual int getSpeed(float angle) const = 0;

    /// The lower and the upper limit, "90,170".
    virtual std::string getAngles() const = 0;
    virtual std::string getSpeedLimits() const = 0;

    virtual int stepsPerStitch() const = 0;

    /// From one speed a stitch, negative where a section ends, to the speeds along the ramps: those of the
    /// first stitch's steps, then those of the second one's, and so on.
    virtual std::vector<StepSpeeds> applyRamps(std::span<const int> roughSpeeds,
                                               int stitchesPerInch) const = 0;

    /// The controller's command text for a stitch, from one point to the other in machine units, with the
    /// speeds of its steps.
    virtual std::string getSmoothing(int x1, int y1, int x2, int y2,
                                     std::span<const StepSpeeds> steps) const = 0;
};

namespace speedSource {

struct State {
    SpeedProfile profile;
    SpeedSource* smoothing = nullptr;  // none until a profile was loaded
};
inline State state;

}  // namespace speedSource
