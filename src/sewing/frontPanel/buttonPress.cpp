/*
 * Carries a press on the front panel from the finger to the command behind it. doButtonPress takes
 * the button from the current screen and hands it to runButton, which shows the screens before and
 * after; doButtonCommand finds the word in a table and runs it. A stop skips runButton and goes to
 * doButtonCommand at once. The answer travels through answerOfCommand, which a command sets by
 * answerWith; an empty one keeps the following screen from being shown.
 */
#include "sewing/frontPanel/buttonPress.h"

#include "carriage/control/motors.h"
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/SewingView.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/program/Debug.h"
#include "online/analytics/Analytics.h"
#include "pattern/activeJob.h"
#include "platform/clock.h"
#include "platform/sound.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/zones/zoneDialogs.h"

#include <QScopedValueRollback>

#include <utility>

using fpManager::state;
using frontPanel::Command;
using frontPanel::findCommand;

namespace {

// Stands in postScreen where a screen's name would, but is not shown as one: it has runButton
// treat the pattern as not placed while the command runs.
constexpr std::string_view placeAnew = "CALCPLACE";

std::string answerOfCommand;

bool isStop(std::string_view word) {
    const Command* command = findCommand(word);
    return command != nullptr && command->isStop;
}

// An idleLockTime of 0 turns the lock off.
bool isLockedOut() {
    return state.idleLockTime > 0 && state.uiTimeoutWatch.getElapsedTime() > state.idleLockTime;
}

void noteBackScreen() {
    state.backScreen = fpManager::currentPanel().tag == "placement" ? "Placement" : state.currentScreen;
}

// A command that had nothing to do, or was given up, must not leave a Stop that stops nothing.
void takeIdleStopAway() {
    if (isStop(fpManager::currentPanel().button(0).command) && !RecordState::state.recordOn)
        TsUtilities::showFrontPanel("BACK");
}

std::string runButton(const TsFrontPanel::Button& button) {
    // When locked out, doButtonCommand drops the command, and the screen would have changed for
    // nothing.
    if (!button.preScreen.empty() && !isLockedOut()) TsUtilities::showFrontPanel(button.preScreen);
    const bool placesAnew =
        button.postScreen == placeAnew && PlacementManager::state.fabricCompensationBorder.empty();
    // Remembers whether there was a placement to give back. If there was none, isPlaced stays as
    // the command leaves it.
    const bool wasPlaced = placesAnew && std::exchange(PlacementManager::state.isPlaced, false);
    std::string result = TsUtilities::doButtonCommand(button.command);
    // A point that was refused leaves the pattern where it lay.
    if (wasPlaced) PlacementManager::state.isPlaced = true;
    if (!result.empty() && !button.postScreen.empty() && button.postScreen != placeAnew)
        TsUtilities::showFrontPanel(button.postScreen);
    return result;
}

}  // namespace

namespace frontPanel {

const Command* findCommand(std::string_view word) {
    // Built at the first call and kept from then on, so the pointers handed out stay valid.
    static const Commands commands = [] {
        Commands all;
        for (const auto add : {addPlacingCommands, addZoneCommands, addLongarmCommands, addSewingCommands,
                               addMeasuringCommands, addRecordCommands, addToolBoxCommand})
            add(all);
        return all;
    }();
    const auto found = commands.find(word);
    return found != commands.end() ? &found->second : nullptr;
}

void answerWith(std::string result) {
    answerOfCommand = std::move(result);
}

}  // namespace frontPanel

namespace TsUtilities {

std::string doButtonPress(int index) {
    // A copy, as the command may have all screens read anew.
    const TsFrontPanel::Button button = fpManager::currentPanel().button(index);
    const bool stops = isStop(button.command);
    if (!fpManager::isOffered(index) || (isButtonActionRunning() && !stops)) return {};
    // A count and not a flag, since a stop may come while another press is at work: 1 goes to 2
    // and back to 1. The rollback restores it on every way out, a throw included.
    const QScopedValueRollback atWork(state.pressesAtWork, state.pressesAtWork + 1);
    state.currentButtonIndex = index;

    // Nothing comes between the finger and a stop, not even the click.
    std::string result = stops ? doButtonCommand(button.command) : std::string();
    platform::playSound(Defines::installed(R"(supt\resources\click.wav)"));
    Analytics::add("QIBUTTON:" + button.command);
    if (stops) return result;

    if (!usbLink::isSimulation()) platform::sleep(300);  // the machine comes to rest after the touch
    motors::takeUpLostLink();
    // Done before the command, which may change the current screen. A button that leads BACK is
    // left out, or backScreen would name the very screen being left.
    if (button.postScreen != "BACK") noteBackScreen();
    // A press that only ends the lockout takes no step, as its command is not run.
    if (!isLockedOut()) fpManager::currentPanel().notePressed(index);
    result = runButton(button);
    takeIdleStopAway();
    refreshButtonStates();
    return result;
}

std::string doButtonCommand(std::string_view word) {
    // Read before the watch is started anew, since that ends the lockout. The first press after
    // the timeout is thus used up by the message, and the next one works; a stop gets through at
    // once.
    const bool isDropped = !isStop(word) && isLockedOut();
    if (isDropped) tsMessageBox("", "The user interface timed out.\r\nPress OK to continue.", "OK");
    state.uiTimeoutWatch.startTimer();
    if (isDropped) return {};

    // A command that says nothing counts as "OK", and so does an empty or unknown word. The
    // rollback gives the outer command its own answer back when one command runs another.
    const QScopedValueRollback<std::string> answer(answerOfCommand, "OK");
    if (const Command* command = findCommand(word)) {
        command->run();
    } else if (!word.empty()) {
        Debug::debugPrint("The front panel has no command '" + std::string(word) + "'.");
    }
    return answerOfCommand;
}

bool isButtonActionRunning() {
    return state.pressesAtWork > 0;
}

std::string confirmPlacementPerformed() {
    // A reference into the shared job, so a "Yes" is kept there and the question is not put again
    // while it stands.
    bool& maySewUnplaced = SewnJob::shared().part.placement.maySewUnplaced;
    if (isPlacementPerformed() || maySewUnplaced) return "Yes";
    if (!zoneDialogs::isAgreed(tsMessageBox("FILE:Placement has not been performed",
                                            "The pattern has not been placed. Do you wish to go on?",
                                            "Yes,No")))
        return "No";
    maySewUnplaced = true;
    return "Yes";
}

}  // namespace TsUtilities
