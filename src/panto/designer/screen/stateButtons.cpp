/*
 * Keeps the look of the flip buttons in step with the design and builds the vertical fit choice. A
 * flip scheme from 0 to 3 selects both the word in the caption and, counted from 1, the picture.
 */
#include "panto/designer/screen/stateButtons.h"

#include "core/text/numbers.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/toolTips.h"

#include <array>

namespace stateButtons {

namespace {

void showFlip(PictureButton& button, const std::string& direction, const std::string& picture, int scheme) {
    const std::string shown = picture + numbers::toText(scheme + 1);
    // The tag remembers the picture last shown, so an unchanged state skips the reload. Scheme 2
    // for H gives "ed-flip-horz-3" and the caption "H: Odds".
    if (button.tag == shown) return;
    button.tag = shown;
    button.setText(displayText(direction + ": " + std::string(flipWord(scheme))));
    button.setAccessibleName(displayText("Flip " + direction));
    ImageLoader::loadPic(button, shown);
}

}  // namespace

std::string_view flipWord(int scheme) {
    // The view points at a string literal, so it outlives the temporary array. A scheme outside 0
    // to 3 throws, negative ones included, since the cast makes them huge.
    return std::array{"None", "All", "Odds", "Evens"}.at(static_cast<std::size_t>(scheme));
}

void showHFlip(PictureButton& button, int scheme) {
    showFlip(button, "H", "ed-flip-horz-", scheme);
}

void showVFlip(PictureButton& button, int scheme) {
    showFlip(button, "V", "ed-flip-vert-", scheme);
}

// The caller connects the choice and depends on this button order.
ChoiceGrid* addVerticalSpacing(Panel& to) {
    auto* choice = to.addGroup("Vertical Fit")
                       ->add(new ChoiceGrid(
                           3, {{"Free", "fit-off"}, {"Centered", "fit-center"}, {"Edges", "fit-edge"}}));
    toolTips::explainAll(*choice, "Select vertical fit mode for pantos within rows.");
    return choice;
}

}  // namespace stateButtons
