#include "carriage/link/systemSerialPorts.h"

#include <QDir>
#include <QFileInfo>
#include <QSerialPort>
#include <QSerialPortInfo>

namespace {

constexpr quint16 bridgeVendor = 0x0403;

class SystemSerialPort final : public SerialPort {
  public:
    explicit SystemSerialPort(const QString& name) : port(name) {
        // A port whose device has gone would wake the event loop without end.
        QObject::connect(
            &port, &QSerialPort::errorOccurred, &port, [this](QSerialPort::SerialPortError error) {
                const bool isGone = error == QSerialPort::ResourceError || error == QSerialPort::ReadError ||
                                    error == QSerialPort::WriteError;
                if (isGone && !std::exchange(hasFailed, true))
                    QMetaObject::invokeMethod(&port, &QSerialPort::close, Qt::QueuedConnection);
            });
    }

    bool open() { return port.open(QIODevice::ReadWrite); }

    bool setLine(int baudRate) override {
        return works() && port.setBaudRate(baudRate) && port.setDataBits(QSerialPort::Data8) &&
               port.setStopBits(QSerialPort::OneStop) && port.setParity(QSerialPort::NoParity) &&
               setXonXoff(false);
    }
    bool setXonXoff(bool isOn) override {
        return works() &&
               port.setFlowControl(isOn ? QSerialPort::SoftwareControl : QSerialPort::NoFlowControl);
    }

    bool setDtr(bool isHigh) override { return works() && port.setDataTerminalReady(isHigh); }
    bool setRts(bool isHigh) override { return works() && port.setRequestToSend(isHigh); }
    std::optional<bool> ctsHigh() override {
        if (!works()) return std::nullopt;
        port.clearError();
        const bool isHigh = port.pinoutSignals().testFlag(QSerialPort::ClearToSendSignal);
        return port.error() == QSerialPort::NoError ? std::optional(isHigh) : std::nullopt;
    }

    std::optional<std::string> read() override {
        // What came during a pause, in which no events are handled, is fetched too.
        if (works()) port.waitForReadyRead(0);
        return works() ? std::optional(port.readAll().toStdString()) : std::nullopt;
    }
    bool write(std::string_view bytes) override {
        if (!works() || port.write(bytes.data(), std::ssize(bytes)) != std::ssize(bytes)) return false;
        port.flush();
        return works();
    }
    bool txEmpty() override { return port.bytesToWrite() == 0; }

  private:
    bool works() const { return !hasFailed && port.isOpen(); }

    bool hasFailed = false;
    QSerialPort port;
};

/// Not the same as one that another program holds, which Qt reports with the same error.
bool isForbidden(const QString& name) {
    const QFileInfo device(name.startsWith(u'/') ? name : QSerialPortInfo(name).systemLocation());
    return device.exists() && !(device.isReadable() && device.isWritable());
}

}  // namespace

std::vector<SerialPorts::Listed> SystemSerialPorts::list() {
    std::vector<Listed> listed;
#ifdef Q_OS_LINUX
    // Asking after every console of the system takes a good part of the start.
    const QDir terminals(QStringLiteral("/sys/class/tty"));
    if (terminals.exists() &&
        terminals.entryList({QStringLiteral("*USB*"), QStringLiteral("*ACM*")}).isEmpty())
        return listed;
#endif
    for (const QSerialPortInfo& port : QSerialPortInfo::availablePorts())
        if (port.hasVendorIdentifier() && port.vendorIdentifier() == bridgeVendor)
            listed.push_back({port.serialNumber().toStdString(), port.portName().toStdString()});
    return listed;
}

SerialPorts::Opened SystemSerialPorts::open(const Listed& device) {
    const QString name = QString::fromStdString(device.name);
    auto port = std::make_unique<SystemSerialPort>(name);
    if (!port->open()) return {nullptr, isForbidden(name)};
    return {std::move(port), false};
}
