// One open device of the link, the controller or the display: what it has sent, and the handshake on the
// modem lines under which it is written to.
//
// Handlers run while a sender waits, and they may send as well: a touch on "Sew" can land in the middle of a
// heartbeat. So transfers stand in a queue, and whoever waits for the last works off those before it.
#pragma once

#include "carriage/link/SerialPort.h"
#include "platform/clock.h"

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class Device : public std::enable_shared_from_this<Device> {
  public:
    /// In milliseconds.
    struct Handshake {
        int ctsWait;
        int hold;     // RTS stays high this long behind the last byte
        int release;  // the device has this long to drop CTS
    };
    enum class Outcome { sent, noDtr, lineFailed, noCts, writeFailed, unwanted };

    explicit Device(std::unique_ptr<SerialPort> openPort);

    /// Nothing is written without CTS.
    Outcome send(std::string bytes, const Handshake& handshake);
    /// The same for a page of the controller, which ends in its checksum. It is given up when `isWanted`, if
    /// there is one, says no before it is written.
    Outcome sendPage(std::string_view page, int interval, std::function<bool()> isWanted = {});
    /// Returns at once; the outcome gets its value when the page is through.
    std::shared_ptr<const std::optional<Outcome>> postPage(std::string_view page, int interval);

    /// Adds what has arrived to `received`; false when the device has failed or is closed.
    bool receive();
    std::string take(std::size_t count);
    std::string received;

    /// For the bootloader, which knows no handshake. Null once it is closed.
    SerialPort* line() const { return port.get(); }
    void close();

  private:
    enum class Phase { queued, awaitingCts, draining, holding, releasing };
    struct Transfer {
        std::string bytes;
        Handshake handshake;
        std::function<bool()> isWanted;
        bool isAwaited = false;
        Phase phase = Phase::queued;
        qint64 phaseStart = 0;
        std::optional<Outcome> outcome;
    };

    std::shared_ptr<Transfer> queue(std::string bytes, const Handshake& handshake);
    Outcome await(const std::shared_ptr<Transfer>& transfer);
    qint64 advance();
    qint64 step(Transfer& transfer);
    int ctsWaitOf(const Transfer& transfer) const;
    qint64 end(Transfer& transfer, Outcome outcome);

    std::unique_ptr<SerialPort> port;
    std::deque<std::shared_ptr<Transfer>> transfers;
    bool isSilent = false;    // the last one that it let wait was given up
    platform::Timer standIn;  // goes on for a sender who does not wait, or waits beneath a dialog
};

namespace USBUtils {

/// The sum of the bytes, modulo 256.
int pageChecksum(std::string_view text);
/// The text with its checksum as three characters behind it.
std::string withChecksum(std::string_view text);

}  // namespace USBUtils
