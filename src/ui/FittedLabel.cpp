#include "ui/FittedLabel.h"

#include "ui/fittedText.h"
#include "ui/touchStyle.h"

#include <QPainter>

FittedLabel::FittedLabel(const char* look) {
    setTextFormat(Qt::PlainText);
    setLook(this, look);
}

QSize FittedLabel::sizeHint() const {
    return {fontMetrics().horizontalAdvance(text()) + 2, fontMetrics().lineSpacing() + 2};
}

QSize FittedLabel::minimumSizeHint() const {
    return {0, sizeHint().height()};
}

void FittedLabel::paintEvent(QPaintEvent*) {
    const FittedText fitted = fitText(text(), font(), size());
    QPainter painter(this);
    painter.setFont(fitted.font);
    painter.drawText(rect(), static_cast<int>(alignment()), fitted.text);
}
