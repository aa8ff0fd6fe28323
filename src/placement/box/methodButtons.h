// The placement methods and, for each, its fill methods, as a shipped map lists them; and the buttons by
// which the user chooses among them. Each button's tag is the method's name.
#pragma once

#include "ui/controls.h"
#include "ui/PictureButton.h"

#include <string>
#include <string_view>
#include <vector>

class QWidget;

namespace methodButtons {

struct State {
    std::string map;  // as the settings screen last read it
    bool sizePreservingOnly =
        false;  // the pattern sizer has opened the settings: only flagged fills are offered
};
inline State state;

struct Method {
    std::string name, picture;
    bool isFlagged = false;  // also offered where only the size of a pattern is to be kept
};

std::vector<Method> placementMethods();
std::vector<Method> fillMethods(std::string_view placementMethod);

}  // namespace methodButtons

namespace Utils {

/// The text of the map; empty when it is missing or damaged.
std::string readImplementsMap();

/// Shows a button for each placement method, four in a row, and hides the others. `frame` holds the buttons
/// and nothing else.
void layoutPlacementButtons(QWidget& frame, const ControlArray<PictureButton>& buttons);
/// The same for the fill methods of a placement method, in one row.
void layoutFillButtons(std::string_view placementMethod, QWidget& frame,
                       const ControlArray<PictureButton>& buttons, bool onlyFlagged);

/// Chooses the button with that tag, as if it had been pressed. The second one takes the first button when
/// there is none, and its tag becomes the value.
bool selectByTag(std::string_view value, const ControlArray<PictureButton>& buttons);
void selectByTagOrFirst(std::string& value, const ControlArray<PictureButton>& buttons);

}  // namespace Utils
