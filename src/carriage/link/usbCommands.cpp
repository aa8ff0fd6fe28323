#include "carriage/link/usbCommands.h"

#include "carriage/link/accessCodes.h"
#include "carriage/link/commandPages.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/ControllerReply.h"
#include "carriage/link/linkState.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "core/text/timeHelpers.h"
#include "machines/axisSigns.h"
#include "machines/MachineUniqueHandler.h"
#include "platform/clock.h"

#include <algorithm>
#include <array>
#include <unordered_map>

namespace usbCommands {

namespace {

using Arguments = std::array<std::string_view, 4>;

/// What follows the code.
enum class Fields { none, first, firstTwo, padded, position, positionAndSpeeds, stitchLength, linkGuard };
enum class Route { atOnce, moveAtOnce, stitchAtOnce, bufferedMove, flush };

struct Command {
    std::string_view code;
    Fields fields = Fields::none;
    Route route = Route::atOnce;
    int width = 0;         // of a padded field
    char replyLetter = 0;  // of a query
};

constexpr Command query(std::string_view code, char replyLetter) {
    return {code, Fields::none, Route::atOnce, 0, replyLetter};
}

/// Sets the needle going.
constexpr Command stitching(std::string_view code, Fields fields = Fields::none) {
    return {code, fields, Route::stitchAtOnce};
}

constexpr Command padded(std::string_view code, int width) {
    return {code, Fields::padded, Route::atOnce, width};
}

constexpr std::pair<std::string_view, Command> commands[] = {
    {"MOVE ABS", {"MA", Fields::positionAndSpeeds, Route::bufferedMove}},
    {"MOVE ABS IM", {"MA", Fields::positionAndSpeeds, Route::moveAtOnce}},
    {"MOVE REL", {"MR", Fields::positionAndSpeeds, Route::bufferedMove}},
    {"MOVE REL IM", {"MR", Fields::positionAndSpeeds, Route::moveAtOnce}},
    {"SMOOTH ABS", {"Zs", Fields::first, Route::bufferedMove}},
    {"SMOOTH ABS IM", {"Zs", Fields::first, Route::moveAtOnce}},
    {"SEND", {"SEND", Fields::none, Route::flush}},

    {"SET MOTOR", {"MO", Fields::position}},
    {"MOVE ENGAGE MOTOR", padded("MZ", 7)},
    {"STITCH LENGTH", {"SL", Fields::stitchLength}},
    {"STITCH LENGTH RV ONLY", {"sl", Fields::stitchLength}},
    {"SEW SPEED", padded("SP", 3)},
    {"POT TEST", padded("PT", 3)},
    {"KEY PRESS TIME", padded("TT", 4)},
    {"WRITE MOTOR SERIAL NUMBER", padded("EEW", 14)},
    {"PULSE MODE", stitching("PM", Fields::first)},
    {"VEDDIC SPEED", {"PD", Fields::first}},
    {"SET BN SPEED", {"BF5", Fields::first}},
    {"SET TENSION", {"BF6", Fields::first}},
    {"SPEED FACTOR", {"SF", Fields::first}},
    {"SET STITCH COUNTER", {"SC", Fields::first}},
    {"SET BRANDID", {"BR", Fields::firstTwo}},

    {"ATTEN", {"ATI3"}},
    {"MOTOR VERSION", query("VR", 'V')},
    {"MOTOR DATE", query("TD", 'D')},
    {"READ MOTOR SERIAL NUMBER", query("EER", 'N')},
    {"STOP", {"ST"}},
    {"SEW MODEL", query("SM", 'S')},
    {"SLIDER ID", query("SM", 'S')},
    {"SEW ON", stitching("SEW1")},
    {"SEW OFF", {"SEW0"}},
    {"SET ORIGIN", {"SO"}},
    {"REPORT ENCODER POSITION", query("RP", 'E')},
    {"REPORT MOTOR POSITION", query("RM", 'M')},
    {"WAIT1", {"W1"}},
    {"WAIT2", {"W2"}},
    {"WAIT3", {"W3"}},
    {"WAIT4", {"W4"}},
    {"WAIT ANY", {"W0"}},
    {"WAIT NEEDLE", {"WN"}},
    {"MOTOR DISABLE", {"MD"}},
    {"ENGAGE", {"EG"}},
    {"ENABLE SENSORS", {"ES"}},
    {"DISABLE SENSORS", {"DS"}},
    {"DISENGAGE", {"DE"}},
    {"LIMIT SWITCH", {"LS"}},
    {"VEDDIC ON", {"SS1"}},
    {"VEDDIC OFF", {"SS0"}},
    {"VEDDIC OFF NO SEW OFF", {"SS2"}},
    {"RECORD ON", {"TL1"}},
    {"RECORD OFF", {"TL0"}},
    {"STARTSTOP", {"BE"}},
    {"NEEDLE UP", {"NU"}},
    {"NEEDLE DOWN", {"ND"}},
    {"SEW NO", {"SN"}},
    {"QUERY", query("QY", 'Q')},
    {"CUT THREAD", {"CT"}},
    {"AUTOCUT OFF", {"CA0"}},
    {"AUTOCUT ON", {"CA1"}},
    {"PING COUNT", query("PC", 'P')},
    {"COM LOG QUERY", query("CR", 'c')},
    {"TEST SLIDER", {"TS"}},
    {"TIMEOUT ENABLE", {"TM1"}},
    {"TOE", {"TM1"}},
    {"TIMEOUT DISABLE", {"TM0"}},
    {"TOD", {"TM0"}},
    {"GET STITCH COUNTER", {"GC"}},
    {"SELF REGULATE ON", {"SR1"}},
    {"SELF REGULATE OFF", {"SR0"}},
    {"GET BRANDID", query("B?", 'B')},
    {"SM ENTER", {"HS", Fields::linkGuard}},
    {"SM EXIT", {"HE"}},
    {"SM RESET", {"H!"}},
    {"SM GO", stitching("HG")},
    {"SM STOP", {"HP"}},
    {"SM OFF", {"HO"}},
    {"SM FORCE UP", {"FU"}},
    {"SM FORCE DOWN", {"FD"}},
    {"SM REGULATE", {"R1"}},
    {"SM MANUAL", {"R0"}},
    {"FOOT UP", {"BF1"}},
    {"FOOT DOWN", {"BF0"}},
    {"SINGLE STITCH", stitching("BF4")},
    {"1 STITCH", stitching("S1")},
    {"GET TENSION", query("BF7", 'T')},
    {"BOBBIN LEVEL", query("BF8", 'G')},
    {"ACTIVATE", {"BF9"}},
    {"BL ENABLE", {"BO1"}},
    {"BL DISABLE", {"BD0"}},
    {"BL VALUE", {"BV"}},
    {"ARTISTIC NEEDLE MODE", {"AF0"}},
    {"ARTISTIC CRUISE MODE", {"AF1"}},
    {"ARTISTIC START", stitching("AF2")},
    {"ARTISTIC STOP", {"AF3"}},
    {"ARTISTIC JOG", {"AF4"}},
    {"ARTISTIC STATUS", {"AF5"}},
    {"WAIT MODE OFF", {"WM0"}},
    {"WAIT MODE ON", {"WM1"}},
};

const Command* find(std::string_view upperName) {
    static const std::unordered_map<std::string_view, Command> byName(std::begin(commands),
                                                                      std::end(commands));
    const auto found = byName.find(upperName);
    return found == byName.end() ? nullptr : &found->second;
}

std::string coordinate(std::string_view counts, int sign) {
    constexpr int width = 7;
    return sign < 0 ? padField(numbers::toText(0 - numbers::toDouble(counts)), width)
                    : padField(counts, width);
}

std::string position(const Arguments& arguments) {
    const auto& signs = axisSigns::state;
    return coordinate(arguments[0], signs.motorSignX) + coordinate(arguments[1], signs.motorSignY);
}

std::string translate(const Command& command, const Arguments& arguments) {
    std::string code(command.code);
    switch (command.fields) {
        case Fields::none:
            return code;
        case Fields::first:
            return code.append(arguments[0]);
        case Fields::firstTwo:
            return code.append(arguments[0]).append(arguments[1]);
        case Fields::padded:
            return code + padField(arguments[0], command.width);
        case Fields::position:
            return code + position(arguments);
        case Fields::positionAndSpeeds:
            return code.append(position(arguments)).append(arguments[2]).append(arguments[3]);
        case Fields::stitchLength:
            // The controller counts from seven stitches an inch.
            if (!numbers::isNumber(arguments[0])) return {};
            return code + numbers::toText(numbers::toDouble(arguments[0]) - 7);
        case Fields::linkGuard:
            return code + accessCodes::linkGuard();
    }
    return {};
}

/// The reply in the line is the last one before the command.
void trace(const std::string& name, const Arguments& arguments) {
    std::vector<std::string> pieces{":  ", padField(name, 31)};
    if (name.starts_with("SMOOTH ABS")) {
        std::string step(arguments[0]);
        if (step.size() >= 2) step.insert(step.size() - 2, " ");
        pieces.insert(pieces.end(), {step, "                    RESPONSE:"});
    } else {
        for (const std::string_view argument : arguments)
            pieces.push_back(padField(argument, 9));
        pieces.emplace_back("RESPONSE:");
    }
    const auto& reply = ControllerReply::state;
    pieces.insert(pieces.end(), {"    ", padField(reply.replyXField, 9), padField(reply.replyYField, 9),
                                 Utils::getElapsedText()});
    Debug::debugPrint(text::join(pieces, " "));
}

/// What has come so far is no answer to this query, and bytes that are left over would spoil the next reply.
void sendQuery(const std::string& code, char replyLetter) {
    if (FTutils::bytesWaiting() > 0) FTutils::FT_ReadPos();
    auto& reply = ControllerReply::state;
    const unsigned countWhenAsked = reply.counts[static_cast<unsigned char>(replyLetter)];
    commandPages::sendAtOnce(code);
    reply.awaitedLetter = replyLetter;
    reply.countWhenAsked = countWhenAsked;
}

void noteCounts(const Command& command, const Arguments& arguments) {
    if (!usbLink::hasMotor()) return;
    const bool isZero = arguments[0] == "0" && arguments[1] == "0";
    if (command.code == "SO") controllerOrigin::noteOriginSet();
    if (command.code == "MO") controllerOrigin::noteCountsSet(isZero);
    if (command.code == "MA" && isZero) controllerOrigin::noteMoveToZero();
    if (command.code == "MD" || command.code == "DE") controllerOrigin::noteRelease();
}

void route(const Command& command, const std::string& code) {
    switch (command.route) {
        case Route::bufferedMove:
            return commandPages::bufferMove(code);
        case Route::moveAtOnce:
            return commandPages::sendMoveAtOnce(code);
        case Route::flush:
            return commandPages::flush();
        case Route::stitchAtOnce:
        case Route::atOnce:
            if (command.replyLetter != 0) return sendQuery(code, command.replyLetter);
            command.route == Route::atOnce ? commandPages::sendAtOnce(code)
                                           : commandPages::sendStitchAtOnce(code);
            ControllerReply::state.awaitedLetter = 0;
    }
}

}  // namespace

void sendUsbCommand(std::string_view name, std::string_view firstArg, std::string_view secondArg,
                    std::string_view thirdArg, std::string_view fourthArg) {
    const std::string upperName = text::upperCase(name);
    const Arguments arguments{firstArg, secondArg, thirdArg, fourthArg};
    if (Debug::isDebugActive()) trace(upperName, arguments);
    const Command* const command = usbLink::isSimulation() ? nullptr : find(upperName);
    if (!command) return;
    const usbLink::Exchange exchange;
    noteCounts(*command, arguments);
    if (const std::string code = translate(*command, arguments); !code.empty()) route(*command, code);
}

bool ask(std::string_view query) {
    return askOnce(query) || askOnce(query);
}

bool askOnce(std::string_view query, int patience) {
    const usbLink::Exchange exchange;
    sendUsbCommand(query);
    return USBUtils::waitForReply(patience);
}

std::string codeText(std::string_view name, std::string_view firstArg, std::string_view secondArg,
                     std::string_view thirdArg, std::string_view fourthArg) {
    const Command* const command = find(text::upperCase(name));
    return command ? translate(*command, {firstArg, secondArg, thirdArg, fourthArg}) : std::string();
}

void dropWaitingMoves() {
    commandPages::state.commandPage.clear();
}

void sewOff() {
    using MachineUniqueHandler::runScript;
    if (!state.sewingOn) return;
    state.isSewOffOwed = false;
    if (runScript("SCRIPTSEWOFF").empty()) {
        runScript("PRESEWOFFWAIT");
        sendUsbCommand("SEW OFF");
        sendUsbCommand("SEND");
        if (runScript("SEWOFFWAIT").empty() && !usbLink::isSimulation()) platform::pause(500);
    }
    state.sewingOn = state.isSewOffOwed = !usbLink::isSimulation() && !usbLink::state.controllerConnected;
}

std::string padField(std::string_view value, int width) {
    return Utils::padString(value, width, 0, " ");
}

}  // namespace usbCommands
