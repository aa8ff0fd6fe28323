// The program's one way to ask and tell. The touch screen's message box answers here once it is there; until
// then, and in tests that give no answer, every question counts as closed.
#pragma once

#include <functional>
#include <string>

namespace TsUtilities {

/// Shows a message and waits for the answer: the caption of the button pressed, "Cancel" when the box was
/// closed otherwise. `buttons` are captions joined by commas; none means "OK".
std::string tsMessageBox(const std::string& title, const std::string& message,
                         const std::string& buttons = {}, const std::string& prompt = {},
                         const std::string& inputValue = {}, const std::string& hotLink = {});

struct Question {
    std::string title, message, buttons, prompt, inputValue, hotLink;
};

/// Who answers. The previous one is returned, so that a test can put it back.
using MessageBox = std::function<std::string(const Question&)>;
MessageBox setMessageBox(MessageBox messageBox);

}  // namespace TsUtilities
