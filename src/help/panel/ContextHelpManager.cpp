/*
 * Carries out the command words of the help panels on one shared state: the open document, the
 * page it stands on, and the view. A command first commits what an author has typed, then goes to
 * the opening commands or, if a document is open, to those that need one. Handlers change only the
 * state, and the view is rebuilt and sent to the panels afterwards. Opening a document replaces
 * both document and view, so whatever must survive that is copied beforehand.
 */
#include "help/panel/ContextHelpManager.h"

#include "core/asking/fileDialog.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/product.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/HelpPanel.h"
#include "help/panel/pageEditing.h"
#include "help/panel/userNotes.h"
#include "platform/webAddress.h"
#include "ui/launchers.h"
#include "ui/twips.h"

#include <QWidget>

namespace ContextHelpManager {

using TsUtilities::tsMessageBox;

namespace {

HelpView& view() {
    return state.view;
}

// Copies the current page into the view, so changes to the document are seen only after this has
// run. A document without pages gives an empty page; otherwise pageIndex must be within the pages,
// or at() throws.
void showView() {
    const auto& pages = state.document.pages;
    view().page = pages.empty() ? ContextHelpScreen() : pages.at(static_cast<std::size_t>(state.pageIndex));
    view().page.setReferenceDims(HelpView::pageSize.width() * twipsPerPixel,
                                 HelpView::pageSize.height() * twipsPerPixel);
    view().pictureFolder = contextHelpFolder();
    view().docText =
        view().editMode == HelpView::editing ? state.document.toString(currentHeader()) : std::string();
    // While loading, the panel is shown even if no document is open yet, so that the user sees
    // something happen.
    view().isShown = state.docActive || view().part == HelpView::Part::loading;
    HelpPanel::showEverywhere(view());
}

// An empty title, as on a page without a neighbour, does nothing. "START" stands for the first
// page whatever its title, and an unknown title leaves the current page in place.
void showScreen(std::string_view title) {
    if (title.empty()) return;
    const int index = title == "START" ? 0 : state.document.indexOf(title);
    if (index >= 0) {
        state.pageIndex = index;
    } else {
        tsMessageBox("", "The screen tag '" + formatTitle(title) + "' cannot be not found.", "OK");
    }
}

// Opening documents

/// Shows the first page of the document in the active folder.
void launch(bool mayEdit) {
    // The old title and the typed notes have to be taken before the next lines replace view and
    // document. They are put back when the same document is opened again, instead of loading the
    // stored notes.
    const std::string before = state.docActive ? state.document.title() : std::string();
    const std::string typed = view().notes;
    // This also sets the edit mode back to reading, which makes contextHelpFolder() below name the
    // active document's folder and not the working copy.
    view() = {};
    view().mayEdit = mayEdit;
    state.document = HelpDocument::fromText(fileManager::readTextFile(contextHelpFolder() + "index.txt"));
    state.document.relinkScreens();
    state.pageIndex = 0;
    state.docActive = !state.document.pages.empty();
    view().notes = before == state.document.title() ? typed : userNotes::loadNotes(state.document.title());
}

/// When it fails, the user has been told and the panel is as it was.
void openChosenDocument(const std::string& name, HelpPanel& panel) {
    view().part = HelpView::Part::loading;
    showView();
    // Paints at once, since the loading that follows would otherwise start before the event loop
    // gets round to it.
    if (panel.frame()) panel.frame()->repaint();
    const bool isLoaded = TelluxHandlerNew::loadIDOC(name);
    view().part = HelpView::Part::main;
    if (!isLoaded) return;
    state.majorContext = panel.screenName();
    launch(false);
}

void browse(std::string_view category, HelpPanel& panel) {
    if (!windows.browser) return;
    // The panel may be destroyed along with its screen while the browser is open.
    const QPointer<HelpPanel> stillThere(&panel);
    const std::string reply = windows.browser(panel, category);
    if (!stillThere || reply == "CANCEL") return;
    if (reply == "TESTDRIVE") return launch(true);
    // "Zones@@tutorial" gives "Zones". Searching from the end keeps a "@@" within the name, and a
    // reply without one is taken whole.
    openChosenDocument(reply.substr(0, reply.rfind("@@")), panel);
}

void showScreenIndex(HelpPanel& panel) {
    const int chosen = windows.screenIndex ? windows.screenIndex(state.document) : -1;
    if (chosen < 0) return;
    // A copy, because opening another document replaces the pages that a reference would point
    // into.
    const ContextHelpScreen page = state.document.pages.at(static_cast<std::size_t>(chosen));
    if (page.url == "QUICKDIRECT") return openChosenDocument(page.link, panel);
    state.pageIndex = chosen;
    view().part = HelpView::Part::main;
}

void resolveLink(HelpPanel& panel) {
    const std::string url = view().page.url, link = view().page.link;
    if (url.empty() || url == "MAKEATIP") return;
    // Here the link names a document, up to the first colon: "Zones:more" opens "Zones".
    if (url == "OPENNEWTELLUX" || url == "QUICKDIRECT")
        return openChosenDocument(link.substr(0, link.find(':')), panel);
    if (url == "OPENPROJECTPATTERN") {
        // The panel may stand on a file dialog that is asking for something else.
        const fileDialog::State asked = fileDialog::state;
        Defines::setFileDialogMode(fileDialog::readHelpPattern);
        fileDialog::show();
        if (panel.screenName() == "FILEACCESS") fileDialog::state = asked;
    } else if (platform::webAddress(url)) {
        Utils::openWebLink(url);
    } else {
        helpFolders::openForReading(url);
    }
}

// The panel

/// A place on the page stands for the same place on the screen.
void anchorPanelAt(float x, float y) {
    // Coordinates are in twips, and the page is divided into thirds. Across its 568 pixels, what
    // matches 200 pixels is beyond 187.44 but not 380.56, and gives column 1.
    const auto third = [](float at, int pixels) {
        const double length = pixels * twipsPerPixel;
        return at > 0.67 * length ? 2 : at > 0.33 * length ? 1 : 0;
    };
    // An x of -999 means the right column with the row still taken from y; 0,0 means the top right
    // corner.
    const bool isRight = x == -999 || (x == 0 && y == 0);
    view().anchorCell = {isRight ? 2 : third(x, HelpView::pageSize.width()),
                         third(y, HelpView::pageSize.height())};
}

bool isReading() {
    if (view().editMode != HelpView::editing) return true;
    tsMessageBox("", "This function is not available while editing.", "OK");
    return false;
}

/// An author goes on with the pictures that the document has.
void setEditMode(HelpView::EditMode mode) {
    // The pictures must be copied before the mode changes, as contextHelpFolder() names their
    // source only while reading. Those already in the working copy are kept, and going between the
    // two author modes copies nothing.
    if (view().editMode == HelpView::reading) {
        fileManager::createFolder(helpFolders::workingCopy());
        for (const ContextHelpScreen& page : state.document.pages) {
            const std::string picture = page.pictureIn(contextHelpFolder());
            if (!picture.empty())
                fileManager::copyFileIfMissing(picture,
                                               helpFolders::workingCopy() + helpFolders::lastPart(picture));
        }
    }
    view().editMode = mode;
    view().part = HelpView::Part::main;
}

// A failed write clears canKeepNotes, so that typing on does not fail anew at each change.
// SAVENOTES tries regardless and, when it succeeds, lets typing save again.
void keepNotes() {
    view().canKeepNotes = userNotes::saveNotes(state.document.title(), state.majorContext, view().notes);
}

void runOnNotes(std::string_view word, const std::string& rest) {
    if (word == "NOTES") {
        if (isReading()) view().showsNotes = !view().showsNotes;
    } else if (word == "TYPENOTES") {
        view().notes = rest;
        if (view().canKeepNotes) keepNotes();
    } else if (word == "SAVENOTES") {
        keepNotes();
    } else if (word == "SHOWALLNOTES") {
        userNotes::showAllNotes(state.majorContext);
    }
}

/// The commands that need an open document.
void runOnDocument(std::span<const std::string_view> items, HelpPanel& panel) {
    const std::string_view word = items[0];
    // Puts back the commas at which the command was split, so titles and notes may contain them.
    const std::string rest = text::join(items.subspan(1), ",");
    const bool isEditing = view().editMode == HelpView::editing;
    if (word == "NEXTSCREEN" || word == "PREVSCREEN") {
        const ContextHelpScreen& page = state.document.pages.at(static_cast<std::size_t>(state.pageIndex));
        showScreen(word == "NEXTSCREEN" ? page.nxt : page.prev);
    } else if (word == "POPULATESCREEN") {
        showScreen(rest);
    } else if (word == "SHOWINDEX") {
        showScreenIndex(panel);
    } else if (word == "OPENLINK") {
        resolveLink(panel);
    } else if (word == "SHOWSCREENHELP" || word == "TAPHERE") {
        // SHOWSCREENHELP switches between the page and the choice of a place; TAPHERE leads back
        // to the page.
        const bool opens = word == "SHOWSCREENHELP" && view().part == HelpView::Part::main;
        view().part = opens ? HelpView::Part::moveHelp : HelpView::Part::main;
    } else if (word == "CLOSEWIZARD") {
        view().editMode = HelpView::reading;
        // The document stays in the state, but showView() now hides the panel, and the next
        // INITCONTEXTHELP may set the context anew.
        state.docActive = false;
    } else if (word == "MOVE" && items.size() > 2) {
        if (!isEditing) anchorPanelAt(numbers::toFloat(items[1]), numbers::toFloat(items[2]));
    } else if (word == "SHRINK" || word == "UNSHRINK") {
        // While editing, SHRINK is refused with a message. UNSHRINK never gets as far as asking.
        view().isShrunk = word == "SHRINK" && isReading();
    } else if (word.ends_with("NOTES")) {
        runOnNotes(word, rest);
    } else if (word == "SETEDITMODE" || word == "SETEDITLITE") {
        // SETEDITMODE switches between editing and the author's view, while SETEDITLITE leads to
        // the author's view from any mode.
        setEditMode(word == "SETEDITLITE" || isEditing ? HelpView::authorView : HelpView::editing);
    } else if (word == "BORDERS") {
        view().isThemed = !view().isThemed;
    } else if (isEditing) {
        pageEditing::run(items, panel);
    }
}

}  // namespace

void doGUIcmd(const std::string& command, HelpPanel& panel) {
    if (command.empty()) return;
    const std::vector<std::string_view> items = text::split(command, ",");
    const std::string_view word = items[0];
    const auto item = [&](std::size_t i) { return i < items.size() ? std::string(items[i]) : std::string(); };
    // Must come before the command, which may change page or mode, and before showView(), which
    // fills the controls from the document again.
    if (state.docActive && view().editMode == HelpView::editing) pageEditing::commitEditControls(panel);

    if (word == "INITCONTEXTHELP") {
        view().editMode = HelpView::reading;
        // An open document goes along to the new screen and keeps the context in which it was
        // opened.
        if (!state.docActive) {
            state.majorContext = item(1);
            state.minorContext = item(2);
        }
    } else if (word == "LOADNEWDOC" || word == "LOADCATEGORY") {
        browse(word == "LOADCATEGORY" ? item(1) : std::string(), panel);
    } else if (word == "LOADIDOC") {
        openChosenDocument(item(1), panel);
    } else if (state.docActive) {
        runOnDocument(items, panel);
    }
    showView();
}

std::string contextHelpFolder() {
    return view().editMode == HelpView::reading ? TelluxHandlerNew::getFolderpath("ACTIVEDOC")
                                                : helpFolders::workingCopy();
}

HelpDocument::Header currentHeader() {
    return {state.majorContext, state.minorContext, product::names.title};
}

}  // namespace ContextHelpManager
