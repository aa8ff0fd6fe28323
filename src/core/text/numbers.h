// Numbers as text and text as numbers, and rounding. Every number that is written into a file or a text,
// or read from one, goes through here: always with "." as the decimal point, whatever the system's language.
#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

namespace numbers {

/// The shortest text of the number with at most seven (float) or fifteen (double) significant digits: plain
/// digits for magnitudes from 1E-07 up to what the digits can hold, else the form 1.5E+20. NaN and the
/// infinities give "0".
std::string toText(float value);
std::string toText(double value);
std::string toText(std::int64_t value);
inline std::string toText(int value) {
    return toText(std::int64_t{value});
}

/// The same, written at the end of a text that is being built.
void append(std::string& text, float value);
void append(std::string& text, double value);
void append(std::string& text, std::int64_t value);
inline void append(std::string& text, int value) {
    append(text, std::int64_t{value});
}

/// Plain digits, as many as it takes to read back the very same number: for designs that go to other
/// programs.
void appendExact(std::string& text, float value);
void appendExact(std::string& text, double value);

/// The number at the start of a text: blanks, a sign, digits with a decimal point, an exponent. 0 when it
/// does not begin with one. Never NaN or infinite.
double toDouble(std::string_view text);
float toFloat(std::string_view text);

/// Takes the number at the start of a text off it, blanks before it included, for texts that are read in
/// one pass. False, with text and value as they were, when there is none.
bool takeFloat(std::string_view& text, float& value);
bool takeDouble(std::string_view& text, double& value);

/// The leading number of a text as a whole number, halves to even.
int toInt(std::string_view text);

/// Whether the whole text, but for blanks around it, is one number.
bool isNumber(std::string_view text);

/// Rounds to a number of decimals. It goes by the exact value: 0.125 is a half and becomes the even 0.12,
/// while 1.015F lies a little below 1.015 and becomes 1.01. A float stays one, and with it its text short.
double roundTo(double value, int decimals);
float roundTo(float value, int decimals);

/// The nearest whole number, halves to even; beyond the range its nearest end, and 0 for NaN.
template <typename Whole>
Whole toWhole(double value) {
    constexpr double lowest = std::numeric_limits<Whole>::min();
    constexpr double highest = std::numeric_limits<Whole>::max();
    if (!(value > lowest)) return value <= lowest ? std::numeric_limits<Whole>::min() : 0;
    if (value >= highest) return std::numeric_limits<Whole>::max();
    // So large a number has no room for decimals: what it takes up is rounded.
    constexpr double withoutDecimals = 0x1.8p52;
    return static_cast<Whole>(value + withoutDecimals - withoutDecimals);
}
inline std::int32_t toInt32(double value) {
    return toWhole<std::int32_t>(value);
}
inline std::int16_t toInt16(double value) {
    return toWhole<std::int16_t>(value);
}

}  // namespace numbers
