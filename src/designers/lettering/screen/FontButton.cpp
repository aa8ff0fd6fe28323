/*
 * Paints a sample and an optional caption over an ordinary push button, and reports double taps as
 * a signal. setSample stores the words and fonts and asks for a repaint, and paintEvent places
 * them anew each time.
 */
#include "designers/lettering/screen/FontButton.h"

#include "ui/touchStyle.h"

#include <QPainter>

FontButton::FontButton() {
    setFocusPolicy(Qt::NoFocus);  // a real keyboard goes on typing into the text
    setLook(this, "tile");
    setFixedHeight(64);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
}

void FontButton::setSample(const QString& words, const QFont& inFont, const QString& captionBelow) {
    sample = words;
    sampleFont = inFont;
    caption = captionBelow;
    setAccessibleName(caption.isEmpty() ? sample : caption);
    update();
}

void FontButton::paintEvent(QPaintEvent* event) {
    // The button itself comes first, or it would cover the words.
    QPushButton::paintEvent(event);
    QPainter painter(this);
    painter.setPen(palette().color(QPalette::WindowText));
    const auto write = [&painter](const QRect& place, const QFont& font, const QString& words) {
        painter.setFont(font);
        painter.drawText(place, Qt::AlignCenter,
                         painter.fontMetrics().elidedText(words, Qt::ElideRight, place.width()));
    };
    const QRect inside = rect().adjusted(8, 2, -8, -2);
    // Of the 60 pixels inside, a caption takes the lower 26 and leaves 34 for the sample. Without
    // one the sample has them all. Words that are too wide end in an ellipsis.
    const int captionHeight = caption.isEmpty() ? 0 : 26;
    write(inside.adjusted(0, 0, 0, -captionHeight), sampleFont, sample);
    write(inside.adjusted(0, inside.height() - captionHeight, 0, 0), font(), caption);
}

void FontButton::mouseDoubleClickEvent(QMouseEvent* event) {
    QPushButton::mouseDoubleClickEvent(event);
    Q_EMIT doubleTapped();
}
