// The undo history of the pattern designer: each step is the top layer with its notice as a native pattern,
// the mirror lines as a native mirror file and any bottom layer as another pattern, under a number of the
// designer's undo stack.
#pragma once

namespace Undo {

/// Called after every change of the design. A step that cannot be written is no step.
void saveUndoState();

/// Shows the step before, or the current one when `noStep`: the start resumes a history with it. Where a
/// step cannot be read, the user is told and the design stays. Going back and forth takes no notice away.
void undoPattern(bool noStep = false);
void redoPattern();

/// The folders below "Undo\" that must be there.
void makeUndoFolders();

}  // namespace Undo
