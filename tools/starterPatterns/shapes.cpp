/*
 * Builds lines from a few stops and directions, then joins them into closed shapes, rows and
 * feathers. Larger shapes reuse smaller lines by reversing, mirroring or bending them. Each added
 * piece carries on from the end of the last, so the order of the calls is the order of drawing.
 */
#include "shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

Path alternated(const Path& unit, int count) {
    Path row(unit.start());
    for (int i = 0; i < count; ++i)
        row.add(i % 2 == 0 ? unit : unit.upsideDown());
    return row;
}

Path swirl(double gap, double turnsIn, double turnsOut) {
    constexpr double circle = 2 * std::numbers::pi;
    // A line that comes nearer does not run at right angles to the middle.
    const double slant = directionOf({circle * turnsIn, 1});
    const auto at = [=](double angle) {
        // Angles below zero lead in and those above lead out, as two arms half a turn apart. A
        // full turn adds twice the gap to the radius, which leaves one gap between neighbouring
        // arms.
        const double radius = gap / std::numbers::pi * angle;
        return turned({radius * std::cos(angle), std::abs(radius) * std::sin(angle)},
                      slant - 90 - 360 * turnsIn);
    };
    return Path().formula(at, -circle * turnsIn, circle * turnsOut,
                          static_cast<int>(8 * (turnsIn + turnsOut)));
}

Path heart(double width, double height) {
    const double side = width / 2;
    const double widest = 0.7 * height;
    const double leaving = directionOf({-side, widest}) + 9;
    // The right half has the stops of the left in reverse, with x and directions negated, so
    // change both together.
    return Path({0, 0}, leaving)
        .curve({{-side, widest, 90}, {-0.52 * side, height, 0}, {0, 0.8 * height, -75}})
        .turn(75)
        .curve({{0.52 * side, height, 0}, {side, widest, -90}, {0, 0, -leaving}});
}

Path petal(double width, double height) {
    const double side = width / 2;
    const double widest = 0.55 * height;
    return Path({0, 0}, 112)
        .curve({{-side, widest, 88}, {0, height, 50}})
        .turn(-50)
        .curve({{side, widest, -88}, {0, 0, -112}});
}

Path star(double radius) {
    Path path;
    // The tenth point lies at -450 degrees, the same as -90, which closes the star at (0, 0).
    for (int i = 1; i <= 10; ++i)
        path.line(Point{0, radius} + polar(-90 - 36 * i, i % 2 == 0 ? radius : 0.5 * radius));
    return path;
}

Path leaf(double width, double size) {
    const Path edge =
        Path({0, 0}, 55).curve({{0.38 * size, 0.5 * width, 0}, {0.78 * size, 0.24 * width}, {size, 0, -20}});
    return Path({0, 0}, 10)
        .curve({{0.5 * size, 0, -10}, {size, 0, 8}})
        .add(edge.reversed())
        .add(edge.upsideDown());
}

Path plumes(int count, double width, const std::function<double(int)>& height) {
    Path row;
    for (int i = 0; i < count; ++i) {
        const double h = height(i);
        // A short plume keeps its head to itself, as does one below the head of the next.
        const double next = i + 1 < count ? height(i + 1) : width;
        // At width 1, a height of 0.85 before 1.45 leans by about 0.5; a full lean puts the top at
        // 1.27 widths, over the next plume.
        const double lean = std::pow(std::min(1.0, h / std::max(width, next)), 1.3);
        const Path plume = Path({0, 0}, 60)
                               .curve({{0.52 * width, 0.5 * h},
                                       {(0.52 + 0.75 * lean) * width, h, 0},
                                       {(1 + 0.57 * lean) * width, 0.78 * h, -92},
                                       {width, 0, -125}});
        row.add(plume);
    }
    return row;
}

Path feather(const Path& quill, int count, const std::function<double(int)>& left,
             const std::function<double(int)>& right) {
    const double width = lengthOf(quill) / count;
    Path path = quill;
    // The left row is reversed to begin where the quill ends; it finishes at the quill's start,
    // where the right row sets out.
    return path.add(plumes(count, width, left).along(quill).reversed())
        .add(plumes(count, width, right).upsideDown().along(quill));
}
