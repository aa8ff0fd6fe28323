// What the buttons of the home screen do, and the entries of its menu. The screens that the program has are
// listed here; a button for any other one is not shown.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class frmMaster;

struct HomeFunction {
    std::string_view word;     // by which the layout of the home screen names it: "settings"
    std::string_view caption;  // "Settings"
    void (*run)(frmMaster& home);
    bool isInMenu = false;   // also offered by the help menu
    bool needsLink = false;  // only there with a link to a carriage, be it connected or not
};

namespace homeFunctions {

/// Null for a word that leads nowhere, also for the time being.
const HomeFunction* find(std::string_view word);
const HomeFunction* findByCaption(std::string_view caption);

/// The captions of the help menu, joined by ",".
std::string menu();

}  // namespace homeFunctions
