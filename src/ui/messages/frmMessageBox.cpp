/*
 * Builds a message box from a DialogText and keeps the answer for whoever opened it. A dialog with
 * a message shows just that; one without shows its prompt and a field to type in, and txtInput
 * then tells the other methods which kind it is. Pressing a button stores its caption, with the
 * typed text if there is a field, and closes the window. Presses are swallowed until the box has
 * been active for timeToRead, both on the buttons and for the Return key.
 */
#include "ui/messages/frmMessageBox.h"

#include "core/text/text.h"
#include "platform/clock.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/fittedText.h"
#include "ui/ImageLoader.h"
#include "ui/input/TouchKeys.h"
#include "ui/launchers.h"
#include "ui/messages/DialogText.h"
#include "ui/messages/messageBox.h"
#include "ui/messages/textFont.h"
#include "ui/MonitorManager.h"
#include "ui/PictureButton.h"
#include "ui/returnKey.h"
#include "ui/touchStyle.h"
#include "ui/Veil.h"

#include <QLabel>
#include <QLineEdit>
#include <QScreen>
#include <QTextEdit>
#include <QVBoxLayout>

#include <algorithm>

namespace {

constexpr int buttonHeight = 56;  // the picture stands before the caption, as in all dialogs
constexpr int buttonWidth = 136;
constexpr int widestText = 720;
constexpr int largestPicture = 320;

// A tap that was meant for what stood there before must not answer a question that nobody has read.
constexpr int timeToRead = 400;

/// The whole text, on lines of a length that reads well. One that is too long for the screen scrolls.
QWidget* textBox(const QString& text, const QFont& font, Qt::Alignment alignment, int highest) {
    const QFontMetrics metrics(font);
    const QString lines = withBreaks(text, metrics, widestText);
    // The height given is far beyond need, so that only the width limits the text and the true
    // height comes out.
    const QRect size = metrics.boundingRect({0, 0, widestText, 1'000'000}, Qt::TextWordWrap, lines);
    // With 540 allowed, a text 300 high becomes a label and one 700 high a scrolling box.
    if (size.height() <= highest) {
        auto* label = new QLabel(lines);
        // Otherwise Qt might take a text with angle brackets for markup.
        label->setTextFormat(Qt::PlainText);
        label->setFont(font);
        label->setAlignment(alignment | Qt::AlignVCenter);
        label->setWordWrap(true);
        label->setMinimumSize(size.width() + 4, size.height());
        return label;
    }
    auto* box = new QTextEdit;
    box->setReadOnly(true);
    box->setFont(font);
    // The box wraps by itself, so it gets the text without the added breaks.
    box->setPlainText(text);
    box->setFixedSize(widestText + 60, highest);
    return box;
}

}  // namespace

frmMessageBox::frmMessageBox(const DialogText& dialog, std::string_view inputValue)
    : Form("frmMessageBox", dialog.title) {
    QVBoxLayout* const page = dialogPage(*this, 24);
    needsNoTitle(*this);  // the message says itself whether its title is shown
    addTexts(*page, dialog);
    // A prompt beside a message is not shown, and no field is made for it.
    if (dialog.message.empty()) addField(*page, inputValue);
    addButtons(*page, dialog.buttons);
}

void frmMessageBox::addTexts(QBoxLayout& page, const DialogText& dialog) {
    if (dialog.showTitle && !dialog.title.empty()) {
        auto* title = new QLabel(displayText(dialog.title));
        title->setTextFormat(Qt::PlainText);
        title->setWordWrap(true);
        title->setProperty("ink", displayText(dialog.titleColour));
        title->setProperty("ground", displayText(dialog.titleGround));
        setLook(title, "heading");
        page.addWidget(title);
    }
    auto* row = new QHBoxLayout;
    row->setSpacing(24);
    // Picture and text may each take up half the height of the screen, which leaves room for title
    // and buttons.
    const QSize room = screen()->availableSize();
    if (!dialog.picture.empty()) {
        auto* image = new QLabel;
        ImageLoader::loadPic(*image, dialog.picture, std::min(largestPicture, room.height() / 2));
        row->addWidget(image, 0, Qt::AlignTop);
    }
    const std::string& words = dialog.message.empty() ? dialog.prompt : dialog.message;
    if (!words.empty()) {
        QWidget* box = textBox(displayText(words), textFont(font(), dialog.fontName, dialog.fontSize),
                               textAlignment(dialog.justify), room.height() / 2);
        box->setProperty("ink", displayText(dialog.textColour));
        row->addWidget(box, 1);
    }
    page.addLayout(row);
    if (dialog.linkAddress.empty()) return;
    auto* link = new PictureButton(dialog.linkCaption.empty() ? dialog.linkAddress : dialog.linkCaption);
    setLook(link, "plain");
    // The address is copied, since the click comes after the constructor's dialog may be gone. The
    // box stays open.
    connect(link, &PictureButton::clicked, this,
            [address = dialog.linkAddress] { Utils::openWebLink(address); });
    page.addWidget(link, 0, Qt::AlignLeft);
}

