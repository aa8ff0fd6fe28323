#include "carriage/link/deviceLink.h"

#include "carriage/link/commandPages.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/Device.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/timeHelpers.h"
#include "machines/SewModelHolder.h"

#include <algorithm>
#include <utility>

using usbLink::state;

namespace {

constexpr int baudRate = 256'000;
constexpr int triesOfAStep = 6;
// A lost link is tried again and again, and a touch must not wait for one of those tries.
constexpr int patienceOfATry = 1000;
constexpr std::string_view motorIdentity = "ROVANTA          ";
constexpr std::string_view displayIdentity = "TQ5302A DISPLAY  ";
constexpr std::string_view captionGap = "           ";

std::unique_ptr<SerialPort> openPort(const SerialPorts::Listed& listed) {
    SerialPorts::Opened opened;
    for (int i = 0; i < triesOfAStep && !opened.port && !opened.isForbidden; ++i)
        opened = state.ports->open(listed);
    if (opened.isForbidden) state.forbiddenPort = listed.name;
    if (!opened.port) {
        HQUtils::reportFtError("FT_OpenEx", HQUtils::deviceNotOpened);
        return nullptr;
    }
    // A step that keeps failing is left out: only the identification decides.
    for (int i = 0; i < triesOfAStep && !opened.port->setLine(baudRate); ++i) {
    }
    for (int i = 0; i < triesOfAStep && !opened.port->setRts(false); ++i) {
    }
    return std::move(opened.port);
}

/// The bit of the link state that the device stands for; 0 for a stranger.
int identify(Device& device, int patience) {
    const int interval = commandPages::state.handshakeInterval;
    if (device.send(USBUtils::withChecksum("ATI3"), {patience, interval, interval}) != Device::Outcome::sent)
        return 0;
    // Replies that nobody has fetched may come first.
    const auto answeredBit = [&] {
        if (device.received.find(motorIdentity) != std::string::npos) return usbLink::motorBit;
        return device.received.find(displayIdentity) != std::string::npos ? usbLink::displayBit : 0;
    };
    platform::waitUntil([&] { return !device.receive() || answeredBit() != 0; }, 1000);
    const int bit = answeredBit();
    device.received.clear();
    return bit;
}

int openAndIdentify(const SerialPorts::Listed& listed, std::size_t index, int patience) {
    auto port = openPort(listed);
    if (!port) return 0;
    const auto device = state.portHandle[index] = std::make_shared<Device>(std::move(port));
    const int bit = identify(*device, patience);
    if (bit == usbLink::motorBit) {
        state.motorHandle = device;
        state.motorComPort = listed.name;
    } else if (bit == usbLink::displayBit) {
        state.displayHandle = device;
        state.displayComPort = listed.name;
    }
    return bit;
}

bool tryToOpenAgain() {
    // A device that is there but silent takes seconds each time, and the quilter has not been told yet.
    constexpr int mostTries = 101, longest = 20'000;
    const qint64 start = platform::now();
    for (int i = 0; i < mostTries && platform::now() - start < longest; ++i)
        if (!FTutils::FT_OpenDevice(patienceOfATry)) return true;
    return false;
}

/// The needle may be going in one place. So the cable need not wait for the quilter, who may be at the other
/// end of the frame.
std::string askAndGoOnTrying() {
    platform::Timer nextTry([] {
        if (!state.controllerConnected) FTutils::FT_OpenDevice(patienceOfATry);
    });
    nextTry.start(1000);
    return TsUtilities::tsMessageBox("", "The system is not connected.\r\nCheck the Cables and Power",
                                     "Retry,Ignore");
}

bool openAgainOrAsk() {
    while (!tryToOpenAgain()) {
        const std::string answer = askAndGoOnTrying();
        if (state.controllerConnected) return true;
        state.ignoreReconnect = answer == "Ignore";
        if (answer != "Retry") return false;
    }
    return true;
}

std::string notConnectedCountPath() {
    return Defines::installed(R"(supt\ftdi\Files\notConnectedCount.txt)");
}

void saveNotConnectedCount(std::int64_t count) {
    fileManager::updateTextFile(notConnectedCountPath(), xmiUtils::makeTag(numbers::toText(count), "COUNT"));
}

}  // namespace

