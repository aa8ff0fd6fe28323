/*
 * Keeps the text of a number, or of a list of pages, while keys change it, and clips it to its
 * limits. The constructor turns the mode into flags that decide which keys count. While typing,
 * the upper limit alone is watched, because a number that is too small can still grow; the lower
 * one waits for a page separator or accept(). The limits apply to what number() returns, so in a
 * list each page number must be checked before the next one begins.
 */
#include "ui/input/KeypadEntry.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

// More than any number of the program has, and few enough to be seen at once.
constexpr std::size_t longestNumber = 12;
constexpr std::size_t longestPages = 40;

std::optional<double> limitIn(std::string_view text) {
    if (!numbers::isNumber(text)) return std::nullopt;
    return numbers::toDouble(text);
}

bool isDigit(char key) {
    return key >= '0' && key <= '9';
}

}  // namespace

KeypadEntry::KeypadEntry(std::string_view start, std::string_view mode, std::string_view upper,
                         std::string_view lower)
    : entry(text::trim(start)),
      upperLimit(limitIn(upper)),
      lowerLimit(limitIn(lower)),
      untouched(!entry.empty()) {
    const auto is = [mode](std::string_view name) { return text::equalIgnoringCase(mode, name); };
    isPaging = is("paging");
    hasFractions = is("fraction") || is("negfraction");
    hasPoint = hasFractions || is("decimal") || is("negDecimal");
    // The range decides; without one the mode does.
    const bool canBeNegative = is("integer") || is("negfraction") || is("negDecimal");
    // So "whole" with a lower limit of -5 takes a minus, while "integer" with a lower limit of 0
    // does not.
    hasMinus = !isPaging && (lowerLimit ? *lowerLimit < 0 : canBeNegative);
}

/// The number that is being typed: of a list of pages the last one.
std::string_view KeypadEntry::number() const {
    const std::string_view all = entry;
    // "1-4,7" gives "7". Without a separator, npos + 1 wraps round to 0 and the whole entry is the
    // number.
    return isPaging ? all.substr(all.find_last_of("-,") + 1) : all;
}

void KeypadEntry::replaceNumber(double value) {
    // Works because number() is always the tail of the entry: the pages before it stay.
    entry.resize(entry.size() - number().size());
    numbers::append(entry, value);
}

std::string KeypadEntry::press(char key) {
    if (std::exchange(untouched, false)) entry.clear();
    // The point of many keyboards: left out, 1,5 would become 15.
    if (key == ',' && !isPaging) key = '.';
    // Comes before the check of the length, so that the sign of a full entry can still be turned.
    if (key == '-' && hasMinus) {
        // It turns the sign round, whatever has been typed by then.
        if (entry.starts_with('-')) {
            entry.erase(0, 1);
        } else {
            entry.insert(0, 1, '-');
        }
        return clipWhileTyping();
    }
    if (entry.size() >= (isPaging ? longestPages : longestNumber)) return {};
    if (isDigit(key)) {
        // A leading zero gives way to the digit: "0" and 5 make "5", "-0" and 5 make "-5".
        if (number() == "0" || number() == "-0") entry.pop_back();
        entry += key;
        return clipWhileTyping();
    }
    const bool isPoint = key == '.' && hasPoint && entry.find('.') == std::string::npos;
    const bool isSeparator = (key == '-' || key == ',') && isPaging && !number().empty();
    // The separator completes the number before it, so this is the last chance to hold that one to
    // the lower limit; it must happen before the key is appended.
    std::string message = isSeparator ? clipToLower() : std::string();
    if (isPoint || isSeparator) entry += key;
    return message;
}

std::string KeypadEntry::pressEighths(int eighths) {
    if (!hasFractions) return {};
    if (std::exchange(untouched, false)) entry.clear();
    const bool isNegative = entry.starts_with('-');
    // The sign is set aside because floor() would take -2.5 down to -3. With three eighths, "-2.5"
    // becomes 2 + 0.375 and then "-2.375".
    const double value = std::floor(std::fabs(numbers::toDouble(entry))) + eighths / 8.0;
    entry = (isNegative ? "-" : "") + numbers::toText(value);
    return clipWhileTyping();
}

void KeypadEntry::erase() {
    untouched = false;
    if (!entry.empty()) entry.pop_back();
}

void KeypadEntry::clear() {
    untouched = false;
    entry.clear();
}

std::string KeypadEntry::clipToUpper() {
    if (!upperLimit || numbers::toDouble(number()) <= *upperLimit) return {};
    replaceNumber(*upperLimit);
    return "This input will be clipped to the upper limit of " + numbers::toText(*upperLimit) + ".";
}

std::string KeypadEntry::clipToLower() {
    if (!lowerLimit || number().empty() || numbers::toDouble(number()) >= *lowerLimit) return {};
    replaceNumber(*lowerLimit);
    return "This input will clipped to the lower limit of " + numbers::toText(*lowerLimit) + ".";
}

std::string KeypadEntry::clipWhileTyping() {
    // Below a limit that is negative, the next digit can still lead: -1, -15.
    return upperLimit && *upperLimit < 0 ? std::string() : clipToUpper();
}

KeypadEntry::Result KeypadEntry::accept() {
    if (std::ranges::none_of(entry, isDigit)) return {};
    // A list left open, like "1-4,", loses its last separator. One is enough, as press() refuses a
    // second in a row.
    if (isPaging && !isDigit(entry.back())) entry.pop_back();
    std::string message = clipToUpper();
    if (message.empty()) message = clipToLower();
    // Lists are left out, since the entry as a whole is not one number there.
    if (!isPaging) replaceNumber(numbers::toDouble(entry) + 0.0);  // "+ 0.0" so that "-0" is 0
    return {entry, message};
}
