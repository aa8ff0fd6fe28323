// Opens the pattern that was chosen last.
#pragma once

namespace Utils {

/// Shows it as it will be stitched, if it can be read. The user is told when it cannot.
void openPatternForPlacement();

}  // namespace Utils
