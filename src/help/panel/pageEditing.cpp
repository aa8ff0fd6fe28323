/*
 * Carries out the authors' commands on the open help document, which lives in the shared
 * ContextHelpManager state together with the index of the current page. run() picks a branch by
 * the command word, the branch changes that page or the list of pages, and the last line writes
 * the whole document to index.txt in the working copy. Branches that return early skip that last
 * write. commitEditControls() is the second way in, for text typed on the panel. Pictures are
 * copied into the working copy before a page refers to them, and a package is built from the pages
 * and the pictures they use.
 */
#include "help/panel/pageEditing.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/panel/ContextHelpManager.h"
#include "help/panel/helpControls.h"
#include "help/panel/HelpPanel.h"
#include "ui/launchers.h"
#include "ui/twips.h"

#include <optional>

namespace pageEditing {

using ContextHelpManager::state;
using helpFolders::workingCopy;
using TsUtilities::tsMessageBox;

namespace {

// The reference size is set again on each access, so that a page just added or read from a file
// also has it before its picture is moved or sized. at() throws when pageIndex lies outside the
// pages, so a command that replaces the pages must set the index too.
ContextHelpScreen& currentScreen() {
    ContextHelpScreen& page = state.document.pages.at(static_cast<std::size_t>(state.pageIndex));
    page.setReferenceDims(HelpView::pageSize.width() * twipsPerPixel,
                          HelpView::pageSize.height() * twipsPerPixel);
    return page;
}

// The screens are relinked before the text is made, so that the file holds the relinked pages.
// When saving fails the change stays in memory; reorganize() relies on the result to stop.
bool writeWorkingCopy() {
    state.document.relinkScreens();
    return helpFolders::saveOrTell(workingCopy() + "index.txt",
                                   state.document.toString(ContextHelpManager::currentHeader()));
}

/// What was typed; empty unless it was confirmed.
std::string ask(const std::string& prompt, const std::string& buttons, const std::string& start = {}) {
    // A confirmed answer arrives as the button, a tilde and the text: "Ok~ Borders " gives
    // "Borders". Case is ignored because the callers spell the button both "Ok" and "OK".
    const std::string answer = tsMessageBox("", "", buttons, prompt, start);
    return std::string(
        text::startsWithIgnoringCase(answer, "OK~") ? text::trim(std::string_view(answer).substr(3)) : "");
}

// An empty title, which is what ask() gives on Cancel, is refused without a message. A bad or
// taken one is refused after the user has been told.
bool isFreeTitle(const std::string& title) {
    if (!canBeTitle(title)) return false;
    if (state.document.indexOf(title) < 0) return true;
    tsMessageBox("", "That screen name is already in use.", "OK");
    return false;
}

void renameScreen() {
    if (const std::string title = ask("Enter the new screen name.", "Ok,Cancel"); isFreeTitle(title))
        currentScreen().title = title;
}

void addNextScreen() {
    const std::string title = ask("Enter the next screen's name.", "Ok,Cancel");
    if (!isFreeTitle(title)) return;
    auto& pages = state.document.pages;
    // The index is raised first, so the new page stands right behind the current one and becomes
    // current: with index 1 of four pages it is inserted at 2.
    pages.emplace(pages.begin() + ++state.pageIndex)->setNew(title);
}

void newDocument() {
    if (tsMessageBox("", "This will start a new Tellux edit session.\r\nAre you sure you want to proceed?",
                     "Yes,No") != "Yes")
        return;
    // The open document is dropped only after both the confirmation and a usable title, so giving
    // up at either step leaves it as it was.
    const std::string title = ask("Enter the new title of your document.", "Cancel,Ok");
    if (!canBeTitle(title)) return;
    state.document = {};
    state.document.pages.emplace_back().setNew(title);
    state.pageIndex = 0;
}

// The work is done on the file, not in memory: the document is saved first, the hook runs, and the
// result is read back from index.txt. If no pages can be read, the document in memory stays. The
// index returns to 0 because the old position need not mean the same page any more.
void reorganize() {
    if (!writeWorkingCopy() || !ContextHelpManager::windows.reorganize) return;
    ContextHelpManager::windows.reorganize();
    HelpDocument reorganized = HelpDocument::fromText(fileManager::readTextFile(workingCopy() + "index.txt"));
    if (!reorganized.pages.empty()) state.document = std::move(reorganized);
    state.pageIndex = 0;
}

// Pictures

/// The path of the copy; nothing when the author has declined or it failed.
std::optional<std::string> copyImageToWorkingCopy(const std::string& path) {
    std::string name = text::lowerCase(helpFolders::lastPart(path));
    // A picture that already lies in the working copy is used as it is; copying would put the file
    // onto itself.
    if (text::equalIgnoringCase(path, workingCopy() + name)) return path;
    // This plain notice comes only when the name is free. Otherwise the question in the loop takes
    // its place, so the author isn't asked twice.
    if (!fileManager::fileExists(workingCopy() + name) &&
        tsMessageBox("", "This file will be copied into the DevFiles folder.", "Cancel,OK") != "OK")
        return {};
    // A new name is tested again, so one that is also taken brings the question back. "Yes" leaves
    // the loop with the name unchanged and the copy overwrites; Cancel empties the name.
    while (fileManager::fileExists(workingCopy() + name)) {
        const std::string answer = tsMessageBox(
            "",
            "This file will be copied into the DevFiles folder, however,\r\nthe file '" + name +
                "' is already there.\r\nDo you wish to overwrite it?\r\n\r\nYes, overwrite it.\r\n"
                "No, I want to rename the selected file.\r\nCancel, I'll try another.",
            "Yes,No,Cancel");
        if (answer == "Yes") break;
        name = answer == "No" ? ask("Enter a new file name", "OK", name) : std::string();
        if (!helpFolders::isBareName(name)) return {};
    }
    if (fileManager::copyFileOver(path, workingCopy() + name)) return workingCopy() + name;
    helpFolders::tellNotSaved(workingCopy() + name);
    return {};
}

void takePicture(const std::string& path) {
    if (path.empty()) return;
    // The page is given the path of the copy, not of the chosen file, and keeps its old picture
    // when there is no copy.
    if (const auto copy = copyImageToWorkingCopy(path)) currentScreen().initImage(*copy);
}

/// The cropper is told what to do, and answers, in small files.
void runPictureCropper(const std::string& picture) {
    if (!Utils::screens.pictureCropper) return;
    const std::string folder = workingCopy() + R"(devcodes\)";
    fileManager::createFolder(folder);
    // GETCROPPED passes no picture, and then the last source noted here is left alone. The
    // settings below are written either way.
    if (!picture.empty())
        fileManager::writeTextFile(folder + "lastSource.txt", xmiUtils::makeTag(picture, "LASTFILE"));
    fileManager::writeTextFile(
        folder + "picconfigs.txt",
        xmiUtils::makeTag(picture, "CROPFILENAME") + "\r\n" + xmiUtils::makeTag("TRUE", "IMMEDIATEUNLOAD"));
    Utils::screens.pictureCropper();
    // The answer is read as soon as the call returns, so the cropper must have finished by then.
    const std::string response = fileManager::readTextFile(folder + "piccropresponse.txt");
    // Just the file name is taken from the answer, so the picture is looked for in the working
    // copy whatever folder was named. Without a name or an EXITONSAVE of 1 the page keeps its
    // picture.
    const std::string saved = helpFolders::lastPart(xmiUtils::viewTag(response, "CROPPEDFILENAME"));
    if (xmiUtils::viewTag(response, "EXITONSAVE") == "1" && !saved.empty())
        currentScreen().initImage(workingCopy() + saved);
}

void dragImagePad(std::string_view pad, QPointF at) {
    // exchange() hands back the last point and stores the new one, so each call applies just the
    // step since the one before. From (100,50) to (110,45) the step is (10,-5): a move passes 10
    // and -5, sizing passes -10.
    const QPointF way = at - std::exchange(state.dragStart, at);
    if (pad == "SIZE") return currentScreen().sizeImage(static_cast<float>(-way.x()));
    currentScreen().moveImage("FLOAT", static_cast<float>(way.x()), static_cast<float>(way.y()));
}

// Packages

std::string packagesFolder() {
    return workingCopy() + R"(packages\)";
}

/// A folder that can stand among the local documents as it is.
void makePackage() {
    const HelpDocument& document = state.document;
    if (!helpFolders::isDocumentName(document.title())) {
        tsMessageBox("", "'" + document.title() + "' cannot be the name of a folder.", "OK");
        return;
    }
    const std::string folder =
        packagesFolder() + text::lowerCase(KeyUtils::removeBlanks(document.title())) + '\\';
    if (fileManager::folderExists(folder) &&
        tsMessageBox("", "This Package already exists, do you wish to proceed?", "Yes,No") != "Yes")
        return;
    // The old folder goes first, so that pictures no page uses any more don't stay in the package.
    fileManager::deleteFolder(folder, true);
    // Pages without a picture are passed over. The index is written after the pictures, so a
    // failed copy ends the work before there is an index.txt.
    for (const ContextHelpScreen& page : document.pages) {
        const std::string picture = page.pictureIn(workingCopy()),
                          copy = folder + helpFolders::lastPart(picture);
        if (!picture.empty() && !fileManager::copyFileOver(picture, copy))
            return helpFolders::tellNotSaved(copy);
    }
    if (helpFolders::saveOrTell(folder + "index.txt", document.sealed(ContextHelpManager::currentHeader())))
        tsMessageBox("", "The package is in\r\n" + folder, "OK");
}

void showFunctionsMenu() {
    const std::string choice =
        Utils::showChoiceDialog("Show Packages,Add Checksum", "Context Help Functions");
    // "Add Checksum" is the choice that builds the package, with the sealed text as its index.
    if (choice == "Add Checksum") makePackage();
    if (choice == "Show Packages" && fileManager::createFolder(packagesFolder()))
        Utils::shellOpen(packagesFolder());
}

}  // namespace

bool canBeTitle(std::string_view title) {
    if (HelpDocument::canBeTitle(title)) return true;
    if (!title.empty()) tsMessageBox("", "A title cannot hold a comma, '<' or '>'.", "OK");
    return false;
}

void commitEditControls(const HelpPanel& panel) {
    // The edits go into a copy, so that they can be compared with the page; when nothing differs,
    // nothing is written.
    ContextHelpScreen edited = currentScreen();
    if (!panel.readEdits(edited) || edited == currentScreen()) return;
    // The title is unchanged exactly when looking it up leads back to the current page.
    const bool isRetitled = state.document.indexOf(edited.title) != state.pageIndex;
    if (isRetitled && isFreeTitle(edited.title)) {
        // The size before the append is the index of the new page: with four pages it becomes 4.
        // The page that was being edited keeps its former content.
        state.pageIndex = static_cast<int>(state.document.pages.size());
        state.document.pages.push_back(edited);
    } else {
        // A title that was refused falls back to the old one, while the other edits are still
        // taken over.
        if (isRetitled) edited.title = currentScreen().title;
        currentScreen() = edited;
    }
    writeWorkingCopy();
}

void run(std::span<const std::string_view> items, HelpPanel& panel) {
    // items must hold at least the command word; this is read without a check.
    const std::string_view word = items[0];
    const auto number = [&](std::size_t i) { return i < items.size() ? numbers::toFloat(items[i]) : 0.0F; };
    // Adding or replacing pages makes this reference invalid. NEWALL and AUTONEXT do so, and
    // therefore nothing after them may use it.
    ContextHelpScreen& page = currentScreen();

    // While a picture is dragged, nothing is written.
    if (word == "GETSTARTXY") {
        state.dragStart = {number(2), number(3)};
        return;
    }
    if (word == "MOVEANDSIZEIMAGE" && items.size() > 3) return dragImagePad(items[1], {number(2), number(3)});

    if (word == "NEWALL") {
        newDocument();
    } else if (word == "AUTONEXT") {
        addNextScreen();
    } else if (word == "RENAME") {
        renameScreen();
    } else if (word == "REORGANIZE") {
        return reorganize();
    } else if (word == "DOFUNCTIONS") {
        return showFunctionsMenu();
    } else if (word == "DELETEURL") {
        page.link = page.url = "";
    } else if (word == "GETIMAGE") {
        takePicture(helpControls::chooseFile(panel.screen(), ContextHelpManager::contextHelpFolder()));
    } else if (word == "SAVETODEV") {
        // A path that holds commas has been split into several items and is put together again
        // here: "a" and "b.jpg" become "a,b.jpg".
        takePicture(text::join(items.subspan(1), ","));
    } else if (word == "GETCROPPED" || word == "CROPIMAGE") {
        runPictureCropper(word == "CROPIMAGE" ? helpFolders::lastPart(page.pic) : std::string());
    } else if (word == "REMOVEIMAGE") {
        page.pic.clear();
    } else if (word == "RESETIMAGESIZE" || word == "INITIMAGE") {
        page.initImage(page.pictureIn(workingCopy()));
    } else if (word == "SETSTRETCH") {
        page.stretchImage = page.stretchImage == "TRUE" ? "FALSE" : "TRUE";
        page.sizeImage(0);
    } else if (word == "SIZEIMAGE") {
        page.sizeImage(number(1));
    } else if (word == "MOVETOPLEFT" || word == "MOVECENTER" || word == "MOVETOPRIGHT") {
        page.moveImage(word);
    } else if (word != "COMMITUPDATES" && word != "SAVEEDIT" && word != "MOVEIMAGEFINISH") {
        // The three words named above change nothing here but still reach the write below, which
        // is how a finished drag gets into the file. An unknown word, or a drag with too few
        // items, ends here.
        return;
    }
    writeWorkingCopy();
}

}  // namespace pageEditing
