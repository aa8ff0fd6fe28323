// The header of an exchange file: who made the pattern, and what else belongs to it. The header dialog fills
// it in each time a pattern is exported.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace patternFileBuilder {

struct Header {
    std::string title, artist, copyright;
    std::optional<std::string> password;  // nothing without protection; an empty one protects as well
};

/// The header as tagged text, without any line ends of its own.
std::string buildHeaderText(const Header& header);

/// Scrambled twice, each time with a seed drawn anew.
std::string scramblePassword(std::string_view password);

}  // namespace patternFileBuilder
