/*
 * Lays out one help page and reports a reader's taps. display() takes a copy of the view's page,
 * gets its layout in twips for the widget's present height, then places, styles and fills the
 * texts and the picture, so the widget needs its final size before that call. While the texts are
 * read-only, a press and release may become a tap; while they are edited, the mouse is theirs and
 * readEdits() takes the typed words back.
 */
#include "help/panel/PageView.h"

#include "core/text/numbers.h"
#include "help/panel/helpControls.h"
#include "help/panel/HelpView.h"
#include "ui/twips.h"

#include <QMouseEvent>
#include <QTextEdit>

namespace {

// An empty rectangle hides the part, which is how a page goes without a text or a picture.
void put(QWidget& part, const QRectF& twips) {
    part.setGeometry(pixelsFromTwips(twips.x()), pixelsFromTwips(twips.y()), pixelsFromTwips(twips.width()),
                     pixelsFromTwips(twips.height()));
    part.setHidden(twips.isEmpty());
}

void dress(QTextEdit& edit, const HelpView& view, std::string_view colour, const char* themedGround) {
    const bool isEditing = view.editMode == HelpView::editing;
    // isReadOnly() follows these flags, and eventFilter() asks it whether a touch may count as a
    // tap.
    edit.setTextInteractionFlags(isEditing ? Qt::TextEditorInteraction : Qt::NoTextInteraction);
    // The lowest byte is red, the next green, the third blue: a value of 255 gives #ff0000.
    const int ink = numbers::toInt(colour);
    const QString look =
        QStringLiteral(
            "QTextEdit { color: %1; background: %2; border: %3; border-radius: 0px; padding: 0px; }")
            .arg(QColor(ink & 0xFF, ink >> 8 & 0xFF, ink >> 16 & 0xFF).name(),
                 QLatin1String(view.isThemed ? themedGround : "transparent"),
                 QLatin1String(isEditing ? "1px dashed gray" : "none"));
    if (edit.styleSheet() != look) edit.setStyleSheet(look);

    const std::string& justify = view.page.justify;
    QTextOption option = edit.document()->defaultTextOption();
    option.setAlignment(justify == "RIGHT"    ? Qt::AlignRight
                        : justify == "CENTER" ? Qt::AlignHCenter
                                              : Qt::AlignLeft);
    edit.document()->setDefaultTextOption(option);
}

}  // namespace

PageView::PageView(std::function<void(QPoint)> whenTapped)
    : onTap(std::move(whenTapped)),
      texts{helpControls::readingText(this), helpControls::readingText(this)},
      picture(new HelpPicture(HelpPicture::Fit::stretched, this)) {
    resize(HelpView::pageSize);
    texts[0]->setObjectName(QStringLiteral("helpText1"));
    texts[1]->setObjectName(QStringLiteral("helpText2"));
    picture->setObjectName(QStringLiteral("helpPicture"));
    installEventFilter(this);
    for (QTextEdit* text : texts)
        text->viewport()->installEventFilter(this);
}

void PageView::display(const HelpView& view) {
    ContextHelpScreen page = view.page;
    page.referenceHeight = static_cast<float>(twipsFromPixels(height()));
    const ContextHelpScreen::Layout places = page.layout();
    put(*texts[0], places.text1);
    put(*texts[1], places.text2);
    put(*picture, places.frame);
    dress(*texts[0], view, page.text1Color, "#F0FFFF");
    dress(*texts[1], view, page.text2Color, "#DCFFFF");
    helpControls::setText(*texts[0], page.Text1);
    helpControls::setText(*texts[1], page.text2);
    // Changing fit repaints nothing by itself; the load() that follows asks for the repaint.
    picture->fit = page.stretchImage == "TRUE" ? HelpPicture::Fit::stretched : HelpPicture::Fit::natural;
    picture->load(page.pictureIn(view.pictureFolder));
}

void PageView::readEdits(ContextHelpScreen& page) const {
    page.Text1 = helpControls::textOf(*texts[0]);
    page.text2 = helpControls::textOf(*texts[1]);
}

bool PageView::eventFilter(QObject*, QEvent* event) {
    const bool isPress = event->type() == QEvent::MouseButtonPress;
    if ((!isPress && event->type() != QEvent::MouseButtonRelease) || !texts[0]->isReadOnly()) return false;
    // The event may come from the page or from a text's viewport, each with its own origin, so the
    // point goes through global coordinates.
    const QPoint at = mapFromGlobal(static_cast<QMouseEvent*>(event)->globalPosition().toPoint());
    // A finger that travels scrolls the text.
    constexpr int tremble = 16;
    // Pressed at (100,100), a release at (110,105) has moved 15 and is a tap; one at (110,106) has
    // moved 16 and is not.
    if (isPress) {
        pressedAt = at;
    } else if ((at - pressedAt).manhattanLength() < tremble && rect().contains(at)) {
        onTap(at);
    }
    return true;
}
