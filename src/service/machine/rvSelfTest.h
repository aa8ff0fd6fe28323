// The moves of the carriage's self test, for frmRvSelfTest. They are service moves: none looks at the safe
// area. Each ends at the next step after a stop request, and leaves the motors released. Distances are motor
// counts unless inches are said.
#pragma once

#include "carriage/control/motors.h"

#include <functional>
#include <optional>

namespace rvSelfTest {

/// Makes the carriage's place the origin, moves 2300 counts along both axes, and tells what motors and
/// encoders have counted; nothing when it was stopped.
std::optional<motors::Counts> motorTest();

/// From where the carriage stands.
void sewTestRectangle();

enum class Course { y, x, perimeter, crissCross };
/// Back and forth across the safe area; a count of 0 goes on until Stop. `onCycle` is told of each one begun.
void runCycles(Course course, int count, const std::function<void(int cycle)>& onCycle);

/// Makes the carriage's place the origin and moves from there, as if it sewed so many stitches an inch.
void runGoMove(MyPoint inches, double stitchesPerInch);

/// False after a stop.
bool rampedLineMove(MachinePoint from, MachinePoint to);

}  // namespace rvSelfTest
