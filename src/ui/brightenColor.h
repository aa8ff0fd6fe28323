// The lighter companion of a colour, for every second stitch and for what is only hinted at.
#pragma once

#include "ui/MyColors.h"

#include <algorithm>

namespace Defines {

/// Never white, which nobody would see.
constexpr int brightenColor(int colour, int amount) {
    const auto lighter = [=](int shift) { return std::min((colour >> shift & 0xFF) + amount, 255); };
    const int result = MyColors::myRGB(lighter(0), lighter(8), lighter(16));
    return result == MyColors::white() ? MyColors::anyGray(240) : result;
}

}  // namespace Defines
