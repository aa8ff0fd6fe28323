/*
 * Turns what a quilter typed into a help document of one page in the local folder, and lists such
 * tips again. Saving first runs the checks of faultOf, then asks before replacing an older tip,
 * and only then writes and renews the document lists. Listing takes its names from those lists and
 * reads the links from the index files.
 */
#include "help/browser/userTips.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "help/documents/helpFolders.h"
#include "help/documents/TelluxHandlerNew.h"
#include "help/panel/ContextHelpManager.h"

#include <algorithm>

namespace userTips {

using TelluxHandlerNew::getFolderpath;
using TsUtilities::tsMessageBox;
using xmiUtils::getTag;

namespace {

// Lower-casing first lets one range cover both cases. An empty title passes, which is why faultOf
// tests for that before.
bool isTitleValid(std::string_view title) {
    return std::ranges::all_of(text::lowerCase(title), [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == ' ' || c == '-' || c == '_';
    });
}

// Titles that differ only in case share a folder: "Binding" and "BINDING" both give "binding".
std::string folderName(std::string_view title) {
    return text::lowerCase(KeyUtils::removeBlanks(title));
}

std::string localIndex(std::string_view title) {
    return fileManager::readTextFile(getFolderpath("LOCAL", title) + "index.txt");
}

bool belongsToAnotherDocument(const std::string& title) {
    if (!helpFolders::isDocumentName(title)) return true;
    // A local document settles the matter: a tip may be replaced, another type may not. Returning
    // here keeps a quilter's own tip, which may be listed too, from counting as a conflict below.
    if (const std::string index = localIndex(title); !index.empty()) return getTag(index, "TYPE") != "TIP";
    return std::ranges::any_of(TelluxHandlerNew::filterDisplayed("ALL"), [&](const auto& listed) {
        return folderName(listed.name) == folderName(title);
    });
}

// Gives the first fault found, or an empty text for none. The check that reads files and lists
// comes last. A link with an address is enough without content.
std::string faultOf(const Tip& tip) {
    if (tip.title.empty()) return "You must have a title.";
    if (!isTitleValid(tip.title)) {
        return "Your title contains one or more illegal characters.\r\nThe allowable characters are:\r\n\r\n"
               "'A' to 'Z' \r\n'a' to 'z'\r\n'0' to '9'\r\nspaces, hyphens and under scores\r\n";
    }
    if (tip.link.empty() && tip.content.empty()) return "There is no content to the tip, just a title.";
    if (!tip.link.empty() && tip.url.empty())
        return "You have a web site name, but no web site address (URL)";
    if (belongsToAnotherDocument(tip.title))
        return "'" + tip.title + "' is taken by the program's own help.\r\nPlease choose another title.";
    return {};
}

/// A marker in the text would end its element.
std::string withoutMarkers(std::string_view typed) {
    return text::replaceAll(typed, "</", "< /");
}

}  // namespace

std::vector<Tip> all() {
    std::vector<Tip> tips;
    for (const auto& listed : TelluxHandlerNew::filterDisplayed("TIP")) {
        std::string index = localIndex(listed.name);
        // A local index goes before the cached one.
        if (index.empty())
            index = fileManager::readTextFile(getFolderpath("CACHE", listed.name) + "index.txt");
        tips.push_back({listed.name, {}, getTag(index, "LINK"), getTag(index, "URL")});
    }
    return tips;
}

bool save(const Tip& tip) {
    if (const std::string fault = faultOf(tip); !fault.empty()) {
        tsMessageBox("", fault, "OK");
        return false;
    }
    // Anything found here is a tip, since faultOf has already refused titles of other local
    // documents.
    const std::string older = getTag(localIndex(tip.title), "TITLE");
    if (!older.empty() &&
        tsMessageBox("", "There is a tip '" + older + "' already.\r\nDo you wish to replace it?", "Yes,No") !=
            "Yes")
        return false;

    HelpDocument document;
    ContextHelpScreen& page = document.pages.emplace_back();
    page.title = tip.title;
    page.Text1 = withoutMarkers(tip.content);
    page.link = withoutMarkers(tip.link);
    // An address typed without a scheme gets https; one that has a scheme stays as typed. Without
    // a link name the address is dropped.
    if (!tip.link.empty())
        page.url = tip.url.find("://") == std::string::npos ? "https://" + tip.url : tip.url;
    // Sealing takes in the page as it is now, so its fields must be filled before.
    const std::string index = document.sealed(ContextHelpManager::currentHeader());
    if (!helpFolders::saveOrTell(getFolderpath("LOCAL", folderName(tip.title)) + "index.txt", index))
        return false;
    // Done after the file is written, so that the renewed lists can include the new tip.
    TelluxHandlerNew::makeIDocLists();
    return true;
}

}  // namespace userTips
