/*
 * Cuts the byte stream of the motor controller into packets of 17 bytes and keeps what they say in
 * ControllerReply::state. Bytes pass from bytesWaiting, which fills the device's buffer, through
 * decodeWholePackets, which finds where a packet begins, to decode and decodeByLetter. Each
 * decoded packet raises the count of its letter, and the waits compare counts rather than values,
 * because a new reply may repeat the old value. Hooks run in the middle of decoding and may use
 * the link themselves, so the motor handle has to be looked up again after them.
 */
#include "carriage/link/ControllerReply.h"

#include "carriage/link/controllerOrigin.h"
#include "carriage/link/Device.h"
#include "carriage/link/deviceLink.h"
#include "carriage/link/linkState.h"
#include "carriage/link/stopRequest.h"
#include "carriage/link/Videdid820.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "machines/axisSigns.h"
#include "machines/machineAlarms.h"
#include "machines/MachineUniqueHandler.h"
#include "machines/SewingMachine.h"

#include <numeric>

namespace ControllerReply {

namespace {

constexpr int restOfAPacket = 800;  // milliseconds

// A plain char may be signed: without the cast the byte 200 could come out as -56, and the
// thresholds for state codes would miss it.
int codeOf(char byte) {
    return static_cast<unsigned char>(byte);
}

bool modelSays(std::string_view question) {
    return MachineUniqueHandler::runScript(question) == "TRUE";
}

void decodeMachineState(int value) {
    if (modelSays("COORDSOURCE70?")) {
        state.machineStateCode = value;
        Videdid8X0::BNstate(value);
    }
    // The ranges overlap: 100 can raise the thread alarm alone, 130 either of them. An alarm
    // counts when its sensing is on and it is not being ignored, and one is enough to request a
    // stop.
    if (modelSays("COORDSOURCE70_BTRX?")) {
        const auto& alarms = MachineUniqueHandler::alarms;
        const bool isThread = value > 63 && SewingMachine::threadSensingOnOff() && !alarms.threadAlarmIgnored;
        const bool isPower = value > 127 && SewingMachine::powerSensing() && !alarms.powerAlarmIgnored;
        if (isThread || isPower) {
            state.sensingCode = value;
            stopRequest::state.stopRequested = true;
        }
    }
    if (hooks.handleBarButton) hooks.handleBarButton(value);
    if (value == 64 && modelSays("OLVENDMACHINE?")) stopRequest::state.stopRequested = true;
}

/// The machine reports ten times the tension. Its limits are compared as texts.
std::string tensionOf(std::string_view field) {
    std::string tenfold = Utils::formatNumber(numbers::toDouble(field.substr(0, 4)), 12, 2);
    tenfold = std::string(text::trim(tenfold));
    // Text order agrees with number order while there is one digit before the point and two behind
    // it. A field of 0.05 lies below the lower limit and is replaced by 2.80 before the division.
    if (tenfold < "0.10" || tenfold > "9.99") tenfold = "2.80";
    std::string tension = numbers::toText(numbers::toDouble(tenfold) / 10);
    if (tension.find('.') == std::string::npos) tension += '.';
    // The added zeros guarantee four characters to cut, however short the quotient's text is.
    return (tension + "0000").substr(0, 4);
}

void decodeByLetter(char letter, int value, const std::string& x, const std::string& y) {
    const auto& signs = axisSigns::state;
    switch (letter) {
        case 'E':
            state.encoderX = numbers::toInt(x) * signs.encoderSignX;
            state.encoderY = numbers::toInt(y) * signs.encoderSignY;
            break;
        case 'M':
            state.motorX = numbers::toInt(x) * signs.motorSignX;
            state.motorY = numbers::toInt(y) * signs.motorSignY;
            // The signs are applied while decoding, so the counts handed on are the signed ones. A
            // later change of signs does not touch stored counts until the next reply of that
            // kind.
            controllerOrigin::noteCountsReported(state.motorX, state.motorY);
            break;
        case 'S':
            state.sliderId = numbers::toText(value);
            // These are the codes of raw bytes, not digits read as a number: the byte 'A' is
            // stored as "65".
            state.sliderIdExtra1 = numbers::toText(codeOf(x[0]));
            state.sliderIdExtra2 = numbers::toText(codeOf(x[1]));
            break;
        case 'Q':
            state.machineStatus = value;
            break;
        case 'V':
            state.motorModelField = x;
            state.motorVersionField = y;
            break;
        case 'D':
            state.motorDateText = joinPairs(x, '/');
            state.motorTimeText = joinPairs(y, ':');
            break;
        case 'N':
            state.motorSerial = x + y;
            break;
        case 'B':
            state.brandIdField = x;
            break;
        case 'F':
            decodeMachineState(value);
            break;
        case 'G':
            if (!modelSays("COORDSOURCE71?")) break;
            // The value is a character code here, so the digit '7', code 55, gives 55 - 48 = 7.
            state.bobbinLevelValue = numbers::toText(value - '0');
            state.bobbinLevelField = x;
            break;
        case 'P':
            if (modelSays("COORDSOURCE80?")) state.pingCountValue = value;
            break;
        case 'T':
            if (modelSays("COORDSOURCE84?")) state.tensionText = tensionOf(x);
            break;
        case 'c':
            if (hooks.noteSewOnReply && modelSays("COORDSOURCE99?"))
                hooks.noteSewOnReply(numbers::toInt(x), numbers::toInt(y));
            break;
        default:
            break;
    }
}

// The character test turns down a field into which a letter has slipped. One of blanks alone
// passes it and is left to isNumber.
bool isCount(std::string_view field) {
    return field.find_first_not_of(" +-.0123456789") == std::string_view::npos && numbers::isNumber(field);
}

/// Packets have no frame but their length. Behind one that was cut short, the bytes that make no sense are
/// skipped until the next begins; a wrong position would send the carriage astray.
bool beginsWithPacket(std::string_view bytes) {
    // The caller makes sure that 17 bytes are there, so the index and both fields lie within the
    // text. Positions have to prove themselves by two readable numbers; for other replies a letter
    // in front is enough.
    const char letter = bytes[0];
    if (letter == 'E' || letter == 'M') return isCount(bytes.substr(2, 7)) && isCount(bytes.substr(9, 7));
    return (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
}

int decodeWholePackets() {
    int count = 0;
    // Those who are told of a reply may talk to the controller, or close it.
    while (FTutils::bytesWaiting() >= static_cast<int>(packetSize)) {
        // Fetched anew in each round, since a hook called by decode may have closed or replaced
        // the device. A positive bytesWaiting has just shown that there is one.
        Device& motor = *usbLink::state.motorHandle;
        if (beginsWithPacket(motor.received)) {
            decode(motor.take(packetSize));
            ++count;
        } else {
            // Dropping one byte instead of a whole packet lets the test try the very next
            // position, so a good packet behind a fragment is not thrown away with it.
            motor.take(1);
        }
    }
    return count;
}

// The letter 0 stands for replies of whatever kind and gives the sum over the table.
unsigned countOf(char letter) {
    return letter == 0 ? std::accumulate(state.counts.begin(), state.counts.end(), 0U)
                       : state.counts[static_cast<unsigned char>(letter)];
}

}  // namespace

// "051524" with '/' becomes "05/15/24". The field needs at least four characters, because substr
// throws when it starts behind the end.
std::string joinPairs(std::string_view field, char separator) {
    std::string joined(field.substr(0, 2));
    return ((joined += separator).append(field.substr(2, 2)) += separator).append(field.substr(4, 2));
}

// Needs the full 17 bytes: the letter, one value byte, two fields of seven characters, and the
// switch byte at index 16.
void decode(std::string_view packet) {
    const std::string x(packet.substr(2, 7)), y(packet.substr(9, 7));
    state.replyCode = codeOf(packet[0]);
    state.replyXField = x;
    state.replyYField = y;
    state.switchByte = codeOf(packet[16]);
    if (packet[0] == 'Q') state.queryPacket = packet;
    // Counted before decodeByLetter, so that a hook called from there already finds this reply in
    // the counts.
    ++state.counts[static_cast<unsigned char>(packet[0])];
    decodeByLetter(packet[0], codeOf(packet[1]), x, y);
    if (hooks.recordDraw) hooks.recordDraw(state.encoderX, state.encoderY);
}

}  // namespace ControllerReply

int FTutils::bytesWaiting() {
    if (!usbLink::hasMotor()) return 0;
    // The result is the whole undecoded buffer, including a remainder from earlier calls, not just
    // what arrived now.
    if (usbLink::state.motorHandle->receive())
        return static_cast<int>(usbLink::state.motorHandle->received.size());
    HQUtils::reportFtError("FT_GetQueueStatus", HQUtils::ioError);
    // Returning 0 after the reconnect ends the loop in decodeWholePackets, and the waits go on
    // looking until their time is up.
    FT_Reconnect();
    return 0;
}

int FTutils::FT_ReadPos() {
    using namespace ControllerReply;
    const usbLink::Exchange exchange;
    const unsigned before = countOf(0);
    // Done when at least one reply has come and no byte is left over; a packet that has half
    // arrived keeps the wait going. A lost motor also ends it, so the buffer below is not touched
    // without a handle.
    const bool isComplete = platform::waitUntil(
        [&] {
            decodeWholePackets();
            return !usbLink::hasMotor() || (countOf(0) != before && bytesWaiting() == 0);
        },
        restOfAPacket);
    // What is left of an incomplete packet is dropped, so that it cannot be joined to the next
    // reply.
    if (!isComplete) usbLink::state.motorHandle->received.clear();
    return static_cast<int>(countOf(0) - before);
}

void FTutils::pollPosition() {
    ControllerReply::decodeWholePackets();
}

bool USBUtils::waitForReply(int timeout) {
    using namespace ControllerReply;
    if (usbLink::isSimulation()) return true;
    // The awaited letter is copied below because a hook may send a query of its own during the
    // wait and change it in the state.
    const usbLink::Exchange exchange;
    // After a command whose answer has no letter of its own, any reply will do.
    const char letter = state.awaitedLetter;
    // For a query with a letter the count dates from the asking, so an answer that was decoded
    // before this call still counts. Without a letter counting starts here.
    const unsigned before = letter == 0 ? countOf(0) : state.countWhenAsked;
    platform::waitUntil(
        [&] {
            decodeWholePackets();
            return countOf(letter) != before || !usbLink::state.controllerConnected;
        },
        timeout);
    // Compared once more, because the wait also ends when the connection is lost, and that is not
    // an answer.
    return countOf(letter) != before;
}
