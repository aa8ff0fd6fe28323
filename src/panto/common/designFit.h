// Holds a design that is being opened against the safe area, and explains what does not fit.
#pragma once

#include "geometry/points/MyPoint.h"

namespace designFit {

/// No quilt is larger, in inches: a file that says so is damaged.
inline constexpr double largestQuilt = 1000;

// False when it does not fit. The quilter has been told then, and may have been in the settings.

/// Only on rails is there a limit: the width of the safe area.
bool checkPantoFits(float quiltWidth);
/// Of a matrix design, whose copies have to fit a zone as well.
bool checkDesignFits(float quiltWidth, MyPoint placedSize);

/// After the settings may have been open: keeps what they ask for only if the designer has to close for it.
void followSettings();
/// Whether the program is to restart, or to go back to its home screen.
bool mustClose();

}  // namespace designFit
