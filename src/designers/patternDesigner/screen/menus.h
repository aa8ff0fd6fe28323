// The pattern designer's commands that have no button, in lists for a finger. Each call shows one list and
// runs what is chosen.
#pragma once

#include <Qt>

namespace patternDesigner {

void showMainMenu();
void showToolBox();
/// For a finger that rests on the picture.
void showPopupMenu();
void showLineTypeMenu();
void showMirrorTypeMenu();

/// The command of a key. False when it has none.
bool runKey(QKeyCombination key);

}  // namespace patternDesigner
