// How many counts make an inch. Each axis has two kinds: the encoder's tell where the carriage really is, the
// motor's where it was driven. The first are given in a file, the second are measured when the link opens.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

/// A place in the counts of the motors, the machine units, or where its holder says so, of the encoders.
struct MachinePoint {
    double x = 0;
    double y = 0;

    // As the controller is sent them: whole numbers.
    std::string xText() const;
    std::string yText() const;

    bool operator==(const MachinePoint&) const = default;
};

namespace rvCalibrate {

struct State {
    // Any of them may be negative, and is 0 after a calibration that failed.
    float encoderTicksPerInchX = 1000, encoderTicksPerInchY = 1000;
    float motorTicksPerInchX = 1000, motorTicksPerInchY = 1000;
    std::string speedFactorX, speedFactorY;

    // Before and after the calibration move.
    MachinePoint calEncoderStart, calEncoderEnd;
    MachinePoint calMotorStart, calMotorEnd;
    MachinePoint calibrationEncoder;  // the counts that the factors come from

    std::string calibrationWarning;  // empty while the motors match
};
inline State state;

// With a factor of 0 every place is at 0.
MachinePoint toMachineUnits(MyPoint inches);
MyPoint toInches(MachinePoint machineUnits);
MyPoint encoderToInches(MachinePoint counts);
MachinePoint encoderToMachineUnits(MachinePoint counts);

/// Whether there are factors to move by. The quilter is told when there are none.
bool ensureCalibrated();

/// Has the carriage make a short move and finds the factors from it; in simulation that move is one inch.
/// False, and there are none, when the quilter has stopped it or the carriage has not answered.
bool getConversionFactors();
void readEncoderFactors();
void computeConversionFactors(MachinePoint encoderCounts);

/// Until a bottom corner of the safe area is recorded, every axis counts as it is wired.
void resetAxisFactors();

/// Releases the motors and asks the controller for its version, date and serial number.
void readMotorVersion();

}  // namespace rvCalibrate
