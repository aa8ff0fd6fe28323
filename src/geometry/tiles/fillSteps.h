// Sequences of numbers by which a fill spaces and shifts its lines across its width or height: waves, steps
// that grow or shrink by a factor, and ramps. All are texts, with commas between the numbers.
#pragma once

#include <string>

namespace MyMath {

/// So many samples of the sine or cosine over a number of half waves, both ends included. "1" for fewer than
/// two.
std::string getSineSteps(int periods, int steps);
std::string getCosSteps(int periods, int steps);

/// 1, factor, factor * factor and so on, then ":" and their sum.
std::string getLogScaleSteps(float factor, int steps);

/// Steps that change by the factor up to the middle and back after it, then ":" and their sum. Of an odd
/// number, the one in the middle is a factor further away.
std::string getSymmetricLogScaleSteps(float factor, int steps);

/// Ramps from 1 to -1 and back, one for each period, that share the steps among them. Empty without a period.
std::string getLinearScaleSteps(int periods, int steps);

}  // namespace MyMath
