// The commands that the buttons of the front panel name: a table from word to function, filled by one file
// for each topic.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

namespace frontPanel {

struct Command {
    std::function<void()> run;
    /// Whether it has anything to do on this machine and in this job. Always, when empty.
    std::function<bool()> isOffered = {};
    /// Which picture and word its button shows now, for one that has several.
    std::function<int()> imageIndex = {};
    /// It ends what another command is at, and so is taken while that one runs.
    bool isStop = false;
};

using Commands = std::map<std::string, Command, std::less<>>;

/// Null for an unknown word.
const Command* findCommand(std::string_view word);

/// From inside a command: what the press answers in place of "OK".
void answerWith(std::string result);
/// On all screens, for the next pattern or zone.
void restartAllSteps();

// The topics
void addPlacingCommands(Commands& commands);
void addZoneCommands(Commands& commands);
void addLongarmCommands(Commands& commands);
void addSewingCommands(Commands& commands);
void addMeasuringCommands(Commands& commands);
void addRecordCommands(Commands& commands);
void addToolBoxCommand(Commands& commands);

/// The screens that commands open. Filled at start-up.
struct Screens {
    std::function<bool()> hasBasteBox;
    std::function<void()> basteBox;
};
inline Screens screens;

}  // namespace frontPanel
