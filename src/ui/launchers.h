// The windows and outside programs that any part of the program may open, each by one call that returns when
// the window has closed.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

/// The numeric keypad. Modes and limits as in ui/input/KeypadEntry.h; an empty limit is none. Returns the
/// start value when it was closed without an entry.
std::string showKeypadInput(std::string_view title, std::string_view start, std::string_view mode,
                            std::string_view upper, std::string_view lower,
                            std::string_view instruction = {});

/// The on-screen keyboard, with a line above it that says what to type. Empty unless it was confirmed.
std::string showKeyboardInput(std::string_view start, std::string_view message = {});

/// A pop-up list of items joined by ",". The item chosen; "exit" when the list was closed, "pin" for its pin
/// button, which it has with an item "Pin". For `position` see ui/input/comboParms.h.
std::string showChoiceDialog(std::string_view items, std::string_view title,
                             std::string_view position = "CENTERSCREEN");

/// A text to read.
void showTextWindow(std::string_view text);

/// Opens a link in the browser.
void openWebLink(std::string_view link);

}  // namespace Utils
