/*
 * Draws two orange lines over a picture and keeps their crossing on the carriage. place() asks for
 * the position and hands an answer to placeAt(), which also makes the lines visible; hide() takes
 * them away until the next placement.
 */
#include "carriage/control/CrossHairs.h"

#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "ui/MyColors.h"
#include "ui/pictureBox.h"

CrossHairs::CrossHairs(PictureBox& over) : lineH(&over), lineV(&over), box(over) {
    lineH.setColour(MyColors::orange());
    lineV.setColour(MyColors::orange());
}

std::optional<MyPoint> CrossHairs::place() {
    if (usbLink::isBusy()) return {};
    const auto position = rvControlPanelProcs::pollCarriage();
    if (position) placeAt(*position);
    return position;
}

void CrossHairs::placeAt(MyPoint position) {
    // The ends come from the picture's scale at each call, so the lines still reach from edge to
    // edge after the scale has changed.
    const platform::Scale& scale = box.picture().scale();
    const auto left = static_cast<float>(scale.left), top = static_cast<float>(scale.top);
    lineH.place({left, position.y, left + static_cast<float>(scale.width), position.y});
    lineV.place({position.x, top, position.x, top + static_cast<float>(scale.height)});
    lineH.setVisible(true);
    lineV.setVisible(true);
}

void CrossHairs::hide() {
    lineH.setVisible(false);
    lineV.setVisible(false);
}