bool FTutils::FT_OpenDevice(int patience) {
    const usbLink::Exchange exchange;
    rvCalibrate::closeFtdiPorts();
    state.forbiddenPort.clear();
    const bool wasOpening = std::exchange(state.isOpening, true);
    const auto listed = state.ports ? state.ports->list() : std::vector<SerialPorts::Listed>();
    // Nobody may send to the first device while the second is being asked.
    int found = 0;
    for (std::size_t index = 0; index < std::min(listed.size(), state.portHandle.size()); ++index)
        found |= openAndIdentify(listed[index], index, patience);
    state.isOpening = wasOpening;

    const bool isAlone = (found & usbLink::motorBit) != 0 && !usbLink::editionHasDisplay();
    state.linkState = isAlone ? usbLink::motorAlone : found;
    state.controllerConnected = isAlone || found == (usbLink::motorBit | usbLink::displayBit);
    if (state.controllerConnected && usbCommands::state.isSewOffOwed) usbCommands::sewOff();
    if (!state.controllerConnected) {
        state.linkCaptionText = std::string(" -").append(captionGap) + USBUtils::linkStatusText();
        return true;
    }
    state.isLost = state.ignoreReconnect = false;
    USBUtils::linkCaption();
    return false;
}

void FTutils::FT_Reconnect() {
    if (usbLink::isSimulation() || state.ignoreReconnect || state.isOpening || !rvCalibrate::usesUsb())
        return;
    const usbLink::Exchange exchange;
    stopRequest::state.stopRequested = true;
    state.isOpening = state.isLost = true;
    usbCommands::state.isSewOffOwed = usbCommands::state.sewingOn;
    state.FT_Keypress = false;
    rvCalibrate::closeFtdiPorts();
    platform::sleep(1000);
    if (openAgainOrAsk()) {
        platform::sleep(500);
        state.FT_Keypress = true;
    } else {
        rvCalibrate::closeFtdiPorts();
    }
    state.isOpening = false;
}

bool FTutils::regainLostLink() {
    if (!state.isLost || state.isOpening || usbLink::isSimulation()) return false;
    state.FT_Keypress = !FT_OpenDevice(patienceOfATry);
    if (state.isLost) rvCalibrate::closeFtdiPorts();
    return !state.isLost;
}

bool rvCalibrate::usesUsb() {
    const std::string file = fileManager::readTextFile(Defines::installed(R"(supt\auxfiles\USBtype.txt)"));
    return xmiUtils::getTag(file, "USBOFF") != "YES";
}

void rvCalibrate::closeFtdiPorts() {
    if (usbLink::hasMotor()) controllerOrigin::noteLinkBroken();
    usbLink::state.linkState = 0;
    usbLink::state.controllerConnected = false;
    for (auto& device : usbLink::state.portHandle)
        if (const auto open = std::exchange(device, nullptr)) open->close();
    usbLink::state.motorHandle = usbLink::state.displayHandle = nullptr;
    commandPages::state.commandPage.clear();
}

int rvCalibrate::notConnectedCount() {
    return numbers::toInt(xmiUtils::getTag(fileManager::readTextFile(notConnectedCountPath()), "COUNT"));
}

void rvCalibrate::incrementNotConnectedCount() {
    saveNotConnectedCount(std::int64_t{notConnectedCount()} + 1);
}

void rvCalibrate::resetNotConnectedCount() {
    saveNotConnectedCount(0);
}

void HQUtils::reportFtError(std::string_view name, int status) {
    constexpr std::string_view texts[] = {"Invalid Handle",
                                          "Device Not Found",
                                          "Device Not Opened",
                                          "General IO Error",
                                          "Insufficient Resources",
                                          "Invalid Parameter",
                                          "Invalid Baud Rate",
                                          "Device not opened for Erase",
                                          "Device not opened for Write",
                                          "Failed to write Device",
                                          "EEPROM read failed",
                                          "EEPROM write failed",
                                          "EEPROM erase failed",
                                          "EEPROM not present",
                                          "EEPROM not programmed",
                                          "Invalid Arguments",
                                          "not supported",
                                          "other error"};
    std::string line;
    if (status == noDevice) line.append(name).append(" - Device Count 0");
    if (status >= 1 && status <= std::ssize(texts)) line.append(name).append(" - ").append(texts[status - 1]);
    fileManager::writeTextFile(Defines::installed(R"(supt\auxfiles\FTerrorReport.txt)"),
                               line + "\r\n" + Utils::dateAndTime());
}

std::string USBUtils::linkStatusText() {
    constexpr std::pair<int, std::string_view> texts[] = {{0, ": USB not connected"},
                                                          {1, ": Display USB not connected"},
                                                          {2, ": Motor USB not connected"},
                                                          {3, ": USB Connected"},
                                                          {5, ": Motor USB Connected"}};
    for (const auto& [linkState, text] : texts)
        if (linkState == state.linkState) return numbers::toText(linkState).append(text);
    return {};
}

void USBUtils::linkCaption() {
    state.linkCaptionText = (" - " + SewModelHolder::machineName()).append(captionGap) + linkStatusText();
}
