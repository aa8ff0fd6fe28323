/*
 * Supplies the picture widget, the buttons and the text boxes that the help windows share. Texts
 * pass through textOf() and setText(), which convert between the form of the program's files and
 * that of Qt, and pictures through HelpPicture, which holds either a drawing or an image.
 */
#include "help/panel/helpControls.h"

#include "core/text/text.h"
#include "help/documents/helpPictures.h"
#include "platform/paths.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/launchers.h"
#include "ui/PictureButton.h"

#include <QFileDialog>
#include <QPainter>
#include <QSvgRenderer>
#include <QTextEdit>

HelpPicture::HelpPicture(Fit howToFit, QWidget* parent) : QWidget(parent), fit(howToFit) {
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
}

// Defined here because the header only declares QSvgRenderer, and unique_ptr needs the full type
// to delete it.
HelpPicture::~HelpPicture() = default;

void HelpPicture::load(std::string_view path) {
    const QString file = path.empty() ? QString() : platform::realPath(path);
    const bool isDrawn = file.endsWith(u".svg", Qt::CaseInsensitive) && QFile::exists(file);
    // One of the two is always cleared, so an earlier picture cannot show through after a new
    // load().
    drawing = isDrawn ? std::make_unique<QSvgRenderer>(file) : nullptr;
    image = isDrawn ? QImage() : helpPictures::read(path);
    update();
}

QSize HelpPicture::pictureSize() const {
    return drawing ? drawing->defaultSize() : image.size();
}

QRectF HelpPicture::place() const {
    if (fit == Fit::stretched) return rect();
    QSize shown = pictureSize();
    // For a picture of 100 by 50 in a widget of 40 by 100, shrunk bounds the room to 40 by 50 and
    // gets 40 by 20, placed at (0,40). In a larger widget the bound is the picture's own size, so
    // it does not grow.
    if (fit != Fit::natural)
        shown.scale(fit == Fit::shrunk ? size().boundedTo(shown) : size(), Qt::KeepAspectRatio);
    return QRect({(width() - shown.width()) / 2, (height() - shown.height()) / 2}, shown);
}

void HelpPicture::paintEvent(QPaintEvent*) {
    if (isEmpty()) return;
    QPainter painter(this);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    if (drawing) return drawing->render(&painter, place());
    // A thumbnail's white ground takes the colour of its cell.
    if (fit == Fit::shrunk) painter.setCompositionMode(QPainter::CompositionMode_Multiply);
    painter.drawImage(place(), image);
}

namespace helpControls {

PictureButton* button(std::string_view caption, std::string_view picture, std::function<void()> handler) {
    auto* made = new PictureButton(caption);
    if (!picture.empty()) ImageLoader::loadPic(*made, picture);
    made->setFixedHeight(flatButton);
    // A caption of one or two characters gets a button at least as wide as it is high.
    made->setMinimumWidth(caption.size() < 3 ? flatButton : 0);
    QObject::connect(made, &PictureButton::clicked, made, std::move(handler));
    return made;
}

QTextEdit* typingText() {
    auto* edit = new QTextEdit;
    edit->setAcceptRichText(false);
    return edit;
}

QTextEdit* readingText(QWidget* parent) {
    QTextEdit* const edit = typingText();
    edit->setParent(parent);
    edit->setReadOnly(true);
    edit->setTextInteractionFlags(Qt::NoTextInteraction);
    edit->setStyleSheet(QStringLiteral("QTextEdit { background: transparent; border: none; padding: 0px; }"));
    // Without the default margin the text starts right at the edge of its place.
    edit->document()->setDocumentMargin(0);
    return edit;
}

// The button keeps a reference, so the text box must live as long as the button can be clicked.
PictureButton* keyboardButton(QTextEdit& text) {
    return button("Keyboard", {}, [&text] {
        const std::string line = Utils::showKeyboardInput({}, "Type a line to add.");
        if (line.empty()) return;
        text.moveCursor(QTextCursor::End);
        // Only a text that already has something needs a line break before the new line. The
        // insertion emits textChanged, just as typing does.
        text.insertPlainText(displayText(text.document()->isEmpty() ? line : '\n' + line));
    });
}

std::string textOf(const QTextEdit& edit) {
    return text::replaceAll(storedText(edit.toPlainText()), "\n", text::lineEnd);
}

void setText(QTextEdit& edit, std::string_view text) {
    // Compared in the form of files, so the text should come with text::lineEnd to be recognised
    // as unchanged.
    if (textOf(edit) == text) return;
    // Listeners to textChanged hear only of typing, not of texts set by the program.
    const QSignalBlocker quiet(edit);
    edit.setPlainText(displayText(text));
}

// The folder goes in as a program path and is turned into a real one for the dialog; the chosen
// file goes the other way.
std::string chooseFile(QWidget& parent, std::string_view folder, std::string_view filter) {
    const QString file = QFileDialog::getOpenFileName(&parent, displayText("Open File"),
                                                      platform::realPath(folder), displayText(filter));
    return file.isEmpty() ? std::string() : platform::programPath(file);
}

}  // namespace helpControls
