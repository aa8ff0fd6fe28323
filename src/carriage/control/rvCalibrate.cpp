/*
 * Finds how many motor counts make an inch, and converts between inches and the counts of motors
 * and encoders. getConversionFactors reads the encoder factors from a file, has the carriage move
 * a fixed number of steps, and looks up the distance it covered in the ranges of the same file.
 * The encoder factors must come first, because that distance is worked out with them. Everything
 * is kept in the shared state, which the conversions read at each call, so places converted before
 * a calibration do not fit afterwards.
 */
#include "carriage/control/rvCalibrate.h"

#include "carriage/control/motors.h"
#include "carriage/link/controllerIdentity.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/axisSigns.h"
#include "machines/SewModelHolder.h"
#include "ui/StopCover.h"

#include <cmath>

using namespace rvControlPanelProcs;
using numbers::toText;
using usbCommands::sendUsbCommand;

std::string MachinePoint::xText() const {
    return toText(numbers::toInt32(x));
}

std::string MachinePoint::yText() const {
    return toText(numbers::toInt32(y));
}

namespace rvCalibrate {

namespace {

float inchesOf(double counts, float ticksPerInch) {
    return ticksPerInch == 0 ? 0 : static_cast<float>(counts / ticksPerInch);
}

std::string readFactorsFile() {
    return fileManager::readTextFile(Defines::getConversionFactorsFile());
}

std::string pairText(MachinePoint point, std::string_view separator) {
    return toText(point.x).append(separator).append(toText(point.y));
}

// Without an answer both places keep their old values. The stop has then been requested and the
// user told, so callers only have to pass the false on.
bool readCounts(MachinePoint& encoders, MachinePoint& itsMotors) {
    const auto counts = motors::readCounts();
    if (!counts) return false;
    encoders = counts->encoders;
    itsMotors = counts->motors;
    return true;
}

// The wait lets the carriage come to rest before the counts are taken. Each retry goes through
// here again and so waits another second.
bool readEndOfMove() {
    motors::settle(1000);
    return readCounts(state.calEncoderEnd, state.calMotorEnd);
}

// An encoder that has not counted may just be late.
bool waitForEncoders() {
    const std::string notes = Defines::installed(R"(supt\auxfiles\conversionFactorRetries.txt)");
    fileManager::writeTextFile(notes, "No retries");
    // At most three more readings, and a single axis at 0 is enough for one. An axis that is still
    // at 0 afterwards does not make this fail: the distance of 0 goes on to
    // computeConversionFactors, which looks for a range that holds it.
    for (int retry = 1; retry <= 3 && (state.calEncoderEnd.x == 0 || state.calEncoderEnd.y == 0); ++retry) {
        const std::string lines[] = {"Retries: " + toText(retry),
                                     "Encoders: " + pairText(state.calEncoderEnd, ","),
                                     "Motors: " + pairText(state.calMotorEnd, ",")};
        // Each retry overwrites the notes, so they show the last one, with the counts that led to
        // it.
        fileManager::writeTextFile(notes, text::join(lines, text::lineEnd));
        if (!readEndOfMove()) return false;
    }
    return true;
}

/// False when Stop was touched, or when the carriage does not answer: the quilter has been told then.
bool makeCalibrationMove() {
    // Released motors let the quilter push the carriage to the center.
    disengageMotors();
    TsUtilities::tsMessageBox("",
                              "Make sure the sewing machine needle is up and,\r\n"
                              "move the carriage to the center of the sewing area.",
                              "OK");
    // Factors of another carriage, or of the simulated one, must not drive this one.
    state.motorTicksPerInchX = state.motorTicksPerInchY = 0;
    // An earlier stop would end this calibration at once. It has to be cleared before
    // engageMotors, which may request a new one.
    stopRequest::state = {};
    // At the start no other window is there to carry Stop, and the splash screen shows only after a while.
    Utils::setSplashStatus("Getting hardware conversion factors");
    // Stands until this method returns, so that Stop can be touched during the whole move and the
    // waits after it.
    const StopCover cover("The carriage makes a short test move",
                          [] { stopRequest::state.stopRequested = true; });
    // Its answer is not needed: when the motors could not take hold, the stop stands, and the
    // check below ends the calibration before anything moves.
    engageMotors();
    sendUsbCommand("SEND");
    if (stopRequest::state.stopRequested) return false;
    sendUsbCommand("SET ORIGIN");
    // Counts from before the origin would turn both axes round.
    if (!readCounts(state.calEncoderStart, state.calMotorStart)) return false;

    // Both axes are sent the same number of steps, so the distance each one covers can be compared
    // with the same ranges.
    std::string steps = xmiUtils::getTag(readFactorsFile(), "STARTSTEPS");
    if (steps.empty()) steps = "800";
    if (cover.wasStopped()) return false;
    sendUsbCommand("MOVE REL", steps, steps, "D", "D");
    sendUsbCommand("SEND");
    // Stop is looked at last, because a touch during the waits must also void the measurement.
    return readEndOfMove() && waitForEncoders() && !cover.wasStopped();
}

void pretendCalibrationMove() {
    Utils::setSplashStatus("Getting simulation conversion factors");
    // End counts that equal the factors make encoderToInches give 1 on each axis, for factors
    // other than 0: 1000 counts at 1000 per inch. The search for the motor then runs as it does
    // with a real carriage.
    state.calMotorStart = state.calEncoderStart = {};
    state.calMotorEnd = {200, 200};
    state.calEncoderEnd = {state.encoderTicksPerInchX, state.encoderTicksPerInchY};
}

// How far the fixed number of steps has carried the carriage tells which motor it has.
void findMotor(std::string_view factors, float distance, float& ticksPerInch, std::string& speedFactor) {
    // Tries RANGE1, RANGE2 and so on; the first gap in the numbers ends the search. Both limits
    // belong to a range, and where two overlap the lower number wins. If RANGE1 went from 0.5 to
    // 0.9 and RANGE2 from 0.95 to 1.1, a distance of 1 would pass over the first and take MOTICS
    // of the second. Without a match the factor is 0, while speedFactor keeps its old text.
    ticksPerInch = 0;
    for (int number = 1; number <= 1000; ++number) {
        const auto range = xmiUtils::viewTag(factors, "RANGE" + toText(number));
        if (range.empty()) return;
        const auto value = [&](std::string_view name) {
            return numbers::toFloat(xmiUtils::viewTag(range, name));
        };
        if (distance < value("MIN") || distance > value("MAX")) continue;
        ticksPerInch = value("MOTICS");
        speedFactor = xmiUtils::getTag(range, "SPEEDFACTOR");
        return;
    }
}

}  // namespace

MachinePoint toMachineUnits(MyPoint inches) {
    return {double{inches.x} * state.motorTicksPerInchX, double{inches.y} * state.motorTicksPerInchY};
}

MyPoint toInches(MachinePoint machineUnits) {
    return {inchesOf(machineUnits.x, state.motorTicksPerInchX),
            inchesOf(machineUnits.y, state.motorTicksPerInchY)};
}

MyPoint encoderToInches(MachinePoint counts) {
    return {inchesOf(counts.x, state.encoderTicksPerInchX), inchesOf(counts.y, state.encoderTicksPerInchY)};
}

// The two kinds of counts are related only through inches. With 1000 encoder counts and 200 motor
// counts to the inch, 2500 counts are 2.5 inches, and so 500 machine units.
MachinePoint encoderToMachineUnits(MachinePoint counts) {
    return toMachineUnits(encoderToInches(counts));
}

bool ensureCalibrated() {
    if (state.motorTicksPerInchX != 0 && state.motorTicksPerInchY != 0 && state.encoderTicksPerInchX != 0 &&
        state.encoderTicksPerInchY != 0)
        return true;
    TsUtilities::tsMessageBox("", "The carriage is not calibrated.\r\nPlease check its motors and reconnect.",
                              "OK");
    return false;
}

bool getConversionFactors() {
    readEncoderFactors();
    resetAxisFactors();
    if (usbLink::isSimulation()) {
        pretendCalibrationMove();
    } else if (!makeCalibrationMove()) {
        // The motor factors are 0 by now if the move was begun, so ensureCalibrated refuses to go
        // on.
        return false;
    }
    computeConversionFactors(state.calEncoderEnd);
    return true;
}

void readEncoderFactors() {
    const std::string factors = readFactorsFile();
    std::string ending = "_" + SewModelHolder::alias();
    // ENCX alone decides for both axes whether the machine has its own factors, so an ENCX entry
    // for a machine needs its ENCY beside it.
    if (xmiUtils::viewTag(factors, "ENCX" + ending).empty()) ending.clear();
    state.encoderTicksPerInchX = numbers::toFloat(xmiUtils::viewTag(factors, "ENCX" + ending));
    state.encoderTicksPerInchY = numbers::toFloat(xmiUtils::viewTag(factors, "ENCY" + ending));
}

void computeConversionFactors(MachinePoint encoderCounts) {
    state.calibrationWarning.clear();
    state.calibrationEncoder = encoderCounts;
    const std::string factors = readFactorsFile();
    const MyPoint moved = encoderToInches(encoderCounts);
    // The ranges hold distances, so the direction in which an encoder counts must not matter.
    findMotor(factors, std::fabs(moved.x), state.motorTicksPerInchX, state.speedFactorX);
    findMotor(factors, std::fabs(moved.y), state.motorTicksPerInchY, state.speedFactorY);
    sendUsbCommand("SPEED FACTOR", state.speedFactorX);
    if (!usbLink::isSimulation()) motors::settle(500);

    // Both axes must have found the same motor. The exact comparison works because both values are
    // read from the same file, not calculated. A mismatch is reported only through the warning:
    // getConversionFactors still answers true, so its caller has to look at the text as well.
    if (state.motorTicksPerInchX != 0 && state.motorTicksPerInchX == state.motorTicksPerInchY) return;
    const std::string lines[] = {
        "Encoders X,Y   " + pairText(encoderCounts, ", "),
        "Motors X,Y       " + pairText(state.calMotorEnd, ", "),
        "Motor TPI X,Y  " + toText(state.motorTicksPerInchX) + ", " + toText(state.motorTicksPerInchY)};
    state.calibrationWarning = text::join(lines, text::lineEnd);
    disengageMotors();
}

void resetAxisFactors() {
    axisSigns::state = {};
}

void readMotorVersion() {
    disengageMotors();
    USBUtils::readMotorInfo();
}

}  // namespace rvCalibrate
