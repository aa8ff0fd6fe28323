// What the file dialog leaves for the screen that opened it, and what those who open files keep up to date.
#pragma once

#include <string>

namespace fileDialog {

struct State {
    /// The file chosen or opened last. Empty when none was, "cancel" after a batch import.
    std::string fileDialogResult;
    /// The types that the dialog lists and that an export writes: extensions in upper case, joined by ",".
    std::string fileTypeFilter = "KPF";
};
inline State state;

}  // namespace fileDialog
