// Waiting for a moment, and the time stamps of files, reports and trace lines.
#pragma once

#include <QtGlobal>

#include <optional>
#include <string>

namespace Export {

/// Handles events until platform::now() has reached the tick, and at least once. Handlers can run inside:
/// guard against re-entry where it would harm.
void waitUntilTick(qint64 tick);

}  // namespace Export

namespace Utils {

/// Now, as "2024-02-29 15:04:05": the same in every language, without commas or characters beyond ASCII.
std::string dateAndTime();

/// Since when getElapsedText counts.
inline std::optional<qint64> elapsedSince;

/// The seconds since its first call, with one decimal, as a column. It starts anew after a thousand.
std::string getElapsedText();

}  // namespace Utils
