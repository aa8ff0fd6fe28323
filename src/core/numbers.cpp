/*
 * Writes numbers as short texts and reads them back leniently, independent of the locale. All
 * floating-point output goes through appendNumber and all reading through leadingNumber, which
 * takes the number at the start of a text and ignores what follows. Bad or oversized input gives 0
 * or the nearest limit instead of an error.
 */
#include "core/numbers.h"

#include <array>
#include <charconv>
#include <cmath>
#include <limits>

namespace numbers {

namespace {

// Magnitudes that are written with plain digits; beyond them stands an exponent.
constexpr int smallestPlainExponent = -7;

// `digits` is the number of significant digits. The value is first written in scientific form,
// then its digits and exponent are taken apart and laid out anew, so rounding happens just once.
template <typename Number>
void appendNumber(std::string& text, Number value, int digits) {
    // Minus zero, infinities and NaN all become "0".
    if (value == 0 || !std::isfinite(value)) {
        text += '0';
        return;
    }
    std::array<char, 32> buffer;
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), std::fabs(value),
                                   std::chars_format::scientific, digits - 1)
                         .ptr;
    // The exponent has two or three digits, so its part is four characters long as in "e+05" or
    // five as in "e-308".
    const char* const mark = end - (end[-4] == 'e' ? 4 : 5);
    int exponent = 0;
    // from_chars takes a minus but no plus, so a plus is skipped with the "e".
    std::from_chars(mark + (mark[1] == '+' ? 2 : 1), end, exponent);

    // The digits without the point, and without the zeros at their end.
    std::array<char, 20> plain;
    int count = 0;
    for (const char* c = buffer.data(); c != mark; ++c) {
        if (*c != '.') plain[count++] = *c;
    }
    while (count > 1 && plain[count - 1] == '0')
        --count;

    if (value < 0) text += '-';
    // With seven digits 1234567 stays plain, while 12345678 has exponent 7 and becomes
    // "1.234568E+07".
    if (exponent < smallestPlainExponent || exponent >= digits) {
        text += plain[0];
        if (count > 1) text.append(".").append(plain.data() + 1, count - 1);
        text += exponent < 0 ? "E-" : "E+";
        if (std::abs(exponent) < 10) text += '0';
        append(text, std::int64_t{std::abs(exponent)});
    } else if (exponent < 0) {
        // 0.05 has the digit "5" and exponent -2, so one zero goes between the point and the
        // digit.
        text.append("0.").append(-exponent - 1, '0').append(plain.data(), count);
    } else if (count <= exponent + 1) {
        // 1500 has the digits "15" and exponent 3, so two zeros are added.
        text.append(plain.data(), count).append(exponent + 1 - count, '0');
    } else {
        // 12.5 has the digits "125" and exponent 1, so the point goes behind the second.
        text.append(plain.data(), exponent + 1)
            .append(".")
            .append(plain.data() + exponent + 1, count - exponent - 1);
    }
}

// Where the leading number begins; a "+" is skipped, for from_chars does not take it.
std::string_view fromFirstDigit(std::string_view text) {
    const auto first = text.find_first_not_of(' ');
    if (first == std::string_view::npos) return {};
    text.remove_prefix(first);
    if (text.front() == '+') text.remove_prefix(1);
    // "inf" and "nan" are words here, not numbers.
    const std::size_t sign = !text.empty() && text.front() == '-' ? 1 : 0;
    if (text.size() <= sign || !(text[sign] == '.' || (text[sign] >= '0' && text[sign] <= '9'))) return {};
    return text;
}

template <typename Number>
Number leadingNumber(std::string_view text, std::size_t* length = nullptr) {
    const auto digits = fromFirstDigit(text);
    Number value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    // Counted from the start of `text`, with skipped blanks and plus: "  +12mm" gives 5. A number
    // out of range has its length, too.
    if (length) *length = error == std::errc::invalid_argument ? 0 : end - text.data();
    if (error == std::errc{}) return value;
    if (error != std::errc::result_out_of_range) return 0;
    // Too small is 0. Too large is as large as it gets.
    const std::string_view number(digits.data(), end - digits.data());
    // from_chars reports both cases alike, so the sign of the exponent decides: "1e-400" is 0,
    // "-1e400" the lowest finite value.
    if (number.find("e-") != std::string_view::npos || number.find("E-") != std::string_view::npos) return 0;
    const auto limit = std::numeric_limits<Number>::max();
    return number.front() == '-' ? -limit : limit;
}

template <typename Whole>
Whole toWhole(double value) {
    // NaN would pass both comparisons below, and casting it or a value out of range is undefined.
    // By default halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
    if (std::isnan(value)) return 0;
    using Limits = std::numeric_limits<Whole>;
    const double rounded = std::nearbyint(value);
    if (rounded <= Limits::min()) return Limits::min();
    if (rounded >= Limits::max()) return Limits::max();
    return static_cast<Whole>(rounded);
}

}  // namespace

void append(std::string& text, float value) {
    appendNumber(text, value, 7);
}
void append(std::string& text, double value) {
    appendNumber(text, value, 15);
}

void append(std::string& text, std::int64_t value) {
    std::array<char, 24> buffer;
    text.append(buffer.data(), std::to_chars(buffer.data(), buffer.data() + buffer.size(), value).ptr);
}

std::string toText(float value) {
    std::string text;
    append(text, value);
    return text;
}

std::string toText(double value) {
    std::string text;
    append(text, value);
    return text;
}

std::string toText(std::int64_t value) {
    std::string text;
    append(text, value);
    return text;
}

double toDouble(std::string_view text) {
    return leadingNumber<double>(text);
}
float toFloat(std::string_view text) {
    return leadingNumber<float>(text);
}
bool takeFloat(std::string_view& text, float& value) {
    std::size_t length = 0;
    const float number = leadingNumber<float>(text, &length);
    // On failure both arguments stay as they were. On success the text begins right behind the
    // number, ready for the next call.
    if (length == 0) return false;
    text.remove_prefix(length);
    value = number;
    return true;
}
int toInt(std::string_view text) {
    // Goes through double, so "12.7" gives 13 and a number too large gives the largest int.
    return toInt32(toDouble(text));
}

bool isNumber(std::string_view text) {
    std::size_t length = 0;
    leadingNumber<double>(text, &length);
    // Blanks may follow, nothing else: "12 " is a number, "12mm" is not.
    return length > 0 && text.find_first_not_of(' ', length) == std::string_view::npos;
}

double roundTo(double value, int decimals) {
    const double scale = std::pow(10.0, decimals);
    const double scaled = value * scale;
    // From this size on a double has no fraction left to round. An overflow in the scaling also
    // returns the value untouched.
    if (!std::isfinite(scaled) || std::fabs(scaled) >= 4503599627370496.0) return value;
    return std::nearbyint(scaled) / scale;
}

std::int32_t toInt32(double value) {
    return toWhole<std::int32_t>(value);
}
std::int16_t toInt16(double value) {
    return toWhole<std::int16_t>(value);
}

}  // namespace numbers
