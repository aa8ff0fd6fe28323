// Lengths as people write them, "3 1/2", and back.
#pragma once

#include <string>
#include <string_view>

namespace MyMath {

/// The number to the nearest 1/denominator: "3 1/2", "-1/4", "5". A whole number is written as it is.
std::string convertToFraction(float number, int denominator);

/// "12/16" in its lowest terms: "3/4".
std::string minimizedenom(int numerator, int denominator);

/// Reads "3 1/2", "-1/4", "5" or "2.5"; fractions to 3 decimals.
float convertToDec(std::string_view text);

/// The exact value of "1/2", "1/4", "1/8", "1/16" and "1/32"; of any other text its leading number.
float translateFractionString(std::string_view text);

}  // namespace MyMath
