#include "designs.h"
#include "shapes.h"

#include <array>
#include <numbers>

// Borders run from left to right along the top of a quilt. A corner begins at the end of the border on its
// left side and leads round to that on its upper one.

namespace {

// The middle line of a corner.
Path bend(double size) {
    return Path().arc({2 * size / std::numbers::pi, 0}, -90);
}

BorderSet feathers() {
    constexpr double width = 1.2;
    // Long enough to fill the corner.
    constexpr std::array outer{2.35, 2.7, 2.4, 2.15};
    const auto usual = [](int) { return 2.1; };
    return {"Feather", feather(Path().line({10 * width, 0}), 10, usual, usual),
            feather(
                bend(4 * width), 4, [&](int i) { return outer[i]; }, [](int) { return 1.5; })};
}

BorderSet hearts() {
    constexpr double swing = 0.5;
    constexpr double leg = 3.5;
    const Path above = heart(1.45, 1.5).add(heart(2.75, 2.75));
    const Path below = above.upsideDown();
    Path unit({0, swing});
    unit.add(below).turn(0).curve({{3, -swing, 0}}).add(above).turn(0).curve({{6, swing, 0}});
    Path border = unit;
    Path corner({-swing, -leg});
    corner.add(below.turnedBy(90)).turn(90).curve({{0.55, -0.55, 45}});
    corner.add(heart(1.6, 1.65).add(heart(2.9, 3)).turnedBy(45)).turn(45).curve({{leg, swing, 0}});
    return {"Heart", border.add(unit), corner};
}

BorderSet leaves() {
    constexpr double foot = -1.6;
    const Path rising = leaf(1.6, 3.3).turnedBy(52);
    Path unit({0, foot}, 0);
    unit.curve({{0.55, foot + 0.3, 62}}).add(rising);
    const Point tip = unit.end();
    unit.curve({{3, -foot, 0}, {6 - tip.x, tip.y, -62}}).add(rising.upsideDown()).curve({{6, foot, 0}});
    Path border = unit;
    return {"Leaf", border.add(unit), unit.along(bend(6))};
}

}  // namespace

std::vector<BorderSet> borderSets() {
    return {feathers(), hearts(), leaves()};
}
