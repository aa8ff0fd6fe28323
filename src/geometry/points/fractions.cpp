/*
 * Lengths go from a float to text such as "3 1/2" and back again. Writing counts how many parts of
 * 1/denominator lie beyond the whole number, carries a full count into the whole and reduces the
 * rest. Reading drops the minus, adds up the pieces between blanks and puts the sign on the sum.
 */
#include "geometry/points/fractions.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <cmath>
#include <numeric>

namespace MyMath {

namespace {

// A whole or decimal number, or a fraction.
double partValue(std::string_view part) {
    const auto slash = part.find('/');
    if (slash == std::string_view::npos) return numbers::toFloat(part);
    const double denominator = numbers::toDouble(part.substr(slash + 1));
    // A piece over 0 adds nothing to the sum instead of making it infinite.
    if (denominator == 0) return 0;
    return numbers::roundTo(numbers::toDouble(part.substr(0, slash)) / denominator, 3);
}

}  // namespace

std::string convertToFraction(float number, int denominator) {
    auto text = numbers::toText(number);
    // The text decides what is a half: 0.05 is half a tenth, though no number is exactly 0.05.
    const double size = std::fabs(numbers::toDouble(text));
    const double whole = std::floor(size);
    if (size == whole || denominator <= 0) return text;

    // Rounding to 6 decimals first removes the noise of the subtraction, so that a product a hair
    // below a half counts as that half.
    const int numerator = numbers::toInt32(numbers::roundTo((size - whole) * denominator, 6));
    const bool isWhole = numerator == 0 || numerator == denominator;
    // A full count carries over: 2.99 in eighths is 7.92, so 8 of 8, and is written "3".
    const double wholePart = numerator == denominator ? whole + 1 : whole;
    // Tested before the sign is written, so that -0.01 in quarters gives "0" and not "-0".
    if (isWhole && wholePart == 0) return "0";

    std::string result = number < 0 ? "-" : "";
    if (isWhole || wholePart > 0) numbers::append(result, wholePart);
    if (isWhole) return result;
    if (wholePart > 0) result += ' ';
    return result + minimizedenom(numerator, denominator);
}

std::string minimizedenom(int numerator, int denominator) {
    // Without two positive numbers the divisor is 1, since a gcd of 0 could not be divided by.
    const int divisor = numerator > 0 && denominator > 0 ? std::gcd(numerator, denominator) : 1;
    return numbers::toText(numerator / divisor) + '/' + numbers::toText(denominator / divisor);
}

float convertToDec(std::string_view text) {
    double value = 0;
    text::forEachPiece(text::replaceAll(text, "-", ""), " ",
                       [&](std::string_view part) { value += partValue(part); });
    // The sign belongs to the sum: "-3 1/2" is -(3 + 0.5), not -3 + 0.5.
    const bool isNegative = text.find('-') != std::string_view::npos;
    return static_cast<float>(isNegative ? -value : value);
}

float translateFractionString(std::string_view text) {
    // These are exact in a float, while 1/32 at 3 decimals would be 0.031 instead of 0.03125.
    for (const int denominator : {2, 4, 8, 16, 32}) {
        if (text == "1/" + numbers::toText(denominator)) return 1.0F / denominator;
    }
    return numbers::toFloat(text);
}

}  // namespace MyMath
