// The SHA-1 digest of a text as hexadecimal digits, for the scrambling of pattern files and the check codes
// of signed texts.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace Sha1 {

using Words = std::array<std::uint32_t, 5>;

/// Forty upper-case digits; of the empty text the empty text.
std::string sha1String(std::string_view text);

/// The same digits in five groups of eight; the empty text has a digest here.
std::string sha1Bytes(std::string_view bytes);

Words sha1Digest(std::string_view bytes);
std::string sha1WordsToHex(const Words& words);

}  // namespace Sha1
