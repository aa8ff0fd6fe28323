// The shape of the border that PolygonPlacement builds around a pattern, and the preferences file that keeps
// it.
#pragma once

#include <string>
#include <string_view>

struct PolygonSettings {
    enum class Shape { box, rightTriangle, star, onPoint, corner, regular };

    static constexpr std::string_view fileName = "rvPoly.txt";

    /// "box", "right triangle", "circle", "star", "on point" or "corner" in any case, or a number of sides.
    std::string borderSides;
    // Of a regular polygon: whether its vertices lie on the pattern's circle rather than its sides, and
    // whether it stands on a side rather than on a vertex.
    bool innerCircleFlag = false;
    bool flatBaseFlag = false;

    Shape shape() const;
    int borderSidesNum() const;

    std::string toString() const;
    /// A shape that is neither known nor a number from 3 to 100 reads as "Box".
    static PolygonSettings toObject(std::string_view text);

    /// A file that is missing or empty is written with the defaults.
    static PolygonSettings read(std::string_view name);
    bool save(std::string_view name) const;
};
