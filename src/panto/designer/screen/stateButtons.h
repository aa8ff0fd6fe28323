// Controls that several pages of the pantograph designer have.
#pragma once

#include <string_view>

class ChoiceGrid;
class Panel;
class PictureButton;

namespace stateButtons {

/// "None", "All", "Odds" or "Evens".
std::string_view flipWord(int scheme);

// A button that steps through the flip schemes shows the one that is set.
void showHFlip(PictureButton& button, int scheme);
void showVFlip(PictureButton& button, int scheme);

/// In the order of VertFit.
ChoiceGrid* addVerticalSpacing(Panel& to);

}  // namespace stateButtons
