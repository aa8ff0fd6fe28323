/*
 * Runs a list of steps over a stack of texts. doCalc splits the list, applyToken carries out one
 * step after another, and numbers are parsed from text and turned back into it each time. A step
 * that fails gives false, and doCalc then gives up at once, so it does not matter that such a step
 * may already have taken values off the stack.
 */
#include "zones/model/RPNcalc.h"

#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/MyPoint.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace RPNcalc {

namespace {

using Value = std::optional<std::string>;
using Stack = std::vector<std::string>;

Value truth(bool isTrue) {
    return Utils::formatOnOff(isTrue);
}

Value number(float value) {
    // An overflow to infinity fails the step instead of leaving a text that is no number on the
    // stack.
    return std::isfinite(value) ? Value(numbers::toText(value)) : std::nullopt;
}

struct NumberOperator {
    std::string_view name;
    Value (*apply)(float older, float newer);
};
// Here a is the older value and b the newer. For "42 enter, 2 /, 30 >" the division gets a = 42
// and b = 2 and pushes 21; the comparison then gets a = 21 and b = 30, and 30 > 21 is TRUE.
constexpr NumberOperator numberOperators[] = {
    {"+", [](float a, float b) { return number(a + b); }},
    {"-", [](float a, float b) { return number(a - b); }},
    {"*", [](float a, float b) { return number(a * b); }},
    {"/", [](float a, float b) { return b == 0 ? std::nullopt : number(a / b); }},
    {"max", [](float a, float b) { return number(std::max(a, b)); }},
    {"min", [](float a, float b) { return number(std::min(a, b)); }},
    {"round", [](float a, float b) { return number(numbers::roundTo(a, numbers::toInt32(b))); }},
    {">", [](float a, float b) { return truth(b > a); }},
    {"<", [](float a, float b) { return truth(b < a); }},
    {"=", [](float a, float b) { return truth(b == a); }},
    {">=", [](float a, float b) { return truth(b >= a); }},
    {"<=", [](float a, float b) { return truth(b <= a); }},
};

Value pop(Stack& stack) {
    if (stack.empty()) return std::nullopt;
    Value top = std::move(stack.back());
    stack.pop_back();
    return top;
}

bool push(Stack& stack, Value value) {
    if (value) stack.push_back(std::move(*value));
    return value.has_value();
}

bool isNumber(const Value& value) {
    return value && numbers::isNumber(*value);
}

bool applyNumberOperator(Stack& stack, const NumberOperator& operation, const Value& operand) {
    // round does not take its number of decimals from the stack when the step names none.
    if (operation.name == "round" && !operand) return false;
    // That is what a size comes as when there was nothing to measure.
    const bool hasOperand = operand && numbers::toFloat(*operand) != penUp;
    // The newer value lies on top, so it has to be popped before the older one. An operand equal
    // to penUp counts as absent, and the stack supplies the value in its place.
    const Value newer = hasOperand ? operand : pop(stack);
    const Value older = pop(stack);
    return isNumber(newer) && isNumber(older) &&
           push(stack, operation.apply(numbers::toFloat(*older), numbers::toFloat(*newer)));
}

bool applyToken(Stack& stack, std::string_view token) {
    const auto words = text::split(text::trim(token), " ");
    if (words.empty()) return false;
    // Only a step of exactly two words has an operand; otherwise the first word is the name.
    const std::string_view name = words[words.size() == 2 ? 1 : 0];
    const Value operand = words.size() == 2 ? Value(words[0]) : std::nullopt;

    const auto* const operation = std::ranges::find(numberOperators, name, &NumberOperator::name);
    if (operation != std::end(numberOperators)) return applyNumberOperator(stack, *operation, operand);
    if (name == "enter") return push(stack, std::string(words[0]));
    if (name == "sgn") {
        const Value top = pop(stack);
        return isNumber(top) && push(stack, number(0 - numbers::toFloat(*top)));
    }
    if (name == "not") {
        const Value top = pop(stack);
        // Whatever is not exactly "TRUE" counts as false here, so any other text turns into a true
        // value.
        return top && push(stack, truth(top != "TRUE"));
    }
    if (name == "s=") {
        const Value newer = operand ? operand : pop(stack);
        const Value older = pop(stack);
        // Testing older is enough to make *newer valid: if the stack had no newer value, it has no
        // older one either.
        return older && push(stack, truth(text::equalIgnoringCase(*older, *newer)));
    }
    if (name == "and" || name == "or") {
        // Both values are popped before they are judged, so that the step uses up two whatever the
        // first one is.
        const bool newer = pop(stack) == "TRUE";
        const Value older = pop(stack);
        return older &&
               push(stack, truth(name == "and" ? older == "TRUE" && newer : older == "TRUE" || newer));
    }
    if (name == "clear") stack.clear();
    return true;
}

}  // namespace

std::optional<std::string> doCalc(std::string_view calcList) {
    Stack stack;
    for (const auto token : text::split(calcList, ",")) {
        if (!applyToken(stack, token)) return std::nullopt;
    }
    // Values below the top are ignored. An empty stack, as after a final "clear", gives nothing.
    return pop(stack);
}

}  // namespace RPNcalc
