// Runs the scripts of the selected sewing machine. Whatever differs from machine to machine is done by a
// named script: the sewing run, the controller link and the screens call it at each such step, and go on as
// usual where the machine has none.
//
// A script is a list of lines "COMMAND,argument,argument". A line is a command of the controller or one of
//
//   DELAY,milliseconds          MESSAGE,text               NEEDLEWARNING
//   ENGAGEMOTORS                DISENGAGEMOTORS            READPOSITION
//   MAKESTITCH                  SAFEAREACORNER,TOP         SAFEAREACORNER,BOTTOM
//   TENSION,value               TENSION,PARM               PING
//   BEEP,times                  RESUMESEWINGCHECK          RUN,script,argument
//   PROCESSINGTIMESET,milliseconds                         PROCESSINGTIMERESET
//
// or just an answer, like TRUE. The arguments that a script was called with stand in its lines as %1 to %4.
#pragma once

#include <string>
#include <string_view>

class MachineCommands;

/// The developer's tool on the sewing screen, which steps through scripts in place of the engine.
class ScriptTool {
  public:
    virtual ~ScriptTool() = default;
    /// Shows the lines of a script; two empty texts when it is done with.
    virtual void loadScriptTool(const std::string& name, const std::string& script) = 0;
};

namespace MachineUniqueHandler {

inline constexpr int usualProcessingTime = 500;

struct State {
    MachineCommands* machine = nullptr;

    // Set while the carriage moves between marks, where the needle is known to be up.
    bool needleCheckSuppressed = false;
    // How many milliseconds the front panel leaves between two presses.
    int processingTime = usualProcessingTime;

    ScriptTool* scriptTool = nullptr;  // set while the tool is switched on
    bool isStepping = false;           // the tool ends it when it is through with a script
    std::string steppingResult;        // the last line that the tool ran

    int runningScripts = 0;  // each called by the one before it
};
inline State state;

/// Runs the script, "name" or "name,argument,argument", and answers what its last line does: its result, or
/// the line itself where it has none. Empty when the machine has no such script.
std::string runScript(std::string_view call, bool logFlag = false);

/// Runs one line. The index is only for the debug log.
std::string runScriptLine(std::string_view line, int index);

}  // namespace MachineUniqueHandler
