/*
 * Checks each page that arrives, splits it into commands and logs them. Moves go into a queue,
 * while other commands act at once or are answered. No thread or timer drives the carriage:
 * catchUp() makes the moves that are due by the clock, so whatever reads or changes the place, the
 * queue or the log of moves calls it first.
 */
#include "simulator/SimulatedController.h"

#include "core/text/numbers.h"
#include "core/text/textHelpers.h"
#include "platform/clock.h"
#include "simulator/pageChecksum.h"

#include <algorithm>

namespace {

/// 0 for what is no move.
std::size_t recordLength(std::string_view text) {
    // Two letters and two coordinates of seven characters make 16; the speeds behind them take two
    // more here and four after "Zs".
    if (text.starts_with("MA") || text.starts_with("MR")) return 18;
    return text.starts_with("Zs") ? 20 : 0;
}

/// Moves, back to back, or one other command. None when it is neither.
std::vector<std::string> commandsOf(std::string_view body) {
    if (recordLength(body) == 0) return {std::string(body)};
    std::vector<std::string> records;
    while (!body.empty()) {
        const std::size_t length = recordLength(body);
        // One bad piece spoils the whole page: 36 characters can be two "MA" moves, but a 37th
        // leaves a rest that is no move, and none is taken.
        if (length == 0 || length > body.size()) return {};
        records.emplace_back(body.substr(0, length));
        body.remove_prefix(length);
    }
    return records;
}

// Axis 0 stands in characters 2 to 8, axis 1 in 9 to 15.
int coordinate(std::string_view command, std::size_t axis) {
    return numbers::toInt(command.substr(2 + 7 * axis, 7));
}

}  // namespace

void SimulatedController::take(const std::string& page) {
    // A wrong checksum gives an empty body, which the check below logs as damaged, just like a
    // page that holds nothing but its checksum.
    const std::string body = hasRightChecksum(page) ? page.substr(0, page.size() - 3) : std::string();
    const std::vector<std::string> taken = commandsOf(body);
    if (body.empty() || taken.empty()) return damagedPages.push_back(page);
    pages.push_back(body);
    for (const std::string& command : taken) {
        commands.push_back(command);
        // A move is queued before catchUp(), so with no time per move it is made before onCommand
        // runs. Any other command is obeyed after it, so a query sees all moves that are due.
        if (recordLength(command) != 0) queue(command);
        catchUp();
        if (recordLength(command) == 0) obey(command);
        if (onCommand) onCommand(command);
    }
}

bool SimulatedController::hasRoom() {
    catchUp();
    return waiting.size() < queueSize;
}

void SimulatedController::obey(const std::string& command) {
    if (command == "SEW1") {
        isSewing = !refusesSewOn;
    } else if (command == "SEW0") {
        isSewing = false;
    } else if (command == "SO") {
        place = {};
        motor = {};
    } else if (command.starts_with("MO") && command.size() == 16) {
        // Only the motor counts are set anew; the carriage stays where it is.
        motor = {coordinate(command, 0), coordinate(command, 1)};
    } else if (command == "EG") {
        isCoupled = isPowered = true;
    } else if (command == "MD") {
        // The coupling stays, so the next move, which powers the motors, carries the carriage
        // along again. After "DE" a move turns the motors only.
        isPowered = false;
    } else if (command == "DE") {
        isCoupled = false;
    } else if (command == "ST") {
        // Moves that were already due have been made by take(), so only the rest is dropped.
        waiting.clear();
    } else if (command == "NU" || command == "ND") {
        isNeedleDown = command == "ND";
    } else if (command.starts_with("BF6")) {
        tension = numbers::toDouble(command.substr(3));
    } else {
        answer(command);
    }
}

