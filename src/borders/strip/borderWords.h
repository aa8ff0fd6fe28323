// The few choices that all rooms of the borders speak of, and their words in files.
#pragma once

#include "placement/shaped/border/BorderEdge.h"

#include <array>
#include <optional>
#include <string_view>

/// What stands at the ends of a border: an L-shaped corner, a mitre, a square block, or nothing.
enum class BorderType { corner, miter, block, noCorners };

/// An end of the border, or a side of a gap.
enum class BorderSide { left, right };
inline constexpr std::array bothSides{BorderSide::left, BorderSide::right};

/// Something of which there is one for each side.
template <typename Thing>
struct Sided {
    Thing left{}, right{};

    Thing& operator[](BorderSide side) { return side == BorderSide::left ? left : right; }
    const Thing& operator[](BorderSide side) const { return side == BorderSide::left ? left : right; }
    bool operator==(const Sided&) const = default;
};

namespace borders {

inline constexpr std::array<std::string_view, 4> typeWords{"CORNER", "MITER", "BLOCK", "NOCORNERS"};

inline std::string_view wordOf(BorderType type) {
    return typeWords[static_cast<std::size_t>(type)];
}
inline std::string_view wordOf(BorderEdge edge) {
    return edge == BorderEdge::top ? "TOP" : "BOTTOM";
}
inline std::optional<BorderType> typeOf(std::string_view word) {
    for (std::size_t i = 0; i < typeWords.size(); ++i)
        if (typeWords[i] == word) return static_cast<BorderType>(i);
    return std::nullopt;
}

// A border's parts go by letters: "C" a corner, "F" a fill, "M" a middle. A small letter is a flipped part.

inline bool isFlipped(char letter) {
    return letter >= 'a' && letter <= 'z';
}
inline char kindOf(char letter) {
    return isFlipped(letter) ? static_cast<char>(letter - 'a' + 'A') : letter;
}
inline char flippedIf(bool isTurned, char letter) {
    if (!isTurned) return letter;
    return isFlipped(letter) ? kindOf(letter) : static_cast<char>(letter - 'A' + 'a');
}

}  // namespace borders
