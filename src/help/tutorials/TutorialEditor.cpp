/*
 * Gives authors two tabs beside the tutorial: one edits and saves the open file as text, the other
 * makes the tagged lines of a slide and puts them on the clipboard. The two are joined only by the
 * author's pasting. Meanwhile an event filter on the slide's picture turns presses and drags into
 * percentages for the coordinates field. open() sets the path that Save writes to, so it must come
 * before any saving.
 */
#include "help/tutorials/TutorialEditor.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"

#include <QBoxLayout>
#include <QCheckBox>
#include <QClipboard>
#include <QGuiApplication>
#include <QLineEdit>
#include <QMouseEvent>
#include <QTabWidget>
#include <QTextEdit>

using helpControls::button;

namespace {

void copy(std::string_view text) {
    QGuiApplication::clipboard()->setText(displayText(text));
}

}  // namespace

TutorialEditor::TutorialEditor(HelpPicture& slidePicture, const std::string& pictureFolder,
                               std::function<void()> whenSaved)
    : picture(slidePicture) {
    auto* file = new Panel;
    lblFileName = file->add(new FittedLabel("hint"));
    txtFile = file->add(helpControls::typingText());
    txtXY = new QLineEdit;
    file->addRow({new QLabel(displayText("XY %Coords")), txtXY});
    // The path is read when the button is pressed, so the text goes to the file opened last. The
    // callback runs only after a successful write.
    const auto save = [this, saved = std::move(whenSaved)] {
        if (helpFolders::saveOrTell(path, helpControls::textOf(*txtFile))) saved();
    };
    file->addRow({button("Text Tags", {}, [] { copy("  <TEXT></TEXT>"); }), button("Save", {}, save)});

    auto* tabs = new QTabWidget;
    tabs->addTab(file, displayText("File"));
    tabs->addTab(makeSnippetMaker(pictureFolder), displayText("Events"));
    (new QVBoxLayout(this))->addWidget(tabs);
    layout()->setContentsMargins({});
    setFixedWidth(440);
    // The filter sees the picture's events before the picture does.
    picture.installEventFilter(this);
}

QWidget* TutorialEditor::makeSnippetMaker(const std::string& pictureFolder) {
    auto* maker = new Panel;
    const std::array events{new QCheckBox(displayText("Back")), new QCheckBox(displayText("Play")),
                            new QCheckBox(displayText("Next"))};
    // The lambdas below copy these pointers, which stay good after this method returns because the
    // widgets are placed on the panel.
    auto *txtImageFile = new QLineEdit, *txtIdx = new QLineEdit;
    QTextEdit* const txtSnippet = helpControls::typingText();

    const auto pickImageFile = [=, this] {
        txtImageFile->setText(
            displayText(helpFolders::lastPart(helpControls::chooseFile(*this, pictureFolder))));
    };
    const auto countUp = [=] {
        const std::string index = storedText(txtIdx->text());
        // An empty field starts at 0; "4" becomes 5.
        txtIdx->setText(QString::number(index.empty() ? 0 : numbers::toInt16(numbers::toDouble(index)) + 1));
    };
    const auto makeSnippet = [=] {
        std::vector<std::string> words;
        // The labels of the boxes double as the words in the file. The viewer searches for them in
        // capitals, so a changed label would change the file's words too.
        for (const QCheckBox* box : events)
            if (box->isChecked()) words.push_back(storedText(box->text().toUpper()));
        const std::string lines = "\r\n  " + xmiUtils::makeTag(text::join(words, ","), "EVENTS") + "\r\n  " +
                                  xmiUtils::makeTag(storedText(txtImageFile->text()), "IMAGE") + "\r\n";
        // With Back and Next ticked, index 3 and a.jpg, this is a tag named 3 around EVENTS with
        // BACK,NEXT and IMAGE with a.jpg.
        const std::string snippet = xmiUtils::makeTag(lines, storedText(txtIdx->text())) + "\r\n";
        helpControls::setText(*txtSnippet, snippet);
        copy(snippet);
    };
    maker->addRow({events[0], events[1], events[2]});
    maker->addRow({button("Get Image", {}, pickImageFile), txtImageFile});
    maker->addRow({new QLabel(displayText("Tag Index")), button("+", {}, countUp), txtIdx,
                   button("X", {}, [=] { txtIdx->clear(); })});
    maker->add(button("Make and Copy Snippet", {}, makeSnippet));
    maker->add(txtSnippet);
    return maker;
}

// Reading the file again replaces whatever was typed and not saved.
void TutorialEditor::open(const std::string& slideFile) {
    path = slideFile;
    lblFileName->setText(displayText(fileManager::getFileName(path)));
    helpControls::setText(*txtFile, fileManager::readTextFile(path));
}

bool TutorialEditor::eventFilter(QObject*, QEvent* event) {
    const bool isPress = event->type() == QEvent::MouseButtonPress;
    // Returning false lets the event go on to the picture. That happens for other events, without
    // a picture, and while this panel is hidden.
    if ((!isPress && event->type() != QEvent::MouseMove) || picture.isEmpty() || isHidden()) return false;
    const QRectF place = picture.place();
    // Places are measured from the corner of the drawn picture, not of the widget, so they hold at
    // any size. On a picture of 400 by 300, a press at (100,150) gives "25,50".
    const QPointF at = static_cast<QMouseEvent*>(event)->position() - place.topLeft();
    const QString percent = QStringLiteral("%1,%2")
                                .arg(numbers::toInt32(at.x() / place.width() * 100))
                                .arg(numbers::toInt32(at.y() / place.height() * 100));
    // The press is remembered as the first corner, and a drag appends the present place: on to
    // (200,225) gives "25,50,50,75".
    if (isPress) anchor = percent;
    txtXY->setText(isPress ? anchor : anchor + u',' + percent);
    return true;
}
