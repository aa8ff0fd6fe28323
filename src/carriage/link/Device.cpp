/*
 * Writes to a serial device under the DTR, RTS and CTS handshake, and collects what the device
 * sends. The sending methods append a transfer to one queue, and advance takes the front one
 * through its phases by calling step, so bytes go out in the order of queueing. Either the loop in
 * await or the timer standIn drives this. The result lands in the transfer's outcome, which its
 * shared pointer keeps alive after the transfer has left the queue.
 */
#include "carriage/link/Device.h"

#include "core/text/numbers.h"
#include "core/text/textHelpers.h"

#include <algorithm>

namespace {

constexpr int pageCtsWait = 10'000;
constexpr int ctsWaitWhenSilent = 250;
constexpr int longestDrain = 1000;
constexpr int standInInterval = 30;

/// A short wait notices every millisecond; a long one leaves the processor alone.
qint64 untilNextLook(qint64 waited) {
    // The pause grows with the wait: 1 ms at the start, 5 ms after 80, and 10 ms from 160 on.
    return std::clamp<qint64>(waited / 16, 1, 10);
}

}  // namespace

Device::Device(std::unique_ptr<SerialPort> openPort)
    : port(std::move(openPort)), standIn([this] { advance(); }) {}

Device::Outcome Device::send(std::string bytes, const Handshake& handshake) {
    return await(queue(std::move(bytes), handshake));
}

Device::Outcome Device::await(const std::shared_ptr<Transfer>& transfer) {
    // Requires that the device is owned by a shared_ptr; shared_from_this throws otherwise.
    const auto self = shared_from_this();  // a handler may close the link meanwhile
    // Those ahead in the queue hold this sender up too, so they are marked as well, and ctsWaitOf
    // may shorten their waits.
    for (const auto& before : transfers)
        before->isAwaited = true;
    // The outcome ends the loop, not the wait: advance may finish this transfer and return the
    // pause that the next one needs.
    for (qint64 wait = advance(); !transfer->outcome; wait = advance())
        platform::sleep(wait);
    return *transfer->outcome;
}

Device::Outcome Device::sendPage(std::string_view page, int interval, std::function<bool()> isWanted) {
    const auto transfer = queue(USBUtils::withChecksum(page), {pageCtsWait, interval, interval});
    // Set before await makes its first call to advance, so the question is in place before CTS is
    // looked at.
    transfer->isWanted = std::move(isWanted);
    return await(transfer);
}

std::shared_ptr<const std::optional<Device::Outcome>> Device::postPage(std::string_view page, int interval) {
    const auto transfer = queue(USBUtils::withChecksum(page), {pageCtsWait, interval, interval});
    advance();
    // The returned pointer shares ownership of the whole transfer but points to its outcome, so
    // the caller may read it after the queue has let go.
    return {transfer, &transfer->outcome};
}

std::shared_ptr<Device::Transfer> Device::queue(std::string bytes, const Handshake& handshake) {
    const auto& transfer = transfers.emplace_back(std::make_shared<Transfer>());
    transfer->bytes = std::move(bytes);
    transfer->handshake = handshake;
    // Keeps the transfer moving when nobody waits for it; advance stops the timer once the queue
    // is empty.
    standIn.start(standInInterval);
    return transfer;
}

/// Does all that can be done now, and says how long there is nothing more to do.
qint64 Device::advance() {
    while (!transfers.empty()) {
        // A wait of 0 means that a phase or the whole transfer is over, so the loop goes straight
        // on. Something positive leaves the transfer at the front for a later call.
        if (const qint64 wait = step(*transfers.front()); wait > 0) return wait;
        if (transfers.front()->outcome) transfers.pop_front();
    }
    standIn.stop();
    return 0;
}

