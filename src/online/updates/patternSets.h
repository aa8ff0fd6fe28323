// The sets of patterns that the pattern server offers, and their download into the pattern folders.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace patternSets {

/// The names of both collections. Nothing when the server does not answer, or not with a list.
std::optional<std::vector<std::string>> loadSetLists();

/// Whether this machine has the set's folder.
bool isPresent(const std::string& setName);

/// Told what is done with which pattern; false stops the download.
using SetStatus = std::function<bool(std::string_view pattern, std::string_view status)>;

/// All of it or nothing: a folder that is there counts as a whole set.
bool downloadSet(const std::string& setName, const SetStatus& setStatus);

}  // namespace patternSets
