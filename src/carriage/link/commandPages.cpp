#include "carriage/link/commandPages.h"

#include "carriage/link/controllerOrigin.h"
#include "carriage/link/Device.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "machines/SewModelHolder.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace commandPages {

namespace {

using stopRequest::isStopped;

/// Moves and stitches are given up at a stop; all else is sent.
enum class Content { command, motion };

/// Winding up a run sends further commands, which fail as well: the user is told once.
void loseThePage() {
    // The "Sew Off" that a new link begins with: whoever opens that goes on trying.
    if (usbLink::state.isOpening) return;
    const bool isTold = std::exchange(state.isPageLost, true) && isStopped();
    stopRequest::state.stopRequested = true;
    controllerOrigin::noteLinkBroken();
    state.commandPage.clear();
    usbCommands::state.isSewOffOwed = usbCommands::state.sewingOn;
    if (isTold) return;
    // Where the link is back, the needle must not go on in one place while the message stands.
    if (usbLink::state.controllerConnected) usbCommands::sewOff();
    TsUtilities::tsMessageBox("", "USB Cannot Connect.", "OK");
}

/// Nothing may move under a needle that could not be switched off.
bool makeUpForSewOff() {
    if (usbCommands::state.isSewOffOwed) usbCommands::sewOff();
    return !usbCommands::state.isSewOffOwed;
}

/// Whether it has left.
bool ProcessUSB(const std::string& page, Content content) {
    using Outcome = Device::Outcome;
    const usbLink::Exchange exchange;
    if (!makeUpForSewOff()) return false;
    // It may wait for seconds until the controller has room, and Stop is touched meanwhile.
    const auto isWanted = [content] { return content == Content::command || !isStopped(); };
    constexpr int attempts = 3;
    for (int attempt = 0; attempt < attempts && usbLink::hasMotor(); ++attempt) {
        const Outcome outcome = usbLink::state.motorHandle->sendPage(page, state.handshakeInterval, isWanted);
        if (outcome == Outcome::unwanted) return false;
        usbLink::state.controllerConnected = outcome == Outcome::sent;
        if (outcome == Outcome::sent) {
            state.pageSent = true;
            return true;
        }
        if (outcome == Outcome::noCts) break;
        FTutils::FT_Reconnect();
        // Only a page that cannot have left in part is sent again.
        if (outcome != Outcome::noDtr) break;
    }
    usbLink::state.controllerConnected = usbLink::state.controllerConnected && usbLink::hasMotor();
    loseThePage();
    return false;
}

/// A run on a link that is lost must not seem to sew.
bool mayMove() {
    if (isStopped()) return false;
    state.isPageLost = false;
    if (usbLink::hasMotor()) return true;
    if (!usbLink::state.isLost) return false;
    if (!usbLink::state.ignoreReconnect) FTutils::FT_Reconnect();
    if (usbLink::hasMotor())
        state.isPageLost = true;
    else
        loseThePage();
    return false;
}

}  // namespace

void bufferMove(std::string_view codeText) {
    state.pageSent = state.isMoveSent = false;
    if (!mayMove()) return;
    const bool isFull = std::ssize(state.commandPage) + std::ssize(codeText) > state.pageSize;
    // The controllers of these machines take the move that overfills a page along with it.
    const bool appendsFirst = SewModelHolder::usbType() == "BRN";
    if (isFull && !appendsFirst) flush();
    if (!mayMove()) return;
    state.commandPage += codeText;
    if (!isFull || !appendsFirst) return;
    flush();
    state.isMoveSent = state.pageSent;
}

void flush() {
    const std::string page = std::exchange(state.commandPage, {});
    if (!page.empty() && !isStopped()) ProcessUSB(page, Content::motion);
}

void sendAtOnce(std::string_view codeText) {
    flush();
    state.pageSent = false;
    if (usbLink::hasMotor()) ProcessUSB(std::string(codeText), Content::command);
}

void sendMoveAtOnce(std::string_view codeText) {
    flush();
    state.isMoveSent = mayMove() && ProcessUSB(std::string(codeText), Content::motion);
}

void sendStitchAtOnce(std::string_view codeText) {
    flush();
    if (usbLink::hasMotor() && !isStopped()) ProcessUSB(std::string(codeText), Content::motion);
}

}  // namespace commandPages

void FTutils::readTimerInterval() {
    const std::string path = Defines::installed(R"(supt\auxfiles\timerInterval.txt)");
    const commandPages::State usual;
    std::string file = fileManager::readTextFile(path);
    if (xmiUtils::getTag(file, "INTERVAL").empty()) {
        file = xmiUtils::makeTag(numbers::toText(usual.handshakeInterval), "INTERVAL");
        fileManager::writeTextFile(path, file);
    }
    const auto read = [&](std::string_view name, int usualValue, int most) {
        const std::string value = xmiUtils::getTag(file, name);
        return numbers::isNumber(value) ? std::clamp(numbers::toInt(value), 1, most) : usualValue;
    };
    commandPages::state.handshakeInterval = read("INTERVAL", usual.handshakeInterval, 1000);
    commandPages::state.pageSize = read("PAGESIZE", usual.pageSize, 4096);
}
