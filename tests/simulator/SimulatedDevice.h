// What the simulated controller and display have in common: a USB bridge with its modem lines, a bootloader,
// and faults to switch on. SimulatedPorts is the bus on which the link finds them.
#pragma once

#include "carriage/link/SerialPort.h"
#include "simulator/SimulatedBootloader.h"

#include <QtGlobal>

#include <deque>
#include <functional>
#include <string>
#include <vector>

class SimulatedDevice {
  public:
    struct Faults {
        bool isUnplugged = false;  // better: unplug()
        bool isForbidden = false;  // the user may not open its port
        bool dtrFails = false;
        bool ctsStuck = false;  // it never rises
        bool isSilent = false;  // takes commands and answers none
        int replyDelay = 0;     // milliseconds
        /// What is sent in place of a reply: half of it, two of it, noise.
        std::function<std::string(const std::string& reply)> garble;
    };
    Faults faults;
    SimulatedBootloader bootloader;

    std::string serialNumber, portName;
    /// Bytes that were written without the handshake.
    std::string stray;

    SimulatedDevice(std::string serial, std::string port);
    virtual ~SimulatedDevice() = default;
    SimulatedDevice(const SimulatedDevice&) = delete;
    SimulatedDevice& operator=(const SimulatedDevice&) = delete;

    /// A port that was open stays dead, also when the cable is back.
    void unplug();
    void plugIn() { faults.isUnplugged = false; }
    bool isOpen() const { return isTaken; }

    /// Sends bytes that nobody has asked for.
    void send(std::string bytes, int delay = 0);

    /// Seventeen bytes; the fields are filled up on the right.
    static std::string packet(char letter, int value, const std::string& x = {}, const std::string& y = {},
                              int switchByte = 0);

  protected:
    /// All that arrived while RTS was high.
    virtual void take(const std::string& bytes) = 0;
    virtual bool hasRoom() { return true; }
    void reply(const std::string& bytes);

  private:
    friend class SimulatedPorts;
    class Port;
    struct Outgoing {
        qint64 due;
        std::string bytes;
    };

    bool ctsHigh();
    void setRts(bool isHigh);
    void receive(std::string_view bytes);
    std::string deliver();

    std::string incoming;
    std::deque<Outgoing> outgoing;
    bool rts = false;
    bool isTaken = false;
    int plugging = 0;  // how often it was unplugged
};

class SimulatedPorts final : public SerialPorts {
  public:
    /// In the order in which they are listed. They must outlive their open ports.
    std::vector<SimulatedDevice*> devices;

    std::vector<Listed> list() override;
    Opened open(const Listed& listed) override;
};
