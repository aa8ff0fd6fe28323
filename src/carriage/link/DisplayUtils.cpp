/*
 * Turns readable command names into the display's short codes, sends them, and decodes what comes
 * back. A command is looked up in the table, gets its fields appended and leaves through
 * sendToDisplay. Incoming bytes go through FT_ReadKey, where displayInfoMode decides between an
 * answer and a key, so the flag must be right before the read. Answers are sorted by their first
 * letter into ControllerReply::state or DisplayUtils::state.
 */
#include "carriage/link/DisplayUtils.h"

#include "carriage/link/ControllerReply.h"
#include "carriage/link/Device.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/usbCommands.h"
#include "core/asking/errorBox.h"
#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <array>

using DisplayUtils::state;

namespace {

constexpr Device::Handshake handshake{.ctsWait = 1000, .hold = 50, .release = 20};
constexpr std::size_t keySize = 2;

struct Command {
    std::string_view name, code;
    std::string_view fields;  // a letter for each: t as it is, U in upper case, s a serial number
};

// Names are compared in upper case, so a row with a small letter in its name would never be found.
constexpr Command commands[] = {
    {"ATTEN", "ATI3", ""},
    {"DISPLAY VERSION", "VR", ""},
    {"DISPLAY DATE", "TD", ""},
    {"BL DISPLAY VERSION", "MDM", ""},
    {"BL DISPLAY DATE", "MDD", ""},
    {"WRITE DISPLAY SERIAL NUMBER", "EEW", "s"},
    {"READ DISPLAY SERIAL NUMBER", "EER", ""},
    {"VEDDIC ON", "SS1", ""},
    {"VEDDIC OFF", "SS0", ""},
    {"PULSE MODE ON", "SS2", ""},
    {"DISPLAY GRAPHIC", "DG", "t"},
    {"MENU BUTTON TEXT", "MB", "tttt"},
    {"MENU LIST", "ML", "ttt"},
    {"MIDDLE LINE", "MT", "tU"},
    {"MENU NEXT", "MN", ""},
    {"MENU PREV", "MP", ""},
    {"DISPLAY BUTTON TEXT", "DT", "tttU"},
    {"DISPLAY 6 BUTTONS", "DM01", ""},
    {"DISPLAY 8 BUTTONS", "DM02", ""},
    {"CLEAR DISPLAY NORMAL", "DM00", ""},
    {"CLEAR DISPLAY REVERSE", "DM03", ""},
    {"DISPLAY SETTINGS", "DM04", ""},
    {"MESSAGE SCREEN", "MS", "tU"},
    {"BACKLIGHT BLUE", "BL2", ""},
    {"BACKLIGHT RED", "BL1", ""},
    {"BACKLIGHT OFF", "BL0", ""},
    {"BACKLIGHT BOTH", "BL3", ""},
    {"MENU ITEM", "MI", ""},
    {"MENU MAIN", "DM05", ""},
    {"MENU UPPER LEFT", "DM06", ""},
    {"MENU LOWER RIGHT", "DM21", ""},
    {"DISPLAY LOGO", "DM07", ""},
    {"MENU CAL", "DM08", ""},
    {"MENU PATTERN PLACEMENT", "DM18", ""},
    {"MENU NEEDLE", "DM09", ""},
    {"MENU STITCH", "DM19", ""},
    {"MENU BOBBIN", "DM10", ""},
    {"MENU START", "DM11", ""},
    {"MENU FINISH", "DM12", ""},
    {"MENU SINGLE POINT", "DM13", ""},
    {"MENU TWO POINT", "DM14", ""},
    {"MENU RECTANGLE", "DM15", ""},
    {"MENU TILTED RECTANGLE", "DM16", ""},
    {"MENU QUADRILATERAL", "DM17", ""},
    {"MENU CONSTANT SPEED", "DM20", ""},
    {"MENU MEASURE", "DM30", ""},
    {"MENU STITCH REGULATOR", "DM50", ""},
    {"MENU RECORD", "DM60", ""},
    {"HEADER BOX", "DM23", ""},
    {"HEADER KEY", "HK", "ttt"},
    {"HEADER TEXT", "HS", "U"},
    {"FOOTER TEXT", "FS", "U"},
    {"CONTRAST UP", "CU", ""},
    {"CONTRAST DOWN", "CD", ""},
    {"CONTRAST SAVE", "CW", ""},
};

std::string field(char form, std::string_view text) {
    if (form == 's') return usbCommands::padField(text, 14);
    return form == 'U' ? text::upperCase(text) : std::string(text);
}

// A failed read is reported, reconnects the link and counts as nothing waiting. The reconnect may
// change displayHandle, so callers must fetch it anew afterwards.
std::size_t displayBytesWaiting() {
    const auto display = usbLink::state.displayHandle;
    if (!display) return 0;
    if (display->receive()) return display->received.size();
    HQUtils::reportFtError("FT_GetQueueStatus", HQUtils::ioError);
    FTutils::FT_Reconnect();
    return 0;
}

std::string codeText(char byte) {
    // Without the cast a byte above 127 would come out negative where char is signed: 0xC8 gives
    // "200", not "-56".
    return numbers::toText(static_cast<unsigned char>(byte));
}

void decodeInformation(std::string packet) {
    // Even a short answer ends the mode, so readDisplayInfo has to set it again before each query.
    state.displayInfoMode = false;
    if (packet.size() < ControllerReply::packetSize) {
        Utils::showErrorBox("FT_ReadKey", {0, "The display's answer was cut short.", "Display"});
        if (packet.size() < 2) return;
        // Blanks fill up a short answer, because substr throws when it starts behind the end: a
        // packet of five bytes has no position 9.
        packet.resize(ControllerReply::packetSize, ' ');
    }
    if (packet[0] == 'S') ControllerReply::state.sliderId = codeText(packet[1]);
    if (packet[0] == 'Q') ControllerReply::state.queryPacket = packet;
    if (packet[0] == 'D') state.displayDateText = ControllerReply::joinPairs(packet.substr(2, 7), '/');
    if (packet[0] == 'V') {
        state.displayModelField = packet.substr(2, 7);
        state.displayVersionField = packet.substr(9, 7);
    }
}

void decodeKey(std::string_view packet) {
    if (packet.size() < keySize) return;
    // After a leading zero byte the code is taken from the second pair, if there is one: 0, 0, 65,
    // 0 gives "65", while 0, 0 alone gives "0".
    state.lastDisplayKey = codeText(packet[0] == 0 && packet.size() >= 2 * keySize ? packet[2] : packet[0]);
}

}  // namespace

