// Texts of the program and its files on their way to the screen and back:
// `label->setText(displayText(name))`, `name = storedText(edit->text())`.
#pragma once

#include "platform/displayText.h"

using platform::displayText;
using platform::storedText;
