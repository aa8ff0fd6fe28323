/*
 * Shows a number with its caption and lets a person change it on a keypad or, where the rules give
 * a step, with minus and plus. Both ways end in change(), which keeps the limits, shows the value
 * and emits changed(). setValue() is the program's way in: it neither applies the limits nor
 * signals. Where onTouch or onStep is set, it takes the place of the keypad or of the step, and
 * the field changes nothing by itself.
 */
#include "ui/panel/NumberField.h"

#include "core/text/numbers.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QHBoxLayout>
#include <QPointer>

#include <algorithm>
#include <utility>

namespace {

constexpr int rowHeight = 48;
constexpr int valueWidth = 104;

// No lower limit counts as allowing a minus. Decimals are looked at before the unit, so inches
// without decimals get "whole" or "integer"; with decimals and a lower limit of 0 they get
// "fraction".
std::string_view keypadMode(const NumberField::Rules& rules) {
    const bool takesMinus = !rules.lower || *rules.lower < 0;
    if (rules.decimals == 0) return takesMinus ? "integer" : "whole";
    if (rules.unit == "in") return takesMinus ? "negfraction" : "fraction";
    return takesMinus ? "negDecimal" : "decimal";
}

std::string limitText(std::optional<double> limit) {
    return limit ? numbers::toText(static_cast<float>(*limit)) : std::string();
}

}  // namespace

NumberField::NumberField(std::string_view caption, Rules itsRules, QWidget* parent)
    : QWidget(parent), rules(std::move(itsRules)), lblCaption(new FittedLabel), btnValue(new PictureButton) {
    setFixedHeight(rowHeight);
    setLook(btnValue, "value");
    btnValue->setFixedSize(valueWidth, rowHeight);
    connect(btnValue, &PictureButton::clicked, this, &NumberField::ask);
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(0, 0, 0, 0);
    row->setSpacing(4);
    row->addWidget(lblCaption, 1);
    if (rules.step > 0) row->addWidget(btnLess = makeStepButton(-1));
    row->addWidget(btnValue);
    if (rules.step > 0) row->addWidget(btnMore = makeStepButton(1));
    // This and setValue() also reach the step buttons, so they come after those are made.
    setCaption(caption);
    setValue(0);
}

PictureButton* NumberField::makeStepButton(int direction) {
    auto* button = new PictureButton;
    ImageLoader::loadPic(*button, direction < 0 ? "minus" : "plus");
    if (!button->hasPicture()) button->setText(displayText(direction < 0 ? "−" : "+"));
    setLook(button, "tile");
    button->setFixedSize(44, rowHeight);
    // While it is held down, each repeat counts as a click and makes one more step.
    button->setAutoRepeat(true);
    button->setAutoRepeatDelay(500);
    connect(button, &PictureButton::clicked, this, [this, direction] {
        if (onStep) return onStep(direction);
        // Rounded, or ten steps of 0.1 would not make 1.
        change(numbers::roundTo(number + direction * rules.step, 6));
    });
    return button;
}

void NumberField::setCaption(std::string_view caption) {
    const QString words = displayText(caption);
    lblCaption->setText(words);
    btnValue->setAccessibleName(words);
    if (btnLess) btnLess->setAccessibleName(words + QStringLiteral(" -"));
    if (btnMore) btnMore->setAccessibleName(words + QStringLiteral(" +"));
}

// Rounds only what is shown; `number` keeps its full value. With one decimal, 2.54 reads 2.5, and
// a step of 0.1 leads to 2.64.
std::string NumberField::shownNumber() const {
    return numbers::toText(numbers::roundTo(number, rules.decimals));
}

void NumberField::setValue(double value) {
    number = value;
    // Gives "5 in", but "5%" and "90°".
    const bool standsApart = !rules.unit.empty() && rules.unit != "%" && rules.unit != "°";
    btnValue->setText(displayText(shownNumber() + (standsApart ? " " : "") + rules.unit));
    // At its limit a step button is disabled; without a limit it stays enabled.
    if (btnLess) btnLess->setEnabled(!rules.lower || number > *rules.lower);
    if (btnMore) btnMore->setEnabled(!rules.upper || number < *rules.upper);
}

void NumberField::setLimits(std::optional<double> lower, std::optional<double> upper) {
    rules.lower = lower;
    rules.upper = upper;
    // Sets the same number again to bring the step buttons in line with the new limits. The number
    // itself is not moved, and changed() is not emitted.
    setValue(number);
}

void NumberField::ask() {
    if (onTouch) return onTouch();
    const std::string title = rules.title.empty() ? storedText(lblCaption->text()) : rules.title;
    const std::string start = shownNumber();
    // The field may be destroyed while the keypad is open, so it is checked before it is touched
    // again. Without an answer the number stays.
    const QPointer<NumberField> self(this);
    const auto answer =
        Utils::askOnKeypad(title, start, keypadMode(rules), limitText(rules.upper), limitText(rules.lower));
    if (self && answer) change(numbers::toDouble(*answer));
}

void NumberField::change(double value) {
    // With an upper limit of 10, a step of 0.5 from 9.8 ends at 10. The lower limit is applied
    // last and wins should the two cross.
    if (rules.upper) value = std::min(value, *rules.upper);
    if (rules.lower) value = std::max(value, *rules.lower);
    setValue(value);
    // Carries the value after the limits, and is sent even when that equals the old one.
    Q_EMIT changed(value);
}
