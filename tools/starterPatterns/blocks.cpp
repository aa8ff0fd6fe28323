/*
 * Builds the block designs, each as one unbroken path, from feathers, turned copies of a motif or
 * a formula. Knots given to curve are places in the block, while add and formula shift what they
 * get to the path's present end, so the order of the chained calls decides where each part lands.
 * Each call of blocks() builds the designs anew.
 */
#include "designs.h"
#include "shapes.h"

#include <array>
#include <cmath>
#include <numbers>

// Blocks of ten inches about (0, 0).

namespace {

constexpr double pi = std::numbers::pi;

Design wreath() {
    const Path ring = Path({0, -2.9}).arc({0, 0}, 360);
    return {"Feather Wreath", feather(
                                  ring, 14, [](int) { return 1.6; }, [](int) { return 2.1; })};
}

Design featheredHeart() {
    constexpr std::array inner{0.5, 0.85, 1.15, 1.25, 1.25, 1.2, 1.1, 1.0, 0.95, 0.95};
    constexpr std::array outer{1.5, 1.7, 1.75, 1.75, 1.75, 1.75, 1.75, 1.75, 1.75, 1.65};
    const Path quill = Path({0, -4.1}, 135).curve({{-3.1, 0.9, 90}, {-1.85, 2.45, 5}});
    const double width = lengthOf(quill) / inner.size();
    // along() lays positive y to the left of the quill and negative y to the right. The quill
    // climbs the left half of the heart, so its right side is the inside.
    Path half = plumes(inner.size(), width, [&](int i) { return inner[i]; }).upsideDown().along(quill);
    half.add(quill.reversed())
        .add(plumes(outer.size(), width, [&](int i) { return outer[i]; }).along(quill))
        .turn(5)
        .curve({{0, 1.3, -62}});
    return {"Feathered Heart", half.add(half.leftToRight().reversed())};
}

// Shapes around a small ring, in turn one for a side of the block and one for a corner.
Path blossom(double radius, const Path& side, const Path& corner) {
    Path path({0, -radius});
    for (int i = 0; i < 8; ++i) {
        // Begins at -90, the bottom of the ring, where the path starts. The last round has 225 and
        // its curve ends at 270, the bottom again, which closes the ring.
        const double outwards = 45 * i - 90;
        path.add((i % 2 == 0 ? side : corner).turnedBy(outwards - 90))
            .turn(outwards + 70)
            .curve({{polar(outwards + 45, radius), outwards + 155}});
    }
    return path;
}

Design dogwood() {
    return {"Dogwood Blossom",
            blossom(0.8, petal(0.8, 2).add(petal(1.75, 4.1)), petal(1.3, 3.4).add(petal(2.7, 6.1)))};
}

Design sweethearts() {
    return {"Sweetheart Ring", blossom(1.3, heart(1, 1.3).add(heart(1.75, 2.45)).add(heart(2.5, 3.6)),
                                       heart(1.2, 1.6).add(heart(2.3, 3.1)).add(heart(3.4, 4.6)))};
}

Design doily() {
    // Twelve waves to five rounds.
    const auto at = [](double angle) {
        // Over the 10 pi of the formula this reaches 24 pi, twelve waves, while the radius swings
        // between 1.4 and 5.
        const double wave = 12 * angle / 5;
        return polar(angle * 180 / pi, 3.1 + 1.8 * std::cos(wave) + 0.1 * std::cos(2 * wave));
    };
    return {"Lace Doily", Path().formula(at, 0, 10 * pi, 96)};
}

Design snail() {
    // Rolls in from the left side and out to the right one, and grows from a circle to a square.
    constexpr double gap = 0.74;
    constexpr double reach = 6.5 * pi;
    const auto at = [](double turn) {
        const double angle = std::abs(turn) - reach + (turn < 0 ? pi : 0);
        const double corners = 2 + 2.2 * std::abs(turn) / reach;
        // Dividing by the root of this sum gives a circle for exponent 2, at the centre, and
        // nearly a square for 4.2, at the ends. Without the absolute values, a negative base with
        // a fractional exponent would give NaN.
        const double round =
            std::pow(std::abs(std::cos(angle)), corners) + std::pow(std::abs(std::sin(angle)), corners);
        return Point{std::cos(angle), std::sin(angle)} *
               (gap / pi * std::abs(turn) / std::pow(round, 1 / corners));
    };
    return {"Garden Snail", Path().formula(at, -reach, reach, 104)};
}

}  // namespace

std::vector<Design> blocks() {
    return {wreath(), featheredHeart(), dogwood(), sweethearts(), doily(), snail()};
}
