// Short sounds. Where there is no loudspeaker or no such file, nothing happens.
#pragma once

#include <string_view>

namespace platform {

/// Starts a sound file (a program path) and returns at once; a sound still playing is cut off.
void playSound(std::string_view path);

}  // namespace platform
