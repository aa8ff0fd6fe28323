#include "carriage/link/firmware/firmwareDownload.h"

#include "carriage/link/accessCodes.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/Device.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/DisplayUtils.h"
#include "carriage/link/firmware/rvUpdate.h"
#include "carriage/link/linkState.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"

#include <limits>

namespace FTutils {

namespace {

// What a bootloader answers to a record.
constexpr std::string_view accepted = "#~@", checksumError = "-", flashError = "%", anyAnswer = "#~@-%";

class Download {
  public:
    Download(Target which, std::shared_ptr<Device> open, DownloadView& screen)
        : target(which), device(std::move(open)), view(screen) {}

    bool run(std::string_view fileName, const std::vector<std::string>& records) {
        const bool isDone = jumpToBootloader() && awaitBootloader() && askWhetherReady() &&
                            sendRecords(fileName, records) && awaitEnd();
        if (hasFailed) tell("Error encountered while downloading the firmware file.");
        if (SerialPort* const line = device->line()) line->setXonXoff(false);
        device->received.clear();
        return isDone;
    }

  private:
    bool jumpToBootloader() {
        device->receive();
        device->received.clear();
        const auto isReady = [&] { return device->line() && device->line()->ctsHigh().value_or(false); };
        const bool hasLines = device->line() && device->line()->setDtr(true) && device->line()->setRts(true);
        if (!hasLines || !platform::waitUntil(isReady, 10'000)) {
            if (device->line()) device->line()->setRts(false);
            return tell("Error encountered while accessing the com port.");
        }
        const bool isMotor = target == Target::motor;
        write(USBUtils::withChecksum(
            "JB$" + (isMotor ? accessCodes::motorJumpGuard() : accessCodes::displayJumpGuard())));
        platform::sleep(2000);
        hasFailed = hasFailed || !device->line() || !device->line()->setRts(false) ||
                    !device->line()->setXonXoff(true);
        return !isOver();
    }

    /// Some carriages start it only with a button.
    bool awaitBootloader() {
        view.showStatus("Waiting for Bootloader Active Character......");
        for (int patience = 0; !await("^", patience); patience = 18'000) {
            if (isOver()) return false;
            if (target == Target::display) {
                TsUtilities::tsMessageBox("", "Cannot update display", "OK");
                return false;
            }
            view.showCarriageGuide();
        }
        return true;
    }

    bool askWhetherReady() {
        device->received.clear();
        for (int attempt = 1; attempt <= 3 && !has("?") && !isOver(); ++attempt) {
            view.showStatus("Requesting Bootloader Ready.  Try #" + numbers::toText(attempt));
            write("@&$");
            await("?", 3000);
        }
        if (device->line()) device->line()->setDtr(false);
        if (isOver()) return false;
        if (!has("?")) return tell("No response from target bootloader.");
        platform::sleep(50);  // its version follows the sign
        device->receive();
        const std::size_t mark = device->received.find('V');
        takesRepeats =
            mark != std::string::npos && numbers::toFloat(device->received.substr(mark + 1)) >= 1.28F;
        return true;
    }

    bool sendRecords(std::string_view fileName, const std::vector<std::string>& records) {
        view.showStatus("Opening the file " + rvUpdate::firmwarePath(fileName) + ".");
        view.showStatus(target == Target::motor ? "Updating Motor Firmware - lines remaining "
                                                : "Updating Display Firmware - lines remaining ");
        const int all = static_cast<int>(records.size());
        for (int line = 1; line <= all; ++line) {
            view.showLinesRemaining(all - line, all);
            platform::sleep(0);
            sendRecord(records[line - 1]);
            if (isOver() || !mayGoOnAfter(line)) return false;
        }
        return true;
    }

    void sendRecord(const std::string& record) {
        for (int sends = 0; sends < (takesRepeats ? 3 : 1) && !isOver(); ++sends) {
            device->received.clear();
            write(record);
            await(anyAnswer, takesRepeats ? 5000 : std::numeric_limits<int>::max());
            if (has(accepted) || has(flashError)) return;
        }
    }

    bool mayGoOnAfter(int line) {
        const char* const trouble = has(checksumError) ? "Checksum error at line "
                                    : has(flashError)  ? "Error writing to flash at line "
                                    : !has(accepted)   ? "Did not receive a response after sending line "
                                                       : nullptr;
        if (!trouble) return true;
        device->received.clear();
        return TsUtilities::tsMessageBox("", trouble + numbers::toText(line) + ".\r\nContinue with download?",
                                         "Yes,No") != "No";
    }

    bool awaitEnd() {
        await("#", 3000);
        if (has("@")) return true;
        if (isOver()) return false;
        return tell(std::string("Error encountered while downloading file.") +
                    (has("#") ? "" : "\r\nNo response from bootloader at end of file."));
    }

    void write(std::string_view bytes) {
        if (device->line() && device->line()->write(bytes)) return;
        HQUtils::reportFtError("FT-Write", HQUtils::writeFailed);
        hasFailed = true;
    }
    bool await(std::string_view anyOf, int timeout) {
        platform::waitUntil(
            [&] {
                hasFailed = hasFailed || !device->receive();
                return has(anyOf) || isOver();
            },
            timeout);
        return has(anyOf);
    }
    bool has(std::string_view anyOf) const {
        return device->received.find_first_of(anyOf) != std::string::npos;
    }
    bool isOver() const { return hasFailed || view.loaderClosed(); }
    bool tell(const std::string& message) const {
        TsUtilities::tsMessageBox(view.titleOfMessages(), message, "OK");
        return false;
    }

    Target target;
    std::shared_ptr<Device> device;
    DownloadView& view;
    bool takesRepeats = false;  // an older bootloader must get each record once, however long it takes
    bool hasFailed = false;     // the port has
};

void setBootloaderSwitch(usbCommands::CommandName command) {
    usbCommands::sendUsbCommand(command);
    usbCommands::sendUsbCommand("BL VALUE");
    platform::sleep(250);
    if (bytesWaiting() > 0) FT_ReadPos();
}

}  // namespace

bool FT_Download(Target target, std::string_view fileName, DownloadView& view) {
    const usbLink::Exchange exchange;
    const auto device = [&] {
        return target == Target::motor ? usbLink::state.motorHandle : usbLink::state.displayHandle;
    };
    const auto refuse = [&](const std::string& reason) {
        TsUtilities::tsMessageBox(view.titleOfMessages(), reason, "OK");
        return false;
    };
    if (target == Target::motor && fileName.size() < 2)
        return refuse("Select MOTOR DRIVER file to download.");
    const rvUpdate::Firmware firmware = rvUpdate::readFirmware(fileName);
    if (!firmware.fault.empty()) return refuse(firmware.fault);

    view.showStatus("Initializing the com port");
    if (target == Target::motor) setBootloaderSwitch("BL ENABLE");
    if (!device()) return refuse("Error encountered while accessing the com port.");
    const bool isDone = Download(target, device(), view).run(fileName, firmware.records);
    if (target == Target::motor) setBootloaderSwitch("BL DISABLE");
    if (target == Target::display && isDone) DisplayUtils::sendDisplayCommand("DISPLAY LOGO");
    return isDone;
}

}  // namespace FTutils
