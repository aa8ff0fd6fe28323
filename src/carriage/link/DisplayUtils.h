// The hand-held display beside the carriage: its commands by their readable names, its answers and its keys.
// Nothing is written while the link has no display.
#pragma once

#include <string>
#include <string_view>

namespace DisplayUtils {

struct State {
    bool displayInfoMode = false;  // the answer to a query is expected, not a key
    std::string lastDisplayKey;    // its code in decimal

    std::string displayModelField, displayVersionField;
    std::string displayDateText;  // "05/15/24"
};
inline State state;

/// All names are in the table of DisplayUtils.cpp; others write nothing.
void sendDisplayCommand(std::string_view command, std::string_view text1 = {}, std::string_view text2 = {},
                        std::string_view text3 = {}, std::string_view text4 = {});

/// Asks for its model, version and date, and those of its bootloader.
void readDisplayInfo();

}  // namespace DisplayUtils

namespace FTutils {

/// False when it could not be written.
bool sendToDisplay(std::string_view text);

/// Waits half a second at most for a key or an answer, and takes it in. Returns its length.
int FT_ReadKey();
/// The same when something has come.
void pollKeys();

}  // namespace FTutils
