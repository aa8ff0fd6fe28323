// A full border: one closed frame of patterns around a whole quilt, with the outer and the inner edge of its
// band. It is built from two border designs, kept in a file (".kfb") and put on the quilt by
// FullBorderPlacement.
#pragma once

#include "borders/strip/borderLines.h"

#include <optional>
#include <vector>

struct fullBorder {
    /// Top left, top right, bottom right, bottom left.
    using Box = std::array<MyPoint, 4>;

    /// What is sewn of a border design, and its strip.
    struct Piece {
        std::vector<MyPoint> points;
        borderLines strip;
        BorderType borderType = BorderType::miter;
    };
    /// The top, the side a quarter turned, and both again. Mitred ones lie corner to corner, others each from
    /// the end of the one before. Both have points; either may have been designed for the bottom edge.
    static fullBorder buildFullBorder(Piece top, Piece side);

    std::string toString() const;
    /// Nothing for a damaged text, which the user has been told.
    static std::optional<fullBorder> read(std::string_view text);
    /// With its thumbnail. False when that failed, which the user has been told.
    bool save(const std::string& path) const;

    ExtentsTracker extents() const { return ExtentsTracker::of({outerBox.begin(), outerBox.end()}); }

    Box outerBox, innerBox;
    std::vector<MyPoint> patData;
    /// Built from patterns that do not reach the ends of their strips: so it is smaller than those, and its
    /// sides lie on one another at the corners.
    bool isDrawnIn = false;
};
