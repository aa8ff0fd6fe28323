// Tool tips explain the screens to those who try the program out; beside a machine they would only be in the
// way. So each form loses them while it loads, unless they are on.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

class QWidget;

namespace toolTips {

struct Shared {
    /// Start-up sets it: whether the program runs in simulation, without a machine.
    std::function<bool()> isSimulation;
    std::string flag;                       // what the flag file says, once it has been read
    std::vector<std::string> clearedForms;  // each once
};
inline Shared shared;

/// By a button's accessible name, or else by its caption as far as a colon.
using Tips = std::map<std::string, std::string>;

/// Gives their tips to the buttons within `parent` that have none yet: so the innermost panel comes first
/// where captions are alike.
void explain(QWidget& parent, const Tips& tips);
/// One tip for all the buttons of a choice or a number.
void explainAll(QWidget& parent, const std::string& tip);

/// With the tips of the buttons "+1°" to "−45°", which `sentence` makes of "5 degrees" and "clockwise".
/// `plus` is the way in which the positive angles turn.
enum class Turn { clockwise, counterClockwise };
Tips withTurns(Tips tips, Turn plus,
               const std::function<std::string(const std::string& angle, const std::string& way)>& sentence);

}  // namespace toolTips

namespace Utils {

/// In simulation, unless "supt\auxfiles\AddToolTipFlag.txt" says "false".
bool getToolTipsOn();

/// Takes the tips of all controls of a form away unless they are on. Every form does this by itself when it
/// has loaded; others need it only for what they add later.
void clearToolTips(QWidget& form);

/// Shows the names of the forms that have lost theirs in this run.
void showClearedForms();

}  // namespace Utils
