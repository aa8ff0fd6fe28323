/*
 * Paints a check box as one row, with the caption at the left and a slider at the right. State,
 * clicks and signals stay with QCheckBox. The size hints and the painting both count with
 * besideCaption, so the width set aside for the slider is the same in both.
 */
#include "ui/panel/Switch.h"

#include "ui/displayText.h"
#include "ui/fittedText.h"

#include <QPainter>

namespace {

constexpr int rowHeight = 48;
constexpr QSize track(56, 32);
constexpr int besideCaption = track.width() + 8;

}  // namespace

Switch::Switch(std::string_view caption, QWidget* parent) : QCheckBox(displayText(caption), parent) {
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    setFocusPolicy(Qt::TabFocus);
}

QSize Switch::sizeHint() const {
    return {roomForText(text(), font(), 1).width() + besideCaption, rowHeight};
}

QSize Switch::minimumSizeHint() const {
    return {roomForText(text(), font(), 2).width() + besideCaption, rowHeight};
}

void Switch::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    const QRect words = rect().adjusted(0, 0, -besideCaption, 0);
    const FittedText caption = fitText(text(), font(), words.size());
    painter.setFont(caption.font);
    painter.drawText(words, Qt::AlignVCenter, caption.text);

    const QColor card = palette().color(QPalette::Active, QPalette::Base);
    const QColor ink = palette().color(isChecked() ? QPalette::Highlight : QPalette::PlaceholderText);
    // The inset of 2 leaves room for the outer half of the widest outline, the 4 of the focus. The
    // slot is thus 52 by 28, with a radius of 14.
    const QRectF slot = QRectF(QPointF(width() - track.width(), (height() - track.height()) / 2.0), track)
                            .adjusted(2, 2, -2, -2);
    const double radius = slot.height() / 2;
    painter.setRenderHint(QPainter::Antialiasing);
    // Set after the words are drawn, so it fades the slider alone.
    painter.setOpacity(isEnabled() ? 1 : 0.4);
    painter.setPen(QPen(ink, hasFocus() ? 4 : 2));
    painter.setBrush(isChecked() ? ink : card);
    painter.drawRoundedRect(slot, radius, radius);
    const QPointF knob(isChecked() ? slot.right() - radius : slot.left() + radius, slot.center().y());
    // With the radius of 14, the knob's own radius is 11 when on and 8 when off.
    const double size = radius - (isChecked() ? 3 : 6);
    painter.setPen(Qt::NoPen);
    painter.setBrush(isChecked() ? card : ink);
    painter.drawEllipse(knob, size, size);
}