void frmMessageBox::addField(QBoxLayout& page, std::string_view inputValue) {
    txtInput = new QLineEdit(displayText(inputValue));
    // With everything selected, the first key typed replaces the value offered.
    txtInput->selectAll();
    page.addWidget(txtInput);
    page.addWidget(new TouchKeys(txtInput));
}

void frmMessageBox::addButtons(QBoxLayout& page, std::string_view captions) {
    std::vector<PictureButton*> buttons;
    text::forEachPiece(captions, ",", [&](std::string_view caption) {
        auto* button = new PictureButton(text::trim(caption));
        ImageLoader::loadPic(*button, R"(MsgBoxImages\)" + storedText(button->text()), true, true);
        connect(button, &PictureButton::clicked, this, [this, button] { choose(*button); });
        // The filter holds back presses that come too early, so each answer button needs it.
        button->installEventFilter(this);
        button->setFixedHeight(buttonHeight);
        buttons.push_back(button);
    });
    int width = 0;
    for (const PictureButton* button : buttons)
        width += std::max(buttonWidth, button->sizeHint().width()) + 16;
    // Many answers, or long ones, stand below each other.
    const bool isColumn = width > screen()->availableSize().width() * 3 / 4;
    auto* row = new QBoxLayout(isColumn ? QBoxLayout::TopToBottom : QBoxLayout::LeftToRight);
    row->setSpacing(16);
    PictureButton* btnFirst = nullptr;
    for (PictureButton* button : buttons) {
        button->setMinimumWidth(std::max(buttonWidth, button->sizeHint().width()));
        const bool isAside = button->text() == displayText(TsUtilities::doNotShowAgain);
        if (isAside) setLook(button, "plain");
        // The first real answer gets the primary look, even when "do not show again" comes before
        // it.
        if (!isAside && !btnFirst) {
            btnFirst = button;
            setLook(button, "primary");
        }
        row->insertWidget(isAside && !isColumn ? 0 : row->count(), button);
    }
    // The stretch goes in last, when the positions are final. It pushes the answers to the right
    // and leaves "do not show again" alone at the left.
    if (!isColumn) row->insertStretch(btnFirst ? row->indexOf(btnFirst) : 0);
    page.addLayout(row);
}

void frmMessageBox::offerEditing() {
    auto* btnEdit = new PictureButton("edit me");
    setLook(btnEdit, "plain");
    connect(btnEdit, &PictureButton::clicked, this, [this] {
        // The answer is left untouched; the flag tells the opener why the box closed.
        wantsEditing = true;
        unload();
    });
    layout()->addWidget(btnEdit);
}

void frmMessageBox::choose(const PictureButton& button) {
    // "OK" with "rose" typed gives "OK~rose"; without a field it is the caption alone.
    answer = storedText(button.text());
    if (txtInput) answer += "~" + storedText(txtInput->text());
    unload();
}

void frmMessageBox::onLoad() {
    // Without a place to keep visible, the window stays where it was put.
    if (!TsUtilities::placeInSight) return;
    Veil::keepBackInSight(*this);
    // The size must be final before the place is worked out from rect().
    MonitorManager::fitToContents(*this);
    const QRect room = MonitorManager::room(*this);
    // The box goes to the half away from the place: one above the middle sends it to the bottom
    // edge, one at or below the middle to the top.
    const bool isAbove = TsUtilities::placeInSight->y() < room.center().y();
    QRect place = rect();
    place.moveCenter(room.center());
    if (isAbove)
        place.moveBottom(room.bottom());
    else
        place.moveTop(room.top());
    setGeometry(place);
}

void frmMessageBox::onActivate() {
    // Only the first activation counts, so coming back to the box does not start the wait again.
    if (shownAt < 0) shownAt = platform::now();
    if (txtInput) txtInput->setFocus();
}

bool frmMessageBox::canBeRead() const {
    // Before the first activation nothing passes. Shown at 1000, a press at 1399 is swallowed and
    // one at 1400 goes through.
    return shownAt >= 0 && platform::now() - shownAt >= timeToRead;
}

bool frmMessageBox::eventFilter(QObject* watched, QEvent* event) {
    // A quick second tap arrives as a double click instead of a press. Releases may pass, since a
    // button that saw no press ignores them.
    const bool isPress = event->type() == QEvent::MouseButtonPress ||
                         event->type() == QEvent::MouseButtonDblClick || event->type() == QEvent::KeyPress;
    return (isPress && !canBeRead()) || Form::eventFilter(watched, event);
}

void frmMessageBox::keyPressEvent(QKeyEvent* event) {
    // The filter sees only keys sent to the buttons; this holds back a Return that reaches the
    // window itself. With a field it passes at once, as do other keys.
    if (!isReturnKey(*event) || txtInput || canBeRead()) Form::keyPressEvent(event);
}
