/*
 * Lays out three designs, each one unbroken line from (0, 0) to (10, 0). They place the shared
 * shapes by working out where each must begin, so that connecting lines and curves meet them.
 */
#include "designs.h"
#include "shapes.h"

#include <array>
#include <cmath>

// Half squares: from (0, 0) along the long side to (10, 0), with the right angle at (5, 5).

namespace {

Design wing() {
    // Up to the sides of the triangle, and down to its foot.
    constexpr std::array above{0.85, 1.45, 2.15, 2.95, 3.3, 2.75, 2.05, 1.35, 0.75, 0.35};
    // Both arrays need an entry for each of the 10 plumes asked for below, as the index is not
    // checked.
    constexpr std::array below{0.35, 0.7, 0.95, 1.0, 1.0, 0.95, 0.9, 0.7, 0.45, 0.25};
    const Path quill = Path({0, 0}, 32).curve({{5, 1.4, 0}, {10, 0, -32}});
    return {"Wing Feather", feather(
                                quill, 10, [&](int i) { return above[i]; }, [&](int i) { return below[i]; })};
}

Design lily() {
    const Point middle{5, 0.35};
    constexpr double radius = 0.75;
    const Path vein = Path({middle.x - radius, middle.y}, 174).curve({{0, 0, 197}});
    const Path side = leaf(0.75, lengthOf(vein)).along(vein);
    Path path;
    path.add(side.reversed());
    for (const double direction : {149.0, 120.0, 90.0, 60.0, 31.0}) {
        const Point way = polar(direction, 1);
        // The sides are where y + |x - 5| = 5. Straight up this gives 4.65 - 0.75 = 3.9, so the
        // petal, starting at height 1.1, ends at the corner (5, 5).
        const double height = (5 - middle.y) / (way.y + std::abs(way.x)) - radius;
        path.line(middle + polar(direction, radius));
        path.add(
            petal(0.16 * height, 0.6 * height).add(petal(0.36 * height, height)).turnedBy(direction - 90));
    }
    path.line({middle.x + radius, middle.y}).add(side.leftToRight());
    return {"Water Lily", path};
}

Design snails() {
    const Path small = swirl(0.46, 1, 1).upsideDown();
    const Path large = swirl(0.6, 1.5, 1.5);
    Path path({0, 0}, 12);
    const auto add = [&path](Point middle, const Path& snail) {
        // With as many turns in as out, the swirl's centre is halfway between its ends. Starting
        // half their difference from the middle therefore centres it there, and direction 0
        // matches its entry.
        path.curve({{middle + (snail.start() - snail.end()) * 0.5, 0}}).add(snail);
    };
    add({2.3, 1}, small);
    add({5.2, 2.35}, large);
    add({7.75, 1}, small);
    return {"Three Snails", path.curve({{10, 0, -35}})};
}

}  // namespace

std::vector<Design> triangles() {
    return {wing(), lily(), snails()};
}
