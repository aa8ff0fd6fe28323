// The dialogs that a person does not want to see again, by their names.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace suppressedDialogs {

struct Shared {
    std::vector<std::string> untilTheEnd;  // of this run of the program
};
inline Shared shared;

/// Those that are kept in a file for good.
std::vector<std::string> permanent();

bool contains(std::string_view name);

enum class Period { none, untilTheEnd, permanent };

/// Keeps a dialog away for that long, or has it shown again. False when that could not be written down; then
/// all is as it was.
bool suppress(std::string_view name, Period period);

}  // namespace suppressedDialogs
