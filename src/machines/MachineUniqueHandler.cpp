/*
 * Looks up a script by its name and runs its lines in order; the last line that is not empty gives
 * the answer. Each line has the call's arguments filled in, is logged, and goes to interpret,
 * which decides whether it is a nested script, a thread check, a mere answer, a step done here or
 * one for the machine. RUN leads back into runScript, so the shared state counts the depth. While
 * the developer's tool is switched on, a script goes to the tool instead, and the caller waits for
 * its result.
 */
#include "machines/MachineUniqueHandler.h"

#include "core/asking/messageBox.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "machines/MachineCommands.h"
#include "machines/machineScripts.h"
#include "platform/clock.h"

#include <algorithm>
#include <array>
#include <utility>

namespace MachineUniqueHandler {

namespace {

// The command and the single arguments are copies, but argumentText points into the parsed text,
// which must therefore outlive the Line.
struct Line {
    std::string command;  // in upper case
    std::string_view argumentText;
    std::array<std::string, 4> arguments;
};

// What stands behind the name, also as up to four single arguments.
Line parse(std::string_view text) {
    // Without a comma, find gives npos, which min turns into the length: the whole text is then
    // the name.
    const auto comma = std::min(text.find(','), text.size());
    Line line{text::upperCase(text::trim(text.substr(0, comma))), {}, {}};
    if (comma < text.size()) line.argumentText = text.substr(comma + 1);
    auto next = line.arguments.begin();
    text::forEachPiece(line.argumentText, ",", [&](std::string_view argument) {
        // A fifth argument and those after it are dropped here but remain in argumentText. That is
        // why MESSAGE, which uses the latter, can show a text with many commas.
        if (next != line.arguments.end()) *next++ = text::trim(argument);
    });
    return line;
}

// A slip in a script must not hold up the program.
int milliseconds(const Line& line) {
    // "DELAY,60000" thus waits ten seconds, and a negative number does not wait.
    return std::clamp(numbers::toInt(line.arguments[0]), 0, 10'000);
}

void warnAboutNeedle() {
    if (!state.needleCheckSuppressed) TsUtilities::tsMessageBox("", "Please ensure the needle is UP", "OK");
}

// The commands that need no machine.
bool runHere(const Line& line) {
    // The result tells interpret whether the line is done with; false passes it on to the machine.
    if (line.command == "DELAY")
        platform::pause(milliseconds(line));
    else if (line.command == "MESSAGE")
        TsUtilities::tsMessageBox("", std::string(line.argumentText), "OK");
    else if (line.command == "NEEDLEWARNING")
        warnAboutNeedle();
    else if (line.command == "PROCESSINGTIMESET")
        state.processingTime = milliseconds(line);
    else if (line.command == "PROCESSINGTIMERESET")
        state.processingTime = usualProcessingTime;
    else
        return false;
    return true;
}

// An answer is nothing that the controller could be asked to do.
bool isAnswer(std::string_view command) {
    // Compared with the command in upper case, so "true" counts too, though interpret returns it
    // as it was written.
    constexpr std::string_view answers[] = {"TRUE", "FALSE", "ON", "OFF", "EXIT"};
    return std::ranges::find(answers, command) != std::end(answers);
}

void beep(MachineCommands& machine, int times) {
    // "BEEP,0" still beeps once, and "BEEP,50" ten times.
    for (int i = 0; i < std::clamp(times, 1, 10); ++i)
        machine.beep();
}

void runAtMachine(MachineCommands& machine, const Line& line) {
    constexpr std::pair<std::string_view, void (MachineCommands::*)()> steps[] = {
        {"SEW ON", &MachineCommands::sewOn},
        {"ENGAGEMOTORS", &MachineCommands::engageMotors},
        {"DISENGAGEMOTORS", &MachineCommands::disengageMotors},
        {"READPOSITION", &MachineCommands::readCarriagePosition},
        {"MAKESTITCH", &MachineCommands::makeSingleStitch},
        {"PING", &MachineCommands::pingCount},
    };
    const auto& arguments = line.arguments;
    for (const auto& [name, step] : steps)
        if (name == line.command) return (machine.*step)();
    if (line.command == "BEEP") return beep(machine, numbers::toInt(arguments[0]));
    if (line.command == "SAFEAREACORNER") return machine.setSafeAreaCorner(text::upperCase(arguments[0]));
    // Whatever was not recognised up to here goes to the controller under its own name, so its
    // commands need no entry in this file. Arguments that were not given go along as empty texts.
    if (line.command != "TENSION")
        return machine.sendUsbCommand(line.command, arguments[0], arguments[1], arguments[2], arguments[3]);
    if (text::equalIgnoringCase(arguments[0], "PARM")) return machine.restoreTension();
    machine.setTension(arguments[0]);
}

std::string interpret(std::string_view text) {
    const Line line = parse(text);
    // What follows RUN is itself a call: "RUN,ALPHA,3" runs the script ALPHA with 3 for %1, and
    // the answer of that script becomes the answer of this line.
    if (line.command == "RUN") return runScript(line.argumentText);
    if (line.command == "RESUMESEWINGCHECK")
        return state.machine ? state.machine->checkThreadState() : std::string();
    // The order counts: answers stop here, then the steps without a machine get their turn, and
    // only the rest needs one. With no machine attached such a line does nothing, but its text is
    // still returned.
    if (!isAnswer(line.command) && !runHere(line) && state.machine) runAtMachine(*state.machine, line);
    return std::string(text);
}

// The line with the arguments that its script was called with.
std::string fillIn(std::string line, const Line& call) {
    // A call without arguments leaves %1 to %4 standing. With at least one, the places of those
    // not given become empty.
    if (call.argumentText.empty()) return line;
    for (std::size_t i = 0; i < call.arguments.size(); ++i)
        line = text::replaceAll(line, std::string("%").append(numbers::toText(static_cast<int>(i + 1))),
                                call.arguments[i]);
    return line;
}

std::string runLines(const machineScripts::Script& script, const Line& call) {
    std::string answer;
    // Empty lines are skipped but counted, so the logged index stays the position in the script,
    // and an empty last line does not wipe out the answer.
    for (std::size_t i = 0; i < script.lines.size(); ++i)
        if (!script.lines[i].empty())
            answer = runScriptLine(fillIn(script.lines[i], call), static_cast<int>(i));
    return answer;
}

// Waits while the developer steps through the script. Closing the sewing screen ends that, too.
std::string handToTool(const std::string& name, const machineScripts::Script& script) {
    // Set before the tool gets the script: scripts called meanwhile must run in the engine, and a
    // tool that finishes at once must not have its reset overwritten.
    state.isStepping = true;
    state.scriptTool->loadScriptTool(name, script.text);
    // Ends when the tool clears isStepping or is itself taken out of the state, which is looked at
    // every 250 milliseconds. The pointer is tested again below for the second case.
    while (state.isStepping && state.scriptTool)
        platform::sleep(250);
    state.isStepping = false;
    if (state.scriptTool) state.scriptTool->loadScriptTool("", "");
    return state.steppingResult;
}

}  // namespace

std::string runScript(std::string_view call, bool logFlag) {
    const auto name = text::trim(call.substr(0, call.find(',')));
    const auto script = machineScripts::find(name);
    constexpr int mostNested = 50;  // scripts that call each other in a circle end here
    // An unknown name and too deep a nesting both answer with an empty text, so callers cannot
    // tell them apart.
    if (!script || state.runningScripts >= mostNested) return {};

    const std::string title(name);
    if (logFlag) Debug::debugPrint("Machine script: " + title);
    // What runs while the developer looks at a script, like the answers to the controller's replies, runs as
    // ever.
    if (state.scriptTool && !state.isStepping) return handToTool(title, *script);

    // Raised only around the lines, so that a script called by RUN finds its callers counted.
    ++state.runningScripts;
    Debug::debugPrint("---------- " + title);
    auto answer = runLines(*script, parse(call));
    Debug::debugPrint("----------");
    --state.runningScripts;
    return answer;
}

std::string runScriptLine(std::string_view line, int index) {
    if (line.empty()) return {};
    Debug::debugPrint("  <" + numbers::toText(index) + "> " + std::string(line));
    return interpret(line);
}

}  // namespace MachineUniqueHandler
