/*
 * Builds the controls of the help panel and turns touches on them into command words for the
 * owner's callback. The constructor makes the tab, the page column and the notes once; display()
 * then sets their visibility, texts and sizes from a view. The author's editor joins the same row
 * when a view is first in editing mode, and stays for later use. The frame starts hidden and
 * display() does not show it, so that is left to the owner.
 */
#include "help/panel/PanelFrame.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "help/panel/HelpView.h"
#include "help/panel/PageEditor.h"
#include "help/panel/PageView.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"
#include "ui/twips.h"

#include <QBoxLayout>
#include <QGridLayout>
#include <QStackedWidget>
#include <QTextEdit>

namespace {

// Takes away the margins that a layout has by default, so that the contents get the full width of
// their holder.
template <typename Layout>
Layout* tightLayout(QWidget* holder) {
    auto* layout = new Layout(holder);
    layout->setContentsMargins({});
    return layout;
}

}  // namespace

PanelFrame::PanelFrame(QWidget* screen, Send sendCommand) : QFrame(screen), send(std::move(sendCommand)) {
    hide();
    // The style sheet below selects by this name, which keeps the border and ground from spreading
    // to the child widgets.
    setObjectName(QStringLiteral("fraContextHelp"));
    setStyleSheet(
        QStringLiteral("#fraContextHelp { background: palette(base); border: 3px solid palette(highlight); "
                       "border-radius: 12px; }"));
    // A touch beside a button is not for the screen behind.
    setAttribute(Qt::WA_NoMousePropagation);

    pageView = new PageView([this](QPoint at) { moveTo(at); });
    auto* lblLoading = new QLabel(displayText("Loading.."));
    lblLoading->setAlignment(Qt::AlignCenter);
    fraParts = new QStackedWidget;
    fraParts->setFixedSize(HelpView::pageSize);
    // display() picks a part by the number of its HelpView::Part, so this order has to match that
    // enumeration: page 0, move help 1, loading 2.
    for (QWidget* part : std::initializer_list<QWidget*>{pageView, makeMoveHelp(), lblLoading})
        fraParts->addWidget(part);
    btnLink = command("Link", {}, "OPENLINK");
    // A long link must not widen the column beyond the page.
    btnLink->setMaximumWidth(HelpView::pageSize.width());
    setLook(btnLink, "plain");

    fraMain = new QWidget;
    fraMain->setFixedWidth(HelpView::pageSize.width());
    auto* column = tightLayout<QVBoxLayout>(fraMain);
    column->setSpacing(8);
    column->addLayout(makeHead());
    column->addWidget(fraParts);
    column->addWidget(btnLink);
    column->addWidget(makeLinkBar());

    btnTab = command("Tap to Show Help", R"(borders\help)", "UNSHRINK");
    setLook(btnTab, "plain");
    columns = new QHBoxLayout(this);
    columns->setSpacing(16);
    columns->addWidget(btnTab);
    columns->addWidget(fraMain);
    columns->addWidget(makeNotes());
}

// The word is captured by value because the button sends it long after this call has returned.
PictureButton* PanelFrame::command(std::string_view caption, std::string_view picture,
                                   const std::string& word) {
    return helpControls::button(caption, picture, [this, word] { send(word); });
}

QLayout* PanelFrame::makeHead() {
    lblTitle = new FittedLabel("heading");
    // A title with angle brackets or tags is shown as written, not read as rich text.
    lblTitle->setTextFormat(Qt::PlainText);
    btnEdit = command("Edit", {}, "SETEDITMODE");
    auto* row = new QHBoxLayout;
    row->setSpacing(0);
    row->addWidget(lblTitle, 1);
    for (PictureButton* button : {btnEdit, command("Shrink", R"(MsgBoxImages\shrink)", "SHRINK"),
                                  command("Close", R"(MsgBoxImages\Close)", "CLOSEWIZARD")}) {
        setLook(button, "tool");
        row->addWidget(button);
    }
    return row;
}

QWidget* PanelFrame::makeLinkBar() {
    fraLinkBar = new QWidget;
    btnNotes = command("Notes", R"(MsgBoxImages\pencil)", "NOTES");
    btnMove = command("Move", "ed-move", "SHOWSCREENHELP");
    btnPrevious = command("Previous", R"(borders\prevArrow)", "PREVSCREEN");
    btnNext = command("Next", R"(borders\nextArrow)", "NEXTSCREEN");
    auto* row = tightLayout<QHBoxLayout>(fraLinkBar);
    for (PictureButton* button :
         {command("Index", R"(MsgBoxImages\index)", "SHOWINDEX"), btnNotes, btnMove}) {
        setLook(button, "tool");
        button->setFixedSize(72, 72);
        row->addWidget(button);
    }
    // A click flips a checkable button at once; display() then sets it to what the view says.
    btnNotes->setCheckable(true);
    btnMove->setCheckable(true);
    row->addStretch();
    for (PictureButton* button : {btnPrevious, btnNext}) {
        button->setFixedWidth(148);
        row->addWidget(button);
    }
    return fraLinkBar;
}

