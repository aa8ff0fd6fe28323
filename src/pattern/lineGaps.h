// Makes the flat lines (pattern/Flatten.h) of a slice of the quilt fit to be stored and sewn.
#pragma once

namespace ArrayHandler {

/// Rounds them to thousandths of an inch. Lines that miss each other by 0.2 or less meet halfway.
void mendLineGaps();

}  // namespace ArrayHandler
