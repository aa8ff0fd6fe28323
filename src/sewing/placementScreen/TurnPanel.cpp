#include "sewing/placementScreen/TurnPanel.h"

#include "core/text/numbers.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"

#include <QLayout>

TurnPanel::TurnPanel()
    : Panel("Turn and flip"),
      fraRotate(add(new Panel)),
      lblRotate(
          fraRotate->add(new NumberField("Rotate", {.lower = {}, .step = 1, .decimals = 1, .unit = "°"}))) {
    lblRotate->onStep = [this](int direction) { Q_EMIT turned(direction); };
    lblRotate->onTouch = [this] { askAngle(); };

    ButtonGrid* const btnRotate = fraRotate->add(new ButtonGrid(7));
    btnRotate->layout()->setSpacing(4);
    for (const int degrees : {-45, -15, -5, 0, 5, 15, 45}) {
        const std::string caption = degrees == 0 ? "0°" : (degrees > 0 ? "+" : "") + numbers::toText(degrees);
        btnRotate->add(caption, {}, [this, degrees] { Q_EMIT turned(degrees); });
    }

    ButtonGrid* const btnFlip = add(new ButtonGrid(3));
    btnFlip->add("Flip H", "ed-fliph", [this] { Q_EMIT flipped(Flip::horizontal); });
    btnFlip->add("Flip V", "ed-flipv", [this] { Q_EMIT flipped(Flip::vertical); });
    btnFlip->add("No Flip", "no-flips", [this] { Q_EMIT flipped(Flip::none); });
}

void TurnPanel::showAngle(double degrees) {
    lblRotate->setValue(degrees);
}

void TurnPanel::offerTurning(bool isOffered) {
    fraRotate->setVisible(isOffered);
}

void TurnPanel::askAngle() {
    const std::string typed = Utils::showKeypadInput("Rotation Angle", {}, "negDecimal", "180", "-180",
                                                     "Enter rotation angle (-180 to 180 degrees)");
    if (!typed.empty()) Q_EMIT angleTyped(numbers::toDouble(typed));
}
