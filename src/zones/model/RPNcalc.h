// The reverse-Polish calculator in whose language the zone-fit rules are written.
//
// Steps are joined by ",". A step is an operator, which works on the values on top of the stack, or an
// operand, a blank and an operator: "42 enter, 2 /, 30 >". Values are texts; truth is "TRUE" or "FALSE".
//
//   enter  clear  + - * / max min  round  sgn (negates)  > < = >= <=  s= (texts, in any case)  not and or
//
// Arithmetic has the older value on its left, but a comparison the newer one: "30 >" asks whether 30 is
// greater than what lies on top. Any other operator is passed over.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace RPNcalc {

/// What lies on top in the end. Nothing when a step lacks a value or a number, or divides by 0.
std::optional<std::string> doCalc(std::string_view calcList);

}  // namespace RPNcalc
