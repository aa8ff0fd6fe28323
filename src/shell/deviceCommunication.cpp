/*
 * Decides whether the carriage is driven or simulated and sets the operating mode to match. Both
 * entry points go through driveOrSimulate() and differ only in whether a missing carriage may pass
 * in silence. open() repeats its attempt for as long as offerSimulation() returns true. The file
 * noCarriage.txt carries the permission for silence from one start to the next: choosing
 * simulation when no trouble was reported writes it, and a successful connection deletes it.
 */
#include "shell/deviceCommunication.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/control/handleBars.h"
#include "carriage/control/rvCalibrate.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/firmware/frmFWloader.h"
#include "carriage/link/frmDriverLoad.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/programEnd.h"
#include "core/program/runMode.h"
#include "pattern/files/Encryption.h"

namespace ConfigureSoftware {

namespace {

std::string noCarriageFile() {
    return Defines::installed(R"(supt\auxfiles\noCarriage.txt)");
}

/// True when it is to be tried again.
bool offerSimulation(const std::string& trouble) {
    const int failures = rvCalibrate::notConnectedCount();
    // A count of 0 or 1 does not bring up the driver button, while 2 or -1 does, provided that
    // there is an installer.
    const bool offersDriver = (failures > 1 || failures < 0) && rvCalibrate::hasDriverInstaller();
    const std::string answer = TsUtilities::tsMessageBox(
        "No Carriage",
        (trouble.empty()
             ? "No quilting carriage is plugged in. If you have one, switch it on, plug in its USB "
               "cable and touch 'Retry'."
             : trouble) +
            "\r\n\r\nYou can also go on in Simulation: design, place and sew on the screen, while nothing "
            "moves.",
        std::string(trouble.empty() ? "Simulation,Retry" : "Retry,Simulation") +
            (offersDriver ? ",Load Drivers" : ""));
    if (answer == "Load Drivers") rvCalibrate::showDriverLoad();
    if (answer == "Cancel") rvCalibrate::incrementNotConnectedCount();
    if (answer == "Simulation") {
        rvCalibrate::resetNotConnectedCount();
        if (trouble.empty())
            fileManager::writeTextFile(noCarriageFile(),
                                       "While this file is here, a start without a carriage asks nothing.");
    }
    // Only "Retry" makes open() try again. After any other answer, "Load Drivers" included, the
    // program goes on in simulation.
    return answer == "Retry";
}

bool open(CarriageLink& link, bool mayGoWithout) {
    rvCalibrate::checkDriverLoaded();
    // A restart that has already been requested ends the attempt before the link is opened.
    if (!programEnd::state.restartRequest.empty()) return false;
    while (!link.open()) {
        const std::string trouble = link.whyNotOpen();
        // Silence covers only the case without trouble. A reported trouble is shown even when
        // mayGoWithout is true.
        if ((trouble.empty() && mayGoWithout) || !offerSimulation(trouble)) return false;
    }
    rvCalibrate::resetNotConnectedCount();
    fileManager::deleteFile(noCarriageFile(), true);
    rvUpdate::runFirmwareLoader();
    const std::string warning = link.calibrationWarning();
    if (!warning.empty() && !programEnd::state.shutDownRequested) {
        TsUtilities::tsMessageBox(
            "", "The motors appear to be mis-matched or are not functioning properly:\r\n" + warning, "OK");
    }
    return true;
}

void driveOrSimulate(bool mayGoWithout) {
    CarriageLink* const link = carriageLink::state.link;
    const int mode = runMode::chosen();
    const bool isWanted = link && mode != runMode::simulation && rvCalibrate::usesUsb();
    if (isWanted) Encryption::setOperatingMode(mode);  // or the link would send nothing
    // A link that is already open is used as it is, without another firmware check. If opening
    // fails, the mode that was set just above is turned back to simulation.
    if (!isWanted || !(link->isOpen() || open(*link, mayGoWithout))) {
        if (link) link->close();
        Encryption::setOperatingMode(runMode::simulation);
        rvCalibrate::getConversionFactors();
    }
    handleBars::init();
}

}  // namespace

void openDeviceCommunication() {
    driveOrSimulate(fileManager::fileExists(noCarriageFile()));
}

void reconnect() {
    driveOrSimulate(false);
}

}  // namespace ConfigureSoftware
