// The pantograph designer's commands for a matrix design. An empty one stays as it is.
#pragma once

class PantoDesign;

namespace duskerEdits {

/// Each switches between two schemes.
enum Flip { hAll, hRows, hColumns, hCheckers, vAll, vRows, noFlips };
void toggleFlips(PantoDesign& design, Flip flip);
/// None, the odd rows, the even rows.
void cycleStagger(PantoDesign& design);

enum Snap { noSnap, snapColumns, snapRows };
void setSnap(PantoDesign& design, Snap snap);

// The direction is 1 or -1.
void stepHeight(PantoDesign& design, int direction);
void stepSpacing(PantoDesign& design, int direction);
void enterHeight(PantoDesign& design);
void enterSpacing(PantoDesign& design);
void setHeight(PantoDesign& design, float height);

}  // namespace duskerEdits
