// All that the link asks of serial devices. The system's ports implement it (systemSerialPorts.h), and so do
// the simulated controller and display of the tests. Nothing here waits.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// An open port; it closes when it is destroyed. False or no value means that the device has failed, mostly
/// because it was unplugged.
class SerialPort {
  public:
    virtual ~SerialPort() = default;

    /// With eight data bits, one stop bit, no parity and no flow control.
    virtual bool setLine(int baudRate) = 0;
    virtual bool setXonXoff(bool isOn) = 0;

    virtual bool setDtr(bool isHigh) = 0;
    virtual bool setRts(bool isHigh) = 0;
    virtual std::optional<bool> ctsHigh() = 0;

    /// Everything that has arrived since the last call.
    virtual std::optional<std::string> read() = 0;
    virtual bool write(std::string_view bytes) = 0;
    /// Whether all that was written has left.
    virtual bool txEmpty() = 0;
};

class SerialPorts {
  public:
    struct Listed {
        std::string serialNumber;
        std::string name;  // "COM3", "ttyUSB0"
    };
    struct Opened {
        std::unique_ptr<SerialPort> port;  // null when it could not be opened
        bool isForbidden = false;          // ...because the user may not
    };

    virtual ~SerialPorts() = default;

    /// The USB bridges of the kind that the carriage and the display have.
    virtual std::vector<Listed> list() = 0;
    virtual Opened open(const Listed& device) = 0;
};
