// Tool tips explain the screens to those who try the program out; beside a machine they would only be in the
// way. So each form loses them while it loads, unless they are on.
#pragma once

#include <functional>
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
