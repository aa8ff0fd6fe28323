// The log of the builds that were installed on this machine, for the update screens.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

/// Moves the version record that a fresh installation leaves behind into the log.
void logVersionHistory();

/// A report on the fields (tags joined by ","): "HISTORY" lists every build, "LATEST" the last. "SINGLE"
/// gives the last value alone, "MATCH" the build that holds the value of `match`.
std::string getVersionHistory(std::string_view mode, std::string_view fields, std::string_view match = {});

}  // namespace Utils
