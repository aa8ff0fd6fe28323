#include "ui/PictureButton.h"

#include "ui/displayText.h"
#include "ui/fittedText.h"
#include "ui/pictureFile.h"
#include "ui/returnKey.h"

#include <QHelpEvent>
#include <QStyleOptionButton>
#include <QStylePainter>
#include <QToolTip>

#include <algorithm>

namespace {

constexpr int gap = 4;
// From the edge of the button to what stands in it, where there is little room.
constexpr int border = 6;
constexpr int smallestPicture = 20;

/// Captions are shown as they stand, "&" included.
QString literal(QString text) {
    return text.replace(u'&', QStringLiteral("&&"));
}

}  // namespace

PictureButton::PictureButton(std::string_view caption, QWidget* parent)
    : QPushButton(displayText(caption), parent) {}

bool PictureButton::setPictures(std::string_view normal, std::string_view pressed,
                                std::string_view disabled) {
    const QString file = pictureFile(normal);
    isSkin = !file.isEmpty() && !file.endsWith(u".svg", Qt::CaseInsensitive);
    normalPicture = sharedIcon(file);
    pressedPicture = sharedIcon(pictureFile(pressed));
    disabledPicture = sharedIcon(pictureFile(disabled));
    // In a row of pictures all are as high as the one with the longest caption.
    setSizePolicy(QSizePolicy::Minimum, hasPicture() ? QSizePolicy::Preferred : QSizePolicy::Fixed);
    updateGeometry();
    update();
    return hasPicture();
}

QStyleOptionButton PictureButton::face() const {
    QStyleOptionButton option;
    initStyleOption(&option);
    option.text.clear();
    // Fingers need no focus: it shows once somebody uses the keyboard.
    if (!option.state.testFlag(QStyle::State_KeyboardFocusChange)) option.state &= ~QStyle::State_HasFocus;
    return option;
}

const QIcon& PictureButton::currentPicture() const {
    if (!isEnabled() && !disabledPicture.isNull()) return disabledPicture;
    if (isDown() && !pressedPicture.isNull()) return pressedPicture;
    return normalPicture;
}

QSize PictureButton::sizeFor(const QSize& caption) const {
    QSize contents = caption;
    if (isSkin) return normalPicture.availableSizes().value(0, iconSize()).expandedTo({44, 44});
    if (text().isEmpty()) contents = {0, 0};
    if (hasPicture() && !text().isEmpty() && isLow(maximumHeight())) {
        contents.rwidth() += iconSize().width() + 2 * gap;
    } else if (hasPicture()) {
        contents.rheight() += iconSize().height() + (text().isEmpty() ? 0 : gap);
        contents.rwidth() = std::max(contents.width(), iconSize().width());
    }
    const QStyleOptionButton option = face();
    return style()->sizeFromContents(QStyle::CT_PushButton, &option, contents, this).expandedTo({44, 44});
}

QSize PictureButton::sizeHint() const {
    const int longCaption = hasPicture() ? 120 : 280;
    const QSize onOneLine = roomForText(text(), font(), 1);
    const bool isShort = isLow(maximumHeight()) || onOneLine.width() <= longCaption;
    return sizeFor(isShort ? onOneLine : roomForText(text(), font(), 2));
}

QSize PictureButton::minimumSizeHint() const {
    const int lines = isLow(maximumHeight()) ? 1 : 2;
    return sizeFor(roomForText(text(), font(), lines)).boundedTo(sizeHint());
}

/// Has no room for a picture above the caption, nor for a second line.
bool PictureButton::isLow(int buttonHeight) const {
    return buttonHeight - 2 * border < smallestPicture + gap + fontMetrics().lineSpacing();
}

