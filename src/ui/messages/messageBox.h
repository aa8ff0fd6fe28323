// Answers the program's questions (core/asking/messageBox.h) on the screen, and takes their texts from the
// definition files of dialogs where the title is "FILE:name".
#pragma once

#include "core/asking/messageBox.h"
#include "ui/messages/DialogText.h"

#include <QPoint>

#include <optional>

namespace TsUtilities {

inline constexpr std::string_view doNotShowAgain = "Do Not Show Again";

/// A place of the monitor on which no message is to lie, while there is one.
inline std::optional<QPoint> placeInSight;

/// Once, at start-up: from then on every question appears on the screen.
void installMessageBox();

/// The name of the dialog that a title stands for; empty for an ordinary title.
std::string dialogName(std::string_view title);

/// What the message box shows for a question.
DialogText textsFor(const Question& question);

}  // namespace TsUtilities
