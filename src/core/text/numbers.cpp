#include "core/text/numbers.h"

#include <algorithm>
#include <array>
#include <bit>
#include <charconv>
#include <cmath>
#include <limits>

namespace numbers {

namespace {

// Magnitudes from here up to what the digits can hold are written with plain digits; beyond them stands an
// exponent.
constexpr int smallestPlainExponent = -7;

constexpr int greatestPower = 22;  // the last one that a double holds exactly
constexpr std::array powersOfTen{1e-7, 1e-6, 1e-5, 1e-4, 1e-3, 1e-2, 1e-1, 1e0,  1e1,  1e2,
                                 1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11, 1e12,
                                 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

double powerOfTen(int exponent) {
    return powersOfTen[exponent - smallestPlainExponent];
}

// The nearest whole number to value * scale, halves to even, as if the product had been taken without any
// loss. It must lie below 2^52, and the scale be a power of ten that a double holds exactly.
double roundedProduct(double value, double scale) {
    const double product = value * scale;
    const double whole = std::nearbyint(product);
    if (std::fabs(product - whole) != 0.5) return whole;
    // A half that is one only because the product was rounded belongs to the side it came from.
    const double lost = std::fma(value, scale, -product);
    if (lost == 0) return whole;
    return lost > 0 ? std::ceil(product) : std::floor(product);
}

// A number as its digits without zeros at their end, the point standing behind the first, and the power of
// ten it is to be multiplied by.
struct Decimal {
    std::array<char, 24> digits;
    int count = 0;
    int exponent = 0;
};

void dropZeros(Decimal& decimal) {
    while (decimal.count > 1 && decimal.digits[decimal.count - 1] == '0')
        --decimal.count;
}

// For magnitudes that are written with plain digits.
Decimal plainDecimal(double magnitude, int digits) {
    const int binaryExponent = static_cast<int>(std::bit_cast<std::uint64_t>(magnitude) >> 52) - 1023;
    // log10(2) is 0.30103: this is right or one too small.
    int exponent = binaryExponent * 301 / 1000 - (binaryExponent < 0 ? 1 : 0);
    if (magnitude >= powerOfTen(exponent + 1)) ++exponent;

    Decimal decimal;
    const auto whole = roundedProduct(magnitude, powerOfTen(digits - 1 - exponent));
    const auto start = decimal.digits.data();
    const auto end =
        std::to_chars(start, start + decimal.digits.size(), static_cast<std::uint64_t>(whole)).ptr;
    decimal.count = static_cast<int>(end - start);
    // Rounding up can make one digit more, 9.99 to 10.0.
    decimal.exponent = exponent + decimal.count - digits;
    dropZeros(decimal);
    return decimal;
}

Decimal anyDecimal(double magnitude, int digits) {
    std::array<char, 32> buffer;
    const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), magnitude,
                                   std::chars_format::scientific, digits - 1)
                         .ptr;
    const auto mark = std::find(buffer.data(), end, 'e');
    Decimal decimal;
    std::from_chars(mark + (mark[1] == '+' ? 2 : 1), end, decimal.exponent);
    decimal.count = static_cast<int>(std::remove_copy(buffer.data(), mark, decimal.digits.data(), '.') -
                                     decimal.digits.data());
    dropZeros(decimal);
    return decimal;
}

char* writeWithExponent(char* out, const Decimal& decimal) {
    *out++ = decimal.digits[0];
    if (decimal.count > 1) {
        *out++ = '.';
        out = std::copy_n(decimal.digits.data() + 1, decimal.count - 1, out);
    }
    *out++ = 'E';
    *out++ = decimal.exponent < 0 ? '-' : '+';
    const int magnitude = std::abs(decimal.exponent);
    if (magnitude < 10) *out++ = '0';
    return std::to_chars(out, out + 4, magnitude).ptr;
}

char* writePlain(char* out, const Decimal& decimal) {
    const auto digits = decimal.digits.data();
    const int before = decimal.exponent + 1;  // how many digits stand before the point
    if (before <= 0) {
        *out++ = '0';
        *out++ = '.';
        out = std::fill_n(out, -before, '0');
        return std::copy_n(digits, decimal.count, out);
    }
    if (decimal.count <= before) {
        out = std::copy_n(digits, decimal.count, out);
        return std::fill_n(out, before - decimal.count, '0');
    }
    out = std::copy_n(digits, before, out);
    *out++ = '.';
    return std::copy_n(digits + before, decimal.count - before, out);
}

void appendNumber(std::string& text, double value, int digits) {
    if (value == 0 || !std::isfinite(value)) {
        text += '0';
        return;
    }
    const double magnitude = std::fabs(value);
    const bool isPlain = magnitude >= powerOfTen(smallestPlainExponent) && magnitude < powerOfTen(digits);
    const auto decimal = isPlain ? plainDecimal(magnitude, digits) : anyDecimal(magnitude, digits);

    std::array<char, 40> buffer;
    auto out = buffer.data();
    if (value < 0) *out++ = '-';
    // Decided by the digits as written: a number just below the limit may have been rounded up to it.
    const bool hasExponent = decimal.exponent < smallestPlainExponent || decimal.exponent >= digits;
    out = hasExponent ? writeWithExponent(out, decimal) : writePlain(out, decimal);
    text.append(buffer.data(), out);
}

template <typename Number>
void appendShortest(std::string& text, Number value) {
    if (value == 0 || !std::isfinite(value)) {
        text += '0';
        return;
    }
    std::array<char, 400> buffer;  // enough for the smallest and the greatest double
    const auto end =
        std::to_chars(buffer.data(), buffer.data() + buffer.size(), value, std::chars_format::fixed);
    text.append(buffer.data(), end.ptr);
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

bool isBlank(char c) {
    return c == ' ' || c == '\t' || c == '\r' || c == '\n';
}

// Where the leading number begins, and nothing when there is none. from_chars knows no "+", but takes words
// like "inf" and "nan" for numbers.
std::string_view fromNumber(std::string_view text) {
    while (!text.empty() && isBlank(text.front()))
        text.remove_prefix(1);
    if (text.empty()) return {};
    const bool isSigned = text.front() == '+' || text.front() == '-';
    const auto digits = text.substr(isSigned ? 1 : 0);
    if (digits.empty() || !(isDigit(digits.front()) || digits.front() == '.')) return {};
    return text.front() == '+' ? digits : text;
}

// Whether a number that no Number can hold is too large, not too small. It has at least one digit that is
// not 0.
bool isTooLarge(std::string_view number) {
    const auto mark = std::min(number.find_first_of("eE"), number.size());
    const auto mantissa = number.substr(0, mark);
    const auto point = std::min(mantissa.find('.'), mantissa.size());
    const auto first = mantissa.find_first_of("123456789");
    long long exponent = 0;
    if (mark < number.size()) {
        auto digits = number.substr(mark + 1);
        if (digits.front() == '+') digits.remove_prefix(1);
        const auto error = std::from_chars(digits.data(), digits.data() + digits.size(), exponent).ec;
        if (error != std::errc{}) return digits.front() != '-';
    }
    return static_cast<long long>(point) - static_cast<long long>(first) + exponent > 0;
}

// The number at the start of a text and where it ends: at the text's start when there is none.
template <typename Number>
struct Leading {
    Number value = 0;
    std::size_t length = 0;
};

template <typename Number>
Leading<Number> leadingNumber(std::string_view text) {
    const auto number = fromNumber(text);
    if (number.empty()) return {};
    Number value = 0;
    const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), value);
    if (error == std::errc::invalid_argument) return {};
    const auto length = static_cast<std::size_t>(end - text.data());
    if (error == std::errc{} && std::isfinite(value)) return {value, length};
    if (!isTooLarge({number.data(), end})) return {0, length};
    const auto limit = std::numeric_limits<Number>::max();
    return {number.front() == '-' ? -limit : limit, length};
}

