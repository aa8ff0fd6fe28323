// The windows and outside programs that any part of the program may open, each by one call that returns when
// the window has closed.
#pragma once

#include "geometry/points/MyPoint.h"

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace Utils {

// Input

/// The numeric keypad. Modes and limits as in ui/input/KeypadEntry.h; an empty limit is none. Returns the
/// start value when it was closed without an entry.
std::string showKeypadInput(std::string_view title, std::string_view start, std::string_view mode,
                            std::string_view upper, std::string_view lower,
                            std::string_view instruction = {});

/// The same where one question follows another: nothing when the keypad was closed, so that none follows.
std::optional<std::string> askOnKeypad(std::string_view title, std::string_view start, std::string_view mode,
                                       std::string_view upper, std::string_view lower,
                                       std::string_view instruction = {});

/// The on-screen keyboard, with a line above it that says what to type. Empty unless it was confirmed.
std::string showKeyboardInput(std::string_view start, std::string_view message = {});

/// A pop-up list of items joined by ",". The item chosen; "exit" when the list was closed, "pin" for its pin
/// button, which it has with an item "Pin". For `position` see ui/input/comboParms.h.
std::string showChoiceDialog(std::string_view items, std::string_view title,
                             std::string_view position = "CENTERSCREEN");

// Texts

/// In a window of our own.
void showTextWindow(std::string_view text);

/// In the desktop's text viewer, so that it can stay open beside the program. `name` is that of the file
/// which is made for it, and which goes when the program ends. Without a viewer, in a window of our own.
void showInNotepad(std::string_view name, std::string_view text);
void showQuickText(std::string_view text);

/// A numbered list of points, up to an index; -1 means all.
void showPointsInNotepad(std::span<const MyPoint> points, int last = -1);

// Outside programs

/// Opens a web link in the browser, or says why it cannot.
void openWebLink(std::string_view link);

/// Opens a file with the program that the desktop has for it.
void shellOpen(std::string_view path);

// Screens of other parts of the program

/// The screens that an engine or a lower floor opens; shell/Wiring.cpp fills them in. One screen opens
/// another directly.
struct Screens {
    std::function<void(const std::string& title, const std::string& contentFile, const std::string& tag)>
        help;
    /// Gets the machine ready if asked to. False when it says that it is not connected.
    std::function<bool(bool prepare)> connecting;
    std::function<void()> sewing;
    std::function<void()> pictureCropper;
    std::function<void()> settings, preferences;
    // The plug-ins: see ui/plugins.h.
    std::function<std::string()> afterPlacementTools;  // answers the word of the tool chosen
    std::function<std::string()> lettering;            // answers the pattern file that was made, if any
    // For developers and technicians.
    std::function<void()> debugLog, scriptRunner, machineParameters;
    /// The modes of the plot tester are "TEST" and "RUNTIME"; markers are points that it circles.
    std::function<void(std::string_view points, std::string_view mode, std::string_view markers)> plotTester;
};
inline Screens screens;

void showHelp(std::string_view title, std::string_view contentFile, std::string_view tag);

/// The file dialog on the folder of patterns that are converted together.
void openBatchFolder();

/// The sewing screen, unless the machine turns out not to be connected.
void openSewingScreen(bool prepare);

}  // namespace Utils
