// The speeds of stitches for machines that smooth them: each stitch in one or more steps with speeds of their
// own. For the export of the stitches and the screen that shows the speeds.
#pragma once

#include "pattern/plot/moveTable.h"
#include "pattern/plot/SegmentArray.h"
#include "pattern/speedSource.h"

#include <span>
#include <string>
#include <vector>

struct SmoothedSpeeds {
    std::vector<float> angles;     // at the end of each stitch; 0 for the last one
    std::vector<int> roughSpeeds;  // as the angles allow; negative at the end of a section
    int stepsPerStitch = 1;
    std::vector<StepSpeeds> steps;  // along the ramps

    std::span<const StepSpeeds> stepsOf(std::size_t stitch) const {
        return std::span(steps).subspan(stitch * stepsPerStitch, stepsPerStitch);
    }
};

/// For the speed level that is chosen now. Stretches short stitches at the ends of sections.
SmoothedSpeeds smoothSpeeds(SegmentArray& stitches, SpeedSource& source);

/// Fills in the two speeds of each move, whose places are there already, and the commands.
void setSmoothedMoves(MoveTable& table, const SmoothedSpeeds& speeds, const SpeedSource& source);

/// As SpeedProfilesScreen::setData takes them.
std::string describeSpeeds(const SmoothedSpeeds& speeds, const SpeedSource& source);