QWidget* PanelFrame::makeMoveHelp() {
    const std::string file = ContextHelpManager::TelluxPath(R"(defaults\movehelp.txt)");
    QTextEdit* const explanation = helpControls::readingText();
    helpControls::setText(*explanation, xmiUtils::getTag(fileManager::readTextFile(file), "TEXT"));

    auto* part = new QWidget;
    auto* grid = tightLayout<QGridLayout>(part);
    constexpr std::string_view places[] = {"Top Left", "Top",         "Top Right", "Left",        "Middle",
                                           "Right",    "Bottom Left", "Bottom",    "Bottom Right"};
    for (int cell = 0; cell < 9; ++cell) {
        // The middles of three equal columns lie at 1/6, 3/6 and 5/6 of the width, and the rows
        // likewise. Cell 5, "Right", has column 2 and row 1: 5/6 across and 3/6 down. The point is
        // in page pixels, so moveTo() treats it like a tap on the page itself.
        const QPoint middle(HelpView::pageSize.width() * (cell % 3 * 2 + 1) / 6,
                            HelpView::pageSize.height() * (cell / 3 * 2 + 1) / 6);
        grid->addWidget(helpControls::button(places[cell], {}, [this, middle] { moveTo(middle); }),
                        1 + cell / 3, cell % 3);
        grid->setColumnStretch(cell % 3, 1);
    }
    PictureButton* const btnReturn = command("(tap here to return)", {}, "TAPHERE");
    setLook(btnReturn, "plain");
    // Row 0 holds the explanation, rows 1 to 3 the nine places and row 4 the way back, hence the 1
    // added to the row of each cell.
    grid->addWidget(explanation, 0, 0, 1, 3);
    grid->addWidget(btnReturn, 4, 0, 1, 3);
    return part;
}

QWidget* PanelFrame::makeNotes() {
    auto* heading = new QLabel(displayText("My Notes"));
    setLook(heading, "heading");
    txtNotes = helpControls::typingText();
    txtNotes->setObjectName(QStringLiteral("txtNotes"));
    // Each change sends the whole text. It may hold commas of its own, so only the first comma
    // ends the command word.
    connect(txtNotes, &QTextEdit::textChanged, this,
            [this] { send("TYPENOTES," + helpControls::textOf(*txtNotes)); });

    fraNotes = new QWidget;
    fraNotes->setFixedWidth(272);
    auto* grid = tightLayout<QGridLayout>(fraNotes);
    grid->addWidget(heading, 0, 0);
    grid->addWidget(helpControls::keyboardButton(*txtNotes), 0, 1);
    grid->addWidget(txtNotes, 1, 0, 1, 2);
    grid->addWidget(command("All Notes", {}, "SHOWALLNOTES"), 2, 0);
    grid->addWidget(command("Save", R"(MsgBoxImages\SaveMini)", "SAVENOTES"), 2, 1);
    return fraNotes;
}

// The command carries twips, x before y, while taps and the nine places are counted in pixels.
void PanelFrame::moveTo(QPoint onPage) {
    send("MOVE," + numbers::toText(twipsFromPixels(onPage.x())) + ',' +
         numbers::toText(twipsFromPixels(onPage.y())));
}

// Sets every control from the view, whatever was shown before, so it can be called again after
// each change. The page's size must be settled before PageView fills itself.
void PanelFrame::display(const HelpView& view) {
    const bool isEditing = view.editMode == HelpView::editing, isPage = view.part == HelpView::Part::main;
    const bool isLoading = view.part == HelpView::Part::loading;
    columns->setContentsMargins(view.isShrunk ? QMargins() : QMargins(16, 8, 16, 8));
    btnTab->setVisible(view.isShrunk);
    fraMain->setHidden(view.isShrunk);
    // Disabling the column disables all its children, so neither the page buttons nor Close answer
    // while a page is loading.
    fraMain->setDisabled(isLoading);
    // The notes give way to the editor, even when the view asks for them.
    fraNotes->setVisible(view.showsNotes && !view.isShrunk && !isEditing);
    fraParts->setCurrentIndex(static_cast<int>(view.part));

    lblTitle->setText(isLoading ? QString() : displayText(view.page.title));
    // The link takes its room from the page, so that "Next" stays under the finger.
    const bool hasLink = isPage && !view.page.link.empty();
    // The link's height and the spacing above it come off the page: with a link 48 high and a
    // spacing of 8, the page loses 56 and the column stays as tall as before.
    const QSize pageSize =
        HelpView::pageSize - QSize(0, hasLink ? btnLink->minimumHeight() + fraMain->layout()->spacing() : 0);
    fraParts->setFixedSize(pageSize);
    // The stack would resize the page only when its layout next runs, but PageView::display()
    // measures by its height now.
    pageView->resize(pageSize);
    pageView->display(view);
    // A button takes a single "&" as the mark of a shortcut key and would not show it.
    btnLink->setText(displayText(view.page.link).replace(u'&', QStringLiteral("&&")));
    btnLink->setVisible(hasLink);
    btnPrevious->setEnabled(isPage && !view.page.prev.empty());
    btnNext->setEnabled(isPage && !view.page.nxt.empty());
    btnNotes->setChecked(view.showsNotes);
    btnMove->setChecked(view.part == HelpView::Part::moveHelp);
    // The button also stays for a view that is not in reading mode, even if it may not edit, so
    // that there is a way back.
    btnEdit->setVisible(view.mayEdit || view.editMode != HelpView::reading);
    btnEdit->setText(displayText(isEditing ? "View" : "Edit"));
    // setText() holds back textChanged, so notes that come from the view are not sent again as
    // TYPENOTES.
    helpControls::setText(*txtNotes, view.notes);

    if (isEditing && !editor) columns->addWidget(editor = new PageEditor(send));
    if (editor) editor->setVisible(isEditing);
    if (isEditing) editor->display(view);

    // The panel is placed by its size right away, and hidden widgets do not tell their layouts.
    fraMain->layout()->invalidate();
    fraMain->updateGeometry();
    columns->invalidate();
}

// Call this only after display() has shown a view in editing mode, since that is what makes the
// editor. The editor writes last, so its values win where both set the same field.
void PanelFrame::readEdits(ContextHelpScreen& page) const {
    pageView->readEdits(page);
    editor->readEdits(page);
}
