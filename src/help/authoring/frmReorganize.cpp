/*
 * Edits the list of pages of the help document in the working copy. The document is read when the
 * window is made, changed in memory and written back by save. Each edit alters document.pages and
 * then calls changed, which renews the links between the screens and refills the list; selecting a
 * row there redraws the view. Rows and pages share their index, with one empty row behind the last
 * page, so code that touches a page first asks isOnPage or adds a page.
 */
#include "help/authoring/frmReorganize.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/developerSettings.h"
#include "core/program/KeyUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/panel/helpControls.h"
#include "help/panel/pageEditing.h"
#include "ui/dialogLayout.h"
#include "ui/displayText.h"
#include "ui/FittedLabel.h"
#include "ui/launchers.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/touchStyle.h"

#include <QBoxLayout>
#include <QListWidget>
#include <QTabBar>
#include <QTabWidget>
#include <QTextEdit>

using helpControls::button;
using TsUtilities::tsMessageBox;

namespace {

std::string indexFile() {
    return helpFolders::workingCopy() + "index.txt";
}

/// Empty unless it was confirmed.
std::string askForTitle(const std::string& prompt, const std::string& buttons,
                        const std::string& start = {}) {
    // The answer is the button, a tilde and the typed text: "OK~Fire Drill" gives "Fire Drill".
    // Case is ignored because callers label the button "OK" or "Ok".
    const std::string answer = tsMessageBox("", "", buttons, prompt, start);
    return std::string(
        text::startsWithIgnoringCase(answer, "OK~") ? text::trim(std::string_view(answer).substr(3)) : "");
}

// Takes the "++" off by which insertScreen is told to insert behind the selection: "Fire Drill ++"
// gives "Fire Drill".
std::string_view withoutMarker(std::string_view title) {
    return text::trim(title.ends_with("++") ? title.substr(0, title.size() - 2) : title);
}

}  // namespace

frmReorganize::frmReorganize()
    : Form("frmReorganize", "Reorganize"),
      document(HelpDocument::fromText(fileManager::readTextFile(indexFile()))),
      lstScreens(new QListWidget) {
    resize(1120, 720);
    auto* body = new QHBoxLayout;
    body->setSpacing(16);
    body->addWidget(lstScreens, 2);
    body->addWidget(makeTools());
    body->addWidget(makeView(), 3);
    PictureButton* const btnSave = button("OK", {}, [this] { save(); });
    setLook(btnSave, "primary");
    QVBoxLayout* const page = dialogPage(*this);
    page->addLayout(body, 1);
    page->addLayout(answerRow({button("Cancel", {}, [this] { unload(); }), btnSave}));
    // Connected after the tools and the view are made, because the slot writes to their labels,
    // and before the list is filled, so that the first selection already shows its page.
    connect(lstScreens, &QListWidget::currentRowChanged, this, &frmReorganize::showSelectedScreen);
    fillScreenList(0);
}

QWidget* frmReorganize::makeTools() {
    auto* tools = new Panel;
    tools->add(button("Insert", {}, [this] { insertScreen(); }));
    tools->add(button("Re-name", {}, [this] { renameScreen(); }));
    tools->add(button("Remove", {}, [this] { removeScreen(); }));
    tools->addNote("< Move Selected >");
    tools->add(button("Up", "up", [this] { moveScreen(-1); }));
    tools->add(button("Down", "down", [this] { moveScreen(1); }));
    if (developerSettings::state.developmentMode) {
        // Changes no page itself; changed renews the links and the list.
        tools->add(button("Refresh Links", {}, [this] { changed(selected()); }));
        tools->add(button("New Template", {}, [this] { newTemplate(); }));
    }
    tools->setFixedWidth(184);
    return tools;
}

QWidget* frmReorganize::makeView() {
    auto* screen = new Panel;
    screen->addNote(
        "The purpose of this tool is to simplify the re-organizing of the Help/Tutorial document that is in "
        "development.\n\nIt facilitates the insertion, removal, and re-ordering of the screens while "
        "automatically "
        "maintaining the prev and next screen links.\n\nAll other editing must be done in-context.");
    lblTitle = screen->add(new FittedLabel("heading"));
    img = screen->add(new HelpPicture(HelpPicture::Fit::shrunk));
    lblImage = screen->add(new FittedLabel("hint"));
    const auto step = [this](int by) {
        // The last row that can be reached is the empty one behind the pages. The list has at
        // least that row once the constructor has filled it, so the upper limit is not below 0.
        lstScreens->setCurrentRow(std::clamp(selected() + by, 0, lstScreens->count() - 1));
    };
    screen->addRow({button("Pre", R"(borders\prevarrow)", [step] { step(-1); }),
                    button("Nxt", R"(borders\nextarrow)", [step] { step(1); })});
    // Made in either mode, as showSelectedScreen writes to it even when its tab cannot be reached.
    txtScreen = helpControls::readingText();

    auto* fraView = new QTabWidget;
    fraView->addTab(screen, displayText("Screen"));
    fraView->addTab(txtScreen, displayText("Text"));
    // Without the tab bar the user stays on the first tab, so the raw text is for development
    // mode.
    fraView->tabBar()->setVisible(developerSettings::state.developmentMode);
    return fraView;
}

int frmReorganize::selected() const {
    // A list without a current row reports -1, for instance while it is being refilled; that
    // counts as the first row.
    return std::max(lstScreens->currentRow(), 0);
}

bool frmReorganize::isOnPage() const {
    return selected() < std::ssize(document.pages);
}

