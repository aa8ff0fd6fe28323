/*
 * Builds the author's controls in three tabs and turns their use into command words. Buttons send
 * a fixed word, and the two pads send mouse positions; nothing here changes the document itself.
 * The way back is display, which fills the controls from the view. Typed text stays in the fields
 * until readEdits fetches it, so that has to happen before the next display overwrites it.
 */
#include "help/panel/PageEditor.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/panel/helpControls.h"
#include "help/panel/HelpView.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/twips.h"

#include <QBoxLayout>
#include <QFontDatabase>
#include <QLineEdit>
#include <QMouseEvent>
#include <QTabWidget>
#include <QTextEdit>

namespace {

QLineEdit* addField(Panel& panel, std::string_view caption) {
    auto* field = new QLineEdit;
    // The label beside the field is not tied to it, so the field needs the caption as its own name
    // for screen readers.
    field->setAccessibleName(displayText(caption));
    auto* label = new QLabel(displayText(caption));
    label->setFixedWidth(104);
    auto* row = new QHBoxLayout(panel.add(new QWidget));
    row->setContentsMargins({});
    row->addWidget(label);
    row->addWidget(field);
    return field;
}

}  // namespace

PageEditor::PageEditor(Send sendCommand) : send(std::move(sendCommand)) {
    auto* screen = new Panel;
    txtTitle = addField(*screen, "Title");
    screen->addRow(
        {command("Commit", "COMMITUPDATES"), command("Rename", "RENAME"), command("Add Next", "AUTONEXT")});
    screen->addRow(
        {command("New", "NEWALL"), command("Reorganize", "REORGANIZE"), command("Functions", "DOFUNCTIONS")});
    txtLink = addField(*screen, "Link Label");
    txtURL = addField(*screen, "URL");
    screen->addRow({command("Save", "SAVEEDIT"), command("Clear Link", "DELETEURL")});
    // Made without a caption, because display writes the current setting on it; the same goes for
    // btnStretch.
    btnTheme = screen->add(command({}, "BORDERS"));

    auto* image = new Panel;
    lblImage = image->add(new FittedLabel("hint"));
    image->addRow({command("Get Image", "GETIMAGE"), command("Remove", "REMOVEIMAGE")});
    image->addRow({command("Crop an Image", "GETCROPPED"), command("Crop Current", "CROPIMAGE")});
    image->addRow({command("TL", "MOVETOPLEFT"), command("C", "MOVECENTER"), command("TR", "MOVETOPRIGHT")});
    btnStretch = command({}, "SETSTRETCH");
    image->addRow({btnStretch, command("Reset", "RESETIMAGESIZE")});
    fraSizePad = makePad("shrink <  > GROW");
    fraMovePad = makePad("move");
    image->addRow({fraSizePad, fraMovePad});

    txtDocument = helpControls::typingText();
    // Shows the document's text for reading only; changes go through the fields and commands.
    txtDocument->setReadOnly(true);
    txtDocument->setFontFamily(QFontDatabase::systemFont(QFontDatabase::FixedFont).family());

    auto* tabs = new QTabWidget;
    tabs->setUsesScrollButtons(false);
    for (Panel* panel : {screen, image})
        panel->setContentsMargins(0, 8, 0, 0);
    tabs->addTab(screen, displayText("Screen Controls"));
    tabs->addTab(image, displayText("Image Controls"));
    tabs->addTab(txtDocument, displayText("Text"));
    (new QVBoxLayout(this))->addWidget(tabs);
    layout()->setContentsMargins({});
    setFixedWidth(480);
}

PictureButton* PageEditor::command(std::string_view caption, const std::string& word) {
    // The word is copied into the handler, which outlives this call.
    return helpControls::button(caption, {}, [this, word] { send(word); });
}

QLabel* PageEditor::makePad(std::string_view caption) {
    auto* pad = new QLabel(displayText(caption));
    // Plain text, so that the angle brackets in a caption are shown and not taken for markup.
    pad->setTextFormat(Qt::PlainText);
    pad->setAlignment(Qt::AlignCenter);
    pad->setMinimumHeight(112);
    setLook(pad, "empty");
    // A label has no signal for dragging, so eventFilter picks the mouse events out.
    pad->installEventFilter(this);
    return pad;
}

void PageEditor::display(const HelpView& view) {
    const ContextHelpScreen& page = view.page;
    txtTitle->setText(displayText(page.title));
    txtLink->setText(displayText(page.link));
    txtURL->setText(displayText(page.url));
    lblImage->setText(displayText(page.pic.empty() ? "No picture" : page.pic));
    // The page holds this setting as text, and anything but exactly "TRUE" counts as off.
    btnStretch->setText(displayText(page.stretchImage == "TRUE" ? "Stretch: ON" : "Stretch: OFF"));
    btnTheme->setText(displayText(view.isThemed ? "Development Theme ON" : "Development Theme OFF"));
    helpControls::setText(*txtDocument, view.docText);
}

void PageEditor::readEdits(ContextHelpScreen& page) const {
    // Only the title is trimmed; link and URL are passed on as typed.
    page.title = text::trim(storedText(txtTitle->text()));
    page.link = storedText(txtLink->text());
    page.url = storedText(txtURL->text());
}

// A drag becomes one start command, a move command for each step, and one finish command. Pressing
// on the size pad sends "GETSTARTXY,SIZE," with x and y behind it, in twips from the pad's top
// left corner. Events other than these three go on to the label.
bool PageEditor::eventFilter(QObject* watched, QEvent* event) {
    const char* const word = event->type() == QEvent::MouseButtonPress     ? "GETSTARTXY,"
                             : event->type() == QEvent::MouseMove          ? "MOVEANDSIZEIMAGE,"
                             : event->type() == QEvent::MouseButtonRelease ? "MOVEIMAGEFINISH,"
                                                                           : nullptr;
    if (!word) return false;
    const auto& mouse = *static_cast<QMouseEvent*>(event);
    // Moves count only while the left button alone is held; others are swallowed without a
    // command.
    if (event->type() == QEvent::MouseMove && mouse.buttons() != Qt::LeftButton) return true;
    // The filter sits on just the two pads, so whatever is not the size pad is the move pad.
    send(word + std::string(watched == fraSizePad ? "SIZE," : "MOVE,") +
         numbers::toText(twipsFromPixels(mouse.position().x())) + ',' +
         numbers::toText(twipsFromPixels(mouse.position().y())));
    return true;
}
