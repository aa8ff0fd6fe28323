// Texts of the program and its files on their way to the screen and back:
// `label->setText(displayText(name))`, `name = storedText(edit->text())`.
#pragma once

#include "platform/encoding.h"

/// What a person sees: UTF-8 where the bytes are valid UTF-8, else Windows-1252.
inline QString displayText(std::string_view bytes) {
    return platform::toCharacters(bytes);
}

/// What is stored of a text that a person typed or chose: UTF-8.
inline std::string storedText(const QString& text) {
    return platform::toBytes(text);
}
