// What one touch of a button does to the selection: a step in place, size or direction, a flip, a copy.
#pragma once

#include <string_view>

namespace Boxors {

/// In units for a move; a step in size is a four-hundredth for each of them.
struct StepSize {
    int units = 1;

    std::string_view name() const;
    /// After the largest comes the smallest.
    void advance();
};

/// They hold until the program ends.
struct Steps {
    StepSize stepSize, mirrorStepSize;
};
inline Steps steps;

enum class Step {
    left,
    right,
    up,
    down,
    wider,
    narrower,
    taller,
    shorter,
    larger,
    smaller,
    turn,  // by an angle in degrees, clockwise on the screen
    flipAcross,
    flipDown
};

/// About the middle of the selection. Segments with one selected vertex stay joined to what moves.
void stepTransform(Step step, double angle = 0);
/// The same for the mirrors.
void stepMirrorTransform(Step step, double angle = 0);

void flipVertical();
void flipHorizontal();

/// Copies of the selected segments come last, an inch up and to the right, and are the selection.
void copySelection();

/// Moves the middle of the top layer to the origin, and scales it there.
void centreAndScale(float factor);
/// So that its longer side has 1080 units.
void normalizePattern();

}  // namespace Boxors
