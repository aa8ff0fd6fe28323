// The speeds of machines whose stitches are smoothed: sent in one or more steps, each with its own speeds.
// They come from the machine's "MachineParametersNew.txt".
#pragma once

#include "pattern/speedSource.h"

#include <string>
#include <string_view>

class SewingParametersNew final : public SpeedSource {
  public:
    bool isSmoothing() const override;

    /// Loads the speed level of the sewing settings.
    void init() override;
    /// Loads a speed level, "Fast", "Med" or "Slow"; nothing for an empty one. A missing file is written
    /// first.
    void init(std::string_view level);

    int minSpeed() const override;
    int getSpeed(float angle) const override;
    std::string getAngles() const override;
    std::string getSpeedLimits() const override;

    int stepsPerStitch() const override { return steps; }
    std::vector<StepSpeeds> applyRamps(std::span<const int> roughSpeeds, int stitchesPerInch) const override;
    std::string getSmoothing(int x1, int y1, int x2, int y2,
                             std::span<const StepSpeeds> stepSpeeds) const override;

  private:
    SpeedProfile speeds;
    int steps = 1;
};