// For example, "middle line" with "3" and "Ready" finds the code MT with the fields tU and sends
// "MT3READY". Texts beyond the fields are ignored.
void DisplayUtils::sendDisplayCommand(std::string_view command, std::string_view text1,
                                      std::string_view text2, std::string_view text3,
                                      std::string_view text4) {
    const std::string name = text::upperCase(command);
    const auto found = std::ranges::find(commands, name, &Command::name);
    if (found == std::end(commands)) return;
    const std::array texts{text1, text2, text3, text4};
    std::string code(found->code);
    // The index into texts is not checked, so no row of the table may have more than four field
    // letters.
    for (std::size_t i = 0; i < found->fields.size(); ++i)
        code += field(found->fields[i], texts[i]);
    FTutils::sendToDisplay(code);
}

void DisplayUtils::readDisplayInfo() {
    if (!usbLink::hasDisplay()) return;
    const usbLink::Exchange exchange;
    for (const std::string_view query : {"DISPLAY VERSION", "DISPLAY DATE", "READ DISPLAY SERIAL NUMBER",
                                         "BL DISPLAY VERSION", "BL DISPLAY DATE"}) {
        state.displayInfoMode = true;
        sendDisplayCommand(query);
        FTutils::FT_ReadKey();
    }
}

bool FTutils::sendToDisplay(std::string_view text) {
    using Outcome = Device::Outcome;
    if (!usbLink::hasDisplay()) return true;
    const usbLink::Exchange exchange;
    Outcome outcome = usbLink::state.displayHandle->send(std::string(text), handshake);
    // With noDtr nothing has left yet, so a second try cannot send the command twice. The
    // reconnect may lose the display, hence the new check; the outcome then stays noDtr and the
    // result is false.
    if (outcome == Outcome::noDtr) {
        FT_Reconnect();
        if (usbLink::hasDisplay()) outcome = usbLink::state.displayHandle->send(std::string(text), handshake);
    }
    // Only a failed write raises the stop and tells the user; other failures just return false.
    if (outcome == Outcome::writeFailed) {
        stopRequest::state.stopRequested = true;
        TsUtilities::tsMessageBox("Display Connection Error", "Make sure the Display is connected.", "OK");
    }
    return outcome == Outcome::sent;
}

int FTutils::FT_ReadKey() {
    const usbLink::Exchange exchange;
    const std::size_t expected = state.displayInfoMode ? ControllerReply::packetSize : keySize;
    platform::waitUntil([&] { return displayBytesWaiting() >= expected; }, 500);
    // After a timeout a partial answer is still taken in. Zero also covers a display that is gone,
    // which keeps a null handle from being used below.
    if (displayBytesWaiting() == 0) return 0;
    const std::string packet = usbLink::state.displayHandle->take(ControllerReply::packetSize);
    if (state.displayInfoMode)
        decodeInformation(packet);
    else
        decodeKey(packet);
    return static_cast<int>(packet.size());
}

void FTutils::pollKeys() {
    // With a whole key there, the wait in FT_ReadKey is already met, provided displayInfoMode is
    // off; otherwise it would wait for a full packet.
    if (displayBytesWaiting() >= keySize) FT_ReadKey();
}
