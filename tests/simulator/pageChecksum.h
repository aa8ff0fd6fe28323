// The devices' own check of what they are sent, written apart from the program's.
#pragma once

#include <string>
#include <string_view>

/// The last three characters are the sum of those before, modulo 256, with blanks behind it.
inline bool hasRightChecksum(std::string_view page) {
    if (page.size() < 3) return false;
    unsigned char sum = 0;
    for (const char byte : page.substr(0, page.size() - 3))
        sum = static_cast<unsigned char>(sum + byte);
    return page.ends_with((std::to_string(sum) + "  ").substr(0, 3));
}
