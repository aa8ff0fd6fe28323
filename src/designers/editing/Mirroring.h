// The mirror lines of the designer: hung, adjusted, and laid out by the dozen. What they show is in
// pattern/mirrorImages.h.
#pragma once

#include "designers/editing/selection.h"

namespace Mirroring {

inline constexpr int mostMirrors = 1024;

/// Comes last, and ends redo. False when there are too many, which the user is told.
bool addMirror(MyPoint from, MyPoint to, int type);
/// Takes the last one down; and hangs the next that was taken down again.
void undoMirror();
void redoMirror();
void deleteSelectedMirrors();

/// Picks all ends that lie at the press.
editing::Grab findMirrorPointAt(editing::Place press);
bool hasMovingMirrors();
void moveSelectedMirrorPoints(editing::Place from, editing::Place to);
void boxSelectMirrors(editing::Place corner, editing::Place otherCorner);
void selectAllMirrors();
void unselectAllMirrors();

// For those that are selected as a whole
void setSelectedMirrorType(int type);
/// Every second one shows the design flipped; the first mirror never changes.
void setAlternatingFlipped();

enum class Preset {
    horizontal,
    vertical,
    diagonal,
    cross,
    horizontalHalves,
    verticalHalves,
    matrix,
    stagger
};
/// In place of all mirrors.
void quickMirrors(Preset preset);

}  // namespace Mirroring
