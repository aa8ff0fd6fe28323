/*
 * Gathers moves as text in state.commandPage and sends them to the motor controller page by page.
 * bufferMove() fills the page and flushes it when full; the two send-at-once functions first send
 * or drop what waits, which keeps the order, and then bypass the buffer. All of it leaves through
 * ProcessUSB(). When that fails, the stop is requested and isPageLost holds back further moves
 * until the stop has been cleared.
 */
#include "machine/link/commandPages.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "machine/link/controllerOrigin.h"
#include "machine/link/Device.h"
#include "machine/link/deviceLink.h"
#include "machine/link/linkState.h"
#include "machine/link/stopRequest.h"
#include "machine/link/usbCommands.h"
#include "machine/models/SewModelHolder.h"

#include <algorithm>
#include <utility>

namespace commandPages {

namespace {

bool& stopRequested() {
    return stopRequest::state.stopRequested;
}

/// Winding up a run sends further commands, which fail as well: the user is told once.
void loseThePage() {
    // Once the stop has been cleared, a new loss is told again, even if isPageLost still stands
    // from the last one.
    const bool isTold = std::exchange(state.isPageLost, true) && stopRequested();
    stopRequested() = true;
    controllerOrigin::noteLinkBroken();
    // The waiting moves follow on the lost page, so they must not go out without it.
    state.commandPage.clear();
    if (isTold) return;
    // Where the link is back, the needle must not go on in one place while the message stands.
    if (usbLink::state.controllerConnected) usbCommands::sewOff();
    TsUtilities::tsMessageBox("", "USB Cannot Connect.", "OK");
}

void ProcessUSB(const std::string& page) {
    using Outcome = Device::Outcome;
    const usbLink::Exchange exchange;
    constexpr int attempts = 3;
    // Up to three attempts: noDtr reconnects and tries again, noCts gives up at once, and other
    // failures reconnect but do not resend.
    for (int attempt = 0; attempt < attempts && usbLink::hasMotor(); ++attempt) {
        const Outcome outcome = usbLink::state.motorHandle->sendPage(page, state.handshakeInterval);
        usbLink::state.controllerConnected = outcome == Outcome::sent;
        if (outcome == Outcome::sent) {
            state.pageSent = true;
            return;
        }
        if (outcome == Outcome::noCts) break;
        FTutils::FT_Reconnect();
        // Only a page that cannot have left in part is sent again.
        if (outcome != Outcome::noDtr) break;
    }
    // A failed attempt left this false, so after one it is true only where the reconnect has set
    // it again. loseThePage() goes by it.
    usbLink::state.controllerConnected = usbLink::state.controllerConnected && usbLink::hasMotor();
    loseThePage();
}

/// A run on a link that is lost must not seem to sew.
bool mayMove() {
    if (!stopRequested()) state.isPageLost = false;
    if (state.isPageLost) return false;
    if (usbLink::hasMotor()) return true;
    if (!usbLink::state.isLost || stopRequested()) return false;
    if (!usbLink::state.ignoreReconnect) FTutils::FT_Reconnect();
    if (usbLink::hasMotor())
        state.isPageLost = true;
    else
        loseThePage();
    return false;
}

void flushOrDrop() {
    // After a stop the page is emptied, and flush() then finds nothing to send.
    if (stopRequested()) state.commandPage.clear();
    flush();
}

}  // namespace

void bufferMove(std::string_view codeText) {
    state.pageSent = false;
    if (!mayMove()) return;
    // With a page size of 100, 90 waiting and 15 new characters are too many: usually the 90 go
    // and the 15 open the next page, else all 105 go together.
    const bool isFull = std::ssize(state.commandPage) + std::ssize(codeText) > state.pageSize;
    // The controllers of these machines take the move that overfills a page along with it.
    const bool appendsFirst = SewModelHolder::usbType() == "BRN";
    if (isFull && !appendsFirst) flush();
    // Asked again because the flush may have lost its page.
    if (!mayMove()) return;
    state.commandPage += codeText;
    if (isFull && appendsFirst) flush();
}

void flush() {
    // Emptied before sending, so that commands sent while a failure is handled do not find the
    // same page again.
    if (!state.commandPage.empty()) ProcessUSB(std::exchange(state.commandPage, {}));
}

void sendAtOnce(std::string_view codeText) {
    flushOrDrop();
    // Goes out even after a stop, unlike the moves that waited.
    if (usbLink::hasMotor()) ProcessUSB(std::string(codeText));
}

void sendMoveAtOnce(std::string_view codeText) {
    const bool wasStopped = stopRequested();
    flushOrDrop();
    // Only a stop raised during the flush holds this move back; one that stood before does not.
    const bool isStoppedMeanwhile = stopRequested() && !wasStopped;
    if (!isStoppedMeanwhile && mayMove()) ProcessUSB(std::string(codeText));
}

}  // namespace commandPages

void FTutils::readTimerInterval() {
    const std::string path = Defines::installed(R"(supt\auxfiles\timerInterval.txt)");
    const commandPages::State usual;
    std::string file = fileManager::readTextFile(path);
    if (xmiUtils::getTag(file, "INTERVAL").empty()) {
        // The new file holds this tag alone, so PAGESIZE takes its usual value as well.
        file = xmiUtils::makeTag(numbers::toText(usual.handshakeInterval), "INTERVAL");
        fileManager::writeTextFile(path, file);
    }
    const auto read = [&](std::string_view name, int usualValue, int most) {
        const std::string value = xmiUtils::getTag(file, name);
        // An interval of 5000 becomes 1000 and 0 becomes 1; text that is no number gives the usual
        // value.
        return numbers::isNumber(value) ? std::clamp(numbers::toInt(value), 1, most) : usualValue;
    };
    commandPages::state.handshakeInterval = read("INTERVAL", usual.handshakeInterval, 1000);
    commandPages::state.pageSize = read("PAGESIZE", usual.pageSize, 4096);
}
