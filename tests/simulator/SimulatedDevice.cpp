/*
 * Carries bytes between the link's serial port and a simulated device. What is written while CTS
 * is high gathers in incoming, and the fall of RTS hands it to take() as one page. Answers wait in
 * outgoing until they are due by the clock and the link reads them. An active bootloader gets the
 * bytes directly instead, without the handshake.
 */
#include "simulator/SimulatedDevice.h"

#include "platform/clock.h"

#include <utility>

class SimulatedDevice::Port final : public SerialPort {
  public:
    explicit Port(SimulatedDevice& opened) : device(opened), plugging(opened.plugging) {
        device.isTaken = true;
    }
    ~Port() override { device.isTaken = device.rts = false; }

    bool setLine(int baudRate) override { return works() && baudRate == 256'000; }
    bool setXonXoff(bool isOn) override {
        device.bootloader.hasXonXoff = isOn;
        return works();
    }
    bool setDtr(bool) override { return works() && !device.faults.dtrFails; }
    bool setRts(bool isHigh) override {
        if (works()) device.setRts(isHigh);
        return works();
    }
    std::optional<bool> ctsHigh() override {
        return works() ? std::optional(device.ctsHigh()) : std::nullopt;
    }
    std::optional<std::string> read() override {
        // An empty string means that nothing has come yet, no value that the port is dead.
        return works() ? std::optional(device.deliver()) : std::nullopt;
    }
    bool write(std::string_view bytes) override {
        if (works()) device.receive(bytes);
        return works();
    }
    bool txEmpty() override { return true; }

  private:
    // The count was copied when the port was opened. unplug() raises it, so plugging in again
    // revives the device but not this port.
    bool works() const { return !device.faults.isUnplugged && plugging == device.plugging; }

    SimulatedDevice& device;
    int plugging;
};

SimulatedDevice::SimulatedDevice(std::string serial, std::string port)
    : serialNumber(std::move(serial)), portName(std::move(port)) {}

void SimulatedDevice::unplug() {
    faults.isUnplugged = true;
    ++plugging;
    rts = false;
    incoming.clear();
    outgoing.clear();
}

// Bytes keep their order: deliver() stops at the first entry that is not due, so an undelayed
// report waits behind a delayed reply.
void SimulatedDevice::send(std::string bytes, int delay) {
    outgoing.push_back({platform::now() + delay, std::move(bytes)});
}

void SimulatedDevice::reply(const std::string& bytes) {
    if (!faults.isSilent) send(faults.garble ? faults.garble(bytes) : bytes, faults.replyDelay);
}

std::string SimulatedDevice::packet(char letter, int value, const std::string& x, const std::string& y,
                                    int switchByte) {
    // The fields fill characters 2 to 8 and 9 to 15, and the switch byte is the last. A longer
    // field is cut to seven characters.
    std::string bytes{letter, static_cast<char>(value)};
    (bytes += x).resize(9, ' ');
    (bytes += y).resize(16, ' ');
    return bytes += static_cast<char>(switchByte);
}

bool SimulatedDevice::ctsHigh() {
    return rts && !faults.ctsStuck && hasRoom();
}

void SimulatedDevice::setRts(bool isHigh) {
    rts = isHigh;
    // incoming is emptied before take() runs, so the next page starts afresh.
    if (!rts && !incoming.empty()) take(std::exchange(incoming, {}));
}

void SimulatedDevice::receive(std::string_view bytes) {
    if (bootloader.isActive) return send(bootloader.answer(bytes));
    (ctsHigh() ? incoming : stray) += bytes;
    // The jump command is recognised as soon as its bytes are complete, without waiting for RTS to
    // fall, so take() does not see it.
    if (!SimulatedBootloader::isJumpCommand(incoming)) return;
    bootloader.jump(std::exchange(incoming, {}));
    if (bootloader.isActive) send("^");
}

std::string SimulatedDevice::deliver() {
    std::string bytes;
    for (; !outgoing.empty() && outgoing.front().due <= platform::now(); outgoing.pop_front())
        bytes += outgoing.front().bytes;
    return bytes;
}

std::vector<SerialPorts::Listed> SimulatedPorts::list() {
    std::vector<Listed> listed;
    for (const SimulatedDevice* device : devices)
        if (!device->faults.isUnplugged) listed.push_back({device->serialNumber, device->portName});
    return listed;
}

SerialPorts::Opened SimulatedPorts::open(const Listed& listed) {
    for (SimulatedDevice* device : devices) {
        if (device->serialNumber != listed.serialNumber || device->faults.isUnplugged) continue;
        // The second value tells a forbidden port from one that is merely taken; both come without
        // a port.
        if (device->faults.isForbidden || device->isTaken) return {nullptr, device->faults.isForbidden};
        return {std::make_unique<SimulatedDevice::Port>(*device), false};
    }
    return {};
}
