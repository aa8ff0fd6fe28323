// All commands of the motor controller, and the type of their names, by which the compiler knows a misspelt
// one. They are sent by usbCommands.h.
#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>
#include <utility>

namespace usbCommands {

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

inline constexpr std::pair<std::string_view, Command> commands[] = {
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

/// Where it stands in the table, whatever the case of its letters; behind the end for an unknown name.
constexpr std::size_t indexOfCommand(std::string_view name) {
    const auto upper = [](char letter) {
        return letter >= 'a' && letter <= 'z' ? static_cast<char>(letter - 'a' + 'A') : letter;
    };
    std::size_t index = 0;
    while (index < std::size(commands) && !std::ranges::equal(commands[index].first, name, {}, {}, upper))
        ++index;
    return index;
}

/// A slip in "SEW OFF" would leave the needle going without a word. So a name that is written out in the code
/// does not compile unless it is one of the above.
class CommandName {
  public:
    consteval CommandName(const char* name) : text(name) {
        if (indexOfCommand(text) == std::size(commands)) throw "The controller has no such command";
    }
    /// A name from a machine's script, which may be unknown.
    constexpr explicit CommandName(std::string_view name) : text(name) {}

    std::string_view text;
};

}  // namespace usbCommands
