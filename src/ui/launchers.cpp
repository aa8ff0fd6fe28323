#include "ui/launchers.h"

#include "platform/processes.h"
#include "ui/input/frmKeyPad.h"

namespace Utils {

std::string showKeypadInput(std::string_view title, std::string_view start, std::string_view mode,
                            std::string_view upper, std::string_view lower, std::string_view instruction) {
    frmKeyPad keypad;
    keypad.init(title, start, mode, upper, lower, instruction);
    keypad.showModal();
    return keypad.answer;
}

void openWebLink(std::string_view link) {
    platform::openLink(link);
}

}  // namespace Utils
