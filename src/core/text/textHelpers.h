// Fits texts and numbers into columns, and takes quotes and delimiters off texts.
#pragma once

#include <string>
#include <string_view>

namespace Utils {

/// The text at exactly the width: cut on the right when longer, else filled up with the first character of
/// `pad`. Mode 0 leaves it on the left, 1 in the middle, 2 on the right; any other gives an empty text.
std::string padString(std::string_view text, int width, int mode, std::string_view pad);

/// A number rounded to its decimals, which are filled up with zeros, on the right of a column. A negative
/// width means no column and no filling.
std::string formatNumber(double value, int width, int decimals);
std::string formatNumber(float value, int width, int decimals);
std::string formatNumber(int value, int width, int decimals);

/// Both texts with the separator between them, where both hold something.
std::string joinWith(std::string_view a, std::string_view b, std::string_view separator);

std::string wrapText(std::string_view text, std::string_view wrap);

/// Upper-case hexadecimal digits with zeros in front, up to twenty of them.
std::string toHexPadded(unsigned number, int width);
/// Whatever is no hexadecimal digit is skipped.
int parseHex(std::string_view text);

}  // namespace Utils

namespace QuiltCtl {

/// Blanks in place of a character, and none around the text: for lines whose fields stand in quotes.
std::string blankOutChar(std::string_view text, std::string_view character);

/// The text without its first and last character; empty when there is nothing between them.
std::string stripEnds(std::string_view text);

/// The text without one delimiter at each end.
std::string stripDelimiters(std::string_view text, std::string_view delimiter);

}  // namespace QuiltCtl
