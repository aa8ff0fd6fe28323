/*
 * Holds one button code between the controller's reply that brings it and the screen's tick that
 * acts on it. init() settles whether the buttons count on this machine; hbarEnable() and
 * hbarDisable() then bracket the time in which a screen listens. In test mode the code is read
 * from a file instead, and changes of the flags are reported in a status file beside it.
 */
#include "carriage/control/handleBars.h"

#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/machineCapabilities.h"
#include "platform/clock.h"

namespace handleBars {

namespace {

Button buttonOf(int code) {
    if (code == 64) return Button::HBARMOUSE;
    if (code == 66) return Button::HBARFORWARD;
    return code == 67 ? Button::HBARBACK : Button::none;
}

bool getMasterEnable() {
    // Outside simulation the firmware's name decides as well, so loadedFirmware has to be known
    // before init() runs.
    return SewModelHolder::handleBars() &&
           (usbLink::isSimulation() || text::startsWithIgnoringCase(state.loadedFirmware, "RV2MAIN"));
}

std::string elementOf(const std::string& file, std::string_view name) {
    return xmiUtils::getTag(fileManager::readTextFile(file), name);
}

void setHbarFilePath() {
    state.buttonFile = elementOf(Defines::installed(R"(supt\auxfiles\handleBarConfig.txt)"), "PATH");
}

void deleteHbarFile() {
    if (state.testMode && !state.buttonFile.empty()) fileManager::deleteFile(state.buttonFile);
}

/// For the developer's program, while that runs.
void writeSimStatus() {
    if (state.buttonFile.empty()) return;
    const std::string folder = fileManager::addBackslash(fileManager::getFolder(state.buttonFile));
    if (elementOf(folder + "simRunning.txt", "SIMHERE").empty()) return;
    const auto line = [](bool flag, std::string_view name) {
        return xmiUtils::makeTag(flag ? "TRUE" : "FALSE", name).append(text::lineEnd);
    };
    fileManager::writeTextFile(folder + "HbarStatus.txt", line(state.masterEnable, "MASTER") +
                                                              line(state.handleBarsON, "ACTIVE") +
                                                              line(state.testMode, "TEST"));
}

}  // namespace

void init() {
    state.masterEnable = getMasterEnable();
    if (!state.masterEnable) return;
    // Comes before writeSimStatus(), which finds its folder by this path and does nothing without
    // one.
    setHbarFilePath();
    state.testMode = state.handleBarsON = false;
    writeSimStatus();
}

void hbarEnable(platform::Timer& timer) {
    if (!state.masterEnable) return;
    state.handleBarsON = true;
    timer.start(250);
    writeSimStatus();
    // Button codes come with the replies, so the first question goes out at once instead of at the
    // first tick, 250 ms later.
    rvControlPanelProcs::pollCarriage();
}

void hbarDisable(platform::Timer& timer) {
    state.handleBarsON = false;
    timer.stop();
    writeSimStatus();
}

void setSelectedButton(int code) {
    // With 66 pending, a 67 is dropped until the screen has cleared the first. A code without a
    // button, such as 65, is not stored at all.
    if (state.selectedButton == 0 && buttonOf(code) != Button::none) state.selectedButton = code;
}

Button whichButton() {
    if (!state.masterEnable || !state.handleBarsON) return Button::none;
    if (state.testMode) {
        if (!fileManager::fileExists(state.buttonFile)) return Button::none;
        state.selectedButton = numbers::toInt(elementOf(state.buttonFile, "BTN"));
        // Deleted once read, or the next tick would take the same press for a new one.
        deleteHbarFile();
    }
    const Button button = buttonOf(state.selectedButton);
    // setSelectedButton() admits known codes only, but the test file may hold any number.
    if (button == Button::none) clearSelectedButton();
    return button;
}

void clearSelectedButton() {
    state.selectedButton = 0;
}

int incrSelection(int maxIndex, int index, int increment) {
    const int next = index + increment;
    // With maxIndex 4, one step on from 4 gives 0 and one step back from 0 gives 4. A longer step
    // is not carried over: 3 + 3 gives 0, too.
    if (next < 0) return maxIndex;
    return next > maxIndex ? 0 : next;
}

void smConnect(std::string_view command) {
    const bool connects = command == "CONNECT";
    if (!connects && command != "DISCONNECT" && command != "HARDDISCONNECT") return;
    connects ? usbCommands::sendUsbCommand("SM ENTER") : usbCommands::sendUsbCommand("SM EXIT");
    // Notes what was last asked for, not an answer from the machine. Any other word has returned
    // above and leaves the flag alone.
    state.smConnectFlag = connects;
}

void enableTestMode() {
    deleteHbarFile();
    state.testMode = true;
    setHbarFilePath();
    writeSimStatus();
}

void disableTestMode() {
    // Before the flag falls, since deleteHbarFile() does nothing outside test mode.
    deleteHbarFile();
    state.testMode = false;
    writeSimStatus();
}

}  // namespace handleBars