void SimulatedController::answer(const std::string& query) {
    const auto say = [&](char letter, int value, const std::string& x = {}, const std::string& y = {}) {
        reply(packet(letter, value, x, y, switchByte));
    };
    const auto encoder = [&](std::size_t axis) {
        return numbers::toInt32(place[axis] * axes[axis].encoderCountsPerInch);
    };
    if (query == "ATI3") reply("ROVANTA          ");
    if (query == "RP") reply(counts('E', encoder(0), encoder(1)));
    if (query == "RM") reply(counts('M', motor[0], motor[1]));
    if (query == "SM") say('S', sliderId);
    if (query == "QY") say('Q', isNeedleDown ? 4 : 0);
    // A linked machine adds a second packet behind the first.
    if (query == "QY" && isLinked) say('F', machineState);
    if (query == "VR")
        say('V', ' ', model, bootloader.hasWholeFile ? bootloader.versionOfNewFirmware : version);
    if (query == "TD") say('D', ' ', "051524", "133000");
    if (query == "EER") say('N', ' ', "SIM0000", "0000001");
    // take() logs the command before it is answered, so the first "PC" reports 1, and the 256th
    // reports 0. clearLog() starts the count again.
    if (query == "PC") say('P', count("PC") % 256);
    if (query == "BF8") say('G', '0' + bobbinLevel);
    // The tension goes out tenfold: 0.28 becomes 2.8.
    if (query == "BF7") say('T', ' ', numbers::toText(numbers::roundTo(tension * 10, 2)));
    if (query == "B?") say('B', ' ', "0");
    if (query == "CR") say('c', ' ', refusesSewOn ? "1" : "0", "0");
}

std::string SimulatedController::counts(char letter, int x, int y) const {
    const auto field = [](int value) { return Utils::padString(numbers::toText(value), 7, 2, " "); };
    return packet(letter, '@', field(x), field(y), switchByte);
}

void SimulatedController::queue(const std::string& record) {
    // A move starts when the last waiting one ends, or now if none waits. With 100 ms per move,
    // three moves queued at 1000 are due at 1100, 1200 and 1300.
    const qint64 start = std::max(platform::now(), waiting.empty() ? 0 : waiting.back().due);
    // Whether the machine sews is fixed here, so a "SEW0" that comes later does not change moves
    // still waiting.
    waiting.push_back({record, start + millisecondsPerMove, isSewing});
}

void SimulatedController::catchUp() {
    for (; !waiting.empty() && waiting.front().due <= platform::now(); waiting.pop_front())
        make(waiting.front());
}

void SimulatedController::make(const Waiting& move) {
    isPowered = true;
    for (std::size_t axis = 0; axis < 2; ++axis) {
        // "MR" gives the distance itself, the others a target. With the motor at 1000, "MA" to
        // 3286 makes 2286 steps, one inch at the default scale.
        const int steps = coordinate(move.record, axis) - (move.record.starts_with("MR") ? 0 : motor[axis]);
        motor[axis] += steps;
        if (isCoupled && !isHeldUp) place[axis] += steps / axes[axis].motorCountsPerInch;
    }
    made.push_back({motor[0], motor[1], MyPoint(static_cast<float>(place[0]), static_cast<float>(place[1])),
                    move.record.substr(16), move.isSewing});
}

// The reference is to the live log: later moves appear in it, and clearLog() empties it.
const std::vector<SimulatedController::Move>& SimulatedController::moves() {
    catchUp();
    return made;
}

std::vector<MyPoint> SimulatedController::path() {
    std::vector<MyPoint> points;
    for (const Move& move : moves())
        points.push_back(move.at);
    return points;
}

std::vector<MyPoint> SimulatedController::sewnPath() {
    std::vector<MyPoint> points;
    for (const Move& move : moves())
        if (move.isSewing) points.push_back(move.at);
    return points;
}

int SimulatedController::count(std::string_view code) const {
    return static_cast<int>(std::ranges::count_if(
        commands, [&](const std::string& command) { return command.starts_with(code); }));
}

void SimulatedController::clearLog() {
    // Moves already due are made first, or they would turn up in the fresh log. Those not yet due
    // will still be logged.
    catchUp();
    made.clear();
    pages.clear();
    commands.clear();
    damagedPages.clear();
}

MyPoint SimulatedController::position() {
    catchUp();
    return {static_cast<float>(place[0]), static_cast<float>(place[1])};
}

bool SimulatedController::push(MyPoint to) {
    catchUp();
    // The motor counts stay as they were, so after a push only the encoder counts show the new
    // place.
    if (!isEngaged()) place = {to.x, to.y};
    return !isEngaged();
}

// The logs, the needle and the tension are kept, and so is an open port.
void SimulatedController::restart() {
    catchUp();
    waiting.clear();
    place = {};
    motor = {};
    isCoupled = isPowered = isSewing = false;
}
