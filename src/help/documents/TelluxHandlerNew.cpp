/*
 * Keeps two lists of help documents, displayed and hidden, in the shared state. They are made from
 * the records of the master index and from the folders of local documents, where a local one
 * replaces a published one of its name. The questions asked of the lists make them first if need
 * be. A newly fetched master index only marks them as out of date, so the next question builds
 * them again.
 */
#include "help/documents/TelluxHandlerNew.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/program/sysLinks.h"
#include "core/text/text.h"
#include "help/documents/HelpDocument.h"
#include "help/documents/helpFolders.h"
#include "help/documents/helpPictures.h"
#include "help/documents/TelluxLineItem.h"
#include "platform/http.h"
#include "platform/webAddress.h"

#include <algorithm>

namespace TelluxHandlerNew {

using ContextHelpManager::TelluxPath;
using xmiUtils::getTag;

namespace {

// One line of the master index, its fields in the order of the line. The flags stay text and are
// compared as "TRUE" or "FALSE".
struct Record {
    std::string name, type, branding, keywords, hidden, enabled, checksum;

    bool isOffered() const {
        // The bars on both sides keep a brand from matching part of another: "|STAR|" is not found
        // in "|BLUESTAR|". Only the program's brand is put in capitals here, so the index must
        // have its own in capitals.
        const std::string brand =
            '|' + text::upperCase(KeyUtils::removeBlanks(KeyUtils::getBrandName())) + '|';
        return enabled == "TRUE" &&
               (branding.find("|ALL|") != std::string::npos || branding.find(brand) != std::string::npos);
    }
};

std::string masterIndexFile() {
    return Defines::installed(R"(supt\auxfiles\masterIndexFile.txt)");
}

// Reads the index in memory anew at each call, so that must be loaded before. A line with fewer
// than seven fields is passed over, as is one whose name cannot be a folder; fields after the
// seventh are ignored.
std::vector<Record> masterRecords() {
    std::vector<Record> records;
    for (const std::string_view line : numberedEntries(state.masterIndex)) {
        const auto pieces = text::split(line, ",");
        const std::vector<std::string> f(pieces.begin(), pieces.end());
        if (f.size() >= 7 && helpFolders::isDocumentName(f[0]))
            records.push_back({f[0], f[1], f[2], f[3], f[4], f[5], f[6]});
    }
    return records;
}

std::string cachedChecksum(std::string_view name) {
    return getTag(fileManager::readTextFile(getFolderpath("CACHE", name) + "index.txt"), "CHECKSUM");
}

// Folders are named without blanks and Windows ignores case in them, so "Nine Patch" and
// "ninepatch" would share one folder and must count as one document.
bool isSameDocument(std::string_view a, std::string_view b) {
    return text::equalIgnoringCase(KeyUtils::removeBlanks(a), KeyUtils::removeBlanks(b));
}

/// A document on this machine takes the place of a published one of its name.
void list(Listed document, std::vector<Listed>& into) {
    // Both lists are searched, because the local document may be hidden where the published one is
    // displayed, or the other way round.
    for (auto* documents : {&state.displayedDocs, &state.hiddenDocs})
        std::erase_if(*documents,
                      [&](const Listed& other) { return isSameDocument(other.name, document.name); });
    into.push_back(std::move(document));
}

void listLocalDocument(const std::string& folder, const std::string& index) {
    const std::string title = getTag(index, "TITLE");
    if (!TelluxLineItem::verifyLocalIndexFile(index) || !helpFolders::isDocumentName(title)) return;
    // The title goes in with the keywords, so that a search finds it too: "Nine Patch" with
    // "block" gives "NINE PATCH BLOCK".
    list({title, getTag(index, "TYPE"), text::upperCase(title + ' ' + getTag(index, "KEYWORDS")),
          getTag(index, "MAJORCONTEXT")},
         getTag(index, "HIDDEN") == "TRUE" ? state.hiddenDocs : state.displayedDocs);

    const std::string cache = getFolderpath("CACHE", title), cached = cachedChecksum(title);
    // A cached copy with another checksum comes from a different state of the document. Its folder
    // goes before the test for the thumbnail, which lies in it and is then made anew from the
    // cover.
    if (!cached.empty() && cached != getTag(index, "CHECKSUM")) fileManager::deleteFolder(cache);
    if (getTag(index, "IMAGE").empty() || fileManager::fileExists(listThumbnail(title))) return;
    fileManager::createFolder(cache);
    const std::string cover = helpFolders::fileIn(folder, KeyUtils::removeBlanks(title) + ".jpg");
    helpPictures::writeThumbnail(helpPictures::read(cover), listThumbnail(title));
}

// The folder ends in a backslash, so file names can be added directly. The index is the text as
// read, which nothing has checked yet.
struct LocalDocument {
    std::string folder, index;

