// What is typed on the numeric keypad: the text that grows with every key, held within its limits.
#pragma once

#include <optional>
#include <string>
#include <string_view>

class KeypadEntry {
  public:
    /// Modes are "whole", "integer", "decimal", "fraction", "negfraction", "negDecimal" and "paging", in any
    /// case. A limit without a number is none.
    KeypadEntry(std::string_view start, std::string_view mode, std::string_view upper,
                std::string_view lower);

    const std::string& text() const { return entry; }
    /// Whether it is still the value that it started with; the first digit replaces that one.
    bool isUntouched() const { return untouched; }

    bool takesPoint() const { return hasPoint; }
    bool takesMinus() const { return hasMinus; }
    bool takesFractions() const { return hasFractions; }
    bool takesPages() const { return isPaging; }  // "1-4,7"

    /// Each returns what there is to say when the entry was beyond a limit and has been clipped.
    std::string press(char key);
    /// An eighth of a whole: the entry's part behind its point becomes that.
    std::string pressEighths(int eighths);

    void erase();
    void clear();

    struct Result {
        std::optional<std::string> answer;  // nothing without a digit
        std::string message;                // when the entry was beyond a limit and has been clipped
    };
    Result accept();

  private:
    std::string clipToUpper();
    std::string clipToLower();
    std::string clipWhileTyping();
    void replaceNumber(double value);
    std::string_view number() const;

    std::string entry;
    std::optional<double> upperLimit, lowerLimit;
    bool untouched;
    bool hasPoint = false;
    bool hasMinus = false;
    bool hasFractions = false;
    bool isPaging = false;
};
