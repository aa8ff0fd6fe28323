/*
 * Shows a zone's size in percent of the safe area and in inches, and asks for a new one when a
 * field is touched. A touch runs ask(), which gets a fraction from askForFraction() and passes the
 * whole new size to the callback. The panel keeps no size of its own, so it reads ZoneMargins
 * again after the callback and shows what is in force then.
 */
#include "sewing/zones/screen/ZoneSizePanel.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "sewing/zones/zoneDialogs.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/NumberField.h"
#include "zones/model/ZoneMargins.h"

#include <QLabel>

using TsUtilities::tsMessageBox;

ZoneSizePanel::ZoneSizePanel(std::string_view title, Rules sizeRules, std::function<void(MyPoint)> onChosen)
    : Panel(title),
      rules(sizeRules),
      chosen(std::move(onChosen)),
      numWidth(add(new NumberField("Zone Width", {.decimals = 1, .unit = "%"}))),
      numHeight(add(new NumberField("Zone Height", {.decimals = 1, .unit = "%"}))),
      lblZdims(addNote("")) {
    numWidth->onTouch = [this] { ask("Width", &MyPoint::x); };
    numHeight->onTouch = [this] { ask("Height", &MyPoint::y); };
    updateZoneSizeLabels();
}

void ZoneSizePanel::updateZoneSizeLabels() {
    const MyPoint size = ZoneMargins::state.current;
    const auto inches = [](float length) { return numbers::toText(numbers::roundTo(length, 2)); };
    numWidth->setValue(size.x * 100.0);
    numHeight->setValue(size.y * 100.0);
    // A safe area 20 in wide and a fraction of 0.5 give 10 in.
    lblZdims->setText(displayText("Zone Size (max): " + inches(sewingValues::state.safeAreaWidth * size.x) +
                                  " x " + inches(sewingValues::state.safeAreaHeight * size.y) + " in"));
}

std::optional<float> ZoneSizePanel::askForFraction(std::string_view side) const {
    const std::string frame = Utils::getFrameType();
    if (rules == Rules::byFrame && frame == "SCROLL" && side == "Width") {
        tsMessageBox("", "For this frame, the zone width will default to 100% of the Safe Area.", "OK");
        return 1.0F;
    }
    const std::string name = std::string("Zone ").append(side);
    const std::string answer =
        Utils::showKeypadInput(name, "", "integer", "100", "50", "Enter the " + name + " (% of Safe Area)");
    if (answer.empty()) return std::nullopt;
    const float percent = numbers::toFloat(answer);
    // Exactly 95 passes without a question, 96 does not. Under byFrame only a HOOP frame is asked
    // about; a refusal counts as no answer, and ask() then changes nothing.
    if (percent > 95 && (rules == Rules::anyFrame || frame == "HOOP") &&
        !zoneDialogs::isAgreed(tsMessageBox("FILE:Zone Margin Warning", "", "OK")))
        return std::nullopt;
    return percent / 100;
}

void ZoneSizePanel::ask(std::string_view side, float MyPoint::*fraction) {
    const auto answer = askForFraction(side);
    if (!answer) return;
    MyPoint size = ZoneMargins::state.current;
    // The member pointer picks x or y, so the other side keeps its current fraction.
    size.*fraction = *answer;
    chosen(size);
    updateZoneSizeLabels();
}
