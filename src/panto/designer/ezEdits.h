// The pantograph designer's commands in its EZ mode. They change the EZ settings, from which the stack is
// built anew.
#pragma once

class PantoDesign;

namespace ezEdits {

/// Row 1 has just been given a pattern, fitted into its band: it starts at that size, with its proportions
/// locked.
void startWithPattern(PantoDesign& design);

/// These give the pattern its own proportions back; while those are locked, the quilter is asked to unlock
/// them.
enum Fit { stretchAcross, centerAcross, centerDown, stretchDown };
void ezFit(PantoDesign& design, Fit fit);
/// Unlocks, and centres the pattern at its own proportions.
void resetAspectRatio(PantoDesign& design);

enum Size { maximum, grow, shrink };
void ezSize(PantoDesign& design, Size how);

/// One of repeatMode::Nesting. To change to nestFit ends the staggers.
void setNesting(PantoDesign& design, int nesting);
/// After the first width that was entered: only unstretched repeats can have it.
void fitAfterWidthEntry(PantoDesign& design);

// Of the odd rows (0) or the even ones (1)

void cycleHFlip(PantoDesign& design, int parity);
void cycleVFlip(PantoDesign& design, int parity);
void cycleEzStagger(PantoDesign& design, int parity);
void resetEzParity(PantoDesign& design, int parity);

}  // namespace ezEdits
