// Makes the carriage slow down before a slow stitch and speed up behind it, instead of changing at once. For
// everything that computes the speeds of a pattern's stitches.
#pragma once

#include "pattern/speedSource.h"

#include <span>

/// The speeds are one a stitch, in thousandths of a level. Where they change faster than the profile's ramps
/// allow, the faster stitch is slowed down.
void applySpeedRamps(std::span<int> speeds, const SpeedProfile& profile, double stitchesPerInch);
