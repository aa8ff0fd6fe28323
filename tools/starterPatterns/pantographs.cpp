/*
 * Builds the designs that fill a quilt in rows, each an open path from left to right whose ends
 * differ in x by the width of a repeat. Some come whole from a formula or a list of knots, others
 * as a unit handed to alternated. Knots are absolute places, whereas add moves its shape to the
 * path's end. The numbers after the path are the row pitch in inches and the shift as part of the
 * width, 0 if left out; they have to suit the size of the drawing.
 */
#include "designs.h"
#include "shapes.h"

#include <cmath>
#include <numbers>

namespace {

constexpr double pi = std::numbers::pi;

Design gooseFeathers() {
    constexpr int count = 9;
    const auto wave = [](double x) { return Point{x, 0.8 * std::sin(pi * x / 6)}; };
    const Path quill = Path().formula(wave, 0, 12, 8);
    // Longer on the outside of the bends.
    const auto longer = [](int i) { return 0.25 * std::sin(2 * pi * (i + 1.5) / count); };
    // What one side gains the other loses, so both together stay at 4.6: for i = 1, longer gives
    // about 0.25, hence 2.55 on the left and 2.05 on the right.
    const auto left = [longer](int i) { return 2.3 + longer(i); };
    const auto right = [longer](int i) { return 2.3 - longer(i); };
    return {"Goose Feathers", feather(quill, count, left, right), 5.3};
}

Design millpond() {
    // The way to the next eddy passes halfway between this one and that in the row below.
    Path unit = swirl(1, 1.5, 1.48);
    const Point start = unit.start();
    // Both knots are set from the start of the unit, not from where the swirl ended, so the way on
    // stays in place whatever the swirl's own end is.
    unit.curve({start + Point{1.85, -7.1}, {start + Point{5.05, -8.85}, 0}});
    return {"Millpond Swirls", alternated(unit, 2), 7.15};
}

Design surf() {
    Path path({0, 0}, 0);
    for (const double x : {5.5, 11.0})
        path.add(swirl(0.75, 1.5, 1.45)).curve({{x, 0, 0}});
    // The motif repeats every 5.5 inches and the path is 11 wide, so a quarter of the width shifts
    // a row by half a motif.
    return {"Rolling Surf", path, 4.7, 0.25};
}

// Arcs about one centre, each beginning where the last turned back, and a way out above the fan below.
Path fan() {
    struct Arc {
        double radius, from, to;
    };
    Path path({-3.5, 0}, 10);
    path.curve({{polar(165, 3), 75}});
    for (const Arc& arc :
         {Arc{3, 165, 23}, {2.4, 26, 175}, {1.8, 177, 22}, {1.2, 22, 198}, {0.6, 200, -15}}) {
        // The tangent of the circle at the start of the arc, by the sense in which it is run. The
        // first arc ends at 23 on radius 3; the next starts at 26 on radius 2.4 heading 116, so
        // the curve between them makes a narrow turn back.
        const double forward = arc.to > arc.from ? 90 : -90;
        path.curve({{polar(arc.from, arc.radius), arc.from + forward}}).arc({0, 0}, arc.to - arc.from);
    }
    // Leaves at 10 degrees, the direction in which the fan began, so that the next one joins
    // without a corner.
    return path.curve({{-0.1, -1.1}, {0.05, -1.75, 0}, {0.42, -1.05}, {1.35, -0.4}, {2.5, 0, 10}});
}

Design fans() {
    Path path({-3.5, 0});
    path.add(fan()).add(fan());
    // Each fan is 6 inches wide and the path 12, so this shift is half a fan.
    return {"Clamshell Fans", path, 3.6, 0.25};
}

Design posies() {
    // Six petals point between the six neighbours of each flower; the stems come and go below the upper four.
    const auto petal = [](double from, double to) {
        const double middle = (from + to) / 2;
        // The sign mirrors the petal, so that the same knots serve clockwise and
        // counter-clockwise.
        const double forward = to > from ? 1 : -1;
        return Path(polar(from, 0.6), from + 8 * forward)
            .curve({polar(middle - 21.6 * forward, 1.38),
                    {polar(middle, 1.72), middle + 90 * forward},
                    polar(middle + 21.6 * forward, 1.38),
                    {polar(to, 0.6), to + 180 - 8 * forward}});
    };
    Path unit(polar(210, 0.6));
    for (const double from : {210, 150, 90, 30})
        unit.add(petal(from, from - 60));
    // The four petals end at -30 degrees. From there the line goes in to the bottom of a ring of
    // radius 0.3, once around it, and out to 210, where the flower began, to draw the two petals
    // still open.
    unit.turn().curve({{0, -0.3, 180}}).arc({0, 0}, -360).curve({polar(210, 0.6)});
    for (const double from : {210, 270})
        unit.add(petal(from, from + 60));
    // The next centre lies at (3, -sqrt 3), 2 * sqrt 3 away, which is also the row pitch. The stem
    // arrives there at 150 degrees, the upside-down image of the 210 at which this flower starts.
    unit.line(Point{3, -std::sqrt(3)} + polar(150, 0.6));
    return {"Garden Posies", alternated(unit, 4), 2 * std::sqrt(3)};
}

Design raindrops() {
    // The outermost line of a drop leads to the tip of the next, whose own completes it.
    Path unit({0, -2.05});
    // Each loop returns to the tip at (0, -2.05), and turn() without a direction frees the heading
    // there; otherwise the curve would round the tip off.
    for (const double radius : {0.5, 1.05})
        unit.turn().curve({{-radius, 0.75, 90}, {0, 0.75 + radius, 0}, {radius, 0.75, -90}, {0, -2.05}});
    // Ends at height 2.05, the height of the tip turned upside down.
    unit.turn().curve({{-1.6, 0.75, 90}, {0, 2.35, 0}, {3, 2.05, -25}});
    return {"Window Raindrops", alternated(unit, 4), 4.9};
}

Design hedgerow() {
    Path unit;
    unit.add(leaf(1.5, 3.3).turnedBy(52));
    // Taken before the curve, which moves the end; both knots are set from it.
    const Point tip = unit.end();
    unit.curve({{tip.x + 0.49, tip.y + 0.3, 0}, {3, tip.y - 0.3, -62}});
    return {"Hedgerow Leaves", alternated(unit, 4), 3};
}

// Only the two ends have a direction, the same 46 degrees, so repeats join smoothly; the headings
// at all knots between are solved together.
Design brook() {
    // As evenly apart from itself as from the rows above and below.
    return {
        "Brookside Meander",
        Path({0, 0}, 46).curve({{0.74, 0.87},   {0.54, 2.05},   {1.28, 2.88},  {1.81, 1.85},   {1.88, 0.69},
                                {1.72, -0.45},  {0.67, -0.97},  {0.94, -1.93}, {2.1, -1.76},   {2.89, -0.88},
                                {3.15, 0.22},   {3.04, 1.38},   {3.04, 2.55},  {4.18, 2.5},    {4.15, 1.34},
                                {4.29, 0.19},   {4.98, -0.67},  {5.31, -1.75}, {4.09, -1.63},  {3.15, -2.33},
                                {4, -3.12},     {5.2, -3.01},   {6.21, -2.4},  {6.67, -1.34},  {6.17, -0.14},
                                {5.41, 0.72},   {5.41, 1.91},   {6.15, 2.81},  {7.31, 2.96},   {8.4, 2.61},
                                {8.72, 1.55},   {7.65, 1.61},   {6.56, 1.59},  {7.07, 0.59},   {7.81, -0.31},
                                {7.78, -1.49},  {8.37, -2.47},  {9.03, -1.54}, {8.98, -0.37},  {9.48, 0.67},
                                {10.15, 1.65},  {11.34, 1.84},  {11.18, 0.73}, {10.36, -0.09}, {10.12, -1.22},
                                {10.42, -2.33}, {11.49, -2.15}, {11.3, -0.95}, {12, 0, 46}}),
        6, 0.5};
}

Design lazyLoops() {
    const auto at = [](double t) {
        return Point{3 * t / pi + 1.5 * std::sin(2 * t + 0.9),
                     1.9 * std::sin(t) - 0.5 * std::sin(3 * t + 0.9)};
    };
    // Two full turns of t bring the sines back to their first values, so the line ends at the
    // height where it began, 12 inches on.
    return {"Lazy Loops", Path().formula(at, 0, 4 * pi, 48), 3.8};
}

Design bubbles() {
    Path unit({0, 0}, -20);
    // Both circles have their lowest point at (1.5, -0.45), with radii 0.6 and 1.35. Each full
    // turn therefore comes back to where the curve arrived, heading right, and the line can go on
    // from there.
    unit.curve({{1.5, -0.45, 0}}).arc({1.5, 0.15}, 360).arc({1.5, 0.9}, 360).curve({{3, 0, 20}});
    return {"Soap Bubbles", alternated(unit, 4), 3.6};
}

Design valentines() {
    Path unit({0, 0}, -35);
    // turn(0) replaces the heading that the last heart left, so the way out is level like the way
    // in.
    unit.curve({{1.5, -0.55, 0}}).add(heart(1.45, 1.5)).add(heart(2.75, 2.75)).turn(0).curve({{3, 0, 35}});
    return {"Valentine String", alternated(unit, 4), 3.6};
}

Design courtyard() {
    // On a grid, from the left side of a key to that of the next.
    constexpr double grid = 0.75;
    const std::vector<Point> corners = {{-3, 3},  {2, 3},  {2, -2}, {-1, -2}, {-1, 1},
                                        {0, 1},   {0, -1}, {1, -1}, {1, 2},   {-2, 2},
                                        {-2, -3}, {3, -3}, {3, 3},  {4, 3},   {4, 0}};
    Path unit({-3 * grid, 0});
    for (const Point corner : corners)
        unit.line(corner * grid);
    // The key is 6 grid steps high, so a pitch of 7 leaves one step between rows, as wide as the
    // lanes within it.
    return {"Courtyard Maze", alternated(unit, 2), 7 * grid};
}

}  // namespace

std::vector<Design> pantographs() {
    return {gooseFeathers(), millpond(), surf(),      fans(),    posies(),     raindrops(),
            hedgerow(),      brook(),    lazyLoops(), bubbles(), valentines(), courtyard()};
}
