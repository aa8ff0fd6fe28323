/*
 * Plays a device's bootloader: a jump command with the right guard and checksum makes it active,
 * and the bytes that follow are gathered until they form the readiness question or a whole record.
 */
#include "simulator/SimulatedBootloader.h"

#include "simulator/pageChecksum.h"

#include <charconv>

bool SimulatedBootloader::isJumpCommand(std::string_view bytes) {
    return bytes.size() == 11 && bytes.starts_with("JB$");
}

void SimulatedBootloader::jump(std::string_view command) {
    ++jumpCommands;
    incoming.clear();
    isActive = !needsResetButton && command.substr(3, 5) == guard && hasRightChecksum(command);
}

std::string SimulatedBootloader::answer(std::string_view bytes) {
    incoming += bytes;
    if (incoming == "@&$") {
        incoming.clear();
        return isDeaf ? "" : "?V" + version;
    }
    // A record has no line end: its first byte tells how long it is.
    std::size_t byteCount = 0;
    if (incoming.size() >= 3) std::from_chars(incoming.data() + 1, incoming.data() + 3, byteCount, 16);
    // Eleven characters frame a record and each data byte adds two, so a count of "10",
    // hexadecimal for 16, waits for 43.
    if (incoming.size() < 11 + 2 * byteCount) return {};
    return answerRecord(std::exchange(incoming, {}));
}

std::string SimulatedBootloader::answerRecord(const std::string& record) {
    records.push_back(record);
    const std::string answer = answerInstead ? answerInstead(static_cast<int>(records.size())) : "#";
    // A refused last record leaves the bootloader active, so it can come again.
    if (answer != "#" || record.substr(7, 2) != "01") return answer;
    hasWholeFile = true;
    isActive = false;
    return "@#";
}