PictureButton::Places PictureButton::places() const {
    const QRect inside = rect().adjusted(border, border, -border, -border);
    if (!hasPicture()) return {{}, inside};
    if (text().isEmpty()) {
        const QSize size = inside.size().boundedTo(2 * iconSize());
        return {QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, size, inside), {}};
    }
    if (isLow(height())) {
        const int side = std::min(inside.height(), iconSize().height());
        const int indent = isListed ? 2 * gap : 0;
        const int room = inside.width() - indent - side - 2 * gap;
        const int width = std::min(room, roomForText(text(), font(), 1).width());
        const int left =
            isListed ? inside.left() + indent : inside.center().x() - (side + 2 * gap + width) / 2;
        return {{left, inside.top(), side, inside.height()},
                {left + side + 2 * gap, inside.top(), width, inside.height()}};
    }
    // The picture gives way before words are lost.
    const int lineHeight = fontMetrics().lineSpacing();
    const int wanted = std::clamp(inside.height() * 2 / 5, iconSize().height(), 2 * iconSize().height());
    int pictureHeight = std::min(wanted, inside.height() - gap - lineHeight);
    const auto caption = [&] {
        return fitText(text(), font(), {inside.width(), inside.height() - gap - pictureHeight});
    };
    while (pictureHeight > smallestPicture && caption().isShortened)
        pictureHeight = std::max(smallestPicture, pictureHeight - gap);
    const int captionHeight = caption().size.height();
    const int top = inside.center().y() - (pictureHeight + gap + captionHeight) / 2;
    return {{inside.left(), top, inside.width(), pictureHeight},
            {inside.left(), top + pictureHeight + gap, inside.width(), captionHeight}};
}

void PictureButton::paintEvent(QPaintEvent*) {
    QStylePainter painter(this);
    if (isSkin) return paintSkin(painter);
    QStyleOptionButton option = face();
    painter.drawControl(QStyle::CE_PushButtonBevel, option);
    const Places at = places();
    paintPicture(painter, at.picture);
    const FittedText caption = fitText(text(), font(), at.caption.size());
    painter.setFont(caption.font);
    option.rect = at.caption;
    option.text = literal(caption.text);
    // A look with a font of its own would put that in place of the smaller one.
    const bool hasOwnFont = parentWidget() != nullptr && font() != parentWidget()->font();
    if (hasOwnFont && caption.font != font())
        painter.drawItemText(at.caption, Qt::AlignCenter, palette(), isEnabled(), caption.text,
                             QPalette::ButtonText);
    else
        painter.drawControl(QStyle::CE_PushButtonLabel, option);
}

void PictureButton::paintPicture(QPainter& painter, const QRect& place) const {
    const QIcon::Mode mode = isEnabled() ? QIcon::Normal : QIcon::Disabled;
    const QColor words = palette().color(QPalette::ButtonText);
    const bool isOnDarkGround = isEnabled() && words.lightness() > 200;
    if (!isOnDarkGround || place.isEmpty()) {
        currentPicture().paint(&painter, place, Qt::AlignCenter, mode);
        return;
    }
    const QPixmap picture = inColour(currentPicture().pixmap(place.size(), devicePixelRatioF()), words);
    const QSize size = picture.deviceIndependentSize().toSize();
    painter.drawPixmap(QStyle::alignedRect(Qt::LeftToRight, Qt::AlignCenter, size, place), picture);
}

void PictureButton::paintSkin(QStylePainter& painter) const {
    const bool hasOwnLook = isEnabled() ? !isDown() || !pressedPicture.isNull() : !disabledPicture.isNull();
    painter.setOpacity(hasOwnLook ? 1 : 0.6);
    currentPicture().paint(&painter, rect());
    painter.setOpacity(1);
    if (!isChecked() && !face().state.testFlag(QStyle::State_HasFocus)) return;
    painter.setPen(QPen(palette().color(QPalette::Highlight), 3));
    painter.setRenderHint(QPainter::Antialiasing);
    painter.drawRoundedRect(QRectF(rect()).adjusted(1.5, 1.5, -1.5, -1.5), 8, 8);
}

bool PictureButton::isCaptionShortened() const {
    return !isSkin && !text().isEmpty() && fitText(text(), font(), places().caption.size()).isShortened;
}

bool PictureButton::event(QEvent* event) {
    if (event->type() == QEvent::ToolTip && toolTip().isEmpty() && !isSkin) {
        if (isCaptionShortened())
            QToolTip::showText(static_cast<QHelpEvent*>(event)->globalPos(), text(), this);
        return true;
    }
    return QPushButton::event(event);
}

void PictureButton::keyPressEvent(QKeyEvent* event) {
    const bool isForButton = isReturnKey(*event) && face().state.testFlag(QStyle::State_HasFocus);
    if (!isForButton) return QPushButton::keyPressEvent(event);
    if (!event->isAutoRepeat()) click();
}
