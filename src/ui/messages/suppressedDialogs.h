// The dialogs that a person does not want to see again, by their names: until the program ends, or for good.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace suppressedDialogs {

struct Shared {
    std::vector<std::string> untilTheEnd;
};
inline Shared shared;

/// Those kept in their file.
std::vector<std::string> permanent();

bool contains(std::string_view name);

void addUntilTheEnd(std::string_view name);
/// False when it could not be written down.
bool addPermanently(std::string_view name);

/// Has the dialog shown again. False when it is still written down as suppressed.
bool remove(std::string_view name);

}  // namespace suppressedDialogs
