// The ruler of the placement screen, and the way in which the carriage travels to its points. In inches.
#pragma once

#include "carriage/control/moveTo.h"

#include <vector>

namespace brevant::ruler {

struct State {
    /// The rulers that were kept, each with its cross. They last until the program ends.
    std::vector<std::vector<MyPoint>> rulerMarks;
};
inline State state;

/// Steps of a fifth of an inch that speed up to 25 and slow down again, from the start itself to the target.
/// One for a move that is too short for two.
std::vector<moveTo::Step> makeSteps(MyPoint from, MyPoint to);

}  // namespace brevant::ruler
