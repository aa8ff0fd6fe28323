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

/// A pop-up list of the items, joined by ",". Returns the item chosen, "exit" when the list was closed.
std::string showChoiceDialog(std::string_view items, std::string_view title);

/// A text to read.
void showTextWindow(std::string_view text);

/// Opens a link in the browser.
void openWebLink(std::string_view link);

}  // namespace Utils
