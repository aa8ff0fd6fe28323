/*
 * Draws progress as one box from the left over a cleared picture, at a scale of 0 to 1 on which a
 * fraction is the width itself. MyProgressBar keeps whole percents and draws through the same
 * helper just when they change.
 */
#include "ui/progressBars.h"

#include "core/text/numbers.h"
#include "ui/MyColors.h"
#include "ui/pictureBox.h"

#include <algorithm>
#include <cmath>

namespace {

void fill(platform::Picture& picture, double fraction) {
    picture.setScale({0, 0, 1, 1});
    picture.cls();
    if (fraction > 0) picture.fillBox(0, 0, static_cast<float>(fraction), 1, MyColors::progress());
    picture.refresh();
}

}  // namespace

namespace progressBar {

void drawProgress(PictureBox& picture, double fraction, bool hide) {
    picture.setVisible(!hide);
    // At least 0.001, so 0 still leaves a sliver; -0.5 fills half.
    if (!hide) fill(picture.picture(), std::clamp(std::fabs(fraction), 0.001, 1.0));
}

}  // namespace progressBar

void MyProgressBar::init(PictureBox& picture) {
    box = &picture;
    percentage = 0;
    box->picture().setBackColour(MyColors::scaledGray(95));
    fill(box->picture(), 0);
}

void MyProgressBar::setValue(double percent) {
    const int next = std::clamp(numbers::toInt32(percent), 0, 100);
    // Before init there is no box, and the value is dropped.
    if (!box || next == percentage) return;
    percentage = next;
    fill(box->picture(), percentage / 100.0);
}

void MyProgressBar::setVisible(bool visible) {
    if (box) box->setVisible(visible);
}
