// What the motor controller has answered, and the waits for its answers. Each value stays until a reply of
// its kind brings a new one.
#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>

namespace ControllerReply {

inline constexpr std::size_t packetSize = 17;

/// The limit switches in switchByte.
inline constexpr int leftSwitch = 0x01, rightSwitch = 0x04, backSwitch = 0x10, frontSwitch = 0x40;

struct State {
    // Of every reply
    int replyCode = 0;
    std::string replyXField, replyYField;
    int switchByte = 0;

    // In counts, with the axis signs applied
    int encoderX = 0, encoderY = 0;
    int motorX = 0, motorY = 0;

    // Who the controller is
    std::string sliderId, sliderIdExtra1, sliderIdExtra2;
    std::string motorModelField, motorVersionField;
    std::string motorDateText, motorTimeText;  // "05/15/24", "13:30:00"
    std::string motorSerial;
    std::string brandIdField;

    // The sewing machine
    std::string queryPacket;
    int machineStatus = 0;  // 4: the needle is down
    int machineStateCode = 0;
    int sensingCode = 0;  // of the last thread or power alarm
    std::string bobbinLevelValue, bobbinLevelField;
    int pingCountValue = 0;
    std::string tensionText;

    // How many replies of each letter have come, and the one that the last query is answered with
    std::array<unsigned, 256> counts{};
    char awaitedLetter = 0;
    unsigned countWhenAsked = 0;
};
inline State state;

/// Who else wants to know of replies. Any may be empty.
struct Hooks {
    /// After every reply, with the last encoder position: the recording draws the carriage's path.
    std::function<void(int encoderX, int encoderY)> recordDraw;
    /// The controller says whether the sewing machine took the last Sew On: x above 0 is a refusal.
    std::function<void(int x, int y)> noteSewOnReply;
    /// Every state byte that comes unasked; some of them are the buttons of the handle bars.
    std::function<void(int code)> handleBarButton;
};
inline Hooks hooks;

void decode(std::string_view packet);
/// The replies of a version or date query, which the display gives in the same form.
std::string joinPairs(std::string_view field, char separator);

}  // namespace ControllerReply

namespace FTutils {

/// How many bytes of the controller have not been decoded. A port that has failed is opened again.
int bytesWaiting();

/// Decodes all replies that have come; waits 800 ms for a first one, or for the rest of one that has begun.
/// Returns how many there were.
int FT_ReadPos();

/// Decodes the replies that have come whole, and waits for nothing.
void pollPosition();

}  // namespace FTutils

namespace USBUtils {

/// Waits, three seconds at most, for the answer to the last query that was sent; false when it did not come.
/// What had come before the query does not count. In simulation it is true at once. Most ask by
/// usbCommands::ask.
[[nodiscard]] bool waitForReply(int timeout = 3000);

}  // namespace USBUtils