template <typename Number>
bool take(std::string_view& text, Number& value) {
    const auto number = leadingNumber<Number>(text);
    if (number.length == 0) return false;
    text.remove_prefix(number.length);
    value = number.value;
    return true;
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

void appendExact(std::string& text, float value) {
    appendShortest(text, value);
}
void appendExact(std::string& text, double value) {
    appendShortest(text, value);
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
    return leadingNumber<double>(text).value;
}
float toFloat(std::string_view text) {
    return leadingNumber<float>(text).value;
}
int toInt(std::string_view text) {
    return toInt32(toDouble(text));
}

bool takeFloat(std::string_view& text, float& value) {
    return take(text, value);
}
bool takeDouble(std::string_view& text, double& value) {
    return take(text, value);
}

bool isNumber(std::string_view text) {
    const auto length = leadingNumber<double>(text).length;
    return length > 0 && std::all_of(text.begin() + length, text.end(), isBlank);
}

double roundTo(double value, int decimals) {
    const double scale = powerOfTen(std::clamp(decimals, 0, greatestPower));
    constexpr double allWhole = 4503599627370496.0;  // from 2^52 on a double has no decimals to lose
    if (!(std::fabs(value * scale) < allWhole)) return value;
    return roundedProduct(value, scale) / scale + 0.0;  // never -0
}

float roundTo(float value, int decimals) {
    return static_cast<float>(roundTo(double{value}, decimals));
}

}  // namespace numbers
