// The pantograph designer's commands for the rows of a stack. Those that change the selected rows want the
// display row to be one of them, and say so when it is not.
#pragma once

#include "panto/designer/PantoDesign.h"

namespace rowEdits {

// Choosing rows

enum Selecting { toggleDisplayRow, displayRowUp, displayRowDown, allOrNone, alternate };
void selectRows(PantoDesign& design, Selecting how);
/// Toggles the row at that height, and makes it the display row.
void selectRowAt(PantoDesign& design, double y);

// The selected rows

enum Flipping { noFlips, nextHFlip, nextVFlip };
void cycleFlips(PantoDesign& design, Flipping how);
/// Counter-clockwise; 0 takes the rotation back.
void rotateRows(PantoDesign& design, int degrees);

enum Sizing { fitToRow, rowHeight, wider, taller, narrower, shorter };
void sizeRows(PantoDesign& design, Sizing how);

enum Moving { noMoves, stagger, left, up, right, down };
void moveRows(PantoDesign& design, Moving how);

void setRepeatMode(PantoDesign& design, int mode);
void setHorizontalWrapping(PantoDesign& design, WrapMode mode);

// The whole stack

void setVerticalWrapping(PantoDesign& design, bool isOn);
void setVerticalSpacing(PantoDesign& design, VertFit fit);
void stepPatternCount(PantoDesign& design, int step);
void enterPatternCount(PantoDesign& design);
void stepRowCount(PantoDesign& design, int step);
void enterRowCount(PantoDesign& design);

void chooseStepSize(PantoDesign& design);
/// When each of several rows is as high as the whole quilt.
void showSizeWarning(const PantoDesign& design);

}  // namespace rowEdits