    std::string title() const { return getTag(index, "TITLE"); }
    bool isTip() const { return getTag(index, "TYPE") == "TIP"; }
};

std::vector<LocalDocument> localDocuments() {
    std::vector<LocalDocument> documents;
    for (const std::string& name : fileManager::getFolderContents(getFolderpath("LOCAL")).folders) {
        const std::string folder = getFolderpath("LOCAL") + name + '\\';
        documents.push_back({folder, fileManager::readTextFile(folder + "index.txt")});
    }
    return documents;
}

/// Puts "My" before its title. The old folder goes only when the new one is written.
void renameTip(const LocalDocument& tip, HelpDocument document, const std::vector<std::string>& takenTitles) {
    // A reference into the copy of the document: isThis sees each longer title, and sealed() takes
    // its TITLE from the same place.
    std::string& title = document.pages.front().title;
    const auto isThis = [&title](const std::string& other) { return isSameDocument(other, title); };
    // With "Hearts" taken the tip becomes "My Hearts", and "My My Hearts" if that is taken or has
    // a folder already. The test for a folder also covers names that tips got earlier in the same
    // run.
    while (std::ranges::any_of(takenTitles, isThis) ||
           fileManager::folderExists(getFolderpath("LOCAL", title)))
        title.insert(0, "My ");
    const std::string folder = getFolderpath("LOCAL", text::lowerCase(title));
    // The type is not given, so it stays at the header's default, "TIP".
    const std::string index =
        document.sealed({getTag(tip.index, "MAJORCONTEXT"), getTag(tip.index, "MINORCONTEXT"),
                         getTag(tip.index, "BRANDING")});
    if (!fileManager::createFolder(folder) || !fileManager::writeTextFile(folder + "index.txt", index))
        return;
    fileManager::deleteFolder(tip.folder);
    // The document that has taken the name will use this same cache folder, so the tip's copy must
    // not stay in it. The tip itself still answers with its old title.
    fileManager::deleteFolder(getFolderpath("CACHE", tip.title()));
}

/// An update or the site can bring a document of the name that a quilter has given to a tip, and one would
/// hide the other. What an author has packed, with more pages or a picture, is meant to take its place.
void moveTipsAside() {
    const std::vector<LocalDocument> documents = localDocuments();
    std::vector<std::string> takenTitles;
    // Records that are not offered never reach the lists, so they take no name from a tip.
    for (const Record& record : masterRecords())
        if (record.isOffered()) takenTitles.push_back(record.name);
    for (const LocalDocument& document : documents)
        if (!document.isTip()) takenTitles.push_back(document.title());

    for (const LocalDocument& tip : documents) {
        const auto isThis = [&tip](const std::string& other) { return isSameDocument(other, tip.title()); };
        if (!tip.isTip() || std::ranges::none_of(takenTitles, isThis) || !isChecksumValid(tip.index))
            continue;
        // The tip is written again from its parsed pages alone. So it must be sound, have one page
        // without a picture, and give back the title it came with; otherwise it stays where it is.
        const HelpDocument document = HelpDocument::fromText(tip.index);
        if (document.pages.size() == 1 && document.pages[0].pic.empty() && document.title() == tip.title() &&
            helpFolders::isDocumentName(tip.title()))
            renameTip(tip, document, takenTitles);
    }
}

// makeIDocLists() sets the flag, so this costs nothing until a new master index clears it.
void needLists() {
    if (!state.hasLists) makeIDocLists();
}

/// One after the other, so that a long list does not crowd out what a person waits for.
void fetchThumbnails(std::vector<std::string> names, const std::function<void()>& whenDone) {
    // Names are taken from the back, and an empty list ends the chain. Only then is whenDone
    // called, if there is one.
    if (names.empty()) return whenDone ? whenDone() : void();
    const std::string name = names.back();
    names.pop_back();
    const std::string address =
        getFolderpath("ONLINEDOC", name) + platform::nameInAddress(KeyUtils::removeBlanks(name)) + ".jpg";
    // The answer comes after this function has returned, so the lambda holds copies. It asks for
    // the next name whatever the answer was, and one failed picture does not stop the others.
    platform::httpGetLater({address}, [=](const platform::HttpAnswer& answer) {
        if (answer.isOk() && fileManager::createFolder(getFolderpath("CACHE", name)))
            helpPictures::writeThumbnail(QImage::fromData(QByteArrayView(answer.body)), listThumbnail(name));
        fetchThumbnails(names, whenDone);
    });
}

}  // namespace

std::vector<std::string_view> numberedEntries(std::string_view text) {
    // The entries are views, so the text must stay alive and unchanged while they are used. If
    // none is empty, the erase below has nothing to remove.
    std::vector<std::string_view> entries = xmiUtils::getItems(text, 100'001);
    entries.erase(std::ranges::find(entries, std::string_view()), entries.end());
    return entries;
}

// A word may also match inside a longer one: "star" is found in "starting". An empty search, or an
// empty word between two blanks, matches any text.
bool hasAllWords(std::string_view text, std::string_view searchText) {
    const std::string searched = text::lowerCase(text), words = text::lowerCase(searchText);
    return std::ranges::all_of(text::split(words, " "), [&](std::string_view word) {
        return searched.find(word) != std::string::npos;
    });
}

// The first two keys disregard the name. For the others an empty name gives the parent of all
// document folders, so code that deletes must have a real name. "LOCAL" with "Nine Patch" ends in
// local\NinePatch\.
std::string getFolderpath(std::string_view key, std::string_view name) {
    if (key == "ACTIVEDOC") return TelluxPath(R"(activeDoc\)");
    if (key == "CACHETMP") return TelluxPath(R"(cache\tmp\)");
    if (!name.empty() && !helpFolders::isDocumentName(name)) return {};
    const std::string folder = KeyUtils::removeBlanks(name);
    if (key == "LOCAL") return fileManager::addBackslash(TelluxPath(R"(local\)" + folder));
    if (key == "CACHE") return fileManager::addBackslash(TelluxPath(R"(cache\)" + folder));
    if (key == "ONLINEDOC")
        return Defines::getSysLink("UPDATESITE") + "tutorials/" +
               (name.empty() ? "" : platform::nameInAddress(folder) + '/');
    return {};
}

// It lies in the document's cache folder and is lost when that is deleted, unless the caller puts
// it back.
std::string listThumbnail(std::string_view name) {
    return getFolderpath("CACHE", name) + KeyUtils::removeBlanks(name) + "THUMB.jpg";
}

// The order matters: published records come first, then tips move out of their way, and only then
// are the local folders read, under their new names, to replace what they match.
void makeIDocLists() {
    state.hasLists = true;
    state.displayedDocs.clear();
    state.hiddenDocs.clear();
    // The copy on the disk is read only while memory has none, so a fetched index is not
    // overwritten by an older one.
    if (state.masterIndex.empty()) state.masterIndex = fileManager::readTextFile(masterIndexFile());
    for (const Record& record : masterRecords()) {
        // A published record is hidden unless it says "FALSE", while a local document is hidden
        // only if it says "TRUE".
        auto& documents = record.hidden == "FALSE" ? state.displayedDocs : state.hiddenDocs;
        if (record.isOffered()) documents.push_back({record.name, record.type, record.keywords, {}});
    }
    moveTipsAside();
    for (const LocalDocument& document : localDocuments())
        listLocalDocument(document.folder, document.index);
    for (auto* documents : {&state.displayedDocs, &state.hiddenDocs})
        std::ranges::stable_sort(*documents, {}, [](const Listed& one) { return text::lowerCase(one.name); });
}

void loadMasterIndex(const std::function<void()>& whenDone) {
    if (Defines::getSysLink("UPDATESITE").empty()) return fetchThumbnails({}, whenDone);
    platform::httpPostLater({getFolderpath("ONLINEDOC") + "index.txt"}, [whenDone](const auto& answer) {
        std::vector<std::string> withoutPicture;
        // An answer without an entry "0" is no index, whatever its status. The former index then
        // stays in use, in memory and on the disk.
        if (answer.isOk() && !getTag(answer.body, 0).empty()) {
            state.masterIndex = answer.body;
            state.hasLists = false;
            fileManager::updateTextFile(masterIndexFile(), answer.body);
            for (const Record& record : masterRecords()) {
                if (record.isOffered() && !fileManager::fileExists(listThumbnail(record.name)))
                    withoutPicture.push_back(record.name);
            }
        }
        // After a failed answer the list is empty, so whenDone is called at once and a caller need
        // not wait in vain.
        fetchThumbnails(std::move(withoutPicture), whenDone);
    });
}

void tellIfNeverOnline() {
    // Making the lists also loads the index from the disk; before that, an empty one would not
    // mean that the site was never reached.
    needLists();
    if (!state.masterIndex.empty() || Defines::getSysLink("UPDATESITE").empty()) return;
    if (std::exchange(state.hasToldOfOffline, true)) return;
    TsUtilities::tsMessageBox("", "To fully access the latest Tellux files,\r\nyou must be online.", "OK");
}

std::vector<Listed> filterDisplayed(std::string_view type, std::string_view searchText) {
    needLists();
    const bool isAll = text::equalIgnoringCase(type, "ALL");
    std::vector<Listed> found;
    for (const Listed& document : state.displayedDocs) {
        // The added word lets a search for "tellux" match each displayed document.
        if ((isAll || text::equalIgnoringCase(type, document.type)) &&
            hasAllWords(document.keywords + " tellux", searchText))
            found.push_back(document);
    }
    // Hidden documents need the search text as one piece: "rail fence" finds a displayed one with
    // "FENCE RAIL", but not a hidden one. An empty search with "ALL" brings out all the hidden
    // ones.
    const std::string whole = text::upperCase(text::trim(searchText));
    for (const Listed& document : state.hiddenDocs)
        if (isAll && text::upperCase(document.keywords).find(whole) != std::string::npos)
            found.push_back(document);
    return found;
}

bool isDocTypePresent(std::string_view type) {
    needLists();
    return std::ranges::count(state.displayedDocs, type, &Listed::type) > 0;
}

// Unlike isSameDocument(), this counts blanks, so the name must be spelt as in the list.
bool isWizardAvailable(std::string_view name) {
    needLists();
    return std::ranges::any_of(state.displayedDocs, [name](const Listed& document) {
        return text::equalIgnoringCase(document.name, name);
    });
}

bool isOutdated(std::string_view name) {
    needLists();
    // Without a cached copy the checksum is empty, so an offered record that has one counts as
    // newer. A name that the index lacks is never outdated.
    return std::ranges::any_of(masterRecords(), [name](const Record& record) {
        return isSameDocument(record.name, name) && record.isOffered() &&
               record.checksum != cachedChecksum(name);
    });
}

}  // namespace TelluxHandlerNew
