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

namespace usbCommands {

namespace {

using Arguments = std::array<std::string_view, 4>;

const Command* findCommand(CommandName name) {
    const std::size_t index = indexOfCommand(name.text);
    return index == std::size(commands) ? nullptr : &commands[index].second;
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
    const int x = numbers::toInt(arguments[0]), y = numbers::toInt(arguments[1]);
    if (command.code == "SO") controllerOrigin::noteOriginSet();
    if (command.code == "MO") controllerOrigin::noteCountsSet(x, y);
    if (command.code == "MA") controllerOrigin::noteMove(x, y);
    if (command.code == "MR") controllerOrigin::noteMoveBy(x, y);
    if (const std::string_view step = arguments[0]; command.code == "Zs" && step.size() >= 14)
        controllerOrigin::noteMove(numbers::toInt(step.substr(0, 7)), numbers::toInt(step.substr(7, 7)));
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

void sendUsbCommand(CommandName name, std::string_view firstArg, std::string_view secondArg,
                    std::string_view thirdArg, std::string_view fourthArg) {
    const Arguments arguments{firstArg, secondArg, thirdArg, fourthArg};
    if (Debug::isDebugActive()) trace(text::upperCase(name.text), arguments);
    const Command* const command = findCommand(name);
    if (!command) return Debug::debugPrint("The controller has no command '" + std::string(name.text) + "'.");
    if (usbLink::isSimulation()) return;
    const usbLink::Exchange exchange;
    noteCounts(*command, arguments);
    if (const std::string code = translate(*command, arguments); !code.empty()) route(*command, code);
}

bool ask(CommandName query) {
    return askOnce(query) || askOnce(query);
}

bool askOnce(CommandName query, int patience) {
    const usbLink::Exchange exchange;
    sendUsbCommand(query);
    return USBUtils::waitForReply(patience);
}

std::string codeText(CommandName name, std::string_view firstArg, std::string_view secondArg,
                     std::string_view thirdArg, std::string_view fourthArg) {
    const Command* const command = findCommand(name);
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
