#include "core/asking/messageBox.h"

#include <utility>

namespace TsUtilities {

namespace {

MessageBox& answering() {
    static MessageBox messageBox;
    return messageBox;
}

}  // namespace

std::string tsMessageBox(const std::string& title, const std::string& message, const std::string& buttons,
                         const std::string& prompt, const std::string& inputValue,
                         const std::string& hotLink) {
    if (!answering()) return "Cancel";
    return answering()({title, message, buttons, prompt, inputValue, hotLink});
}

MessageBox setMessageBox(MessageBox messageBox) {
    return std::exchange(answering(), std::move(messageBox));
}

}  // namespace TsUtilities
