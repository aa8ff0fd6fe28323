// The designer's generators: figures that take the place of the design, and mirrors that make a figure of
// whatever is drawn along the first of them. Each goes by its numbers here, which it keeps within bounds.
#pragma once

namespace FunStuff {

/// They hold until the program ends.
struct State {
    int flakeCount = 6;
    bool hasDoubleSidedFlakes = false;
    int polygonSides = 3;
    int polyMirrorSides = 3;
    int spiralCount = 10, spiralRadius = 15;
    int hilbertLevel = 1, hilbertRandomness = 0;
    int bowditchA = 3, bowditchB = 4, bowditchC = 4;
    int matrixRows = 1, matrixColumns = 1;
    double rowSpacing = 4, columnSpacing = 4, spacingStep = 1;  // in inches
};
inline State state;

// In place of the top layer and the mirrors

/// It is selected, and editing begins.
void drawPolygons();
void drawSpirals();
void drawBowditch();
/// A chain of mirrors, whose joints lie anew by chance each time.
void drawHilberts();

// In place of the mirrors

void makeFlakeMirrors();
void makePolygonMirrors();
/// Rows and columns of the top layer.
void makeMatrixMirrors();

}  // namespace FunStuff