// Has to follow each change to the pages, or the links and rows no longer match them. References
// and iterators into the pages should not be kept across an edit.
void frmReorganize::changed(int toSelect) {
    document.relinkScreens();
    fillScreenList(toSelect);
}

void frmReorganize::fillScreenList(int toSelect) {
    // Clearing may itself report a changed row and so redraw the view for a moment; the row set at
    // the end settles what is shown.
    lstScreens->clear();
    for (const ContextHelpScreen& page : document.pages)
        lstScreens->addItem(displayText(page.title));
    lstScreens->addItem(QString());
    // The wished row can lie beyond a list that has become shorter: with row 10 selected and a new
    // document of 3 pages there are 4 rows, and row 3 is taken.
    lstScreens->setCurrentRow(std::min(toSelect, lstScreens->count() - 1));
}

void frmReorganize::showSelectedScreen() {
    // On the empty row a blank page stands in, which clears the title, picture name and text of
    // the page shown before.
    const ContextHelpScreen page = isOnPage() ? document.pages[selected()] : ContextHelpScreen();
    lblTitle->setText(displayText(page.title));
    lblImage->setText(displayText(page.pic));
    img->load(page.pictureIn(helpFolders::workingCopy()));
    helpControls::setText(*txtScreen, isOnPage() ? page.toString() : std::string());
}

bool frmReorganize::validateTitle(std::string_view title) const {
    // The marker is no part of the title, so it is left out when the title is checked.
    if (!pageEditing::canBeTitle(withoutMarker(title))) return false;
    // A negative index means that no page has this title. It must be free both as typed and
    // without the marker.
    if (document.indexOf(withoutMarker(title)) < 0 && document.indexOf(title) < 0) return true;
    tsMessageBox("", "This title is already in use.", "OK");
    return false;
}

void frmReorganize::insertScreen() {
    const std::string title = askForTitle(
        "Enter the Screen Title you wish to insert.\r\n\r\nIf you wish to insert this AFTER the current\r\n"
        "selection, Add ++ to the end of the title",
        "OK");
    if (!validateTitle(title)) return;
    // Inserts before the selection, or behind it with "++". With 3 pages and row 1 selected,
    // "Exit" goes to index 1 and "Exit ++" to index 2. On the empty row, index 3, the marker adds
    // nothing, as a place past the end would be invalid.
    const int place = selected() + (title.ends_with("++") && isOnPage() ? 1 : 0);
    // The reference holds until the pages change again, so the page is filled in before anything
    // else happens.
    ContextHelpScreen& page = *document.pages.emplace(document.pages.begin() + place);
    page.title = withoutMarker(title);
    // Proposes a picture name made from the title, so that "Fire Drill" gets "firedrill.jpg". No
    // picture is created here.
    page.pic = text::lowerCase(KeyUtils::removeBlanks(page.title)) + ".jpg";
    changed(place);
}

void frmReorganize::renameScreen() {
    const std::string title = askForTitle("Enter the new Screen Title.", "Ok", storedText(lblTitle->text()));
    if (!validateTitle(title)) return;
    // Renaming the empty row adds a page at the end. Its index is then the selected row, so the
    // next line finds it.
    if (!isOnPage()) document.pages.emplace_back();
    document.pages[selected()].title = title;
    changed(selected());
}

void frmReorganize::removeScreen() {
    if (!isOnPage()) return;
    const auto page = document.pages.begin() + selected();
    if (tsMessageBox("", "Are you sure you want to remove:\r\n'" + page->title + "'?", "Yes,No") != "Yes")
        return;
    document.pages.erase(page);
    // The same row now holds the page that followed, or is the empty row if the last page was
    // removed.
    changed(selected());
}

void frmReorganize::moveScreen(int by) {
    const int to = selected() + by;
    // Pages trade places only with pages: the first cannot go up, and the last cannot go down onto
    // the empty row.
    if (!isOnPage() || to < 0 || to >= std::ssize(document.pages)) return;
    std::swap(document.pages[selected()], document.pages[to]);
    changed(to);
}

void frmReorganize::newTemplate() {
    if (tsMessageBox(
            "",
            "This is a quick way of creating multiple BLANK\r\nscreens that you will later edit.\r\n\r\n"
            "Do you wish to proceed?",
            "Yes,No") != "Yes")
        return;
    const std::string title = askForTitle("Enter your document title.", "Cancel,Ok");
    if (!pageEditing::canBeTitle(title)) return;
    const int count = numbers::toInt(Utils::showKeypadInput("Number of Screens", "", "integer", "1000", "0",
                                                            "Enter the total number of screens"));
    if (count <= 0) return;
    // The old pages are dropped only after every question was answered, so giving up earlier
    // leaves the document as it was.
    document = {};
    document.pages.emplace_back().title = title;
    // Counts pages, not numbers, because a name equal to the document's title is skipped. With the
    // title "Screen 2" and 3 pages wanted, the pages are "Screen 2", "Screen 1" and "Screen 3".
    for (int number = 1; std::ssize(document.pages) < count; ++number) {
        const std::string next = "Screen " + numbers::toText(number);
        if (ContextHelpManager::formatTitle(next) != ContextHelpManager::formatTitle(title))
            document.pages.emplace_back().title = next;
    }
    changed(selected());
    tsMessageBox(
        "",
        "You may re-name the screens here, or return\r\nand do it in-context, where there is full\r\n"
        "screen editing capability.",
        "OK");
}

void frmReorganize::save() {
    // If the file cannot be written the window stays open, so the changes are not lost.
    if (helpFolders::saveOrTell(indexFile(), document.pagesText())) unload();
}
