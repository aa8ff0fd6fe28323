// The commands of record mode.
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "io/imports/moduleinterfaces.h"
#include "machines/SewParameters.h"
#include "platform/clock.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/recording.h"
#include "ui/launchers.h"

#include <algorithm>

namespace frontPanel {

namespace {

using TsUtilities::tsMessageBox;
using usbCommands::sendUsbCommand;

// Returns a reference, so assigning to the call sets the shared flag. addRecordPoint reads the
// same flag before it stores a place.
bool& recordOn() {
    return RecordState::state.recordOn;
}

bool sewsWhileRecording() {
    return SewParameters::shared().machineOnOff == "ON";
}

// Brings a stored value into 1 to 10: 0 becomes 1 and 25 becomes 10. The image index and the
// keypad rely on this range.
int regulatorSpeed() {
    return std::clamp(SewParameters::shared().regVal, 1, 10);
}

// The flag falls first, so a reply that still comes in while the commands below are sent adds no
// point. The steps of the page start over only when no line was recorded.
void endRecording() {
    recordOn() = false;
    SewParameters::shared().recordOnOff = "OFF";
    usbCommands::sewOff();
    sendUsbCommand("RECORD OFF");
    sendUsbCommand("SEND");
    if (!modDraw::hasRecording()) restartAllSteps();
    TsUtilities::showFrontPanel("Record.txt");
}

// Each reply is a point of the recording. What is led through a long silence would become a straight line.
void followCarriage() {
    constexpr int betweenPoints = 20, patience = 500;
    if (sewsWhileRecording()) RecordFunctions::sewOn();
    sendUsbCommand("RECORD ON");
    sendUsbCommand("SEND");
    bool isHeard = true;
    // The loop ends on silence, on a requested stop or when sewing is refused. One missed poll is
    // forgiven: a second follows at once, so it takes two in a row, 1000 in all, to count as
    // silence.
    while (isHeard && !carriageMove::isStopped() && !RecordFunctions::state.sewOnRefused) {
        isHeard = rvControlPanelProcs::pollCarriage(patience) || rvControlPanelProcs::pollCarriage(patience);
        FTutils::pollKeys();
        platform::sleep(betweenPoints);
    }
    // Left set, it would end the next recording before its first poll.
    RecordFunctions::state.sewOnRefused = false;
    endRecording();
    if (!isHeard) motors::stopForSilence();
    // The stop has done its work here and must not reach the next movement.
    carriageMove::clearStop();
}

void startRecording() {
    carriageMove::clearStop();
    TsUtilities::showFrontPanel("Record Stop.txt");
    rvControlPanelProcs::disengageMotors();
    // Else the first reply would bring the place at which the carriage was last asked for.
    if (!rvControlPanelProcs::locateNeedle()) return TsUtilities::showFrontPanel("Record.txt");
    // From another origin, what is added would not lie where it belongs.
    if (modDraw::hasRecording() && !(motors::checkForRestart() && carriageMove::ensureOrigin()))
        return TsUtilities::showFrontPanel("Record.txt");
    // The break goes in before the flag is raised, so the first new point is not joined to the end
    // of the earlier recording.
    modDraw::addRecordBreak();
    recordOn() = true;
    SewParameters::shared().recordOnOff = "ON";
    // With a real carriage this returns after the recording has ended. In simulation it is
    // skipped: the flag stays up and the places come from the sewing screen.
    if (!usbLink::isSimulation()) followCarriage();
}

void pauseRecording() {
    // In simulation no loop is waiting for a stop, so the recording is ended directly. Otherwise
    // the request makes followCarriage leave its loop, and that ends the recording.
    if (usbLink::isSimulation()) return endRecording();
    carriageMove::requestStop();
}

void clearRecording() {
    // A new line empties savedAs, so a name there means that the file holds every line and nothing
    // is lost by erasing.
    const bool isUnsaved = modDraw::hasRecording() && modDraw::state.savedAs.empty();
    if (isUnsaved && tsMessageBox("", "Do you wish to erase what you have recorded?", "Yes,No") != "Yes")
        return;
    rvControlPanelProcs::recordDrawReset();
    restartAllSteps();
}

void placeRecording() {
    // A recording that is already saved skips the dialog. Otherwise a successful save fills
    // savedAs, so the line below has a path in both cases.
    if (modDraw::state.savedAs.empty() && !TsUtilities::finishRecording(true)) return;
    fileDialog::state.fileDialogResult = modDraw::state.savedAs;
    answerWith("PLACE RECORDED PATTERN");
}

void editRecording() {
    if (!modDraw::hasRecording()) {
        tsMessageBox("", "There is no pattern.", "OK");
        return;
    }
    if (tsMessageBox("", "This will end your Record session. \r\nDo you wish to proceed?", "Yes,No") != "Yes")
        return;
    const std::string folder = Defines::installed(R"(tmp\)"), path = folder + "tmpRecording.kpf";
    fileManager::createFolder(folder);
    // Nothing is answered when the write fails, so the Record session goes on. writeRecording has
    // told the quilter by then.
    if (!modDraw::writeRecording(path)) return;
    fileDialog::state.fileDialogResult = path;
    answerWith("EDIT RECORDED PATTERN");
}

void switchRegulation() {
    // The value brought into range is stored first, because the call that switches regulation on
    // is given no speed.
    SewParameters::shared().regVal = regulatorSpeed();
    if (RecordFunctions::state.isRegulationOn) return RecordFunctions::stitchRegulationOff();
    RecordFunctions::stitchRegulationOn();
}

void askRegulatorSpeed() {
    const auto speed =
        Utils::askOnKeypad("Regulator Speed", numbers::toText(regulatorSpeed()), "whole", "10", "1");
    // Without an answer from the keypad the speed stays as it was and nothing is saved.
    if (!speed) return;
    SewParameters::shared().regVal = numbers::toInt32(numbers::toDouble(*speed));
    SewParameters::shared().saveRvPreferences("rvPreferences");
    if (RecordFunctions::state.isRegulationOn) RecordFunctions::stitchRegulationOn();
}

}  // namespace

void addRecordCommands(Commands& commands) {
    commands["record start"] = {startRecording};
    commands["record pause"] = {.run = pauseRecording, .isStop = true};
    commands["record clear"] = {clearRecording};
    commands["record save"] = {[] { TsUtilities::finishRecording(false); }};
    commands["record place"] = {placeRecording};
    commands["record edit"] = {editRecording};
    // followCarriage reads this once, at its start, so a change made during a recording counts
    // from the next one.
    commands["record machine"] = {
        .run = [] { SewParameters::shared().machineOnOff = sewsWhileRecording() ? "OFF" : "ON"; },
        .imageIndex = [] { return sewsWhileRecording() ? 1 : 0; }};
    commands["record regulation"] = {
        .run = switchRegulation, .imageIndex = [] { return RecordFunctions::state.isRegulationOn ? 1 : 0; }};
    // Speeds 1 to 10 give images 0 to 9.
    commands["record speed"] = {.run = askRegulatorSpeed, .imageIndex = [] { return regulatorSpeed() - 1; }};
}

}  // namespace frontPanel
