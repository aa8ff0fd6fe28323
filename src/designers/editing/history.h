// The designer's undo steps, which are files (pattern/files/Undo.h): after any end of the program, the next
// opening can go on from the last one.
#pragma once

namespace editing {

/// At the opening. If the last history was never ended, the user may go on with its design: true when that
/// was done. One that has been handed over is not replaced; then Undo leads to the last.
bool beginHistory();
/// Nothing is left to resume.
void endHistory();

/// Makes the design a step, unless it is what the current one holds: selections are no part of a step.
void saveStep();

bool canUndo();
bool canRedo();
void undoStep();
void redoStep();

}  // namespace editing
