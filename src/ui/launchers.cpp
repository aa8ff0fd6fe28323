#include "ui/launchers.h"

#include "platform/processes.h"
#include "ui/input/comboParms.h"
#include "ui/input/frmCombo.h"
#include "ui/input/frmKeyPad.h"
#include "ui/input/frmShowText.h"

namespace Utils {

std::string showKeypadInput(std::string_view title, std::string_view start, std::string_view mode,
                            std::string_view upper, std::string_view lower, std::string_view instruction) {
    frmKeyPad keypad;
    keypad.init(title, start, mode, upper, lower, instruction);
    keypad.showModal();
    return keypad.answer;
}

std::string showChoiceDialog(std::string_view items, std::string_view title) {
    Defines::setComboParms(items, "CENTERSCREEN", 1, title);
    frmCombo list;
    list.showModal();
    return list.comboChoice;
}

void showTextWindow(std::string_view text) {
    frmShowText window;
    window.loadText(text);
    window.showModal();
}

void openWebLink(std::string_view link) {
    platform::openLink(link);
}

}  // namespace Utils