qint64 Device::step(Transfer& transfer) {
    // After close, transfers still in the queue end here one by one, so their senders do not wait
    // forever.
    if (!port) return end(transfer, Outcome::lineFailed);
    const qint64 waited = platform::now() - transfer.phaseStart;
    // Restarts the clock with the phase, so each time limit below covers its own phase and not the
    // whole transfer.
    const auto enter = [&](Phase phase) -> qint64 {
        transfer.phase = phase;
        transfer.phaseStart = platform::now();
        return 0;
    };
    switch (transfer.phase) {
        case Phase::queued:
            if (!port->setDtr(true)) return end(transfer, Outcome::noDtr);
            if (!port->setRts(true)) return end(transfer, Outcome::lineFailed);
            return enter(Phase::awaitingCts);
        case Phase::awaitingCts: {
            // Asked at each look while CTS is awaited. Once the bytes are written, the page can no
            // longer be withdrawn.
            if (transfer.isWanted && !transfer.isWanted()) return end(transfer, Outcome::unwanted);
            const std::optional<bool> isReady = port->ctsHigh();
            if (!isReady.has_value()) return end(transfer, Outcome::lineFailed);
            if (*isReady)
                return port->write(transfer.bytes) ? enter(Phase::draining)
                                                   : end(transfer, Outcome::writeFailed);
            // CTS is read before the time is checked, so a device that gets ready at the last
            // moment is still written to.
            if (waited < ctsWaitOf(transfer)) return untilNextLook(waited);
            isSilent = true;
            return end(transfer, Outcome::noCts);
        }
        case Phase::draining:
            if (port->txEmpty()) return enter(Phase::holding);
            return waited < longestDrain ? untilNextLook(waited) : end(transfer, Outcome::writeFailed);
        case Phase::holding:
            // Returns exactly what remains: with a hold of 20 and 5 ms gone, the next look is due
            // in 15.
            if (waited < transfer.handshake.hold) return transfer.handshake.hold - waited;
            return port->setRts(false) ? enter(Phase::releasing) : end(transfer, Outcome::lineFailed);
        case Phase::releasing:
            // A device that still holds CTS high after the release time counts as sent to all the
            // same, for the bytes are out. A failed reading ends the phase early.
            if (waited < transfer.handshake.release && port->ctsHigh().value_or(false)) return 1;
            transfer.outcome = Outcome::sent;
            isSilent = false;
            return 0;
    }
    return 0;
}

/// Many commands wind up a run, and nobody is to wait for each when the device is known to be silent. What
/// nobody waits for goes on listening.
int Device::ctsWaitOf(const Transfer& transfer) const {
    const int usual = transfer.handshake.ctsWait;
    // When silent and awaited, a wait of 10000 shrinks to 250, while one of 100 stays as it is.
    return isSilent && transfer.isAwaited ? std::min(usual, ctsWaitWhenSilent) : usual;
}

qint64 Device::end(Transfer& transfer, Outcome outcome) {
    // RTS is lowered on failure too, so that the next transfer can raise it afresh. The result is
    // ignored, since the outcome is already decided.
    if (port) port->setRts(false);
    transfer.outcome = outcome;
    return 0;
}

bool Device::receive() {
    // No value means a failed or closed port; an empty text means that nothing new has come, and
    // still counts as success.
    const std::optional<std::string> bytes = port ? port->read() : std::nullopt;
    if (bytes) received += *bytes;
    return bytes.has_value();
}

std::string Device::take(std::size_t count) {
    // Asking for more than there is yields what is there, and just that much is erased.
    std::string taken = received.substr(0, count);
    received.erase(0, taken.size());
    return taken;
}

void Device::close() {
    // The queue is left alone: step gives the waiting transfers their outcome when it finds no
    // port.
    port.reset();
    received.clear();
}

namespace USBUtils {

int pageChecksum(std::string_view text) {
    unsigned sum = 0;
    // Read as unsigned char, so bytes above 127 add their full value: 200, 100 and 10 make 310,
    // and the checksum is 54.
    for (const unsigned char byte : text)
        sum += byte;
    return static_cast<int>(sum % 256);
}

std::string withChecksum(std::string_view text) {
    return std::string(text) + Utils::padString(numbers::toText(pageChecksum(text)), 3, 0, " ");
}

}  // namespace USBUtils
